#include "state/saves/EncryptTool.h"

#include "Log.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <algorithm>
#include <array>
#include <memory>

static_assert(sizeof SAVE_KEY == 32 + 1, "the key of the saves has 32 characters");

namespace
{

constexpr std::size_t block = 16;

unsigned char* Bytes(std::string& text)
{
    return reinterpret_cast<unsigned char*>(text.data());
}
const unsigned char* Bytes(std::string_view text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

// Base64, several times as fast as OpenSSL's and without a second copy of the megabytes: the text changes
// where it stands, from its end when it grows and from its beginning when it shrinks.
constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

void Encode(std::string& text)
{
    static const auto pairs = []
    {
        std::array<std::array<char, 2>, 64 * 64> made{};
        for (std::size_t i = 0; i < made.size(); i++)
            made[i] = {alphabet[i / 64], alphabet[i % 64]};
        return made;
    }();
    const std::size_t groups = (text.size() + 2) / 3, filling = groups * 3 - text.size();
    text.resize(groups * 4);
    std::fill_n(text.data() + groups * 3 - filling, filling, '\0');
    const unsigned char* from = Bytes(text) + groups * 3;
    for (char* to = text.data() + text.size(); to != text.data();)
    {
        from -= 3;
        to -= 4;
        const unsigned bits = unsigned{from[0]} << 16 | unsigned{from[1]} << 8 | from[2];
        std::ranges::copy(pairs[bits & 4095], to + 2);
        std::ranges::copy(pairs[bits >> 12], to);
    }
    std::fill_n(text.data() + text.size() - filling, filling, '=');
}

// False if there is a letter that doesn't belong there.
bool Decode(std::string& text)
{
    static const auto values = []
    {
        std::array<unsigned, 256> made;
        made.fill(~0u);
        for (std::size_t i = 0; i < alphabet.size(); i++)
            made[static_cast<unsigned char>(alphabet[i])] = static_cast<unsigned>(i);
        return made;
    }();
    if (text.size() % 4 != 0)
        return false;
    const std::size_t filling = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    std::fill_n(text.data() + text.size() - filling, filling, alphabet[0]);
    unsigned wrong = 0;
    char* to = text.data();
    const unsigned char* const end = Bytes(text) + text.size();
    for (const unsigned char* from = Bytes(text); from != end; from += 4)
    {
        const unsigned a = values[from[0]], b = values[from[1]], c = values[from[2]], d = values[from[3]];
        wrong |= a | b | c | d;
        const unsigned bits = a << 18 | b << 12 | c << 6 | d;
        *to++ = static_cast<char>(bits >> 16);
        *to++ = static_cast<char>(bits >> 8);
        *to++ = static_cast<char>(bits);
    }
    text.resize(text.size() / 4 * 3 - filling);
    return wrong < 64;
}

// Encrypts or decrypts the text in place; false if that fails or the padding is broken.
bool Cipher(std::string& text, bool encipher)
{
    // Left to itself, the library would clean up at exit before the saving thread has ended.
    if (!OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr))
        return false;
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    const auto size = static_cast<int>(text.size());
    text.resize(text.size() + (encipher ? block : 0));
    int length = 0, rest = 0;
    const bool good = context &&
                      EVP_CipherInit_ex(context.get(), EVP_aes_256_ecb(), nullptr,
                                        Bytes(std::string_view(SAVE_KEY)), nullptr, encipher) &&
                      EVP_CipherUpdate(context.get(), Bytes(text), &length, Bytes(text), size) &&
                      EVP_CipherFinal_ex(context.get(), Bytes(text) + length, &rest);
    text.resize(static_cast<std::size_t>(length + rest));
    return good;
}

} // namespace

std::optional<std::string> EncryptTool::EncrytString(std::string pToEncrypt)
{
    if (!Cipher(pToEncrypt, true))
    {
        stage::Log::Error("save: the cipher failed");
        return std::nullopt;
    }
    Encode(pToEncrypt);
    return pToEncrypt;
}

std::optional<std::string> EncryptTool::DecryptString(std::string pToDecrypt)
{
    const bool good = Decode(pToDecrypt) && Cipher(pToDecrypt, false);
    return good ? std::optional(std::move(pToDecrypt)) : std::nullopt;
}

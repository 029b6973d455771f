#include "state/EncryptTool.h"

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

// Base64, several times as fast as OpenSSL's: two letters at a time on the way out, and back without asking
// what a letter is.
constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string Encode(std::string_view bytes)
{
    static const auto pairs = []
    {
        std::array<std::array<char, 2>, 64 * 64> made{};
        for (std::size_t i = 0; i < made.size(); i++)
            made[i] = {alphabet[i / 64], alphabet[i % 64]};
        return made;
    }();
    std::string text((bytes.size() + 2) / 3 * 4, '=');
    char* to = text.data();
    const auto byte = [&](std::size_t i) -> unsigned
    {
        return i < bytes.size() ? static_cast<unsigned char>(bytes[i]) : 0;
    };
    for (std::size_t i = 0; i < bytes.size(); i += 3, to += 4)
    {
        const unsigned bits = byte(i) << 16 | byte(i + 1) << 8 | byte(i + 2);
        std::ranges::copy(pairs[bits >> 12], to);
        std::ranges::copy(pairs[bits & 4095], to + 2);
    }
    std::fill(text.end() - static_cast<std::ptrdiff_t>((3 - bytes.size() % 3) % 3), text.end(), '=');
    return text;
}

// Nothing if there is a letter that doesn't belong there.
std::optional<std::string> Decode(std::string_view text)
{
    static const auto values = []
    {
        std::array<unsigned, 256> made;
        made.fill(~0u);
        for (std::size_t i = 0; i < alphabet.size(); i++)
            made[static_cast<unsigned char>(alphabet[i])] = static_cast<unsigned>(i);
        return made;
    }();
    const std::size_t filling = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    if (text.size() % 4 != 0)
        return std::nullopt;
    std::string bytes(text.size() / 4 * 3, '\0');
    char* to = bytes.data();
    unsigned wrong = 0;
    const auto value = [&](std::size_t i)
    {
        const bool filled = i >= text.size() - filling;
        return filled ? 0 : values[static_cast<unsigned char>(text[i])];
    };
    for (std::size_t i = 0; i < text.size(); i += 4)
    {
        const unsigned a = value(i), b = value(i + 1), c = value(i + 2), d = value(i + 3);
        wrong |= a | b | c | d;
        const unsigned bits = a << 18 | b << 12 | c << 6 | d;
        *to++ = static_cast<char>(bits >> 16);
        *to++ = static_cast<char>(bits >> 8);
        *to++ = static_cast<char>(bits);
    }
    bytes.resize(bytes.size() - filling);
    return wrong < 64 ? std::optional(std::move(bytes)) : std::nullopt;
}

// The text through the cipher where it stands, there or back; false if its padding is broken.
bool Cipher(std::string& text, bool encipher)
{
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    const auto size = static_cast<int>(text.size());
    text.resize(text.size() + (encipher ? block : 0));
    int length = 0, rest = 0;
    const bool good = EVP_CipherInit_ex(context.get(), EVP_aes_256_ecb(), nullptr,
                                        Bytes(std::string_view(SAVE_KEY)), nullptr, encipher) &&
                      EVP_CipherUpdate(context.get(), Bytes(text), &length, Bytes(text), size) &&
                      EVP_CipherFinal_ex(context.get(), Bytes(text) + length, &rest);
    text.resize(static_cast<std::size_t>(length + rest));
    return good;
}

} // namespace

std::string EncryptTool::EncrytString(std::string pToEncrypt)
{
    Cipher(pToEncrypt, true);
    return Encode(pToEncrypt);
}

std::optional<std::string> EncryptTool::DecryptString(std::string_view pToDecrypt)
{
    std::optional<std::string> text = Decode(pToDecrypt);
    return text && Cipher(*text, false) ? std::move(text) : std::nullopt;
}

#include "state/EncryptTool.h"

#include <openssl/evp.h>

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

// The text through the cipher, there or back; nothing if its padding is broken.
std::optional<std::string> Cipher(std::string_view text, bool encipher)
{
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    std::string result(text.size() + block, '\0');
    int length = 0, rest = 0;
    const bool good =
        EVP_CipherInit_ex(context.get(), EVP_aes_256_ecb(), nullptr, Bytes(std::string_view(SAVE_KEY)),
                          nullptr, encipher) &&
        EVP_CipherUpdate(context.get(), Bytes(result), &length, Bytes(text), static_cast<int>(text.size())) &&
        EVP_CipherFinal_ex(context.get(), Bytes(result) + length, &rest);
    if (!good)
        return std::nullopt;
    result.resize(static_cast<std::size_t>(length + rest));
    return result;
}

} // namespace

std::string EncryptTool::EncrytString(std::string_view pToEncrypt)
{
    const std::string secret = Cipher(pToEncrypt, true).value();
    std::string text(4 * (secret.size() / 3 + 1) + 1, '\0');
    text.resize(static_cast<std::size_t>(
        EVP_EncodeBlock(Bytes(text), Bytes(std::string_view(secret)), static_cast<int>(secret.size()))));
    return text;
}

std::optional<std::string> EncryptTool::DecryptString(std::string_view pToDecrypt)
{
    std::string secret(pToDecrypt.size() / 4 * 3 + 3, '\0');
    const int length = EVP_DecodeBlock(Bytes(secret), Bytes(pToDecrypt), static_cast<int>(pToDecrypt.size()));
    // The decoder counts the filling at the end as text; the cipher's blocks tell how much there is.
    if (length < 0)
        return std::nullopt;
    return Cipher(std::string_view(secret).substr(0, static_cast<std::size_t>(length) / block * block),
                  false);
}

#pragma once

#include <optional>
#include <string>

// The cipher of the saves and of the record of finished runs. The same text gives the same file.
class EncryptTool
{
public:
    // Nothing, with a line in the log, if the cipher fails.
    static std::optional<std::string> EncrytString(std::string pToEncrypt);
    // Nothing if it can't be deciphered. Some damage goes unnoticed here and leaves a broken text.
    static std::optional<std::string> DecryptString(std::string pToDecrypt);
};

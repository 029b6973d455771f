#pragma once

#include <optional>
#include <string>

// The cipher of all files that the game keeps. The same text gives the same file.
class EncryptTool
{
public:
    // Nothing, with a line in the log, if the cipher fails.
    static std::optional<std::string> EncrytString(std::string pToEncrypt);
    // Nothing if it wasn't made by the above, or has been damaged.
    static std::optional<std::string> DecryptString(std::string pToDecrypt);
};

#pragma once

#include <string>

// Lines that a failure leaves behind, to be read on the screen.
class RVLog
{
public:
    static void AddString(const std::string& str);
    static void Clear();
    static void ShowLogText();

private:
    static inline std::string logString;
};

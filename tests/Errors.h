#pragma once

#include "Log.h"

#include <string>
#include <vector>

// The errors that the log names while this lives.
class Errors
{
public:
    Errors()
    {
        stage::Log::Listen(
            [this](stage::LogLevel level, const std::string& line)
            {
                if (level == stage::LogLevel::Error)
                    said.push_back(line);
            });
    }
    ~Errors() { stage::Log::Listen({}); }
    Errors(const Errors&) = delete;
    Errors& operator=(const Errors&) = delete;

    std::vector<std::string> said;
};

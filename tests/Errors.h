#pragma once

#include "Log.h"

#include <string>
#include <vector>

// The errors that the log names while this lives; if asked, the warnings too. Only one at a time hears the
// log: a second one silences the first.
class Errors
{
public:
    Errors() : Errors(stage::LogLevel::Error) {}
    explicit Errors(stage::LogLevel least)
    {
        stage::Log::Listen(
            [this, least](stage::LogLevel level, const std::string& line)
            {
                if (level >= least)
                    said.push_back(line);
            });
    }
    ~Errors() { stage::Log::Listen({}); }
    Errors(const Errors&) = delete;
    Errors& operator=(const Errors&) = delete;

    std::vector<std::string> said;
};

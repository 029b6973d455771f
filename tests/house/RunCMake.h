#pragma once

#include <cstdio>
#include <string>

struct Outcome
{
    bool succeeded = false;
    std::string said;
};

// Runs the CMake that built the tests with these words, as a shell reads them.
inline Outcome RunCMake(const std::string& words)
{
    std::FILE* pipe = popen(("'" CMAKE "' " + words + " 2>&1").c_str(), "r");
    if (!pipe)
        return {};
    std::string said;
    for (int letter = std::fgetc(pipe); letter != EOF; letter = std::fgetc(pipe))
        said += static_cast<char>(letter);
    return {pclose(pipe) == 0, said};
}

#pragma once

#include <string_view>
#include <vector>

// How a text is typed out: how many of its letters show after each step. A step is one
// letter, or a whole coloured run.
std::vector<int> TypingSteps(std::string_view text);

#pragma once

#include <string>

// How the rules round and write numbers, the same everywhere.

// To the nearest whole number, halves to the even one; held within what an int can be.
int Round(float value);
// Towards zero, held within what an int can be.
int Truncate(float value);
// At most seven significant digits, without trailing zeros: "0.15", "120"; but ten million is "1E+07".
std::string NumberText(float value);
std::string NumberText(int value);

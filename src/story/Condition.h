#pragma once

#include <string_view>
#include <vector>

// What must be so in the story for somebody to be there, for something to be said or done. Tables
// write it as tests that all must hold, or, behind a "|", others instead:
//
//     进入抚远镇<2 task(前往抚远镇)
//     落霞山庄运货=2 | 回双绝门=1
//
// A plain name is a variable of the story; docs/tables.md has what else can be asked. Reading the
// state changes nothing, so it may be asked at every step.
class Condition
{
public:
    // True for an empty one.
    bool Holds() const;

    friend bool ReadCell(std::string_view cell, Condition& value);

private:
    // A number of the run's state, and between which bounds it must lie.
    struct Test
    {
        int (*number)(int of) = nullptr;
        int of = 0;
        int least = 0, most = 0;
        bool outside = false; // or must not

        bool Holds() const;
    };
    static bool ReadTest(std::string_view word, Test& test);

    std::vector<std::vector<Test>> ways;
};

bool ReadCell(std::string_view cell, Condition& value);

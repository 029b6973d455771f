#pragma once

#include <string_view>
#include <vector>

// A condition on the state of the run. Tables use it to tell when somebody is there, or when something is
// said or done. It is a row of tests that must all hold; "|" separates alternatives:
//
//     进入抚远镇<2 task(前往抚远镇)
//     落霞山庄运货=2 | 回双绝门=1
//
// Most plain names are variables of the story; docs/tables.md has what else can be asked. Asking changes no
// value in the run, so it may be done at every step.
class Condition
{
public:
    // True for an empty one.
    bool Holds() const;

    friend bool ReadCell(std::string_view cell, Condition& value);

private:
    // A number of the run's state, and the bounds between which it must lie.
    struct Test
    {
        int (*number)(int of) = nullptr;
        int of = 0;
        int least = 0, most = 0;
        bool outside = false; // must lie outside the bounds instead

        bool Holds() const;
    };
    static bool ReadTest(std::string_view word, Test& test);

    std::vector<std::vector<Test>> ways;
};

bool ReadCell(std::string_view cell, Condition& value);

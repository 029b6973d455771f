#pragma once

#include "foundation/telling/Script.h"

#include <string_view>

// A script that tables call by its name. Who writes one adds it to Scripts.inc.
struct StoryScript
{
    Script (*tell)() = nullptr;

    explicit operator bool() const { return tell != nullptr; }
    void Start() const { tell().Start(); }
};

bool ReadCell(std::string_view cell, StoryScript& script);

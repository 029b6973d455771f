#include "story/StoryScript.h"

#define X(name) Script name();
#include "story/Scripts.inc"
#undef X

bool ReadCell(std::string_view cell, StoryScript& script)
{
    constexpr std::pair<std::string_view, Script (*)()> scripts[] = {
#define X(name) {#name, name},
#include "story/Scripts.inc"
#undef X
    };
    for (const auto& [name, tell] : scripts)
        if (name == cell)
            script.tell = tell;
    return static_cast<bool>(script);
}

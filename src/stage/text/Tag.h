#pragma once

#include "Geometry.h"

#include <cstddef>
#include <string_view>

namespace stage
{

// A tag in a text: <color=#RRGGBB>, <color=#RRGGBBAA>, <size=n>, <b> and their ends.
struct Tag
{
    enum class Kind
    {
        None,
        Color,
        Size,
        Bold,
        ColorEnd,
        SizeEnd,
        BoldEnd
    };

    Kind kind = Kind::None;
    std::size_t length = 0;
    stage::Color color = {};
    float size = 0;

    // The tag that this text begins with.
    static Tag Read(std::string_view text);
};

} // namespace stage

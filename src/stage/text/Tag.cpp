#include "Tag.h"

#include "Pixels.h"

#include <charconv>
#include <utility>

namespace stage
{

// 0 for what is no size.
static float ReadSize(std::string_view value)
{
    constexpr float most = 4000;
    float size = 0;
    const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), size);
    return error == std::errc() && end == value.data() + value.size() && size > 0 && size <= most ? size : 0;
}

Tag Tag::Read(std::string_view text)
{
    const std::size_t end = text.starts_with('<') ? text.find('>') : text.npos;
    if (end == text.npos)
        return {};
    const std::string_view tag = text.substr(0, end + 1);
    constexpr std::pair<std::string_view, Kind> plain[] = {{"</color>", Kind::ColorEnd},
                                                           {"</size>", Kind::SizeEnd},
                                                           {"<b>", Kind::Bold},
                                                           {"</b>", Kind::BoldEnd}};
    for (const auto& [known, kind] : plain)
        if (tag == known)
            return {.kind = kind, .length = tag.size()};

    const auto valueOf = [&](std::string_view begin)
    {
        return tag.starts_with(begin) ? tag.substr(begin.size(), end - begin.size()) : std::string_view();
    };
    if (const auto color = ReadColor(valueOf("<color=#")))
        return {.kind = Kind::Color, .length = tag.size(), .color = *color};
    if (const float size = ReadSize(valueOf("<size=")); size > 0)
        return {.kind = Kind::Size, .length = tag.size(), .size = size};
    return {};
}

} // namespace stage

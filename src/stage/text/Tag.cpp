#include "Tag.h"

#include "Pixels.h"

#include <charconv>

namespace stage
{

namespace
{

struct Form
{
    std::string_view begin;
    Tag::Kind kind;
    std::string_view valueOf; // the characters that its value may have; empty if the tag has no value
};

constexpr Form forms[] = {
    {"<color=#", Tag::Kind::Color, "0123456789abcdefABCDEF"},
    {"</color>", Tag::Kind::ColorEnd, {}},
    {"<size=", Tag::Kind::Size, "0123456789."},
    {"</size>", Tag::Kind::SizeEnd, {}},
    {"<b>", Tag::Kind::Bold, {}},
    {"</b>", Tag::Kind::BoldEnd, {}},
};

bool ReadSize(std::string_view value, float& size)
{
    constexpr float most = 4000;
    const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), size);
    return error == std::errc() && end == value.data() + value.size() && size > 0 && size <= most;
}

Tag ReadValue(std::string_view text, const Form& form)
{
    constexpr std::size_t longest = 8;
    const std::size_t begin = form.begin.size(), end = text.find_first_not_of(form.valueOf, begin);
    const std::string_view value = text.substr(begin, end - begin);
    if (value.size() > longest)
        return {};
    if (end == std::string_view::npos)
        return {.kind = Tag::Kind::Unfinished};
    if (text[end] != '>')
        return {};
    if (form.kind == Tag::Kind::Color)
    {
        const auto color = ReadColor(value);
        return color ? Tag{.kind = form.kind, .length = end + 1, .color = *color} : Tag();
    }
    float size = 0;
    return ReadSize(value, size) ? Tag{.kind = form.kind, .length = end + 1, .size = size} : Tag();
}

} // namespace

Tag Tag::Read(std::string_view text)
{
    for (const Form& form : forms)
    {
        if (text.starts_with(form.begin))
            return form.valueOf.empty() ? Tag{.kind = form.kind, .length = form.begin.size()}
                                        : ReadValue(text, form);
        if (!text.empty() && form.begin.starts_with(text))
            return {.kind = Kind::Unfinished};
    }
    return {};
}

} // namespace stage

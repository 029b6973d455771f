#include "TaggedText.h"

#include "Utf8.h"

#include <algorithm>

namespace stage
{

void TaggedText::Set(std::string_view utf8, bool withTags)
{
    *this = {};
    source = utf8;
    tagged = withTags;
    Read(true);
}

bool TaggedText::Append(std::string_view utf8)
{
    const bool anew = guessed;
    if (anew)
    {
        std::string begun = std::move(source);
        Set({}, tagged);
        source = std::move(begun);
    }
    source += utf8;
    Read(false);
    return !anew;
}

void TaggedText::Read(bool toTheEnd)
{
    std::string_view rest = std::string_view(source).substr(read);
    while (!rest.empty())
    {
        const Tag tag = tagged && rest.front() == '<' ? Tag::Read(rest) : Tag();
        if (tag.kind == Tag::Kind::Unfinished || BreaksOff(rest))
        {
            guessed = toTheEnd;
            if (!toTheEnd)
                break;
        }
        if (tag.length > 0)
        {
            Apply(tag);
            rest.remove_prefix(tag.length);
            continue;
        }
        if (const char32_t code = TakeLetter(rest); code != U'\r')
            letters.push_back({code, openSizes.empty() ? 0 : openSizes.back(),
                               openColors.empty() ? std::uint16_t{} : openColors.back(), openBold > 0});
    }
    read = source.size() - rest.size();
}

void TaggedText::Apply(const Tag& tag)
{
    const auto close = [](auto& open)
    {
        if (!open.empty())
            open.pop_back();
    };
    switch (tag.kind)
    {
    case Tag::Kind::Color:
    {
        const auto known = std::find(colors.begin(), colors.end(), tag.color);
        openColors.push_back(static_cast<std::uint16_t>(known - colors.begin() + 1));
        if (known == colors.end())
            colors.push_back(tag.color);
        break;
    }
    case Tag::Kind::Size:
        openSizes.push_back(tag.size);
        break;
    case Tag::Kind::Bold:
        ++openBold;
        break;
    case Tag::Kind::ColorEnd:
        close(openColors);
        break;
    case Tag::Kind::SizeEnd:
        close(openSizes);
        break;
    case Tag::Kind::BoldEnd:
        openBold = std::max(0, openBold - 1);
        break;
    case Tag::Kind::None:
    case Tag::Kind::Unfinished:
        break;
    }
}

} // namespace stage

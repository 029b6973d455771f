#include "TaggedText.h"

#include "Utf8.h"

#include <algorithm>

namespace stage
{

TaggedText::TaggedText(std::string_view utf8, bool withTags) : source(utf8)
{
    while (!utf8.empty())
    {
        const Tag tag = withTags ? Tag::Read(utf8) : Tag();
        if (tag.length > 0)
        {
            Apply(tag);
            utf8.remove_prefix(tag.length);
            continue;
        }
        if (const char32_t code = TakeLetter(utf8); code != U'\r')
            letters.push_back({code, openSizes.empty() ? 0 : openSizes.back(),
                               openColors.empty() ? std::uint16_t{} : openColors.back(), openBold > 0});
    }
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
        break;
    }
}

} // namespace stage

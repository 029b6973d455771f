#include "foundation/telling/TypingSteps.h"

#include "Tag.h"
#include "Utf8.h"

using stage::Tag;

std::vector<int> TypingSteps(std::string_view text)
{
    std::vector<int> steps;
    int letters = 0;
    // How much of the text is left at the end of the coloured run that is being read; 0 outside a run.
    std::size_t runEnd = 0;
    while (!text.empty())
    {
        const Tag tag = Tag::Read(text);
        if (tag.length > 0)
        {
            const std::size_t end = text.find("</color>");
            if (runEnd == 0 && tag.kind == Tag::Kind::Color && end != std::string_view::npos)
                runEnd = text.size() - end;
            text.remove_prefix(tag.length);
            if (text.size() < runEnd)
            {
                runEnd = 0;
                steps.push_back(letters);
            }
            continue;
        }
        stage::TakeLetter(text);
        ++letters;
        if (runEnd == 0)
            steps.push_back(letters);
    }
    return steps;
}

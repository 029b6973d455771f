#include "ui/party/StarDiskCell.h"

#include "Box.h"
#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "state/progress/StarDiskDraft.h"
#include "ui/party/StraightLine.h"

using namespace stage;

namespace
{

struct StarLook
{
    const char* picture;
    Color letters, level, line;
    float lineWidth;
};

constexpr StarLook unable{"UIResource/星图/暗星", Color::Hex(0xA89C80), Color::Hex(0x9A937F),
                          Color::Hex(0xA8946A, 0.7f), 8};
constexpr StarLook enable{"UIResource/星图/明星", Color::Hex(0xF6DC98), Color::Hex(0xE2BE6C),
                          Color::Hex(0xE2BE6C, 0.8f), 10};
constexpr StarLook active{"UIResource/星图/亮星", Color::Hex(0x3A2410), Color::Hex(0xFFF3CC),
                          Color::Hex(0xFFE39A), 18};

} // namespace

void StarDiskCell::ReloadCell(const StarDiskDraft& chart, bool selected)
{
    const int level = chart.Level(starDiskItem);
    const StarLook& look = level >= 1 ? active : chart.IsOpen(starDiskItem) ? enable : unable;
    Owner().Get<Button>().face = ControlFace::Whole(look.picture);
    BindObject(Owner(), "选中").SetActive(selected);

    Label& text = Bind<Label>(Owner(), "字");
    const bool twoLetters = starDiskItem.abbrStr.size() > std::string_view("星").size();
    text.SetText((twoLetters ? "<size=40>" : "") + starDiskItem.abbrStr);
    text.SetColor(look.letters);
    Label& levelText = Bind<Label>(Owner(), "等级");
    levelText.SetText(std::to_string(level) + "/" + std::to_string(starDiskItem.maxLevel));
    levelText.SetColor(look.level);

    for (StraightLine* line : lines)
    {
        line->Owner().Get<PictureBox>().tint = look.line;
        line->Owner().Get<Box>().SetLength(Axis::Down, look.lineWidth);
    }
}

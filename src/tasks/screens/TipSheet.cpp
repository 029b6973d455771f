#include "tasks/screens/TipSheet.h"

#include "Button.h"
#include "Label.h"
#include "Layout.h"
#include "Templates.h"

#include <algorithm>

using namespace stage;

void TipSheet::OnMade()
{
    RebuildLayout(Owner());
    rim = Owner().Get<Box>().Size() - Bind<Box>(Owner(), "卡片").Size();
    stage::OnClick(Owner(), "翻页",
                   [this] { Leaf(current + 1 < static_cast<int>(pages.size()) ? 1 : -current); });
}

void TipSheet::Show(std::vector<Box*> cards_, std::optional<std::size_t> kept)
{
    cards = std::move(cards_);
    pages.clear();
    Vec2 size;
    for (std::size_t next = 0; next < cards.size();)
    {
        Page page;
        if (kept)
            page.insert(*kept);
        for (Page more = page; next < cards.size(); ++next)
        {
            more.insert(next);
            if (!Place(more))
                break;
            page = more;
        }
        const Vec2 taken = *Place(page);
        size = {std::max(size.x, taken.x), std::max(size.y, taken.y)};
        pages.push_back(page);
    }
    Owner().Get<Box>().SetSize(size + rim);
    BindObject(Owner(), "翻页").SetActive(pages.size() > 1);
    Leaf(0);
}

std::optional<Vec2> TipSheet::Place(const Page& page) const
{
    constexpr int columns = 2;
    constexpr float gap = 36;
    Vec2 at, taken;
    int column = 1;
    for (const std::size_t i : page)
    {
        const Vec2 size = cards[i]->Size();
        if (at.y > 0 && at.y + size.y > room - rim.y)
        {
            if (++column > columns)
                return std::nullopt;
            at = {at.x + size.x + gap, 0};
        }
        cards[i]->Owner().position = {at.x, -at.y};
        at.y += size.y;
        taken = {at.x + size.x, std::max(taken.y, at.y)};
    }
    return taken;
}

void TipSheet::Leaf(int by)
{
    const int count = static_cast<int>(pages.size());
    current = std::clamp(current + by, 0, std::max(0, count - 1));
    if (pages.empty())
        return;
    const Page& page = pages[static_cast<std::size_t>(current)];
    Place(page);
    for (std::size_t i = 0; i < cards.size(); ++i)
        cards[i]->Owner().SetActive(page.contains(i));
    Bind<Label>(BindObject(Owner(), "翻页"), "Text")
        .SetText("翻页 " + std::to_string(current + 1) + "/" + std::to_string(count));
}

bool TipSheet::OnWheel(float steps)
{
    Leaf(steps < 0 ? 1 : -1);
    return true;
}

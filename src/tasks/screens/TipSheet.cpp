#include "tasks/screens/TipSheet.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "Layout.h"
#include "Templates.h"
#include "Time.h"

#include <algorithm>
#include <cmath>

using namespace stage;

void TipSheet::OnMade()
{
    wantsOnlyTheWheel = true;
    RebuildLayout(Owner());
    rim = Owner().Get<Box>().Size() - Bind<Box>(Owner(), "卡片").Size();
    stage::OnClick(Owner(), "翻页", [this] { LeafTo((Current() + 1) % pages.size()); });
}

void TipSheet::Show(std::vector<Box*> cards_, std::optional<std::size_t> kept,
                    std::optional<std::size_t> news)
{
    if (news && news != kept)
        openAt = *news;
    cards = std::move(cards_);
    if (cards.empty())
        return;
    // The button hangs above the paper, where it stays whatever the size of the page.
    Object& button = BindObject(Owner(), "翻页");
    const float before = std::exchange(aboveIt, 0);
    Divide(kept);
    if (pages.size() > 1)
    {
        aboveIt = button.Get<Box>().Size().y;
        Divide(kept);
    }
    button.SetActive(aboveIt > 0);
    Owner().position.y += before - aboveIt;
    ShowCurrent();
}

void TipSheet::Divide(std::optional<std::size_t> kept)
{
    pages.clear();
    for (std::size_t next = 0; next < cards.size();)
    {
        const std::size_t first = next;
        pages.push_back({first, PageFrom(next, kept)});
    }
}

TipSheet::Places TipSheet::PageFrom(std::size_t& next, std::optional<std::size_t> kept) const
{
    Places page;
    if (kept)
        page.insert(*kept);
    for (Places more = page; next < cards.size(); ++next)
    {
        more.insert(next);
        if (!Arrange(more, 2, room - rim.y - aboveIt))
            break;
        page = more;
    }
    return page;
}

Vec2 TipSheet::Lay(const Places& page) const
{
    constexpr float step = 10;
    std::optional<Vec2> taken = Arrange(page, 1, room - rim.y - aboveIt);
    for (float length = 0; !taken; length += step)
        taken = Arrange(page, 2, length);
    return *taken;
}

std::optional<Vec2> TipSheet::Arrange(const Places& page, int columns, float length) const
{
    constexpr float gap = 36;
    Vec2 at, taken;
    int column = 1;
    for (const std::size_t place : page)
    {
        const Vec2 size = cards[place]->Size();
        if (at.y > 0 && at.y + size.y > length)
        {
            if (++column > columns)
                return std::nullopt;
            at = {at.x + size.x + gap, 0};
        }
        cards[place]->Owner().position = {at.x, -at.y};
        at.y += size.y;
        taken = {at.x + size.x, std::max(taken.y, at.y)};
    }
    return taken;
}

std::size_t TipSheet::Current() const
{
    const auto next = std::ranges::upper_bound(pages, openAt, {}, &Page::first);
    return static_cast<std::size_t>(next - pages.begin()) - 1;
}

void TipSheet::ShowCurrent()
{
    const Places& shown = pages[Current()].cards;
    for (std::size_t i = 0; i < cards.size(); ++i)
        cards[i]->Owner().SetActive(shown.contains(i));
    Owner().Get<Box>().SetSize(Lay(shown) + rim);
    Bind<Label>(BindObject(Owner(), "翻页"), "Text")
        .SetText("翻页 " + std::to_string(Current() + 1) + "/" + std::to_string(pages.size()));
}

void TipSheet::LeafTo(std::size_t page)
{
    openAt = pages[page].first;
    ShowCurrent();
}

void TipSheet::Leaf(float steps)
{
    const std::size_t page = Current();
    if (steps < 0 && page + 1 < pages.size())
        LeafTo(page + 1);
    else if (steps > 0 && page > 0)
        LeafTo(page - 1);
}

// Touchpads send fractions. What is left of one direction doesn't count in the other.
void TipSheet::Roll(float steps)
{
    rolled = steps * rolled < 0 ? steps : rolled + steps;
    const float whole = std::trunc(rolled);
    rolled -= whole;
    Leaf(whole);
}

bool TipSheet::OnWheel(float steps)
{
    rolledAt = Input::Pointer();
    rolledIn = Time::Frames();
    Roll(steps);
    return true;
}

// A smaller page may have left the pointer beside the sheet. While the pointer rests there, the wheel still
// turns pages.
void TipSheet::OnFrame()
{
    if (rolledIn != 0 && Input::PointerRestsAt(rolledAt) && Time::Frames() > rolledIn &&
        !Owner().Get<Box>().UnderPoint(Input::Pointer()))
        Roll(Input::Wheel());
}

#include "dungeon/Explorer.h"

#include "Button.h"
#include "Camera.h"
#include "Canvas.h"
#include "Driver.h"
#include "config/names/SecretPlaceLotType.h"
#include "dungeon/SecretPlaceLayout.h"
#include "dungeon/SecretPlaceLot.h"
#include "dungeon/screens/DragMoveObject.h"
#include "foundation/ExpandMethod.h"
#include "npc/StoryPlayer.h"
#include "state/PartyPlace.h"
#include "world/events/SecretPlaceEntry.h"

#include <map>

bool Explorer::Enter(SecretPlaceIndex dungeon)
{
    SecretPlaceEntry::LoadSecretPlaceScene(dungeon);
    return player.Finish(driver);
}

bool Explorer::WalkTo(GridPos goal)
{
    for (const GridPos pos : WayTo(goal))
    {
        Lot(pos).Data().type = SecretPlaceLotType::空地;
        if (!Step(pos))
            return false;
    }
    return Lot(goal).Revealed() && Step(goal);
}

bool Explorer::Visit(SecretPlaceLotType kind)
{
    const auto pos = Find(kind);
    return pos && WalkTo(*pos);
}

bool Explorer::WalkToEnd()
{
    return Visit(SecretPlaceLotType::终点) && !GameParty::InSecretPlace();
}

bool Explorer::Step(GridPos pos)
{
    Click(pos);
    return player.Finish(driver);
}

bool Explorer::Improvise(GridPos pos)
{
    auto usual = std::exchange(player.interjects, [this] { return AnswerAnyhow(); });
    bool isFree = Step(pos);
    for (int screens = 0; isFree && screens < 5 && AnswerAnyhow(); ++screens)
        isFree = player.Finish(driver);
    player.interjects = std::move(usual);
    return isFree;
}

void Explorer::Click(GridPos pos)
{
    stage::Camera::Main()->Owner().Find<DragMoveObject>()->moveFollowObject(SecretPlaceLayout::CentreOf(pos));
    driver.Click(InWindow(pos));
}

SecretPlaceLot Explorer::Lot(GridPos pos)
{
    return {SecretPlace(GameParty::SecretPlaceData()->index), pos};
}

GridPos Explorer::Pos()
{
    return GameParty::SecretPlaceData()->currentLotPos;
}

stage::Vec2 Explorer::InWindow(GridPos pos)
{
    return stage::Camera::Main()->ToWindow(SecretPlaceLayout::CentreOf(pos));
}

std::optional<GridPos> Explorer::Find(SecretPlaceLotType kind)
{
    for (const auto& [pos, lot] : GameParty::GetSecretPlaceInfo()->lotDatas)
        if (lot.type == kind && Lot(pos).HasOffer())
            return pos;
    return std::nullopt;
}

std::deque<GridPos> Explorer::WayTo(GridPos goal)
{
    std::map<GridPos, GridPos> before{{Pos(), Pos()}};
    for (std::deque<GridPos> open{Pos()}; !open.empty() && !before.contains(goal); open.pop_front())
        for (const SecretPlaceLot& next : Lot(open.front()).GetAdjcentLots())
            if (before.emplace(next.pos, open.front()).second && !Bars(next))
                open.push_back(next.pos);
    std::deque<GridPos> way;
    for (GridPos pos = goal; before.contains(pos) && before[pos] != Pos(); pos = before[pos])
        way.push_front(before[pos]);
    return way;
}

bool Explorer::Bars(const SecretPlaceLot& lot)
{
    return lot.LotType() == SecretPlaceLotType::终点 ||
           (lot.LotType() == SecretPlaceLotType::任务 && !lot.Explored());
}

stage::Object* Explorer::OpenScreen()
{
    constexpr int screens = 100;
    stage::Object* topmost = nullptr;
    for (stage::Canvas* canvas : stage::Canvas::All())
        if (canvas->modal)
            topmost = canvas->order == screens ? &canvas->Owner() : nullptr;
    return topmost && topmost->name != "副本翻牌Canvas" ? topmost : nullptr;
}

static bool ClickAnyOf(stage::Object& screen)
{
    std::vector<stage::Button*> buttons;
    screen.ForEach(
        [&](stage::Object& part)
        {
            if (auto* button = part.Find<stage::Button>();
                button && button->Showing() && button->Interactable())
                buttons.push_back(button);
        });
    if (!buttons.empty())
        ExpandMethod::RandomValue(buttons)->Click();
    return !buttons.empty();
}

bool Explorer::AnswerAnyhow()
{
    if (stage::Object* choice = driver.Find("交互选择视图"))
        return (driver.Text("正文").find("射箭") != std::string::npos && driver.ClickText("取消")) ||
               ClickAnyOf(*choice);
    stage::Object* screen = OpenScreen();
    if (!screen)
        return false;
    driver.Press(27);
    return OpenScreen() != screen || ClickAnyOf(*screen);
}

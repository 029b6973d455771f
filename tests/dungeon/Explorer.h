#pragma once

#include "Button.h"
#include "Camera.h"
#include "Canvas.h"
#include "config/names/SecretPlaceLotType.h"
#include "dungeon/SecretPlaceLayout.h"
#include "dungeon/SecretPlaceLot.h"
#include "dungeon/screens/DragMoveObject.h"
#include "foundation/ExpandMethod.h"
#include "npc/StoryPlayer.h"
#include "world/events/SecretPlaceEntry.h"

#include <deque>
#include <map>

// Walks a dungeon by clicking its lots in the real scene. What is told there is played by the story player.
// Each step answers false if the party didn't come free again.
class Explorer
{
public:
    Explorer(stage::Driver& driver_, StoryPlayer& player_) : driver(driver_), player(player_) {}

    bool Enter(SecretPlaceIndex dungeon)
    {
        SecretPlaceEntry::LoadSecretPlaceScene(dungeon);
        return player.Finish(driver);
    }
    // Plays this lot. It gets there on the shortest way that leads over neither a task nor the end, and
    // empties the lots of that way first, so that nothing happens but what the test is about.
    bool WalkTo(GridPos goal)
    {
        for (const GridPos pos : WayTo(goal))
        {
            Lot(pos).Data().type = SecretPlaceLotType::空地;
            if (!Step(pos))
                return false;
        }
        return Lot(goal).Revealed() && Step(goal);
    }
    // To the first lot of this kind; false if there is none.
    bool Visit(SecretPlaceLotType kind)
    {
        const auto pos = Find(kind);
        return pos && WalkTo(*pos);
    }
    // Turns the cards there, and comes out.
    bool WalkToEnd() { return Visit(SecretPlaceLotType::终点) && !GameParty::InSecretPlace(); }

    bool Step(GridPos pos)
    {
        Click(pos);
        return player.Finish(driver);
    }
    // A step on which it answers at random, and closes whatever screen opens.
    bool Improvise(GridPos pos)
    {
        auto usual = std::exchange(player.interjects, [this] { return AnswerAnyhow(); });
        bool isFree = Step(pos);
        for (int screens = 0; isFree && screens < 5 && AnswerAnyhow(); ++screens)
            isFree = player.Finish(driver);
        player.interjects = std::move(usual);
        return isFree;
    }
    void Click(GridPos pos)
    {
        stage::Camera::Main()->Owner().Find<DragMoveObject>()->moveFollowObject(
            SecretPlaceLayout::CentreOf(pos));
        driver.Click(InWindow(pos));
    }

    static SecretPlaceLot Lot(GridPos pos) { return {SecretPlace(GameParty::SecretPlaceData()->index), pos}; }
    static GridPos Pos() { return GameParty::SecretPlaceData()->currentLotPos; }
    static stage::Vec2 InWindow(GridPos pos)
    {
        return stage::Camera::Main()->ToWindow(SecretPlaceLayout::CentreOf(pos));
    }
    static std::optional<GridPos> Find(SecretPlaceLotType kind)
    {
        for (const auto& [pos, lot] : GameParty::GetSecretPlaceInfo()->lotDatas)
            if (lot.type == kind && Lot(pos).HasOffer())
                return pos;
        return std::nullopt;
    }
    // The lots between the party and the goal. Empty, too, if there is no way.
    static std::deque<GridPos> WayTo(GridPos goal)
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
    // No way leads over it.
    static bool Bars(const SecretPlaceLot& lot)
    {
        return lot.LotType() == SecretPlaceLotType::终点 ||
               (lot.LotType() == SecretPlaceLotType::任务 && !lot.Explored());
    }
    // The screen that a lot has opened, if it lies on top; the cards are none.
    static stage::Object* OpenScreen()
    {
        constexpr int screens = 100;
        stage::Object* topmost = nullptr;
        for (stage::Canvas* canvas : stage::Canvas::All())
            if (canvas->modal)
                topmost = canvas->order == screens ? &canvas->Owner() : nullptr;
        return topmost && topmost->name != "副本翻牌Canvas" ? topmost : nullptr;
    }

private:
    // False if there is nothing but what the story player deals with.
    bool AnswerAnyhow()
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

    stage::Driver& driver;
    StoryPlayer& player;
};

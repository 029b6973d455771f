#include "battle/screens/BattleSettlementView.h"

#include "Grid.h"
#include "Input.h"
#include "Layout.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "Time.h"
#include "battle/screens/BattleSettlementCell.h"
#include "foundation/Numbers.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/Growing.h"
#include "model/GameActor.h"
#include "ui/items/RewardItemView.h"

using namespace stage;

namespace
{

// Makes the list as high as its rows, up to `most`. A single row that isn't full is centred.
void FitRows(ScrollView& list, int most)
{
    Grid& grid = list.Content().Get<Grid>();
    const int count = static_cast<int>(list.Content().Children().size());
    grid.columns = std::clamp(count, 1, std::max(grid.columns, 1));
    const int rows = std::clamp((count + grid.columns - 1) / grid.columns, 1, most);
    list.Owner().Get<Box>().SetLength(Axis::Down, static_cast<float>(rows) * (grid.cell.y + grid.spacing.y) -
                                                      grid.spacing.y);
}

} // namespace

void BattleSettlementView::ShowSettlementView(const std::vector<GameActor*>& gameActors,
                                              const GameRewards& gameRewards, Action<> callback)
{
    BattleSettlementView& view = GetHidden();
    view.callback = std::move(callback);
    view.ShowActors(gameActors, gameRewards.exp);
    view.ShowRewards(gameRewards, gameActors.size());
    view.Show();
    RebuildLayout(view.Owner());
    view.OnLateFrame();
    GrowIn(BindObject(view.Owner(), "灯光"), 0.5f);
    GrowIn(BindObject(view.Owner(), "捷报"), 2);
    GrowInTurn(Bind<ScrollView>(view.Owner(), "奖励").Content());
    AudioPlayer::PlayBGM("战斗音乐/得胜", false);
}

void BattleSettlementView::OnMade()
{
    for (const char* list : {"角色", "奖励"})
        Bind<ScrollView>(Owner(), list).scrolled.Add([this](Vec2) { pressedAt.reset(); });
}

void BattleSettlementView::ShowActors(const std::vector<GameActor*>& gameActors, int exp)
{
    CombatStatistics most;
    for (const GameActor* actor : gameActors)
    {
        most.damage = std::max(most.damage, actor->combatStatistics.damage);
        most.hurt = std::max(most.hurt, actor->combatStatistics.hurt);
        most.treat = std::max(most.treat, actor->combatStatistics.treat);
    }
    ScrollView& list = Bind<ScrollView>(Owner(), "角色");
    for (const GameActor* actor : gameActors)
        Templates::Make("Prefab/UI/战斗结算/角色结算", list.Content())
            .Add<BattleSettlementCell>()
            .ShowTreatment(*actor, most, Round(static_cast<float>(exp) * (1 + actor->GetExpAddition())));
    FitRows(list, 3);
}

void BattleSettlementView::ShowRewards(const GameRewards& gameRewards, std::size_t fighters)
{
    ScrollView& list = Bind<ScrollView>(Owner(), "奖励");
    list.Owner().Get<RewardItemListView>().ShowItemList(gameRewards);
    // With few fighters, there is room for more rows of rewards.
    FitRows(list, fighters <= 4 ? 4 : 2);
    const bool any = !list.Content().Children().empty();
    list.Owner().SetActive(any);
    BindObject(Owner(), "所得").SetActive(any);
}

// The seal sits on the upper edge of the sheet, however high that is.
void BattleSettlementView::OnLateFrame()
{
    const Box& sheet = Bind<Box>(Owner(), "结算");
    BindObject(Owner(), "捷报").position.y = sheet.Owner().position.y + sheet.Size().y / 2 + 50;
}

bool BattleSettlementView::TakeAsRead()
{
    if (!callback)
        return false;
    Run(std::exchange(callback, nullptr));
    Owner().Run(HideOnArrival());
    return true;
}

bool BattleSettlementView::OnInput()
{
    // The press is noted first, since a short click begins and ends within one frame.
    if (Input::ButtonDown(0) && Pointer::HasSeen())
        pressedAt = Time::Now();
    const bool clicked = Input::ButtonUp(0) && pressedAt && Time::Now() - *pressedAt < 1;
    // A key that went down before was meant for the fight.
    keyed = keyed || Input::ActionDown("RVSubmit") || Input::ActionDown("Cancel");
    if (clicked || (keyed && (Input::ActionUp("RVSubmit") || Input::ActionUp("Cancel"))))
        TakeAsRead();
    return true;
}

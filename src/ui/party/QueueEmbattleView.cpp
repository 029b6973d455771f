#include "ui/party/QueueEmbattleView.h"

#include "Box.h"
#include "Button.h"
#include "Canvas.h"
#include "Input.h"
#include "Keys.h"
#include "Label.h"
#include "Toggle.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ShortcutType.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/telling/Story.h"
#include "foundation/views/KeyWalk.h"
#include "state/GameData.h"
#include "state/GamePartyData.h"
#include "state/PartyMembers.h"
#include "state/PartyRecord.h"
#include "ui/party/ActorQueueCell.h"
#include "ui/party/AssistActorCell.h"
#include "ui/party/AssistActorView.h"
#include "ui/party/BattleFetterView.h"
#include "ui/party/Wounds.h"

using namespace stage;

namespace
{

constexpr int slotCount = 20;
// A member dropped this close to the middle of another trades places with them; farther out, they go before
// or after.
constexpr float swapReach = 60;

void ExplainAssistsOnce()
{
    if (GameData::GetVariable(VariableIndex::助战位提示) != 0)
        return;
    Story::Say(CharacterIndex::zud, "出战之外还有助战位，[星图界面可以解锁助战位]。");
    Story::Say(CharacterIndex::zud, "助战角色[可以激活上场角色的羁绊]，但无法直接参与战斗！");
    GameData::SetVariable(VariableIndex::助战位提示, 1);
}

void SetEmbattleJoiner(bool isOn)
{
    GameParty::partyData->embattleJoiner = isOn;
    Log::Debug("SetEmbattleJoiner = ", isOn);
}

// A point of the canvas in the control's own coordinates; nothing if it lies outside the control, or that is
// hidden.
std::optional<Vec2> Within(Object& control, Vec2 pos)
{
    const Vec2 local = control.Place().Inverse()(pos);
    return control.Active() && control.Get<Box>().Local().Contains(local) ? std::optional(local)
                                                                          : std::nullopt;
}

bool Holds(const std::vector<CharacterIndex>& list, CharacterIndex index)
{
    return std::ranges::find(list, index) != list.end();
}

template <class Cell>
Cell* CellUnderKeys()
{
    const Control* lead = Control::UnderKeys();
    return lead ? lead->Owner().Find<Cell>() : nullptr;
}

} // namespace

void QueueEmbattleView::ShowView()
{
    QueueEmbattleView& view = GetInstance();
    view.Show();
    view.ShowActorList();
    if (const auto& members = view.actorQueueCells.All(); !members.empty())
        KeyWalk::BeginAt(members.front()->Owner().Get<Button>());
    ExplainAssistsOnce();
}

void QueueEmbattleView::OnMade()
{
    actorQueueCells = {BindObject(Owner(), "众人"), "Prefab/UI/队列/队列人物"};
    posMark = &BindObject(Owner(), "插位");
    for (int slot = 0; slot < slotCount; slot++)
    {
        embattleCells.push_back(&Bind<EmbattleCell>(Owner(), "阵位" + std::to_string(slot)));
        embattleCells.back()->dragEndCallback =
            std::bind_front(&QueueEmbattleView::DragEndEmbattleCallback, this);
    }
    Bind<AssistActorView>(Owner(), "助战栏").callback = [this]
    {
        ShowActorList();
    };
    Bind<Toggle>(Owner(), "自动上阵").changed.Add(SetEmbattleJoiner);
    OnClick(Owner(), "关闭", [this] { Hide(); });
}

bool QueueEmbattleView::OnInput()
{
    const bool leaves = Input::ActionDown("Cancel") || ShortcutKeyManager::CheckKeysDown(ShortcutType::Queue);
    // As soon as the mouse is used, no control is under the keys, and the carried member goes back.
    if (inHand && (leaves || !Control::UnderKeys()))
        PutBack();
    else if (leaves)
        Hide();
    else
        HearKeys();
    return true;
}

void QueueEmbattleView::HearKeys()
{
    EmbattleCell* cell = CellUnderKeys<EmbattleCell>();
    const auto* assist = CellUnderKeys<AssistActorCell>();
    const bool withdraws = Input::KeyDown(keyBackspace) || Input::KeyDown(keyDelete);
    if (inHand && (cell || assist) && Input::ActionDown("RVSubmit"))
        PutDown();
    else if (cell && Input::ActionDown("RVSubmit"))
        inHand = cell->character() ? cell : nullptr;
    else if (withdraws && cell && cell->character() &&
             Holds(GameParty::EmbattleIndexList(), cell->character()->index))
    {
        LineUp::Withdraw(*cell->character());
        ShowActorList();
    }
    else
        KeyWalk::Step(Owner());
    if (inHand && Control::UnderKeys())
        inHand->CarryTo(Control::UnderKeys()->Owner().Get<Box>().SceneCentre());
}

// Does the same as ending a drag at the middle of the cell under the keys.
void QueueEmbattleView::PutDown()
{
    EmbattleCell& carried = *std::exchange(inHand, nullptr);
    Run(carried.dragEndCallback, carried, Control::UnderKeys()->Owner().Get<Box>().SceneCentre());
}

void QueueEmbattleView::PutBack()
{
    std::exchange(inHand, nullptr)->ResetPosition();
}

void QueueEmbattleView::ShowActorList()
{
    inHand = nullptr;
    posMark->SetActive(false);
    ShowOrder();
    ShowSlots();
    RefreshFetterView();
    Bind<AssistActorView>(Owner(), "助战栏").ShowView();
    Bind<Toggle>(Owner(), "自动上阵").Set(GameParty::partyData->embattleJoiner, true);
}

void QueueEmbattleView::ShowOrder()
{
    const std::vector<CharacterIndex> fighters = GameParty::GetEmbattleIndexList();
    const std::vector<CharacterIndex> assists = GameParty::AssistIndexList();
    actorQueueCells.Show(GameParty::GameCharacters(),
                         [&](ActorQueueCell& cell, GameCharacter* member)
                         {
                             cell.ShowCharacter(member, Owner());
                             ShowWounds(cell.Owner(), *member->actor());
                             cell.ShowDuty(Holds(fighters, member->index), Holds(assists, member->index));
                             if (cell.dragCallback)
                                 return;
                             cell.dragCallback = std::bind_front(&QueueEmbattleView::DragQueueCallback, this);
                             cell.dragEndCallback =
                                 std::bind_front(&QueueEmbattleView::DragEndQueueCallback, this);
                         });
}

void QueueEmbattleView::ShowSlots()
{
    const std::vector<CharacterIndex> slots = GameParty::EmbattleIndexList();
    for (std::size_t i = 0; i < embattleCells.size(); i++)
        embattleCells[i]->ShowCharacter(CharacterConfig::GetGameCharacter(slots[i]), Owner());
    Bind<Label>(Owner(), "出战人数")
        .SetText("出战人数：" + std::to_string(GameParty::GetEmbattleCount()) + "/" +
                 std::to_string(GameParty::GetMaxEmbattleCount()));
}

void QueueEmbattleView::RefreshFetterView()
{
    std::vector<GameActor*> group = GameParty::GetEmbattleActorList();
    std::ranges::copy(GameParty::GetAssistActorList(), std::back_inserter(group));
    Bind<BattleFetterView>(Owner(), "羁绊").ShowGameFetters(GameFetter::GetFetterList(group));
}

std::optional<QueueEmbattleView::OrderPlace> QueueEmbattleView::OrderPlaceAt(const EmbattleCell& dragged,
                                                                             Vec2 pos) const
{
    using enum LineUp::Side;
    for (ActorQueueCell* cell : actorQueueCells.All())
        if (const auto local = Within(cell->Owner(), pos); local && cell != &dragged)
            return OrderPlace{cell, local->x < -swapReach ? Before : local->x > swapReach ? After : Instead};
    return std::nullopt;
}

// A figure is taller than its slot and covers the slot behind. A point on a figure counts for the figure's
// slot.
std::optional<std::size_t> QueueEmbattleView::SlotAt(Vec2 pos) const
{
    std::optional<std::size_t> ground;
    for (std::size_t slot = 0; slot < embattleCells.size(); slot++)
    {
        Object& cell = embattleCells[slot]->Owner();
        if (Within(BindObject(cell, "身形"), pos))
            return slot;
        if (Within(cell, pos))
            ground = slot;
    }
    return ground;
}

void QueueEmbattleView::DragQueueCallback(EmbattleCell& dragged, Vec2 pos)
{
    using enum LineUp::Side;
    const std::optional<OrderPlace> place = OrderPlaceAt(dragged, pos);
    posMark->SetActive(place.has_value());
    if (!place)
        return;
    const Box& frame = place->cell->Owner().Get<Box>();
    const float edge = (frame.Size().x - posMark->Get<Box>().Size().x) / 2;
    const float aside = place->side == Before ? -edge : place->side == After ? edge : 0;
    posMark->SetScenePosition(frame.SceneCentre() + Vec3{aside, 0});
}

bool QueueEmbattleView::BecomesAssist(const EmbattleCell& dragged, Vec2 pos)
{
    return Bind<AssistActorView>(Owner(), "助战栏")
        .Receive(*dragged.character()->actor(), Canvas::ToWindow(pos));
}

void QueueEmbattleView::DragEndQueueCallback(EmbattleCell& dragged, Vec2 pos)
{
    if (BecomesAssist(dragged, pos))
        return ShowActorList();
    if (const std::optional<OrderPlace> place = OrderPlaceAt(dragged, pos))
        LineUp::Reorder(*dragged.character(), *place->cell->character(), place->side);
    else if (const std::optional<std::size_t> slot = SlotAt(pos))
        LineUp::Place(*dragged.character(), *slot);
    ShowActorList();
}

void QueueEmbattleView::DragEndEmbattleCallback(EmbattleCell& dragged, Vec2 pos)
{
    if (BecomesAssist(dragged, pos))
        return ShowActorList();
    if (const std::optional<std::size_t> slot = SlotAt(pos))
        LineUp::Place(*dragged.character(), *slot);
    else if (!Within(BindObject(Owner(), "阵"), pos))
        LineUp::Withdraw(*dragged.character());
    ShowActorList();
}

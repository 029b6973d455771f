#include "battle/screens/EmbattleManager.h"

#include "Box.h"
#include "Canvas.h"
#include "Figure.h"
#include "Input.h"
#include "Label.h"
#include "ScrollView.h"
#include "Templates.h"
#include "battle/BattleCrtl.h"
#include "battle/BattleGrid.h"
#include "battle/BattleManager.h"
#include "battle/BattlerAnimator.h"
#include "battle/screens/BattleCamera.h"
#include "battle/screens/EmbattleManagerCell.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "state/PartyMembers.h"
#include "ui/party/AssistActorView.h"
#include "ui/party/BattleFetterView.h"

using namespace stage;

// In front of everybody on the field.
static constexpr float carriedDepth = -3;

void EmbattleManager::OnMade()
{
    LoadActors();
    Bind<AssistActorView>(Owner(), "助战").callback = [this]
    {
        RefreshFetters();
    };
    RefreshFetters();
}

void EmbattleManager::LoadActors()
{
    Object& content = Bind<ScrollView>(Owner(), "名册").Content();
    for (GameActor* actor : GameParty::GameBattlers())
    {
        auto& cell = Templates::Make("Prefab/UI/战斗界面/出战Cell", content).Add<EmbattleManagerCell>();
        cell.ShowActor(*actor);
        cell.SetEmbattle(std::ranges::count(battle.actorList, actor) > 0);
        cell.lifted = [this, actor]
        {
            LiftFromList(*actor);
        };
        cell.dropped = [this]
        {
            DragActorEnd();
        };
        cell.leftInList = [this]
        {
            if (Bind<AssistActorView>(Owner(), "助战").CheckOpenAt(Input::Pointer()))
                ToastManager::ShowToast("先往上提起，再送去助战位。");
        };
        cells[actor] = &cell;
    }
}

void EmbattleManager::RefreshFetters()
{
    BattleManager::RefreshFetters(battle);
    Bind<BattleFetterView>(Owner(), "羁绊").ShowGameFetters(BattleManager::gameFetters);
    Bind<AssistActorView>(Owner(), "助战").ShowView(battle.assistActorList, battle.actorList);
    const auto most = std::min(GameParty::GetMaxEmbattleCount(),
                               static_cast<int>(battle.battleGrid->actorPositions.size()));
    Bind<Label>(Owner(), "出战人数")
        .SetText(std::to_string(battle.actorList.size()) + "/" + std::to_string(most));
}

// Carrying

void EmbattleManager::Lift(GameActor& actor, Vec2 seizedAt)
{
    battle.DeselectBattler(); // a foe's panel would hide the cells behind it
    draggingActor = &actor;
    origin = actor.currentPos;
    grip = Vec2(actor.animator->GetPosition()) - seizedAt;
    battle.Vacate(actor);
}

void EmbattleManager::LiftFromList(GameActor& actor)
{
    battle.DeselectBattler();
    draggingActor = &actor;
    origin.reset();
    grip = {};
    battle.GetBattlerAnimator(actor).Owner().SetActive(true);
    Carry();
}

void EmbattleManager::Carry()
{
    if (!draggingActor)
        return;
    draggingActor->animator->SetPosition({camera.ToWorld(Input::Pointer()) + grip, carriedDepth});
    ShowInHand(PanelHides(Input::Pointer()));
}

bool EmbattleManager::PanelHides(Vec2 windowPixels) const
{
    return Bind<Box>(Owner(), "栏").UnderPoint(windowPixels);
}

// The panel hides whoever is carried over it, so they are shown on it.
void EmbattleManager::ShowInHand(bool overPanel)
{
    draggingActor->animator->Owner().SetActive(!overPanel);
    Object& hand = BindObject(Owner(), "手中人");
    hand.SetActive(overPanel);
    hand.SetScenePosition(Canvas::FromWindow(Input::Pointer()));
    if (auto& figure = Bind<Figure>(hand, "影人"); figure.Name() != draggingActor->Look())
        figure.Dress(draggingActor->Look());
}

const BattlerPosition* EmbattleManager::StartCellAt(GridPos cell) const
{
    const auto& markers = battle.battleGrid->actorPositions;
    const auto marker = std::ranges::find(markers, cell, &BattlerPosition::cell);
    return marker == markers.end() ? nullptr : &*marker;
}

std::optional<GridPos> EmbattleManager::DropCell() const
{
    if (!draggingActor || PanelHides(Input::Pointer()))
        return std::nullopt;
    const GridPos feet = draggingActor->GetTilemapPos(),
                  hand = BattleField::GetPosInTilemap(camera.ToWorld(Input::Pointer()));
    const bool feetHidden = PanelHides(camera.ToWindow(draggingActor->animator->GetPosition()));
    return feetHidden || (StartCellAt(hand) && !StartCellAt(feet)) ? hand : feet;
}

void EmbattleManager::DragActorEnd()
{
    if (!draggingActor)
        return;
    Carry();
    ShowInHand(false);
    const std::optional<GridPos> cell = DropCell();
    GameActor& actor = *std::exchange(draggingActor, nullptr);
    const BattlerPosition* marker = cell ? StartCellAt(*cell) : nullptr;
    const bool hasRoom = origin || (cell && battle.GetBattler(*cell)) ||
                         std::ssize(battle.actorList) < GameParty::GetMaxEmbattleCount();

    if (Bind<AssistActorView>(Owner(), "助战").Receive(actor, Input::Pointer()))
        return SettleAssist(actor);
    if (marker && !hasRoom)
        ToastManager::ShowToast("出战人数达到上限，星图中可以增加出战人数！");
    if (marker && hasRoom)
        SetDown(actor, *marker);
    else
        ActorEmbattle(actor, false);
    RefreshFetters();
}

// A fighter whom a locked place has refused goes back to their cell.
void EmbattleManager::SettleAssist(GameActor& actor)
{
    if (std::ranges::count(battle.actorList, &actor) > 0)
        battle.Place(actor, *origin, actor.direction);
    else
        ActorEmbattle(actor, false);
}

void EmbattleManager::SetDown(GameActor& actor, const BattlerPosition& marker)
{
    auto* occupant = dynamic_cast<GameActor*>(battle.GetBattler(marker.cell));
    if (occupant && origin)
        battle.Place(*occupant, *origin, actor.direction);
    else if (occupant)
        ActorEmbattle(*occupant, false);
    battle.Place(actor, marker.cell, marker.direction);
    ActorEmbattle(actor, true);
}

void EmbattleManager::ActorEmbattle(GameActor& actor, bool embattle)
{
    cells.at(&actor)->SetEmbattle(embattle);
    actor.animator->Owner().SetActive(embattle);
    if (!embattle)
    {
        battle.Vacate(actor);
        std::erase(battle.actorList, &actor);
        return;
    }
    if (std::ranges::count(battle.actorList, &actor) == 0)
        battle.actorList.push_back(&actor);
    // Nobody both fights and assists.
    std::ranges::replace(battle.assistActorList, &actor, nullptr);
}

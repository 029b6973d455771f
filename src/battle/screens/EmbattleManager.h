#pragma once

#include "Component.h"
#include "Geometry.h"
#include "foundation/GridPos.h"

#include <map>
#include <optional>

class BattleCamera;
class BattleCrtl;
class EmbattleManagerCell;
class GameActor;
struct BattlerPosition;

// The formation step: the list of the whole party, its bonds and assistants, and the carrying of companions
// onto, between and off the start cells. It changes the battle's `actorList`, never the party's own line-up.
class EmbattleManager : public stage::Component
{
public:
    EmbattleManager(BattleCrtl& battle_, const BattleCamera& camera_) : battle(battle_), camera(camera_) {}

    // Takes a companion off their cell. From now on they follow the pointer, which holds them where it seized
    // them.
    void Lift(GameActor& actor, stage::Vec2 seizedAt);
    // Sets the carried companion down on the start cell that they are seen over. Whoever stood there takes
    // their old cell, or leaves. Over a place for assists they take that place, if it is open. Anywhere else
    // they leave the line-up. If it is full, a newcomer can only replace somebody.
    void DragActorEnd();
    bool isDragging() const { return draggingActor != nullptr; }
    // Where the carried companion would be set down: the start cell under their feet, else the one under the
    // pointer, else any cell under their feet. If the panel hides their feet, the cell under the pointer;
    // nullopt if it hides the pointer, or if nobody is carried.
    std::optional<GridPos> DropCell() const;

private:
    void OnMade() override;
    void OnFrame() override { Carry(); }
    void LoadActors();
    const BattlerPosition* StartCellAt(GridPos cell) const;
    void LiftFromList(GameActor& actor);
    void Carry();
    bool PanelHides(stage::Vec2 windowPixels) const;
    void ShowInHand(bool overPanel);
    void SettleAssist(GameActor& actor);
    void SetDown(GameActor& actor, const BattlerPosition& marker);
    void ActorEmbattle(GameActor& actor, bool embattle);
    void RefreshFetters();

    BattleCrtl& battle;
    const BattleCamera& camera;
    std::map<const GameActor*, EmbattleManagerCell*> cells;
    GameActor* draggingActor = nullptr;
    std::optional<GridPos> origin; // none if they came from the list
    stage::Vec2 grip;              // from the pointer to the feet
};

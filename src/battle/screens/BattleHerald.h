#pragma once

#include "Component.h"
#include "Routine.h"

#include <memory>
#include <string>
#include <vector>

class BattleCrtl;
class GameBattler;
class GameSkill;
namespace stage
{
class Label;
}

// Says in words what goes on: whose turn it is, which art is being cast, what the player can do now, and that
// the party is beaten. It sits on the battle's canvas.
class BattleHerald : public stage::Component
{
public:
    explicit BattleHerald(BattleCrtl& battle_) : battle(battle_) {}

    // Of a banner across the field.
    static constexpr float bannerSeconds = 1.1f;

private:
    void OnMade() override;
    void OnFrame() override;
    void AnnounceRound();
    void Proclaim(const std::string& text);
    void AnnounceCast(const GameBattler& caster, const GameSkill& skill);
    // Empty while it isn't the player's move.
    std::string Advice() const;

    BattleCrtl& battle;
    std::vector<std::shared_ptr<void>> listening;
    stage::Label* advice = nullptr;
    bool toldDefeat = false;
};

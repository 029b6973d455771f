#pragma once

#include "Driver.h"
#include "Errors.h"
#include "Fighter.h"
#include "Random.h"
#include "Scenes.h"
#include "Stage.h"
#include "battle/BattleField.h"
#include "battle/BattlerAnimator.h"

#include <list>

// Plain fighters on a small field, who cast whatever a test tells them to. There are no turns.
class Bout : public BattleField
{
public:
    Bout() { stage::Random::Seed(1); }
    ~Bout() override
    {
        if (ground)
            ground->Destroy();
    }

    bool PosPassable(GridPos pos) const override { return std::abs(pos.x) <= 6 && std::abs(pos.y) <= 6; }

    // With a look it has that puppet, and the times of its tracks.
    Fighter& Add(GridPos pos, std::vector<SkillIndex> skills, bool companion, const std::string& look = {})
    {
        Fighter& fighter = fighters.emplace_back(std::move(skills), companion);
        fighter.data.look = look;
        Place(fighter, pos, companion ? Direction::Right : Direction::Left);
        BattlerAnimator& body = ground->AddChild("fighter").Add<BattlerAnimator>(fighter);
        if (!look.empty())
            body.Dress();
        return fighter;
    }
    Fighter& Caster(std::vector<SkillIndex> skills) { return Add({0, 0}, std::move(skills), true); }
    Fighter& Foe(GridPos pos, int life = 100000)
    {
        Fighter& foe = Add(pos, {}, false);
        foe.data.battlerAttribute.hpBase = life;
        foe.RecoverAll();
        return foe;
    }

    // The caster's first skill, on those whom its scope holds. What the aimed cell needs isn't checked.
    void Begin(GameBattler& caster, GridPos aim)
    {
        GameSkill& skill = *caster.GetSkillList().front();
        std::vector<GameBattler*> targets;
        for (const GridPos cell : skill.skillData->GetTargetScope(&caster, caster.currentPos, aim, false))
            if (GameBattler* target = GetBattler(cell);
                target && caster.CheckCanEffectBattler(skill.GetTargetType(&caster), *target))
                targets.push_back(target);
        ended = 0;
        caster.UseSkill(skill, targets, &GetSquare(aim), [this] { ended++; });
    }
    // Begins a cast and waits for its end. False unless it ends exactly once.
    bool Perform(GameBattler& caster, GridPos aim)
    {
        Begin(caster, aim);
        for (int frame = 0; frame < 1000 && ended == 0; frame++)
            Pass(0.02f);
        return ended == 1;
    }
    static void Pass(float seconds)
    {
        for (float passed = 0.01f; passed < seconds; passed += 0.02f)
            stage::Stage::Frame(0.02f);
    }

    stage::Handle<stage::Object> ground = stage::Scenes::Root().AddChild("ground");
    std::list<Fighter> fighters;
    int ended = 0; // how many times the last cast has ended
};

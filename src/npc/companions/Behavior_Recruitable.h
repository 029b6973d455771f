#pragma once

#include "npc/CharacterBehavior.h"

// A companion: someone who may join the party. Favour alone doesn't win all of them.
class Behavior_Recruitable : public CharacterBehavior
{
public:
    using CharacterBehavior::CharacterBehavior;

    Script Recruit() override;
    bool LacksFavor() const override;

protected:
    std::string RecruitSuccessText() const override;

private:
    // True if they join however little favour they have: an earlier scene has made them friends of the party.
    bool ComesAnyway() const;
    // Why they can't join, however much favour they have; empty if they can.
    std::vector<std::string> Excuse() const;
};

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
    // For old times' sake, whatever the party is to them now.
    bool ComesAnyway() const;
    // Why they can't come, whatever the party is to them; empty if they can.
    std::vector<std::string> Excuse() const;
};

#pragma once

#include "npc/CharacterBehavior.h"

// A companion: someone who may join the party. Favour alone doesn't win all of them.
class Behavior_Recruitable : public CharacterBehavior
{
public:
    using CharacterBehavior::CharacterBehavior;

    Script ShowInteractiveView() override;
    Script Recruit() override;

protected:
    ScriptOf<Consent> GiveGiftCheck(GameItemPtr gift) override;
    std::string RecruitSuccessText() const override;

private:
    // Why they can't come, whatever the party is to them; empty if they can.
    std::vector<std::string> Excuse() const;
    // 凛月 works for money.
    Script OfferSapphire();
    Script Hire(std::string yes);
};

#include "ui/items/GamePartyGoldText.h"

#include "Label.h"
#include "Object.h"
#include "state/GameParty.h"

void GamePartyGoldText::OnMade()
{
    const auto show = [this](int gold)
    {
        Owner().Get<stage::Label>().SetText(std::to_string(gold));
    };
    show(GameParty::Gold());
    goldChangeAction = GameParty::goldChangeActions.Add(show);
}

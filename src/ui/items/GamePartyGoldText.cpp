#include "ui/items/GamePartyGoldText.h"

#include "Label.h"
#include "Object.h"
#include "foundation/CommonTools.h"
#include "state/PartyPurse.h"

void GamePartyGoldText::OnMade()
{
    if (const std::string& own = Owner().Get<stage::Label>().Text(); own.find("{0}") != own.npos)
        formatStr = own;
    Show(GameParty::Gold());
    goldChangeAction = GameParty::goldChangeActions.Add(*this, [this](int gold) { Show(gold); });
}

// Loading a run changes the gold without calling goldChangeActions.
void GamePartyGoldText::OnShown()
{
    Show(GameParty::Gold());
}

void GamePartyGoldText::Show(int gold)
{
    std::string text = formatStr;
    CommonTools::ReplaceAll(text, "{0}", std::to_string(gold));
    Owner().Get<stage::Label>().SetText(text);
}

#include "ui/items/BatchSelectView.h"

#include "Button.h"
#include "Dropdown.h"
#include "Object.h"
#include "Templates.h"
#include "Toggle.h"
#include "state/BatchSelectData.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"

using namespace stage;

namespace
{

constexpr std::pair<const char*, int BatchSelectData::*> dropdowns[] = {{"等级", &BatchSelectData::level},
                                                                        {"品质", &BatchSelectData::grade}};
constexpr std::pair<const char*, bool BatchSelectData::*> toggles[] = {
    {"含装备", &BatchSelectData::equipment},
    {"含异变", &BatchSelectData::mutant},
    {"含魂石", &BatchSelectData::soulStone}};

BatchSelectData& Rule()
{
    return GameParty::partyData->batchSelectData;
}

} // namespace

void BatchSelectView::OnMade()
{
    for (const auto& [name, field] : dropdowns)
        Bind<Dropdown>(Owner(), name).changed.Add([field](int chosen) { Rule().*field = chosen; });
    for (const auto& [name, field] : toggles)
        Bind<Toggle>(Owner(), name).changed.Add([field](bool on) { Rule().*field = on; });
    OnClick(Owner(), "选中", [this] { Run(selectCallback, Rule()); });
    OnClick(Owner(), "清空", [this] { Run(unselectCallback); });
}

void BatchSelectView::ShowView()
{
    Owner().SetActive(true);
    for (const auto& [name, field] : dropdowns)
        Bind<Dropdown>(Owner(), name).Choose(Rule().*field);
    for (const auto& [name, field] : toggles)
        Bind<Toggle>(Owner(), name).Set(Rule().*field);
}

#include "world/events/SecretPlaceEntry.h"

#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlace.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "state/PartyTime.h"
#include "story/Deeds.h"
#include "world/events/MapGate.h"

using namespace Story;

bool SecretPlaceEntry::HasStaminaFor(const std::string& place)
{
    const bool enough = SystemConfig::StaminaNotCost() || GameParty::GetStamina() > 0;
    if (!enough)
        ToastManager::ShowToast("没有体力值无法进入" + place + "！");
    return enough;
}

Script SecretPlaceEntry::EntrySecretPlace(SecretPlaceIndex index)
{
    if (!HasStaminaFor("副本"))
        co_return;
    const bool first = Get(VariableIndex::单人进本提示) == 0;
    if (first)
        Set(VariableIndex::单人进本提示, 1);
    if (first && GameParty::GameCharacters().size() <= 1)
    {
        co_await SayAndStay(CharacterIndex::zud, "单人进入副本会很危险，确定进入吗？");
        if (co_await Choose("确定进入", "暂不进入") != 0)
            co_return;
    }
    LoadSecretPlaceScene(index);
}

void SecretPlaceEntry::LoadSecretPlaceScene(SecretPlaceIndex index)
{
    auto place = std::make_unique<SecretPlaceData>();
    place->index = index;
    GameParty::SetSecretPlaceData(std::move(place));
    GameParty::GotoScene(SceneIndex::SecretPlaceScene);
}

int SecretPlaceEntry::GetRefreshTime(SecretPlaceIndex index)
{
    return SecretPlace::CheckRefreshTime(GameParty::GetSecretPlaceInfo(index));
}

void SecretPlaceEntry::OnMapStarted()
{
    // From now on the run has a record of it.
    GameParty::GetSecretPlaceInfo(secretPlaceIndex);
}

bool SecretPlaceEntry::isPassable() const
{
    switch (secretPlaceIndex)
    {
    case SecretPlaceIndex::中原_将军墓:
        return Get(VariableIndex::将军墓) != 0;
    case SecretPlaceIndex::中原_黑袍尊者密道:
        return false;
    case SecretPlaceIndex::江南_罗刹堂密道:
        return Get(VariableIndex::追杀暗星) >= 2;
    default:
        return true;
    }
}

Script SecretPlaceEntry::Play()
{
    if (const MapGate* gate = MapGate::Before(NameOf(secretPlaceIndex)))
        co_await gate->Meet();
    else
        co_await EntrySecretPlace(secretPlaceIndex);
}

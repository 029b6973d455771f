#include "model/GameActor.h"

#include "Log.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/registries/ActorConfig.h"
#include "model/Refuse.h"
#include "model/Resonance.h"
#include "npc/CharacterData.h"
#include "state/PartyBag.h"
#include "state/progress/StarDiskManager.h"

#include <algorithm>

using enum ItemIndex;

GameActor::GameActor(CharacterIndex index_) : GameActor(*ActorConfig::GetActorData(index_)) {}

void GameActor::Init()
{
    GameItemList equipment;
    for (const ItemIndex piece : actorData().initialEquipment)
        equipment.push_back(MakeItem(piece));
    equipmentSlots.addEquipmentList(equipment);
    RecoverAll();
}

void GameActor::Loaded()
{
    if (const ActorData* data = ActorConfig::GetActorData(index))
        templateData = data;
    breachCount = std::clamp(breachCount, 0, GetMaxBreach());
    level = std::clamp(level, 1, GetMaxLevel());
    soulStoneSlots.front().isOpen = true;
    skillList.reset();
    fetterSkills.clear();
    ForgetBattle();
    std::erase_if(stateList,
                  [](const auto& state)
                  {
                      if (!state->stateObject)
                          stage::Log::Error("save: no such state: ", static_cast<int>(state->index));
                      return !state->stateObject;
                  });
}

std::string GameActor::Name() const
{
    return CharacterData::Of(index)->Name();
}

// Once 呼延昭 has lost his own sword, he fights with another one.
const std::string& GameActor::Look() const
{
    static const std::string withAnother = "呼延昭剑";
    const std::string& own = GameBattler::Look();
    const bool hasLostHis = index == CharacterIndex::呼延昭 && CharacterData::Of(index)->Look() != own;
    return hasLostHis ? withAnother : own;
}

Sex GameActor::sex() const
{
    return CharacterData::Of(index)->sex;
}

// Attributes and skills

float GameActor::GetExtraAttr(AttributeType type) const
{
    float value = GameBattler::GetExtraAttr(type);
    const auto add = [&](float more)
    {
        value = AttributeEntry::Addition(value, more, type);
    };
    const auto addEntry = [&](const AttributeEntry& entry, int times = 1)
    {
        if (entry.type == type)
            add(entry.value * static_cast<float>(times));
    };

    for (int i = 0; i < breachCount; i++)
        for (const AttributeEntry& entry : actorData().breachAttributes)
            addEntry(entry);
    for (const GameItemPtr& pill : pelletList)
        for (const AttributeEntry& entry : pill->itemData->baseAttr)
            addEntry(entry, pill->count);
    EachSoulStone(
        [&](const GameItem& stone)
        {
            for (const AttributeEntry& entry : stone.randomAttrList)
                addEntry(entry);
        });
    EachResonance([&](const AttributeEntry& entry) { addEntry(entry); });
    equipmentSlots.Each([&](const GameItem& item) { add(item.GetExtraAttr(type)); });
    for (const SuitAttr& tier : equipmentSlots.GetSuitAttrList())
        add(tier.GetAttrValue(type));
    add(StarDiskManager::GetAttributeValue(type));
    return value;
}

float GameActor::GetGrowth(AttributeType type) const
{
    const ActorGrowUpData& growth = actorData().growUpData;
    switch (type)
    {
    case AttributeType::HpBase:
        return ActorData::GetGrowUpValue(level, growth.hpGrowUp1, growth.hpGrowUp2);
    case AttributeType::MpBase:
        return ActorData::GetGrowUpValue(level, growth.mpGrowUp1, growth.mpGrowUp2);
    case AttributeType::AtkBase:
        return ActorData::GetGrowUpValue(level, growth.atkGrowUp1, growth.atkGrowUp2);
    case AttributeType::DefBase:
        return ActorData::GetGrowUpValue(level, growth.defGrowUp1, growth.defGrowUp2);
    case AttributeType::CriBase:
        return ActorData::GetGrowUpValue(level, growth.criRateGrowUp, 0);
    case AttributeType::CriDmgBase:
        return ActorData::GetGrowUpValue(level, growth.criDmgGrowUp, 0);
    case AttributeType::AtkSpd:
        return ActorData::GetGrowUpValue(level, growth.atkSpdGrowUp, 0);
    default:
        return 0;
    }
}

float GameActor::GetCap(AttributeType type) const
{
    switch (type)
    {
    case AttributeType::IgnoreDefPercent:
        return 1;
    case AttributeType::DmgReduce:
    case AttributeType::PhyDmgReduce:
    case AttributeType::MagDmgReduce:
    case AttributeType::AtkDmgReduce:
    case AttributeType::SkillDmgReduce:
        return DmgReduceMax;
    default:
        return GameBattler::GetCap(type);
    }
}

std::vector<GameSkillPtr> GameActor::MakeSkillList() const
{
    std::vector<GameSkillPtr> skills;
    for (const SkillIndex skill : actorData().skillIndexes)
    {
        const auto known =
            std::ranges::find(skillInfoList, skill, [](const auto& info) { return info->index; });
        if (known == skillInfoList.end())
            skills.push_back(skillInfoList.emplace_back(std::make_shared<GameSkill>(skill)));
        else
            skills.push_back(*known);
    }
    return skills;
}

void GameActor::EachSkill(FunctionRef<void(const GameSkillPtr&)> visit) const
{
    GameBattler::EachSkill(visit);
    for (const GameSkillPtr& skill : fetterSkills)
        visit(skill);
    equipmentSlots.Each([&](const GameItem& item) { item.EachSkill(visit); });
    for (const SuitAttr& tier : equipmentSlots.GetSuitAttrList())
        for (const GameSkillPtr& skill : tier.skills)
            visit(skill);
}

void GameActor::BattleEnd()
{
    fetterSkills.clear();
    GameBattler::BattleEnd();
}

// Levels

int GameActor::GetMaxAvailableExp() const
{
    std::int64_t available = -std::int64_t{exp};
    for (int l = level; l < GetMaxLevel(); l++)
        available += ActorData::GetLevelUpExp(l);
    return static_cast<int>(std::clamp<std::int64_t>(available, 0, std::numeric_limits<int>::max()));
}

int GameActor::GetLevelUpValue(int expValue) const
{
    int levels = 0;
    for (std::int64_t rest = std::int64_t{exp} + expValue; level + levels < GetMaxLevel(); levels++)
    {
        rest -= ActorData::GetLevelUpExp(level + levels);
        if (rest < 0)
            break;
    }
    return levels;
}

void GameActor::GainExp(int expValue)
{
    const int levels = GetLevelUpValue(expValue);
    if (level >= GetMaxLevel())
        return;
    exp += std::min(expValue, GetMaxAvailableExp());
    for (const int reached = level + levels; level < reached; level++)
        exp -= GetLevelUpExp();
    if (level >= GetMaxLevel())
        exp = 0;
    if (levels > 0)
        RecoverAll(false);
}

GameItemList GameActor::GetBreachMaterials() const
{
    if (breachCount >= GetMaxBreach())
        return {};
    const auto stone = static_cast<ItemIndex>(static_cast<int>(突破石_1) + breachCount / 2);
    return {MakeItem(stone, breachCount % 2 == 0 ? 1 : 3)};
}

bool GameActor::DidBreach()
{
    const GameItemList stones = GetBreachMaterials();
    if (breachCount >= GetMaxBreach())
        return Refuse("当前等级已达到上限！");
    if (!GameParty::IsItemEnough(stones))
        return Refuse("缺少突破材料！");
    GameParty::LoseItemList(stones);
    breachCount++;
    RecoverAll(false);
    return true;
}

// Soul stones

void GameActor::EachResonance(FunctionRef<void(const AttributeEntry&)> visit) const
{
    std::array<const GameItem*, 5> stones{};
    std::size_t count = 0;
    EachSoulStone([&](const GameItem& stone) { stones[count++] = &stone; });
    ::EachResonance(std::span(stones).first(count),
                    [&](AttributeEntry entry)
                    {
                        entry.value *= 1 + 0.2f * static_cast<float>(resonateLevel);
                        entry.MakeValueRoundToInt();
                        visit(entry);
                    });
}

std::vector<AttributeEntry> GameActor::GetSoulStoneEntryList() const
{
    std::vector<AttributeEntry> list;
    EachSoulStone(
        [&](const GameItem& stone)
        {
            for (const AttributeEntry& entry : stone.randomAttrList)
            {
                const auto same = std::ranges::find(list, entry.type, &AttributeEntry::type);
                if (same == list.end())
                    list.push_back(entry);
                else
                    same->value = AttributeEntry::Addition(same->value, entry.value, entry.type);
            }
        });
    return list;
}

std::vector<AttributeEntry> GameActor::GetResonateEntryList() const
{
    std::vector<AttributeEntry> list;
    EachResonance([&](const AttributeEntry& entry) { list.push_back(entry); });
    return list;
}

struct StoneCost
{
    int shards, cores;
};

static GameItemList Cost(StoneCost cost)
{
    GameItemList items{MakeItem(魂石碎片, cost.shards)};
    if (cost.cores)
        items.push_back(MakeItem(魂石核心, cost.cores));
    return items;
}

GameItemList GameActor::GetUnlockSoulStoneSlotItems() const
{
    constexpr StoneCost byOpen[] = {{20, 0}, {50, 0}, {200, 20}, {500, 50}, {500, 50}};
    return Cost(byOpen[std::ranges::count(soulStoneSlots, true, &SoulStoneSlot::isOpen) - 1]);
}

GameItemList GameActor::GetResonateLevelUpItems() const
{
    constexpr StoneCost byLevel[] = {{50, 0}, {100, 0}, {200, 20}, {400, 50}, {800, 100}};
    return Cost(byLevel[std::clamp(resonateLevel, 0, 4)]);
}

#include "model/GameItem.h"

#include "Random.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ActorConfig.h"
#include "foundation/Numbers.h"
#include "foundation/views/AlertViewManager.h"
#include "model/Refuse.h"
#include "npc/GameCharacter.h"
#include "state/GameData.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "state/PartyTime.h"

#include <algorithm>
#include <cmath>

// What players do with a single item: use it, and what the forge offers.

using enum ItemIndex;

static ItemIndex Nth(ItemIndex first, int n)
{
    return static_cast<ItemIndex>(static_cast<int>(first) + n);
}

// Using

bool GameItem::CanUse() const
{
    return (itemType() == ItemType::药品 || itemType() == ItemType::符咒) &&
           std::ranges::any_of(GetSkillList(), [](const auto& skill) { return skill->skillData->isActive; });
}

bool GameItem::IsBreachStone() const
{
    return itemIndex >= 突破石_1 && itemIndex <= 突破石_5;
}

float GameItem::GetFavorabilityValue() const
{
    return CanAsGift() ? stage::Random::Float(static_cast<float>(itemData->dataValue1),
                                              static_cast<float>(itemData->dataValue2))
                       : 0;
}

void GameItem::LockSwitch()
{
    locked = !locked && (IsEquipment() || itemType() == ItemType::魂石);
}

// Items that can't be used from the bag, by ranges of ItemIndex, and what the player is told.
static constexpr struct
{
    ItemIndex first, last;
    const char* where;
} usedElsewhere[] = {
    {突破石_1, 突破石_5, "等级旁边现出「突破」时，才用得上！"},
    {技能书_1, 技能书_5, "到人物「介绍」里挑一门武学，点「升级」研读！"},
    {魂石碎片, 魂石核心, "魂石开孔、提升共鸣时，自会用上！"},
    {定灵石, 定灵石, "副本里重铸，给词条上锁时，自会用上！"},
    {强化石_1, 赋神石, "到锻造坊强化、认主、魔化、赋神时，自会用上！"},
    {严世豪的礼物, 商会货物, "该交给谁，就送到谁跟前！"},
    {寻魔盘, 寻魔盘, "哪里有魔气，打开地图便看得见！"},
    {百炼精钢, 恐鳌之心, "打造神话装备时，自会用上！"},
};

static const char* WhyOfNoUse(const GameItem& item)
{
    if (item.itemType() == ItemType::魂石)
        return "魂石请到魂石界面嵌入！";
    if (item.CanUse())
        return "该物品只能在战斗中使用！";
    for (const auto& [first, last, where] : usedElsewhere)
        if (first <= item.itemIndex && item.itemIndex <= last)
            return where;
    if (item.itemIndex == 灵光镜 && GameData::GetVariable(VariableIndex::寻找藏匿的魔族) == 1)
        return "要照谁，就到谁跟前去照！";
    if (item.itemType() == ItemType::任务物品)
        return "到了用得着的地方，自会取出来！";
    if (item.itemType() == ItemType::材料)
        return "留着交差，或卖给店家！";
    return item.CanAsGift() ? "礼物要用「赠送」送人！" : "该物品无法直接使用！";
}

void GameItem::Use(GameCharacter* character, Action<bool> action)
{
    // Keeps the item alive: the bag drops a stack when its last piece is used up.
    const GameItemPtr self = shared_from_this();
    GameActor* actor = character ? ActorConfig::GetGameActor(character->index) : nullptr;
    bool used = false;
    switch (itemType())
    {
    case ItemType::装备:
        used = actor && actor->EquipmentAdd(self);
        break;
    case ItemType::药品:
        used = actor && UseMedicine(*actor);
        break;
    case ItemType::丹药:
        used = actor && TakePill(*actor);
        break;
    case ItemType::消耗品:
        used = RestoreStamina();
        break;
    default:
        if (itemIndex == 传送符)
            ShowConvey();
        else if (itemIndex == 神器秘典)
            ShowMythMake();
        else
            Refuse(WhyOfNoUse(*this));
    }
    Run(action, used);
}

bool GameItem::UseMedicine(GameActor& actor)
{
    const auto helpsOnTheRoad = [](const GameSkillPtr& skill)
    {
        return skill->skillData->hooks.UseOutsideBattle != nullptr;
    };
    if (std::ranges::none_of(GetSkillList(), helpsOnTheRoad))
        return Refuse(WhyOfNoUse(*this));
    bool used = false;
    for (const GameSkillPtr& skill : GetSkillList())
        if (const auto& use = skill->skillData->hooks.UseOutsideBattle)
            used |= use(*skill, actor);
    if (used)
        GameParty::LoseItem(itemIndex, 1);
    return used;
}

bool GameItem::TakePill(GameActor& actor)
{
    if (itemData->baseAttr.empty())
        return false;
    const auto taken =
        std::ranges::find(actor.pelletList, itemIndex, [](const auto& pill) { return pill->itemIndex; });
    const int before = taken == actor.pelletList.end() ? 0 : (*taken)->count;
    if (before >= itemData->dataValue1)
    {
        ToastManager::ShowToast(actor.Name() + "服用" + ColorName() + "次数已达到上限！");
        return false;
    }
    GameParty::LoseItem(itemIndex, 1);
    if (before)
        (*taken)->count++;
    else
        actor.pelletList.push_back(MakeItem(itemIndex));
    ToastManager::ShowToast(actor.Name() + "已成功服用" + ColorName());
    actor.RecoverAll(false);
    return true;
}

bool GameItem::RestoreStamina()
{
    const int room = GameParty::GetMaxStamina() - GameParty::GetStamina(), amount = itemData->dataValue1;
    if (room <= 0)
        return Refuse("体力值已达到上限！");
    if (room < amount)
        return Refuse("使用后体力值将超出上限！");
    GameParty::LoseItem(itemIndex, 1);
    GameParty::GainStamina(amount);
    ToastManager::ShowToast("体力值上升" + NumberText(amount) + "点。");
    return true;
}

// Strengthening

int GameItem::GetStrengthenGold() const
{
    constexpr int byGrade[] = {10, 10, 12, 15, 20, 25};
    if (strengthenLevel >= GetMaxStrengthenLevel())
        return 0;
    return std::clamp(level(), 1, 5) * byGrade[std::clamp(grade(), 0, 5)];
}

// The stones for the step from this level to the next.
static GameItemPtr StonesFor(const GameItem& item, int step)
{
    constexpr int eased[] = {0, 5, 9, 14}, easedAtFirst[] = {0, 4, 8, 12};
    const int kind = std::min(step / 5, 3);
    const int more = item.level() < 2 ? (step - easedAtFirst[kind]) / 2 : step - eased[kind];
    return MakeItem(Nth(强化石_1, kind), item.level() + item.grade() + more);
}

GameItemList GameItem::GetStrengthenMaterials() const
{
    const int step = strengthenLevel;
    if (!CanStrengthen() || step >= GetMaxStrengthenLevel())
        return {};
    GameItemList materials{StonesFor(*this, step),
                           MakeItem(灵力粉尘, grade() + level() + std::min(step, 10) * (level() / 2))};
    if (step >= 10)
        materials.push_back(MakeItem(灵力精粹, (step - 10) * (level() + 3) / 20 + 1));
    return materials;
}

bool GameItem::DidStrengthen()
{
    if (!CanStrengthen() || strengthenLevel >= GetMaxStrengthenLevel())
        return false;
    const int gold = GetStrengthenGold();
    const GameItemList materials = GetStrengthenMaterials();
    if (GameParty::Gold() < gold)
        return Refuse("金钱不足！");
    if (!GameParty::IsItemEnough(materials))
        return Refuse("强化材料不足！");
    strengthenLevel++;
    GameParty::GainGold(-gold);
    GameParty::LoseItemList(materials);
    return true;
}

float GameItem::GetStrengthenAdditionValue(int strengthenLevel, const AttributeEntry& entry)
{
    if (strengthenLevel < 1)
        return 0;
    const float step =
        AttributeEntry::IsValueInteger(entry.type) ? std::max(1.f, std::floor(entry.value * 0.1f)) : 0.001f;
    return step * static_cast<float>(strengthenLevel);
}

// Dismantling

GameItemList GameItem::GetResolveMaterials() const
{
    GameItemList materials;
    const auto add = [&](ItemIndex kind, int pieces)
    {
        if (pieces > 0)
            GainItem(materials, MakeItem(kind, pieces));
    };
    if (itemType() == ItemType::魂石)
    {
        add(魂石碎片, grade() + level());
        add(魂石核心, grade() - 2);
    }
    if (!IsEquipment())
        return materials;

    const int dust = level() == 1 ? grade() + 1 : level() == 2 ? grade() + 2 : level() + 2 * grade() - 1;
    add(灵力粉尘, std::max(1, dust));
    add(灵力精粹, grade() - 2);
    add(赋神石, IsMyth() ? 2 : 0);

    GameItemList stones;
    for (int step = 0; step < strengthenLevel; step++)
        GainItem(stones, StonesFor(*this, step));
    for (const GameItemPtr& stone : stones)
        add(stone->itemIndex, stone->count * 4 / 5);

    if (mythItem)
        GainItemList(materials, mythItem->GetResolveMaterials());
    add(魔化之源, mutantAtrribute ? 1 : 0);
    return materials;
}

// Reforging

bool GameItem::CanReforgeWithItem(const GameItemPtr& material) const
{
    return material && material.get() != this && material->itemIndex == itemIndex;
}

bool GameItem::DidReforge(const GameItemPtr& material, const std::vector<int>& choices)
{
    if (!material || !GameParty::Has(*material))
        return Refuse("重铸材料不在背包中，无法进行重铸！");
    if (!CanReforgeWithItem(material))
        return Refuse("重铸材料不符合要求，无法进行重铸！");
    const std::size_t places = std::min({randomDatas.size(), material->randomDatas.size(), choices.size()});
    for (std::size_t i = 0; i < places; i++)
        if (choices[i] >= 1)
            randomDatas[i] = material->randomDatas[i];
    MakeRandomAttrList();
    GameParty::TakeBackMyths({material});
    GameParty::LoseItem(material);
    return true;
}

void GameItem::refreshRandomDatas(const std::vector<bool>& locks)
{
    const std::size_t places = std::min(randomDatas.size(), itemData->randomAttrTypeList.size());
    for (std::size_t i = 0; i < places; i++)
        if (i >= locks.size() || !locks[i])
            randomDatas[i] = RandomAttrEntry::GetRandomAttributeData(itemData->randomAttrTypeList[i]);
    MakeRandomAttrList();
}

void GameItem::SetRandomDatas(std::vector<RandomAttrData> datas)
{
    randomDatas = std::move(datas);
    MakeRandomAttrList();
}

// Binding to a master

GameItemList GameItem::GetClaspMasterMaterials() const
{
    GameItemList materials;
    if (grade() <= 5)
        materials.push_back(MakeItem(灵力粉尘, level() * (grade() == 5 ? 15 : grade() == 4 ? 12 : 10)));
    if (level() >= 1 && level() <= 5)
        materials.push_back(MakeItem(Nth(认主石_1, level() - 1)));
    return materials;
}

bool GameItem::DidClaspMaster(CharacterIndex character)
{
    if (!CanClaspMaster())
        return false;
    if (claspMasterIndex != CharacterIndex::Null && GameParty::GetEquipmentOwner(*this))
        return Refuse("已认主装备，卸下后方可重新认主！");
    const GameItemList materials = GetClaspMasterMaterials();
    if (!GameParty::IsItemEnough(materials))
        return Refuse("认主材料不足！");
    GameParty::LoseItemList(materials);
    claspMasterIndex = character;
    return true;
}

// Moving a mutation

GameItemList GameItem::GetMutantTransferMaterials(const GameItem& target) const
{
    struct Dust
    {
        int perGrade, base;
    };
    constexpr Dust byLevel[] = {{1, 4}, {2, 6}, {3, 8}, {4, 10}, {5, 15}};
    if (level() != target.level() || &target == this)
        return {};
    const Dust dust = byLevel[std::clamp(level(), 1, 5) - 1];
    const int times = itemIndex == target.itemIndex ? 1 : 4;
    return {MakeItem(魔化之源, times * (level() + 1)),
            MakeItem(灵力粉尘, times * (dust.perGrade * target.grade() + dust.base))};
}

bool GameItem::DidMutantTransfer(GameItem& target)
{
    if (!mutantAtrribute)
        return Refuse("当前装备无异变属性！");
    const GameItemList materials = GetMutantTransferMaterials(target);
    if (materials.empty())
        return Refuse("当前异变无法转移！");
    if (!GameParty::IsItemEnough(materials))
        return Refuse("转移需要的材料不足！");
    target.mutantAtrribute = std::exchange(mutantAtrribute, std::nullopt);
    GameParty::LoseItemList(materials);
    return true;
}

// Granting a myth

bool GameItem::IsSameType(const GameItem& a, const GameItem& b)
{
    return a.IsEquipment() && b.IsEquipment() && a.itemData->equipmentType == b.itemData->equipmentType &&
           a.itemData->weaponType == b.itemData->weaponType;
}

GameItemList GameItem::GetMythGrantMaterials(const GameItem* target)
{
    if (!target)
        return {MakeItem(赋神石), MakeItem(灵力粉尘, 10)};
    const int level = target->level();
    return {MakeItem(赋神石, level <= 4 ? 2 : (level - 1) / 2 + 1),
            MakeItem(灵力粉尘, 5 * (target->grade() + level) + 10)};
}

bool GameItem::CanMythGrant(const GameItem* target, bool showToast) const
{
    if (!target)
        return Refuse("目标装备为空！", showToast);
    if (target == this)
        return Refuse("目标装备和神话装备为同一件装备！", showToast);
    if (target->IsMyth())
        return Refuse("目标装备不能是神话装备！", showToast);
    const GameItemPtr myth = GetMythItem();
    if (!myth)
        return Refuse("当前作为材料的装备无神话属性！", showToast);
    if (!IsSameType(*target, *myth))
        return Refuse("目标装备和材料装备类型不一致！", showToast);
    return true;
}

void GameItem::MythGrant(const GameItemPtr& target, bool showToast, Action<bool> callback)
{
    if (!CanMythGrant(target.get(), showToast) ||
        !GameParty::IsItemEnough(GetMythGrantMaterials(target.get())))
    {
        Run(callback, false);
        return;
    }
    const auto grant = [self = shared_from_this(), target, showToast, callback]
    {
        self->Grant(*target);
        if (showToast)
            ToastManager::ShowToast("赋神成功！");
        Run(callback, true);
    };
    const GameActor* wearer = GameParty::GetEquipmentOwner(*target);
    const GameActor* owner = wearer ? wearer : ActorConfig::GetGameActor(target->claspMasterIndex);
    if (!owner || GetMythItem()->CheckEquipConditions(*owner))
        return grant();
    const char* question =
        wearer ? "神话装备不符合当前角色的装备条件，强行赋神该装备将会被强制卸下，确定要赋神？"
               : "神话装备不符合所认之主的装备条件，赋神后须另认他主才能装备，确定要赋神？";
    AlertViewManager::ShowAlertView("提示", question, "确定", grant, "取消",
                                    [callback] { Run(callback, false); });
}

void GameItem::Grant(GameItem& target)
{
    GameParty::LoseItemList(GetMythGrantMaterials(&target));
    if (target.mythItem)
        GameParty::GainItem(target.mythItem);
    target.mythItem = GetMythItem();
    if (IsMyth())
        GameParty::LoseItem(shared_from_this());
    else
    {
        mythItem = nullptr;
        GameParty::itemChangeActions.Call();
    }
}

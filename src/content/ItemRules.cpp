#include "content/ItemRules.h"

#include "config/names/ItemIndex.h"

#include <algorithm>
#include <iterator>

// Kinds are numbered in blocks, and the blocks tell what they are.

namespace
{

template <class What>
struct Block
{
    int first;
    What what;
};

constexpr Block<ItemType> types[] = {
    {-1, ItemType::Null},    {0, ItemType::药品},        {50, ItemType::符咒},   {100, ItemType::丹药},
    {190, ItemType::消耗品}, {200, ItemType::食物},      {250, ItemType::美酒},  {300, ItemType::钱财},
    {350, ItemType::字画},   {400, ItemType::棋谱},      {450, ItemType::乐器},  {500, ItemType::花卉},
    {550, ItemType::器具},   {600, ItemType::玩物},      {650, ItemType::材料},  {1100, ItemType::魂石},
    {2000, ItemType::装备},  {5000, ItemType::任务物品}, {6000, ItemType::材料}, {10000, ItemType::金钱},
    {10001, ItemType::声望}, {10002, ItemType::材料},
};

constexpr int firstMyth = 3990;
constexpr Block<EquipmentType> slots[] = {
    {2000, EquipmentType::武器}, {2800, EquipmentType::副手}, {3000, EquipmentType::上衣},
    {3200, EquipmentType::下装}, {3400, EquipmentType::鞋子}, {3600, EquipmentType::饰品},
    {3990, EquipmentType::武器}, {4100, EquipmentType::上衣}, {4200, EquipmentType::饰品},
    {4300, EquipmentType::副手}, {4400, EquipmentType::下装}, {4500, EquipmentType::鞋子},
};

constexpr Block<int> gatheredLevels[] = {{6000, 1}, {6050, 2}, {6100, 3}, {7150, 4}, {7200, 5}};

template <class What, std::size_t count>
const Block<What>& BlockOf(const Block<What> (&blocks)[count], int number)
{
    const auto next = std::ranges::upper_bound(blocks, number, {}, &Block<What>::first);
    return next == std::begin(blocks) ? *next : *std::prev(next);
}

int Number(const ItemData& item)
{
    return static_cast<int>(item.index);
}

bool IsGift(const ItemData& item)
{
    return item.type >= ItemType::钱财 && item.type <= ItemType::玩物;
}

bool IsGathered(const ItemData& item)
{
    return Number(item) >= 6000 && Number(item) < 8000;
}

bool IsMythMaterial(const ItemData& item)
{
    return Number(item) >= 8000 && Number(item) < 10000;
}

// Swords, spears, daggers, axes, bows and staffs follow each other by hundreds, the pieces of myth
// more closely.
WeaponType WeaponTypeOf(int number)
{
    constexpr WeaponType lines[] = {WeaponType::刀剑, WeaponType::枪戟, WeaponType::匕首,
                                    WeaponType::斧头, WeaponType::弓弩, WeaponType::法杖};
    const int line = number < firstMyth ? (number - 2000) / 100
                     : number < 4000    ? number - firstMyth
                                        : (number - 4000) / 10;
    return lines[std::clamp(line, 0, 5)];
}

// Guards, leggings and boots of myth are named after the pool and the skill that they bring along:
// 流云断刃护手, 流云断刃长裤.
void NamedAfterItsMyth(ItemData& item)
{
    std::string stem(NameOf(item.index));
    for (const std::string_view piece : {"护手", "护腿", "长靴", "短靴", "战靴", "胫甲", "长裤", "盾"})
        if (const std::size_t at = stem.find(piece); at != stem.npos)
            stem.erase(at, piece.size());
    if (const auto skill = Parse<SkillIndex>(stem))
        item.mythData.skillList = {*skill};
    if (const auto pool = Parse<RandomAttrType>(stem == "沉渊撼岳" ? "沉渊断岳" : stem))
        item.mythRandomAttrList = {*pool};
}

std::string ShapeOf(const ItemData& item)
{
    constexpr std::pair<std::string_view, const char*> endings[] = {
        {"剑", "剑"},     {"刀", "刀"},     {"戟", "戟"}, {"弩", "弩"},     {"盾", "盾"},     {"镖", "镖"},
        {"针", "镖"},     {"杵", "杵"},     {"袍", "袍"}, {"衣", "袍"},     {"衫", "袍"},     {"袈裟", "袍"},
        {"披风", "袍"},   {"裤", "裤"},     {"鞋", "鞋"}, {"耳坠", "耳坠"}, {"耳环", "耳坠"}, {"坠", "吊坠"},
        {"坠饰", "吊坠"}, {"项链", "吊坠"}, {"镯", "镯"}, {"簪", "簪"},     {"玉牌", "玉佩"},
    };
    const std::string_view name = NameOf(item.index);
    for (const auto& [ending, shape] : endings)
        if (name.ends_with(ending))
            return shape;

    constexpr const char* weapons[] = {"剑", "枪", "斧", "匕首", "弓", "杖"};
    constexpr const char* others[] = {"", "护手", "甲", "护腿", "靴", "戒指"};
    return item.equipmentType == EquipmentType::武器 ? weapons[static_cast<int>(item.weaponType)]
                                                     : others[static_cast<int>(item.equipmentType)];
}

void ClassifyEquipment(ItemData& item)
{
    const int number = Number(item);
    const auto& [first, slot] = BlockOf(slots, number);
    item.equipmentType = slot;
    item.independent = true;
    if (slot == EquipmentType::武器)
        item.weaponType = WeaponTypeOf(number);
    if (item.shape.empty())
        item.shape = ShapeOf(item);
    // A piece without base attributes isn't drawn by level and grade.
    item.isPeculiar = item.isPeculiar || item.baseAttr.empty();

    if (number >= firstMyth)
    {
        item.level = 6;
        item.grade = 5;
        if (number >= 4300)
            NamedAfterItsMyth(item);
        return;
    }
    item.level = std::min(5, slot == EquipmentType::武器 ? number % 100 / 10 + 1 : (number - first) / 20 + 1);
}

void ClassifySoulStone(ItemData& item)
{
    const int place = Number(item) - 1100;
    item.level = std::min(place / 30 + 1, 5);
    item.grade = std::min(place % 30 / 5 + 1, 4);
    item.soulStoneType = static_cast<SoulStoneType>(place % 5 + 1);
    item.itemName = NameOf(item.index).substr(0, NameOf(item.index).find('_'));
    constexpr const char* shapes[] = {"魂石一", "魂石二", "魂石三", "魂石四", "魂石五"};
    // Dyed like the seals of the five elements: wind, fire, thunder, ice, water.
    constexpr const char* dyes[] = {" 嫩绿 竹青", " 朱砂 藤黄", " 藕荷 紫", " white 冰蓝", " 石青 水蓝"};
    item.shape = std::string(shapes[item.level - 1]) + dyes[place % 5];
    item.independent = true;
}

void ClassifyGift(ItemData& item)
{
    item.grade = Number(item) % 50 / 10 + 1;
    item.level = Number(item) % 10 / 5 + 1;
}

struct Price
{
    int weapon, other, sales;
};

// By level and grade. A grade beyond the last costs as much as the last.
Price EquipmentPrice(const ItemData& item)
{
    constexpr Price prices[5][5] = {
        {{80, 60, 10}, {250, 200, 15}, {800, 640, 30}, {1200, 1000, 50}, {1200, 1000, 50}},
        {{150, 120, 15}, {300, 250, 20}, {1000, 800, 50}, {3500, 3000, 100}, {3500, 3000, 100}},
        {{200, 160, 20}, {400, 320, 25}, {1800, 1600, 60}, {5500, 5000, 120}, {5500, 5000, 120}},
        {{350, 260, 25}, {600, 500, 30}, {1800, 1600, 75}, {6600, 6000, 160}, {15000, 12000, 240}},
        {{500, 400, 30}, {800, 640, 35}, {2500, 2000, 80}, {10000, 8000, 180}, {25000, 20000, 250}},
    };
    if (item.level > 5)
        return {50000, 40000, 250};
    Price price = prices[item.level - 1][std::clamp(item.grade, 1, 5) - 1];
    if (item.level == 2 && item.grade == 3 && item.CanClaspMaster())
    {
        price.weapon += 200;
        price.other += 200;
    }
    return price;
}

// Whether the random attribute at this position comes from the rare ones. A piece has as many as its grade.
bool IsRareAttribute(const ItemData& item, int position)
{
    switch (item.level)
    {
    case 1:
        return false;
    case 2:
        return position >= 3;
    case 3:
        return position >= 3 && position == item.grade - 1;
    default:
        return position >= 4;
    }
}

void AppraiseEquipment(ItemData& item)
{
    const Price price = EquipmentPrice(item);
    item.price = item.equipmentType == EquipmentType::武器 ? price.weapon : price.other;
    item.salesPrice = price.sales;
    for (int i = 0; item.level <= 5 && i < item.grade; i++)
        item.randomAttrTypeList.push_back(
            static_cast<RandomAttrType>(100 * (item.level - 1) + IsRareAttribute(item, i)));
}

void AppraiseSoulStone(ItemData& item)
{
    constexpr Price prices[5][4] = {
        {{80, 80, 10}, {160, 160, 20}, {400, 400, 50}, {400, 400, 50}},
        {{120, 120, 20}, {240, 240, 30}, {600, 600, 60}, {600, 600, 60}},
        {{160, 160, 30}, {320, 320, 40}, {800, 800, 70}, {800, 800, 70}},
        {{200, 200, 30}, {400, 400, 40}, {1000, 1000, 80}, {2000, 2000, 160}},
        {{250, 250, 30}, {500, 500, 40}, {1200, 1200, 80}, {2500, 2500, 180}},
    };
    const Price& price = prices[item.level - 1][item.grade - 1];
    item.price = price.other;
    item.salesPrice = price.sales;
    item.randomAttrTypeList = {static_cast<RandomAttrType>(989 + 10 * item.level + item.grade)};
    item.randomAttrTypeList.resize(static_cast<std::size_t>(item.grade),
                                   static_cast<RandomAttrType>(1090 + 10 * item.level));
}

void AppraiseGift(ItemData& item)
{
    struct Worth
    {
        int price, leastFavour, mostFavour;
    };
    constexpr Worth worths[5][2] = {{{100, 8, 12}, {200, 15, 20}},
                                    {{250, 15, 20}, {400, 20, 28}},
                                    {{500, 20, 28}, {800, 28, 35}},
                                    {{800, 28, 35}, {800, 28, 35}},
                                    {{1500, 28, 35}, {1500, 28, 35}}};
    const Worth& worth = worths[item.grade - 1][item.level - 1];
    item.price = worth.price;
    item.salesPrice = worth.price / 2;
    item.dataValue1 = worth.leastFavour;
    item.dataValue2 = worth.mostFavour;
}

void AppraiseGathered(ItemData& item)
{
    const int level = item.level;
    item.price = item.grade == 1 ? 2 * level + 8 : item.grade == 2 ? 4 * level + 16 : 10 * level + 90;
    item.salesPrice = item.grade == 1 ? level + 3 : item.grade == 2 ? 2 * level + 5 : 5 * level + 30;
}

} // namespace

void ItemRules::Classify(ItemData& item)
{
    item.type = BlockOf(types, Number(item)).what;
    if (item.type == ItemType::装备)
        ClassifyEquipment(item);
    else if (item.type == ItemType::魂石)
        ClassifySoulStone(item);
    else if (IsGift(item))
        ClassifyGift(item);
    else if (IsGathered(item))
        item.level = BlockOf(gatheredLevels, Number(item)).what;
    else if (IsMythMaterial(item))
        item.grade = Number(item) % 100 < 50 ? 4 : 5;
    // 轩辕剑伪 can't be sold, because the story needs it to seal the 魔渊, twice.
    item.salability = item.type != ItemType::任务物品 && item.index != ItemIndex::轩辕剑伪;
}

void ItemRules::Appraise(ItemData& item)
{
    if (item.type == ItemType::装备)
        AppraiseEquipment(item);
    else if (item.type == ItemType::魂石)
        AppraiseSoulStone(item);
    else if (IsGift(item))
        AppraiseGift(item);
    else if (IsGathered(item))
        AppraiseGathered(item);
    else if (IsMythMaterial(item))
    {
        item.price = item.grade == 4 ? 1000 : 2000;
        item.description = "极其珍稀的材料，可用于制作神话装备。";
    }
    if (item.salesPrice == 0)
        item.salesPrice = item.price / 4;
    if (item.prestigePrice == 0)
        item.prestigePrice = item.price / 2;
}

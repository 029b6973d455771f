#include "dungeon/ShootRewards.h"

#include "config/names/ItemIndex.h"
#include "config/registries/ItemConfig.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "model/GameItem.h"

using stage::Random;

static GameItemPtr DrawMaterial(int level)
{
    using enum ItemIndex;
    const auto some = [](float least, float most)
    {
        return Truncate(Random::Float(least, most));
    };
    const auto ownerStone = static_cast<ItemIndex>(static_cast<int>(认主石_1) + std::min(level - 1, 4));
    const auto l = static_cast<float>(level);
    std::vector<RandomSelectItem<std::pair<ItemIndex, int>>> materials = {
        {{灵力粉尘, some(1.5f * l + 1, 2.5f * l + 3)}, 50},
        {{魂石碎片, some(l, 1.5f * l + 2)}, 50},
        {{灵力精粹, some(1, 0.5f * l + 2)}, 10},
        {{魂石核心, some(1, 0.5f * l + 1.5f)}, 10},
        {{魔化之源, 1}, 10},
        {{定灵石, 1}, 10},
        {{ownerStone, 1}, 10},
        {{星石, 1}, 3}};
    if (level > 2)
        materials.insert(materials.end(),
                         {{{赋神石, 1}, 10}, {{ItemConfig::GetMythMaterialIndex(level), 1}, 10}});
    const auto [kind, count] = RandomSelectManager::GetRandomItem(materials);
    return MakeItem(kind, count);
}

static GameRewards DrawExtra(SecretPlace place)
{
    const int roll = Random::Int(100);
    if (roll < 20)
        return place.GetEquipmentRewards();
    if (roll < 25)
        return place.GetSoulStoneRewards();
    if (roll < 30)
        return place.GetIronOreRewards();
    return {.items = {DrawMaterial(place.level)}};
}

GameRewards DrawBlessBagRewards(SecretPlace place, int grade)
{
    static const std::vector<float> goldByLevel = {4, 6, 8, 10, 12}, factorByGrade = {1, 1.5f, 2, 3};
    static const std::vector<int> extraChanceByGrade = {8, 12, 25, 100};
    const GameRewards gold{
        .gold = Round(AtOrLast(goldByLevel, place.level - 1) * AtOrLast(factorByGrade, grade))};
    return Random::Int(100) < AtOrLast(extraChanceByGrade, grade) ? gold + DrawExtra(place) : gold;
}

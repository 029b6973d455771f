#include "dungeon/Loot.h"

#include "config/names/ItemIndex.h"
#include "config/registries/ItemConfig.h"
#include "foundation/ExpandMethod.h"
#include "foundation/Numbers.h"
#include "model/GameItem.h"

static ItemIndex AnyEquipment(SecretPlace place, const std::vector<int>& grades)
{
    return place.GetRandomEquipmentIndex(grades);
}

static ItemIndex AnySoulStone(SecretPlace place, const std::vector<int>& grades)
{
    return ItemConfig::GetRandomSoulStoneIndex(place.level, grades);
}

static ItemIndex AnyGift(SecretPlace place, const std::vector<int>& grades)
{
    const auto gifts = ItemConfig::GetGiftIndexList(place.level, ItemConfig::GetRandomGrade(grades));
    return gifts.empty() ? ItemIndex::Item_null : ExpandMethod::RandomValue(gifts);
}

static ItemIndex AnyMythMaterial(SecretPlace place, const std::vector<int>&)
{
    return ItemConfig::GetMythMaterialIndex(place.level);
}

GameItemPtr Loot::Draw(SecretPlace place) const
{
    const ItemIndex drawn = drawKind ? drawKind(place, grades) : kind;
    if (drawn == ItemIndex::Item_null)
        return nullptr;
    return MakeItem(drawn, realMost > 0 ? Truncate(stage::Random::Float(realLeast, realMost)) : count.Draw());
}

bool Loot::ReadCount(std::string_view text)
{
    const std::size_t wave = text.find('~');
    if (wave == text.npos)
        return ReadCell(text, count) && count.least > 0;
    return ReadCell(text.substr(0, wave), realLeast) && ReadCell(text.substr(wave + 1), realMost) &&
           realLeast >= 1 && realLeast <= realMost;
}

bool Loot::ReadGrades(std::string_view text)
{
    std::string weights(text);
    std::ranges::replace(weights, '/', ' ');
    return ReadCell(weights, grades) && !grades.empty();
}

bool ReadCell(std::string_view cell, Loot& loot)
{
    constexpr std::pair<std::string_view, decltype(loot.drawKind)> families[] = {
        {"装备(", AnyEquipment}, {"魂石(", AnySoulStone}, {"礼物(", AnyGift}};
    for (const auto& [opening, draw] : families)
        if (cell.starts_with(opening) && cell.ends_with(')'))
        {
            loot.drawKind = draw;
            return loot.ReadGrades(cell.substr(opening.size(), cell.size() - opening.size() - 1));
        }
    if (cell == "神话材料")
    {
        loot.drawKind = AnyMythMaterial;
        return true;
    }
    const std::size_t times = cell.rfind('x');
    return ReadCell(cell.substr(0, times), loot.kind) &&
           (times == cell.npos || loot.ReadCount(cell.substr(times + 1)));
}

GameItemPtr DrawLoot(const std::vector<Weighted<Loot>>& candidates, SecretPlace place)
{
    const Loot* loot = DrawOneOf(candidates);
    return loot ? loot->Draw(place) : nullptr;
}

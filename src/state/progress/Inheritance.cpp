#include "state/progress/Inheritance.h"

#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/ItemConfig.h"
#include "state/saves/GlobalDataManager.h"

namespace
{

struct OfferRow
{
    int cost = 0;
    std::vector<ItemCount> pack;
    ItemIndex item = ItemIndex::Item_null;
    CharacterIndex companion = CharacterIndex::Null;
};

const std::vector<OfferRow>& Rows()
{
    static const auto rows = ReadTable<OfferRow>("inheritance", {{"cost", &OfferRow::cost},
                                                                 {Key("pack"), &OfferRow::pack},
                                                                 {Key("item"), &OfferRow::item},
                                                                 {Key("companion"), &OfferRow::companion}});
    return rows;
}

const ReadAtStart atStart([] { Rows(); });

} // namespace

std::vector<InheritObject> Inheritance::Packs()
{
    std::vector<InheritObject> offers;
    for (const OfferRow& row : Rows())
        if (!row.pack.empty())
            offers.push_back({.items = row.pack, .cost = row.cost});
    return offers;
}

std::vector<InheritObject> Inheritance::SingleItems()
{
    std::vector<InheritObject> offers;
    for (const OfferRow& row : Rows())
        if (row.item != ItemIndex::Item_null)
            offers.push_back({.items = {{row.item}}, .cost = row.cost});
    std::vector<ItemIndex> equipment = ItemConfig::GetEquipmentIndexList(1, 3);
    std::ranges::sort(equipment);
    for (const ItemIndex piece : equipment)
        offers.push_back({.items = {{piece}}, .cost = ItemConfig::GetItemData(piece)->price / 2});
    return offers;
}

std::vector<InheritObject> Inheritance::TrialItems()
{
    std::vector<InheritObject> offers;
    for (const GameItemPtr& piece : GlobalDataManager::GetTrialItems())
        offers.push_back({.gameItem = piece, .cost = piece->level() < 7 ? 2000 : 3000});
    return offers;
}

std::vector<InheritObject> Inheritance::Companions()
{
    std::vector<InheritObject> offers;
    for (const OfferRow& row : Rows())
        if (ActorConfig::GetActorData(row.companion))
            offers.push_back({.characterIndex = row.companion, .cost = row.cost});
    return offers;
}

int Inheritance::MostOf(const InheritObject& singleItem)
{
    constexpr int mostPieces = 999;
    const ItemData* item = ItemConfig::GetItemData(singleItem.items.front().index);
    return item && item->independent ? mostPieces : GameItem::ItemMaxCount;
}

#include "tale/Bargain.h"

#include "battle/Upkeep.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ShopType.h"
#include "config/registries/MythMakeItem.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/progress/ExpItems.h"
#include "ui/shops/ShopManager.h"

namespace
{

constexpr int withoutEnd = 999;

GameItemList WaresFor(Coin coin)
{
    GameItemList wares;
    for (const ShopType shop : {ShopType::杂货店, ShopType::药店, ShopType::酒楼, ShopType::声望阁})
        if ((shop == ShopType::声望阁) == (coin == Coin::Prestige))
            std::ranges::copy(*StockOf(GameParty::CityIndex(), shop), std::back_inserter(wares));
    return wares;
}

bool HasHadTheirFill(const GameActor& fighter, const GameItem& pellet)
{
    const auto taken = std::ranges::find(fighter.pelletList, pellet.itemIndex, &GameItem::itemIndex);
    return taken != fighter.pelletList.end() && (*taken)->count >= pellet.itemData->dataValue1;
}

// Looks at whatever might be done for a fighter, by trying it on them.
class Search
{
public:
    Search(Coin coin_, int mostPrice_) : coin(coin_), mostPrice(mostPrice_), wares(WaresFor(coin_)) {}

    Bargain Find()
    {
        for (GameActor* actor : Upkeep::OnTheField())
        {
            fighter = actor;
            before = Upkeep::FightingWorth(*fighter);
            LookAtPieces();
            LookAtSoulStones();
            LookAtWares();
            LookAtMyths();
        }
        return best;
    }

private:
    struct Cost
    {
        int price = 0;                // to pay
        std::vector<ItemCount> wares; // bought with it
        double used = 0;              // what the bag's share would fetch
    };

    template <class Change, class Undo>
    void Consider(const Cost& cost, Change change, Undo undo, std::function<void()> work = {},
                  double share = 1)
    {
        if (cost.price > mostPrice)
            return;
        change();
        const double gain =
            share * (Upkeep::FightingWorth(*fighter) - before) / party / std::max(cost.price + cost.used, 1.);
        undo();
        if (gain > best.gain)
            best = {gain, cost.price, cost.wares, std::move(work)};
    }

    template <class Change, class Undo>
    void ConsiderWork(const GameItemList& materials, Change change, Undo undo, std::function<void()> work)
    {
        const double forSilver = coin == Coin::Silver ? 1 : 0.2;
        Cost cost;
        for (const GameItemPtr& material : materials)
        {
            const int owned = std::min(GameParty::GetCountOfItem(material->itemIndex), material->count);
            const int missing = material->count - owned;
            cost.used += owned * material->itemData->salesPrice * forSilver;
            if (missing == 0)
                continue;
            const auto ware = std::ranges::find(wares, material->itemIndex, &GameItem::itemIndex);
            if (ware == wares.end() || ((*ware)->count >= 0 && (*ware)->count < missing))
                return;
            cost.price += missing * PriceOf(**ware);
            cost.wares.push_back({material->itemIndex, missing});
        }
        Consider(cost, change, undo, work);
    }

    // A myth is made of many things. It is considered only if this street has all that the bag lacks.
    void LookAtMyths()
    {
        if (GameParty::GetCountOfItem(ItemIndex::神器秘典) == 0)
            return;
        for (const GameItemPtr& piece : fighter->equipmentSlots.GetEquipmmentList())
        {
            const GameItemList grant = GameItem::GetMythGrantMaterials(piece.get());
            if (piece->mythItem || !GameParty::IsItemEnough(grant))
                continue;
            for (const auto& [myth, sample] : Myths())
                if (sample->CanMythGrant(piece.get(), false) && sample->CheckEquipConditions(*fighter))
                    ConsiderMyth(piece, sample, MakeItemList(myth->materialList));
        }
    }

    static const std::vector<std::pair<const MythMakeItem*, GameItemPtr>>& Myths()
    {
        static const auto myths = []
        {
            std::vector<std::pair<const MythMakeItem*, GameItemPtr>> all;
            for (const MythMakeItem& myth : MythMakeItem::MythMakeItemList())
                all.emplace_back(&myth, MakeItem(myth.itemIndex));
            return all;
        }();
        return myths;
    }

    void ConsiderMyth(const GameItemPtr& piece, const GameItemPtr& sample, const GameItemList& materials)
    {
        Cost cost;
        for (const GameItemPtr& material : materials)
            if (const int missing = material->count - GameParty::GetCountOfItem(material->itemIndex);
                missing > 0)
            {
                const auto ware = std::ranges::find(wares, material->itemIndex, &GameItem::itemIndex);
                if (ware == wares.end() || ((*ware)->count >= 0 && (*ware)->count < missing))
                    return;
                cost.price += missing * PriceOf(**ware);
                cost.wares.push_back({material->itemIndex, missing});
            }
        Consider(
            cost, [&] { piece->mythItem = sample; }, [&] { piece->mythItem = nullptr; },
            [=]
            {
                GameParty::LoseItemList(materials);
                const GameItemPtr made = MakeItem(sample->itemIndex);
                GameParty::GainItem(made);
                made->MythGrant(piece, false, {});
            });
    }

    // A level of an art makes half of their blows a tenth stronger.
    void ConsiderBook(const GameItem& book)
    {
        constexpr double gainOfALevel = 0.016;
        for (const GameSkillPtr& art : fighter->GetActiveSkill())
            if (const double gain = gainOfALevel * before / party * book.itemData->dataValue1 /
                                    art->LevelUpExp() / PriceOf(book);
                gain > best.gain && !art->IsMaxLevel() && PriceOf(book) <= mostPrice)
                best = {gain, PriceOf(book), {{book.itemIndex, 1}}, {}};
    }

    template <class Change, class Undo>
    void ConsiderWare(const GameItem& ware, Change change, Undo undo, double share = 1)
    {
        Consider({PriceOf(ware), {{ware.itemIndex, 1}}}, change, undo, {}, share);
    }

    int PriceOf(const GameItem& ware) const
    {
        return coin == Coin::Silver ? ware.GetPrice() : ware.GetPrestigePrice();
    }

    void LookAtPieces()
    {
        for (const GameItemPtr& piece : fighter->equipmentSlots.GetEquipmmentList())
        {
            if (const GameItemList cost = piece->GetStrengthenMaterials();
                !cost.empty() && GameParty::Gold() >= piece->GetStrengthenGold())
                ConsiderWork(
                    cost, [&] { piece->strengthenLevel++; }, [&] { piece->strengthenLevel--; },
                    [=] { piece->DidStrengthen(); });
            if (piece->CanClaspMaster() && piece->claspMasterIndex == CharacterIndex::Null)
                ConsiderWork(
                    piece->GetClaspMasterMaterials(), [&] { piece->claspMasterIndex = fighter->index; },
                    [&] { piece->claspMasterIndex = CharacterIndex::Null; },
                    [=, owner = fighter->index] { piece->DidClaspMaster(owner); });
        }
    }

    void LookAtSoulStones()
    {
        auto& sockets = fighter->SoulStoneSlotList();
        if (fighter->resonateLevel < 5)
            ConsiderWork(
                fighter->GetResonateLevelUpItems(), [&] { fighter->resonateLevel++; },
                [&] { fighter->resonateLevel--; },
                [actor = fighter]
                {
                    GameParty::LoseItemList(actor->GetResonateLevelUpItems());
                    actor->resonateLevel++;
                });
        // A new socket counts as if it held a stone like one of theirs, since another one will be found.
        if (const auto shut = std::ranges::find(sockets, false, &SoulStoneSlot::isOpen);
            shut != sockets.end())
            for (const SoulStoneSlot& like : sockets)
                ConsiderWork(
                    fighter->GetUnlockSoulStoneSlotItems(), [&] { *shut = {true, like.soulStone}; },
                    [&] { *shut = {}; },
                    [shut, actor = fighter]
                    {
                        GameParty::LoseItemList(actor->GetUnlockSoulStoneSlotItems());
                        shut->isOpen = true;
                    });
        for (SoulStoneSlot& socket : sockets)
            if (socket.isOpen)
                for (const GameItemPtr& stone : wares)
                    if (stone->itemType() == ItemType::魂石)
                    {
                        const GameItemPtr former = socket.soulStone;
                        ConsiderWare(
                            *stone, [&] { socket.soulStone = stone; }, [&] { socket.soulStone = former; });
                    }
    }

    void LookAtWares()
    {
        const EquipmentSlots worn = fighter->equipmentSlots;
        for (const GameItemPtr& ware : wares)
            if (ware->itemType() == ItemType::装备 && fighter->CanEquipItem(*ware, false))
                ConsiderWare(
                    *ware, [&] { fighter->equipmentSlots.addEquipment(ware); },
                    [&] { fighter->equipmentSlots = worn; });
            else if (ware->itemType() == ItemType::丹药 && !HasHadTheirFill(*fighter, *ware))
                ConsiderWare(
                    *ware, [&] { fighter->pelletList.push_back(ware); },
                    [&] { fighter->pelletList.pop_back(); });
            else if (std::ranges::count(ExpItems::books, ware->itemIndex) > 0)
                ConsiderBook(*ware);
            else if (std::ranges::count(ExpItems::pills, ware->itemIndex) > 0 &&
                     fighter->GetMaxAvailableExp() > 0)
                ConsiderWare(
                    *ware, [&] { fighter->level++; }, [&] { fighter->level--; },
                    static_cast<double>(ware->itemData->dataValue1) / fighter->GetLevelUpExp());
    }

    const Coin coin;
    const int mostPrice;
    const GameItemList wares;
    const double party = Upkeep::PartyWorth();
    GameActor* fighter = nullptr;
    double before = 0;
    Bargain best;
};

} // namespace

Bargain FindBargain(Coin coin, int mostPrice)
{
    return Search(coin, mostPrice).Find();
}

int InStock(ItemIndex item, Coin coin)
{
    for (const GameItemPtr& ware : WaresFor(coin))
        if (ware->itemIndex == item)
            return ware->count < 0 ? withoutEnd : ware->count;
    return 0;
}

#include "Random.h"
#include "config/Table.h"
#include "config/registries/ItemConfig.h"
#include "content/EnemyDropItem.h"
#include "foundation/RandomSelectManager.h"
#include "npc/CharacterData.h"

// What the people of a region carry about them.

namespace
{

struct Wares
{
    CarryItemType type{};
    // How often out of a hundred it is a piece of equipment, a soul stone, something else.
    int pieces = 0, stones = 0, goods = 0;
    std::vector<EnemyDropItem> pieceOf;
    std::vector<int> stoneWeights;
    std::vector<EnemyDropEntry> oneOf;
    int myth = 0;

    int Level() const { return static_cast<int>(type) / 100 + 1; }
};

ItemCount OneOf(const std::vector<EnemyDropEntry>& entries)
{
    const EnemyDropEntry& entry = entries[RandomSelectManager::GetRandomIndex(entries).value_or(0)];
    return {entry.itemIndex, entry.count};
}

ItemCount Piece(const std::vector<EnemyDropItem>& pieceOf)
{
    float rest = stage::Random::Float();
    for (const EnemyDropItem& pieces : pieceOf)
        if ((rest -= pieces.probability) < 0)
            return OneOf(pieces.dropEntries);
    return OneOf(pieceOf.back().dropEntries);
}

ItemCount Good(const Wares& wares)
{
    std::vector<EnemyDropEntry> goods = wares.oneOf;
    goods.push_back({ItemConfig::GetMythMaterialIndex(wares.Level()), 1, wares.myth});
    return OneOf(goods);
}

std::string Problem(const Wares& wares)
{
    return wares.pieces > 0 && wares.pieceOf.empty() ? "\"pieceOf\" names no pieces" : "";
}

const std::vector<Wares>& AllWares()
{
    static const auto table = ReadTable<Wares>("wares",
                                               {{Key("type"), &Wares::type},
                                                {"pieces", &Wares::pieces},
                                                {"stones", &Wares::stones},
                                                {"goods", &Wares::goods},
                                                {"pieceOf", &Wares::pieceOf},
                                                {"stoneWeights", &Wares::stoneWeights},
                                                {"oneOf", &Wares::oneOf},
                                                {"myth", &Wares::myth}},
                                               Problem);
    return table;
}

const ReadAtStart atStart([] { AllWares(); });

} // namespace

std::optional<ItemCount> CharacterData::GetRandomCarryItem(CarryItemType type)
{
    const auto wares = std::ranges::find(AllWares(), type, &Wares::type);
    if (wares == AllWares().end())
        return std::nullopt;

    switch (RandomSelectManager::GetRandomItem<int>({0, 1, 2}, {wares->pieces, wares->stones, wares->goods}))
    {
    case 0:
        return Piece(wares->pieceOf);
    case 1:
        return ItemCount{ItemConfig::GetRandomSoulStoneIndex(wares->Level(), wares->stoneWeights)};
    default:
        return Good(*wares);
    }
}

// The party's pieces are shared out anew, to whom they help most.

#include "battle/Upkeep.h"
#include "config/names/AttributeType.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EquipmentType.h"
#include "config/names/SuitType.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"

namespace
{

constexpr std::size_t slots = 6;

struct Piece
{
    GameItemPtr item;
    std::vector<AttributeEntry> bonuses;
    double fire = Upkeep::FireOf(*item);

    std::size_t Slot() const { return static_cast<std::size_t>(item->itemData->equipmentType); }
    SuitType Suit() const { return item->itemData->suitType; }
};

using Outfit = std::array<const Piece*, slots>;

// A fighter whose attributes are summed up once, so that many pieces can be tried on.
class Mannequin : public GameActor
{
public:
    explicit Mannequin(GameActor& fighter) : GameActor(fighter.actorData()), actor(fighter)
    {
        level = actor.level;
        const EquipmentSlots worn = std::exchange(actor.equipmentSlots, {});
        for (const AttributeType type : Members<AttributeType>())
            bare[static_cast<std::size_t>(type)] = actor.GetExtraAttr(type);
        actor.equipmentSlots = worn;
    }

    float GetExtraAttr(AttributeType type) const override { return dressed[static_cast<std::size_t>(type)]; }

    double WorthIn(const Outfit& worn)
    {
        dressed = bare;
        double fire = 1;
        std::array<std::pair<SuitType, int>, slots> suits{};
        for (const Piece* piece : worn)
            if (piece)
            {
                Add(piece->bonuses);
                fire *= piece->fire;
                const SuitType suit = piece->Suit();
                const auto count = std::ranges::find_if(suits, [suit](const auto& other)
                                                        { return other.second == 0 || other.first == suit; });
                *count = {suit, count->second + 1};
            }
        for (const auto& [suit, pieces] : suits)
            if (pieces > 1 && suit != SuitType::Null)
                for (const SuitAttr& tier : SuitManager::GetSuitData(suit).suitAttrList)
                    if (tier.triggerCount <= pieces)
                        Add(tier.attrEntries);
        return fire * Upkeep::FightingWorth(*this);
    }

    GameActor& actor;                 // whom it stands for
    std::vector<const Piece*> choice; // of what nobody before them has taken
    Outfit outfit{};

private:
    void Add(const std::vector<AttributeEntry>& bonuses)
    {
        for (const auto& [type, value] : bonuses)
        {
            float& total = dressed[static_cast<std::size_t>(type)];
            total = AttributeEntry::Addition(total, value, type);
        }
    }

    std::array<float, static_cast<std::size_t>(AttributeType::End)> bare{}, dressed{};
};

std::vector<AttributeEntry> BonusesOf(GameItem& item, std::optional<int> usualStrength)
{
    const int strength = item.strengthenLevel;
    if (usualStrength)
        item.strengthenLevel = (strength + 3 * *usualStrength) / 4;
    std::vector<AttributeEntry> bonuses;
    for (const AttributeType type : Members<AttributeType>())
        if (const float value = item.GetExtraAttr(type); value != 0)
            bonuses.push_back({type, value});
    item.strengthenLevel = strength;
    return bonuses;
}

// Changes one piece at a time, as long as that helps.
double Improve(Mannequin& fighter, Outfit& outfit)
{
    double best = fighter.WorthIn(outfit);
    for (bool improved = true; std::exchange(improved, false);)
        for (const Piece* piece : fighter.choice)
        {
            const Piece* former = std::exchange(outfit[piece->Slot()], piece);
            if (const double worth = fighter.WorthIn(outfit); worth > best * 1.0001)
                best = worth, improved = true;
            else
                outfit[piece->Slot()] = former;
        }
    return best;
}

// Sets show their worth only when several of their pieces are on, so each is a start of its own.
void Dress(Mannequin& fighter)
{
    double best = Improve(fighter, fighter.outfit);
    std::vector<SuitType> suits;
    for (const Piece* piece : fighter.choice)
        if (piece->Suit() != SuitType::Null && std::ranges::count(suits, piece->Suit()) == 0)
            suits.push_back(piece->Suit());
    for (const SuitType suit : suits)
    {
        Outfit outfit = fighter.outfit;
        for (const Piece* piece : fighter.choice)
            if (piece->Suit() == suit)
                outfit[piece->Slot()] = piece;
        if (const double worth = Improve(fighter, outfit); worth > best)
            best = worth, fighter.outfit = outfit;
    }
}

void Wear(const Mannequin& fighter)
{
    for (const Piece* piece : fighter.outfit)
        if (piece && !fighter.actor.equipmentSlots.Wears(*piece->item))
        {
            if (GameActor* owner = GameParty::GetEquipmentOwner(*piece->item))
                owner->EquipmentRemove(*piece->item);
            fighter.actor.EquipmentAdd(piece->item);
        }
}

using Fighters = std::vector<std::unique_ptr<Mannequin>>;

// Each chooses from what nobody has on, and hands on what they take off. Gives what all are worth then.
double Dress(const Fighters& fighters, const std::vector<Piece>& pieces)
{
    const auto isTaken = [&](const Piece& piece)
    {
        return std::ranges::any_of(fighters, [&](const auto& fighter)
                                   { return std::ranges::count(fighter->outfit, &piece) > 0; });
    };
    double worth = 0;
    for (const auto& fighter : fighters)
    {
        fighter->choice.clear();
        for (const Piece& piece : pieces)
            if (!isTaken(piece) && fighter->actor.CanEquipItem(*piece.item, false))
                fighter->choice.push_back(&piece);
        Dress(*fighter);
        worth += fighter->WorthIn(fighter->outfit);
    }
    return worth;
}

} // namespace

// Of the pieces worn.
static int UsualStrength()
{
    int sum = 0, pieces = 0;
    for (const GameActor* actor : Upkeep::OnTheField())
        for (const GameItemPtr& item : actor->equipmentSlots.GetEquipmmentList())
            sum += item->strengthenLevel, pieces++;
    return sum / std::max(pieces, 1);
}

void Upkeep::ShareOutPieces(bool beforeTheForge)
{
    const auto usualStrength = beforeTheForge ? std::optional(UsualStrength()) : std::nullopt;
    Fighters fighters;
    std::vector<Piece> pieces;
    for (GameActor* actor : GameParty::GameBattlers())
    {
        fighters.push_back(std::make_unique<Mannequin>(*actor));
        for (const GameItemPtr& item : actor->equipmentSlots.GetEquipmmentList())
            pieces.push_back({item, BonusesOf(*item, usualStrength)});
    }
    for (const GameItemPtr& item : GameParty::GetItemListWithType(ItemType::装备))
        pieces.push_back({item, BonusesOf(*item, usualStrength)});
    std::ranges::stable_sort(fighters, std::greater(),
                             [](const auto& fighter) { return Upkeep::FightingWorth(fighter->actor); });

    const double anew = Dress(fighters, pieces);
    std::vector<Outfit> outfits;
    for (const auto& fighter : fighters)
    {
        outfits.push_back(std::exchange(fighter->outfit, {}));
        for (const Piece& piece : pieces)
            if (fighter->actor.equipmentSlots.Wears(*piece.item))
                fighter->outfit[piece.Slot()] = &piece;
    }
    if (Dress(fighters, pieces) < anew)
        for (std::size_t i = 0; i < fighters.size(); i++)
            fighters[i]->outfit = outfits[i];
    for (const auto& fighter : fighters)
        Wear(*fighter);
}

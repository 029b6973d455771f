// What the skills of each piece and set are worth. The party of the piece's region fights foes that are too
// strong for it, once as it is and once with those skills on everybody; the figure is how much more of the
// foes' life it takes before it falls. So a skill that wards off a tenth of the damage counts like one that
// deals a tenth more. Myths count as a sixth tier, and are weighed with their attributes. An argument names
// the only tier that is wanted, and a second one the only piece or set; a tier takes a few minutes.

#include "Files.h"
#include "battle/Regions.h"
#include "config/names/GameEventType.h"
#include "config/names/StateIndex.h"
#include "config/names/SuitType.h"

#include <cmath>
#include <cstdio>
#include <filesystem>

namespace
{

constexpr int parties = 4, battlesEach = 40;
constexpr int mythTier = 6;

// By tier: a leader with elites of several roles.
constexpr GameEventType opponents[] = {GameEventType::强盗头目, GameEventType::鼠妖王,
                                       GameEventType::骷髅将军, GameEventType::帮派长老,
                                       GameEventType::魔族勇士统领};

// A piece with the skills that it has for its master, or a whole set.
struct Gear
{
    std::string name;
    const ItemData* piece;
    std::vector<SkillIndex> skills;
};

Gear GearOf(const ItemData& piece)
{
    Gear gear{piece.Name(), &piece, piece.skillIndexes};
    std::ranges::copy(piece.claspMasterData.skillList, std::back_inserter(gear.skills));
    if (!gear.skills.empty() || piece.suitType == SuitType::Null)
        return gear;
    gear.name = NameOf(piece.suitType);
    for (const SuitAttr& tier : SuitManager::GetSuitData(piece.suitType).suitAttrList)
        std::ranges::copy(tier.skillIndexes, std::back_inserter(gear.skills));
    return gear;
}

// Those that anybody may wear. Arm guards stand for the leggings and boots that bear the same myth.
std::vector<Gear> Myths()
{
    using enum EquipmentType;
    std::vector<Gear> all;
    for (const ItemIndex index : Members<ItemIndex>())
        if (const ItemData* piece = ItemConfig::GetItemData(index); piece && piece->level == mythTier)
            if (std::ranges::count(std::array{上衣, 饰品, 副手}, piece->equipmentType) > 0)
                all.push_back({piece->Name(), piece, {}});
    return all;
}

std::vector<Gear> GearOfTier(int tier)
{
    if (tier == mythTier)
        return Myths();
    std::vector<Gear> all;
    for (const ItemIndex index : Members<ItemIndex>())
        if (const ItemData* piece = ItemConfig::GetItemData(index); piece && piece->level == tier)
            if (Gear gear = GearOf(*piece); piece->type == ItemType::装备 && !gear.skills.empty() &&
                                            std::ranges::count(all, gear.skills, &Gear::skills) == 0)
                all.push_back(std::move(gear));
    return all;
}

class Scales
{
public:
    Scales(int tier_, int seed) : tier(std::min(tier_, mythTier - 1)), arena(static_cast<std::uint64_t>(seed))
    {
        Muster(region(), arena);
        // Adjusts the foes' might until the party takes about half of their life.
        for (float step = 1.5f; step > 0.05f; step /= 2)
            might *= std::pow(2.f, ShareTaken(nullptr, 6) > 0.45 ? step : -step);
    }

    // Of the foes' life, on average.
    double ShareTaken(const Gear* gear, int battles)
    {
        const bool isMyth = gear && gear->piece->level == mythTier;
        double sum = 0;
        for (int i = 0; i < battles; i++)
        {
            if (isMyth)
                Grant(gear->piece->equipmentType, gear->piece);
            stage::Random::Seed(static_cast<std::uint64_t>(i));
            sum += Fight(gear);
        }
        if (isMyth)
            Grant(gear->piece->equipmentType, nullptr);
        return sum / battles;
    }

private:
    const Region& region() const { return regions[tier - 1]; }

    // To all who have a piece there; nullptr takes it away again.
    static void Grant(EquipmentType slot, const ItemData* myth)
    {
        for (GameActor* actor : GameParty::GameBattlers())
        {
            if (const GameItemPtr& piece = actor->equipmentSlots.GetEquipment(slot))
                piece->mythItem = myth ? MakeItem(myth->index) : nullptr;
            actor->RecoverAll();
        }
    }

    double Fight(const Gear* gear)
    {
        BattleCrtl& battle = arena.Enter({opponents[tier - 1], -1});
        for (const auto& foe : battle.enemyList)
            foe->AddState(StateIndex::神力符, {{AttributeType::HpAddition, might - 1},
                                               {AttributeType::AtkAddition, std::sqrt(might) - 1}});
        GameItemList pieces;
        for (GameActor* actor : battle.actorList)
        {
            actor->level = region().level;
            for (const GameSkillPtr& art : actor->GetActiveSkill())
                art->exp = 0;
        }
        // Not before the battle has started: making the bonds replaces all of fetterSkills.
        const auto teaching = battle.started.Add(
            [&]
            {
                if (gear)
                    for (GameActor* actor : battle.actorList)
                        pieces.push_back(Teach(*actor, *gear));
            });
        double left = 0, all = 0;
        const auto listening = battle.decided.Add(
            [&](EventTriggerResult)
            {
                for (const auto& foe : battle.enemyList)
                {
                    left += foe->GetHp();
                    all += foe->GetMaxHp();
                }
            });
        arena.PlayOut();
        return 1 - left / all;
    }

    // For this battle, and without the piece's own attributes.
    GameItemPtr Teach(GameActor& actor, const Gear& gear) const
    {
        const GameItemPtr piece = MakeItem(gear.piece->index);
        piece->strengthenLevel = region().strengthened;
        for (const SkillIndex index : gear.skills)
        {
            const GameSkillPtr skill = actor.fetterSkills.emplace_back(std::make_shared<GameSkill>(index));
            skill->belongItem = piece.get();
            if (const auto& begin = skill->skillData->hooks.BattlerStartNotify)
                begin(*skill, actor);
        }
        return piece;
    }

    const int tier;
    Arena arena;
    float might = 2; // of the foes, as a multiple
};

void Report(int tier, std::string_view only)
{
    std::vector<Gear> all = GearOfTier(tier);
    std::erase_if(all, [&](const Gear& gear) { return !only.empty() && gear.name != only; });
    if (all.empty())
        return;
    std::vector<double> worth(all.size());
    for (int seed = 1; seed <= parties; seed++)
    {
        Scales scales(tier, seed);
        const double plain = scales.ShareTaken(nullptr, 4 * battlesEach);
        for (std::size_t i = 0; i < all.size(); i++)
            worth[i] += (scales.ShareTaken(&all[i], battlesEach) / plain - 1) / parties;
    }
    for (std::size_t i = 0; i < all.size(); i++)
        std::printf("tier %d  grade %d  %+5.0f %%  %s\n", tier, all[i].piece->grade, 100 * worth[i],
                    all[i].name.c_str());
    std::ranges::sort(worth);
    std::printf("tier %d: the middle half lies between %+.0f and %+.0f %%, around %+.0f %%\n\n", tier,
                100 * worth[worth.size() / 4], 100 * worth[worth.size() * 3 / 4],
                100 * worth[worth.size() / 2]);
}

} // namespace

int main(int count, char** arguments)
{
    stage::Files::SetDataFolder(std::filesystem::temp_directory_path() / "dengying-bench-gear");
    for (int tier = 1; tier <= mythTier; tier++)
        if (count < 2 || std::atoi(arguments[1]) == tier)
            Report(tier, count > 2 ? arguments[2] : "");
}

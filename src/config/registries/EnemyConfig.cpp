#include "config/registries/EnemyConfig.h"

#include "Costume.h"
#include "Log.h"
#include "config/Table.h"
#include "content/EnemyFamily.h"
#include "content/EnemyTier.h"
#include "foundation/RandomSelectManager.h"

#include <array>

namespace
{

using ::ReadCell;

constexpr std::string_view trial = "试炼_";

// "180/420": what the kind has, and what it has once the demons possess it. One value is for both.
template <class T>
struct Twin
{
    T own{};
    T mutated{};

    const T& Of(bool mutant) const { return mutant ? mutated : own; }
};

template <class T>
bool ReadCell(std::string_view cell, Twin<T>& twin)
{
    const std::size_t slash = cell.find('/');
    return ReadCell(cell.substr(0, slash), twin.own) &&
           ReadCell(slash == cell.npos ? cell : cell.substr(slash + 1), twin.mutated);
}

// "水10": points for an element, "全10" for all.
struct Strengthening : StrengthPoint
{
};

bool ReadCell(std::string_view cell, Strengthening& points)
{
    static const std::map<std::string_view, int StrengthPoint::*> elements = {
        {"风", &StrengthPoint::windStrengthenPoint},    {"火", &StrengthPoint::fireStrengthenPoint},
        {"雷", &StrengthPoint::thunderStrengthenPoint}, {"冰", &StrengthPoint::iceStrengthenPoint},
        {"水", &StrengthPoint::waterStrengthenPoint},   {"全", &StrengthPoint::fullStrengthenPoint},
    };
    const std::size_t number = cell.find_first_of("0123456789");
    const auto element = elements.find(cell.substr(0, number));
    return number != cell.npos && element != elements.end() &&
           ReadCell(cell.substr(number), points.*element->second);
}

struct EnemyRow
{
    EnemyIndex name{};
    std::string family;
    EnemyGrade grade = EnemyGrade::Minion;
    BattlerRole role{};
    Twin<int> hp, atk, def;
    int mp = 0;
    float cri = 0;
    float atkSpd = 1;
    int move = 40;
    std::vector<Twin<SkillIndex>> skills;
    Strengthening strengthen;
    std::string shownAs;
    std::vector<EnemyWorth> worth;
    bool atlas = true;
    bool secret = false;
};

// What a row needs and doesn't have; "" if all is there.
std::string Missing(const EnemyRow& row)
{
    const EnemyFamily* family = EnemyFamily::Named(row.family);
    if (!family)
        return "no family \"" + row.family + "\"";
    return row.worth.empty() && family->worth.empty() ? "no worth, nor has its family" : "";
}

std::vector<EnemyRow> ReadKinds()
{
    return ReadTable<EnemyRow>("enemies",
                               {{Key("name"), &EnemyRow::name},
                                {"number"},
                                {"family", &EnemyRow::family},
                                {"grade", &EnemyRow::grade},
                                {"role", &EnemyRow::role},
                                {"hp", &EnemyRow::hp},
                                {"mp", &EnemyRow::mp},
                                {"atk", &EnemyRow::atk},
                                {"def", &EnemyRow::def},
                                {"cri", &EnemyRow::cri},
                                {"atkSpd", &EnemyRow::atkSpd},
                                {"move", &EnemyRow::move},
                                {"skills", &EnemyRow::skills},
                                {"strengthen", &EnemyRow::strengthen},
                                {"shownAs", &EnemyRow::shownAs},
                                {"worth", &EnemyRow::worth},
                                {"atlas", &EnemyRow::atlas},
                                {"secret", &EnemyRow::secret}},
                               Missing);
}

// Most names tell their grade.
EnemyGrade GradeOf(const EnemyRow& row, int level)
{
    const auto named = [name = NameOf(row.name)](std::string_view word)
    {
        return name.find(word) != name.npos;
    };
    if (named("精英"))
        return EnemyGrade::Elite;
    if (named("BOSS") || named("王") || named("长老") || (named("统领") && level > 2))
        return EnemyGrade::BOSS;
    return row.grade;
}

template <class T>
T ByGrade(const std::vector<T>& list, EnemyGrade grade)
{
    return list.empty() ? T{} : AtOrLast(list, static_cast<std::size_t>(grade));
}

std::vector<SkillIndex> Skills(const EnemyRow& row, const std::vector<SkillIndex>& lastSkill,
                               EnemyGrade grade, bool mutant)
{
    std::vector<SkillIndex> skills;
    for (const Twin<SkillIndex>& skill : row.skills)
        skills.push_back(skill.Of(mutant));
    if (!lastSkill.empty())
    {
        const SkillIndex last = ByGrade(lastSkill, grade);
        if (std::ranges::find(skills, last) == skills.end())
            skills.push_back(last);
    }
    return skills;
}

BattlerAttribute Attributes(const EnemyRow& row, const EnemyTier& tier, EnemyGrade grade, bool mutant)
{
    BattlerAttribute attribute;
    attribute.hpBase = row.hp.Of(mutant);
    attribute.mpBase = row.mp;
    attribute.atkBase = row.atk.Of(mutant);
    attribute.defBase = row.def.Of(mutant);
    attribute.criBase = row.cri;
    attribute.movePonit = row.move;
    attribute.atkSpd = row.atkSpd;
    attribute.mpRecoverBase = std::array{6, 10, 12}.at(static_cast<std::size_t>(grade));
    attribute.poisonDmgReduce = tier.poisonDmgReduce;
    attribute.strengthPoint = row.strengthen;
    return attribute;
}

// How players see it.
void GiveLooks(EnemyData& kind, const EnemyRow& row, const EnemyFamily& family)
{
    kind.look = NameOf(row.name);
    if (kind.look.starts_with(trial))
        kind.look.erase(0, trial.size());
    kind.battlerName = row.shownAs.empty() ? ByGrade(family.shownAs, kind.grade) : row.shownAs;
    if (kind.battlerName.empty())
        kind.battlerName = kind.look;
    // A possessed twin looks like its kind, unless it is dressed on its own.
    static const std::vector<std::string> dressed = stage::Costume::Names();
    if (const std::string twin(NameOf(kind.index)); kind.mutantFlag && std::ranges::count(dressed, twin))
        kind.look = twin;
    if (family.low)
        kind.centerOffset.y = 0.25f;
    kind.shadowScale = family.shadow;
}

EnemyData Kind(const EnemyRow& row, EnemyIndex index)
{
    const EnemyFamily& family = *EnemyFamily::Named(row.family);
    const EnemyTier& tier = EnemyTier::Of(row.name);
    const bool mutant = index != row.name;
    const EnemyGrade grade = GradeOf(row, tier.level);

    EnemyData kind;
    kind.index = index;
    kind.originIndex = row.name;
    kind.mutantFlag = mutant;
    kind.grade = grade;
    GiveLooks(kind, row, family);

    kind.role = row.role;
    kind.isHuman = family.human;
    kind.battlerAttribute = Attributes(row, tier, grade, mutant);
    kind.skillIndexes =
        Skills(row, tier.lastSkill.empty() ? family.lastSkill : tier.lastSkill, grade, mutant);

    // The higher its rank, the less one differs from another.
    const float scope = std::array{0.1f, 0.05f, 0.f}.at(static_cast<std::size_t>(grade));
    kind.extraData.hpScope = kind.extraData.atkScope = kind.extraData.defScope = scope;
    const EnemyWorth worth = ByGrade(!row.worth.empty()    ? row.worth
                                     : !tier.worth.empty() ? tier.worth
                                                           : family.worth,
                                     grade);
    kind.exp = worth.exp;
    kind.gold = worth.gold;
    kind.inAtlas = !mutant && row.atlas && tier.atlas;
    kind.secretFlag = row.secret;
    return kind;
}

} // namespace

EnemyConfig::EnemyConfig()
{
    for (const EnemyRow& row : ReadKinds())
    {
        enemyDic.emplace(row.name, Kind(row, row.name));
        if (const auto twin = Parse<EnemyIndex>(std::string(NameOf(row.name)) + std::string(possessedEnding)))
            enemyDic.emplace(*twin, Kind(row, *twin));
    }
}

static const ReadAtStart atStart([] { EnemyConfig::GetInstance(); });

const EnemyData& EnemyConfig::GetEnemyData(EnemyIndex index)
{
    static const EnemyData nobody = []
    {
        EnemyData data;
        data.battlerName = "无名之辈";
        data.battlerAttribute.hpBase = 1;
        return data;
    }();
    const auto found = GetEnemyDataDic().find(index);
    if (found != GetEnemyDataDic().end())
        return found->second;
    stage::Log::Error("No enemy of the kind ", static_cast<int>(index), " ", NameOf(index));
    return nobody;
}

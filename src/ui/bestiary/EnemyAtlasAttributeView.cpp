#include "ui/bestiary/EnemyAtlasAttributeView.h"

#include "Templates.h"
#include "content/EnemyData.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"
#include "ui/characters/AttributeCell.h"

#include <cmath>

namespace
{

using Attributes = BattlerAttribute;
// The name of an attribute, and its value.
using Lines = std::vector<std::pair<std::string, std::string>>;

std::string Whole(float value)
{
    return NumberText(Truncate(std::floor(value)));
}

std::string Percent(float value)
{
    return CommonTools::GetPercentString(value);
}

std::string Range(float low, float high, std::string (*text)(float))
{
    return low == high ? text(low) : text(low) + "~" + text(high);
}

Lines AttributeLines(const Attributes& lo, const Attributes& hi)
{
    const auto raised = [&](int Attributes::* base, float Attributes::* addition)
    {
        return Range(static_cast<float>(lo.*base) * (1 + lo.*addition),
                     static_cast<float>(hi.*base) * (1 + hi.*addition), Whole);
    };
    return {{"生命值", raised(&Attributes::hpBase, &Attributes::hpAddition)},
            {"灵力值", raised(&Attributes::mpBase, &Attributes::mpAddition)},
            {"攻击", raised(&Attributes::atkBase, &Attributes::atkAddition)},
            {"防御", raised(&Attributes::defBase, &Attributes::defAddition)},
            {"暴击", Range(lo.criBase, hi.criBase, Percent)},
            {"爆伤", Percent(1 + lo.criDmgBase)},
            {"攻速", Range(lo.atkSpd, hi.atkSpd, Percent)},
            {"移动", NumberText(lo.movePonit)},
            {"生命恢复", NumberText(lo.hpRecoverBase)},
            {"灵力恢复", NumberText(lo.mpRecoverBase)},
            {"怒气恢复", NumberText(lo.rpRecover)},
            {"伤害格挡", NumberText(lo.damageBlock)}};
}

// Strength in the five elements, then resistance to them.
Lines ElementLines(const Attributes& lo)
{
    const StrengthPoint& strength = lo.strengthPoint;
    const ResistPoint& resist = lo.resistPoint;
    Lines lines;
    for (const int points :
         {strength.windStrengthenPoint, strength.fireStrengthenPoint, strength.thunderStrengthenPoint,
          strength.iceStrengthenPoint, strength.waterStrengthenPoint})
        lines.emplace_back("", NumberText(points + strength.fullStrengthenPoint));
    for (const int points : {resist.windResistPoint, resist.fireResistPoint, resist.thunderResistPoint,
                             resist.iceResistPoint, resist.waterResistPoint})
        lines.emplace_back("", NumberText(points + resist.fullResistPoint));
    return lines;
}

void Fill(stage::Object& grid, const Lines& lines)
{
    for (std::size_t i = 0; i < std::min(lines.size(), grid.Children().size()); i++)
        grid.Children()[i]->Get<AttributeCell>().ShowAttribute(lines[i].first, lines[i].second);
}

} // namespace

void EnemyAtlasAttributeView::ShowEnemy(const EnemyData& kind)
{
    const int difficulty = GameParty::partyData->level;
    const Attributes lo = kind.GetMinAttribute(difficulty), hi = kind.GetMaxAttribute(difficulty);
    Fill(stage::BindObject(Owner(), "诸项"), AttributeLines(lo, hi));
    Fill(stage::BindObject(Owner(), "五灵"), ElementLines(lo));
}

#include "ui/characters/AttributeRow.h"

#include "Templates.h"
#include "config/Table.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"

#include <map>

bool ReadCell(std::string_view cell, AttributeRow::Getter& value)
{
    // clang-format off
#define GETTER(name) {#name, {[](const GameActor& actor) { return static_cast<float>(actor.Get##name()); }}}
    static const std::map<std::string_view, AttributeRow::Getter> getters{
        GETTER(Atk), GETTER(AtkBase), GETTER(Def), GETTER(DefBase), GETTER(Cri), GETTER(CriDmg),
        GETTER(AtkSpd), GETTER(MovePoint), GETTER(HpRecover), GETTER(MpRecover), GETTER(RpRecover),
        GETTER(DamageBlock), GETTER(IgnoreDefPercent), GETTER(IgnoreDefBase), GETTER(DmgAddition),
        GETTER(DmgReduce), GETTER(PhyDmgAddition), GETTER(PhyDmgReduce), GETTER(MagDmgAddition),
        GETTER(MagDmgReduce), GETTER(PoisonDmgAddition), GETTER(PoisonDmgReduce), GETTER(AtkDmgAddition),
        GETTER(SkillDmgAddition), GETTER(WindStrengthen), GETTER(FireStrengthen), GETTER(ThunderStrengthen),
        GETTER(IceStrengthen), GETTER(WaterStrengthen), GETTER(WindResist), GETTER(FireResist),
        GETTER(ThunderResist), GETTER(IceResist), GETTER(WaterResist),
    };
#undef GETTER
    // clang-format on
    const auto found = getters.find(cell);
    if (found != getters.end())
        value = found->second;
    return found != getters.end();
}

static bool IsPartOfPanel(std::string_view name)
{
    return stage::Templates::Exists("Prefab/UI/角色属性/" + std::string(name));
}

const std::vector<AttributeRow>& AttributeRow::All()
{
    static const auto rows = ReadTable<AttributeRow>(
        "attribute_rows", {{Key("value"), &AttributeRow::value},
                           {"name", &AttributeRow::name},
                           Checked<AttributeRow>({"group", &AttributeRow::group}, IsPartOfPanel),
                           {"base", &AttributeRow::base},
                           {"percent", &AttributeRow::percent},
                           {"capped", &AttributeRow::capped},
                           {"text", &AttributeRow::description}});
    return rows;
}

static const ReadAtStart readAtStart([] { AttributeRow::All(); });

std::string AttributeRow::Text(float amount) const
{
    return percent ? CommonTools::GetPercentString(amount) : NumberText(Round(amount));
}

std::string AttributeRow::Description(const GameActor& actor) const
{
    std::string text = description;
    CommonTools::ReplaceAll(text, "[CAP]", CommonTools::GetPercentString(GameActor::DmgReduceMax));
    if (base.of)
    {
        CommonTools::ReplaceAll(text, "[BASE]", Text(base.of(actor)));
        CommonTools::ReplaceAll(text, "[EXTRA]", Text(value.of(actor) - base.of(actor)));
    }
    return text;
}

#include "ui/characters/AttributeView.h"

#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "ui/characters/AttributeCell.h"
#include "ui/characters/AttributeRow.h"
#include "ui/items/ItemInfoView.h"

using namespace stage;

// Dark enough to be read on paper.
static constexpr Color increaseColor = Color::Hex(0x1c7a2e), reduceColor = Color::Hex(0xc8182c);

void AttributeView::OnMade()
{
    for (const AttributeRow& row : AttributeRow::All())
    {
        Object& cell = Templates::Make("Prefab/UI/角色属性/" + row.group, BindObject(Owner(), row.group));
        cell.name = row.name;
        attributeCells.push_back(&cell.Get<AttributeCell>());
    }
}

void AttributeView::ReloadView(const GameActor& shown)
{
    actor = &shown;
    for (std::size_t i = 0; const AttributeRow& row : AttributeRow::All())
    {
        const float value = row.value.of(shown);
        std::string text = row.Text(value);
        if (row.capped && value >= GameActor::DmgReduceMax)
            text = CommonTools::GetColorTextString(increaseColor, text);
        attributeCells[i++]->ShowAttribute(row.name, text, row.Description(shown));
    }
    ShowChangeValue();
}

void AttributeView::OnLateFrame()
{
    const GameItemPtr lookedAt = ItemInfoView::ShownItem();
    if (actor && std::exchange(willEquipItem, lookedAt) != lookedAt)
        ShowChangeValue();
}

void AttributeView::ShowChangeValue()
{
    if (willEquipItem && actor->CanEquipItem(*willEquipItem, false, true))
        CompareWithActor(*actor->CopyWearing(willEquipItem));
    else
        CompareWithActor(*actor);
}

void AttributeView::CompareWithActor(const GameActor& other)
{
    for (std::size_t i = 0; const AttributeRow& row : AttributeRow::All())
        attributeCells[i++]->SetChangeValue(
            GetChangeValueString(row.value.of(other) - row.value.of(*actor), row.percent));
    if (!attributeBar)
        return;
    const auto show = [this](const char* bar, int change)
    {
        Bind<Label>(BindObject(*attributeBar, bar), "变化")
            .SetText(GetChangeValueString(static_cast<float>(change), false));
    };
    show("生命", other.GetMaxHp() - actor->GetMaxHp());
    show("灵力", other.GetMaxMp() - actor->GetMaxMp());
    show("怒气", other.GetRpInitial() - actor->GetRpInitial());
}

std::string AttributeView::GetChangeValueString(float value, bool isPercentValue)
{
    // Smaller changes are rounding errors, from adding the same numbers in another order, and would read as
    // "+0%".
    constexpr float least = 0.0005f;
    if (std::abs(value) < least)
        return "";
    const std::string text = isPercentValue ? CommonTools::GetPercentString(value) : NumberText(value);
    return value > 0 ? CommonTools::GetColorTextString(increaseColor, "+" + text)
                     : CommonTools::GetColorTextString(reduceColor, text);
}

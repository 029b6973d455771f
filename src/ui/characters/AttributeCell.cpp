#include "ui/characters/AttributeCell.h"

#include "Label.h"
#include "foundation/views/Hover.h"
#include "ui/characters/DescriptionCanvas.h"

using namespace stage;

void AttributeCell::OnMade()
{
    Hover& hover = Owner().Get<Hover>();
    hover.entered = [this]
    {
        DescriptionCanvas::ShowDescription(description, Owner());
    };
    hover.left = DescriptionCanvas::HideDescription;
}

void AttributeCell::ShowAttribute(const std::string& attributeStr, const std::string& valueStr,
                                  std::string description_)
{
    description = std::move(description_);
    if (Object* name = Owner().Search("名称"))
        name->Get<Label>().SetText(attributeStr);
    Bind<Label>(Owner(), "数值").SetText(valueStr);
    Bind<Box>(Owner(), "数值").tint.a = valueStr == "0" || valueStr == "0%" ? 0.45f : 1;
}

void AttributeCell::SetChangeValue(const std::string& changeValue)
{
    if (Object* change = Owner().Search("变化"))
        change->Get<Label>().SetText(changeValue);
}

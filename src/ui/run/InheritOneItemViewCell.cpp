#include "ui/run/InheritOneItemViewCell.h"

#include "Button.h"
#include "InputField.h"
#include "Label.h"
#include "config/Table.h"
#include "foundation/views/HoverCard.h"
#include "foundation/views/ToastManager.h"
#include "state/progress/Inheritance.h"
#include "ui/run/InheritItemCell.h"

using namespace stage;

void InheritOneItemViewCell::OnMade()
{
    Owner().Add<HoverCard>();
    stage::OnClick(Owner(), "加", [this] { OnClickAddButton(); });
    stage::OnClick(Owner(), "减", [this] { ChangeCountValue(Count() - 1); });
    Bind<InputField>(Owner(), "份数")
        .changed.Add([this](const std::string& text) { InputFieldChange(text); });
}

void InheritOneItemViewCell::ShowOffer(const InheritObject& offer)
{
    Owner().Get<InheritItemCell>().Show(offer.items.front());
    Bind<Label>(Owner(), "点数").SetText(std::to_string(offer.cost));
}

void InheritOneItemViewCell::ShowCount(unsigned count)
{
    Bind<InputField>(Owner(), "份数").SetText(std::to_string(count));
}

bool InheritOneItemViewCell::ChangeCountValue(int value)
{
    if (value >= 0)
        return Take(static_cast<unsigned>(std::min(value, Inheritance::MostOf(inheritData().inheritObject))));
    ShowCount(inheritData().count);
    return false;
}

void InheritOneItemViewCell::OnClickAddButton()
{
    if (!ChangeCountValue(Count() + 1))
        ToastManager::ShowToast("继承点数不足！");
}

void InheritOneItemViewCell::InputFieldChange(const std::string& text)
{
    int value = 0;
    if (text != std::to_string(Count()))
        ChangeCountValue(ReadCell(text, value) ? value : 0);
}

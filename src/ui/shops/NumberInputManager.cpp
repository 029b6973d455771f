#include "ui/shops/NumberInputManager.h"

#include "Button.h"
#include "Input.h"
#include "InputField.h"
#include "Keys.h"
#include "Label.h"
#include "Slider.h"
#include "config/GameConfig.h"
#include "ui/items/ItemCell.h"

#include <charconv>

using namespace stage;

void NumberInputManager::OnMade()
{
    inputField = &Bind<InputField>(Owner(), "份数");
    slider = &Bind<Slider>(Owner(), "滑条");
    inputField->changed.Add([this](const std::string& text) { OnInputFieldValueChang(text); });
    slider->changed.Add([this](float value) { setInputValue(static_cast<int>(value)); });
    OnClick(Owner(), "加", [this] { changeInputValue(1); });
    OnClick(Owner(), "减", [this] { changeInputValue(-1); });
    OnClick(Owner(), "确定", [this] { onClickSureButton(); });
    OnClick(Owner(), "取消", [this] { Hide(); });
}

void NumberInputManager::showNumberInput(const GameItemPtr& stack, NumberInputType type, bool buying,
                                         Action<GameItemPtr> action)
{
    if (stack->independent() || stack->count == 1)
        return Run(action, stack);
    NumberInputManager& view = GetHidden();
    view.itemCollection = stack;
    view.inputType = type;
    view.buyOrSell = buying;
    view.sureAction = std::move(action);
    view.Show();
    const char* verb = type == NumberInputType::Prestige ? "兑换" : buying ? "购买" : "出售";
    Bind<Label>(view.Owner(), "标题").SetText(verb + stack->Name());
    Bind<ItemCell>(view.Owner(), "货样").showItem(stack);
    view.slider->SetRange(0, static_cast<float>(view.Most()));
    view.setInputValue(1);
    view.justOpened = true;
    view.typed = false;
}

int NumberInputManager::Most() const
{
    constexpr int maxNumber = 99; // of a stack without end
    return itemCollection->count < 0 ? maxNumber : itemCollection->count;
}

int NumberInputManager::UnitPrice() const
{
    if (inputType == NumberInputType::Prestige)
        return itemCollection->GetPrestigePrice();
    return buyOrSell ? itemCollection->GetPrice() : itemCollection->itemData->salesPrice;
}

// Setting the field and the slider calls this function again, with the same number.
void NumberInputManager::setInputValue(int value)
{
    number = std::clamp(value, 0, Most());
    inputField->SetText(std::to_string(number));
    slider->Set(static_cast<float>(number));
    const char* unit = inputType == NumberInputType::Gold ? GameConfig::goldUnit : GameConfig::prestigeUnit;
    Bind<Label>(Owner(), "总价")
        .SetText("每份" + std::to_string(UnitPrice()) + unit + "　共计" +
                 std::to_string(std::int64_t{UnitPrice()} * number) + unit);
}

void NumberInputManager::changeInputValue(int changeValue)
{
    setInputValue(number + changeValue);
    inputField->SelectAll();
}

void NumberInputManager::OnInputFieldValueChang(const std::string& text)
{
    int value = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, value);
    if (stop != end || text.empty())
    {
        Log::Debug("字符转数字失败！");
        value = 0;
    }
    else if (error == std::errc::result_out_of_range && text.front() != '-')
        value = Most();
    setInputValue(value);
}

void NumberInputManager::onClickSureButton()
{
    Hide();
    const auto sure = std::exchange(sureAction, nullptr);
    if (number > 0)
        Run(sure, std::make_shared<GameItem>(itemCollection->itemIndex, number, itemCollection->tempPrice));
}

// While the field has the focus, Input::ActionDown reports nothing, so the keys are checked as well.
bool NumberInputManager::OnInput()
{
    // Not before now: the return key that opened the panel would have ended the editing.
    if (std::exchange(justOpened, false))
    {
        inputField->Focus();
        inputField->SelectAll();
    }
    typed = InputField::Focused() == inputField && (typed || !Input::Typed().empty());
    if (Input::ActionDown("Cancel") || Input::KeyDown(keyEscape))
        Hide();
    else if (Input::ActionDown("RVSubmit") || Input::KeyDown(keyReturn) || Input::KeyDown(keypadEnter))
        onClickSureButton();
    else if (!typed)
        HearArrows();
    return true;
}

void NumberInputManager::HearArrows()
{
    constexpr std::pair<int, int> steps[] = {{keyRight, 1}, {keyLeft, -1}, {keyUp, 10}, {keyDown, -10}};
    for (const auto& [key, step] : steps)
        if (Input::KeyDownOrRepeated(key))
            changeInputValue(step);
}

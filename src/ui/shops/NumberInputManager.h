#pragma once

#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

namespace stage
{
class InputField;
class Slider;
} // namespace stage

enum class NumberInputType
{
    Gold,
    Prestige
};

// Asks how many of a stack, and tells what they come to. The number is typed, slid, or stepped by the arrows:
// sideways by one, up and down by ten.
class NumberInputManager : public DialogOf<NumberInputManager>
{
public:
    static constexpr const char* layout = "Prefab/UI/商店/数量输入";

    // The action gets a new stack of that many, and isn't called for none. A single piece needs no asking:
    // the action gets the piece itself, at once.
    static void showNumberInput(const GameItemPtr& stack, NumberInputType type, bool buying,
                                Action<GameItemPtr> action);

private:
    void OnMade() override;
    bool OnInput() override;
    void HearArrows();

    int Most() const;
    int UnitPrice() const;
    void setInputValue(int value);
    void changeInputValue(int changeValue);
    void OnInputFieldValueChang(const std::string& text);
    void onClickSureButton();

    stage::InputField* inputField = nullptr;
    stage::Slider* slider = nullptr;
    GameItemPtr itemCollection;
    NumberInputType inputType = NumberInputType::Gold;
    bool buyOrSell = true;
    Action<GameItemPtr> sureAction;
    int number = 0;
    bool justOpened = false, typed = false;
};

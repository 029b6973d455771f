#include "InputField.h"
#include "ControlHand.h"

using namespace stage;

namespace
{

class InputFieldTest : public ControlHand
{
protected:
    void SetUp() override
    {
        ControlHand::SetUp();
        field = &Make<InputField>("field", {600, 100});
    }
    void Type(const char* text)
    {
        Input::FeedText(text);
        Frames();
    }

    InputField* field = nullptr;
};

TEST_F(InputFieldTest, ANumberMayBeTypedInWideDigits)
{
    for (const bool numbersOnly : {true, false})
    {
        field->numbersOnly = numbersOnly;
        field->SetText("1");
        Click(*field);
        Type("－２");
        Type("０9");
        EXPECT_EQ(field->Text(), "-209") << numbersOnly;
        field->Unfocus();
    }
}

TEST_F(InputFieldTest, WhatIsBeingComposedEndsWhenTheWindowLosesTheKeyboard)
{
    Click(*field);
    Type("剑");
    Input::FeedComposition("dao");
    Frames();
    Input::ReleaseAll();
    Strike(8); // backspace
    EXPECT_EQ(field->Text(), "");
}

TEST_F(InputFieldTest, SuggestionsFollowAFieldThatMoves)
{
    Click(*field);
    const Rect before = Input::TextInputNear();
    field->Owner().position.y -= 200;
    Frames();
    EXPECT_GT(Input::TextInputNear().y, before.y + 50);
}

} // namespace

#pragma once

#include "foundation/views/KeyWalk.h"
#include "foundation/views/View.h"

// The arrows walk over the dialog. Cancel clicks its button "取消"; submit clicks the control that the arrows
// have come to, else "确定". Buttons that are hidden or disabled aren't clicked.
void HearDialogKeys(stage::Object& dialog);

// A view that lies over a screen until it is confirmed or cancelled, and takes all keys meanwhile.
template <class T>
class DialogOf : public ViewOf<T>
{
public:
    static constexpr bool lasting = false;

protected:
    bool OnInput() override
    {
        HearDialogKeys(this->Owner());
        return true;
    }
    void OnOpened() override { KeyWalk::Begin(); }
};

// Whether submit or cancel was pressed too soon after a dialog opened for anybody to have read it.
bool AnswersUnread();

// A dialog that matters, such as one that asks for a price. The second press of a double press doesn't answer
// it.
template <class T>
class QuestionOf : public DialogOf<T>
{
protected:
    bool OnInput() override { return AnswersUnread() || DialogOf<T>::OnInput(); }
    void OnOpened() override
    {
        DialogOf<T>::OnOpened();
        stage::Pointer::IgnoreUntilSeen();
    }
};

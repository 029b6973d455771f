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

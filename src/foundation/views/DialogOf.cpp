#include "foundation/views/DialogOf.h"

#include "Button.h"
#include "Input.h"

static void ClickShowing(stage::Object& dialog, std::string_view name)
{
    stage::Button* button = nullptr;
    dialog.ForEach(
        [&](stage::Object& object)
        {
            if (object.name == name && object.Showing())
                button = object.Find<stage::Button>();
        });
    if (button)
        button->Click();
}

bool AnswersUnread()
{
    using stage::Input;
    return (Input::ActionDown("RVSubmit") || Input::ActionDown("Cancel")) && !stage::Pointer::HasSeen();
}

void HearDialogKeys(stage::Object& dialog)
{
    if (KeyWalk::Step(dialog))
        return;
    if (stage::Input::ActionDown("Cancel"))
        ClickShowing(dialog, "取消");
    else if (stage::Input::ActionDown("RVSubmit"))
        ClickShowing(dialog, "确定");
}

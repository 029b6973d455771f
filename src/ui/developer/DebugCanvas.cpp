#include "ui/developer/DebugCanvas.h"

#include "Button.h"
#include "InputField.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/SegmentControl.h"
#include "ui/developer/DebugActorView.h"
#include "ui/developer/DebugDataView.h"
#include "ui/developer/DebugItemView.h"

using namespace stage;

void DebugCanvas::ShowDebug()
{
    GetInstance().ShowDebugCanvas(0);
}

void DebugCanvas::ShowDebugCanvas(int index)
{
    Show();
    Bind<SegmentControl>(Owner(), "页签").SetSegmentIndex(index);
    KeyWalk::Begin();
}

void DebugCanvas::OnMade()
{
    auto& segmentControl = Bind<SegmentControl>(Owner(), "页签");
    segmentControl.AddButtonsOf(segmentControl.Owner());
    segmentControl.segmentSubViews = {Bind<DebugActorView>(Owner(), "队友").Owner(),
                                      Bind<DebugDataView>(Owner(), "变量").Owner(),
                                      Bind<DebugItemView>(Owner(), "工具").Owner()};
    OnClick(Owner(), "关闭", [this] { Hide(); });
}

bool DebugCanvas::OnInput()
{
    return KeyWalk::Step(Owner()) || Control::UnderKeys() || InputField::Focused();
}

#include "dungeon/screens/RewardProgressView.h"

#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "Time.h"
#include "foundation/CommonTools.h"

using namespace stage;

void RewardProgressView::ShowTargetProcess(float process, bool animation)
{
    if (!animation)
        UpdateProcess(process);
    if (std::exchange(targetProcess, process) != process)
        duration = animationDuration * (1 + std::max(process - currentProcess - 0.1f, 0.f) / 0.3f);
}

void RewardProgressView::OnFrame()
{
    if (currentProcess == targetProcess)
        return;
    const float passed = Time::FrameSeconds();
    UpdateProcess(duration <= passed ? targetProcess
                                     : currentProcess + (targetProcess - currentProcess) * passed / duration);
    duration -= passed;
}

void RewardProgressView::UpdateProcess(float process)
{
    currentProcess = process;
    const float cards = std::floor(process);
    Bind<Label>(Owner(), "次数").SetText("X" + std::to_string(static_cast<int>(cards)));
    Bind<PictureBox>(Owner(), "进度").amount = process - cards;
    Bind<Label>(Owner(), "百分比").SetText(CommonTools::GetPercentString(process - cards, 0));
}

#include "foundation/telling/StandAside.h"

#include "Box.h"
#include "Time.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/telling/Script.h"

#include <algorithm>

void StandAside(stage::Box& panel)
{
    constexpr float fade = 0.2f; // seconds
    const float step = stage::Time::FrameSeconds() / fade;
    const bool isTold = Script::Running() || DialogManager::GetInstanceActive();
    panel.tint.a = std::clamp(panel.tint.a + (isTold ? -step : step), 0.f, 1.f);
}

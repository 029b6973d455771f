#include "dungeon/screens/shooting/ShootGameCanvas.h"

#include "Button.h"
#include "Label.h"
#include "Templates.h"
#include "dungeon/screens/shooting/ArrowPad.h"
#include "dungeon/screens/shooting/ShootGameManager.h"
#include "foundation/CommonTools.h"
#include "ui/items/RewardShowCanvas.h"

#include <cmath>

using namespace stage;

void ShootGameCanvas::OnMade()
{
    stage::OnClick(Owner(), "开始", [this] { StartGame(); });
}

bool ShootGameCanvas::OnPress(int button)
{
    const bool shoots = button <= 1;
    gameManager.arrowPad->pressed |= shoots;
    return shoots;
}

void ShootGameCanvas::StartGame()
{
    BindObject(Owner(), "开始").SetActive(false);
    BindObject(Owner(), "时间").SetActive(true);
    BindObject(Owner(), "箭数").SetActive(true);
    BindObject(Owner(), "键盘").SetActive(!CommonTools::IsMobile());
    gameManager.GameStart();
}

void ShootGameCanvas::UpdateArrowCount(int count)
{
    Bind<Label>(Owner(), "箭数").SetText("弓箭：" + std::to_string(count));
}

void ShootGameCanvas::UpdateTime(float seconds)
{
    const int whole = static_cast<int>(std::ceil(seconds));
    if (std::exchange(time, whole) != whole)
        Bind<Label>(Owner(), "时间").SetText("剩余时间" + std::to_string(whole));
}

void ShootGameCanvas::ShowRewards(const GameRewards& rewards)
{
    Bind<RewardShowView>(Owner(), "所得").ShowReward(rewards);
}

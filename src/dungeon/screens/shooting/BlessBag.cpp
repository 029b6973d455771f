#include "dungeon/screens/shooting/BlessBag.h"

#include "Camera.h"
#include "Sprite.h"
#include "Templates.h"
#include "Time.h"
#include "Trigger.h"
#include "dungeon/screens/shooting/ShootGameManager.h"
#include "foundation/RandomSelectManager.h"
#include "foundation/effects/PoolManager.h"

#include <cmath>

using namespace stage;

static const std::vector<float> moveSpeedList = {8, 10, 12, 15};

void BlessBag::OnMade()
{
    Owner().Add<Trigger>(0.48f);
    body = &BindObject(Owner(), "袋");
}

void BlessBag::Send(ShootGameManager& manager, int grade_, bool leftToRight)
{
    shootGameManager = &manager;
    grade = grade_;
    velocity = AtOrLast(moveSpeedList, grade) * (leftToRight ? 1.f : -1.f);
    body->Get<Sprite>().picture = Pictures::Load("UIResource/射击/福袋" + std::to_string(grade));
}

void BlessBag::OnFrame()
{
    if (!shootGameManager || !shootGameManager->gameStart)
        return;
    const float x = Owner().position.x += velocity * Time::FrameSeconds();
    body->euler.z = 7 * std::sin(x) - 1.3f * velocity; // it trails behind its ring, and swings
    if (x * velocity > 0 && std::abs(x) > Camera::Main()->Seen().width / 2 + 1)
        CallBack(false);
}

void BlessBag::CallBack(bool hit)
{
    const Handle<ShootGameManager> manager = std::exchange(shootGameManager, nullptr);
    if (!manager)
        return;
    if (hit)
        manager->HitBlessBag(*this);
    PoolManager::GetInstance().PushGameObjcetIntoPool(&Owner());
}

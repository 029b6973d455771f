#include "dungeon/screens/shooting/ShootArrow.h"

#include "Camera.h"
#include "Log.h"
#include "Templates.h"
#include "Time.h"
#include "Trigger.h"
#include "dungeon/screens/shooting/BlessBag.h"
#include "dungeon/screens/shooting/ShootGameManager.h"
#include "foundation/effects/PoolManager.h"

using namespace stage;

void ShootArrow::OnMade()
{
    BindObject(Owner(), "箭头").Add<Trigger>(0.14f).onContact = [](Trigger& other)
    {
        Log::Debug("发生碰撞: ", other.Owner().name);
        if (auto* bag = other.Owner().Find<BlessBag>())
            bag->CallBack(true);
    };
    SetLaunched(false);
}

void ShootArrow::Launch(ShootGameManager& manager, bool last_)
{
    shootGameManager = &manager;
    last = last_;
    SetLaunched(true);
}

void ShootArrow::SetLaunched(bool on)
{
    launched = on;
    BindObject(Owner(), "箭头").SetActive(on);
}

void ShootArrow::OnFrame()
{
    if (!launched || !shootGameManager || !shootGameManager->gameStart)
        return;
    const Vec2 ahead = Affine::Turn(Owner().euler.z).Direction({1, 0});
    Owner().position = Owner().position + Vec3(ahead * (moveSpeed * Time::FrameSeconds()));
    if (Camera::Main()->Seen().Contains(Owner().ScenePosition()))
        return;
    SetLaunched(false);
    PoolManager::GetInstance().PushGameObjcetIntoPool(&Owner());
    if (last)
        shootGameManager->GameEnd();
}

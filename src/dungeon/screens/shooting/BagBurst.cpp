#include "dungeon/screens/shooting/BagBurst.h"

#include "Random.h"
#include "Sprite.h"
#include "Templates.h"
#include "Time.h"
#include "dungeon/screens/shooting/BlessBag.h"
#include "foundation/effects/PoolManager.h"

using namespace stage;

namespace
{

constexpr Color silkByGrade[] = {Color::Hex(0xd9482a), Color::Hex(0x3f9fd0), Color::Hex(0xa868d0),
                                 Color::Hex(0xffc83c)};
constexpr float seconds = 0.9f, flashSeconds = 0.25f, gravity = 16;

} // namespace

void BagBurst::Show(const BlessBag& bag)
{
    Object* object = PoolManager::GetInstance().GetObjectFromPool("Prefab/射击小游戏/彩花");
    if (!object)
        return;
    object->MoveTo(*bag.Owner().Parent(), false);
    object->position = bag.Owner().position;
    object->Get<BagBurst>().Fling(bag);
}

void BagBurst::Fling(const BlessBag& bag)
{
    age = 0;
    flash = &BindObject(Owner(), "光");
    pieces.clear();
    for (const auto& piece : BindObject(Owner(), "碎片").Children())
    {
        const float force = Random::Float(2, 5.5f + static_cast<float>(bag.Grade()));
        const Vec2 outwards = Affine::Turn(Random::Float(0, 360)).Direction({force, 0});
        pieces.push_back({piece.get(), outwards + Vec2{bag.Velocity() / 5, 3}, Random::Float(-700, 700)});
        piece->Get<Sprite>().tint = piece->name == "绸" ? silkByGrade[bag.Grade()] : Color{};
    }
    OnFrame();
}

void BagBurst::OnFrame()
{
    age += Time::FrameSeconds();
    if (age >= seconds)
        return PoolManager::GetInstance().PushGameObjcetIntoPool(&Owner());
    const float flared = std::min(1.f, age / flashSeconds);
    flash->scale = Vec2{1, 1} * (0.6f + flared);
    flash->Get<Sprite>().tint.a = 1 - flared * flared;
    for (const Piece& piece : pieces)
    {
        piece.object->position = piece.velocity * age - Vec2{0, gravity * age * age / 2};
        piece.object->euler = {piece.spin * age, 0, piece.spin * age / 2};
        piece.object->Get<Sprite>().tint.a = std::min(1.f, 4 * (seconds - age));
    }
}

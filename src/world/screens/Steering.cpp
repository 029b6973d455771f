#include "world/screens/Steering.h"

#include "config/names/Direction.h"
#include "config/names/ShortcutType.h"
#include "foundation/views/ShortcutKeyManager.h"

using stage::Vec2;

Vec2 Steering::Keys()
{
    const auto axis = [](ShortcutType more, ShortcutType less)
    {
        return static_cast<float>(ShortcutKeyManager::CheckKeysPress(more) -
                                  ShortcutKeyManager::CheckKeysPress(less));
    };
    return {axis(ShortcutType::Right, ShortcutType::Left), axis(ShortcutType::Up, ShortcutType::Down)};
}

Vec2 Steering::Stick(Vec2 axes)
{
    const auto sign = [](float pushed)
    {
        constexpr float slack = 0.2f;
        return std::abs(pushed) > slack ? std::copysign(1.f, pushed) : 0;
    };
    return std::abs(axes.y) > std::abs(axes.x) ? Vec2{0, sign(axes.y)} : Vec2{sign(axes.x), 0};
}

std::optional<Direction> Steering::Choose(Vec2 held)
{
    if (held.y != 0 && heldBefore.y == 0)
        pressResponse = PressResponse::Vertical;
    if (held.x != 0 && heldBefore.x == 0)
        pressResponse = PressResponse::Horizontal;
    heldBefore = held;

    if (held.y != 0 && (pressResponse == PressResponse::Vertical || held.x == 0))
        return held.y > 0 ? Direction::Up : Direction::Down;
    if (held.x != 0)
        return held.x > 0 ? Direction::Right : Direction::Left;
    return std::nullopt;
}

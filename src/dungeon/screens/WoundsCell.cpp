#include "dungeon/screens/WoundsCell.h"

#include "PictureBox.h"
#include "Templates.h"
#include "model/GameActor.h"

using namespace stage;

void WoundsCell::ShowFighter(const GameActor& fighter)
{
    constexpr float nearDeath = 0.3f;
    auto& head = Bind<PictureBox>(Owner(), "头像");
    head.Show("UIResource/圆像/" + fighter.Look());
    head.tint = fighter.GetHpRate() < nearDeath ? Color::Hex(0xff7a5c) : Color{};
    Bind<PictureBox>(Owner(), "生命条").amount = fighter.GetHpRate();
    Bind<PictureBox>(Owner(), "灵力条").amount = fighter.GetMpRate();
}

#include "ui/party/BattleFetterIcon.h"

#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "ui/party/FetterIcon.h"

using namespace stage;

constexpr Color levelActiveColor = Color::Hex(0xFDF540), levelInactiveColor = Color::Hex(0x8C8C8C);

void BattleFetterIcon::ShowGameFetter(const GameFetter& gameFetter)
{
    const int level = gameFetter.GetFetterLevel(), levels = gameFetter.GetFetterMaxLevel();
    Bind<FetterIcon>(Owner(), "图标").ShowFetter(gameFetter);
    Bind<PictureBox>(Owner(), "图标").tint = level > 0 ? Color{} : levelInactiveColor;
    for (int i = 0; const auto& mark : BindObject(Owner(), "级").Children())
    {
        mark->SetActive(i < levels);
        mark->Get<PictureBox>().tint = i++ < level ? levelActiveColor : levelInactiveColor;
    }
    const auto next = static_cast<std::size_t>(std::min(level, levels - 1));
    const int needed = gameFetter.fetterData->memberCountList.at(next);
    Bind<Label>(Owner(), "人数")
        .SetText(std::to_string(gameFetter.members.size()) + "/" + std::to_string(needed));
}

#include "ui/characters/ExpBar.h"

#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "foundation/Numbers.h"

using namespace stage;

void ExpBar::Show(const Progress& progress)
{
    const auto& [level, exp, need, highest, gain, levels] = progress;
    Bind<Label>(Owner(), "当前等级").SetText("Lv." + NumberText(level));
    Bind<Label>(Owner(), "增加等级").SetText(levels > 0 ? "+" + NumberText(levels) : "");
    Bind<Label>(Owner(), "当前经验").SetText(highest ? "Max" : NumberText(exp) + "/" + NumberText(need));
    Bind<Label>(Owner(), "增加经验").SetText("+" + NumberText(gain));
    const auto share = [&](float amount)
    {
        return need > 0 ? std::min(amount / static_cast<float>(need), 1.f) : 0;
    };
    Bind<PictureBox>(Owner(), "现有").amount = highest ? 1 : share(exp);
    Bind<PictureBox>(Owner(), "将有").amount = share(exp + static_cast<float>(gain));
}

#include "ui/characters/AttributeBar.h"

#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "model/GameBattler.h"

using namespace stage;

static void ShowBar(Object& bar, int value, int most)
{
    Bind<Label>(bar, "数值").SetText(std::to_string(value) + "/" + std::to_string(most));
    Bind<PictureBox>(bar, "条").amount = most > 0 ? static_cast<float>(value) / static_cast<float>(most) : 0;
}

void AttributeBar::ReloadView(const GameBattler& battler)
{
    ShowBar(BindObject(Owner(), "生命"), battler.GetHp(), battler.GetMaxHp());
    ShowBar(BindObject(Owner(), "灵力"), battler.GetMp(), battler.GetMaxMp());
    ShowBar(BindObject(Owner(), "怒气"), battler.GetRp(), battler.GetMaxRp());
}

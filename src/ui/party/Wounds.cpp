#include "ui/party/Wounds.h"

#include "PictureBox.h"
#include "Templates.h"
#include "model/GameActor.h"

void ShowWounds(stage::Object& cell, const GameActor& actor)
{
    stage::BindObject(cell, "生命").SetActive(actor.GetHpRate() < 1);
    stage::Bind<stage::PictureBox>(cell, "生命条").amount = actor.GetHpRate();
}

#include "dungeon/screens/lots/BuffIconListView.h"

#include "PictureBox.h"
#include "foundation/views/Hover.h"
#include "state/PartyPlace.h"
#include "ui/characters/DescriptionCanvas.h"

using namespace stage;

void BuffIcon::OnMade()
{
    Hover& hover = Owner().Get<Hover>();
    hover.entered = [this]
    {
        DescriptionCanvas::ShowDescription(description, Owner());
    };
    hover.left = DescriptionCanvas::HideDescription;
}

void BuffIcon::ShowBuff(const SecretPlaceBuff& buff)
{
    description = buff.GetDescription();
    if (buff.state)
        Bind<PictureBox>(Owner(), "图标").Show(buff.state->stateObject->iconSprite);
}

void BuffIconListView::OnMade()
{
    iconList = {Owner(), "Prefab/UI/副本界面/BuffIcon"};
}

void BuffIconListView::OnLateFrame()
{
    const SecretPlaceData* visit = GameParty::SecretPlaceData();
    if (!visit || visit->secretPlaceBuffs.size() == shownCount)
        return;
    shownCount = visit->secretPlaceBuffs.size();
    iconList.Show(visit->secretPlaceBuffs, std::mem_fn(&BuffIcon::ShowBuff));
}

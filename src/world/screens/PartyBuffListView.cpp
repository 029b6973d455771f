#include "world/screens/PartyBuffListView.h"

#include "Label.h"
#include "PictureBox.h"
#include "foundation/Numbers.h"
#include "foundation/views/Floating.h"
#include "foundation/views/Hover.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"

using stage::Bind;

void PartyBuffInfoView::OnMade()
{
    back = &Bind<stage::Box>(Owner(), "背景");
    descriptionText = &Bind<stage::Label>(Owner(), "说明");
    durationText = &Bind<stage::Label>(Owner(), "时间");
}

void PartyBuffInfoView::ShowInfoView(const PartyBuff& buff, stage::Vec2 place)
{
    PartyBuffInfoView& view = GetInstance();
    const int hours = (buff.duration - 1) / GameParty::stepPerHour + 1;
    view.descriptionText->SetText(buff.description());
    view.durationText->SetText("效果持续" + NumberText(hours) + "个时辰");
    view.Show();
    Floating::PlaceOn(*view.back, place);
}

void PartyBuffInfoView::HideInfo()
{
    if (PartyBuffInfoView* view = Newest())
        view->Hide();
}

void PartyBuffIcon::OnMade()
{
    spriteImage = &Bind<stage::PictureBox>(Owner(), "图标");
    circleImage = &Bind<stage::PictureBox>(Owner(), "时间");
    Hover& hover = Owner().Get<Hover>();
    hover.entered = [this]
    {
        ShowInfo(true);
    };
    hover.left = [this]
    {
        ShowInfo(false);
    };
}

void PartyBuffIcon::ShowBuff(const PartyBuff& buff)
{
    partyBuff = buff;
    spriteImage->picture = buff.sprite();
    if (buff.totalDuration > 0)
        circleImage->amount = static_cast<float>(buff.duration) / static_cast<float>(buff.totalDuration);
    if (showInfo)
        ShowInfo(true);
}

void PartyBuffIcon::ShowInfo(bool show)
{
    showInfo = show;
    if (!show)
        return PartyBuffInfoView::HideInfo();
    const stage::Box& box = Owner().Get<stage::Box>();
    PartyBuffInfoView::ShowInfoView(partyBuff,
                                    stage::Vec2(box.SceneCentre()) + stage::Vec2{0, box.Size().y / 2});
}

void PartyBuffListView::OnMade()
{
    iconList = {Owner(), "Prefab/UI/状态/PartyBuffIcon"};
    buffChangeAction = GameParty::worldMapBuffChangeAction.Add(*this, [this] { ShowPartyBuffs(); });
    timeAction = GameParty::timeChangeActions.Add(*this, [this](int) { ShowPartyBuffs(); });
    ShowPartyBuffs();
}

void PartyBuffListView::ShowPartyBuffs()
{
    iconList.Show(GameParty::partyData->worldMapBuff.partyBuffs,
                  [](PartyBuffIcon& icon, const PartyBuff& buff) { icon.ShowBuff(buff); });
}

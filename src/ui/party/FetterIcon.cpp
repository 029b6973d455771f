#include "ui/party/FetterIcon.h"

#include "Box.h"
#include "PictureBox.h"
#include "foundation/views/Hover.h"
#include "ui/party/FetterInfoView.h"

void FetterIcon::OnMade()
{
    Hover& hover = Owner().Get<Hover>();
    hover.entered = [this]
    {
        ShowFetterInfo();
    };
    hover.left = FetterInfoView::HideInfoView;
}

void FetterIcon::ShowFetter(GameFetter fetter)
{
    gameFetter = std::move(fetter);
    Owner().Get<stage::PictureBox>().Show(gameFetter->fetterData->iconSprite());
    Hover::Renew();
}

void FetterIcon::ShowFetterInfo()
{
    if (needShowInfo && gameFetter)
        FetterInfoView::ShowInfoView(*gameFetter, Owner().Get<Hover>().Anchor().Get<stage::Box>(),
                                     inheritIcon);
}

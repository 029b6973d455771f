#include "ui/party/FetterInfoView.h"

#include "Label.h"
#include "Layout.h"
#include "PictureBox.h"
#include "foundation/views/Floating.h"
#include "state/progress/GameFetter.h"

using namespace stage;

static void PlaceToTheLeft(Box& frame, const Box& icon)
{
    RebuildLayout(frame.Owner());
    const Vec2 middle = icon.SceneCentre();
    Floating::PlaceOn(frame, middle - Vec2{frame.Size().x + icon.Size().x, frame.Size().y} * 0.5f);
}

void FetterInfoView::ShowInfoView(const GameFetter& fetter, const Box& icon, bool toTheLeft)
{
    FetterInfoView& view = GetInstance();
    view.Show();
    Bind<PictureBox>(view.Owner(), "图标").Show(fetter.fetterData->iconSprite());
    Bind<Label>(view.Owner(), "名称").SetText(fetter.fetterData->name());
    Bind<Label>(view.Owner(), "说明").SetText(fetter.GetDescription());
    Box& frame = Bind<Box>(view.Owner(), "底");
    if (toTheLeft)
        PlaceToTheLeft(frame, icon);
    else
        Floating::PlaceAbove(frame, icon);
}

void FetterInfoView::HideInfoView()
{
    if (FetterInfoView* view = Newest())
        view->Hide();
}

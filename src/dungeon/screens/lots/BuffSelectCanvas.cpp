#include "dungeon/screens/lots/BuffSelectCanvas.h"

#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "foundation/CommonTools.h"

using namespace stage;

void BuffSelectView::OnMade()
{
    OnClick(Owner(), "选取", [this] { Run(selectCallback); });
}

void BuffSelectView::ShowBuff(const SecretPlaceBuff& buff, Action<> callback)
{
    selectCallback = std::move(callback);
    std::string description = buff.GetDescription();
    CommonTools::ReplaceAll(description, "，", "\n");
    Bind<Label>(Owner(), "名称").SetText(buff.state->Name());
    Bind<PictureBox>(Owner(), "图标").Show(buff.state->stateObject->iconSprite);
    Bind<Label>(Owner(), "功效").SetText(description);
}

void BuffSelectCanvas::OnMade()
{
    buffSelectViews = {BindObject(Owner(), "诸签"), "Prefab/UI/副本界面/BuffSelectView"};
}

void BuffSelectCanvas::ShowBuffSelectView(const std::vector<SecretPlaceBuff>& buffList,
                                          Action<SecretPlaceBuff> callback)
{
    BuffSelectCanvas& canvas = GetInstance();
    canvas.pickCallback = std::move(callback);
    canvas.buffSelectViews.Show(buffList, [&canvas](BuffSelectView& view, const SecretPlaceBuff& buff)
                                { view.ShowBuff(buff, [&canvas, buff] { canvas.Pick(buff); }); });
    canvas.Show();
}

void BuffSelectCanvas::Pick(const SecretPlaceBuff& buff)
{
    Hide();
    Run(std::exchange(pickCallback, nullptr), buff);
}

#include "ui/characters/BreachView.h"

#include "Button.h"
#include "Label.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "ui/items/ItemNumCellView.h"

using namespace stage;

void BreachView::OnMade()
{
    OnClick(Owner(), "确定", [this] { OnClickConfirmButton(); });
    OnClick(Owner(), "取消", [this] { Hide(); });
}

void BreachView::ShowView(GameActor& actor)
{
    BreachView& view = GetInstance();
    view.gameActor = &actor;
    view.Show();
    view.ShowBreachView();
}

void BreachView::ShowBreachView()
{
    std::string names = "等级上限";
    std::string values = NumberText(gameActor->GetMaxLevel()) + "—>" +
                         NumberText(GameActor::GetMaxLevel(gameActor->breachCount + 1));
    for (const AttributeEntry& entry : gameActor->actorData().breachAttributes)
    {
        names += "\n" + std::string(entry.GetEntryString());
        values += "\n" + entry.GetEntryValueString();
    }
    Bind<Label>(Owner(), "属性").SetText(names);
    Bind<Label>(Owner(), "变化").SetText(values);
    const GameItemList stones = gameActor->GetBreachMaterials();
    const bool enough = Bind<ItemNumCellView>(Owner(), "突破石").LoadItemNumCell(stones, true);
    BindObject(Owner(), "不足").SetActive(!enough);
    if (!enough)
        Bind<Label>(Owner(), "不足")
            .SetText("缺少突破材料！可到" + stones.front()->itemData->producerString + "兑换。");
    Bind<Button>(Owner(), "确定")
        .SetInteractable(enough && gameActor->breachCount < GameActor::GetMaxBreach());
}

void BreachView::OnClickConfirmButton()
{
    if (gameActor->DidBreach())
        Hide();
}

#include "ui/run/TrialRewardItem.h"

#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "config/GameConfig.h"
#include "ui/items/ItemStarView.h"
#include "ui/pictures/ItemPlates.h"
#include "ui/workshop/BonusText.h"

using namespace stage;

void TrialRewardItem::ShowItemInfo(const GameItem& item)
{
    const ItemData& kind = *item.itemData;
    Bind<PictureBox>(Owner(), "图标").Show(ItemPlates::PathOf(kind));
    Bind<PictureBox>(Owner(), "题头").tint = GameConfig::GetItemTitleColor(item.grade());
    Bind<Label>(Owner(), "强化")
        .SetText(item.strengthenLevel >= 1 ? "+" + std::to_string(item.strengthenLevel) : "");
    Bind<Label>(Owner(), "品名").SetText(item.Name());
    Bind<Label>(Owner(), "类型").SetText("类型：" + std::string(kind.GetTypeString()));
    Bind<ItemStarView>(Owner(), "星级").ShowStar(kind);
    ShowMyth(item);
}

// A myth that was granted to another piece shows its own name and picture.
void TrialRewardItem::ShowMyth(const GameItem& item)
{
    const GameItemPtr myth = item.GetMythItem();
    BindObject(Owner(), "神话").SetActive(myth != nullptr);
    if (!myth)
        return;
    const bool own = myth.get() == &item;
    Bind<Label>(Owner(), "神话名").SetText(own ? "神话属性" : myth->Name());
    Bind<Label>(Owner(), "神话属性").SetText(BonusText(*myth));
    auto& mythImage = Bind<PictureBox>(Owner(), "神话图");
    mythImage.Owner().SetActive(!own);
    mythImage.Show(ItemPlates::PathOf(*myth->itemData));
}

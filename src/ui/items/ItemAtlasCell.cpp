#include "ui/items/ItemAtlasCell.h"

#include "PictureBox.h"
#include "foundation/views/Hover.h"
#include "ui/items/ItemInfoView.h"
#include "ui/items/ItemStarView.h"
#include "ui/pictures/ItemPlates.h"

using namespace stage;

void ItemAtlasCell::OnMade()
{
    Hover& hover = Owner().Get<Hover>();
    hover.entered = [this]
    {
        ShowItemInfo();
    };
    hover.left = [this]
    {
        HideItemInfo();
    };
}

void ItemAtlasCell::showItem(const ItemData* item)
{
    itemData = item;
    BindObject(Owner(), "所盛").SetActive(item != nullptr);
    if (item)
    {
        Bind<PictureBox>(Owner(), "图标").ShowInTurn(ItemPlates::PathOf(*item));
        Bind<ItemStarView>(Owner(), "星级").ShowStar(*item);
        BindObject(Owner(), "神话框").SetActive(!item->mythData.IsEmpty());
    }
    ItemInfoView::HideInfo();
    Hover::Renew();
}

void ItemAtlasCell::ShowItemInfo()
{
    if (needShowInfo)
        ItemInfoView::ShowInfoView(itemData, &Owner().Get<Hover>().Anchor());
}

void ItemAtlasCell::HideItemInfo()
{
    if (ItemInfoView::IsShowingFor(Owner().Get<Hover>().Anchor()))
        ItemInfoView::HideInfo();
}

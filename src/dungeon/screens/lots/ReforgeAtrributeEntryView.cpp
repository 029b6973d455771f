#include "dungeon/screens/lots/ReforgeAtrributeEntryView.h"

#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "foundation/CommonTools.h"
#include "ui/items/ItemInfoText.h"

using namespace stage;

std::vector<std::string> AffixLines(const ItemData& itemData, const std::vector<RandomAttrData>& randomDatas)
{
    const std::vector<RandomAttrType>& pools = itemData.randomAttrTypeList;
    std::vector<std::string> lines;
    for (std::size_t i = 0; i < std::min(pools.size(), randomDatas.size()); i++)
    {
        const auto entry = RandomAttrEntry::GetAttributeEntry(pools[i], randomDatas[i]);
        std::string& line = lines.emplace_back();
        if (entry)
            line = CommonTools::GetColorTextString(
                entry->GetEntryColor(pools[i], randomDatas[i]),
                std::string(entry->GetEntryString()) + "   " + entry->GetEntryValueString() +
                    StudsOf(entry->GetEntryGrade(pools[i], randomDatas[i])));
    }
    return lines;
}

void ReforgeAtrributeEntryCell::OnMade()
{
    OnClick(Owner(), "锁定词条", [this] { Run(callback); });
}

void ReforgeAtrributeEntryCell::SetAttributeEntry(const std::string& line, bool locked)
{
    auto& words = Bind<Label>(Owner(), "词条");
    words.SetText(line);
    words.FitSize(50, 42);
    Bind<PictureBox>(Owner(), "锁").Show(locked ? "UIResource/UI素材/锁" : "UIResource/机缘/开锁");
}

void ReforgeAtrributeEntryView::OnMade()
{
    attributeCellList = {Owner(), "Prefab/UI/副本界面/ReforgeAtrributeEntryCell"};
}

void ReforgeAtrributeEntryView::ShowEntryList(const GameItemPtr& gameItem)
{
    if (item != gameItem)
        locks.clear();
    item = gameItem;
    const auto lines = item ? AffixLines(*item->itemData, item->randomDatas) : std::vector<std::string>{};
    locks.resize(lines.size());
    for (std::size_t i = 0; i < lines.size(); i++)
    {
        ReforgeAtrributeEntryCell& cell = attributeCellList.At(i);
        cell.SetAttributeEntry(lines[i], locks[i]);
        cell.callback = std::bind_front(&ReforgeAtrributeEntryView::OnClickLock, this, i);
    }
    attributeCellList.HideFrom(lines.size());
}

void ReforgeAtrributeEntryView::OnClickLock(std::size_t affix)
{
    locks[affix] = !locks[affix];
    ShowEntryList(item);
    Run(lockDataChangeAction);
}

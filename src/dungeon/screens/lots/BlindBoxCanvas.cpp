#include "dungeon/screens/lots/BlindBoxCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "PictureBox.h"
#include "config/GameConfig.h"
#include "foundation/CommonTools.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "ui/items/GamePartyGoldText.h"

using namespace stage;

void BlindBoxCell::OnMade()
{
    OnClick(Owner(), "开盒", [this] { Run(callback); });
}

void BlindBoxCell::SetBindBox(const std::string& kind, bool isOpen, int gold)
{
    const std::string price = std::to_string(gold);
    Bind<PictureBox>(Owner(), "盒").Show("UIResource/机缘/" + kind + (isOpen ? "-开" : ""));
    Bind<Button>(Owner(), "开盒").SetInteractable(!isOpen);
    BindObject(Owner(), "价签").SetActive(!isOpen);
    Bind<Label>(Owner(), "价钱")
        .SetText(GameParty::Gold() < gold ? CommonTools::GetColorTextString(GameConfig::NotEnoughColor, price)
                                          : price);
}

void BlindBoxCanvas::OnMade()
{
    blindBoxCells = {BindObject(Owner(), "诸盒"), "Prefab/UI/副本界面/盲盒Cell"};
    Bind<GamePartyGoldText>(Owner(), "银两");
    OnClick(Owner(), "关闭", [this] { Hide(); });
}

void BlindBoxCanvas::ShowBlindBoxCanvas(SecretPlaceLot lot, int cost)
{
    BlindBoxCanvas& canvas = GetInstance();
    canvas.lot = lot;
    canvas.baseCost = cost;
    canvas.Show();
    Bind<Label>(canvas.Owner(), "标题").SetText(std::string(NameOf(lot.LotType())));
    canvas.RefreshBlindBoxList();
}

int BlindBoxCanvas::OpenCost() const
{
    return baseCost << std::ranges::count_if(Boxes(), &BlindBoxData::isOpen);
}

void BlindBoxCanvas::RefreshBlindBoxList()
{
    for (std::size_t i = 0; i < Boxes().size(); i++)
    {
        BlindBoxCell& cell = blindBoxCells.At(i);
        cell.SetBindBox(std::string(NameOf(lot->LotType())), Boxes()[i].isOpen, OpenCost());
        cell.callback = std::bind_front(&BlindBoxCanvas::OpenBox, this, i);
    }
    blindBoxCells.HideFrom(Boxes().size());
}

void BlindBoxCanvas::OpenBox(std::size_t place)
{
    const GameItemPtr item = Boxes().at(place).gameItem;
    if (!item)
        return;
    if (GameParty::Gold() < OpenCost())
        return ToastManager::ShowToast("银两不足！");
    GameParty::GainGold(-OpenCost());
    GameParty::GainItem(item);
    Boxes()[place] = {.isOpen = true};
    RefreshBlindBoxList();
    EventDisplayView::Show(item, {});
}

bool BlindBoxCanvas::OnInput()
{
    return HideOrWalk(Input::ActionDown("Cancel"));
}

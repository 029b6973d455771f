#pragma once

#include "menus/Menus.h"

#include "ui/shops/PrestigeShopManager.h"
#include "ui/shops/ShopManager.h"
#include "ui/workshop/EquipmentOptimizeCanvas.h"

// The menus, with ways to the counters and the anvil.
class Workshop : public Menus
{
protected:
    static int Count(ItemIndex index) { return GameParty::GetCountOfItem(index); }
    static void GiveAll(const GameItemList& items) { GameParty::GainItemList(items); }
    std::shared_ptr<GameItemList> OpenShop(GameItemList goods)
    {
        const auto stock = std::make_shared<GameItemList>(std::move(goods));
        ShopManager::ShowShopView(stock);
        driver.Frames(2);
        return stock;
    }
    void OpenWork(int tab)
    {
        EquipmentOptimizeCanvas::ShowOptimizeView(tab);
        driver.Frames(2);
    }
    // The cells below a control that show something.
    std::vector<ItemCell*> CellsIn(std::string_view control) const
    {
        std::vector<ItemCell*> cells;
        if (stage::Object* found = driver.Find(control))
            found->ForEach(
                [&](stage::Object& object)
                {
                    if (ItemCell* cell = object.Find<ItemCell>(); cell && cell->Showing() && cell->gameItem())
                        cells.push_back(cell);
                });
        return cells;
    }
    static stage::Vec2 Middle(stage::Object& control)
    {
        return stage::Canvas::ToWindow(control.Get<stage::Box>().SceneCentre());
    }
    ItemCell& CellIn(std::string_view control, const GameItemPtr& item) const
    {
        for (ItemCell* cell : CellsIn(control))
            if (cell->gameItem() == item)
                return *cell;
        throw std::runtime_error(item->Name() + " isn't in " + std::string(control));
    }
    void ClickIn(std::string_view control, const GameItemPtr& item)
    {
        driver.Click(Middle(CellIn(control, item).Owner()));
    }
    // From the bag, or from the hero's slots.
    void DragTo(const GameItemPtr& item, std::string_view control)
    {
        driver.Frames(1);
        const stage::Vec2 from = Middle(CellIn(GameParty::Has(*item) ? "行囊" : "装备栏", item).Owner());
        const stage::Vec2 to = Middle(*driver.Find(control));
        driver.PointAt(from);
        stage::Input::FeedButton(0, true);
        driver.Frames(1);
        for (const float share : {0.3f, 0.6f, 1.f})
            driver.PointAt(from + (to - from) * share);
        stage::Input::FeedButton(0, false);
        driver.Frames(1);
    }
    // "目标" or "来源".
    stage::Object& SlotOf(std::string_view area) const
    {
        return stage::BindObject(*driver.Find(area), "工位");
    }
    GameItemPtr In(std::string_view area) const { return SlotOf(area).Get<ItemCell>().gameItem(); }
    bool Enabled(std::string_view button) const
    {
        return driver.Shows(button) && driver.Find(button)->Get<stage::Control>().Interactable();
    }
};

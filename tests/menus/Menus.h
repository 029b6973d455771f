#pragma once

#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/registries/ActorConfig.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "npc/Town.h"
#include "state/PartyBag.h"

#include "Application.h"
#include "Box.h"
#include "Canvas.h"
#include "Input.h"
#include "Label.h"
#include "config/registries/ItemConfig.h"
#include "ui/characters/ActorInfoCanvas.h"
#include "ui/items/ItemCell.h"
#include "ui/items/ItemInfoView.h"

// The hero on his first morning, with an empty bag and his menus.
class Menus : public Town
{
protected:
    static constexpr int up = 273, down = 274, right = 275, left = 276, submit = 13, cancel = 27, tab = 9;

    Menus()
    {
        ActorConfig::SetInstance(nullptr);
        Morning();
    }
    ~Menus() override { stage::Application::PretendMobile(false); }

    static GameActor& Hero() { return *Person(CharacterIndex::zud).actor(); }
    static GameItemPtr Worn(EquipmentType slot) { return Hero().equipmentSlots.GetEquipment(slot); }
    static GameItemPtr Give(ItemIndex index, int count = 1)
    {
        const GameItemPtr item = MakeItem(index, count);
        GameParty::GainItem(item);
        const auto stack = std::ranges::find(GameParty::ItemList(), index, &GameItem::itemIndex);
        return item->isUnique || stack == GameParty::ItemList().end() ? item : *stack;
    }
    // The first kind of item that passes the test.
    template <class Test>
    static ItemIndex Kind(Test test)
    {
        for (const ItemIndex index : Members<ItemIndex>())
            if (const ItemData* data = ItemConfig::GetItemData(index); data && test(*data))
                return index;
        ADD_FAILURE() << "no such kind";
        return ItemIndex::Item_null;
    }
    void OpenSheet(bool onBackpack = true)
    {
        ActorInfoCanvas::LoadCharactersInfo(onBackpack);
        driver.Frames(2);
    }
    // Of the cells that show it, the one made last.
    static ItemCell& CellOf(const GameItemPtr& item)
    {
        ItemCell* found = nullptr;
        stage::Scenes::Root().ForEach(
            [&](stage::Object& object)
            {
                if (ItemCell* cell = object.Find<ItemCell>();
                    cell && cell->Showing() && cell->gameItem() == item)
                    found = cell;
            });
        return found ? *found : throw std::runtime_error(item->Name() + " doesn't show");
    }
    static stage::Vec2 PlaceOf(const GameItemPtr& item)
    {
        return stage::Canvas::ToWindow(CellOf(item).Owner().Get<stage::Box>().SceneCentre());
    }
    void Tap(const GameItemPtr& item)
    {
        driver.Click(PlaceOf(item));
        driver.Wait(0.4f);
    }
    void Drag(stage::Vec2 from, stage::Vec2 to)
    {
        driver.PointAt(from);
        stage::Input::FeedButton(0, true);
        driver.Frames(1);
        driver.PointAt(to);
        stage::Input::FeedButton(0, false);
        driver.Frames(1);
    }
    void Keys(std::initializer_list<int> keys)
    {
        for (const int key : keys)
            driver.Press(key);
    }
    // All that the labels below a control say, one after the other.
    std::string Words(std::string_view control) const
    {
        std::string words;
        if (stage::Object* found = driver.Find(control))
            found->ForEach(
                [&](stage::Object& object)
                {
                    const stage::Label* label = object.Find<stage::Label>();
                    if (label && label->Showing() && !label->Plain().empty())
                        words += (words.empty() ? "" : " ") + label->Plain();
                });
        return words;
    }
    bool Says(std::string_view control, std::string_view words) const
    {
        return Words(control).find(words) != std::string::npos;
    }
    std::string Toast() const { return driver.Text("ToastCanvas"); }
};

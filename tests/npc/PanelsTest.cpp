#include "npc/Town.h"

#include "Box.h"
#include "Canvas.h"
#include "Label.h"
#include "Scenes.h"
#include "Templates.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "npc/CharacterBehavior.h"
#include "npc/screens/NPCInfoView.h"
#include "npc/screens/SceneCharacterView.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyTasks.h"
#include "tasks/GameTask.h"
#include "ui/items/ItemRequestCanvas.h"
#include "ui/items/ItemSelectView.h"

using namespace stage;
using enum CharacterIndex;

namespace
{

TEST_F(Town, ThePeoplePresentShowWhatThePartyIsToThem)
{
    Object& street = Scenes::Root().AddChild("street");
    street.Add<Canvas>();
    Object& list = Templates::Make("Prefab/UI/角色列表/场景角色列表", street);
    list.Get<Box>().SetSize({3400, 780});
    std::vector<GameCharacter*> people;
    for (const CharacterIndex index : {萧凌云, 沈清雨, 青阳真人, 皇甫川, 张怀远, 李朔方, 樊大厨})
        people.push_back(&Person(index));
    Person(樊大厨).randomTask = MakeTask(GameTaskIndex::樊大厨_食材);
    list.Get<SceneCharacterView>().ShowCharacterList(people, [](GameCharacter& who)
                                                     { who.behavior().ShowInteractiveView().Start(); });
    KeepPicture("people");

    const auto cellOf = [&](CharacterIndex index) -> Object&
    {
        for (const auto& cell : list.FindBelow<SceneCharacterCell>()->Owner().Parent()->Children())
            if (BindObject(*cell, "姓名").Get<Label>().Plain() == Person(index).Name())
                return *cell;
        return list;
    };
    EXPECT_TRUE(BindObject(cellOf(沈清雨), "招募标记").Active());
    EXPECT_FALSE(BindObject(cellOf(皇甫川), "招募标记").Active());
    const auto task = std::make_shared<GameTask>();
    task->eventCharacter = EventCharacter{皇甫川, {}};
    GameParty::AcceptTask(task);
    EXPECT_TRUE(BindObject(cellOf(皇甫川), "任务标记").Active());
    EXPECT_FALSE(BindObject(cellOf(张怀远), "任务标记").Active());
    Person(皇甫川).ChangeFavorability(500);
    EXPECT_EQ(BindObject(cellOf(皇甫川), "关系").Get<Label>().Text(), "敬仰");

    EXPECT_TRUE(BindObject(cellOf(樊大厨), "委托标记").Active());
    Tell(GameTask::TriggerEntrustTask(Person(樊大厨).randomTask), {"愿意帮忙"});
    EXPECT_FALSE(BindObject(cellOf(樊大厨), "委托标记").Active());
    EXPECT_TRUE(BindObject(cellOf(樊大厨), "任务标记").Active());

    driver.ClickText("皇甫川");
    KeepPicture("menu");
    EXPECT_TRUE(driver.Shows("交互选择视图"));
}

TEST_F(Town, APersonAtCloseQuarters)
{
    const auto open = [this](CharacterIndex index)
    {
        NPCInfoView::ShowView(Person(index));
        KeepPicture("info-" + std::to_string(static_cast<int>(index)));
    };
    open(冯雅兰);
    EXPECT_TRUE(driver.Shows("索要"));
    EXPECT_FALSE(driver.Shows("邀请"));
    Person(冯雅兰).giftDay = 0;
    Person(冯雅兰).gitfCount = 3;
    driver.Click("赠送");
    EXPECT_EQ(driver.Text("ToastCanvas"), "该角色今日赠送次数已达到上限！");
    EXPECT_FALSE(Script::Running());
    driver.Click("关闭");

    open(牛半山);
    EXPECT_FALSE(driver.Shows("索要"));
    driver.Click("邀请");
    player.Finish(driver);
    EXPECT_TRUE(driver.Shows("NPC信息视图")) << "he isn't a friend yet";
    Person(牛半山).favorability = 100;
    driver.Click("邀请");
    player.Finish(driver);
    EXPECT_FALSE(driver.Shows("NPC信息视图"));
    EXPECT_TRUE(GameParty::IsCharacterInTeam(牛半山));

    open(持念禅师);
    EXPECT_FALSE(driver.Shows("赠送")) << "he takes no presents";
    EXPECT_FALSE(driver.Shows("索要"));
    driver.Press(275);
    driver.Press(13);
    EXPECT_FALSE(driver.Shows("NPC信息视图")) << "the keys begin at the only button there is";
}

TEST_F(Town, ItemsAreChosenByKeysAndPointer)
{
    GameItemList items, choice;
    for (const ItemIndex index : {ItemIndex::八骏图, ItemIndex::烧刀子, ItemIndex::木剑, ItemIndex::包子})
        items.push_back(MakeItem(index, 2));
    items[1]->locked = true;
    const auto pick = [&](int most)
    {
        ItemSelectView::ShowSelectItem(items, most, [&](GameItemList picked) { choice = std::move(picked); });
    };
    constexpr int right = 275, submit = 13, cancel = 27;
    pick(1);
    for (const int key : {right, right, submit, right, submit})
        driver.Press(key);
    KeepPicture("picker");
    driver.Press(submit);
    EXPECT_EQ(choice, GameItemList{items[2]}) << "the second one is locked";
    EXPECT_FALSE(driver.Shows("物品选择"));

    pick(2);
    for (const int key : {right, submit, right, right, submit, right, submit})
        driver.Press(key);
    driver.Click("确定");
    EXPECT_EQ(choice, (GameItemList{items[0], items[2]})) << "two at most";
    pick(1);
    driver.Press(cancel);
    EXPECT_TRUE(choice.empty());

    pick(1);
    const auto& cell = *driver.Find("物品选择")->FindBelow<ItemCollectionView>()->CellAt(2);
    driver.Click(Canvas::ToWindow(cell.Owner().Get<Box>().SceneCentre()));
    driver.ClickAgain();
    EXPECT_TRUE(choice.empty()) << "a double click only chooses";
    driver.Click("确定");
    EXPECT_EQ(choice, GameItemList{items[2]});
}

TEST_F(Town, TheSameListGoesOnWhereTheLastChoiceLay)
{
    GameItemList items, choice;
    for (int i = 0; i < 120; i++)
        items.push_back(MakeItem(ItemIndex::木剑));
    const auto pick = [&]
    {
        ItemSelectView::ShowSelectItem(items, 1, [&](GameItemList picked) { choice = std::move(picked); });
        driver.Frames(2);
    };
    const auto list = [this]
    {
        return driver.Find("物品选择")->FindBelow<ItemCollectionView>();
    };
    constexpr int right = 275, submit = 13;
    pick();
    EXPECT_TRUE(list()->CellAt(0));
    driver.PointAt("物品选择/窗");
    driver.Wheel(-5);
    driver.Wait(2);
    constexpr std::size_t place = 80;
    ASSERT_TRUE(list()->CellAt(place));
    driver.Click(Canvas::ToWindow(list()->CellAt(place)->Owner().Get<Box>().SceneCentre()));
    driver.Click("确定");
    ASSERT_EQ(choice, GameItemList{items[place]});

    items.erase(items.begin() + place);
    pick();
    for (const int key : {right, submit, submit})
        driver.Press(key);
    EXPECT_EQ(choice, GameItemList{items[place]}) << "the next one";

    items.erase(items.begin());
    pick();
    EXPECT_TRUE(list()->CellAt(0)) << "another list begins at its top";
}

TEST_F(Town, WhatIsShortCannotBePaid)
{
    bool paid = false;
    const auto ask = [&]
    {
        ItemRequestCanvas::ShowCanvas("解锁需要如下材料",
                                      {MakeItem(ItemIndex::魂石碎片, 5), MakeItem(ItemIndex::止血草)},
                                      [&] { paid = true; });
        driver.Wait(0.5f);
    };
    GameParty::GainItem(ItemIndex::魂石碎片, 4);
    GameParty::GainItem(ItemIndex::止血草, 1);
    ask();
    KeepPicture("request");
    driver.Press(13);
    EXPECT_TRUE(driver.Shows("需要物品Canvas"));
    driver.Press(27);
    GameParty::GainItem(ItemIndex::魂石碎片, 1);
    ask();
    driver.Press(13);
    EXPECT_TRUE(paid);
    EXPECT_FALSE(driver.Shows("需要物品Canvas"));
}

} // namespace

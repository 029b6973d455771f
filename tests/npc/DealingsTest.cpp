#include "npc/Town.h"

#include "Label.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ItemConfig.h"
#include "foundation/Numbers.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "npc/CharacterBehavior.h"
#include "npc/CharacterData.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "tasks/GameTask.h"

using enum CharacterIndex;

namespace
{

std::vector<std::string> Answers()
{
    std::vector<std::string> texts;
    for (const InteractiveSelectButton* button : InteractiveSelectView::GetInstance().SelectButtons())
        if (button->Owner().Active())
            texts.push_back(button->Owner().FindBelow<stage::Label>()->Plain());
    return texts;
}

GameTaskPtr TaskFor(CharacterIndex index, std::optional<std::string> menuText)
{
    const auto task = std::make_shared<GameTask>(GameTaskIndex::前往永安城);
    task->eventCharacter = EventCharacter{index, std::move(menuText)};
    return task;
}

TEST_F(Town, TheMenuOffersWhatCanBeDone)
{
    const auto menuOf = [&](CharacterIndex index)
    {
        Person(index).behavior().ShowInteractiveView().Start();
        const std::vector<std::string> answers = Answers();
        driver.Press(27);
        EXPECT_FALSE(Script::Running());
        return answers;
    };
    using Menu = std::vector<std::string>;
    EXPECT_EQ(menuOf(萧凌云), (Menu{"对话", "查看", "赠送(今日剩余3次)", "邀请", "取消"}));
    EXPECT_EQ(menuOf(持念禅师), (Menu{"对话", "查看", "取消"}));

    GameCharacter& smith = Person(张铁匠);
    smith.randomTask = std::make_shared<GameTask>();
    smith.randomTask->title = "张铁匠收集铜矿";
    GameParty::AcceptTasks() = {TaskFor(张铁匠, "交付铜矿"), TaskFor(张铁匠, {}),
                                TaskFor(樊大厨, "交付木材")};
    GameData::SetVariable(VariableIndex::寻找藏匿的魔族, 1);
    EXPECT_EQ(menuOf(张铁匠), (Menu{"对话", "查看", "索要", "赠送(今日剩余3次)", "张铁匠收集铜矿", "交付铜矿",
                                    "对张铁匠使用灵光镜", "取消"}));
}

TEST_F(Town, APresentIsWorthWhatItsReceiverMakesOfIt)
{
    constexpr const char *polite = "虽然这个东西并不是我想要的，但还是勉强收下吧！",
                         *glad = "谢谢你，这东西我很喜欢！", *spoilt = "这东西还不错，我收下了。";
    const struct
    {
        CharacterIndex who;
        int favor;
        float share; // of the gift's own worth
        const char* words;
        std::vector<std::string> answers = {};
    } cases[] = {
        {李方平, 150, 0.5f, polite, {"确定"}},
        {岳千山, 150, 1.2f, glad},
        {岳千山, 300, 0.8f * 1.2f, glad},
        {岳千山, 700, 0.5f * 1.2f, spoilt},
    };
    for (const auto& [who, favor, share, words, answers] : cases)
    {
        Morning();
        const ItemData& painting = *ItemConfig::GetItemData(ItemIndex::八骏图);
        ASSERT_EQ(painting.grade, 2);
        GameParty::GainItem(painting.index, 2);
        GameCharacter& character = Person(who);
        character.favorability = favor;
        if (!answers.empty())
            Tell(character.behavior().GiveGift(), {"取消"});
        Tell(character.behavior().GiveGift(), answers);
        EXPECT_EQ(player.lines, std::vector<std::string>{words});
        const auto gain = static_cast<float>(character.favorability - favor);
        EXPECT_GE(gain, static_cast<float>(painting.dataValue1) * share - 0.5f) << words;
        EXPECT_LE(gain, static_cast<float>(painting.dataValue2) * share + 0.5f) << words;
        EXPECT_EQ(GameParty::GetCountOfItem(painting.index), 1);
        EXPECT_EQ(character.GetCanGiftCount(), 2);
    }
}

TEST_F(Town, NobodyIsPleasedBeyondTheHighestFavour)
{
    Morning();
    GameParty::GainItem(ItemIndex::八骏图, 1);
    GameCharacter& friendly = Person(李方平); // who cares for no paintings either
    friendly.favorability = GameCharacter::FavorabilityMax;
    std::string asked;
    player.interjects = [&]
    {
        if (driver.Shows("AlertCanvas"))
            asked = driver.Text("说明");
        return false;
    };
    Tell(friendly.behavior().GiveGift(), {"取消"});
    EXPECT_EQ(asked, "与李方平的好感度已满，确定还要赠送？");
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::八骏图), 1);
}

TEST_F(Town, WhatSomebodyAskedForIsNoPresent)
{
    for (const GameTaskIndex errand : {GameTaskIndex::张铁匠_食物, GameTaskIndex::吕涛_美酒})
    {
        Morning();
        const GameTaskPtr task = MakeTask(errand);
        const ItemIndex wanted =
            task->taskItems.empty() ? ItemIndex::杜康酒 : task->taskItems.front()->itemIndex;
        GameParty::AcceptTask(task);
        GameParty::GainItem(wanted, 2);
        GameCharacter& client = Person(task->client);
        Tell(client.behavior().GiveGift());
        EXPECT_EQ(std::ranges::count(GameParty::AcceptTasks(), task), 0) << NameOf(errand);
        EXPECT_EQ(client.GetCanGiftCount(), 3);
        Tell(client.behavior().GiveGift(), {"确定"});
        EXPECT_EQ(client.GetCanGiftCount(), 2) << "the next one is";
        EXPECT_EQ(GameParty::GetCountOfItem(wanted), 0);
    }
}

TEST_F(Town, FriendsGiveWhatStrangersKeep)
{
    const struct
    {
        int favor, price;
        bool given;
    } cases[] = {{99, 1, false}, {100, 1999, true}, {100, 2000, false}, {300, 9000, true}};
    GameParty::CityIndex() = CityIndex::长安城; // of the second level
    for (const auto& [favor, price, given] : cases)
    {
        GameCharacter& waiter = Person(李二);
        waiter.favorability = favor;
        ItemData dear = *ItemConfig::GetItemData(ItemIndex::桂花糕);
        dear.price = price;
        const GameItemPtr cake = MakeItem(dear.index);
        cake->itemData = &dear;
        waiter.refeshCarryItems = {cake};
        Tell(waiter.behavior().AskForItem());
        EXPECT_EQ(player.lines.size(), 1u);
        EXPECT_EQ(GameParty::GetCountOfItem(dear.index), given) << favor << " " << price;
        const int steps = price / 100 + 1, cost = favor - waiter.favorability;
        EXPECT_TRUE(given ? cost >= 5 + Round(2.8f * steps) && cost <= 5 + Round(4.2f * steps) : cost == 0)
            << cost;
        GameParty::ItemList().clear();
    }
}

TEST_F(Town, TheMirrorUnmasksADemonOnce)
{
    const auto story = []
    {
        return GameData::GetVariable(VariableIndex::寻找藏匿的魔族);
    };
    const auto useMirror = [&](CharacterIndex who)
    {
        GameData::SetVariable(VariableIndex::寻找藏匿的魔族, 1);
        Tell(Person(who).behavior().ShowInteractiveView(), {"对" + Person(who).Name() + "使用灵光镜"});
    };
    GameParty::CityIndex() = CityIndex::南侯村;
    useMirror(燕小三);
    EXPECT_EQ(player.lines, std::vector<std::string>{"用灵光镜照了照燕小三，并无异样。"});
    useMirror(伍广民);
    EXPECT_EQ(story(), 2);
    EXPECT_EQ(GameParty::Prestige(), 100);
    EXPECT_EQ(GameParty::StartPoint(), 1);
    player.wins = false;
    useMirror(伍广民);
    EXPECT_EQ(story(), 1);
    EXPECT_EQ(GameParty::Prestige(), 100);
}

} // namespace

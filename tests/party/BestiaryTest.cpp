#include "state/progress/Bestiary.h"
#include "Button.h"
#include "Figure.h"
#include "Party.h"
#include "ScrollView.h"
#include "battle/BattleManager.h"
#include "config/names/EnemyIndex.h"
#include "config/names/GameEventType.h"
#include "config/registries/EnemyConfig.h"
#include "content/EnemyGroup.h"
#include "foundation/views/ScrollViewNavigation.h"
#include "state/PartyRecord.h"
#include "state/PartyScenes.h"
#include "story/Deeds.h"
#include "ui/items/ItemAtlasCell.h"

using namespace stage;

namespace
{

class BestiaryTest : public Party
{
protected:
    void OpenHavingMetAll()
    {
        BeginWith({});
        for (const auto& [index, kind] : EnemyConfig::GetEnemyDataDic())
            GameParty::EnemyAtlasDic()[index] = 1;
        driver.Press('e');
    }
    int PuppetsOn() const
    {
        int puppets = 0;
        driver.Find("群敌")->ForEach(
            [&](Object& object)
            { puppets += object.Find<Figure>() && !object.Find<Figure>()->Name().empty(); });
        return puppets;
    }
};

TEST_F(BestiaryTest, AFoeIsFoundThereOnceItWasMet)
{
    BeginWith({});
    driver.Click("栏/图鉴");
    EXPECT_TRUE(driver.Text("见闻").starts_with("已遇 0/"));
    EXPECT_FALSE(driver.Shows("详情"));
    driver.Press('e');

    BattleManager::GotoBattleScene(GameEventType::地痞王老二, "金陵城-单挑", [](EventTriggerResult) {});
    Arrive();
    GameParty::GotoCurrentScence();
    Arrive();
    driver.Press('e');
    const auto kinds = Bestiary::ListedKinds();
    const auto met =
        std::ranges::find_if(kinds, [](const EnemyData* kind) { return Bestiary::IsMet(*kind); });
    ASSERT_NE(met, kinds.end());
    Object& cell =
        *driver.Find("群敌/Viewport/Content")->Children()[static_cast<std::size_t>(met - kinds.begin())];
    driver.Find("群敌")->Get<ScrollViewNavigation>().Nevigate(cell.Get<Box>());
    driver.Frames(2);
    driver.Click(Canvas::ToWindow(Middle(cell)));
    driver.Wait(0.5f);
    KeepPicture("bestiary-first");
    EXPECT_EQ(driver.Text("大名"), (*met)->battlerName);
}

TEST_F(BestiaryTest, SecretKindsAreListedOnlyInTheRunThatMetThem)
{
    const auto& all = EnemyConfig::GetEnemyDataDic();
    const auto secret = std::ranges::find_if(all, [](const auto& kind)
                                             { return kind.second.secretFlag && kind.second.inAtlas; });
    ASSERT_NE(secret, all.end());
    BeginWith({});
    const auto count = [this]
    {
        driver.Press('e');
        const std::string text = driver.Text("见闻");
        driver.Press(keyEscape);
        return std::stoi(text.substr(text.find('/') + 1));
    };
    const int plain = count();
    GameParty::EnemyAtlasDic()[secret->first] = 1;
    EXPECT_EQ(count(), plain + 1);
    GameParty::EnemyAtlasDic().clear();
    EXPECT_EQ(count(), plain);
}

TEST_F(BestiaryTest, ShowsTheNumbersOfTheDifficultyAndOnlyThePuppetsInView)
{
    OpenHavingMetAll();
    driver.Wait(1);
    KeepPicture("bestiary");
    const EnemyData& first = *Bestiary::ListedKinds().front();
    const std::string health = std::to_string(first.GetMinAttribute(0).hpBase) + "~" +
                               std::to_string(first.GetMaxAttribute(0).hpBase);
    EXPECT_EQ(Bind<Label>(*Bearing("诸项", "生命值"), "数值").Text(), health);
    EXPECT_GE(PuppetsOn(), 25);

    Press({keyDown, keyDown, keyDown, keyDown, keyDown, keyDown, keyDown, keyDown, keyDown, keyRight,
           keyReturn});
    driver.Wait(1);
    EXPECT_EQ(driver.Text("大名"), Bestiary::ListedKinds()[41]->battlerName);
    EXPECT_LE(PuppetsOn(), 35);
    EXPECT_GE(PuppetsOn(), 25);
    KeepPicture("bestiary-scrolled");
}

TEST_F(BestiaryTest, TheDropsOfTheNextFoeAreThereAtOnce)
{
    OpenHavingMetAll();
    driver.Wait(1);
    const auto kinds = Bestiary::ListedKinds();
    const auto choose = [&](std::size_t kind)
    {
        driver.Find("群敌/Viewport/Content")->Children()[kind]->Get<Button>().Click();
    };
    const auto shown = [this]
    {
        std::vector<const ItemData*> items;
        for (const auto& cell : driver.Find("掉落")->Get<ScrollView>().Content().Children())
            if (cell->Active())
                items.push_back(cell->Get<ItemAtlasCell>().itemData);
        return items;
    };
    const auto richest = std::ranges::max_element(kinds, {}, [](const EnemyData* kind)
                                                  { return Bestiary::DropsOf(*kind).size(); });
    choose(static_cast<std::size_t>(richest - kinds.begin()));
    driver.Wait(1);
    EXPECT_EQ(shown(), Bestiary::DropsOf(**richest));
    choose(0);
    EXPECT_EQ(shown(), Bestiary::DropsOf(*kinds[0]));
}

TEST_F(BestiaryTest, AHeldArrowGoesToTheEndOfTheListAndNoFurther)
{
    OpenHavingMetAll();
    driver.Hold(keyDown, 10);
    driver.Press(keyReturn);
    const auto& kinds = Bestiary::ListedKinds();
    EXPECT_EQ(driver.Text("大名"), kinds[(kinds.size() - 1) / 5 * 5]->battlerName);
}

TEST_F(BestiaryTest, EveryKindCanBeMet)
{
    std::set<EnemyIndex> fielded;
    for (const GameEventType battle : Members<GameEventType>())
        for (const EnemyGroup& group : EnemyGroup::GetEnemyGroups(battle))
            for (const EnemyIndex foe : group.indexList)
                fielded.insert(EnemyConfig::GetEnemyData(foe).originIndex);
    for (const EnemyData* kind : Bestiary::ListedKinds())
        EXPECT_TRUE(fielded.contains(kind->index)) << kind->battlerName;
}

TEST_F(BestiaryTest, EveryKindNamesEachOfItsDropsOnce)
{
    for (const EnemyData* kind : Bestiary::ListedKinds())
    {
        const auto drops = Bestiary::DropsOf(*kind);
        EXPECT_EQ(std::set(drops.begin(), drops.end()).size(), drops.size()) << kind->battlerName;
    }
    const EnemyData& boar = EnemyConfig::GetEnemyData(EnemyIndex::野猪);
    EXPECT_EQ(Bestiary::DropsOf(boar).front()->index,
              boar.GetDorpItems().back().dropEntries.front().itemIndex);
}

} // namespace

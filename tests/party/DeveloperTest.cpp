#include "Control.h"
#include "Party.h"
#include "config/names/CharacterIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/SuitType.h"
#include "config/registries/ItemConfig.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/DebugTools.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"

using namespace stage;

namespace
{

using Developer = Party;

TEST_F(Developer, GivesItemsAndSetsByNameOrNumber)
{
    const struct
    {
        const char* name;
        int count;
        const char* toast;
        std::size_t entries;
    } cases[] = {{"凝血丹", 3, "物品获取成功！", 1},
                 {"2012", 3, "物品获取成功！", 3},
                 {"盗贼手套", 1, "物品获取成功！", 1},
                 {"盗贼套", 2, "套装获取成功！", 2 * ItemConfig::GetSuitParts(SuitType::盗贼套).size()},
                 {"龙纹剑", 2'000'000'000, "物品获取成功！", 100},
                 {"", 1, "物品不存在！", 0},
                 {"987654", 1, "物品不存在！", 0},
                 {"圈套", 1, "套装不存在！", 0}};
    for (const auto& [name, count, toast, entries] : cases)
    {
        GameParty::ItemList().clear();
        DebugTools::GiveItem(name, count);
        EXPECT_EQ(Toast(), toast) << name;
        EXPECT_EQ(GameParty::ItemList().size(), entries) << name;
    }
}

TEST_F(Developer, HoldsNumbersToWhatTheGameCanHave)
{
    BeginWith({});
    GameActor& hero = *GameParty::GameBattlers().front();
    DebugTools::SetSkillLevel(5);
    DebugTools::SetLevel(2);
    EXPECT_EQ(hero.level, 5);
    EXPECT_EQ(hero.GetAttackSkill()->level, 1);
    const int time = GameParty::Time();
    DebugTools::TimeElapse(-600);
    EXPECT_EQ(GameParty::Time(), time);
    for (const auto tool :
         {DebugTools::SetSkillLevel, DebugTools::SetBreachCount, DebugTools::SetStrengthenLevel,
          DebugTools::SetFavorabilityValue, DebugTools::SetDifficult, DebugTools::TimeElapse})
        tool(std::numeric_limits<int>::max());
    const GameSkill& art = *hero.GetSkill(SkillIndex::迅灵斩);
    EXPECT_EQ(art.level, art.skillData->maxLevel);
    EXPECT_EQ((std::array{hero.level, hero.breachCount,
                          hero.equipmentSlots.GetEquipmmentList().front()->strengthenLevel,
                          GameParty::GameCharacters().front()->favorability, GameParty::partyData->level}),
              (std::array{110, 10, 20, 999, 12}));
    EXPECT_GT(GameParty::Time(), time);
}

TEST_F(Developer, TheMenuWorksOnTheRunningGame)
{
    EXPECT_FALSE(driver.Shows("调试")) << "there is no run on the title";
    BeginWith({});
    driver.Click("调试");
    driver.Click("入队");
    EXPECT_TRUE(GameParty::IsCharacterInTeam(CharacterIndex::炎舞));
    KeepPicture("developer-1");
    driver.Click("离队");
    EXPECT_FALSE(GameParty::IsCharacterInTeam(CharacterIndex::炎舞));
    driver.ClickText("变量");
    KeepPicture("developer-2");
    driver.ClickText("工具");
    Type("等级/值", "七");
    driver.Click("等级/执行");
    EXPECT_EQ(GameParty::GameBattlers().front()->level, 1);
    Type("接受任务/值", "无此任务");
    driver.Click("接受任务/执行");
    EXPECT_EQ(Toast(), "taskIndex 异常");
    Type("任意/物名", "星石");
    driver.Click("任意/获取");
    EXPECT_EQ(GameParty::StartPoint(), 1);

    Control::PutKeysOn(driver.Find("突破/值")->Find<Control>());
    Press({keyReturn});
    driver.Type("4");
    Press({keyReturn, keyRight, keyReturn});
    EXPECT_EQ(GameParty::GameBattlers().front()->breachCount, 4);
    KeepPicture("developer-3");
    Type("试炼/值", "8");
    driver.Click("试炼/执行");
    EXPECT_TRUE(driver.Reachable("试炼奖励Canvas/确定"));
}

} // namespace

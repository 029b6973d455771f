#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/registries/ActorConfig.h"
#include "dungeon/Explorer.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLot.h"
#include "foundation/effects/PuppetStage.h"
#include "model/GameActor.h"
#include "state/PartyPlace.h"
#include "story/StoryRuns.h"

namespace
{

using Dungeon = SecretPlaceIndex;
using Foes = GameEventType;

struct DungeonRun
{
    Dungeon dungeon;
    int progress; // that the scene adds to the first card
    StoryRun run;
    CityIndex leadsTo = CityIndex::Null;
    bool teachesMuch = false; // so the player may put it off to break through first
};

class DungeonStories : public StoryRuns
{
protected:
    // Plays each row as it stands. A row with a single fight is played again, losing that first. A row that
    // teaches much is played again, putting it off.
    void PlayAll(const std::vector<DungeonRun>& rows)
    {
        for (const DungeonRun& row : rows)
        {
            Play({AsWritten(row)});
            if (row.run.fights.size() == 1 && row.run.loses.empty())
                Play({LostAtFirst(row)});
            if (row.teachesMuch)
                Play({PutOff(row)});
        }
    }

private:
    StoryRun AsWritten(const DungeonRun& row)
    {
        StoryRun run = row.run;
        run.given += " 副本提示=1";
        run.before = [this, &row]
        {
            WalkUpToTheLot(row.dungeon);
        };
        run.begins = [this]
        {
            explorer.Click(lot);
        };
        run.after = [this, &row]
        {
            ExpectItIsOver(row);
        };
        return run;
    }
    StoryRun LostAtFirst(const DungeonRun& row)
    {
        const StoryRun won = AsWritten(row);
        return {.name = "lost: " + won.name,
                .given = won.given,
                .begins = won.begins,
                .loses = {0},
                .fights = won.fights,
                .before = won.before,
                .after = [this, &row]
                {
                    TryAgain(row);
                }};
    }

    StoryRun PutOff(const DungeonRun& row)
    {
        const StoryRun played = AsWritten(row);
        const auto setLevel = [](int level)
        {
            ActorConfig::GetGameActor(CharacterIndex::zud)->level = level;
        };
        return {.name = "put off: " + played.name,
                .given = played.given,
                .begins = played.begins,
                .answers = {"先去突破"},
                .before =
                    [played, setLevel]
                {
                    played.before();
                    setLevel(GameActor::GetMaxLevel(0));
                },
                .after =
                    [this, &row, setLevel]
                {
                    setLevel(1);
                    TryAgain(row);
                }};
    }

    void WalkUpToTheLot(Dungeon dungeon)
    {
        player = {};
        player.skips = true;
        GameParty::CityIndex() = CityIndex::Null;
        ASSERT_TRUE(explorer.Enter(dungeon));
        lot = Explorer::Find(SecretPlaceLotType::任务).value();
        for (const GridPos pos : Explorer::WayTo(lot))
            Explorer::Lot(pos).PartyLotIndexUpdate();
    }
    void TryAgain(const DungeonRun& row)
    {
        ASSERT_TRUE(GameParty::InSecretPlace());
        EXPECT_FALSE(Explorer::Lot(lot).Explored());
        EXPECT_FALSE(Holds(row.run.then));
        ASSERT_TRUE(player.Finish(driver, [this] { explorer.Click(lot); }));
        EXPECT_TRUE(Holds(row.run.then));
        ExpectItIsOver(row);
    }
    void ExpectItIsOver(const DungeonRun& row)
    {
        EXPECT_EQ(GameParty::CityIndex(), row.leadsTo);
        ASSERT_EQ(GameParty::InSecretPlace(), row.leadsTo == CityIndex::Null);
        if (!GameParty::InSecretPlace())
            return;
        EXPECT_EQ(Explorer::Pos(), lot);
        EXPECT_FALSE(Explorer::Lot(lot).HasOffer());
        EXPECT_EQ(GameParty::GetSecretPlaceInfo()->rewardsProcess, 100 + row.progress);
        driver.Frames(2);
        EXPECT_TRUE(PuppetStage::ofPlace->IsEmpty()) << "the stage still hides the lots";
    }

    Explorer explorer{driver, player};
    GridPos lot;
};

TEST_F(DungeonStories, BeyondAndWithinThePasses)
{
    PlayAll({
        {Dungeon::关外_野猪洞,
         20,
         {.name = "the boy among the boars",
          .given = "task(寻找李小虎) 寻找李小虎=1 favor(李小虎)=0",
          .fights = {Foes::野猪精英},
          .then = "寻找李小虎=2 favor(李小虎)=30"}},
        {Dungeon::关外_山寨,
         20,
         {.name = "the captives of the robbers",
          .given = "task(黑风寨救人) 黑风寨救人=1",
          .fights = {Foes::强盗精英},
          .then = "黑风寨救人=2"}},
        {Dungeon::关外_山寨,
         50,
         {.name = "the robber chief",
          .given = "task(黑风寨救人) 黑风寨救人=1 task(围剿黑风寨)",
          .fights = {Foes::强盗头目},
          .then = "围剿黑风寨=2 !task(围剿黑风寨) has(固体丹) 黑风寨救人=1",
          .prestige = 200,
          .stars = 1}},
        {Dungeon::关外_狼穴,
         50,
         {.name = "the wolf king",
          .given = "task(狩猎雪狼王)",
          .fights = {Foes::雪狼王},
          .then = "狩猎雪狼王=2 !task(狩猎雪狼王) has(狼王内丹)",
          .prestige = 200,
          .stars = 1}},
        {Dungeon::关外_蝎子洞,
         20,
         {.name = "the archer among the scorpions",
          .given = "task(救洛羽)",
          .fights = {Foes::蝎子精英},
          .then = "救洛羽=3",
          .prestige = 80,
          .stars = 2},
         CityIndex::黄土村},
        {Dungeon::关中_老鼠窝,
         50,
         {.name = "the rat king",
          .given = "task(鼠妖之祸) 鼠妖支线=2",
          .fights = {Foes::鼠妖王},
          .then = "鼠妖支线=3",
          .says = "没逃走的"}},
        {Dungeon::关中_圣天教,
         50,
         {.name = "the empty throne",
          .given = "task(圣天教之祸) 圣天教主线=4",
          .fights = {Foes::圣天教徒精英},
          .then = "圣天教主线=5",
          .prestige = 80,
          .stars = 1}},
        {Dungeon::关中_圣天教密道,
         50,
         {.name = "the townsfolk in the tunnel",
          .given = "task(圣天教之祸) 圣天教主线=7",
          .fights = {Foes::僧人精英},
          .then = "圣天教主线=9",
          .prestige = 80,
          .stars = 1},
         CityIndex::长安城},
        {Dungeon::关中_圣天教,
         50,
         {.name = "the holy lord",
          .given = "task(圣天教之祸) 圣天教主线=11",
          .fights = {Foes::圣天教主},
          .then = "圣天教主线>=12",
          .prestige = 200,
          .stars = 2},
         CityIndex::长安城},
    });
}

TEST_F(DungeonStories, TheCentralPlain)
{
    PlayAll({
        {Dungeon::中原_邪派据点,
         20,
         {.name = "the outpost",
          .given = "task(剿灭逆天盟据点) 剿灭逆天盟据点=1",
          .fights = {Foes::邪派弟子精英},
          .then = "剿灭逆天盟据点=2",
          .prestige = 80,
          .stars = 1}},
        {Dungeon::中原_邪派密道,
         50,
         {.name = "the winch",
          .given = "task(剿灭逆天盟) 剿灭逆天盟=1",
          .fights = {Foes::邪派长老},
          .then = "剿灭逆天盟=2"}},
        {Dungeon::中原_邪派总舵,
         0,
         {.name = "the guardian wins at once",
          .given = "task(剿灭逆天盟) 剿灭逆天盟=2 has(神鬼令)",
          .loses = {0},
          .fights = {Foes::申屠狂},
          .then = "剿灭逆天盟=3 拜访太玄门=1 !task(剿灭逆天盟) task(拜访太玄门) !has(神鬼令)"}},
        {Dungeon::中原_邪派总舵,
         50,
         {.name = "the guardian wins as a demon",
          .given = "task(剿灭逆天盟) 剿灭逆天盟=2 has(神鬼令)",
          .loses = {1},
          .fights = {Foes::申屠狂, Foes::申屠狂魔化},
          .then = "剿灭逆天盟=3 拜访太玄门=1 !task(剿灭逆天盟) task(拜访太玄门) !has(神鬼令)",
          .prestige = 200,
          .stars = 2}},
        {Dungeon::中原_邪派总舵,
         100,
         {.name = "the guardian has only slipped",
          .given = "task(剿灭逆天盟) 剿灭逆天盟=2 has(神鬼令)",
          .fights = {Foes::申屠狂, Foes::申屠狂魔化},
          .then = "剿灭逆天盟=3 拜访太玄门=1 !task(剿灭逆天盟) task(拜访太玄门) !has(神鬼令)",
          .prestige = 700,
          .stars = 4}},
        {Dungeon::中原_将军墓,
         50,
         {.name = "the coffin",
          .given = "task(阻止魔族取得魔器) 阻止魔族取得魔器=1",
          .fights = {Foes::将军墓炎舞},
          .then = "阻止魔族取得魔器=2 has(炼魂石)=1",
          .stars = 2}},
        {Dungeon::中原_浅滩漩涡,
         50,
         {.name = "the old turtle, without its task",
          .given = "净化灵脉的材料=1",
          .fights = {Foes::玄龟},
          .then = "净化灵脉的材料=2 has(海渊镇魔石) has(突破石_3)=2",
          .stars = 3,
          .says = "海渊镇魔石"},
         CityIndex::Null,
         true},
        {Dungeon::中原_黑袍尊者密道,
         50,
         {.name = "the black robe among the bones",
          .given = "task(骷髅兵的玉佩) 骷髅兵支线=4 参加武林大会=1",
          .fights = {Foes::黑袍尊者_中原},
          .then = "骷髅兵支线=5 has(家传玉佩2)=1"},
         CityIndex::Null,
         true},
        {Dungeon::中原_黑袍尊者密道,
         0,
         {.name = "only the bones",
          .given = "task(骷髅兵的玉佩) 骷髅兵支线=2 参加武林大会=2",
          .then = "骷髅兵支线=5 has(家传玉佩2)=1"}},
    });
}

TEST_F(DungeonStories, SouthOfTheRiver)
{
    PlayAll({
        {Dungeon::江南_竹林,
         50,
         {.name = "the cart of stones",
          .given = "task(赶走野狼帮) 赶走野狼帮=1",
          .fights = {Foes::野狼帮岩刚},
          .then = "赶走野狼帮=2 has(商会货物)",
          .stars = 2}},
        {Dungeon::江南_帮派据点,
         50,
         {.name = "the den of the gang",
          .given = "task(狐姥姥的委托) 狐姥姥的委托=2",
          .fights = {Foes::野狼帮赵天龙},
          .then = "狐姥姥的委托=3",
          .prestige = 200,
          .stars = 1}},
        {Dungeon::江南_蜘蛛洞,
         50,
         {.name = "the feast of spiders",
          .given = "task(狐姥姥的委托) 狐姥姥的委托=4",
          .fights = {Foes::蛛妖女王},
          .then = "狐姥姥的委托=5 has(狐妖妖丹)",
          .stars = 3}},
        {Dungeon::江南_杀手据点,
         50,
         {.name = "the handover",
          .given = "task(抢回薛万财的货) 前往西蜀=3",
          .fights = {Foes::暗星},
          .then = "前往西蜀=4 追杀暗星=1",
          .prestige = 300,
          .stars = 2,
          .says = "先别管"}},
        {Dungeon::江南_杀手据点,
         50,
         {.name = "the handover, with the assassin",
          .given = "task(抢回薛万财的货) 前往西蜀=3 with(凛月)",
          .fights = {Foes::暗星},
          .then = "前往西蜀=4 追杀暗星=1",
          .prestige = 300,
          .stars = 2,
          .says = "有条密道"}},
        {Dungeon::江南_罗刹堂密道,
         50,
         {.name = "the traitor is avenged",
          .given = "追杀暗星=2 with(凛月) favor(凛月)=0",
          .fights = {Foes::暗星密道},
          .then = "追杀暗星=3 has(宝库钥匙)",
          .stars = 3,
          .says = "账清了"}},
        {Dungeon::江南_罗刹堂密道,
         50,
         {.name = "a friend tells of the vault",
          .given = "追杀暗星=2 favor(凛月)=600",
          .fights = {Foes::暗星密道},
          .then = "追杀暗星=3 has(宝库钥匙)",
          .stars = 3,
          .says = "瀑布"}},
    });
}

TEST_F(DungeonStories, TheNorthAndTheSea)
{
    PlayAll({
        {Dungeon::北荒_遗迹,
         20,
         {.name = "a strange crystal",
          .given = "魔劫降临主线=3",
          .fights = {Foes::穷奇兽精英},
          .then = "紫色晶石=1 has(紫色晶石)",
          .says = "亲戚"}},
        {Dungeon::北荒_遗迹,
         20,
         {.name = "a crystal for the circle",
          .given = "魔劫降临主线=3 女娲石=1",
          .fights = {Foes::穷奇兽精英},
          .then = "紫色晶石=1 has(紫色晶石)",
          .says = "带回法阵"}},
        {Dungeon::北荒_赤练蜘蛛洞,
         0,
         {.name = "the old woman",
          .given = "拜见宁婆婆=1",
          .then = "拜见宁婆婆=2 task(帮宁婆婆收集材料)",
          .says = "血艳菇"}},
        {Dungeon::东海_龙宫,
         50,
         {.name = "the cauldron comes first",
          .given = "task(东海龙宫取神农鼎) 神农鼎=2 魔劫降临主线=3 女娲石=3",
          .fights = {Foes::龙宫虾兵群},
          .then = "神农鼎=3 has(神农鼎) !task(东海龙宫取神农鼎) 魔劫降临主线=3"}},
        {Dungeon::东海_龙宫,
         50,
         {.name = "the cauldron comes last",
          .given = "task(东海龙宫取神农鼎) 神农鼎=2 魔劫降临主线=3 女娲石=4",
          .fights = {Foes::龙宫虾兵群},
          .then = "神农鼎=3 has(神农鼎) !task(东海龙宫取神农鼎) 魔劫降临主线=4"}},
    });
}

TEST_F(DungeonStories, TheAbyss)
{
    PlayAll({
        {Dungeon::西蜀_魔渊,
         50,
         {.name = "the seal is started",
          .given = "task(开启魔渊封印) 广野原主线=3",
          .fights = {Foes::狻猊王},
          .then = "广野原主线=4 !task(开启魔渊封印) task(返回九黎城)",
          .prestige = 500,
          .stars = 1}},
        {Dungeon::西蜀_蚩尤冢,
         50,
         {.name = "the beads",
          .given = "task(寻找破界珠) 破界珠支线=1",
          .fights = {Foes::狻猊王_魔},
          .then = "破界珠支线=2 !task(寻找破界珠) has(破界珠)",
          .prestige = 1000,
          .stars = 3,
          .earns = AchievementID::寻找破界珠}},
        {Dungeon::灵汐派_禁地,
         50,
         {.name = "the unmasking",
          .given = "task(前往禁地查看) 最终决战=1",
          .fights = {Foes::陆鼎天禁地},
          .then = "最终决战=2 !task(前往禁地查看)",
          .says = "你师叔我"}},
        {Dungeon::灵汐派_禁地,
         50,
         {.name = "the pupil comes along",
          .given = "task(前往禁地查看) 最终决战=1 with(沈清雨)",
          .fights = {Foes::陆鼎天禁地},
          .then = "最终决战=2 !task(前往禁地查看)",
          .says = "你师父我"}},
        {Dungeon::西蜀_魔渊,
         50,
         {.name = "the seal is mended",
          .given = "task(重启魔渊封印) 最终决战=4",
          .fights = {Foes::陆鼎天魔渊},
          .then = "最终决战>=6 !task(重启魔渊封印)",
          .prestige = 1000,
          .stars = 3},
         CityIndex::灵汐派},
    });
}

} // namespace

#include "Driver.h"
#include "Errors.h"
#include "Files.h"
#include "Game.h"
#include "Resources.h"
#include "config/Names.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemPool.h"
#include "config/names/RandomAttrType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/DungeonName.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/ItemConfig.h"
#include "config/registries/SkillConfig.h"
#include "config/registries/StateConfig.h"
#include "content/EnemyGroup.h"
#include "npc/CharacterData.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/saves/GlobalDataManager.h"
#include "tasks/Errand.h"
#include "tasks/GameTask.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace
{

// Good rows that a designer has added, by table, with names and numbers that the game itself will hardly
// ever use.
const std::multimap<std::string, std::string> newRows = {
    {"equipment", "无主剑\t2019\t\t3\t\tAtkBase=40\tAtkSpd=0.08"},
    {"enemies", "无主虎\t196\t野猪\tElite\t刺客\t500/900\t80\t60\t50\t\t\t\t普攻通用1"},
    {"enemy_drops", "无主虎\t\t0.5 无主剑"},
    {"enemy_groups", "野猪\t99\t无主虎 无主虎_魔"},
    {"errands", "蒋三财_无主\t5198\t\t\t\t\t\t木材x8 铁矿x8"},
    {"errand_goods", "杂货\t木材x8/15 @永安器具"},
    {"errands", "暗星\t\t\t茅草屋\t\t拜见宁婆婆>=3"},
    {"errands", "暗星\t\t\t渝州城\t\t前往西蜀>7"},
    {"errands", "暗星_杂货\t9901\t\t\t\t\t\t铁矿 @杂货\t\t{city}的{want}"},
    {"errands", "暗星_送信\t9902\tdelivery\t\t\t\t\t木材\t朱厌\t去{city}"},
    {"mutants", "92\tHpExtra\t7"},
    {"affixes", "普通\t92\tHpExtra\t7"},
    {"errands", "朱厌\t\t\t青丘宫"},
};

// Wrong rows, with the end of what the log must say about each.
const struct
{
    std::string table, row, complaint;
} wrongRows[] = {
    {"equipment", "春水剑\t9903\t\t33", "grade: must be 1 to 5"},
    {"equipment", "冬水剑\t9905\t\t2\t\tAtkBose=40\tAtkSpd=0.08", "base: can't read \"AtkBose=40\""},
    {"actors", "岳千山\t侠客\t刀剑\t铁剑\t普攻剑 剑汽斩", "skills: can't read \"剑汽斩\""},
    {"mutants", "91\tHpExtar\t7", "attribute: can't read \"HpExtar\""},
    {"mutants", "0\tHpExtra\t7", "there is a row already for 0"},
    {"affixes", "普通\t91\tHpExtar\t7", "attribute: can't read \"HpExtar\""},
    {"enemy_groups", "野猪\t1\t野朱", "enemies: can't read \"野朱\""},
    {"enemy_groups", "野朱\t2\t野猪", "event: can't read \"野朱\""},
    {"enemy_groups", "野猪\t0\t郊狼", "there is a row already for 野猪 0"},
    {"affixes", "普桶\t93\tHpExtra\t7", "pool: no piece draws from it"},
    {"battle_grounds", "毒蝎王\t永安城\t竹淋", "dress: battle_dresses.tsv has no \"竹淋\""},
    {"battle_grounds", "毒蝎王\t永安诚", "ground: there is no map \"永安诚\""},
    {"battle_grounds", "毒蝎王\t\t\t守住桥头", "plan: without a ground it is never told"},
    {"battle_dresses", "树淋", "it has no lands, and there is no backdrop of this name"},
    {"battle_dresses", "平野二\t关外\t\t\t草业", "ground: can't read \"草业\""},
    {"battle_dresses", "平野三\t关外\t\t村也", "backdrop: can't read \"村也\""},
    {"items", "冬草\t9920\t\t2\t1\t\t\t\t\t\t\t\t\t叶 石绿 朱沙", "shape: can't read \"朱沙\""},
    {"equipment", "冬剑\t9921\t\t2\t\t\t\t\t\t\t\t\t\t\t建 石绿", "shape: can't read \"建\""},
    {"land_faces", "关外\tf8e2ac\tc4cc8c\t5c9e9a\t青\t松 淞 槐", "trees: can't read \"淞\""},
    {"special_looks", "糟蹋庄稼的野猪\tnever\t\t野朱王", "figure: dresses.tsv has no \"野朱王\""},
    {"picture_life", "场景/各地/永安诚\t挂灯 10,10", "there is no picture \"场景/各地/永安诚\""},
    {"picture_changes", "场景/各地/永安诚\t\t挂灯 10,10", "there is no picture \"场景/各地/永安诚\""},
    {"picture_life", "场景/山洞\t挂等 10,10", "life: can't read \"挂等 10,10\""},
    {"errand_goods", "旧货\t@没有", "wants: can't read \"@没有\""},
    {"errands", "蒋三财_甲\t9910\t\t\t\t\t\t木材\t\t[clent]进货", "title: the mark \"clent\" names nothing"},
    {"errands", "蒋三财_乙\t9911\t\t\t\t\t\t木材\t\t{木财?柴|铁}", "the mark \"木财?柴|铁\" names nothing"},
    {"errands", "蒋三财_丙\t9912\t\t\t\t\t\t木材\t\t{木材?[wnat]}", "the mark \"木材?[wnat]\" names nothing"},
    {"errands", "蒋三财_丁\t9913\tfreight\t\t\t\t\t木材\t皇甫川", "no row tells the city of 皇甫川"},
    {"errands", "蒋三财_戊\t9914\tfetch\t\t\t\t\t木材", "to: leads to nobody"},
    {"errands", "蒋三财_己\t9915\torder\t\t\t\t\t木材", "not what the kind \"order\" can want"},
    {"errands", "皇甫川_木材\t9916\t\t\t\t\t\t木材", "its client has no row above it"},
    {"errands", "蒋三财\t\t\t永安城", "there is a row already for 蒋三财 "},
    {"errands", "蒋三财_棋谱\t\t\t\t\t前往西蜀>7\t\t木材", "there is a row already for 蒋三财_棋谱"},
    {"tasks", "前往永安城\tnever\t\t\t\t\t\t带{顾梦摇}下山", "tip: the mark \"顾梦摇\" names nothing"},
    {"tasks", "前往永安城\t前往西蜀>7\t\t\t\t\t\t\t去[永安城", "text: a mark lacks one of its ends"},
    {"small_talk", "张怀远\tnever\t\t客官。 / hreo: 好。", "nobody speaks as \"hreo\""},
    {"small_talk", "张怀远\tnever\t\tto: 好。", "nobody speaks as \"to\""},
    {"small_talk", "张怀远\tnever\t\thero：好。", "\": \" is missing behind \"hero\""},
    // Copied, and not renamed.
    {"skills", "烈斧斩\t抄本", "技能重复index = 烈斧斩---item1：skills---item2：skills"},
    {"passives", "烈斧斩\t抄本", "技能重复index = 烈斧斩---item1：skills---item2：passives"},
    {"states", "灼烧\t抄本", "there is a row already for 灼烧"},
    {"people", "张怀远\t抄本", "there is a row already for 张怀远"},
    {"actors", "牛半山\t侠客", "there is a row already for 牛半山"},
    {"enemies", "郊狼\t\t野猪\t\t铁卫\t7\t7\t7\t7", "there is a row already for 郊狼"},
    {"items", "止血草\t\t抄本", "this item has a row already"},
    {"equipment", "止血草\t\t抄本", "this item has a row already"},
    {"dungeons", "关外_树林1\t抄本", "there is a row already for 关外_树林1"},
    {"pools", "Weapon2_3\t铁剑", "there is a row already for Weapon2_3"},
    {"suits", "野猪王套\t\t2\tDefAddition=0.08", "there is a row already for 野猪王套 2"},
    {"stars", "攻击Ⅰ\t抄\t1\t30\tAtkExtra=1", "there is a row already for 攻击Ⅰ"},
    {"myth_recipes", "龙阳圣剑\t龙阳玉", "there is a row already for 龙阳圣剑"},
    {"inheritance", "600\t\t\t炎舞", "there is a row already for   炎舞"},
};

// A folder with all tables, to which those rows are added, and a line of nonsense at the end of each.
std::string Tables(const std::string& folder)
{
    fs::create_directories(folder + "/tables");
    for (const std::string& table : stage::Resources::In("tables", ".tsv"))
    {
        const std::string name = fs::path(table).filename();
        std::ofstream file(folder + "/" + table + ".tsv");
        file << stage::Resources::Text(table + ".tsv");
        for (auto [row, end] = newRows.equal_range(name); row != end; ++row)
            file << row->second << "\n";
        for (const auto& wrong : wrongRows)
            if (wrong.table == name)
                file << wrong.row << "\n";
        file << std::string(100, '\t') << "?\n";
    }
    return folder;
}

void ExpectTheNewErrands()
{
    EXPECT_TRUE(Parse<GameTaskIndex>("蒋三财_无主"));
    EXPECT_FALSE(Errand::Of(*Parse<GameTaskIndex>("蒋三财_甲")));
    EXPECT_TRUE(Errand::Of(CharacterIndex::暗星).empty());
    GameData::SetVariable(VariableIndex::拜见宁婆婆, 3);
    const auto errands = Errand::Of(CharacterIndex::暗星);
    ASSERT_EQ(errands.size(), 2u);

    const Errand &goods = *errands[0], &letter = *errands[1];
    EXPECT_EQ(Errand::CityOf(CharacterIndex::暗星), CityIndex::茅草屋);
    GameData::SetVariable(VariableIndex::前往西蜀, 8);
    EXPECT_EQ(letter.Worded(letter.title, GameTask()), "去青丘宫");
    ASSERT_EQ(goods.wants.size(), 5u);
    EXPECT_EQ(goods.wants[2].items.front().count, 15);
    EXPECT_EQ(goods.wants[3].weight, 30);
    GameTask bowls;
    bowls.subType = 3;
    EXPECT_EQ(goods.Worded(goods.title, bowls), "渝州城的瓷碗");
}

// A thing with a wrong cell keeps its other cells. A wrong mutation or affix is left out, and the others keep
// the numbers by which saves know them.
void ExpectOnlyWrongCellsAreLost()
{
    EXPECT_EQ(ItemConfig::GetItemData(*Parse<ItemIndex>("冬水剑"))->extraAttr.size(), 1u);
    const ActorData* actor = ActorConfig::GetActorData(CharacterIndex::岳千山);
    ASSERT_TRUE(actor);
    EXPECT_EQ(actor->skillIndexes, std::vector{SkillIndex::普攻剑});
    EXPECT_FALSE(MutantAtrribute{91}.GetAttributeEntry(1));
    EXPECT_EQ(MutantAtrribute{92}.GetAttributeEntry(1), (AttributeEntry{AttributeType::HpExtra, 7}));
    EXPECT_FALSE(RandomAttrEntry::GetAttributeEntry(RandomAttrType::一阶普通, {91, 1000}));
    EXPECT_EQ(RandomAttrEntry::GetAttributeEntry(RandomAttrType::一阶普通, {92, 1000}),
              (AttributeEntry{AttributeType::HpExtra, 7}));
}

void ExpectTheFirstRowsStay()
{
    EXPECT_EQ(SkillConfig::GetSkillData(SkillIndex::烈斧斩).skillName, "烈斧斩");
    EXPECT_EQ(StateConfig::getStateData(StateIndex::灼烧)->Name(), "灼烧");
    EXPECT_EQ(CharacterData::Of(CharacterIndex::张怀远)->Name(), "张怀远");
    EXPECT_EQ(DungeonName(SecretPlaceIndex::关外_树林1), "东郊树林");
    EXPECT_EQ(PoolItems(ItemPool::Weapon2_3).size(), 6u);
}

// What somebody has brought along from another machine, without the file that says who they are.
const std::string player(32, '7');
void BringARun()
{
    GlobalData record;
    record.dataDic["run"] = {.userId = player, .totalScore = 22142};
    GlobalDataManager::Save(record);
}

} // namespace

// In a program of its own: tables are read once.
TEST(Start, ReadsEveryTableAndNamesWhatIsWrong)
{
    auto folders = stage::Resources::Folders();
    const std::vector<std::string> tables = stage::Resources::In("tables", ".tsv");
    folders.insert(folders.begin(), Tables(testing::TempDir() + "assets"));
    stage::Resources::SetFolders(folders);
    fs::remove_all(testing::TempDir() + "data");
    stage::Files::SetDataFolder(testing::TempDir() + "data");
    Errors errors;
    BringARun();

    Game::Start();
    stage::Driver driver({1280, 720});
    driver.Wait(1);
    EXPECT_FALSE(driver.Text("开始").empty());
    EXPECT_EQ(GameParty::CurrentUserId(), player);
    EXPECT_EQ(GlobalDataManager::GetGameScore(), 22142);

    const auto timesSaid = [&](const std::string& table, std::string_view complaint)
    {
        return std::ranges::count_if(
            errors.said, [&](const std::string& error)
            { return error.starts_with(table + ".tsv:") && error.ends_with(complaint); });
    };
    EXPECT_EQ(errors.said.size(), tables.size() + std::size(wrongRows))
        << testing::PrintToString(errors.said);
    for (const std::string& table : tables)
        EXPECT_EQ(timesSaid(table, "more cells than columns"), 1) << table;
    for (const auto& wrong : wrongRows)
        EXPECT_EQ(timesSaid("tables/" + wrong.table, wrong.complaint), 1) << wrong.row;

    const auto sword = Parse<ItemIndex>("无主剑");
    ASSERT_TRUE(sword);
    EXPECT_EQ(ItemConfig::GetItemData(*sword)->price, 1000);
    EXPECT_EQ(std::ranges::count(ItemConfig::GetEquipmentIndexList(2, 3), *sword), 1);

    // The new line-up has the number 99 of its row, and fills the missing numbers before that, too.
    const auto lineUps = EnemyGroup::GetEnemyGroups(GameEventType::野猪);
    ASSERT_EQ(lineUps.size(), 100u);
    const EnemyGroup& pair = lineUps[99];
    EXPECT_EQ(lineUps[0].indexList, std::vector(2, EnemyIndex::野猪));
    EXPECT_EQ(lineUps[98].indexList, pair.indexList);
    ASSERT_EQ(pair.indexList.size(), 2u);
    const EnemyData &tiger = EnemyConfig::GetEnemyData(pair.indexList[0]),
                    &possessed = EnemyConfig::GetEnemyData(pair.indexList[1]);
    EXPECT_EQ(possessed.battlerName, "无主虎");
    EXPECT_EQ(possessed.battlerAttribute.hpBase, 900);
    EXPECT_EQ(possessed.originIndex, tiger.index);
    EXPECT_EQ(tiger.GetDorpItems().back().dropEntries.front().itemIndex, *sword);
    ExpectTheNewErrands();
    ExpectOnlyWrongCellsAreLost();
    ExpectTheFirstRowsStay();
}

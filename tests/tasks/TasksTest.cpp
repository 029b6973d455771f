#include "Random.h"
#include "Scenes.h"
#include "TextBlock.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/ErrandKind.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/GameTaskType.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ItemConfig.h"
#include "npc/Town.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/saves/SaveData.h"
#include "story/CityPeople.h"
#include "story/Condition.h"
#include "story/Deeds.h"
#include "tasks/EquipmentOrder.h"
#include "tasks/Errand.h"
#include "tasks/GameTask.h"
#include "tasks/screens/TaskViewCanvas.h"
#include "world/events/Whereabouts.h"

#include <algorithm>
#include <set>
#include <stdexcept>

using enum GameTaskIndex;

namespace
{

bool IsReadable(const std::string& text)
{
    // False for marks that weren't replaced, and for names as only tables have them.
    return !text.empty() && text.find_first_of("[]{}|_") == text.npos;
}

// With all variables of the story at the same value, from 0 to 14.
TEST_F(Town, EveryStoryTaskHasItsWords)
{
    const std::vector<GameTaskIndex> untold{取女娲石, 拜见宁婆婆, 追杀暗星, 支线分割线};
    for (int progress = 0; progress < 15; progress++)
    {
        for (const VariableIndex variable : Members<VariableIndex>())
            GameData::SetVariable(variable, progress);
        for (const GameTaskIndex index : Members<GameTaskIndex>())
        {
            const GameTask task(index);
            if (task.IsRandomTask() || std::ranges::count(untold, index))
                continue;
            EXPECT_TRUE(IsReadable(task.title)) << NameOf(index) << ": " << task.title;
            EXPECT_TRUE(IsReadable(task.discription)) << NameOf(index) << ": " << task.discription;
            EXPECT_TRUE(task.tipText.empty() || IsReadable(task.tipText))
                << NameOf(index) << ": " << task.tipText;
            for (const GameItemPtr& item : task.taskItems)
                EXPECT_FALSE(item->independent()) << item->Name();
        }
    }
}

TEST_F(Town, AStoryTaskFollowsTheStory)
{
    const GameTaskPtr task = MakeTask(圣天教之祸);
    const auto tellsAt = [&](int progress)
    {
        GameData::SetVariable(VariableIndex::圣天教主线, progress);
        task->ReloadMainAndSideTask();
        return GameItem::GetItemsString(task->taskItems);
    };
    EXPECT_NE(tellsAt(2).find("贡品"), std::string::npos);
    EXPECT_EQ(tellsAt(3), "");

    // What the log showed before stays as a tip until there is a new one.
    const GameTaskPtr ruins = MakeTask(前往烈阳古城);
    EXPECT_EQ(ruins->tipText, "");
    for (const int progress : {1, 0})
    {
        GameData::SetVariable(VariableIndex::烈阳古城, progress);
        ruins->ReloadMainAndSideTask();
        EXPECT_EQ(ruins->tipText, "击败赤炎蝎王，夺取烈阳古城中的魔器。");
    }

    GameData::SetVariable(VariableIndex::抚远镇时间, GameParty::stepPerDay * 28);
    EXPECT_NE(MakeTask(在抚远镇等消息)->tipText.find("1年2月2日"), std::string::npos);
}

TEST_F(Town, CardsAndMarksFollowTheStoryByThemselves)
{
    const struct
    {
        GameTaskIndex task;
        VariableIndex variable;
        int progress;
        const char *who, *card;
    } steps[] = {{带顾梦瑶见萧凌云, VariableIndex::进入永安城, 1, "萧凌云", "萧凌云"},
                 {寻找李小虎, VariableIndex::寻找李小虎, 1, "", "野猪洞"},
                 {寻找李小虎, VariableIndex::寻找李小虎, 2, "李大婶", "带他回平安村"},
                 {教训王老二, VariableIndex::教训王老二, 1, "王老二", "地痞"},
                 {教训王老二, VariableIndex::教训王老二, 2, "古今朝", "成功"},
                 {为双绝门报仇, VariableIndex::正魔恩怨, 3, "陆鼎天", "问清楚"},
                 {为双绝门报仇, VariableIndex::正魔恩怨, 4, "", "洛阳城"}};
    for (const auto& [index, variable, progress, who, card] : steps)
    {
        if (!GameParty::GetAcceptTask(index))
            GameParty::AcceptTask(MakeTask(index));
        Story::Set(variable, progress);
        const GameTask& task = *GameParty::GetAcceptTask(index);
        EXPECT_EQ(task.eventCharacter ? NameOf(task.eventCharacter->character) : "", who);
        stage::TextBlock text;
        text.SetText(task.discription);
        EXPECT_NE(text.Plain().find(card), std::string::npos) << text.Plain();
    }
}

TEST_F(Town, ConditionsReadTheRun)
{
    GameData::SetVariable(VariableIndex::前往西蜀, 4);
    GameData::SetVariable(VariableIndex::抚远镇时间, GameParty::stepPerDay - 1);
    GameParty::partyData->time = GameParty::stepPerDay * 3;
    GameParty::RegionIndex() = 1;
    GameParty::AcceptTask(MakeTask(前往漠北));
    Person(CharacterIndex::冯雅兰).favorability = 100;
    Person(CharacterIndex::冯雅兰).dataValue1 = 2;
    GameParty::CityIndex() = CityIndex::抚远镇;
    GameParty::GainItem(ItemIndex::蓝宝石, 2);
    GameParty::AcceptTask(MakeTask(找萧凌云谈话));
    GameParty::CompleteTask(找萧凌云谈话);
    const struct
    {
        const char* cell;
        bool holds;
    } cases[] = {
        {"前往西蜀=4", true},
        {"前往西蜀!=4", false},
        {"前往西蜀>4", false},
        {"前往西蜀>=4 前往西蜀<5", true},
        {"前往西蜀=1-6", true},
        {"前往西蜀=5-6", false},
        {"前往西蜀<4 | 前往西蜀<=4", true},
        {"前往西蜀 !前往九黎城", true},
        {"task(前往漠北) step(前往漠北)=0", true},
        {"!task(前往漠北) | step(救洛羽)=-1", true},
        {"with(zud) !with(顾梦瑶)", true},
        {"region=1", true},
        {"days(抚远镇时间)=3", true},
        {"favor(冯雅兰)>=100", true},
        {"own(冯雅兰)=2 !own(胡忠)", true},
        {"in(抚远镇) !in(永安城)", true},
        {"has(蓝宝石) has(蓝宝石)=2 !has(灵光镜)", true},
        {"done(找萧凌云谈话) !done(前往漠北) !done(救洛羽)", true},
        {"never", false},
        {"never | region=1", true},
    };
    for (const auto& [cell, holds] : cases)
    {
        Condition condition;
        EXPECT_TRUE(ReadCell(cell, condition)) << cell;
        EXPECT_EQ(condition.Holds(), holds) << cell;
    }
    EXPECT_TRUE(Condition().Holds());
    for (const char* wrong :
         {"前往西属=4", "前往西蜀=", "前往西蜀!", "前往西蜀=四", "task(前往西属)", "| 前往西蜀", "region(1)"})
    {
        Condition condition;
        EXPECT_FALSE(ReadCell(wrong, condition)) << wrong;
    }
}

class Errands : public Town
{
protected:
    static std::vector<const Errand*> All()
    {
        std::vector<const Errand*> errands;
        for (const GameTaskIndex index : Members<GameTaskIndex>())
            if (const Errand* errand = Errand::Of(index))
                errands.push_back(errand);
        return errands;
    }
    // Through the file and back.
    static GameTaskPtr SaveAndLoad(GameTaskIndex index)
    {
        const auto save = DeserializeObject<SaveData>(State());
        GameParty::LoadSaveData(*save);
        return GameParty::GetAcceptTask(index);
    }
    // What the task wants is in the bag, and the player will pick it.
    void Provide(const GameTask& task, const Errand& errand)
    {
        player.picks = errand.kind == ErrandKind::order ? EquipmentOrder(task.subType).count : 1;
        if (errand.kind == ErrandKind::collection)
            for (const GameItemPtr& item : task.taskItems)
                GameParty::GainItem(item->itemIndex, item->count);
        if (errand.kind == ErrandKind::wish)
            GameParty::GainItem(AnyOf(ItemType{errand.ChoiceOf(task).number}), 1);
        if (errand.kind == ErrandKind::order)
        {
            const EquipmentOrder order(task.subType);
            for (int piece = 0; piece < order.count; piece++)
                GameParty::GainItem(
                    ItemConfig::GetEquipmentListIndex(order.level, order.grade, order.types).at(0), 1);
        }
    }
    static ItemIndex AnyOf(ItemType type)
    {
        for (const ItemIndex item : Members<ItemIndex>())
            if (const ItemData* data = ItemConfig::GetItemData(item); data && data->type == type)
                return item;
        return ItemIndex::Item_null;
    }
    // All that is sold, dropped or found, and not just once in a run.
    static std::set<ItemIndex> Obtainable()
    {
        std::set<ItemIndex> things;
        for (const char* source : {"shops", "enemy_drops", "finds", "dungeon_lots"})
            for (Table table(source); table.NextRow();)
                for (std::size_t column = 0; column < table.Columns().size(); column++)
                    for (std::string_view cell = table.Cell(column), word; !(word = NextWord(cell)).empty();)
                        if (const auto item = Parse<ItemIndex>(word.substr(0, word.find_first_of("x*;"))))
                            things.insert(*item);
        // Crops grow on the map, and presents lie about there.
        for (const MapFixedEventType crop : Members<MapFixedEventType>())
            if (const auto item = Parse<ItemIndex>(NameOf(crop)))
                things.insert(*item);
        for (int level = 1; level <= 5; level++)
            for (const int grade : {1, 2})
                for (const ItemIndex present : ItemConfig::GetGiftIndexList(level, grade))
                    things.insert(present);
        return things;
    }
};

// A row that has gone missing would go unnoticed by the tests that walk the rows.
TEST_F(Errands, AreWrittenForAllTheirNames)
{
    std::vector<GameTaskIndex> unwritten;
    for (const GameTaskIndex index : Members<GameTaskIndex>())
        if (GameTask::GetTaskType(index) == GameTaskType::Entrust &&
            Errand::ClientOf(index) != CharacterIndex::Null && !Errand::Of(index))
            unwritten.push_back(index);
    // The thief has a number, but asks nothing of anybody.
    ASSERT_EQ(unwritten, std::vector{梁上鼠});
    EXPECT_EQ(MakeTask(梁上鼠)->client, CharacterIndex::梁上鼠);
    EXPECT_EQ(MakeTask(梁上鼠)->cityIndex, CityIndex::永安城);
}

TEST_F(Errands, HaveTheirWordsForEverythingTheyWant)
{
    for (const Errand* errand : All())
        for (std::size_t drawn = 0; drawn < errand->wants.size(); drawn++)
            for (const int step : {0, 1})
            {
                const Errand::Choice& choice = errand->wants[drawn];
                GameTask task;
                task.taskIndex = errand->taskIndex;
                task.stepIndex = step;
                task.initComplete = true;
                task.subType = errand->kind == ErrandKind::order ? choice.number : static_cast<int>(drawn);
                for (const ItemCount& item : choice.items)
                    task.taskItems.push_back(MakeItem(item.index, item.count));
                task.InitWithIndex();

                const std::string name(NameOf(task.taskIndex));
                EXPECT_TRUE(IsReadable(task.title)) << name << ": " << task.title;
                for (const std::string& words : {task.discription, errand->offer, errand->accept,
                                                 errand->refuse, errand->there + errand->thanks})
                    EXPECT_TRUE(IsReadable(errand->Worded(words, task))) << name << ": " << words;
                EXPECT_TRUE(task.difficulty >= 0 && task.difficulty <= 3) << name;
                EXPECT_NE(task.cityIndex, CityIndex::Null) << name;
            }
}

TEST_F(Errands, WantOnlyWhatCanBeHad)
{
    const std::set<ItemIndex> obtainable = Obtainable();
    for (const Errand* errand : All())
        for (const Errand::Choice& choice : errand->wants)
        {
            SCOPED_TRACE(NameOf(errand->taskIndex));
            if (errand->kind == ErrandKind::collection)
                for (const ItemCount& item : choice.items)
                    EXPECT_TRUE(obtainable.contains(item.index)) << NameOf(item.index);
            if (errand->kind == ErrandKind::wish)
                EXPECT_TRUE(obtainable.contains(AnyOf(ItemType{choice.number})));
            if (errand->kind == ErrandKind::order)
            {
                const EquipmentOrder order(choice.number);
                EXPECT_FALSE(ItemConfig::GetEquipmentListIndex(order.level, order.grade, order.types).empty())
                    << choice.number;
                EXPECT_TRUE(order.count == 1 || errand->offer.find("一件") == errand->offer.npos)
                    << "one is asked for, " << order.count << " are wanted";
            }
        }
}

// 九黎城 lies empty from the war to the last battle, if nobody saves it.
TEST_F(Errands, LeadToNobodyWhoHasFled)
{
    std::ranges::copy(Members<CityIndex>(), std::back_inserter(GameParty::ExploredCity()));
    GameData::SetVariable(VariableIndex::正魔恩怨, 2);
    for (const Errand* errand : All())
        for (const CharacterIndex recipient : errand->to)
            EXPECT_TRUE(!errand->when.Holds() || WhereToMeet(recipient)) << NameOf(errand->taskIndex);
}

TEST_F(Errands, LeaveNobodyWithoutAClueWhereToLook)
{
    GameParty::RefreshAllShopItems();
    EXPECT_EQ(Whereabouts::Tell(ItemIndex::桂花糕), "") << "it is sold farther on";
    EXPECT_EQ(Whereabouts::Tell(ItemIndex::圣天印章), "长安城外") << "the names would give the story away";
    GameData::SetVariable(VariableIndex::圣天教主线, 4);
    EXPECT_EQ(Whereabouts::Tell(ItemIndex::圣天印章), "长安城外的圣天教");
    GameParty::ExploredCity().push_back(CityIndex::永宁城);
    std::set<ItemIndex> unknown;
    for (const Errand* errand : All())
        if (errand->kind == ErrandKind::collection)
            for (const Errand::Choice& choice : errand->wants)
                for (const ItemCount& item : choice.items)
                    if (Whereabouts::Tell(item.index).empty())
                        unknown.insert(item.index);
    for (const ItemIndex item : unknown)
        ADD_FAILURE() << NameOf(item);
}

// Each errand from its offer to its pay, with a save and a load before every step.
class ErrandRuns : public Errands
{
protected:
    void Hear(Script talk, std::vector<std::string> answers = {})
    {
        Tell(std::move(talk), std::move(answers));
        EXPECT_FALSE(player.lines.empty());
        for (const std::string& line : player.lines)
            EXPECT_TRUE(IsReadable(line)) << line;
    }
    GameTaskPtr RefuseAndAccept(const Errand& errand)
    {
        GameCharacter& client = Person(errand.client);
        const GameTaskPtr task = client.randomTask = MakeTask(errand.taskIndex);
        Hear(GameTask::TriggerEntrustTask(task), {"拒绝"});
        EXPECT_EQ(client.randomTask, task);
        EXPECT_TRUE(GameParty::AcceptTasks().empty());
        Hear(GameTask::TriggerEntrustTask(task), {"愿意帮忙"});
        EXPECT_EQ(client.randomTask, nullptr);

        const bool isCarried = errand.kind == ErrandKind::delivery || errand.kind == ErrandKind::freight;
        EXPECT_EQ(GameItem::GetItemsString(GameParty::ItemList()),
                  isCarried ? GameItem::GetItemsString(task->taskItems) : "");
        return task;
    }
    static std::string AllAbout(const GameTask& task)
    {
        const std::string pay = task.rewards ? SerializeObject(*task.rewards) : "";
        return task.title + task.discription + GameItem::GetItemsString(task.taskItems) + pay;
    }
    GameTaskPtr LoadAndHandIn(const GameTask& saved, const Errand& errand)
    {
        const GameTaskPtr task = SaveAndLoad(errand.taskIndex);
        if (!task)
            throw std::runtime_error("the errand is not in the save");
        EXPECT_EQ(AllAbout(*task), AllAbout(saved));
        if (const auto& at = task->eventCharacter)
            EXPECT_EQ(at->character, task->stepIndex == 0 ? errand.RecipientOf(*task) : errand.client);
        else
            EXPECT_TRUE(task->gameEvent) << "it leads nowhere";
        EXPECT_EQ(GameParty::Gold(), 0);
        Provide(*task, errand);
        Hear(GameTask::ProcessTask(task));
        return task;
    }
    // The goods are gone, and the pay is all that the party has.
    static void ExpectPaid(const GameRewards& pay)
    {
        EXPECT_GT(pay.gold, 0);
        EXPECT_EQ(GameParty::Gold(), pay.gold);
        EXPECT_EQ(GameParty::TotalPrestige(), pay.prestige);
        GameItemList pieces;
        int stars = 0;
        for (const GameItemPtr& item : pay.items)
            if (item->itemIndex == ItemIndex::星石)
                stars += item->count;
            else
                pieces.push_back(item);
        EXPECT_EQ(GameItem::GetItemsString(GameParty::ItemList()), GameItem::GetItemsString(pieces));
        EXPECT_EQ(GameParty::StartPoint(), stars);
    }
};

TEST_F(ErrandRuns, EndInPayAndFavor)
{
    constexpr std::pair<int, int> favors[] = {{8, 12}, {12, 17}, {18, 25}, {18, 25}}; // by difficulty
    for (const Errand* errand : All())
    {
        SCOPED_TRACE(NameOf(errand->taskIndex));
        Morning();
        stage::Random::Seed(static_cast<int>(errand->taskIndex));
        const int favor = Person(errand->client).favorability;
        GameTaskPtr task = RefuseAndAccept(*errand);
        const std::string title = task->title;
        for (int step = 0; step < task->stepCount; step++)
            task = LoadAndHandIn(*task, *errand);

        EXPECT_FALSE(GameParty::GetAcceptTask(errand->taskIndex));
        EXPECT_EQ(task->title, title);
        ExpectPaid(task->rewards.value());
        const int won = Person(errand->client).favorability - favor;
        const auto [least, most] = favors[task->difficulty];
        EXPECT_TRUE(least <= won && won <= most) << won;
    }
}

// The widow is called the spider queen only where she has been unmasked.
TEST_F(Errands, AreWordedForTheStoryThatIsLoaded)
{
    GameParty::AcceptTask(MakeTask(汪夫人_乐器));
    Person(CharacterIndex::汪夫人).randomTask = MakeTask(汪夫人_花卉);
    const std::string earlier = State();
    GameData::SetVariable(VariableIndex::狐姥姥的委托, 4);

    GameParty::LoadSaveData(*DeserializeObject<SaveData>(earlier));
    for (const GameTaskPtr& task :
         {GameParty::GetAcceptTask(汪夫人_乐器), Person(CharacterIndex::汪夫人).randomTask})
        EXPECT_NE(task->title.find("汪夫人"), std::string::npos) << task->title;
}

TEST_F(Errands, FollowAClientWhoTravels)
{
    GameParty::AcceptTask(MakeTask(薛万财_材料1));
    const struct
    {
        int west, demons;
        GameTaskIndex offer;
        CityIndex city;
    } stages[] = {{0, 0, 薛万财_材料1, CityIndex::抚州城},
                  {6, 0, 薛万财_材料1, CityIndex::岳阳城},
                  {8, 2, 薛万财_材料2, CityIndex::渝州城},
                  {8, 3, 薛万财_材料3, CityIndex::九黎城}};
    for (const auto& [west, demons, offer, city] : stages)
    {
        GameData::SetVariable(VariableIndex::前往西蜀, west);
        GameData::SetVariable(VariableIndex::前往九黎城, demons);
        std::set<std::pair<GameTaskIndex, CityIndex>> offers;
        GameCharacter& merchant = Person(CharacterIndex::薛万财);
        for (int refresh = 0; refresh < 100; refresh++)
        {
            merchant.RefreshEntrustTask();
            if (const GameTaskPtr task = merchant.randomTask)
                offers.emplace(task->taskIndex, task->cityIndex);
        }
        EXPECT_EQ(offers, (std::set{std::pair{offer, city}}));
        TaskViewCanvas::ShowTaskView();
        EXPECT_EQ(driver.Text("来源"), "来源：" + std::string(NameOf(city)));
        EXPECT_EQ(SaveAndLoad(薛万财_材料1)->cityIndex, city);
    }
}

TEST_F(Errands, MayBeWordedByHowMuchTheyWant)
{
    const GameTaskPtr task = MakeTask(尉迟展_材料);
    for (task->subType = 0; task->subType < 12; task->subType++)
    {
        task->InitWithIndex();
        EXPECT_NE(task->title.find(task->subType < 10 ? "衣物" : "兵器"), std::string::npos) << task->subType;
    }
}

TEST_F(Errands, TakeNoMoreThanTheyGaveOut)
{
    GameParty::GainItem(ItemIndex::严世豪的礼物, 2);
    const auto accept = [this]
    {
        const GameTaskPtr task = Person(CharacterIndex::严世豪).randomTask = MakeTask(严世豪_送礼物);
        Tell(GameTask::TriggerEntrustTask(task), {"愿意帮忙"});
        EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::严世豪的礼物), 3);
        return task;
    };
    Tell(GameTask::ProcessTask(accept()));
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::严世豪的礼物), 2);
    GameParty::GiveUpRandomTask(accept());
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::严世豪的礼物), 2);
}

// The lady has a message for her suitor, if he is a friend of the party.
TEST_F(Errands, AGiftCanEndInAStory)
{
    Person(CharacterIndex::严世豪).favorability = 100;
    const GameTaskPtr task = MakeTask(严世豪_送礼物);
    GameParty::AcceptTask(task);
    GameParty::GainItemList(task->taskItems);
    Tell(GameTask::ProcessTask(task));
    EXPECT_TRUE(GameParty::GetAcceptTask(落花有意流水无情));
    EXPECT_EQ(GameData::GetVariable(VariableIndex::落花有意流水无情), 1);
}

TEST_F(Errands, WhatIsMissingChangesNothing)
{
    const GameTaskPtr wood = MakeTask(樊大厨_木材), order = MakeTask(张铁匠_装备), story = MakeTask(修复断桥);
    for (const GameTaskPtr& task : {wood, order, story})
    {
        GameParty::AcceptTask(task);
        Tell(GameTask::ProcessTask(task));
        EXPECT_EQ(task->stepIndex, 0);
        EXPECT_TRUE(GameParty::GetAcceptTask(task->taskIndex));
    }
    // Two pieces are ordered, and one is chosen.
    order->subType = 11002;
    GameParty::GainItem(ItemConfig::GetEquipmentListIndex(1, 1, {EquipmentType::武器}).front(), 1);
    Tell(GameTask::ProcessTask(order));
    EXPECT_EQ(player.lines, std::vector<std::string>{"提交的物品数目不对……"});
    EXPECT_EQ(GameParty::ItemList().size(), 1u);
    EXPECT_EQ(GameParty::Gold(), 0);
}

TEST_F(Errands, AHuntWithoutRoomOnTheMapIsOff)
{
    GameCharacter& constable = Person(CharacterIndex::尉迟展);
    constable.randomTask = MakeTask(尉迟展_追捕强盗);
    constable.randomTask->cityIndex = CityIndex::平安村; // which has no land around it for tasks
    Tell(GameTask::TriggerEntrustTask(constable.randomTask), {"愿意帮忙"});
    EXPECT_TRUE(GameParty::AcceptTasks().empty());
    EXPECT_EQ(constable.randomTask, nullptr);
}

TEST_F(Errands, AreReadFromDamagedSaves)
{
    const struct
    {
        const char* text;
        bool hasTitle;
    } cases[] = {
        {R"({"TaskIndex":5011,"initComplete":true,"subType":99,"taskItems":null})", true},
        {R"({"TaskIndex":5000,"initComplete":true,"subType":-7,"taskItems":[null]})", true},
        {R"({"TaskIndex":5999,"initComplete":true})", false},
        {R"({"TaskIndex":410})", false},
    };
    for (const auto& [text, hasTitle] : cases)
    {
        const auto task = DeserializeObject<GameTask>(text);
        ASSERT_TRUE(task) << text;
        task->InitWithIndex();
        EXPECT_EQ(!task->title.empty(), hasTitle) << text;
        EXPECT_TRUE(task->taskItems.empty()) << text;
    }
}

TEST_F(Errands, ArePaidOnceWhateverBecomesOfThePanel)
{
    const GameTaskPtr task = MakeTask(藏宝图任务);
    task->rewards = GameRewards{.gold = 77};
    GameParty::AcceptTask(task);
    GameTask::ProcessTask(task).Start();
    ASSERT_TRUE(driver.Shows("EventDisplayView"));
    stage::Scenes::Load(bareStage);
    driver.Frames(2);
    EXPECT_FALSE(driver.Shows("EventDisplayView"));
    EXPECT_FALSE(GameParty::GetAcceptTask(藏宝图任务));
    Tell(GameTask::ProcessTask(task));
    EXPECT_EQ(GameParty::Gold(), 77);
}

// An errand without a row, from an older save perhaps, doesn't stay in the log for ever.
TEST_F(Errands, AreHandedInEvenIfNobodyKnowsThem)
{
    const GameTaskPtr task = MakeTask(GameTaskIndex{5999});
    GameParty::AcceptTask(task);
    Tell(GameTask::ProcessTask(task));
    EXPECT_TRUE(GameParty::AcceptTasks().empty());
}

TEST_F(Errands, AreThoughtOfNowAndThen)
{
    // The first one in the first city waits for whoever comes there.
    Person(CharacterIndex::樊大厨).RefreshEntrustTask();
    ASSERT_TRUE(Person(CharacterIndex::樊大厨).randomTask);
    EXPECT_EQ(Person(CharacterIndex::樊大厨).randomTask->taskIndex, 樊大厨_木材);

    GameCharacter& suitor = Person(CharacterIndex::严世豪);
    const auto offers = [&]
    {
        std::map<GameTaskIndex, int> counts;
        for (int i = 0; i < 400; i++)
        {
            suitor.RefreshEntrustTask();
            counts[suitor.randomTask ? suitor.randomTask->taskIndex : GameTaskIndex{-1}]++;
        }
        return counts;
    };
    const auto first = offers();
    EXPECT_EQ(first.size(), 5u);
    EXPECT_NEAR(first.at(GameTaskIndex{-1}), 300, 40);
    Person(CharacterIndex::冯雅兰).favorability = 100;
    EXPECT_EQ(offers().size(), 2u);
    GameData::SetVariable(VariableIndex::落花有意流水无情, 1);
    EXPECT_EQ(offers().size(), 1u);
}

TEST_F(Town, OrdersOfEquipmentAreRead)
{
    const struct
    {
        int code;
        const char* text;
    } cases[] = {
        {34262, "两件三阶橙色及以上品质的<color=#FFA625>武器</color>或<color=#FFA625>副手</color>"},
        {11051, "一件一阶<color=#7CD749>饰品</color>"},
        {10080, "一件一阶装备"},
        {42173, "三件四阶蓝色及以上品质的<color=#20A0D6>防具</color>"},
    };
    for (const auto& [code, text] : cases)
        EXPECT_EQ(EquipmentOrder(code).GetEquipmentString(), text);
}

TEST_F(Town, WhatIsWantedMakesATaskHard)
{
    const struct
    {
        GameItemList items;
        int difficulty;
    } cases[] = {
        {{}, 0},
        {{MakeItem(ItemIndex::木材, 10)}, 0},
        {{MakeItem(ItemIndex::木材, 5), MakeItem(ItemIndex::铁矿, 6)}, 1},
        {{MakeItem(ItemIndex::木材, 41)}, 3},
        {{MakeItem(ItemIndex::八骏图)}, 1},
    };
    for (const auto& [items, difficulty] : cases)
        EXPECT_EQ(GameTask::GetTaskDifficulty(items), difficulty);
}

TEST_F(Town, RewardsAddUp)
{
    const GameRewards herbs{.gold = 10, .items = {MakeItem(ItemIndex::止血草, 3)}},
        more{.gold = 5,
             .prestige = 2,
             .items = {MakeItem(ItemIndex::止血草, 5), MakeItem(ItemIndex::木材, 1)}};
    const GameRewards sum = herbs + more;
    EXPECT_EQ(sum.gold, 15);
    EXPECT_EQ(sum.prestige, 2);
    ASSERT_EQ(sum.items.size(), 2u);
    const auto stack = std::ranges::find(sum.items, ItemIndex::止血草, &GameItem::itemIndex);
    EXPECT_EQ((*stack)->count, 8);
    EXPECT_EQ(herbs.items.front()->count, 3);
}

} // namespace

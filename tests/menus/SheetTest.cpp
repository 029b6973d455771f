#include "menus/Menus.h"

#include "Button.h"
#include "Layout.h"
#include "PictureBox.h"
#include "Scenes.h"
#include "Stack.h"
#include "config/names/SkillIndex.h"
#include "config/names/SuitType.h"
#include "npc/screens/CharacterIntroView.h"
#include "npc/screens/NPCInfoView.h"
#include "state/PartyMembers.h"
#include "state/PartyPurse.h"
#include "state/progress/ExpItems.h"
#include "ui/characters/AttributeBar.h"
#include "ui/characters/AttributeRow.h"
#include "ui/characters/SkillInfoView.h"
#include "ui/characters/SkillLevelUpView.h"
#include "ui/characters/SkillScopeSquareManager.h"

using namespace stage;
using enum ItemIndex;
using enum CharacterIndex;

namespace
{

TEST_F(Menus, TheSheetFollowsWhoIsChosen)
{
    for (const CharacterIndex index : {萧凌云, 顾梦瑶, 牛半山, 凛月, 洛羽, 沈清雨, 苏七七})
        GameParty::RecruitCharacter(index, false);
    for (int i = 0; const ItemIndex index : Members<ItemIndex>())
        if (i++ % 23 == 1)
            Give(index, 1 + i % 17);
    const GameItemPtr coat = Give(ItemConfig::GetSuitParts(SuitType::狼魂套)[1]);
    GameParty::GainGold(3280);
    driver.Wait(30); // for the notices of who has joined
    OpenSheet();
    EXPECT_FALSE(driver.Shows("交情")) << "the hero has no favour";
    driver.PointAt(PlaceOf(coat));
    KeepPicture("sheet");

    GameCharacter& friendOfOld = Person(萧凌云);
    for (const ItemIndex index : Members<ItemIndex>())
        if (ItemConfig::GetItemData(index)->type == ItemType::丹药)
            friendOfOld.actor()->pelletList.push_back(MakeItem(index));
    driver.ClickText("介绍");
    driver.ClickText(friendOfOld.Name());
    EXPECT_EQ(driver.Find("武器")->Get<ItemCell>().gameItem(),
              friendOfOld.actor()->equipmentSlots.GetEquipment(EquipmentType::武器));
    EXPECT_TRUE(Says("概况", friendOfOld.Name()));
    EXPECT_TRUE(Says("技能", friendOfOld.actor()->GetSkillList().back()->Name()));
    friendOfOld.ChangeFavorability(350 - friendOfOld.favorability, false);
    EXPECT_TRUE(Says("交情", "350 尊敬"));
    EXPECT_TRUE(Says("队伍", "350"));
    driver.PointAt("技能升级");
    EXPECT_TRUE(driver.Shows("施放范围"));
    KeepPicture("introduction");

    driver.PointAt(Canvas::ToWindow(driver.Find("所结")->Children().front()->Get<Box>().SceneCentre()));
    EXPECT_TRUE(driver.Shows("羁绊信息Canvas"));
    KeepPicture("bonds");

    const float folded = driver.Find("丹药")->Get<Box>().Size().x;
    driver.Click("展开");
    driver.PointAt("减伤");
    EXPECT_GT(driver.Find("丹药")->Get<Box>().Size().x, folded);
    EXPECT_TRUE(Says("DescriptionCanvas", "上限为50%。"));
    KeepPicture("pills");
    Keys({cancel});
    EXPECT_FALSE(driver.Shows("DescriptionCanvas"));

    // A sheet dies with its scene, and leaves no listener behind.
    Scenes::Load(bareStage);
    driver.WaitFor(Scenes::Settled);
    friendOfOld.ChangeFavorability(1, false);
    friendOfOld.actor()->RecoverAll();
    OpenSheet();
    EXPECT_TRUE(Says("概况", Hero().Name()));
}

TEST_F(Menus, EverybodysTextsFit)
{
    OpenSheet(false);
    Object &introduction = *driver.Find("角色介绍"), &panel = *introduction.Parent();
    for (const auto& [index, actor] : ActorConfig::GetInstance().actorDic)
    {
        introduction.Get<CharacterIntroView>().ReloadView(Person(index));
        RebuildLayout(panel);
        EXPECT_LE(introduction.Get<Box>().Size().y, panel.Get<Box>().Size().y - 90) << actor->Name();
        for (const GameSkillPtr& skill : actor->GetSkillList())
        {
            if (skill->IsMaxLevel())
                continue;
            skill->level = skill->skillData->maxLevel - 1;
            SkillLevelUpView::ShowView(skill, {});
            Object& text = *driver.Find("此后");
            RebuildLayout(text);
            EXPECT_LE(text.Get<Stack>().Needed(Axis::Down), text.Get<Box>().Size().y) << skill->Name();
        }
    }
}

TEST_F(Menus, ThePreviewTellsWhatWearingWouldChange)
{
    ASSERT_GE(AttributeRow::All().size(), 32u);
    const GameItemPtr sword = Give(龙纹剑);
    const GameItemPtr bow =
        Give(Kind([](const ItemData& kind) { return kind.weaponType == WeaponType::弓弩; }));
    Hero().SetHp(7);
    OpenSheet();
    const std::string state = State(), plain = Words("属性栏");
    const int before = Hero().GetAtk();

    driver.PointAt(PlaceOf(bow));
    driver.Frames(1);
    EXPECT_EQ(Words("属性栏"), plain) << "he can't use it";
    driver.PointAt(PlaceOf(sword));
    driver.Frames(1);
    const std::string promised = driver.Text("攻击/变化");
    EXPECT_EQ(State(), state) << "looking changes nothing";
    driver.Click(PlaceOf(sword), 1);
    EXPECT_EQ(promised, "+" + std::to_string(Hero().GetAtk() - before));
    EXPECT_EQ(driver.Text("攻击/数值"), std::to_string(Hero().GetAtk()));
}

TEST_F(Menus, BesideThePickerTheSheetStillAnswers)
{
    OpenSheet(false);
    driver.Click("装备栏/下装");
    driver.PointAt("装备栏/武器");
    EXPECT_TRUE(Says("浮框", Worn(EquipmentType::武器)->Name()));
    driver.Click("装备栏/鞋子");
    EXPECT_EQ(driver.Text("挑选/题"), "选择鞋子");
    driver.Click("装备栏/武器", 1);
    EXPECT_FALSE(Worn(EquipmentType::武器));
    EXPECT_FALSE(driver.Shows("物品选择")) << "it might still offer what is gone";
}

TEST_F(Menus, ABarWithoutAMaximumIsEmpty)
{
    ActorData data = Hero().actorData();
    data.battlerAttribute.rpBase = 0;
    Object& bars = Templates::Make("Prefab/UI/角色属性/属性条", Scenes::Root());
    bars.Get<AttributeBar>().ReloadView(GameActor(data));
    EXPECT_EQ(Bind<PictureBox>(BindObject(bars, "怒气"), "条").amount, 0);
}

TEST_F(Menus, NoMoreIsUsedUpThanOnePieceTooMany)
{
    struct Case
    {
        std::vector<ItemCount> owned;
        int need;
        std::vector<ItemCount> taken;
    };
    const Case cases[] = {{{{经验丹_1, 5}, {经验丹_2, 3}}, 1000, {{经验丹_2, 1}, {经验丹_1, 4}}},
                          {{{经验丹_1, 3}, {经验丹_2, 3}}, 1000, {{经验丹_2, 2}}},
                          {{{经验丹_3, 2}}, 1000, {{经验丹_3, 1}}},
                          {{{经验丹_1, 2}, {经验丹_2, 1}}, 9000, {{经验丹_2, 1}, {经验丹_1, 2}}},
                          {{{经验丹_1, 9}, {经验丹_2, 9}}, 1200, {{经验丹_2, 2}}},
                          {{{技能书_1, 5}, {技能书_2, 1}}, 250, {{技能书_1, 3}}}};
    for (const auto& [owned, need, taken] : cases)
        EXPECT_EQ(GameItem::GetItemsString(ExpItems::Choose(MakeItemList(owned), need)),
                  GameItem::GetItemsString(MakeItemList(taken)));
}

TEST_F(Menus, PillsLeadToTheCapAndStonesBeyondIt)
{
    OpenSheet();
    driver.Click("升级");
    driver.Click("一键升级");
    EXPECT_EQ(Toast(), "缺少升级所需的经验丹！可到声望阁兑换。");
    Keys({cancel});
    const GameItemPtr pills = Give(经验丹_1, 99);
    driver.Wait(3);
    driver.Click("升级");
    Keys({submit});
    EXPECT_EQ(driver.Text("概况/经验"), "Exp120/130");
    driver.Click("加");
    driver.Click("加");
    KeepPicture("level-up");
    Keys({submit});
    EXPECT_EQ(pills->count, 95);
    EXPECT_EQ(driver.Text("新等级"), "Lv.1 —> Lv.3");
    KeepPicture("level-up-result");
    Keys({submit});
    EXPECT_EQ(pills->count, 95) << "that was for the result, not for another pill";
    EXPECT_FALSE(driver.Shows("结果"));

    driver.Click("一键升级");
    Keys({submit});
    const int left = pills->count;
    Keys({submit});
    driver.Click("一键升级");
    EXPECT_EQ(Toast(), "当前角色无法继续升级！");
    EXPECT_EQ(pills->count, left);
    Keys({cancel});
    EXPECT_TRUE(Says("概况", "Lv10/10"));
    EXPECT_TRUE(Says("队伍", "Lv.10"));

    driver.Wait(3);
    driver.ClickText("突破");
    KeepPicture("breach");
    Keys({submit, cancel});
    EXPECT_EQ(Hero().breachCount, 0);
    Give(突破石_1);
    driver.ClickText("突破");
    Keys({submit});
    EXPECT_EQ(GameParty::GetCountOfItem(突破石_1), 0);
    EXPECT_TRUE(Says("概况", "Lv10/20"));
    EXPECT_EQ(driver.Text("升级"), "升级");
}

TEST_F(Menus, AfterANewLevelTheKeysAreWhereTheyWere)
{
    Give(经验丹_2, 9);
    OpenSheet();
    driver.Click("升级");
    Button* quickly = &driver.Find("一键升级")->Get<Button>();
    Control::PutKeysOn(quickly);
    Keys({submit});
    ASSERT_TRUE(driver.Shows("结果"));
    Keys({submit});
    EXPECT_EQ(Control::UnderKeys(), quickly);
}

TEST_F(Menus, BooksRaiseASkillNoFurtherThanItGoes)
{
    GameSkill* skill = nullptr;
    for (const GameSkillPtr& each : Hero().GetSkillList())
        skill = each->skillData->maxLevel > 1 ? each.get() : skill;
    ASSERT_TRUE(skill);
    skill->level = skill->skillData->maxLevel - 1;
    skill->exp = static_cast<float>(skill->GetLevelUpExp(skill->level) - 250);
    const GameItemPtr books = Give(技能书_1, 5);
    OpenSheet(false);
    driver.Click("技能升级");
    EXPECT_FALSE(driver.Find("确定")->Get<Button>().Interactable()) << "no book is chosen yet";
    for (int i = 0; i < 4; i++)
        driver.Click("加");
    EXPECT_EQ(Toast(), "技能经验已超出上限！");
    EXPECT_EQ(driver.Text("增加经验"), "+250");
    KeepPicture("books");
    Keys({submit, cancel});
    EXPECT_EQ(books->count, 2);
    EXPECT_TRUE(skill->IsMaxLevel());
    EXPECT_EQ(driver.Text("技能升级"), "Max");
    Keys({cancel});

    NPCInfoView::ShowView(Person(牛半山));
    KeepPicture("stranger");
    driver.Click("技能升级");
    EXPECT_EQ(Toast(), "队伍中的角色才能升级技能！");
}

TEST_F(Menus, ALineIsDrawnToTheRightAndNeverWraps)
{
    using Diagram = SkillScopeSquareManager;
    SkillData line;
    line.isActive = true;
    line.castingScope = {CastingScopeType::StraightLine, 1, 7, 0};
    line.targetScope = {TargetScopeType::StraightLine, 1, -1, 0};
    GameSkill skill(SkillIndex::普攻剑);
    skill.skillData = &line;
    SkillInfoView::ShowInfoView(skill, Vec2{1900, 0});
    const Box& frame = driver.Find("浮框")->Get<Box>();
    EXPECT_EQ(frame.SceneCentre().x, 1420);

    Diagram& hits = driver.Find("作用范围")->Get<Diagram>();
    for (int y = 0; y < Diagram::columnCount; y++)
        for (int x = 0; x < Diagram::columnCount; x++)
            EXPECT_EQ(hits.SquareAt({x, y})->fill == Diagram::targetScopeColor, y == 5 && x > 5)
                << x << ' ' << y;
    line.isActive = false;
    SkillInfoView::ShowInfoView(skill, Vec2{});
    EXPECT_FALSE(driver.Shows("范围"));
}

} // namespace

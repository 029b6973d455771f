#include "Application.h"
#include "Canvas.h"
#include "Figure.h"
#include "Input.h"
#include "Label.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "PointerTarget.h"
#include "battle/BattleGrid.h"
#include "battle/BattlerAnimator.h"
#include "battle/Fighting.h"
#include "battle/ScreenArena.h"
#include "battle/screens/BattleSquares.h"
#include "battle/screens/BattlerFigure.h"
#include "battle/screens/BloodStrip.h"
#include "battle/screens/FieldPointer.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/ShortcutType.h"
#include "config/names/SkillIndex.h"
#include "config/names/StarDiskIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/StateConfig.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyRecord.h"
#include "ui/characters/SkillInfoView.h"
#include "ui/items/ItemCell.h"
#include "ui/items/ItemCollectionView.h"

using namespace stage;

namespace
{

constexpr int tab = 9, enter = 13, escape = 27;

// Battles played by hand through the real screen. BATTLE_PICTURES=<folder> keeps what they looked like.
class OnScreen : public Fighting
{
protected:
    OnScreen()
    {
        SystemConfig::SetEmbattlePrepare(true);
        SystemConfig::SetAutoBattleSave(false);
    }

    void Picture(const std::string& name) const
    {
        if (const char* folder = std::getenv("BATTLE_PICTURES"))
            driver.TakePicture(std::string(folder) + "/" + name + ".png");
    }
    void Open(GameEventType foes = GameEventType::郊狼精英) { screen.Open({foes, 0}, "通用/1-月台"); }
    void Begin(GameEventType foes = GameEventType::郊狼精英)
    {
        Open(foes);
        driver.Press('g');
        driver.Wait(1.5f);
    }
    static Vec2 At(GridPos cell, float height = 0) { return ScreenArena::At(cell, height); }
    static Vec2 At(Object* control) { return Canvas::ToWindow(control->Get<Box>().SceneCentre()); }
    Vec2 At(std::string_view control) const { return At(driver.Find(control)); }
    void Seize(Vec2 from, Vec2 to, float held = 0)
    {
        driver.PointAt(from);
        Input::FeedButton(0, true);
        driver.Frames(1);
        driver.Wait(held);
        for (int step = 1; step <= 10; step++)
            driver.PointAt(from + (to - from) * (static_cast<float>(step) / 10));
    }
    void LetGo()
    {
        Input::FeedButton(0, false);
        driver.Frames(2);
    }
    void Drag(Vec2 from, Vec2 to)
    {
        Seize(from, to);
        LetGo();
    }
    // Drags a companion from the formation list straight to the cell.
    void Bring(const GameActor& actor, GridPos cell)
    {
        Drag(At(driver.Find("名册")->Search(actor.Name())), At(cell));
    }
    GridPos FreeStartCell() const
    {
        const auto& markers = battle->battleGrid->actorPositions;
        return std::ranges::find_if(markers, [&](const auto& one) { return !battle->GetBattler(one.cell); })
            ->cell;
    }
    // Puts a foe right before the hero.
    GameEnemy& Confront()
    {
        battle->DeselectBattler();
        for (const GridPos step : {GridPos{1, 0}, GridPos{0, -1}, GridPos{0, 1}, GridPos{-1, 0}})
            if (battle->PosCanMoveOn(hero.currentPos + step))
            {
                battle->Place(Enemy(), hero.currentPos + step, Direction::Left);
                break;
            }
        battle->SelectBattler(hero);
        return Enemy();
    }
    float Filled(std::string_view bar) const { return driver.Find(bar)->Get<PictureBox>().amount; }

    ScreenArena screen{*this};
};

} // namespace

TEST_F(OnScreen, EnterBeginsWhereAnotherActionHasTakenTheKey)
{
    ShortcutKeyManager::SetShortcutKeys(ShortcutType::Transmit,
                                        ShortcutKeyManager::GetShortcutKeys(ShortcutType::BattleStart));
    Open(GameEventType::郊狼);
    driver.Press(13);
    EXPECT_FALSE(battle->battleStart) << "a key still tapped from before";
    driver.Wait(1);
    driver.Press(13);
    EXPECT_TRUE(battle->battleStart);
}

TEST_F(OnScreen, ANewPlayerWalksStrikesAndWins)
{
    hero.level = 30;
    Open(GameEventType::郊狼);
    driver.Wait(0.3f);
    Picture("1-布阵");
    EXPECT_TRUE(driver.Shows("布阵"));
    driver.Click("开战");
    driver.Wait(0.5f);
    Picture("2-回合");
    EXPECT_EQ(driver.Text("姓名"), "弈长风");
    EXPECT_EQ(driver.Text("回合"), "第一回合　我方出手");
    EXPECT_FALSE(driver.Shows("布阵"));

    for (int turns = 0; turns < 40 && !battle->battleEnd; turns++)
    {
        driver.Wait(1);
        const GameEnemy& foe = *battle->aliveEnemyList.front();
        const auto distance = [&](GridPos cell)
        {
            return BattleField::GetTilemapDistance(cell, foe.currentPos);
        };
        const GridPos goal = std::ranges::min(battle->moveSquareList, {}, distance);
        driver.Click(At(goal));
        AwaitPlayer();
        ASSERT_EQ(hero.currentPos, goal);
        driver.Wait(1);
        driver.Press('q');
        const auto targets =
            battle->GetSkillTargetList(hero, *battle->selectSkill, battle->castingSquareList);
        if (targets.empty())
        {
            EXPECT_EQ(driver.Text("指引"), "这一招够不着人，右键收回");
            driver.Press('d');
        }
        else
            driver.Click(At(targets.front()->currentPos));
        ASSERT_TRUE(AwaitPlayer());
    }

    ASSERT_TRUE(driver.Shows("捷报"));
    EXPECT_EQ(driver.Text("击杀"), "击杀:" + std::to_string(battle->enemyList.size()));
    EXPECT_TRUE(results.empty());
    driver.Wait(0.5f);
    driver.Click(Vec2{100, 100});
    EXPECT_EQ(results, std::vector{EventTriggerResult::BattleVictory});
}

TEST_F(OnScreen, TheHintOfAnArtKnowsWhomItReaches)
{
    GameActor& spearman = Join(CharacterIndex::杨成, 10);
    Begin();
    const auto hint = [&](GameActor& caster, SkillIndex art)
    {
        battle->SelectBattler(caster);
        battle->ChooseSkill(caster.GetSkill(art));
        driver.Frames(2);
        return driver.Text("指引");
    };
    EXPECT_EQ(hint(hero, SkillIndex::迅灵斩), "这一招够不着人，右键收回");
    EXPECT_EQ(hint(spearman, SkillIndex::瞬影闪), "在黄格里点选落点，落空也算出手，右键收回");
    Confront();
    EXPECT_EQ(hint(hero, SkillIndex::迅灵斩), "在黄格里点选目标，右键收回");
    driver.Click(At("技能栏"), 1);
    EXPECT_FALSE(battle->selectSkill) << "whoever has clicked on the art is still over it";
}

TEST_F(OnScreen, WhoLinesUpCanLookAtTheFoes)
{
    Open();
    EXPECT_FALSE(driver.Shows("信息栏"));
    driver.PointAt(At(Enemy().currentPos, 0.4f));
    driver.Frames(2);
    EXPECT_EQ(driver.Text("姓名"), Enemy().Name());
    // The panel stays when the pointer moves onto it, so that the player can read what the arts do.
    driver.PointAt(At(driver.Find("信息栏")->Search("技能栏")->Children().front().get()));
    driver.Wait(0.5f);
    EXPECT_TRUE(SkillInfoView::GetInstanceActive());
    Picture("1-探敌");
    driver.PointAt(At(hero.currentPos, 0.4f));
    driver.Frames(2);
    EXPECT_FALSE(driver.Shows("信息栏"));
    driver.PointAt(At(Enemy().currentPos, 0.4f));
    driver.Press('g');
    driver.Frames(2);
    EXPECT_EQ(battle->selectBattler, &hero);
    EXPECT_FALSE(driver.Shows("信息栏"));
}

TEST_F(OnScreen, CompanionsAreDraggedOntoBetweenAndOffTheStartCells)
{
    for (const auto who : {CharacterIndex::萧凌云, CharacterIndex::顾梦瑶, CharacterIndex::凛月,
                           CharacterIndex::牛半山, CharacterIndex::杨成, CharacterIndex::洛羽})
        Join(who, 10);
    GameParty::StarPartyDic().clear();
    Open();
    const std::size_t most = battle->actorList.size();
    ASSERT_EQ(most, GameParty::GetMaxEmbattleCount());
    GameActor &first = *battle->actorList[0], &second = *battle->actorList[1];
    GameActor& spare = *GameParty::GameBattlers().back();
    const GridPos firstCell = first.currentPos, secondCell = second.currentPos;
    Picture("3-满员");

    Drag(At(firstCell, 0.1f), At(secondCell, 0.1f));
    EXPECT_EQ(battle->GetBattler(secondCell), &first);
    EXPECT_EQ(battle->GetBattler(firstCell), &second);

    const GridPos free = FreeStartCell();
    Bring(spare, free);
    EXPECT_EQ(Toast(), "出战人数达到上限，星图中可以增加出战人数！");
    EXPECT_FALSE(battle->GetBattler(free));
    EXPECT_FALSE(spare.animator->Showing());

    Bring(spare, firstCell);
    EXPECT_EQ(battle->GetBattler(firstCell), &spare);
    EXPECT_FALSE(second.animator->Showing());
    EXPECT_EQ(battle->actorList.size(), most);

    // The battle can't begin while a companion is being dragged.
    Seize(At(firstCell, 0.1f), At(Enemy().currentPos, 0.1f));
    driver.Press('g');
    EXPECT_EQ(Toast(), "拖拽过程中，无法开启战斗！");
    LetGo();
    EXPECT_FALSE(battle->GetBattler(firstCell));
    EXPECT_EQ(battle->GetBattler(Enemy().currentPos), &Enemy());

    driver.Press('g');
    EXPECT_EQ(battle->aliveActorList.size(), most - 1);
    EXPECT_EQ(std::ranges::count(battle->aliveActorList, &spare), 0);
}

TEST_F(OnScreen, AStraightPullFromTheEndOfTheListReachesEveryStartCell)
{
    for (const auto who : {CharacterIndex::萧凌云, CharacterIndex::顾梦瑶, CharacterIndex::凛月,
                           CharacterIndex::牛半山, CharacterIndex::杨成, CharacterIndex::洛羽,
                           CharacterIndex::戒空, CharacterIndex::啸天, CharacterIndex::封玲露})
        Join(who, 10);
    GameActor& last = *GameParty::GameBattlers().back();
    std::vector<CharacterIndex>& lineUp = GameParty::EmbattleIndexList();
    std::fill(lineUp.begin() + 3, lineUp.end(), CharacterIndex::Null);
    Open();
    for (const BattlerPosition& marker : battle->battleGrid->actorPositions)
        if (!battle->GetBattler(marker.cell))
        {
            Bring(last, marker.cell);
            EXPECT_EQ(battle->GetBattler(marker.cell), &last) << marker.cell.x << ", " << marker.cell.y;
            Drag(At(marker.cell), At(Enemy().currentPos));
        }
}

TEST_F(OnScreen, WhoeverScrollsTheListWithAnUnsteadyHandSeatsNoAssistant)
{
    for (const auto who :
         {CharacterIndex::萧凌云, CharacterIndex::顾梦瑶, CharacterIndex::凛月, CharacterIndex::牛半山,
          CharacterIndex::杨成, CharacterIndex::洛羽, CharacterIndex::戒空, CharacterIndex::啸天,
          CharacterIndex::封玲露, CharacterIndex::唐果, CharacterIndex::唐风, CharacterIndex::紫夜})
        Join(who, 10);
    std::vector<CharacterIndex>& lineUp = GameParty::EmbattleIndexList();
    std::fill(lineUp.begin() + 1, lineUp.end(), CharacterIndex::Null);
    GameParty::StarPartyDic()[StarDiskIndex::助战位] = 1;
    Open();
    Object& list = *driver.Find("名册");
    const Vec2 seized = At(list.Search("牛半山")), slot = At(driver.Find("助战")->Children()[0].get());
    Drag(seized, {slot.x, seized.y - 25});
    EXPECT_TRUE(battle->assistActorList.empty() || !battle->assistActorList[0]);
    // A companion who is pulled up out of the list first does get the place; a sideways drag scrolls.
    Seize(seized, seized - Vec2{0, 40});
    driver.PointAt(slot);
    LetGo();
    EXPECT_EQ(battle->assistActorList.at(0)->Name(), "牛半山");
}

TEST_F(OnScreen, WhoIsTakenByTheFaceIsLiftedAndNotWhoStandsBehind)
{
    GameActor& companion = Join(CharacterIndex::萧凌云, 10);
    Open();
    constexpr float face = 0.75f;
    const GridPos front = hero.currentPos, free = FreeStartCell();
    battle->Place(companion, front + GridPos{1, 1}, Direction::Right);
    Drag(At(front, face), At(free, face));
    EXPECT_EQ(battle->GetBattler(free), &hero);
}

TEST_F(OnScreen, WhoeverIsHeldOverAStartCellLandsOnIt)
{
    Open();
    for (const BattlerPosition& marker : battle->battleGrid->actorPositions)
        for (const float seizedAt : {0.f, 0.75f})
        {
            Drag(At(hero.currentPos, seizedAt), At(marker.cell));
            EXPECT_EQ(battle->actorList.size(), 1u) << marker.cell.x << ", " << marker.cell.y;
        }
}

TEST_F(OnScreen, NobodyIsSetDownWhereThePanelHidesThem)
{
    GameActor& companion = Join(CharacterIndex::萧凌云, 10);
    Open();
    const auto& markers = battle->battleGrid->actorPositions;
    const GridPos nearest =
        std::ranges::max(markers, {}, [](const auto& marker) { return At(marker.cell).y; }).cell;
    const Box& panel = driver.Find("栏")->Get<Box>();
    Drag({640, 200}, {640, 200 + 640 - At(nearest).y});
    constexpr float face = 0.75f;
    ASSERT_TRUE(panel.UnderPoint(At(nearest)) && !panel.UnderPoint(At(nearest, face)));
    for (const float seizedAt : {face, 0.1f})
    {
        Seize(At(companion.currentPos, seizedAt), At(nearest, seizedAt));
        EXPECT_NE(Scenes::Root().FindBelow<BattleSquares>()->pointed, nearest);
        LetGo();
        EXPECT_FALSE(battle->GetBattler(nearest)) << seizedAt;
        // The companion stays on the field only if the pointer is over a cell that can be seen.
        EXPECT_EQ(std::ranges::count(battle->actorList, &companion), seizedAt == face);
    }
}

TEST_F(OnScreen, AGroundWithASinglePlaceHasRoomForOne)
{
    Join(CharacterIndex::萧凌云, 10);
    screen.Open({GameEventType::地痞王老二, 0}, "金陵城-单挑");
    Picture("3-单挑");
    EXPECT_EQ(driver.Text("出战人数"), "1/1");
}

TEST_F(OnScreen, AnAssistantWhoIsBroughtOntoTheFieldNoLongerAssists)
{
    GameActor& assistant = Join(CharacterIndex::萧凌云, 10);
    std::ranges::replace(GameParty::EmbattleIndexList(), assistant.index, CharacterIndex::Null);
    GameParty::StarPartyDic()[StarDiskIndex::助战位] = 1;
    ASSERT_TRUE(GameParty::SetAssistActor(assistant, 0));
    Open();
    ASSERT_EQ(battle->assistActorList, std::vector{&assistant});
    Picture("3-助战");

    Bring(assistant, FreeStartCell());
    EXPECT_EQ(battle->assistActorList, std::vector<GameActor*>{nullptr});
    EXPECT_EQ(driver.Text("出战人数"), "2/9");
    EXPECT_EQ(GameParty::GetAssistActorList(), std::vector{&assistant});

    const auto& places = driver.Find("助战")->Children();
    const GridPos cell = assistant.currentPos;
    Drag(At(cell, 0.1f), At(places[1].get()));
    EXPECT_EQ(Toast(), "助战位未解锁，请前往星图界面解锁！");
    EXPECT_EQ(battle->GetBattler(cell), &assistant);
    Drag(At(cell, 0.1f), At(places[0].get()));
    EXPECT_EQ(battle->assistActorList, std::vector{&assistant});
    EXPECT_EQ(driver.Text("出战人数"), "1/9");

    Bring(assistant, cell);
    Drag(At(cell, 0.1f), At(Enemy().currentPos));
    ASSERT_EQ(battle->assistActorList, std::vector<GameActor*>{nullptr});
    // Scrolling the list beyond its end puts nobody on a place, and a toast tells how to do that.
    const Vec2 inList = At(driver.Find("名册")->Search(assistant.Name()));
    Drag(inList, At(places[0].get()));
    EXPECT_EQ(battle->assistActorList, std::vector<GameActor*>{nullptr});
    EXPECT_EQ(Toast(), "先往上提起，再送去助战位。");
    Drag(inList, At(places[1].get()));
    EXPECT_EQ(Toast(), "助战位未解锁，请前往星图界面解锁！");
    Seize(inList, inList - Vec2{0, 40});
    driver.PointAt(At(places[0].get()));
    EXPECT_TRUE(driver.Shows("手中人")) << "the panel would hide them";
    LetGo();
    EXPECT_FALSE(driver.Shows("手中人"));
    EXPECT_EQ(battle->assistActorList, std::vector{&assistant});
}

TEST_F(OnScreen, NobodyWinsByFleeingFromTheFormationStep)
{
    Open();
    Drag(At(hero.currentPos, 0.5f), At(Enemy().currentPos));
    driver.Click("开战");
    EXPECT_EQ(Toast(), "请设置出战角色！");
    Bring(hero, FreeStartCell());

    driver.Click("逃跑");
    EXPECT_EQ(driver.Text("说明"), "逃跑则战斗失败，确定逃跑？");
    driver.Click("确定");
    EXPECT_EQ(results, std::vector{EventTriggerResult::BattleFail});
}

TEST_F(OnScreen, SettingsSkipTheFormationAndKeepAutoBattleButNotInTrials)
{
    struct Case
    {
        GameEventType foes;
        bool prepare, keepAuto, begins, staysAuto;
    };
    for (const Case& each : {Case{GameEventType::郊狼, false, true, true, true},
                             Case{GameEventType::郊狼, true, false, false, false},
                             Case{GameEventType::试炼1, false, true, false, false}})
    {
        SystemConfig::SetEmbattlePrepare(each.prepare);
        SystemConfig::SetAutoBattleSave(each.keepAuto);
        BattleCrtl::AutoBattle() = true;
        Open(each.foes);
        EXPECT_EQ(battle->battleStart, each.begins);
        driver.Press('g');
        EXPECT_EQ(driver.Text("自动战斗"), each.staysAuto ? "手动战斗(A)" : "自动战斗(A)");
    }
}

TEST_F(OnScreen, WhoeverWalksIntoAFightStillTappingGivesNothingAway)
{
    SystemConfig::SetEmbattlePrepare(false);
    Open();
    driver.Press('d');
    driver.Press('a');
    EXPECT_EQ(battle->selectBattler, &hero) << "these were steps";
    EXPECT_EQ(hero.actionState, ActionState::WaitForCmd);
    EXPECT_FALSE(BattleCrtl::AutoBattle());
    driver.Wait(0.4f);
    driver.Press('a');
    EXPECT_TRUE(BattleCrtl::AutoBattle());
}

TEST_F(OnScreen, KeysSwitchSpeedCompanionAndWhoPlays)
{
    GameActor& companion = Join(CharacterIndex::萧凌云, 10);
    Begin();
    driver.Press(tab);
    EXPECT_EQ(battle->selectBattler, &companion);
    EXPECT_EQ(driver.Text("姓名"), "萧凌云");
    driver.Click("加速");
    driver.ClickAgain(); // which doesn't take it back
    EXPECT_EQ(driver.Text("加速"), "加速X2(S)");
    driver.Press('s');
    EXPECT_EQ(driver.Text("加速"), "加速X1(S)");
    driver.Press('h');
    EXPECT_EQ(driver.Text("回合"), "第一回合　敌方出手");

    // A new turn doesn't take the keys from a question that is open.
    driver.Press(escape);
    AwaitPlayer();
    driver.Press('q');
    EXPECT_FALSE(battle->selectSkill);
    driver.Press(escape);
    driver.Press('a');
    driver.Press(escape);
    ASSERT_TRUE(WaitFor([&] { return battle->battleEnd; }));
    EXPECT_FALSE(driver.Shows("AlertCanvas"));
    driver.Press(enter);
    EXPECT_EQ(results.size(), 1u);
}

TEST_F(OnScreen, ABlowShowsOnTheFoeAndItsBodyCanBeClicked)
{
    Begin(GameEventType::雪狼王_魔);
    GameEnemy& foe = Confront();
    EXPECT_TRUE(foe.animator->Owner().Search("魔气"));
    driver.Click(hero.GetAttackSkill()->Name());
    driver.PointAt(At(foe.currentPos, 0.45f));
    driver.Frames(2);
    EXPECT_EQ(battle->targetSquare, foe.currentPos);
    EXPECT_TRUE(driver.Shows("靶标"));
    driver.Click(At(foe.currentPos, 0.45f), 1);
    EXPECT_FALSE(battle->selectSkill);

    driver.Click(At(foe.currentPos, 0.45f));
    EXPECT_EQ(driver.Text("姓名"), "魔化·雪狼王");
    Picture("5-魔化");
    battle->SelectBattler(hero);

    driver.Press('q');
    driver.Click(At(foe.currentPos, 0.45f));
    ASSERT_TRUE(driver.WaitFor([&] { return driver.Find("DamageText"); }, 3));
    EXPECT_LT(foe.GetHpRate(), 1);
    driver.Frames(4);
    Picture("5-命中");
    driver.Wait(0.5f);
    const Object& strip = *driver.Find("血条层")->Children()[1];
    EXPECT_FLOAT_EQ(strip.Search("血量")->Get<PictureBox>().amount, foe.GetHpRate());
}

TEST_F(OnScreen, TheFoesPanelHidesNobodyAndARightClickClosesIt)
{
    Begin();
    for (const Vec2 corner : {Vec2{1100, 620}, {1100, 200}})
    {
        GridPos cell = Enemy().currentPos;
        for (int column = -30; column < 60; column++)
            for (int row = -60; row < 30; row++)
                if (battle->PosCanMoveOn({column, row}) &&
                    (At({column, row}) - corner).Length() < (At(cell) - corner).Length())
                    cell = {column, row};
        battle->Place(Enemy(), cell, Direction::Left);
        battle->SelectBattler(Enemy());
        driver.Frames(3);
        ASSERT_TRUE(driver.Shows("信息栏"));
        for (const float height : {0.f, 0.4f, 0.8f})
            EXPECT_FALSE(driver.Find("信息栏")->Get<Box>().UnderPoint(At(Enemy().currentPos, height)));
        driver.Click(At("信息栏"), 1);
        EXPECT_FALSE(driver.Shows("信息栏"));
    }
}

TEST_F(OnScreen, PointingAtSomebodysChestMeansThemNotWhoStandsBehind)
{
    GameActor& companion = Join(CharacterIndex::萧凌云, 10);
    Begin(GameEventType::强盗精英);
    constexpr float chest = 0.45f;
    const GridPos front = hero.currentPos;
    const GridPos behind =
        BattleField::GetPosInTilemap(Vec2(BattleField::GetPosWithTilemapLocation(front)) + Vec2{0, chest});
    ASSERT_NE(behind, front);
    battle->Place(companion, behind, Direction::Right);
    battle->SelectBattler(companion);
    driver.Click(At(front, chest));
    EXPECT_EQ(battle->selectBattler, &hero);

    battle->DeselectBattler();
    battle->Place(hero, {front.x, behind.y}, Direction::Right);
    battle->Place(Enemy(0), front, Direction::Left);
    battle->Place(Enemy(1), behind, Direction::Left);
    battle->Place(companion, {behind.x, front.y}, Direction::Right);
    battle->SelectBattler(hero);
    driver.Press('q');
    driver.PointAt(At(front, chest));
    driver.Frames(2);
    Picture("5-前后");
    EXPECT_EQ(battle->targetSquare, front);
}

TEST_F(OnScreen, ABodyMeansItsOwnerAndBesideItTheFreeCellBehind)
{
    GameActor& companion = Join(CharacterIndex::萧凌云, 10);
    Begin();
    battle->DeselectBattler();
    const GridPos behind = hero.currentPos + GridPos{1, 1};
    ASSERT_TRUE(battle->PosCanMoveOn(behind));
    for (GameActor* selected : {&companion, &hero})
        for (const float height : {0.15f, 0.4f, 0.85f})
        {
            battle->SelectBattler(*selected);
            driver.Click(At(hero.currentPos, height));
            AwaitPlayer();
            EXPECT_EQ(battle->selectBattler, &hero) << height;
            EXPECT_TRUE(battle->PosCanMoveOn(behind)) << height;
        }
    battle->SelectBattler(companion);
    driver.Click(At(behind) + Vec2{35, 0});
    AwaitPlayer();
    EXPECT_EQ(companion.currentPos, behind);
}

TEST_F(OnScreen, AFaceShowsThroughAGiantAndCanBeClicked)
{
    Begin(GameEventType::古魔降临);
    GameEnemy& giant = **std::ranges::max_element(battle->enemyList, {},
                                                  [](const auto& enemy) { return enemy->enemyData().grade; });
    battle->DeselectBattler();
    battle->Place(giant, hero.currentPos - GridPos{1, 1}, Direction::Left);
    driver.Wait(0.5f);
    EXPECT_EQ(giant.animator->SkeletonTransfrom().Get<Figure>().tint.a, 1);
    Picture("5-巨人");
    const auto nearestOf = [](const GameBattler& unit)
    {
        float depth = 0;
        unit.animator->SkeletonTransfrom().ForEach([&](Object& part)
                                                   { depth = std::min(depth, part.Depth()); });
        return depth;
    };
    EXPECT_LT(nearestOf(hero), nearestOf(giant));
    driver.Click(At(hero.currentPos, 0.85f));
    driver.Wait(0.5f);
    Picture("5-巨人-选中");
    EXPECT_EQ(battle->selectBattler, &hero);
    // A giant who stands before the acting companion turns transparent.
    EXPECT_LT(giant.animator->SkeletonTransfrom().Get<Figure>().tint.a, 0.5f);
    driver.Click(At(giant.currentPos, 0.7f));
    EXPECT_EQ(battle->selectBattler, &giant);
    driver.Wait(0.5f);
    EXPECT_EQ(giant.animator->SkeletonTransfrom().Get<Figure>().tint.a, 1);
}

TEST_F(OnScreen, WhoLeavesTheFaceOfWhoeverActsFreeStaysSolid)
{
    Begin(GameEventType::牛半山);
    GameEnemy& chief = **std::ranges::max_element(battle->enemyList, {},
                                                  [](const auto& enemy) { return enemy->enemyData().grade; });
    battle->DeselectBattler();
    battle->Place(chief, hero.currentPos - GridPos{1, 1}, Direction::Left);
    battle->SelectBattler(hero);
    driver.Wait(1);
    Picture("5-牛半山");
    EXPECT_EQ(chief.animator->SkeletonTransfrom().Get<Figure>().tint.a, 1);
}

TEST_F(OnScreen, NoBarHidesAnother)
{
    // The kings among the tortoises carry a stone, so their bars would lie on those of whoever is behind.
    for (const GameEventType crowd : {GameEventType::万年玄土龟, GameEventType::岳千山,
                                      GameEventType::古魔寒獗, GameEventType::龙宫虾兵群})
    {
        screen.Open(crowd);
        driver.Press('g');
        driver.Wait(1.5f);
        std::vector<std::array<Rect, 2>> strips;
        for (const auto& strip : driver.Find("血条层")->Children())
        {
            const auto area = [&](Object& part)
            {
                const Vec2 size = part.Get<Box>().Size() * strip->scale.x;
                const Vec2 middle = part.Get<Box>().SceneCentre();
                return Rect{middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
            };
            strips.push_back({area(*strip), area(*strip->Search("阵营"))});
        }
        ASSERT_EQ(strips.size(), battle->aliveBattlerList().size());
        for (std::size_t i = 0; i < strips.size(); i++)
            for (std::size_t j = 0; j < i; j++)
                for (const Rect& own : strips[i])
                    for (const Rect& other : strips[j])
                        EXPECT_TRUE(own.Overlap(other).Empty()) << NameOf(crowd) << ": " << i << ", " << j;
    }
}

TEST_F(OnScreen, AStrikeAlongALineIsAimedByClickingOnWhomItHits)
{
    Begin();
    GameEnemy& foe = Enemy();
    GridPos aside = hero.currentPos;
    for (const GridPos step : {GridPos{2, -1}, GridPos{2, 1}, GridPos{-2, -1}, GridPos{-2, 1}})
        if (battle->PosCanMoveOn(hero.currentPos + step))
            aside = hero.currentPos + step;
    battle->Place(foe, aside, Direction::Left);
    hero.SetRp(hero.GetMaxRp());
    driver.Press('w');
    ASSERT_EQ(std::ranges::count(battle->castingSquareList, aside), 0);
    driver.Click(At(aside));
    AwaitPlayer();
    EXPECT_LT(foe.GetHpRate(), 1);
}

TEST_F(OnScreen, ALeapDoesntGoBehindSomebodyOutOfItsReach)
{
    GameActor& spearman = Join(CharacterIndex::杨成, 10);
    Begin();
    battle->DeselectBattler();
    const GridPos start = spearman.currentPos, behind = start + GridPos{2, 0};
    battle->Place(Enemy(), start + GridPos{1, -1}, Direction::Left);
    battle->SelectBattler(spearman);
    spearman.SetRp(spearman.GetMaxRp());
    driver.Press('w');
    ASSERT_EQ(std::ranges::count(battle->castingSquareList, behind), 1);
    driver.Click(At(Enemy().currentPos, 0.45f));
    AwaitPlayer();
    EXPECT_EQ(spearman.currentPos, start);
    driver.Click(At(behind) + Vec2{35, 0});
    AwaitPlayer();
    EXPECT_EQ(spearman.currentPos, behind);
}

TEST_F(OnScreen, ALeapFindsTheCellThatABroadBeastHides)
{
    GameActor& spearman = Join(CharacterIndex::杨成, 10);
    Begin(GameEventType::玄武);
    battle->DeselectBattler();
    const GridPos start = spearman.currentPos, behind = start + GridPos{2, 0};
    const GridPos before = start + GridPos{1, -1};
    battle->Place(Enemy(), before, Direction::Left);
    battle->SelectBattler(spearman);
    spearman.SetRp(spearman.GetMaxRp());
    driver.Press('w');
    ASSERT_EQ(std::ranges::count(battle->castingSquareList, behind), 1);
    const Vec2 head = BattlerFigure::Of(Enemy()).Face().Centre();
    for (const Vec2 beast : {At(before), Camera::Main()->ToWindow(head)})
    {
        driver.Click(beast);
        AwaitPlayer();
        EXPECT_EQ(spearman.currentPos, start);
    }
    driver.Wait(0.3f);
    Picture("5-玄武");
    driver.Click(At(behind));
    AwaitPlayer();
    EXPECT_EQ(spearman.currentPos, behind);
}

TEST_F(OnScreen, AsTheTurnPassesOneBarTakesTheOthersPlace)
{
    Begin();
    driver.Press('d');
    EXPECT_TRUE(driver.WaitFor(
        [this]
        {
            const bool isFoesTurn = driver.Shows("信息栏");
            EXPECT_TRUE(isFoesTurn || driver.Shows("操作栏"));
            return isFoesTurn;
        }));
}

TEST_F(OnScreen, ADoublePressEndsOnlyOnesOwnAction)
{
    const GameActor& second = Join(CharacterIndex::萧凌云, 10);
    const GameActor& third = Join(CharacterIndex::杨成, 10);
    Begin();
    driver.Click("结束行动");
    AwaitPlayer();
    driver.ClickAgain();
    AwaitPlayer();
    EXPECT_EQ(battle->selectBattler, &second);
    driver.Wait(0.5f);
    for (int press = 0; press < 2; press++)
    {
        driver.Press('d');
        AwaitPlayer();
    }
    EXPECT_EQ(battle->selectBattler, &third);
}

TEST_F(OnScreen, AnImpatientPressDuringAStrikeDoesntEndTheNextAction)
{
    const GameActor& second = Join(CharacterIndex::萧凌云, 10);
    Begin(GameEventType::雪狼王_魔);
    const GameEnemy& foe = Confront();
    driver.Press('q');
    driver.Click(At(foe.currentPos));
    ASSERT_TRUE(driver.WaitFor([&] { return foe.GetHpRate() < 1; }, 3));
    for (int press = 0; press < 2; press++)
    {
        driver.Press('d');
        ASSERT_TRUE(driver.WaitFor([&] { return battle->TakesCommands(); }));
    }
    EXPECT_EQ(battle->selectBattler, &second);
    EXPECT_EQ(second.actionState, ActionState::WaitForCmd);
}

TEST_F(OnScreen, AnOrderOnTheWayIsCarriedOutOnArrival)
{
    Begin();
    driver.Click(At(battle->moveSquareList.back()));
    ASSERT_EQ(hero.actionState, ActionState::Moving);
    driver.Press('d');
    driver.Click(At(driver.Find("操作栏")->Search("技能栏")->Children().front().get())); // the newest counts
    EXPECT_FALSE(battle->selectSkill);
    EXPECT_TRUE(SkillInfoView::GetInstanceActive());
    AwaitPlayer();
    driver.Frames(2);
    EXPECT_EQ(battle->selectSkill, hero.GetAttackSkill());
    EXPECT_FALSE(SkillInfoView::GetInstanceActive()) << "it would hide the cells to aim at";
}

TEST_F(OnScreen, ARightClickTakesAnOrderBack)
{
    Begin();
    for (const Vec2 place : {At("结束行动"), Vec2{640, 200}})
    {
        battle->MakeSelectActorMove(battle->moveSquareList.back());
        ASSERT_EQ(hero.actionState, ActionState::Moving);
        driver.Press('d');
        driver.Click(place, 1);
        AwaitPlayer();
        driver.Frames(2);
        EXPECT_EQ(hero.actionState, ActionState::WaitForCmd);
        EXPECT_EQ(battle->round, 1);
        driver.Click(Vec2{640, 200}, 1); // back to where the walk began
    }
}

TEST_F(OnScreen, AFingerHasAButtonToStepBack)
{
    Application::PretendMobile(true);
    Begin();
    const GridPos start = hero.currentPos;
    driver.Click(At(battle->moveSquareList.back()));
    AwaitPlayer();
    EXPECT_NE(hero.currentPos, start);
    driver.Frames(2);
    EXPECT_TRUE(hero.animator->Owner().Search("残影")->Active()) << "it may still be taken back";
    EXPECT_TRUE(driver.Text("指引").starts_with("脚下未定"));
    Picture("9-未定");
    driver.Click(hero.GetAttackSkill()->Name());
    EXPECT_TRUE(battle->selectSkill);
    EXPECT_FALSE(SkillInfoView::GetInstanceActive());
    Picture("9-触屏");
    driver.Click("撤回");
    EXPECT_FALSE(battle->selectSkill);
    driver.Click("撤回");
    EXPECT_EQ(hero.currentPos, start);
    driver.Frames(2);
    EXPECT_FALSE(hero.animator->Owner().Search("残影")->Active());
    Application::PretendMobile(false);
}

TEST_F(OnScreen, ADarkSkillSaysWhy)
{
    Begin();
    const GameSkillPtr art = hero.GetSkillList().at(1);
    const auto reason = [&](int cooldown, int mp)
    {
        art->currentCD = cooldown;
        hero.SetMp(mp);
        driver.Frames(2);
        return driver.Find(art->Name())->Search("冷却字")->Get<Label>().Plain();
    };
    EXPECT_EQ(reason(0, 0), "灵力不足");
    EXPECT_EQ(reason(2, 1), "2");
    driver.Press('w');
    EXPECT_FALSE(battle->selectSkill);
    EXPECT_EQ(reason(0, hero.GetMaxMp()), "");
    driver.Press('w');
    EXPECT_EQ(battle->selectSkill, art);
}

TEST_F(OnScreen, MedicineIsDraggedFromTheBagAndTakenByItsKey)
{
    GameParty::ItemList().clear();
    GameParty::GainItem(ItemIndex::止血草, 1);
    GameParty::GainItem(ItemIndex::龙纹剑, 1);
    Begin();
    hero.SetHp(1);
    driver.Press('f');
    driver.Frames(2);
    const auto inBag = [&](std::size_t place)
    {
        return At(&Scenes::Root().FindBelow<ItemCollectionView>()->CellAt(place)->Owner());
    };
    Drag(inBag(1), At("快捷1"));
    EXPECT_EQ(Toast(), "该物品无法使用，无法拖动到快捷栏！");
    Drag(inBag(0), At("快捷1"));
    driver.Click(inBag(0));
    Picture("7-背包");
    ASSERT_TRUE(driver.Shows("战斗背包"));
    driver.Press('f');
    EXPECT_FALSE(driver.Shows("战斗背包"));
    driver.Press('f');
    driver.Frames(2);
    driver.Click(inBag(0));
    driver.Click("确定");
    ASSERT_TRUE(battle->selectItem);
    driver.Click(At(hero.currentPos), 1);
    constexpr int right = 275;
    for (const int key : {int{'f'}, right, enter, enter})
        driver.Press(key);
    ASSERT_TRUE(battle->selectItem) << "the keys begin with the first thing, and the second press uses it";
    driver.Click(At(hero.currentPos), 1);
    driver.Press('f');
    driver.Frames(2);
    for (int i = 0; i < 2; i++)
        driver.Click(inBag(0));
    ASSERT_TRUE(battle->selectItem) << "so does a double click";
    driver.Click(At(hero.currentPos), 1);

    Seize(At("快捷1"), At("快捷3"), 1); // a slot has no list to scroll
    LetGo();
    driver.Press('1');
    EXPECT_FALSE(battle->selectItem);
    driver.Press('3');
    driver.Click(At(hero.currentPos));
    ASSERT_TRUE(WaitFor([&] { return hero.acted; }));
    EXPECT_GT(hero.GetHp(), 1);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::止血草), 0);
}

TEST_F(OnScreen, AQuickSlotHearsTheClickThatComesWithTheArrival)
{
    GameParty::GainItem(ItemIndex::止血草, 1);
    GameParty::SetQuickItem(ItemIndex::止血草, 0);
    Begin();
    driver.Click(At(battle->moveSquareList.back()));
    driver.PointAt("快捷1");
    ASSERT_TRUE(driver.WaitFor([&] { return battle->TakesCommands(); }));
    driver.ClickAgain();
    EXPECT_TRUE(battle->selectItem);
    driver.Frames(2);
    EXPECT_FALSE(driver.Shows("ItemInfoCanvas")) << "it would cover the cells";
}

TEST_F(OnScreen, StatesShowOnTheUnitWhileTheyLastAndTellWhatTheyDo)
{
    Begin();
    Object& body = hero.animator->Owner();
    for (const StateIndex index : Members<StateIndex>())
    {
        const StateObject& kind = *StateConfig::getStateData(index);
        if (kind.overlayObjectTemplate.empty())
        {
            EXPECT_EQ(kind.shieldType, ShieldType::Null) << NameOf(index);
            continue;
        }
        hero.AddState(index);
        hero.AddState(index);
        EXPECT_TRUE(body.Search(kind.overlayObjectTemplate)) << NameOf(index);
        hero.removeState(index);
        driver.Frames(1);
        EXPECT_FALSE(body.Search(kind.overlayObjectTemplate)) << NameOf(index);
    }

    hero.AddState(StateIndex::中毒, 2);
    driver.Frames(2);
    EXPECT_EQ(driver.Text("血条层/BloodStrip/状态/状态Icon/层数"), "2");
    driver.PointAt("操作栏/状态/状态Icon");
    driver.Frames(2);
    EXPECT_EQ(driver.Text("底行/层数") + driver.Text("底行/剩余"), "叠加2层持续3回合");
    // The seals over a head tell it, too, but not while a skill is being aimed.
    driver.PointAt("血条层/BloodStrip/状态/状态Icon");
    driver.Frames(2);
    EXPECT_TRUE(driver.Shows("底行"));
    driver.Press('q');
    driver.Frames(2);
    EXPECT_FALSE(driver.Shows("底行"));
    driver.Click(Vec2{640, 300}, 1);
    hero.removeState(StateIndex::中毒);
    driver.Frames(2);
    EXPECT_FALSE(driver.Shows("底行"));
}

TEST_F(OnScreen, TheSealsOverAFoeAndTheirTooltipFollowTheRounds)
{
    Begin();
    GameEnemy& foe = Enemy();
    foe.AddState(StateIndex::中毒, 2);
    foe.UpdateStateRoundBeginOrEnd(true);
    foe.AddState(StateIndex::中毒, 3);
    driver.Frames(1);
    driver.PointAt("血条层/BloodStrip/状态/状态Icon");
    driver.Frames(2);
    std::string told;
    for (int round = 0; round < 3; round++)
    {
        told += driver.Text("血条层/BloodStrip/状态/状态Icon/层数") + "：" + driver.Text("底行/层数") +
                driver.Text("底行/剩余") + "\n";
        foe.UpdateStateRoundBeginOrEnd(true);
        driver.Frames(2);
    }
    EXPECT_EQ(told, "5：叠加5层持续3回合\n5：叠加5层持续2回合\n3：叠加3层持续1回合\n");
    EXPECT_FALSE(driver.Shows("底行"));
}

TEST_F(OnScreen, NoBarOrSealHidesAFaceInAPackedCrowd)
{
    screen.Open({GameEventType::岳千山, 0}, "盟主台");
    driver.Press('g');
    for (const auto& enemy : battle->enemyList)
        for (const StateIndex state : {StateIndex::中毒, StateIndex::灼烧})
            enemy->AddState(state, 20);
    driver.Wait(1.5f);
    for (const auto& enemy : battle->enemyList)
    {
        const Rect face = BattlerFigure::Of(*enemy).Face();
        const Vec2 mouth = Camera::Main()->ToWindow({face.Centre().x, face.y + face.height * 0.35f});
        for (const auto& strip : driver.Find("血条层")->Children())
        {
            EXPECT_FALSE(strip->Get<Box>().UnderPoint(mouth)) << enemy->Name();
            for (const auto& seal : strip->Search("状态")->Children())
                EXPECT_FALSE(seal->Get<Box>().UnderPoint(mouth)) << enemy->Name();
        }
    }
}

TEST_F(OnScreen, NothingLiesOverTheFieldHoweverManySealsSomebodyHas)
{
    const auto expectClear = [&](const char* when)
    {
        const BattleGrid& grid = *battle->battleGrid;
        const Rect window{0, 0, 1280, 720};
        for (int x = grid.tiles.left; x < grid.tiles.left + grid.tiles.width; x++)
            for (int y = grid.tiles.bottom; y < grid.tiles.bottom + grid.tiles.height; y++)
                for (const float height : {-0.2f, 0.f, 0.95f})
                    if (const Vec2 point = At({x, y}, height);
                        grid.Passable({x, y}) && point.x > 0 && point.x < 1280)
                    {
                        ASSERT_TRUE(window.Contains(point)) << grid.name << when;
                        // A seal over a head may lie there, as it passes clicks on to the field.
                        const PointerTarget* there = Pointer::At(point);
                        ASSERT_TRUE(there && there->Owner().FindAbove<FieldPointer>())
                            << there->Owner().name << grid.name << when;
                        for (const char* words : {"指引", "回合"})
                            ASSERT_FALSE(driver.Shows(words) &&
                                         driver.Find(words)->Get<Box>().UnderPoint(point))
                                << words << grid.name;
                    }
    };
    for (const auto who : {CharacterIndex::萧凌云, CharacterIndex::顾梦瑶, CharacterIndex::凛月,
                           CharacterIndex::牛半山, CharacterIndex::杨成, CharacterIndex::洛羽})
        Join(who, 10);
    // The nearest and the farthest rows, the widest ground and the smallest.
    for (const char* ground : {"通用/9-三口", "最终决战", "蜘蛛洞", "小场景/1-村口"})
    {
        screen.Open({GameEventType::郊狼精英, 0}, ground);
        driver.Frames(2);
        expectClear(" before");
        driver.Press('g');
        for (const StateIndex index : Members<StateIndex>())
            if (hero.stateList.size() < 24)
                hero.AddState(index);
        driver.Wait(1.5f);
        expectClear(" in battle");
    }
}

TEST_F(OnScreen, TheViewClosesInAtTheStartAndKeepsEverybodyInSight)
{
    Begin(GameEventType::雪狼王);
    const Camera& camera = *Camera::Main();
    EXPECT_LT(camera.halfHeight, battle->battleGrid->startSize - 0.1f);
    for (const GameBattler* unit : battle->aliveBattlerList())
        EXPECT_TRUE(camera.Seen().Contains(unit->animator->GetPosition())) << unit->Name();
}

TEST_F(OnScreen, TheViewZoomsAndPansWithinTheMap)
{
    Join(CharacterIndex::萧凌云, 10);
    Begin();
    const Camera& camera = *Camera::Main();
    const Rect map = battle->battleGrid->mapBounds;
    driver.PointAt(Vec2{640, 200});
    for (const float wheel : {1.f, -1.f})
    {
        for (int i = 0; i < 30; i++)
            driver.Wheel(wheel);
        EXPECT_EQ(camera.halfHeight > 3, wheel > 0);
        EXPECT_NEAR(camera.Seen().Overlap(map).height, camera.Seen().height, 0.001f);
        EXPECT_NEAR(camera.Seen().Overlap(map).width, camera.Seen().width, 0.001f);
    }
    // Once the battle has begun, a drag on a companion moves the ground.
    const GridPos cell = hero.currentPos;
    const Vec2 before = At(cell);
    Drag(before, before - Vec2{40, 0});
    EXPECT_LT(At(cell).x, before.x - 20);
    EXPECT_EQ(battle->GetBattler(cell), &hero);
    EXPECT_EQ(battle->selectBattler, &hero);

    // If the player has moved the view up to the sky, selecting the next companion brings it back, also in a
    // near view.
    const TileMap& tiles = battle->battleGrid->tiles;
    const auto headOfTheLastRow = [&]
    {
        float highest = 720;
        for (int x = tiles.left; x < tiles.left + tiles.width; x++)
            for (int y = tiles.bottom; y < tiles.bottom + tiles.height; y++)
                if (battle->battleGrid->Passable({x, y}))
                    highest = std::min(highest, At({x, y}, 1.1f).y);
        return highest;
    };
    constexpr float justUnderTheTopLine = 90;
    Drag({640, 200}, {640, 560});
    EXPECT_GT(headOfTheLastRow(), justUnderTheTopLine);
    driver.Press(tab);
    driver.Wait(1.5f);
    EXPECT_LE(headOfTheLastRow(), justUnderTheTopLine);
}

TEST_F(OnScreen, TheResultTellsWhatEachDidAndOnlyAShortClickClosesIt)
{
    hero.level = 2;
    Begin();
    hero.combatStatistics.damage = 50;
    hero.combatStatistics.hurt = 300;
    for (const auto& enemy : battle->enemyList)
        enemy->SetHp(0);
    battle->extraRewards.exp = 1'000'000;
    driver.PointAt(At(hero.currentPos));
    driver.Press('d');
    Input::FeedButton(0, true);
    ASSERT_TRUE(driver.WaitFor([&] { return driver.Shows("捷报"); }));
    LetGo();
    driver.ClickAgain();
    EXPECT_TRUE(results.empty()) << "that was meant for the field";
    EXPECT_EQ(Filled("伤害"), 0.5f);
    EXPECT_EQ(Filled("承伤"), 1);
    EXPECT_EQ(driver.Text("等级"), "Lv.10(+8)");
    EXPECT_EQ(hero.level, 10);

    Input::FeedButton(0, true);
    driver.Wait(1.3f);
    LetGo();
    EXPECT_TRUE(results.empty());
    Input::FeedButton(0, true);
    LetGo(); // within the same frame
    EXPECT_EQ(results.size(), 1u);
}

TEST_F(OnScreen, ATurnsBannerHidesNobody)
{
    Open(GameEventType::雪狼王);
    driver.Press('g');
    ASSERT_TRUE(driver.WaitFor([&] { return driver.Shows("回合横幅"); }));
    driver.Wait(0.7f); // until the view has closed in
    ASSERT_TRUE(driver.Shows("回合横幅"));
    const BattleGrid& ground = *battle->battleGrid;
    for (int x = ground.tiles.left; x < ground.tiles.left + ground.tiles.width; x++)
        for (int y = ground.tiles.bottom; y < ground.tiles.bottom + ground.tiles.height; y++)
            for (const float height : {0.f, 0.5f, 1.f})
                if (ground.Passable({x, y}))
                    EXPECT_FALSE(driver.Find("回合横幅")->Get<Box>().UnderPoint(At({x, y}, height)))
                        << "on " << x << ", " << y;
}

TEST_F(OnScreen, TheNextCastLeavesTheNameOfTheLastToBeRead)
{
    Begin();
    const auto& names = driver.Find("招名层")->Children();
    const GameSkill &first = *hero.GetSkillList().at(1), &second = *hero.GetSkillList().at(2);
    battle->castBegan.Call(hero, first);
    driver.Wait(0.3f);
    battle->castBegan.Call(Enemy(), second);
    driver.Wait(0.3f);
    ASSERT_EQ(names.size(), 2u);
    EXPECT_EQ(names[0]->Get<Label>().Plain(), first.Name());
    EXPECT_EQ(names[1]->Get<Label>().Plain(), second.Name());
    driver.Wait(1);
    EXPECT_TRUE(names.empty());
}

TEST_F(OnScreen, TheFieldStaysUntilADefeatHasBeenRead)
{
    Begin();
    hero.SetHp(0);
    driver.Press('d');
    ASSERT_TRUE(driver.WaitFor([&] { return driver.Text("回合横幅字") == "败下阵来"; }));
    driver.Wait(0.7f);
    Picture("败阵");
    EXPECT_TRUE(driver.Shows("回合横幅"));
    EXPECT_TRUE(results.empty());
    EXPECT_TRUE(driver.WaitFor([&] { return !results.empty(); }));
    EXPECT_EQ(results, std::vector{EventTriggerResult::BattleFail});
}

TEST_F(OnScreen, AFullFieldCanBeRead)
{
    for (const auto who : {CharacterIndex::萧凌云, CharacterIndex::顾梦瑶, CharacterIndex::牛半山})
        Join(who, 10);
    GameParty::GainItem(ItemIndex::止血草, 6);
    GameParty::SetQuickItem(ItemIndex::止血草, 0);
    Begin(GameEventType::雪狼王);
    driver.Wait(15); // for the notices of who has joined
    const auto units = battle->aliveBattlerList();
    using enum StateIndex;
    const std::array states{牛半山护盾, 中毒, 眩晕, 冰冻, 灼烧, 麻痹, 寒霜护盾, 嘲讽, 潮湿};
    for (std::size_t i = 0; i < std::min(units.size(), states.size()); i++)
        units[i]->AddState(states[i], 20);
    driver.PointAt(hero.GetSkillList().at(1)->Name());
    driver.Wait(0.5f);
    Picture("4-状态");

    GameEnemy& foe = Confront();
    driver.Press('w');
    driver.PointAt(At(foe.currentPos));
    driver.Frames(2);
    foe.ShowDamage(412, true);
    Enemy(1).ShowDamage(186, false);
    hero.ShowRecoverHp(48);
    driver.Wait(0.35f);
    Picture("5-出招");

    driver.Click(At(foe.currentPos), 1);
    driver.Click(At(foe.currentPos, 0.55f)); // somebody stands before its feet
    driver.Wait(1);
    Picture("6-敌人");
    EXPECT_FALSE(driver.Shows("操作栏"));
    EXPECT_EQ(driver.Text("姓名"), foe.Name());
    EXPECT_EQ(driver.Find("敌人/影人")->Get<Figure>().Name(), foe.templateData->look);
    EXPECT_EQ(driver.Text("生命/数值"), std::to_string(foe.GetHp()) + "/" + std::to_string(foe.GetMaxHp()));

    for (const auto& enemy : battle->enemyList)
        enemy->SetHp(40);
    driver.Press('a');
    ASSERT_TRUE(WaitFor([&] { return battle->battleEnd; }));
    driver.Wait(1.5f);
    Picture("8-结算");
    EXPECT_TRUE(driver.Shows("捷报"));
}

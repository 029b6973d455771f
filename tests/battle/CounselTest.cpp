#include "battle/Counsel.h"
#include "battle/BattleCrtl.h"
#include "battle/BattleManager.h"
#include "battle/Fighting.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/StarDiskIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "dungeon/SecretPlaceData.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"

#include <ranges>

using enum CharacterIndex;

namespace
{

class Beaten : public Fighting
{
protected:
    // Three of level 20 have clearly lost to wolves whom they should beat, though they drank all that does
    // them good, and have nothing better at hand.
    Beaten()
    {
        SystemConfig::SetEmbattlePrepare(true);
        for (const CharacterIndex who : {zud, 顾梦瑶, 杨成})
            Join(who, 20).breachCount = 2;
    }

    // Into the party, but not into the line-up.
    void Wait(CharacterIndex who, int level)
    {
        Join(who, level);
        std::ranges::replace(GameParty::EmbattleIndexList(), who, Null);
    }
    static void LeaveNoPlaceFree() { GameParty::StarPartyDic()[StarDiskIndex::出战人数Ⅰ] = 0; }

    std::string Advice()
    {
        defeat.fighters = GameParty::GetEmbattleActorList();
        defeat.fighters.resize(std::min(defeat.fighters.size(), defeat.places));
        return Counsel::After(defeat);
    }
    void ExpectAdvice(std::string_view words)
    {
        EXPECT_NE(Advice().find(words), std::string::npos) << Advice();
    }

    Counsel::Defeat defeat{
        .foes = std::vector(3, EnemyIndex::郊狼), .places = 20, .behind = 0.8f, .dosesBrought = 6};
};

TEST_F(Beaten, TheStrongTryAnotherPlanAndTheWeakTrain)
{
    ExpectAdvice("换个打法");
    defeat.plan = "守住滩口";
    ExpectAdvice("守住滩口");
    // The plan is told only to parties that could have won with it.
    defeat.foes.assign(5, EnemyIndex::郊狼);
    defeat.behind = 0.35f;
    ExpectAdvice("先四处历练");
    defeat.behind = 0.3f;
    ExpectAdvice("守住滩口");
    defeat.plan.clear();
    ExpectAdvice("看准地形");
}

TEST_F(Beaten, WhoeverWasCrushedHearsSoFirst)
{
    defeat.foes.assign(5, EnemyIndex::郊狼);
    const auto expectAfterwards = [this](const std::string& words)
    {
        EXPECT_EQ(Advice(), "眼下还不是对手。" + words + "，再去历练");
    };
    // They have to break through, so they would gain no experience.
    for (GameActor* fighter : GameParty::GameBattlers())
        fighter->breachCount = 1;
    expectAfterwards("多半人功力已到关口，先突破");
    const auto stars = GameParty::StarPartyDic();
    LeaveNoPlaceFree();
    GameParty::StartPoint() = 12;
    expectAfterwards("还有12颗星石没用上，先到星图里点亮");
    GameParty::StarPartyDic() = stars;
    GameParty::GainItem(ItemIndex::龙纹剑, 1);
    expectAfterwards("包里有更好的装备闲着，先给弈长风换上龙纹剑");
    Wait(戒空, 10);
    expectAfterwards("阵上还有空位，布阵时叫上戒空");
    // That counsel isn't for a party that was badly hurt when the battle began.
    defeat.lifeBrought = 0.1f;
    ExpectAdvice("带着伤");
    defeat.lifeBrought = 1;
    defeat.behind = 0.5f;
    EXPECT_EQ(Advice(), "阵上还有空位，布阵时叫上戒空");
}

TEST_F(Beaten, AGapSavesEvenTheCrushed)
{
    defeat.foes.assign(20, EnemyIndex::郊狼);
    defeat.plan = "守住桥头";
    ExpectAdvice("眼下还不是对手");
    defeat.roundsAlone = 0.5f;
    ExpectAdvice("守住桥头");
    // Nobody can hold out alone for 10 rounds, so the plan isn't advised even after a narrow defeat.
    defeat.roundsAlone = 10;
    defeat.behind = 0.1f;
    ExpectAdvice("眼下还不是对手");
}

TEST_F(Beaten, WhoeverWouldMakeADifferenceIsCalledToTheField)
{
    for (GameActor* fighter : GameParty::GameBattlers())
        fighter->level = 50;
    Wait(凛月, 1);
    ExpectAdvice("换个打法");
    Wait(洛羽, 70);
    ExpectAdvice("叫上洛羽");
    LeaveNoPlaceFree();
    ExpectAdvice("洛羽比");
    GameParty::StartPoint() = 3;
    ExpectAdvice("「出战人数」");
    GameParty::StartPoint() = 0;
    // Some grounds are for the hero alone.
    defeat.places = 1;
    ExpectAdvice("换个打法");
}

TEST_F(Beaten, FireIsForThoseWhomBladesDontFell)
{
    const auto call = [this](CharacterIndex who)
    {
        Join(who, 60);
    };
    defeat.foes.assign(8, EnemyIndex::魔族勇士统领);
    defeat.behind = 0.5f;
    call(夏菡柳);
    call(苏七七);
    // Nobody has met him yet.
    ExpectAdvice("历练");
    Story::Set(VariableIndex::进入抚远镇, 3);
    GameParty::ExploredCity().push_back(CityIndex::抚远镇);
    ExpectAdvice("带上礼物，去抚远镇请牛半山");
    CharacterConfig::GetGameCharacter(牛半山)->WinOver();
    ExpectAdvice("刀不如火。去抚远镇请牛半山");
    const auto stars = GameParty::StarPartyDic();
    const std::vector<CharacterIndex> lineUp = GameParty::EmbattleIndexList();
    LeaveNoPlaceFree();
    ExpectAdvice("去抚远镇请牛半山，叫夏菡柳、苏七七也上阵或助战");
    GameParty::StarPartyDic() = stars;
    GameParty::EmbattleIndexList() = lineUp;
    Wait(牛半山, 3);
    ExpectAdvice("叫牛半山也上阵或助战");
    defeat.helpers = {nullptr, GameParty::GameBattlers().back()};
    ExpectAdvice("历练");
    // Only 万年玄土龟 burns for long enough that medicine pays.
    defeat.behind = 0.75f;
    defeat.dosesBrought = 100;
    GameParty::GainItem(ItemIndex::续命丹, 100);
    ExpectAdvice("眼下还不是对手");
    defeat.foes = {EnemyIndex::万年玄土龟};
    ExpectAdvice("没怎么动");
    GameParty::partyData->level = 7; // where burns do only half their damage
    ExpectAdvice("眼下还不是对手");
    GameParty::partyData->level = 0;
    defeat.helpers.clear();
    ExpectAdvice("眼下还不是对手");
    defeat.foes.assign(3, EnemyIndex::郊狼);
    defeat.helpers.clear();
    ExpectAdvice("换个打法");
}

TEST_F(Beaten, MedicineIsForThoseWhoHardlyTookAny)
{
    struct
    {
        int brought, left;
        bool isAuto;
        std::string_view words;
    } const cases[]{{0, 0, false, "伤药没带够"}, {4, 0, false, "伤药没带够"}, {6, 0, false, "换个打法"},
                    {9, 9, false, "没怎么动"},   {9, 7, false, "换个打法"},   {0, 0, true, "亲自来打"},
                    {9, 9, true, "自己动手"}};
    // None of these heals them, or enough to count.
    for (const ItemIndex other : {ItemIndex::凝神丹, ItemIndex::御毒丹})
        GameParty::GainItem(other, 20);
    defeat.behind = 0.5f;
    GameParty::RefreshAllShopItems();
    GameParty::ExploredCity().push_back(CityIndex::抚远镇);
    GameParty::GainGold(1000);
    for (const auto& [brought, left, isAuto, words] : cases)
    {
        SCOPED_TRACE(brought);
        GameParty::LoseItem(ItemIndex::金疮药, GameParty::GetCountOfItem(ItemIndex::金疮药));
        GameParty::GainItem(ItemIndex::金疮药, left);
        defeat.dosesBrought = brought;
        BattleCrtl::AutoBattle() = isAuto;
        ExpectAdvice(words);
    }
    BattleCrtl::AutoBattle() = false;
    // Nobody buys it in vain: neither who can't pay for enough, nor who was crushed.
    GameParty::LoseItem(ItemIndex::金疮药, GameParty::GetCountOfItem(ItemIndex::金疮药));
    defeat.dosesBrought = 0;
    GameParty::GainGold(200 - GameParty::Gold());
    ExpectAdvice("换个打法");
    GameParty::GainGold(1000);
    ExpectAdvice("伤药没带够");
    defeat.behind = 0.8f;
    ExpectAdvice("换个打法");
    defeat.behind = 0.5f;
    for (GameActor* fighter : GameParty::GameBattlers())
        fighter->level = 9;
    ExpectAdvice("历练");
}

TEST_F(Beaten, PrestigeBuysExperienceWhereAHallIsKnown)
{
    defeat.foes.assign(20, EnemyIndex::郊狼);
    GameParty::RefreshAllPrestigeItems();
    GameParty::GainPrestige(395);
    for (GameActor* fighter : GameParty::GameBattlers())
        fighter->level = 3;
    ExpectAdvice("先四处历练");
    GameParty::ExploredCity().push_back(CityIndex::抚远镇);
    ExpectAdvice("到声望阁换经验丹");
    // Who has to break through first needs none.
    hero.breachCount = 0;
    hero.level = 10;
    ExpectAdvice("到声望阁换经验丹");
    hero.breachCount = 2;
    for (GameActor* fighter : GameParty::GameBattlers())
        fighter->level = 20;
    ExpectAdvice("先四处历练");
}

TEST_F(Beaten, ABetterPieceInTheBagIsPutOn)
{
    GameParty::GainItem(ItemIndex::龙纹剑, 1);
    ExpectAdvice("弈长风换上龙纹剑");
}

TEST_F(Beaten, NothingButTrainingHelpsThoseWhoCannotScratchTheirFoes)
{
    for (GameActor* fighter : GameParty::GameBattlers())
        fighter->level = 1;
    Wait(凛月, 1);
    defeat.foes = {EnemyIndex::万年玄土龟};
    ExpectAdvice("先四处历练");
    LeaveNoPlaceFree();
    ExpectAdvice("先四处历练");
}

// Where there is neither a chemist nor anybody to call on.
TEST_F(Beaten, NobodyIsSentOutOfARift)
{
    struct
    {
        SecretPlaceIndex place;
        std::string_view poisoned, wounded, weak, strong;
    } const cases[]{{SecretPlaceIndex::魔界裂缝1_1, "看准地形", "看准地形", "读取进入副本之前的存档",
                     "读取进入副本之前的存档"},
                    {SecretPlaceIndex::关外_树林1, "药铺有御毒丹", "带着伤", "历练", "便先去历练"}};
    const Counsel::Defeat close{.foes = defeat.foes, .places = 20, .behind = 0.3f, .dosesBrought = 6};
    GameParty::GainGold(360);
    for (const auto& [place, poisoned, wounded, weak, strong] : cases)
    {
        GameParty::SetSecretPlaceData(std::make_unique<SecretPlaceData>(place));
        defeat = close;
        defeat.poison = 0.2f;
        ExpectAdvice(poisoned);
        defeat.lifeBrought = 0.5f;
        ExpectAdvice(wounded);
        defeat = close;
        defeat.behind = 0.8f;
        ExpectAdvice(strong);
        defeat.foes.assign(20, EnemyIndex::郊狼);
        ExpectAdvice(weak);
    }
    GameParty::SetSecretPlaceData(nullptr);
}

TEST_F(Beaten, BoonsCountOnlyWhereOneCanGo)
{
    using enum SecretPlaceLotType;
    GameParty::SetSecretPlaceData(std::make_unique<SecretPlaceData>(SecretPlaceIndex::关外_树林1));
    defeat.behind = 0.3f;
    for (const auto& [between, words] : {std::pair{敌人, "还有几处增益没取"}, {精英敌人, "看准地形"}})
    {
        auto& lots = GameParty::GetSecretPlaceInfo()->lotDatas;
        lots = {};
        lots[{0, 0}] = {.type = 起点, .exploreState = 2};
        lots[{1, 0}] = {.type = between, .exploreState = 1};
        lots[{2, 0}] = lots[{3, 0}] = {.type = 增益};
        ExpectAdvice(words);
    }
    GameParty::SetSecretPlaceData(nullptr);
}

TEST_F(Beaten, StarsWoundsAndPoisonAreSeenTo)
{
    LeaveNoPlaceFree();
    defeat.poison = 0.2f;
    GameParty::GainGold(359 - GameParty::Gold());
    ExpectAdvice("换个打法");
    GameParty::GainGold(1);
    ExpectAdvice("药铺有御毒丹");
    GameParty::StartPoint() = 10;
    ExpectAdvice("10颗星石");
    defeat.lifeBrought = 0.5f;
    ExpectAdvice("带着伤");
}

TEST_F(Beaten, APlanIsToldOnlyOnTheGroundForWhichItWasMade)
{
    for (const auto& [foes, map, hasPlan] :
         {std::tuple{GameEventType::古魔寒獗, Story::BattleMap("九黎城"), true},
          {GameEventType::古魔寒獗, Story::BattleMap::Underfoot(), false},
          {GameEventType::冰魔_魔, Story::BattleMap("九黎城"), false}})
    {
        Enter(foes, map).Escape();
        EXPECT_EQ(!BattleManager::PlanOfGround().empty(), hasPlan) << NameOf(foes);
    }
}

} // namespace

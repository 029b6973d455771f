#include "dungeon/lots/UnknowLot.h"

#include "config/Amount.h"
#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/Sex.h"
#include "config/names/UnknowLotType.h"
#include "config/names/VariableIndex.h"
#include "content/EnemyData.h"
#include "content/EnemyGroup.h"
#include "dungeon/Treasure.h"
#include "dungeon/lots/Leader.h"
#include "foundation/CommonTools.h"
#include "foundation/ExpandMethod.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "model/GameActor.h"
#include "state/GameParty.h"
#include "state/StoryGains.h"
#include "story/Extras.h"

#include <array>

using namespace Story;
using stage::Random;

Script MoveToRewardsLot(SecretPlaceLot lot);

namespace
{

template <class T>
T ByLevel(SecretPlaceLot lot, const std::array<T, 5>& values)
{
    return values.at(static_cast<std::size_t>(lot.place.level - 1));
}

bool Chance(int outOfHundred)
{
    return Random::Int(100) < outOfHundred;
}

std::string Silver(int amount)
{
    return NumberText(amount) + GameConfig::goldUnit;
}

int& Progress(SecretPlaceLot lot)
{
    return lot.place.Info().rewardsProcess;
}

// A fifth of everybody's life, but never the last of it.
void HurtEverybody()
{
    for (GameActor* actor : GameParty::GameBattlers())
        actor->ChangeHp(-Round(0.2f * static_cast<float>(actor->GetMaxHp())), false);
}

// Puts the leader on the stage, and before them what the party has found. A later call shows what became of
// it, such as the opened chest.
Extras ComeUpon(const std::string& what, float size = 0.92f, const char* pose = nullptr)
{
    constexpr float ahead = 600;
    const Extras found{.figures = {what}, .size = size, .armed = false};
    Stand({Leader().index});
    found.Stand(ahead);
    if (pose)
        found.Act(pose);
    return found;
}

void PickUp(const std::string& thing)
{
    Stand({Leader().index});
    Hold(Leader().index, thing);
}

// Things by the wayside

Script MoveToPickUpMoneyLot(SecretPlaceLot lot)
{
    PickUp("钱袋");
    const Amount purse = ByLevel<Amount>(lot, {{{25, 50}, {50, 100}, {75, 150}, {100, 200}, {150, 250}}});
    co_await Say(Leader(), "在路上捡到遗落的钱袋，从里面找到了些许银两。");
    co_await SecretPlace::ShowRewards({.gold = purse.Draw()});
}

Script MoveToTreasureChest(SecretPlaceLot lot)
{
    ComeUpon("宝箱");
    co_await Say(Leader(), "前面发现一个宝箱！");
    if (co_await Choose("打开宝箱", "无视宝箱") != 0)
        co_return;
    ComeUpon("开箱");
    const int roll = Random::Int(100);
    if (roll < 50)
        co_await MoveToRewardsLot(lot);
    else if (roll < 70)
        co_await SecretPlace::ShowRewards(lot.place.GetRareRewards());
    else
    {
        co_await Narrate("打开宝箱后，竟然是个陷阱！所有角色损失20%的最大生命值。");
        HurtEverybody();
    }
}

Script MoveToHugeStone(SecretPlaceLot lot)
{
    const Extras stone = ComeUpon("路边石", 2.4f);
    co_await Say(Leader(), "前面有一块巨石挡住了去路，该怎么办？");
    if (co_await Choose("推开巨石", "绕道而行") != 0)
        co_return;
    stone.StepTo(1500, 1.6f);
    co_await Say(Leader(), "费力地推开了巨石，消耗了" + GameConfig::GetConspicuousText("1点体力") + "。");
    GameParty::GainStamina(-1);
    if (!Chance(75))
        co_return;
    co_await Say(Leader(), "从巨石下面找到了一些[魂石]。");
    co_await SecretPlace::ShowRewards(lot.place.GetSoulStoneRewards() +
                                      lot.place.GetSoulStoneFragmentRewards() +
                                      lot.place.GetSoulStoneFragmentRewards());
}

Script SearchCorpse(SecretPlace place)
{
    const int roll = Random::Int(100);
    if (roll >= 90)
    {
        co_await Say(Leader(), "找了半天，什么东西都没有……");
        co_return;
    }
    const bool isMan = Leader().actor()->sex() == Sex::male;
    co_await Say(Leader(), isMan ? "哈哈，找到了一些有用的东西！" : "嘿嘿，找到了好东西！");
    using enum SecretPlaceRewardType;
    co_await SecretPlace::ShowRewards(place.GetRewards(roll < 40 ? 金钱 : roll < 50 ? 礼物 : 装备));
}

// Each burial that brings nothing makes the next one luckier.
Script BuryCorpse(SecretPlace place)
{
    ComeUpon("新坟");
    const int merit = Get(VariableIndex::安葬尸体);
    if (!Chance(32 + merit))
    {
        Set(VariableIndex::安葬尸体, merit + 2);
        co_await Say(Leader(), "安葬了尸体，成功积攒了人品……");
        co_return;
    }
    co_await SayAndStay(Leader(), "安葬尸体的过程中，从尸体上掉落了一些物品。");
    Set(VariableIndex::安葬尸体, 0);
    co_await SecretPlace::ShowRewards(place.GetRareRewards());
}

Script MoveToCorpse(SecretPlaceLot lot)
{
    ComeUpon("男子", 0.92f, "lie");
    co_await Say(Leader(), "前面发现一具尸体，该怎么办？");
    const int chosen = co_await Choose("搜刮尸体", "安葬尸体", "视而不见");
    if (chosen == 0)
        co_await SearchCorpse(lot.place);
    else if (chosen == 1)
        co_await BuryCorpse(lot.place);
}

Script MoveToTreasureMap(SecretPlaceLot lot)
{
    PickUp("残图");
    co_await SayAndStay(Leader(),
                        "在地上捡到一张破旧的藏宝图，上面标记着藏宝的地点，是否将该藏宝地点记录下来？");
    if (co_await Choose("记下藏宝地点", "无视藏宝地点") != 0)
        co_return;
    if (AcceptTreasureTask(lot.place))
        co_await Say(Leader(), "获得藏宝图，记下了藏宝地点，追踪[藏宝任务]即可找到宝物。");
}

Script SmashBuddha(SecretPlaceLot lot)
{
    ComeUpon("碎佛像", 1.2f);
    Act(Leader().index, "attack");
    if (!Chance(50))
    {
        co_await Say(Leader(), "砸碎了佛像无事发生，并且奖励进度增加了50%！");
        Progress(lot) += 50;
    }
    else if (Progress(lot) < 120)
    {
        co_await Say(Leader(), "受到了佛像的诅咒，所有角色损失20%的最大生命值。");
        HurtEverybody();
    }
    else
    {
        co_await Say(Leader(), "受到了佛像的诅咒，奖励进度减少了20%！");
        Progress(lot) -= 20;
    }
}

Script MoveToBuddha(SecretPlaceLot lot)
{
    ComeUpon("佛像", 1.2f);
    co_await Say(Leader(), "前面发现一尊佛像，该怎么做？");
    const int chosen = co_await Choose("拜一拜", "砸碎它", "视而不见");
    if (chosen == 0)
    {
        co_await Say(Leader(), "受到了佛像的祝福，奖励进度增加了20%！");
        Progress(lot) += 20;
    }
    else if (chosen == 1)
        co_await SmashBuddha(lot);
}

// Luck, good and bad

Script MoveToSecretChest(SecretPlaceLot lot)
{
    ComeUpon("宝箱");
    co_await Say(Leader(), "运气爆棚！捡到了一个装满宝物的神秘宝箱，奖励进度增加了100%！");
    Progress(lot) += 100;
}

Script MoveToStruckByLightning(SecretPlaceLot)
{
    Stand({Leader().index});
    co_await Wait(0.4f);
    Flash("落雷/雷", {-PuppetStage::Mark(0), 100}, 1300);
    Act(Leader().index, "hurt");
    co_await Say(Leader(), "走在路上一不小心被雷劈了，所有角色损失20%的最大生命值！");
    HurtEverybody();
}

Script MoveToDogShit(SecretPlaceLot lot)
{
    const int loss = std::min(Progress(lot) - 100, 20);
    if (loss <= 0)
        co_return;
    Stand({Leader().index});
    PutDown("狗屎", -PuppetStage::Mark(0) + 90);
    co_await Say(Leader(), "一不小心踩到了狗屎！运气大大降低，导致奖励进度减少" + NumberText(loss) + "%！");
    Progress(lot) -= loss;
}

Script MoveToShootGame(SecretPlaceLot)
{
    co_await SayAndStay(Leader(), "进行射箭小游戏，即可获得奖励，是否进入小游戏环节？");
    if (co_await Choose("开始小游戏", "取消") == 0)
        GameParty::GotoScene(SceneIndex::ShootGameScene);
}

// People and beasts

Script RefuseRogue(int prestige)
{
    if (Random::Float() >= 0.5f)
    {
        GoOff(CharacterIndex::流氓);
        co_await Narrate("{流氓}骂骂咧咧地离开了……");
        co_return;
    }
    Say(CharacterIndex::流氓, "哼，不识好歹，我要去官府告你们！");
    co_await Say(Leader(), "被告到了官府，官府认定我全责，因此损失" + NumberText(prestige) + "声望。");
    GameParty::GainPrestige(-prestige);
}

Script BeatRogue(int prestige)
{
    Wear(CharacterIndex::流氓, "带伤");
    Act(CharacterIndex::流氓, "huddle");
    Narrate("众人将流氓围住狠狠地揍了一顿！");
    Say(CharacterIndex::流氓, "各位大侠，我错了！饶我一命吧！以后我再也不敢来找你们麻烦了！");
    co_await Say(Leader(), "哼，别让我再看到你，赶紧给我滚！");
    GoOff(CharacterIndex::流氓, 0.6f);
    co_await Narrate(
        "流氓吓得屁滚尿流地逃走了，短时间内他应该不敢再出现了，但由于殴打残疾人导致你的声望降低" +
        NumberText(prestige) + "点。");
    GameParty::GainPrestige(-prestige);
    Set(VariableIndex::殴打流氓, GameParty::Time());
}

Script MoveToPengCi(SecretPlaceLot lot)
{
    using CharacterIndex::流氓;
    const int demand = ByLevel<int>(lot, {50, 80, 120, 150, 180});
    Say(流氓, "哎哟喂，你可把我撞疼了，我的腿都断了！");
    Say(Leader(), "碰瓷是吧？……你想怎么样？");
    co_await Say(流氓, "嘿嘿，识相的话就赔我" + Silver(demand) + "医药费，不然我就去官府告你！");
    const int chosen = co_await Choose(ForGold("赔钱", demand), "不赔钱", "揍他一顿");
    if (chosen == 0)
    {
        Say(流氓, "嘿嘿，算你们识相！");
        co_await Say(Leader(), "损失了" + Silver(demand) + "。");
        GameParty::GainGold(-demand);
    }
    else if (chosen == 1)
        co_await RefuseRogue(demand);
    else
        co_await BeatRogue(4 * demand);
}

Script MoveToBeggar(SecretPlaceLot lot)
{
    using CharacterIndex::乞丐;
    using enum ItemIndex;
    const auto alms = ByLevel<std::array<int, 3>>(
        lot, {{{20, 50, 80}, {25, 60, 100}, {30, 70, 120}, {35, 80, 140}, {40, 90, 160}}});
    co_await Say(乞丐, "这位大爷，给点赏钱吧，我已经好几天没吃东西了！");
    std::vector<Option> answers;
    for (const int amount : alms)
        answers.push_back(ForGold("打赏" + Silver(amount), amount));
    answers.push_back("不打赏");
    const int chosen = co_await Choose(answers);
    if (chosen >= std::ssize(alms))
        co_return;

    GameParty::GainGold(-alms[static_cast<std::size_t>(chosen)]);
    if (!Chance(12 * (chosen + 1)))
    {
        GoOff(乞丐);
        co_await Say(Leader(), "{乞丐}开心地离开了！");
        co_return;
    }
    const ItemIndex stone =
        Chance(20) ? 星石 : ByLevel<ItemIndex>(lot, {认主石_1, 认主石_2, 认主石_3, 认主石_4, 认主石_5});
    ShowHandOver(乞丐, CharacterIndex::zud, stone);
    co_await Say(乞丐, "感谢大爷的打赏，我前几天捡了一块奇怪的石头，放我这里也没什么用，就送给你好了。");
    co_await Receive(MakeItem(stone));
}

struct Dice
{
    bool high;
    std::string call; // "三三四，十点小。"
};

Dice ThrowDice()
{
    std::string faces;
    int sum = 0;
    for (int die = 0; die < 3; ++die)
    {
        const int face = Random::Int(1, 7);
        faces += CommonTools::NumConvertToChinese(face);
        sum += face;
    }
    const bool high = sum > 10;
    return {high, faces + "，" + CommonTools::NumConvertToChinese(sum) + (high ? "点大。" : "点小。")};
}

Script MoveToGambler(SecretPlaceLot lot)
{
    using CharacterIndex::赌徒;
    const int stake = 200 * lot.place.level + 200;
    co_await Say(赌徒, "有兴趣和我赌一局吗？");
    if (co_await Choose(Option("赌一局（" + Silver(stake) + "）", GameParty::Gold() >= stake), "拒绝") != 0)
    {
        co_await Say(赌徒, "唉，真是扫兴！");
        co_return;
    }
    co_await Say(赌徒, "压大还是压小？");
    const bool onHigh = co_await Choose("压大", "压小") == 0;
    const Dice dice = ThrowDice();
    if (dice.high == onHigh)
    {
        Say(Leader(), "哈哈，" + dice.call);
        co_await Say(赌徒, "你赢了！你小子运气还真是不赖，下次可就没那么走运了！");
        co_await Receive({.gold = stake * 3 / 2});
        co_return;
    }
    Say(Leader(), "唉，" + dice.call);
    Say(赌徒, "哈哈哈，你输了！有机会下次再赢回来吧！");
    co_await Say(Leader(), "损失了" + GameConfig::GetConspicuousText(Silver(stake)) + "。");
    GameParty::GainGold(-stake);
}

Script MoveToInjuredVillager(SecretPlaceLot lot)
{
    const Amount thanks =
        ByLevel<Amount>(lot, {{{30, 55, 5}, {50, 90, 5}, {80, 140, 10}, {120, 200, 10}, {150, 250, 10}}});
    ComeUpon("农夫带伤", 0.92f, "kneel");
    co_await Say(Leader(), "前面好像有一名受伤的村民……");
    if (co_await Choose("帮助受伤的村民", "装作没看见") != 0)
        co_return;
    const int prestige = thanks.Draw();
    Vanish("农夫带伤");
    co_await Say(Leader(),
                 "消耗了1点体力，将受伤村民送到了安全的地方，同时声望提高了" + NumberText(prestige) + "点。");
    GameParty::GainStamina(-1);
    GameParty::GainPrestige(prestige);
}

struct Haunt
{
    std::vector<SecretPlaceIndex> dungeons;
    std::vector<GameEventType> attackers;
};

const std::vector<Haunt>& Haunts()
{
    static const auto rows = ReadTable<Haunt>(
        "dungeon_villagers", {{Key("dungeons"), &Haunt::dungeons}, {"attackers", &Haunt::attackers}});
    return rows;
}

const ReadAtStart atStart([] { Haunts(); });

std::optional<GameEventType> DrawAttackers(SecretPlace place)
{
    for (const Haunt& haunt : Haunts())
        if (place.IsAmong(haunt.dungeons))
            return ExpandMethod::RandomValue(haunt.attackers);
    return std::nullopt;
}

Script MoveToAttackedVillager(SecretPlaceLot lot)
{
    const auto attackers = DrawAttackers(lot.place);
    if (!attackers)
        co_return;
    const Enemies enemies{*attackers, EnemyGroup::GetRandomSubType(*attackers)};
    const EnemyData& chief = *EnemyGroup::GetEnemyGroup(enemies.type, enemies.subType).LeaderEnemy();
    const EnemyGrade grade = chief.grade;
    const int prestige =
        lot.place.level * (Amount{10, 20, 5}.Draw() + (grade == EnemyGrade::Minion ? 0 : 10));

    const std::string name =
        CommonTools::GetColorTextString(EnemyGroup::GetEnemyColor(grade), chief.battlerName);
    ComeUpon("农夫", 0.92f, "huddle");
    Extras{{std::string(NameOf(chief.index))}}.Stand(1100);
    co_await Say(Leader(), "前方好像有人受到" + name + "袭击，是否前去帮忙呢？");
    if (co_await Choose("前去帮忙", "装作没看见") != 0)
        co_return;
    const bool won = co_await TryToWin(enemies, BattleMap::Underfoot());
    lot.place.UpdateRewardProcess(grade);
    if (!won)
    {
        co_await Say(Leader(), "打不过就先溜吧，识时务者为俊杰，保命要紧！");
        co_return;
    }
    co_await Say(Leader(), "帮忙击退了敌人，获得了" + NumberText(prestige) + "声望！");
    GameParty::GainPrestige(prestige);
}

Script MoveToBabyAnimal(SecretPlaceLot lot)
{
    using enum ItemIndex;
    const bool isWolf = lot.place.IsAmong({SecretPlaceIndex::关外_树林2, SecretPlaceIndex::关外_狼穴});
    const std::string cub = isWolf ? "郊狼幼崽" : "野猪幼崽";
    const Extras found = ComeUpon(isWolf ? "狼" : "野猪", 0.5f);
    co_await Say(Leader(), "前方发现一只[" + cub + "]，该怎么做？");
    if (co_await Choose("杀死它", "放过它") == 0)
    {
        const GameRewards spoils{.items = {MakeItem(isWolf ? 狼牙 : 野猪獠牙, Random::Int(1, 5)),
                                           MakeItem(isWolf ? 狼皮 : 野猪肉, Random::Int(1, 5))}};
        Act(Leader().index, "attack");
        found.Act("death");
        co_await Say(Leader(), "杀死了" + cub + "，获得了一些材料。");
        co_await Receive(spoils);
        co_return;
    }
    found.GoOff(0.8f);
    co_await Say(Leader(), cub + "逃跑了……");
    std::vector<CharacterIndex> witnesses = GameParty::GetEmbattleIndexList();
    std::erase(witnesses, CharacterIndex::zud);
    if (!witnesses.empty())
        Favor(ExpandMethod::RandomValue(witnesses), Random::Int(3, 9));
}

bool RogueDaresToCome()
{
    const int beaten = Get(VariableIndex::殴打流氓);
    return beaten == 0 || std::abs(GameParty::Time() - beaten) >= 3 * GameParty::stepPerDay;
}

} // namespace

std::vector<UnknowLotEvent> UnknowLotEvents(SecretPlace place)
{
    using enum UnknowLotType;
    using enum SecretPlaceIndex;
    const int mapsHeld = static_cast<int>(GameParty::GetAcceptTasks(GameTaskIndex::藏宝图任务).size());
    const bool hasRoomForMaps = GameParty::GetRewardTasks().size() < GameParty::rewardTaskMaxCount;
    const bool hasCubs = place.IsAmong({关外_树林1, 关外_野猪洞, 关外_树林2, 关外_狼穴});
    return {
        {空地, 40, nullptr},
        {捡钱, 20, MoveToPickUpMoneyLot},
        {宝箱陷阱, 10, MoveToTreasureChest},
        {巨石挡路, 10, MoveToHugeStone},
        {尸体, 10, MoveToCorpse},
        {藏宝图, hasRoomForMaps ? std::max(10 - 4 * mapsHeld, 0) : 0, MoveToTreasureMap},
        {赌徒, 10, MoveToGambler},
        {碰瓷, RogueDaresToCome() ? 10 : 0, MoveToPengCi},
        {乞丐, 10, MoveToBeggar},
        {受伤村民, 10, MoveToInjuredVillager},
        {被袭击的村民, 20, MoveToAttackedVillager},
        {佛像, 10, MoveToBuddha},
        {神秘宝箱, 2, MoveToSecretChest},
        {被雷劈, 10, MoveToStruckByLightning},
        {踩到狗屎, 5, MoveToDogShit},
        {射箭小游戏, 10, MoveToShootGame},
        {动物幼崽, hasCubs ? 10 : 0, MoveToBabyAnimal},
    };
}

Script MoveToUnknowLot(SecretPlaceLot lot)
{
    const std::vector<UnknowLotEvent> events = UnknowLotEvents(lot.place);
    const int drawn = static_cast<int>(RandomSelectManager::GetRandomIndex(events).value());
    const auto script = events.at(static_cast<std::size_t>(StoryGains::NumberAsBefore(drawn))).script;
    lot.PartyLotIndexUpdate();
    StoryGains::DrawAsBefore(); // the people and rewards of the event, too
    if (script)
        co_await script(lot);
}

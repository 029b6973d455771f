#include "config/names/VariableIndex.h"
#include "config/registries/ItemConfig.h"
#include "dungeon/Loot.h"
#include "dungeon/Reforge.h"
#include "dungeon/lots/Leader.h"
#include "dungeon/screens/lots/ReforgeCanvas.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "state/PartyPurse.h"
#include "state/PartyTime.h"
#include "ui/items/RewardShowCanvas.h"

using namespace Story;
using stage::Random;

Script MoveToBonfireLot(SecretPlaceLot lot)
{
    lot.PartyLotIndexUpdate();
    const int stamina = Random::Int(1, 5);
    co_await Narrate("在篝火旁进行了休整，恢复了" + NumberText(stamina) + "点体力值。");
    GameParty::GainStamina(stamina);
}

Script MoveToRecoverLot(SecretPlaceLot lot)
{
    struct Draught
    {
        std::string offer;
        int hpHalves, mpHalves;
        const char* message;

        bool Helps(const GameActor& actor) const
        {
            return (hpHalves > 0 && actor.GetHp() < actor.GetMaxHp()) ||
                   (mpHalves > 0 && actor.GetMp() < actor.GetMaxMp());
        }
    };
    static const Draught draughts[] = {{"恢复所有角色100%生命值", 2, 0, "生命值已恢复！"},
                                       {"恢复所有角色的100%灵力值", 0, 2, "灵力值已恢复！"},
                                       {"恢复所有角色50%生命和灵力值", 1, 1, "生命和灵力值已恢复！"}};

    lot.PartyLotIndexUpdate();
    std::vector<Option> answers;
    for (const Draught& draught : draughts)
    {
        const bool helps = std::ranges::any_of(GameParty::GameBattlers(),
                                               [&](const GameActor* actor) { return draught.Helps(*actor); });
        answers.emplace_back(draught.offer + (helps ? "" : "（无需恢复）"), helps);
    }
    answers.emplace_back("暂不恢复");
    co_await SayAndStay({}, "可以选择其中一项操作：");
    const int chosen = co_await Choose(answers);
    if (chosen >= std::ssize(draughts))
        co_return;
    const Draught& draught = draughts[chosen];
    for (GameActor* actor : GameParty::GameBattlers())
    {
        actor->RecoverHp(actor->GetMaxHp() * draught.hpHalves / 2);
        actor->RecoverMp(actor->GetMaxMp() * draught.mpHalves / 2);
    }
    ++lot.Data().dataValue1;
    co_await Narrate(draught.message);
}

static int DrawMaterialCount(int grade)
{
    switch (grade)
    {
    case 1:
        return Truncate(Random::Float(2, 5.5f));
    case 2:
        return Truncate(Random::Float(2, 3.5f));
    case 3:
        return Truncate(Random::Float(1, 2.5f));
    default:
        return 1;
    }
}

Script MoveToMaterialLot(SecretPlaceLot lot)
{
    lot.PartyLotIndexUpdate();
    const auto material = static_cast<ItemIndex>(lot.Data().dataValue1);
    const ItemData* kind = ItemConfig::GetItemData(material);
    if (!kind)
        co_return;
    const GameRewards found{.items = {MakeItem(material, DrawMaterialCount(kind->grade))}};
    RewardShowCanvas::ShowRewardText(found);
    GameParty::GainRewards(found);
}

Script MoveToRewardsLot(SecretPlaceLot lot)
{
    using enum SecretPlaceRewardType;
    static const std::vector<Weighted<SecretPlaceRewardType>> kinds{
        {金钱, 20},   {装备, 10},   {魂石, 10},   {灵力粉尘, 30}, {魂石碎片, 30},
        {强化石, 20}, {经验丹, 10}, {技能书, 10}, {突破石, 5},    {礼物, 20}};
    lot.PartyLotIndexUpdate();
    return SecretPlace::ShowRewards(lot.place.GetRewards(*DrawOneOf(kinds)));
}

Script MoveToReforgeLot(SecretPlaceLot lot)
{
    const std::string station(NameOf(lot.LotType())), things(NameOf(ReforgedAt(lot.LotType())));
    lot.PartyLotIndexUpdate();
    if (Get(VariableIndex::重铸提示) == 0)
    {
        Set(VariableIndex::重铸提示, 1);
        Say(Leader(), station + "可以重置" + things +
                          "的随机属性，重铸需要消耗材料，且[每重铸两次之后，需要的材料就会增加一倍]。");
        Say(Leader(),
            "重铸时若想保留原属性，需要在重铸前勾选[可保留原属性选项]，但勾选后将会消耗更多的材料。");
        co_await SayAndStay(Leader(), "是否进行[" + station + "]？");
    }
    if (co_await Choose("重铸" + things, "离开") == 0)
        ReforgeCanvas::ShowReforgeCanvas(lot);
}

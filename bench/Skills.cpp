#include "battle/BattleField.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/StateIndex.h"
#include "config/names/SuitType.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/ItemConfig.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "skills/Damage.h"

#include <benchmark/benchmark.h>

namespace
{

struct Outfit
{
    CharacterIndex who;
    ItemIndex weapon;
    SuitType set;
};

constexpr Outfit party[] = {
    {CharacterIndex::zud, ItemIndex::逝影灵锋剑, SuitType::神武将军套},
    {CharacterIndex::萧凌云, ItemIndex::擎天斩龙剑, SuitType::龙怒九霄套},
    {CharacterIndex::顾梦瑶, ItemIndex::天凰凤翎杖, SuitType::紫藤套},
    {CharacterIndex::凛月, ItemIndex::冷月寒星, SuitType::鹤氅鹰羽套},
    {CharacterIndex::牛半山, ItemIndex::真炎烈火斧, SuitType::蛮荒兽王套},
    {CharacterIndex::杨成, ItemIndex::天霜寒月枪, SuitType::苍澜套},
    {CharacterIndex::洛羽, ItemIndex::流光掩月弓, SuitType::金纹碧玉套},
    {CharacterIndex::唐彬, ItemIndex::毒匕寒光刃, SuitType::赤练妖王套},
    {CharacterIndex::戒空, ItemIndex::梵天神威杖, SuitType::染血银光套},
};

// Nine companions with all that their bonds teach them, each in six bound pieces of the last tier, against
// five foes. All burn, and the party's auras shine.
class Battle : public BattleField
{
public:
    Battle()
    {
        for (const auto& [who, weapon, set] : party)
        {
            auto& actor =
                *companions.emplace_back(std::make_unique<GameActor>(*ActorConfig::GetActorData(who)));
            actor.level = 60;
            for (const ActorFetter& fetter : actor.actorData().fetterList)
                actor.fetterSkills.push_back(std::make_shared<GameSkill>(fetter.skillIndex));
            using enum ItemIndex;
            for (const ItemIndex piece :
                 {weapon, 啸月碧影护手, 血引狂歌战甲, 万物回春胫甲, 澄空流云靴, 血蝴蝶吊坠})
                actor.equipmentSlots.addEquipment(MakeItem(piece));
            for (const ItemIndex piece : ItemConfig::GetSuitParts(set))
                actor.equipmentSlots.addEquipment(MakeItem(piece));
            actor.equipmentSlots.Each([&](GameItem& piece) { piece.claspMasterIndex = actor.index; });
            aliveActorList.push_back(&actor);
        }
        for (const EnemyIndex kind : {EnemyIndex::邪派弟子剑, EnemyIndex::邪派弟子刀, EnemyIndex::邪派弟子弓,
                                      EnemyIndex::邪派弟子剑精英, EnemyIndex::邪派长老})
            aliveEnemyList.push_back(enemies.emplace_back(std::make_unique<GameEnemy>(kind)).get());

        int x = 0;
        for (GameBattler* battler : aliveBattlerList())
        {
            GetSquare({x++, 0}).SetBattler(battler);
            battler->AddState(StateIndex::灼烧, 2);
            battler->AddState(StateIndex::同心, {{AttributeType::AtkAddition, 0.05f}});
            battler->RecoverAll();
            battler->NotifySkills(&SkillHooks::BattlerStartNotify, *battler);
        }
        UpdateAllHalo();
    }

    std::vector<std::unique_ptr<GameActor>> companions;
    std::vector<std::unique_ptr<GameEnemy>> enemies;
};

} // namespace

static void ExchangeBlows(benchmark::State& state)
{
    Battle battle;
    std::int64_t hits = 0;
    for (auto _ : state)
        for (GameBattler* attacker : battle.aliveBattlerList())
        {
            const auto foes = battle.GetAliveEmeny(*attacker);
            GameSkill& attack = *attacker->GetAttackSkill();
            MakeBatchDamage(*attacker, attack, foes, {{static_cast<float>(attacker->GetAtk())}},
                            {.triggerEffect = true});
            hits += static_cast<std::int64_t>(foes.size());
            for (GameBattler* foe : foes)
                foe->RecoverAll();
        }
    state.SetItemsProcessed(hits);
}
BENCHMARK(ExchangeBlows)->Unit(benchmark::kMicrosecond);

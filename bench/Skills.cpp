#include "battle/BattleField.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/ItemConfig.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "skills/Damage.h"

#include <benchmark/benchmark.h>

namespace
{

// Five companions of the middle game, with a set of equipment and what their bonds teach them,
// against five foes whom they meet there. All burn, and a monk's light is on his friends.
class Battle : public BattleField
{
public:
    Battle()
    {
        for (const CharacterIndex who : {CharacterIndex::zud, CharacterIndex::萧凌云, CharacterIndex::顾梦瑶,
                                         CharacterIndex::凛月, CharacterIndex::戒空})
        {
            auto& actor =
                *companions.emplace_back(std::make_unique<GameActor>(*ActorConfig::GetActorData(who)));
            actor.level = 60;
            for (const ActorFetter& fetter : actor.actorData().fetterList)
                actor.fetterSkills.push_back(std::make_shared<GameSkill>(fetter.skillIndex));
            for (const ItemIndex piece : ItemConfig::GetSuitParts(SuitType::紫韵套))
                actor.equipmentSlots.addEquipment(MakeItem(piece));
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
        }
        companions.back()->AddHalo(StateIndex::佛光, 5, TargetType::Friend,
                                   {{AttributeType::FullStrengthen, 10}, {AttributeType::FullResist, 10}});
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

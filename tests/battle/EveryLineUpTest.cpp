#include "battle/BattleGrid.h"
#include "battle/Fighting.h"
#include "config/SystemConfig.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/StateIndex.h"
#include "config/registries/ActorConfig.h"
#include "content/EnemyGroup.h"
#include "skills/Equipment.h"
#include "state/PartyMembers.h"

namespace
{

class EveryLineUp : public Fighting
{
protected:
    EveryLineUp()
    {
        SystemConfig::SetBattleAccelerate(2);
        for (const CharacterIndex who : Members<CharacterIndex>())
            if (ActorConfig::GetActorData(who))
                companions.push_back(&Join(who, 30));
    }
    void SendNextFour(bool equipped)
    {
        std::vector<CharacterIndex> places;
        for (int i = 0; i < 4; i++)
        {
            GameActor& next = *companions[sent++ % companions.size()];
            if (equipped)
                EquipByChance(next);
            places.push_back(next.index);
        }
        GameParty::EmbattleIndexList() = places;
    }
    // Raises the party's life and attack to match the enemies, so that both sides live long enough to use
    // their skills.
    static void MakeEven(BattleCrtl& field)
    {
        float attack = 0, life = 0, defence = 0;
        for (const auto& enemy : field.enemyList)
        {
            attack += static_cast<float>(enemy->GetAtk());
            life += static_cast<float>(enemy->GetMaxHp());
            defence = std::max(defence, static_cast<float>(enemy->GetDef()));
        }
        for (GameActor* actor : field.actorList)
            actor->AddState(StateIndex::神力符, {{AttributeType::HpExtra, attack},
                                                 {AttributeType::AtkExtra, life / 25 + defence / 2}});
    }
    void FightAll(bool equipped)
    {
        const std::vector<std::string> maps = BattleGrid::AllNames();
        for (const GameEventType type : Members<GameEventType>())
            for (int subType = 0; subType < std::ssize(EnemyGroup::GetEnemyGroups(type)); subType++)
            {
                const std::size_t fought = results.size();
                const std::string& map = maps[fought % maps.size()];
                SCOPED_TRACE(std::string(NameOf(type)) + " " + std::to_string(subType) + " on " + map);
                SendNextFour(equipped);
                MakeEven(Enter({type, subType}, map.c_str()));
                ASSERT_TRUE(PlayOut()) << "in round " << battle->round;
                ASSERT_EQ(results.size(), fought + 1);
                EXPECT_EQ(std::exchange(errors.said, {}), std::vector<std::string>{});
            }
        EXPECT_GE(results.size(), 470u);
    }

    std::vector<GameActor*> companions;
    std::size_t sent = 0;
};

TEST_F(EveryLineUp, IsFoughtToOneResult)
{
    FightAll(false);
    EXPECT_GT(std::ranges::count(results, EventTriggerResult::BattleVictory), 0);
    EXPECT_GT(std::ranges::count(results, EventTriggerResult::BattleFail), 0);
}

TEST_F(EveryLineUp, IsFoughtToOneResultInAnyEquipment)
{
    FightAll(true);
}

} // namespace

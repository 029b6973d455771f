#include "world/events/GameEvent.h"

#include "battle/BattleGrid.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "content/EnemyGroup.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/ExpandMethod.h"
#include "state/PartyPlace.h"
#include "world/Land.h"

GameEvent::GameEvent(GridPos pos_, GameEventType eventType_) : pos(pos_), eventType(eventType_)
{
    if (KindOf(eventType) == Kind::Foes)
        subType = EnemyGroup::GetRandomSubType(eventType);
    battleSceneIndex = InitBattleSceneIndex(eventType, pos);
}

GameEvent::Kind GameEvent::KindOf(GameEventType eventType)
{
    using enum GameEventType;
    constexpr std::pair<GameEventType, Kind> ends[] = {{分界线_随机物品, Kind::Find},
                                                       {分界线_随机宝箱, Kind::Chest},
                                                       {野猪, Kind::Marker},
                                                       {分界线_5阶敌群, Kind::Foes},
                                                       {分界线_魔界裂缝, Kind::Rift}};
    for (const auto& [end, kind] : ends)
        if (eventType < end)
            return kind;
    return Kind::Nothing;
}

static std::string_view FolderOf(SecretPlaceIndex dungeon)
{
    switch (dungeon)
    {
    case SecretPlaceIndex::西蜀_蚩尤冢:
    case SecretPlaceIndex::西蜀_魔渊:
    case SecretPlaceIndex::北荒_遗迹:
    case SecretPlaceIndex::北荒_土龟洞:
        return "荒地";
    case SecretPlaceIndex::中原_雪山洞窟:
        return "雪地";
    case SecretPlaceIndex::关外_蝎子洞:
        return "沙漠";
    default:
        return dungeon > SecretPlaceIndex::关外_蝎子洞 ? "通用" : "小场景";
    }
}

std::string_view GameEvent::GetBattleSceneFolder(GameEventType eventType, GridPos pos)
{
    if (const SecretPlaceData* dungeon = GameParty::SecretPlaceData())
        return FolderOf(dungeon->index);
    switch (Land::Get().TerrainAt(pos))
    {
    case Terrain::Snow:
        return "雪地";
    case Terrain::Desert:
        return "沙漠";
    case Terrain::Waste:
        return "荒地";
    case Terrain::None:
        break;
    }
    return eventType > GameEventType::分界线_1阶敌群 ? "通用" : "小场景";
}

int GameEvent::InitBattleSceneIndex(GameEventType eventType, GridPos pos)
{
    const auto& maps = BattleGrid::NamesIn(GetBattleSceneFolder(eventType, pos));
    return static_cast<int>(ExpandMethod::RandomIndex(maps));
}

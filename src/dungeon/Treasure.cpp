#include "dungeon/Treasure.h"

#include "config/Table.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyTasks.h"
#include "tasks/GameTask.h"

using stage::Random;
using stage::Rect;

namespace
{

struct Area
{
    int land = 0;
    float x = 0, y = 0, width = 0, height = 0;
};

const std::vector<Area>& Areas()
{
    static const auto rows = ReadTable<Area>("treasure_areas", {{"land", &Area::land},
                                                                {"x", &Area::x},
                                                                {"y", &Area::y},
                                                                {"width", &Area::width},
                                                                {"height", &Area::height}});
    return rows;
}

const ReadAtStart atStart([] { Areas(); });

std::optional<GridPos> FindHidingPlace(SecretPlace place)
{
    std::vector<RandomSelectItem<Rect>> areas;
    for (const Rect& area : TreasureAreas(place))
        areas.emplace_back(area, Round(area.width) * Round(area.height));
    while (const auto drawn = RandomSelectManager::GetRandomIndex(areas))
    {
        if (const auto pos = GameTask::FindEmptyPosInRect(areas[*drawn].item))
            return pos;
        areas[*drawn].weight = 0;
    }
    return std::nullopt;
}

GameRewards DrawTrifle(SecretPlace place)
{
    const int roll = Random::Int(100);
    if (roll < 20)
        return place.GetIronOreRewards();
    if (roll < 40)
        return place.GetSoulStoneFragmentRewards();
    if (roll < 55)
        return place.GetExpPillRewards();
    if (roll < 70)
        return place.GetSkillBookRewards();
    if (roll < 80)
        return place.GetGiftRewards();
    if (roll >= 90)
        return {.items = {MakeItem(ItemIndex::星石)}};
    const auto level = static_cast<float>(place.level);
    const int count = Round(Random::Float(0.75f + 0.25f * level, 1.5f + 0.5f * level));
    return {.items = {MakeItem(ItemIndex::定灵石, count)}};
}

GameRewards DrawTreasure(SecretPlace place)
{
    const bool isRich = place.level >= 3;
    if (Random::Int(100) >= (isRich ? 95 : 80))
        return {};
    const GameRewards trifle = DrawTrifle(place);
    const int roll = Random::Int(100) + (isRich ? 10 : 0);
    return trifle + (roll < 50   ? place.GetEquipmentRewards()
                     : roll < 80 ? place.GetSoulStoneRewards()
                                 : place.GetRareRewards());
}

} // namespace

std::vector<Rect> TreasureAreas(SecretPlace place)
{
    constexpr int farNorth = 6;
    const int land =
        place.level == 5 && place.index >= SecretPlaceIndex::灵汐派_禁地 ? farNorth : place.level;
    std::vector<Rect> rects;
    for (const Area& area : Areas())
        if (area.land == land)
            rects.push_back(CommonTools::GetRect(area.x, area.y, area.width, area.height));
    return rects;
}

bool AcceptTreasureTask(SecretPlace place)
{
    const auto pos = FindHidingPlace(place);
    if (!pos)
    {
        ToastManager::ShowToast("藏宝图残破不堪，已无法辨认。");
        return false;
    }
    const GameTaskPtr task = MakeTask(GameTaskIndex::藏宝图任务);
    task->eventType = GameEventType::藏宝图任务;
    task->subType = static_cast<int>(place.index);
    task->gameEvent = std::make_shared<GameEvent>(*pos, task->eventType);
    task->rewards = DrawTreasure(place);
    return GameParty::AcceptTask(task);
}

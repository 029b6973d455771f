#pragma once

#include "foundation/views/View.h"

class EnemyAtlasCell;
class SegmentControl;
struct EnemyData;

namespace stage
{
class ScrollView;
}

// The bestiary: a list of enemies by kind. Kinds that the party has met also show their puppet, numbers,
// skills and drops. Only the cells in view, or nearly so, hold a puppet.
class EnemyAtlasCanvas : public ViewOf<EnemyAtlasCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/敌人图鉴/敌人图鉴Canvas";
    static constexpr bool lasting = true;

    static void ShowEnemyAtlas();

private:
    void OnMade() override;
    bool OnInput() override;
    void OnLateFrame() override;
    void ListKinds();
    stage::Routine SelectTheFirst();
    void ShowDetails(int index);

    SegmentControl* segmentControl = nullptr;
    stage::ScrollView* scrollView = nullptr;
    CellList<EnemyAtlasCell> enemyAtlasCells;
    std::vector<const EnemyData*> enemyDataList;
};

#pragma once

#include "config/Names.h"
#include "foundation/views/View.h"

// The places of one part of the land. Those that the party has never entered keep their names to themselves.
class ConveyAreaView : public stage::Component
{
public:
    void ReloadView(const std::vector<CityIndex>& cityIndices, const Action<CityIndex>& callback);

private:
    class CityButton;

    void OnMade() override;
    CellList<CityButton> cityButtons;
};

// Takes the party to a place where it has been before, for one 传送符. travel.tsv says which there are.
class ConveyCanvas : public ViewOf<ConveyCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/传送/传送Canvas";
    static constexpr bool lasting = false;

    // Refuses with a toast in a dungeon, and while something goes on on the map.
    static void ShowCanvans();
    // False, with a toast, if a task keeps the party on the road or if it is there already. Doesn't look for
    // the 传送符.
    static bool CheckConveyEnable(CityIndex place);

private:
    void OnMade() override;
    bool OnInput() override;
    void ReloadView();
    static void Convey(CityIndex place);

    CellList<ConveyAreaView> conveyAreaViews;
};

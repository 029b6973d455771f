#pragma once

#include "foundation/views/View.h"
#include "state/progress/InheritData.h"

class InheritActorViewCell;
class InheritItemsViewCell;
class InheritOneItemViewCell;
class InheritTrialItemCell;

// Between the choice of difficulty and the first night: the best score of the earlier runs buys things and
// companions for this one. Leaving the screen drops the choices.
class InheritCanvas : public ViewOf<InheritCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/难度选择/继承Canvas";
    static constexpr bool lasting = false;

    static void ShowCanvas(int level);

private:
    void OnMade() override;
    bool OnInput() override;
    // With false, a note shows instead, which tells a new player that there is nothing to choose yet.
    void ShowOffers(bool offers);
    stage::Routine AsyncLoad();
    template <class Cell>
    void Offer(CellList<Cell>& cells, const std::vector<InheritObject>& offers);

    // Pays for a new count, or pays back. False, and a toast, if the points don't suffice.
    bool CheckScore(const InheritData& oldData, unsigned count);
    void SetScore(int score);
    std::vector<InheritData> Chosen() const;
    stage::Routine Begin();

    CellList<InheritItemsViewCell> inheritItemsViewCells;
    CellList<InheritTrialItemCell> inheritTrialItemCells;
    CellList<InheritOneItemViewCell> inheritOneItemViewCells;
    CellList<InheritActorViewCell> inheritActorViewCells;
    int currentScore = 0;
    int level = 0;
};

#pragma once

#include "dungeon/SecretPlaceData.h"
#include "foundation/views/View.h"

// The seal of one buff, in its state's colour. Its description shows while the player looks at it.
class BuffIcon : public stage::Component
{
public:
    void ShowBuff(const SecretPlaceBuff& buff);

private:
    void OnMade() override;
    std::string description;
};

// The buffs that the party has picked in this dungeon, in a row. It follows them by itself.
class BuffIconListView : public stage::Component
{
private:
    void OnMade() override;
    void OnLateFrame() override;

    CellList<BuffIcon> iconList;
    std::size_t shownCount = 0; // tells of every change, as buffs are only added during a visit
};

#pragma once

#include "foundation/Listeners.h"
#include "foundation/views/View.h"
#include "state/PartyBuff.h"

namespace stage
{
class Box;
class Label;
class PictureBox;
} // namespace stage

// What one buff of the party does and how long it lasts, beside its icon. It follows the party's time.
class PartyBuffInfoView : public ViewOf<PartyBuffInfoView>
{
public:
    static constexpr const char* layout = "Prefab/UI/状态/PartyBuffInfoView";
    static constexpr bool lasting = false;

    // Its lower edge on this point of the canvas, as far as the screen has room.
    static void ShowInfoView(const PartyBuff& buff, stage::Vec2 place);
    static void HideInfo();

private:
    void OnMade() override;
    bool OnInput() override { return false; }

    stage::Box* back = nullptr;
    stage::Label *descriptionText = nullptr, *durationText = nullptr;
};

// The icon of one buff: its seal, and a ring for the time that is left.
class PartyBuffIcon : public stage::Component
{
public:
    void ShowBuff(const PartyBuff& buff);

private:
    void OnMade() override;
    void ShowInfo(bool show);

    stage::PictureBox *spriteImage = nullptr, *circleImage = nullptr;
    PartyBuff partyBuff;
    bool showInfo = false;
};

// The buffs that the party has now, in a row. Its object is that row.
class PartyBuffListView : public stage::Component
{
private:
    void OnMade() override;
    void ShowPartyBuffs();

    CellList<PartyBuffIcon> iconList;
    Listeners<>::Listening buffChangeAction;
    Listeners<int>::Listening timeAction;
};

#pragma once

#include "foundation/telling/Script.h"
#include "world/events/FixedEvent.h"

#include <string>

// A turn of the story that waits on a tile of the world map. special_events.tsv says when it fires and
// whether it bars the way, special_looks.tsv what is seen of it, and Handlers.inc which script tells it. It
// has no state of its own and outlives every scene, so its script may still use it after a battle.
class SpecialEvent : public FixedEvent
{
public:
    SpecialEvent(GridPos pos_, SpecialEventIndex index_);

    const SpecialEventIndex index;

    GridPos UpdatePos() override;
    bool isActive() const override;
    bool isPassable() const override;
    EventLook Look() const override;
    bool IsTalkedOf() const override { return true; }

    // Its figure falls, its picture fades or its fog lifts, and it stays unseen until it is refreshed. The
    // script goes on when that is over; at once if it isn't in view.
    IgnorableReply Leave() const;
    // Brings the picture of another event up to date, as ReloadEvent does for this one.
    static void Refresh(SpecialEventIndex event);

    // A text, the picture of its place, and those who take their bow there, from left to right.
    struct Tableau
    {
        std::string place;
        std::vector<CharacterIndex> cast;
        std::string text;
        std::vector<std::string> company = {};    // rows of dresses.tsv, seen between the others
        std::vector<std::string> children = {};   // likewise; they sit and listen, and nobody bows
        std::vector<CharacterIndex> shadows = {}; // who pass across the screen of paper that stands there
    };
    // The epilogues: shows these one after the other over the whole view, then lets the lamp go out. Defined
    // in CurtainCall.cpp.
    static Script RecursionDialog(std::vector<Tableau> dialogList);
    // The end of the game: its settlement, a last word, and the laurels of its difficulty.
    static void ShowGamePassEvent();
    // Scores the run; the script goes on when the player has seen it. Defined beside the screen.
    static Reply<bool> ShowSettlement();

private:
    Script Play() override;

    const GridPos home;
    const bool showEvent; // false for all but the first on the map if several share an index
};

#pragma once

#include "Component.h"
#include "foundation/Listeners.h"
#include "model/GameItem.h"

// A tab of the workshop: a slot for the piece that is worked on, perhaps another for the piece that gives
// something to it, and a button. The pieces in the slots stay where they are, in the bag or on their wearer.
class WorkView : public stage::Component
{
public:
    // Also empties the slots whose piece the party no longer has.
    void ReloadView();
    void Empty();
    // Puts the item into the slot whose area lies at that point of the window; a single slot takes it
    // anywhere on the tab. If the slot refuses it, a toast says why.
    void Drop(const GameItemPtr& item, stage::Vec2 windowPixels);

    // After a work is done.
    Action<> callback;

protected:
    enum Slot
    {
        Target,
        Source
    };

    void OnMade() override;
    void OnLateFrame() override;
    virtual bool Accepts(Slot slot, const GameItemPtr& item, bool showToast) const = 0;
    // Offers what the slot accepts: first what the person on the screen wears, then what is in the bag.
    virtual void Pick(Slot slot);
    // Whether the piece is in the bag or worn by a member.
    virtual bool PartyHas(const GameItem& piece) const;
    // Shows what the work would bring and cost; true if it can be done.
    virtual bool ShowWork() = 0;
    // Does the work, takes what it costs, and runs `callback`.
    virtual void Work() = 0;

    // The callback for a picker that fills the slot; an empty choice changes nothing.
    Action<GameItemList> PutInto(Slot slot);
    void ShowText(const std::string& text);
    // True if there are any, and the party has them all.
    bool ShowMaterials(const GameItemList& materials);
    // The item's wearer, if there is one, recovers as by RecoverAll(false).
    static void RestoreWearer(const GameItem& item);

    GameItemPtr target, source;

private:
    GameItemPtr& PieceIn(Slot slot) { return slot == Target ? target : source; }
    void Put(Slot slot, const GameItemPtr& item);
    void ShowSlots();

    // By slot, as many as the layout has.
    std::vector<stage::Object*> areas;
    Listeners<>::Listening itemChangeAction;
    bool bagChanged = false;
};

#pragma once

#include "Routine.h"
#include "foundation/telling/Script.h"
#include "foundation/views/View.h"
#include "story/SpecialEvent.h"

// The epilogues. Each place comes up out of the dark and gives way to the next, all by the same lamp, and
// those of whom the words tell take their bow before it. The words themselves are those of TempSceneCanvas.
class CurtainCall : public ViewOf<CurtainCall>
{
public:
    static constexpr const char* layout = "Prefab/UI/谢幕/谢幕";
    static constexpr bool lasting = false;

    void Play(const SpecialEvent::Tableau& tableau);
    // The lamp burns down; answered when it is dark.
    Reply<bool> GoOut();

private:
    void OnMade() override;
    // That of the words goes first, whichever was shown last.
    bool OnInput() override { return false; }
    void ShowPlace(const SpecialEvent::Tableau& tableau);
    void BringOn(const SpecialEvent::Tableau& tableau);
    stage::Routine BurnDown(Action<bool> dark);

    stage::Object *lit = nullptr, *places = nullptr, *troupes = nullptr;
};

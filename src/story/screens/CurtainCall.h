#pragma once

#include "Routine.h"
#include "foundation/telling/Script.h"
#include "foundation/views/View.h"
#include "story/SpecialEvent.h"

// The epilogues: one place after the other fades in by lamplight, and the people of whom the text tells take
// their bow before it. The text itself is shown by TempSceneCanvas.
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
    // Takes no input, so that TempSceneCanvas gets it, whichever of the two views was shown last.
    bool OnInput() override { return false; }
    void ShowPlace(const SpecialEvent::Tableau& tableau);
    void BringOn(const SpecialEvent::Tableau& tableau);
    stage::Routine BurnDown(Action<bool> dark);

    stage::Object *lit = nullptr, *places = nullptr, *troupes = nullptr;
};

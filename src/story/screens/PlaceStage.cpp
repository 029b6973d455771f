#include "story/screens/PlaceStage.h"

#include "Box.h"
#include "Templates.h"
#include "Time.h"
#include "config/names/CharacterIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "npc/GameCharacter.h"
#include "story/Deeds.h"

void PlaceStage::OnMade()
{
    puppets = &BindObject(Owner(), "角儿").Get<PuppetStage>();
    PuppetStage::ofPlace = *puppets;
    Owner().Get<stage::Box>().tint.a = 0;
}

void PlaceStage::OnFrame()
{
    const bool speaks = DialogManager::WordsShow() && !(waitsForPuppets && puppets->IsEmpty());
    const GameCharacter* speaker = speaks ? DialogManager::GetInstance().Speaking() : nullptr;
    if (speaker && !TempSceneCanvas::isActive())
        BringOn(*speaker);
    else if (!speaks && !Script::Running() && !puppets->IsEmpty())
        puppets->Clear();

    const bool isPlayed = speaks || (opensForWalks ? puppets->IsActing() : !puppets->IsEmpty());
    const auto turn = [](float& share, bool up)
    {
        constexpr float fade = 0.2f; // seconds
        const float step = stage::Time::Frame() / fade;
        share = std::clamp(share + (up ? step : -step), 0.f, 1.f);
    };
    turn(play, isPlayed);
    turn(dusk, isPlayed || InteractiveSelectView::IsOverSomebody());
    Owner().Get<stage::Box>().tint.a = play;
    bystanders.tint.a = 1 - play;
    stage::Bind<stage::Box>(Owner(), "夜幕").tint.a = veil;
    Run(darken, dusk);
}

// To the first free place of their own side, or else of the other.
void PlaceStage::BringOn(const GameCharacter& speaker)
{
    constexpr int placesASide = 4;
    if (puppets->IsEmpty())
        Story::Stand({CharacterIndex::zud});
    if (puppets->Has(std::string(NameOf(speaker.index))))
        return;
    const float ownSide = Story::InParty(speaker.index) ? -1 : 1;
    for (const float side : {ownSide, -ownSide})
        for (int place = 0; place < placesASide; ++place)
            if (const float x = side * PuppetStage::Mark(place); puppets->IsFree(x))
            {
                Story::Enter(speaker.index, {x + side * 200, PuppetStage::floor}, PuppetStage::manHeight);
                return Story::StepTo(speaker.index, x, 0.3f);
            }
}

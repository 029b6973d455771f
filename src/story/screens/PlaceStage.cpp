#include "story/screens/PlaceStage.h"

#include "Box.h"
#include "Templates.h"
#include "Time.h"
#include "config/names/CharacterIndex.h"
#include "config/registries/ItemConfig.h"
#include "content/ItemData.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "foundation/views/SceneFade.h"
#include "npc/GameCharacter.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "ui/pictures/ItemPlates.h"

#include <algorithm>

void PlaceStage::OnMade()
{
    puppets = &BindObject(Owner(), "角儿").Get<PuppetStage>();
    PuppetStage::ofPlace = *puppets;
    Owner().Get<stage::Box>().tint.a = 0;
}

static bool IsStranger(const GameCharacter* speaker)
{
    return !Story::InParty(speaker->index);
}

static bool IsHero(const GameCharacter* speaker)
{
    return speaker->index == CharacterIndex::zud;
}

void PlaceStage::OnFrame()
{
    std::vector<const GameCharacter*> speakers;
    if (DialogManager::WordsShow())
        speakers = DialogManager::GetInstance().Speakers();
    const bool opens = !ignoresRemarks || !puppets->IsEmpty() || std::ranges::any_of(speakers, IsStranger);
    const bool speaks = DialogManager::WordsShow() && opens;
    if (speaks && !TempSceneCanvas::isActive())
        BringOn(speakers);
    else if (!speaks && !Script::Running() && !puppets->IsEmpty())
        puppets->Freeze(); // they fade with the stage

    const bool isPlayed = speaks || (!givesWay && !puppets->IsEmpty());
    const auto turn = [](float& share, bool up)
    {
        constexpr float fade = 0.2f; // seconds
        // If the story begins as the party arrives, nobody has seen the place yet.
        const float step = up && SceneFade::IsDark() ? 1 : stage::Time::FrameSeconds() / fade;
        share = std::clamp(share + (up ? step : -step), 0.f, 1.f);
    };
    turn(play, isPlayed);
    turn(dusk, isPlayed || InteractiveSelectView::IsOverSomebody());
    if (puppets->IsFrozen() && (isPlayed || play == 0))
        puppets->Clear();
    Owner().Get<stage::Box>().tint.a = play;
    bystanders.tint.a = 1 - play;
    stage::Bind<stage::Box>(Owner(), "夜幕").tint.a = veil;
    stage::Bind<stage::Box>(Owner(), "灯").tint.a = lamp;
    Run(darken, dusk);
}

// If a story ends as its picture is taken away, the stage behind that is cleared and closed at once:
// otherwise it would show its old puppets again while it fades.
void PlaceStage::OnLateFrame()
{
    const bool hangs = &Story::Puppets() != puppets;
    const bool isActed = !puppets->IsEmpty() && Script::Running();
    if (!std::exchange(pictureHung, hangs) || hangs || isActed || DialogManager::WordsShow())
        return;
    puppets->Clear();
    play = dusk = 0;
    Owner().Get<stage::Box>().tint.a = 0;
    bystanders.tint.a = 1;
    Run(darken, dusk);
}

// Puts each speaker in the first free place of their own side, or else of the other. They walk in only if
// the stage is open already.
void PlaceStage::BringOn(const std::vector<const GameCharacter*>& speakers)
{
    const bool isOpen = play > 0;
    if (puppets->IsEmpty() && !speakers.empty())
    {
        Story::Stand(std::ranges::all_of(speakers, IsHero) ? std::vector{CharacterIndex::zud}
                                                           : Story::HeroAndCompanion());
        const std::string silent = silentFigure ? silentFigure() : "";
        if (!silent.empty() && std::ranges::none_of(speakers, [&](const GameCharacter* speaker)
                                                    { return NameOf(speaker->index) == silent; }))
            Story::Extras{{silent}, 1}.Stand(PuppetStage::Mark(0));
    }
    for (const GameCharacter* speaker : speakers)
    {
        if (puppets->Has(std::string(NameOf(speaker->index))))
            continue;
        const std::optional<float> x = FreePlace(Story::InParty(speaker->index) ? -1.f : 1.f);
        if (!x)
            return;
        const float stepIn = isOpen ? std::copysign(200.f, *x) : 0;
        Story::Enter(speaker->index, *x + stepIn);
        if (isOpen)
            Story::StepTo(speaker->index, *x, 0.3f);
    }
}

std::optional<float> PlaceStage::FreePlace(float ownSide) const
{
    constexpr int placesASide = 4;
    for (const float side : {ownSide, -ownSide})
        for (int place = 0; place < placesASide; ++place)
            if (const float x = side * PuppetStage::Mark(place); puppets->IsFree(x))
                return x;
    return std::nullopt;
}

void Story::ShowHandOver(CharacterIndex giver, CharacterIndex taker, ItemIndex thing)
{
    const std::string from(NameOf(giver)), to(NameOf(taker));
    if (!Puppets().Has(from) || !Puppets().Has(to))
        Stand(HeroAndCompanion(), {giver == CharacterIndex::zud ? taker : giver});
    const ItemData& item = *ItemConfig::GetItemData(thing);
    const float size = item.equipmentType == EquipmentType::武器 ? 230 : 120;
    Puppets().HandOver(stage::Pictures::Load(ItemPlates::ShapePathOf(item)), size, from, to);
}

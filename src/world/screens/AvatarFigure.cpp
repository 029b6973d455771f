#include "world/screens/AvatarFigure.h"

#include "Figure.h"
#include "Sprite.h"
#include "Templates.h"
#include "Time.h"
#include "config/names/CharacterIndex.h"
#include "config/names/Direction.h"
#include "foundation/telling/Story.h"
#include "foundation/views/ToastManager.h"
#include "npc/GameCharacter.h"
#include "skills/patterns/Effect.h"
#include "state/PartyBuff.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "world/BuffGlow.h"
#include "world/screens/ActorController.h"

#include <algorithm>

using namespace stage;

void AvatarFigure::OnMade()
{
    body = &BindObject(Owner(), "身");
    figure = &Bind<Figure>(Owner(), "人");
    figure->atRest = true;
    boat = &BindObject(Owner(), "船");
    ring = &BindObject(Owner(), "圈");
    shadow = &BindObject(Owner(), "影");
    characterSortCallback = GameParty::characterSortCallback.Add(*this, [this] { RefreshTeamLeader(); });
    figure->Dress(std::string(NameOf(CharacterIndex::zud)));
    RefreshTeamLeader();
}

void AvatarFigure::RefreshTeamLeader()
{
    const auto& party = GameParty::GameCharacters();
    if (!party.empty() && GameParty::GameBattlers().front())
        figure->Dress(LookOf(party.front()->index));
}

void AvatarFigure::Show(bool walking, bool onBoard)
{
    body->scale.x = GameParty::Face() == Direction::Right ? 1 : -1;
    Sail(onBoard);

    constexpr float stride = 1.7f; // a run that one can look at for hours
    const bool strides = walking && !onBoard;
    figure->speed = strides ? stride : 1;
    if (const char* track = strides ? "walk" : "idle"; figure->Track() != track)
        figure->Play(track, true);
}

// During the first step onto the water or ashore, boat and ring take turns.
void AvatarFigure::Sail(bool onBoard)
{
    const float step = Time::FrameSeconds() / ActorController::moveDuration, goal = onBoard ? 1 : 0;
    afloat = std::clamp(goal, afloat.value_or(goal) - step, afloat.value_or(goal) + step);
    boat->SetActive(*afloat > 0);
    for (const auto& part : boat->Children())
        part->Get<Sprite>().tint.a = *afloat;
    ring->Get<Sprite>().tint.a = 1 - *afloat;
    shadow->scale = Vec2{0.6f, 1} + Vec2{0.9f, 0.5f} * *afloat;
}

static Routine ToastOnCue(Effect effect, std::string text)
{
    co_await effect.Cue();
    ToastManager::ShowToast(text);
}

void ShowOverTheAvatar(const PartyBuff& buff)
{
    ActorController* avatar = ActorController::Current();
    if (!avatar)
        return;
    const Effect effect("团队buff/" + buff.effectName(), avatar->Owner(), {0, 0.75f, -0.0001f});
    avatar->Owner().Run(ToastOnCue(effect.Scaled(1.6f), buff.description()));
}

#include "foundation/telling/Story.h"

#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/effects/RVTimer.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/telling/InteractiveSelectView.h"

#include <cmath>

namespace Story
{

namespace
{

Action<> Done(const Reply<bool>& reply)
{
    return [answer = reply.Answer()]
    {
        answer(true);
    };
}

// Where somebody stands who has so many others before him.
float PlaceInRow(float first, int place)
{
    return first + std::copysign(PuppetStage::Mark(place) - PuppetStage::Mark(0), first);
}

} // namespace

PuppetStage& Puppets()
{
    const bool hangs = TempSceneCanvas::isActive() && TempSceneCanvas::Puppets().Owner().Showing();
    return hangs || !PuppetStage::ofPlace ? TempSceneCanvas::Puppets() : *PuppetStage::ofPlace;
}

IgnorableReply Say(Speaker speaker, std::string text)
{
    const Reply<bool> dismissed;
    DialogManager::Show(std::move(speaker), Worded(text), {}, dismissed.Answer());
    return dismissed;
}

IgnorableReply Narrate(std::string text)
{
    return Say(nullptr, std::move(text));
}

Reply<bool> SayAndStay(Speaker speaker, std::string text)
{
    const Reply<bool> typedOut;
    DialogManager::Show(std::move(speaker), Worded(text), typedOut.Answer(), {});
    return typedOut;
}

Reply<int> Choose(const std::vector<Option>& options)
{
    std::vector<std::string> texts;
    for (const Option& option : options)
        texts.push_back(Worded(option.text));
    const auto isOpen = [&](int i)
    {
        return i >= std::ssize(options) || options[i].open;
    };
    const Reply<int> reply;
    const auto& view = InteractiveSelectView::ShowSelectView(texts, isOpen, reply.Answer());
    for (std::size_t i = 0; i < options.size(); i++)
        view.SelectButtons()[i]->SetSeal(options[i].seal);
    return reply;
}

Reply<bool> Overlay(std::string text, float fadeIn, float fadeOut, float stays)
{
    const Reply<bool> reply;
    TempSceneCanvas::ShowText(Worded(text), fadeIn, stays, fadeOut, Done(reply));
    return reply;
}

Reply<bool> Overlay(std::string text, std::string picture, float fadeIn, float fadeOut)
{
    const Reply<bool> reply;
    TempSceneCanvas::ShowText(Worded(text), picture, fadeIn, fadeOut, Done(reply));
    return reply;
}

Reply<bool> Caption(std::string text, float fadeIn, float fadeOut)
{
    constexpr TempSceneCanvas::Color lowLight{0.07f, 0.03f, 0.02f, 0.4f};
    constexpr float belowTheirFeet = -720;
    const Reply<bool> reply;
    TempSceneCanvas::ShowText(Worded(text), {.show = fadeIn, .hide = fadeOut},
                              {.color = lowLight, .above = belowTheirFeet}, Done(reply));
    return reply;
}

Reply<bool> Later(std::string text, float fades, Action<> next)
{
    const Reply<bool> reply;
    TempSceneCanvas::ShowText(Worded(text), {.show = fades, .stop = 0.2f, .hide = fades},
                              {.hidesPicture = true, .next = std::move(next)}, Done(reply));
    return reply;
}

void ShowPicture(const std::string& picture)
{
    TempSceneCanvas::ShowBackground(picture);
}

void ChangePicture(const std::string& picture)
{
    TempSceneCanvas::ChangeBackground(picture);
}

void HidePicture()
{
    TempSceneCanvas::HideCanvas();
}

void Stand(const std::vector<CharacterIndex>& left, const std::vector<CharacterIndex>& right)
{
    Puppets().Clear();
    for (int place = 0; const CharacterIndex who : left)
        Enter(who, -PuppetStage::Mark(place++));
    for (int place = 0; const CharacterIndex who : right)
        Enter(who, PuppetStage::Mark(place++));
}

void ComeOn(CharacterIndex who, float x, float seconds)
{
    Enter(who, std::copysign(PuppetStage::wings, x));
    StepTo(who, x, seconds);
}

void ComeOn(const std::vector<CharacterIndex>& row, float x, float seconds)
{
    for (int place = 0; const CharacterIndex who : row)
        ComeOn(who, PlaceInRow(x, place++), seconds);
}

stage::Figure& Enter(CharacterIndex who, Spot feet, float height)
{
    return Puppets().Enter(std::string(NameOf(who)), feet, height, LookOf(who));
}

stage::Figure& Enter(const One& thing, Spot feet, float height)
{
    return Puppets().Enter(thing.name, feet, height);
}

void StepTo(const Who& who, float x, float seconds, float leap)
{
    for (int place = 0; const One& one : who.all)
        Go(one, PlaceInRow(x, place++), seconds, leap);
}

void Go(const Who& who, Spot to, float seconds, float leap)
{
    for (const One& one : who.all)
        Puppets().Go(one.name, to, seconds, leap);
}

void GoOff(const Who& who, float seconds)
{
    for (const One& one : who.all)
        Puppets().Exit(one.name, seconds);
}

void Vanish(const Who& who, float seconds)
{
    for (const One& one : who.all)
        Puppets().Vanish(one.name, seconds);
}

void LookAt(const Who& who, const One& whom)
{
    for (const One& one : who.all)
        Puppets().LookAt(one.name, whom.name);
}

void Wear(const Who& who, const std::string& skin)
{
    for (const One& one : who.all)
        Puppets().Wear(one.name, skin);
}

void Act(const Who& who, const std::string& track)
{
    for (const One& one : who.all)
        Puppets().Act(one.name, track);
}

void Hold(CharacterIndex who, const std::string& thing)
{
    Puppets().Enter(thing, Puppets().HandOf(std::string(NameOf(who))));
    HandTo(who, thing, 0);
}

void HandTo(CharacterIndex whom, const std::string& thing, float seconds)
{
    Puppets().Hand(thing, std::string(NameOf(whom)), seconds);
}

void DrawAll()
{
    Puppets().DrawAll();
}

void Spar(const One& one, const One& other, int passes)
{
    Puppets().Spar(one.name, other.name, passes);
}

void Flash(const std::string& effect, stage::Vec2 place, float height, int passes)
{
    // In a scene that is skipped all would be heard at once.
    Puppets().Flash(effect, place, height, passes, !DialogManager::Skips());
}

void PutOut(const std::string& effect)
{
    Puppets().PutOut(effect);
}

Reply<int> Show(EventDisplayData panel)
{
    const Reply<int> reply;
    EventDisplayView::Show(std::move(panel), reply.Answer());
    return reply;
}

Reply<bool> Wait(float seconds)
{
    if (!DialogManager::Skips() || TempSceneCanvas::Tells())
        return Pause(seconds);
    Puppets().Arrive();
    return Reply<bool>::Given(true);
}

Reply<bool> Pause(float seconds)
{
    const Reply<bool> reply;
    RVTimer::StartDelay(seconds, [answer = reply.Answer()](RVTimerData&) { answer(true); });
    return reply;
}

IgnorableReply Sound(const std::string& name)
{
    return Sound(name, 1, 1);
}

IgnorableReply Sound(const std::string& name, float volume, float speed)
{
    const Reply<bool> reply;
    AudioPlayer::PlayBGS(name, volume, speed, Done(reply));
    return reply;
}

Reply<bool> CityStarts()
{
    const auto reply = Reply<bool>::Distant();
    EventCallback::citySenceCallback = Done(reply);
    return reply;
}

Reply<bool> WorldStarts()
{
    const auto reply = Reply<bool>::Distant();
    EventCallback::worldSenceCallback = Done(reply);
    return reply;
}

Reply<bool> DungeonStarts()
{
    const auto reply = Reply<bool>::Distant();
    EventCallback::secretPlaceSenceCallback = [done = Done(reply)](SecretPlaceManager&)
    {
        done();
    };
    return reply;
}

// Nothing owns this reply's answer, so the script that waits for it is destroyed.
Reply<bool> End()
{
    return {};
}

} // namespace Story

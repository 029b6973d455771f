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

} // namespace

PuppetStage& Puppets()
{
    const bool hangs = TempSceneCanvas::isActive() && TempSceneCanvas::Puppets().Owner().Showing();
    return hangs || !PuppetStage::ofPlace ? TempSceneCanvas::Puppets() : *PuppetStage::ofPlace;
}

IgnorableReply Say(Speaker speaker, std::string text)
{
    const Reply<bool> reply;
    DialogManager::Show(std::move(speaker), Worded(text), reply.Answer());
    return reply;
}

IgnorableReply Narrate(std::string text)
{
    return Say(nullptr, std::move(text));
}

Reply<bool> SayAndStay(Speaker speaker, std::string text)
{
    const Reply<bool> reply;
    DialogManager::Show(std::move(speaker), Worded(text), reply.Answer(), {});
    return reply;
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

Reply<bool> Later(std::string text, float fades)
{
    const Reply<bool> reply;
    TempSceneCanvas::ShowTextHideImage(Worded(text), fades, Done(reply));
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
        Enter(who, {-PuppetStage::Mark(place++), PuppetStage::floor});
    for (int place = 0; const CharacterIndex who : right)
        Enter(who, {PuppetStage::Mark(place++), PuppetStage::floor});
}

void ComeOn(CharacterIndex who, float x, float seconds)
{
    Enter(who, {std::copysign(PuppetStage::wings, x), PuppetStage::floor});
    StepTo(who, x, seconds);
}

void StepTo(CharacterIndex who, float x, float seconds, float leap)
{
    Go(who, {x, PuppetStage::floor}, seconds, leap);
}

void GoOff(CharacterIndex who, float seconds)
{
    Puppets().Exit(std::string(NameOf(who)), seconds);
}

void Vanish(CharacterIndex who, float seconds)
{
    Puppets().Vanish(std::string(NameOf(who)), seconds);
}

void Enter(CharacterIndex who, stage::Vec2 feet, float height)
{
    Puppets().Enter(std::string(NameOf(who)), feet, height, LookOf(who));
}

void Go(CharacterIndex who, stage::Vec2 to, float seconds, float leap)
{
    Puppets().Go(std::string(NameOf(who)), to, seconds, leap);
}

void LookAt(CharacterIndex who, CharacterIndex whom)
{
    Puppets().LookAt(std::string(NameOf(who)), std::string(NameOf(whom)));
}

void Wear(CharacterIndex who, const std::string& skin)
{
    Puppets().Wear(std::string(NameOf(who)), skin);
}

void Act(CharacterIndex who, const std::string& track)
{
    Puppets().Act(std::string(NameOf(who)), track);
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

void Spar(CharacterIndex one, CharacterIndex other, int passes)
{
    Puppets().Spar(std::string(NameOf(one)), std::string(NameOf(other)), passes);
}

void Flash(const std::string& effect, stage::Vec2 place, float height, int passes)
{
    // In a scene that is skipped all would be heard at once.
    Puppets().Flash(effect, place, height, passes, !DialogManager::Skips());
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

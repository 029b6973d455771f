#include "foundation/views/TranslationCanvas.h"

#include "Box.h"
#include "Time.h"
#include "foundation/effects/RVTimer.h"
#include "foundation/telling/TempSceneCanvas.h"

#include <algorithm>

void TranslationCanvas::OnMade()
{
    background1 = &stage::Bind<stage::Box>(Owner(), "上幕");
    background2 = &stage::Bind<stage::Box>(Owner(), "下幕");
}

void TranslationCanvas::Show(TranslationType type, float duration, Action<> action)
{
    GetInstance().Begin(State::StateShow, type, duration, std::move(action));
}

void TranslationCanvas::Hide(TranslationType type, float duration, Action<> action)
{
    GetInstance().Begin(State::StateHide, type, duration, std::move(action));
}

void TranslationCanvas::Begin(State newState, TranslationType type, float seconds, Action<> action)
{
    View::Show();
    state = newState;
    translationType = type;
    duration = std::max(seconds, 0.0001f);
    covered = newState == State::StateShow ? 0 : 1;
    Place();
    // If this cuts a move short, the callback of that move still runs.
    const Action<> displaced = std::exchange(callback, std::move(action));
    Run(displaced);
}

void TranslationCanvas::Place()
{
    const bool closes = translationType == TranslationType::Close;
    const float apart = closes ? (1 - covered) * background1->Size().y : 0;
    background1->Owner().position.y = background1->Size().y / 2 + apart;
    background2->Owner().position.y = -background2->Size().y / 2 - apart;
    background1->tint.a = background2->tint.a = closes ? 1 : covered;
}

void TranslationCanvas::OnFrame()
{
    if (state == State::StateStop)
        return;
    const bool covers = state == State::StateShow;
    const float step = stage::Time::FrameSeconds() / duration;
    covered = std::clamp(covered + (covers ? step : -step), 0.f, 1.f);
    Place();
    if (covered != (covers ? 1 : 0))
        return;
    state = State::StateStop;
    if (!covers)
        View::Hide();
    const Action<> ended = std::exchange(callback, nullptr);
    Run(ended);
}

void TranslationCanvas::ShowAndHide(TranslationType type, float showDuration, float stopDuration,
                                    float hideDuration, Action<> action)
{
    const auto uncover = [type, hideDuration, action = std::move(action)]
    {
        Hide(type, hideDuration, action);
    };
    Show(type, showDuration,
         [stopDuration, uncover]
         {
             if (stopDuration > 0)
                 RVTimer::StartDontDestroyTimer(0, 1, stopDuration, [uncover](RVTimerData&) { uncover(); });
             else
                 uncover();
         });
}

void TranslationCanvas::ShowTranslationText(const std::string& content, const std::string& backgroundPicName,
                                            float showDuration, float hideDuration, Action<> action)
{
    Show(TranslationType::Fade, showDuration,
         [=]
         {
             GetInstance().View::Hide();
             TempSceneCanvas::Backdrop backdrop;
             if (!backgroundPicName.empty())
                 backdrop.picture = backgroundPicName;
             TempSceneCanvas::ShowText(content, {0, showDuration, hideDuration}, backdrop,
                                       [action]
                                       {
                                           TempSceneCanvas::HideText();
                                           Run(action);
                                       });
         });
}

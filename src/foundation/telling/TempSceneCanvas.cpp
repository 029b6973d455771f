#include "foundation/telling/TempSceneCanvas.h"

#include "Box.h"
#include "Input.h"
#include "Label.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "Time.h"
#include "foundation/effects/PictureLife.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/TypingSteps.h"

#include <algorithm>

using stage::Color;

namespace
{

constexpr float defaultStop = 0.2f, defaultFade = 0.5f;

Color Faded(Color color, float share)
{
    color.a *= share;
    return color;
}

// People who come before a picture that has been seen without them fade in, as they do in the street.
void FadeIn(PuppetStage& puppets)
{
    constexpr float fade = 0.2f; // seconds
    float& share = puppets.Owner().Get<stage::Box>().tint.a;
    share = puppets.IsBare() ? 0 : std::min(share + stage::Time::FrameSeconds() / fade, 1.f);
}

// The page's lamps show only while it is black.
void Tint(stage::PictureBox& page, Color color)
{
    page.tint = color;
    stage::Bind<stage::Box>(page.Owner(), "灯").tint.a = color.r + color.g + color.b == 0 ? color.a : 0;
}

} // namespace

void TempSceneCanvas::OnMade()
{
    backgroundImage = &stage::Bind<stage::PictureBox>(Owner(), "背景");
    life = &stage::BindObject(Owner(), "生息");
    puppets = &stage::Bind<PuppetStage>(Owner(), "戏台");
    // These are the lamps that show on a black page.
    BringToLife(stage::BindObject(Owner(), "垂灯"), "框架/幕间");
    textBackgroundColor = &stage::Bind<stage::PictureBox>(Owner(), "底色");
    centerText = &stage::Bind<stage::Label>(Owner(), "旁白");
    continueMark = &stage::BindObject(Owner(), "待续");
    TakePictureDown();
    HideCenterText();
}

void TempSceneCanvas::ShowText(const std::string& content, const Fades& fades, const Backdrop& backdrop,
                               Action<> action)
{
    TempSceneCanvas& canvas = GetInstance();
    canvas.HideCenterText();
    canvas.Show();
    canvas.callback = std::move(action);
    canvas.telling = canvas.Owner().Run(canvas.Tell(content, fades, backdrop));
}

// Fades the backdrop in, then types the text.
stage::Routine TempSceneCanvas::Tell(std::string content, Fades fades, Backdrop backdrop)
{
    isLoadingText = true;
    if (fades.show > 0)
    {
        ShowBackgroundColor(Faded(backdrop.color, 0));
        co_await stage::NextFixedStep();
        for (int step = 1; step < fadeSteps; ++step)
        {
            ShowBackgroundColor(Faded(backdrop.color, static_cast<float>(step) / fadeSteps));
            co_await stage::Seconds(fades.show / fadeSteps);
        }
    }
    ShowCenterText(content, fades, backdrop);
    for (const int letters : TypingSteps(content))
    {
        centerText->ShowLetters(letters);
        co_await stage::Seconds(textSpeed);
    }
    isLoadingText = false;
}

void TempSceneCanvas::ShowCenterText(const std::string& content, const Fades& fades, const Backdrop& backdrop)
{
    ShowBackgroundColor(backdrop.color);
    if (backdrop.hidesPicture)
        TakePictureDown();
    if (backdrop.picture)
        ShowBackground(*backdrop.picture);
    Run(backdrop.next);
    centerText->Owner().SetActive(true);
    centerText->Owner().position.y = backdrop.above;
    centerText->SetText(content);
    centerText->ShowLetters(0);
    stage::Pointer::IgnoreUntilSeen();
    centerTextDuration = fades.stop;
    hideDuration = fades.hide;
}

void TempSceneCanvas::OnFrame()
{
    if (centerTextDuration >= 0 && !isLoadingText)
        centerTextDuration -= stage::Time::FrameSeconds();
    continueMark->SetActive(AwaitsReader() && stage::Pointer::HasSeen());
    FadeIn(*puppets);
}

bool TempSceneCanvas::AwaitsReader() const
{
    return centerText->Owner().Active() && !isLoadingText && centerTextDuration < 0 && !willHide;
}

bool TempSceneCanvas::OnInput()
{
    using stage::Input;
    const bool keyHeld = Input::ActionHeld("RVSubmit") || Input::ActionHeld("Cancel");
    const bool keyTapped = Input::ActionDown("RVSubmit") || Input::ActionDown("Cancel");
    const bool clicked = Input::ButtonHeldOrTapped(0) && stage::Pointer::HasSeen();
    if (!(keyHeld || keyTapped || clicked) || !AwaitsReader())
        return false;
    if (hideDuration > 0)
        telling = Owner().Run(Dismiss());
    else
        Finish();
    return false;
}

stage::Routine TempSceneCanvas::Dismiss()
{
    willHide = true;
    const Color backdrop = textBackgroundColor->tint;
    const float interval = hideDuration / fadeSteps;
    co_await stage::NextFixedStep();
    for (int step = 1; step < fadeSteps; ++step)
    {
        const float left = 1 - static_cast<float>(step) / fadeSteps;
        Tint(*textBackgroundColor, Faded(backdrop, left));
        centerText->Owner().Get<stage::Box>().tint.a = left;
        co_await stage::Seconds(interval);
    }
    Finish();
}

void TempSceneCanvas::Finish()
{
    const Action<> dismissed = std::exchange(callback, nullptr);
    HideCenterText();
    Run(dismissed);
}

void TempSceneCanvas::HideCenterText()
{
    telling.Stop();
    willHide = false;
    isLoadingText = false;
    hideDuration = 0;
    callback = nullptr;
    centerText->Owner().SetActive(false);
    centerText->Owner().Get<stage::Box>().tint = {};
    textBackgroundColor->Owner().SetActive(false);
    if (!backgroundImage->Owner().Active())
        Hide();
}

PuppetStage& TempSceneCanvas::Puppets()
{
    return *GetInstance().puppets;
}

void TempSceneCanvas::TakePictureDown()
{
    puppets->Clear();
    life->DestroyChildren();
    backgroundImage->picture = nullptr;
    backgroundImage->Owner().SetActive(false);
}

void TempSceneCanvas::ShowBackgroundImage(stage::PicturePtr sprite, Color color)
{
    if (sprite != backgroundImage->picture)
        puppets->Owner().Get<stage::Box>().tint.a = 1;
    TakePictureDown();
    backgroundImage->picture = std::move(sprite);
    backgroundImage->tint = color;
    backgroundImage->Owner().SetActive(true);
    Show();
}

void TempSceneCanvas::ShowBackgroundColor(Color color)
{
    Tint(*textBackgroundColor, color);
    textBackgroundColor->Owner().SetActive(true);
    Show();
}

void TempSceneCanvas::ShowText(const std::string& content, Action<> action)
{
    ShowText(content, Fades{}, {}, std::move(action));
}

void TempSceneCanvas::ShowText(const std::string& content, float showDuration, float hideDuration,
                               Action<> action)
{
    ShowText(content, Fades{showDuration, 0, hideDuration}, {}, std::move(action));
}

void TempSceneCanvas::ShowText(const std::string& content, float showDuration, float duration,
                               float hideDuration, Action<> action)
{
    ShowText(content, Fades{showDuration, duration, hideDuration}, {}, std::move(action));
}

void TempSceneCanvas::ShowText(const std::string& content, Color backgroundColor, float showDuration,
                               float duration, float hideDuration, Action<> action)
{
    ShowText(content, Fades{showDuration, duration, hideDuration}, {backgroundColor}, std::move(action));
}

void TempSceneCanvas::ShowText(const std::string& content, const std::string& backgroundPicName,
                               float showDuration, float hideDuration, Action<> action)
{
    ShowText(content, Fades{showDuration, defaultStop, hideDuration}, {black, backgroundPicName},
             std::move(action));
}

void TempSceneCanvas::ShowText(const std::string& content, const std::string& backgroundPicName,
                               float duration, Action<> action)
{
    ShowText(content, backgroundPicName, duration, duration, std::move(action));
}

void TempSceneCanvas::ShowText(const std::string& content, Color backgroundColor,
                               const std::string& backgroundPicName, float showDuration, float stopDuration,
                               float hideDuration, Action<> action)
{
    ShowText(content, Fades{showDuration, stopDuration, hideDuration}, {backgroundColor, backgroundPicName},
             std::move(action));
}

void TempSceneCanvas::ShowFadeText(const std::string& content, Action<> action)
{
    ShowText(content, defaultFade, defaultFade, std::move(action));
}

void TempSceneCanvas::ShowFadeText(const std::string& content, const std::string& backgroundPicName,
                                   Action<> action)
{
    ShowFadeText(content, backgroundPicName, defaultFade, std::move(action));
}

void TempSceneCanvas::ShowFadeText(const std::string& content, const std::string& backgroundPicName,
                                   float duration, Action<> action)
{
    ShowText(content, backgroundPicName, duration, std::move(action));
}

void TempSceneCanvas::ShowTextHideImage(const std::string& content, float duration, Action<> action)
{
    ShowTextHideImage(content, duration, duration, std::move(action));
}

void TempSceneCanvas::ShowTextHideImage(const std::string& content, float showDuration, float hideDuration,
                                        Action<> action)
{
    ShowTextHideImage(content, black, showDuration, defaultStop, hideDuration, std::move(action));
}

void TempSceneCanvas::ShowTextHideImage(const std::string& content, Color backgroundColor, float showDuration,
                                        float stopDuration, float hideDuration, Action<> action)
{
    ShowText(content, Fades{showDuration, stopDuration, hideDuration}, {backgroundColor, {}, true},
             std::move(action));
}

void TempSceneCanvas::ShowBackground(const std::string& spriteName, Color color)
{
    ShowBackground(stage::Pictures::Load("UIResource/场景/" + spriteName), color);
    BringToLife(*GetInstance().life, "场景/" + spriteName);
}

void TempSceneCanvas::ChangeBackground(const std::string& spriteName)
{
    TempSceneCanvas& canvas = GetInstance();
    canvas.backgroundImage->picture = stage::Pictures::Load("UIResource/场景/" + spriteName);
    canvas.life->DestroyChildren();
    BringToLife(*canvas.life, "场景/" + spriteName);
}

void TempSceneCanvas::ShowBackground(stage::PicturePtr sprite, Color color)
{
    GetInstance().ShowBackgroundImage(std::move(sprite), color);
}

void TempSceneCanvas::ShowBackground(Color color)
{
    GetInstance().ShowBackgroundColor(color);
}

void TempSceneCanvas::HideText()
{
    GetInstance().HideCenterText();
}

void TempSceneCanvas::HideCanvas()
{
    TempSceneCanvas& canvas = GetInstance();
    canvas.TakePictureDown();
    canvas.HideCenterText();
}

#pragma once

#include "Geometry.h"
#include "Picture.h"
#include "foundation/views/View.h"

#include <optional>
#include <string>

namespace stage
{
class Label;
class PictureBox;
} // namespace stage

class PuppetStage;

// The narration of a story: a picture of the place, and over it a text that is typed out and waits to be
// read. It never takes the input from what lies beneath.
class TempSceneCanvas : public ViewOf<TempSceneCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/TempSceneCanvas";
    static constexpr bool lasting = false;
    using Color = stage::Color;
    static constexpr Color black{0, 0, 0, 1};

    // Seconds: for the backdrop to fade in, for the text to stay at least, for both to fade out.
    struct Fades
    {
        float show = 0, stop = 0, hide = 0;
    };
    // What lies behind a text. Without `picture`, the one that shows already stays.
    struct Backdrop
    {
        Color color = black;
        std::optional<std::string> picture = {};
        bool hidesPicture = false;
        float above = 0;    // how far the text is above the middle of the view
        Action<> next = {}; // runs once the colour hides the view, to set the scene that will follow the text
    };
    // The action runs once the reader has dismissed the text, and never if another text replaces this one.
    static void ShowText(const std::string& content, const Fades& fades, const Backdrop& backdrop,
                         Action<> action);

    static void ShowText(const std::string& content, Action<> action);
    static void ShowText(const std::string& content, float showDuration, float hideDuration, Action<> action);
    static void ShowText(const std::string& content, float showDuration, float duration, float hideDuration,
                         Action<> action);
    static void ShowText(const std::string& content, Color backgroundColor, float showDuration,
                         float duration, float hideDuration, Action<> action);
    static void ShowText(const std::string& content, const std::string& backgroundPicName, float showDuration,
                         float hideDuration, Action<> action);
    static void ShowText(const std::string& content, const std::string& backgroundPicName, float duration,
                         Action<> action);
    static void ShowText(const std::string& content, Color backgroundColor,
                         const std::string& backgroundPicName, float showDuration, float stopDuration,
                         float hideDuration, Action<> action);
    static void ShowFadeText(const std::string& content, Action<> action);
    static void ShowFadeText(const std::string& content, const std::string& backgroundPicName,
                             Action<> action);
    static void ShowFadeText(const std::string& content, const std::string& backgroundPicName, float duration,
                             Action<> action);
    // The picture goes when the text begins.
    static void ShowTextHideImage(const std::string& content, float duration, Action<> action);
    static void ShowTextHideImage(const std::string& content, float showDuration, float hideDuration,
                                  Action<> action);
    static void ShowTextHideImage(const std::string& content, Color backgroundColor, float showDuration,
                                  float stopDuration, float hideDuration, Action<> action);

    // A picture of "UIResource/场景/".
    static void ShowBackground(const std::string& spriteName, Color color = {});
    static void ShowBackground(stage::PicturePtr sprite, Color color = {});
    // Covers picture and puppets with a colour, until the next text or HideText.
    static void ShowBackground(Color color);
    // Replaces the picture that hangs but keeps the puppets before it. Without one it shows nothing.
    static void ChangeBackground(const std::string& spriteName);
    // The puppets before the picture. ShowBackground with a picture clears them, and so does hiding it.
    static PuppetStage& Puppets();
    // Neither runs the action that waits for the reader.
    static void HideText();
    static void HideCanvas();
    static bool isActive() { return GetInstanceActive(); }
    // A text stands there or comes, and the reader hasn't dismissed it.
    static bool Tells() { return GetInstanceActive() && GetInstance().callback; }

private:
    void OnMade() override;
    bool OnInput() override;
    void OnFrame() override;
    bool AwaitsReader() const;
    stage::Routine Tell(std::string content, Fades fades, Backdrop backdrop);
    stage::Routine Dismiss();
    void ShowCenterText(const std::string& content, const Fades& fades, const Backdrop& backdrop);
    void ShowBackgroundImage(stage::PicturePtr sprite, Color color);
    void ShowBackgroundColor(Color color);
    void HideCenterText();
    void TakePictureDown();
    void Finish();

    static constexpr float textSpeed = 0.05f; // seconds a letter
    static constexpr int fadeSteps = 20;

    stage::PictureBox *backgroundImage = nullptr, *textBackgroundColor = nullptr;
    stage::Label* centerText = nullptr;
    stage::Object *continueMark = nullptr, *life = nullptr;
    PuppetStage* puppets = nullptr;
    // Fades and types the text on screen. A new text, or hiding this one, stops it.
    stage::RoutineRun telling;
    bool isLoadingText = false, willHide = false;
    float centerTextDuration = 0, hideDuration = 0;
    Action<> callback;
};

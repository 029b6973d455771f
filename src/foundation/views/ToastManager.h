#pragma once

#include "foundation/views/View.h"

#include "Label.h"

// A line that grows in, stays a moment and folds up by itself.
class ToastTextView : public stage::Component
{
public:
    // In place of the present text, for the full time.
    void ShowText(const std::string& text, Action<> callBack);
    void Fold() { untilFolding = 0; }
    void StayFor(float seconds) { untilFolding = seconds; }
    float SecondsLeft() const { return untilFolding; }
    // Nothing once it folds up.
    std::string Words() const { return textView && untilFolding > 0 ? textView->Text() : ""; }

    float showDuration = 2, animationDuration = 0.1f;
    stage::Vec2 animationScale{0.5f, 1};

private:
    void OnMade() override;
    void OnFrame() override;
    void HideText();

    stage::Label* textView = nullptr;
    float sinceShown = -1, sinceFolding = -1; // -1: not under way
    float untilFolding = 0;
    Action<> callback;
};

// A notice that comes, stays two seconds, or longer if there is more to read, and goes by itself, or as soon
// as the player has gone on to a screen whose words it would cover.
class ToastManager : public ViewOf<ToastManager>
{
public:
    static constexpr const char* layout = "Prefab/UI/Toast提示/ToastCanvas";
    static constexpr bool lasting = false;

    // In place of the notice that shows, if any.
    static void ShowToast(const std::string& text);
    // Shows the notice higher up: for a scene in which people stand where it would be.
    static inline bool higher = false;
    // As soon as no battle shows and no scene is loading, and long enough to be read, there or in the next
    // scene.
    static void ShowOnceBack(std::string text);
    // Each view tells when it opens.
    static void HearOpened(stage::Object& view)
    {
        if (GetInstanceActive())
            opened.push_back(view);
    }
    // Nothing when none stands, or it folds up.
    static std::string Words() { return GetInstanceActive() ? Notice().Words() : ""; }

private:
    bool OnInput() override { return false; }
    void OnMade() override;
    // Keeps the notice above the answers of a question, unless they hang over somebody.
    void OnLateFrame() override;
    void MakeRoom();
    static ToastTextView& Notice() { return *GetInstance().toastTextView; }
    bool CoversWhatOpened() const;
    // Whether the player is where a notice of what came before would be in the way.
    static bool HasGoneOn();
    static stage::Routine TellOnceBack(std::string text);

    static inline std::vector<stage::Handle<stage::Object>> opened; // since the notice came
    ToastTextView* toastTextView = nullptr;
    float usualHeight = 0;
    enum class Player
    {
        Acted, // the notice has just come, as an answer to that
        Reads,
        GoesOn
    } player = Player::Acted;
};

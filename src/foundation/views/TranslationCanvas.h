#pragma once

#include "foundation/views/View.h"

namespace stage
{
class Box;
}

enum class TranslationType
{
    Close, // two panels that meet in the middle
    Fade
};

// Covers the whole view between two scenes of a story, and uncovers it again.
class TranslationCanvas : public ViewOf<TranslationCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/TranslationCanvas";
    static constexpr bool lasting = true;
    static constexpr float defaultDuration = 1;

    static void Show(TranslationType type, float duration, Action<> action = {});
    static void Hide(TranslationType type, float duration, Action<> action = {});
    // The game doesn't call these two yet. The first covers, waits, uncovers, then runs the action.
    static void ShowAndHide(TranslationType type, float showDuration, float stopDuration, float hideDuration,
                            Action<> action = {});
    // Covers, then shows a narration in place of the cover; the action runs when it has been read.
    static void ShowTranslationText(const std::string& content, const std::string& backgroundPicName,
                                    float showDuration, float hideDuration, Action<> action = {});

private:
    bool OnInput() override { return false; }
    void OnMade() override;
    void OnFrame() override;
    enum class State
    {
        StateStop,
        StateShow,
        StateHide
    };
    void Begin(State newState, TranslationType type, float seconds, Action<> action);
    void Place();

    stage::Box *background1 = nullptr, *background2 = nullptr; // the upper and the lower one
    State state = State::StateStop;
    TranslationType translationType = TranslationType::Fade;
    float duration = defaultDuration;
    float covered = 0; // 0 to 1
    Action<> callback;
};

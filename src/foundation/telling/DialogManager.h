#pragma once

#include "foundation/telling/GameDialog.h"
#include "foundation/views/View.h"

#include <deque>
#include <memory>

class SpokenLine;

// The box in which people speak, one line at a time. Lines are queued and typed out; the
// player advances them or skips them all.
class DialogManager : public ViewOf<DialogManager>
{
public:
    static constexpr const char* layout = "Prefab/UI/DialogCanvas";
    static constexpr bool lasting = false;
    static constexpr Halts halts = Halts::Party;

    // Queues the lines; there must be at least one. The callback runs when the whole queue is dismissed. If
    // an earlier callback still waits, a new one makes it run now.
    static void Show(std::vector<GameDialog> dialogs, Action<> callback = {});
    static void Show(GameDialog dialog, Action<> callback = {});
    static void Show(Speaker speaker, std::string text, LineAction hideAction = {});
    static void Show(Speaker speaker, std::string text, LineAction showAction, LineAction hideAction);
    static void Show(CharacterIndex face, std::string nameText, std::string text);
    // Takes its actions the other way round: first the hideAction.
    static void Show(stage::PicturePtr portrait, std::string nameText, std::string text,
                     Action<> hideAction = {}, Action<> showAction = {});

    static bool GetDialogActive() { return GetInstance().dialogActive; }
    // The line on screen, also while it is being dismissed; nullptr without any.
    static const GameDialog* LineOnScreen();
    // Whether words show where the box is: a line, or the question that a choice list repeats.
    static bool WordsShow();
    // The first line that the player hasn't read yet; nullptr without any.
    static const GameDialog* UnreadLine();
    // True while lines are being skipped, for the callbacks that run then.
    static bool Skips() { return skips; }
    // Who says the line on screen and those that wait behind it; neither the narrator nor anybody under
    // another name.
    std::vector<const GameCharacter*> Speakers() const;
    // The line on screen is still being typed.
    bool Loading() const { return loading; }

    void ShowNextDialog(bool skipFlag = false);
    // Hides only the box: its lines stay in the queue, and show again with the next one.
    void HideDialog();
    void OnClickSkipButton();

private:
    void OnMade() override;
    void OnLateFrame() override;
    bool OnInput() override;
    void ShowDialogList(std::vector<GameDialog> list, Action<> callback);
    void ShowDialog(const GameDialog& dialog);
    stage::Routine LoadText(std::string loadingText);
    void TellShown(bool skipFlag);
    float GetRealSpeed() const;
    bool IsSpeedUp() const { return pressTime >= pressDuration; }
    // Another view waits for an answer above the box.
    static bool Covered();

    static inline bool skips = false;
    static constexpr float textSpeed = 0.03f; // seconds a letter
    static constexpr float speedUpRate = 3;
    static constexpr float pressDuration = 1; // held so long, lines run by themselves

    SpokenLine* spokenLine = nullptr;
    stage::Object *skipButton = nullptr, *continueMark = nullptr;
    std::deque<std::shared_ptr<GameDialog>> dialogList; // the first is on screen
    Action<> action;
    bool loading = false, dialogActive = false;
    float pressTime = 0;
    int count = 0; // typewriters begun; only the newest goes on typing
};

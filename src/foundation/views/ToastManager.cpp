#include "foundation/views/ToastManager.h"

#include "Input.h"
#include "Layout.h"
#include "Scenes.h"
#include "Time.h"
#include "config/names/SceneIndex.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/CoversWords.h"

#include <algorithm>
#include <cmath>

void ToastTextView::OnMade()
{
    textView = Owner().FindBelow<stage::Label>();
}

void ToastTextView::ShowText(const std::string& text, Action<> callBack)
{
    const bool stays = Owner().Active() && sinceFolding < 0;
    if (!stays)
    {
        Owner().SetActive(true);
        Owner().scale = animationScale;
        sinceShown = 0;
    }
    sinceFolding = -1;
    untilFolding = showDuration;
    callback = std::move(callBack);
    if (!textView)
        return;
    textView->SetText(text);
    constexpr float toNotice = 0.4f, toReadALetter = 0.14f; // seconds
    untilFolding = std::max(showDuration, toNotice + toReadALetter * static_cast<float>(textView->Letters()));
    // One line, unless that would be too long: then several of about one length.
    constexpr float widest = 2400, spare = 140; // canvas units; spare for the frame, and a letter that wraps
    stage::Box& box = textView->Owner().Get<stage::Box>();
    const float length = textView->Needed(stage::Axis::Across);
    box.fitWidth = length <= widest;
    if (!box.fitWidth)
        box.SetLength(stage::Axis::Across, length / std::ceil(length / widest) + spare);
}

void ToastTextView::OnFrame()
{
    const float passed = stage::Time::FrameSeconds();
    if (sinceFolding < 0 && (untilFolding -= passed) <= 0)
        sinceFolding = 0;
    if (sinceShown >= 0)
    {
        const float grown = std::min(1.f, sinceShown / animationDuration);
        Owner().scale = animationScale + (stage::Vec2{1, 1} - animationScale) * grown;
        sinceShown = grown < 1 ? sinceShown + passed : -1;
    }
    else if (sinceFolding >= 2 * animationDuration)
        HideText();
    else if (sinceFolding >= 0)
    {
        // Flat for as long again as the folding takes.
        Owner().scale = {1, std::max(0.f, 1 - sinceFolding / animationDuration)};
        sinceFolding += passed;
    }
}

void ToastTextView::HideText()
{
    Owner().scale = {1, 1};
    sinceFolding = -1;
    Owner().SetActive(false);
    const Action<> hidden = callback;
    Run(hidden);
}

void ToastManager::OnMade()
{
    toastTextView = &stage::Bind<ToastTextView>(Owner(), "提示");
    toastTextView->Owner().SetActive(false);
    usualHeight = toastTextView->Owner().position.y;
}

void ToastManager::OnLateFrame()
{
    constexpr float aboveAnswers = 910, aboveHeads = 835;
    const bool covers =
        InteractiveSelectView::GetInstanceActive() && !InteractiveSelectView::IsOverSomebody();
    toastTextView->Owner().position.y = covers ? aboveAnswers : higher ? aboveHeads : usualHeight;
    MakeRoom();
}

void ToastManager::MakeRoom()
{
    if (player == Player::Acted)
        player = Player::Reads;
    else if (stage::Input::AnythingDown())
        player = Player::GoesOn;
    if (player == Player::GoesOn && CoversWhatOpened())
        toastTextView->Fold();
}

bool ToastManager::CoversWhatOpened() const
{
    return std::ranges::any_of(opened,
                               [this](const stage::Handle<stage::Object>& view)
                               {
                                   if (!view)
                                       return false;
                                   stage::Layout::Refresh(*view); // its words have only just come
                                   return CoversWords(toastTextView->Owner(), *view);
                               });
}

void ToastManager::ShowToast(const std::string& text)
{
    ToastManager& manager = GetInstance();
    manager.Show();
    manager.player = Player::Acted;
    opened.clear();
    manager.toastTextView->ShowText(text, [&manager] { manager.Hide(); });
}

static bool IsIn(SceneIndex scene)
{
    return stage::Scenes::Current() == static_cast<int>(scene);
}

bool ToastManager::HasGoneOn()
{
    return IsIn(SceneIndex::BattleScene) || IsIn(SceneIndex::TitleScene) ||
           GetInstance().CoversWhatOpened() || CoversWordsOfAScreen(Notice().Owner());
}

// In all, the notice stands for as long as it takes to read: another one or the next scene only interrupts
// it, and the time beside a question doesn't count, since that is read first.
stage::Routine ToastManager::TellOnceBack(std::string text)
{
    while (!stage::Scenes::Settled() || IsIn(SceneIndex::BattleScene))
        co_await stage::NextFrame();
    for (float stood = 0, toRead = 1; stood < toRead; co_await stage::NextFrame())
    {
        if (!stage::Scenes::Settled())
            continue;
        if (Words() == text)
        {
            Notice().StayFor(1);
            stood += AlertViewManager::GetAlertActive() ? 0 : stage::Time::FrameSeconds();
        }
        else if (Words().empty())
        {
            if (HasGoneOn())
                co_return;
            ShowToast(text);
            toRead = Notice().SecondsLeft();
        }
    }
}

void ToastManager::ShowOnceBack(std::string text)
{
    stage::Scenes::Lasting().Run(TellOnceBack(std::move(text)));
}

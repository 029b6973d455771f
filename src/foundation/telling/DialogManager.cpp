#include "foundation/telling/DialogManager.h"

#include "Box.h"
#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "Pointer.h"
#include "Time.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "foundation/telling/SpokenLine.h"
#include "foundation/telling/TypingSteps.h"

#include <algorithm>

using stage::Input;

void DialogManager::OnMade()
{
    spokenLine = &stage::Bind<SpokenLine>(Owner(), "台词");
    skipButton = &stage::BindObject(Owner(), "跳过");
    continueMark = &stage::BindObject(Owner(), "继续");
    skipButton->Get<stage::Button>().clicked.Add([this] { OnClickSkipButton(); });
}

void DialogManager::Show(std::vector<GameDialog> dialogs, Action<> callback)
{
    GetInstance().ShowDialogList(std::move(dialogs), std::move(callback));
}

void DialogManager::Show(GameDialog dialog, Action<> callback)
{
    std::vector<GameDialog> dialogs;
    dialogs.push_back(std::move(dialog));
    Show(std::move(dialogs), std::move(callback));
}

void DialogManager::Show(Speaker speaker, std::string text, LineAction hideAction)
{
    Show(GameDialog(std::move(speaker), std::move(text), std::move(hideAction)));
}

void DialogManager::Show(Speaker speaker, std::string text, LineAction showAction, LineAction hideAction)
{
    Show(GameDialog(std::move(speaker), std::move(text), std::move(showAction), std::move(hideAction)));
}

void DialogManager::Show(CharacterIndex face, std::string nameText, std::string text)
{
    Show(Speaker(face, std::move(nameText)), std::move(text));
}

void DialogManager::Show(stage::PicturePtr portrait, std::string nameText, std::string text,
                         Action<> hideAction, Action<> showAction)
{
    Show(Speaker(std::move(portrait), std::move(nameText)), std::move(text), std::move(showAction),
         std::move(hideAction));
}

const GameDialog* DialogManager::LineOnScreen()
{
    const DialogManager* box = Newest();
    return box && !box->dialogList.empty() ? box->dialogList.front().get() : nullptr;
}

bool DialogManager::WordsShow()
{
    return GetInstanceActive() || InteractiveSelectView::RepeatsQuestion();
}

const GameDialog* DialogManager::UnreadLine()
{
    const DialogManager* box = Newest();
    if (!box)
        return nullptr;
    const auto line = std::ranges::find(box->dialogList, false, &GameDialog::told);
    return line == box->dialogList.end() ? nullptr : line->get();
}

std::vector<const GameCharacter*> DialogManager::Speakers() const
{
    std::vector<const GameCharacter*> speakers;
    for (const auto& line : dialogList)
        if (line->character && std::ranges::count(speakers, line->character) == 0)
            speakers.push_back(line->character);
    return speakers;
}

void DialogManager::ShowDialogList(std::vector<GameDialog> list, Action<> callback)
{
    if (callback)
    {
        const Action<> displaced = std::exchange(action, nullptr);
        Run(displaced);
        action = std::move(callback);
    }
    for (GameDialog& dialog : list)
        dialogList.push_back(std::make_shared<GameDialog>(std::move(dialog)));
    if (!dialogList.empty() && !Owner().Active())
        ShowDialog(*dialogList.front());
}

void DialogManager::ShowDialog(const GameDialog& dialog)
{
    if (!Owner().Active())
    {
        View::Show();
        pressTime = 0;
    }
    dialogActive = true;
    stage::Pointer::IgnoreUntilSeen();
    spokenLine->Show(dialog);
    continueMark->SetActive(false);
    Owner().Run(LoadText(dialog.text));
}

stage::Routine DialogManager::LoadText(std::string loadingText)
{
    const int generation = ++count;
    spokenLine->Words().ShowLetters(0);
    loading = true;
    for (const int letters : TypingSteps(loadingText))
    {
        spokenLine->Words().ShowLetters(letters);
        co_await stage::Seconds(GetRealSpeed());
        if (count != generation)
            break;
    }
    // Also if a newer line has replaced this one: otherwise a choice clicked right after a skip would find
    // the box still loading, and not dismiss its question.
    loading = false;
    continueMark->SetActive(count == generation);
    TellShown(false);
}

void DialogManager::TellShown(bool skipFlag)
{
    if (dialogList.empty())
        return;
    const auto head = dialogList.front();
    head->told = true;
    const Action<bool> callback = std::exchange(head->showCallback, nullptr);
    Run(callback, skipFlag);
}

void DialogManager::ShowNextDialog(bool skipFlag)
{
    if (!dialogList.empty())
    {
        // The callback may queue lines and even advance, so this very line is removed, whichever is first by
        // then.
        const auto head = dialogList.front();
        Run(head->hideCallback, skipFlag);
        std::erase(dialogList, head);
    }
    if (!dialogList.empty())
    {
        ShowDialog(*dialogList.front());
        return;
    }
    HideDialog();
    const Action<> finished = std::exchange(action, nullptr);
    Run(finished);
}

void DialogManager::HideDialog()
{
    Hide();
    dialogActive = false;
    pressTime = 0;
    InteractiveSelectView::RepeatQuestion();
}

void DialogManager::OnClickSkipButton()
{
    const struct Skipping
    {
        Skipping() { skips = true; }
        ~Skipping() { skips = false; }
    } skipping;
    while (!dialogList.empty() && Owner().Active())
    {
        TellShown(true);
        if (Covered())
            return;
        ShowNextDialog(true);
    }
}

// While another view waits for an answer, the button to skip and the mark to go on are hidden. The mark also
// waits until a click counts.
void DialogManager::OnLateFrame()
{
    const bool covered = Covered();
    skipButton->SetActive(!covered);
    continueMark->Get<stage::Box>().tint.a = covered || !stage::Pointer::HasSeen() ? 0 : 1;
}

bool DialogManager::OnInput()
{
    if (Covered())
        return false;
    const stage::Box* skip = skipButton->Find<stage::Box>();
    const bool pressed = Input::ButtonHeldOrTapped(0) && !(skip && skip->UnderPoint(Input::Pointer()));
    const bool submits = Input::ActionHeld("RVSubmit");
    pressTime = pressed || submits ? pressTime + stage::Time::FrameSeconds() : 0;
    if (loading)
        return true;
    const bool runs = IsSpeedUp() && (pressed || submits || Input::ActionHeld("Cancel"));
    const bool clicked = pressed && Input::ButtonDown(0) && stage::Pointer::HasSeen();
    const bool advances = Input::ActionDown("RVSubmit") || Input::ActionDown("Cancel") || clicked;
    if (runs || advances)
        ShowNextDialog(false);
    return true;
}

float DialogManager::GetRealSpeed() const
{
    return IsSpeedUp() ? textSpeed / speedUpRate : textSpeed;
}

bool DialogManager::Covered()
{
    return AnyHalts(Halts::Speech);
}

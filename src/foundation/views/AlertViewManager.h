#pragma once

#include "foundation/views/DialogOf.h"

#include <optional>

namespace stage
{
class Button;
class Label;
} // namespace stage

// A box that must be answered: a title, a text and up to two buttons. One asked for while
// another is open lies over it.
class AlertViewManager : public QuestionOf<AlertViewManager>
{
public:
    static constexpr const char* layout = "Prefab/UI/AlertCanvas";
    static constexpr bool lasting = true;
    static constexpr Halts halts = Halts::Speech;

    // A button without a caption is left out, and so is an empty title.
    static void ShowAlertView(const std::string& title, const std::string& description,
                              std::optional<std::string> confirmString, Action<> confirmAcion,
                              std::optional<std::string> cancelText = {}, Action<> cancelAction = {});
    void HideAlertView();
    static bool GetAlertActive() { return GetInstanceActive(); }

private:
    void OnMade() override;
    // Unlike other dialogs it leaves alone where the arrow keys begin on the screen beneath.
    void OnOpened() override { stage::Pointer::IgnoreUntilSeen(); }
    void ShowDescription(const std::string& description);
    void Offer(stage::Button& button, const std::optional<std::string>& caption, Action<> action);

    stage::Label *titleText = nullptr, *descriptionText = nullptr;
    stage::Object* titleTransfrom = nullptr;
    stage::Button *confirmButton = nullptr, *cancelButton = nullptr;
};

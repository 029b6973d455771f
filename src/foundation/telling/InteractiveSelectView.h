#pragma once

#include "Handle.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/View.h"

#include <string>
#include <vector>

namespace stage
{
class Box;
class Button;
} // namespace stage

// One answer of a choice list.
class InteractiveSelectButton : public stage::Component
{
public:
    // Without a seal.
    void SetText(const std::string& text);
    // Before the words; "" for none.
    void SetSeal(const std::string& picture);
    void SetInteractable(bool on);

    Action<InteractiveSelectButton&> action;

private:
    void OnMade() override;
    stage::Button* button = nullptr;
};

// A column of answers of which the player must pick one. The click closes the list, moves
// the dialogue on past its question and then tells which it was. A last answer "取消" is also
// given by the key for it, if it can be picked. A question that has been dismissed stands on until then.
class InteractiveSelectView : public ViewOf<InteractiveSelectView>
{
public:
    static constexpr const char* layout = "Prefab/UI/交互选择视图/交互选择视图";
    static constexpr bool lasting = false;

    // Whom the party has turned to. What may be done with them hangs over their head, and the scene keeps its
    // light.
    static inline stage::Handle<stage::Box> addressed;
    static bool IsOverSomebody() { return addressed && GetInstanceActive(); }
    static bool RepeatsQuestion();
    // Its own box has just closed.
    static void RepeatQuestion();

    // The function says which answers can be picked; it is also asked for the buttons of
    // longer lists that showed before.
    static InteractiveSelectView& ShowSelectView(const std::vector<std::string>& itemLists,
                                                 Action<int> callback);
    static InteractiveSelectView& ShowSelectView(const std::vector<std::string>& itemLists,
                                                 const std::function<bool(int)>& interactableFunc,
                                                 Action<int> callback);
    const std::vector<InteractiveSelectButton*>& SelectButtons() const { return selectButtons.All(); }

private:
    void OnMade() override;
    void OnOpened() override { KeyWalk::Begin(); }
    void OnLateFrame() override;
    bool OnInput() override;
    void ShowSelectItem(const std::vector<std::string>& itemList,
                        const std::function<bool(int)>& interactable, Action<int> action);
    void Choose(int index);
    void Hang(int count);

    CellList<InteractiveSelectButton> selectButtons;
    stage::Object* question = nullptr;
    bool isAnswer = false;
    Action<int> callback;
};

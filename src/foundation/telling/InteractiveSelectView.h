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
    // Also removes the seal.
    void SetText(const std::string& text);
    // A picture before the words; "" for none.
    void SetSeal(const std::string& picture);
    void SetInteractable(bool on);

    Action<InteractiveSelectButton&> action;

private:
    void OnMade() override;
    stage::Button* button = nullptr;
};

// A column of answers of which the player must pick one. The click closes the list, dismisses the question
// in the dialogue box and then calls back with the index of the answer. If the last answer is "取消" and can
// be picked, the cancel key picks it too. If the dialogue box closes before, the list repeats the question
// until an answer is picked.
class InteractiveSelectView : public ViewOf<InteractiveSelectView>
{
public:
    static constexpr const char* layout = "Prefab/UI/交互选择视图/交互选择视图";
    static constexpr bool lasting = false;
    static constexpr Halts halts = Halts::Speech;

    // The person whom the party has turned to, if any. Up to seven answers without a question then hang over
    // that person's head, and the scene isn't darkened.
    static inline stage::Handle<stage::Box> addressed;
    static bool IsOverSomebody() { return addressed && GetInstanceActive(); }
    static bool RepeatsQuestion();
    // Called when the dialogue box has just closed: shows its question again in the same place.
    static void RepeatQuestion();

    // interactableFunc says which answers can be picked. It is also called with indices beyond the list, for
    // the hidden buttons that an earlier, longer list has left.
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

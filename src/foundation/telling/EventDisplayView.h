#pragma once

#include "Picture.h"
#include "foundation/telling/GameRewards.h"
#include "foundation/views/GainPanel.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/View.h"

#include <optional>
#include <string>
#include <vector>

namespace stage
{
class Box;
class Button;
class Label;
class PictureBox;
} // namespace stage

// What one panel shows. What is missing takes no room.
struct EventDisplayData
{
    std::optional<std::string> title;
    std::optional<std::string> description = {};
    stage::PicturePtr imageSprite = {};
    std::optional<GameRewards> gameRewards = {};
    // Captions of up to four buttons; without any there is one, "确定".
    std::vector<std::string> selectTextList = {};
    // Set if the panel opens by itself, while the player may be pressing keys for something else: the
    // buttons come only after a pause in the input.
    bool comesByItself = false;
};

// The area of the panel's picture. A wide picture fills its width; any other keeps its size, or shrinks to
// maxHeight. The area is as high as the picture with its margins.
class EventDisplayImage : public stage::Component
{
public:
    void SetImage(const stage::PicturePtr& sprite);

    float maxHeight = 460, topAndBottom = 20, leftAndRight = 0;

private:
    void OnMade() override;
    stage::PictureBox* image = nullptr;
};

// The panel that tells what an event brought, or asks how it shall go on. It only shows rewards; the caller
// hands them out. The callback gets the index of the button that was pressed. The arrow keys go from button
// to button; as long as they are on none, submit presses the first.
class EventDisplayView : public ViewOf<EventDisplayView>, public GainPanel
{
public:
    static constexpr const char* layout = "Prefab/UI/事件奖励/EventDisplayView";
    static constexpr bool lasting = false;
    static constexpr Halts halts = Halts::Speech;

    static void Show(EventDisplayData displayData, Action<int> callback);
    static void Show(GameRewards rewards, Action<int> callback, const std::string& heading = "获得了");
    static void Show(GameItemPtr item, Action<int> callback, const std::string& heading = "获得了");
    static void Show(std::vector<GameItemPtr> items, Action<int> callback,
                     const std::string& heading = "获得了");
    // Does nothing if the panel has several buttons, since it then asks a question.
    bool TakeAsRead() override;

private:
    void OnMade() override;
    void OnOpened() override { KeyWalk::Begin(); }
    bool OnInput() override;
    void ShowEventDisplayView(const EventDisplayData& displayData, Action<int> callback);
    // Defined beside the cells that show items, in ui/items/RewardItemView.cpp.
    void ListRewards(const GameRewards& rewards);
    stage::Routine OfferButtons();

    stage::Label *title = nullptr, *tmp_text = nullptr;
    stage::Object* scrollView = nullptr;
    EventDisplayImage* displayImage = nullptr;
    stage::Box* row = nullptr; // of the buttons
    std::vector<stage::Button*> buttons;
    stage::RoutineRun offering;
};

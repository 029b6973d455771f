#pragma once

#include "Picture.h"
#include "foundation/telling/GameRewards.h"
#include "foundation/views/View.h"

#include <optional>
#include <string>
#include <vector>

namespace stage
{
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
};

// A picture that fits itself into the panel's width and its own greatest height, never
// enlarged beyond its size unless it is wide.
class EventDisplayImage : public stage::Component
{
public:
    void SetImage(const stage::PicturePtr& sprite);

    float maxHeight = 460, topAndBottom = 20, leftAndRight = 0;

private:
    void OnMade() override;
    stage::PictureBox* image = nullptr;
};

// The panel that tells what an event brought, or asks how it shall go on. It only shows;
// the caller hands out. The callback hears which button was pressed.
class EventDisplayView : public ViewOf<EventDisplayView>
{
public:
    static constexpr const char* layout = "Prefab/UI/事件奖励/EventDisplayView";
    static constexpr bool lasting = false;

    static void Show(EventDisplayData displayData, Action<int> callback);
    static void Show(GameRewards rewards, Action<int> callback, const std::string& heading = "获得了");
    static void Show(GameItemPtr item, Action<int> callback, const std::string& heading = "获得了");
    static void Show(std::vector<GameItemPtr> items, Action<int> callback,
                     const std::string& heading = "获得了");

private:
    void OnMade() override;
    bool OnInput() override;
    void ShowEventDisplayView(const EventDisplayData& displayData, Action<int> callback);
    // Defined beside the cells that show items, in ui/items/RewardItemView.cpp.
    void ListRewards(const GameRewards& rewards);

    stage::Label *title = nullptr, *tmp_text = nullptr;
    stage::Object* scrollView = nullptr;
    EventDisplayImage* displayImage = nullptr;
    std::vector<stage::Button*> buttons;
};

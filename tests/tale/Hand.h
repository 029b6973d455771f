#pragma once

#include "Driver.h"
#include "model/GameItem.h"

#include <stdexcept>

// The player can't go on; it says why.
struct Stuck : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// Clicks as the driver does, but scrolls to what is meant, and throws Stuck if that doesn't show or lies
// under something else.
class Hand
{
public:
    explicit Hand(stage::Driver& driver_) : driver(driver_) {}

    void Click(std::string_view control, int button = 0);
    void Click(stage::Object& control, int button = 0);
    // The button within a control on which these words stand, alone or among others.
    void ClickSaying(std::string_view within, std::string_view words);
    // The cell of this piece, in a grid of items.
    void ClickItem(std::string_view grid, const GameItemPtr& item, int button = 0);
    void Drag(stage::Object& control, stage::Object& onto);
    // The first piece of this kind in a grid of items.
    GameItemPtr ItemIn(std::string_view grid, ItemIndex kind);
    // Waits for it, if need be.
    stage::Object& Find(std::string_view control);

    // Those that show and can be pressed, in their order.
    static std::vector<stage::Object*> Buttons(stage::Object& within);
    // The first of them that says just this, else the first that says it among more; nullptr if none does.
    static stage::Object* ButtonSaying(stage::Object& within, std::string_view words);
    // What they say: "对话 / 查看 / 取消".
    static std::string Captions(stage::Object& within);

private:
    stage::Vec2 Reach(stage::Object& control);
    void ScrollTo(stage::Object& control);

    stage::Driver& driver;
};

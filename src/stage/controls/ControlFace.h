#pragma once

#include "Geometry.h"

#include <memory>
#include <string>
#include <string_view>

namespace stage
{

class Painter;

enum class Mood
{
    Calm,
    Over, // the pointer is on it
    Pressed,
    Chosen,
    Disabled
};

// How a control looks in its moods: a picture ("按钮") and beside it those of its moods
// ("按钮悬停", "按钮按下", "按钮选中", "按钮禁用"). A mood without a picture is the calm one,
// a little lighter, darker or greyer.
class ControlFace
{
public:
    ControlFace() = default;
    // A frame of "UIResource/框架/": its border, a third of the picture, keeps its width
    // while the middle stretches. One that is missing is drawn as plain leather.
    static ControlFace Frame(std::string_view name);
    // Any picture, by its whole path ("UIResource/框架/箭头"), and stretched as a whole. One that is missing
    // isn't drawn.
    static ControlFace Whole(std::string_view path);

    // False only for ControlFace(), which draws nothing.
    explicit operator bool() const { return variants != nullptr; }
    void Draw(Painter& painter, const Affine& place, const Rect& to, Mood mood = Mood::Calm,
              Color tint = {}) const;

private:
    struct Variants;
    static std::shared_ptr<const Variants> Find(const std::string& path);
    std::shared_ptr<const Variants> variants;
    bool framed = false;
};

} // namespace stage

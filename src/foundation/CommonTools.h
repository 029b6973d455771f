#pragma once

#include "Geometry.h"
#include "Object.h"
#include "foundation/GridPos.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{
class PictureBox;
}

// Texts and small sums that many views and rules share.
namespace CommonTools
{

// "3_-7", a key for what is kept by map cell.
std::string GetKeyWithPos(GridPos pos);
// 0.1234 as "12.3%".
std::string GetPercentString(float value, int digits = 1);
// Large counts in short: 12,399 as "1.23万". Cut off, not rounded.
std::string GetNumString(std::int64_t value, int digits = 2);
// "RRGGBB".
std::string ColorCode(const stage::Color& color);
std::string GetColorTextString(const stage::Color& color, std::string_view text);
std::string GetColorTextString(const stage::Color& color, float fontSize, std::string_view text);
// Only the opening tag.
std::string GetColorTextString(const stage::Color& color);
// For 0 to 99,999: "一百零一".
std::string NumConvertToChinese(int number);
// "Ⅰ" to "Ⅹ", else nothing.
std::string GetRomeNum(int value);

// To one of the two neighbouring whole numbers, by chance: 2.25 is 3 one time in four.
int GetRandomInt(float value);
// In steps to neighbouring cells, none of them diagonal.
int GetDistance(GridPos a, GridPos b);
stage::Rect GetRect(float centerX, float centerY, float width, float height);
// Degrees from the x axis, -180 to 180; 0 for no direction.
float AngleOf(stage::Vec2 direction);
void ReplaceAll(std::string& text, std::string_view mark, std::string_view by);

bool IsMobile();

// Where a place in the world lies on the canvases, from their middle; for what floats above
// figures.
stage::Vec2 WorldToCanvasPosition(stage::Vec2 worldPosition);

// The game doesn't call these yet.

// A quarter turn counter-clockwise.
GridPos GetPerpendicularVector2(GridPos vector);
stage::Vec2 GetPerpendicularVector2(stage::Vec2 vector);
// Turns an object by the direction's angle, on top of its present turn.
void SetRotationToVector(stage::Object& object, stage::Vec2 moveVector);
// "#RRGGBB" or "#RRGGBBAA"; white if it is neither.
stage::Color GetColorFromString(std::string_view colorString);
// The topmost control under a point of the window; nullptr for none.
stage::Object* GetFirstPickObject(stage::Vec2 position);
// A picture on an object of its own at the top of the scene, to be dragged about.
stage::PictureBox& CreateImage(std::string name = "Image");
// Hides the children of this name, or all, and moves them directly below the scene's root.
void removeAllChildsByName(stage::Object& parent, std::string_view name = {});
// The components of this class on the children themselves.
template <class T>
std::vector<T*> GetChildTransformList(const stage::Object& parent)
{
    std::vector<T*> found;
    for (const auto& child : parent.Children())
        if (T* component = child->Find<T>())
            found.push_back(component);
    return found;
}

} // namespace CommonTools

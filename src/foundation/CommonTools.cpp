#include "foundation/CommonTools.h"

#include "Application.h"
#include "Camera.h"
#include "Canvas.h"
#include "PictureBox.h"
#include "Pixels.h"
#include "Pointer.h"
#include "PointerTarget.h"
#include "Random.h"
#include "Scenes.h"
#include "foundation/Numbers.h"

#include <algorithm>
#include <array>
#include <cstdio>

namespace CommonTools
{

std::string GetKeyWithPos(GridPos pos)
{
    return std::to_string(pos.x) + "_" + std::to_string(pos.y);
}

void ReplaceAll(std::string& text, std::string_view mark, std::string_view by)
{
    for (std::size_t at = 0; (at = text.find(mark, at)) != text.npos; at += by.size())
        text.replace(at, mark.size(), by);
}

std::string GetPercentString(float value, int digits)
{
    const auto places = static_cast<float>(std::pow(10, digits));
    return NumberText(static_cast<float>(Round(value * 100 * places)) / places) + "%";
}

std::string GetNumString(std::int64_t value, int digits)
{
    constexpr std::pair<std::int64_t, const char*> units[] = {{100'000'000, "亿"}, {10'000, "万"}};
    const auto places = static_cast<std::int64_t>(std::pow(10, digits));
    for (const auto& [size, unit] : units)
    {
        if (value < size)
            continue;
        // Whole units apart, so that the largest counts don't overflow.
        const std::int64_t cut = value / size * places + value % size * places / size;
        return NumberText(static_cast<float>(cut) / static_cast<float>(places)) + unit;
    }
    return std::to_string(value);
}

std::string ColorCode(const stage::Color& color)
{
    const auto part = [](float share)
    {
        return std::clamp(Round(share * 255), 0, 255);
    };
    char code[8];
    std::snprintf(code, sizeof code, "%02X%02X%02X", part(color.r), part(color.g), part(color.b));
    return code;
}

std::string GetColorTextString(const stage::Color& color, std::string_view text)
{
    return GetColorTextString(color).append(text).append("</color>");
}

std::string GetColorTextString(const stage::Color& color, float fontSize, std::string_view text)
{
    const std::string sized = "<size=" + NumberText(fontSize) + ">" + std::string(text) + "</size>";
    return GetColorTextString(color, sized);
}

std::string GetColorTextString(const stage::Color& color)
{
    return "<color=#" + ColorCode(color) + ">";
}

std::string NumConvertToChinese(int number)
{
    static constexpr std::array digits{"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
    static constexpr std::array units{"", "十", "百", "千", "万"};
    if (number <= 0 || number > 99'999)
        return number == 0 ? digits[0] : std::to_string(number);
    if (number >= 10 && number < 20)
        return std::string(units[1]) + (number == 10 ? "" : digits[static_cast<std::size_t>(number - 10)]);
    std::string text;
    bool zeroBefore = true; // none is written at the end of a number
    for (std::size_t place = 0; number > 0; ++place, number /= 10)
    {
        const auto digit = static_cast<std::size_t>(number % 10);
        if (digit != 0)
            text = std::string(digits[digit]) + units[place] + text;
        else if (!zeroBefore)
            text = digits[0] + text;
        zeroBefore = digit == 0;
    }
    return text;
}

std::string GetRomeNum(int value)
{
    static constexpr std::array numerals{"Ⅰ", "Ⅱ", "Ⅲ", "Ⅳ", "Ⅴ", "Ⅵ", "Ⅶ", "Ⅷ", "Ⅸ", "Ⅹ"};
    return value >= 1 && value <= 10 ? numerals[static_cast<std::size_t>(value - 1)] : "";
}

int GetRandomInt(float value)
{
    const float whole = std::floor(value);
    const float share = value - whole;
    const bool up = share > 0 && stage::Random::Float() < share;
    return Truncate(up ? whole + 1 : whole);
}

int GetDistance(GridPos a, GridPos b)
{
    return std::abs(a.x - b.x) + std::abs(a.y - b.y);
}

GridPos GetPerpendicularVector2(GridPos vector)
{
    return {-vector.y, vector.x};
}

stage::Vec2 GetPerpendicularVector2(stage::Vec2 vector)
{
    return {-vector.y, vector.x};
}

stage::Rect GetRect(float centerX, float centerY, float width, float height)
{
    return {centerX - width / 2, centerY - height / 2, width, height};
}

float AngleOf(stage::Vec2 direction)
{
    if (direction.Length() < 1e-15f)
        return 0;
    // -0 would turn the left-hand direction to -180.
    const float y = direction.y == 0 ? 0 : direction.y;
    return std::atan2(y, direction.x) * 180 / stage::pi;
}

void SetRotationToVector(stage::Object& object, stage::Vec2 moveVector)
{
    object.euler = {0, 0, object.euler.z + AngleOf(moveVector)};
}

stage::Color GetColorFromString(std::string_view colorString)
{
    if (!colorString.starts_with('#'))
        return {};
    return stage::ReadColor(colorString.substr(1)).value_or(stage::Color{});
}

bool IsMobile()
{
    return stage::Application::IsMobile();
}

stage::Vec2 WorldToCanvasPosition(stage::Vec2 worldPosition)
{
    const stage::Camera* camera = stage::Camera::Main();
    return camera ? stage::Canvas::FromWindow(camera->ToWindow(worldPosition)) : stage::Vec2{};
}

stage::Object* GetFirstPickObject(stage::Vec2 position)
{
    const stage::PointerTarget* target = stage::Pointer::At(position);
    return target ? &target->Owner() : nullptr;
}

stage::PictureBox& CreateImage(std::string name)
{
    return stage::Scenes::Root().AddChild(std::move(name)).Add<stage::PictureBox>();
}

void removeAllChildsByName(stage::Object& parent, std::string_view name)
{
    std::vector<stage::Handle<stage::Object>> children;
    for (const auto& child : parent.Children())
        if (name.empty() || child->name == name)
            children.emplace_back(*child);
    for (const auto& child : children)
    {
        // Hiding one may take others away.
        if (!child || child->Parent() != &parent)
            continue;
        child->SetActive(false);
        child->MoveTo(stage::Scenes::Root());
    }
}

} // namespace CommonTools

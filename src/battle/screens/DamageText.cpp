#include "battle/screens/DamageText.h"

#include "Object.h"
#include "Painter.h"
#include "Time.h"
#include "foundation/CommonTools.h"

using namespace stage;

namespace
{

constexpr float enlargeTime = 0.2f, narrowTime = 0.3f, floatTime = 0.5f;
constexpr float enlargeSize = 2, floatSpd = 4;

// A digit in the picture, ten to a row. Being slanted, they stand closer than their cells.
constexpr Vec2 glyph{90, 135};
constexpr float advance = 68;

// What stands before the digits, out of the last row.
Rect MarkOf(DamageFontType type)
{
    constexpr float row = 4 * glyph.y;
    switch (type)
    {
    case DamageFontType::Critical:
        return {0, row, glyph.y, glyph.y};
    case DamageFontType::RecoverHp:
        return {2 * glyph.x + 10, row, advance, glyph.y};
    case DamageFontType::RecoverMp:
        return {3 * glyph.x + 10, row, advance, glyph.y};
    case DamageFontType::Miss:
        return {4 * glyph.x, row, glyph.y, glyph.y};
    default:
        return {};
    }
}

} // namespace

DamageText::DamageText(Vec2 place, int value, DamageFontType type_)
    : from(place), digits(type_ == DamageFontType::Miss ? "" : std::to_string(std::max(value, 0))),
      type(type_)
{
}

void DamageText::OnMade()
{
    constexpr Vec2 room{0.8f, 0.3f};
    constexpr float pause = 0.07f, fresh = 0.6f;
    const float highest = from.y + 3 * room.y;
    for (const auto& other : Owner().Parent()->Children())
        if (const auto* text = other->Find<DamageText>(); text && text != this && text->age < fresh &&
                                                          std::abs(text->from.x - from.x) < room.x &&
                                                          std::abs(text->from.y - from.y) < room.y)
        {
            from.y = std::min(text->from.y + room.y, highest);
            age = std::min(age, text->age - pause);
        }
}

void DamageText::OnFrame()
{
    age += Time::Frame();
    if (age >= enlargeTime + narrowTime + floatTime)
        Owner().Destroy();
}

float DamageText::Swell() const
{
    if (age < enlargeTime)
        return std::lerp(1.f, enlargeSize, age / enlargeTime);
    return std::lerp(enlargeSize, 1.f, std::min((age - enlargeTime) / narrowTime, 1.f));
}

void DamageText::Draw(Painter& painter, const Affine& place)
{
    if (age < 0)
        return;
    const bool critical = type == DamageFontType::Critical;
    const float floated = std::max(age - enlargeTime - narrowTime, 0.f);
    // Long numbers are written smaller, or those of one cast would hide each other and the fight.
    const float squeeze = std::clamp(3.2f / std::max(1.f, static_cast<float>(digits.size())), 0.6f, 1.f);
    const float size = Swell() * squeeze * (critical ? 0.96f : 0.68f);
    const Color fade{1, 1, 1, std::min(2 * (1 - floated / floatTime), 1.f)};
    const Affine row = place *
                       Affine::Move(CommonTools::WorldToCanvasPosition(from + Vec2{0, floatSpd * floated})) *
                       Affine::Scale(size, size);

    const Rect mark = MarkOf(type);
    float x = -(mark.width + advance * static_cast<float>(std::ssize(digits) - 1) + glyph.x) / 2;
    if (!mark.Empty())
        painter.DrawPart(font, mark, row, {x, -glyph.y / 2, mark.width, glyph.y}, fade);
    x += mark.width;
    for (const char digit : digits)
    {
        const Rect part{glyph.x * static_cast<float>(digit - '0'), glyph.y * static_cast<float>(type),
                        glyph.x, glyph.y};
        painter.DrawPart(font, part, row, {x, -glyph.y / 2, glyph.x, glyph.y}, fade);
        x += advance;
    }
}

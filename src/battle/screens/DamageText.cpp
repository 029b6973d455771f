#include "battle/screens/DamageText.h"

#include "Object.h"
#include "Painter.h"
#include "Time.h"
#include "foundation/CommonTools.h"

#include <ranges>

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

// Numbers that begin together at one place appear one after another.
void DamageText::OnMade()
{
    constexpr Vec2 room{0.8f, 0.3f};
    constexpr float pause = 0.07f, fresh = 0.6f;
    for (const auto& other : Owner().Parent()->Children())
        if (const auto* text = other->Find<DamageText>(); text && text != this && text->age < fresh &&
                                                          std::abs(text->from.x - from.x) < room.x &&
                                                          std::abs(text->from.y - from.y) < room.y)
            age = std::min(age, text->age - pause);
}

void DamageText::OnFrame()
{
    // A number that has been pushed far up ages faster, so that numbers don't pile up.
    constexpr float tower = 260;
    age += Time::FrameSeconds() * (1 + lift / tower);
    if (age >= enlargeTime + narrowTime + floatTime)
        Owner().Destroy();
}

// The newest damage number keeps its place and moves every older one clear of the newer ones.
void DamageText::OnLateFrame()
{
    const auto& all = Owner().Parent()->Children();
    if (all.back().get() != &Owner())
        return;
    std::vector<Rect> taken;
    for (const auto& other : std::views::reverse(all))
        if (auto* text = other->Find<DamageText>(); text && text->age >= 0)
            text->Clear(taken);
}

void DamageText::Clear(std::vector<Rect>& taken)
{
    Rect own = Extent();
    // From the lowest up, so that one pass is enough.
    for (const Rect& younger : taken)
        if (!own.Overlap(younger).Empty())
        {
            lift += younger.y + younger.height - own.y;
            own = Extent();
        }
    taken.insert(std::ranges::upper_bound(taken, own.y, {}, &Rect::y), own);
}

float DamageText::Swell() const
{
    if (age < enlargeTime)
        return std::lerp(1.f, enlargeSize, age / enlargeTime);
    return std::lerp(enlargeSize, 1.f, std::min((age - enlargeTime) / narrowTime, 1.f));
}

// Long numbers are written smaller, or those of one cast would hide each other and the fight.
float DamageText::Size() const
{
    const float squeeze = std::clamp(3.2f / std::max(1.f, static_cast<float>(digits.size())), 0.6f, 1.f);
    return squeeze * (type == DamageFontType::Critical ? 0.96f : 0.68f);
}

float DamageText::Width() const
{
    return MarkOf(type).width + advance * static_cast<float>(std::ssize(digits) - 1) + glyph.x;
}

float DamageText::Floated() const
{
    return std::max(age - enlargeTime - narrowTime, 0.f);
}

Vec2 DamageText::Centre() const
{
    return CommonTools::WorldToCanvasPosition(from + Vec2{0, floatSpd * Floated()}) + Vec2{0, lift};
}

// The area that it keeps free of other numbers.
Rect DamageText::Extent() const
{
    constexpr float inkHeight = 0.72f;
    const Vec2 extent = Vec2{Width(), glyph.y * inkHeight} * Size() * Swell(), centre = Centre();
    return {centre.x - extent.x / 2, centre.y - extent.y / 2, extent.x, extent.y};
}

void DamageText::Draw(Painter& painter, const Affine& place)
{
    if (age < 0)
        return;
    const float size = Swell() * Size();
    const Color fade{1, 1, 1, std::min(2 * (1 - Floated() / floatTime), 1.f)};
    const Affine row = place * Affine::Move(Centre()) * Affine::Scale(size, size);

    const Rect mark = MarkOf(type);
    float x = -Width() / 2;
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

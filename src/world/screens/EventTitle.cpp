#include "world/screens/EventTitle.h"

#include "Painter.h"
#include "foundation/CommonTools.h"
#include "world/events/EventLook.h"

using namespace stage;

// The plaque is measured in 64ths of a tile.
constexpr float pixel = 1 / 64.f, plaqueHeight = EventTitle::height / pixel, tip = 16;

void EventTitle::OnMade()
{
    plaque = Pictures::Load(EventLook::PictureOf("名牌"));
    text.SetStyle({.size = EventLook::titleSize, .color = Color::Hex(0xf6e7c1), .bold = true, .wrap = false});
}

void EventTitle::SetText(std::string title)
{
    CommonTools::ReplaceAll(title, "\n", " ");
    text.SetText(title);
}

float EventTitle::Width()
{
    return text.Text().empty() ? 0 : (text.Extent().x + 2 * tip) * pixel;
}

void EventTitle::Draw(Painter& painter, const Affine& place)
{
    if (text.Text().empty())
        return;
    const Affine inPixels = place * Affine::Scale(pixel, pixel);
    const Vec2 extent = text.Extent();
    const float half = extent.x / 2;
    const float third = static_cast<float>(plaque->Width()) / 3, high = static_cast<float>(plaque->Height());
    painter.DrawPart(plaque, {0, 0, third, high}, inPixels, {-half - tip, 0, tip, plaqueHeight}, tint);
    painter.DrawPart(plaque, {third, 0, third, high}, inPixels, {-half, 0, extent.x, plaqueHeight}, tint);
    painter.DrawPart(plaque, {2 * third, 0, third, high}, inPixels, {half, 0, tip, plaqueHeight}, tint);
    text.Draw(painter, inPixels, {-half, (plaqueHeight + extent.y) / 2}, tint);
}

#include "Portrait.h"

#include "Look.h"
#include "Painter.h"
#include "Rows.h"
#include "Svg.h"

#include <algorithm>

namespace stage
{

namespace
{

std::shared_ptr<const Look> LookOf(const std::string& name)
{
    std::vector<std::string> skins = Split(name, '/');
    const std::string who = skins.front();
    skins.erase(skins.begin());
    return Look::Alone(who, skins);
}

// With the weapon put up, or held upright where it would reach out of the picture.
Pose PortraitPose(const Look& look, bool armed)
{
    const Look::Track* track = look.Find("portrait");
    if (!track || (!armed && look.Find("rest")))
        return armed ? look.Stand() : look.Rest();
    Pose pose;
    for (const Joint& joint : look.Stand())
        pose.push_back({.alpha = joint.alpha});
    track->motion->Apply(0, pose);
    return pose;
}

// The part of the figure in `view`, over `ground`.
Pixels CloseUp(const Look& look, const Pose& pose, const Rect& view, int width, int height,
               const PicturePtr& ground)
{
    const auto wide = static_cast<float>(width), high = static_cast<float>(height);
    const float scale = std::min(wide / view.width, high / view.height);
    const Vec2 middle = view.Centre();
    const PicturePtr picture =
        Pictures::Painted(width, height,
                          [&](Painter& painter)
                          {
                              if (ground)
                                  painter.Draw(ground, Affine{1, 0, 0, -1, 0, high}, {0, 0, wide, high});
                              look.Paint(painter,
                                         Affine::Move({wide / 2, high / 2}) * Affine::Scale(scale, -scale) *
                                             Affine::Move(middle * -1),
                                         pose, {});
                          });
    return Pictures::Read(*picture);
}

// What reaches out of the picture fades, as things do that leave the screen's light.
void FadeSides(Pixels& pixels)
{
    const int margin = pixels.height * 7 / 100;
    for (int x = 0; x < margin; ++x)
        for (int y = 0; y < pixels.height; ++y)
            for (std::uint32_t* pixel : {&pixels.At(x, y), &pixels.At(pixels.width - 1 - x, y)})
            {
                std::uint32_t faded = 0;
                for (int shift = 0; shift < 32; shift += 8)
                    faded |= ((*pixel >> shift & 255) * x / margin) << shift;
                *pixel = faded;
            }
}

Pixels HalfLength(const std::string& name, int height, bool armed = false)
{
    const int width = height * 4 / 5;
    const auto look = LookOf(name);
    const Rect head = look->BoundsOf("head"), whole = look->Bounds();
    const float top = head.y + head.height, low = whole.y + (head.y - whole.y) * 0.5f;
    const float high = (top - low) * 1.02f, wide = high * 4 / 5;
    const Rect view{head.Centre().x - wide * 0.46f, low, wide, high};
    Pixels picture = CloseUp(*look, PortraitPose(*look, armed), view, width, height, {});
    FadeSides(picture);
    return picture;
}

} // namespace

Pixels HeadPicture(const std::string& name)
{
    constexpr int size = 256;
    static const PicturePtr lamp = Pictures::Make(
        RenderSvg("<radialGradient id=\"lamp\" gradientUnits=\"userSpaceOnUse\" cx=\"56\" cy=\"44\" r=\"74\">"
                  "<stop offset=\"0\" stop-color=\"#fbeac2\"/><stop offset=\"0.55\" stop-color=\"#ecd09a\"/>"
                  "<stop offset=\"1\" stop-color=\"#b98a52\"/></radialGradient>"
                  "<rect width=\"100\" height=\"100\" fill=\"url(#lamp)\"/>",
                  {0, 0, 100, 100}, size / 100.f));
    const auto look = LookOf(name);
    const Rect head = look->BoundsOf("head");
    // Long beards run out of the picture, so that all faces are about as large.
    const float side = std::min(std::max(head.width, head.height) * 1.04f, 0.47f * look->Size());
    const float low = head.height > side ? head.y + head.height - side * 0.98f : head.Centre().y - side / 2;
    return CloseUp(*look, look->Stand(), {head.Centre().x - side / 2, low, side, side}, size, size, lamp);
}

Pixels Portrait(const std::string& name)
{
    return HalfLength(name, 800);
}

Pixels ArmedPortrait(const std::string& name)
{
    return HalfLength(name, 800, true);
}

Pixels SmallPortrait(const std::string& name)
{
    return HalfLength(name, 300);
}

} // namespace stage

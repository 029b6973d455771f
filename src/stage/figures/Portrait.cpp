#include "Portrait.h"

#include "Look.h"
#include "Painter.h"
#include "Rows.h"
#include "Svg.h"

#include <algorithm>
#include <utility>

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

// With the weapon put away. If `armed`, or if it can't be put away, the track "portrait" holds it so that
// it stays inside the picture; a look without that track holds it as in a fight.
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

// The first column with ink in it and the one after the last. The lowest 15% of the picture don't count: what
// has ink only there reaches in from below.
std::pair<int, int> Breadth(const Pixels& pixels)
{
    constexpr std::uint32_t faint = 0x30000000;
    const auto isInked = [&](int x)
    {
        for (int y = 0; y < pixels.height * 85 / 100; ++y)
            if (pixels.At(x, y) > faint)
                return true;
        return false;
    };
    int left = 0, right = pixels.width;
    while (left < right && !isInked(left))
        ++left;
    while (right > left && !isInked(right - 1))
        --right;
    return {left, right};
}

// The columns of a wider picture from `left` on, faded out on each side where something is cut off.
Pixels Columns(const Pixels& wide, int left, int width)
{
    const int margin = wide.height * 7 / 100;
    const auto [first, end] = Breadth(wide);
    Pixels pixels(width, wide.height);
    for (int x = 0; x < width; ++x)
    {
        const int fromLeft = first < left ? x : margin,
                  fromRight = end > left + width ? width - 1 - x : margin;
        const int light = std::min({fromLeft, fromRight, margin});
        for (int y = 0; y < wide.height; ++y)
            for (int shift = 0; shift < 32; shift += 8)
                pixels.At(x, y) |= ((wide.At(left + x, y) >> shift & 255) * light / margin) << shift;
    }
    return pixels;
}

Pixels HalfLength(const std::string& name, int height, bool armed = false)
{
    const int width = height * 4 / 5;
    const auto look = LookOf(name);
    const Pose pose = PortraitPose(*look, armed);
    const Rect head = look->BoundsOf("head"), whole = look->Bounds();
    // Long beasts are shown whole: the upper half of one would be a head and a cut-off back.
    if (whole.width > whole.height)
    {
        const float broad = whole.width * 1.04f;
        const Rect view{whole.Centre().x - broad / 2, whole.y, broad, broad * 5 / 4};
        return CloseUp(*look, pose, view, width, height, {});
    }
    const float top = head.y + head.height;
    // Long hair makes the head reach far down. Without this limit the picture would too, and show an axe
    // that was set down on the ground.
    const float least = look->Find("rest") ? (top - whole.y) * 0.28f : 0;
    const float belt = whole.y + std::max((head.y - whole.y) * 0.5f, least);
    // The torso must fit in, too: an ape's may be too broad for the height from belt to hair.
    const Rect torso = look->BoundsOf("torso");
    const float back = std::min(torso.x, head.x);
    const float breast = std::max(torso.x + torso.width, head.x + head.width) - back;
    const float high = std::max({(top - belt) * 1.02f, head.width * 1.4f, breast * 1.28f}),
                broad = high * 4 / 5;
    // Drawn twice as wide as needed. The part that is kept moves towards what the figure holds out, as far
    // as that cuts nothing off its head and back.
    const Rect view{head.Centre().x - broad * 0.96f, belt, 2 * broad, high};
    const Pixels wide = CloseUp(*look, pose, view, 2 * width, height, {});
    const float scale = static_cast<float>(height) / high;
    const int backLeft = static_cast<int>((back - view.x) * scale);
    const int left = std::clamp(Breadth(wide).second - width, width / 2, std::max(backLeft, width / 2));
    return Columns(wide, std::min(left, width), width);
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
    return CloseUp(*look, look->Stand(), look->Face(), size, size, lamp);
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

#include "ControlFace.h"

#include "Painter.h"

#include <algorithm>
#include <array>
#include <map>

namespace stage
{

namespace
{

struct MoodLook
{
    const char* ending;
    HueShift shift;
    Color leather;
};

constexpr std::array<MoodLook, 5> looks{{
    {"", {}, Color::Hex(0xe9cf97)},
    {"悬停", {.value = 1.08f}, Color::Hex(0xf4e2be)},
    {"按下", {.value = 0.88f}, Color::Hex(0xc99a3a)},
    {"选中", {.saturation = 1.25f, .value = 0.95f}, Color::Hex(0xc99a3a)},
    {"禁用", {.saturation = 0.5f, .value = 0.86f}, Color::Hex(0xc9bfa8)},
}};

void DrawLeather(Painter& painter, const Affine& place, const Rect& to, Color dye)
{
    const float edge = std::min({6.f, to.width / 4, to.height / 4});
    painter.Fill(place, to, Color::Hex(0x2a1d16, dye.a));
    painter.Fill(place, {to.x + edge, to.y + edge, to.width - 2 * edge, to.height - 2 * edge}, dye);
}

} // namespace

// The pictures of all moods. Each but the calm one is made when it first shows, since most controls never
// show most moods.
struct ControlFace::Variants
{
    explicit Variants(std::string path_) : path(std::move(path_))
    {
        if (const PicturePtr calm = Pictures::Load(path); Pictures::Exists(path))
            ofMood.front() = calm;
    }

    // Null if even the calm one is missing.
    const PicturePtr& In(std::size_t mood) const
    {
        if (ofMood[mood] || !ofMood.front())
            return ofMood[mood];
        const std::string own = path + looks[mood].ending;
        return ofMood[mood] = Pictures::Exists(own) ? Pictures::Load(own)
                                                    : Pictures::HueShifted(ofMood.front(), looks[mood].shift);
    }

    std::string path;
    mutable std::array<PicturePtr, looks.size()> ofMood;
};

std::shared_ptr<const ControlFace::Variants> ControlFace::Find(const std::string& path)
{
    static std::map<std::string, std::weak_ptr<const Variants>> inUse;
    std::shared_ptr<const Variants> found = inUse[path].lock();
    if (!found)
        inUse[path] = found = std::make_shared<Variants>(path);
    return found;
}

ControlFace ControlFace::Frame(std::string_view name)
{
    ControlFace face;
    face.variants = Find("UIResource/框架/" + std::string(name));
    face.framed = true;
    return face;
}

ControlFace ControlFace::Whole(std::string_view path)
{
    ControlFace face;
    face.variants = Find(std::string(path));
    return face;
}

void ControlFace::Draw(Painter& painter, const Affine& place, const Rect& to, Mood mood, Color tint) const
{
    if (!variants || to.Empty())
        return;
    const auto index = static_cast<std::size_t>(mood);
    const PicturePtr& picture = variants->In(index);
    if (!framed && picture)
        painter.Draw(picture, place, to, tint);
    else if (framed && picture)
    {
        const float border = static_cast<float>(picture->Width()) / 3;
        const float scale = std::min({1.f, to.width / 2 / border, to.height / 2 / border});
        painter.DrawFramed(picture, place, to, border, scale, tint);
    }
    else if (framed)
        DrawLeather(painter, place, to, looks[index].leather * tint);
}

} // namespace stage

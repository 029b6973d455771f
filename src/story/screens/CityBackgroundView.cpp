#include "story/screens/CityBackgroundView.h"

#include "Box.h"
#include "Label.h"
#include "Painter.h"
#include "PictureBox.h"
#include "Templates.h"
#include "config/Table.h"
#include "config/registries/CityConfig.h"
#include "foundation/effects/PictureLife.h"
#include "state/PartyPlace.h"
#include "story/Condition.h"

#include <array>
#include <cmath>

using namespace stage;

namespace
{

struct CityView
{
    std::vector<CityIndex> places;
    Condition when;
    std::string layout = "默认";
    std::string picture; // none keeps the one that hangs there
    std::string title;   // instead of the place's name, or where it would say none
    int titleY = 930;
    std::string sign; // over the way to the main building, the forge, the forbidden ground
    int signX = 0, signY = 0;
    bool dims = false; // by night, in rain and in snow: the lamp goes down over it while people talk

    bool IsHere() const
    {
        return (places.empty() || std::ranges::find(places, GameParty::CityIndex()) != places.end()) &&
               when.Holds();
    }
};

const std::vector<CityView>& Views()
{
    static const auto views = ReadTable<CityView>("city_views", {{"layout", &CityView::layout},
                                                                 {Key("places"), &CityView::places},
                                                                 {Key("when"), &CityView::when},
                                                                 {"picture", &CityView::picture},
                                                                 {"title", &CityView::title},
                                                                 {"titleY", &CityView::titleY},
                                                                 {"sign", &CityView::sign},
                                                                 {"signX", &CityView::signX},
                                                                 {"signY", &CityView::signY},
                                                                 {"dims", &CityView::dims}});
    return views;
}

const ReadAtStart atStart([] { Views(); });

const CityView& ViewOfPlace()
{
    static const CityView plain;
    const auto here = std::ranges::find_if(Views(), &CityView::IsHere);
    return here == Views().end() ? plain : *here;
}

// One without words isn't there.
void Hang(Object& sign, const std::string& words)
{
    sign.SetActive(!words.empty());
    if (Label* label = sign.FindBelow<Label>())
        label->SetText(words);
}

// The place as it looks behind the stage by day: a little out of focus. No colour is lost, and whoever speaks
// before it stands out.
PicturePtr DepthOf(const PicturePtr& place)
{
    constexpr float apart = 0.8f;
    constexpr std::array<Vec2, 5> images = {
        {{}, {-apart, -apart}, {apart, apart}, {apart, -apart}, {-apart, apart}}};
    const int width = place->Width() / 2, height = place->Height() / 2;
    const Rect all{0, 0, static_cast<float>(width), static_cast<float>(height)};
    const auto paint = [&](Painter& painter)
    {
        float drawn = 0; // each weighs as much as those below it
        for (const Vec2 image : images)
            painter.Draw(place, {1, 0, 0, -1, image.x, all.height + image.y}, all, {1, 1, 1, 1 / ++drawn});
    };
    return Pictures::Painted(width, height, paint);
}

// What turns a picture into a deeper and colder tone of its own sky.
Color EveningOf(const Picture& picture)
{
    const Pixels pixels = Pictures::Read(picture);
    constexpr std::size_t step = 997, sky = 3;
    Vec3 sum;
    for (std::size_t i = 0; i < pixels.data.size() / sky; i += step)
    {
        const Color color = FromPixel(pixels.data[i]);
        sum = {sum.x + color.r, sum.y + color.g, sum.z + color.b};
    }
    const float most = std::max({sum.x, sum.y, sum.z, 0.001f});
    const auto deepen = [most](float share)
    {
        constexpr float depth = 0.56f, richness = 1.1f;
        return depth * std::pow(share / most, richness);
    };
    return Color{0.86f, 1, 1.25f} * Color{deepen(sum.x), deepen(sum.y), deepen(sum.z)};
}

} // namespace

void CityBackgroundView::Darken(float dusk)
{
    const auto mix = [dusk](float share)
    {
        return std::lerp(1.f, share, dusk);
    };
    Bind<Box>(Owner(), "远处").tint = {mix(evening.r), mix(evening.g), mix(evening.b)};
    for (const char* layer : {"纵深", "街雾"})
        Bind<Box>(Owner(), layer).tint.a = dims ? 0 : dusk;
    Bind<Box>(Owner(), "街面").tint.a = 1 - dusk;
}

void CityBackgroundView::ShowPicture(const std::string& picture)
{
    auto& box = Bind<PictureBox>(Owner(), "景");
    box.Show("UIResource/" + picture);
    evening = dims ? EveningOf(*box.picture) : Color{};
    Object& life = BindObject(Owner(), "生息");
    life.DestroyChildren();
    BringToLife(life, picture);
    Bind<PictureBox>(Owner(), "纵深").picture = dims ? nullptr : DepthOf(box.picture);
}

void CityBackgroundView::Reload()
{
    const CityView& view = ViewOfPlace();
    dims = view.dims;
    if (!view.picture.empty())
        ShowPicture("场景/" + view.picture);
    Object& signs = BindObject(BindObject(Owner(), "招牌"), view.layout);
    for (const auto& others : signs.Parent()->Children())
        others->SetActive(others.get() == &signs);
    if (Object* sign = signs.Search("去处"))
    {
        Hang(*sign, view.sign);
        if (view.signX != 0 || view.signY != 0)
            sign->position = {static_cast<float>(view.signX), static_cast<float>(view.signY)};
    }

    Object& title = BindObject(Owner(), "地名");
    const bool inStreet = GameParty::RegionIndex() == 0;
    Hang(title,
         inStreet && view.title.empty() ? CityConfig::GetCityName(GameParty::CityIndex()) : view.title);
    title.position.y = static_cast<float>(view.titleY);
}

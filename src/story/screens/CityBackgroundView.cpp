#include "story/screens/CityBackgroundView.h"

#include "Box.h"
#include "Label.h"
#include "Mote.h"
#include "Painter.h"
#include "PictureBox.h"
#include "Templates.h"
#include "config/Pictured.h"
#include "config/registries/CityConfig.h"
#include "state/PartyPlace.h"
#include "story/Condition.h"

#include <array>
#include <cmath>

using namespace stage;

namespace
{

constexpr Color nightfall{0.42f, 0.46f, 0.62f};

struct CityView
{
    std::vector<CityIndex> places;
    Condition when;
    std::string layout = "默认";
    std::string picture; // none keeps the one that hangs there
    std::string title;   // if empty, the place's name in the street and none elsewhere
    int titleY = 930;
    std::string sign; // over the way to the main building, the forge, the forbidden ground
    int signX = 0, signY = 0;
    bool dims = false; // by night: it grows darker while people talk

    bool IsHere() const
    {
        return (places.empty() || std::ranges::find(places, GameParty::CityIndex()) != places.end()) &&
               when.Holds();
    }
};

const std::vector<CityView>& Views()
{
    static const auto views =
        ReadTable<CityView>("city_views", {{"layout", &CityView::layout},
                                           {Key("places"), &CityView::places},
                                           {Key("when"), &CityView::when},
                                           Pictured<CityView>({"picture", &CityView::picture}, "场景/"),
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

// Hides the sign if there are no words for it.
void Hang(Object& sign, const std::string& words)
{
    sign.SetActive(!words.empty());
    if (Label* label = sign.FindBelow<Label>())
        label->SetText(words);
}

// The place as it looks behind the stage: a little out of focus, so that whoever speaks before it stands out.
PicturePtr DepthOf(const PicturePtr& place)
{
    constexpr float apart = 0.8f;
    constexpr std::array<Vec2, 5> images = {
        {{}, {-apart, -apart}, {apart, apart}, {apart, -apart}, {-apart, apart}}};
    const int width = place->Width() / 2, height = place->Height() / 2;
    const Rect all{0, 0, static_cast<float>(width), static_cast<float>(height)};
    const auto paint = [&](Painter& painter)
    {
        float drawn = 0; // so that all images weigh the same in the end
        for (const Vec2 image : images)
            painter.Draw(place, {1, 0, 0, -1, image.x, all.height + image.y}, all, {1, 1, 1, 1 / ++drawn});
    };
    return Pictures::Painted(width, height, paint);
}

// By night its colours deepen, but lamps burn on, and the moon shines.
PicturePtr NightOf(const PicturePtr& place)
{
    Pixels pixels = Pictures::Read(*DepthOf(place));
    for (std::uint32_t& pixel : pixels.data)
    {
        const Color color = FromPixel(pixel);
        const float light = std::max(color.r, 0.3f * color.r + 0.59f * color.g + 0.11f * color.b);
        const float shine = std::clamp((light - 0.56f) / 0.18f, 0.f, 1.f);
        pixel = ToPixel(color * Color{std::lerp(nightfall.r, 1.f, shine), std::lerp(nightfall.g, 1.f, shine),
                                      std::lerp(nightfall.b, 1.f, shine)});
    }
    return Pictures::Make(std::move(pixels));
}

bool Burns(Object& life)
{
    bool burns = false;
    life.ForEach(
        [&](Object& part)
        {
            const Mote* mote = part.Find<Mote>();
            burns |= mote && mote->flicker > 0;
        });
    return burns;
}

} // namespace

void CityBackgroundView::Darken(float dusk)
{
    const auto fall = [&](float share)
    {
        return std::lerp(1.f, share, dims ? dusk : 0);
    };
    for (Box* life : unlit)
        life->tint = {fall(nightfall.r), fall(nightfall.g), fall(nightfall.b)};
    Bind<Box>(Owner(), "纵深").tint.a = dusk;
    Bind<Box>(Owner(), "街雾").tint.a = dims ? 0 : dusk;
    Bind<Box>(Owner(), "街面").tint.a = 1 - dusk;
}

void CityBackgroundView::ShowPicture(std::string name)
{
    picture = std::move(name);
    auto& box = Bind<PictureBox>(Owner(), "景");
    box.Show("UIResource/" + picture);
    Bind<PictureBox>(Owner(), "纵深").picture = dims ? NightOf(box.picture) : DepthOf(box.picture);
    ShowMovingThings();
}

// A story may change what moves in the picture while it shows, such as put out a fire.
void CityBackgroundView::OnFrame()
{
    if (LifeByStory(picture) != byStory)
        ShowMovingThings();
}

void CityBackgroundView::ShowMovingThings()
{
    Object& moving = BindObject(Owner(), "生息");
    moving.DestroyChildren();
    BringToLife(moving, picture);
    byStory = LifeByStory(picture);
    unlit.clear();
    for (const auto& life : moving.Children())
        if (!Burns(*life))
            unlit.push_back(&life->Add<Box>());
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

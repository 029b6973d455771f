#include "world/screens/Roadside.h"

#include "Box.h"
#include "PictureBox.h"
#include "Templates.h"
#include "foundation/ThreadManager.h"
#include "foundation/effects/PictureLife.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyPlace.h"
#include "world/Daylight.h"
#include "world/Land.h"

#include <algorithm>
#include <chrono>
#include <cmath>

using namespace stage;

static Color Between(Color from, Color to, float share)
{
    return {std::lerp(from.r, to.r, share), std::lerp(from.g, to.g, share), std::lerp(from.b, to.b, share)};
}

static bool IsAfloat(GridPos pos)
{
    const Land::Tile tile = Land::Get().At(pos);
    return tile.water != Land::Water::None && !tile.Bridge();
}

static std::string ViewFrom(GridPos pos)
{
    const Land::Tile tile = Land::Get().At(pos);
    return "场景/路上/" + std::string(IsAfloat(pos)                     ? "水上"
                                      : tile.block == Land::Block::荷叶 ? "荷上"
                                                                        : NameOf(tile.ground));
}

// Towns, woods and caves are drawn for the map: beside people they would be toys, so they stand in the haze.
static bool IsSmallerThanLife(const Nearby::Thing& thing)
{
    constexpr int highest = 230; // pixels; the height of a tomb
    return thing.pixelsPerTile == Nearby::landScale && Pictures::Load(thing.picture)->Height() > highest;
}

void Roadside::OnMade()
{
    view = &Bind<PictureBox>(Owner(), "景");
    near = &Bind<PictureBox>(Owner(), "近物");
    beyond = &Bind<PictureBox>(Owner(), "远物");
    Show(0);
    ReadAhead(); // a story may begin as soon as the map stands
}

void Roadside::Show(float share)
{
    Owner().SetActive(share > 0);
    Owner().Get<Box>().tint.a = share;
    if (share == 0)
    {
        view->picture = nullptr;
        return;
    }
    const bool comesUp = !view->picture;
    if (comesUp)
    {
        ReadAhead();
        // While it fades in, it doesn't wait for the view to be read: nobody notices if it shows a moment
        // later.
        if (share < 1 && ahead.wait_for(std::chrono::seconds{0}) != std::future_status::ready)
            return Owner().SetActive(false);
        ComeUp();
    }
    // The story changes them while it is told.
    if (std::vector<Nearby::Thing> now = Nearby::Things(); comesUp || now != things)
    {
        things = std::move(now);
        const bool onlyFar = !things.empty() && IsSmallerThanLife(things[0]);
        Place(*near, !things.empty() && !onlyFar ? things[0] : Nearby::Thing{});
        Place(*beyond, onlyFar ? things[0] : things.size() > 1 ? things[1] : Nearby::Thing{});
    }
}

void Roadside::ReadAhead()
{
    std::string here = ViewFrom(GameParty::Pos());
    if (view->picture || here == nameAhead)
        return;
    nameAhead = std::move(here);
    const auto read = std::make_shared<std::packaged_task<PicturePtr()>>([path = "UIResource/" + nameAhead]
                                                                         { return Pictures::Load(path); });
    ahead = read->get_future();
    ThreadManager::RunTask([read] { (*read)(); });
    for (const auto& [name, hour] : {std::pair("生息", ""), {"夜灯", "夜/"}})
    {
        Object& life = BindObject(Owner(), name);
        life.DestroyChildren();
        BringToLife(life, hour + nameAhead);
    }
}

void Roadside::ComeUp()
{
    isAfloat = IsAfloat(GameParty::Pos());
    view->picture = ahead.get();

    // What stands by the road hides the moon and lit windows, so it lies over the blue of the night. It gets
    // a tint of its own instead, and none if it shines.
    constexpr Color day, night{0.42f, 0.48f, 0.7f}, nightByTheRoad{0.35f, 0.44f, 0.74f};
    const float nightfall = Daylight::Night();
    Bind<Box>(Owner(), "远处").tint = Between(day, night, nightfall);
    Bind<Box>(Owner(), "路雾").tint = byTheRoad = Between(day, nightByTheRoad, nightfall);
    Bind<Box>(Owner(), "霞").tint.a = Daylight::Glow();
    Bind<Box>(Owner(), "夜色").tint.a = nightfall;
}

// As large as it is beside people. What is larger than the stage stands farther off, and what lies in the
// water is seen over the rail.
void Roadside::Place(PictureBox& box, const Nearby::Thing& thing) const
{
    box.Owner().SetActive(!thing.picture.empty());
    if (thing.picture.empty())
        return;
    constexpr float tile = PuppetStage::manHeight / 1.33f; // on the map a man is that many tiles high
    constexpr float foot = 0.35f;                          // tiles from a picture's lower edge
    constexpr float roomiest = 1150, inTheHaze = 760, horizon = -110;
    constexpr float besideThem = 1040, behindThem = 300, besideTheSail = 480;
    const bool isFar = IsSmallerThanLife(thing);
    box.Show(thing.picture);
    const Vec2 whole =
        Vec2{static_cast<float>(box.picture->Width()), static_cast<float>(box.picture->Height())} *
        (tile / thing.pixelsPerTile);
    const float nearness = std::min(1.f, (isFar ? inTheHaze : roomiest) / std::max(whole.x, whole.y)) *
                           (thing.steps > 1 ? 0.8f : 1.f);
    Box& frame = box.Owner().Get<Box>();
    frame.SetPivot({0.5f, foot * tile / whole.y});
    frame.SetSize(whole * nearness);
    frame.tint = thing.shines ? Color{} : byTheRoad;
    frame.tint.a = isFar ? 0.82f : 1;
    const float ashore = &box == near || !near->Owner().Active() ? besideThem : behindThem;
    box.Owner().position = {isAfloat ? besideTheSail : ashore,
                            isAfloat || isFar ? horizon : std::lerp(horizon, PuppetStage::floor, nearness)};
}

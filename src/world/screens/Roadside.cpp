#include "world/screens/Roadside.h"

#include "Box.h"
#include "PictureBox.h"
#include "Templates.h"
#include "state/PartyPlace.h"
#include "state/PartyTime.h"
#include "world/scroll/Face.h"

#include <algorithm>
#include <cmath>

using namespace stage;

static Color Between(Color from, Color to, float share)
{
    return {std::lerp(from.r, to.r, share), std::lerp(from.g, to.g, share), std::lerp(from.b, to.b, share)};
}

static std::string ViewFrom(GridPos pos)
{
    const Land::Tile tile = Land::Get().At(pos);
    const bool isAfloat = tile.water != Land::Water::None && !tile.Bridge();
    return isAfloat ? "水上" : Face::Of(tile.ground).road;
}

void Roadside::OnMade()
{
    view = &Bind<PictureBox>(Owner(), "景");
    Show(0);
}

void Roadside::Show(float share)
{
    Owner().SetActive(share > 0);
    Owner().Get<Box>().tint.a = share;
    if (share == 0)
        view->picture = nullptr;
    else if (!view->picture)
        ComeUp();
}

void Roadside::ComeUp()
{
    view->Show("UIResource/场景/路上/" + ViewFrom(GameParty::Pos()));

    constexpr Color day, dusk{1, 0.88f, 0.76f}, night{0.36f, 0.43f, 0.68f};
    // The dial over the map has the sun highest at 0.
    const auto ofTheDay =
        static_cast<float>(GameParty::Time() % GameParty::stepPerDay) / GameParty::stepPerDay;
    const float sun = std::cos(2 * pi * ofTheDay);
    const float sunset = std::clamp((0.2f - sun) / 0.4f, 0.f, 1.f);
    const float nightfall = std::clamp((-0.3f - sun) / 0.4f, 0.f, 1.f);
    Bind<Box>(Owner(), "远处").tint = Between(Between(day, dusk, sunset), night, nightfall);
    Bind<Box>(Owner(), "月").tint.a = nightfall;
}

#include "battle/BattleDress.h"

#include "Find.h"
#include "Picture.h"
#include "config/Pictured.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLayout.h"
#include "state/PartyPlace.h"
#include "world/Daylight.h"

#include <algorithm>
#include <functional>

static Column<BattleDress> Part(const char* part, std::string_view folder = "战场/物件/")
{
    const auto players = [part](BattleDress& dress) -> auto&
    {
        return dress.cast[part];
    };
    return Pictured<BattleDress>({part, players}, folder);
}

static bool IsBackdrop(std::string_view name)
{
    return stage::Pictures::Exists("UIResource/副本背景/" + std::string(name)) ||
           stage::Pictures::Exists("UIResource/战场/远景/" + std::string(name));
}

static std::string Problem(const BattleDress& dress)
{
    if (!dress.light.empty() && !stage::ReadColor(std::string_view(dress.light).substr(1)))
        return "light: \"" + dress.light + "\" is no colour";
    return !dress.lands.empty() || IsBackdrop(dress.name)
               ? ""
               : "it has no lands, and there is no backdrop of this name";
}

const std::vector<BattleDress>& BattleDress::All()
{
    static const auto all =
        ReadTable<BattleDress>("battle_dresses",
                               {{Key("name"), &BattleDress::name},
                                {"lands", &BattleDress::lands},
                                {"night", &BattleDress::night},
                                Naming<BattleDress>({"backdrop", &BattleDress::backdrop}, IsBackdrop),
                                Pictured<BattleDress>({"ground", &BattleDress::ground}, "战场/地色/"),
                                {"light", &BattleDress::light},
                                {"leftOut", &BattleDress::leftOut},
                                {"rightOut", &BattleDress::rightOut},
                                {"topOut", &BattleDress::topOut},
                                Part("floor", "战场/地面/"),
                                Part("detail", "战场/地面/"),
                                Part("water", "战场/地面/"),
                                Part("rock"),
                                Part("stone"),
                                Part("bush"),
                                Part("post"),
                                Part("lamp"),
                                Part("wall"),
                                Part("tree")},
                               Problem);
    return all;
}

static const ReadAtStart readAtStart([] { BattleDress::All(); });

bool BattleDress::SuitsTheHour() const
{
    return night == Daylight::IsNight() || (!night && Daylight::HasNight("战场/远景/", Backdrop()));
}

// Neighbouring fights look alike: the land changes its dress every so many tiles.
static const BattleDress* OfTheLand(GridPos pos)
{
    constexpr int stretch = 24;
    const Land::Ground ground = Land::Get().At(pos).ground;
    std::vector<const BattleDress*> worn;
    for (const BattleDress& dress : BattleDress::All())
        if (std::ranges::find(dress.lands, ground) != dress.lands.end())
            worn.push_back(&dress);
    if (worn.empty())
        return nullptr;
    if (std::ranges::any_of(worn, &BattleDress::SuitsTheHour))
        std::erase_if(worn, std::not_fn(&BattleDress::SuitsTheHour));
    const auto place = static_cast<std::size_t>(std::abs(pos.x + pos.y) / stretch);
    return worn[place % worn.size()];
}

const BattleDress* BattleDress::At(GridPos pos)
{
    SecretPlaceData* dungeon = GameParty::SecretPlaceData();
    if (!dungeon)
        return OfTheLand(pos);
    const auto layout = SecretPlaceLayout::Of(*dungeon);
    return Named(layout ? layout->backdrop : "");
}

const BattleDress* BattleDress::Named(std::string_view name)
{
    const auto dress = std::ranges::find(All(), name, &BattleDress::name);
    return dress == All().end() ? nullptr : &*dress;
}

const BattleDress* BattleDress::Named(std::string_view name, GridPos pos)
{
    const BattleDress* dress = Named(name);
    const bool isOpenLand = dress && GameParty::isInWorldScene() &&
                            std::ranges::find(dress->lands, Land::Get().At(pos).ground) != dress->lands.end();
    return isOpenLand && !dress->night && !dress->SuitsTheHour() ? OfTheLand(pos) : dress;
}

void BattleDress::PutOn(stage::TileMap& map) const
{
    map.properties.all["backdrop"] = Backdrop();
    map.properties.all["ground"] = ground;
    map.properties.all["light"] = light;
    std::map<std::string, std::size_t> met;
    map.Exchange(
        [&](const stage::TileMap::Tile& tile)
        {
            const std::string part = tile.properties.Text("part");
            const auto* players = stage::Find(cast, part);
            return players && !players->empty() ? (*players)[met[part]++ % players->size()] : tile.name;
        });
}

#include "battle/BattleMapDress.h"

#include "Find.h"
#include "Picture.h"
#include "config/Pictured.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLayout.h"
#include "state/PartyPlace.h"
#include "world/Daylight.h"

#include <algorithm>
#include <functional>

static Column<BattleMapDress> Part(const char* part, std::string_view folder = "战场/物件/")
{
    const auto tiles = [part](BattleMapDress& dress) -> auto&
    {
        return dress.tiles[part];
    };
    return Pictured<BattleMapDress>({part, tiles}, folder);
}

static bool IsBackdrop(std::string_view name)
{
    return stage::Pictures::Exists("UIResource/副本背景/" + std::string(name)) ||
           stage::Pictures::Exists("UIResource/战场/远景/" + std::string(name));
}

static std::string Problem(const BattleMapDress& dress)
{
    if (!dress.light.empty() && !stage::ReadColor(std::string_view(dress.light).substr(1)))
        return "light: \"" + dress.light + "\" is no colour";
    return !dress.lands.empty() || IsBackdrop(dress.name)
               ? ""
               : "it has no lands, and there is no backdrop of this name";
}

const std::vector<BattleMapDress>& BattleMapDress::All()
{
    static const auto all = ReadTable<BattleMapDress>(
        "battle_dresses",
        {{Key("name"), &BattleMapDress::name},
         {"lands", &BattleMapDress::lands},
         {"night", &BattleMapDress::night},
         Checked<BattleMapDress>({"backdrop", &BattleMapDress::backdrop}, IsBackdrop),
         Pictured<BattleMapDress>({"ground", &BattleMapDress::ground}, "战场/地色/"),
         {"light", &BattleMapDress::light},
         {"leftOut", &BattleMapDress::leftOut},
         {"rightOut", &BattleMapDress::rightOut},
         {"topOut", &BattleMapDress::topOut},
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

static const ReadAtStart readAtStart([] { BattleMapDress::All(); });

bool BattleMapDress::SuitsTheHour() const
{
    return night == Daylight::IsNight() || (!night && Daylight::HasNight("战场/远景/", Backdrop()));
}

// Neighbouring fights look alike: the land changes its dress every so many tiles.
static const BattleMapDress* OfTheLand(GridPos pos)
{
    constexpr int stretch = 24;
    const Land::Ground ground = Land::Get().At(pos).ground;
    std::vector<const BattleMapDress*> worn;
    for (const BattleMapDress& dress : BattleMapDress::All())
        if (std::ranges::find(dress.lands, ground) != dress.lands.end())
            worn.push_back(&dress);
    if (worn.empty())
        return nullptr;
    if (std::ranges::any_of(worn, &BattleMapDress::SuitsTheHour))
        std::erase_if(worn, std::not_fn(&BattleMapDress::SuitsTheHour));
    const auto place = static_cast<std::size_t>(std::abs(pos.x + pos.y) / stretch);
    return worn[place % worn.size()];
}

const BattleMapDress* BattleMapDress::At(GridPos pos)
{
    SecretPlaceData* dungeon = GameParty::SecretPlaceData();
    if (!dungeon)
        return OfTheLand(pos);
    const auto layout = SecretPlaceLayout::Of(*dungeon);
    return Named(layout ? layout->backdrop : "");
}

const BattleMapDress* BattleMapDress::Named(std::string_view name)
{
    const auto dress = std::ranges::find(All(), name, &BattleMapDress::name);
    return dress == All().end() ? nullptr : &*dress;
}

const BattleMapDress* BattleMapDress::Named(std::string_view name, GridPos pos)
{
    const BattleMapDress* dress = Named(name);
    const bool isOpenLand = dress && GameParty::isInWorldScene() &&
                            std::ranges::find(dress->lands, Land::Get().At(pos).ground) != dress->lands.end();
    return isOpenLand && !dress->night && !dress->SuitsTheHour() ? OfTheLand(pos) : dress;
}

void BattleMapDress::PutOn(stage::TileMap& map) const
{
    map.properties.all["backdrop"] = Backdrop();
    map.properties.all["ground"] = ground;
    map.properties.all["light"] = light;
    std::map<std::string, std::size_t> met;
    map.Exchange(
        [&](const stage::TileMap::Tile& tile)
        {
            const std::string part = tile.properties.Text("part");
            const auto* looks = stage::Find(tiles, part);
            return looks && !looks->empty() ? (*looks)[met[part]++ % looks->size()] : tile.name;
        });
}

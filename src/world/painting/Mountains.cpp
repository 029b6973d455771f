#include "world/painting/Mountains.h"

#include "world/painting/Wash.h"

using namespace wash;
using stage::Vec2;

namespace
{

struct Shape
{
    std::string_view name;
    float halfWidth, height; // in tiles
    float least, most;       // scale
    float share;             // on how many of the free tiles it is tried, 0 to 1
    bool fills;              // comes only where the ground is still bare
};

// The large ones choose their places first.
constexpr Shape shapes[] = {
    {"主峰", 2.4f, 4.7f, 0.72f, 1.1f, 0.2f, false}, {"双峰", 2.1f, 3.6f, 0.7f, 1.1f, 0.45f, false},
    {"横岭", 2.5f, 2.4f, 0.7f, 1.1f, 0.5f, false},  {"孤峰", 1.05f, 3.2f, 0.7f, 1.1f, 0.5f, false},
    {"小山", 1.25f, 1.7f, 0.8f, 1.2f, 0.9f, false}, {"青丘", 1.15f, 1.05f, 0.8f, 1.15f, 1, true},
    {"矶石", 0.45f, 0.6f, 0.95f, 1.45f, 1, true},
};

class Raiser
{
public:
    explicit Raiser(const Land& land_) : land(land_), crowded(land.Count()), covered(land.Count())
    {
        for (int y = 0; y < land.height; ++y)
            for (int x = 0; x < land.width; ++x)
                if (const GridPos pos = land.least + GridPos{x, y}; land.At(pos).block == Land::Block::山)
                    tiles.push_back(pos);
    }

    std::vector<Peak> Raise()
    {
        for (const GridPos pos : tiles)
            OpenDistance(pos);
        unsigned salt = 100;
        for (const Shape& shape : shapes)
        {
            salt += 10;
            for (const GridPos pos : tiles)
                if (!(shape.fills ? covered : crowded)[land.Number(pos)] &&
                    TileRandom(pos, salt) < shape.share)
                    Try(shape, pos, salt);
        }
        return std::move(peaks);
    }

private:
    void Try(const Shape& shape, GridPos pos, unsigned salt)
    {
        const Vec2 foot = Corner(pos) + Vec2{0.3f + TileRandom(pos, salt + 1) * 0.4f,
                                             0.05f + TileRandom(pos, salt + 2) * 0.25f};
        for (const float scale : {std::lerp(shape.least, shape.most, TileRandom(pos, salt + 3)), shape.least})
            if (const Vec2 size{shape.halfWidth * scale, shape.height * scale}; Fits(foot, size))
            {
                Mark(foot, size);
                peaks.push_back({shape.name, foot, scale, size.y > 2.6f});
                return;
            }
    }

    // Whether `well` is true for each tile whose middle lies in a peak's outline.
    static bool Within(Vec2 foot, Vec2 size, const auto& well)
    {
        for (int y = Floor(foot.y); static_cast<float>(y) + 0.5f < foot.y + size.y; ++y)
        {
            const float up = (static_cast<float>(y) + 0.5f - foot.y) / size.y,
                        half = size.x * (1.05f - up * 0.85f);
            for (int x = Floor(foot.x - half + 0.5f); static_cast<float>(x) + 0.5f < foot.x + half; ++x)
                if (!well(GridPos{x, y}, up))
                    return false;
        }
        return true;
    }

    bool Fits(Vec2 foot, Vec2 size) const
    {
        using enum Land::Block;
        const auto body = [&](GridPos pos, float up)
        {
            const Land::Block block = land.At(land.Within(pos)).block;
            return block == 山 || (up > 0.4f && (block == 树 || block == 竹));
        };
        // Its pale skirts may lie on open land, but not where a way must be seen.
        const auto skirts = [&](GridPos pos, float)
        {
            return !IsWay(pos);
        };
        return Within(foot, size, body) &&
               Within(foot + Vec2{0, 0.3f}, {size.x * 1.4f + 0.15f, size.y * 1.05f}, skirts);
    }

    // A road, or a lane between rocks.
    bool IsWay(GridPos pos) const
    {
        const auto between = [&](GridPos side)
        {
            return land.At(pos + side).Blocked() && land.At(pos - side).Blocked();
        };
        return !land.At(pos).Blocked() &&
               (land.At(pos).block == Land::Block::路 || between({1, 0}) || between({0, 1}));
    }

    // In the heart of a range, here and there, peaks give way to pale far ones.
    void OpenDistance(GridPos pos)
    {
        const Vec2 foot = Corner(pos), heart{5.5f, 7};
        if (crowded[land.Number(pos)] || Noise(foot * 0.11f)[0] < -0.1f || TileRandom(pos, 99) > 0.3f ||
            !Fits(foot - Vec2{0, 3.5f}, heart))
            return;
        Mark(foot, {3, 2.8f});
        peaks.push_back({"远山", foot, 1.1f + TileRandom(pos, 98) * 0.25f, true});
    }

    void Mark(Vec2 foot, Vec2 size)
    {
        Within(foot, {size.x * 1.2f, size.y * 1.1f},
               [&](GridPos pos, float) { return covered[land.Number(land.Within(pos))] = true; });
        const GridPos least = TileAt(foot - Vec2{size.x * 0.8f, size.y * 0.08f}),
                      most = TileAt(foot + Vec2{size.x * 0.8f, size.y * 0.42f});
        for (int y = least.y; y <= most.y; ++y)
            for (int x = least.x; x <= most.x; ++x)
                crowded[land.Number(land.Within({x, y}))] = true;
    }

    const Land& land;
    std::vector<GridPos> tiles;
    std::vector<std::uint8_t> crowded; // too near to a peak's foot for another
    std::vector<std::uint8_t> covered;
    std::vector<Peak> peaks;
};

} // namespace

std::vector<Peak> RaiseMountains(const Land& land)
{
    return Raiser(land).Raise();
}

#include "Leather.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace stage
{

namespace
{

// The lines are left as they are: whatever is nearly black.
bool IsLine(std::uint32_t pixel)
{
    return (pixel >> 16 & 255) + (pixel >> 8 & 255) + (pixel & 255) < 170;
}

// Each value becomes the mean of its surroundings along a row or a column.
void Blur(std::vector<float>& values, int count, int lines, int step, int lineStep, int reach)
{
    std::vector<float> line(static_cast<std::size_t>(count));
    const float share = 1.f / static_cast<float>(reach * 2 + 1);
    for (int i = 0; i < lines; ++i)
    {
        float* const first = values.data() + static_cast<std::ptrdiff_t>(i) * lineStep;
        const auto at = [&](int k)
        {
            return k < 0 || k >= count ? 0.f : first[static_cast<std::ptrdiff_t>(k) * step];
        };
        float sum = 0;
        for (int k = -reach; k < reach; ++k)
            sum += at(k);
        for (int k = 0; k < count; ++k)
        {
            sum += at(k + reach);
            line[static_cast<std::size_t>(k)] = sum * share;
            sum -= at(k - reach);
        }
        for (int k = 0; k < count; ++k)
            first[static_cast<std::ptrdiff_t>(k) * step] = line[static_cast<std::size_t>(k)];
    }
}

// Blurs twice, so that edges fade smoothly, over twice the reach.
void Soften(std::vector<float>& values, const Pixels& pixels, float reach)
{
    const int whole = std::max(1, static_cast<int>(std::lround(reach)));
    for (int pass = 0; pass < 2; ++pass)
    {
        Blur(values, pixels.width, pixels.height, 1, pixels.width, whole);
        Blur(values, pixels.height, pixels.width, pixels.width, 1, whole);
    }
}

float Grain(int x, int y)
{
    std::uint32_t hash =
        static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(y) * 668265263u;
    hash = (hash ^ hash >> 13) * 1274126177u;
    return static_cast<float>((hash ^ hash >> 16) & 1023) / 1023;
}

float Cloud(float x, float y)
{
    const float left = std::floor(x), top = std::floor(y);
    const int column = static_cast<int>(left), row = static_cast<int>(top);
    const auto soft = [](float share)
    {
        return share * share * (3 - 2 * share);
    };
    const float across = soft(x - left), down = soft(y - top);
    const auto mix = [](float a, float b, float share)
    {
        return a + (b - a) * share;
    };
    return mix(mix(Grain(column, row), Grain(column + 1, row), across),
               mix(Grain(column, row + 1), Grain(column + 1, row + 1), across), down);
}

// How light an unevenly dyed hide is at each spot, from 0 to 1, two values for a unit.
class Hide
{
public:
    static constexpr int size = 256;
    Hide()
    {
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x)
            {
                const float unitX = static_cast<float>(x) / 2, unitY = static_cast<float>(y) / 2;
                values[y][x] = Cloud(unitX / 13, unitY / 17) * 0.65f + Cloud(unitX / 4, unitY / 5) * 0.35f;
            }
    }
    float At(float x, float y) const
    {
        return values[static_cast<int>(y * 2) % size][static_cast<int>(x * 2) % size];
    }

private:
    float values[size][size];
};

std::uint32_t Lit(std::uint32_t pixel, float light, float opacity)
{
    const auto alpha = static_cast<float>(pixel >> 24);
    const auto channel = [&](int shift)
    {
        const float value = static_cast<float>(pixel >> shift & 255) * light;
        return static_cast<std::uint32_t>(std::min(value, alpha) * opacity + 0.5f) << shift;
    };
    return static_cast<std::uint32_t>(alpha * opacity + 0.5f) << 24 | channel(16) | channel(8) | channel(0);
}

} // namespace

void ShineThrough(Pixels& pixels, float scale)
{
    std::vector<float> open(pixels.data.size());
    std::transform(pixels.data.begin(), pixels.data.end(), open.begin(), [](std::uint32_t pixel)
                   { return IsLine(pixel) ? 0 : static_cast<float>(pixel >> 24) / 255; });
    Soften(open, pixels, scale * 3.2f);
    static const Hide hide;
    const float unit = 1 / scale;
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
        {
            std::uint32_t& pixel = pixels.At(x, y);
            if (pixel >> 24 == 0 || IsLine(pixel))
                continue;
            const float cloud = hide.At(static_cast<float>(x) * unit, static_cast<float>(y) * unit);
            const float glow = open[static_cast<std::size_t>(y) * pixels.width + x];
            pixel = Lit(pixel, 0.72f + 0.25f * glow + 0.12f * cloud, 0.94f);
        }
}

void ShineAround(Pixels& pixels, const Color& light, float scale)
{
    std::vector<float> halo(pixels.data.size());
    std::transform(pixels.data.begin(), pixels.data.end(), halo.begin(),
                   [](std::uint32_t pixel) { return static_cast<float>(pixel >> 24) / 255; });
    Soften(halo, pixels, scale * haloReach / 2);
    for (std::size_t i = 0; i < halo.size(); ++i)
    {
        std::uint32_t& pixel = pixels.data[i];
        if (const float seen = halo[i] * (1 - static_cast<float>(pixel >> 24) / 255); seen > 0.002f)
            pixel += ToPixel({light.r, light.g, light.b, seen});
    }
}

void Thin(Pixels& pixels, float scale)
{
    constexpr float edge = 0.9f, cover = 0.75f;
    std::vector<std::uint32_t> soft(pixels.data.size());
    std::vector<float> channel(pixels.data.size());
    for (const int shift : {0, 8, 16, 24})
    {
        std::transform(pixels.data.begin(), pixels.data.end(), channel.begin(),
                       [shift](std::uint32_t pixel) { return static_cast<float>(pixel >> shift & 255); });
        Soften(channel, pixels, scale * edge);
        const float share = shift == 24 ? cover : 1;
        for (std::size_t i = 0; i < soft.size(); ++i)
            soft[i] |= static_cast<std::uint32_t>(channel[i] * share + 0.5f) << shift;
    }
    pixels.data = std::move(soft);
}

} // namespace stage

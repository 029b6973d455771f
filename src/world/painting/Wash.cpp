#include "world/painting/Wash.h"

#include <vector>

namespace wash
{

namespace
{

constexpr int noiseSize = 64;

const std::vector<Four> noiseHills = []
{
    std::vector<Four> hills;
    for (int i = 0; i < noiseSize * noiseSize; ++i)
        hills.push_back(
            Four{TileRandom({i, 0}, 1), TileRandom({i, 1}, 1), TileRandom({i, 2}, 1), TileRandom({i, 3}, 1)} *
                2 -
            1);
    return hills;
}();

Four Between(std::initializer_list<Ramp::Stop> stops, float value)
{
    const Ramp::Stop* next = std::ranges::upper_bound(stops, value, {}, &Ramp::Stop::at);
    if (next == stops.begin())
        return next->ink;
    const Ramp::Stop& last = next[-1];
    return next == stops.end() ? last.ink
                               : Mix(last.ink, next->ink, (value - last.at) / (next->at - last.at));
}

} // namespace

Four Noise(stage::Vec2 place)
{
    const GridPos cell = TileAt(place);
    const auto hill = [&](int x, int y)
    {
        return noiseHills[static_cast<std::size_t>(((cell.y + y) & (noiseSize - 1)) * noiseSize +
                                                   ((cell.x + x) & (noiseSize - 1)))];
    };
    const stage::Vec2 within = place - Corner(cell);
    const float right = within.x * within.x * (3 - 2 * within.x),
                up = within.y * within.y * (3 - 2 * within.y);
    return Mix(Mix(hill(0, 0), hill(1, 0), right), Mix(hill(0, 1), hill(1, 1), right), up);
}

Ramp::Ramp(std::initializer_list<Stop> stops, float soft)
{
    constexpr int samples = 16;
    for (std::size_t i = 0; i < inks.size(); ++i)
    {
        Four sum{};
        for (int sample = 0; sample < samples; ++sample)
            sum += Between(stops, static_cast<float>(i) / (steps - 1) +
                                      soft * ((static_cast<float>(sample) + 0.5f) / samples - 0.5f));
        inks[i] = sum * (1.f / samples);
    }
}

} // namespace wash

#include "foundation/effects/StageRow.h"

#include <algorithm>
#include <cstddef>
#include <iterator>

namespace
{

// Those who have come so close that they move as one.
struct Cluster
{
    float sum, weight;
    std::size_t size;

    float Middle() const { return sum / weight; }
};

// The least distance from one to the next. Two who stand may come as close as `squeezed`; if they are
// closer already, they may stay so.
float LeastBetween(const InRow& one, const InRow& next)
{
    constexpr float squeezed = 280, air = 30;
    return one.lies || next.lies ? one.right + next.left + air : std::clamp(next.x - one.x, 0.f, squeezed);
}

// The places nearest to where each would be, less his entry in `distances`: none may be smaller than the one
// before. Neighbours that would break this share their weighted middle.
std::vector<float> Spread(const std::vector<InRow>& row, const std::vector<float>& distances)
{
    std::vector<Cluster> clusters;
    for (std::size_t i = 0; i < row.size(); ++i)
    {
        clusters.push_back({(row[i].x - distances[i]) * row[i].weight, row[i].weight, 1});
        while (clusters.size() > 1 && clusters.end()[-2].Middle() > clusters.back().Middle())
        {
            const Cluster last = clusters.back();
            clusters.pop_back();
            clusters.back().sum += last.sum;
            clusters.back().weight += last.weight;
            clusters.back().size += last.size;
        }
    }
    std::vector<float> places;
    for (const Cluster& cluster : clusters)
        places.insert(places.end(), cluster.size, cluster.Middle());
    return places;
}

} // namespace

std::vector<float> PlacesInRow(const std::vector<InRow>& row)
{
    std::vector<float> places;
    if (std::ranges::none_of(row, &InRow::lies))
    {
        std::ranges::transform(row, std::back_inserter(places), &InRow::x);
        return places;
    }
    std::vector<float> distances(row.size());
    for (std::size_t i = 1; i < row.size(); ++i)
        distances[i] = distances[i - 1] + LeastBetween(row[i - 1], row[i]);
    places = Spread(row, distances);
    // Farther left a portrait hides who lies there, and farther right a button.
    constexpr float portrait = -1230, button = 1430, edge = 1880;
    float least = -2 * edge, most = 2 * edge;
    for (std::size_t i = 0; i < row.size(); ++i)
    {
        least = std::max(least, (row[i].lies ? portrait : -edge) + row[i].left - distances[i]);
        places[i] = std::max(places[i], least);
    }
    for (std::size_t i = row.size(); i-- > 0;)
    {
        most = std::min(most, (row[i].lies ? button : edge) - row[i].right - distances[i]);
        places[i] = std::min(places[i], most) + distances[i];
    }
    return places;
}

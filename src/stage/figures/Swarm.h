#pragma once

#include "Geometry.h"

#include <optional>
#include <string>
#include <vector>

namespace stage
{

// Copies of one cut shape that appear, travel, turn and fade alike: a line of figures/shows/shows.txt,
// where the words are explained. A hundred of its units are one of the scene.
class Swarm
{
public:
    // From a line's words, the shape first. What it doesn't understand is logged with `where`.
    Swarm(const std::vector<std::string>& words, const std::string& where);

    // The same within a larger show: later, elsewhere and at another size than by itself, and in its
    // dyes, as `outer` says with at, from, size and dye. Its own show takes `seconds`.
    Swarm Within(const Swarm& outer, float seconds) const;
    // A copy that begins so many seconds later, at this scale.
    Swarm Changed(float later, float scale) const;
    // From now on its copies draw other numbers.
    void Vary(unsigned lot) { seed += lot * 2654435761u; }

    struct Copy
    {
        Affine place; // from the shape's own units, y up
        float alpha;
    };
    // Whether the same show was played just before, and will be just after.
    struct Seams
    {
        bool before = false, after = false;
    };
    // Copy number `index` at a time of a show that takes `seconds`; nothing while it isn't to be seen.
    // Across a seam, what has no life of its own stays, and the rest runs on.
    std::optional<Copy> At(int index, float time, float seconds, Seams seams) const;
    // When the last copy is gone, which may be later than the show's end.
    float End() const { return delay + start.high + life.high; }
    // The most that it enlarges its shape.
    float Largest() const;

    std::string shape, glow, core; // the dyes are the effect's unless it names its own
    int count = 1;
    bool under = false;

private:
    // A number, or two between which each copy has its own.
    struct Span
    {
        float low = 0, high = 0;
        float At(float share) const { return low + (high - low) * share; }
    };
    struct Change
    {
        Span first, last;
    };
    enum class Pace
    {
        Slowing,
        Snap,
        Even,
        Hastening
    };

    std::vector<Span*> Numbers(const std::string& word);
    bool ReadFlag(const std::string& word);
    float Paced(float age) const;
    float Angle(int index, float way) const;
    Vec2 Position(int index, float age) const;
    float Heading(int index, float age) const;

    Span start, life, area, arc, turn, spin, orbit, angle{0, 360}, flat{1, 1}, alpha{1, 1};
    Change x, y, ring, size{{1, 1}, {1, 1}}, wide = size, high = size, fade{{0.1f, 0.1f}, {0.4f, 0.4f}};
    Pace pace = Pace::Slowing;
    bool aims = false, radiates = false, lies = false;
    Affine frame;
    float delay = 0, end = 0; // the end is that of its own show, if that is within another
    unsigned seed = 0;
};

} // namespace stage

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

    // This swarm as part of a larger show that includes its show by the line `outer`: the at, from and size
    // of that line delay, move and scale it, and the line's dye is for a swarm that has none of its own.
    // `seconds` is the length of the included show.
    Swarm Within(const Swarm& outer, float seconds) const;
    // A copy that begins so many seconds later, at this scale.
    Swarm Changed(float later, float scale) const;
    // Gives its copies other random numbers.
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
    // Copy number `index` at a time of a show that takes `seconds`; nothing before it appears and after it
    // is gone. If the show is repeated, copies without a lifetime (`for`) don't fade in between, and the
    // others live on into the next round.
    std::optional<Copy> At(int index, float time, float seconds, Seams seams) const;
    // When the last copy is gone, which may be later than the show's end. Leaves out copies without a
    // lifetime, which go with the show.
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
    float delay = 0, end = 0; // `end` is that of the included show that the swarm comes from, or 0
    unsigned seed = 0;
};

} // namespace stage

#include "Swarm.h"

#include "Find.h"
#include "Log.h"
#include "Rows.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

namespace stage
{

namespace
{

constexpr float degree = std::numbers::pi_v<float> / 180;

// The properties for which each copy has a random number of its own.
enum Lot : unsigned
{
    Life,
    Across,
    Up,
    Ring,
    Arc,
    Size,
    Turn,
    Spin
};

// A random number from 0 to 1, but the same every time, and independent of the game's own chance.
float RandomShare(unsigned seed, int index, Lot lot)
{
    unsigned hash = seed + static_cast<unsigned>(index) * 374761393u + lot * 668265263u;
    hash = (hash ^ hash >> 13) * 1274126177u;
    return static_cast<float>((hash ^ hash >> 16) & 1023) / 1023;
}

// Spots spread evenly over a round patch of ground. One is never close to the next.
Vec2 Spot(int index)
{
    const float number = static_cast<float>(index);
    const float out = std::sqrt(std::fmod(0.1f + number * 0.755f, 1.f)), around = number * 137.5f * degree;
    return {out * std::cos(around), out * std::sin(around) / 2};
}

float ShareOf(int index, int count)
{
    return count > 1 ? static_cast<float>(index) / static_cast<float>(count - 1) : 0;
}

} // namespace

Swarm::Swarm(const std::vector<std::string>& words, const std::string& where) : shape(words.front())
{
    for (std::size_t i = 1; i < words.size(); ++i)
    {
        const std::string& word = words[i];
        const std::vector<Span*> numbers = Numbers(word);
        const std::size_t left = words.size() - i - 1;
        if (word[0] == 'x')
            count = static_cast<int>(NumberIn(word.substr(1), where));
        else if (word == "dye" && left >= 2)
        {
            glow = words[++i];
            core = words[++i];
        }
        else if (!numbers.empty() && left >= numbers.size())
            for (Span* span : numbers)
            {
                const std::string& text = words[++i];
                const std::size_t dots = text.find("..");
                span->low = NumberIn(text.substr(0, dots), where);
                span->high = dots == text.npos ? span->low : NumberIn(text.substr(dots + 2), where);
            }
        else if (!ReadFlag(word))
            Log::Error(where, ": can't make sense of ", word);
        seed = seed * 31 + static_cast<unsigned char>(words[i].back());
    }
}

// The members that the numbers after this word set; empty if it takes none.
std::vector<Swarm::Span*> Swarm::Numbers(const std::string& word)
{
    const std::pair<const char*, std::vector<Span*>> all[] = {
        {"at", {&start}},
        {"for", {&life}},
        {"from", {&x.first, &y.first}},
        {"by", {&x.last, &y.last}},
        {"arc", {&arc}},
        {"area", {&area}},
        {"ring", {&ring.first, &ring.last}},
        {"angle", {&angle}},
        {"orbit", {&orbit}},
        {"flat", {&flat}},
        {"size", {&size.first, &size.last}},
        {"wide", {&wide.first, &wide.last}},
        {"high", {&high.first, &high.last}},
        {"turn", {&turn}},
        {"spin", {&spin}},
        {"alpha", {&alpha}},
        {"fade", {&fade.first, &fade.last}},
    };
    for (const auto& [name, numbers] : all)
        if (word == name)
            return numbers;
    return {};
}

bool Swarm::ReadFlag(const std::string& word)
{
    static const std::map<std::string, Pace> paces{
        {"snap", Pace::Snap}, {"even", Pace::Even}, {"fast", Pace::Hastening}};
    static const std::map<std::string, bool Swarm::*> flags{
        {"aim", &Swarm::aims}, {"out", &Swarm::radiates}, {"lie", &Swarm::lies}, {"under", &Swarm::under}};
    if (const Pace* named = Find(paces, word))
        pace = *named;
    else if (const auto* flag = Find(flags, word))
        this->** flag = true;
    else
        return false;
    return true;
}

Swarm Swarm::Within(const Swarm& outer, float seconds) const
{
    Swarm inner = Changed(outer.start.low, outer.size.first.low);
    inner.frame = Affine::Move({outer.x.first.low, outer.y.first.low}) * inner.frame;
    if (end == 0)
        inner.end = outer.start.low + seconds;
    if (glow.empty())
    {
        inner.glow = outer.glow;
        inner.core = outer.core;
    }
    return inner;
}

Swarm Swarm::Changed(float later, float scale) const
{
    Swarm changed = *this;
    changed.delay += later;
    changed.end += end > 0 ? later : 0;
    changed.frame = Affine::Scale(scale, scale) * frame;
    return changed;
}

float Swarm::Largest() const
{
    const auto most = [](const Change& change)
    {
        return std::max(std::abs(change.first.high), std::abs(change.last.high));
    };
    return most(size) * std::sqrt(most(wide) * most(high) * std::abs(frame.Determinant()));
}

// How much of its way a copy has come at this share of its life.
float Swarm::Paced(float age) const
{
    switch (pace)
    {
    case Pace::Slowing:
        return 1 - (1 - age) * (1 - age);
    case Pace::Snap:
        return 1 - std::pow(1 - age, 7.f);
    case Pace::Hastening:
        return age * age;
    case Pace::Even:
        break;
    }
    return age;
}

// On a whole circle the last doesn't stand where the first does.
float Swarm::Angle(int index, float way) const
{
    const bool whole = angle.high - angle.low >= 360;
    return angle.At(ShareOf(index, whole ? count + 1 : count)) + orbit.low * way;
}

Vec2 Swarm::Position(int index, float age) const
{
    const float way = Paced(age), across = RandomShare(seed, index, Across),
                up = RandomShare(seed, index, Up);
    const Span radius{ring.first.At(RandomShare(seed, index, Ring)),
                      ring.last.At(RandomShare(seed, index, Ring))};
    const float around = Angle(index, way) * degree;
    const float lift = arc.At(RandomShare(seed, index, Arc)) * 4 * age * (1 - age);
    return Vec2{x.first.At(across) + x.last.At(across) * way, y.first.At(up) + y.last.At(up) * way + lift} +
           Vec2{std::cos(around), std::sin(around) * flat.low} * radius.At(way) + Spot(index) * area.low;
}

float Swarm::Heading(int index, float age) const
{
    const float own =
        turn.At(RandomShare(seed, index, Turn)) + spin.At(RandomShare(seed, index, Spin)) * Paced(age);
    if (radiates)
        return own + Angle(index, Paced(age));
    if (!aims)
        return own;
    const float moment = std::min(age, 0.7f);
    const Vec2 way = Position(index, moment + 0.05f) - Position(index, moment);
    return own + std::atan2(way.y, way.x) / degree;
}

std::optional<Swarm::Copy> Swarm::At(int index, float time, float seconds, Seams seams) const
{
    const float born = delay + start.At(ShareOf(index, count));
    const bool lasts = life.high == 0;
    const float span =
        lasts ? (end > 0 ? std::min(end, seconds) : seconds) - born : life.At(RandomShare(seed, index, Life));
    const float age = (time - born + (seams.before && time < born ? seconds : 0)) / span;
    if (age < 0 || age > 1)
        return {};

    const float way = Paced(age), lot = RandomShare(seed, index, Size);
    const auto now = [&](const Change& change)
    {
        return Span{change.first.At(lot), change.last.At(lot)}.At(way);
    };
    const auto ramp = [](float come, float whole)
    {
        return come < whole ? come / whole : 1;
    };
    const float come = lasts && seams.before ? 1 : ramp(age, fade.first.low),
                gone = lasts && seams.after ? 1 : ramp(1 - age, fade.last.low);
    return Copy{frame * Affine::Move(Position(index, age)) * Affine::Scale(1, lies ? 0.5f : 1) *
                    Affine::Turn(Heading(index, age)) *
                    Affine::Scale(now(size) * now(wide), now(size) * now(high)),
                alpha.low * come * gone};
}

} // namespace stage

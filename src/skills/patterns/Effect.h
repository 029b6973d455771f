#pragma once

#include "Object.h"
#include "foundation/Action.h"
#include "skills/patterns/Moment.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

// Added to the place of a cell, these draw an effect in front of whoever stands there, in front of
// everybody, and in front of everybody at the height of a chest.
inline const stage::Vec3 coverPos{0, 0, -0.0001f}, topPos{0, 0, -1}, BattlerCenterOffset{0, 0.5f, -1};

// How something gets from one place to another: in `seconds`, or else at `speed` units a second.
struct Flight
{
    float seconds = 0;
    float speed = 10;
    float arc = 0; // how high it rises on the way
    // Of effects: whether it points along its way, and whether it plays to its end after it has arrived.
    bool turned = true;
    bool lingers = false;
};

// Moves any object's local position as `flight` says; `arrived` may be empty. Replaces the object's earlier
// move, whose `arrived` then doesn't come.
Moment Move(stage::Object& object, stage::Vec3 to, Flight flight, Action<> arrived = {});

// A flash, an arrow, a burst: a show that plays once and removes itself. Copies refer to the same effect.
// Once it is gone, its functions do nothing, and all its moments have come.
class Effect
{
public:
    // Shows a row of figures/shows/effects.tsv at a local place below `parent`. One that has no row is
    // logged once, shows nothing and soon ends.
    Effect(const std::string& name, stage::Object& parent, stage::Vec3 place);

    // Makes it so many times as large as it is.
    Effect Scaled(float size) const;
    // Counter-clockwise, on top of its present turn.
    Effect Turned(float degrees) const;
    // Swaps left and right; does nothing for false.
    Effect Mirrored(bool mirrored = true) const;
    // Plays this sound at each of its events, as AudioPlayer::PlaySE does.
    Effect Sounding(std::string sound, float volume = 1, float speed = 1, float accelerateEffect = 1) const;

    // Its event of this number, or its first event; its end if there is no such event.
    Moment Cue(std::optional<int> event = {}) const;
    Moment End() const;
    // It plays over and over until it arrives, and is removed there.
    Moment Fly(stage::Vec3 to, Flight flight = {}) const;

private:
    stage::Handle<stage::Object> object;
    std::shared_ptr<std::vector<int>> events = std::make_shared<std::vector<int>>(); // so far
};

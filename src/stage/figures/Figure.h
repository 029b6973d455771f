#pragma once

#include "Costume.h"
#include "Drawn.h"
#include "Look.h"
#include "MergedPuppet.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// A shadow-play puppet that acts: a person or a beast. It stands on
// its object, faces right, and is one unit high for a grown man; on an object with a box
// it fills that box instead. Turn it round by a negative scale.
class Figure : public Drawn
{
public:
    Figure();
    explicit Figure(const std::string& name_) : Figure() { Dress(name_); }

    // Gives the figure the look of this name in figures/dresses.tsv, without skins; a name without a row
    // gets one that fits it (see Costume). The track that plays goes on if the new look has it; else "idle"
    // begins. An empty name shows nothing.
    void Dress(const std::string& name);
    // The same for one figure among many: if its look has yet to be made, it stays unseen and has no tracks
    // until its turn comes, one figure a frame.
    void DressInTurn(const std::string& name);
    const std::string& Name() const { return name; }
    // Puts skins over the plain look, the last on top: {"红斧"}. An empty list takes them all off.
    void Wear(const std::vector<std::string>& skins);
    bool HasSkin(const std::string& skin) const { return Costume::HasSkin(name, skin); }

    // Plays a track from its start, in place of the present one; an unknown track is logged and changes
    // nothing. At the end of a track that doesn't loop, the figure keeps its last pose. The present pose
    // turns into the track's within `passage` seconds.
    void Play(std::string_view track, bool loop = false, float passage = 0.08f);
    // Whether its track has been played to the end.
    bool IsOver() const { return track && !loops && time >= track->motion->seconds; }
    // The track played last, also when it is over; "" before the first.
    std::string_view Track() const { return track ? std::string_view(track->name) : std::string_view{}; }
    bool HasTrack(std::string_view wanted) const { return FindTrack(wanted); }
    // Its length and events; nullptr if the figure has no such track.
    const Look::Track* FindTrack(std::string_view wanted) const
    {
        return look ? look->Find(wanted) : nullptr;
    }

    float speed = 1;
    // The speed at which the steps of "walk" suit somebody who covers so many times a man's height a second.
    // Legs can only be so quick: whoever rushes slides a little all the same.
    static float StepsFor(float pace);
    bool paused = false;
    // Its weapon is sheathed, slung or set down, by the track "rest".
    bool atRest = false;
    Color tint;
    // What lies between it and the viewer; alpha is how thick. Not drawn while `tint` is translucent.
    Color mist{1, 1, 1, 0};

    // What it covers when it stands still, without what it holds, in the object's own coordinates, as if the
    // object had no box.
    Rect Bounds() const;
    // At the end of this track, with what it holds.
    Rect BoundsAfter(std::string_view wanted) const;
    // The part of it that the head takes, with hair and hat.
    Rect Head() const { return look ? look->BoundsOf("head") : Rect{}; }
    // The square that a picture of its head shows.
    Rect Face() const { return look ? look->Face() : Rect{}; }
    // Whether it covers this point when it stands still, without what it holds.
    bool Covers(Vec2 point) const { return look && look->Covers(point); }
    void Draw(Painter& painter, const Affine& place) override { DrawPart(painter, place, {}); }
    // Only the part of this name with what hangs on it, such as "head"; the whole figure if there is none.
    void DrawPart(Painter& painter, const Affine& place, std::string_view part);

protected:
    void OnFrame() override;

private:
    void Redress();
    Affine Fitted() const;
    float PoseTime() const;

    std::string name;
    std::vector<std::string> skins;
    std::shared_ptr<const Look> look;

    const Look::Track* track = nullptr;
    float time = 0, sincePlay = 0, passage = 0, phase;
    bool loops = false, waitsForHisTurn = false;
    Pose pose, before;
    MergedPuppet merged;
};

} // namespace stage

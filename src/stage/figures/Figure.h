#pragma once

#include "Costume.h"
#include "Drawn.h"
#include "Look.h"
#include "Sheet.h"

#include <functional>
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

    // Puts on the look of a row in figures/dresses.tsv; whoever has none gets one that
    // fits the name. What plays goes on; else it stands ("idle"). No name shows nothing.
    void Dress(const std::string& name);
    // For one among many: whoever has to be cut first comes on when it is his turn, one a frame.
    void DressInTurn(const std::string& name);
    const std::string& Name() const { return name; }
    // Skins over the first one, the last on top: {"红斧"}. None for how it came.
    void Wear(const std::vector<std::string>& skins);
    bool HasSkin(const std::string& skin) const { return Costume::HasSkin(name, skin); }

    // From the start, in place of what plays; an unknown one is logged and changes nothing.
    // Once over it holds its last moment.
    void Play(std::string_view track, bool loop = false);
    // The track played last, also when it is over; "" before the first.
    std::string_view Track() const { return track ? std::string_view(track->name) : std::string_view{}; }
    bool HasTrack(std::string_view wanted) const { return FindTrack(wanted); }
    // Its length and events; nullptr if the figure has no such track.
    const Look::Track* FindTrack(std::string_view wanted) const
    {
        return look ? look->Find(wanted) : nullptr;
    }

    float speed = 1;
    bool paused = false;
    // Its weapon is sheathed, slung or set down, by the track "rest".
    bool atRest = false;
    Color tint;
    // What lies between it and the viewer; alpha is how thick.
    Color mist{1, 1, 1, 0};

    enum class Moment
    {
        Started,
        Event,       // "attack_effect", "skill1_effect" …, with its number
        Completed,   // at the end of every pass
        Interrupted, // by another track; it tells of no completion then
        Ended        // it won't play on, whatever the reason
    };
    struct Notice
    {
        Moment moment;
        std::string_view track, event;
        int value = 0;
    };
    // Nothing is told before the first frame after Play. The listener may play another
    // track, hide the figure or destroy it.
    std::function<void(const Notice&)> listener;

    // What it covers when it stands still, without what it holds, in the object's own
    // coordinates.
    Rect Bounds() const;
    // At the end of this track, with what it holds.
    Rect BoundsAfter(std::string_view wanted) const;
    // The part of it that the head takes, with hair and hat.
    Rect Head() const { return look ? look->BoundsOf("head") : Rect{}; }
    // The square that a picture of its head shows.
    Rect Face() const { return look ? look->Face() : Rect{}; }
    // Whether it covers this point of them.
    bool Covers(Vec2 point) const { return look && look->Covers(point); }
    void Draw(Painter& painter, const Affine& place) override { DrawPart(painter, place, {}); }
    // Only the part of this name with what hangs on it, such as "head".
    void DrawPart(Painter& painter, const Affine& place, std::string_view part);

protected:
    void OnFrame() override;

private:
    void Redress();
    void Advance(float seconds);
    // Whether the same track goes on after the listener heard it.
    bool Tell(const Notice& notice);
    Affine Fitted() const;
    float PoseTime() const;

    std::string name;
    std::vector<std::string> skins;
    std::shared_ptr<const Look> look;

    const Look::Track* track = nullptr;
    int plays = 0;
    std::size_t nextEvent = 0;
    float time = 0, sincePlay = 0, phase;
    bool loops = false, started = false, over = false, waitsForHisTurn = false;
    Pose pose, before;
    Sheet sheet;
};

} // namespace stage

#pragma once

#include "Cutout.h"
#include "Drawn.h"
#include "Show.h"

#include <functional>
#include <utility>
#include <vector>

namespace stage
{

// Plays a show on its object, facing right: once, so many `passes`, or over and over while it `repeats`.
class Spectacle : public Drawn
{
public:
    // What the show has `under` the figures is drawn so much farther away than the rest.
    Spectacle(Show show_, float underDepth_) : show(std::move(show_)), underDepth(underDepth_) {}

    float speed = 1;
    bool repeats = false;
    int passes = 1;
    // What has begun may live on when the last pass is over.
    bool diesDown = false;
    // Nothing is told before the first frame. All may destroy the object; the end is that of every pass.
    std::function<void()> onStart, onEnd;
    std::function<void(int value)> onEvent;

    bool IsOver() const { return over; }
    // Draws what the show has `under` the figures, if anything. Where the order of the tree counts and not
    // the depth, it can be moved to wherever that is.
    Object* Under() const { return underside; }
    void Draw(Painter& painter, const Affine& place) override { Paint(painter, place, false); }

protected:
    void OnMade() override;
    void OnFrame() override;

private:
    class Underside;
    void Paint(Painter& painter, const Affine& place, bool under);
    float EndOfPass() const;

    const Show show;
    float underDepth;
    Object* underside = nullptr;
    std::vector<Cutout> cutouts; // one for each swarm, cut when it first appears
    float time = 0;
    std::size_t nextEvent = 0;
    int played = 0; // passes
    bool started = false, over = false;
};

} // namespace stage

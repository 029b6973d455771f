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
    // Swarms marked `under` are drawn `underDepth` farther away than the rest, to be behind the figures.
    Spectacle(Show show_, float underDepth_) : show(std::move(show_)), underDepth(underDepth_) {}

    float speed = 1;
    bool repeats = false;
    int passes = 1;
    // Lets the last pass go on until all copies are gone.
    bool diesDown = false;
    // None is called before the first frame, and each may destroy the object. onEnd comes after every pass.
    std::function<void()> onStart, onEnd;
    std::function<void(int value)> onEvent;
    std::function<void(const std::string& sound)> onSound;

    // Once it is over it shows nothing more, but its object stays.
    bool IsOver() const { return over; }
    // The child object that draws the swarms marked `under`, or nullptr. Where things are drawn in the
    // order of the tree and not by depth, move it behind the figures; it must then be destroyed separately.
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

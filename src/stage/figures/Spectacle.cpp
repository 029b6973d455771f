#include "Spectacle.h"

#include "Object.h"
#include "Painter.h"
#include "Show.h"
#include "Time.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace stage
{

class Spectacle::Underside : public Drawn
{
public:
    explicit Underside(Spectacle& spectacle_) : spectacle(spectacle_) {}
    void Draw(Painter& painter, const Affine& place) override
    {
        if (spectacle)
            spectacle->Paint(painter, place, true);
    }

private:
    Handle<Spectacle> spectacle;
};

void Spectacle::OnMade()
{
    cutouts.resize(show.swarms.size());
    if (std::ranges::none_of(show.swarms, &Swarm::under))
        return;
    underside = &Owner().AddChild("under");
    underside->position.z = underDepth;
    underside->Add<Underside>(*this);
}

void Spectacle::OnFrame()
{
    if (over)
        return;
    const Handle<Spectacle> self(this);
    // Calls a listener. False if that has destroyed the spectacle.
    const auto tell = [&self](auto listener, auto... values)
    {
        if (listener)
            listener(values...);
        return static_cast<bool>(self);
    };
    if (!std::exchange(started, true) && !tell(onStart))
        return;
    time += Time::FrameSeconds() * speed;
    while (nextEvent < show.events.size() && show.events[nextEvent].time <= time)
    {
        const Show::Event event = show.events[nextEvent++];
        if (!(event.sound.empty() ? tell(onEvent, event.value) : tell(onSound, event.sound)))
            return;
    }
    if (time < EndOfPass())
        return;
    over = ++played >= passes && !repeats;
    time = std::fmod(time, show.seconds);
    nextEvent = 0;
    tell(onEnd);
}

float Spectacle::EndOfPass() const
{
    float end = show.seconds;
    if (diesDown && !repeats && played + 1 >= passes)
        for (const Swarm& swarm : show.swarms)
            end = std::max(end, swarm.End());
    return end;
}

void Spectacle::Paint(Painter& painter, const Affine& place, bool under)
{
    const Affine units = place * Affine::Scale(0.01f, 0.01f);
    const Swarm::Seams seams{repeats || played > 0, repeats || played + 1 < passes};
    for (std::size_t i = 0; i < show.swarms.size() && !over; ++i)
    {
        const Swarm& swarm = show.swarms[i];
        for (int index = 0; swarm.under == under && index < swarm.count; ++index)
        {
            const auto copy = swarm.At(index, time, show.seconds, seams);
            if (!copy || copy->alpha <= 0)
                continue;
            Cutout& cutout = cutouts[i];
            if (!cutout.picture)
                cutout = Cutout::Of(swarm.shape, swarm.glow, swarm.core,
                                    std::sqrt(std::abs(units.Determinant())) * swarm.Largest());
            if (cutout.picture)
                painter.Draw(cutout.picture, units * copy->place, cutout.box, {1, 1, 1, copy->alpha});
        }
    }
}

} // namespace stage

#include "story/Extras.h"

#include "Costume.h"
#include "Figure.h"
#include "Log.h"
#include "Object.h"
#include "config/Names.h"
#include "foundation/telling/Story.h"

#include <cmath>

namespace Story
{

static stage::Vec2 PlaceInFile(float front, int place, float behind)
{
    constexpr float gap = 280;
    return {front + std::copysign(gap, front) * static_cast<float>(place), PuppetStage::floor + behind};
}

// Makes this puppet the first to be drawn, so that all others stand before it.
static void PutBehind(stage::Object& puppet)
{
    stage::Object& everybody = *puppet.Parent();
    for (std::size_t others = puppet.Order(); others > 0; --others)
        everybody.Children().front()->MoveTo(everybody, false);
}

void Extras::Stand(float x) const
{
    const float height = PuppetStage::manHeight * size;
    for (int place = 0; const std::string& figure : figures)
        if (Parse<EnemyIndex>(figure) || stage::Costume::Exists(figure))
        {
            stage::Figure& puppet = Puppets().Enter(figure, PlaceInFile(x, place++, behind), height);
            puppet.atRest = !armed;
            if (behind > 0)
                PutBehind(puppet.Owner());
        }
        else
            stage::Log::Error("nobody is called \"", figure, "\"");
}

void Extras::Lie(float x) const
{
    Stand(x);
    Act("lie");
}

void Extras::ComeOn(float x, float seconds) const
{
    Stand(std::copysign(PuppetStage::wings, x));
    StepTo(x, seconds);
}

void Extras::StepTo(float x, float seconds) const
{
    for (int place = 0; const std::string& figure : figures)
        Puppets().Go(figure, PlaceInFile(x, place++, behind), seconds);
}

void Extras::Act(const std::string& track) const
{
    Story::Act(figures, track);
}

void Extras::Wear(const std::string& skin) const
{
    Story::Wear(figures, skin);
}

void Extras::GoOff(float seconds) const
{
    Story::GoOff(figures, seconds);
}

void PutDown(const std::string& thing, float x, float size)
{
    Extras{.figures = {thing}, .size = size, .behind = 1}.Stand(x);
}

} // namespace Story

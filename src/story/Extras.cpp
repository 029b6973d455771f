#include "story/Extras.h"

#include "Costume.h"
#include "Figure.h"
#include "Log.h"
#include "config/Names.h"
#include "foundation/effects/PuppetStage.h"

#include <cmath>

namespace Story
{

static stage::Vec2 PlaceInFile(float front, int place)
{
    constexpr float gap = 280;
    return {front + std::copysign(gap, front) * static_cast<float>(place), PuppetStage::floor};
}

void Extras::Stand(float x) const
{
    const float height = PuppetStage::manHeight * size;
    for (int place = 0; const std::string& figure : figures)
        if (Parse<EnemyIndex>(figure) || stage::Costume::Exists(figure))
            Puppets().Enter(figure, PlaceInFile(x, place++), height).atRest = !armed;
        else
            stage::Log::Error("nobody is called \"", figure, "\"");
}

void Extras::ComeOn(float x, float seconds) const
{
    Stand(std::copysign(PuppetStage::wings, x));
    StepTo(x, seconds);
}

void Extras::StepTo(float x, float seconds) const
{
    for (int place = 0; const std::string& figure : figures)
        Puppets().Go(figure, PlaceInFile(x, place++), seconds);
}

void Extras::Act(const std::string& track) const
{
    for (const std::string& figure : figures)
        Puppets().Act(figure, track);
}

void Extras::Wear(const std::string& skin) const
{
    for (const std::string& figure : figures)
        Puppets().Wear(figure, skin);
}

void Extras::GoOff(float seconds) const
{
    for (const std::string& figure : figures)
        Puppets().Exit(figure, seconds);
}

} // namespace Story

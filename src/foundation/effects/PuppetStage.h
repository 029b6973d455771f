#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Routine.h"

#include <map>
#include <string>

namespace stage
{
class Figure;
}

// Puppets that act before a picture, called by their names. They are only to look at: nobody waits for them,
// and who isn't there does nothing. Those who stand still look at one another; who is alone
// looks to the middle.
class PuppetStage : public stage::Component
{
public:
    // Where the feet are, and how tall a grown man is there, in units of the canvas.
    stage::Figure& Enter(const std::string& who, stage::Vec2 feet, float height);
    // Walks there, or leaps so high on the way.
    void Go(const std::string& who, stage::Vec2 to, float seconds, float leap = 0);
    // Plays a track once and stands again, but for the dead.
    void Act(const std::string& who, const std::string& track);
    // So many passes with their weapons, in turn.
    void Spar(const std::string& one, const std::string& other, int passes);
    // The flash of a blow or a spell, or several in a row.
    void Flash(const std::string& effect, stage::Vec2 place, float height, int passes = 1);
    void Clear();

private:
    struct Puppet
    {
        stage::Handle<stage::Figure> figure;
        bool walks = false;
        stage::RoutineRun walk;
    };
    stage::Figure& Place(const std::string& name, stage::Vec2 feet, float height);
    Puppet* Find(const std::string& who);
    stage::Routine Walk(std::string who, stage::Vec2 to, float seconds, float leap);
    stage::Routine CrossBlades(std::string one, std::string other, int passes);
    void LookAround();

    std::map<std::string, Puppet> puppets;
};

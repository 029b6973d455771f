#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Routine.h"

#include <string>

namespace stage
{
class Object;
class PictureBox;
} // namespace stage

class PuppetStage;

// What happens in the title's picture: the lamp is lit, and two puppets cross their swords, the hero and his
// guest. Later guests come by boat.
class TitlePicture : public stage::Component
{
private:
    void OnMade() override;
    void OnStart() override;
    void OnFrame() override;

    void Enter(const std::string& name, stage::Vec2 place);
    stage::Routine Walk(std::string name, stage::Vec2 to);
    stage::Routine Sail(std::string passenger, float to);
    stage::Routine Visit();
    stage::Routine Practise(std::string guest);

    stage::PictureBox* darkness = nullptr;
    stage::Object *life = nullptr, *shadows = nullptr, *boat = nullptr, *signs = nullptr;
    PuppetStage* puppets = nullptr;
    float time = 0;
};

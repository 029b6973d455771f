#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Routine.h"

#include <string>

namespace stage
{
class Figure;
class Object;
class PictureBox;
} // namespace stage

// What lives in the title's picture: the lamp is lit and flickers, mist drifts through the valley, and
// two puppets cross their swords, the hero and whoever drops in.
class TitlePicture : public stage::Component
{
private:
    void OnMade() override;
    void OnStart() override;
    void OnFrame() override;

    stage::Figure& Enter(const std::string& name, float from);
    static stage::Routine Walk(stage::Handle<stage::Figure> figure, float to);
    stage::Routine Visit();
    static stage::Routine Cross(stage::Handle<stage::Figure> hero, stage::Handle<stage::Figure> guest);

    stage::PictureBox *lampGlow = nullptr, *darkness = nullptr;
    stage::Object *mist = nullptr, *shadows = nullptr, *puppets = nullptr, *signs = nullptr;
    float time = 0;
};

#pragma once

#include "Component.h"
#include "foundation/effects/PictureLife.h"

namespace stage
{
class Box;
}

// The picture of the place in which the party is, with its name and with the signs that hang there: one set
// for streets, one for the grounds of sects, none for plain places.
class CityBackgroundView : public stage::Component
{
public:
    void Reload();
    // It steps back, from 0 to 1, for those who talk before it, and the signs make room. By day it keeps its
    // light; by night the colours deepen, and its lamps burn on.
    void Darken(float dusk);
    bool Dims() const { return dims; }

private:
    void OnFrame() override;
    void ShowPicture(std::string name);
    void Stir();

    std::string picture;
    std::vector<const std::vector<Stirring>*> byStory; // what stirs there only for now
    bool dims = false;
    std::vector<stage::Box*> unlit; // what stirs there and gives no light
};

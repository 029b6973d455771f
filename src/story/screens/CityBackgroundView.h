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
    // Lets the place step back behind those who talk before it: 0 not at all, 1 out of focus and without its
    // signs. By day it keeps its light; by night its colours deepen, but for its lamps.
    void Darken(float dusk);
    // Whether it is night in the place, as the column `dims` of city_views.tsv says.
    bool Dims() const { return dims; }

private:
    void OnFrame() override;
    void ShowPicture(std::string name);
    void ShowMovingThings();

    std::string picture;
    std::vector<const std::vector<MovingThing>*> byStory; // what moves there at this point of the story
    bool dims = false;
    std::vector<stage::Box*> unlit; // what moves there and gives no light
};

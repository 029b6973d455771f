#pragma once

#include "Component.h"
#include "Geometry.h"

#include <string>

// The picture of the place in which the party is, with its name and with the signs that hang there: one set
// for streets, one for the grounds of sects, none for plain places.
class CityBackgroundView : public stage::Component
{
public:
    void Reload();
    // The lamp goes down over it, from 0 to 1, and the signs make room. Every colour deepens.
    void Darken(float dusk);

private:
    void ShowPicture(const std::string& picture);

    stage::Color evening;
};

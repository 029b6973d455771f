#pragma once

#include "Component.h"

#include <string>

// The picture of the place in which the party is, with its name and with the signs that hang there: one set
// for streets, one for the grounds of sects, none for plain places.
class CityBackgroundView : public stage::Component
{
public:
    void Reload();

private:
    void ShowPicture(const std::string& picture);
};

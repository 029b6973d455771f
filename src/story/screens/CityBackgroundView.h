#pragma once

#include "Component.h"

#include <string>

namespace stage
{
class Object;
}

// The picture of the place in which the party is, with its name and with the signs that hang there. Streets,
// the grounds of sects and plain places each have a layout of their own.
class CityBackgroundView : public stage::Component
{
public:
    void Reload();

private:
    stage::Object& ShowBackground(const std::string& layout);
};

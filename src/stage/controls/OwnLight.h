#pragma once

#include "Component.h"

namespace stage
{

// On a control whose own look tells well enough that the arrow keys have come to it: its canvas draws no
// light around it.
class OwnLight : public Component
{
};

} // namespace stage

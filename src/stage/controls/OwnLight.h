#pragma once

#include "Component.h"

namespace stage
{

// Marks a control that shows by its own look when the arrow keys are on it: its canvas draws no light around
// it.
class OwnLight : public Component
{
};

} // namespace stage

#pragma once

#include "foundation/effects/PictureLife.h"

// What the story has brought into the picture of a place by now: a light, a scaffold, the smoke of a kitchen
// that is used again. The table "place_changes" has it.
std::vector<const std::vector<Stirring>*> LifeByStory(std::string_view picture);

#pragma once

#include "Geometry.h"

#include <string_view>

namespace stage
{
class Object;
}

// Adds what the table "picture_life" knows to stir in a picture: the light of its lamps, smoke, mist, water.
// The picture's upper left corner and the size of its pixels are in the object's own coordinates. Where only
// a part of the picture shows, nothing stirs beside it.
void BringToLife(stage::Object& object, std::string_view picture, stage::Vec2 corner = {}, float pixel = 1,
                 const stage::Rect& part = {-1e4f, -1e4f, 2e4f, 2e4f});

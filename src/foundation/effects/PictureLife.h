#pragma once

#include "Geometry.h"

#include <string>
#include <string_view>
#include <vector>

namespace stage
{
class Object;
}

// Something that moves in a picture: a layout of Prefab/生息/, and its places, in the picture's pixels from
// the upper left corner. Tables write a list of them as "炊烟 735,440 灯火*0.5 750,557 953,554".
struct MovingThing
{
    std::string what;
    float size = 1;
    std::vector<stage::Vec2> at;
};

bool ReadCell(std::string_view cell, std::vector<MovingThing>& life);

// Adds everything that moves in a picture: the light of its lamps, smoke, mist, water, and what the story
// has brought there by now. `picture` is its path below UIResource/: "场景/标题". `corner` is the picture's
// upper left corner and `pixel` the size of its pixels, in the object's own coordinates. Nothing is added
// outside `part`, the part of the picture that shows, in the picture's pixels.
void BringToLife(stage::Object& object, std::string_view picture, stage::Vec2 corner = {}, float pixel = 1,
                 const stage::Rect& part = {-1e4f, -1e4f, 2e4f, 2e4f});

// What the story has brought into the picture by now. Defined beside its conditions, in
// story/PictureChanges.cpp.
std::vector<const std::vector<MovingThing>*> LifeByStory(std::string_view picture);

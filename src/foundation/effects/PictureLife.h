#pragma once

#include "Geometry.h"

#include <string>
#include <string_view>
#include <vector>

namespace stage
{
class Object;
}

// Something that stirs: a layout of Prefab/生息/, and where it does so in a picture, counted in its pixels
// from the upper left corner. Tables write a list of them as "炊烟 735,440 灯火*0.5 750,557 953,554".
struct Stirring
{
    std::string what;
    float size = 1;
    std::vector<stage::Vec2> at;
};

bool ReadCell(std::string_view cell, std::vector<Stirring>& life);

// Adds what stirs in a picture, always or by now: the light of its lamps, smoke, mist, water, and what the
// story has brought there. Its upper left corner and the size of its pixels are in the object's own
// coordinates. Where only a part of the picture shows, nothing stirs beside it.
void BringToLife(stage::Object& object, std::string_view picture, stage::Vec2 corner = {}, float pixel = 1,
                 const stage::Rect& part = {-1e4f, -1e4f, 2e4f, 2e4f});

// The part of it that may come and go with the story. Defined beside its conditions, in
// story/PictureChanges.cpp.
std::vector<const std::vector<Stirring>*> LifeByStory(std::string_view picture);

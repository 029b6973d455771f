#pragma once

#include "Component.h"
#include "Picture.h"

// Puts a picture on the mini map where its object stands in the world, while it shows. Marks are seen once
// the calamity has come, and then also through the fog.
class MiniMapMark : public stage::Component
{
public:
    stage::PicturePtr picture;
};

#include "world/painting/LandPicture.h"

using stage::Pictures;

LandPicture::LandPicture(std::string_view name, float pixelsPerTile)
{
    const bool small = pixelsPerTile <= 26;
    picture = Pictures::Load((small ? "UIResource/舆图小/" : "UIResource/舆图/") + std::string(name));
    const float pixels = (name.starts_with("山/") ? 64.f : 96.f) / (small ? 4 : 1);
    const float width = static_cast<float>(picture->Width()) / pixels;
    footprint = {-width / 2, -0.375f, width, static_cast<float>(picture->Height()) / pixels};
}

bool LandPicture::Exists(std::string_view name)
{
    return Pictures::Exists("UIResource/舆图/" + std::string(name));
}

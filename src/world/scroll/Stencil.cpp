#include "world/scroll/Stencil.h"

using stage::Pictures;

Stencil::Stencil(std::string_view name, float pixelsPerTile)
{
    const bool small = pixelsPerTile <= 26;
    picture = Pictures::Load((small ? "UIResource/舆图小/" : "UIResource/舆图/") + std::string(name));
    const float pixels = (name.starts_with("山/") ? 64.f : 96.f) / (small ? 4 : 1);
    const float width = static_cast<float>(picture->Width()) / pixels;
    footprint = {-width / 2, -0.375f, width, static_cast<float>(picture->Height()) / pixels};
}

bool Stencil::Exists(std::string_view name)
{
    return Pictures::Exists("UIResource/舆图/" + std::string(name));
}

#include "world/scroll/Stencil.h"

using stage::Pictures;

Stencil::Stencil(std::string_view name, float pixelsPerTile)
{
    const bool small = pixelsPerTile <= 26;
    picture = Pictures::Load((small ? "UIResource/舆图小/" : "UIResource/舆图/") + std::string(name));
    const float pixels = small ? 24 : 96;
    const float width = static_cast<float>(picture->Width()) / pixels;
    footprint = {-width / 2, -36 / 96.f, width, static_cast<float>(picture->Height()) / pixels};
}

bool Stencil::Exists(std::string_view name)
{
    return Pictures::Exists("UIResource/舆图/" + std::string(name));
}

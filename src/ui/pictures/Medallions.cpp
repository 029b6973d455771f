#include "ui/pictures/Medallions.h"

#include "Picture.h"

using namespace stage;

Pixels Medallion(const std::string& look)
{
    Pixels head = Pictures::Read(*Pictures::Load("UIResource/头像/" + look));
    const float radius = static_cast<float>(head.width) / 2;
    for (int y = 0; y < head.height; y++)
        for (int x = 0; x < head.width; x++)
        {
            const Vec2 fromCentre{static_cast<float>(x) + 0.5f - radius,
                                  static_cast<float>(y) + 0.5f - radius};
            Color color = FromPixel(head.At(x, y));
            color.a *= std::clamp(radius - fromCentre.Length(), 0.f, 1.f);
            head.At(x, y) = ToPixel(color);
        }
    return head;
}

#pragma once

#include "Component.h"
#include "Geometry.h"

#include <functional>
#include <optional>
#include <vector>

namespace stage
{

// A circle around its object that notices other such circles, and stops nothing. The whole way that both
// have come since the last frame counts, so nothing fast slips through.
class Trigger : public Component
{
public:
    explicit Trigger(float radius_ = 0.5f) : radius(radius_) {}

    // In units of the scene, whatever the object's scale.
    float radius;
    // Told at the end of the frame in which a contact begins, once for each contact. It may hide or destroy
    // either object.
    std::function<void(Trigger& other)> onContact;

private:
    void OnShown() override;
    void OnHidden() override;
    void OnLateFrame() override;
    // Where it was when this frame began; where it is, if it wasn't there yet.
    Vec2 Before() const;
    bool Meets(const Trigger& other) const;

    std::optional<Vec2> earlier, latest;
    long long latestFrame = -1;
    std::vector<Handle<Trigger>> touching;
};

} // namespace stage

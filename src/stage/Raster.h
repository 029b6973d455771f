#pragma once

#include "DisplayList.h"

namespace stage
{

// Draws into a picture in memory with the processor alone.
class Raster
{
public:
    // What lies below everything.
    explicit Raster(std::uint32_t ground_) : ground(ground_) {}
    void Draw(const DisplayList& list);
    const Pixels& Result() const { return result; }

private:
    std::uint32_t ground;
    Pixels result;
};

} // namespace stage

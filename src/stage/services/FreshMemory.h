#pragma once

#include <cstddef>

namespace stage
{

// For memory that is about to be written from end to end: has the system hand it over at once, and in large
// pages. Page by page that takes several times as long as the writing. Small amounts are left alone.
void PrepareToFill(void* memory, std::size_t bytes);

// For what is left over of it: takes no room until it is written to. What stood there is lost.
void GiveBackUnfilled(void* memory, std::size_t bytes);

} // namespace stage

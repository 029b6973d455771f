#pragma once

#include <cstddef>

namespace stage
{

// For memory that is about to be written from end to end: has the system hand it over at once, and in large
// pages. To get it page by page takes several times as long as to write it. Small amounts are left alone.
void PrepareToFill(void* memory, std::size_t bytes);

// For the part of such memory that stayed unused: unless it is small, it takes no room until it is written
// to. What stood there may be lost.
void GiveBackUnfilled(void* memory, std::size_t bytes);

} // namespace stage

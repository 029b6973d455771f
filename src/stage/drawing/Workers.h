#pragma once

#include <functional>

namespace stage
{

// A few threads that help with work that falls into pieces. They start when first
// needed and sleep in between.
class Workers
{
public:
    // Does every piece once, in any order, and returns when all are done. The work must not throw. A piece
    // may call Share too, but then its thread does that work alone. Waking a thread takes time, too: for
    // small pieces, say how many of them are worth it.
    static void Share(int pieces, const std::function<void(int piece)>& work, int worthAThread = 1);
};

} // namespace stage

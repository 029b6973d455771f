#include "FreshMemory.h"

#include <sys/mman.h>
#include <unistd.h>

#include <memory>

namespace stage
{

void PrepareToFill([[maybe_unused]] void* memory, [[maybe_unused]] std::size_t bytes)
{
#ifdef MADV_POPULATE_WRITE
    constexpr std::size_t least = 64 << 10, largePage = 2 << 20;
    static const auto page = static_cast<std::size_t>(sysconf(_SC_PAGESIZE));
    if (bytes < least || !std::align(page, page, memory, bytes))
        return;
    bytes -= bytes % page;
    // Both are advice: a system that knows neither is only slower.
    if (bytes >= largePage)
        madvise(memory, bytes, MADV_HUGEPAGE);
    madvise(memory, bytes, MADV_POPULATE_WRITE);
#endif
}

} // namespace stage

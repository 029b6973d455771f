#include "FreshMemory.h"

#include <sys/mman.h>
#include <unistd.h>

#include <memory>

namespace stage
{

namespace
{

// Narrows the range to whole pages. False if it is too small to be worth it.
bool KeepToPages(void*& memory, std::size_t& bytes)
{
    constexpr std::size_t least = 64 << 10;
    static const auto page = static_cast<std::size_t>(sysconf(_SC_PAGESIZE));
    if (bytes < least || !std::align(page, page, memory, bytes))
        return false;
    bytes -= bytes % page;
    return true;
}

} // namespace

void PrepareToFill([[maybe_unused]] void* memory, [[maybe_unused]] std::size_t bytes)
{
#ifdef MADV_POPULATE_WRITE
    constexpr std::size_t largePage = 2 << 20;
    if (!KeepToPages(memory, bytes))
        return;
    // Both are advice: a system that knows neither is only slower.
    if (bytes >= largePage)
        madvise(memory, bytes, MADV_HUGEPAGE);
    madvise(memory, bytes, MADV_POPULATE_WRITE);
#endif
}

void GiveBackUnfilled(void* memory, std::size_t bytes)
{
    if (KeepToPages(memory, bytes))
        madvise(memory, bytes, MADV_DONTNEED);
}

} // namespace stage

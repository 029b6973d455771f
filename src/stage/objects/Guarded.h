#pragma once

#include "Log.h"

#include <exception>
#include <string_view>

namespace stage
{

// Runs a callback of the code above the stage. An exception is logged with `what` and `where`, and the frame
// goes on.
template <class Call>
void Guarded(std::string_view what, std::string_view where, Call&& call) noexcept
{
    try
    {
        call();
    }
    catch (const std::exception& error)
    {
        Log::Error(what, " of \"", where, "\" failed: ", error.what());
    }
    catch (...)
    {
        Log::Error(what, " of \"", where, "\" failed");
    }
}

} // namespace stage

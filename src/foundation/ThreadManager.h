#pragma once

#include "foundation/Action.h"

// Work for one background thread, done in the order in which it was given. The callback
// runs there too.
class ThreadManager
{
public:
    static void RunTask(Action<> action, Action<> callback = {});
    // Until everything given so far is done.
    static void Wait();
};

#pragma once

#include "Guarded.h"
#include "foundation/Action.h"

#include <utility>

class SecretPlaceManager;

// Where a story parks what comes next while the scene in which it goes on does not
// exist yet. That scene runs its slot once when it has started.
class EventCallback
{
public:
    static inline Action<> worldSenceCallback;
    static inline Action<> citySenceCallback;
    static inline Action<SecretPlaceManager&> secretPlaceSenceCallback;

    static void ClearCallback()
    {
        worldSenceCallback = nullptr;
        citySenceCallback = nullptr;
        secretPlaceSenceCallback = nullptr;
    }
    // For the scene that has started. What the continuation parks in the same slot
    // while it runs waits for the next start.
    template <class... Values>
    static void RunSlot(Action<Values...>& slot, std::type_identity_t<Values>... values)
    {
        const auto continuation = std::exchange(slot, nullptr);
        stage::Guarded("what a story left for", "the next scene", [&] { Run(continuation, values...); });
    }
};

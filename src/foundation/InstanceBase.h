#pragma once

#include <memory>

// The base of services that are made on first use and live as long as the process,
// or until another takes their place.
template <class T>
class InstanceBase
{
public:
    static T& GetInstance()
    {
        if (!instance)
            instance = std::make_unique<T>();
        return *instance;
    }
    // After nullptr, the next use makes a fresh one.
    static void SetInstance(std::unique_ptr<T> newInstance) { instance = std::move(newInstance); }
    // Gives the instance to the caller; the next use makes a fresh one.
    static std::unique_ptr<T> TakeInstance() { return std::move(instance); }

private:
    static inline std::unique_ptr<T> instance;
};

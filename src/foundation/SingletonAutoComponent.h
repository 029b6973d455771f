#pragma once

#include "Object.h"
#include "Scenes.h"

// The counterpart of InstanceBase for components: the one T of the current scene, on an
// object of its own, made when it is first asked for. T::objectName names it.
template <class T>
class SingletonAutoComponent : public stage::Component
{
public:
    static T& GetInstance()
    {
        static stage::Handle<T> instance;
        if (!instance)
            instance = stage::Scenes::Root().AddChild(T::objectName).template Add<T>();
        return *instance;
    }
};

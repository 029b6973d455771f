#pragma once

#include "Object.h"

#include <functional>
#include <memory>
#include <string>

namespace stage
{

// What fills a scene. `build` makes the objects. Before that, LoadInBackground (but not Load) runs `prepare`
// on another thread, and the old scene plays on until `prepare` is done.
struct SceneDescription
{
    std::string name;
    std::function<void(Object& scene)> build;
    std::function<void()> prepare = {};
};

// Progress of a scene that loads in the background.
class SceneLoading
{
public:
    // The scene has been entered.
    bool Done() const { return done; }

private:
    friend class Scenes;
    bool done = false;
};

// The game's scenes by number, one of them current. Loads happen between frames, in
// the order in which they were asked for, and destroy the old scene.
class Scenes
{
public:
    // Gives back the description that it replaces, an empty one if there was none.
    static SceneDescription Describe(int index, SceneDescription description);
    static void Load(int index);
    static std::shared_ptr<const SceneLoading> LoadInBackground(int index);
    // -1 before the first.
    static int Current();
    // The top of the current scene, and of what outlives it.
    static Object& Root();
    static Object& Lasting();
    static bool IsTop(const Object& object);
    // No load is waiting or being prepared. One that is just replacing the old scene doesn't count.
    static bool Settled();

private:
    friend class Stage;
    static void BetweenFrames();
    static void Close();
};

} // namespace stage

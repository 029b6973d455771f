#pragma once

#include "Object.h"

#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// Objects made from files: "Prefab/UI/DialogCanvas" is assets/layouts/Prefab/UI/DialogCanvas.xml. Each
// element becomes an object with the component that its tag stands for. The attribute `name` names the
// object; x, y, z, turn and scale place it. A file that has changed is read anew, so that one sees a new
// layout without compiling.
class Templates
{
public:
    // A new object below `parent`, placed as the file says. A missing file is logged
    // and gives an empty object of that name, so callers need no test.
    static Object& Make(std::string_view path, Object& parent);
    static bool Exists(std::string_view path);
    // The paths of all templates in this folder, as Make takes them.
    static std::vector<std::string> In(std::string_view folder);
};

// The first control of this name anywhere below, or the root itself. A missing one is logged as an error; a
// stand-in takes its place, so that the game goes on.
Object& BindObject(Object& root, std::string_view name);
// The control's component of this type, added if it is missing.
template <class T>
T& Bind(Object& root, std::string_view name)
{
    return BindObject(root, name).Get<T>();
}

} // namespace stage

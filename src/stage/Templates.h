#pragma once

#include "Object.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// Objects made from files: "Prefab/UI/DialogCanvas" is
// assets/layouts/Prefab/UI/DialogCanvas.xml. Each element is an object with the
// component its tag stands for; `name` names it, x, y, z, turn, scale place it.
class Templates
{
public:
    // A new object below `parent`, placed as the file says. A missing file is logged
    // and gives an empty object of that name, so callers need no test.
    static Object& Make(std::string_view path, Object& parent);
    static bool Exists(std::string_view path);
    static std::vector<std::string> In(std::string_view folder);

    // The attributes of an element. What nobody read in the end is reported as unknown.
    class Element
    {
    public:
        virtual ~Element() = default;
        virtual std::string Text(const char* key, const std::string& otherwise = {}) = 0;
        virtual float Number(const char* key, float otherwise = 0) = 0;
        virtual bool Flag(const char* key, bool otherwise = false) = 0;
        // The text between the tags.
        virtual std::string Body() = 0;
    };
    using Maker = std::function<void(Object& object, Element& element)>;
    // Teaches a tag; the rooms above add their own.
    static void Tag(std::string name, Maker maker);
};

// A control of a layout by name, anywhere below. A missing one is an error that names
// file and control; a stand-in takes its place, so that the game goes on.
Object& BindObject(Object& root, std::string_view name);
template <class T>
T& Bind(Object& root, std::string_view name)
{
    return BindObject(root, name).Get<T>();
}

} // namespace stage

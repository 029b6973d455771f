#pragma once

#include "Geometry.h"
#include "Object.h"

#include <functional>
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

    // The attributes of an element. A missing or malformed one gives `otherwise`. Malformed attributes are
    // logged, and those that nothing has asked for are logged as unknown.
    class Element
    {
    public:
        virtual ~Element() = default;
        virtual bool Has(const char* key) = 0;
        virtual std::string Text(const char* key, const std::string& otherwise = {}) = 0;
        virtual float Number(const char* key, float otherwise = 0) = 0;
        // Several of them: "20 40".
        virtual std::vector<float> Numbers(const char* key) = 0;
        virtual bool Flag(const char* key, bool otherwise = false) = 0;
        // "#b03a2a", "#b03a2a80" or a name from the styles.
        virtual stage::Color Color(const char* key, stage::Color otherwise = {}) = 0;
        // The text between the tags.
        virtual std::string Body() = 0;

        // Makes the child elements inside this object instead of the element's own.
        virtual void EncloseIn(Object& inside) = 0;
        // Logs what is wrong with it, once, with file and line.
        virtual void Complain(const std::string& what) = 0;
    };
    using Maker = std::function<void(Object& object, Element& element)>;
    // Adds a tag, or replaces one. The code above the stage adds its own to those of ControlTags. `maker` is
    // called before the element's children are made, and before the object is in the scene.
    static void Tag(std::string name, Maker maker);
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

#pragma once

#include <map>
#include <string_view>

namespace stage
{

class LayoutElement;
class Object;

// What each tag of a layout makes of its object, before the element's children are made and before the object
// is in the scene. docs/layouts.md tells designers of the tags.
using ControlMaker = void (*)(Object& object, LayoutElement& element);
const std::map<std::string_view, ControlMaker>& ControlTags();

} // namespace stage

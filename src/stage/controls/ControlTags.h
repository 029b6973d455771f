#pragma once

#include "Templates.h"

#include <map>
#include <string>

namespace stage
{

// The tags of the stage's own controls; docs/layouts.md tells designers of them.
std::map<std::string, Templates::Maker> ControlTags();

} // namespace stage

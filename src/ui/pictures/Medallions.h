#pragma once

#include "Pixels.h"

#include <string>

// Makes the picture "UIResource/圆像/<look>": the head of a figure, cut round.
stage::Pixels Medallion(const std::string& look);

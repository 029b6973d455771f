#pragma once

#include "Pixels.h"

#include <string>

// The head picture of a figure, cut round: "UIResource/圆像/<look>".
stage::Pixels Medallion(const std::string& look);

#pragma once

#include "Object.h"

// Whether a notice lies over any words of a view.
bool CoversWords(stage::Object& notice, stage::Object& view);
// The same for the words of any modal canvas.
bool CoversWordsOfAScreen(stage::Object& notice);

#pragma once

#include "Object.h"

// Whether a notice lies over any words of a view.
bool CoversWords(stage::Object& notice, stage::Object& view);
// Of any that takes the pointer from what lies beneath.
bool CoversWordsOfAScreen(stage::Object& notice);

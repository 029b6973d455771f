#pragma once

#include "foundation/telling/Script.h"

// The party is drawn to the girl who lies by the river, and carries her to 金陵城.
Script FindZiYe();

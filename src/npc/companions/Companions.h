#pragma once

#include "foundation/telling/Script.h"

// Those whom favour alone doesn't bring into the party.

// 凛月 names her price.
Script HaggleWithLinYue();
// 齐州城: whoever of the two is asked, they come together.
Script RecruitTangGuo();
Script RecruitTangBin();

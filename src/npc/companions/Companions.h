#pragma once

#include "foundation/telling/Script.h"

// Scenes with companions that aren't just talk.

// 洛阳城: the young lady in need who didn't need anybody.
Script MeetXiaHanLiu();
// 齐州城: whoever of the two is asked, they come together.
Script RecruitTangGuo();
Script RecruitTangBin();

#pragma once

#include <string>

// The signs of skills and states, made when they are first shown: round seals of dyed leather with
// the name's first letters, six at most, cut out of them. Their paths are
// "UIResource/印章/<colour>/<name>", as in "UIResource/印章/靛/万剑诀"; the colours are 朱, 靛, 紫,
// 绿, 金 and 墨. Boons found in dungeons have paths of their own, under "UIResource/状态图标/".
class Seals
{
public:
    // Once, before the first is loaded.
    static void Register();
};

#pragma once

#include <string>

struct ItemData;

// The pictures of items, made when they are first shown: the item's shape, dyed, on a plate
// framed in the colour of its grade. Their paths name all of it:
// "UIResource/物品图标/<shape>/<grade>/<name>", as in "UIResource/物品图标/剑/3/龙纹剑". The shapes
// are the pictures in UIResource/形状, and may be followed by their dyes: "剑2 朱砂 金". Without
// them the name suggests the dyes, and which of "剑", "剑2" and "剑3" it is.
class ItemPlates
{
public:
    // Once, before the first is loaded.
    static void Register();
    static std::string PathOf(const ItemData& item);
    // Of the dyed shape alone, without a plate: "UIResource/物品形/<shape>/<grade>/<name>".
    static std::string ShapePathOf(const ItemData& item);
};

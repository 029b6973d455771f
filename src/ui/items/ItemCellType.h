#pragma once

enum class ItemCellType
{
    Backpack,
    Trade,      // shows the price in gold
    Equipment,  // when empty it shows a plus and still takes clicks
    ItemSelect, // shows whether it is selected
    Prestige,   // shows the price in prestige
    Sale        // shows what a shop would pay, if it would
};

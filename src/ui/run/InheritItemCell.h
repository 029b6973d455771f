#pragma once

#include "Component.h"
#include "config/ItemCount.h"

// An item of an offer: its picture, name and number.
class InheritItemCell : public stage::Component
{
public:
    void Show(const ItemCount& item);
};

#pragma once

#include "config/ItemCount.h"
#include "config/Names.h"
#include "config/names/Sex.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

// Who somebody is: companion, figure of the story or townsman, as the tables describe them.
struct CharacterData
{
    CharacterIndex index{};
    // Where it isn't the one they go by in the tables.
    std::string realName;
    Sex sex = Sex::male;
    std::string introduction;

    // Kinds of gifts.
    std::vector<ItemType> likeItems;
    int initialFavorability = 0;
    int recruitFavorability = 100;
    // How easily presents win them over.
    float giftRate = 1;
    bool canGivePresent = true;

    // What they have to give away: once in a run, again and again, and by chance.
    std::vector<ItemCount> carryItems;
    std::vector<ItemCount> carryRefreshItems;
    std::vector<CarryItemType> carryItemTypeList;

    // Some are not who they seem to be until the story finds out.
    std::string Name() const;
    std::string Introduction() const;
    // Whose figure and portrait they show.
    std::string Look() const;

    // Everybody, read on first use.
    static const std::map<CharacterIndex, CharacterData>& All();
    // nullptr for a number that is nobody's.
    static const CharacterData* Of(CharacterIndex index);
    // Something that people of such a region carry; nothing for a region without wares.
    static std::optional<ItemCount> GetRandomCarryItem(CarryItemType type);
};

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
    // Empty if it is the same as their name in the tables.
    std::string realName;
    Sex sex = Sex::male;
    std::string introduction;

    // Kinds of gifts.
    std::vector<ItemType> likeItems;
    int initialFavorability = 0;
    int recruitFavorability = 100;
    // Multiplies the favour that welcome presents bring, and that asking for things costs.
    float giftRate = 1;
    // Whether the party can give them presents and ask them for things.
    bool canGivePresent = true;

    // What they carry and may give away: things that come once in a run, things that are restocked, and
    // kinds of wares, for each of which they get one thing by chance.
    std::vector<ItemCount> carryItems;
    std::vector<ItemCount> carryRefreshItems;
    std::vector<CarryItemType> carryItemTypeList;

    // What players read of them at this point of the story: a few are in disguise at first.
    std::string Name() const;
    std::string Introduction() const;
    // The name of the figure and portrait that they show at this point of the story.
    std::string Look() const;

    // Everybody, read on first use.
    static const std::map<CharacterIndex, CharacterData>& All();
    // nullptr for a number that is nobody's.
    static const CharacterData* Of(CharacterIndex index);
    // Something that people of such a region carry; nothing for a region without wares.
    static std::optional<ItemCount> GetRandomCarryItem(CarryItemType type);
};

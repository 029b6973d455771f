#pragma once

#include "model/GameItem.h"

// A stud for each grade above the first, for players who can't tell the colours of affixes apart.
std::string StudsOf(int grade);

// All that an item's tooltip says beneath its head, line by line.
class ItemInfoText
{
public:
    struct Line
    {
        std::string text;
        std::string value; // flush right
        stage::Color color;
        bool heading = false;
        std::string picture; // before a heading
    };

    // Pieces of the item's set count as present if the character wears them; so does the item itself, worn or
    // not. There may be no character.
    ItemInfoText(const GameItem& item, const GameCharacter* character);
    // Of a kind, rather than a piece: its affixes are unknown.
    explicit ItemInfoText(const ItemData& kind);

    std::vector<Line> lines;

private:
    void AddHeading(std::string text, stage::Color color, std::string picture = {});
    void AddText(std::string text, stage::Color color);
    void AddEntries(const std::vector<AttributeEntry>& entries, stage::Color color);
    void AddUnknown(std::size_t count, stage::Color color);

    void AddBase(const ItemData& kind, int strengthenLevel);
    void AddAffixes(const GameItem& item);
    void AddClaspMaster(const ItemData& kind, CharacterIndex master, std::string skills);
    void AddMyth(const GameItem& item);
    void AddSuit(const ItemData& kind, const GameCharacter* character);
    void AddDescription(const ItemData& kind);
};

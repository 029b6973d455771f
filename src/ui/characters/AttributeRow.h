#pragma once

#include <string>
#include <string_view>
#include <vector>

class GameActor;

// One line of the attribute panel, out of assets/tables/attribute_rows.tsv.
struct AttributeRow
{
    struct Getter
    {
        float (*of)(const GameActor& actor) = nullptr;
    };

    std::string name;
    std::string group;    // of the panel's layout
    Getter value, base;   // `base` is the "[BASE]" of `description`; its `of` may be nullptr
    bool percent = false; // 0.05 shows as "5%"
    bool capped = false;  // at GameActor::DmgReduceMax
    std::string description;

    static const std::vector<AttributeRow>& All();
    std::string Text(float amount) const;
    // `description` with the actor's numbers in place of its marks, such as "[BASE]".
    std::string Description(const GameActor& actor) const;
};

// Reads the name of one of GameActor's getters, without "Get": "Atk".
bool ReadCell(std::string_view cell, AttributeRow::Getter& value);

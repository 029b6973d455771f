#pragma once

#include "config/Amount.h"
#include "config/Table.h"
#include "dungeon/SecretPlace.h"
#include "foundation/RandomSelectManager.h"

// A candidate of a draw in a table's cell: "郊狼*40". Without a weight it has 1.
template <class T>
struct Weighted
{
    T item{};
    int weight = 1;
};

template <class T>
bool ReadCell(std::string_view cell, Weighted<T>& candidate)
{
    const std::size_t star = cell.find('*');
    return ReadCell(cell.substr(0, star), candidate.item) &&
           (star == cell.npos ||
            (ReadCell(cell.substr(star + 1), candidate.weight) && candidate.weight >= 0));
}

// Null if none has any weight.
template <class T>
const T* DrawOneOf(const std::vector<Weighted<T>>& candidates)
{
    const auto drawn = RandomSelectManager::GetRandomIndex(candidates);
    return drawn ? &candidates[*drawn].item : nullptr;
}

// Something that a dungeon gives, as its tables write it:
//
//     认主石_1  强化石_1x3-5  魔化之源x1~3.2         one; three to five; 1 to 3.2, rounded down
//     装备(50/40/10)  魂石(50/10/2)  礼物(40/10)     one for the dungeon's level, by weights for the grades
//     神话材料                                       one for the dungeon's level
class Loot
{
public:
    // Null if the dungeon has nothing of the drawn grade.
    GameItemPtr Draw(SecretPlace place) const;

    friend bool ReadCell(std::string_view cell, Loot& loot);

private:
    bool ReadCount(std::string_view text);
    bool ReadGrades(std::string_view text);

    ItemIndex (*drawKind)(SecretPlace, const std::vector<int>& grades) = nullptr;
    std::vector<int> grades;
    ItemIndex kind = none<ItemIndex>;
    Amount count{1, 1};
    float realLeast = 0, realMost = 0;
};

bool ReadCell(std::string_view cell, Loot& loot);

// One of them, by weight. Null if there is nothing to draw.
GameItemPtr DrawLoot(const std::vector<Weighted<Loot>>& candidates, SecretPlace place);

#pragma once

#include "Geometry.h"
#include "config/Names.h"
#include "config/names/Direction.h"

#include <string>
#include <string_view>

struct EnemyGroup;

// What is seen of an event on the world map: a picture or an item, a puppet, or both, with a title and the
// mark of a task. Each of these may be missing.
struct EventLook
{
    enum class Manner
    {
        Still,
        Glints, // in a pool of light: it can be taken
        Floats, // and bobs, too
        Gleams, // a crystal through which light runs
        Whirls,
        Throbs,
        Drifts, // banks of fog, one behind the other
        Swoons  // a puppet lies on the ground
    };

    std::string picture = {}; // its whole path; a chest has a second one that ends in "开"
    ItemIndex item = none<ItemIndex>;
    std::string figure = {};
    std::string title = {};
    Manner manner = Manner::Still;
    // Whether it shines by itself: then the backdrop for talks on the road doesn't darken it at night.
    bool Shines() const;
    Direction face = Direction::Left;
    bool mutant = false;
    // What tints a mutant, on the map and in battle.
    static constexpr stage::Color possessedTint = stage::Color::Hex(0xd9b0f2);
    bool taskFlag = false;
    stage::Color tint = {};

    // The size of a title's letters, in 64ths of a tile.
    static constexpr float titleSize = 20;

    // The path of one of the map events' own pictures; "" for no name.
    static std::string PictureOf(std::string_view name);
    // For checking a table: says which of these two doesn't exist; "" if nothing is missing.
    static std::string Missing(const std::string& picture, const std::string& figure);
    // The leader of the group; the title has name and rank.
    static EventLook Of(const EnemyGroup& group);
};

// A manner by its name in small letters.
bool ReadCell(std::string_view cell, EventLook::Manner& manner);

#pragma once

#include "Geometry.h"
#include "config/Names.h"
#include "foundation/GridPos.h"

#include <deque>
#include <optional>

namespace stage
{
class Driver;
class Object;
} // namespace stage
class StoryPlayer;
struct SecretPlaceLot;

// Walks a dungeon by clicking its lots in the real scene. What is told there is played by the story player.
// Each step answers false if the party didn't come free again.
class Explorer
{
public:
    Explorer(stage::Driver& driver_, StoryPlayer& player_) : driver(driver_), player(player_) {}

    bool Enter(SecretPlaceIndex dungeon);
    // Plays this lot. It gets there by WayTo, and empties the lots of that way first, so that nothing happens
    // but what the test is about.
    bool WalkTo(GridPos goal);
    // To the lot that Find gives; false if there is none.
    bool Visit(SecretPlaceLotType kind);
    // Turns the cards there, and comes out.
    bool WalkToEnd();

    bool Step(GridPos pos);
    // A step on which it answers at random, and closes whatever screen opens.
    bool Improvise(GridPos pos);
    void Click(GridPos pos);

    static SecretPlaceLot Lot(GridPos pos);
    static GridPos Pos();
    static stage::Vec2 InWindow(GridPos pos);
    // The first lot of this kind that still has something to offer.
    static std::optional<GridPos> Find(SecretPlaceLotType kind);
    // The lots between the party and the goal. Empty, too, if there is no way.
    static std::deque<GridPos> WayTo(GridPos goal);
    // True for the end and for a task's lot that isn't explored: WayTo may lead to them, but never over them.
    static bool Bars(const SecretPlaceLot& lot);
    // The screen that a lot has opened, if it lies on top; nullptr for the cards at the end.
    static stage::Object* OpenScreen();

private:
    // False if there is nothing but what the story player deals with.
    bool AnswerAnyhow();

    stage::Driver& driver;
    StoryPlayer& player;
};

#pragma once

#include "Driver.h"
#include "Errors.h"
#include "foundation/telling/Script.h"
#include "npc/StoryPlayer.h"

#include <gtest/gtest.h>

class GameCharacter;

// A run on its first morning, with everybody in the land, and a bare stage for their words. A story that
// leaves it, for a fight or a journey, comes to the real scene of the place where the party is. A test fails
// if an error is logged.
class Town : public testing::Test
{
protected:
    Town();
    ~Town() override;

    // Begins the run anew, the same one each time.
    void Morning();
    static GameCharacter& Person(CharacterIndex index);
    // What a save would keep, except its time, whichever variables were asked for meanwhile.
    static std::string State();

    // Lets a story be told to its end. Only a lost fight may cut it short.
    void Tell(Script story, std::vector<std::string> answers = {});
    // TOWN_PICTURES names a folder for those who want to look.
    void KeepPicture(const std::string& name);

    static const int bareStage;
    Errors errors;
    stage::Driver driver{{1920, 1080}};
    StoryPlayer player;
};

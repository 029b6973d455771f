#pragma once

#include "Random.h"
#include "config/names/CityIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/Explorer.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLot.h"
#include "npc/StoryPlayer.h"
#include "state/GameParty.h"
#include "state/Playing.h"
#include "story/Deeds.h"

// A run past its first morning, whose party knows how dungeons work.
class Delving : public Playing
{
protected:
    Delving()
    {
        stage::Random::Seed(11);
        GameParty::StartNewGame(0);
        Story::Set(VariableIndex::灵汐派下山, 2);
        Story::Set(VariableIndex::副本提示, 1);
        Arrive();
        GameParty::CityIndex() = CityIndex::Null;
    }

    // Makes a lot next to the party one of this kind, with this `dataValue1`.
    static GridPos PutBeside(SecretPlaceLotType kind, int value = 0)
    {
        const SecretPlaceLot lot = Explorer::Lot(Explorer::Pos()).GetAdjcentLots().back();
        lot.Data() = {.type = kind, .exploreState = 1, .dataValue1 = value};
        return lot.pos;
    }
    static int& Progress() { return GameParty::GetSecretPlaceInfo()->rewardsProcess; }

    StoryPlayer player;
    Explorer explorer{driver, player};
};

#pragma once

#include "world/events/FixedEvent.h"

// The entrance of a dungeon. Some stay shut or unseen until the story opens them; they fire all the same.
class SecretPlaceEntry : public FixedEvent
{
public:
    SecretPlaceEntry(GridPos pos_, SecretPlaceIndex index) : FixedEvent(pos_), secretPlaceIndex(index) {}

    const SecretPlaceIndex secretPlaceIndex;

    // Whether the party has any stamina left, or needs none by the player's settings. If not, a toast says
    // that it can't enter `place`.
    static bool HasStaminaFor(const std::string& place);
    // Enters the dungeon, even if a MapGate is shut. Refuses a party without stamina; asks first if the hero
    // enters their first dungeon alone.
    static Script EntrySecretPlace(SecretPlaceIndex index);
    // Enters the dungeon without asking the player.
    static void LoadSecretPlaceScene(SecretPlaceIndex index);

    // Days until the dungeon's extra rewards come again. The game doesn't give any yet.
    static int GetRefreshTime(SecretPlaceIndex index);
    int CheckRefreshTime() const { return GetRefreshTime(secretPlaceIndex); }

    void OnMapStarted() override;
    bool isPassable() const override;

private:
    Script Play() override;
};

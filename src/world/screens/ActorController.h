#pragma once

// Leads the party over the world map.
class ActorController
{
public:
    // Something lies over the scene and wants an answer first.
    static bool CheckUpdatePause();
};

#pragma once

#include "state/screens/RunScene.h"

// A sheet on which nothing but the hero's home is painted yet. It says what is to come here, and leads back.
class PlainScene : public RunScene
{
private:
    void OnMade() override;
    void OnStart() override;
};

#pragma once

#include "Component.h"
#include "config/Names.h"

// One companion, to be taken into the party or sent away.
class DebugActorCell : public stage::Component
{
public:
    void ShowActor(CharacterIndex index);

private:
    void OnMade() override;
    void OnClickRecruit();
    void OnClickExpel();

    CharacterIndex characterIndex{};
};

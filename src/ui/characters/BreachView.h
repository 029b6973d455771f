#pragma once

#include "foundation/views/DialogOf.h"

class GameActor;

// What a breakthrough brings and takes, and the button that makes it.
class BreachView : public DialogOf<BreachView>
{
public:
    static constexpr const char* layout = "Prefab/UI/人物信息/角色突破Canvas";

    static void ShowView(GameActor& actor);

private:
    void OnMade() override;
    void ShowBreachView();
    void OnClickConfirmButton();

    GameActor* gameActor = nullptr;
};

#pragma once

#include "foundation/views/DialogOf.h"

class AssistActorSelectCell;
class GameActor;

// Asks who shall assist.
class AssistActorSelectCanvas : public DialogOf<AssistActorSelectCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/队列/助战选择Canvas";

    // The callback isn't run if the player chooses nobody.
    static void LoadView(const std::vector<GameActor*>& candidates, Action<GameActor&> selectCallback);

private:
    void OnMade() override;
    void ShowView(const std::vector<GameActor*>& candidates);
    void Select(GameActor& actor);

    CellList<AssistActorSelectCell> assistActorSelectCells;
    Action<GameActor&> selectCallback;
};

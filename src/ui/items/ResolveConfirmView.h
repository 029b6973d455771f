#pragma once

#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

// Shows what is to be dismantled and what will be left of it, and does it if the player agrees.
class ResolveConfirmView : public QuestionOf<ResolveConfirmView>
{
public:
    static constexpr const char* layout = "Prefab/UI/分解确认";

    // The callback hears whether it was done.
    static void ShowResolveConfirmView(GameItemList items, Action<bool> callback);

private:
    void OnMade() override;
    void ShowView();
    void Answer(bool sure);

    GameItemList items, resolveMaterials;
    Action<bool> callback;
};

#pragma once

#include "dungeon/SecretPlaceData.h"
#include "foundation/views/DialogOf.h"

// One offered buff, on its slip of paper.
class BuffSelectView : public stage::Component
{
public:
    void ShowBuff(const SecretPlaceBuff& buff, Action<> callback);

private:
    void OnMade() override;
    Action<> selectCallback;
};

// The choice of a buff on a buff lot. It can't be closed without picking one.
class BuffSelectCanvas : public DialogOf<BuffSelectCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/副本界面/BuffSelectCanvas";

    // The callback gets the picked one, and has to give it to the party, with its Progress().
    static void ShowBuffSelectView(const std::vector<SecretPlaceBuff>& buffList,
                                   Action<SecretPlaceBuff> callback);

private:
    void OnMade() override;
    bool OnInput() override { return HideOrWalk(false); }
    void Pick(const SecretPlaceBuff& buff);

    CellList<BuffSelectView> buffSelectViews;
    Action<SecretPlaceBuff> pickCallback;
};

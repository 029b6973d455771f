#pragma once

#include "foundation/views/View.h"

class BattleCrtl;
class BattlerInfoBar;
class BattlerOperationBar;
class EmbattleManager;

// The battle's buttons, keys and bars, and the way from the formation step into the first round. It sits on
// the battle's canvas.
class BattleUIEventCrtl : public View
{
public:
    BattleUIEventCrtl(BattleCrtl& battle_, EmbattleManager& embattleManager_)
        : battle(battle_), embattleManager(embattleManager_)
    {
    }

    // Shows the formation step. If the player has switched that off, the battle begins at once, except in a
    // trial or when not all of the line-up are on the field.
    void StartPrepare();

private:
    void OnMade() override;
    void OnLateFrame() override;
    bool OnInput() override;
    void HearBattleKeys();
    void ShowButtons();

    void BattleStart();
    void AutoBattleSwitch();
    void BattleAccelerate();
    void OnClickEscape();

    BattleCrtl& battle;
    EmbattleManager& embattleManager;
    BattlerOperationBar* operationBar = nullptr;
    BattlerInfoBar* infoBar = nullptr;
    bool barHasChanged = false;
    std::vector<std::shared_ptr<void>> listening;
    double cameUnasked = -1; // when the battle began without the formation step
    // The question whether to flee. It is closed if the battle ends before the answer.
    stage::Handle<stage::Object> escapeAlert;
};

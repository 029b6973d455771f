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

    // Shows the formation step, unless the player has switched it off, the whole line-up is on the field and
    // this is no trial: then the battle begins at once.
    void StartPrepare();

private:
    void OnMade() override;
    bool OnInput() override;
    void HearBattleKeys();
    void ShowButtons();
    void ShowBar();

    void BattleStart();
    void AutoBattleSwitch();
    void BattleAccelerate();
    void OnClickEscape();

    BattleCrtl& battle;
    EmbattleManager& embattleManager;
    BattlerOperationBar* operationBar = nullptr;
    BattlerInfoBar* infoBar = nullptr;
    std::vector<std::shared_ptr<void>> listening;
    double cameUnasked = -1; // when the battle began without the formation step
    // The question whether to flee. It is closed if the battle ends before the answer.
    stage::Handle<stage::Object> escapeAlert;
};

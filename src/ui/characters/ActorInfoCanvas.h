#pragma once

#include "foundation/views/View.h"
#include "model/GameItem.h"

class SegmentControl;

// The character sheet: one of the party with all they wear and can do, and beside them their introduction or
// the bag.
class ActorInfoCanvas : public ViewOf<ActorInfoCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/人物信息/个人信息Canvas";
    static constexpr bool lasting = false;

    // Opens it on the first of the party.
    static void LoadCharactersInfo(bool showBackpack);

private:
    void OnMade() override;
    bool OnInput() override;
    void OnOpened() override { keysInBackpack = {}; }
    void TurnPage();
    void WireTabs();
    void WireBackpack();
    GameCharacter& Character() const;

    void ShowCharacter(GameCharacter& character);
    void ReloadValues();
    void ReloadEquipment();
    void ReloadIntroduction();
    void RaiseSkill(const GameSkillPtr& skill);

    SegmentControl* segmentControl = nullptr;
    KeyBookmark keysInBackpack; // where the keys were in the bag, while the other page shows
};

#pragma once

#include "foundation/telling/Script.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/View.h"
#include "npc/GameCharacter.h"

// One person at close quarters, and what can be done with them there: give, ask, invite.
class NPCInfoView : public ViewOf<NPCInfoView>
{
public:
    static constexpr const char* layout = "Prefab/UI/人物信息/NPC信息视图";
    static constexpr bool lasting = false;

    static void ShowView(GameCharacter& character);

private:
    void OnMade() override;
    void OnOpened() override { KeyWalk::Begin(); }
    bool OnInput() override;
    void RefreshView();
    void OnClickGift();
    // Awaits the story, then shows what it has changed, or hides the view if the person has joined the
    // party.
    static Script Follow(stage::Handle<NPCInfoView> view, Script story);

    GameCharacter* character = nullptr;
};

#pragma once

#include "Box.h"
#include "foundation/views/View.h"

class GameSkill;

// The tooltip of skills: their text and, for those that are cast, where they reach and what they hit. It
// keeps itself on the screen.
class SkillInfoView : public ViewOf<SkillInfoView>
{
public:
    static constexpr const char* layout = "Prefab/UI/人物信息/技能信息Canvas";
    static constexpr bool lasting = false;

    // Over a control, or under it if there is no room.
    static void ShowInfoView(const GameSkill& gameSkill, stage::Object& control);
    // Standing on a point of the canvas.
    static void ShowInfoView(const GameSkill& gameSkill, stage::Vec2 pos);
    static void HideInfoView();

private:
    bool OnInput() override { return false; }
    // Gives the frame, which is still to be placed.
    stage::Box& ShowInfo(const GameSkill& skill);
};

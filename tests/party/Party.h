#pragma once

#include "Box.h"
#include "Canvas.h"
#include "Keys.h"
#include "Label.h"
#include "Random.h"
#include "config/names/VariableIndex.h"
#include "state/GameData.h"
#include "state/PartyMembers.h"
#include "state/Playing.h"
#include "state/saves/GlobalDataManager.h"

// A player who has finished no run yet.
class Party : public Playing
{
protected:
    Party()
    {
        stage::Random::Seed(15);
        GlobalDataManager::GetGlobalData(true);
    }
    // The first morning, with these at the hero's side.
    void BeginWith(std::initializer_list<CharacterIndex> companions)
    {
        Begin();
        for (const CharacterIndex companion : companions)
            GameParty::RecruitCharacter(companion, false);
        GameData::SetVariable(VariableIndex::助战位提示, 1);
    }
    void Press(std::initializer_list<int> keys)
    {
        for (const int key : keys)
            driver.Press(key);
    }
    // In place of what the field holds.
    void Type(std::string_view field, std::string_view text)
    {
        ASSERT_TRUE(driver.Click(field));
        driver.Click(field);
        driver.Type(text);
        driver.Wait(0.4f);
    }
    // What holds the label with these words, below a control; nullptr if none shows.
    stage::Object* Bearing(std::string_view below, std::string_view words) const;
    // In units of the canvas, not in pixels of the window.
    static stage::Vec2 Middle(stage::Object& control) { return control.Get<stage::Box>().SceneCentre(); }
    bool Says(std::string_view below, std::string_view words) const
    {
        return Bearing(below, words) != nullptr;
    }
};

inline stage::Object* Party::Bearing(std::string_view below, std::string_view words) const
{
    stage::Object* found = nullptr;
    if (stage::Object* root = driver.Find(below))
        root->ForEach(
            [&](stage::Object& object)
            {
                const auto* label = object.Find<stage::Label>();
                if (label && object.Showing() && label->Plain().find(words) != std::string::npos)
                    found = object.Parent();
            });
    return found;
}

#pragma once

#include "foundation/views/View.h"

#include <deque>
#include <string>

namespace stage
{
class Label;
} // namespace stage

// Tells of new achievements in a corner, one after the other, and takes no input.
class AchievementNotice : public ViewOf<AchievementNotice>
{
public:
    static constexpr const char* layout = "Prefab/UI/成就提示";
    static constexpr bool lasting = true;

    // By the number that the account service knows it by.
    static void Tell(const std::string& id);
    // Those that still waited when the game was closed.
    static void TellTheRest();

private:
    void OnMade() override;
    bool OnInput() override { return false; }
    stage::Routine ShowAll();

    stage::Object* sheet = nullptr;
    stage::Label* nameText = nullptr;
    std::deque<std::string> waiting;
};

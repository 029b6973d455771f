#pragma once

#include "Driver.h"
#include "foundation/telling/EventCallback.h"
#include "story/Deeds.h"

#include <string>
#include <vector>

// Plays whatever story is being told: reads its lines or skips them, gives the answers it was told to give,
// and wins its battles or loses them.
class StoryPlayer
{
public:
    std::vector<std::string> answers;
    bool skips = false;
    std::size_t reads = 0; // so many lines before it skips
    bool wins = true;
    std::vector<std::string> lines; // that were said

    StoryPlayer()
    {
        Story::battle = [this](GameEventType, const Story::BattleMap&, Action<bool> won)
        {
            fight = std::move(won);
        };
    }
    ~StoryPlayer() { Story::battle = former; }

    // False if the story waits for an answer that it wasn't given.
    bool Finish(stage::Driver& driver)
    {
        std::size_t given = 0;
        lines.clear();
        for (int step = 0;
             step < 600 && (Script::Running() || driver.Shows("DialogCanvas") || driver.Shows("AlertCanvas"));
             ++step)
        {
            driver.Frames(4);
            if (const std::string line = driver.Text("正文");
                !line.empty() && (lines.empty() || lines.back() != line))
                lines.push_back(line);
            if (fight)
                Decide();
            else if (driver.Shows("交互选择视图"))
            {
                if (given == answers.size() || !driver.ClickText(answers[given++]))
                    return false;
            }
            else if (driver.Shows("物品选择"))
            {
                // The first one.
                for (const int key : {275, 13, 13})
                    driver.Press(key);
            }
            else if (skips && lines.size() > reads && driver.Shows("跳过") &&
                     !driver.Shows("EventDisplayView"))
                driver.Click("跳过");
            else
                driver.Press(13);
        }
        return !Script::Running();
    }

private:
    // The place to which the party comes back takes the story up again.
    void Decide()
    {
        std::exchange(fight, nullptr)(wins);
        EventCallback::RunSlot(EventCallback::citySenceCallback);
        EventCallback::RunSlot(EventCallback::worldSenceCallback);
    }

    const decltype(Story::battle) former = Story::battle;
    Action<bool> fight;
};

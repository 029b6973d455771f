#include "npc/StoryPlayer.h"

#include "Driver.h"
#include "Scenes.h"
#include "battle/BattleManager.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/SceneIndex.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/telling/Script.h"
#include "foundation/views/LoadingCanvas.h"

#include <algorithm>

static bool IsOnTheWay()
{
    return !stage::Scenes::Settled() || LoadingCanvas::isLoading();
}

static bool IsBeingTold(const stage::Driver& driver)
{
    return Script::Running() || driver.Shows("DialogCanvas") || driver.Shows("AlertCanvas");
}

bool StoryPlayer::Finish(stage::Driver& driver, const std::function<void()>& begins)
{
    constexpr int battleScene = static_cast<int>(SceneIndex::BattleScene);
    std::optional<stage::SceneDescription> realBattle;
    if (decidesFights)
        realBattle = stage::Scenes::Describe(battleScene, {"BattleScene", [this](stage::Object&)
                                                           {
                                                               Decide();
                                                           }});
    Run(begins);
    const bool isFree = Play(driver);
    if (realBattle)
        stage::Scenes::Describe(battleScene, std::move(*realBattle));
    return isFree && !EventCallback::citySenceCallback && !EventCallback::worldSenceCallback &&
           !EventCallback::secretPlaceSenceCallback;
}

bool StoryPlayer::Play(stage::Driver& driver)
{
    given = 0;
    lines.clear();
    for (int step = 0; step < 2000 && (IsOnTheWay() || IsBeingTold(driver)); ++step)
    {
        driver.Frames(4);
        if (const std::string line = driver.Text("正文");
            !line.empty() && (lines.empty() || lines.back() != line))
        {
            lines.push_back(line);
            Run(watches);
        }
        if (!IsOnTheWay() && IsBeingTold(driver) && !Respond(driver))
            return false;
    }
    return !IsOnTheWay() && !IsBeingTold(driver);
}

bool StoryPlayer::Respond(stage::Driver& driver)
{
    if (interjects && interjects())
        return true;
    if (driver.Shows("交互选择视图"))
        return given < answers.size() && driver.ClickText(answers[given++]);
    if (driver.Shows("AlertCanvas") && given < answers.size() && driver.ClickText(answers[given]))
    {
        given++;
        return true;
    }
    if (driver.Shows("通关结算Canvas"))
        return driver.Click("收卷");
    if (driver.Shows("副本翻牌Canvas"))
    {
        // The last card that lies face down; once enough are turned, this click closes the screen.
        if (!driver.Click("牌背"))
            driver.Press(13);
        driver.Wait(0.3f);
    }
    else if (driver.Shows("物品选择"))
    {
        // The first ones. Submitting once more on the last of them closes the choice.
        for (int picked = 0; picked < picks; picked++)
            for (const int key : {275, 13})
                driver.Press(key);
        driver.Press(13);
    }
    else if (skips && lines.size() > reads && driver.Shows("跳过") && !driver.Shows("EventDisplayView"))
        driver.Click("跳过");
    else
        driver.Press(13);
    return true;
}

void StoryPlayer::Decide()
{
    const bool won = wins && std::ranges::find(loses, fights.size()) == loses.end();
    fights.push_back(BattleManager::eventType);
    BattleManager::BattleCallback(won ? EventTriggerResult::BattleVictory : EventTriggerResult::BattleFail);
}

#include "foundation/effects/PuppetStage.h"
#include "story/StoryRuns.h"

namespace
{

using namespace Story;
using enum CharacterIndex;
using PlaceStages = StoryRuns;

Script Quarrel()
{
    Say(恶霸, "站住！");
    co_await Say(顾梦瑶, "不站。");
    GoOff(恶霸);
    co_await Narrate("……");
    ShowPicture("民居内部");
    co_await Say(何林, "谁呀？");
    HidePicture();
}

TEST_F(PlaceStages, HoldWhoeverSpeaksUntilTheStoryIsOver)
{
    Give("with(顾梦瑶)");
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    const PuppetStage& puppets = *PuppetStage::ofPlace;
    std::vector<std::string> seen;
    player.watches = [&]
    {
        seen.emplace_back();
        for (const char* who : {"zud", "恶霸", "顾梦瑶", "何林"})
            seen.back() += puppets.Has(who) ? who : "";
        EXPECT_EQ(puppets.IsFree(-PuppetStage::Mark(1)), seen.size() == 1) << "she stands behind the hero";
    };
    Tell(Quarrel());
    EXPECT_EQ(seen, (std::vector<std::string>{"zud恶霸", "zud恶霸顾梦瑶", "zud顾梦瑶", "zud顾梦瑶"}));
    driver.Wait(0.5f);
    EXPECT_TRUE(puppets.IsEmpty());
    EXPECT_TRUE(driver.Reachable("药店"));
}

} // namespace

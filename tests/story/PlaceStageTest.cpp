#include "Box.h"
#include "Figure.h"
#include "Keys.h"
#include "PictureBox.h"
#include "Scenes.h"
#include "Templates.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/Direction.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/registries/CityConfig.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/DialogManager.h"
#include "npc/CharacterBehavior.h"
#include "npc/GameCharacter.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "story/Deeds.h"
#include "story/StoryRuns.h"
#include "world/events/MapVerbs.h"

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
    ShowPicture("民居/长安城");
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
        EXPECT_FALSE(puppets.IsFree(-PuppetStage::Mark(1))) << "she stands behind the hero";
    };
    Tell(Quarrel());
    EXPECT_EQ(seen, (std::vector<std::string>{"zud恶霸顾梦瑶", "zud恶霸顾梦瑶", "zud顾梦瑶", "zud顾梦瑶"}))
        << "whoever has something to say is there from the first line";
    driver.Wait(0.5f);
    EXPECT_TRUE(puppets.IsEmpty());
    EXPECT_TRUE(driver.Reachable("药店"));
}

Script FallIll()
{
    co_await Say(何林, "姑娘，你脸色不对。");
    ShowPicture("民居/长安城");
    co_await Pause(1);
    GameParty::StayBehind(顾梦瑶);
    HidePicture();
}

TEST_F(PlaceStages, TheStreetIsItselfAsSoonAsTheLastPictureGoes)
{
    constexpr int enter = 13;
    Give("with(顾梦瑶)");
    std::ranges::reverse(GameParty::GameCharacters());
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    FallIll().Start();
    ASSERT_TRUE(driver.WaitFor([&] { return driver.Press(enter), TempSceneCanvas::isActive(); }));
    EXPECT_TRUE(PuppetStage::ofPlace->Has("顾梦瑶"));
    ASSERT_TRUE(driver.WaitFor([] { return !TempSceneCanvas::isActive(); }));
    EXPECT_TRUE(PuppetStage::ofPlace->IsEmpty()) << "those of the talk before it show once more";
    EXPECT_TRUE(driver.Find("戏台")->Get<PuppetStage>().Has("zud")) << "she still leads the party";
}

Script TravelOn()
{
    co_await Say(何林, "一路小心。");
    ShowPicture("民居/长安城");
    co_await Pause(1);
    MoveTo(CityIndex::抚远镇);
    co_await Later("三天后……");
}

TEST_F(PlaceStages, WhoWasMetInTheFormerPlaceStaysThere)
{
    constexpr int enter = 13;
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    TravelOn().Start();
    ASSERT_TRUE(driver.WaitFor([&] { return driver.Press(enter), TempSceneCanvas::isActive(); }));
    EXPECT_TRUE(PuppetStage::ofPlace->Has("何林"));
    ASSERT_TRUE(driver.WaitFor([] { return GameParty::CityIndex() == CityIndex::抚远镇; }));
    EXPECT_TRUE(PuppetStage::ofPlace->IsEmpty()) << "he shows as the page fades";
}

Script SayALine(CharacterIndex who)
{
    co_await Say(who, "走吧。");
}

TEST_F(PlaceStages, TheHeroIsAloneOnlyWithHisOwnWords)
{
    Give("with(顾梦瑶) with(洛羽)");
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    for (const CharacterIndex speaker : {zud, 洛羽, 何林})
    {
        bool isThere = false;
        player.watches = [&]
        {
            isThere = PuppetStage::ofPlace->Has("顾梦瑶");
        };
        Tell(SayALine(speaker));
        EXPECT_EQ(isThere, speaker != zud) << NameOf(speaker);
        driver.Wait(0.5f);
    }
}

Script TellWhatFollows()
{
    co_await Narrate("过了半个时辰。");
}

TEST_F(PlaceStages, WhoHasTalkedIsGoneOnceTheNextStoryBegins)
{
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    SayALine(何林).Start();
    ASSERT_TRUE(driver.WaitFor([&] { return driver.Press(stage::keyReturn), !Script::Running(); }));
    TellWhatFollows().Start();
    driver.Wait(0.5f);
    EXPECT_FALSE(driver.Shows("何林"));
}

Script MeetWhoeverFollows()
{
    co_await Say(何林, "后头还有人。");
    Enter(洛羽, 800);
    Flash("天暗", {800, -50}, 800);
    co_await Say(洛羽, "来了！");
    GoOff(何林);
}

TEST_F(PlaceStages, WhoHasTalkedFadesWithoutThoseWhoWereSkipped)
{
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    MeetWhoeverFollows().Start();
    driver.Wait(0.5f);
    ASSERT_TRUE(driver.Click("跳过"));
    EXPECT_FALSE(Script::Running());
    EXPECT_TRUE(driver.Shows("何林"));
    EXPECT_LT(BindObject(PuppetStage::ofPlace->Owner(), "何林").scale.x, 0) << "he turns round to leave";
    EXPECT_FALSE(driver.Shows("洛羽"));
    EXPECT_FALSE(driver.Shows("天暗"));
}

TEST_F(PlaceStages, WhoTakesADeliveryIsThereBeforeTheHeroSpeaks)
{
    Give("with(顾梦瑶) task(何林_捡到财物) has(遗失的财物)=1");
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    player.answers = {"上交遗失的财物"};
    player.watches = []
    {
        for (const char* who : {"zud", "顾梦瑶", "尉迟展"})
            EXPECT_TRUE(PuppetStage::ofPlace->Has(who)) << who;
    };
    Tell(Person(尉迟展).behavior().ShowInteractiveView(), player.answers);
    EXPECT_EQ(player.lines.size(), 2u);
}

TEST_F(PlaceStages, ABannerBelongsToItsSign)
{
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    driver.Wait(1);
    driver.Click(stage::Vec2{1342, 560});
    EXPECT_TRUE(driver.Shows("悬赏任务Canvas"));
}

TEST_F(PlaceStages, TheStreetStepsBackBehindWhomThePartyTurnsTo)
{
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    const auto lightOf = [&](const char* part)
    {
        driver.Wait(0.5f);
        return stage::Bind<stage::Box>(stage::Scenes::Root(), part).tint;
    };
    EXPECT_EQ(lightOf("纵深").a, 0);
    driver.ClickText(Person(樊大厨).Name());
    EXPECT_EQ(lightOf("纵深").a, 1);
    EXPECT_EQ(lightOf("街面").a, 0) << "the signs make room";
    EXPECT_FALSE(driver.Shows("暗幕"));
    ASSERT_TRUE(driver.ClickText("取消"));
    EXPECT_EQ(lightOf("纵深").a, 0);
    EXPECT_TRUE(driver.Reachable("离开"));
}

TEST_F(PlaceStages, OnlyNightDeepensBehindWordsAndItsMoonShinesOn)
{
    constexpr stage::Vec2 sky{440, 150}, moon{1297, 206};
    const auto redAt = [](const char* layer, stage::Vec2 point)
    {
        const auto& picture = *stage::Bind<stage::PictureBox>(stage::Scenes::Root(), layer).picture;
        const float scale = static_cast<float>(picture.Width()) / 1920;
        const auto x = static_cast<int>(point.x * scale), y = static_cast<int>(point.y * scale);
        return stage::FromPixel(stage::Pictures::Read(picture).At(x, y)).r;
    };
    for (const auto& [place, point, deepens] : {std::tuple(CityIndex::金陵城, sky, true),
                                                {CityIndex::金陵城, moon, false},
                                                {CityIndex::幽州城, sky, false},
                                                {CityIndex::抚州城, sky, false}})
    {
        GameParty::CityIndex() = place;
        GameParty::GotoCurrentScence();
        ASSERT_TRUE(player.Finish(driver));
        EXPECT_EQ(redAt("纵深", point) < 0.8f * redAt("景", point), deepens) << NameOf(place) << point.y;
    }
}

Script TalkAndWalkOn()
{
    co_await Say(顾梦瑶, "往南走。");
    co_await Wait(1);
    co_await Walk(Direction::Down, 5);
    co_await Say(顾梦瑶, "到了。");
}

TEST_F(PlaceStages, OnTheRoadItShutsOnlyWhileThePartyWalks)
{
    GameParty::CityIndex() = CityIndex::Null;
    GameParty::Pos() = CityConfig::GetCityPos(CityIndex::永安城).value() + GridPos{0, -1};
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    const auto shows = [&](const char* part)
    {
        driver.Wait(0.5f);
        return stage::Bind<stage::Box>(stage::Scenes::Root(), part).tint.a > 0;
    };
    EXPECT_FALSE(shows("戏中人"));
    Say(顾梦瑶, "往哪边走？");
    EXPECT_TRUE(shows("戏中人") && PuppetStage::ofPlace->Has("顾梦瑶"));
    EXPECT_FALSE(driver.Shows("圈")) << "the hero stands on the stage, not on the road";
    EXPECT_FALSE(driver.Reachable("提升"));
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_FALSE(shows("戏中人"));
    EXPECT_TRUE(driver.Shows("圈"));
    TalkAndWalkOn().Start();
    EXPECT_TRUE(shows("戏中人"));
    driver.Press(stage::keyReturn);
    driver.Press(stage::keyReturn);
    EXPECT_TRUE(shows("戏中人") && !DialogManager::WordsShow()) << "nothing stirs on the map";
    driver.Wait(0.7f);
    EXPECT_FALSE(shows("戏中人"));
    driver.Wait(0.5f);
    EXPECT_TRUE(shows("戏中人") && DialogManager::WordsShow());
}

TEST_F(PlaceStages, WhoComesBeforeAPictureThatWasSeenEmptyFadesIn)
{
    const auto share = [&]
    {
        driver.Frames(1);
        return Puppets().Owner().Get<stage::Box>().tint.a;
    };
    ShowPicture("荒原");
    Stand({zud});
    EXPECT_EQ(share(), 1) << "he is there with the picture";
    ShowPicture("水帘");
    driver.Frames(1);
    Stand({zud});
    EXPECT_LT(share(), 1);
    ShowPicture("荒原");
    driver.Frames(1);
    ShowPicture("荒原");
    Stand({zud});
    EXPECT_LT(share(), 1) << "though it was hung once more";
    driver.Wait(0.3f);
    EXPECT_EQ(share(), 1);
    HidePicture();
}

TEST_F(PlaceStages, PuppetsFaceTheOtherHalf)
{
    ShowPicture("荒原");
    const auto facesRight = [](const char* who)
    {
        return BindObject(Puppets().Owner(), who).scale.x > 0;
    };
    Stand({zud, 顾梦瑶, 封玲露, 紫夜}, {陆鼎天});
    EXPECT_TRUE(facesRight("zud")) << "however many stand behind him";
    EXPECT_FALSE(facesRight("陆鼎天"));
    StepTo(zud, 100);
    driver.Wait(1);
    EXPECT_TRUE(facesRight("zud")) << "a step beyond the middle";
    GoOff(陆鼎天);
    driver.Wait(2);
    EXPECT_FALSE(facesRight("zud")) << "only his friends are left";
    LookAt(顾梦瑶, 紫夜);
    EXPECT_FALSE(facesRight("顾梦瑶"));

    Stand({zud, 顾梦瑶}, {陆鼎天});
    Act(zud, "draw");
    GoOff(陆鼎天);
    driver.Wait(2);
    EXPECT_TRUE(facesRight("zud")) << "nobody points a blade at his friends";
    Act(zud, "sheathe");
    EXPECT_FALSE(facesRight("zud"));
    HidePicture();
}

TEST_F(PlaceStages, NobodyTurnsTheirBackForAStep)
{
    ShowPicture("荒原");
    Stand({zud}, {岳野});
    const stage::Object& hero = BindObject(Puppets().Owner(), "zud");
    StepTo(zud, -1200);
    driver.Frames(2);
    EXPECT_GT(hero.scale.x, 0) << "he keeps facing the foe";
    driver.Wait(1);
    StepTo(zud, -1800, 1);
    driver.Frames(2);
    EXPECT_LT(hero.scale.x, 0) << "a longer way is walked face first";
    driver.Wait(1);
    Act(zud, "lie");
    driver.Wait(1);
    StepTo(zud, -2400, 1);
    driver.Frames(2);
    EXPECT_GT(hero.scale.x, 0) << "he gets up before he turns";
    driver.Wait(0.5f);
    EXPECT_LT(hero.scale.x, 0);
    HidePicture();
}

TEST_F(PlaceStages, NobodyFightsOnFromAfar)
{
    ShowPicture("荒原");
    Stand({zud}, {岳野});
    const auto& hero = BindObject(Puppets().Owner(), "zud").Get<stage::Figure>();
    Spar(岳野, zud, onAndOn);
    driver.Wait(0.5f);
    StepTo(zud, -1200);
    for (int i = 0; i < 20; i++)
    {
        driver.Wait(0.1f);
        EXPECT_TRUE(hero.Track() == "walk" || hero.Track() == "idle") << hero.Track();
    }
    HidePicture();
}

TEST_F(PlaceStages, WhoEntersAnewHasLeftTheDuel)
{
    ShowPicture("荒原");
    Stand({zud}, {岳野});
    const auto& hero = BindObject(Puppets().Owner(), "zud").Get<stage::Figure>();
    Spar(zud, 岳野, onAndOn);
    driver.Wait(0.5f);
    Story::Enter(岳野, 380);
    driver.Wait(1.5f);
    EXPECT_EQ(hero.Track(), "idle");
    HidePicture();
}

TEST_F(PlaceStages, WhoIsNotWhoTheySeemComesOnAsTheySeem)
{
    const auto dress = [](CharacterIndex who)
    {
        ShowPicture("荒原");
        Stand({who}, {});
        const std::string name = BindObject(Puppets().Owner(), NameOf(who)).Get<stage::Figure>().Name();
        HidePicture();
        return name;
    };
    Give("狐姥姥的委托=0 李小虎的木剑=1");
    EXPECT_EQ(dress(苏晴儿), "晴儿") << "no fox ears before anybody knows";
    EXPECT_EQ(dress(李小虎), "李小虎");
    Give("狐姥姥的委托=6 李小虎的木剑=2");
    EXPECT_EQ(dress(苏晴儿), "苏晴儿");
    EXPECT_EQ(dress(李小虎), "佩剑小虎") << "he was given his sword";
}

TEST_F(PlaceStages, ABladeRestsUntilItsOwnerMeansIt)
{
    ShowPicture("荒原");
    const auto holds = [](const char* who)
    {
        return Puppets().HasDrawn(who);
    };
    const auto track = [](const char* who)
    {
        return BindObject(Puppets().Owner(), who).Get<stage::Figure>().Track();
    };
    Stand({zud, 封玲露}, {岳野});
    Act(岳野, "draw");
    EXPECT_EQ(track("岳野"), "idle") << "he comes on with it";
    EXPECT_TRUE(holds("岳野"));
    EXPECT_FALSE(holds("zud") || holds("封玲露"));
    driver.Frames(1);
    Act(zud, "draw");
    EXPECT_EQ(track("zud"), "draw");
    StepTo(封玲露, -900);
    Act(封玲露, "draw");
    EXPECT_EQ(track("封玲露"), "walk") << "she draws on the way";
    Act(岳野, "hurt");
    driver.Wait(1);
    EXPECT_TRUE(holds("zud") && holds("封玲露") && holds("岳野"));
    Act(zud, "sheathe");
    driver.Wait(1);
    EXPECT_FALSE(holds("zud"));
    Act(zud, "attack");
    EXPECT_TRUE(holds("zud"));
    HidePicture();
}

TEST_F(PlaceStages, APortraitWearsWhatThePuppetWears)
{
    ShowPicture("荒原");
    Stand({zud}, {岳野});
    const stage::PicturePtr whole = Speaker(岳野).portrait;
    Wear(岳野, "裹伤");
    EXPECT_NE(Speaker(岳野).portrait, whole);
    Wear(岳野, "");
    EXPECT_EQ(Speaker(岳野).portrait, whole);
    Wear(岳野, "裹伤");
    Stand({岳野});
    EXPECT_EQ(Speaker(岳野).portrait, whole);
    HidePicture();
}

Script ComeToBlows()
{
    ShowPicture("荒原");
    Stand({zud}, {岳野});
    co_await Say(岳野, "找死！");
    co_await TryToWin(GameEventType::教训岳野);
    HidePicture();
}

TEST_F(PlaceStages, EverybodyDrawsBeforeAFight)
{
    Give("");
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(player.Finish(driver));
    ComeToBlows().Start();
    driver.Wait(1);
    EXPECT_FALSE(Puppets().HasDrawn("zud"));
    driver.Press(13);
    driver.Wait(0.2f);
    EXPECT_TRUE(Puppets().HasDrawn("zud") && Puppets().HasDrawn("岳野"));
    EXPECT_TRUE(stage::Scenes::Settled()) << "and is seen to do it";
    ASSERT_TRUE(player.Finish(driver));
}

// Where their feet are.
float PlaceOf(const char* who)
{
    return BindObject(Puppets().Owner(), who).position.x;
}

TEST_F(PlaceStages, AThingGoesWhereItsHolderGoes)
{
    constexpr float armsLength = PuppetStage::manHeight / 4;
    ShowPicture("荒原");
    Stand({zud}, {陆鼎天});
    StepTo(陆鼎天, 60, 0.9f);
    Hold(陆鼎天, "灵光镜");
    driver.Wait(0.3f);
    EXPECT_NEAR(PlaceOf("灵光镜"), PlaceOf("陆鼎天"), armsLength);
    HandTo(zud, "灵光镜");
    StepTo(zud, -1200, 2);
    driver.Wait(1.5f);
    EXPECT_NEAR(PlaceOf("灵光镜"), PlaceOf("zud"), armsLength);
    driver.Wait(1);
    GoOff(zud);
    driver.Frames(1);
    EXPECT_LT(PlaceOf("灵光镜"), PlaceOf("zud")) << "it stays behind as he turns round";
    HidePicture();
}

TEST_F(PlaceStages, WhatIsHandedOverPassesIntoTheOtherHand)
{
    constexpr float armsLength = PuppetStage::manHeight / 4;
    ShowPicture("荒原");
    ShowHandOver(zud, 冯雅兰, ItemIndex::崔文礼的信);
    driver.Frames(2);
    EXPECT_TRUE(Puppets().Has("冯雅兰"));
    EXPECT_NEAR(PlaceOf("held out"), PlaceOf("zud"), armsLength);
    driver.Wait(1.5f);
    EXPECT_NEAR(PlaceOf("held out"), PlaceOf("冯雅兰"), armsLength);
    Vanish(zud);
    driver.Wait(1);
    StepTo(冯雅兰, 1200, 0.5f);
    driver.Wait(1);
    EXPECT_NEAR(PlaceOf("held out"), PlaceOf("冯雅兰"), armsLength) << "it hangs in the air";
    Receive(MakeItem(ItemIndex::星石)).Start();
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_FALSE(Puppets().Owner().Child("held out")) << "she goes about with it";
    HidePicture();
}

TEST_F(PlaceStages, WhatGoesOnAndOnCanBePutOut)
{
    ShowPicture("荒原");
    Flash("滴血", {600, -152}, 600, onAndOn);
    driver.Wait(9);
    EXPECT_TRUE(Puppets().Owner().Child("滴血"));
    Puppets().PutOut("滴血");
    EXPECT_FALSE(Puppets().Owner().Child("滴血"));
    HidePicture();
}

TEST_F(PlaceStages, APictureChangesBehindThePuppets)
{
    ShowPicture("水帘");
    const auto& hung = driver.Find("TempSceneCanvas/背景")->Get<stage::PictureBox>().picture;
    const stage::PicturePtr shut = hung;
    Stand({zud}, {顾梦瑶});
    ChangePicture("水帘-开");
    driver.Frames(2);
    EXPECT_NE(hung, shut);
    EXPECT_TRUE(Puppets().Has("zud") && Puppets().Has("顾梦瑶"));
    HidePicture();
}

TEST_F(PlaceStages, TheFallenHaveTheGroundToThemselves)
{
    ShowPicture("荒原");
    Stand({zud, 顾梦瑶}, {古魔, 岳野, 陆鼎天});
    driver.Frames(1);
    Act(古魔, "death");
    driver.Wait(1.5f);
    const stage::Figure& giant = BindObject(Puppets().Owner(), "古魔").Get<stage::Figure>();
    const stage::Rect body = giant.BoundsAfter("death");
    const auto expectRoom = [&]
    {
        const float feet = PlaceOf("古魔"), size = PuppetStage::manHeight;
        for (const char* who : {"zud", "顾梦瑶", "岳野", "陆鼎天"})
        {
            const float x = PlaceOf(who);
            EXPECT_TRUE(x < feet - (body.x + body.width) * size || x > feet - body.x * size) << who << x;
        }
        EXPECT_LT(feet - body.x * size, PuppetStage::Mark(3)) << "his head is to be seen";
    };
    expectRoom();
    EXPECT_LT(PlaceOf("岳野"), PlaceOf("陆鼎天")) << "they step back in their order";
    StepTo(岳野, PuppetStage::Mark(0) + 100);
    driver.Wait(1);
    expectRoom();
    Act(古魔, "kneel");
    driver.Wait(1.5f);
    EXPECT_EQ(PlaceOf("古魔"), PuppetStage::Mark(0)) << "he rises where he stood";
    EXPECT_EQ(PlaceOf("陆鼎天"), PuppetStage::Mark(2));
    Vanish(岳野);
    driver.Wait(1);
    EXPECT_FALSE(Puppets().Has("岳野") || driver.Shows("岳野"));
    HidePicture();
}

TEST_F(PlaceStages, APoseIsHeldUntilTheNextMove)
{
    ShowPicture("荒原");
    for (const auto& [track, ends] : {std::pair{"kneel", "kneel"},
                                      {"lie", "lie"},
                                      {"reach", "reach"},
                                      {"death", "death"},
                                      {"bow", "idle"}})
    {
        Stand({zud});
        driver.Frames(1);
        const stage::Figure& hero = BindObject(Puppets().Owner(), "zud").Get<stage::Figure>();
        StepTo(zud, 0);
        Act(zud, track);
        driver.Wait(3);
        EXPECT_EQ(hero.Track(), ends) << "though he was walking";
        StepTo(zud, -380);
        driver.Wait(1);
        EXPECT_EQ(hero.Track(), "idle") << "after " << track;
    }
    HidePicture();
}

} // namespace

#include "Box.h"
#include "Button.h"
#include "Clips.h"
#include "Driver.h"
#include "Errors.h"
#include "Files.h"
#include "Input.h"
#include "Painter.h"
#include "PictureBox.h"
#include "Portrait.h"
#include "Scenes.h"
#include "Settings.h"
#include "SoundSource.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/SceneIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/SingletonAutoComponent.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PoolManager.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/telling/EventDisplayView.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "foundation/telling/TempSceneCanvas.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "foundation/views/MessageShowManager.h"
#include "foundation/views/MultiToastManager.h"
#include "foundation/views/SegmentControl.h"
#include "foundation/views/ToastManager.h"
#include "foundation/views/TranslationCanvas.h"

#include <gtest/gtest.h>

#include <atomic>
#include <cstdlib>
#include <string>
#include <vector>

using namespace stage;

namespace
{

constexpr int submit = 13, cancel = 27, right = 275;

class KitTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Files::SetDataFolder(testing::TempDir() + "kit");
        Settings::Reload();
        Pictures::AddMaker("UIResource/立绘/", Portrait);
    }
    void TearDown() override { EXPECT_EQ(errors.said, std::vector<std::string>{}); }
    // KIT_PICTURES names a folder for those who want to look.
    void KeepPicture(const std::string& name) const
    {
        if (const char* folder = std::getenv("KIT_PICTURES"))
            driver.TakePicture(std::string(folder) + "/" + name + ".png");
    }
    // Until the line on screen is typed out.
    void Typed()
    {
        EXPECT_TRUE(driver.WaitFor([] { return !DialogManager::GetInstance().Loading(); }));
    }
    Action<bool> Note(const std::string& what)
    {
        return [this, what](bool skipped)
        {
            notes.push_back(what + (skipped ? " skipped" : ""));
        };
    }

    Driver driver{{1920, 1080}};
    std::vector<std::string> notes;
    Errors errors;
};

using Notes = std::vector<std::string>;

// As on a touch pad.
void TapBetweenFrames(Driver& driver)
{
    Input::FeedButton(0, true);
    Input::FeedButton(0, false);
    driver.Frames(2);
}

TEST_F(KitTest, LinesAreTypedAndDismissedInOrder)
{
    DialogManager::Show(
        {{CharacterIndex::萧凌云, "师弟，你怎么在这里？", Note("typed 1"), Note("read 1")},
         {nullptr, "夜风吹动檐角的<color=#E25959>铜铃</color>。", Note("typed 2"), Note("read 2")}},
        [this] { notes.push_back("all"); });
    driver.Press(submit);
    EXPECT_EQ(notes, Notes{}) << "a press doesn't finish the typing";
    Typed();
    KeepPicture("dialogue");
    EXPECT_EQ(driver.Text("姓名"), "萧凌云");
    TapBetweenFrames(driver);
    EXPECT_EQ(driver.Text("正文"), "夜风吹动檐角的铜铃。");
    Typed();
    KeepPicture("narrator");
    driver.Press(cancel);
    EXPECT_EQ(notes, (Notes{"typed 1", "read 1", "typed 2", "read 2", "all"}));
    EXPECT_FALSE(driver.Shows("DialogCanvas"));
}

TEST_F(KitTest, HeldInputTypesFasterAndTurnsPages)
{
    const std::string line(60, 'x');
    for (int i = 0; i < 3; ++i)
        DialogManager::Show(nullptr, line, Note("read"));
    Input::FeedKey(submit, true);
    driver.Wait(1.7f); // 1 s at two frames a letter, then at one
    EXPECT_EQ(notes.size(), 1u);
    driver.Wait(2.1f);
    EXPECT_EQ(notes.size(), 3u);
}

TEST_F(KitTest, SkippingTellsEveryLineAndStopsAtAQuestion)
{
    int chosen = -1;
    DialogManager::Show(nullptr, "山路走到这里，分成了两条。", Note("typed 1"), Note("read 1"));
    DialogManager::Show(nullptr, "左边是林子，右边听得见水声。",
                        [this] { DialogManager::Show(nullptr, "四", Note("read 4")); });
    DialogManager::Show(
        nullptr, "走哪边？",
        [&] { InteractiveSelectView::ShowSelectView({"左边", "右边"}, [&](int i) { chosen = i; }); },
        [this] { notes.push_back("asked"); });
    driver.Click("跳过");
    EXPECT_EQ(notes, (Notes{"typed 1 skipped", "read 1 skipped"}));
    driver.Frames(5);
    KeepPicture("choice");
    EXPECT_FALSE(driver.Shows("跳过"));
    Typed();
    driver.Click("选项/交互选择按钮");
    EXPECT_EQ(chosen, 1);
    EXPECT_EQ(notes.back(), "asked") << "the question goes before the answer is told";
    EXPECT_EQ(driver.Text("正文"), "四");
    EXPECT_TRUE(driver.Reachable("跳过"));
}

TEST_F(KitTest, NestedChoicesReuseTheListAndStackedOnesKeepTheirCallbacks)
{
    const auto note = [this](std::string name)
    {
        return [this, name](int i)
        {
            notes.push_back(name + std::to_string(i));
        };
    };
    InteractiveSelectView::ShowSelectView({"一", "二", "三", "四"}, note("under"));
    std::vector<int> asked;
    InteractiveSelectView& over = InteractiveSelectView::ShowSelectView({"甲", "乙"}, note("over"));
    driver.Click("选项/交互选择按钮");
    EXPECT_TRUE(InteractiveSelectView::GetInstanceActive());
    EXPECT_EQ(&InteractiveSelectView::ShowSelectView(
                  {"丙"},
                  [&](int i)
                  {
                      asked.push_back(i);
                      return i == 1;
                  },
                  note("again")),
              &over);
    EXPECT_EQ(asked, (std::vector{0, 1})) << "hidden buttons are asked for too";
    over.Hide();
    driver.Click("选项/交互选择按钮");
    EXPECT_EQ(notes, (Notes{"over1", "under3"}));
    EXPECT_FALSE(InteractiveSelectView::GetInstanceActive());
}

TEST_F(KitTest, AnAnswerGoesToItsOwnQuestionThoughTheNextIsAskedAtOnce)
{
    const auto ask = [this](std::string name)
    {
        return [this, name]
        {
            InteractiveSelectView::ShowSelectView({name, "不"}, [this, name](int) { notes.push_back(name); });
        };
    };
    DialogManager::Show(nullptr, "客官打尖？", ask("打尖"), ask("住店"));
    Typed();
    driver.Frames(2);
    ASSERT_TRUE(driver.ClickText("打尖"));
    driver.ClickAgain();
    EXPECT_EQ(notes, Notes{"打尖"}) << "the second half of a double click isn't for the next";
    ASSERT_TRUE(driver.ClickText("住店"));
    EXPECT_EQ(notes, (Notes{"打尖", "住店"}));
}

TEST_F(KitTest, ADoubleClickLeavesAShortLineToBeRead)
{
    const auto clickAgainSoon = [this]
    {
        driver.Wait(0.2f);
        driver.ClickAgain();
    };
    const auto answer = [](int)
    {
        DialogManager::Show({{nullptr, "好。"}, {nullptr, "……"}},
                            [] { TempSceneCanvas::ShowText("次日。", 0, 0, {}); });
    };
    InteractiveSelectView::ShowSelectView({"再来一坛", "结账"}, answer);
    driver.Frames(2);
    ASSERT_TRUE(driver.ClickText("结账"));
    clickAgainSoon();
    EXPECT_EQ(driver.Text("正文"), "好。") << "after the answer";
    driver.Click(Input::Pointer());
    clickAgainSoon();
    EXPECT_EQ(driver.Text("正文"), "……") << "after another line";
    driver.Click(Input::Pointer());
    clickAgainSoon();
    EXPECT_EQ(driver.Text("旁白"), "次日。") << "after the last one";
}

TEST_F(KitTest, ADismissedQuestionStandsUntilItIsAnswered)
{
    DialogManager::Show(CharacterIndex::萧凌云, "这酒怎么样？",
                        [] { InteractiveSelectView::ShowSelectView({"好", "不好"}, {}); });
    Typed();
    driver.Press(submit);
    KeepPicture("question");
    EXPECT_FALSE(driver.Shows("DialogCanvas"));
    EXPECT_EQ(driver.Text("正文"), "这酒怎么样？");
    ASSERT_TRUE(driver.ClickText("不好"));
    EXPECT_FALSE(driver.Shows("正文"));
}

TEST_F(KitTest, TheKeyForLeavingPicksOnlyWhatCanBePicked)
{
    for (const bool open : {true, false})
    {
        int chosen = -1;
        InteractiveSelectView::ShowSelectView(
            {"交谈", "取消"}, [=](int i) { return open || i == 0; }, [&](int i) { chosen = i; });
        driver.Press(cancel);
        EXPECT_EQ(chosen, open ? 1 : -1);
        EXPECT_EQ(InteractiveSelectView::GetInstanceActive(), !open);
    }
}

TEST_F(KitTest, EveryButtonOfThePanelIsReachedByKeys)
{
    // The first press of an arrow key goes to the first button. Submit presses that one too if no arrow came
    // before.
    for (const auto& [arrows, meant] : {std::pair{2, 1}, {0, 0}, {3, 2}, {1, 0}, {4, 3}})
    {
        std::vector<int> pressed;
        EventDisplayView::Show({.title = "岔路", .selectTextList = {"向东", "向南", "向西", "向北"}},
                               [&](int i) { pressed.push_back(i); });
        driver.Press(cancel); // does nothing, since the panel asks a question
        for (int i = 0; i < arrows; i++)
            driver.Press(right);
        driver.Press(submit);
        EXPECT_EQ(pressed, std::vector{meant}) << arrows;
    }
    EventDisplayView::Show({.title = "恭喜获得！"}, [this](int) { notes.push_back("taken"); });
    driver.Press(cancel);
    EXPECT_EQ(notes, Notes{"taken"});
}

TEST_F(KitTest, ThePanelEnlargesOnlyWidePictures)
{
    struct Case
    {
        int width, height;
        Vec2 shown;
    };
    for (const Case& each : {Case{100, 100, {100, 100}}, {230, 920, {115, 460}}, {790, 100, {1580, 200}}})
    {
        const PicturePtr picture = Pictures::Painted(each.width, each.height, [](Painter&) {});
        EventDisplayView::Show({.title = "石碑", .imageSprite = picture}, {});
        driver.Frames(1);
        Object& area = *driver.Find("图画");
        const PictureBox* drawn = area.FindBelow<PictureBox>();
        EXPECT_EQ(drawn->Owner().Get<Box>().Size(), each.shown);
        EXPECT_EQ(area.Get<Box>().Size().y, each.shown.y + 40);
        driver.Press(submit);
    }
}

TEST_F(KitTest, AlertsTakeTheKeysFromAllBeneath)
{
    DialogManager::Show(nullptr, "慢着！", Note("read"));
    AlertViewManager::ShowAlertView("提示", "确定要离开此地吗？未完成的事可不会等你。", "确定",
                                    [this] { notes.push_back("yes 1"); });
    AlertViewManager::ShowAlertView(
        "", "当真？", "确定", [this] { notes.push_back("yes 2"); }, "取消",
        [this] { notes.push_back("no 2"); });
    driver.Wait(0.5f);
    KeepPicture("alerts");
    driver.Press(cancel);
    driver.Press(cancel); // the older one offers no way out
    EXPECT_EQ(notes, (Notes{"no 2"}));
    KeepPicture("alert");
    driver.Press(submit);
    driver.Press(submit);
    EXPECT_EQ(notes, (Notes{"no 2", "yes 1", "read"}));

    AlertViewManager::ShowAlertView(
        "", "当真？", "确定", [this] { notes.push_back("yes 3"); }, "取消",
        [this] { notes.push_back("no 3"); });
    for (const int key : {right, right, submit})
        driver.Press(key);
    EXPECT_EQ(notes.back(), "read") << "nobody has read the question yet";
    driver.Wait(0.5f);
    driver.Press(submit);
    EXPECT_EQ(notes.back(), "no 3") << "submit takes what the arrows have come to";
}

TEST_F(KitTest, AQuestionWhoseAnswerLeadsAwayHidesTheFormerSceneToTheEnd)
{
    constexpr int town = static_cast<int>(SceneIndex::CityScene);
    std::atomic<bool> isReady = false;
    const auto prepare = [&]
    {
        isReady.wait(false);
    };
    const SceneDescription before = Scenes::Describe(town, {"town", [](Object&) {}, prepare});
    AlertViewManager::ShowAlertView("", "确定要离开此地吗？", "确定", [] { Scenes::LoadInBackground(town); });
    driver.Wait(0.5f);
    driver.Press(submit);
    driver.Wait(0.5f);
    EXPECT_TRUE(AlertViewManager::GetAlertActive());
    isReady = true;
    isReady.notify_one();
    ASSERT_TRUE(driver.WaitFor(Scenes::Settled, 1000));
    driver.Frames(2);
    EXPECT_FALSE(AlertViewManager::GetAlertActive());
    Scenes::Describe(town, before);
}

TEST_F(KitTest, TheNextQuestionHasNoAnswerChosenYet)
{
    const auto ask = [this]
    {
        AlertViewManager::ShowAlertView(
            "", "当真？", "确定", [this] { notes.push_back("yes"); }, "取消",
            [this] { notes.push_back("no"); });
    };
    ask();
    driver.Wait(0.5f);
    driver.Press(right);
    driver.Press(right);
    ToastManager::ShowToast("自动保存");
    driver.Press(submit);
    for (const float later : {0.5f, 2.5f}) // the notice has gone by then
    {
        ask();
        driver.Wait(later);
        driver.Press(submit);
    }
    EXPECT_EQ(notes, (Notes{"no", "yes", "yes"}));
}

TEST_F(KitTest, APointerThatComesBackToItsCornerFindsNothingChosenUnlessItOnlyTrembled)
{
    for (const Vec2 way : {Vec2{40, 40}, {2, -1}})
    {
        AlertViewManager::ShowAlertView(
            "", "当真？", "确定", [this] { notes.push_back("yes"); }, "取消",
            [this] { notes.push_back("no"); });
        driver.Wait(0.5f);
        driver.Press(right);
        driver.Press(right);
        const Vec2 corner = Input::Pointer();
        driver.PointAt(corner + way);
        driver.PointAt(corner);
        driver.Press(submit);
    }
    EXPECT_EQ(notes, (Notes{"yes", "no"}));
}

TEST_F(KitTest, AClickBesideTheWindowIsAnError)
{
    driver.Click({10, 5000});
    EXPECT_EQ(std::exchange(errors.said, {}).size(), 1u);
}

TEST_F(KitTest, APressTakesTheMouseUpOnlyWhereAControlLies)
{
    AlertViewManager::ShowAlertView("", "当真？", "确定", {}, "取消", {});
    driver.PointAt(Vec2{1, 1});
    driver.Press(right);
    for (const int button : {0, 1})
    {
        driver.ClickAgain(button);
        EXPECT_TRUE(stage::Control::UnderKeys()) << button;
    }
    driver.PointAt("确定");
    driver.Press(right);
    ASSERT_TRUE(stage::Control::UnderKeys());
    driver.ClickAgain(1);
    EXPECT_FALSE(stage::Control::UnderKeys());
    driver.Press(cancel);
}

TEST_F(KitTest, TheKeysGoBackToWhatStillShowsInWhicheverOrderTheRestCloses)
{
    int chosen = -1;
    EventDisplayView::Show({.title = "岔路", .selectTextList = {"向东", "向南", "向西"}},
                           [&](int i) { chosen = i; });
    for (int i = 0; i < 3; i++)
        driver.Press(right);
    EventDisplayView::Show({.title = "地图", .selectTextList = {"收起", "撕掉"}}, {});
    View& map = EventDisplayView::GetInstance();
    driver.Press(right);
    AlertViewManager::ShowAlertView("", "当真？", "确定", [&] { map.Hide(); });
    driver.Wait(0.5f);
    driver.PointAt(Input::Pointer() + Vec2{2, -1}); // the hand trembles
    for (const int key : {right, submit, submit})
        driver.Press(key);
    EXPECT_EQ(chosen, 2);
}

TEST_F(KitTest, NarrationWaitsForItsReaderAndIsNeverRunUnread)
{
    TempSceneCanvas::ShowFadeText("夜晚，灵汐派藏剑阁中……", "藏剑阁1", [this] { notes.push_back("read"); });
    driver.Wait(0.2f);
    driver.Press(submit);
    EXPECT_EQ(notes, Notes{});
    EXPECT_FALSE(driver.Shows("待续"));
    driver.Wait(2.5f);
    EXPECT_TRUE(driver.Shows("待续"));
    KeepPicture("narration");
    driver.Hold(submit, 0.1f);
    driver.Wait(0.2f);
    // A new text while the old one fades: the old action is dropped, the new text stays.
    TempSceneCanvas::ShowText("翌日清晨。", 0, 0, [this] { notes.push_back("read 2"); });
    driver.Wait(1);
    EXPECT_EQ(driver.Text("旁白"), "翌日清晨。");
    EXPECT_EQ(notes, Notes{});
    TapBetweenFrames(driver);
    EXPECT_EQ(notes, Notes{"read 2"});
    EXPECT_TRUE(TempSceneCanvas::isActive()) << "the picture stays";
    TempSceneCanvas::HideCanvas();
    EXPECT_FALSE(TempSceneCanvas::isActive());
}

TEST_F(KitTest, ToastsComeAndGoByThemselves)
{
    ToastManager::ShowToast("当前任务缺失！");
    driver.Wait(1.5f);
    ToastManager::ShowToast("获得了<color=#C080FF>龙纹剑</color>");
    driver.Wait(0.3f);
    KeepPicture("toast");
    EXPECT_EQ(driver.Text("提示"), "获得了龙纹剑");
    driver.Wait(1.6f);
    EXPECT_TRUE(driver.Shows("提示"));
    driver.Wait(0.4f);
    EXPECT_FALSE(driver.Shows("ToastCanvas"));

    ToastManager::ShowToast("呼延昭加入队伍！\n阵中已满，布阵时可换上");
    driver.Wait(2.7f);
    EXPECT_TRUE(driver.Shows("提示")) << "it takes that long to read";
    driver.Wait(1);
    EXPECT_FALSE(driver.Shows("ToastCanvas"));
}

TEST_F(KitTest, AToastKeepsOffTheAnswers)
{
    ToastManager::ShowToast("自动保存");
    driver.Wait(0.5f);
    driver.Press(right); // a key that opens what it would cover folds it
    InteractiveSelectView::ShowSelectView({"甲", "乙", "丙"}, {});
    driver.Wait(0.5f);
    KeepPicture("toast and answers");
    ASSERT_TRUE(driver.Shows("ToastCanvas"));
    const auto& toast = driver.Find("ToastCanvas/提示")->Get<Box>();
    const auto& answer = driver.Find("选项")->Children().front()->Get<Box>();
    EXPECT_GT(toast.SceneCentre().y - answer.SceneCentre().y, (toast.Size().y + answer.Size().y) / 2);
}

TEST_F(KitTest, AToastGoesWhenThePlayerOpensWhatItWouldCover)
{
    constexpr auto items = "Prefab/UI/物品相关/物品选择", talk = "Prefab/UI/DialogCanvas";
    const auto isLeftAfter = [this](const std::vector<const char*>& layouts, bool byThePlayer)
    {
        ToastManager::ShowToast("好感度+20");
        driver.Wait(0.5f);
        if (byThePlayer)
            driver.Press(right);
        std::vector<Object*> opened;
        for (const char* layout : layouts)
            opened.push_back(&Templates::Make(layout, Scenes::Root()).Add<View>().Owner());
        driver.Wait(0.5f);
        const bool left = driver.Shows("ToastCanvas");
        std::ranges::for_each(opened, &Object::Destroy);
        return left;
    };
    EXPECT_FALSE(isLeftAfter({items}, true));
    EXPECT_FALSE(isLeftAfter({items, talk}, true)) << "a screen may be of several views";
    EXPECT_TRUE(isLeftAfter({items}, false)) << "nobody has read it yet";
    EXPECT_TRUE(isLeftAfter({talk}, true)) << "the words lie far below";
}

TEST_F(KitTest, WhatIsToldOnceBackOutlastsAnotherNoticeButNotAScreen)
{
    const auto comesBackOver = [this](const char* layout)
    {
        ToastManager::ShowOnceBack("差之毫厘");
        driver.Wait(0.5f);
        Templates::Make(layout, Scenes::Root()).Add<View>();
        ToastManager::ShowToast("无法直接移动到该位置！");
        driver.Wait(1.8f);
        EXPECT_EQ(driver.Text("ToastCanvas"), "无法直接移动到该位置！");
        driver.Wait(1);
        const bool back = driver.Shows("ToastCanvas");
        Scenes::Root().DestroyChildren();
        return back;
    };
    EXPECT_TRUE(comesBackOver("Prefab/UI/DialogCanvas")) << "its words lie far below";
    EXPECT_FALSE(comesBackOver("Prefab/UI/物品相关/物品选择"));
}

TEST_F(KitTest, WhatIsToldOnceBackFollowsWhoeverGoesOnTooSoon)
{
    constexpr int town = static_cast<int>(SceneIndex::CityScene);
    std::atomic<bool> isDark;
    const auto darken = [&]
    {
        isDark.wait(false);
    };
    const SceneDescription before = Scenes::Describe(town, {"town", [](Object&) {}, darken});
    for (const float after : {0.5f, 1.5f, 1.95f})
    {
        isDark = false;
        ToastManager::ShowOnceBack("差之毫厘");
        driver.Wait(after);
        Scenes::LoadInBackground(town);
        driver.Wait(0.1f);
        isDark = true;
        isDark.notify_one();
        ASSERT_TRUE(driver.WaitFor(Scenes::Settled, 1000));
        driver.Wait(1);
        EXPECT_EQ(driver.Text("ToastCanvas"), "差之毫厘") << after;
        driver.Wait(4);
        EXPECT_FALSE(driver.Shows("ToastCanvas")) << after;
    }
    Scenes::Describe(town, before);
}

TEST_F(KitTest, WhatIsToldOnceBackOutwaitsABattleThatBeginsAtOnce)
{
    constexpr int town = static_cast<int>(SceneIndex::CityScene),
                  battle = static_cast<int>(SceneIndex::BattleScene);
    const SceneDescription townBefore = Scenes::Describe(town, {"town", [](Object&) {}}),
                           battleBefore = Scenes::Describe(battle, {"battle", [](Object&) {}});
    for (const int scene : {town, battle})
        Scenes::Load(scene);
    ToastManager::ShowOnceBack("差之毫厘");
    driver.Wait(1);
    EXPECT_FALSE(driver.Shows("ToastCanvas"));
    Scenes::Load(town);
    driver.Wait(1);
    EXPECT_EQ(driver.Text("ToastCanvas"), "差之毫厘");
    Scenes::Describe(town, townBefore);
    Scenes::Describe(battle, battleBefore);
}

TEST_F(KitTest, WhatIsToldOnceBackWaitsForTheNoticeThatStands)
{
    ToastManager::ShowToast("离队！");
    ToastManager::ShowOnceBack("差之毫厘");
    driver.Wait(1.8f);
    EXPECT_EQ(driver.Text("ToastCanvas"), "离队！");
    driver.Wait(1);
    EXPECT_EQ(driver.Text("ToastCanvas"), "差之毫厘");
}

TEST_F(KitTest, StackedToastsAreFewAndMakeRoomAgain)
{
    for (int round = 0; round < 2; round++)
    {
        for (int i = 1; i <= 6; i++)
            MultiToastManager::ShowToast(std::to_string(i));
        driver.Wait(1);
        KeepPicture("toasts");
        const auto& lines = driver.Find("提示列")->Children();
        ASSERT_EQ(lines.size(), 5u);
        EXPECT_LT(lines.front()->position.y, 0) << "below the column's upper edge";
        driver.Wait(2);
        EXPECT_FALSE(driver.Shows("提示列"));
    }
}

TEST_F(KitTest, AMessageCoversWhatIsBeneathUntilItIsClosed)
{
    const MessageShowManager& sheet = MessageShowManager::Show("后会有期");
    driver.Wait(0.5f);
    KeepPicture("message");
    EXPECT_EQ(driver.Text("文字"), "后会有期");
    const Object* picked = CommonTools::GetFirstPickObject({960, 540});
    ASSERT_TRUE(picked);
    EXPECT_EQ(picked->FindAbove<MessageShowManager>(), &sheet);
    driver.Click("关闭");
    EXPECT_FALSE(CommonTools::GetFirstPickObject({960, 540}));
}

TEST_F(KitTest, ATabMovesIntoThePlaceOfOneThatGoes)
{
    Object& row = Scenes::Root().AddChild("row");
    std::vector<int> told;
    SegmentControl& tabs = row.Add<SegmentControl>();
    for (const char* name : {"a", "b", "c"})
    {
        row.AddChild(name).Get<Button>();
        tabs.segmentSubViews.emplace_back(Scenes::Root().AddChild(name));
    }
    tabs.AddButtonsOf(row);
    tabs.segmentCallback = [&](int index)
    {
        told.push_back(index);
    };
    driver.Frames(1);
    const auto button = [&](const char* name) -> SegmentButton&
    {
        return row.Child(name)->Get<SegmentButton>();
    };
    tabs.SetSegmentIndex(1);
    EXPECT_FALSE(tabs.segmentSubViews[0]->Active());
    EXPECT_TRUE(tabs.segmentSubViews[1]->Active());
    tabs.RemoveSegmentButton(button("b"));
    EXPECT_TRUE(button("c").isSelected());
    tabs.RemoveSegmentButton(button("c"));
    button("a").OnSelect();
    tabs.SetSegmentIndex(7);
    EXPECT_FALSE(button("a").isSelected());
    row.Child("a")->Destroy();
    tabs.SetSegmentIndex(0);
    EXPECT_EQ(told, (std::vector{0, 1, 1, 0, 0, -1, -1}));
}

TEST_F(KitTest, TheCoverClosesAndOpensAndTellsBoth)
{
    TranslationCanvas::ShowAndHide(TranslationType::Close, 0.2f, 0.1f, 0.2f,
                                   [this] { notes.push_back("open"); });
    driver.Wait(0.25f);
    EXPECT_TRUE(driver.Shows("TranslationCanvas"));
    EXPECT_EQ(notes, Notes{});
    driver.Wait(0.5f);
    EXPECT_EQ(notes, Notes{"open"});
    EXPECT_FALSE(driver.Shows("TranslationCanvas"));
}

TEST_F(KitTest, ParkedObjectsAreUsedAgainAcrossScenes)
{
    PoolManager& pool = PoolManager::GetInstance();
    const std::string path = "Prefab/UI/Toast提示/ToastTextView";
    pool.AddObjectToPool(path);
    pool.AddObjectToPool(path);
    const Handle<Object> gone = pool.GetObjectFromPool(path), used = pool.GetObjectFromPool(path);
    pool.PushGameObjcetListIntoPool({gone, used});
    gone->Destroy();
    Scenes::Describe(1, {.name = "next", .build = [](Object&) {
                         }});
    Scenes::Load(1);
    driver.Frames(2);
    EXPECT_EQ(pool.GetObjectFromPool(path), used.Get());
    EXPECT_TRUE(used->Active());
    EXPECT_EQ(pool.GetObjectFromPool("Prefab/none"), nullptr);
}

TEST_F(KitTest, MusicFollowsItsSettingAndEffectsTheBattle)
{
    SystemConfig::SetBGM_Value(0.5f);
    SystemConfig::SetBattleAccelerate(1);
    AudioPlayer::PlayBGM("标题音乐/古风-抒情", 0.8f, 0);
    SoundSource& music = AudioPlayer::GetBGM_Palyer();
    EXPECT_FLOAT_EQ(music.Volume(), 0.4f);
    SystemConfig::SetBGM_Value(1);
    EXPECT_FLOAT_EQ(music.Volume(), 0.8f);
    AudioPlayer::PlayBGS("没有这个声音", [this] { notes.push_back("over"); });
    EXPECT_EQ(notes, Notes{"over"});
}

TEST_F(KitTest, TheTunesOfAFolderTakeTurns)
{
    for (const std::string folder : {"地图音乐", "副本音乐"})
    {
        const std::string first = AudioPlayer::NextBGM(folder), second = AudioPlayer::NextBGM(folder);
        EXPECT_NE(first, second);
        EXPECT_TRUE(Clips::Exists("Audio/BGM/" + first)) << first;
        EXPECT_TRUE(Clips::Exists("Audio/BGM/" + second)) << second;
    }
}

class Bell : public SingletonAutoComponent<Bell>
{
public:
    static constexpr const char* objectName = "bell";
};

TEST_F(KitTest, EachSceneHasItsOwnSingleComponent)
{
    const Handle<Bell> bell = Bell::GetInstance();
    EXPECT_EQ(&Bell::GetInstance(), bell.Get());
    Scenes::Describe(1, {.name = "next", .build = [](Object&) {
                         }});
    Scenes::Load(1);
    driver.Frames(1);
    EXPECT_FALSE(bell);
    EXPECT_EQ(Bell::GetInstance().Owner().Parent(), &Scenes::Root());
}

TEST_F(KitTest, ChildrenArePutAsideByName)
{
    Object& shelf = Scenes::Root().AddChild("shelf");
    const Handle<Object> cup = shelf.AddChild("cup"), jar = shelf.AddChild("jar");
    CommonTools::removeAllChildsByName(shelf, "cup");
    EXPECT_FALSE(cup->Active());
    EXPECT_EQ(cup->Parent(), &Scenes::Root());
    EXPECT_EQ(shelf.Children().size(), 1u);
    CommonTools::removeAllChildsByName(shelf);
    EXPECT_TRUE(shelf.Children().empty());
    EXPECT_TRUE(jar);
}

TEST_F(KitTest, TheLoadingScreenOutlivesTheScene)
{
    LoadingCanvas::LoadingEnd();
    LoadingCanvas::LoadingStart();
    LoadingCanvas::LoadingStart();
    driver.Frames(3);
    KeepPicture("loading");
    Scenes::Describe(1, {.name = "next", .build = [](Object&) {
                         }});
    Scenes::Load(1);
    driver.Frames(2);
    EXPECT_TRUE(LoadingCanvas::isLoading());
    LoadingCanvas::LoadingEnd();
    EXPECT_FALSE(LoadingCanvas::isLoading());
}

} // namespace

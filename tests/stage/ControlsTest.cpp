#include "Application.h"
#include "Button.h"
#include "ControlHand.h"
#include "Dropdown.h"
#include "Grid.h"
#include "InputField.h"
#include "Label.h"
#include "Layout.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "Slider.h"
#include "Stack.h"
#include "Toggle.h"

using namespace stage;

namespace
{

using Notes = std::vector<std::string>;
Notes notes;

// Notes each event that reaches it. `presses` and `drags` say which ones it takes.
class Witness : public PointerTarget
{
public:
    bool presses = true, drags = false;

    bool OnPress(int button) override
    {
        if (presses)
            Note("press" + std::to_string(button));
        return presses;
    }
    void OnClick(int button) override { Note("click" + std::to_string(button)); }
    void OnDoubleClick() override { Note("double"); }
    bool OnDragBegin() override
    {
        if (drags)
            Note("drag");
        return drags;
    }
    void OnDragEnd() override { Note("dragged"); }

private:
    void Note(const std::string& what) { notes.push_back(Owner().name + " " + what); }
};

class ControlsTest : public ControlHand
{
protected:
    void SetUp() override
    {
        ControlHand::SetUp();
        notes.clear();
    }
    static Notes Heard() { return std::exchange(notes, {}); }
};

TEST_F(ControlsTest, ADoubleClickDoesOneThingAndWhoeverClicksOnGetsOn)
{
    Button& box = Make<Button>("box", {400, 400});
    Button& sure = Make<Button>("sure", {200, 100});
    Button& first = Make<Button>("first of a list", {200, 100}, {300, 0});
    box.clicked.Add([&] { sure.Owner().SetActive(true); });
    sure.clicked.Add([&] { sure.Owner().SetActive(false); });
    first.clicked.Add([&] { Pointer::IgnoreUntilSeen(first.Owner()); });
    int done = 0;
    for (Button* button : {&box, &sure, &first})
        button->clicked.Add([&] { ++done; });

    for (const Button* button : {&sure, &first})
    {
        MoveTo(*button); // clicks count at once, since the player moved there
        for (const auto& [clicks, frames, expected] :
             {std::array{4, 23, 4}, {8, 10, 4}, {20, 3, 4}, {1, 23, 1}, {2, 5, 1}})
        {
            done = 0;
            for (int i = 0; i < clicks; ++i)
            {
                Press();
                Release();
                Frames(frames);
            }
            EXPECT_EQ(done, expected) << clicks << " clicks, " << frames << " frames apart";
        }
    }
}

TEST_F(ControlsTest, NeighboursAreMeantHoweverSoonAndSmall)
{
    for (const float apart : {40.f, 300.f})
    {
        int done = 0;
        Button& one = Make<Button>("one", {40, 40}, {0, apart});
        Button& other = Make<Button>("other", {40, 40}, {apart, apart});
        for (Button* button : {&one, &other})
            button->clicked.Add([&] { ++done; });
        for (const Button* button : {&one, &other, &one})
            Click(*button);
        EXPECT_EQ(done, 3) << apart;
    }
}

TEST_F(ControlsTest, WhatComesByItselfIsHeldBackAndWhatIsScrolledThereIsNot)
{
    Button& comes = Make<Button>("comes", {200, 100});
    int done = 0;
    comes.clicked.Add([&] { ++done; });
    for (const bool scrolls : {false, true})
    {
        comes.Owner().SetActive(false);
        MoveTo(Vec2{400, 0});
        MoveTo(Vec2{});
        Input::FeedWheel(scrolls ? 1 : 0);
        Frames();
        comes.Owner().SetActive(true);
        Frames(5);
        Press();
        Release();
        EXPECT_EQ(done, scrolls) << "though no press went before";
    }
}

TEST_F(ControlsTest, AClickDuringASlowFrameLandsWhereItWasAimed)
{
    Make<Button>("yes", {200, 100}).clicked.Add([] { notes.push_back("yes"); });
    Button& no = Make<Button>("no", {200, 100}, {400, 0});
    no.clicked.Add([] { notes.push_back("no"); });
    MoveTo(Vec2{});
    Input::FeedButton(0, true);
    Input::FeedButton(0, false);
    Input::FeedPointer(Canvas::ToWindow({400, 0}));
    Frames(2);
    EXPECT_EQ(Heard(), Notes{"yes"});
    EXPECT_TRUE(Pointer::IsOver(no));
}

TEST_F(ControlsTest, ThePointerTellsWhatItDoesInOrder)
{
    Witness& card = Make<Witness>("card", {400, 400});
    Witness& seal = Make<Witness>("seal", {100, 100}, {100, 0}, &card.Owner());
    MoveTo(Vec2{-100, 0});
    MoveTo(seal);
    EXPECT_TRUE(Pointer::IsOver(card) && Pointer::IsOver(seal));
    Press();
    Release();
    Press();
    Release();
    EXPECT_EQ(Heard(), (Notes{"seal press0", "seal click0", "seal press0", "seal click0", "seal double"}));
    // A control that takes no presses leaves them to the one that it lies on.
    seal.presses = false;
    Click(seal, 1);
    EXPECT_EQ(Heard(), (Notes{"card press1", "card click1"}));
    // Moving away before the button is released cancels the click.
    Press();
    MoveTo(Vec2{1000, 0});
    Release();
    EXPECT_EQ(Heard(), Notes{"card press0"});
}

TEST_F(ControlsTest, AQuickClickWithinOneFrameCounts)
{
    MoveTo(Make<Witness>("seal", {100, 100}));
    Input::FeedButton(0, true);
    Input::FeedButton(0, false);
    Frames();
    EXPECT_EQ(Heard(), (Notes{"seal press0", "seal click0"}));
}

TEST_F(ControlsTest, WhoIsGoneHearsNothingMore)
{
    Witness& hidden = Make<Witness>("hidden", {100, 100});
    MoveTo(hidden);
    Press();
    Heard();
    hidden.Owner().SetActive(false);
    Release();
    EXPECT_EQ(Heard(), Notes{});

    Witness& destroyed = Make<Witness>("destroyed", {100, 100});
    destroyed.drags = true;
    MoveTo(destroyed);
    Press();
    DragBy({200, 0});
    Heard();
    destroyed.Owner().Destroy();
    DragBy({200, 0});
    Release();
    EXPECT_EQ(Heard(), Notes{});
}

TEST_F(ControlsTest, WhatBeganOnSomethingThatWasHiddenOrReplacedIsOver)
{
    Witness& cell = Make<Witness>("cell", {100, 100});
    cell.drags = true;
    const auto hideForAFrame = [&]
    {
        cell.Owner().SetActive(false);
        Frames();
        cell.Owner().SetActive(true);
    };
    const auto replace = [&]
    {
        Pointer::IgnoreUntilSeen(cell.Owner());
    };
    for (const auto& happens : {std::function<void()>(hideForAFrame), std::function<void()>(replace)})
        for (const auto& [before, after] : {std::pair{0.f, 0.f}, {0.f, 100.f}, {100.f, 0.f}})
        {
            MoveTo(cell);
            Frames(25);
            Press();
            DragBy({before, 0});
            ASSERT_EQ(Pointer::Drags(cell), before > 0);
            happens();
            Heard();
            DragBy({after, 0});
            EXPECT_FALSE(Pointer::Holds(cell) || Pointer::Drags(cell));
            Release();
            EXPECT_EQ(Heard(), Notes{}) << before << ", " << after;
        }
}

TEST_F(ControlsTest, TheTopmostControlTakesThePointer)
{
    Witness& low = Make<Witness>("low", {200, 200});
    Witness& high = Make<Witness>("high", {200, 200}, {100, 0});
    EXPECT_EQ(Pointer::At(Canvas::ToWindow({50, 0})), &high);
    EXPECT_EQ(Pointer::At(Canvas::ToWindow({-50, 0})), &low);
    high.Owner().Get<Box>().tint.a = 0;
    EXPECT_EQ(Pointer::At(Canvas::ToWindow({50, 0})), &low);

    // A modal canvas keeps the pointer from all beneath it, but not from what lies above it.
    Object& sheet = Scenes::Root().AddChild("sheet");
    auto& alert = sheet.Add<Canvas>();
    alert.modal = true;
    EXPECT_EQ(Pointer::At(Canvas::ToWindow({-50, 0})), nullptr);
    alert.order = -1;
    EXPECT_EQ(Pointer::At(Canvas::ToWindow({-50, 0})), &low);
}

TEST_F(ControlsTest, ADragThatATargetLeavesScrollsTheListAroundIt)
{
    auto& view = Make<ScrollView>("view", {400, 400});
    view.Content().Get<Box>().SetSize({400, 1400});
    Witness& item = Make<Witness>("item", {400, 200}, {200, -300}, &view.Content());
    MoveTo(item);
    Press();
    DragBy({0, 100});
    EXPECT_EQ(Heard(), (Notes{"item press0"}));
    EXPECT_NEAR(view.Position().y, 0.92f, 0.001f); // the first 20 units weren't a drag yet
    // The rest of the way it glides, and comes to a halt.
    Release();
    Frames(5);
    EXPECT_LT(view.Position().y, 0.92f);
    Frames(200);
    const float end = view.Position().y;
    Frames(10);
    EXPECT_EQ(view.Position().y, end);

    view.SetPosition({0, 1});
    item.drags = true;
    MoveTo(item);
    Press();
    Heard();
    DragBy({0, 80});
    Release();
    EXPECT_EQ(Heard(), (Notes{"item drag", "item dragged"}));
    EXPECT_EQ(view.Position().y, 1);
}

TEST_F(ControlsTest, ScrollViewsCountFromTheLowerLeft)
{
    auto& view = Make<ScrollView>("view", {400, 400});
    Box& content = view.Content().Get<Box>();
    std::vector<float> told;
    view.scrolled.Add([&](Vec2 position) { told.push_back(position.y); });
    const auto top = [&]
    {
        return view.Content().position.y + content.Local().y + content.Size().y;
    };
    content.SetSize({400, 1400});
    Frames();
    EXPECT_EQ(view.Position(), (Vec2{0, 1}));
    EXPECT_FLOAT_EQ(top(), 200);
    view.SetPosition({0, 0});
    view.SetPosition({0, 0});
    EXPECT_FLOAT_EQ(top(), 1200);
    view.SetPosition({0, 0.5f});
    EXPECT_FLOAT_EQ(top(), 700);
    EXPECT_EQ(told, (std::vector<float>{0, 0.5f}));
    // Content that is added at the end doesn't move what shows. When it is removed, the view slips back.
    content.SetSize({400, 2400});
    Frames();
    EXPECT_FLOAT_EQ(top(), 700);
    EXPECT_FLOAT_EQ(view.Position().y, 0.75f);
    content.SetSize({400, 300});
    Frames();
    EXPECT_FLOAT_EQ(top(), 200);
    EXPECT_EQ(view.Position(), (Vec2{0, 1}));
    // Only what shows in the opening can be touched.
    content.SetSize({400, 1400});
    Witness& item = Make<Witness>("item", {400, 400}, {200, -500}, &view.Content());
    EXPECT_EQ(Pointer::At(Canvas::ToWindow({0, -150})), &item);
    EXPECT_NE(Pointer::At(Canvas::ToWindow({0, -300})), &item);
    MoveTo(view);
    Input::FeedWheel(-1);
    Frames(100);
    EXPECT_LT(view.Position().y, 1);
    EXPECT_GT(view.Position().y, 0.5f);
    // It obeys at once when the wheel turns back, and rests at its end, however fast it came there.
    view.SetPosition({0, 1});
    Input::FeedWheel(-3);
    Frames(3);
    const float before = view.Position().y;
    Input::FeedWheel(1);
    Frames(3);
    EXPECT_GT(view.Position().y, before);
    Input::FeedWheel(-20);
    Frames(5);
    EXPECT_EQ(view.Position().y, 0);
    EXPECT_FALSE(view.RushesBy());
}

TEST_F(ControlsTest, ButtonsClickByHandAndFromCode)
{
    auto& button = Make<Button>("button", {300, 100});
    int clicks = 0, sounds = 0;
    button.clicked.Add([&] { ++clicks; });
    Control::clickSound = [&](const Control&)
    {
        ++sounds;
    };
    Click(button);
    button.Click();
    EXPECT_EQ(clicks, 2);
    button.SetInteractable(false);
    Click(button);
    button.Click();
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(sounds, 2);
    Control::clickSound = {};

    // The way most views close: the button is destroyed while its `clicked` is being called.
    button.SetInteractable(true);
    button.clicked.Add([&] { button.Owner().Destroy(); });
    button.clicked.Add([&] { ++clicks; });
    Click(button);
    EXPECT_EQ(clicks, 4);
}

TEST_F(ControlsTest, TogglesTellOnlyOfChanges)
{
    auto& left = Make<Toggle>("left", {100, 100}, {-200, 0});
    auto& right = Make<Toggle>("right", {100, 100}, {200, 0});
    Notes told;
    for (Toggle* toggle : {&left, &right})
        toggle->changed.Add([&told, toggle](bool on)
                            { told.push_back(toggle->Owner().name + (on ? "+" : "-")); });
    left.Set(false);
    left.Set(true);
    left.Set(true);
    left.Set(false, true);
    Click(left);
    Click(left); // a double click does one thing
    EXPECT_EQ(std::exchange(told, {}), (Notes{"left+", "left+"}));
    Frames(30);
    Click(left);
    EXPECT_EQ(std::exchange(told, {}), Notes{"left-"});
    Frames(30);

    left.group = right.group = "difficulty";
    Click(left);
    Click(left);
    Click(right);
    left.Set(true, true);
    EXPECT_FALSE(right.On());
    EXPECT_EQ(told, (Notes{"left+", "left-", "right+"}));
}

TEST_F(ControlsTest, SlidersFollowTheHandWithinTheirRange)
{
    auto& slider = Make<Slider>("slider", {1100, 100});
    slider.SetRange(0, 10);
    slider.whole = true;
    std::vector<float> told;
    slider.changed.Add([&](float value) { told.push_back(value); });
    MoveTo(Vec2{-500, 0});
    Press();
    MoveTo(Vec2{-200, 0});
    MoveTo(Vec2{-190, 0});
    MoveTo(Vec2{900, 0});
    Release();
    EXPECT_EQ(told, (std::vector<float>{3, 10}));
    slider.SetRange(0, 4);
    slider.Set(7);
    EXPECT_EQ(told, (std::vector<float>{3, 10, 4}));
    // It follows the smallest moves, too.
    slider.SetRange(0, 100);
    MoveTo(Vec2{-300, 0});
    Press();
    MoveTo(Vec2{-290, 0});
    EXPECT_EQ(slider.Value(), 21);
    // So it does if the button comes up in the same frame.
    Input::FeedPointer(Canvas::ToWindow({0, 0}));
    Release();
    EXPECT_EQ(slider.Value(), 50);
    slider.SetRange(0, 4);
    slider.SetInteractable(false);
    Click(slider);
    EXPECT_EQ(slider.Value(), 4);
}

TEST_F(ControlsTest, DropdownsOpenAboveTheirNeighbours)
{
    auto& dropdown = Make<Dropdown>("dropdown", {400, 100}, {0, 300});
    auto& neighbour = Make<Button>("neighbour", {400, 400});
    int clicks = 0;
    neighbour.clicked.Add([&] { ++clicks; });
    std::vector<int> told;
    dropdown.changed.Add([&](int chosen) { told.push_back(chosen); });
    dropdown.SetOptions({"金陵城", "永安城", "灵汐派"});
    // Down and up within a frame, as touchpads click.
    MoveTo(dropdown);
    Input::FeedButton(0, true);
    Input::FeedButton(0, false);
    Frames();
    Click(Vec2{0, 90}); // the second line
    EXPECT_EQ(told, (std::vector<int>{1}));
    EXPECT_EQ(dropdown.Caption().Text(), "永安城");
    // A click beside the list only closes it.
    Click(dropdown);
    Click(Vec2{0, -190});
    EXPECT_EQ(clicks, 0);
    Frames(20);
    Click(Vec2{0, -190});
    EXPECT_EQ(clicks, 1);
    // The second half of a double click doesn't shut it again.
    Click(dropdown);
    Frames(8);
    Press();
    Release();
    EXPECT_TRUE(dropdown.Owner().Child("List"));

    dropdown.Choose(1);
    dropdown.Choose(7);
    dropdown.Choose(2);
    dropdown.SetOptions({"金陵城"});
    EXPECT_EQ(told, (std::vector<int>{1, 2}));
    EXPECT_EQ(dropdown.Chosen(), 0);
}

TEST_F(ControlsTest, InputFieldsTakeWhatIsTypedIntoThem)
{
    constexpr int backspace = 8, enter = 13, right = 275, left = 276, leftShift = 304;
    auto& field = Make<InputField>("field", {600, 100});
    Notes told;
    field.changed.Add([&](const std::string& text) { told.push_back(text); });
    const auto type = [&](const char* text)
    {
        Input::FeedText(text);
        Frames();
    };
    type("无人理会");
    Click(field);
    EXPECT_EQ(InputField::Focused(), &field);
    type("弈风");
    Strike(left);
    type("长");
    EXPECT_EQ(field.Text(), "弈长风");
    // Composing changes nothing yet, and its keys belong to the input method.
    Input::FeedComposition("feng");
    Strike(backspace);
    Input::FeedComposition("");
    EXPECT_EQ(field.Text(), "弈长风");
    Input::FeedKey(leftShift, true);
    Strike(left);
    Strike(left);
    Input::FeedKey(leftShift, false);
    type("<b>");
    EXPECT_EQ(field.Text(), "<b>风");
    field.maxLength = 5;
    type("一二三");
    EXPECT_EQ(field.Text(), "<b>一风");
    Strike(right);
    Strike(backspace);
    EXPECT_EQ(field.Text(), "<b>一");
    EXPECT_EQ(told.size(), 5u);
    field.SetText("<b>一");
    EXPECT_EQ(told.size(), 5u);

    Strike(enter);
    EXPECT_EQ(InputField::Focused(), nullptr);
    EXPECT_FALSE(Input::TextInput());
}

TEST_F(ControlsTest, TextIsCopiedCutAndPasted)
{
    auto& field = Make<InputField>("field", {600, 100});
    field.SetText("落花");
    field.maxLength = 6;
    Click(field);
    const auto strikeWithControl = [&](const char* letters)
    {
        Input::FeedKey(306, true);
        for (const char letter : std::string(letters))
            Strike(letter);
        Input::FeedKey(306, false);
        Frames();
    };
    Application::SetClipboard("");
    strikeWithControl("cv"); // nothing is chosen
    EXPECT_EQ(field.Text(), "落花");
    strikeWithControl("acvvvv");
    EXPECT_EQ(field.Text(), "落花落花落花");
    strikeWithControl("ax");
    EXPECT_EQ(field.Text(), "");
    EXPECT_EQ(Application::Clipboard(), "落花落花落花");
    Application::SetClipboard("弈长风\r\n");
    strikeWithControl("v");
    EXPECT_EQ(field.Text(), "弈长风");
}

TEST_F(ControlsTest, AListenerMayCorrectANumber)
{
    auto& field = Make<InputField>("field", {600, 100});
    field.numbersOnly = true;
    int calls = 0;
    field.changed.Add(
        [&](const std::string& text)
        {
            ++calls;
            field.SetText(std::to_string(std::clamp(text.empty() ? 0 : std::stoi(text), 0, 99)));
        });
    Click(field);
    Input::FeedText("1x5.0");
    Frames();
    EXPECT_EQ(field.Text(), "99");
    EXPECT_EQ(calls, 2);
    Click(Vec2{-270, 0}); // before the number
    Input::FeedText("2");
    Frames();
    Input::FeedText("5");
    Frames();
    EXPECT_EQ(field.Text(), "25") << "a click chooses it whole";
    field.changed.Clear();
    field.SetText("-5");
    Strike(278); // home
    Input::FeedText("-7");
    Frames();
    EXPECT_EQ(field.Text(), "-5");
    Click(Vec2{0, 500});
    EXPECT_EQ(InputField::Focused(), nullptr);
}

TEST_F(ControlsTest, ADraggedPictureStaysWhereItIsSeenUnderItsNewParent)
{
    Box& cell = Make<Box>("cell", {200, 200}, {300, 100});
    cell.Owner().scale = {2, 2};
    Box& picture = Make<Box>("picture", {10, 10}, {}, &cell.Owner());
    picture.Tie({.least = {0, 0}, .most = {1, 1}, .left = 20, .right = 20});
    EXPECT_EQ(picture.Size(), (Vec2{160, 200}));
    Frames();
    picture.Owner().MoveTo(*canvas);
    Frames();
    EXPECT_EQ(picture.Size(), (Vec2{160, 200}));
    EXPECT_EQ(Vec2(picture.Owner().ScenePosition()), (Vec2{300, 100}));
    EXPECT_EQ(picture.Owner().scale, (Vec2{2, 2}));
}

TEST_F(ControlsTest, TiedBoxesFollowTheirParentAndLeaveCodeItsFreedom)
{
    Box& parent = Make<Box>("parent", {1000, 600});
    Box& corner = Make<Box>("corner", {100, 100}, {}, &parent.Owner());
    corner.SetPivot({1, 1});
    corner.Tie({.least = {1, 1}, .most = {1, 1}, .offset = {-20, -10}});
    EXPECT_EQ(Vec2(corner.Owner().position), (Vec2{480, 290}));
    corner.Owner().position.y -= 50;
    Frames();
    EXPECT_EQ(Vec2(corner.Owner().position), (Vec2{480, 240}));
    int resized = 0;
    parent.resized = [&]
    {
        ++resized;
    };
    parent.SetSize({1200, 600});
    parent.SetSize({1200, 600});
    EXPECT_EQ(resized, 1);
    EXPECT_EQ(Vec2(corner.Owner().position), (Vec2{580, 240}));
}

TEST_F(ControlsTest, ColumnsAndRowsPlaceWhatShows)
{
    Box& list = Make<Box>("list", {400, 100});
    list.fitHeight = true;
    auto& column = list.Owner().Add<Stack>();
    column.padding = {10, 10, 20, 30};
    column.spacing = {5, 5};
    column.stretch = true;
    Box& first = Make<Box>("first", {50, 100}, {}, &list.Owner());
    Box& gone = Make<Box>("gone", {50, 70}, {}, &list.Owner());
    Box& text = Make<Box>("text", {50, 50}, {}, &list.Owner());
    text.fitHeight = true;
    text.Owner().Add<Label>().SetText("这一行写不下，所以它会折成几行，框也随之长高。");
    gone.Owner().SetActive(false);
    RebuildLayout(list.Owner());
    EXPECT_EQ(first.Size(), (Vec2{380, 100}));
    EXPECT_GT(text.Size().y, 150);
    EXPECT_FLOAT_EQ(list.Size().y, 20 + 100 + 5 + text.Size().y + 30);
    EXPECT_FLOAT_EQ(first.Owner().position.y, list.Size().y / 2 - 20 - 50);

    // What code moves stays there until something changes.
    first.Owner().position.x = 77;
    Frames();
    EXPECT_EQ(first.Owner().position.x, 77);
    gone.Owner().SetActive(true);
    Frames();
    EXPECT_EQ(first.Owner().position.x, 0);
}

TEST_F(ControlsTest, GridsBreakWhereTheirWidthEnds)
{
    Box& bag = Make<Box>("bag", {530, 100});
    bag.fitHeight = true;
    auto& grid = bag.Owner().Add<Grid>();
    grid.cell = {100, 80};
    grid.spacing = {10, 10};
    for (int i = 0; i < 7; ++i)
        Make<Box>("cell", {1, 1}, {}, &bag.Owner());
    struct Case
    {
        int columns, rows;
        AlignX align;
        int across;
        float height;
        Vec2 last; // where the last cell's centre lies from the upper left
    };
    const Case cases[] = {
        {0, 0, AlignX::Left, 4, 170, {270, 130}},
        {0, 0, AlignX::Centre, 4, 170, {320, 130}},
        {3, 0, AlignX::Left, 3, 260, {50, 220}},
        {0, 1, AlignX::Left, 7, 80, {710, 40}},
    };
    for (const Case& one : cases)
    {
        grid.columns = one.columns;
        grid.rows = one.rows;
        grid.alignX = one.align;
        Frames();
        EXPECT_EQ(grid.Columns(), one.across);
        EXPECT_FLOAT_EQ(bag.Size().y, one.height);
        const Vec2 last = bag.Owner().Children().back()->position;
        EXPECT_EQ((Vec2{last.x + 265, bag.Size().y / 2 - last.y}), one.last);
    }
}

// What a picture of the canvas shows at a point of it.
std::uint32_t ColorAt(const Pixels& picture, Vec2 units)
{
    const Vec2 pixel = Canvas::ToWindow(units);
    return picture.At(static_cast<int>(pixel.x), static_cast<int>(pixel.y)) & 0xffffff;
}

TEST_F(ControlsTest, PicturesFillAShareOfTheirBox)
{
    auto& field = Make<PictureBox>("field", {400, 400});
    field.tint = Color::Hex(0xb03a2a);
    struct Case
    {
        PictureBox::Fill fill;
        float amount;
        bool right, low, left, high;
    };
    using Fill = PictureBox::Fill;
    const Case cases[] = {
        {Fill::All, 0.2f, true, true, true, true},        {Fill::FromLeft, 0.4f, false, false, true, false},
        {Fill::FromAbove, 0.6f, true, false, true, true}, {Fill::Round, 0, false, false, false, false},
        {Fill::Round, 0.3f, true, false, false, false},   {Fill::Round, 0.6f, true, true, false, false},
        {Fill::Round, 1, true, true, true, true},
    };
    for (const Case& one : cases)
    {
        field.fill = one.fill;
        field.amount = one.amount;
        const Pixels picture = Stage::Paint();
        const auto red = [&](Vec2 at)
        {
            return ColorAt(picture, at) == 0xb03a2a;
        };
        EXPECT_EQ(red({150, 10}), one.right) << one.amount;
        EXPECT_EQ(red({10, -150}), one.low) << one.amount;
        EXPECT_EQ(red({-150, -10}), one.left) << one.amount;
        EXPECT_EQ(red({-10, 150}), one.high) << one.amount;
    }
}

TEST_F(ControlsTest, PicturesThatComeInTurnHoldNoFrameUp)
{
    static int made = 0;
    constexpr int all = 40;
    Pictures::AddMaker("in turn/", [](const std::string&) { return ++made, Pixels(4, 4, 0xffffffff); });
    for (int i = 0; i < all; ++i)
        Make<PictureBox>(std::to_string(i), {10, 10}).ShowInTurn("in turn/" + std::to_string(i));
    for (int frame = 0; frame < all; ++frame)
    {
        const int before = made;
        Frames();
        Stage::Paint();
        EXPECT_LT(made - before, all / 2);
    }
    EXPECT_EQ(made, all);
}

TEST_F(ControlsTest, ATintFadesAWholeView)
{
    Box& view = Make<Box>("view", {800, 800});
    auto& field = Make<PictureBox>("field", {400, 400}, {100, 0}, &view.Owner());
    const std::uint32_t ground = ColorAt(Stage::Paint(), {1800, 0});
    view.tint = Color::Hex(0x808080);
    EXPECT_EQ(ColorAt(Stage::Paint(), {100, 0}), 0x808080u);
    view.tint.a = 0;
    EXPECT_EQ(ColorAt(Stage::Paint(), {100, 0}), ground);
    view.tint = {};
    view.clips = true;
    field.Owner().position.x = 400;
    const Pixels picture = Stage::Paint();
    EXPECT_EQ(ColorAt(picture, {390, 0}), 0xffffffu);
    EXPECT_EQ(ColorAt(picture, {410, 0}), ground);
}

} // namespace

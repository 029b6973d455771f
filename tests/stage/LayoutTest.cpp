#include "Button.h"
#include "ControlHand.h"
#include "Errors.h"
#include "Grid.h"
#include "Label.h"
#include "PictureBox.h"
#include "Resources.h"
#include "ScrollView.h"
#include "Templates.h"

#include <filesystem>
#include <fstream>
#include <thread>

using namespace stage;

namespace
{

namespace fs = std::filesystem;

// Has a folder of layouts of its own, and collects the errors in the log.
class LayoutTest : public ControlHand
{
protected:
    void SetUp() override
    {
        ControlHand::SetUp();
        fs::create_directories(folder / "layouts");
        assets = Resources::Folders();
        std::vector<std::string> with = assets;
        with.insert(with.begin(), folder.string());
        Resources::SetFolders(with);
    }
    void TearDown() override
    {
        Resources::SetFolders(assets);
        fs::remove_all(folder);
        ControlHand::TearDown();
    }
    void Write(const std::string& path, const std::string& text)
    {
        // Files are looked at again after a moment, and one written within the same tick of
        // the clock would look unchanged.
        std::this_thread::sleep_for(std::chrono::milliseconds(11));
        const fs::path file = folder / "layouts" / (path + ".xml");
        fs::create_directories(file.parent_path());
        std::ofstream(file) << text;
        fs::last_write_time(file, fs::file_time_type::clock::now() + std::chrono::seconds(++written));
    }

    const fs::path folder = fs::path(testing::TempDir()) / ("layouts" + std::to_string(::getpid()));
    std::vector<std::string> assets;
    Errors errors;
    static inline int written = 0;
};

TEST_F(LayoutTest, AFileBecomesObjectsThatCodeFindsByName)
{
    Write("test/Note", R"(
        <group name="note" width="1000" height="600" y="40">
            <button name="close" right="20" top="10" width="100" height="80" text="关闭"/>
            <label name="words" left="50" right="50" bottom="0" height="100">
                第一行
                第二行
            </label>
            <image name="lamp" hidden="true" x="5" turn="90" scale="-1 1"/>
        </group>)");
    Object& note = Templates::Make("test/Note", *canvas);
    EXPECT_EQ(note.name, "note");
    EXPECT_EQ(Vec2(note.position), (Vec2{0, 40}));
    EXPECT_EQ(Vec2(Bind<Button>(note, "close").Owner().position), (Vec2{480, 290}));
    EXPECT_EQ(BindObject(note, "close").FindBelow<Label>()->Text(), "关闭");
    EXPECT_EQ(Bind<Label>(note, "words").Text(), "第一行\n第二行");
    EXPECT_EQ(Bind<Box>(note, "words").Size(), (Vec2{900, 100}));
    const Object& lamp = BindObject(note, "lamp");
    EXPECT_FALSE(lamp.Active());
    EXPECT_EQ(lamp.scale, (Vec2{-1, 1}));
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}

TEST_F(LayoutTest, AnchorsAndEdgesTieABox)
{
    struct Case
    {
        const char* attributes;
        Rect expected; // within a parent of 1000 × 600, from its centre
    };
    const Case cases[] = {
        {"width='100' height='50'", {-50, -25, 100, 50}},
        {"width='100' height='50' x='10' y='20'", {-40, -5, 100, 50}},
        {"width='100' height='50' anchor='top-left' x='10' y='-20'", {-490, 230, 100, 50}},
        {"width='100' height='50' left='10' top='20'", {-490, 230, 100, 50}},
        {"width='100' height='50' right='10'", {390, -25, 100, 50}},
        {"width='100' height='50' anchor='bottom-stretch' left='5' right='10'", {-495, -300, 985, 50}},
        {"anchor='stretch' top='100'", {-500, -300, 1000, 500}},
        {"", {-500, -300, 1000, 600}},
        {"width='100' height='50' pivot='0 1'", {0, -50, 100, 50}},
    };
    Box& parent = Make<Box>("parent", {1000, 600});
    for (const Case& one : cases)
    {
        Write("test/Box", std::string("<group ") + one.attributes + "/>");
        const Box& box = Templates::Make("test/Box", parent.Owner()).Get<Box>();
        const Rect local = box.Local();
        const Vec3 at = box.Owner().position;
        EXPECT_EQ((Rect{local.x + at.x, local.y + at.y, local.width, local.height}), one.expected)
            << one.attributes;
    }
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}

TEST_F(LayoutTest, StylesAndIncludesSpareRepetition)
{
    Write("styles", R"(
        <styles>
            <color name="朱" value="#b03a2a"/>
            <label size="50" color="朱"/>
            <label style="big" size="90"/>
        </styles>)");
    Write("test/Cell", R"(<label size="70" text="空"><image name="mark" width="10" height="10"/></label>)");
    Write("test/List", R"(
        <column>
            <label name="plain"/>
            <label name="big" style="big" color="#00ff0080"/>
            <include path="test/Cell"/>
            <include path="test/Cell" name="sword" text="剑"/>
        </column>)");
    Object& list = Templates::Make("test/List", *canvas);
    EXPECT_EQ(Bind<Label>(list, "plain").Style().size, 50);
    EXPECT_EQ(Bind<Label>(list, "plain").Style().color, Color::Hex(0xb03a2a));
    EXPECT_EQ(Bind<Label>(list, "big").Style().size, 90);
    EXPECT_EQ(Bind<Label>(list, "big").Style().color, Color::Hex(0x00ff00, 128 / 255.f));
    EXPECT_EQ(Bind<Label>(list, "Cell").Text(), "空");
    EXPECT_EQ(Bind<Label>(list, "sword").Text(), "剑");
    EXPECT_EQ(Bind<Label>(list, "sword").Style().size, 70);
    EXPECT_NE(BindObject(list, "sword").Child("mark"), nullptr);
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}

TEST_F(LayoutTest, WhatIsWrongIsSaidWithItsPlaceAndTheRestIsMade)
{
    Write("test/Wrong", R"(<group>
        <buton name="a"/>
        <label name="b" colour="#ffffff" size="gross"/>
        <label name="c" style="nobody" color="#12345"/>
        <include path="test/Nowhere"/>
        <include path="test/Wrong"/>
        <image name="d" width="10" height="10" fill="up"/>
    </group>)");
    Object& made = Templates::Make("test/Wrong", *canvas);
    EXPECT_NE(made.Child("d"), nullptr);
    EXPECT_EQ(Bind<Label>(made, "b").Style().size, TextStyle().size);
    const char* expected[] = {
        "layouts/test/Wrong.xml, line 2: there is no tag <buton>",
        "layouts/test/Wrong.xml, line 3: size=\"gross\" is no number",
        "layouts/test/Wrong.xml, line 3: <label> has no attribute \"colour\"",
        "layouts/test/Wrong.xml, line 4: there is no style \"nobody\" for <label>",
        "layouts/test/Wrong.xml, line 4: color=\"#12345\" is no colour",
        "layout is missing: layouts/test/Nowhere.xml",
        "layouts/test/Wrong.xml, line 5: can't include \"test/Nowhere\"",
        "layouts/test/Wrong.xml, line 6: can't include \"test/Wrong\"",
        "layouts/test/Wrong.xml, line 7: fill=\"up\" is none of left, right, bottom, top, round",
    };
    EXPECT_EQ(errors.said, std::vector<std::string>(std::begin(expected), std::end(expected)));

    // Most is said once, since a second cell from the same file would only repeat it.
    errors.said.clear();
    Templates::Make("test/Wrong", *canvas);
    EXPECT_EQ(errors.said, std::vector<std::string>{"layout is missing: layouts/test/Nowhere.xml"});
}

TEST_F(LayoutTest, MissingFilesAndControlsDontStopTheGame)
{
    EXPECT_EQ(Templates::Make("test/Nothing", *canvas).name, "Nothing");
    EXPECT_FALSE(Templates::Exists("test/Nothing"));
    Write("test/Broken", "<group>\n<label>\n</group>");
    EXPECT_EQ(Templates::Make("test/Broken", *canvas).name, "Broken");
    Write("test/Fine", "<group name='fine'/>");
    Object& fine = Templates::Make("test/Fine", *canvas);
    Bind<Label>(fine, "姓名").SetText("弈长风");
    EXPECT_FALSE(BindObject(fine, "姓名").Active());
    ASSERT_EQ(errors.said.size(), 3u);
    EXPECT_EQ(errors.said[0], "layout is missing: layouts/test/Nothing.xml");
    EXPECT_TRUE(errors.said[1].starts_with("layouts/test/Broken.xml, line 3: ")) << errors.said[1];
    EXPECT_EQ(errors.said[2], "layouts/test/Fine.xml has no control \"姓名\"");
}

TEST_F(LayoutTest, AChangedFileIsReadAnew)
{
    Write("test/Sign", "<label text='旧'/>");
    EXPECT_EQ(Templates::Make("test/Sign", *canvas).Get<Label>().Text(), "旧");
    Write("test/Sign", "<label text='新'/>");
    EXPECT_EQ(Templates::Make("test/Sign", *canvas).Get<Label>().Text(), "新");
    EXPECT_EQ(Templates::In("test"), std::vector<std::string>{"test/Sign"});
}

TEST_F(LayoutTest, AFileThatLayIdleIsMadeAgainAndNamesItsFaultsNoMore)
{
    Write("test/Fine", "<label text='剑'/>");
    Write("test/Wrong", "<label text='刀' colour='red'/>");
    Write("test/Broken", "<group><label/>");
    const auto makeAll = [this]
    {
        EXPECT_EQ(Templates::Make("test/Fine", *canvas).Get<Label>().Text(), "剑");
        Templates::Make("test/Wrong", *canvas);
        Templates::Make("test/Broken", *canvas);
        EXPECT_EQ(errors.said.size(), 2u);
    };
    makeAll();
    Frames(3100); // a little more than a minute
    Write("test/Next", "<group/>");
    Templates::Make("test/Next", *canvas);
    makeAll();
}

TEST_F(LayoutTest, CodeMayPlaceWhatHasNoParentYet)
{
    Write("test/Damage", "<label left='0' text='-12'/>");
    Object& pool = Scenes::Lasting().AddChild("pool");
    Object& placed = Templates::Make("test/Damage", pool);
    Object& unplaced = Templates::Make("test/Damage", pool);
    placed.MoveTo(*canvas, false);
    placed.position = {100, 50};
    unplaced.MoveTo(*canvas, false);
    Frames();
    EXPECT_EQ(Vec2(placed.position), (Vec2{100, 50}));
    EXPECT_EQ(Vec2(unplaced.position), (Vec2{-1920, 0}));
}

TEST_F(LayoutTest, AScrollingGridGrowsWithItsCells)
{
    Write("test/Bag", R"(
        <scroll width="530" height="300" layout="grid" cell="100" spacing="10" padding="5">
            <image name="first"/>
        </scroll>)");
    Object& bag = Templates::Make("test/Bag", *canvas);
    auto& view = bag.Get<ScrollView>();
    Object& content = *bag.Child("Viewport/Content");
    EXPECT_EQ(&view.Content(), &content);
    for (int i = 0; i < 19; ++i)
        content.AddChild("cell").Get<Box>();
    Frames();
    EXPECT_EQ(content.Get<Grid>().Columns(), 4);
    EXPECT_EQ(view.Overflow(), (Vec2{0, 5 * 110 - 10 + 10 - 300}));
    const Object& first = BindObject(bag, "first");
    EXPECT_EQ(Vec2(first.ScenePosition()), (Vec2{-265 + 55, 150 - 55}));
}

} // namespace

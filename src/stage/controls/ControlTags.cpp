#include "ControlTags.h"

#include "Button.h"
#include "Canvas.h"
#include "Dropdown.h"
#include "Figure.h"
#include "Grid.h"
#include "InputField.h"
#include "Label.h"
#include "LayoutElement.h"
#include "MoreBeyond.h"
#include "Mote.h"
#include "OwnLight.h"
#include "PictureBox.h"
#include "ScrollBar.h"
#include "ScrollView.h"
#include "Slider.h"
#include "Sprite.h"
#include "Stack.h"
#include "Toggle.h"

#include <optional>
#include <sstream>

namespace stage
{

namespace
{

using Element = LayoutElement;

Vec2 Pair(const std::vector<float>& numbers, Vec2 otherwise = {})
{
    return numbers.empty() ? otherwise : Vec2{numbers.front(), numbers.back()};
}

// One number for all edges; two: left and right, top and bottom; or four: left, right, top, bottom.
Margins Edges(const std::vector<float>& numbers)
{
    if (numbers.size() == 4)
        return {numbers[0], numbers[1], numbers[2], numbers[3]};
    const Vec2 both = Pair(numbers);
    return {both.x, both.x, both.y, both.y};
}

template <class Value>
Value Choice(Element& element, const char* key, std::initializer_list<std::pair<const char*, Value>> words,
             Value otherwise)
{
    if (!element.Has(key))
        return otherwise;
    const std::string said = element.Text(key);
    std::string known;
    for (const auto& [word, value] : words)
    {
        if (said == word)
            return value;
        known += (known.empty() ? "" : ", ") + std::string(word);
    }
    element.Complain(std::string(key) + "=\"" + said + "\" is none of " + known);
    return otherwise;
}

// Where something lies along both axes: "top-left", "center", "bottom-stretch". An axis
// that isn't named lies in the middle, or is stretched if "stretch" is there.
struct Spot
{
    std::optional<float> x, y;
    bool stretches = false;
};

Spot ReadSpot(Element& element, const char* key)
{
    Spot spot;
    std::istringstream words(element.Text(key));
    for (std::string word; std::getline(words, word, '-');)
        if (word == "left" || word == "right")
            spot.x = word == "left" ? 0.f : 1.f;
        else if (word == "top" || word == "bottom")
            spot.y = word == "top" ? 1.f : 0.f;
        else if (word == "stretch")
            spot.stretches = true;
        else if (word != "center")
            element.Complain(std::string(key) + ": \"" + word +
                             "\" is none of left, right, top, bottom, center, stretch");
    return spot;
}

void ReadAlignment(Element& element, AlignX& alignX, AlignY& alignY)
{
    if (!element.Has("align"))
        return;
    const Spot spot = ReadSpot(element, "align");
    alignX = static_cast<AlignX>(static_cast<int>(spot.x.value_or(0.5f) * 2));
    alignY = static_cast<AlignY>(2 - static_cast<int>(spot.y.value_or(0.5f) * 2));
}

// One axis of a box: its anchors, its pivot, and the pivot's offset from the anchor point.
struct Side
{
    float least = 0.5f, most = 0.5f, pivot = 0.5f, offset = 0;
    bool Stretched() const { return least != most; }
};

Side ReadSide(Element& element, std::optional<float> named, bool stretches, const char* low, const char* high,
              const char* shift)
{
    const bool hasLow = element.Has(low), hasHigh = element.Has(high);
    if ((hasLow && hasHigh) || (stretches && !named))
        return {0, 1, 0.5f, 0};
    const float at = hasLow ? 0.f : hasHigh ? 1.f : named.value_or(0.5f);
    return {at, at, at, element.Number(shift) + element.Number(low) - element.Number(high)};
}

// What sets the size of a control whose element has no width or height. `Picture` does so only for images:
// other controls keep the size of a new box.
enum class SizeFrom
{
    Parent,
    Content,
    Picture
};

void MakeBox(Object& object, Element& element, SizeFrom otherwise)
{
    const bool hasWidth = element.Has("width"), hasHeight = element.Has("height");
    Spot spot = ReadSpot(element, "anchor");
    const bool fills = otherwise == SizeFrom::Parent;
    const Side x = ReadSide(element, spot.x, spot.stretches || (fills && !hasWidth), "left", "right", "x");
    const Side y = ReadSide(element, spot.y, spot.stretches || (fills && !hasHeight), "bottom", "top", "y");
    Box& box = object.Get<Box>();
    box.SetSize({element.Number("width", box.Size().x), element.Number("height", box.Size().y)});
    box.SetPivot(Pair(element.Numbers("pivot"), {x.pivot, y.pivot}));
    box.fitWidth = otherwise == SizeFrom::Content && !hasWidth && !x.Stretched();
    box.fitHeight = otherwise == SizeFrom::Content && !hasHeight && !y.Stretched();
    box.clips = element.Flag("clip");
    box.tint = element.Color("tint");
    box.tint.a *= element.Number("alpha", 1);
    box.Tie({.least = {x.least, y.least},
             .most = {x.most, y.most},
             .offset = {x.offset, y.offset},
             .left = element.Number("left"),
             .right = element.Number("right"),
             .top = element.Number("top"),
             .bottom = element.Number("bottom")});
}

// Adds the frame beneath the control's content, if the element names one. `solid` keeps the pointer from
// what lies beneath the control.
void MakeBacking(Object& object, Element& element)
{
    if (const std::string frame = element.Text("frame"); !frame.empty())
    {
        auto& backing = object.Add<PictureBox>();
        backing.frame = ControlFace::Frame(frame);
        if (const std::string lining = element.Text("lining"); !lining.empty())
        {
            backing.Show(lining);
            backing.inset = 16;
        }
    }
    if (element.Flag("solid"))
        object.Add<PointerTarget>();
}

TextStyle ReadTextStyle(Element& element)
{
    TextStyle style;
    style.size = element.Number("size", style.size);
    style.color = element.Color("color", style.color);
    style.bold = element.Flag("bold");
    style.outline = element.Number("outline");
    style.outlineColor = element.Color("outlineColor", style.outlineColor);
    style.lineHeight = element.Number("lineHeight", style.lineHeight);
    style.letterSpace = element.Number("letterSpace");
    style.wrap = element.Flag("wrap", true);
    ReadAlignment(element, style.alignX, style.alignY);
    return style;
}

std::string ReadText(Element& element)
{
    return element.Has("text") ? element.Text("text") : element.Body();
}

// The text on a control, a label of its own that fills it.
void MakeCaption(Object& object, Element& element, const Margins& edges)
{
    const TextStyle style = ReadTextStyle(element);
    const Margins margin = element.Has("margin") ? Edges(element.Numbers("margin")) : edges;
    const std::string text = ReadText(element);
    Object& caption = object.AddChild("Text");
    caption.Get<Box>().Tie({.least = {0, 0}, .most = {1, 1}});
    auto& label = caption.Add<Label>();
    label.SetStyle(style);
    label.SetMargins(margin);
    label.SetText(text);
}

// A frame stretches its middle, a picture all of it.
ControlFace ReadFace(Element& element)
{
    const std::string picture = element.Text("picture"), frame = element.Text("frame");
    if (!picture.empty())
        return ControlFace::Whole(picture);
    return frame.empty() ? ControlFace() : ControlFace::Frame(frame);
}

ControlFace ReadFrame(Element& element, const char* key)
{
    const std::string name = element.Text(key);
    return name.empty() ? ControlFace() : ControlFace::Frame(name);
}

void ReadArrangement(Element& element, Arrangement& arrangement)
{
    arrangement.padding = Edges(element.Numbers("padding"));
    arrangement.spacing = Pair(element.Numbers("spacing"));
    ReadAlignment(element, arrangement.alignX, arrangement.alignY);
}

void AddStack(Object& object, Element& element, Axis along)
{
    auto& stack = object.Add<Stack>(along);
    ReadArrangement(element, stack);
    stack.stretch = element.Flag("stretch");
}

void AddGrid(Object& object, Element& element)
{
    auto& grid = object.Add<Grid>();
    ReadArrangement(element, grid);
    grid.cell = Pair(element.Numbers("cell"), grid.cell);
    grid.columns = static_cast<int>(element.Number("columns"));
    grid.rows = static_cast<int>(element.Number("rows"));
}

void MakeCanvas(Object& object, Element& element)
{
    auto& canvas = object.Add<Canvas>();
    canvas.order = static_cast<int>(element.Number("order", 1));
    canvas.modal = element.Flag("modal");
}

void MakeGroup(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Parent);
    MakeBacking(object, element);
}

void MakeImage(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Picture);
    auto& image = object.Add<PictureBox>();
    image.frame = ReadFrame(element, "frame");
    if (const std::string picture = element.Text("picture"); !picture.empty())
        image.Show(picture);
    image.tint = element.Color("color");
    image.keepsShape = element.Flag("keepShape");
    using Fill = PictureBox::Fill;
    image.fill = Choice<Fill>(element, "fill",
                              {{"left", Fill::FromLeft},
                               {"right", Fill::FromRight},
                               {"bottom", Fill::FromBelow},
                               {"top", Fill::FromAbove},
                               {"round", Fill::Round}},
                              Fill::All);
    image.amount = element.Number("amount", 1);
    const bool stretches =
        (element.Has("left") && element.Has("right")) || (element.Has("top") && element.Has("bottom"));
    if (!element.Has("width") && !element.Has("height") && !stretches)
        image.TakeNativeSize();
}

void MakeLabel(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Content);
    MakeBacking(object, element);
    auto& label = object.Add<Label>();
    label.SetStyle(ReadTextStyle(element));
    label.SetMargins(Edges(element.Numbers("margin")));
    label.SetText(ReadText(element));
}

void ReadControl(Control& control, Element& element)
{
    control.face = ReadFace(element);
    control.SetInteractable(!element.Flag("disabled"));
    if (element.Flag("ownLight"))
        control.Owner().Add<OwnLight>();
}

void MakeButton(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Picture);
    auto& button = object.Add<Button>();
    ReadControl(button, element);
    button.selected = element.Flag("selected");
    MakeCaption(object, element, {});
}

void MakeToggle(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Picture);
    auto& toggle = object.Add<Toggle>();
    ReadControl(toggle, element);
    toggle.tick = ReadFrame(element, "tick");
    toggle.group = element.Text("group");
    toggle.Set(element.Flag("on"));
    MakeCaption(object, element, {object.Get<Box>().Size().y * 1.25f, 0, 0, 0});
}

void MakeSlider(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Picture);
    auto& slider = object.Add<Slider>();
    ReadControl(slider, element);
    slider.filling = ReadFrame(element, "filling");
    slider.knob = ReadFrame(element, "knob");
    slider.whole = element.Flag("whole");
    slider.SetRange(element.Number("least"), element.Number("most", 1));
    slider.Set(element.Number("value"));
}

void MakeDropdown(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Picture);
    auto& dropdown = object.Add<Dropdown>();
    ReadControl(dropdown, element);
    dropdown.line = ReadFrame(element, "line");
    MakeCaption(object, element, {30, object.Get<Box>().Size().y, 0, 0});
    std::vector<std::string> options;
    std::istringstream list(element.Text("options"));
    for (std::string option; std::getline(list, option, '|');)
        options.push_back(option);
    dropdown.SetOptions(std::move(options));
    dropdown.Choose(static_cast<int>(element.Number("chosen")));
}

void MakeInput(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Picture);
    auto& input = object.Add<InputField>();
    ReadControl(input, element);
    input.SetStyle(ReadTextStyle(element));
    input.SetHint(element.Text("hint"));
    input.maxLength = static_cast<int>(element.Number("maxLength"));
    input.numbersOnly = element.Flag("numbers");
    input.SetText(ReadText(element));
}

// Along the right edge of the view; the opening makes room for it.
void AddScrollBar(ScrollView& view)
{
    constexpr float thickness = 16, gap = 12;
    Object& object = view.Owner().AddChild("Bar");
    auto& box = object.Add<Box>();
    box.SetSize({thickness, thickness});
    box.SetPivot({1, 0.5f});
    box.Tie({.least = {1, 0}, .most = {1, 1}});
    object.Add<ScrollBar>();
    view.Viewport().Get<Box>().Tie({.least = {0, 0}, .most = {1, 1}, .right = thickness + gap});
    view.Owner().FindBelow<MoreBeyond>()->Owner().Destroy(); // the bar tells it
}

// The elements inside are laid out in the content, which grows with them.
void MakeContent(ScrollView& view, Element& element)
{
    Object& content = view.Content();
    enum class Kind
    {
        Column,
        Row,
        Grid
    };
    const auto kind =
        Choice<Kind>(element, "layout", {{"column", Kind::Column}, {"row", Kind::Row}, {"grid", Kind::Grid}},
                     Kind::Column);
    if (kind == Kind::Grid)
        AddGrid(content, element);
    else
        AddStack(content, element, kind == Kind::Row ? Axis::Across : Axis::Down);
    auto& box = content.Get<Box>();
    box.fitWidth = view.across;
    box.fitHeight = !view.across;
    box.Tie({.least = {0, view.across ? 0.f : 1.f}, .most = {view.across ? 0.f : 1.f, 1}});
    element.EncloseIn(content);
}

void MakeScroll(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Parent);
    MakeBacking(object, element);
    auto& view = object.Add<ScrollView>();
    view.across = Choice<bool>(element, "scroll", {{"down", false}, {"across", true}}, false);
    MakeContent(view, element);
    if (element.Flag("bar"))
        AddScrollBar(view);
}

void ReadSprite(Sprite& sprite, Element& element)
{
    sprite.tint = element.Color("color");
    sprite.pixelsPerUnit = element.Number("pixelsPerUnit", sprite.pixelsPerUnit);
    sprite.pivot = Pair(element.Numbers("pivot"), sprite.pivot);
}

void MakeSprite(Object& object, Element& element)
{
    ReadSprite(object.Add<Sprite>(element.Text("picture")), element);
}

void MakeMote(Object& object, Element& element)
{
    auto& mote = object.Add<Mote>(element.Text("picture"));
    ReadSprite(mote, element);
    mote.seconds = element.Number("seconds", mote.seconds);
    mote.phase = element.Number("phase");
    mote.blink = element.Number("blink", mote.blink);
    mote.sway = element.Number("sway");
    mote.spin = element.Number("spin");
    mote.flicker = element.Number("flicker");
    mote.drift = Pair(element.Numbers("drift"));
    mote.orbit = Pair(element.Numbers("orbit"));
    mote.swell = Pair(element.Numbers("swell"));
}

// With a width, the figure is fitted into its box. Without one it keeps its own size: in the world, or where
// the code scales it.
void MakeFigure(Object& object, Element& element)
{
    if (element.Has("width"))
        MakeBox(object, element, SizeFrom::Picture);
    auto& figure = object.Add<Figure>(element.Text("who"));
    figure.atRest = element.Flag("atRest");
    if (const std::string track = element.Text("track"); !track.empty())
        figure.Play(track, true);
}

// A row, a column or a grid: as large as what it holds.
template <auto add, auto... along>
void MakeArranged(Object& object, Element& element)
{
    MakeBox(object, element, SizeFrom::Content);
    MakeBacking(object, element);
    add(object, element, along...);
}

} // namespace

const std::map<std::string_view, ControlMaker>& ControlTags()
{
    static const std::map<std::string_view, ControlMaker> tags{
        {"object",
         [](Object&, Element&) {
         }},
        {"sprite", MakeSprite}, {"mote", MakeMote},
        {"figure", MakeFigure},
        {"canvas", MakeCanvas},
        {"group", MakeGroup},
        {"panel", MakeGroup},
        {"image", MakeImage},
        {"label", MakeLabel},
        {"button", MakeButton},
        {"toggle", MakeToggle},
        {"slider", MakeSlider},
        {"dropdown", MakeDropdown},
        {"input", MakeInput},
        {"scroll", MakeScroll},
        {"row", MakeArranged<AddStack, Axis::Across>},
        {"column", MakeArranged<AddStack, Axis::Down>},
        {"grid", MakeArranged<AddGrid>},
    };
    return tags;
}

} // namespace stage

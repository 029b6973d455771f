#include "story/screens/CurtainCall.h"

#include "Box.h"
#include "Figure.h"
#include "PictureBox.h"
#include "Time.h"
#include "foundation/effects/PictureLife.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/Story.h"

#include <array>

using namespace stage;

namespace
{

Routine Fade(Handle<Box> box, float to, float seconds)
{
    const float from = box->tint.a;
    for (float time = 0; time < seconds; time += Time::FrameSeconds())
    {
        const float share = time / seconds;
        box->tint.a = std::lerp(from, to, share * share * (3 - 2 * share));
        co_await NextFrame();
    }
    box->tint.a = to;
}

constexpr float dawning = 1.8f; // seconds

// Fades the place in over the one before, then destroys the old one.
Routine Dawn(Handle<Object> place)
{
    co_await Fade(place->Get<Box>(), 1, dawning);
    while (place->Order() > 0)
        place->Parent()->Children().front()->Destroy();
}

constexpr float leaving = 0.5f; // seconds

Routine Leave(Handle<Object> troupe)
{
    co_await Fade(troupe->Get<Box>(), 0, leaving);
    troupe->Destroy();
}

Routine StepForward(Handle<Box> troupe)
{
    co_await Seconds(leaving);
    co_await Fade(troupe, 1, 0.8f);
}

// Lightens the darkness around the stage, for a place with a lit screen of its own.
Routine Brighten(Handle<Box> darkness)
{
    co_await Seconds(dawning);
    co_await Fade(darkness, 0.4f, dawning);
}

// The storyteller gestures now and then, until the next epilogue.
Routine Tell(Handle<PuppetStage> troupe, std::string who)
{
    while (true)
    {
        co_await Seconds(2.4f);
        troupe->Act(who, "tell");
        co_await Seconds(4);
    }
}

Routine TakeABow(Handle<PuppetStage> troupe, std::vector<std::string> cast)
{
    co_await Seconds(1.6f);
    for (const std::string& who : cast)
        troupe->Act(who, "bow");
}

// They pass behind the screen of paper one after the other, again and again until the next epilogue.
Routine PassBy(Handle<PuppetStage> paper, std::vector<std::string> cast)
{
    constexpr float height = 400, floor = -244, edge = 780;
    constexpr float crossing = 16, apart = 2.3f; // seconds
    constexpr Color shadow{0.42f, 0.27f, 0.2f};
    for (std::size_t next = 0;; next = (next + 1) % cast.size())
    {
        paper->Enter(cast[next], {edge, floor}, height).tint = shadow;
        paper->Go(cast[next], {-edge, floor}, crossing);
        co_await Seconds(apart);
    }
}

std::vector<std::string> NamesOf(const std::vector<CharacterIndex>& people)
{
    std::vector<std::string> names;
    for (const CharacterIndex who : people)
        names.emplace_back(NameOf(who));
    return names;
}

} // namespace

void CurtainCall::OnMade()
{
    lit = &BindObject(Owner(), "灯下");
    places = &BindObject(Owner(), "远景");
    troupes = &BindObject(Owner(), "台上");
    BringToLife(BindObject(Owner(), "垂灯"), "框架/幕间");
}

void CurtainCall::Play(const SpecialEvent::Tableau& tableau)
{
    Show();
    ShowPlace(tableau);
    BringOn(tableau);
}

void CurtainCall::ShowPlace(const SpecialEvent::Tableau& tableau)
{
    const std::string picture = "场景/" + tableau.place;
    Object& place = Templates::Make("Prefab/UI/谢幕/一处", *places);
    place.Get<Box>().tint = {1, 0.96f, 0.89f, 0}; // by lamplight
    Bind<PictureBox>(place, "景").Show("UIResource/" + picture);
    for (const char* with : {"", "谢幕/"})
        BringToLife(BindObject(place, "生息"), with + picture);
    if (!tableau.shadows.empty())
    {
        place.Run(PassBy(Bind<PuppetStage>(place, "影窗"), NamesOf(tableau.shadows)));
        place.Run(Brighten(Bind<Box>(Owner(), "暗处")));
    }
    place.Run(Dawn(place));
}

void CurtainCall::BringOn(const SpecialEvent::Tableau& tableau)
{
    constexpr float floor = -990, childApart = 300;
    constexpr float behindTheRail = 84, behindThem = 130;
    const bool isCrowd = tableau.cast.size() > 4;
    const float manHeight = isCrowd ? 560 : 740, apart = isCrowd ? 400 : 450;
    std::vector<std::string> cast = NamesOf(tableau.cast);
    if (!isCrowd)
        for (std::string& who : cast)
            who += "居家"; // some people have a dress of that name for this

    for (const auto& before : troupes->Children())
        before->Run(Leave(*before));
    Object& stage = troupes->AddChild("角儿");
    auto& troupe = stage.Add<PuppetStage>();
    const float between = tableau.children.empty() ? 0 : 150; // those who sit and those who stand
    float x = -(childApart * static_cast<float>(tableau.children.size()) + between +
                apart * static_cast<float>(cast.size() - 1)) /
              2;
    constexpr std::array seats = {"sit", "huddle", "sit", "huddle", "doze"}; // beginning beside the teller
    for (std::size_t left = tableau.children.size(); left-- > 0;)
    {
        const std::string& child = tableau.children[left];
        troupe.Enter(child, {std::exchange(x, x + childApart), floor + behindTheRail}, manHeight);
        troupe.Act(child, seats[left % seats.size()]);
        troupe.LookAt(child, cast.front());
    }
    const float wider = isCrowd ? apart : 620;
    float place = -wider * static_cast<float>(std::ssize(tableau.company) - 1) / 2;
    for (const std::string& one : tableau.company)
        troupe.Enter(one, {std::exchange(place, place + wider), floor + behindThem}, 0.9f * manHeight);
    x += between;
    for (const std::string& who : cast)
    {
        troupe.Enter(who, {std::exchange(x, x + apart), floor}, manHeight);
        if (isCrowd)
            troupe.Wear(who, "酒碗"); // they drink to each other
    }
    if (tableau.children.empty())
        stage.Run(TakeABow(troupe, cast));
    else
        stage.Run(Tell(troupe, cast.back()));
    stage.Get<Box>().tint.a = 0;
    stage.Run(StepForward(stage.Get<Box>()));
}

Reply<bool> CurtainCall::GoOut()
{
    const Reply<bool> dark;
    Owner().Run(BurnDown(dark.Answer()));
    return dark;
}

// It flares up twice before it is out.
Routine CurtainCall::BurnDown(Action<bool> dark)
{
    constexpr std::array light = {1.f, 0.5f, 0.62f, 0.24f, 0.34f, 0.f};
    constexpr float stage = 0.45f; // seconds
    for (std::size_t i = 1; i < light.size(); i++)
        for (float time = 0; time < stage; time += Time::FrameSeconds())
        {
            const float share = std::lerp(light[i - 1], light[i], time / stage);
            lit->Get<Box>().tint = {share, share, share};
            co_await NextFrame();
        }
    dark(true);
    Owner().Destroy();
}

static Reply<bool> Read(const std::string& text)
{
    const Reply<bool> read;
    TempSceneCanvas::ShowText(Worded(text), {}, {.color = {0, 0, 0, 0}, .above = 650},
                              [answer = read.Answer()] { answer(true); });
    return read;
}

Script SpecialEvent::RecursionDialog(std::vector<Tableau> dialogList)
{
    Story::HidePicture();
    for (const Tableau& tableau : dialogList)
    {
        CurtainCall::GetInstance().Play(tableau);
        co_await Read(tableau.text);
    }
    co_await CurtainCall::GetInstance().GoOut();
}

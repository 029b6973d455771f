#pragma once

#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/EventDisplayView.h"
#include "foundation/telling/GameDialog.h"
#include "foundation/telling/Script.h"
#include "foundation/telling/TempSceneCanvas.h"

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

// A text with its marks read, as story/Wording.h describes them. Defined in story/Wording.cpp.
std::string Worded(std::string_view text);

// The name of the figure in which this person appears by now. Defined in npc/GameCharacter.cpp.
std::string LookOf(CharacterIndex who);

// The verbs in which stories are told. Each of them does its work at once; with co_await
// the script goes on when the player has answered. Lines, answers and overlays may hold marks:
// "把[神鬼令]交给{洛婆婆}".
namespace Story
{

// A line of dialogue. True if it was skipped. The script goes on when it is dismissed.
IgnorableReply Say(Speaker speaker, std::string text);
// A line of the narrator.
IgnorableReply Narrate(std::string text);
// Like Say, but the script goes on as soon as the line is typed out. The line stays, as the question for
// Choose.
Reply<bool> SayAndStay(Speaker speaker, std::string text);

// One answer of a choice. One that isn't open shows, but can't be picked.
struct Option
{
    Option(const char* text_) : text(text_) {}
    Option(std::string text_, bool open_ = true, std::string seal_ = "")
        : text(std::move(text_)), open(open_), seal(std::move(seal_))
    {
    }

    std::string text;
    bool open = true;
    std::string seal; // the path of a picture before the words
};
// Which of the answers the player picked, counted from 0.
Reply<int> Choose(const std::vector<Option>& options);
template <class... Options>
Reply<int> Choose(Option first, Options... others)
{
    return Choose(std::vector<Option>{std::move(first), Option(std::move(others))...});
}

// A text over the whole view, read and dismissed; it stays for so many seconds at least. A picture that shows
// already stays behind it.
Reply<bool> Overlay(std::string text, float fadeIn = 0.5f, float fadeOut = 0.5f, float stays = 0);
// With a picture, which stays until HidePicture.
Reply<bool> Overlay(std::string text, std::string picture, float fadeIn = 0.5f, float fadeOut = 0.5f);
// A text below the puppets, while the scene is dimmed. They go on acting, and so show what the text tells.
Reply<bool> Caption(std::string text, float fadeIn = 0.5f, float fadeOut = 0.5f);
// Time passes: the picture goes, and the text stands on black. Behind it `next` sets the stage of the place,
// so that people are there when the text goes.
Reply<bool> Later(std::string text, float fades = 0.5f, Action<> next = {});
// Pictures are named by their path in UIResource/场景/.
void ShowPicture(const std::string& picture);
// Replaces the picture that hangs but keeps the puppets before it: for a change in the place that it shows.
void ChangePicture(const std::string& picture);
void HidePicture();

// Puppets, as PuppetStage has them: before the picture if one hangs, else in the place where the party is.
// A new picture begins without any, and a place is cleared when the story is over.
//
// Most scenes need one floor only, just above the box of words, with x from -1900 to 1900. Stand clears it
// and puts two groups there, each from the middle outwards. ComeOn, StepTo and GoOff move people on this
// floor; they come in from the nearer side and leave by it. Those who are named together come and step up in
// a row: the first to x, and the others behind him, towards the nearer side.
void Stand(const std::vector<CharacterIndex>& left, const std::vector<CharacterIndex>& right = {});
void ComeOn(CharacterIndex who, float x, float seconds = 0.9f);
void ComeOn(const std::vector<CharacterIndex>& row, float x, float seconds = 0.9f);

// Where somebody's feet are: at x on that floor, or at any other {x, y}.
struct Spot : stage::Vec2
{
    Spot(float x_, float y_ = PuppetStage::floor) : Vec2{x_, y_} {}
    Spot(stage::Vec2 point) : Vec2(point) {}
};
// A person, or anything else by its row of dresses.tsv: "神农鼎".
struct One
{
    One(CharacterIndex who) : name(NameOf(who)) {}
    One(const char* name_) : name(name_) {}
    One(std::string name_) : name(std::move(name_)) {}

    std::string name;
};
// One, or several: {zud, 顾梦瑶}.
struct Who
{
    Who(std::convertible_to<One> auto one) : all{std::move(one)} {}
    Who(std::initializer_list<One> several) : all(several) {}
    Who(const std::vector<CharacterIndex>& people) : all(people.begin(), people.end()) {}
    Who(const std::vector<std::string>& names) : all(names.begin(), names.end()) {}

    std::vector<One> all;
};

// Stands there at once. `height` is how tall a man is at this spot, also for a thing.
stage::Figure& Enter(CharacterIndex who, Spot feet, float height = PuppetStage::manHeight);
stage::Figure& Enter(const One& thing, Spot feet, float height = PuppetStage::manHeight);
void StepTo(const Who& who, float x, float seconds = 0.5f, float leap = 0);
void GoOff(const Who& who, float seconds = 1.2f);
// All to this very spot. At PuppetStage::wings they are out of sight.
void Go(const Who& who, Spot to, float seconds, float leap = 0);
// Fades away on the spot, as in smoke or flames.
void Vanish(const Who& who, float seconds = 0.4f);
void LookAt(const Who& who, const One& whom);
void Wear(const Who& who, const std::string& skin);
void Act(const Who& who, const std::string& track);
// A small thing, named by its row of dresses.tsv. Hold puts it into somebody's hand, HandTo passes it on to
// another.
void Hold(CharacterIndex who, const std::string& thing);
void HandTo(CharacterIndex whom, const std::string& thing, float seconds = 1);
// Everybody on the stage draws a weapon: for scenes amid a fight.
void DrawAll();
constexpr int onAndOn = 60; // passes: longer than a text takes to read
void Spar(const One& one, const One& other, int passes);
void Flash(const std::string& effect, stage::Vec2 place, float height, int passes = 1);
// Ends it before its time.
void PutOut(const std::string& effect);

// Shows a panel, and answers which of its buttons was pressed.
Reply<int> Show(EventDisplayData panel);

// A pause in which the puppets act. While the player skips lines it takes no time, unless a text shows over
// the scene.
Reply<bool> Wait(float seconds);
// A pause in which a notice can be read, also while the player skips lines.
Reply<bool> Pause(float seconds);
// Plays a sound of Audio/BGS/; with co_await the script waits until it is over.
IgnorableReply Sound(const std::string& name);
IgnorableReply Sound(const std::string& name, float volume, float speed);

// The script goes on when the city, the map or the dungeon has started. Until then the player is free in
// whatever scene there is. If two scripts wait for the same start, only the later one goes on.
Reply<bool> CityStarts();
Reply<bool> WorldStarts();
Reply<bool> DungeonStarts();

// With co_await the story ends here, and so do all scripts of which this one is a part.
Reply<bool> End();

} // namespace Story

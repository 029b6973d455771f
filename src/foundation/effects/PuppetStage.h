#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Picture.h"
#include "Routine.h"

#include <map>
#include <string>
#include <vector>

namespace stage
{
class Figure;
}

// Puppets that act before a picture, called by their names. They are only to look at: nothing waits for
// them, and a call for a name that isn't there does nothing.
//
// Those who stand still face the people on the other half of the stage or, if there are none, those on their
// own. They face the middle if they are alone, or would point a drawn weapon at their own side. Weapons are
// put away until their owner strikes or draws. Whoever falls takes as much room as he is long: the others
// step aside, and come back when he gets up.
class PuppetStage : public stage::Component
{
public:
    // The puppet stage of the city, village, sect, dungeon or map that shows; nullptr in other scenes.
    static inline stage::Handle<PuppetStage> ofPlace;
    // The floor above the box of words, how tall a man is on it, and where he is out of sight.
    static constexpr float floor = -370, manHeight = 600, wings = 2700;
    // How far from the middle the first, second … of a group stands.
    static constexpr float Mark(int place) { return 380 + 420 * static_cast<float>(place); }

    // Where the feet are, and how tall a grown man is there, in units of the canvas. Wears his own dress
    // unless another is named. Replaces the puppet of this name if there is one.
    stage::Figure& Enter(const std::string& who, stage::Vec2 feet, float height = manHeight,
                         const std::string& dress = "");
    // Puts a skin of figures/dresses.tsv, such as "带伤", over his dress. It replaces any earlier one, and ""
    // takes it off.
    void Wear(const std::string& who, const std::string& skin);
    // The skin he wears; "" if he wears none, or isn't there.
    std::string SkinOf(const std::string& who) const;
    // Where his hand is, also while he walks, kneels or lies.
    stage::Vec2 HandOf(const std::string& who) const;
    // Moves a thing, itself a puppet, into his hand, where it stays from then on.
    void Hand(const std::string& thing, const std::string& whom, float seconds);
    // Shows a picture of this size that passes from the giver's hand into the taker's, and stays there until
    // PutAway.
    void HandOver(stage::PicturePtr thing, float size, const std::string& giver, const std::string& taker);
    // Everybody puts into a pocket or a bag what was handed over to them.
    void PutAway();
    // Walks there; `leap` is how high he jumps on the way. Somebody who lies is carried if he is to go up or
    // down.
    void Go(const std::string& who, stage::Vec2 to, float seconds, float leap = 0);
    // Puts everybody who is walking at the end of the way at once.
    void Arrive();
    // Walks out at the nearer side.
    void Exit(const std::string& who, float seconds);
    // Fades away on the spot.
    void Vanish(const std::string& who, float seconds);
    // Keeps facing that one from now on, whoever else stands about.
    void LookAt(const std::string& who, const std::string& whom);
    // Plays a track once and stands again. Whoever kneels, sits, lies or dies stays so until the next move.
    // Who strikes or plays "draw" keeps his weapon in his hands until he plays "sheathe". If he has only
    // just entered, walks or is down, "draw" and "sheathe" change the weapon without a movement.
    void Act(const std::string& who, const std::string& track);
    // Everybody there who hasn't drawn a weapon yet does so. False if nobody had to.
    bool DrawAll();
    // Whether he holds a drawn weapon.
    bool HasDrawn(const std::string& who) const;
    // They strike at each other in turn, `passes` times, or until one of them is sent elsewhere, holds a pose
    // or begins another duel.
    void Spar(const std::string& one, const std::string& other, int passes);
    // Plays a row of figures/shows/effects.tsv so many times, as large as suits a man of this height, with or
    // without its sounds. Its parts marked `under` are drawn behind everybody.
    void Flash(const std::string& effect, stage::Vec2 place, float height, int passes = 1,
               bool isHeard = true);
    // Ends it before its time.
    void PutOut(const std::string& effect);
    void Clear();
    // As Clear, but they can be seen, and stand still, until the next one enters or Clear is called.
    void Freeze();
    bool IsFrozen() const { return frozen; }

    // Nobody has entered since Clear, not even somebody who has left again.
    bool IsEmpty() const { return puppets.empty(); }
    // The same, and no effect shows there, either.
    bool IsBare() const;
    // Is there or on the way in, and not on the way out.
    bool Has(const std::string& who) const;
    // Nobody stands about there, or is going there.
    bool IsFree(float x) const;

private:
    struct Puppet
    {
        stage::Handle<stage::Figure> figure;
        stage::Vec2 goal, feet; // where the story sends him, and how far he has come
        bool isLeft = false;    // belongs to the left half, even a step beyond the middle
        bool walks = false, isInTheAir = false, lies = false;
        float kneels = 0;        // how far he has gone down on his knee, 0 to 1
        float faced = 0;         // how he was last seen: below 0 to the left, above 0 to the right
        long long entered = 0;   // the frame in which he came
        stage::Vec2 aside, room; // how far he has moved aside where somebody lies, and how far he is to
        stage::RoutineRun walk = {}, duel = {};
        std::string watched = {}, skin = {};

        float Place() const { return goal.x + room.x; }
        bool IsOff() const { return goal.x <= -wings || goal.x >= wings; }
    };
    void OnMade() override;
    void OnFrame() override;
    stage::Object& Place(const std::string& name, stage::Vec2 feet, float height);
    static bool HasHandsFree(const Puppet& puppet);
    static bool HasDrawn(const Puppet& puppet);
    const Puppet* Find(const std::string& who) const;
    Puppet* Find(const std::string& who);
    stage::Routine Walk(std::string who, stage::Vec2 to, float seconds, float leap);
    stage::Routine Carry(std::string thing, std::string whom, float seconds);
    stage::Routine Pass(stage::Handle<stage::Object> thing, std::string giver, std::string taker);
    static stage::Routine Fade(stage::Handle<stage::Figure> figure, float seconds);
    stage::Routine CrossBlades(std::string one, std::string other, int passes);
    float SecondsToBlow(const std::string& who, std::string_view track) const;
    void MakeRoom();
    static void MakeRoom(std::vector<Puppet*>& people);
    static void StepAside(Puppet& puppet);
    static stage::Rect Reach(const Puppet& puppet);
    void LookAround();
    // Positive if the puppet shall look to the right, negative for the left.
    float WayToLook(const Puppet& puppet);

    stage::Handle<stage::Object> behind; // holds what is drawn behind everybody
    std::map<std::string, Puppet> puppets;
    std::vector<stage::Handle<stage::Object>> newcomers; // people, things and effects of this frame
    bool frozen = false;
};

namespace Story
{
// The puppet stage on which the story acts now: before the picture if one hangs, else in the place. Defined
// in foundation/telling/Story.cpp.
PuppetStage& Puppets();
} // namespace Story

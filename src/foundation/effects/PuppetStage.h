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

// Puppets that act before a picture, called by their names. They are only to look at: nobody waits for them,
// and who isn't there does nothing. Those who stand still face the other half of the stage, or their
// own if that is empty; who is alone looks to the middle, and so does who would point a drawn weapon at his
// own side. Weapons rest until their owner strikes or draws.
// Whoever falls takes as much room as he is long: the others step aside, and come back when he gets up.
class PuppetStage : public stage::Component
{
public:
    // That of the city, village, sect or dungeon which shows; absent in other scenes.
    static inline stage::Handle<PuppetStage> ofPlace;
    // The floor above the box of words, how tall a man is on it, and where he is out of sight.
    static constexpr float floor = -370, manHeight = 600, wings = 2700;
    // How far from the middle the first, second … of a group stands.
    static constexpr float Mark(int place) { return 380 + 420 * static_cast<float>(place); }

    // Where the feet are, and how tall a grown man is there, in units of the canvas. Wears his own dress
    // unless another is named.
    stage::Figure& Enter(const std::string& who, stage::Vec2 feet, float height = manHeight,
                         const std::string& dress = "");
    // A skin of figures/dresses.tsv over what he came in, such as "带伤".
    void Wear(const std::string& who, const std::string& skin);
    // That skin; "" for who wears none, or isn't there.
    std::string SkinOf(const std::string& who) const;
    // Where he holds what he shows, on his way too.
    stage::Vec2 HandOf(const std::string& who) const;
    // A thing passes into his hand, and goes where he goes.
    void Hand(const std::string& thing, const std::string& whom, float seconds);
    // The picture of a thing, so large, passes from his hand into another's, and stays there.
    void HandOver(stage::PicturePtr thing, float size, const std::string& giver, const std::string& taker);
    // Walks there, or leaps so high on the way. Who lies and leaves the ground is carried.
    void Go(const std::string& who, stage::Vec2 to, float seconds, float leap = 0);
    // Whoever is on the way is there at once.
    void Arrive();
    // Walks out at the nearer side.
    void Exit(const std::string& who, float seconds);
    // Fades away on the spot.
    void Vanish(const std::string& who, float seconds);
    // Keeps facing that one from now on, whoever else stands about.
    void LookAt(const std::string& who, const std::string& whom);
    // Plays a track once and stands again. Whoever kneels, sits, lies or dies stays so until the next move.
    // Who strikes or plays "draw" keeps his weapon in his hands until he plays "sheathe". Who has only just
    // entered, walks or is down does these two unseen.
    void Act(const std::string& who, const std::string& track);
    // Everybody there draws who hasn't yet. False if nobody had to.
    bool DrawAll();
    // Holds what would rest in a talk.
    bool HasDrawn(const std::string& who) const;
    // So many passes with their weapons, in turn.
    void Spar(const std::string& one, const std::string& other, int passes);
    // Plays a row of figures/shows/effects.tsv so many times, as large as suits a man of this height. What it
    // has `under` the figures shines behind everybody.
    void Flash(const std::string& effect, stage::Vec2 place, float height, int passes = 1);
    // Ends it before its time.
    void PutOut(const std::string& effect);
    void Clear();

    bool IsEmpty() const { return puppets.empty(); }
    // Is there or on the way in, and not on the way out.
    bool Has(const std::string& who) const;
    // Nobody stands about there, or is going there.
    bool IsFree(float x) const;

private:
    struct Puppet
    {
        stage::Handle<stage::Figure> figure;
        stage::Vec2 goal, feet; // where the story sends him, and how far he has come
        bool isLeft = false;    // belongs to that half, also while a step beyond the middle
        bool walks = false;
        bool lies = false, isCarried = false;
        long long entered = 0;   // in this frame
        stage::Vec2 aside, room; // he is so far beside it, and should be, where somebody lies
        stage::RoutineRun walk = {};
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
    void MakeRoom();
    static void MakeRoom(std::vector<Puppet*>& people);
    static void StepAside(Puppet& puppet);
    static stage::Rect Reach(const Puppet& puppet);
    void LookAround();
    // Positive if those whom it heeds stand to its right.
    float WayToLook(const Puppet& puppet);

    stage::Handle<stage::Object> behind; // everybody
    std::map<std::string, Puppet> puppets;
    std::vector<stage::RoutineRun> fights; // of this scene, over or not
};

namespace Story
{
// Where stories are acted now: before the picture if one hangs, else in the place. Defined with the verbs.
PuppetStage& Puppets();
} // namespace Story

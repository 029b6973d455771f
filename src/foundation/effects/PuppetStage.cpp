#include "foundation/effects/PuppetStage.h"

#include "Figure.h"
#include "Object.h"
#include "Show.h"
#include "Spectacle.h"
#include "Sprite.h"
#include "Time.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/StageRow.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

using namespace stage;

static void Face(Object& puppet, float way)
{
    if (way != 0)
        puppet.scale.x = std::copysign(puppet.scale.y, way);
}

static bool IsProne(std::string_view track)
{
    return track == "death" || track == "lie" || track == "reach";
}

static bool IsDown(std::string_view track)
{
    constexpr std::array low = {"kneel", "choke", "sit", "huddle", "doze"};
    return IsProne(track) || std::ranges::find(low, track) != low.end();
}

// Tracks at whose end the puppet stays as it is until it is moved again.
static bool IsHeld(std::string_view track)
{
    return IsDown(track) || track == "raise" || track == "bar";
}

static bool NeedsWeapon(std::string_view track)
{
    return track == "draw" || track == "attack" || track == "raise" || track.starts_with("skill");
}

static constexpr float gettingUp = 0.4f; // seconds
static constexpr const char* heldOut = "held out";

// Plays a track; whoever is down takes a while to get up for it.
static void Play(Figure& figure, std::string_view track, bool loop = false)
{
    if (IsDown(figure.Track()))
        figure.Play(track, loop, gettingUp);
    else
        figure.Play(track, loop);
}

Object& PuppetStage::Place(const std::string& name, Vec2 feet, float height)
{
    if (frozen)
        Clear();
    Object& object = Owner().AddChild(name);
    object.position = feet;
    object.scale = {height, height};
    newcomers.push_back(object);
    return object;
}

const PuppetStage::Puppet* PuppetStage::Find(const std::string& who) const
{
    const auto found = puppets.find(who);
    const bool acts = found != puppets.end() && found->second.figure && found->second.figure->Showing();
    return acts ? &found->second : nullptr;
}

PuppetStage::Puppet* PuppetStage::Find(const std::string& who)
{
    return const_cast<Puppet*>(std::as_const(*this).Find(who));
}

Figure& PuppetStage::Enter(const std::string& who, Vec2 feet, float height, const std::string& dress)
{
    Puppet& former = puppets[who];
    former.duel.Stop(); // or the other one would fight on with whoever enters
    if (former.figure)
        former.figure->Owner().Destroy();
    Figure& figure = Place(who, feet, height).Add<Figure>(dress.empty() ? who : dress);
    figure.atRest = true;
    puppets[who] = {
        .figure = figure, .goal = feet, .feet = feet, .isLeft = feet.x < 0, .entered = Time::Frames()};
    MakeRoom();
    LookAround();
    return figure;
}

void PuppetStage::Wear(const std::string& who, const std::string& skin)
{
    if (Puppet* puppet = Find(who))
    {
        puppet->skin = skin;
        puppet->figure->Wear(skin.empty() ? std::vector<std::string>{} : std::vector{skin});
    }
}

std::string PuppetStage::SkinOf(const std::string& who) const
{
    const Puppet* puppet = Find(who);
    return puppet ? puppet->skin : "";
}

Vec2 PuppetStage::HandOf(const std::string& who) const
{
    const Puppet* puppet = Find(who);
    if (!puppet)
        return {};
    constexpr Vec2 standing{0.18f, 0.33f}, kneeling{0.36f, 0.18f}, lying{-0.4f, 0.18f}; // ahead, and up
    const Vec2 hand = puppet->lies ? lying : standing + (kneeling - standing) * puppet->kneels;
    const Vec2 scale = puppet->figure->Owner().scale;
    const float grown = std::min(puppet->figure->Bounds().height, 1.f); // less for a child
    return puppet->feet + puppet->aside + Vec2{hand.x * scale.x, hand.y * scale.y} * grown;
}

void PuppetStage::Hand(const std::string& thing, const std::string& whom, float seconds)
{
    Puppet* puppet = Find(thing);
    if (!puppet)
        return;
    puppet->walk.Stop();
    puppet->walk = puppet->figure->Owner().Run(Carry(thing, whom, seconds));
}

Routine PuppetStage::Carry(std::string thing, std::string whom, float seconds)
{
    Puppet& puppet = *Find(thing);
    const Vec2 from = puppet.feet;
    for (float time = 0; Find(whom); time += Time::FrameSeconds())
    {
        const float share = time < seconds ? time / seconds : 1;
        puppet.goal = puppet.feet = from + (HandOf(whom) - from) * share;
        puppet.figure->Owner().position = puppet.feet; // at once, as he may have turned round
        co_await NextFrame();
    }
}

void PuppetStage::HandOver(PicturePtr thing, float size, const std::string& giver, const std::string& taker)
{
    if (!Find(giver) || !Find(taker))
        return;
    Object& held = Place(heldOut, HandOf(giver), size);
    Sprite& sprite = held.Add<Sprite>(thing);
    sprite.pixelsPerUnit = static_cast<float>(thing->Height());
    sprite.pivot = {0.3f, 0.3f}; // where a sword has its hilt
    held.Run(Pass(held, giver, taker));
}

Routine PuppetStage::Pass(Handle<Object> thing, std::string giver, std::string taker)
{
    constexpr float waits = 0.4f, passes = 0.5f; // seconds
    for (float time = 0; Find(taker); time += Time::FrameSeconds())
    {
        // If the giver has vanished, the taker has it.
        const float share = Find(giver) ? std::clamp((time - waits) / passes, 0.f, 1.f) : 1;
        thing->position = HandOf(giver) + (HandOf(taker) - HandOf(giver)) * share;
        Face(*thing, Find(share < 0.5f ? giver : taker)->figure->Owner().scale.x);
        co_await NextFrame();
    }
}

void PuppetStage::PutAway()
{
    while (Object* held = Owner().Search(heldOut))
        held->Destroy();
}

void PuppetStage::Go(const std::string& who, Vec2 to, float seconds, float leap)
{
    Puppet* puppet = Find(who);
    if (!puppet)
        return;
    puppet->walk.Stop();
    puppet->walks = true;
    if (!(to == puppet->goal))
        puppet->duel.Stop();
    if (std::abs(to.x) >= Mark(0))
        puppet->isLeft = to.x < 0;
    puppet->walk = puppet->figure->Owner().Run(Walk(who, to, seconds, leap));
    MakeRoom();
}

Routine PuppetStage::Walk(std::string who, Vec2 to, float seconds, float leap)
{
    Puppet& puppet = *Find(who);
    Figure& figure = *puppet.figure;
    const Vec2 from = puppet.feet;
    const bool isCarried = puppet.lies && to.y != puppet.goal.y;
    puppet.goal = to;
    const auto turn = [&]
    {
        // Nobody turns round twice within so many seconds: he steps back instead.
        constexpr float shortly = 0.5f;
        const float way = to.x - from.x, faces = figure.Owner().scale.x;
        const bool turnsTwice = way * faces < 0 && WayToLook(puppet) * faces > 0 && !puppet.IsOff();
        if (!isCarried && (!turnsTwice || seconds > shortly))
            Face(figure.Owner(), way);
    };
    // Whoever lies gets up first. If he turned on the ground, his head would be where his feet were.
    const float turnsAt = IsProne(figure.Track()) ? gettingUp : 0;
    if (turnsAt == 0)
        turn();
    if (!isCarried)
        Play(figure, "walk", true);
    // Nobody walks steeply: he falls or flies.
    puppet.isInTheAir = leap > 0 || std::abs(to.y - from.y) > std::abs(to.x - from.x);
    for (float time = 0; time < seconds; time += Time::FrameSeconds())
    {
        const float share = time / seconds;
        puppet.feet = from + (to - from) * share + Vec2{0, 4 * leap * share * (1 - share)};
        co_await NextFrame();
        // By now the story has said whom he looks at.
        if (time <= turnsAt && turnsAt < time + Time::FrameSeconds())
            turn();
    }
    puppet.feet = to;
    // Whoever strikes on the way finishes that first.
    if (isCarried || figure.Track() == "walk")
        Play(figure, "idle", true);
    puppet.walks = puppet.isInTheAir = false;
    LookAround();
}

void PuppetStage::Arrive()
{
    for (const auto& [who, puppet] : puppets)
        if (puppet.walks)
            Go(who, puppet.goal, 0);
}

void PuppetStage::Exit(const std::string& who, float seconds)
{
    if (const Puppet* puppet = Find(who))
        Go(who, {std::copysign(wings, puppet->goal.x), puppet->feet.y}, seconds);
}

void PuppetStage::Vanish(const std::string& who, float seconds)
{
    Puppet* puppet = Find(who);
    if (!puppet)
        return;
    puppet->walk.Stop();
    puppet->walk = puppet->figure->Owner().Run(Fade(puppet->figure, seconds));
    puppet->goal.x = std::copysign(wings, puppet->goal.x);
    MakeRoom();
}

Routine PuppetStage::Fade(Handle<Figure> figure, float seconds)
{
    for (float time = 0; time < seconds; time += Time::FrameSeconds())
    {
        figure->tint.a = 1 - time / seconds;
        co_await NextFrame();
    }
    figure->Owner().SetActive(false);
}

bool PuppetStage::IsBare() const
{
    return Owner().Children().size() == 1; // `behind`
}

bool PuppetStage::Has(const std::string& who) const
{
    const auto found = puppets.find(who);
    return found != puppets.end() && !found->second.IsOff();
}

bool PuppetStage::IsFree(float x) const
{
    constexpr float elbowRoom = 330;
    return std::ranges::none_of(puppets, [x](const auto& puppet)
                                { return std::abs(puppet.second.Place() - x) < elbowRoom; });
}

void PuppetStage::LookAt(const std::string& who, const std::string& whom)
{
    if (Puppet* puppet = Find(who))
        puppet->watched = whom;
    LookAround();
}

void PuppetStage::Act(const std::string& who, const std::string& track)
{
    Puppet* puppet = Find(who);
    if (!puppet)
        return;
    // The end of a walk would put it on its feet again.
    if (IsHeld(track))
    {
        puppet->walk.Stop();
        puppet->duel.Stop();
        puppet->walks = puppet->isInTheAir = false;
    }
    const bool sheathes = track == "sheathe";
    if (sheathes || NeedsWeapon(track))
        puppet->figure->atRest = sheathes;
    if (HasHandsFree(*puppet) || !(sheathes || track == "draw"))
        Play(*puppet->figure, track);
    MakeRoom();
    if (sheathes)
        LookAround();
}

bool PuppetStage::HasHandsFree(const Puppet& puppet)
{
    return !puppet.walks && !IsHeld(puppet.figure->Track()) && puppet.entered != Time::Frames();
}

bool PuppetStage::DrawAll()
{
    bool drawn = false;
    for (const auto& [who, puppet] : puppets)
        if (Find(who) && puppet.figure->atRest && puppet.figure->HasTrack("draw"))
        {
            Act(who, "draw");
            drawn = true;
        }
    return drawn;
}

bool PuppetStage::HasDrawn(const std::string& who) const
{
    const Puppet* puppet = Find(who);
    return puppet && HasDrawn(*puppet);
}

bool PuppetStage::HasDrawn(const Puppet& puppet)
{
    return !puppet.figure->atRest && puppet.figure->HasTrack("rest");
}

void PuppetStage::Spar(const std::string& one, const std::string& other, int passes)
{
    Puppet *first = Find(one), *second = Find(other);
    if (!first || !second)
        return;
    first->duel.Stop();
    second->duel.Stop();
    first->duel = second->duel = first->figure->Owner().Run(CrossBlades(one, other, passes));
}

// Whoever has an art of several blows still winds up at its first event.
float PuppetStage::SecondsToBlow(const std::string& who, std::string_view track) const
{
    constexpr float windingUp = 0.3f;
    const Puppet* puppet = Find(who);
    const Look::Track* art = puppet ? puppet->figure->FindTrack(track) : nullptr;
    return art && !art->events.empty() ? std::max(art->events.front().time, windingUp) : windingUp;
}

Routine PuppetStage::CrossBlades(std::string one, std::string other, int passes)
{
    constexpr std::array tracks = {"attack", "skill1", "skill3"};
    constexpr float passSeconds = 0.9f;
    for (int pass = 0; pass < passes; pass++)
    {
        const std::string track = tracks[static_cast<std::size_t>(pass) % tracks.size()];
        const float toBlow = SecondsToBlow(one, track);
        Act(one, track);
        co_await Seconds(toBlow);
        const Puppet *striker = Find(one), *struck = Find(other);
        if (!striker || !struck)
            co_return;
        const Object &from = striker->figure->Owner(), &to = struck->figure->Owner();
        const float height = from.scale.y;
        Flash("刀光", Vec2(from.position + to.position) * 0.5f + Vec2{0, height / 4}, height / 2);
        co_await Seconds(passSeconds - toBlow);
        std::swap(one, other);
    }
}

void PuppetStage::Flash(const std::string& effect, Vec2 place, float height, int passes, bool isHeard)
{
    Spectacle& flash = Place(effect, place, height).Add<Spectacle>(Show::Named(effect), 0.f);
    flash.passes = passes;
    flash.diesDown = true;
    // Small ones are soft, such as those of a fight that goes on while others talk.
    if (isHeard)
        flash.onSound = [volume = height < manHeight ? 0.5f : 1](const std::string& sound)
        {
            AudioPlayer::PlaySE(sound, volume, 1, 0);
        };
    if (flash.Under())
        flash.Under()->MoveTo(*behind);
    flash.onEnd = [&flash]
    {
        if (!flash.IsOver())
            return;
        if (flash.Under())
            flash.Under()->Destroy();
        flash.Owner().Destroy();
    };
}

void PuppetStage::PutOut(const std::string& effect)
{
    if (Object* flash = Owner().Search(effect))
        flash->Destroy();
}

void PuppetStage::Clear()
{
    Freeze();
    frozen = false;
    Owner().DestroyChildren();
    OnMade();
}

void PuppetStage::Freeze()
{
    for (auto& [who, puppet] : puppets)
    {
        puppet.walk.Stop();
        puppet.duel.Stop();
        if (!puppet.figure)
            continue;
        puppet.figure->speed = 0;
        // Whoever has only just been sent away in a scene that is skipped doesn't turn round for it.
        Face(puppet.figure->Owner(), puppet.faced);
    }
    puppets.clear();
    // Nobody has seen them yet: they come and go at once in a scene that is skipped.
    for (const Handle<Object>& newcomer : newcomers)
        if (newcomer)
            newcomer->Destroy();
    newcomers.clear();
    frozen = true;
}

void PuppetStage::OnMade()
{
    behind = Owner().AddChild("behind");
}

void PuppetStage::OnFrame()
{
    newcomers.clear();
    for (auto& [who, puppet] : puppets)
    {
        if (!Find(who))
            continue;
        if (puppet.figure->IsOver() && !IsHeld(puppet.figure->Track()))
            puppet.figure->Play("idle", true);
        const float step = Time::FrameSeconds() / gettingUp;
        puppet.kneels =
            std::clamp(puppet.kneels + (puppet.figure->Track() == "kneel" ? step : -step), 0.f, 1.f);
        StepAside(puppet);
        puppet.faced = puppet.figure->Owner().scale.x;
    }
}

void PuppetStage::StepAside(Puppet& puppet)
{
    constexpr float speed = 1500;
    Figure& figure = *puppet.figure;
    const float step = puppet.entered == Time::Frames() ? wings : speed * Time::FrameSeconds();
    const Vec2 left = puppet.room - puppet.aside;
    puppet.aside = puppet.aside + Vec2{std::clamp(left.x, -step, step), std::clamp(left.y, -step, step)};
    const float before = figure.Owner().position.x;
    figure.Owner().position = puppet.feet + puppet.aside;
    if (const bool steps = puppet.walks || puppet.aside != puppet.room;
        figure.Track() == (steps ? "idle" : "walk"))
        figure.Play(steps ? "walk" : "idle", true);
    // The legs keep up with him; in the air they stay apart.
    const float way = std::abs(figure.Owner().position.x - before) / figure.Owner().scale.y;
    const float seconds = std::max(Time::FrameSeconds(), 0.001f);
    figure.speed = figure.Track() != "walk" ? 1 : puppet.isInTheAir ? 0 : Figure::StepsFor(way / seconds);
}

// Moves people aside where somebody has fallen.
void PuppetStage::MakeRoom()
{
    constexpr float beds = 0;
    std::map<float, std::vector<Puppet*>> floors;
    for (auto& [who, puppet] : puppets)
        if (Find(who) && !puppet.IsOff() && puppet.goal.y < beds)
            floors[puppet.goal.y].push_back(&puppet);
    for (auto& [height, people] : floors)
        MakeRoom(people);
}

void PuppetStage::MakeRoom(std::vector<Puppet*>& people)
{
    std::ranges::sort(people, {}, [](const Puppet* puppet) { return puppet->goal.x; });
    std::vector<InRow> row;
    for (Puppet* puppet : people)
    {
        const Rect reach = Reach(*puppet);
        const bool lay = std::exchange(puppet->lies, !puppet->walks && IsProne(puppet->figure->Track()));
        const bool stays = lay && puppet->lies;
        row.push_back({.x = stays ? puppet->Place() : puppet->goal.x,
                       .left = -reach.x,
                       .right = reach.x + reach.width,
                       .lies = puppet->lies,
                       .weight = stays ? 1000.f : 1.f});
        // Else hair and cloaks would hang into the box of words.
        puppet->room.y = puppet->lies ? std::max(-reach.y * 0.25f, 0.f) : 0;
    }
    const std::vector<float> places = PlacesInRow(row);
    for (std::size_t i = 0; i < row.size(); ++i)
    {
        people[i]->room.x = places[i] - people[i]->goal.x;
        if (people[i]->entered == Time::Frames())
            StepAside(*people[i]);
    }
}

// What he covers around his feet, or will when he has fallen.
Rect PuppetStage::Reach(const Puppet& puppet)
{
    const Figure& figure = *puppet.figure;
    const Vec2 scale = figure.Owner().scale;
    const bool falls = !puppet.walks && IsProne(figure.Track());
    const Rect body = falls ? figure.BoundsAfter(figure.Track()) : figure.Bounds();
    const float left = scale.x > 0 ? body.x : -body.x - body.width;
    return {left * scale.y, body.y * scale.y, body.width * scale.y, body.height * scale.y};
}

void PuppetStage::LookAround()
{
    for (const auto& [name, puppet] : puppets)
        if (Find(name) && !puppet.walks && !IsProne(puppet.figure->Track()))
            Face(puppet.figure->Owner(), WayToLook(puppet));
}

float PuppetStage::WayToLook(const Puppet& puppet)
{
    const float x = puppet.figure->Owner().position.x;
    if (Has(puppet.watched))
        return puppets.at(puppet.watched).Place() - x;
    float across = 0, all = 0;
    for (const auto& [name, other] : puppets)
    {
        if (!Find(name) || other.IsOff())
            continue;
        all += other.Place() - x;
        across += other.isLeft != puppet.isLeft ? other.Place() - x : 0;
    }
    return across != 0 ? across : all != 0 && !HasDrawn(puppet) ? all : -x;
}

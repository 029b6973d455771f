#include "world/screens/EventSpriteObject.h"

#include "Figure.h"
#include "Sprite.h"
#include "Templates.h"
#include "Time.h"
#include "config/SystemConfig.h"
#include "config/names/ItemIndex.h"
#include "config/registries/ItemConfig.h"
#include "ui/pictures/ItemPlates.h"
#include "world/screens/EventTitle.h"

using namespace stage;
using Manner = EventLook::Manner;

namespace
{

// Lengths are in tiles.
constexpr float pixelsPerTile = 128, footPixels = 40; // of the events' own pictures, and below their foot
constexpr float itemSize = 0.8f;
constexpr float manHeight = 1.33f, largest = 2.1f; // of puppets
constexpr float floatOffset = 0.22f, floatValue = 0.1f;
constexpr float period = 1.6f; // seconds

// The height, from -1 to 1, for a share of the period from 0 to 1: up and back, then down and back, in two
// arcs of a parabola.
float Bob(float share)
{
    const float along = std::fmod(share, 0.5f) * 4 - 1;
    return (share < 0.5f ? 1.f : -1.f) * (1 - along * along);
}

// How much of its period has passed for an event at this place. It changes only as often as a standing
// puppet moves, so that most frames of a resting map are the same.
float Share(Vec2 place)
{
    constexpr double step = 1 / 15.;
    const double now = std::floor(Time::Now() / step) * step;
    const float own = std::abs(place.x * 0.37f + place.y * 0.61f);
    return std::fmod(static_cast<float>(std::fmod(now, double{period})) / period + own, 1.f);
}

PicturePtr GleamAt(float share)
{
    constexpr int frames = 6;
    return Pictures::Load("UIResource/奇遇/晶光" + std::to_string(1 + static_cast<int>(share * frames)));
}

} // namespace

void EventSpriteObject::OnMade()
{
    eventSprite = &Bind<Sprite>(Owner(), "图");
    shadow = &Bind<Sprite>(Owner(), "脚影");
    glow = &Bind<Sprite>(Owner(), "灯晕");
    aura = &Bind<Sprite>(Owner(), "魔气");
    glint = &Bind<Sprite>(Owner(), "星芒");
    rays = &Bind<Sprite>(Owner(), "宝光");
    gleam = &Bind<Sprite>(Owner(), "流光");
    taskFlag = &Bind<Sprite>(Owner(), "任务标");
    figure = &Bind<Figure>(Owner(), "皮影");
    titleText = &Bind<EventTitle>(Owner(), "名牌");
    banks = {&Bind<Sprite>(Owner(), "近雾"), &Bind<Sprite>(Owner(), "中雾"), &Bind<Sprite>(Owner(), "远雾")};
}

void EventSpriteObject::Show(const EventLook& shown)
{
    playing.Stop();
    look = shown;
    vanishes = false;
    outOfTheDark = 1;
    for (const auto& part : Owner().Children())
        part->SetActive(false);
    Fade(1);

    top = look.manner == Manner::Drifts ? ShowFog() : ShowPicture();
    if (!look.figure.empty())
        top = ShowFigure();
    titleText->SetText(look.title);
    titleText->Owner().SetActive(true);
    taskFlag->Owner().SetActive(look.taskFlag);
    ShiftTitle({});
    Pose();
}

void EventSpriteObject::Retitle(const std::string& title)
{
    if (std::exchange(look.title, title) != title)
        titleText->SetText(title);
}

Rect EventSpriteObject::Place() const
{
    return {Owner().position.x - 0.5f, Owner().position.y - 0.5f, 1, 0.5f + std::max(Hover() + top, 0.5f)};
}

Vec2 EventSpriteObject::Middle() const
{
    return Vec2(Owner().position) + Vec2{0, Hover() + top / 2};
}

float EventSpriteObject::Hover() const
{
    return look.manner == Manner::Floats ? floatOffset : 0;
}

Rect EventSpriteObject::TitlePlace() const
{
    const float width = titleText->Width();
    return {Owner().position.x - width / 2, Owner().position.y + top, width, EventTitle::height};
}

Rect EventSpriteObject::ShownTitle() const
{
    const Vec2 by = Vec2(titleText->Owner().position) - Vec2{0, top};
    const Rect own = TitlePlace();
    return {own.x + by.x, own.y + by.y, own.width, own.height};
}

void EventSpriteObject::ShiftTitle(Vec2 by)
{
    titleText->Owner().position.x = by.x;
    titleText->Owner().position.y = top + by.y;
    taskFlag->Owner().position.y = top + by.y + (look.title.empty() ? 0 : EventTitle::height) + 0.34f;
}

void EventSpriteObject::Hide(bool acts, bool inTheDark)
{
    constexpr float seconds = 0.3f;
    outOfTheDark = inTheDark ? 0 : std::min(outOfTheDark + Time::FrameSeconds() / seconds, 1.f);
    const float seen = acts ? 0 : outOfTheDark;
    if (seen != titleText->tint.a && !vanishes)
        Fade(seen);
}

float EventSpriteObject::ShowPicture()
{
    const ItemData* item = look.item == ItemIndex::Item_null ? nullptr : ItemConfig::GetItemData(look.item);
    if (!item && look.picture.empty())
        return 0;
    eventSprite->picture = Pictures::Load(item ? ItemPlates::ShapePathOf(*item) : look.picture);
    const auto pixels = static_cast<float>(std::max(eventSprite->picture->Height(), 1));
    const bool whirls = look.manner == Manner::Whirls;
    eventSprite->pixelsPerUnit = item ? pixels / itemSize : pixelsPerTile;
    eventSprite->pivot.y = whirls ? 0.5f : item ? 0.1f : footPixels / pixels;

    Object& picture = eventSprite->Owner();
    picture.position.y = picture.euler.z = 0;
    picture.scale = {1, 1};
    picture.SetActive(true);
    const bool gleams = look.manner == Manner::Gleams;
    gleam->Owner().SetActive(gleams);
    const bool isPrize = gleams || look.manner == Manner::Glints || look.manner == Manner::Floats;
    for (Sprite* part : {shadow, glow, glint})
        part->Owner().SetActive(isPrize);
    shadow->Owner().scale = look.manner == Manner::Floats ? Vec2{0.6f, 0.8f} : Vec2{1, 1};
    const Rect covered = eventSprite->Local();
    return covered.y + covered.height;
}

float EventSpriteObject::ShowFog()
{
    for (Sprite* bank : banks)
    {
        bank->picture = Pictures::Load(look.picture);
        bank->Owner().SetActive(true);
    }
    return 1;
}

float EventSpriteObject::ShowFigure()
{
    figure->Dress(look.figure);
    figure->Play("idle", true);
    const Rect bounds = figure->Bounds();
    const float size = std::min(manHeight, largest / std::max({bounds.width, bounds.height, 0.1f}));
    if (look.manner == Manner::Swoons)
        figure->Play("death");
    figure->Owner().scale = {look.face == Direction::Left ? -size : size, size};
    figure->Owner().SetActive(true);

    const float breadth = std::max(bounds.width * size, 0.8f), height = (bounds.y + bounds.height) * size;
    shadow->Owner().scale = {breadth * 1.1f, 1};
    shadow->Owner().SetActive(true);
    aura->Owner().scale = {breadth, height};
    aura->Owner().position.y = height * 0.55f;
    aura->Owner().SetActive(look.mutant);
    return height + 0.14f;
}

void EventSpriteObject::OnFrame()
{
    if (!IsPlaying())
        Pose();
}

void EventSpriteObject::Pose()
{
    const float share = Share(Owner().position), bob = Bob(share);
    Object& picture = eventSprite->Owner();
    if (look.manner == Manner::Floats)
        picture.position.y = floatOffset + floatValue * bob;
    else if (look.manner == Manner::Gleams)
        gleam->picture = GleamAt(share);
    else if (look.manner == Manner::Whirls)
        picture.euler.z = -120 * share; // it has three arms
    else if (look.manner == Manner::Throbs)
        Dim(0.9f + 0.1f * bob);
    else if (look.manner == Manner::Drifts)
        Part(0.2f + 0.04f * bob);
    const float twinkle = 1 + 0.35f * std::max(bob, 0.f);
    glint->Owner().scale = {twinkle, twinkle};
}

void EventSpriteObject::Dim(float light)
{
    const float alpha = eventSprite->tint.a;
    eventSprite->tint = look.tint * Color{light, light, light};
    eventSprite->tint.a = alpha;
}

void EventSpriteObject::Part(float apart)
{
    for (float way = 1; Sprite * bank : banks)
        bank->Owner().position.x = (way = -way) * apart;
}

void EventSpriteObject::Fade(float alpha)
{
    const Color faded{1, 1, 1, alpha};
    for (Sprite* part : {shadow, glow, aura, glint, rays, gleam, taskFlag, banks[0], banks[1], banks[2]})
        part->tint = faded;
    titleText->tint = faded;
    eventSprite->tint = look.tint * faded;
    figure->tint = look.tint * faded * (look.mutant ? EventLook::possessedTint : Color{});
}

void EventSpriteObject::PlayOpen(Action<> done)
{
    playing = Owner().Run(Opening(std::move(done)));
}

void EventSpriteObject::PlayVanish(Action<> done)
{
    playing.Stop();
    vanishes = true;
    playing =
        Owner().Run(look.manner == Manner::Drifts ? Lifting(std::move(done)) : Vanishing(std::move(done)));
}

Routine EventSpriteObject::Opening(Action<> done)
{
    constexpr float rattles = 0.25f, shines = 0.4f; // seconds
    Object& chest = eventSprite->Owner();
    for (float time = 0; time < rattles; time += Time::FrameSeconds())
    {
        chest.euler.z = 7 * std::sin(time / rattles * 4 * pi);
        co_await NextFrame();
    }
    chest.euler.z = 0;
    eventSprite->picture = Pictures::Load(look.picture + "开");
    rays->Owner().SetActive(true);
    for (float time = 0; time < shines; time += Time::FrameSeconds())
    {
        const float grown = std::min(time / shines * 2, 1.f);
        rays->Owner().scale = {grown, grown};
        co_await NextFrame();
    }
    Run(done);
}

Routine EventSpriteObject::Vanishing(Action<> done)
{
    const bool dies = !look.figure.empty(), isLight = look.manner == Manner::Throbs;
    if (dies && figure->HasTrack("hurt"))
        figure->Play("hurt");
    const float seconds =
        (dies || isLight ? 0.9f : 0.3f) / static_cast<float>(SystemConfig::BattleAccelerate());
    for (float time = 0; time < seconds; time += Time::FrameSeconds())
    {
        Fade(1 - time / seconds);
        co_await NextFrame();
    }
    Fade(0);
    Run(done);
}

// The banks of fog fade one after another, from the nearest, while they drift apart.
Routine EventSpriteObject::Lifting(Action<> done)
{
    constexpr float each = 0.6f, later = 0.25f, all = each + 2 * later; // seconds
    for (float time = 0; time < all;
         time += Time::FrameSeconds() * static_cast<float>(SystemConfig::BattleAccelerate()))
    {
        Part(0.2f + 0.5f * time / all);
        for (float begins = 0; Sprite * bank : banks)
            bank->tint.a = 1 - std::clamp((time - std::exchange(begins, begins + later)) / each, 0.f, 1.f);
        co_await NextFrame();
    }
    for (Sprite* bank : banks)
        bank->tint.a = 0;
    Run(done);
}

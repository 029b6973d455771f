#include "ui/TitlePicture.h"

#include "Box.h"
#include "Figure.h"
#include "Object.h"
#include "PictureBox.h"
#include "Random.h"
#include "Templates.h"
#include "Time.h"
#include "ui/LampShadow.h"

#include <array>
#include <cmath>

using namespace stage;

namespace
{

constexpr Vec2 lamp{-712, 10}, puppetSize{900, 900};
constexpr float ground = -400; // the middle of a puppet that stands on the bank
constexpr float heroPlace = -420, guestPlace = 260, outside = 2500;
constexpr float pace = 330; // units a second
constexpr float lightingSeconds = 1.6f;
constexpr std::array guests = {"萧凌云", "顾梦瑶", "凛月", "洛羽", "啸天", "夏菡柳", "封玲露", "付轻歌"};

// Neither regular nor wild.
float Flicker(float time)
{
    return std::sin(time * 2.3f) * 0.5f + std::sin(time * 5.1f + 1) * 0.3f + std::sin(time * 11.7f) * 0.2f;
}

} // namespace

void TitlePicture::OnMade()
{
    lampGlow = &Bind<PictureBox>(Owner(), "灯晕");
    darkness = &Bind<PictureBox>(Owner(), "夜色");
    mist = &BindObject(Owner(), "雾");
    shadows = &BindObject(Owner(), "影");
    puppets = &BindObject(Owner(), "戏台");
    signs = &BindObject(Owner(), "题字");
}

void TitlePicture::OnStart()
{
    Owner().Run(Visit());
}

void TitlePicture::OnFrame()
{
    time += Time::Frame();
    const float lit = std::min(time / lightingSeconds, 1.f);
    // Once it burns, it moves as the puppets breathe: fifteen times a second, so that the machine may rest.
    const float moment = lit < 1 ? time : std::floor(time * 15) / 15;
    lampGlow->tint.a = lit * (0.45f + 0.15f * Flicker(moment));
    darkness->tint.a = (1 - lit) * (1 - lit);
    darkness->Owner().SetActive(lit < 1);
    signs->Get<Box>().tint.a = std::clamp(time / lightingSeconds * 2 - 1, 0.f, 1.f);
    mist->position.x = 160 * std::sin(moment * 0.05f);
}

Figure& TitlePicture::Enter(const std::string& name, float from)
{
    Object& puppet = puppets->AddChild(name);
    puppet.Get<Box>().SetSize(puppetSize);
    puppet.position = {from, ground};
    Figure& figure = puppet.Add<Figure>(name);
    Object& shadow = shadows->AddChild(name);
    shadow.Add<LampShadow>(figure).lamp = lamp;
    return figure;
}

Routine TitlePicture::Walk(Handle<Figure> figure, float to)
{
    const float way = to - figure->Owner().position.x;
    figure->Owner().scale.x = way < 0 ? -1 : 1;
    figure->Play("walk", true);
    for (float walked = 0; walked < std::abs(way) && figure; walked += pace * Time::Frame())
    {
        figure->Owner().position.x = to - way * (1 - walked / std::abs(way));
        co_await NextFrame();
    }
    if (figure)
        figure->Play("idle", true);
}

// A few slow passes, as one practises among friends.
Routine TitlePicture::Cross(Handle<Figure> hero, Handle<Figure> guest)
{
    constexpr std::array tracks = {"attack", "skill1", "skill2", "attack"};
    for (int pass = 0; pass < 4; pass++)
    {
        co_await Seconds(Random::Float(3, 6));
        const Handle<Figure>& striker = pass % 2 == 0 ? hero : guest;
        striker->Play(tracks[static_cast<std::size_t>(Random::Int(tracks.size()))]);
        co_await Seconds(1.4f);
        striker->Play("idle", true);
    }
}

Routine TitlePicture::Visit()
{
    const Handle<Figure> hero(Enter("zud", heroPlace));
    for (int visit = Random::Int(guests.size());; visit++)
    {
        const char* name = guests[static_cast<std::size_t>(visit) % guests.size()];
        const Handle<Figure> guest(Enter(name, visit == 0 ? guestPlace : outside));
        co_await Walk(guest, guestPlace);
        guest->Owner().scale.x = -1;
        co_await Cross(hero, guest);
        co_await Seconds(4);
        co_await Walk(guest, outside);
        shadows->Child(name)->Destroy();
        guest->Owner().Destroy();
        co_await Seconds(3);
    }
}

#include "state/screens/TitlePicture.h"

#include "Box.h"
#include "Figure.h"
#include "Object.h"
#include "PictureBox.h"
#include "Random.h"
#include "Templates.h"
#include "Time.h"
#include "foundation/effects/PictureLife.h"
#include "foundation/effects/PuppetStage.h"
#include "state/screens/LampShadow.h"

#include <array>
#include <cmath>

using namespace stage;

namespace
{

constexpr Vec2 lamp{-712, 10};
constexpr float height = 900;
constexpr Vec2 heroPlace{-420, -850}, guestPlace{260, -850};
// Where the boat lies and where it is out of sight, and where its passenger stands in it.
constexpr float mooring = 1320, outside = 2500;
constexpr Vec2 aboard{-344, -895};
constexpr float pace = 330; // units a second
constexpr float lightingSeconds = 1.6f;
constexpr std::array guests = {"萧凌云", "顾梦瑶", "凛月", "洛羽", "啸天", "夏菡柳", "封玲露", "付轻歌"};

} // namespace

void TitlePicture::OnMade()
{
    darkness = &Bind<PictureBox>(Owner(), "夜色");
    life = &BindObject(Owner(), "生息");
    BringToLife(*life, "场景/标题");
    shadows = &BindObject(Owner(), "影");
    puppets = &Bind<PuppetStage>(Owner(), "戏台");
    boat = &BindObject(Owner(), "船");
    signs = &BindObject(Owner(), "题字");
}

void TitlePicture::OnStart()
{
    Owner().Run(Visit());
}

void TitlePicture::OnFrame()
{
    time += Time::FrameSeconds();
    const float lit = std::min(time / lightingSeconds, 1.f);
    life->Get<Box>().tint.a = lit;
    darkness->tint.a = (1 - lit) * (1 - lit);
    darkness->Owner().SetActive(lit < 1);
    signs->Get<Box>().tint.a = std::clamp(time / lightingSeconds * 2 - 1, 0.f, 1.f);
}

void TitlePicture::Enter(const std::string& name, Vec2 place)
{
    Figure& figure = puppets->Enter(name, place, height);
    shadows->AddChild(name).Add<LampShadow>(figure).lamp = lamp;
}

Routine TitlePicture::Walk(std::string name, Vec2 to)
{
    const float seconds = std::abs(to.x - puppets->Owner().Child(name)->position.x) / pace;
    puppets->Go(name, to, seconds);
    co_await Seconds(seconds);
}

Routine TitlePicture::Sail(std::string passenger, float to)
{
    Object& puppet = *puppets->Owner().Child(passenger);
    const float from = boat->position.x, seconds = std::abs(to - from) / pace;
    for (float passed = 0; passed < seconds; passed += Time::FrameSeconds())
    {
        boat->position.x = from + (to - from) * passed / seconds;
        puppet.position.x = boat->position.x + aboard.x;
        co_await NextFrame();
    }
}

// A few slow passes, as one practises among friends.
Routine TitlePicture::Practise(std::string guest)
{
    constexpr std::array tracks = {"attack", "skill1", "skill2", "attack"};
    for (int pass = 0; pass < 4; pass++)
    {
        co_await Seconds(Random::Float(4, 7));
        puppets->Act(pass % 2 == 0 ? "zud" : guest,
                     tracks[static_cast<std::size_t>(Random::Int(tracks.size()))]);
    }
    co_await Seconds(2);
    for (const std::string& who : {std::string("zud"), guest})
        puppets->Act(who, "sheathe");
}

Routine TitlePicture::Visit()
{
    Enter("zud", heroPlace);
    const std::size_t first = static_cast<std::size_t>(Random::Int(guests.size()));
    Enter(guests[first], guestPlace);
    for (std::size_t visit = first;; visit++)
    {
        const std::string guest = guests[visit % guests.size()];
        if (visit != first)
        {
            Enter(guest, aboard + Vec2{outside, 0});
            co_await Sail(guest, mooring);
            co_await Walk(guest, guestPlace);
        }
        co_await Practise(guest);
        co_await Seconds(2);
        co_await Walk(guest, aboard + Vec2{mooring, 0});
        co_await Sail(guest, outside);
        shadows->Child(guest)->Destroy();
        puppets->Owner().Child(guest)->Destroy();
        co_await Seconds(3);
    }
}

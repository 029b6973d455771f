#include "battle/screens/BloodStrip.h"

#include "Box.h"
#include "PictureBox.h"
#include "Time.h"
#include "battle/BattleCrtl.h"
#include "battle/screens/BattleCamera.h"
#include "battle/screens/BattlerFigure.h"
#include "battle/screens/StateListView.h"
#include "foundation/CommonTools.h"
#include "foundation/views/Hover.h"
#include "model/GameEnemy.h"

using namespace stage;

namespace
{

constexpr Color actorSliderColor = Color::Hex(0x58c07a), enemySliderColor = Color::Hex(0xe8452c);
constexpr Color actorBadgeColor = Color::Hex(0x1f7a6c), enemyBadgeColor = Color::Hex(0xa82e24);
// Lengths of the bar a second.
constexpr float speed = 2, traceSpeed = 0.6f;
constexpr float glideSpeed = 600;  // units of the canvas
constexpr float leastLife = 0.04f; // of whoever still stands

std::size_t GradeOf(const GameBattler& battler)
{
    const auto* enemy = dynamic_cast<const GameEnemy*>(&battler);
    return static_cast<std::size_t>(enemy ? enemy->enemyData().grade : EnemyGrade::Minion);
}

std::string BadgeOf(const GameBattler& battler)
{
    static constexpr std::array grades{"普通/", "精英/", "BOSS/"};
    static constexpr std::array roles{"战士", "刺客", "肉盾", "射手", "法师"};
    return std::string("UIResource/UI素材/角色定位/") + grades.at(GradeOf(battler)) +
           roles.at(static_cast<std::size_t>(battler.role()));
}

// A boss with men of his own, and stronger than any other.
bool Leads(const GameBattler& battler, const BattleCrtl& battle)
{
    const auto isBoss = [](const GameEnemy& enemy)
    {
        return enemy.enemyData().grade == EnemyGrade::BOSS;
    };
    const auto* enemy = dynamic_cast<const GameEnemy*>(&battler);
    const auto rivals = [&](const auto& other)
    {
        return other.get() != enemy && isBoss(*other) && other->GetMaxHp() >= enemy->GetMaxHp();
    };
    return enemy && isBoss(*enemy) && battle.enemyList.size() > 1 &&
           std::ranges::none_of(battle.enemyList, rivals);
}

void Approach(float& value, float goal, float step)
{
    value = std::clamp(goal, value - step, value + step);
}

} // namespace

BloodStrip::BloodStrip(GameBattler& battler_, const BattleCrtl& battle_, const BattleCamera& camera_)
    : battler(battler_), battle(battle_), camera(camera_)
{
}

void BloodStrip::OnMade()
{
    fill = &Bind<PictureBox>(Owner(), "血量");
    trace = &Bind<PictureBox>(Owner(), "余痕");
    selectedMark = &BindObject(Owner(), "令标");
    targetMark = &BindObject(Owner(), "靶标");
    fill->tint = battler->IsActor() ? actorSliderColor : enemySliderColor;
    // What the badge leaves free, by grade.
    static constexpr std::array lengths{149.f, 137.f, 129.f};
    for (const PictureBox* bar : {fill, trace})
        bar->Owner().Get<Box>().SetLength(Axis::Across, lengths.at(GradeOf(*battler)));
    Bind<PictureBox>(Owner(), "阵营").tint = battler->IsActor() ? actorBadgeColor : enemyBadgeColor;
    Bind<PictureBox>(Owner(), "定位").Show(BadgeOf(*battler));
    leads = Leads(*battler, battle);
    for (const char* mark : {"帅旗", "帅框"})
        BindObject(Owner(), mark).SetActive(leads);
    listening = battler->attributeChangeActions.Add(*this, [this] { changed = true; });
    Reload();
    fill->amount = trace->amount = hpRate;
    Owner().scale = {}; // unseen until OnLateFrame puts it over its unit
}

void BloodStrip::Reload()
{
    hpRate = battler->IsAlive() ? std::max(battler->GetHpRate(), leastLife) : 0;
    seals = Bind<StateListView>(Owner(), "状态").ShowPassingStates(*battler);
}

// These marks stay in sight when a crowd hides the ring and the coloured cells on the ground.
void BloodStrip::ShowMarks()
{
    const bool aimedAt =
        battle.selectSkill && std::ranges::count(battle.targetSquareList, battler->currentPos) > 0 &&
        !battle.GetSkillTargetList(*battle.selectBattler, *battle.selectSkill, {battler->currentPos}).empty();
    targetMark->SetActive(aimedAt);
    // While a skill is aimed, the seals show no tooltips, which would hide the targets.
    for (const auto& seal : BindObject(Owner(), "状态").Children())
        seal->Get<Hover>().wantsOnlyTheWheel = battle.selectSkill != nullptr;
    selectedMark->SetActive(!aimedAt && battle.selectBattler == battler.Get() &&
                            battler->actionState != ActionState::InAction);
}

std::array<Rect, 3> BloodStrip::Covered(Vec2 place) const
{
    constexpr float seal = 68;
    std::array parts{Rect{-127, -29, 215, 58}, Rect{-50, 11, seal * static_cast<float>(seals), 60},
                     Rect{-105, 13, leads ? 54.f : 0, 90}};
    const float size = Owner().scale.x;
    for (Rect& part : parts)
        part = {place.x + part.x * size, place.y + part.y * size, part.width * size, part.height * size};
    return parts;
}

float BloodStrip::SunkAt(Vec2 place) const
{
    constexpr float reach = 1.5f; // how far a strip can reach, in cells
    const std::array parts = Covered(place);
    const Vec3 feet = battler->animator->GetPosition();
    float wanted = 0;
    BattleField::EachAlive(*battler, TargetType::Both,
                           [&](const GameBattler& other)
                           {
                               const Vec3 there = other.animator ? other.animator->GetPosition() : feet;
                               if (there.z <= feet.z || (Vec2(there) - Vec2(feet)).Length() > reach)
                                   return;
                               const Rect face = BattlerFigure::Of(other).FaceOnCanvas();
                               for (const Rect& part : parts)
                                   if (!part.Overlap(face).Empty())
                                       wanted = std::max(wanted, part.y + part.height - face.y);
                           });
    if (wanted == 0)
        return 0;
    const Rect own = BattlerFigure::Of(*battler).FaceOnCanvas();
    const float hair = parts[0].y + parts[0].height / 2 - own.y - own.height;
    return std::clamp(wanted, 0.f, std::max(hair, 0.f));
}

Vec2 BloodStrip::ClearOfOthers(Vec2 place) const
{
    const float depth = battler->animator->GetPosition().z;
    std::vector<Rect> taken;
    for (const auto& child : Owner().Parent()->Children())
    {
        const auto* other = child->Find<BloodStrip>();
        const GameBattler* unit = other ? other->battler.Get() : nullptr;
        if (unit && unit->animator && unit->animator->GetPosition().z < depth)
            std::ranges::copy(other->Covered(Vec2(child->position)), std::back_inserter(taken));
    }
    // How far up it must move to clear the first strip that it overlaps; 0 if there is none.
    const auto overlap = [&](Vec2 at)
    {
        for (const Rect& own : Covered(at))
            for (const Rect& one : taken)
                if (!own.Overlap(one).Empty())
                    return one.y + one.height - own.y + 1;
        return 0.f;
    };
    Vec2 best{0, std::numeric_limits<float>::max()};
    for (int aside = -3; aside <= 3; aside++)
    {
        Vec2 way{15.f * static_cast<float>(aside), 0};
        while (const float higher = overlap(place + way))
            way.y += higher;
        if (way.y + std::abs(way.x) < best.y + std::abs(best.x))
            best = way;
    }
    return best;
}

void BloodStrip::OnLateFrame()
{
    if (!battler || !battler->animator || !battler->animator->Showing())
        return Owner().Destroy();
    if (std::exchange(changed, false))
        Reload();
    ShowMarks();
    Approach(fill->amount, hpRate, Time::FrameSeconds() * speed);
    Approach(trace->amount, fill->amount, Time::FrameSeconds() * traceSpeed);

    const float size = std::max(camera.Nearness(), 0.75f);
    Owner().scale = {size, size};
    const Vec2 place =
        CommonTools::WorldToCanvasPosition(BattlerFigure::Of(*battler).Top()) + Vec2{18, 10} * size;
    const Vec2 sunk{0, -SunkAt(place)}, way = sunk + ClearOfOthers(place + sunk);
    if (!moved)
        moved = way;
    Approach(moved->x, way.x, Time::FrameSeconds() * glideSpeed);
    Approach(moved->y, way.y, Time::FrameSeconds() * glideSpeed);
    Owner().position = place + *moved;
}

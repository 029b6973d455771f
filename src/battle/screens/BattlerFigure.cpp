#include "battle/screens/BattlerFigure.h"

#include "Figure.h"
#include "Sprite.h"
#include "Templates.h"
#include "Time.h"
#include "TintingPainter.h"
#include "battle/BattleCrtl.h"
#include "battle/BattleField.h"
#include "battle/screens/BattleCamera.h"
#include "battle/screens/BattleHerald.h"
#include "config/names/StateIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/effects/Growing.h"
#include "foundation/effects/RVTimer.h"
#include "model/GameEnemy.h"
#include "world/events/EventLook.h"

using namespace stage;

namespace
{

// Nearer than the puppet, and still behind whoever stands a cell further to the front.
constexpr float justInFront = -0.0001f;
constexpr float pixelsPerCell = 352;

// Leaders are larger than their men. Rows lie half a cell apart, so in a crowd whoever is much higher than a
// man would hide those behind; among few a giant may tower.
float SizeOf(const GameBattler& battler, float height, std::size_t foes)
{
    const auto* enemy = dynamic_cast<const GameEnemy*>(&battler);
    const EnemyGrade grade = enemy ? enemy->enemyData().grade : EnemyGrade::Minion;
    const float size = std::array{0.9f, 1.02f, 1.18f}.at(static_cast<std::size_t>(grade));
    const float beyond = size * height - 1;
    const float kept = std::clamp(2.1f - 0.3f * static_cast<float>(foes), 0.1f, 1.f);
    return beyond > 0 ? (1 + beyond * kept) / height : size;
}

Sprite& AddSprite(Object& parent, const std::string& name)
{
    Sprite& sprite = parent.AddChild(name).Add<Sprite>("UIResource/战斗/" + name);
    sprite.pixelsPerUnit = pixelsPerCell;
    return sprite;
}

Routine Flare(Sprite* spark)
{
    constexpr float seconds = 0.2f;
    for (float share = 0; share < 1; share += Time::FrameSeconds() / seconds)
    {
        spark->Owner().scale = Vec2{1, 1} * (0.5f + 0.6f * share);
        spark->tint.a = 1 - share * share;
        co_await NextFrame();
    }
    spark->Owner().Destroy();
}

// At the feet, around the body or over the head, which a beast carries in front.
void Fit(Object& overlay, const StateObject& state, const Rect& body)
{
    Vec2 anchor{body.Centre().x, 0};
    if (state.animatorPos == 1)
    {
        anchor = body.Centre();
        overlay.scale = {std::max(body.height, body.width * 1.1f), std::max(body.height, 0.8f)};
    }
    else if (state.animatorPos != 0)
        anchor = {body.x + body.width * (body.width > body.height ? 0.8f : 0.5f), body.y + body.height};
    overlay.position = {anchor + Vec2{state.offsetX, state.offsetY}, justInFront};
}

} // namespace

// Draws a puppet a second time, in another colour and shifted by `aside`.
class BattlerFigure::Echo : public Drawn
{
public:
    Echo(Figure& figure_, Color light_, float aside_ = 0, std::string_view part_ = {})
        : light(light_), figure(figure_), aside(aside_), part(part_)
    {
    }

    void Draw(Painter& painter, const Affine& place) override
    {
        // Drawn limb by limb, which is cheaper: a shadow is so faint that nobody sees where limbs overlap.
        if (aside > 0)
        {
            const float right = std::abs(place.d) * aside;
            TintingPainter tinting(painter, light);
            return figure.Draw(tinting, Affine::Move({right, right / 3}) * place);
        }
        const Color own = std::exchange(figure.tint, figure.tint * light);
        figure.DrawPart(painter, place, part);
        figure.tint = own;
    }

    Color light;

private:
    Figure& figure;
    const float aside;
    const std::string_view part; // all of it if none is named
};

BattlerFigure::BattlerFigure(GameBattler& battler_, const BattleCrtl& battle_, BattleCamera& camera_,
                             Object& numbers_)
    : BattlerAnimator(battler_), battle(battle_), camera(camera_), numbers(numbers_)
{
}

BattlerFigure& BattlerFigure::Of(const GameBattler& shown)
{
    return static_cast<BattlerFigure&>(*shown.animator);
}

void BattlerFigure::OnMade()
{
    BattlerAnimator::OnMade();
    head = Dress().Head();
    Owner().scale = Vec2{1, 1} * SizeOf(*battler, figure->Bounds().height, battle.enemyList.size());
    // Its shadow on the screen behind it.
    Object& behind = SkeletonTransfrom().AddChild("影");
    behind.position.z = -justInFront;
    behind.Add<Echo>(*figure, Color::Hex(0x3a2412, 0.16f), 0.05f);
    trace = &SkeletonTransfrom().AddChild("残影");
    trace->Add<Echo>(*figure, Color{1, 1, 1, 0.55f});
    faceGlimpse = &SkeletonTransfrom().AddChild("透面").Add<Echo>(*figure, Color{1, 1, 1, 0}, 0.f, "head");
    AddBlot();
    if (const auto* enemy = dynamic_cast<const GameEnemy*>(battler.Get());
        enemy && enemy->enemyData().mutantFlag)
        AddMutantAura();
}

void BattlerFigure::AddMutantAura()
{
    // Up to the belt, and behind everybody, so that a crowd stays clear.
    constexpr float share = 0.45f;
    const Rect body = figure->Bounds();
    mutantAura = &SkeletonTransfrom().AddChild("魔气").Add<Sprite>("UIResource/地图事件/魔气");
    mutantAura->pixelsPerUnit = 170;
    mutantAura->Owner().scale = {std::max(body.width, 0.7f), body.height * share};
    mutantAura->Owner().position = {body.Centre().x, body.height * share / 2, 0.5f};
}

// Puts the face in front of the foremost unit that hides it.
void BattlerFigure::ShowFace()
{
    const Vec2 place = Face().Centre();
    const float depth = Owner().position.z;
    float nearest = depth;
    BattleField::EachAlive(*battler, TargetType::Both,
                           [&](const GameBattler& other)
                           {
                               const auto* before = static_cast<const BattlerFigure*>(other.animator.Get());
                               if (before && before->Owner().position.z < nearest &&
                                   before->PartAt(place) != Part::None)
                                   nearest = before->Owner().position.z;
                           });
    const bool isHidden = nearest < depth;
    const float change = 3 * Time::FrameSeconds();
    float& alpha = faceGlimpse->light.a;
    alpha = std::clamp(isHidden ? 1.f : 0.f, alpha - change, alpha + change);
    faceGlimpse->Owner().SetActive(alpha > 0);
    if (isHidden)
        faceGlimpse->Owner().position.z = nearest - depth + 3 * justInFront;
}

void BattlerFigure::ShineThrough()
{
    constexpr int columns = 5, rows = 8;
    const Rect body = figure->Bounds();
    std::vector<BattlerFigure*> before;
    int seen = 0, hidden = 0;
    for (int i = 0; i < columns * rows; i++)
    {
        const Vec2 share{(i % columns + 0.5f) / columns, (i / columns + 0.5f) / rows};
        const Vec2 point =
            SkeletonTransfrom().Place()({body.x + body.width * share.x, body.y + body.height * share.y});
        if (PartAt(point) == Part::None)
            continue;
        const std::size_t others = before.size();
        BattleField::EachAlive(*battler, TargetType::Both,
                               [&](const GameBattler& other)
                               {
                                   auto* figure = static_cast<BattlerFigure*>(other.animator.Get());
                                   if (figure && figure->Owner().position.z < Owner().position.z &&
                                       figure->PartAt(point) != Part::None)
                                       before.push_back(figure);
                               });
        (before.size() > others ? hidden : seen)++;
    }
    // It ends at a lower share than it begins, or swaying bodies would make it flicker.
    shinesThrough =
        static_cast<float>(hidden) > (shinesThrough ? 0.45f : 0.6f) * static_cast<float>(seen + hidden);
    if (shinesThrough)
        for (BattlerFigure* figure : before)
            figure->GiveWay();
}

void BattlerFigure::OnLateFrame()
{
    ShowTrace();
    TintFigure();
    if (battle.selectBattler == battler.Get() && faceGlimpse->Owner().Active())
        ShineThrough();
    else
        shinesThrough = false;
    ShowFace();
}

void BattlerFigure::ShowTrace()
{
    const bool mayBePutBack = battler->moved && battler->actionState == ActionState::WaitForCmd;
    trace->SetActive(mayBePutBack);
    if (mayBePutBack)
        trace->SetScenePosition(BattleField::GetPosWithTilemapLocation(battler->roundStartPos));
}

// BattlerAnimator sets the puppet's tint anew in every frame, so it can be multiplied here.
void BattlerFigure::TintFigure()
{
    constexpr float faint = 0.35f;
    const float change = 3 * Time::FrameSeconds();
    solid = std::clamp(std::exchange(givesWay, false) ? faint : 1, solid - change, solid + change);
    figure->tint.a *= solid;
    if (!mutantAura)
        return;
    mutantAura->tint.a = figure->tint.a;
    // A unit that has finished its action is dark enough already.
    if (battler->actionState != ActionState::Finish)
        figure->tint = figure->tint * EventLook::possessedTint;
}

void BattlerFigure::AddBlot()
{
    blot = &AddSprite(Owner(), "脚影").Owner();
    blot->scale = battler->templateData->shadowScale * 2;
    // On the ground, under everybody.
    blot->position.z = 0.6f;
}

Vec2 BattlerFigure::Top() const
{
    const Rect body = figure->Bounds();
    return Owner().Place()({0, body.y + body.height - head.height * 0.08f});
}

Rect BattlerFigure::Face() const
{
    const Affine place = SkeletonTransfrom().Place();
    const Vec2 chin = place({head.x + head.width * 0.2f, head.y}),
               brow = place({head.x + head.width * 0.8f, head.y + head.height * 0.6f});
    return {std::min(chin.x, brow.x), chin.y, std::abs(brow.x - chin.x), brow.y - chin.y};
}

Rect BattlerFigure::FaceOnCanvas() const
{
    const Rect face = Face();
    const Vec2 low = CommonTools::WorldToCanvasPosition({face.x, face.y}),
               high = CommonTools::WorldToCanvasPosition({face.x + face.width, face.y + face.height});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

BattlerFigure::Part BattlerFigure::PartAt(Vec2 point) const
{
    const Vec2 at = SkeletonTransfrom().Place().Inverse()(point);
    if (!Showing() || !figure->Covers(at))
        return Part::None;
    return head.Contains(at) ? Part::Head : Part::Body;
}

float BattlerFigure::Headroom() const
{
    // The name of the art hangs over its head, and must not hide the face: the leap ends above or below it.
    constexpr float belowName = 0.25f;
    const float face = std::max(Top().y - Face().y, 0.4f); // with a high hat or horns
    const float name = 0.25f / camera.Nearness();          // its height, without what may hide hair
    const float room = camera.Top() - Top().y;
    return (room > 2 * name + face ? room : std::clamp(room - name, 0.f, belowName)) / Owner().scale.y;
}

void BattlerFigure::ShowShadow(bool show)
{
    blot->SetActive(show);
}

void BattlerFigure::ShowHurt(Vec2 from)
{
    BattlerAnimator::ShowHurt(from);
    Sprite& spark = AddSprite(Owner(), "迸光");
    spark.Owner().position = {0, figure->Bounds().height * 0.6f, 2 * justInFront};
    spark.Owner().euler.z = static_cast<float>(Time::Frames() % 8) * 45;
    spark.Owner().Run(Flare(&spark));
}

void BattlerFigure::SetDead(Action<> done)
{
    // The field stays until the defeat has been read.
    if (battle.PartyHasFallen())
        done = [self = Handle(this), done = std::move(done)]
        {
            if (self)
                self->Owner().SetActive(false);
            RVTimer::StartDelay(BattleHerald::bannerSeconds, [done](RVTimerData&) { Run(done); });
        };
    BattlerAnimator::SetDead(std::move(done));
    ShowShadow(false);
    for (const auto& [state, overlay] : std::exchange(overlays, {}))
        overlay->Destroy();
}

// Numbers

void BattlerFigure::ShowDamage(int value, bool isCritical)
{
    ShowNumber(value, isCritical ? DamageFontType::Critical : DamageFontType::Damage);
    if (isCritical)
        camera.Shake();
}

void BattlerFigure::ShowNumber(int value, DamageFontType type)
{
    numbers.AddChild("DamageText").Add<DamageText>(Top() + Vec2{0, -0.12f}, value, type);
}

// States

void BattlerFigure::AddOverlay(const GameState& state)
{
    if (state.index == StateIndex::浴血 && figure->HasSkin("红斧"))
        figure->Wear({"红斧"});
    const std::string& look = state.stateObject->overlayObjectTemplate;
    if (look.empty() || overlays.contains(state.index))
        return;
    Object& overlay = SkeletonTransfrom().AddChild(look);
    Fit(overlay, *state.stateObject, figure->Bounds());
    GrowIn(Templates::Make("Prefab/Battle/状态/" + look, overlay), 0.6f);
    overlays[state.index] = &overlay;
}

void BattlerFigure::RemoveOverlay(const GameState& state)
{
    if (state.index == StateIndex::浴血)
        figure->Wear({});
    if (const auto found = overlays.extract(state.index))
        found.mapped()->Destroy();
}

#include "dungeon/screens/LotView.h"

#include "Painter.h"
#include "Sprite.h"
#include "Time.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/registries/ItemConfig.h"
#include "dungeon/screens/EmptyLotSign.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/telling/Script.h"
#include "state/PartyPlace.h"
#include "ui/pictures/ItemPlates.h"

using namespace stage;
using enum SecretPlaceLotType;

namespace
{

struct Emblem
{
    SecretPlaceLotType type;
    const char *picture, *title;
    bool seenFromAfar = false;
};

constexpr Emblem emblems[] = {
    {敌人, "敌人", "敌人"},
    {精英敌人, "精英", "精英"},
    {BOSS敌人, "BOSS", "BOSS"},
    {任务, "任务", "任务", true},
    {篝火, "火堆", "篝火"},
    {恢复, "泉水", "恢复", true},
    {增益, "buff", "增益", true},
    {装备盲盒, "装备宝箱", "装备盲盒"},
    {魂石盲盒, "魂石宝箱", "魂石盲盒"},
    {装备重铸, "重铸", "重铸装备"},
    {魂石重铸, "重铸魂石", "重铸魂石"},
    {黑市商人, "黑市商人", "黑市商人"},
    {材料, nullptr, "材料"}, // shows its item
    {随机奖励, "随机奖励", "奖励"},
    {随机事件, "区块图案", "随机"},
    {终点, "终点宝箱", "", true},
};

const Emblem* EmblemOf(SecretPlaceLotType type)
{
    const auto found = std::ranges::find(emblems, type, &Emblem::type);
    return found == std::end(emblems) ? nullptr : found;
}

PicturePtr Load(std::string_view picture)
{
    return Pictures::Load(LotView::PathOf(picture));
}

// The area of a picture whose middle lies `up` pixels above the lot's.
Rect AreaOf(const Picture& picture, float scale = 1, float up = 0)
{
    const Vec2 size = Vec2{static_cast<float>(picture.Width()), static_cast<float>(picture.Height())} * scale;
    return {-size.x / 2, up - size.y / 2, size.x, size.y};
}

// The rock's own hue, a little deeper, but equally dark in every dungeon, so that the lit lots stand out.
Color LeatherLike(Color rock)
{
    constexpr float dark = 0.6f, deeper = 1.25f;
    const float light = std::max(0.21f * rock.r + 0.72f * rock.g + 0.07f * rock.b, 0.01f);
    const auto dyed = [&](float part)
    {
        return dark * (1 + deeper * (part / light - 1));
    };
    return {dyed(rock.r), dyed(rock.g), dyed(rock.b)};
}

} // namespace

TextStyle LotView::TitleStyle(bool onPaper)
{
    return {.size = 24,
            .color = Color::Hex(onPaper ? 0x2a1d16 : 0xfff3d2),
            .bold = true,
            .outline = 2.5f,
            .outlineColor = Color::Hex(onPaper ? 0xf8dfa2 : 0x24140c),
            .wrap = false};
}

// The rocks of all lots lie deepest, their lights above those, and their panes on top.
void LotView::OnMade()
{
    const int variety = std::abs(lot.pos.x * 5 + lot.pos.y * 7);
    Object& below = Owner().AddChild("岩根");
    below.position = {0, -40 / pixelsPerUnit, 2};
    below.scale.y = 0.7f + 0.125f * static_cast<float>(variety % 3);
    auto& root = below.Add<Sprite>(PathOf("岩根"));
    root.pixelsPerUnit = pixelsPerUnit;
    root.pivot = {0.5f, 1};
    root.flipX = variety % 2 != 0;
    root.tint = rock;

    glow = &Owner().AddChild("灯晕");
    glow->position.z = 1;
    glow->Add<Sprite>(PathOf("灯光")).pixelsPerUnit = pixelsPerUnit / 2;
    RefreshLotSprite();
}

void LotView::OnLateFrame()
{
    constexpr float lightingSeconds = 0.25f;
    lit = std::min(lit + Time::FrameSeconds() / lightingSeconds, 1.f);
    RefreshLotSprite();
    glow->Get<Sprite>().tint.a = std::lerp(paneBefore.lamp, pane.lamp, lit);
}

void LotView::RefreshLotSprite()
{
    // The records are cleared as soon as the party leaves, a little before the scene ends.
    if (!lot.place.Info().HasLot(lot.pos))
        return;
    const Look now{lot.LotType(), lot.Data().exploreState, lot.HasOffer()};
    const Look before = std::exchange(look, now);
    if (before == now)
        return;
    // If there had been an event on the lot, its script would be running by now.
    if (before.type == 随机事件 && before.hasOffer && lot.Explored() && !Script::Running())
        ShowThatItWasEmpty();
    paneBefore = std::exchange(pane, PaneNow());
    lit = paneBefore.picture ? 0 : 1;
    glow->SetActive(pane.lamp > 0);
    ShowEmblem();
}

LotView::Pane LotView::PaneNow() const
{
    if (lot.Explored())
        return {Load("区块-已探索"), {}, 1};
    if (lot.Revealed())
        return {Load("区块-可往")};
    return {Load("区块"), LeatherLike(rock)};
}

void LotView::ShowThatItWasEmpty()
{
    Object& sign = Owner().AddChild("落空");
    sign.position.z = -3; // before the leader
    sign.Add<EmptyLotSign>();
    AudioPlayer::PlayBGS("扬尘");
}

void LotView::ShowEmblem()
{
    const Emblem* kind = EmblemOf(look.type);
    if (!lot.Revealed() && !(kind && kind->seenFromAfar))
    {
        pane.emblem = Load("区块问号");
        pane.emblemArea = AreaOf(*pane.emblem);
        return;
    }
    if (!kind || !look.hasOffer)
        return;

    pane.title.SetStyle(TitleStyle(lot.Explored()));
    pane.title.SetText(kind->title);
    if (!lot.Revealed())
        pane.aura = Load("幽光");
    if (kind->picture)
    {
        pane.emblem = Load(kind->picture);
        pane.emblemArea = *kind->title ? AreaOf(*pane.emblem, 0.86f, 17) : AreaOf(*pane.emblem, 0.95f);
    }
    else if (const ItemData* item = ItemConfig::GetItemData(static_cast<ItemIndex>(lot.Data().dataValue1)))
    {
        pane.emblem = Pictures::Load(ItemPlates::PathOf(*item));
        pane.emblemArea = {-33, -17, 66, 66};
    }
}

void LotView::Draw(Painter& painter, const Affine& place)
{
    if (!pane.picture)
        return;
    const Affine inPixels = place * Affine::Scale(1 / pixelsPerUnit, 1 / pixelsPerUnit);
    if (lit < 1)
        DrawPane(painter, inPixels, paneBefore, 1);
    DrawPane(painter, inPixels, pane, lit);
}

void LotView::DrawPane(Painter& painter, const Affine& inPixels, const Pane& drawn, float alpha) const
{
    const Color tint{1, 1, 1, alpha};
    painter.Draw(drawn.picture, inPixels, AreaOf(*drawn.picture), drawn.dye * tint);
    if (drawn.aura)
        painter.Draw(drawn.aura, inPixels, AreaOf(*drawn.aura, 1, 12), tint);
    if (drawn.emblem)
        painter.Draw(drawn.emblem, inPixels, drawn.emblemArea, tint);
    // The leader's feet would stand on the words. Those that were there before fade with their pane.
    const SecretPlaceData* visit = GameParty::SecretPlaceData();
    if (&drawn == &pane && visit && visit->currentLotPos == lot.pos)
        return;
    const Vec2 extent = drawn.title.Extent();
    drawn.title.Draw(painter, inPixels, {-extent.x / 2, extent.y / 2 - 36}, tint);
}

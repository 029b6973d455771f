#include "dungeon/screens/SecretPlaceManager.h"

#include "Button.h"
#include "Camera.h"
#include "Canvas.h"
#include "Figure.h"
#include "Grid.h"
#include "Label.h"
#include "PictureBox.h"
#include "Sprite.h"
#include "Time.h"
#include "config/GameConfig.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/ShortcutType.h"
#include "dungeon/Arrival.h"
#include "dungeon/screens/DragMoveObject.h"
#include "dungeon/screens/LotPointer.h"
#include "dungeon/screens/LotView.h"
#include "dungeon/screens/RewardProgressView.h"
#include "dungeon/screens/lots/BuffIconListView.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PictureLife.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/telling/Story.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "state/PartyTime.h"
#include "story/screens/PlaceStage.h"
#include "ui/items/GamePartyGoldText.h"
#include "world/events/Rift.h"

using namespace stage;

// A rift has the number of the event that leads into it.
static std::string TitleOf(SecretPlace place)
{
    return place.IsRift() ? Rift::Of(static_cast<GameEventType>(place.index)).name
                          : SecretPlace::GetName(place.index);
}

void SecretPlaceManager::OnMade()
{
    RunScene::OnMade();
    SecretPlaceData* visit = GameParty::SecretPlaceData();
    if (!visit)
        return;
    secretPlace = SecretPlace(visit->index);
    layout = SecretPlaceLayout::Of(*visit);
    if (!layout)
        return;
    layout->CreateLotDatas(secretPlace);
    MakeLots();
    MakePanels();

    const GridPos start = layout->StartOf(*visit);
    SecretPlaceLot{secretPlace, start}.PartyLotIndexUpdate();
    dragMoveObject->moveFollowObject(SecretPlaceLayout::CentreOf(start));
    SetCurrentPlace(start);
    actorSprite->position = {SecretPlaceLayout::CentreOf(start), actorSprite->position.z};
}

void SecretPlaceManager::MakeLots()
{
    world = &Templates::Make("Prefab/SecretPlace/副本场景", Owner());
    dragMoveObject = &BindObject(*world, "视野").Add<DragMoveObject>(layout->Bounds());
    auto& backdrop = BindObject(*world, "背景").Add<Sprite>("UIResource/副本背景/" + layout->backdrop);
    backdrop.pixelsPerUnit = 540 / dragMoveObject->View().halfHeight; // fills the view
    const Rect area = backdrop.Local();
    BringToLife(backdrop.Owner(), "副本背景/" + layout->backdrop, {area.x, area.y + area.height},
                1 / backdrop.pixelsPerUnit);
    Object& lots = BindObject(*world, "区块");
    for (const SecretPlaceLayout::Cell& cell : layout->cells)
    {
        Object& lot = lots.AddChild("lot");
        lot.position = SecretPlaceLayout::CentreOf(cell.pos);
        lot.Add<LotView>(SecretPlaceLot{secretPlace, cell.pos}, layout->rock);
    }
    mark = &BindObject(*world, "所指");
    actorSprite = &BindObject(*world, "队伍");
    characterSortAction = GameParty::characterSortCallback.Add(*this, [this] { ReloadActorSprite(); });
    ReloadActorSprite();
}

void SecretPlaceManager::MakePanels()
{
    canvas = &Templates::Make("Prefab/UI/副本界面/副本界面", Owner());
    pointer = &BindObject(*canvas, "地面")
                   .Add<LotPointer>(*layout, *dragMoveObject, [this](GridPos pos) { OnClickLot(pos); });
    Bind<Label>(*canvas, "地名").SetText(TitleOf(secretPlace));
    BindObject(*canvas, "地名").SetActive(!TitleOf(secretPlace).empty());
    BindObject(*canvas, "银两").Add<GamePartyGoldText>();
    BindObject(*canvas, "增益").Add<BuffIconListView>();
    wounds = {BindObject(*canvas, "伤势"), "Prefab/UI/副本界面/同伴伤势"};
    stage::OnClick(*canvas, "退出副本", [this] { LeavePlace(); });
    const std::string backdrop = "副本背景/" + layout->backdrop;
    Bind<PictureBox>(*canvas, "景").Show("UIResource/" + backdrop);
    BringToLife(BindObject(*canvas, "生息"), backdrop);
    auto& stories = BindObject(*canvas, "戏中人").Add<PlaceStage>(Bind<Box>(*canvas, "行装"));
    stories.ignoresRemarks = true;
    stories.veil = 0.35f;
    stories.lamp = 0.25f;

    rewardProcessView = &BindObject(*canvas, "奖励进度").Add<RewardProgressView>();
    ShowProgress(false);
}

void SecretPlaceManager::OnStart()
{
    if (!layout)
    {
        EventCallback::secretPlaceSenceCallback = nullptr;
        return GameParty::LeaveSecretPlace(secretPlace.index);
    }
    LoadingCanvas::LoadingEnd();
    AudioPlayer::PlayBGM(AudioPlayer::NextBGM(SecretPlace::themes));
    EventCallback::RunSlot(EventCallback::secretPlaceSenceCallback, *this);
    TellOnArrival(secretPlace).Start();
}

void SecretPlaceManager::OnLateFrame()
{
    RunScene::OnLateFrame();
    if (!layout || !GameParty::InSecretPlace())
        return;
    // If the player has declined the lot, the figure goes back to where the party stands.
    if (const GridPos stands = GameParty::SecretPlaceData()->currentLotPos; !IsBusy() && stands != currentLot)
        SetCurrentPlace(stands);
    WalkOn();
    secretPlace.Info().progressSeen = secretPlace.Info().rewardsProcess;
    ShowProgress(true);
    ShowStamina();
    ShowWounds();
    FitBuffs();
    MarkPointedLot();
    // They would peep out from under the dialogue box.
    for (const char* name : {"退出副本", "盘缠"})
        BindObject(*canvas, name).SetActive(!DialogManager::WordsShow());
}

bool SecretPlaceManager::IsBusy() const
{
    return RunScene::IsBusy() || !layout || !GameParty::InSecretPlace() || TempSceneCanvas::isActive() ||
           DialogManager::GetInstanceActive();
}

void SecretPlaceManager::OnFreeInput()
{
    if (ShortcutKeyManager::CheckKeysDown(ShortcutType::Escape))
        LeavePlace();
    else
        pointer->HearKeys(currentLot);
}

void SecretPlaceManager::LeavePlace()
{
    if (IsBusy())
        return;
    if (secretPlace.IsRift())
        return AlertViewManager::ShowAlertView(
            "提示",
            TitleOf(secretPlace) + "中无法退出，进入副本前已自动存档，若无法通关，" +
                GameConfig::GetConspicuousText("请读取进入副本之前的存档") + "！",
            "确定", {});
    const auto leave = [index = secretPlace.index]
    {
        if (GameParty::InSecretPlace())
            GameParty::LeaveSecretPlace(index);
    };
    // The first card is free; only further ones are a loss worth a warning.
    const int cards = secretPlace.CardsEarned();
    const std::string loss = "\n攒下的" + std::to_string(cards) + "份奖励便白攒了，走到尽头才能领。";
    AlertViewManager::ShowAlertView(
        "提示", "确定退出副本吗？\n一出去，走过的路、取过的增益都不作数。" + (cards > 1 ? loss : ""), "确定",
        leave, "取消");
}

void SecretPlaceManager::OnClickLot(GridPos pos)
{
    if (IsBusy())
        return;
    const SecretPlaceLot lot{secretPlace, pos};
    if (!lot.Revealed())
        return ToastManager::ShowToast("无法直接移动到该位置！");
    SetCurrentPlace(pos);
    lot.MoveToLot();
}

void SecretPlaceManager::SetCurrentPlace(GridPos pos)
{
    const Vec2 centre = SecretPlaceLayout::CentreOf(pos);
    if (centre.x != actorSprite->position.x)
        actorSprite->scale.x = centre.x > actorSprite->position.x ? 1 : -1;
    currentLot = pos;
    dragMoveObject->BringIntoView(centre);
}

// The figure walks only to a neighbouring lot. It is moved to any other at once and fades in there, since
// there may be no lots in between.
void SecretPlaceManager::WalkOn()
{
    constexpr float pace = 7, stride = 1.7f, farthest = 2.1f, fadeSeconds = 0.2f;
    const Vec2 centre = SecretPlaceLayout::CentreOf(currentLot), left = centre - Vec2(actorSprite->position);
    const float way = left.Length(), step = pace * Time::FrameSeconds();
    const bool walks = way > step && way < farthest;
    actorSprite->position = {centre - left * (walks ? 1 - step / way : 0), actorSprite->position.z};
    Figure& figure = Bind<Figure>(*actorSprite, "人");
    figure.tint.a = way < farthest ? std::min(figure.tint.a + Time::FrameSeconds() / fadeSeconds, 1.f) : 0;
    figure.speed = walks ? stride : 1;
    if (const char* track = walks ? "walk" : "idle"; figure.Track() != track)
        figure.Play(track, true);
}

void SecretPlaceManager::ReloadActorSprite()
{
    const auto& party = GameParty::GameCharacters();
    const CharacterIndex leader = party.empty() ? CharacterIndex::zud : party.front()->index;
    Bind<Figure>(*actorSprite, "人").Dress(LookOf(leader));
}

void SecretPlaceManager::ShowProgress(bool animation)
{
    rewardProcessView->ShowTargetProcess(static_cast<float>(secretPlace.Info().progressSeen) / 100,
                                         animation);
}

void SecretPlaceManager::ShowStamina()
{
    const int stamina = GameParty::GetStamina(), most = GameParty::GetMaxStamina();
    Bind<Label>(*canvas, "体力").SetText("体力：" + std::to_string(stamina) + "/" + std::to_string(most));
    Bind<PictureBox>(*canvas, "体力条").amount =
        std::clamp(static_cast<float>(stamina) / static_cast<float>(most), 0.f, 1.f);
}

// Wounds last from one battle to the next here.
void SecretPlaceManager::ShowWounds()
{
    wounds.Show(GameParty::GetEmbattleActorList(),
                [](WoundsCell& cell, const GameActor* fighter) { cell.ShowFighter(*fighter); });
}

// Keeps the buffs clear of the lots below and the fighters beside them, in the number of rows that leaves
// the buffs largest.
void SecretPlaceManager::FitBuffs()
{
    Object& buffs = BindObject(*canvas, "增益");
    Grid& seals = buffs.Get<Grid>();
    const Box& fighters = BindObject(*canvas, "伤势").Get<Box>();
    constexpr float gap = 30;
    const Vec2 corner = buffs.ScenePosition();
    const float room = fighters.SceneCentre().x - fighters.Size().x / 2 - gap - corner.x;
    const float height = corner.y - dragMoveObject->TopOfLots();
    const int count = static_cast<int>(buffs.Children().size());
    float largest = 0;
    for (int rows = 1; rows <= 3; rows++)
    {
        const int columns = std::max((count + rows - 1) / rows, 1);
        const float across = static_cast<float>(columns) * (seals.cell.x + seals.spacing.x) - seals.spacing.x;
        const float upright = static_cast<float>(rows) * (seals.cell.y + seals.spacing.y) - seals.spacing.y;
        const float size = std::min({1.f, room / across, height / upright});
        if (size <= largest)
            continue;
        largest = size;
        seals.columns = columns;
    }
    buffs.scale = {largest, largest};
}

static bool HasTaskUndone(const SecretPlace& place)
{
    return std::ranges::any_of(place.Info().lotDatas,
                               [&](const auto& entry)
                               {
                                   const SecretPlaceLot lot{place, entry.first};
                                   return lot.LotType() == SecretPlaceLotType::任务 && !lot.Explored();
                               });
}

// Tells what going there would cost or bring; "" if there is nothing to tell.
static std::string HintFor(const SecretPlaceLot& lot)
{
    using enum SecretPlaceLotType;
    if (!lot.Revealed() || lot.Explored())
        return "";
    if (const auto foes = lot.FoesGrade())
        return "获胜：奖励进度 +" + std::to_string(SecretPlace::ProgressFor(*foes)) + "%";
    if (lot.LotType() == 终点)
        return HasTaskUndone(lot.place)
                   ? GameConfig::GetConspicuousText("任务尚未完成！") + "翻牌领奖后便离开副本"
                   : "翻牌领奖，离开副本";
    return lot.LotType() == 任务 || SystemConfig::StaminaNotCost() ? "" : "体力 -1";
}

void SecretPlaceManager::MarkPointedLot()
{
    const auto pos = IsBusy() ? std::nullopt : pointer->Pointed();
    const std::string hint = pos ? HintFor({secretPlace, *pos}) : "";
    Object& note = BindObject(*canvas, "前路");
    mark->SetActive(pos.has_value());
    note.SetActive(!hint.empty());
    if (!pos)
        return;
    const Vec2 centre = SecretPlaceLayout::CentreOf(*pos);
    mark->position = {centre, mark->position.z};
    const bool plain = pointer->FollowsKeys() || SecretPlaceLot{secretPlace, *pos}.Revealed();
    mark->Get<Sprite>().tint.a = plain ? 1 : 0.3f;
    if (note.Get<Label>().Text() != hint)
        note.Get<Label>().SetText(hint);
    note.SetScenePosition(Canvas::FromWindow(dragMoveObject->View().ToWindow(centre + Vec2{0, 1.15f})));
}

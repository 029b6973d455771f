#include "world/screens/WorldMap.h"

#include "Box.h"
#include "Camera.h"
#include "Input.h"
#include "Pointer.h"
#include "Templates.h"
#include "config/SystemConfig.h"
#include "config/names/ShortcutType.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/views/LoadingCanvas.h"
#include "state/saves/SaveManager.h"
#include "state/screens/LoadGameCanvas.h"
#include "story/screens/PlaceStage.h"
#include "ui/menus/SystemCanvas.h"
#include "world/Land.h"
#include "world/MaskTilemap.h"
#include "world/events/Nearby.h"
#include "world/screens/ActorController.h"
#include "world/screens/EventLayer.h"
#include "world/screens/Joystick.h"
#include "world/screens/LandNight.h"
#include "world/screens/LandView.h"
#include "world/screens/PartyBuffListView.h"
#include "world/screens/Roadside.h"
#include "world/screens/RouteLine.h"
#include "world/screens/TimeGoldView.h"
#include "world/screens/TrackArrowManager.h"

using namespace stage;

namespace
{

// Lies under all other controls.
class MapTouchPanel : public PointerTarget
{
    bool OnPress(int button) override { return button == 0; }
    void OnClick(int) override
    {
        ActorController::Current()->OnClickMap(Input::Pointer());
        Pointer::IgnoreUntilSeen(Owner()); // as the party walks, another tile comes there
    }
};

} // namespace

void WorldMap::OnMade()
{
    RunScene::OnMade();
    MakePanels();
    MakeLand();
}

void WorldMap::MakePanels()
{
    Object& canvas = Templates::Make("Prefab/UI/大地图/大地图", Owner());
    BindObject(canvas, "行程").Add<TimeGoldView>();
    BindObject(canvas, "增益").Add<PartyBuffListView>();
    stories = &BindObject(canvas, "戏中人").Add<PlaceStage>(Bind<Box>(canvas, "台上"));
    stories->silentFigure = Nearby::Figure;
    stories->veil = 0;
    roadside = &BindObject(canvas, "路旁").Add<Roadside>();
    stories->darken = [this](float dusk)
    {
        roadside->Show(dusk);
        const bool isPlayed = stories->IsOpen();
        controller->ShowParty(!isPlayed);
        arrows->SetActive(!isPlayed);
        eventLayer->ShowOrHide(isPlayed ? PuppetStage::ofPlace.Get() : nullptr);
    };

    mapTouchPanel = &Bind<MapTouchPanel>(canvas, "地面").Owner();
    joystick = &BindObject(canvas, "摇杆");
    enableJoystickAction = SystemConfig::enableJoystickActions.Add(*this, [this] { ResetMoveModel(); });
    ResetMoveModel();
}

void WorldMap::MakeLand()
{
    Owner().AddChild("LandView").Add<LandView>();
    eventLayer = &Owner().AddChild("EventLayer").Add<EventLayer>();
    auto& fog = Owner().AddChild("MaskTilemap").Add<MaskTilemap>();
    fog.exloreRadius = LandView::exploreRadius;
    auto& route = Owner().AddChild("RouteLine").Add<RouteLine>();
    route.Owner().position.z = 0.4f; // on the ground, under all that stands there

    controller =
        &Owner().AddChild("ActorController").Add<ActorController>(fog, route, joystick->Get<Joystick>());
    arrows = &controller->Owner().AddChild("TrackArrowManager");
    arrows->Add<TrackArrowManager>();
    fog.UpdateMask(false);
    Object& night = Owner().AddChild("夜");
    night.position.z = 0.5f; // over the ground, but under all that stands there, which is lit from behind
    night.Add<LandNight>(controller->Owner());

    auto& camera = Owner().AddChild("Camera").Add<Camera>();
    camera.halfHeight = LandView::cameraSize;
    camera.bounds = Land::Get().Bounds();
    camera.follow = controller->Owner();
}

void WorldMap::ResetMoveModel()
{
    joystick->SetActive(SystemConfig::EnableJoystick());
    mapTouchPanel->SetActive(!SystemConfig::EnableJoystick());
}

void WorldMap::OnStart()
{
    eventLayer->StartLoadEvent();
    LoadingCanvas::LoadingEnd();
    PlayBGM();
    TellWhenFree(ActorController::CheckStartGlobalEvent);
    EventCallback::RunSlot(EventCallback::worldSenceCallback);
}

void WorldMap::PlayBGM()
{
    AudioPlayer::PlayBGM(AudioPlayer::NextBGM("地图音乐"), 2.f);
}

void WorldMap::OnFrame()
{
    roadside->ReadAhead();
    // A script goes on a frame after the party has arrived, and may then lead it further.
    const bool moves = controller->isMoving();
    stories->givesWay = std::exchange(moved, moves) || moves || eventLayer->IsPlaying();
    RunScene::OnFrame();
}

bool WorldMap::IsBusy() const
{
    return !controller || controller->isBusy();
}

// Saves by the clock only between two walks, where nobody notices. Escape opens the system menu here, but
// not with the second half of a double press, which was meant for what has just closed.
void WorldMap::OnFreeInput()
{
    if (ActorController::CheckUpdatePause())
        return;
    if (ShortcutKeyManager::CheckKeysDown(ShortcutType::Escape) && Pointer::HasSeen())
        SystemCanvas::ShowSystemView();
    else if (!controller->isMoving() && !LoadGameCanvas::LoadGameCanvasShow())
        SaveManager::CheckAutoSave();
}

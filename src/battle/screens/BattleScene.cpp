#include "battle/screens/BattleScene.h"

#include "battle/BattleManager.h"
#include "battle/screens/BattleCamera.h"
#include "battle/screens/BattleGround.h"
#include "battle/screens/BattleHerald.h"
#include "battle/screens/BattleSettlementView.h"
#include "battle/screens/BattleSquares.h"
#include "battle/screens/BattleUIEventCrtl.h"
#include "battle/screens/BattlerFigure.h"
#include "battle/screens/BloodStrip.h"
#include "battle/screens/EmbattleManager.h"
#include "battle/screens/FieldPointer.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/views/LoadingCanvas.h"

using namespace stage;

void BattleScene::OnMade()
{
    camera = &Owner().AddChild("Camera").Add<BattleCamera>(*BattleManager::battleGrid);
    canvas = &Templates::Make("Prefab/UI/战斗界面/战斗界面", Owner());
    Owner().AddChild("Ground").Add<BattleGround>(*BattleManager::battleGrid);
    AddRules();
    battle->BattlePrepare();
    AddControls();
}

void BattleScene::OnStart()
{
    AudioPlayer::PlayBGM("战斗音乐/热血战斗", 0.8f, 0.f);
    LoadingCanvas::LoadingEnd();
    canvas->Find<BattleUIEventCrtl>()->StartPrepare();
}

void BattleScene::AddRules()
{
    // The rules are added before the figures, so that they are also destroyed first.
    Object& rules = Owner().AddChild("Rules");
    const auto makeFigure = [this,
                             &figures = Owner().AddChild("Figures")](GameBattler& unit) -> BattlerAnimator&
    {
        return figures.AddChild(unit.Name())
            .Add<BattlerFigure>(unit, *battle, *camera, BindObject(*canvas, "数字层"));
    };
    battle = &rules.Add<BattleCrtl>(BattleShow{makeFigure, BattleSettlementView::ShowSettlementView});
    listening = {
        battle->started.Add(*this, [this] { ShowFighters(); }),
        battle->cameraFollows.Add(*this, [this](GameBattler* unit)
                                  { camera->CameraFollow(unit ? &unit->animator->Owner() : nullptr); })};
}

void BattleScene::AddControls()
{
    auto& squares = Owner().AddChild("Squares").Add<BattleSquares>(*battle);
    auto& formation = BindObject(*canvas, "布阵").Add<EmbattleManager>(*battle, *camera);
    BindObject(*canvas, "战场").Add<FieldPointer>(*battle, *camera, squares, formation);
    canvas->Add<BattleHerald>(*battle);
    canvas->Add<BattleUIEventCrtl>(*battle, formation);
}

void BattleScene::ShowFighters()
{
    Object& layer = BindObject(*canvas, "血条层");
    std::vector<Vec2> places;
    for (GameBattler* unit : battle->aliveBattlerList())
    {
        Templates::Make("Prefab/Battle/BloodStrip", layer).Add<BloodStrip>(*unit, *battle, *camera);
        places.push_back(BattleField::GetPosWithTilemapLocation(unit->currentPos));
    }
    camera->CloseIn(places);
}

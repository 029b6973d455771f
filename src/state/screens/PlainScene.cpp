#include "state/screens/PlainScene.h"

#include "Button.h"
#include "Label.h"
#include "Scenes.h"
#include "Templates.h"
#include "foundation/views/LoadingCanvas.h"
#include "state/GameParty.h"

using namespace stage;

static void GoHome()
{
    GameParty::SetSecretPlaceData(nullptr);
    GameParty::CityIndex() = CityIndex::灵汐派;
    GameParty::RegionIndex() = GameParty::SubRegionIndex() = 0;
    GameParty::GotoCurrentScence();
}

void PlainScene::OnMade()
{
    RunScene::OnMade();
    Object& canvas = Templates::Make("Prefab/UI/白纸", Owner());
    Bind<Label>(canvas, "说明").SetText("戏台搭好了，这一出还没有排。");
    stage::OnClick(canvas, "返回", GoHome);
    Enter(BindObject(canvas, "戏台"), {-760, -280}, {-60, -370}, 300);
}

void PlainScene::OnStart()
{
    LoadingCanvas::LoadingEnd();
}

#include "battle/screens/ShadowBattle.h"

#include "Input.h"
#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "battle/BattleManager.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/views/LoadingCanvas.h"
#include "model/GameEnemy.h"
#include "state/GameParty.h"
#include "story/screens/CityBackgroundView.h"

using namespace stage;

namespace
{

constexpr std::size_t mostOfASide = 4;
constexpr float ground = -760, apart = 400, height = 640;

// The foremost stands next to the middle; one on the left has a negative side.
float PlaceOf(std::size_t rank, float side)
{
    return side * (320 + apart * static_cast<float>(rank));
}

} // namespace

void ShadowBattle::OnMade()
{
    Object& canvas = Templates::Make("Prefab/UI/城市/武戏", Owner());
    Bind<PictureBox>(canvas, "景").Show("UIResource/场景/" + CityBackgroundView::PictureHere());
    puppets = &BindObject(canvas, "戏台").Get<PuppetStage>();

    for (const GameActor* actor : GameParty::GetEmbattleActorList())
        if (actor && party.size() < mostOfASide)
            party.emplace_back(NameOf(actor->index));
    // Puppets are told apart by a number behind their names.
    for (const auto& enemy : BattleManager::TakeEnemies())
        if (enemies.size() < mostOfASide)
            enemies.push_back(std::string(NameOf(enemy->index)) + " " + std::to_string(enemies.size()));
}

void ShadowBattle::OnDestroyed()
{
    BattleManager::BattleLeft();
}

void ShadowBattle::OnStart()
{
    AudioPlayer::PlayBGM("战斗音乐/热血战斗");
    LoadingCanvas::LoadingEnd();
    Owner().Run(Play());
}

Routine ShadowBattle::Play()
{
    const auto enter = [this](const std::vector<std::string>& troop, float side)
    {
        for (std::size_t i = 0; i < troop.size(); i++)
        {
            puppets->Enter(troop[i], {PlaceOf(i, side) + side * 2000, ground}, height);
            puppets->Go(troop[i], {PlaceOf(i, side), ground}, 1.2f);
        }
    };
    enter(party, -1);
    enter(enemies, 1);
    co_await Seconds(1.4f);
    puppets->Spar(party.front(), enemies.front(), 5);
    co_await Seconds(4.6f);
    for (const std::string& enemy : enemies)
        puppets->Act(enemy, "death");
    BindObject(Owner(), "胜负").SetActive(true);
    co_await Seconds(0.5f);
    while (!Input::ActionDown("RVSubmit") && !Input::ActionDown("Cancel") && !Input::ButtonDown(0))
        co_await NextFrame();
    BattleManager::BattleCallback(EventTriggerResult::BattleVictory);
}

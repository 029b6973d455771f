#include "dungeon/screens/shooting/ShootGameManager.h"

#include "Camera.h"
#include "Figure.h"
#include "Random.h"
#include "Templates.h"
#include "Time.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/ShootRewards.h"
#include "dungeon/screens/shooting/ArrowPad.h"
#include "dungeon/screens/shooting/BagBurst.h"
#include "dungeon/screens/shooting/BlessBag.h"
#include "dungeon/screens/shooting/ShootGameCanvas.h"
#include "foundation/ExpandMethod.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PoolManager.h"
#include "foundation/effects/RVTimer.h"
#include "foundation/telling/Story.h"
#include "npc/GameCharacter.h"
#include "state/GameData.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/PartyScenes.h"

using namespace stage;

namespace
{

constexpr int minGradeCountList[] = {80, 40, 20, 1}, maxGradeCountList[] = {80, 40, 20, 2};
const std::vector<float> startPosList = {-0.5f, -1.5f, -2.5f};

CharacterIndex Leader()
{
    return GameParty::GameCharacters().front()->index;
}

Script Explain(Handle<ShootGameCanvas> canvas)
{
    using Story::Say;
    if (GameData::GetVariable(VariableIndex::小游戏提示) == 0)
    {
        Say(Leader(), "通过移动鼠标来控制射箭方向，点击鼠标左键，即可射出箭矢，箭矢射中福袋即可获得奖励，可同"
                      "时命中多个福袋哦！");
        Say(Leader(),
            "福袋移动速度越快，射中后奖励越高！另外，除了基础奖励外，每次射中均有几率获得额外奖励！");
        co_await Say(Leader(), "当前箭矢总共有" + std::to_string(ShootGameManager::arrrowCount) +
                                   "支，射完箭矢或者计时完成则游戏结束。");
        GameData::SetVariable(VariableIndex::小游戏提示, 1);
    }
    if (canvas)
        canvas->StartGame();
}

} // namespace

void ShootGameManager::OnMade()
{
    Owner().AddChild("Camera").Add<Camera>().halfHeight = 6;
    Object& range = Templates::Make("Prefab/射击小游戏/靶场", Owner());
    cords = &BindObject(range, "彩绳");
    Bind<Figure>(range, "射手").Dress(LookOf(Leader()));
    gameCanvas = &Templates::Make("Prefab/射击小游戏/界面", Owner()).Add<ShootGameCanvas>(*this);
    arrowPad = &BindObject(range, "弓").Add<ArrowPad>(*this);
}

void ShootGameManager::OnStart()
{
    AudioPlayer::PlayBGM("城镇音乐/赶集");
    GameInit();
    arrowPad->arrowCount = arrrowCount;
    gameCanvas->UpdateArrowCount(arrrowCount);
    gameCanvas->UpdateTime(currrentDruation);
    Explain(gameCanvas).Start();
}

void ShootGameManager::GameInit()
{
    if (const SecretPlaceData* visit = GameParty::SecretPlaceData())
        secretPlaceIndex = visit->index;
}

void ShootGameManager::GameStart()
{
    RVTimer::StartDelay(0.01f,
                        [this](RVTimerData&)
                        {
                            gameStart = true;
                            InitBlessGradeList();
                        });
}

void ShootGameManager::InitBlessGradeList()
{
    gradeList.assign(5, 0);
    for (int grade = 0; grade < std::ssize(maxGradeCountList); grade++)
        gradeList.insert(gradeList.end(), Random::Int(minGradeCountList[grade], maxGradeCountList[grade] + 1),
                         grade);
}

void ShootGameManager::OnFrame()
{
    if (!gameStart)
        return;
    interval -= Time::FrameSeconds();
    if (interval <= 0 && !gradeList.empty())
        SendBag();
    currrentDruation = std::max(0.f, currrentDruation - Time::FrameSeconds());
    gameCanvas->UpdateTime(currrentDruation);
    if (currrentDruation == 0)
        GameEnd();
}

void ShootGameManager::SendBag()
{
    Object* object = PoolManager::GetInstance().GetObjectFromPool("Prefab/射击小游戏/福袋");
    if (!object)
        return;
    const auto drawn = gradeList.begin() + static_cast<int>(ExpandMethod::RandomIndex(gradeList));
    const bool leftToRight = Random::Int(2) == 0;
    const float outside = Camera::Main()->Seen().width / 2 + 2;
    object->MoveTo(*cords, false);
    object->position = {leftToRight ? -outside : outside, ExpandMethod::RandomValue(startPosList)};
    object->Get<BlessBag>().Send(*this, *drawn, leftToRight);
    gradeList.erase(drawn);
    if (!gradeList.empty())
        interval = currrentDruation / static_cast<float>(gradeList.size());
}

void ShootGameManager::HitBlessBag(const BlessBag& bag)
{
    if (!gameStart)
        return;
    AudioPlayer::PlaySE("弓命中1", 2, 1, 0.0001f);
    BagBurst::Show(bag);
    const GameRewards hit = DrawBlessBagRewards(SecretPlace(secretPlaceIndex), bag.Grade());
    gameCanvas->ShowRewards(hit);
    rewards = rewards + hit;
}

bool ShootGameManager::TakeAsRead()
{
    const bool any = gameStart && rewards.IsNotEmpty();
    if (any)
        GameEnd();
    return any;
}

void ShootGameManager::GameEnd()
{
    if (!std::exchange(gameStart, false))
        return;
    const auto leave = [total = rewards](int)
    {
        GameParty::GainRewards(total);
        GameParty::GotoCurrentScence();
    };
    EventDisplayView::Show({.title = "恭喜获得！", .gameRewards = rewards, .comesByItself = true}, leave);
}

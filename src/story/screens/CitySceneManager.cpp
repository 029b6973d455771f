#include "story/screens/CitySceneManager.h"

#include "Box.h"
#include "Button.h"
#include "Templates.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ShopType.h"
#include "config/names/ShortcutType.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/SceneFade.h"
#include "npc/CharacterBehavior.h"
#include "npc/screens/SceneCharacterView.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "state/PartyTasks.h"
#include "state/StoryGains.h"
#include "story/CityPeople.h"
#include "story/Condition.h"
#include "story/Deeds.h"
#include "story/StoryScript.h"
#include "story/screens/CityBackgroundView.h"
#include "story/screens/PlaceStage.h"
#include "tasks/screens/RewardTaskCanvas.h"
#include "ui/shops/PrestigeShopManager.h"
#include "ui/shops/ShopManager.h"
#include "ui/workshop/EquipmentOptimizeCanvas.h"

using namespace stage;

namespace
{

// What a place does when the party comes, or wants to go further in.
struct Reaction
{
    CityIndex place{};
    Condition when;
    std::string says; // what the hero says, if there is no script
    StoryScript script;
};

std::vector<Reaction> ReadReactions(std::string_view table)
{
    return ReadTable<Reaction>(table, {{"place", &Reaction::place},
                                       {"when", &Reaction::when},
                                       {"says", &Reaction::says},
                                       {"script", &Reaction::script}});
}

// What keeps the party from going through a gate.
const std::vector<Reaction>& Gates()
{
    static const auto gates = ReadReactions("city_gates");
    return gates;
}

const std::vector<Reaction>& Arrivals()
{
    static const auto scripts = ReadReactions("city_scripts");
    return scripts;
}

const ReadAtStart atStart([] { Gates(), Arrivals(); });

std::pair<CityIndex, int> WhereThePartyIs()
{
    return {GameParty::CityIndex(), GameParty::RegionIndex()};
}

const Reaction* ReactionHere(const std::vector<Reaction>& reactions)
{
    const auto here =
        std::ranges::find_if(reactions, [](const Reaction& reaction)
                             { return reaction.place == GameParty::CityIndex() && reaction.when.Holds(); });
    return here == reactions.end() ? nullptr : &*here;
}

} // namespace

void CitySceneManager::OnMade()
{
    RunScene::OnMade();
    instance = *this;
    Object& canvas = Templates::Make("Prefab/UI/城市/城市场景", Owner());
    backgroundView = &canvas.Add<CityBackgroundView>();
    sceneCharacterView = &BindObject(canvas, "在场").Get<SceneCharacterView>();

    auto& stories = BindObject(canvas, "戏中人").Add<PlaceStage>(Bind<Box>(canvas, "台上"));
    stories.darken = [this, &stories](float dusk)
    {
        backgroundView->Darken(dusk);
        stories.veil = backgroundView->Dims() ? 0.35f : 0;
    };
    roadside = &Bind<PuppetStage>(canvas, "戏台");
    ShowLeader();

    stage::OnClick(canvas, "离开", LeaveCity);
    stage::OnClick(canvas, "主楼", GotoMainRegion);
    stage::OnClick(canvas, "要地", GotoMainRegion);
    for (const ShopType shop : {ShopType::杂货店, ShopType::药店, ShopType::酒楼, ShopType::声望阁})
        stage::OnClick(canvas, NameOf(shop), [shop] { ShowShopView(shop); });
    stage::OnClick(canvas, "锻造坊", [] { ShowEquipmentOptimize().Start(); });
    stage::OnClick(canvas, "悬赏榜", ShowRewardTaskView);
}

void CitySceneManager::OnStart()
{
    auto& explored = GameParty::ExploredCity();
    if (std::ranges::find(explored, GameParty::CityIndex()) == explored.end())
        explored.push_back(GameParty::CityIndex());
    PlayBGM();
    ReloadScene();
    TellWhenFree(
        [here = WhereThePartyIs()]
        {
            if (WhereThePartyIs() == here) // another story may have led the party on
                CheckCityEvent();
        });
    EventCallback::RunSlot(EventCallback::citySenceCallback);
}

// Brings the people up to date while no story is told, already in the frame in which one ends, so that the
// player doesn't see the old ones again.
void CitySceneManager::OnLateFrame()
{
    RunScene::OnLateFrame();
    if (IsBusy())
        return;
    ShowLeader();
    if (sceneCharacterView->People() != PeoplePresent())
        LoadSceneCharacters();
}

void CitySceneManager::ShowLeader()
{
    constexpr Vec2 outside{-2100, -830}, mark{-1500, -830};
    const auto& party = GameParty::GameCharacters();
    const std::string leader = party.empty() ? "" : std::string(NameOf(party.front()->index));
    if (leader.empty() || roadside->Has(leader))
        return;
    roadside->Clear();
    roadside->Enter(leader, outside, 640, LookOf(party.front()->index));
    roadside->Go(leader, mark, 1.5f);
}

void CitySceneManager::OnFreeInput()
{
    // The arrow keys begin at the people, not at the shops.
    if (Button* person = sceneCharacterView->Owner().FindBelow<Button>(); person && !KeyWalk::At(Owner()))
        KeyWalk::BeginAt(*person);
    if (!KeyWalk::Step(Owner()) && ShortcutKeyManager::CheckKeysDown(ShortcutType::Escape))
        LeaveCity();
}

void CitySceneManager::PlayBGM()
{
    if (GameParty::CityIndex() == CityIndex::灵汐派)
        AudioPlayer::PlayBGM("城镇音乐/山泉", 0.f);
    else
        AudioPlayer::PlayBGM("城镇音乐/端午", 1.5f);
}

void CitySceneManager::ReloadScene()
{
    ReloadBackgroundImage();
    LoadSceneCharacters();
}

void CitySceneManager::ReloadBackgroundImage()
{
    if (instance)
        instance->backgroundView->Reload();
}

void CitySceneManager::LoadSceneCharacters()
{
    if (!instance)
        return;
    instance->sceneCharacterView->isNight = instance->backgroundView->Dims();
    instance->sceneCharacterView->ShowCharacterList(PeoplePresent(),
                                                    [](GameCharacter& who)
                                                    {
                                                        const StoryGains::Subject them(
                                                            std::string(NameOf(who.index)));
                                                        who.behavior().ShowInteractiveView().Start();
                                                    });
}

void CitySceneManager::LeaveCity()
{
    const bool owesFarewell =
        GameParty::CityIndex() == CityIndex::灵汐派 && GameParty::GetAcceptTask(GameTaskIndex::找萧凌云谈话);
    if (GameParty::RegionIndex() > 0)
    {
        int& inside =
            GameParty::SubRegionIndex() > 0 ? GameParty::SubRegionIndex() : GameParty::RegionIndex();
        inside = 0;
        ReloadScene();
        SceneFade::Rise();
    }
    else if (owesFarewell)
        Story::Say(CharacterIndex::zud, "还是先跟大师兄打个招呼，再下山吧！");
    else
        GameParty::LeaveCity();
}

void CitySceneManager::GotoMainRegion()
{
    const Reaction* gate = ReactionHere(Gates());
    if (!gate)
        EnterMainRegion();
    else if (gate->script)
        gate->script.Start();
    else
        Story::Say(CharacterIndex::zud, gate->says);
}

void CitySceneManager::EnterMainRegion()
{
    GameParty::RegionIndex() = 1;
    ReloadScene();
    SceneFade::Rise();
    CheckCityEvent();
}

void CitySceneManager::GotoQuarter(int region)
{
    GameParty::RegionIndex() = region;
    ReloadScene();
}

void CitySceneManager::GotoSubRegion(int index)
{
    GameParty::SubRegionIndex() = index;
    ReloadScene();
}

void CitySceneManager::CheckCityEvent()
{
    if (instance)
        instance->TellWhenFree({}); // or else it would be told twice
    if (const Reaction* told = ReactionHere(Arrivals()))
        told->script.Start();
}

void Story::MoveTo(CityIndex place, int region)
{
    GameParty::CityIndex() = place;
    GameParty::RegionIndex() = region;
    GameParty::SubRegionIndex() = 0;
    if (PuppetStage::ofPlace) // whoever still stands there was met in the former place
        PuppetStage::ofPlace->Clear();
    CitySceneManager::ReloadScene();
}

void CitySceneManager::ShowShopView(ShopType shop)
{
    if (shop == ShopType::声望阁)
        PrestigeShopManager::ShowShopView(GameParty::CityIndex());
    else
        ShopManager::ShowShopView(GameParty::CityIndex(), shop);
}

void CitySceneManager::ShowRewardTaskView()
{
    RewardTaskCanvas::ShowRewardTaskList(GameParty::CityIndex());
}

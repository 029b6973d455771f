#include "Box.h"
#include "Canvas.h"
#include "Driver.h"
#include "Game.h"
#include "Input.h"
#include "Raster.h"
#include "Scenes.h"
#include "ScrollView.h"
#include "Stage.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SceneIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/ItemConfig.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyRecord.h"
#include "ui/characters/ActorInfoCanvas.h"
#include "ui/items/BackpackManager.h"
#include "ui/items/ItemInfoView.h"

#include <benchmark/benchmark.h>

using namespace stage;

namespace
{

// The party's screen with a bag of 6,000 pieces of all kinds, drawn without a graphics driver at 1280 × 720.
// Each figure is the time of one action together with the frame that shows its result.
class FullBag
{
public:
    FullBag()
    {
        Game::Start();
        Scenes::Describe(static_cast<int>(SceneIndex::TitleScene), {"Bare", [](Object&) {}});
        driver.WaitFor(Scenes::Settled);
        GameParty::partyData = std::make_shared<GamePartyData>();
        CharacterConfig::InitCharacters();
        ActorConfig::InitActors();
        GameParty::RecruitCharacter(CharacterIndex::zud, false);
        while (GameParty::ItemList().size() < 6000)
            for (const ItemIndex index : Members<ItemIndex>())
                if (index != ItemIndex::Item_null && GameParty::ItemList().size() < 6000)
                    GameParty::GainItem(index, 1);
        ActorInfoCanvas::LoadCharactersInfo(true);
        Show();
    }
    void Show()
    {
        Stage::Frame(1 / 60.f);
        frame.Clear(1280, 720);
        for (Canvas* canvas : Canvas::All())
            canvas->Paint(frame);
        raster.Draw(frame);
    }
    static BackpackManager& Backpack() { return Bind<BackpackManager>(Scenes::Root(), "行囊"); }

private:
    Driver driver;
    DisplayList frame{0, 0};
    Raster raster{0};
};

// Includes making the pictures of the tab, so it must run before all others and open each tab only once.
void ChangeToATabNeverSeen(benchmark::State& state)
{
    FullBag bag;
    for (int tab = 2; auto _ : state)
    {
        bag.Backpack().ReloadView(tab++);
        bag.Show();
    }
}
BENCHMARK(ChangeToATabNeverSeen)->Unit(benchmark::kMillisecond)->Iterations(4);

void OpenTheFirstTime(benchmark::State& state)
{
    FullBag bag;
    for (auto _ : state)
    {
        ActorInfoCanvas::GetInstance().Owner().Destroy();
        ActorInfoCanvas::LoadCharactersInfo(true);
        bag.Show();
    }
}
BENCHMARK(OpenTheFirstTime)->Unit(benchmark::kMillisecond);

void OpenAgain(benchmark::State& state)
{
    FullBag bag;
    for (auto _ : state)
    {
        state.PauseTiming();
        ActorInfoCanvas::GetInstance().Hide();
        bag.Show();
        state.ResumeTiming();
        ActorInfoCanvas::LoadCharactersInfo(true);
        bag.Show();
    }
}
BENCHMARK(OpenAgain)->Unit(benchmark::kMillisecond);

void ChangeTheTab(benchmark::State& state)
{
    FullBag bag;
    for (int tab = 1; auto _ : state)
    {
        bag.Backpack().ReloadView(tab++ % 6);
        bag.Show();
    }
}
BENCHMARK(ChangeTheTab)->Unit(benchmark::kMillisecond);

void SortAPieceIn(benchmark::State& state)
{
    FullBag bag;
    const GameItemPtr piece = GameParty::ItemList()[3];
    for (auto _ : state)
    {
        GameParty::Has(*piece) ? GameParty::LoseItem(piece) : GameParty::GainItem(piece);
        bag.Show();
    }
}
BENCHMARK(SortAPieceIn)->Unit(benchmark::kMillisecond);

// Half a row in each frame.
void Scroll(benchmark::State& state)
{
    FullBag bag;
    ScrollView& view = bag.Backpack().collectionView().Owner().Get<ScrollView>();
    for (float position = 1; auto _ : state)
    {
        position = position > 0 ? position - 82 / view.Overflow().y : 1;
        view.SetPosition({0, position});
        bag.Show();
    }
}
BENCHMARK(Scroll)->Unit(benchmark::kMillisecond);

void PointAtTheNextPiece(benchmark::State& state)
{
    FullBag bag;
    for (std::size_t place = 0; auto _ : state)
    {
        const ItemCell& cell = *bag.Backpack().collectionView().CellAt(place++ % 63);
        Input::FeedPointer(Canvas::ToWindow(cell.Owner().Get<Box>().SceneCentre()));
        bag.Show();
        if (ItemInfoView::ShownItem() != cell.gameItem())
            state.SkipWithError("the tooltip came a frame late");
    }
}
BENCHMARK(PointAtTheNextPiece)->Unit(benchmark::kMillisecond);

} // namespace

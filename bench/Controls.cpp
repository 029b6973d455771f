#include "Canvas.h"
#include "Scenes.h"
#include "ScrollView.h"
#include "Stage.h"
#include "Templates.h"

#include <benchmark/benchmark.h>

using namespace stage;

namespace
{

// The sample of all controls, with a bag of a thousand things open in it.
class FullBag
{
public:
    FullBag()
    {
        Stage::Open({.title = "bench", .width = 1920, .height = 1080, .withWindow = false});
        Object& view = Templates::Make("样张/控件", Scenes::Root());
        content = Bind<ScrollView>(view, "行囊").Content();
        Fill();
    }
    ~FullBag() { Stage::Close(); }
    void Fill()
    {
        content->DestroyChildren();
        for (int i = 0; i < 1000; ++i)
            Templates::Make("样张/格子", *content);
    }

private:
    Handle<Object> content;
};

void MakeAThousandCells(benchmark::State& state)
{
    FullBag bag;
    for (auto _ : state)
    {
        bag.Fill();
        Stage::Frame(0);
    }
}
BENCHMARK(MakeAThousandCells)->Unit(benchmark::kMillisecond);

void FrameWithAFullBag(benchmark::State& state)
{
    FullBag bag;
    for (auto _ : state)
        Stage::Frame(1 / 60.f);
}
BENCHMARK(FrameWithAFullBag)->Unit(benchmark::kMillisecond);

void PaintAFullBag(benchmark::State& state)
{
    FullBag bag;
    for (auto _ : state)
        Stage::Paint();
}
BENCHMARK(PaintAFullBag)->Unit(benchmark::kMillisecond);

} // namespace

#include "Font.h"
#include "Painter.h"
#include "TextBlock.h"

#include <benchmark/benchmark.h>

#include <string>

using namespace stage;

namespace
{

std::string TwoHundredLetters()
{
    std::string text;
    for (int i = 0; i < 5; ++i)
        text += "弈长风抱拳道：“前辈！这位便是「铁扇仙」？”老者<color=#A8321E>捋须</"
                "color>大笑，良久方道：久仰，久仰。";
    return text;
}

class Nowhere : public Painter
{
public:
    int quads = 0;
    Vec2 Size() const override { return {1920, 1080}; }
    void Quad(const PicturePtr&, const std::array<Vec2, 4>&, const std::array<Vec2, 4>&, Color) override
    {
        ++quads;
    }
    void PushClip(const Rect&) override {}
    void PopClip() override {}
};

void LayOutTwoHundredLetters(benchmark::State& state)
{
    const std::string text = TwoHundredLetters();
    TextBlock block;
    block.SetBox({1500, 0});
    for (auto _ : state)
        block.SetText(text);
    state.counters["letters"] = block.Letters();
}
BENCHMARK(LayOutTwoHundredLetters)->Unit(benchmark::kMicrosecond);

void DrawTwoHundredLetters(benchmark::State& state)
{
    TextBlock block;
    block.SetBox({1500, 0});
    block.SetText(TwoHundredLetters());
    Nowhere painter;
    for (auto _ : state)
        block.Draw(painter, {0.5f, 0, 0, -0.5f, 0, 0}, {});
}
BENCHMARK(DrawTwoHundredLetters)->Unit(benchmark::kMicrosecond);

// Each time a letter, or a size of it, that wasn't seen before.
void UseALetterForTheFirstTime(benchmark::State& state)
{
    const int outline = static_cast<int>(state.range(0));
    int count = 0;
    for (auto _ : state)
    {
        const auto letter = static_cast<char32_t>(0x4e00 + count % 20000);
        benchmark::DoNotOptimize(Font::Of(letter, {30 + count / 20000, false, outline}));
        ++count;
    }
}
BENCHMARK(UseALetterForTheFirstTime)->ArgName("outline")->Arg(0)->Arg(8)->Unit(benchmark::kMicrosecond);

} // namespace

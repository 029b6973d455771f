#include "Spectacle.h"

#include "Clips.h"
#include "Driver.h"
#include "Errors.h"
#include "Painter.h"
#include "Scenes.h"
#include "Show.h"
#include "Stage.h"
#include "Svg.h"

#include <gtest/gtest.h>

using namespace stage;

namespace
{

using Lines = std::vector<std::string>;

class Spectacles : public testing::Test
{
protected:
    Spectacle& Play(const Show& show) { return Scenes::Root().AddChild("effect").Add<Spectacle>(show, 1.f); }

    Driver driver{{160, 90}};
    Errors errors{LogLevel::Warning};
};

} // namespace

TEST_F(Spectacles, EveryEffectIsWholeAndCanBeSeenWhenItStrikes)
{
    EXPECT_GT(Show::All().size(), 150u);
    for (const auto& [name, show] : Show::All())
    {
        SCOPED_TRACE(name);
        Stage::Frame(0.02f);
        for (const Swarm& swarm : show.swarms)
            EXPECT_TRUE(Cutout::Of(swarm.shape, swarm.glow, swarm.core, 0.1f).picture);
        for (const Show::Event& event : show.events)
        {
            EXPECT_LT(event.time, show.seconds);
            EXPECT_TRUE(event.sound.empty() || Clips::Exists("Audio/SE/" + event.sound)) << event.sound;
            const auto seen = [&](const Swarm& swarm)
            {
                const auto copy = swarm.At(0, event.time, show.seconds, {});
                return copy && copy->alpha > 0.5f;
            };
            EXPECT_TRUE(std::ranges::any_of(show.swarms, seen));
        }
    }
    EXPECT_EQ(errors.said, Lines{});
}

TEST_F(Spectacles, TellEachEventOnceAtAnySpeed)
{
    for (const float speed : {1.f, 100.f})
    {
        Lines heard;
        Spectacle& spectacle = Play(Show::All().at("戒空/天雷咒"));
        spectacle.speed = speed;
        spectacle.onEvent = [&](int value)
        {
            heard.push_back(std::to_string(value));
        };
        spectacle.onEnd = [&]
        {
            heard.push_back("end");
        };
        for (int frame = 0; frame < 100; ++frame)
            Stage::Frame(0.03f);
        EXPECT_EQ(heard, (Lines{"0", "1", "end"})) << speed;
        spectacle.Owner().Destroy();
    }
}

TEST_F(Spectacles, WhatFliesNeverBlinks)
{
    Spectacle& arrow = Play(Show::All().at("箭矢/箭矢1"));
    arrow.repeats = true;
    const auto paint = [&](Painter& painter)
    {
        arrow.Draw(painter, Affine::Move({100, 20}) * Affine::Scale(100, -100));
    };
    const Pixels first = Pictures::Read(*Pictures::Painted(140, 40, paint));
    EXPECT_GT(InkedPart(first).width, 50);
    for (int frame = 0; frame < 25; ++frame)
    {
        Stage::Frame(0.03f);
        EXPECT_TRUE(Pictures::Read(*Pictures::Painted(140, 40, paint)).data == first.data) << frame;
    }
}

TEST_F(Spectacles, ALightOfSeveralPassesComesUpOnceAndDiesDownOnce)
{
    Spectacle& light = Play(Show::All().at("灵光/金"));
    light.passes = 3;
    light.diesDown = true;
    const auto paint = [&](Painter& painter)
    {
        const Affine place = Affine::Move({80, 45}) * Affine::Scale(40, -40);
        light.Under()->Find<Drawn>()->Draw(painter, place);
        light.Draw(painter, place);
    };
    std::vector<int> seen; // how bright it is in the middle
    for (; !light.IsOver(); Stage::Frame(0.02f))
        seen.push_back(static_cast<int>(Pictures::Read(*Pictures::Painted(160, 90, paint)).At(80, 45) >> 24));
    ASSERT_GT(seen.size(), 150u);
    EXPECT_LT(seen[1], 60);
    EXPECT_LT(seen.back(), 60);
    EXPECT_GT(*std::min_element(seen.begin() + 30, seen.begin() + 120), 200);
}

TEST_F(Spectacles, FlamesSideBySideDiffer)
{
    const auto paint = [&](unsigned lot)
    {
        Spectacle& flame = Play(Show::All().at("牛半山/爆炸").Varied(lot));
        for (int frame = 0; frame < 10; ++frame)
            Stage::Frame(0.02f);
        const Pixels painted = Pictures::Read(*Pictures::Painted(
            200, 200, [&](Painter& painter)
            { flame.Draw(painter, Affine::Move({100, 150}) * Affine::Scale(100, -100)); }));
        flame.Owner().Destroy();
        return painted.data;
    };
    paint(1); // cuts the shapes
    EXPECT_TRUE(paint(1) == paint(1));
    EXPECT_FALSE(paint(1) == paint(2));
}

TEST_F(Spectacles, AMisspeltWordOrNumberIsNamed)
{
    const Swarm swarm({"剑", "x3", "size", "1", "0,5", "sise", "from", "1"}, "here");
    const char* const wrong[] = {"0,5", "sise", "from"};
    ASSERT_GE(errors.said.size(), std::size(wrong));
    for (std::size_t i = 0; i < std::size(wrong); ++i)
        EXPECT_NE(errors.said[i].find(wrong[i]), std::string::npos) << errors.said[i];
}

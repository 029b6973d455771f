#pragma once

#include "Canvas.h"
#include "Input.h"
#include "Scenes.h"
#include "Stage.h"

#include <gtest/gtest.h>

#include <string>

// A canvas without a window, and a hand that works its controls as a player would.
class ControlHand : public testing::Test
{
protected:
    void SetUp() override
    {
        ASSERT_TRUE(
            stage::Stage::Open({.title = "test", .width = 1920, .height = 1080, .withWindow = false}));
        canvas = stage::Scenes::Root().AddChild("canvas");
        canvas->Add<stage::Canvas>();
        MoveTo(stage::Vec2{-1900, 1000});
    }
    void TearDown() override
    {
        stage::Input::ReleaseAll();
        stage::Stage::Frame(0.02f);
        stage::Stage::Close();
    }

    // A control of this size in the middle of the canvas, or elsewhere.
    template <class T>
    T& Make(const std::string& name, stage::Vec2 size, stage::Vec2 at = {}, stage::Object* parent = nullptr)
    {
        stage::Object& object = (parent ? parent : canvas.Get())->AddChild(name);
        object.position = at;
        object.Get<stage::Box>().SetSize(size);
        return object.Get<T>();
    }

    void Frames(int count = 1)
    {
        for (int i = 0; i < count; ++i)
            stage::Stage::Frame(0.02f);
    }
    void MoveTo(stage::Vec2 units)
    {
        stage::Input::FeedPointer(stage::Canvas::ToWindow(units));
        Frames();
    }
    void MoveTo(const stage::Component& control)
    {
        MoveTo(control.Owner().Find<stage::Box>()->SceneCentre());
    }
    void Press(int button = 0)
    {
        stage::Input::FeedButton(button, true);
        Frames();
    }
    void Release(int button = 0)
    {
        stage::Input::FeedButton(button, false);
        Frames();
    }
    template <class Place>
    void Click(const Place& place, int button = 0)
    {
        MoveTo(place);
        Press(button);
        Release(button);
    }
    // Only moves the pointer, in steps as a hand does; Press and Release are up to the test.
    void DragBy(stage::Vec2 way)
    {
        constexpr int steps = 5;
        const stage::Vec2 from = stage::Canvas::FromWindow(stage::Input::Pointer());
        for (int i = 1; i <= steps; ++i)
            MoveTo(from + way * (static_cast<float>(i) / steps));
    }
    void Strike(int key)
    {
        stage::Input::FeedKey(key, true);
        Frames();
        stage::Input::FeedKey(key, false);
        Frames();
    }

    stage::Handle<stage::Object> canvas;
};

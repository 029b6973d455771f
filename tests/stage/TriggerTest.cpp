#include "Trigger.h"

#include "Driver.h"
#include "Scenes.h"

#include <gtest/gtest.h>

using namespace stage;

class Triggers : public testing::Test
{
protected:
    Triggers()
    {
        dart.Add<Trigger>(0.1f).onContact = [this](Trigger&)
        {
            contacts++;
        };
        ball.Add<Trigger>(0.5f);
        Fly({-5, 0});
    }
    void Fly(Vec2 to)
    {
        dart.position = to;
        driver.Frames(1);
    }

    Driver driver;
    Object& dart = Scenes::Root().AddChild("dart");
    Object& ball = Scenes::Root().AddChild("ball");
    int contacts = 0;
};

TEST_F(Triggers, AContactIsToldWhenItBegins)
{
    Fly({-0.7f, 0});
    EXPECT_EQ(contacts, 0);
    Fly({-0.5f, 0});
    Fly({0, 0});
    Fly({3, 0});
    Fly({4, 0});
    EXPECT_EQ(contacts, 1);
    Fly({0, 0});
    EXPECT_EQ(contacts, 2);
}

TEST_F(Triggers, NothingFastSlipsThrough)
{
    Fly({5, 0});
    Fly({5, 0});
    EXPECT_EQ(contacts, 1);
    ball.position = {10, 0};
    driver.Frames(1);
    EXPECT_EQ(contacts, 2);
}

TEST_F(Triggers, WhatWasHiddenHasComeNoWay)
{
    ball.SetActive(false);
    Fly({0, 0});
    Fly({-5, 0});
    ball.position = {-10, 0};
    ball.SetActive(true);
    driver.Frames(2);
    EXPECT_EQ(contacts, 0);
}

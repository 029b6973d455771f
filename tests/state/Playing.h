#pragma once

#include "Driver.h"
#include "Errors.h"

#include <gtest/gtest.h>

// The game from its start, with a data folder of its own. A test fails if an error is logged.
class Playing : public testing::Test
{
protected:
    // The data folder begins as a copy of `earlier`, if that names one.
    explicit Playing(const char* earlier = nullptr, stage::Vec2 pixels = {1920, 1080});
    ~Playing() override;

    // From the title into the first night.
    void NewGame(const char* difficulty = "普通");
    // From the inheritance, with whatever was chosen there.
    void SetOut();
    // From the title to the morning, when the hero can do as he likes.
    void Begin();
    // Until the next scene stands there.
    void Arrive();
    std::string Toast() const;
    // RUN_PICTURES names a folder for those who want to look.
    void KeepPicture(const std::string& name) const;

    const std::string folder = testing::TempDir() + "run";
    Errors errors;
    stage::Driver driver;
};

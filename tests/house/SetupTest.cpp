#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

// CMake keeps what it has found out about the system, also if that is wrong because the disk was full.
TEST(Setup, WhatCouldNotBeConfiguredIsConfiguredAnew)
{
    const fs::path folder = testing::TempDir() + "small";
    fs::remove_all(folder);
    fs::create_directories(folder);
    for (const char* file : {"setup", "CMakePresets.json"})
        fs::copy_file(fs::path(SOURCE_FOLDER) / file, folder / file);
    std::ofstream(folder / "CMakeLists.txt") << R"(
        cmake_minimum_required(VERSION 3.25)
        project(small NONE)
        if(NOT DEFINED COMPILER_WORKS)
            set(COMPILER_WORKS $ENV{ROOM_ON_DISK} CACHE INTERNAL "")
        endif()
        if(NOT COMPILER_WORKS)
            message(FATAL_ERROR "the compiler doesn't work")
        endif())";
    // Nothing is missing, so that a test never installs anything.
    fs::create_directories(folder / "tools");
    std::ofstream(folder / "tools/dpkg-query") << R"(#!/bin/sh
        for package; do printf '%s=installed ' "$package"; done
        )";
    fs::permissions(folder / "tools/dpkg-query", fs::perms::owner_all);
    const auto setUp = [&](const std::string& roomOnDisk)
    {
        const std::string tools = (folder / "tools").string(), script = (folder / "setup").string();
        return std::system(
            ("PATH='" + tools + "':$PATH ROOM_ON_DISK=" + roomOnDisk + " '" + script + "'").c_str());
    };
    EXPECT_NE(setUp("NO"), 0);
    EXPECT_EQ(setUp("YES"), 0);
}

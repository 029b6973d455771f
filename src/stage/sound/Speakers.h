#pragma once

#include "Time.h"

#include <atomic>
#include <chrono>
#include <memory>
#include <string>

namespace stage
{

// A clip that plays, shared by the game and the sound thread. The game may change volume, pitch and pauses
// meanwhile; the clip plays to its end even if the game lets go of it.
struct Voice
{
    const std::string file;
    const float from, length; // in seconds; `length` is the whole clip's
    const bool loop;
    std::atomic<float> volume, pitch;
    std::atomic<bool> paused, stopped = false;
    const std::chrono::steady_clock::time_point begun = std::chrono::steady_clock::now();
    const long long frame = Time::Frames();
};

// What the machine plays aloud. A thread of its own reads the files and feeds the device, so the running game
// hardly waits for either: long clips are read while they play, short ones are kept. While closed, or on a
// machine without sound, nothing is heard.
class Speakers
{
public:
    static void Open();
    static void Close();
    static void Play(std::shared_ptr<Voice> voice);
    // Wakes the sound thread. Call it after changing a voice.
    static void Heed();
};

} // namespace stage

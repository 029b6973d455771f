#include "SoundSource.h"

#include "Clips.h"
#include "Speakers.h"
#include "Time.h"

#include <algorithm>
#include <cmath>

namespace stage
{

void SoundSource::Play(std::string_view clip, bool loop, float fromSecond)
{
    if (main.voice)
        main.voice->stopped = true;
    Resume();
    main = Begin(clip, loop, std::max(fromSecond, 0.f));
}

void SoundSource::PlayOnce(std::string_view clip)
{
    std::erase_if(others, [&](const Sound& sound) { return !Sounds(sound); });
    others.push_back(Begin(clip, false, 0));
}

void SoundSource::Stop()
{
    TellVoices([](Voice& voice) { voice.stopped = true; });
    main = {};
    others.clear();
}

void SoundSource::Pause()
{
    HoldReel();
    paused = true;
    TellVoices([](Voice& voice) { voice.paused = true; });
}

void SoundSource::Resume()
{
    HoldReel();
    paused = false;
    TellVoices([](Voice& voice) { voice.paused = false; });
}

bool SoundSource::Playing() const
{
    return !paused && (Sounds(main) || std::any_of(others.begin(), others.end(),
                                                   [&](const Sound& sound) { return Sounds(sound); }));
}

float SoundSource::Position() const
{
    const double position = Reel() - main.beginning;
    if (main.length <= 0)
        return 0;
    return float(main.loop ? std::fmod(position, main.length) : std::min<double>(position, main.length));
}

void SoundSource::SetVolume(float factor)
{
    volume = std::max(factor, 0.f);
    TellVoices([&](Voice& voice) { voice.volume = volume; });
}

void SoundSource::SetPitch(float factor)
{
    HoldReel();
    pitch = std::max(factor, 0.01f);
    TellVoices([&](Voice& voice) { voice.pitch = pitch; });
}

SoundSource::Sound SoundSource::Begin(std::string_view clip, bool loop, float fromSecond)
{
    Sound sound{std::string(clip), loop, Clips::Length(clip), Reel() - fromSecond};
    if (!Sounds(sound))
        return sound;
    const float from = std::fmod(fromSecond, sound.length);
    sound.voice = std::make_shared<Voice>(Clips::File(clip), from, sound.length, loop, volume, pitch, paused);
    Speakers::Play(sound.voice);
    return sound;
}

bool SoundSource::Sounds(const Sound& sound) const
{
    return sound.length > 0 && (sound.loop || Reel() - sound.beginning < sound.length);
}

double SoundSource::Reel() const
{
    return paused ? reel : reel + (Time::Now() - reelSince) * pitch;
}

void SoundSource::HoldReel()
{
    reel = Reel();
    reelSince = Time::Now();
}

template <class Change>
void SoundSource::TellVoices(Change change)
{
    if (main.voice)
        change(*main.voice);
    for (const Sound& sound : others)
        if (sound.voice)
            change(*sound.voice);
    Speakers::Heed();
}

} // namespace stage

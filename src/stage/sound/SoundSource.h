#pragma once

#include "Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

struct Voice;

// Lets its object be heard: one clip that may loop, and beside it any number of short ones. All of them share
// volume and pitch. They last as long in game time as their clips do at that pitch, whether or not the
// machine has a sound device. Hiding the object ends them.
class SoundSource : public Component
{
public:
    ~SoundSource() override { Stop(); }

    // Instead of what Play began before. Clips go by path ("Audio/BGM/城镇音乐/山泉"); one
    // that doesn't exist is over at once.
    void Play(std::string_view clip, bool loop = false, float fromSecond = 0);
    // Beside whatever else sounds here.
    void PlayOnce(std::string_view clip);
    // Ends every sound of this source.
    void Stop();
    // Holds them until Resume or the next Play.
    void Pause();
    void Resume();

    // Something sounds now; false while paused.
    bool Playing() const;
    // Where it is in the clip that Play began last, in seconds.
    float Position() const;

    // 1 is the clip as it was recorded; above 1 it grows louder.
    float Volume() const { return volume; }
    void SetVolume(float factor);
    // 2 is an octave higher and twice as fast.
    float Pitch() const { return pitch; }
    void SetPitch(float factor);

protected:
    void OnHidden() override { Stop(); }

private:
    struct Sound
    {
        std::string clip;
        bool loop = false;
        float length = 0;
        // The value that Reel had, or would have had, at the clip's beginning.
        double beginning = 0;
        std::shared_ptr<Voice> voice = {};
    };
    Sound Begin(std::string_view clip, bool loop, float fromSecond);
    bool Sounds(const Sound& sound) const;
    // This source's own clock, in seconds of clip: game time multiplied by pitch, without pauses.
    double Reel() const;
    void HoldReel();
    template <class Change>
    void TellVoices(Change change);

    float volume = 1, pitch = 1;
    bool paused = false;
    double reel = 0, reelSince = 0;
    Sound main;
    std::vector<Sound> others;
};

} // namespace stage

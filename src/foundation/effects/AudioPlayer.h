#pragma once

#include "Component.h"
#include "Routine.h"
#include "SoundSource.h"
#include "foundation/Action.h"
#include "foundation/Listeners.h"

#include <string>

enum class AudioPlayerType
{
    BGM,
    BGS,
    SE
};

// All sound of the game: the scene's music, background sounds that report their end, and
// effects whose pitch follows the battle's speed. Players belong to the scene; a clip that
// doesn't exist changes nothing.
class AudioPlayer : public stage::Component
{
public:
    // Music, names relative to "Audio/BGM/".
    static void PlayBGM(const std::string& name, float volume, float speed, float startTime,
                        bool loop = true);
    static void PlayBGM(const std::string& name, float volume, float startTime);
    static void PlayBGM(const std::string& name, float startTime);
    static void PlayBGM(const std::string& name, bool loop = true);
    // The tunes of this folder in turn: each call names the next one.
    static std::string NextBGM(const std::string& folder);
    // The scene's music, to pause and resume.
    static stage::SoundSource& GetBGM_Palyer();

    // "Audio/BGS/". The callback comes when the sound is over, or at once if there is none.
    static void PlayBGS(const std::string& name, Action<> callback = {});
    static void PlayBGS(const std::string& name, float volume, float speed, Action<> callback = {});

    // "Audio/SE/". `accelerateEffect` is the share of the battle's speed that reaches the
    // pitch.
    static void PlaySE(const std::string& name, float volume = 1, float speed = 1,
                       float accelerateEffect = 1);

private:
    static AudioPlayer& Make(const char* objectName, AudioPlayerType type);
    static AudioPlayer& Music();
    void OnMade() override;
    void UpdateVolume();
    void UpdatePitch();
    void PlayEffect(const std::string& clip, Action<> callback);
    static stage::Routine Delay(float seconds, Action<> callback);

    stage::SoundSource* audioSource = nullptr;
    AudioPlayerType playerType = AudioPlayerType::SE;
    float localVolume = 1;
    // The pitch, and how much of the battle's speed comes on top.
    float speed = 1, accelerateEffect = 0;
    Listeners<>::Listening volumeChangeAction, accelerateChangeAction;
};

#include "foundation/effects/AudioPlayer.h"

#include "Clips.h"
#include "Object.h"
#include "Resources.h"
#include "Scenes.h"
#include "config/SystemConfig.h"

#include <map>
#include <vector>

using stage::Clips;
using stage::Handle;
using stage::Resources;

namespace
{

Handle<AudioPlayer> BGM_Player, BGS_Player;
std::vector<Handle<AudioPlayer>> SE_PlayerList;

} // namespace

AudioPlayer& AudioPlayer::Make(const char* objectName, AudioPlayerType type)
{
    AudioPlayer& player = stage::Scenes::Root().AddChild(objectName).Add<AudioPlayer>();
    player.playerType = type;
    auto& volumes = type == AudioPlayerType::BGM ? SystemConfig::BGMVolumeChangeActions
                                                 : SystemConfig::SEVolumeChangeActions;
    player.volumeChangeAction = volumes.Add(player, [&player] { player.UpdateVolume(); });
    if (type == AudioPlayerType::SE)
        player.accelerateChangeAction =
            SystemConfig::BattleAccelerateChangeActions.Add(player, [&player] { player.UpdatePitch(); });
    return player;
}

void AudioPlayer::OnMade()
{
    audioSource = &Owner().Get<stage::SoundSource>();
}

void AudioPlayer::UpdateVolume()
{
    const bool music = playerType == AudioPlayerType::BGM;
    audioSource->SetVolume((music ? SystemConfig::BGM_Value() : SystemConfig::SE_Value()) * localVolume);
}

void AudioPlayer::UpdatePitch()
{
    const auto faster = static_cast<float>(SystemConfig::BattleAccelerate() - 1);
    audioSource->SetPitch(speed * (1 + accelerateEffect * faster));
}

void AudioPlayer::PlayEffect(const std::string& clip, Action<> callback)
{
    UpdateVolume();
    UpdatePitch();
    audioSource->PlayOnce(clip);
    if (callback)
        Owner().Run(Delay(Clips::Length(clip) / audioSource->Pitch(), std::move(callback)));
}

stage::Routine AudioPlayer::Delay(float seconds, Action<> callback)
{
    co_await stage::Seconds(seconds);
    Run(callback);
}

AudioPlayer& AudioPlayer::Music()
{
    if (!BGM_Player)
        BGM_Player = Make("BGMPalyer", AudioPlayerType::BGM);
    return *BGM_Player;
}

stage::SoundSource& AudioPlayer::GetBGM_Palyer()
{
    return *Music().audioSource;
}

void AudioPlayer::PlayBGM(const std::string& name, float volume, float speed, float startTime, bool loop)
{
    const std::string clip = "Audio/BGM/" + name;
    if (!Clips::Exists(clip))
        return;
    AudioPlayer& player = Music();
    player.localVolume = volume;
    player.speed = speed;
    player.UpdateVolume();
    player.UpdatePitch();
    player.audioSource->Play(clip, loop, startTime);
}

void AudioPlayer::PlayBGM(const std::string& name, float volume, float startTime)
{
    PlayBGM(name, volume, 1, startTime);
}

void AudioPlayer::PlayBGM(const std::string& name, float startTime)
{
    PlayBGM(name, 1, 1, startTime);
}

void AudioPlayer::PlayBGM(const std::string& name, bool loop)
{
    PlayBGM(name, 1, 1, 0, loop);
}

std::string AudioPlayer::NextBGM(const std::string& folder)
{
    static std::map<std::string, std::size_t> turns;
    const std::string top = "sounds/Audio/BGM/";
    const auto tunes = Resources::In(top + folder, ".ogg");
    return tunes.empty() ? folder : tunes[turns[folder]++ % tunes.size()].substr(top.size());
}

void AudioPlayer::PlayBGS(const std::string& name, Action<> callback)
{
    PlayBGS(name, 1, 1, std::move(callback));
}

void AudioPlayer::PlayBGS(const std::string& name, float volume, float speed, Action<> callback)
{
    const std::string clip = "Audio/BGS/" + name;
    if (!Clips::Exists(clip))
    {
        Run(callback);
        return;
    }
    // One that still plays is left to finish.
    if (!BGS_Player || BGS_Player->audioSource->Playing())
        BGS_Player = Make("BGSPalyer", AudioPlayerType::BGS);
    BGS_Player->localVolume = volume;
    BGS_Player->speed = speed;
    BGS_Player->PlayEffect(clip, std::move(callback));
}

void AudioPlayer::PlaySE(const std::string& name, float volume, float speed, float accelerateEffect)
{
    const std::string clip = "Audio/SE/" + name;
    if (!Clips::Exists(clip))
        return;
    std::erase_if(SE_PlayerList, [](const auto& player) { return !player; });
    AudioPlayer* idle = nullptr;
    for (const auto& player : SE_PlayerList)
        if (!idle && !player->audioSource->Playing())
            idle = player.Get();
    if (!idle)
    {
        idle = &Make("SEPalyer", AudioPlayerType::SE);
        SE_PlayerList.emplace_back(idle);
    }
    idle->localVolume = volume;
    idle->speed = speed;
    idle->accelerateEffect = accelerateEffect;
    idle->PlayEffect(clip, {});
}

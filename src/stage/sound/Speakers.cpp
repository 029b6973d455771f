#include "Speakers.h"

#include "Log.h"
#include "Resources.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <sndfile.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <cstdint>
#include <cstdlib>
#include <list>
#include <mutex>
#include <optional>
#include <thread>
#include <unordered_map>
#include <utility>
#include <vector>

namespace stage
{

namespace
{

// Clips up to so many seconds are kept once they were heard. Longer ones are read while
// they play, in blocks of a quarter of a second, four blocks ahead.
constexpr int keptSeconds = 1, blocksPerSecond = 4, blocksAhead = 4;
constexpr auto betweenFeeds = std::chrono::milliseconds(100);
// How much later than the game a device may finish a clip before the clip is cut off.
constexpr float lateSeconds = 0.5f;
// A clip that breaks off or begins in the middle would crack. So its loudness falls before it ends, for which
// OpenAL needs some hundredths of a second, and rises over its first samples.
constexpr auto fall = std::chrono::milliseconds(80);
constexpr std::size_t risingSamples = 1000;

class SoundFile
{
public:
    explicit SoundFile(const std::string& path) : file(sf_open(path.c_str(), SFM_READ, &info)) {}
    SoundFile(const SoundFile&) = delete;
    SoundFile& operator=(const SoundFile&) = delete;
    ~SoundFile() { sf_close(file); }

    bool Short() const { return info.frames <= sf_count_t(keptSeconds) * info.samplerate; }
    void Seek(float second)
    {
        sf_seek(file, sf_count_t(second * float(info.samplerate)), SEEK_SET);
        rises = second > 0;
    }
    bool ReadAll(ALuint buffer) { return Read(buffer, info.frames, false); }
    // False at the end. A clip that loops has none: there it runs on into its beginning.
    bool ReadBlock(ALuint buffer, bool loop) { return Read(buffer, info.samplerate / blocksPerSecond, loop); }

private:
    bool Read(ALuint buffer, sf_count_t frames, bool loop)
    {
        std::vector<float> samples(std::size_t(frames * info.channels));
        sf_count_t filled = 0;
        while (filled < frames)
        {
            const sf_count_t got =
                sf_readf_float(file, samples.data() + filled * info.channels, frames - filled);
            filled += got;
            if (got == 0 && (!std::exchange(loop, false) || sf_seek(file, 0, SEEK_SET) != 0))
                break;
        }
        if (std::exchange(rises, false))
            for (std::size_t i = 0; i < std::min(samples.size(), risingSamples); ++i)
                samples[i] *= float(i) / float(risingSamples);
        // Half as large as what was read, and nobody hears the difference.
        std::vector<std::int16_t> kept(std::size_t(filled * info.channels));
        std::transform(samples.begin(), samples.begin() + std::ptrdiff_t(kept.size()), kept.begin(),
                       [](float sample)
                       { return std::int16_t(std::lrint(std::clamp(sample, -1.f, 1.f) * 32767)); });
        alBufferData(buffer, info.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, kept.data(),
                     ALsizei(kept.size() * sizeof(std::int16_t)), info.samplerate);
        return filled > 0;
    }

    SF_INFO info{};
    SNDFILE* file;
    bool rises = false;
};

// The short clips, each read once.
class Shelf
{
public:
    ~Shelf()
    {
        for (const auto& [file, buffer] : buffers)
            alDeleteBuffers(1, &buffer);
    }

    // 0 for a long one.
    ALuint Take(const std::string& file)
    {
        const auto [place, isNew] = buffers.try_emplace(file, 0);
        if (!isNew)
            return place->second;
        if (SoundFile sound(file); sound.Short())
        {
            alGenBuffers(1, &place->second);
            sound.ReadAll(place->second);
        }
        return place->second;
    }

private:
    std::unordered_map<std::string, ALuint> buffers;
};

// Plays one voice on the device.
class Player
{
public:
    Player(std::shared_ptr<Voice> played, Shelf& shelf) : voice(std::move(played))
    {
        alGenSources(1, &source);
        alSourcef(source, AL_MAX_GAIN, alGetFloat(AL_GAIN_LIMIT_SOFT));
        alSourcei(source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
        if (const ALuint whole = shelf.Take(voice->file))
        {
            alSourcei(source, AL_BUFFER, ALint(whole));
            alSourcei(source, AL_LOOPING, voice->loop);
            alSourcef(source, AL_SEC_OFFSET, voice->from);
            return;
        }
        stream.emplace(voice->file);
        stream->Seek(voice->from);
        alGenBuffers(blocksAhead, blocks.data());
        for (const ALuint block : blocks)
            Queue(block);
    }
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;
    ~Player()
    {
        alDeleteSources(1, &source);
        if (stream)
            alDeleteBuffers(blocksAhead, blocks.data());
    }

    // Does what the game asked for and reads on. False when the voice is over.
    bool GoOn()
    {
        const auto now = std::chrono::steady_clock::now();
        const bool wanted = !voice->stopped && !voice->paused;
        if (std::exchange(sounds, wanted) || wanted)
            silentAt = now + fall;
        if (TimeIsUp() || (voice->stopped && now >= silentAt))
            return false;
        alSourcef(source, AL_GAIN, wanted ? voice->volume.load() : 0);
        alSourcef(source, AL_PITCH, voice->pitch);
        if (stream)
            Feed();
        ALint state = AL_STOPPED, queued = 0;
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        alGetSourcei(source, AL_BUFFERS_QUEUED, &queued);
        if (state == AL_STOPPED && (!stream || queued == 0))
            return false;
        if (!wanted && now >= silentAt)
            alSourcePause(source);
        else if (state != AL_PLAYING)
            alSourcePlay(source);
        return true;
    }

    const std::shared_ptr<Voice> voice;

private:
    // Counts down the time that the clip has left, even while the device hangs: else all clips that have
    // piled up would play at once when it recovers.
    bool TimeIsUp()
    {
        const auto now = std::chrono::steady_clock::now();
        const std::chrono::duration<float> passed = now - std::exchange(counted, now);
        if (!voice->paused)
            left -= passed.count() * voice->pitch;
        return !voice->loop && left < -lateSeconds;
    }
    void Feed()
    {
        ALint heard = 0;
        for (alGetSourcei(source, AL_BUFFERS_PROCESSED, &heard); heard > 0; --heard)
        {
            ALuint block = 0;
            alSourceUnqueueBuffers(source, 1, &block);
            Queue(block);
        }
    }
    void Queue(ALuint block)
    {
        if (stream->ReadBlock(block, voice->loop))
            alSourceQueueBuffers(source, 1, &block);
    }

    // Whether the game wanted it heard when GoOn last looked, and from when on it is silent if not.
    bool sounds = false;
    std::chrono::steady_clock::time_point silentAt;
    std::chrono::steady_clock::time_point counted = voice->begun;
    float left = voice->length - voice->from; // in seconds of the clip
    ALuint source = 0;
    std::optional<SoundFile> stream;
    std::array<ALuint, blocksAhead> blocks{};
};

// A clip that begins several times in one frame, as when a stroke hits many, is heard once, as loud as the
// loudest: together they would only be louder.
bool JoinsAnother(const Voice& voice, const std::list<Player>& players)
{
    for (const Player& player : players)
        if (Voice& other = *player.voice; !other.stopped && other.file == voice.file &&
                                          other.frame == voice.frame && other.pitch == voice.pitch)
        {
            other.volume = std::max(other.volume.load(), voice.volume.load());
            return true;
        }
    return false;
}

std::mutex mutex;
std::condition_variable_any wake;
// Guarded by `mutex`: what the sound thread hasn't seen yet.
std::vector<std::shared_ptr<Voice>> arrived;
bool changed = false, listening = false;

// Plays voices until the game closes or the device is lost. Those that aren't over by then go back to
// `arrived`, for the next device.
void PlayAll(const std::stop_token& closing, ALCdevice* device)
{
    Shelf shelf;
    std::list<Player> players;
    ALCint connected = ALC_TRUE;
    while (connected && !closing.stop_requested())
    {
        std::vector<std::shared_ptr<Voice>> begun;
        {
            std::unique_lock lock(mutex);
            const auto called = []
            {
                return changed;
            };
            if (players.empty())
                wake.wait(lock, closing, called);
            else
                wake.wait_for(lock, closing, betweenFeeds, called);
            changed = false;
            begun.swap(arrived);
        }
        for (auto& voice : begun)
            if (!JoinsAnother(*voice, players))
                players.emplace_back(std::move(voice), shelf);
        players.remove_if([](Player& player) { return !player.GoOn(); });
        alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
    }
    // A device that closes at full swing would crack, too.
    alListenerf(AL_GAIN, 0);
    std::this_thread::sleep_for(2 * fall);
    const std::lock_guard lock(mutex);
    for (const Player& player : players)
        arrived.push_back(player.voice);
    changed = true;
}

// False if there is no device.
bool PlayOnDevice(const std::stop_token& closing)
{
    ALCdevice* device = alcOpenDevice(nullptr);
    ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
    const bool found = context && alcMakeContextCurrent(context);
    {
        // Opening the device may have taken long: looping clips begin anew, all others count as over.
        const std::lock_guard lock(mutex);
        std::erase_if(arrived, [](const auto& voice) { return !voice->loop || voice->stopped; });
    }
    if (found)
        PlayAll(closing, device);
    alcMakeContextCurrent(nullptr);
    if (context)
        alcDestroyContext(context);
    if (device)
        alcCloseDevice(device);
    return found;
}

void Work(const std::stop_token& closing)
{
    const bool found = PlayOnDevice(closing);
    if (!found)
        Log::Warning("no sound device: the game plays on in silence");
    std::unique_lock lock(mutex);
    // The device was lost (headphones pulled out, sound server restarted): tries again every two seconds.
    while (found && !closing.stop_requested())
    {
        lock.unlock();
        PlayOnDevice(closing);
        lock.lock();
        wake.wait_for(lock, closing, std::chrono::seconds(2), [] { return false; });
    }
    listening = false;
    arrived.clear();
}

std::jthread worker;

} // namespace

void Speakers::Open()
{
    Close();
    setenv("ALSOFT_CONF", Resources::Find("openal.conf").c_str(), 0);
    listening = true;
    worker = std::jthread(Work);
}

void Speakers::Close()
{
    worker = {};
}

void Speakers::Play(std::shared_ptr<Voice> voice)
{
    {
        const std::lock_guard lock(mutex);
        if (!listening)
            return;
        arrived.push_back(std::move(voice));
    }
    Heed();
}

void Speakers::Heed()
{
    {
        const std::lock_guard lock(mutex);
        changed = true;
    }
    wake.notify_one();
}

} // namespace stage

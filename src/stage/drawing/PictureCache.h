#pragma once

#include "Picture.h"

#include <algorithm>
#include <cstdint>
#include <map>
#include <mutex>
#include <vector>

namespace stage
{

// Multiplies the memory that unused pictures, letters, puppets and shapes may take. Tests that play hours
// in a minute raise it, so that the same pictures aren't made again and again.
inline std::size_t idleRoomFactor = 1;

// Pictures by a key. Those in use stay. When the others together exceed a limit, those unused for longest are
// dropped; one that alone exceeds half of it is dropped before the next picture is made. Any thread may call
// this, as scenes are prepared in the background.
template <class Key>
class PictureCache
{
public:
    explicit PictureCache(std::size_t idleBytes_) : idleBytes(idleBytes_) {}

    // The known picture, or what `make` returns. `make` runs without the lock: two threads may make the
    // same picture, and the first to finish is kept.
    template <class Wanted, class Make>
    PicturePtr Get(const Wanted& key, Make make)
    {
        if (PicturePtr known = Find(key))
            return known;
        ForgetTheLargest();
        PicturePtr made = make();
        const std::lock_guard lock(mutex);
        added += Bytes(*made);
        made = entries.try_emplace(Key(key), Entry{made, ++clock}).first->second.picture;
        if (added > idleBytes / 4)
            Trim();
        return made;
    }

    // Null if it isn't known.
    template <class Wanted>
    PicturePtr Find(const Wanted& key)
    {
        const std::lock_guard lock(mutex);
        const auto found = entries.find(key);
        if (found == entries.end())
            return nullptr;
        found->second.used = ++clock;
        return found->second.picture;
    }

private:
    struct Entry
    {
        PicturePtr picture;
        std::uint64_t used;
    };
    using Place = typename std::map<Key, Entry, std::less<>>::iterator;

    static std::size_t Bytes(const Picture& picture)
    {
        return static_cast<std::size_t>(picture.Width()) * static_cast<std::size_t>(picture.Height()) * 4;
    }

    void ForgetTheLargest()
    {
        const std::lock_guard lock(mutex);
        std::erase_if(entries,
                      [this](const auto& entry)
                      {
                          return entry.second.picture.use_count() == 1 &&
                                 Bytes(*entry.second.picture) > idleBytes * idleRoomFactor / 2;
                      });
    }

    void Trim()
    {
        added = 0;
        std::vector<Place> idle;
        std::size_t bytes = 0;
        for (Place at = entries.begin(); at != entries.end(); ++at)
            if (at->second.picture.use_count() == 1)
            {
                idle.push_back(at);
                bytes += Bytes(*at->second.picture);
            }
        std::sort(idle.begin(), idle.end(),
                  [](const Place& a, const Place& b) { return a->second.used < b->second.used; });
        for (auto oldest = idle.begin(); oldest != idle.end() && bytes > idleBytes * idleRoomFactor; ++oldest)
        {
            bytes -= Bytes(*(*oldest)->second.picture);
            entries.erase(*oldest);
        }
    }

    std::mutex mutex;
    std::map<Key, Entry, std::less<>> entries;
    std::size_t idleBytes, added = 0;
    std::uint64_t clock = 0;
};

// What Pictures::Load would give, or Reduced; null if it had to be made first.
PicturePtr AtHand(std::string_view path);
PicturePtr ReducedAtHand(std::string_view path, float width);

} // namespace stage

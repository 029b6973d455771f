/*
 * Splits work into numbered pieces done by the calling thread and up to three helpers. Share
 * publishes the task under the mutex, wakes the helpers, takes pieces itself and waits until each
 * helper has reported back. The work must not itself share two or more pieces, as that would wait
 * for its own round.
 */
#include "Workers.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

namespace stage
{

namespace
{

class Crew
{
public:
    Crew()
    {
        // Four in all: more win little and take the player's other programs their turn.
        const unsigned helpers = std::clamp(std::thread::hardware_concurrency(), 1u, 4u) - 1;
        // hardware_concurrency may give 0, hence the lower bound of 1 before subtracting. Without
        // helpers the caller does it all.
        for (unsigned i = 0; i < helpers; ++i)
            threads.emplace_back([this] { Help(); });
    }

    ~Crew()
    {
        {
            const std::lock_guard lock(mutex);
            leaving = true;
        }
        called.notify_all();
        for (std::thread& thread : threads)
            thread.join();
    }

    void Share(int pieces, const std::function<void(int)>& work)
    {
        const std::lock_guard oneAtATime(sharing);
        {
            const std::lock_guard lock(mutex);
            task = &work;
            count = pieces;
            next = 0;
            // Counts helpers, not pieces: even one that finds no piece left uses the caller's work
            // until it reports back.
            busy = static_cast<int>(threads.size());
            ++round;
        }
        called.notify_all();
        TakePieces(work, pieces);
        std::unique_lock lock(mutex);
        done.wait(lock, [this] { return busy == 0; });
    }

private:
    void TakePieces(const std::function<void(int)>& work, int pieces)
    {
        // Drawing numbers from an atomic counter keeps two threads from doing the same piece.
        for (int piece = next++; piece < pieces; piece = next++)
            work(piece);
    }

    void Help()
    {
        int seen = 0;
        std::unique_lock lock(mutex);
        while (true)
        {
            // Comparing rounds also serves a helper that wasn't waiting yet when the call went
            // out.
            called.wait(lock, [&] { return leaving || round != seen; });
            if (leaving)
                return;
            seen = round;
            const auto& work = *task;
            const int pieces = count;
            lock.unlock();
            TakePieces(work, pieces);
            lock.lock();
            if (--busy == 0)
                done.notify_one();
        }
    }

    std::mutex sharing, mutex;
    std::condition_variable called, done;
    std::vector<std::thread> threads;
    const std::function<void(int)>* task = nullptr;
    int count = 0, busy = 0, round = 0;
    std::atomic<int> next = 0;
    bool leaving = false;
};

} // namespace

void Workers::Share(int pieces, const std::function<void(int piece)>& work)
{
    if (pieces < 2)
    {
        for (int piece = 0; piece < pieces; ++piece)
            work(piece);
        return;
    }
    // Threads start only with the first split into two or more pieces.
    static Crew crew;
    crew.Share(pieces, work);
}

} // namespace stage

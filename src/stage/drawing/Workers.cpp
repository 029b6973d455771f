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

thread_local bool atWork = false;

class Crew
{
public:
    Crew()
    {
        // At most six threads with the calling one, to leave cores to the player's other programs.
        const unsigned helpers = std::clamp(std::thread::hardware_concurrency(), 1u, 6u) - 1;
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

    void Share(int pieces, const std::function<void(int)>& work, std::size_t helpers)
    {
        const std::lock_guard oneAtATime(sharing);
        {
            const std::lock_guard lock(mutex);
            task = &work;
            count = pieces;
            next = 0;
        }
        for (std::size_t i = 0; i < std::min(helpers, threads.size()); ++i)
            called.notify_one();
        TakePieces();
        std::unique_lock lock(mutex);
        done.wait(lock, [this] { return helping == 0; });
    }

private:
    bool PiecesLeft() const { return next < count; }

    void TakePieces()
    {
        atWork = true;
        for (int piece = next++; piece < count; piece = next++)
            (*task)(piece);
        atWork = false;
    }

    // A thread that wakes after all pieces are taken goes back to sleep, and Share doesn't wait for it.
    void Help()
    {
        std::unique_lock lock(mutex);
        while (true)
        {
            called.wait(lock, [this] { return leaving || PiecesLeft(); });
            if (leaving)
                return;
            ++helping;
            lock.unlock();
            TakePieces();
            lock.lock();
            if (--helping == 0)
                done.notify_one();
        }
    }

    std::mutex sharing, mutex;
    std::condition_variable called, done;
    std::vector<std::thread> threads;
    const std::function<void(int)>* task = nullptr;
    int count = 0, helping = 0;
    std::atomic<int> next = 0;
    bool leaving = false;
};

} // namespace

void Workers::Share(int pieces, const std::function<void(int piece)>& work, int worthAThread)
{
    const int helpers = (pieces - 1) / worthAThread;
    if (helpers < 1 || atWork)
    {
        for (int piece = 0; piece < pieces; ++piece)
            work(piece);
        return;
    }
    static Crew crew;
    crew.Share(pieces, work, static_cast<std::size_t>(helpers));
}

} // namespace stage

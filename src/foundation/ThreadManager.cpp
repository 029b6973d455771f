#include "foundation/ThreadManager.h"

#include "Guarded.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace
{

// Finishes what it has been given before the process ends.
class Worker
{
public:
    ~Worker()
    {
        Change([this] { ending = true; });
        thread.join();
    }
    void Add(Action<> task)
    {
        Change([&] { tasks.push_back(std::move(task)); });
    }
    void Wait()
    {
        std::unique_lock guard(lock);
        changed.wait(guard, [this] { return tasks.empty(); });
    }

private:
    template <class Step>
    void Change(Step step)
    {
        {
            const std::lock_guard guard(lock);
            step();
        }
        changed.notify_all();
    }
    void Work()
    {
        for (;;)
        {
            Action<> task;
            {
                std::unique_lock guard(lock);
                changed.wait(guard, [this] { return ending || !tasks.empty(); });
                if (tasks.empty())
                    return;
                task = tasks.front();
            }
            stage::Guarded("a task", "background", task);
            Change([this] { tasks.pop_front(); });
        }
    }

    std::mutex lock;
    std::condition_variable changed;
    std::deque<Action<>> tasks; // the first is under way
    bool ending = false;
    std::thread thread{[this]
                       {
                           Work();
                       }};
};

Worker& TheWorker()
{
    static Worker worker;
    return worker;
}

} // namespace

void ThreadManager::RunTask(Action<> action, Action<> callback)
{
    TheWorker().Add(
        [action = std::move(action), callback = std::move(callback)]
        {
            Run(action);
            Run(callback);
        });
}

void ThreadManager::Wait()
{
    TheWorker().Wait();
}

#pragma once
// Long work on a thread of its own, and the way back to the main thread. Neither may touch the world from
// there.
#include <any>
#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/world/component.h"

namespace block_templates {

// Begin() once, then DoWork() until it is stopped or fails.
class BlockEscapeWorker {
public:
    std::string error;                // to be read once it has stopped
    std::function<void()> OnStopped;  // on the worker's thread
    std::atomic<float> Progress = 0;

    virtual ~BlockEscapeWorker() = default;
    bool Stopping() const { return stopping; }
    bool Stopped() const { return stopped; }
    void Stop() { stopping = true; }  // after the current DoWork()
    void Run();

protected:
    virtual void Begin() = 0;
    virtual void DoWork() = 0;
    virtual void SetStopped();

private:
    std::atomic<bool> stopping = false, stopped = false;
};

// Holds a worker's thread, and calls back on the main thread. The end of the scene stops the worker.
class BlockEscapeWorkerBehaviour : public Component {
public:
    using Finished = std::function<void(BlockEscapeWorker&)>;
    static void StartWorker(std::shared_ptr<BlockEscapeWorker> worker, Finished finishedCallback);

    void frame() override;
    void destroyed() override;
    FIELDS()

private:
    std::shared_ptr<BlockEscapeWorker> worker;
    Finished finishedCallback;
    std::thread thread;
};

// Once it exists it outlives every scene, and makes in each frame the calls that any thread has left for it.
class LinePuzzleGame_InvokeOnMainThread : public Component {
public:
    static void CreateInstance();
    static void Action(std::function<void(const std::any&)> action, std::any arg = {});

    void frame() override;
    FIELDS()

private:
    static std::function<void()> takeNext();

    static inline std::mutex lock;
    static inline std::deque<std::function<void()>> actions;
};

}  // namespace block_templates

/*
 * Runs a worker on its own thread while a component looks each frame whether it has stopped, then
 * calls back and has the thread joined on destruction. Calls for the main thread go the other way,
 * through a queue under a lock that frame() empties.
 */
#include "games/block_templates/block_kit/threads.h"

#include "engine/world/world.h"

namespace block_templates {

void BlockEscapeWorker::Run() {
    try {
        Begin();
        while (!Stopping()) DoWork();
    } catch (const std::exception& failure) {
        error = failure.what();
    }
    // Reached after a failure too, and only once error is written, so whoever sees Stopped() can
    // read it.
    SetStopped();
}

void BlockEscapeWorker::SetStopped() {
    stopped = true;
    if (OnStopped) OnStopped();
}

void BlockEscapeWorkerBehaviour::StartWorker(std::shared_ptr<BlockEscapeWorker> worker,
                                             Finished finishedCallback) {
    auto& behaviour = makeObject("worker")->add<BlockEscapeWorkerBehaviour>();
    behaviour.worker = worker;
    behaviour.finishedCallback = std::move(finishedCallback);
    // The thread's own share of the pointer keeps the worker alive until Run() returns.
    behaviour.thread = std::thread([worker] { worker->Run(); });
}

void BlockEscapeWorkerBehaviour::frame() {
    if (!worker || !worker->Stopped()) return;
    destroy(Ref<Object>(object()));
    if (finishedCallback) finishedCallback(*worker);
}

void BlockEscapeWorkerBehaviour::destroyed() {
    if (!worker) return;
    worker->Stop();
    // Stopped() turns true shortly before the thread ends, and a thread must be joined before its
    // std::thread goes away.
    thread.join();
}

void LinePuzzleGame_InvokeOnMainThread::CreateInstance() {
    if (findOne<LinePuzzleGame_InvokeOnMainThread>()) return;
    Ref<Object> holder = makeObject("InvokeOnMainThread");
    holder->add<LinePuzzleGame_InvokeOnMainThread>();
    keepForever(*holder);
}

void LinePuzzleGame_InvokeOnMainThread::Action(std::function<void(const std::any&)> action, std::any arg) {
    const std::lock_guard held(lock);
    actions.push_back([action = std::move(action), arg = std::move(arg)] { action(arg); });
}

std::function<void()> LinePuzzleGame_InvokeOnMainThread::takeNext() {
    const std::lock_guard held(lock);
    if (actions.empty()) return {};
    // Moved out so that it runs after the lock is released; an action may then queue another,
    // which runs in the same frame.
    std::function<void()> next = std::move(actions.front());
    actions.pop_front();
    return next;
}

void LinePuzzleGame_InvokeOnMainThread::frame() {
    while (const std::function<void()> next = takeNext()) next();
}

}  // namespace block_templates

#include "engine/world/routine.h"

#include <deque>

#include "engine/base/log.h"
#include "engine/world/world_parts.h"

namespace {
using Strands = std::vector<std::shared_ptr<Strand>>;

struct Scheduler {
    Strands frames, steps, frameEnds;
    std::deque<std::shared_ptr<Strand>> ready;  // what they waited for is over
};

Scheduler& scheduler() {
    static Scheduler& all = *new Scheduler;  // outlives class-wide handles
    return all;
}

void unhook(Strand& strand) {
    if (!strand.host) return;
    (strand.before ? strand.before->after : WorldParts::routinesOf(*strand.host)) = strand.after;
    if (strand.after) strand.after->before = strand.before;
    strand.host = nullptr;
    strand.before = strand.after = nullptr;
}

void end(Strand& strand) {
    unhook(strand);
    strand.code = nullptr;
    for (auto& waiter : strand.waiters)
        if (!waiter->over()) scheduler().ready.push_back(waiter);
    strand.waiters.clear();
}

void resume(const std::shared_ptr<Strand>& strand) {
    if (strand->over()) return;
    if (strand->stopped) {
        strand->stop();
        return;
    }
    strand->executing = true;
    strand->code.resume();
}

void resumeReady() {
    auto& ready = scheduler().ready;
    while (!ready.empty()) {
        auto next = std::move(ready.front());
        ready.pop_front();
        resume(next);
    }
}

bool isDue(const Strand& strand) {
    switch (strand.wait.kind) {
        case Wait::Kind::frames:
            return frameNumber() >= strand.since + std::max(1, int(strand.wait.amount));
        case Wait::Kind::seconds:
            return frameNumber() > strand.since && gameTime() >= strand.due;
        case Wait::Kind::realSeconds:
            return frameNumber() > strand.since && realTime() >= strand.due;
        case Wait::Kind::condition:
            if (frameNumber() <= strand.since) return false;
            try {
                return strand.wait.condition();
            } catch (...) {
                logThrown(strand.owner.get(), "a routine's condition");
                return true;  // the routine finds the same fault itself and ends there
            }
        default:
            return true;
    }
}

// Whoever waits on goes back into the list; so does what begins to wait meanwhile.
void runList(Strands& list, bool all) {
    Strands now;
    now.swap(list);
    list.reserve(now.size());
    for (auto& strand : now) {
        if (strand->over()) continue;
        if (strand->stopped || all || isDue(*strand)) {
            resume(strand);
            resumeReady();
        } else {
            list.push_back(std::move(strand));
        }
    }
}
}  // namespace

Strand::~Strand() { unhook(*this); }

void Strand::stop() {
    if (over()) return;
    stopped = true;
    if (executing) return;  // goes when it reaches its next wait
    auto frame = code;
    end(*this);
    frame.destroy();
}

void PromiseBase::start(std::coroutine_handle<> code, Component* owner, Object* host) {
    strand->code = code;
    strand->executing = true;
    if (!host) return;
    strand->owner = owner;
    if (!host->shown()) {
        logWarning("{} starts no routine on the hidden object {}", owner->classInfo().name, host->path());
        strand->refused = true;
        return;
    }
    strand->host = host;
    Strand*& first = WorldParts::routinesOf(*host);
    strand->after = first;
    if (first) first->before = strand.get();
    first = strand.get();
}

PromiseBase::PromiseBase() : strand(std::make_shared<Strand>()) {}

std::suspend_never PromiseBase::final_suspend() noexcept {
    end(*strand);
    return {};
}

void PromiseBase::unhandled_exception() {
    try {
        throw;
    } catch (const Refused&) {
    } catch (...) {
        logThrown(strand->owner.get(), strand->owner ? "a routine" : "a task");
    }
}

void PromiseBase::Pause::begin(const std::shared_ptr<Strand>& strand, Wait wait) {
    strand->executing = false;
    strand->since = frameNumber();
    strand->due = wait.amount + (wait.kind == Wait::Kind::realSeconds ? realTime() : gameTime()) - 1e-6;
    strand->wait = std::move(wait);
    Scheduler& all = scheduler();
    (strand->wait.kind == Wait::Kind::step       ? all.steps
     : strand->wait.kind == Wait::Kind::frameEnd ? all.frameEnds
                                                 : all.frames)
        .push_back(strand);
}

void stopRoutinesOf(Object& object) {
    while (Strand* first = WorldParts::routinesOf(object)) {
        auto executing = first->executing;
        first->stop();
        if (executing) unhook(*first);
    }
}

void stopRoutinesOf(Component& component) {
    Strands mine;
    for (auto* list : {&scheduler().frames, &scheduler().steps, &scheduler().frameEnds})
        for (auto& strand : *list)
            if (strand->owner == &component) mine.push_back(strand);
    for (Strand* at = WorldParts::routinesOf(component.object()); at;) {
        Strand* next = at->after;
        if (at->owner == &component && at->executing) at->stopped = true;
        at = next;
    }
    for (auto& strand : mine) strand->stop();
}

void runRoutines() {
    resumeReady();
    runList(scheduler().frames, false);
}
void runStepRoutines() { runList(scheduler().steps, true); }
void runEndOfFrameRoutines() { runList(scheduler().frameEnds, true); }

void endRoutines() {
    Scheduler& all = scheduler();
    for (auto* list : {&all.frames, &all.steps, &all.frameEnds}) {
        Strands now;
        now.swap(*list);
        for (auto& strand : now) strand->stop();
    }
    all.ready.clear();
}

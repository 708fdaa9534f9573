/*
 * Runs coroutines as strands: one executes until it waits, then lies in the list for its kind of
 * wait or among the waiters of another strand. The run functions walk those lists and resume what
 * is due, and a strand that ends moves its waiters to the ready queue. Strands with an owner are
 * also linked to their host object and owner component, so that either can stop them. A strand
 * that is stopped while executing is only marked, and is destroyed after it has reached a wait.
 */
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

using Link = Strand::Link Strand::*;

void link(Strand& strand, Link list, Strand*& first) {
    // toMe points at whichever pointer leads here, the head of the list or the previous strand's
    // next, so unlinking needs neither the head nor a search.
    strand.*list = {&first, first};
    if (first) (first->*list).toMe = &(strand.*list).next;
    first = &strand;
}

void unlink(Strand& strand, Link list) {
    // Leaves an empty link behind, which makes a second unlink harmless; end and the destructor
    // both do it.
    auto [toMe, next] = std::exchange(strand.*list, {});
    if (toMe) *toMe = next;
    if (next) (next->*list).toMe = toMe;
}

void unlink(Strand& strand) {
    unlink(strand, &Strand::onHost);
    unlink(strand, &Strand::onOwner);
}

// All are marked before the first one goes, so that none takes the end of another for its turn to go on. One
// that is executing stays in the list until it has reached its wait.
void stopAll(Strand* first, Link list) {
    // Owning them keeps the later ones alive while stopping an earlier one destroys frames and
    // changes the list.
    Strands all;
    for (Strand* at = first; at; at = (at->*list).next) {
        at->stopped = true;
        all.push_back(at->shared_from_this());
    }
    for (auto& strand : all) strand->stop();
}

void enter(Strand& strand) {
    strand.executing = true;
    // Strands can start or resume inside one another, so the component that was acting is kept for
    // leave to put back.
    strand.caller = std::exchange(actingComponent, strand.owner);
}

void leave(Strand& strand) {
    strand.executing = false;
    actingComponent = strand.caller;
}

void end(Strand& strand) {
    unlink(strand);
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
    enter(*strand);
    strand->code.resume();
}

void resumeReady() {
    auto& ready = scheduler().ready;
    while (!ready.empty()) {
        // Taken out before it is resumed, since it may add to the queue itself.
        auto next = std::move(ready.front());
        ready.pop_front();
        resume(next);
    }
}

bool isDue(const Strand& strand) {
    switch (strand.wait.kind) {
        case Wait::Kind::frames:
            // A wait of 3 begun in frame 10 is due in frame 13; 0 counts as 1.
            return frameNumber() >= strand.since + std::max(1, int(strand.wait.amount));
        case Wait::Kind::seconds:
            // The frame test keeps a wait of zero seconds from going on within the frame it began
            // in.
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
    // Strands that wait again land in the emptied list, so this pass does not meet them a second
    // time.
    Strands now;
    now.swap(list);
    list.reserve(now.size());
    for (auto& strand : now) {
        if (strand->over()) continue;
        if (strand->stopped || all || isDue(*strand)) {
            resume(strand);
            // Whoever waited for that strand goes on at once, not a frame later.
            resumeReady();
        } else {
            list.push_back(std::move(strand));
        }
    }
}
}  // namespace

Strand::~Strand() { unlink(*this); }

void Strand::stop() {
    if (over()) return;
    stopped = true;
    if (executing) return;  // goes when it reaches its next wait
    // end clears the handle, so it is copied first. The frame goes last: destroying its locals can
    // stop further strands, which must find this one already detached.
    auto frame = code;
    end(*this);
    frame.destroy();
}

void PromiseBase::start(std::coroutine_handle<> code, Component* owner, Object* host) {
    strand->code = code;
    strand->owner = owner;
    strand->isTask = !owner;
    // Entered even if refused below, because final_suspend leaves in either case.
    enter(*strand);
    // A task has no owner and is linked nowhere, so stopping an object or component does not reach
    // it through these lists.
    if (!owner) return;
    if (!host->shown()) {
        logWarning("{} starts no routine on the hidden object {}", owner->classInfo().name, host->path());
        strand->refused = true;
        return;
    }
    link(*strand, &Strand::onHost, WorldParts::routinesOf(*host));
    link(*strand, &Strand::onOwner, WorldParts::routinesOf(*owner));
}

PromiseBase::PromiseBase() : strand(std::make_shared<Strand>()) {}

std::suspend_never PromiseBase::final_suspend() noexcept {
    leave(*strand);
    end(*strand);
    // Not suspending at the end lets the coroutine free its own frame, so nobody may destroy it
    // after this.
    return {};
}

void PromiseBase::unhandled_exception() {
    try {
        // Thrown again only to tell the kinds apart: Refused ends quietly, anything else is
        // logged, and neither reaches whoever resumed the coroutine.
        throw;
    } catch (const Refused&) {
    } catch (...) {
        logThrown(strand->owner.get(), strand->owner ? "a routine" : "a task");
    }
}

void PromiseBase::Pause::begin(const std::shared_ptr<Strand>& strand, Wait wait) {
    leave(*strand);
    strand->since = frameNumber();
    // Slightly early, so that rounding in the clock does not cost another frame. It must be worked
    // out before the wait is moved away.
    strand->due = wait.amount + (wait.kind == Wait::Kind::realSeconds ? realTime() : gameTime()) - 1e-6;
    strand->wait = std::move(wait);
    Scheduler& all = scheduler();
    // It was stopped while executing and cannot be destroyed in the middle of suspending, so the
    // ready queue does it.
    if (strand->stopped) return all.ready.push_back(strand);
    (strand->wait.kind == Wait::Kind::step       ? all.steps
     : strand->wait.kind == Wait::Kind::frameEnd ? all.frameEnds
                                                 : all.frames)
        .push_back(strand);
}

// Only a task outlives the routine that waits for it. A task itself is never stopped without being asked to.
EndOf::~EndOf() {
    if (other && waiting->stopped && (!other->isTask || other->tied || waiting->isTask)) other->stop();
}

// A stopped strand suspends even when the other is over; going on would run code after its stop.
bool EndOf::await_ready() const { return !waiting->stopped && (!other || other->over()); }

void EndOf::await_suspend(std::coroutine_handle<>) const {
    leave(*waiting);
    if (waiting->stopped) scheduler().ready.push_back(waiting);
    else other->waiters.push_back(waiting);
}

void stopRoutinesOf(Object& object) { stopAll(WorldParts::routinesOf(object), &Strand::onHost); }
void stopRoutinesOf(Component& component) { stopAll(WorldParts::routinesOf(component), &Strand::onOwner); }

void dropRoutinesOf(Object& object) {
    stopRoutinesOf(object);
    while (Strand* executing = WorldParts::routinesOf(object)) unlink(*executing, &Strand::onHost);
}

void dropRoutinesOf(Component& component) {
    stopRoutinesOf(component);
    while (Strand* executing = WorldParts::routinesOf(component)) unlink(*executing, &Strand::onOwner);
}

void runRoutines() {
    resumeReady();
    runList(scheduler().frames, false);
}
// These lists hold no times, so everything in them goes on at each pass.
void runStepRoutines() { runList(scheduler().steps, true); }
void runEndOfFrameRoutines() { runList(scheduler().frameEnds, true); }

void endRoutines() {
    Scheduler& all = scheduler();
    for (auto* list : {&all.frames, &all.steps, &all.frameEnds}) {
        Strands now;
        now.swap(*list);
        for (auto& strand : now) strand->stop();
    }
    // Comes last, because stopping the listed strands queues their waiters here, and stopping
    // those can queue more.
    while (!all.ready.empty()) {
        auto next = std::move(all.ready.front());
        all.ready.pop_front();
        next->stop();
    }
}

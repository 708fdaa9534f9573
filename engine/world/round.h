#pragma once
// Everything that belongs to one round or page and must end with it: a delayed step, a tween or a sequence
// that outlives its round is the commonest fault of all.
//
//     Round round;
//     round.add(after(1, [this] { deal(); }));
//     round.add(moveTo(*card, place, 0.3f));
//     round.end();
#include "engine/world/routine.h"
#include "engine/world/timers.h"
#include "engine/world/tween.h"

class Round {
public:
    Round() = default;
    Round(const Round&) = delete;
    Round& operator=(const Round&) = delete;
    ~Round() { end(); }

    template <class Handle>
    Handle add(Handle handle) {
        put({[handle] { finish(handle); }, [handle] { return isRunning(handle); }});
        return handle;
    }
    void end();
    bool running() const;  // anything of it

private:
    struct End {
        std::function<void()> finish;
        std::function<bool()> running;
    };
    static void finish(const Routine& routine) { routine.stop(); }
    static void finish(const Timer& timer) { timer.cancel(); }
    static void finish(const Tween& tween) { tween.end(); }
    static bool isRunning(const Routine& routine) { return routine.running(); }
    static bool isRunning(const Timer& timer) { return timer.pending(); }
    static bool isRunning(const Tween& tween) { return tween.running(); }
    void put(End end);

    std::vector<End> ends;
    size_t tidyAt = 32;
};

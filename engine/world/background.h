#pragma once
// Work that would hold up a frame, such as decoding a file:
//
//     Image image = co_await inBackground([bytes] { return decode(bytes); });
//
// It runs on a thread of its own and must not touch the world. On a virtual clock it takes no time, so that
// tests and tools see the same frames in every run.
#include <future>

#include "engine/base/clock.h"
#include "engine/world/routine.h"

namespace background {
template <class Work>
Task<std::invoke_result_t<Work>> run(Work work) {
    auto result = std::async(std::launch::async, std::move(work));
    if (clockIsVirtual()) result.wait();
    while (result.wait_for(std::chrono::seconds(0)) != std::future_status::ready) co_await nextFrame();
    co_return result.get();
}
}  // namespace background

// The work may use what its caller holds: a routine that is stopped meanwhile waits for the thread before it
// goes.
template <class Work>
Task<std::invoke_result_t<Work>> inBackground(Work work) {
    return background::run(std::move(work)).tied();
}

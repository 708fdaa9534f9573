#pragma once
#include <malloc.h>

#include "engine/world/pch.h"

// Left to itself the allocator learns to keep blocks as large as a picture, and then holds on to hundreds of
// megabytes from games that are long over. With a fixed limit they go back to the system when they are freed.
inline void keepMemoryLow() {
    // Drawing without a graphics card takes and frees some 20 MB in every frame: those must stay.
    constexpr int large = 256 << 10, mostSpare = 32 << 20;  // bytes
    mallopt(M_MMAP_THRESHOLD, large);
    mallopt(M_TRIM_THRESHOLD, mostSpare);
    // Threads that read pictures and sounds share one store; each would keep the gaps in its own.
    mallopt(M_ARENA_MAX, 2);
    // The gaps that the old scene leaves among the small blocks go back too, and those of opening the new
    // one.
    constexpr int opened = 30;  // frames
    static int frames = 0;
    static PhaseHook trimming(Phase::sceneLeft, 100, [] {
        malloc_trim(0);
        frames = 0;
    });
    static PhaseHook trimmingAgain(Phase::layout, 100, [] {
        if (++frames == opened) malloc_trim(0);
    });
}

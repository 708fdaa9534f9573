#pragma once
// What is remembered of each level, each chapter and all together.

namespace physics_drawing::help_shower {

struct Progress {
    static int levelStars(int level);
    static int chapterStars(int chapter);
    static int totalStars();
    static int unlocked();  // up to this level

    static void prepare(int played);           // at each start of the scene; `played` before, or 0
    static void record(int level, int stars);  // better ones count
    static int levelToGoOn();
};

}  // namespace physics_drawing::help_shower

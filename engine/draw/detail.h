#pragma once
// How finely solid things are drawn. While frames stay slow it gives way step by step, and it comes back when
// the machine has time to spare. Texts, buttons and flat games never lose anything.
#include <cstddef>
#include <vector>

struct Detail {
    float resolution;  // of the 3D picture, as a share of the window's
    bool smooth;       // edges, by several samples a pixel
    int shadowSide;    // pixels of the sun's picture; 0: no shadows
    int shadowTaps;    // the more, the softer a shadow's edge
    float roughness;   // pixels by which a round shape may be off
};

// Shadows go last: they tell a child where a thing is above the ground. A resolution between a half and the
// whole gains nothing without a graphics card, since enlarging the picture takes what it saves.
inline constexpr Detail details[] = {
    {1, true, 2048, 8, 0.3f},     {1, false, 1024, 4, 1},    {1, false, 1024, 1, 1},
    {0.5f, false, 1024, 1, 1.2f}, {0.5f, false, 0, 0, 1.5f},
};
constexpr int coarsestDetail = int(std::size(details)) - 1;

// Finds the finest level that a machine keeps up with.
class DetailChooser {
public:
    explicit DetailChooser(int finest = 0) : finest(finest), now(finest) {}
    void frameTook(double seconds);
    int level() const { return now; }

private:
    void judge(double usual, double span);

    int finest, now;
    std::vector<double> lengths;  // of the frames since the last judgement
    double gathered = 0;
    double lengthBefore = 0;  // of frames before the step down that was just taken
    double screensPace = 0;   // frames this long are the screen's doing
    double calm = 0;          // seconds at full speed
    int failedTries = 0;
    bool trying = false;  // the last step went up
};

const Detail& detail();
int detailLevel();
void fixDetail(int level);
// For the app, once its window is open. Without a graphics card the finest level is too slow and takes 60 MB.
void suitDetailToMachine();
inline bool drawnByProcessor = false;  // there is no graphics card
// The loop that shows frames tells how long each took. Without it, all is drawn at its finest.
void noteFrameLength(double seconds);

// What has gone to the graphics card; whoever measures sets it back.
struct DrawCounts {
    int calls = 0, triangles = 0;
    bool solids = false;
    void add(size_t corners) { calls++, triangles += int(corners / 3); }
};
inline DrawCounts drawCounts;

#pragma once
// A picture to draw on instead of the screen, for engine/draw alone.
#include "engine/draw/picture.h"

class Offscreen {
public:
    // What is drawn from now on lands here, in the framebuffer that it answers. With smooth edges for solid
    // things, which have none themselves.
    unsigned begin(glm::ivec2 size, bool smooth, bool depth = true);
    // The picture is done, and drawing goes on where it was before.
    void end();
    void release();
    glm::ivec2 size() const { return full; }
    unsigned texture = 0;  // its first row is the lowest
    unsigned depths = 0;   // a texture too, unless its edges are smooth

private:
    void make(glm::ivec2 size, bool smooth, bool depth);

    glm::ivec2 full{0};
    bool isSmooth = false;
    unsigned frame = 0, smoothFrame = 0, smoothColor = 0, depthBuffer = 0;
    int before = 0, areaBefore[4]{};
};

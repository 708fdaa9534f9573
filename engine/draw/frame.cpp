/*
 * Reads the viewport back from OpenGL as an upright picture without transparency, and can save it.
 */
#include "engine/draw/frame.h"

#include <epoxy/gl.h>

Pixels readFrame() {
    int view[4];
    glGetIntegerv(GL_VIEWPORT, view);
    Pixels frame(view[2], view[3]);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(view[0], view[1], frame.width, frame.height, GL_RGBA, GL_UNSIGNED_BYTE, frame.bytes.data());
    size_t row = size_t(frame.width) * 4;
    // OpenGL gives the lowest row first, so rows trade places around the middle; an odd middle row
    // stays.
    for (int y = 0; y < frame.height / 2; y++)
        std::swap_ranges(frame.at(0, y), frame.at(0, y) + row, frame.at(0, frame.height - 1 - y));
    for (size_t i = 3; i < frame.bytes.size(); i += 4) frame.bytes[i] = 255;  // a screen has no holes
    return frame;
}

void finishFrame() { glFinish(); }

void saveFrame(const std::string& path) { writeFile(path, encodePng(readFrame())); }

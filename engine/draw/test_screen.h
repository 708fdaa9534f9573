#pragma once
// For tests: a real graphics context without a window, and what was drawn on it.
#include <epoxy/gl.h>

#include "engine/device/window.h"
#include "engine/draw/frame.h"
#include "engine/draw/painter.h"

class TestScreen {
public:
    TestScreen(int width, int height) {
        openWindow({.width = width, .height = height, .offscreen = true});
        glViewport(0, 0, width, height);
    }
    void clear(Color color) {
        glClearColor(color.r, color.g, color.b, 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    }
    Pixels read() { return readFrame(); }
    Color colorAt(int x, int y) { return Picture::fromPixels(read()).pixel(x, y); }
};

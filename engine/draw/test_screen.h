#pragma once
// For tests: a real graphics context without a window, and what was drawn on it.
#include <SDL.h>
#include <epoxy/gl.h>

#include "engine/draw/frame.h"
#include "engine/draw/painter.h"

class TestScreen {
public:
    TestScreen(int width, int height) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        SDL_Init(SDL_INIT_VIDEO);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        window = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
        SDL_GL_CreateContext(window);
        glViewport(0, 0, width, height);
    }
    void clear(Color color) {
        glClearColor(color.r, color.g, color.b, 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    }
    Pixels read() { return readFrame(); }
    Color colorAt(int x, int y) { return Picture::fromPixels(read()).pixel(x, y); }

private:
    SDL_Window* window;
};

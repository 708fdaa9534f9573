#pragma once
// The window, with an OpenGL ES 3.0 context, and its screen as games see it: there a pixel is 1/1080 of the
// window's short side, so play is the same on every device. Points count from the lower left.
#include "engine/base/math.h"

// ---- For games

Vec2 screenSize();                   // (1920, 1080) on most screens; also when there is no window
Bounds2D safeArea();                 // the part that no notch or rounded corner covers
Vec2 screenPoint(Vec2 windowPoint);  // from real pixels, counted from the upper left

enum class Orientation { free, landscape, portrait };
Orientation orientation();  // as last set
void setOrientation(Orientation orientation);
bool isFullScreen();            // over the whole screen, without a frame
void setFullScreen(bool full);  // a window keeps its size for the way back
void keepAwake(bool awake);     // the screen never dims; on from the start
// Said in each frame in which somebody can write, with the place of the line: beside it the input method
// lists its words. Otherwise that is off, or it would keep the letters from the games.
void writeAt(Vec2 screenPoint);

// ---- For the main loop and the renderer

struct WindowOptions {
    int width = 1600, height = 900;  // real pixels
    bool offscreen = false;          // no display needed
    const char* title = "";
};
void openWindow(const WindowOptions& options);  // throws when the machine can't; the context is current
void closeWindow();
bool windowOpen();
bool hasGraphicsCard();                    // or the processor draws
glm::ivec2 windowPixels();                 // what to draw on
void resizeWindow(int width, int height);  // tests call it without a window
void showPicture();                        // what was drawn appears
bool somebodyWrites();                     // writeAt was called since the last frame

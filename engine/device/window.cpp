#include "engine/device/window.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/device/lock_screen.h"

namespace {
constexpr float gamePixels = 1080;  // along the short side
constexpr float lineHeight = 80;    // of what is written

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
glm::ivec2 pixels{1920, 1080};
Orientation wanted = Orientation::landscape;
bool written = false;  // since the last frame

struct Place {
    glm::ivec2 corner;  // of its frame
    glm::ivec2 size;
    bool maximized;
};
std::optional<Place> beforeTurn, beforeFullScreen;  // of the window, for the way back

[[noreturn]] void fail(const char* what) {
    throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

SDL_Window* makeWindow(const char* title, int width, int height) {
    SDL_Window* made = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                        SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!made) fail("no window");
    return made;
}

bool offscreen() { return SDL_GetCurrentVideoDriver() == std::string("offscreen"); }

struct Frame {
    glm::ivec2 before{0}, after{0};  // at the upper left and at the lower right
};
Frame frameNow() {
    Frame now;
    SDL_GetWindowBordersSize(window, &now.before.y, &now.before.x, &now.after.y, &now.after.x);
    return now;
}

// What windows may cover of this one's display, or of another one when it was switched off.
SDL_Rect desk() {
    SDL_Rect area{};
    SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &area);
    for (int i = 0; area.w <= 0 && i < SDL_GetNumVideoDisplays(); i++) SDL_GetDisplayUsableBounds(i, &area);
    return area;
}

// In the middle of the window's display, in this shape, and no larger than there is room with the frame.
Place insideDisplay(glm::ivec2 size) {
    constexpr float most = 0.98f;  // of the room: the frame of a maximized window is thinner
    const SDL_Rect area = desk();
    const Frame frame = frameNow();
    const glm::ivec2 room = glm::ivec2(area.w, area.h) - frame.before - frame.after;
    const Vec2 fit = Vec2(room) * most / Vec2(size);
    size = Vec2(size) * std::min({1.f, fit.x, fit.y});
    return {glm::ivec2(area.x, area.y) + (room - size) / 2, size, false};
}

Place placeNow() {
    Place now{{}, {}, bool(SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED)};
    SDL_GetWindowPosition(window, &now.corner.x, &now.corner.y);
    now.corner -= frameNow().before;
    SDL_GetWindowSize(window, &now.size.x, &now.size.y);
    return now;
}

// Not where the window was before somebody moved it, or before that screen was taken away.
bool onThisDisplay(const Place& place) {
    const SDL_Rect area = desk();
    const SDL_Point middle{place.corner.x + place.size.x / 2, place.corner.y + place.size.y / 2};
    return SDL_PointInRect(&middle, &area);
}

void place(const Place& wanted) {
    const Place there = onThisDisplay(wanted) ? wanted : insideDisplay(wanted.size);
    SDL_SetWindowSize(window, there.size.x, there.size.y);
    const glm::ivec2 inside = there.corner + frameNow().before;  // none yet, just after full screen
    SDL_SetWindowPosition(window, inside.x, inside.y);
    if (wanted.maximized) SDL_MaximizeWindow(window);
}
}  // namespace

void openWindow(const WindowOptions& options) {
    if (window) return resizeWindow(options.width, options.height);
    if (options.offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // fingers drive the pointer by our own rule
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the first press after another window counts, too
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");      // input methods show the letters being composed
    if (SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) < 0) fail("no display");
    // As after `su`, where it would run on unseen. Only tests and tools want that.
    if (offscreen() && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) throw std::runtime_error("no display");
    SDL_GL_LoadLibrary(nullptr);  // once more than it is let go: drivers don't like to be unloaded
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    window = makeWindow(options.title, options.width, options.height);
    context = SDL_GL_CreateContext(window);
    if (!context) fail("no OpenGL ES 3.0 (LIBGL_ALWAYS_SOFTWARE=1 does without the graphics card)");
    SDL_GL_SetSwapInterval(1);
    keepAwake(true);
    if (!offscreen()) {
        SDL_PumpEvents();  // tells about the window's frame
        // As large a part of a dense screen as of a usual one: not every desktop enlarges the windows there.
        // Without a graphics card games would be too slow in it.
        const SDL_Rect area = desk();
        const float larger =
            hasGraphicsCard() ? std::max(1.f, std::min(float(area.w) / 1920, float(area.h) / 1080)) : 1;
        // Some desktops maximize a large window at once, and then don't hear of another size.
        if (!placeNow().maximized) place(insideDisplay(Vec2(options.width, options.height) * larger));
        hearLockScreen();
    }
    pixels = windowPixels();
}

bool hasGraphicsCard() {
    const auto* card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return !card || !std::string_view(card).starts_with("llvmpipe");
}

void closeWindow() {
    if (!window) return;
    SDL_GL_DeleteContext(std::exchange(context, nullptr));
    SDL_DestroyWindow(std::exchange(window, nullptr));
}

bool windowOpen() { return window; }

glm::ivec2 windowPixels() {
    if (window) SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
    return pixels;
}

void resizeWindow(int width, int height) {
    if (isFullScreen()) return;
    pixels = {width, height};
    if (!window) return;
    if (!offscreen()) return SDL_SetWindowSize(window, width, height);
    // An offscreen picture keeps its first size, so the context moves to a new one.
    SDL_Window* old = std::exchange(window, makeWindow(SDL_GetWindowTitle(window), width, height));
    if (SDL_GL_MakeCurrent(window, context) < 0) fail("no offscreen window");
    SDL_DestroyWindow(old);
    SDL_GL_MakeCurrent(nullptr, nullptr);  // only at such a change does the driver let go of the old picture
    SDL_GL_MakeCurrent(window, context);
}

void showPicture() {
    if (!window) return;
    SDL_GL_SwapWindow(window);
    if (offscreen()) glFinish();  // no screen holds the frames back, and they would pile up
}

Vec2 screenSize() {
    Vec2 size(glm::max(windowPixels(), 1));
    return size * (gamePixels / std::min(size.x, size.y));
}

// Notches and round corners are a phone's; nothing on the devices that we run on reports them.
Bounds2D safeArea() { return {{0, 0}, screenSize()}; }

Vec2 screenPoint(Vec2 windowPoint) {
    glm::ivec2 size = pixels;
    if (window) SDL_GetWindowSize(window, &size.x, &size.y);  // points, of which a dense screen has fewer
    Vec2 part = windowPoint / Vec2(glm::max(size, 1));
    return Vec2(part.x, 1 - part.y) * screenSize();
}

Orientation orientation() { return wanted; }

void setOrientation(Orientation orientation) {
    wanted = orientation;
    glm::ivec2 size = pixels;
    if (window) SDL_GetWindowSize(window, &size.x, &size.y);
    auto fits = [&](glm::ivec2 shape) {
        return orientation == Orientation::free ||
               (shape.y > shape.x) == (orientation == Orientation::portrait);
    };
    if (fits(size) || isFullScreen()) return;
    if (!window || offscreen()) return resizeWindow(size.y, size.x);

    Place now = placeNow();
    if (now.maximized) {
        SDL_RestoreWindow(window);
        now = insideDisplay(size);  // once it is no longer maximized
        now.maximized = true;
    }
    const auto former = std::exchange(beforeTurn, now);
    place(former && fits(former->size) ? *former : insideDisplay({size.y, size.x}));
}

bool isFullScreen() { return window && (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN); }

// Without a window manager nobody else gives the window its new size. With one, that changes nothing.
void setFullScreen(bool full) {
    if (!window || offscreen() || full == isFullScreen()) return;
    if (full) beforeFullScreen = placeNow();
    if (full && !beforeFullScreen->maximized) {
        SDL_Rect screen{};
        SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(window), &screen);
        place({{screen.x, screen.y}, {screen.w, screen.h}, false});
    }
    SDL_SetWindowFullscreen(window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    if (full || !beforeFullScreen) return;
    const Place before = *std::exchange(beforeFullScreen, {});
    if (before.maximized) SDL_MaximizeWindow(window);  // not every window manager remembers
    else place(before);
}

void keepAwake(bool awake) {
    if (window) awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void writeAt(Vec2 screenPoint) {
    if (!window) return;
    glm::ivec2 size;
    SDL_GetWindowSize(window, &size.x, &size.y);
    const float scale = float(size.y) / screenSize().y;
    const SDL_Rect line{int(screenPoint.x * scale), int(size.y - (screenPoint.y + lineHeight / 2) * scale), 1,
                        int(lineHeight * scale)};
    SDL_SetTextInputRect(&line);
    written = true;
}

bool somebodyWrites() { return std::exchange(written, false); }

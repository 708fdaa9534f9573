// The drawing of the world: one camera after the other, each onto its part of the screen.
#include <epoxy/gl.h>

#include <list>

#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/detail.h"
#include "engine/draw/drawn.h"
#include "engine/draw/effects.h"
#include "engine/draw/hidden.h"
#include "engine/draw/offscreen.h"
#include "engine/draw/screen_effects.h"

namespace {
void clear(const Background& behind) {
    if (behind.none) return;
    Color top = behind.top, bottom = behind.bottom;
    if (eyesKeptApart()) top = bottom = Color::black;
    if (top == bottom) {
        glClearColor(top.r, top.g, top.b, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        return;
    }
    showGradient(top, bottom);
}

// Cameras of one size share a picture to draw on. Such pictures are large, so none outlasts its use.
struct Kept {
    Offscreen picture;
    bool used = true;  // in this frame
};
std::list<Kept>& keptPictures() {
    static auto& all = *new std::list<Kept>;
    return all;
}

Offscreen& offscreenFor(glm::ivec2 size) {
    std::list<Kept>& all = keptPictures();
    auto found = std::ranges::find(all, size, [](const Kept& kept) { return kept.picture.size(); });
    Kept& kept = found != all.end() ? *found : all.emplace_back();
    kept.used = true;
    return kept.picture;
}

void releaseUnusedPictures() {
    std::erase_if(keptPictures(), [](Kept& kept) {
        if (std::exchange(kept.used, false)) return false;
        kept.picture.release();
        return true;
    });
}

void draw(Camera& camera) {
    static Painter& painter = *new Painter;
    View view = camera.view();
    painter.begin(view);
    paintThings(painter, camera);
    painter.arrange();

    Vec2 window(windowPixels());
    Vec2 low = glm::round(Vec2(camera.part.x, camera.part.y) * window),
         high = glm::round(Vec2(camera.part.z, camera.part.w) * window);
    Ref<ScreenEffects> effects = camera.object().get<ScreenEffects>();
    if (effects && !(effects->on() && effects->changes())) effects = {};
    bool onPicture = camera.pictureSize != Vec2(0);

    glm::ivec2 size = onPicture ? glm::ivec2(camera.pictureSize) : glm::ivec2(high - low);
    if (size.x <= 0 || size.y <= 0) return;
    glViewport(int(low.x), int(low.y), int(high.x - low.x), int(high.y - low.y));
    glScissor(int(low.x), int(low.y), int(high.x - low.x), int(high.y - low.y));
    bool smooth = painter.hasSolids() && detail().smooth;
    // Effects change texts too, so those can't be drawn afterwards.
    bool coarse = painter.hasSolids() && detail().resolution < 1 && !(effects && painter.keepsSharp());
    if (!onPicture && !effects && !smooth && !coarse) {
        glEnable(GL_SCISSOR_TEST);  // clearing knows no viewport
        clear(camera.background);
        glDisable(GL_SCISSOR_TEST);
        return painter.send();
    }
    auto clearAll = [&] {
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
        clear(camera.background);
    };
    if (onPicture) {
        camera.picture().beginDrawing(smooth);
        clearAll();
        painter.send();
        return camera.picture().endDrawing();
    }
    if (coarse) size = glm::ceil(Vec2(size) * detail().resolution);
    Offscreen& picture = offscreenFor(size);
    picture.begin(size, smooth);
    clearAll();
    bool textsAfterwards = coarse && painter.keepsSharp();
    auto show = [&] {
        picture.end();
        if (effects) showOffscreen(picture, *effects);
        else showOffscreen(picture, camera.background.none, textsAfterwards);
    };
    if (textsAfterwards) return painter.send(show);
    painter.send();
    show();
}

bool covered = false;  // in the next frame

void drawWorld() {
    if (!windowOpen()) return;
    glm::ivec2 size = windowPixels();
    glViewport(0, 0, size.x, size.y);
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    const bool hidden = std::exchange(covered, false) || (worldIsHidden && worldIsHidden());
    for (Camera* camera : shownCameras())
        if (!camera->blind && (!hidden || camera->pictureSize != Vec2(0))) draw(*camera);
    releaseUnusedPictures();
    glViewport(0, 0, size.x, size.y);
}
PhaseHook drawing(Phase::draw, 0, drawWorld);

// A driver without a graphics card draws several pictures at once, and holds what each of them needed until
// it takes up another one in its place. So some tiny ones take up all places, behind one that keeps it busy
// and can't be seen.
void makeDriverForget() {
    constexpr int atOnce = 8, side = 8, layers = 4;
    if (!windowOpen()) return;
    const glm::ivec2 size = windowPixels();
    glViewport(0, 0, size.x, size.y);
    glDisable(GL_SCISSOR_TEST);
    for (int i = 0; i < layers; i++) showGradient(Color::black.withAlpha(0), Color::black.withAlpha(0));
    glFlush();
    Offscreen tiny;
    for (int i = 0; i < atOnce; i++) {
        tiny.begin(glm::ivec2(side), false, false);
        glClear(GL_COLOR_BUFFER_BIT);
        glFlush();
        tiny.end();
    }
    tiny.release();
    glFinish();  // or the next frame would need places of its own
}
PhaseHook forgetting(Phase::sceneLeft, 50, makeDriverForget);
}  // namespace

void letGoOfWorld() {
    if (!windowOpen()) return;
    covered = true;
    for (Kept& kept : keptPictures()) kept.picture.release();
    keptPictures().clear();
    makeDriverForget();
}

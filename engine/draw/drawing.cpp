// The drawing of the world: one camera after the other, each onto its part of the screen.
#include <epoxy/gl.h>

#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/drawn.h"
#include "engine/draw/effects.h"
#include "engine/draw/offscreen.h"
#include "engine/draw/screen_effects.h"

namespace {
void clear(const Background& behind) {
    glDepthMask(true);
    glClear(GL_DEPTH_BUFFER_BIT);
    if (behind.none) return;
    Color top = behind.top, bottom = behind.bottom;
    if (top == bottom) {
        glClearColor(top.r, top.g, top.b, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        return;
    }
    static Painter& painter = *new Painter;
    painter.begin(View::ofPixels({1, 1}));
    Painter::Corner corners[] = {
        {{0, 0, 0}, {}, bottom}, {{1, 0, 0}, {}, bottom}, {{1, 1, 0}, {}, top}, {{0, 1, 0}, {}, top}};
    uint32_t numbers[] = {0, 1, 2, 0, 2, 3};
    painter.triangles({}, corners, numbers);
    painter.finish();
}

void draw(Camera& camera) {
    static Painter& painter = *new Painter;
    static Offscreen& common = *new Offscreen;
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
    if (!onPicture && !effects && !painter.hasSolids()) {
        glEnable(GL_SCISSOR_TEST);  // clearing knows no viewport
        clear(camera.background);
        glDisable(GL_SCISSOR_TEST);
        return painter.send();
    }
    if (onPicture) camera.picture().beginDrawing(painter.hasSolids());
    else common.begin(size, painter.hasSolids());
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    clear(camera.background);
    painter.send();
    if (onPicture) return camera.picture().endDrawing();
    common.end();
    showOffscreen(common, effects.get());
}

void drawWorld() {
    if (!windowOpen()) return;
    glm::ivec2 size = windowPixels();
    glViewport(0, 0, size.x, size.y);
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    for (Camera* camera : shownCameras())
        if (!camera->blind) draw(*camera);
    glViewport(0, 0, size.x, size.y);
}
PhaseHook drawing(Phase::draw, 0, drawWorld);
}  // namespace

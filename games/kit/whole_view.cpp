#include "games/kit/whole_view.h"

#include "engine/draw/camera.h"

void WholeView::lateFrame() {
    constexpr float wide = 16 / 9.0f;
    Ref<Camera> camera = get<Camera>();
    camera->size = size * std::max(wide / camera->aspect(), 1.0f);
}

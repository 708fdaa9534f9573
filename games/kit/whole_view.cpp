#include "games/kit/whole_view.h"

#include "engine/draw/camera.h"

void WholeView::lateFrame() {
    constexpr float wide = 16 / 9.0f;
    Ref<Camera> camera = get<Camera>();
    float more = std::max(wide / camera->aspect(), 1.0f);
    if (camera->perspective)
        camera->fieldOfView = 2 * degrees(std::atan(std::tan(radians(fieldOfView / 2)) * more));
    else camera->size = size * more;
}

#include "host/overlays/page_sheet.h"

#include "engine/ui/canvas.h"

void PageSheet::enabled() {
    join(*this);
    spread();
}

void PageSheet::spread() {
    Ref<Canvas> canvas = canvasOf(object());
    if (!canvas) return;
    Vec2 sheet = canvas->object().rectangle()->size();
    Vec2 page = sheet.x >= sheet.y ? Vec2(1920, 1080) : Vec2(1080, 1920);
    float scale = std::min(sheet.x / page.x, sheet.y / page.y);
    Rectangle& own = *object().rectangle();
    if (same(own.size(), sheet / scale) && same(object().localScale(), Vec3(scale))) return;
    object().setLocalScale(scale);
    own.setSize(sheet / scale);
}

#include "games/kit/headset_numbers.h"

#include <map>

#include "engine/ui/button.h"
#include "games/kit/played_with.h"
#include "host/headset/vr_camera_control.h"

FIELDS_HERE(HeadsetNumbers)

namespace {
constexpr float gap = 40, rowHeight = 130;
}

void HeadsetNumbers::started() {
    if (!inHeadset()) return;
    const float canvas = VRCameraControl::scaleOf(canvasOf(object())->object());
    middle = at / canvas;
    scale = size / canvas;
    std::map<std::pair<float, float>, Ref<Object>> found;  // from the left, and then from above
    for (auto& child : object().children()) {
        Rectangle* place = child->rectangle();
        if (child->get<Button>()) child->setOn(false);
        else if (place && place->anchorMin().y == 1)
            found[{child->position().x, -child->position().y}] = child;
    }
    for (auto& [from, number] : found) {
        Rectangle& place = *number->rectangle();
        const Vec2 size = place.size();
        place.setAnchors(Vec2(0.5f), Vec2(0.5f));
        place.setPivot(Vec2(0.5f));
        place.setSize(size);
        number->setLocalScale(Vec3(scale));
        if (number == above) place.setAnchoredPosition(middle + Vec2(0, rowHeight * scale));
        else row.push_back(number);
    }
    if (!row.empty()) join(*this);
}

// Numbers come and go, so the row is closed up before each drawing.
void HeadsetNumbers::arrange() {
    std::erase_if(row, [](auto& number) { return !number; });
    float width = -gap;
    for (auto& number : row)
        if (number->on()) width += number->rectangle()->width() + gap;
    float x = middle.x - width * scale / 2;
    for (auto& number : row) {
        if (!number->on()) continue;
        const float wide = number->rectangle()->width() * scale;
        number->rectangle()->setAnchoredPosition({x + wide / 2, middle.y});
        x += wide + gap * scale;
    }
}

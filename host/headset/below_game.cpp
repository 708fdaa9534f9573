/*
 * Swaps a rectangle between two places whenever the headset view comes or goes; the place it
 * leaves is stored, so the next swap brings it back.
 */
#include "host/headset/below_game.h"

#include "host/headset/vr_camera_control.h"

namespace {
constexpr float sizeInHeadset = 1.3f;
}

void BelowGame::frame() {
    if (below != bool(VRCameraControl::Instance)) {
        below = !below;
        Rectangle& place = *object().rectangle();
        // Read before the setters below overwrite them.
        const Vec2 anchor = place.anchorMin(), at = place.anchoredPosition();
        place.setAnchors(otherAnchor, otherAnchor);
        place.setPivot(otherAnchor);
        place.setAnchoredPosition(otherPlace);
        otherAnchor = anchor;
        otherPlace = at;
    }
    object().setLocalScale(Vec3(below ? sizeInHeadset : 1));
}

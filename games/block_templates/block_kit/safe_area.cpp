/*
 * Fits a rectangle to the screen's safe area, using fixed margins for one known window size and
 * the engine's own spread for every other.
 */
#include "games/block_templates/block_kit/safe_area.h"

#include "engine/device/window.h"
#include "engine/ui/canvas.h"
#include "games/block_templates/block_kit/edition.h"

namespace block_templates {
namespace {
// In the device's own pixels, from its lower edge.
const glm::ivec2 tallPhone{1125, 2436};
constexpr float safeBottom = 102, safeTop = 2304;
}  // namespace

void AdjustRectForSafeArea::spread() {
    if (!edition().knowsTallPhone || windowPixels() != tallPhone) return SafeArea::spread();
    const float height = float(tallPhone.y), unit = screenSize().y / height / canvasOf(object())->scale();
    // Offsets from the parent's edges: the top one is 2304 - 2436 = -132 pixels, hence inward,
    // before scaling to canvas units.
    object().rectangle()->setOffsets({0, safeBottom * unit}, {0, (safeTop - height) * unit});
}

}  // namespace block_templates

#include "games/runners/colour_gates/gate.h"

#include "engine/world/tween.h"

namespace runners::colour_gates {

namespace {
constexpr float rolledUp = 0.12f, rollTime = 0.18f;
constexpr float hop = 0.12f, hopTime = 0.35f;
}  // namespace

void GateLook::paint(Color color) {
    isOpen = false;
    curtain->object().setLocalScale(Vec3(1));
    frame->own().picture = {};
    for (const Ref<Model>& part : {frame, curtain}) part->own().color = color;
}

void GateLook::open(bool wanted) {
    if (wanted == std::exchange(isOpen, wanted)) return;
    scaleTo(curtain->object(), Axis::y, wanted ? rolledUp : 1, rollTime).ease(Ease::OutQuad).alone();
}

void GateLook::pass(const Picture& picture) {
    frame->own().picture = picture;
    for (const Ref<Model>& part : {frame, curtain}) part->own().color = Color::white;
    punchScale(frame->object(), Vec3(hop), hopTime, 4);
}

}  // namespace runners::colour_gates

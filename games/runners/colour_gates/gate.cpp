#include "games/runners/colour_gates/gate.h"

#include "engine/world/tween.h"

namespace runners::colour_gates {

namespace {
constexpr float rolledUp = 0.12f, rollTime = 0.1f;
constexpr float hop = 0.12f, hopTime = 0.35f;
}  // namespace

void GateLook::paint(Color color) {
    curtain->object().setLocalScale(Vec3(1));
    frame->own().picture = {};
    for (const Ref<Model>& part : {frame, curtain}) part->own().color = color;
}

void GateLook::pass(const Picture& picture) {
    frame->own().picture = picture;
    for (const Ref<Model>& part : {frame, curtain}) part->own().color = Color::white;
    scaleTo(curtain->object(), Axis::y, rolledUp, rollTime).ease(Ease::OutQuad);
    punchScale(frame->object(), Vec3(hop), hopTime, 4);
}

}  // namespace runners::colour_gates

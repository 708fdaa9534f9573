#include "games/puzzle/pipe_repair/pieces.h"

namespace puzzle::pipe_repair {
namespace {
constexpr float bloomHop = 0.35f, bloomSeconds = 0.45f;
constexpr float lessonTapAt = 1.1f;  // seconds
}  // namespace

void RepairExpertPipe::Init(Openings openings) {
    const PieceLook look = lookOf(openings);
    normalSprite = findPicture("pipe_repair/" + look.shape);
    connectSprite = findPicture("pipe_repair/" + look.shape + "-full");
    angle = targetRotation = look.angle;
    object().setLocalAngles({0, 0, angle});
    SetNormalSprite();
}

void RepairExpertPipe::DelayedRotation() {
    object().setLocalScale(clickScale);
    angle = targetRotation;  // a quick second tap ends the first turn
    targetRotation -= 90;
}

void RepairExpertPipe::show(const Picture& picture) {
    if (!lockSprite) get<Image>()->picture = picture;
}

void RepairExpertPipe::frame() {
    if (angle == targetRotation) return;
    const bool arrived = angle - targetRotation < 0.05f;
    const float part = arrived ? 1 : frameTime() * lerpSpeed;
    angle = arrived ? targetRotation : mix(angle, targetRotation, part);
    object().setLocalAngles({0, 0, angle});
    object().setLocalScale(mix(object().localScale(), Vec3(1), part));
}

void RepairExpertRotate::frame() {
    if (Enabled) object().rotate(direction * speed * frameTimeSmooth());
}

void ThirstyFlower::show(bool hasWater) {
    Picture& picture = get<Image>()->picture;
    if (hasWater && picture != watered) punchScale(object(), Vec3(bloomHop), bloomSeconds, 5);
    picture = hasWater ? watered : dry;
}

void PipeLesson::started() {
    source->Init(openingsOf("╶"));
    source->SetConnectSprite();
    pipe->Init(openingsOf("│"));
    destination->Init(openingsOf("╴"));
    after(lessonTapAt, [this] {
        pipe->DelayedRotation();
        pipe->SetConnectSprite();
        destination->SetConnectSprite();
        flower->show(true);
    });
}

}  // namespace puzzle::pipe_repair

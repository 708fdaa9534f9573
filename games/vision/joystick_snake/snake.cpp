#include "games/vision/joystick_snake/snake.h"

#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/kit/name_has.h"
#include "games/vision/joystick_snake/joystick_snake.h"

namespace vision::joystick_snake {

namespace {
constexpr float stepLength = 0.4f;
constexpr float slowStep = 0.4f, quickStep = 0.2f, quickTime = 3;  // seconds
constexpr float straightBack = 179;                                // degrees; it never turns so far
constexpr float leastPull = 0.25f;                                 // less is a thumb that only rests there
constexpr float segmentDepth = 0.1f;                               // each lies under the one before it
}  // namespace

void HuIPlayer::setOff() {
    object().setPosition(Vec3(0));
    stepEvery(slowStep);
    AddBody();
}

// It waits under the head, and the next step leaves it there.
void HuIPlayer::AddBody() {
    Ref<Object> segment = copy(Body, object().position(), object().turn(), object().parent());
    segment->get<Sprite>()->color = randomEyeColor();
    InsectBody.push_back(segment);
}

void HuIPlayer::frame() {
    const Vec2 pull = VirtualJoystick->value;
    if (!Manager->inPlay() || glm::length(pull) < leastPull) return;
    if (std::abs(signedAngle(flat(object().up()), pull)) <= straightBack) pointUpAlong(object(), pull);
}

void HuIPlayer::TrySpeedUp() {
    if (!Manager->running()) return;
    playOnce(ClipSpeedUp);
    stepEvery(quickStep);
    Manager->round.add(after(quickTime, [this] { stepEvery(slowStep); }));
}

void HuIPlayer::stepEvery(float seconds) {
    steps.cancel();
    steps = Manager->round.add(every(0, seconds, [this] { step(); }));
}

void HuIPlayer::step() {
    if (Manager->IsPause()) return;
    trail.push_front({flat(object().position()), object().turn()});
    if (trail.size() > InsectBody.size()) trail.pop_back();
    object().move(object().up() * stepLength);

    for (size_t i = 0; i < InsectBody.size(); i++) {
        const Pose& pose = trail[std::min(i, trail.size() - 1)];
        Object& segment = *InsectBody[InsectBody.size() - 1 - i];
        segment.setPosition(deep(pose.place, segmentDepth * float(i + 1)));
        segment.setTurn(pose.turn);
    }
    // Several steps in one slow frame can take it past the wall.
    if (!inView(object())) crash();
}

void HuIPlayer::overlapEnter(const Overlap& overlap) {
    if (!Manager->inPlay() || nameHas(overlap.other, "Body")) return;
    if (!nameHas(overlap.other, "Food")) return crash();
    Manager->eaten(overlap.other);
    AddBody();
    playOnce(ClipEat);
    punchScale(object().child(0), Vec3(0.25f), 0.25f, 2);
}

void HuIPlayer::crash() {
    playOnce(ClipCrash);
    shakeTurn(object().child(0), 0.5f, {0, 0, 30});
    Manager->GameOver();
}

}  // namespace vision::joystick_snake

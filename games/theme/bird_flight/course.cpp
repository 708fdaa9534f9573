/*
 * Keeps an endless course in front of the bird and judges its flight. When the bird enters a
 * segment's trigger, that segment moves ahead of the one in the manager's firstBg, takes its place
 * there, and gives both its pairs of pipes new heights. Leaving a gap in flight scores through the
 * manager, while touching a pipe calls its Crash.
 */
#include "games/theme/bird_flight/course.h"

#include "engine/physics/events.h"
#include "games/theme/bird_flight/bird_flight.h"

namespace theme::bird_flight {

namespace {
constexpr float segmentWidth = 10;
// Heights and gaps are in the measure of the pairs' parent, which the scene enlarges.
constexpr float lowest = -0.4f, highest = -0.1f;
constexpr int movingLevel = 3;
constexpr float shortestLeg = 5, longestLeg = 10;
constexpr int sparkCount = 8;

// How far each pipe steps back.
float easing(int level) {
    if (level == 2 || level == movingLevel) return 0;
    return level == 1 ? 0.05f : 0.1f;
}

bool isBird(const Overlap& overlap) { return overlap.other.tag == "Player"; }
}  // namespace

void Bird_Pipe::dress(const Picture& pipe) {
    for (auto& half : {pipe_up, pipe_down}) half->getBelow<Sprite>()->picture = pipe;
}

// Steps back from where the pipes stand now, so a second call would widen the gap again. At level
// 0 each pipe moves by 0.1 and the collider grows by 0.2, which keeps it as tall as the gap.
void Bird_Pipe::SetUpOrDown(int level) {
    const Vec3 back{0, easing(level), 0};
    pipe_up->setLocalPosition(pipe_up->localPosition() + back);
    pipe_down->setLocalPosition(pipe_down->localPosition() - back);
    boxCollider->size.y += 2 * back.y;
    if (level != movingLevel) return;
    setHeight(lowest);
    MoveGeneratePosition();
}

void Bird_Pipe::setHeight(float y) { object().setLocalPosition({object().localPosition().x, y, 0}); }

void Bird_Pipe::RandomGeneratePosition() { setHeight(randomFloat(lowest, highest)); }

void Bird_Pipe::MoveGeneratePosition() {
    // From lowest, -0.4, which is under the middle of -0.25, the first leg leads up; the end of
    // each leg starts the next.
    const bool atTop = object().localPosition().y > (lowest + highest) / 2;
    moveLocalTo(object(), Axis::y, atTop ? lowest : highest, randomFloat(shortestLeg, longestLeg))
        .then(*this, [this] { MoveGeneratePosition(); });
}

// A bird that tumbles out of the gap has not flown through it.
void Bird_Pipe::overlapExit(const Overlap& overlap) {
    if (!isBird(overlap) || !Bird_GameManager::Instance->flying()) return;
    playOnce(passed);
    sparks->emit(sparkCount);
    Bird_GameManager::Instance->AddScore();
}

void Bird_PipeUpOrDown::contactEnter(const Contact& contact) {
    if (isBird(contact)) Bird_GameManager::Instance->Crash();
}

void Bird_MoveTrigger::overlapEnter(const Overlap& overlap) {
    if (!isBird(overlap)) return;
    Ref<Object> currentBg = object().parent();
    // A reference, so the assignment below changes the manager's own firstBg. Its x has to be read
    // before that: with the front at 20, this segment goes to 30.
    Ref<Object>& firstBg = Bird_GameManager::Instance->firstBg;
    currentBg->setPosition(Vec2(firstBg->position().x + segmentWidth, currentBg->position().y));
    firstBg = currentBg;
    pipe1->RandomGeneratePosition();
    pipe2->RandomGeneratePosition();
}

void Landscape::dress(const Picture& picture) {
    back->picture = picture;
    if (picture) ground->color = picture.pixel(1, 1);
}

Color Landscape::skyOf(const Picture& picture) {
    // One pixel in from the edge: of 100 rows, row 98.
    return picture ? picture.pixel(1, picture.pixels().height - 2) : Background().top;
}

}  // namespace theme::bird_flight

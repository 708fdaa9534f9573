/*
 * Turns the table with a finger and zooms the camera with wheel or pinch, except on the fixed
 * level. readTouch() makes a speed out of the finger's movement, and frame() applies it to _point
 * even when the finger is gone, so the table runs on and slows down. Zooming writes straight to
 * the main camera's size. Both feed one tutorial, where NextTutorialStep() takes turning, zooming
 * and learnt in that order.
 */
#include "games/sorting/plate_stacking/camera_controls.h"

#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/ui/pointer_events.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting::plate_stacking {
namespace {
constexpr int fixedLevel = 1, teachingLevel = 2;
constexpr float lerpSpeed = 0.1f;          // degrees for each pixel
constexpr float slowing = 1.2f;            // part of the speed lost in a second
constexpr float longestPause = 1 / 30.0f;  // seconds between two moves of a finger that goes on
constexpr float turnLearntAfter = 0.5f;
constexpr float zoomPerNotch = 2, zoomPerPixel = 0.0125f;

enum Step { turning, zooming, learnt };
}  // namespace

// ---- Turning

void PlateStackedInputManager::created() {
    if (!instance) instance = *this;
}

void PlateStackedInputManager::frame() {
    if (!_point || LevelManager::loadLastIndex() == fixedLevel) return;
    const float seconds = frameTimeReal();
    if (seconds <= 0) return;
    readTouch(seconds);
    _point->rotate({0, theSpeed * seconds * lerpSpeed, 0});
}

// The mouse counts as a finger, and no panel stops it.
void PlateStackedInputManager::readTouch(float seconds) {
    const Input& now = input.real();
    // A second finger leaves the speed untouched, so a pinch neither steers nor brakes.
    if (now.held().size() > 1) return;
    // A movement is divided by this time, but at sixty frames by no more than a thirtieth of a
    // second: 10 pixels after a rest give 300 a second, or 30 degrees.
    sinceMove += seconds;
    if (now.pointer.down) {
        theSpeed = sinceMove = 0;
    } else if (now.pointer.held && now.pointer.movement != Vec2(0)) {
        // Not each frame of a quick screen brings news of the finger.
        theSpeed = now.pointer.movement.x / std::min(sinceMove, std::max(seconds, longestPause));
        sinceMove = 0;
        if (!rotateTut && !pending()) after(turnLearntAfter, [this] { RotateTutorial(); });
    } else {
        // This also runs while the finger rests. The exponent makes the decay the same at any
        // frame rate; about 30 percent of the speed is left after a second.
        theSpeed *= std::exp(-slowing * seconds);
    }
}

void PlateStackedInputManager::RotateTutorial() {
    if (rotateTut || LevelManager::loadLastIndex() != teachingLevel) return;
    rotateTut = true;
    PlateStackedScrollAndPinch::Instance()->NextTutorialStep(zooming);
}

// ---- Zooming

void PlateStackedScrollAndPinch::started() {
    CurrentZoom = mainCamera()->size;
    NextTutorialStep(turning);
}

void PlateStackedScrollAndPinch::frame() {
    const std::vector<Finger> fingers = input.held();
    const bool pinching = fingers.size() == 2;
    if (input.wheel == 0 && !pinching) return;
    if (!GameManager::Instance()->IsPlaying() || overUi(input.pointer.position)) return;
    if (input.wheel != 0) zoom(input.wheel * zoomPerNotch);
    if (pinching) {
        const Finger &a = fingers[0], &b = fingers[1];
        const Vec2 apart = a.position - b.position;
        // Taking both movements back gives the earlier distance. Fingers going from 100 to 140
        // pixels apart give 40 * 0.0125 = 0.5, which zoom() takes off the size.
        zoom((glm::length(apart) - glm::length(apart - a.movement + b.movement)) * zoomPerPixel);
    }
}

void PlateStackedScrollAndPinch::zoom(float increment) {
    if (LevelManager::loadLastIndex() == fixedLevel) return;
    CurrentZoom = mainCamera()->size = std::clamp(mainCamera()->size - increment, zoomOutMin, zoomOutMax);
    NextTutorialStep(learnt);
}

void PlateStackedScrollAndPinch::NextTutorialStep(int curId) {
    // A zoom before turning is learnt asks for step 2 while tutIdx is still 1, so it can't end the
    // lesson early.
    if (LevelManager::loadLastIndex() != teachingLevel || curId != tutIdx) return;
    const int steps = int(TutorialStepsForRotateAndZoom.size());
    TutorialForRotateAndZoom->setOn(curId < steps);
    if (curId >= steps) return;
    for (int i = 0; i < steps; i++) TutorialStepsForRotateAndZoom[i]->setOn(i == curId);
    tutIdx++;
}

}  // namespace sorting::plate_stacking

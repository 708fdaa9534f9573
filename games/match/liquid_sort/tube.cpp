/*
 * Runs one test tube: its taps, its pouring into another tube and its picture. PourColor promises
 * the whole top run to the target, then pourOn moves it one layer at a time, until endPour brings
 * the tube home and lets the manager test for a win. colorsInTube changes in whole layers, while
 * showGlass draws the parts of a layer from the running fractions.
 */
#include "games/match/liquid_sort/tube.h"

#include "engine/world/tween.h"
#include "games/match/liquid_sort/liquid_sort.h"

namespace match::liquid_sort {

namespace {
constexpr Vec2 lift{0, 2}, overTarget{2.5f, 7};
constexpr float layersPerSecond = 2;
// By the layers that are left. Each range begins where the one before it ended.
constexpr float SAngle4[] = {84, 75, 65, 55}, EAngle4[] = {90, 84, 75, 65};
constexpr float fullScale = 1.1f;
constexpr float glideRate = 28, streamWithin = 0.5f;
constexpr float pourVolume = 0.6f, pitchPerLayer = 0.08f;
constexpr float shakeWidth = 0.3f, shakeSeconds = 0.3f;
}  // namespace

using TubeController = ColorSortPuzzleTubeController;

// The manager must have placed the tube already, since its position now becomes the home that it
// returns to.
void TubeController::begin(ColorSortPuzzleGameManager& manager, pouring::Tube colors) {
    GM = manager;
    colorsInTube = std::move(colors);
    Pos = flat(object().position());
    showGlass();
}

// A pouring tube is out of reach, and one that is being filled can only be filled further.
void TubeController::pointerDown(const Pointer&) {
    if (isFull() || isrotating || (isReceiving() && !GM->selectedTube)) return;
    GM->TubeClicked(*this);
}

void TubeController::setLifted(bool lifted) { place(lifted ? Pos + lift : Pos); }

void TubeController::place(Vec2 position) {
    // Keeps the picture where it was on the screen: after a move up by 2 the lag is -2, and
    // showGlass lets it shrink to 0.
    lag += flat(object().position()) - position;
    object().setPosition(position);
}

bool TubeController::CheckCapacity(const pouring::Tube& source) const {
    // Promised layers count as if they had arrived, so that two tubes pouring at once cannot
    // overfill this one.
    pouring::Tube soon = colorsInTube;
    soon.insert(soon.end(), promised.begin(), promised.end());
    return unitsPoured(source, soon, pouring::PourRule::wholeRun) > 0;
}

void TubeController::PourColor(TubeController& OtherTube) {
    if (!OtherTube.CheckCapacity(colorsInTube)) {
        place(Pos);
        playOnce(refusedClip);
        punch(OtherTube.glass->object(), {shakeWidth, 0, 0}, shakeSeconds);
        return;
    }
    NextTube = OtherTube;
    OtherTube.promised.insert(OtherTube.promised.end(), pouring::topRun(colorsInTube), colorsInTube.back());
    place(OtherTube.Pos + overTarget);
    glass->setFront(true);
    isrotating = true;
    RotateTube();
}

// The target gets each layer as it begins to flow.
void TubeController::RotateTube() {
    rotationLerp = 0;
    playOnce(pourClip, pourVolume, 1 + pitchPerLayer * NextTube->colorsInTube.size());
    NextTube->AddColor();
}

void TubeController::AddColor() {
    colorsInTube.push_back(promised.back());
    promised.pop_back();
    // Carries over what the layer before still lacks: at a ColorLerp of 0.4, with growing at 1,
    // 0.6 remain and the new layer makes it 1.6.
    growing = growing * (1 - ColorLerp) + 1;
    ColorLerp = 0;
}

void TubeController::pourOn() {
    rotationLerp += layersPerSecond * frameTime();
    if (rotationLerp < 1) return;
    // Counted before the draining layer is taken away, so more than 1 means that another of its
    // colour follows.
    const bool more = pouring::topRun(colorsInTube) > 1;
    colorsInTube.pop_back();
    more ? RotateTube() : endPour();
}

void TubeController::endPour() {
    isrotating = false;
    glass->endStream();
    glass->setFront(false);
    place(Pos);
    GM->pourEnded();
}

void TubeController::frame() {
    if (isrotating) pourOn();
    ColorLerp = std::min(ColorLerp + layersPerSecond * frameTime(), 1.0f);

    if (isFull()) object().setLocalScale(stepTowards(object().localScale().x, fullScale, frameTime()));
    // Waits for the last layer to finish flowing. The cork then keeps this from happening twice.
    if (isFull() && !isReceiving() && !cork->on()) {
        cork->setOn(true);
        glass->cheer();
        playOnce(fullClip);
    }
    showGlass();
}

void TubeController::showGlass() {
    glass->layers.clear();
    for (int color : colorsInTube) glass->layers.push_back({color, 1});
    // Taken off from the top down: with 1.6 missing, the top layer shows nothing and the one below
    // it 0.4.
    float missing = isrotating ? rotationLerp : growing * (1 - ColorLerp);
    for (auto layer = glass->layers.rbegin(); layer != glass->layers.rend() && missing > 0;
         ++layer, missing--)
        layer->units = std::max(1 - missing, 0.0f);

    // Wraps around for an empty tube, but is used just while pouring, when at least the draining
    // layer is left.
    const size_t top = colorsInTube.size() - 1;
    const float angle = isrotating ? mix(SAngle4[top], EAngle4[top], rotationLerp) : 0;
    // The share of the distance that is left after this frame, so the glide looks alike at any
    // frame rate: at 60 frames a second about 0.63.
    const float kept = std::exp(-glideRate * frameTime());
    lag *= kept;
    shownAngle = mix(angle, shownAngle, kept);
    look->setLocalPosition(deep(lag));
    look->setLocalAngles({0, 0, shownAngle});
    // No stream until the picture has nearly caught up with the tube's place.
    if (isrotating && glm::length(lag) < streamWithin)
        glass->streamInto(*NextTube->glass, flat(lip->position()), colorsInTube.back());
}

}  // namespace match::liquid_sort

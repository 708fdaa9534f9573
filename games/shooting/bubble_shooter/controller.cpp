/*
 * Drops one bubble per wave, splits bubbles under the player's taps and reports the end once one
 * falls past fallArea. StartGame must run first: it gathers the blocks, sizes the washing line and
 * starts the timers. A tap makes a short-lived shot, whose overlap calls Split; that leaves two
 * smaller bubbles or hangs the contents on the line, then asks the controller for a new wave.
 * Blocks switch off when a bubble touches them and come back with the next wave.
 */
#include "games/shooting/bubble_shooter/controller.h"

#include "engine/physics/events.h"
#include "engine/physics/physics.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/kit/pops.h"
#include "games/shooting/bubble_shooter/bubble_shooter.h"

namespace shooting::bubble_shooter {

namespace {
constexpr float firstCheck = 3, checkEvery = 1;
constexpr float shotSeconds = 0.1f, effectSeconds = 1.2f, readySeconds = 1.3f;
constexpr float popSize = 1.5f;  // beside the bubble's
constexpr float homeSeconds = 0.7f, homeSize = 0.24f;
constexpr int placesOnLine = 9, behindBubbles = 1;
constexpr Vec2 firstOnLine{-5, 2.9f};
constexpr float betweenOnLine = 1.25f;
constexpr Color colors[] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {1, 1, 1, 1}};
}  // namespace

// ---- The controller

PTBUICanvas& PTBGameController::canvas() { return *findOne<PTBUICanvas>(); }

void PTBGameController::StartGame(float gravity) {
    // The one timer holds first the wait and then the repeating check, so that cancel() in
    // GameOver stops whichever is running. StartDelay must stay below firstCheck, or the check
    // finds no bubble and starts a larger wave of its own.
    checks = after(firstCheck, [this] { checks = every(checkEvery, [this] { CheckBubbles(); }); });
    setGravity({0, gravity});
    blocks = findAll<PTBBlock>();
    line.resize(placesOnLine);
    bubbleSize = bubble->localScale().x;
    after(StartDelay, [this] { UpdateLevel(); });
    destroyAfter(copy(ReadyGoEffect, canvas().shell().playPage), readySeconds);
    isPlaying = true;
}

void PTBGameController::UpdateLevel() {
    // The delayed call from StartGame is not kept in checks, so it can still come after GameOver.
    if (!isPlaying) return;
    Ref<Object> next = copy(bubble);
    next->setPosition(spawnArea->position());
    next->setLocalScale(next->localScale() * bubbleSize);
    const float side = next->get<PTBBubble>()->bounceRight;
    next->get<Body>()->velocity = {randomFloat(-side, side), 0};
    growIn(*next->get<PTBBubble>()->look, 0.5f, 0.3f);
    for (auto& block : blocks) block->object().setOn(true);
}

void PTBGameController::CheckBubbles() {
    if (!isPlaying || findOne<PTBBubble>()) return;
    // Grown before the spawn, so the new wave already has it: with a template of scale 1 the waves
    // come at 1, 1.1 and 1.2.
    bubbleSize += BubbleSizeIncrease;
    UpdateLevel();
}

void PTBGameController::frame() {
    if (!isPlaying || frameTime() == 0) return;
    if (StartDelay > 0) {
        StartDelay -= frameTime();
        return;
    }
    if (!canvas().running()) return;
    // The pointer counts only while there are no fingers, so that a touch which also moves the
    // pointer does not fire twice.
    if (input.fingers.empty() && input.pointer.down) Shoot(input.pointer.position);
    for (const Finger& finger : input.fingers)
        if (finger.phase == Finger::began) Shoot(finger.position);
}

void PTBGameController::Shoot(Vec2 screenPoint) {
    const Vec2 place = pointInWorld(screenPoint);
    Ref<Object> shot = copy(ShotObject);
    shot->setPosition(deep(place));
    destroyAfter(shot, shotSeconds);

    Ref<Object> ring = copy(Crosshair);
    ring->setPosition(deep(place));
    destroyAfter(ring, effectSeconds);
}

Vec2 PTBGameController::placeOnLine(Ref<Object> garment) {
    // Places are used in turn. The ninth garment gets place 8 at x = -5 + 8 * 1.25 = 5; the tenth
    // finds freed at 9, gets place 0 and the first one is destroyed.
    const int place = int(freed % placesOnLine);
    if (freed++ >= placesOnLine) destroy(line[place]);
    line[place] = garment;
    return firstOnLine + Vec2(float(place) * betweenOnLine, 0);
}

void PTBGameController::GameOver() {
    isPlaying = false;
    checks.cancel();
}

// ---- A bubble

void PTBBubble::started() {
    controller = findOne<PTBGameController>();
    Base->picture = GlossList[randomInt(0, int(GlossList.size()))];
    Base->color = colors[randomInt(0, int(std::size(colors)))];
    object().setPosition(deep(flat(object().position()), controller->nextDepth()));
}

void PTBBubble::frame() {
    if (!controller->playing() || object().position().y >= controller->fallArea->position().y) return;
    Ref<Object> splash = copy(fallEffect);
    splash->setPosition(object().position());
    splash->setLocalScale(object().localScale() + splitSizeChange);
    destroyAfter(splash, effectSeconds);
    controller->canvas().GameOver();
    destroy(object());
}

void PTBBubble::bounce() { punchScale(*look, {0.12f, -0.12f, 0}, 0.3f); }

void PTBBubble::Split() {
    object().setLocalScale(object().localScale() + splitSizeChange);
    const float size = object().localScale().x;
    Ref<Object> foam = copy(popEffect);
    foam->setPosition(object().position());
    foam->setLocalScale(size * popSize);
    destroyAfter(foam, effectSeconds);

    if (size < minimumSize) {
        playOnce(freed);
        // The garment is copied from Base and takes the bubble's scale, so this must come before
        // the destroy.
        flyHome();
        destroy(object());
    } else {
        // Tells how many more splits stay above the minimum: size 0.65 gives 0.35 / 0.1, so clip
        // 3. Larger sizes than the list provides for use its last clip.
        const int step = int((size - minimumSize) / -splitSizeChange);
        playOnce(SoundClip[std::clamp(step, 0, int(SoundClip.size()) - 1)]);
        object().get<Body>()->velocity = {bounceRight, bounceUp};
        // Copied after the shrinking, so both halves have the same size.
        Ref<Object> half = copy(object());
        half->get<Body>()->velocity = {-bounceRight, bounceUp};
        growIn(*look, 0.7f, 0.25f);
        growIn(*half->get<PTBBubble>()->look, 0.7f, 0.25f);
    }
    controller->canvas().UpdateScore(1);
    controller->CheckBubbles();
}

// What was in it goes back to the washing line.
void PTBBubble::flyHome() {
    Ref<Object> sock = copy(Base->object());
    sock->setPosition(Base->object().position());
    sock->setLocalScale(object().localScale());
    sock->get<Sprite>()->order = behindBubbles;
    moveTo(*sock, controller->placeOnLine(sock), homeSeconds).ease(Ease::InOutQuad);
    scaleTo(*sock, homeSize, homeSeconds);
}

// ---- The floor, a shot, the walls

void PTBBlock::contactEnter(const Contact& contact) {
    Ref<PTBBubble> bubble = contact.collider.bearer().get<PTBBubble>();
    if (!bubble || !findOne<PTBGameController>()->playing()) return;
    bubble->bounce();
    Ref<Object> crumbs = copy(breakEffect);
    crumbs->setPosition(object().position());
    destroyAfter(crumbs, effectSeconds);
    playOnce(SoundClip);
    // Each block saves a bubble once; its place stays open until UpdateLevel switches it on again.
    object().setOn(false);
}

void PTBShot::overlapEnter(const Overlap& overlap) {
    Ref<PTBBubble> bubble = overlap.collider.bearer().get<PTBBubble>();
    if (!bubble) return;
    bubble->Split();
    destroy(object());
}

void PTBAlignToScreen::started() {
    const Vec2 corner = pointInWorld({0, 0});
    Vec3 place = object().position();
    // The right edge is the left one mirrored, which holds only while the view is centred on x =
    // 0. Any word but "Left" means right.
    place.x = alignTo == "Left" ? corner.x : -corner.x;
    object().setPosition(place);
}

void PTBRandomizeTransform::started() {
    object().setLocalAngles({0, 0, randomFloat(rotationRange.x, rotationRange.y)});
    object().setLocalScale(randomFloat(scaleRange.x, scaleRange.y));
}

}  // namespace shooting::bubble_shooter

/*
 * Draws a flight through the tunnel and feeds it with input, while the rules stay in Flight. Each
 * frame of play steers, rolls the walls, steps the flight, answers what was met and then brings
 * the ring objects in line with the flight's rings. Objects and rings are matched by index alone,
 * so both lists must gain and lose entries in the same order. The view follows outside play, too,
 * which lets the start page rise into the game.
 */
#include "games/runners/color_tunnel/color_tunnel.h"

#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "engine/device/input.h"
#include "engine/draw/animator.h"
#include "engine/draw/camera.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"

namespace runners::color_tunnel {

namespace {
constexpr float around = 4.6f;                        // from the axis to the pieces
constexpr float degreesPerPixel = 0.22f;              // of the finger's way
constexpr float keySpeed = 150;                       // degrees a second
constexpr float patternLength = 16, beadsApart = 32;  // units
constexpr float rollDelay = 0.14f;                    // of the view behind the player
constexpr float cameraHeight = -1.4f;
constexpr float lowerAtStart = 2.6f, riseTime = 0.8f;
constexpr float spinPerUnit = 2;  // degrees
constexpr int likesPerLight = 8;
constexpr float lightTime = 2.5f;
constexpr int likeSparks = 18, tokenSparks = 14, deathSparks = 30;
constexpr float swell = 0.3f, swellTime = 0.35f;
constexpr float smallerBehind = -1, goneBehind = -5;  // so that nothing hides the player

Vec3 onCircle(float angle) { return Vec3(std::cos(radians(angle)), std::sin(radians(angle)), 0) * around; }
}  // namespace

// ---- Start

void ColorTunnelGameManager::started() {
    materials->picture = pick(Textures);
    lowered = lowerAtStart;
    takeShape();
    showRings();
    follow(0);
}

void ColorTunnelGameManager::begin(int level) {
    flight = Flight(level);
    for (const Ref<Object>& ring : shown) destroy(ring);
    shown.clear();
    // The new flight counts its gone rings from 0 again; with an old count here its first rings
    // would stay on the screen.
    shownGone = 0;
    takeShape();
    showRings();
    showScore(0);
    BasicParticle->play();
    player->get<ClipPlayer>()->play("");
    const float time = shell().beganAtOnce() ? 0 : riseTime;
    round.add(change(*this, lowered, 0, time).ease(Ease::InOutQuad));
}

// ---- Play

void ColorTunnelGameManager::frame() {
    if (running()) {
        // Steering comes before the step, so that the touch test uses this frame's angle.
        steer();
        const float seconds = frameTime();
        rollWalls(flight.speed() * seconds);
        const Flight::Met met = flight.step(seconds);
        if (met == Flight::Met::like) meetLike();
        if (met == Flight::Met::diamond) catchDiamond();
        if (met == Flight::Met::other) hitOther();
        showRings();
    }
    follow(frameTime());
}

void ColorTunnelGameManager::rollWalls(float way) {
    // The way wraps at 32 units, two whole patterns, so beads and picture both land where they
    // look the same: 31 + 2 gives 1, a picture offset of 1/16. Changing only one of the two
    // lengths can make the jump visible.
    flown = std::fmod(flown + way, beadsApart);
    materials->pictureOffset.y = std::fmod(flown / patternLength, 1.0f);
    beads->setPosition({0, 0, -flown});
}

// A finger counts by its way, whatever the frame rate.
void ColorTunnelGameManager::steer() {
    // 100 pixels make 22 degrees. Keys are a speed and need the frame time; with both held, left
    // wins.
    float way = input.pointer.held ? input.pointer.movement.x * degreesPerPixel : 0;
    if (InputTool::LeftArrow()) way -= keySpeed * frameTime();
    else if (InputTool::RightArrow()) way += keySpeed * frameTime();
    flight.steer(way);
}

void ColorTunnelGameManager::meetLike() {
    playOnce(scoreSound);
    // The step has already drawn the next shape, so this shows the new one, and the sparks below
    // take its new colour.
    takeShape();
    collisionParticle->setColor(color);
    collisionParticle->emit(likeSparks);
    punchScale(*player, Vec3(swell), swellTime, 4);
    showScore(flight.score());
    if (flight.score() % likesPerLight == 0) {
        // With three lights, score 8 gives index 1, 16 gives 2 and 24 gives 0 again. The list
        // mustn't be empty.
        const size_t next = size_t(flight.score() / likesPerLight) % lights.size();
        change(*this, materials->color, lights[next], lightTime);
    }
}

void ColorTunnelGameManager::catchDiamond() {
    playOnce(tokenSound);
    tokenParticle->emit(tokenSparks);
}

void ColorTunnelGameManager::hitOther() {
    playOnce(deathSound);
    BasicParticle->stop();
    DeathParticle->setColor(color);
    DeathParticle->emit(deathSparks);
    player->setOn(false);
    end(flight.score());
}

// ---- What is seen

void ColorTunnelGameManager::takeShape() {
    color = pick(playerMaterials);
    for (size_t i = 0; i < meshes.size(); i++) {
        // The index is the number of the Shape, so meshes must stand in the order of the enum.
        meshes[i]->setOn(Shape(i) == flight.shape());
        meshes[i]->get<Model>()->own().color = color;
    }
    BasicParticle->setColor(color);
}

Ref<Object> ColorTunnelGameManager::makeRing(const Ring& ring) {
    Ref<Object> made = makeObject("Ring");
    made->setParent(rings, false);
    for (const Piece& piece : ring.pieces) {
        // Copies hang in the order of the pieces, on which showRings relies when it asks for child
        // j. A diamond has no entry in obstMeshes and takes the token.
        Ref<Object> one = copy(piece.shape == Shape::diamond ? token : obstMeshes.at(size_t(piece.shape)));
        one->setParent(made, false);
        one->setLocalPosition(onCircle(piece.angle));
    }
    return made;
}

void ColorTunnelGameManager::showRings() {
    // Rings leave at the front and come at the back. Once both are done, shown[i] is the object of
    // all[i] for the loop below.
    for (; shownGone < flight.ringsGone(); shownGone++) {
        destroy(shown.front());
        shown.pop_front();
    }
    const std::deque<Ring>& all = flight.rings();
    while (shown.size() < all.size()) shown.push_back(makeRing(all[shown.size()]));
    for (size_t i = 0; i < all.size(); i++) {
        const Ring& ring = all[i];
        shown[i]->setLocalPosition({0, 0, ring.distance});
        shown[i]->setLocalAngles({0, 0, ring.angle});
        const float left = partOf(goneBehind, smallerBehind, ring.distance);
        // The spin reaches 0 together with the distance, so a piece arrives turned just as the
        // player is at that place: both by their angle + 90.
        const float spin = ring.distance * spinPerUnit;
        for (size_t j = 0; j < ring.pieces.size(); j++) {
            Object& piece = shown[i]->child(int(j));
            piece.setLocalScale(ring.pieces[j].taken ? 0 : left);
            piece.setLocalAngles({0, 0, ring.pieces[j].angle + 90 + spin});
        }
    }
}

void ColorTunnelGameManager::follow(float seconds) {
    const float goal = flight.angle() + 90;
    // Zero seconds means a jump to the goal, as at the start. The goal isn't wrapped at 360, so
    // the view never has to spin back a whole turn.
    roll = seconds > 0 ? smoothTowards(roll, goal, rollSpeed, rollDelay, seconds) : goal;
    view->setAngles({0, 0, roll});
    player->setPosition(onCircle(flight.angle()));
    player->setAngles({0, 0, goal});
    const Ref<Camera> camera = mainCamera();
    camera->object().setLocalPosition({0, cameraHeight - lowered, camera->object().localPosition().z});
}

}  // namespace runners::color_tunnel

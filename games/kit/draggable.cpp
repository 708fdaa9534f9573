/*
 * Carries a piece with one finger and brings it to a target, back home or to rest. Pointer events
 * begin and end the carrying; frame() keeps the piece under the finger between them, takes it over
 * for a waiting finger, glides it home and puts it back when play stops. Once carried, it leaves
 * the hand through letGo(), which also clears the target. Signals can run game code that moves or
 * releases the piece, so the state is asked again after several of them.
 */
#include "games/kit/draggable.h"

#include "engine/device/window.h"
#include "engine/physics/collider.h"
#include "engine/ui/canvas.h"
#include "games/kit/game_shell.h"
#include "games/kit/on_screen.h"

FIELDS_HERE(Draggable)

namespace {
constexpr float tapMoves = 14;     // pixels: a child's tap is never quite still
constexpr float growTime = 0.12f;  // seconds

// Shared by all pieces and kept after the release, so that take() can send a gliding one home.
Ref<Draggable> latest;  // the piece that was pressed last
}  // namespace

bool Draggable::mayPlay() const {
    return usable && active() && timeScale() > 0 && (!shell || shell->running());
}

// This piece counts too: a second finger on it has to wait.
bool Draggable::mayTake() const { return mayPlay() && !(latest && latest->inHand()); }

// ---- The finger

void Draggable::pointerDown(const Pointer& pointer) {
    shell = findOne<GameShell>();
    if (mayTake()) take(pointer);
    else waiting = pointer;
}

void Draggable::take(const Pointer& pointer) {
    waiting.reset();
    // Places among siblings are right only while all others are at home.
    if (latest && latest.get() != this && latest->state == State::returning) latest->goHomeNow();
    latest = *this;
    finger = pointer.id;
    // frame() sets lay on a finger that had to wait, so letting that one go is no tap.
    tapped = !pointer.lay;
    // A piece on its way home is lifted even with liftsOnPress off. If it were only pressed, it
    // would stop halfway, since glide() runs only while it is returning.
    if (liftsOnPress || state == State::returning) lift(pointer);
    else state = State::pressed;
}

void Draggable::drag(const Pointer& pointer) {
    if (waiting && waiting->id == pointer.id) waiting.reset();  // it has left the piece
    if (pointer.id != finger || !mayPlay()) return;
    if (carried()) follow(pointer.position);
    else if (state == State::pressed && glm::distance(pointer.position, pointer.pressPosition) >= tapMoves)
        lift(pointer);
}

void Draggable::pointerUp(const Pointer& pointer) {
    if (waiting && waiting->id == pointer.id) waiting.reset();
    if (pointer.id != finger || !inHand()) return;
    if (!mayPlay() || pointer.cancelled) return cancel();
    if (carried()) {
        follow(pointer.position);
        // A handler of onEnter or onLeave may have taken it out of the hand.
        if (carried()) drop();
    } else {
        state = State::resting;
        if (tapped) onTap();
    }
}

void Draggable::frame() {
    if (carried() && object().parent() != carriedBy) letGo(State::resting);
    if (inHand() && !mayPlay()) cancel();
    if (waiting && mayTake()) {
        waiting->lay = true;
        // A copy, because take() empties waiting first and a reference into it would be left
        // dangling.
        take(Pointer(*waiting));
    }
    if (carried()) follow(fingerPoint);  // targets and the camera move too
    if (state == State::returning) glide();
    // Growing by 0.1 takes 0.12 seconds. The lower limit of 0.1 keeps the speed above zero if
    // liftScale becomes 1 while the piece is still larger.
    if (float goal = carried() ? liftScale : 1; grown != goal)
        grow(stepTowards(grown, goal, std::max(std::abs(liftScale - 1), 0.1f) * frameTimeReal() / growTime));
}

void Draggable::disabled() {
    if (doomed()) return;
    waiting.reset();
    if (inHand()) cancel();
    if (state == State::returning) goHomeNow();
    // A piece at rest may still be shrinking, which otherwise frame() would finish.
    grow(1);
}

// ---- In the hand

void Draggable::lift(const Pointer& pointer) {
    Object& piece = object();
    // The scale is divided by grown, so that a piece lifted again while still at 1.05 does not
    // keep that as its own size.
    if (state != State::returning)  // caught on its way home, it keeps that home
        home = Home{piece.parent(), piece.place(), piece.localPosition(), piece.localScale() / grown};
    if (carrier) piece.setParent(carrier);
    carriedBy = piece.parent();
    raise(liftOrder);
    // Measured from where the press began, so the piece catches up on the pixels moved before the
    // lift.
    grab = keepsOffset ? piece.position() - pointAt(pointer.pressPosition) : Vec3(0);
    state = State::carried;
    if (liftSound) playOnce(liftSound);
    onLift();
    if (carried()) follow(pointer.position);
}

void Draggable::follow(Vec2 point) {
    // A mouse may leave the window; a piece left out there could never be fetched.
    fingerPoint = glm::clamp(point, Vec2(0), screenSize());
    object().setPosition(pointAt(fingerPoint) + grab);
    auto found = std::find_if(targets.begin(), targets.end(), [&](auto& one) { return one && isOver(*one); });
    setTarget(found == targets.end() ? Ref<Object>() : *found);
}

Vec3 Draggable::pointAt(Vec2 screenPoint) const {
    const Object& piece = object();
    Ref<Canvas> canvas = canvasOf(piece);
    Vec3 across = canvas ? canvas->object().forward() : Vec3(0, 0, 1);
    Ray ray = rayTowards(piece, screenPoint);
    float slope = glm::dot(ray.along, across);
    // A ray almost parallel to the plane would meet it very far away or not at all, so the piece
    // stays where it is.
    if (std::abs(slope) < 1e-4f) return piece.position();
    Vec3 met = ray.at(glm::dot(piece.position() - ray.from, across) / slope);
    return met -
           across * glm::dot(met - piece.position(), across);  // rounding must not carry it off the plane
}

bool Draggable::isOver(Object& candidate) const {
    // Objects below the piece move along with it and are no targets.
    if (!candidate.shown() || candidate.isBelow(object()) || (accepts && !accepts(candidate))) return false;
    if (test == Test::overlap) return areaOnScreen(object()).overlaps(areaOnScreen(candidate));
    Vec2 point = test == Test::finger ? fingerPoint : placeOnScreen(object());
    if (candidate.rectangle()) return containsScreenPoint(candidate, point);
    if (Ref<Collider> outline = candidate.get<Collider>()) {
        // The ray is followed to the target's own depth, so the outline is tested where it is
        // seen.
        Ray ray = rayTowards(candidate, point);
        return outline->contains(flat(ray.at((candidate.position().z - ray.from.z) / ray.along.z)));
    }
    return areaOnScreen(candidate).contains(point);
}

void Draggable::setTarget(const Ref<Object>& now) {
    if (now == target) return;
    // Replaced before the signals, as a handler of onLeave may change it again; onEnter then comes
    // only if this target still holds.
    Ref<Object> before = std::exchange(target, now);
    if (before) onLeave(before);
    if (now && target == now) onEnter(now);
}

// ---- Out of the hand

void Draggable::drop() {
    // Kept here because letGo() clears target.
    Ref<Object> reached = target;
    letGo(State::dropped);
    onDrop(reached);
    if (state != State::dropped) return;  // the game has said where it goes
    if (object().parent() != carriedBy) letGo(State::resting);
    else if (returns) goHome();
    else stay();
}

void Draggable::cancel() {
    // A piece that was only pressed has not been moved, so there is no onCancel.
    if (!carried()) return letGo(State::resting);
    goHomeNow();
    onCancel();
}

void Draggable::letGo(State next) {
    // The state changes before onLeave is signalled, so handlers find the piece out of the hand.
    // Its raised order stays while it is dropped or returning and ends at rest.
    state = next;
    if (next == State::resting) raise(0);
    setTarget({});
}

void Draggable::settle(Object& place, bool asChild) {
    stay();
    if (asChild) object().setParent(Ref<Object>(place));
    Vec3 way = place.position() - object().position();
    if (!object().rectangle()) way.z = 0;  // it keeps its depth
    object().move(way);
}

void Draggable::stay() {
    // Asked before letGo() changes the state. A parent that the game has given it is kept;
    // otherwise it goes back under its home parent.
    bool loose = state != State::resting && state != State::pressed && object().parent() == carriedBy;
    letGo(State::resting);
    if (loose) hangAtHome();
}

void Draggable::goHome() {
    // With no home recorded, no time to glide in or an inactive piece, it goes at once.
    if (!home || returnTime <= 0 || !active()) return goHomeNow();
    letGo(State::returning);
    returnFrom = object().position();
    returned = 0;
}

// Home may move meanwhile: a belt, a train.
void Draggable::glide() {
    // This is the part of the time, not of the distance: with returnTime 0.2 a frame of 0.05
    // seconds adds a quarter.
    returned += frameTimeReal() / returnTime;
    if (returned >= 1) return goHomeNow();
    Vec3 goal = home->parent ? home->parent->toWorld(home->position) : home->position;
    object().setPosition(mix(returnFrom, goal, ease(Ease::OutCubic, returned)));
}

void Draggable::goHomeNow() {
    letGo(State::resting);
    if (!home) return;
    // The parent comes first, because the scale and position below are relative to it.
    hangAtHome();
    grown = 1;
    object().setLocalScale(home->scale);
    object().setLocalPosition(home->position);
}

void Draggable::hangAtHome() {
    // With the same parent, its place among the siblings is left alone.
    if (object().parent() == home->parent) return;
    object().setParent(home->parent);
    object().setPlace(home->place);
}

// Both are relative, so that the game may change the piece's size and order meanwhile.
void Draggable::grow(float to) {
    // From 1 to 1.1 it multiplies by 1.1, and back again by 1 / 1.1.
    if (to != grown) object().setLocalScale(object().localScale() * (to / std::exchange(grown, to)));
}

void Draggable::raise(int to) {
    if (to == raised) return;
    // Going from 5 back to 0 adds -5 to whatever the order is by now.
    for (auto& drawn : object().getAllBelow<Drawn>(true)) drawn->order += to - raised;
    raised = to;
}

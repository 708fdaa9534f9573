/*
 * Runs a level from its data to its end. begin() picks the level and build() copies templates into
 * the scene; then a ball waits for SimulateBall(), while a truck needs no button. frame() counts
 * the seconds only while the game runs. GameOver() ends a won level, and Restart() lets a lost one
 * begin anew after a short wait, with isLost keeping the two apart.
 */
#include "games/physics_drawing/fast_lines/fast_lines.h"

#include "core/state/local_prefs.h"
#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"
#include "games/kit/game_shell.h"

namespace physics_drawing::fast_lines {
namespace {
constexpr char modeKey[] = "FastLinesGameMode";  // the level chosen last, of all three scenes

// In a ball's level, only ledges with their middle below the first of these stand on legs.
constexpr float highestOnLegs = -1, legFromEnd = 0.5f, legGap = 2.5f;
constexpr float hangingGap = 7.5f, hangingAt = 6.4f;
constexpr float fallTime = 0.7f;  // in which the child sees what went wrong
}  // namespace

void FastLinesUIEvents::created() {
    shell().levels = int(Levels->size());
    grid->show(shell().levels, [](int) { return LevelState{.open = true}; });
    grid->showPage(LocalPrefs::GetInt(modeKey) / grid->perPage);
}

// ---- The way in

void FastLinesUIEvents::StartGame(int number) { shell().choose(number - 1); }

void FastLinesUIEvents::begin(int level) {
    gameMode = std::clamp(level, 0, int(Levels->size()) - 1);
    Time = 0;
    light->show(gameMode);
    build(Levels->at(size_t(gameMode)));
}

void FastLinesUIEvents::build(const Level& level) {
    for (Vec4 box : level.ledges) {
        const Vec2 size(box.z, box.w);
        const Ref<Object> part = copy(ledge, Enviroment);
        part->setLocalPosition(deep(Vec2(box)));
        // Sprite and collider get the same size, so what is seen is what is touched. The object's
        // scale stays as it is, or the legs below it would be stretched too.
        part->get<Sprite>()->size = size;
        part->get<BoxCollider>()->size = size;
        if ((level.truck || box.y < highestOnLegs) && size.x > size.y) putOnLegs(*part, size.x);
    }
    for (Vec2 place : level.thorns) copy(thorn, Enviroment)->setLocalPosition(deep(place));
    // Made before the rider, since a ball is told its goal.
    goal = copy(target, deep(level.goal));
    goal->name = "Target";
    const Ref<Object> rider = copy(level.truck ? truck : ball, deep(level.rider));
    rider->name = level.truck ? "Truck" : "Ball";
    waiting = rider->get<FastLinesBall>();
    if (waiting) waiting->Goal = goal;
    goButton->setOn(!level.truck);
    follower->target = level.truck ? rider : Ref<Object>();
    if (level.truck) {
        follower->object().move({level.rider.x - follower->xMargin, 0, 0});
        // What it passes shows that it moves.
        for (float x = level.rider.x; x < level.goal.x + hangingGap; x += hangingGap)
            copy(hanging, Vec3(x, hangingAt, 0));
    }
}

// Rounds the number of gaps up, so that legs stand less than legGap apart: a width of 3 leaves
// room 2, one gap and legs at -1 and 1; a width of 40 gives 16 gaps of about 2.44.
void FastLinesUIEvents::putOnLegs(Object& board, float width) {
    const float room = width - 2 * legFromEnd;
    const int gaps = int(room / legGap) + 1;
    for (int i = 0; i <= gaps; i++) {
        const Ref<Object> one = copy(leg, board);
        const float x = room * (float(i) / float(gaps) - 0.5f);
        one->setLocalPosition({x, -one->get<Sprite>()->size.y / 2, 0});
    }
}

// ---- Play

void FastLinesUIEvents::frame() {
    if (!running()) return;
    Time += frameTime();
    shell().time->text = toText(int(Time));
}

void FastLinesUIEvents::SimulateBall() {
    if (!running() || !waiting) return;
    playOnce(goSound);
    waiting->SimulateBall();
    goButton->setOn(false);
}

// ---- The end

void FastLinesUIEvents::GameOver() {
    if (!running() || isLost) return;
    isOver = true;
    playOnce(arrivedSound);
    goal->find("Picture/Joy")->setOn(true);
    end(int(Time), true);
}

void FastLinesUIEvents::Restart() {
    // The exchange marks the loss and tells whether it was marked before, so several calls during
    // the wait start one timer.
    if (!running() || std::exchange(isLost, true)) return;
    playOnce(lostSound);
    round.add(after(fallTime, [this] {
        isLost = false;  // a rest keeps the scene
        shell().leave(false);
    }));
}

}  // namespace physics_drawing::fast_lines

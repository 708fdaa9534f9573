/*
 * Moves insects and obstacles across the pond and lets them be caught or struck. A crossing is a
 * routine that places the piece frame by frame and destroys it at the end. Stopping the routine
 * leaves the piece alive, which is how a caught insect can ride home on the tongue.
 */
#include "games/vision/frog_tongue/pieces.h"

#include "engine/base/heading.h"
#include "engine/base/random.h"
#include "engine/world/tween.h"
#include "games/kit/glasses.h"

namespace vision::frog_tongue {

Crossing randomCrossing(Vec2 pond) {
    enum Side { top, bottom, left, right };
    const int side = randomInt(0, 4);
    // Indexes into a Vec2: for top and bottom the way crosses on y (1) and drifts on x (0).
    const int across = side == top || side == bottom ? 1 : 0, along = 1 - across;
    const Vec2 half = pond / 2.0f;

    Crossing way;
    way.SpawnPos[across] = side == top || side == right ? half[across] : -half[across];
    way.TargetPos[across] = -way.SpawnPos[across];
    way.SpawnPos[along] = randomFloat(-half[along], half[along]);
    // On a pond 1000 wide, a start at 400 with a drift of 250 ends at 650, past the corner at 500.
    way.TargetPos[along] = way.SpawnPos[along] + randomFloat(-half[along], half[along]);
    return way;
}

void FCBItem::cross(Crossing way, float moveTime) {
    stop();
    moving = move(way, moveTime);
}

Routine FCBItem::move(Crossing way, float moveTime) {
    for (float elapsed = 0; elapsed < moveTime; elapsed += frameTime()) {
        object().rectangle()->setAnchoredPosition(mix(way.SpawnPos, way.TargetPos, elapsed / moveTime));
        co_await nextFrame();
    }
    destroy(object());
}

void FCBBug::Init(Crossing way, float moveTime, const Picture& skin) {
    look->picture = skin;
    look->color = randomEyeColor();
    const Vec2 heading = way.TargetPos - way.SpawnPos;
    // The pictures are drawn heads up, so a heading of 90 degrees needs no turn.
    object().setLocalAngles({0, 0, angleOf(heading) - 90});
    cross(way, moveTime);
}

bool FCBBug::PlayerGetBug(Object& TongueTrans) {
    if (object().isBelow(TongueTrans)) return false;
    stop();
    object().setParent(TongueTrans);
    object().setPosition(TongueTrans.position());
    return true;
}

void FCBObstacle::struck() {
    stop();
    punchScale(object(), Vec3(0.25f), 0.4f);
}

}  // namespace vision::frog_tongue

#include "games/vision/simultaneous/lanes.h"

#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision {

namespace {
constexpr float followSeconds = 0.1f;
constexpr float passed = 1, near = 3;  // ahead of the player: too late to care, and too near to go there
}  // namespace

int laneAdvice(const std::vector<LaneThing>& things, bool hasAbove, bool hasBelow, float gap) {
    const LaneThing* next = nullptr;
    for (const LaneThing& thing : things) {
        const float lanes = std::round(thing.way.y / gap);
        if (!thing.isGood && thing.way.x > -passed && thing.way.x < near) {
            if (lanes == 1) hasAbove = false;
            if (lanes == -1) hasBelow = false;
        }
        const bool matters = thing.way.x > passed && (thing.isGood || lanes == 0);
        if (matters && (!next || thing.way.x < next->way.x)) next = &thing;
    }
    if (!next) return 0;
    const float lanes = std::round(next->way.y / gap);
    if (next->isGood) return lanes == 0 ? 0 : lanes > 0 ? hasAbove : -int(hasBelow);
    return hasAbove ? 1 : -int(hasBelow);
}

void LanePlayer::MoveUPDown(bool isUp) {
    const float step = isUp ? laneGap : -laneGap;
    if (std::abs(object().position().y + step) > laneGap * 1.5f) return;
    object().move({0, step, 0});
    looks->move({0, -step, 0});
    moveLocalTo(*looks, Axis::y, 0, followSeconds).ease(Ease::OutQuad).alone();
    playOnce(stepSound);
}

void LanePlayer::rejoice() { punchScale(*looks, Vec3(0.2f), 0.35f, 5); }
void LanePlayer::flinch() { punchTurn(*looks, {0, 0, 20}, 0.4f); }

void PassingScenery::frame() {
    if (!game) game = findOne<SimultaneousVisionUI>();
    if (game->IsPause()) return;
    Vec3 place = object().localPosition();
    place.x = std::fmod(place.x - speed * frameTime(), period);
    object().setLocalPosition(place);
}

}  // namespace vision

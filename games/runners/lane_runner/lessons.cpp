#include "games/runners/lane_runner/lessons.h"

#include "engine/base/heading.h"
#include "games/kit/on_screen.h"
#include "games/runners/lane_runner/lane_runner.h"

namespace runners::lane_runner {

namespace {
constexpr float shownAhead = 9, stopsAhead = 0.9f;  // units before an obstacle
constexpr float seenAhead = 14;                     // also at full speed
constexpr float clearAhead = 8;                     // in the lane to which the hand leads
constexpr float handWay = 260;                      // pixels
constexpr float arrowSide = 1.5f, arrowHeight = 0.9f, arrowAbove = 2.3f;
constexpr int untilLearned = 2;  // then it doesn't wait any more, and the hand comes late
constexpr int untilAlone = 3;    // without the hand, which is no longer needed then
constexpr float lateAside = 1.2f, lateUpOrDown = 0.8f;  // seconds before an obstacle
constexpr float reaction = 0.25f;                       // who moves sooner has seen it without the hand
constexpr float unmoved = 1.5f;                         // seconds before a crash: the child hasn't understood

Lessons::Move moveFor(const ER_Item& item) {
    if (item.typeItem == TypeItem::Obstacle_Roll) return Lessons::roll;
    return item.typeItem == TypeItem::Obstacle ? Lessons::jump : Lessons::aside;
}
float frontOf(const ER_Item& item) { return item.get<Collider3D>()->bounds().min.z; }
}  // namespace

void Lessons::crashed(const ER_Item& item) {
    const Move move = moveFor(item);
    if (sinceMove > unmoved || alone[move] < untilAlone) passed[move] = alone[move] = 0;
}

void Lessons::moved() {
    sinceMove = 0;
    followed |= shownFor > reaction;
}

void Lessons::frame() {
    waiting = false;
    const bool plays = runner->game->running();
    sinceMove += frameTime();
    show(plays ? wanted() : Direction::Null);
    shownFor = shown == Direction::Null ? 0 : shownFor + frameTime();
}

// To be passed in a way that the child isn't just trying.
bool Lessons::isAhead(Move move) const {
    const bool tries = (move == jump && !runner->onGround()) || (move == roll && runner->isRoll());
    return !tries && runner->timeSprint <= 0;
}

bool Lessons::isNew(const ER_Item& item) const {
    return passed[moveFor(item)] < untilLearned && isAhead(moveFor(item));
}

// So many units before it the hand comes.
float Lessons::helpBefore(const ER_Item& item) const {
    const Move move = moveFor(item);
    if (!isAhead(move) || alone[move] >= untilAlone) return 0;
    if (move != aside) return runner->game->speed * lateUpOrDown;  // sooner it would come down too soon
    return passed[move] < untilLearned ? shownAhead : runner->game->speed * lateAside;
}

Lessons::Direction Lessons::wanted() {
    const Vec3 place = runner->object().position();
    const float lane = ER_Controller::laneOf(runner->positionStand);
    // Passed, in the way that it asked for?
    if (next && place.z > next->object().position().z + 0.5f) {
        const Move move = moveFor(*next);
        if (move == aside || std::abs(next->object().position().x - place.x) < laneWidth / 2) {
            passed[move]++;
            if (!followed) alone[move]++;
        }
        next = {};
        followed = false;
    }
    // Until it is out of the way of what stands before it.
    if (Ref<ER_Item> before = road->ahead(place.x, place.z))
        waiting = isNew(*before) && frontOf(*before) - place.z < stopsAhead;

    Ref<ER_Item> found = road->ahead(lane, place.z);
    if (!found || frontOf(*found) - place.z > seenAhead) return firstCoins();
    if (!next) next = found;
    if (frontOf(*found) - place.z > helpBefore(*found)) return firstCoins();
    const Move move = moveFor(*found);
    if (move == aside) return sideToGo(found->object().position().z);
    return move == jump ? Direction::Up : Direction::Down;
}

// The first move of all leads to something nice.
Lessons::Direction Lessons::firstCoins() const {
    if (passed[aside] > 0 || runner->game->coin > 0 ||
        runner->positionStand != ER_Controller::Position::Middle)
        return Direction::Null;
    return coinsIn(laneWidth) ? Direction::Right : coinsIn(-laneWidth) ? Direction::Left : Direction::Null;
}

bool Lessons::coinsIn(float lane) const {
    const float z = runner->object().position().z;
    Ref<ER_Item> coin = road->ahead(lane, z, true);
    return coin && coin->object().position().z - z < shownAhead;
}

Lessons::Direction Lessons::sideToGo(float z) const {
    const float lane = ER_Controller::laneOf(runner->positionStand);
    auto isFree = [&](float side) {
        if (std::abs(lane + side) > laneWidth * 1.5f) return false;
        Ref<ER_Item> there = road->ahead(lane + side, z - 3);
        return !there || there->object().position().z > z + clearAhead;
    };
    const bool left = isFree(-laneWidth), right = isFree(laneWidth);
    if (left && right) return coinsIn(lane - laneWidth) ? Direction::Left : Direction::Right;
    if (left || right) return left ? Direction::Left : Direction::Right;
    return lane <= 0 ? Direction::Right : Direction::Left;  // two lanes away
}

void Lessons::show(Direction direction) {
    if (direction == shown) return;
    shown = direction;
    arrow->setOn(direction != Direction::Null);
    if (direction == Direction::Null) return hand->hide();
    const Vec2 way = direction == Direction::Left    ? Vec2(-1, 0)
                     : direction == Direction::Right ? Vec2(1, 0)
                     : direction == Direction::Up    ? Vec2(0, 1)
                                                     : Vec2(0, -1);
    const Vec2 from = placeOnScreen(*handPlace) - way * (handWay / 2);
    hand->trace({from, from + way * handWay});
    arrow->setLocalAngles({0, 0, angleOf(way)});
    arrow->setLocalPosition({way.x * arrowSide, way.x == 0 ? arrowAbove : arrowHeight, 0});
}

}  // namespace runners::lane_runner

#include "games/runners/lane_runner/lessons.h"

#include "games/kit/on_screen.h"
#include "games/runners/lane_runner/lane_runner.h"

namespace runners::lane_runner {

namespace {
constexpr float shownAhead = 9, stopsAhead = 0.9f;  // units before an obstacle
constexpr float clearAhead = 8;                     // in the lane to which the hand leads
constexpr float handWay = 260;                      // pixels
constexpr float arrowSide = 1.5f, arrowHeight = 0.9f, arrowAbove = 2.3f;
constexpr int untilLearned = 2;
constexpr float unmoved = 1.5f;  // seconds before a crash: the child hasn't understood

Lessons::Move moveFor(const ER_Item& item) {
    if (item.typeItem == TypeItem::Obstacle_Roll) return Lessons::roll;
    return item.typeItem == TypeItem::Obstacle ? Lessons::jump : Lessons::aside;
}
float frontOf(const ER_Item& item) { return item.get<Collider3D>()->bounds().min.z; }
}  // namespace

void Lessons::crashed(const ER_Item& item) {
    if (sinceMove > unmoved) passed[moveFor(item)] = 0;
}

void Lessons::frame() {
    waiting = false;
    const bool plays = runner->game->running();
    sinceMove += frameTime();
    show(plays ? wanted() : Direction::Null);
}

// To be passed in a way that the child doesn't know, and isn't just trying.
bool Lessons::isNew(const ER_Item& item) const {
    const Move move = moveFor(item);
    const bool tries = (move == jump && !runner->onGround()) || (move == roll && runner->isRoll());
    return passed[move] < untilLearned && !tries && runner->timeSprint <= 0;
}

Lessons::Direction Lessons::wanted() {
    const Vec3 place = runner->object().position();
    const float lane = ER_Controller::laneOf(runner->positionStand);
    // Passed, in the way that it asked for?
    if (next && place.z > next->object().position().z + 0.5f) {
        const Move move = moveFor(*next);
        if (move == aside || std::abs(next->object().position().x - place.x) < laneWidth / 2) passed[move]++;
        next = {};
    }
    // Until it is out of the way of what stands before it.
    if (Ref<ER_Item> before = road->ahead(place.x, place.z))
        waiting = isNew(*before) && frontOf(*before) - place.z < stopsAhead;

    Ref<ER_Item> found = road->ahead(lane, place.z);
    if (!found || !isNew(*found) || frontOf(*found) - place.z > shownAhead) return firstCoins();
    if (!next) next = found;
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
    arrow->setLocalAngles({0, 0, degrees(std::atan2(way.y, way.x))});
    arrow->setLocalPosition({way.x * arrowSide, way.x == 0 ? arrowAbove : arrowHeight, 0});
}

}  // namespace runners::lane_runner

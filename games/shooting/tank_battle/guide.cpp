#include "games/shooting/tank_battle/guide.h"

#include "engine/world/time.h"
#include "games/kit/thumbs.h"
#include "games/shooting/tank_battle/bases.h"

namespace shooting::tank_battle {

namespace {
constexpr float lookEvery = 0.5f;                  // seconds: long enough to see one move of the hand
constexpr float patienceNew = 0.4f, patience = 4;  // seconds without a move
constexpr float unfiredNew = 0.8f, longestTap = 0.2f;
constexpr float reaction = 0.4f, dropSpeed = 5;  // seconds from the sign to the shot; units a second
constexpr float inLine = 0.34f;                  // of the drop's way, beside the middle of its target
constexpr float atCorner = 0.2f;                 // a tank further beside a lane doesn't get into it
}  // namespace

void Guide::created() {
    Battle::now->OnStateGameStart.add(*this, [this] { waitedFor = false; });
    Battle::now->enemyDead.add(*this, [this](Object&) { waitedFor = false; });
    Battle::now->OnStageGameEnd.add(*this, [this] { hand->hide(); });
}

// Where a drop that is shot by now will meet it.
Guide::Target Guide::ahead(const Object& tank) const {
    const Vec2 place = flat(tank.position()), motion = tank.get<BTB_TankController>()->velocity;
    const float way = glm::distance(place, flat(player->object().position()));
    const float edge = (fieldSide - 1) * laneWidth / 2;
    return {glm::clamp(place + motion * (reaction + way / dropSpeed), Vec2(-edge), Vec2(edge)), motion};
}

// The star once it can be hit, else the tank that opens its walls, else the nearest.
std::optional<Guide::Target> Guide::target() const {
    const Vec2 from = flat(player->object().position());
    std::optional<Target> nearest;
    for (const Ref<BTB_BaseEnemy>& base : findAll<BTB_BaseEnemy>()) {
        if (base->isBaseDead()) continue;
        if (base->isOpen) return Target{flat(base->star->object().position())};
        for (const Ref<Object>& tank : base->enemySpawneds) {
            const Target one = ahead(*tank);
            if (Ref<BTB_TankEnemy> enemy = tank->get<BTB_TankEnemy>();
                enemy && enemy->typeEnemy == BTB_TankEnemy::TypeEnemy::Special)
                return one;
            if (!nearest || glm::distance(from, one.place) < glm::distance(from, nearest->place))
                nearest = one;
        }
    }
    return nearest;
}

CellBoard<Ground> Guide::field() const {
    CellBoard<Ground> board(fieldSide, fieldSide);
    auto put = [&](const Object& thing, Ground ground) {
        const Cell cell = fieldCells.nearest(flat(thing.position()));
        if (board.contains(cell)) board[cell] = std::max(board[cell], ground);
    };
    for (const Ref<BTB_Block>& block : findAll<BTB_Block>()) {
        const bool own = bool(block->object().getAbove<BTB_BasePlayer>());
        put(block->object(), own ? Ground::solid : groundOf(block->typeBlock));
    }
    for (const Ref<Object>& tank : findAllTagged("Finish")) put(*tank, Ground::breakable);
    return board;
}

std::optional<Guide::Order> Guide::next() const {
    const std::optional<Target> goal = target();
    if (!goal || !player->object().on()) return {};
    const Vec2 from = flat(player->object().position()), way = goal->place - from;
    const Vec2 facing = player->get<BTB_ControllerInput>()->facing();
    const CellBoard<Ground> board = field();
    const Cell here = fieldCells.nearest(from), there = fieldCells.nearest(goal->place);
    auto order = [&](Vec2 direction) {
        return glm::dot(facing, direction) > 0.9f ? Order{{0, 0}, true} : Order{direction, false};
    };

    // In line with it, and nothing between that stops the drops.
    for (int axis : {0, 1}) {
        if (std::abs(way[1 - axis]) > inLine) continue;
        Cell step{axis == 0 ? (way.x > 0) - (way.x < 0) : 0, axis == 1 ? (way.y > 0) - (way.y < 0) : 0};
        if (step == Cell{}) continue;
        Cell cell = here;
        for (int i = 0;
             i < fieldSide && cell != there && board.contains(cell) && board[cell] != Ground::solid; i++)
            cell = cell + step;
        if (cell == there) return order({step.x, step.y});
    }

    // Of two equal ways the one across its motion: who follows it up and down never gets there.
    auto wayBy = [&](CellSteps steps) {
        return shortestWay(
            board, here, there, [&](Cell cell) { return cell == there || board[cell] <= Ground::breakable; },
            steps);
    };
    std::vector<Cell> path = wayBy(fourSides);
    if (path.size() < 2) return {};
    if (goal->motion != Vec2(0) && (path[1].x != here.x) == (goal->motion.x != 0)) {
        constexpr Cell upFirst[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};
        if (const std::vector<Cell> other = wayBy(upFirst); (other[1].x != here.x) != (goal->motion.x != 0))
            path = other;
    }
    const Cell step = path[1] - path[0];
    const Vec2 direction{step.x, step.y}, off = from - fieldCells.place(here);
    const float beside = step.x != 0 ? off.y : off.x;
    if (std::abs(beside) > atCorner)
        return Order{step.x != 0 ? Vec2(0, beside > 0 ? -1 : 1) : Vec2(beside > 0 ? -1 : 1, 0), false};
    if (board[path[1]] == Ground::breakable) return order(direction);
    return Order{direction, false};
}

void Guide::frame() {
    // Who only taps about, or on the joystick, still needs to be shown.
    const bool fires = player->get<BTB_TankCannonController>()->isShooting;
    driven = joystick->value != Vec2(0) ? driven + frameTime() : 0;
    const bool touched = fires || driven > longestTap;
    untouched = touched ? 0 : untouched + frameTime();
    unfired = fires ? 0 : unfired + frameTime();
    if ((sinceLook += frameTime()) < lookEvery && !(touched && shown && !shown->fire)) return;
    sinceLook = 0;

    std::optional<Order> order;
    if (Battle::now->fights() && !tutorial->speaks()) order = next();
    const bool soon = teaches || waitedFor;
    if (order && untouched <= (soon ? patienceNew : patience) &&
        !(order->fire && soon && unfired > unfiredNew))
        order.reset();
    if (order) waitedFor = true;
    if (order == shown) return;
    shown = order;
    order ? show(*order) : hand->hide();
}

void Guide::show(const Order& order) {
    order.fire ? hand->tap(*attack) : showPush(*hand, *joystick, order.push);
}

}  // namespace shooting::tank_battle

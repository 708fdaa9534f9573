#include "games/shooting/tank_battle/guide.h"

#include "engine/device/input.h"
#include "engine/world/time.h"
#include "games/kit/thumbs.h"
#include "games/shooting/tank_battle/bases.h"

namespace shooting::tank_battle {

namespace {
constexpr float lookEvery = 0.7f;                  // seconds: long enough to see one move of the hand
constexpr float patienceNew = 1.2f, patience = 7;  // seconds without a touch
constexpr float unfiredNew = 2.5f;
constexpr float inLine = 0.34f;   // of the drop's way, beside the middle of its target
constexpr float atCorner = 0.2f;  // a tank further beside a lane doesn't get into it
}  // namespace

void Guide::created() {
    auto learned = [this](Object&) { teaches = false; };
    Battle::now->enemyDead.add(*this, learned);
    Battle::now->OnStageGameEnd.add(*this, [this] { hand->hide(); });
}

// The star once it can be hit, else the tank that opens its walls, else the nearest.
std::optional<Vec2> Guide::target() const {
    const Vec2 from = flat(player->object().position());
    std::optional<Vec2> nearest;
    for (const Ref<BTB_BaseEnemy>& base : findAll<BTB_BaseEnemy>()) {
        if (base->isBaseDead()) continue;
        if (base->isOpen) return flat(base->star->object().position());
        for (const Ref<Object>& tank : base->enemySpawneds) {
            const Vec2 place = flat(tank->position());
            if (Ref<BTB_TankEnemy> enemy = tank->get<BTB_TankEnemy>();
                enemy && enemy->typeEnemy == BTB_TankEnemy::TypeEnemy::Special)
                return place;
            if (!nearest || glm::distance(from, place) < glm::distance(from, *nearest)) nearest = place;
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
    const std::optional<Vec2> goal = target();
    if (!goal || !player->object().on()) return {};
    const Vec2 from = flat(player->object().position()), way = *goal - from;
    const Vec2 facing = player->get<BTB_ControllerInput>()->facing();
    const CellBoard<Ground> board = field();
    const Cell here = fieldCells.nearest(from), there = fieldCells.nearest(*goal);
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

    const std::vector<Cell> path = shortestWay(
        board, here, there, [&](Cell cell) { return cell == there || board[cell] <= Ground::breakable; });
    if (path.size() < 2) return {};
    const Cell step = path[1] - path[0];
    const Vec2 direction{step.x, step.y}, off = from - fieldCells.place(here);
    const float beside = step.x != 0 ? off.y : off.x;
    if (std::abs(beside) > atCorner)
        return Order{step.x != 0 ? Vec2(0, beside > 0 ? -1 : 1) : Vec2(beside > 0 ? -1 : 1, 0), false};
    if (board[path[1]] == Ground::breakable) return order(direction);
    return Order{direction, false};
}

void Guide::frame() {
    const bool touched = input.pointer.held || joystick->held();
    untouched = touched ? 0 : untouched + frameTime();
    unfired = player->get<BTB_TankCannonController>()->isShooting ? 0 : unfired + frameTime();
    if ((sinceLook += frameTime()) < lookEvery && !(touched && shown && !shown->fire)) return;
    sinceLook = 0;

    std::optional<Order> order;
    if (Battle::now->fights() && !tutorial->speaks()) order = next();
    if (order &&
        !(untouched > (teaches ? patienceNew : patience) || (order->fire && teaches && unfired > unfiredNew)))
        order.reset();
    if (order == shown) return;
    shown = order;
    order ? show(*order) : hand->hide();
}

void Guide::show(const Order& order) {
    order.fire ? hand->tap(*attack) : showPush(*hand, *joystick, order.push);
}

}  // namespace shooting::tank_battle

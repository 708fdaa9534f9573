#pragma once
// For this game's tests: the way to the nearest tank and later to the star, around what can't be broken.
#include "games/shooting/tank_battle/bases.h"
#include "games/shooting/tank_battle/field.h"

namespace shooting::tank_battle {

class Pilot {
public:
    struct Order {
        Vec2 push{0};  // of the joystick
        bool fire = false;
    };

    explicit Pilot(const BTB_TankPlayer& player) : player(&player) {}
    std::optional<Order> next() const;  // none when there is nothing to do

private:
    struct Target {
        Vec2 place, motion{0};
    };
    std::optional<Target> target() const;
    Target ahead(const Object& tank) const;
    CellBoard<Ground> field() const;

    const BTB_TankPlayer* player;

    static constexpr float reaction = 0.4f, dropSpeed = 5;  // seconds until the shot; units a second
    static constexpr float inLine = 0.34f;   // of the drop's way, beside the middle of its target
    static constexpr float atCorner = 0.2f;  // a tank further beside a lane doesn't get into it
};

// Where a drop that is shot by now will meet it.
inline Pilot::Target Pilot::ahead(const Object& tank) const {
    const Vec2 place = flat(tank.position()), motion = tank.get<BTB_TankController>()->velocity;
    const float way = glm::distance(place, flat(player->object().position()));
    const float edge = (fieldSide - 1) * laneWidth / 2;
    return {glm::clamp(place + motion * (reaction + way / dropSpeed), Vec2(-edge), Vec2(edge)), motion};
}

// The star once it can be hit, else the tank that opens its walls, else the nearest.
inline std::optional<Pilot::Target> Pilot::target() const {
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

inline CellBoard<Ground> Pilot::field() const {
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

inline std::optional<Pilot::Order> Pilot::next() const {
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

}  // namespace shooting::tank_battle

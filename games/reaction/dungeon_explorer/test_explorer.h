#pragma once
// For this game's tests: finds the way to the next star, as a child sees it, and plays it with two thumbs.
#include <map>

#include "games/kit/holds.h"
#include "games/kit/level_proof.h"
#include "games/kit/name_has.h"
#include "games/reaction/dungeon_explorer/dungeon_explorer.h"

namespace reaction::dungeon_explorer {

// One push of the buttons leads there: −1 left, 1 right.
struct Step {
    Cell to;
    int way = 0;
    bool jumps = false;
};

// What of a cave can be reached on foot, and by jumps that a child manages.
class Ways {
public:
    explicit Ways(const Cave& cave) : cave(cave) {}

    Cell footing(Cell cell) const {  // where one lands that falls from there
        while (cave.open(cell - Cell{0, 1})) cell.y--;
        return cell;
    }

    // The shortest way to the ground below one of these; empty when there is none, or it is already there.
    std::vector<Step> wayTo(Cell from, const std::vector<Cell>& goals) const {
        from = footing(from);
        std::map<Cell, Step> cameBy{{from, {}}};  // `to` is where it came from
        std::vector<Cell> reached{from};
        for (size_t i = 0; i < reached.size(); i++) {
            Cell cell = reached[i];
            if (std::ranges::any_of(goals, [&](Cell goal) { return footing(goal) == cell; })) {
                std::vector<Step> way;
                for (; cell != from; cell = cameBy[cell].to)
                    way.push_back({cell, cameBy[cell].way, cameBy[cell].jumps});
                std::ranges::reverse(way);
                return way;
            }
            for (const Step& step : stepsFrom(cell))
                if (cameBy.try_emplace(step.to, Step{cell, step.way, step.jumps}).second)
                    reached.push_back(step.to);
        }
        return {};
    }

    std::vector<Cell> reachable(Cell from) const {
        std::vector<Cell> reached{footing(from)};
        for (size_t i = 0; i < reached.size(); i++)
            for (const Step& step : stepsFrom(reached[i]))
                if (!holds(reached, step.to)) reached.push_back(step.to);
        return reached;
    }

private:
    static constexpr int highestClimb = 2, longestLeap = 3;  // cells
    static constexpr int headroom = 3;                       // above where a leap begins or ends

    bool free(Cell from, Cell to) const {  // the whole box
        for (int x = std::min(from.x, to.x); x <= std::max(from.x, to.x); x++)
            for (int y = from.y; y <= to.y; y++)
                if (!cave.open({x, y})) return false;
        return true;
    }

    // Leaps only where walking doesn't lead on.
    std::vector<Step> stepsFrom(Cell cell) const {
        std::vector<Step> steps;
        for (int way : {-1, 1}) {
            const Cell beside = cell + Cell{way, 0};
            if (free(beside, beside + Cell{0, 1})) {
                steps.push_back({footing(beside), way});
                if (cave.stands(beside)) continue;
            }
            for (int up = 1; up <= highestClimb; up++) {
                const Cell to = beside + Cell{0, up};
                if (cave.stands(to) && free(cell, cell + Cell{0, up + 1})) steps.push_back({to, way, true});
            }
            for (int far = 2; far <= longestLeap; far++)
                for (int up = 0; up <= highestClimb; up++) {
                    const Cell to = cell + Cell{far * way, up};
                    if (cave.stands(to) && free(cell, {to.x - way, cell.y + headroom}) &&
                        free(to, to + Cell{0, headroom - up}))
                        steps.push_back({to, way, true});
                }
        }
        return steps;
    }

    const Cave& cave;
};

// A child with two thumbs: it looks, pushes the buttons for as long as one step takes, and looks again once
// the explorer stands.
class Thumbs {
public:
    explicit Thumbs(HandKind kind) : kind(std::move(kind)) {}

    // Until the level is won, or so many seconds have passed.
    void play(float atMost) {
        const double end = sceneTime() + atMost;
        const auto plays = [&] { return game().running() && sceneTime() < end; };
        while (plays()) {
            const Push push = pastEnemies(next());
            slip = randomInCircle(chance) * kind.tremble;
            for (float time = -kind.late; time < std::max({push.walks, push.jumps, look}) && plays();
                 time += frame) {
                hold(0, time >= 0 && time < push.walks ? push.way < 0 ? body->leftButton : body->rightButton
                                                       : none);
                hold(1, time >= 0 && time < push.jumps ? body->jumpButton : none);
                runFrame(frame, false);
            }
            hold(0, none);
            hold(1, none);
            do runFrame(frame, false);
            while (plays() && glm::length(body->get<Body>()->velocity) > 0.1f);
        }
    }

private:
    static constexpr float frame = 1.0f / 60, look = 0.1f;         // seconds
    static constexpr float fullJump = 0.5f, riseTime = 0.2f;       // seconds, until it is above a ledge
    static constexpr float footToMiddle = 0.55f, arrives = 0.25f;  // units
    static constexpr float starTooHigh = 1.2f, sameHeight = 1.3f;  // units above the explorer
    static constexpr float keepsAway = 1.8f;                       // units from where an enemy turns round
    static constexpr float leapsFrom = 3, leapTime = 1.2f;
    static constexpr float passesBelow = 1.9f, passTime = 0.76f;

    struct Push {
        int way = 0;
        float walks = 0, jumps = 0;  // seconds
    };

    static DungeonExplorerGameManager& game() { return *findOne<DungeonExplorerGameManager>(); }

    void hold(int thumb, const Ref<Object>& button) {
        if (held[thumb] == button) return;
        if (held[thumb]) input.feed(FingerUp{thumb + 1, middleOnScreen(*held[thumb]) + slip});
        if (button) input.feed(FingerDown{thumb + 1, middleOnScreen(*button) + slip});
        held[thumb] = button;
    }

    Push walkTo(float x) const {
        const float way = x - body->object().position().x;
        return {way < 0 ? -1 : 1, std::abs(way) / body->moveSpeed};
    }

    // On the way to the nearest star.
    Push next() const {
        const Cave& cave = game().cave();
        const Vec2 here = body->object().position();
        const auto cellOf = [](Vec2 place) {
            return Cell{int(std::floor(place.x)), int(std::floor(place.y))};
        };
        std::vector<Cell> stars;
        for (auto& collider : findAll<CircleCollider>())
            if (nameHas(collider->object(), "Star")) stars.push_back(cellOf(collider->object().position()));
        Cell cell = cellOf(here - Vec2(0, footToMiddle / 2));
        for (int side : {-1, 1})  // with its middle just over an edge
            if (!cave.stands(cell) && cave.stands(cell + Cell{side, 0})) cell.x += side;

        const std::vector<Step> way = Ways(cave).wayTo(cell, stars);
        if (way.empty()) {
            const auto above = [&](Cell star) { return Ways(cave).footing(star) == cell; };
            const auto star = std::ranges::find_if(stars, above);
            if (star == stars.end()) return {};
            const float x = float(star->x) + 0.5f;
            const bool high = float(star->y) + 0.5f > here.y + starTooHigh;
            return high && std::abs(x - here.x) < arrives ? Push{.jumps = fullJump} : walkTo(x);
        }
        if (way[0].jumps) {
            Push leap = walkTo(float(way[0].to.x) + 0.5f);
            if (way[0].to.y > cell.y) leap.walks += riseTime;
            leap.jumps = fullJump;
            return leap;
        }
        const auto turns = [&](const Step& step) { return step.jumps || step.way != way[0].way; };
        return walkTo(float((std::ranges::find_if(way, turns) - 1)->to.x) + 0.5f);
    }

    // Over those that walk, once they come near, and below those that fly, while they are high.
    Push pastEnemies(Push push) const {
        const Vec2 here = body->object().position();
        for (auto& enemy : findAll<DungeonExplorerEnemyPatrol>()) {
            const Vec2 place = enemy->object().position();
            const auto ahead = [&](float x) { return (x - here.x) * float(push.way); };
            const bool walks = enemy->leftPoint.y == enemy->rightPoint.y;
            const float nearest = std::min(ahead(enemy->leftPoint.x), ahead(enemy->rightPoint.x));
            const float furthest = std::max(ahead(enemy->leftPoint.x), ahead(enemy->rightPoint.x));
            const float lowest = std::min(enemy->leftPoint.y, enemy->rightPoint.y);
            if (push.way == 0 || furthest < 0 || nearest > push.walks * body->moveSpeed ||
                std::abs(lowest - here.y) > sameHeight)
                continue;
            if (nearest > keepsAway + arrives) {
                push.walks = (nearest - keepsAway) / body->moveSpeed;
                push.jumps = 0;
            } else if (walks) {
                const bool comes = enemy->movingRight == (push.way < 0);
                const float away = ahead(place.x);
                if (away < 0) continue;
                if (!comes || away > leapsFrom) return {};
                push.walks = leapTime;
                push.jumps = fullJump;
            } else if (place.y < here.y + passesBelow ||
                       enemy->movingRight != (enemy->rightPoint.y > lowest)) {
                return {};
            } else {
                push.walks = std::max(push.walks, passTime);
            }
        }
        return push;
    }

    const HandKind kind;
    Random chance{1};
    const Ref<DungeonExplorerPlayerMovement> body = findOne<DungeonExplorerPlayerMovement>();
    const Ref<Object> none;
    Ref<Object> held[2];
    Vec2 slip{0};
};

}  // namespace reaction::dungeon_explorer

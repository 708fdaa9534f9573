#include "games/reaction/dungeon_explorer/guide.h"

#include "engine/physics/collider.h"
#include "games/kit/name_has.h"

namespace reaction::dungeon_explorer {

namespace {
constexpr int starsToLearn = 3;
constexpr float helpsAfter = 4;      // seconds without a step
constexpr float getsLostIn = 30;     // seconds without a star
constexpr float stepsFollow = 0.9f;  // seconds after the last one
constexpr float footToMiddle = 0.55f;
constexpr float arrives = 0.25f;     // units
constexpr float starTooHigh = 1.2f;  // units above the explorer
constexpr float fullJump = 0.5f;     // seconds
constexpr float riseTime = 0.2f;     // seconds until it is above a ledge
constexpr float sameHeight = 1.3f;   // units
constexpr float keepsAway = 1.8f;    // units, from where an enemy turns round
constexpr float leapsFrom = 3, leapTime = 1.5f;
constexpr float passesBelow = 1.9f, passTime = 0.95f;

Cell cellOf(Vec2 place) { return {int(std::floor(place.x)), int(std::floor(place.y))}; }

void hold(HintHand& hand, const Ref<Object>& button, bool holds) {
    if (holds == hand.object().on()) return;
    if (!holds) return hand.hide();
    hand.pressTime = 100;
    hand.tap(*button);
}
}  // namespace

void Guide::begin(bool firstTime) {
    learnUntil = firstTime ? starsToLearn : 0;
    helping = firstTime;
    lesson = {};
    time = still = sinceStar = 0;
    stars = 0;
}

Push Guide::shown() const { return {time < lesson.walks ? lesson.way : 0, time < lesson.jumps}; }

void Guide::hide() {
    walkHand->hide();
    jumpHand->hide();
}

void Guide::frame() {
    const auto& game = *findOne<DungeonExplorerGameManager>();
    if (!game.running()) return;
    time += frameTime();
    sinceStar += frameTime();
    still = glm::length(explorer->get<Body>()->velocity) < 0.1f ? still + frameTime() : 0;
    if (game.stars->starsCollected != stars) {
        stars = game.stars->starsCollected;
        sinceStar = 0;
        helping = stars < learnUntil;
    }
    helping |= still > helpsAfter || sinceStar > getsLostIn;
    if (helping && time > lesson.length() + stepsFollow && still > stepsFollow) {
        lesson = nextLesson();
        time = 0;
    }
    const Push push = shown();
    hold(*walkHand, push.way < 0 ? explorer->leftButton : explorer->rightButton, push.way != 0);
    hold(*jumpHand, explorer->jumpButton, push.jumps);
}

Guide::Lesson Guide::nextLesson() const {
    const Vec2 here = explorer->object().position();
    return pastEnemies(alongWay(here), here);
}

Guide::Lesson Guide::alongWay(Vec2 here) const {
    const Cave& cave = findOne<DungeonExplorerGameManager>()->cave();
    std::vector<Cell> goals;
    for (auto& collider : findAll<CircleCollider>())
        if (nameHas(collider->object(), "Star")) goals.push_back(cellOf(collider->object().position()));
    Cell cell = cellOf(here - Vec2(0, footToMiddle / 2));
    // With its middle just over an edge.
    for (int side : {-1, 1})
        if (!cave.stands(cell) && cave.stands(cell + Cell{side, 0})) cell.x += side;

    const auto walkTo = [&](float x) {
        return Lesson{x < here.x ? -1 : 1, std::abs(x - here.x) / explorer->moveSpeed};
    };
    const std::vector<Step> way = cave.wayTo(cell, goals);
    if (way.empty()) {
        const auto star = std::ranges::find_if(goals, [&](Cell goal) { return cave.footing(goal) == cell; });
        if (star == goals.end()) return {};
        const float x = float(star->x) + 0.5f;
        const bool high = float(star->y) + 0.5f > here.y + starTooHigh;
        if (!high || std::abs(x - here.x) > arrives) return walkTo(x);
        return {.jumps = fullJump};
    }
    const Push push = way.front().push;
    if (push.jumps) {
        Lesson leap = walkTo(float(way.front().to.x) + 0.5f);
        if (way.front().to.y > cell.y) leap.walks += riseTime;
        leap.jumps = fullJump;
        return leap;
    }
    const auto turn = std::ranges::find_if(way, [&](const Step& step) { return step.push != push; });
    return walkTo(float((turn - 1)->to.x) + 0.5f);
}

// Over those that walk, once they come near, and below those that fly, while they are high.
Guide::Lesson Guide::pastEnemies(Lesson lesson, Vec2 here) const {
    for (auto& enemy : findAll<DungeonExplorerEnemyPatrol>()) {
        const Vec2 place = enemy->object().position();
        const auto ahead = [&](float x) { return (x - here.x) * float(lesson.way); };
        const bool walks = enemy->leftPoint.y == enemy->rightPoint.y;
        const float nearest = std::min(ahead(enemy->leftPoint.x), ahead(enemy->rightPoint.x));
        const float furthest = std::max(ahead(enemy->leftPoint.x), ahead(enemy->rightPoint.x));
        const float far = lesson.walks * explorer->moveSpeed;
        const float lowest = std::min(enemy->leftPoint.y, enemy->rightPoint.y);
        if (lesson.way == 0 || furthest < 0 || nearest > far || std::abs(lowest - here.y) > sameHeight)
            continue;
        if (nearest > keepsAway + arrives) {
            lesson.walks = (nearest - keepsAway) / explorer->moveSpeed;
            lesson.jumps = 0;
        } else if (walks) {
            const bool comes = enemy->movingRight == (lesson.way < 0);
            const float away = ahead(place.x);
            if (away < 0) continue;
            if (!comes || away > leapsFrom) return {};
            lesson.walks = leapTime;
            lesson.jumps = fullJump;
        } else if (place.y < here.y + passesBelow || !enemy->movingRight == (enemy->rightPoint.y > lowest)) {
            return {};
        } else {
            lesson.walks = std::max(lesson.walks, passTime);
        }
    }
    return lesson;
}

}  // namespace reaction::dungeon_explorer

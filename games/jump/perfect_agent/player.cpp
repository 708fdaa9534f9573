#include "games/jump/perfect_agent/player.h"

#include <algorithm>
#include <cmath>

#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "engine/draw/camera.h"
#include "engine/physics/events.h"
#include "games/jump/perfect_agent/perfect_agent.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/kit/name_has.h"
#include "games/kit/played_with.h"

namespace jump::perfect_agent {

namespace {
constexpr float height = 0.5f;
constexpr float reach = 4.5f, nearest = -5, farthest = 2.9f;
constexpr float padSpeed = 6;                // units a second
constexpr float turning = 7, mostTurn = 40;  // degrees, for each unit a second
constexpr int sparkCount = 12;
constexpr float pointsPerSecond = 60;  // times those of the level
}  // namespace

int pointsAt(int level) { return int(float(level) * std::log2(float(level + 1))); }

void PerfectAgentPlayerController::created() { giveToEye(object(), randomEyeColor()); }

void PerfectAgentPlayerController::started() {
    game = findOne<PerfectAgentGameController>();
    figure->setPose(Figure::Pose::run);
}

void PerfectAgentPlayerController::frame() {
    if (!game->running()) return;
    playerScore += pointsAt(game->levels().level) * timesDue(sincePoints, pointsPerSecond);
    game->shell().score->text = toText(playerScore);

    const Vec3 before = object().position();
    touchControl();
    const Vec3 place = object().position();
    object().setPosition(
        {std::clamp(place.x, -reach, reach), height, std::clamp(place.z, nearest, farthest)});
    if (frameTime() > 0) {
        const float sideways = (object().position().x - before.x) / frameTime();
        figure->object().setLocalAngles({0, std::clamp(sideways * turning, -mostTurn, mostTurn), 0});
    }
}

void PerfectAgentPlayerController::touchControl() {
    if (withPad()) {
        const Vec2 way = InputTool::LeftStick();
        object().move(Vec3(way.x, 0, way.y) * padSpeed * frameTime());
        return;
    }
    const auto& pointer = input.pointer;
    if (pointer.held || pointer.movement != Vec2(0)) finger = pointer.position;
    if (!finger) return;
    const Ray ray = mainCamera()->ray(*finger + Vec2(0, fingerOffset));
    const Vec3 goal = ray.at((height - ray.from.y) / ray.along.y);
    const Vec3 place = object().position();
    const Vec2 next =
        smoothTowards(Vec2(place.x, place.z), Vec2(goal.x, goal.z), velocity, followSpeedDelay, frameTime());
    object().setPosition({next.x, place.y, next.y});
}

void PerfectAgentPlayerController::overlapEnter(const Overlap& overlap) {
    if (!game || !game->running()) return;
    if (overlap.other.name == "MazeChild") {
        game->lose();
    } else if (nameHas(overlap.other, "EnemyBall")) {
        playOnce(caught);
        sparks->emit(sparkCount);
        destroy(overlap.other);
    }
}

}  // namespace jump::perfect_agent

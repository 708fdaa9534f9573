/*
 * Steers the ship, counts its points and keeps its hearts. While the game runs, frame adds the
 * points that are due and moves the ship by the joystick, and overlaps take or give a heart. A
 * change of playerHealth has to be followed by monitorPlayerHealth, which bounds it, shows it and,
 * at 0, has the game end the round.
 */
#include "games/jump/corridor_pilot/ship.h"

#include <algorithm>
#include <bit>

#include "core/tools/utility_tool.h"
#include "engine/base/smoothing.h"
#include "engine/physics/events.h"
#include "games/jump/corridor_pilot/corridor_pilot.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/kit/name_has.h"

namespace jump::corridor_pilot {

namespace {
constexpr int fullHealth = 3;
constexpr Vec2 reach{2.9f, 5};  // from the middle of the corridor
constexpr float faint = 0.25f, almostSolid = 0.85f;
constexpr int blinks = 10;
constexpr float blinkTime = 0.1f;
constexpr float leaning = 24, leanTime = 0.1f;  // degrees and seconds
constexpr int sparkCount = 14;
constexpr float pointsPerSecond = 60;  // times those of the level
}  // namespace

// The level times the whole part of the base-2 logarithm of level + 1. For level 7, 8 has four
// bits, so it is 7 * 3 = 21.
int pointsAt(int level) { return level * (std::bit_width(unsigned(level + 1)) - 1); }

void ESPPlayerManager::created() { giveToEye(object(), eyeColor(randomInt(0, 10) < 6)); }

void ESPPlayerManager::started() {
    game = findOne<ESPGameController>();
    monitorPlayerHealth();
}

void ESPPlayerManager::frame() {
    if (!game->running()) return;
    playerScore += pointsAt(game->levels().level) * timesDue(sincePoints, pointsPerSecond);
    game->shell().score->text = UtilityTool::StringUtility::ToKMB(playerScore);
    steer();
}

void ESPPlayerManager::steer() {
    // Only the direction of the stick counts, so a light push flies as fast as a full one and a
    // diagonal is no faster.
    const Vec2 way = normalized(joystick->value);
    const Vec3 place = object().position() + Vec3(way.x, 0, way.y) * speed * frameTime();
    object().setPosition(
        {std::clamp(place.x, -reach.x, reach.x), place.y, std::clamp(place.z, -reach.y, reach.y)});
    lean = smoothTowards(lean, -way.x * leaning, leanSpeed, leanTime, frameTime());
    look->object().setLocalAngles({0, 0, lean});
}

void ESPPlayerManager::overlapEnter(const Overlap& overlap) {
    // game is null until started has run, so an overlap before that is passed over.
    if (!game || !game->running()) return;
    if (nameHas(overlap.other, "LifeUpHelper")) {
        playOnce(eatSfx);
        playerHealth++;
        // Brings a fourth heart back to three.
        monitorPlayerHealth();
        destroy(overlap.other);
    } else if (!reborn && !nameHas(overlap.other, "Collider")) {
        playOnce(hitSfx);
        sparks->emit(sparkCount);
        playerHealth--;
        blinkAfterHit();
        monitorPlayerHealth();
    }
}

void ESPPlayerManager::monitorPlayerHealth() {
    playerHealth = std::clamp(playerHealth, 0, fullHealth);
    healthIcons->show(playerHealth);
    if (playerHealth == 0) game->crash();
}

// Takes two seconds: 0.1 first, then ten faint and nine almost solid spells of 0.1 each. The last
// solid one has no wait, so reborn ends with it.
Routine ESPPlayerManager::blinkAfterHit() {
    reborn = true;
    look->own().color.a = faint;
    co_await seconds(blinkTime);
    for (int i = 0; i < blinks; i++) {
        look->own().color.a = faint;
        co_await seconds(blinkTime);
        look->own().color.a = almostSolid;
        if (i + 1 < blinks) co_await seconds(blinkTime);
    }
    reborn = false;
}

}  // namespace jump::corridor_pilot

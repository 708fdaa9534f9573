#pragma once
// For the game's tests and its level maker: hands that play a level.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/shooting/alien_defence/level_maker.h"

namespace shooting::alien_defence {

class BattleTest : public GameTest {
protected:
    static AD_GameController& game() { return *AD_GameController::Instance; }

    // At this level, as it stands in the file or as it is given.
    void openLevel(int number, const Level* level = nullptr) {
        LocalPrefs::SetInt(AD_Constants::LEVEL, number);
        open(AD_Constants::GamePlay);
        for (int page = 0; page < 2 && game().uiManager->teaches(); page++) tapButton("继续");
        waitForPlay();
        if (!level) return;
        game().round.end();
        game().levels = std::make_shared<std::vector<Level>>(levelCount, *level);
        game().currentLevel = number;
        game().begin(number);
    }

    // What a child may well have bought by then.
    static void storeUpgrades(int number) {
        const std::tuple<const char*, const char*, int, int> upgrades[] = {
            {AD_Constants::PLAYER_UPGRADE, nullptr, 1, 8},
            {AD_Constants::MISSILE_UPGRADE, AD_Constants::MISSILE_UPGRADE_UNLOCK, 3, 8},
            {AD_Constants::HELPER_UPGRADE, AD_Constants::HELPER_UPGRADE_UNLOCK, 6, 8},
            {AD_Constants::GRENADE_UPGRADE, AD_Constants::GRENADE_UPGRADE_UNLOCK, 10, 8}};
        for (auto [key, unlock, from, each] : upgrades) {
            LocalPrefs::SetInt(key, std::clamp((number - from) / each, 0, topUpgrade));
            if (unlock) LocalPrefs::SetInt(unlock, number >= from);
        }
    }

    // A small child: taps here and there at any alien in sight, misses some, and picks up no coins. It may
    // remember the rockets now and then. Answers what is left of the wall.
    static int playLikeAChild(int seed, bool withRockets) {
        Random chance(seed);
        double lastRain = sceneTime();
        const double end = sceneTime() + 300;
        while (game().running() && sceneTime() < end) {
            std::vector<Ref<Object>> seen;
            for (const Ref<March>& alien : findAll<March>())
                if (alien->object().position().x < 8) seen.emplace_back(alien->object());
            if (withRockets && seen.size() >= 3 && sceneTime() - lastRain > 15) {
                lastRain = sceneTime();
                game().uiManager->MissileAttack();
            }
            if (seen.empty()) {
                runSeconds(0.2);
                continue;
            }
            const Vec2 place = pointOnScreen(pick(seen, chance)->position()) + randomInCircle(chance) * 45.0f;
            runSeconds(randomFloat(0.3f, 0.8f, chance));
            holdAt(place, randomFloat(0.1f, 0.8f, chance));
        }
        return game().running() ? 0 : game().wallHP;
    }

    // Holds its finger on the nearest alien, or else on a coin.
    static void shoot(PlayingHand& hand) {
        bool down = false;
        while (hand.looks()) {
            const Ref<Object> target = nearest();
            if (target && !down) hand.press(pointOnScreen(target->position()));
            else if (target) hand.moveTo(pointOnScreen(target->position()));
            else if (down) hand.letGo();
            down = bool(target);
        }
    }

    static Ref<Object> nearest() {
        Ref<Object> found;
        for (const Ref<March>& alien : findAll<March>())
            if (const float x = alien->object().position().x; x < 8 && (!found || x < found->position().x))
                found = alien->object();
        if (found) return found;
        for (const Ref<AD_SingleCoin>& coin : findAll<AD_SingleCoin>())
            if (!coin->isMoving && coin->object().position().x < 8) return coin->object();
        return {};
    }

    // Its stars are what is left of the wall.
    LevelProof proofOf(int number, const Level* level = nullptr,
                       const std::vector<HandKind>& hands = severalHands, int mayLose = 100) {
        return prove({.open = [&] { openLevel(number, level); },
                      .play = shoot,
                      .stars = [] { return game().running() ? std::nullopt : std::optional(game().wallHP); },
                      .atMost = 240,
                      .hands = hands,
                      .mayLose = mayLose});
    }
};

}  // namespace shooting::alien_defence

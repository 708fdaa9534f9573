#pragma once
// Children who play coin hoarder, for its tests.
#include "games/road_runners/coin_hoarder/coin_hoarder.h"
#include "games/road_runners/road_kit/road.h"
#include "games/road_runners/road_kit/road_test.h"

namespace road_runners::coin_hoarder {

class CoinHoarderTest : public RoadTest<CH_IngameManager> {
protected:
    CH_PlayerController& cart() { return *game().PlayerController; }
    int worth() {  // of the whole stack
        const std::vector<int> amounts = cart().stackAmounts();
        return std::accumulate(amounts.begin(), amounts.end(), 0);
    }
    std::vector<Ref<CH_TankController>> tanks() { return game().all(game().tankControllerTemplates); }
    void openLevel(int level) {
        road().setLevel(level);
        open("CoinHoarderIngame");
    }
    LevelProof proof(int level, std::vector<HandKind> hands, const std::function<void(PlayingHand&)>& play) {
        return prove({.open = [=, this] { openLevel(level); },
                      .play = play,
                      .stars = [&] { return stars(); },
                      .atMost = 240,
                      .hands = std::move(hands)});
    }

    // Steers to where it is best to drive, and buys a tank that it can pay.
    void drive(PlayingHand& hand) {
        constexpr Vec2 rest{960, 300};
        Vec2 finger{0};
        while (hand.looks()) {
            if (cart().choosesTank()) {
                hand.letGo();
                finger = Vec2(0);
                const auto cheapest =
                    std::ranges::min(tanks(), {}, [](auto& one) { return one->TotalPrice; });
                hand.tap(pointOnScreen(cheapest->CenterPosition()));
                continue;
            }
            if (!cart().drives() && !game().fightingTank()) continue;
            const float wanted = std::clamp((bestPlace() - game().offMiddle()) * 0.5f, -0.7f, 0.7f);
            const float missing = wanted - across(game().steered().forward(), cart().CurrentForwardDir);
            if (std::abs(missing) < 0.05f) continue;
            if (finger.x < 100 || finger.x > 1820) {
                hand.letGo();
                hand.press(finger = rest);
            }
            finger.x += missing * 6000 / cart().playerParams.PlayerSteeringSpeed;
            hand.moveTo(finger);
        }
    }

private:
    // How far off the middle of the road it is best to drive now: past dangers, to a piggy bank that can be
    // paid, and over coins.
    float bestPlace() {
        constexpr float farthest = 20, edge = 5, step = 0.5f;
        constexpr float room = 0.7f;               // half as wide as what the cart needs
        constexpr float danger = 2000, coin = -6;  // cost, the nearer the more
        constexpr float slope = 0.8f;              // as steeply as it may cross the road
        constexpr float sideways = 1;              // cost for each unit
        constexpr float tooDear = 500;
        // A tank heads for a tower, which it then keeps in its sights.
        constexpr float evadeAt = 9, target = -100;

        struct Seen {
            float ahead, aside, halfWidth, cost;
        };
        const Vec3 road = cart().CurrentForwardDir, from = game().steered().position();
        const float here = game().offMiddle();
        std::vector<Seen> seen;
        const auto look = [&](const Object& thing, float halfWidth, float cost) {
            const float ahead = dot(thing.position() - from, road);
            const float aside = cart().offMiddle(thing.position());
            if (cost == danger && cart().shield->on()) return;
            if (ahead > -1 && ahead < farthest && std::abs(aside) < edge + 1)
                seen.push_back({ahead, aside, halfWidth, cost});
        };
        for (auto& one : game().all(game().obstacleControllerTemplates))
            look(one->object(), one->obstacleSize.x / 2, danger);
        for (auto& one : game().all(game().blockerControllerTemplates)) look(one->object(), 0.6f, danger);
        for (auto& one : game().all(std::vector{game().hammerControllerTemplate}))
            look(one->object(), 0.6f, danger);
        for (auto& one : game().all(game().towerControllerTemplates)) {
            const bool isNear = dot(one->object().position() - from, road) < evadeAt;
            look(one->object(), isNear ? 1.6f : 0, isNear ? danger : target);
        }
        const int owned = worth();
        for (auto& one : game().all(game().piggyBankControllerTemplates))
            if (!one->IsExploded)
                look(one->object(), 0.2f, one->TotalPrice > owned ? tooDear : float(one->TotalPrice) * 4);
        for (auto& one : game().all(game().coinControllerTemplates))
            if (one->liesOnRoad()) look(one->object(), 0, coin * float(one->Amount()));
        for (auto& one : game().all(game().itemControllerTemplates)) look(one->object(), 0, coin);

        float best = here, lowest = 1e9f;
        for (float place = -edge; place <= edge; place += step) {
            float cost = std::abs(place - here) * sideways;
            for (const Seen& one : seen) {
                const float ahead = std::max(one.ahead, 0.0f);
                const float then = stepTowards(here, place, ahead * slope);  // it is on its way there
                if (std::abs(then - one.aside) < one.halfWidth + room) cost += one.cost / (ahead + 4);
            }
            if (cost < lowest) lowest = cost, best = place;
        }
        return best;
    }
};

}  // namespace road_runners::coin_hoarder

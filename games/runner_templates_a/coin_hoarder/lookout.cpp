/*
 * Works out where across the road it is best to drive. It first gathers what lies ahead, each
 * thing with its distance, its offset from the middle, its width and a cost, which is negative for
 * what is worth reaching. Then it tries places across the road and takes the cheapest. Nothing is
 * kept between calls, so the advice follows the present state of the game.
 */
#include "games/runner_templates_a/coin_hoarder/lookout.h"

#include "games/runner_templates_a/coin_hoarder/hoarder_game.h"

namespace runner_templates_a::coin_hoarder {

namespace {
constexpr float farthest = 20, edge = 5, step = 0.5f;
constexpr float cart = 0.7f;               // half as wide as the room that it needs
constexpr float danger = 2000, coin = -6;  // cost, the nearer the more
constexpr float slope = 0.8f;              // as steeply as it may cross the road
constexpr float sideways = 1;              // cost for each unit
constexpr float tooDear = 500;
constexpr float evadeAt = 9, target = -100;  // a tank heads for a tower, which it then keeps in its sights

struct Seen {
    float ahead, aside, halfWidth, cost;
};
}  // namespace

Outlook lookAhead() {
    const CH_PlayerController& player = *game().PlayerController;
    const Vec3 road = player.CurrentForwardDir, from = game().steered().position();
    const float here = game().offMiddle();
    std::vector<Seen> seen;
    auto look = [&](const Object& thing, float halfWidth, float cost) {
        const float ahead = dot(thing.position() - from, road);
        const float aside = player.offMiddle(thing.position());
        // A shield takes dangers out of the reckoning. The exact comparison works because callers
        // pass the constant itself.
        if (cost == danger && player.shield->on()) return;
        if (ahead > -1 && ahead < farthest && std::abs(aside) < edge + 1)
            seen.push_back({ahead, aside, halfWidth, cost});
    };
    for (auto& one : game().all(game().obstacleControllerTemplates))
        look(one->object(), one->obstacleSize.x / 2, danger);
    for (auto& one : game().all(game().blockerControllerTemplates)) look(one->object(), 0.6f, danger);
    for (auto& one : game().all(std::vector{game().hammerControllerTemplate}))
        look(one->object(), 0.6f, danger);
    for (auto& one : game().all(game().towerControllerTemplates)) {
        // From 9 units on a tower is a goal without width; nearer than that it becomes a wide
        // danger to steer around.
        const bool isNear = dot(one->object().position() - from, road) < evadeAt;
        look(one->object(), isNear ? 1.6f : 0, isNear ? danger : target);
    }
    const int worth = player.worth();
    for (auto& one : game().all(game().piggyBankControllerTemplates))
        if (!one->IsExploded)
            look(one->object(), 0.2f, one->TotalPrice > worth ? tooDear : float(one->TotalPrice) * 4);
    for (auto& one : game().all(game().coinControllerTemplates))
        if (one->liesOnRoad()) look(one->object(), 0, coin * float(one->Amount()));
    for (auto& one : game().all(game().itemControllerTemplates)) look(one->object(), 0, coin);

    Outlook outlook{.bestPlace = here};
    // Only dangers that overlap the cart's present line count. A blocker 1.2 aside does, as 0.6 +
    // 0.7 is 1.3; one 1.4 aside doesn't. What is already beside the cart gives 0.
    for (const Seen& one : seen)
        if (one.cost == danger && std::abs(here - one.aside) < one.halfWidth + cart)
            outlook.freeWay = std::min(outlook.freeWay, std::max(one.ahead, 0.0f));
    float lowest = 1e9f;
    // Halves are exact in a float, so this tries 21 places and 5 is among them.
    for (float place = -edge; place <= edge; place += step) {
        float cost = std::abs(place - here) * sideways;
        for (const Seen& one : seen) {
            const float ahead = std::max(one.ahead, 0.0f);
            // Crossing takes way: for a thing 2.5 ahead the cart has moved at most 2 aside, so it
            // may hit something before it reaches `place`.
            const float then = stepTowards(here, place, ahead * slope);  // it is on its way there
            // The 4 keeps the divisor above zero and tempers near things: a danger costs 500 at 0
            // ahead and 100 at 16.
            if (std::abs(then - one.aside) < one.halfWidth + cart) cost += one.cost / (ahead + 4);
        }
        if (cost < lowest) lowest = cost, outlook.bestPlace = place;
    }
    return outlook;
}

}  // namespace runner_templates_a::coin_hoarder

#include "games/runner_templates_a/coin_hoarder/lookout.h"

#include "games/runner_templates_a/coin_hoarder/hoarder_game.h"

namespace runner_templates_a::coin_hoarder {

namespace {
constexpr float farthest = 20, edge = 5, step = 0.5f;
constexpr float cart = 0.7f;               // half as wide as the room that it needs
constexpr float danger = 2000, coin = -6;  // cost, the nearer the more
constexpr float sideways = 1;              // cost for each unit
constexpr float tooDear = 500;

struct Seen {
    float ahead, aside, halfWidth, cost;
};
}  // namespace

float bestPlace() {
    const CH_PlayerController& player = *game().PlayerController;
    const Vec3 road = player.CurrentForwardDir, from = game().steered().position();
    const float here = game().offMiddle();
    std::vector<Seen> seen;
    auto look = [&](const Object& thing, float halfWidth, float cost) {
        const float ahead = dot(thing.position() - from, road);
        const float aside = player.offMiddle(thing.position());
        if (ahead > -1 && ahead < farthest && std::abs(aside) < edge + 1)
            seen.push_back({ahead, aside, halfWidth, cost});
    };
    for (auto& one : game().all(game().obstacleControllerTemplates))
        look(one->object(), one->obstacleSize.x / 2, danger);
    for (auto& one : game().all(game().blockerControllerTemplates)) look(one->object(), 0.6f, danger);
    for (auto& one : game().all(std::vector{game().hammerControllerTemplate}))
        look(one->object(), 0.3f, danger);
    for (auto& one : game().all(game().towerControllerTemplates)) look(one->object(), 1.6f, danger);
    const int worth = player.worth();
    for (auto& one : game().all(game().piggyBankControllerTemplates))
        if (!one->IsExploded)
            look(one->object(), 0.2f, one->TotalPrice > worth ? tooDear : float(one->TotalPrice) * 4);
    for (auto& one : game().all(game().coinControllerTemplates))
        if (one->liesOnRoad()) look(one->object(), 0, coin * float(one->Amount()));

    float best = here, lowest = 1e9f;
    for (float place = -edge; place <= edge; place += step) {
        float cost = std::abs(place - here) * sideways;
        for (const Seen& one : seen)
            if (std::abs(place - one.aside) < one.halfWidth + cart)
                cost += one.cost / (std::max(one.ahead, 0.0f) + 4);
        if (cost < lowest) lowest = cost, best = place;
    }
    return best;
}

}  // namespace runner_templates_a::coin_hoarder

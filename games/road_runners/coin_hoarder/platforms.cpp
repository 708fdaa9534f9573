/*
 * Lays what lies on the road and keeps the road going. A platform is given its parameters once,
 * scatters coins, banks and dangers over itself, and when the player has left it behind makes room
 * for the next. A corner tells the player's controller once that it has been crossed. The finish
 * sets out the tanks at once, then lays the tower platforms and the line behind them bit by bit in
 * a routine. Places are worked out from each object's own forward and right, so the same cells fit
 * a road in any direction.
 */
#include "games/road_runners/coin_hoarder/platforms.h"

#include "games/road_runners/coin_hoarder/coin_hoarder.h"
#include "games/road_runners/road_kit/levels.h"

namespace road_runners::coin_hoarder {

namespace {
constexpr float strewn = 0.5f;  // off its cell
constexpr float gone = 25;      // behind the player

// Fifteen cells, x along the road and y across it. With up to half a unit of strewing they reach 2
// along from their spot. Spots are 5 apart, so coins never get into the group next to them.
std::vector<Vec2> coinCells() {
    std::vector<Vec2> cells;
    for (float along : {-1.5f, 0.0f, 1.5f})
        for (float aside : {-4.0f, -2.0f, 0.0f, 2.0f, 4.0f}) cells.push_back({along, aside});
    return cells;
}
// One for each group OnSetup() can lay: coins, banks, blockers and an obstacle. A fifth group
// would need a fifth spot, or next would run past the end.
const std::vector<float> spots = {-7.5f, -2.5f, 2.5f, 7.5f};  // along the platform
const std::vector<float> row = {0, 2, -2, 4, -4};
const std::vector<Vec2> blockerCells = {{-1.5f, 0}, {-1.5f, 4}, {-1.5f, -4}, {1.5f, 2}, {1.5f, -2}};
const std::vector<Vec2> towerCells = {{0, 0},  {0, 3}, {0, -3}, {-3, 2}, {-3, -2}, {-5, 0}, {-7, 4}, {-7, -4},
                                      {-9, 0}, {3, 4}, {3, -4}, {5, 0},  {7, 2},   {7, -2}, {9, 0}};

constexpr float layEvery = 0.5f;
constexpr int platformsBeyondFinish = 5;
constexpr float finishLineBeyond = 2.5f;
constexpr float blinkTime = 0.25f;  // from full to nothing
}  // namespace

// ---- Platforms

Vec3 CH_PlatformController::spot(Vec2 at) const {
    return object().position() + object().forward() * at.x + object().right() * at.y;
}

void CH_PlatformController::OnSetup(const CH_PlatformParams& params) {
    if (params.IsEmptyPlatform) return;
    const bool magnet = randomChance(params.MagnetItemFrequency);
    const bool shield = randomChance(params.ShieldItemFrequency);
    // The order is drawn anew for each platform, so either banks or blockers may come first. A
    // group that isn't drawn uses up no spot.
    const std::vector<float> places = shuffled(spots);
    auto next = places.begin();
    CreateCoinsAndItems(*next++, params, magnet, shield);
    if (randomChance(params.PiggyBankFrequency)) CreatePiggyBanks(*next++, params);
    if (params.BlockerAmount > 0) CreateBlockers(*next++, params.BlockerAmount);
    if (randomChance(params.ObstacleFrequency)) CreateObstacle(*next++);
}

void CH_PlatformController::CreateCoinsAndItems(float along, const CH_PlatformParams& params, bool magnet,
                                                bool shield) {
    std::vector<Vec2> cells = shuffled(coinCells());
    auto place = [&] {
        const Vec2 cell = cells.back();
        // Each cell is given away once, so nothing lies on top of anything else. The caller has to
        // check that one is left.
        cells.pop_back();
        return spot(cell + Vec2(along, 0) + flat(randomInBall()) * strewn);
    };
    using enum ItemController::ItemType;
    // Coins come first, then magnet, shield and envelopes, until the cells run out. After 14 coins
    // one cell is left: a magnet gets it, and a shield drawn as well is dropped.
    for (int i = 0; i < params.CoinAmount && !cells.empty(); i++) {
        const Ref<CH_CoinController> coin = game().takeCoin(game().GetCoinType(), place(), object().turn());
        // Half its height up, so that it lies on the road and not half inside it.
        coin->object().move({0, coin->YSize / 2, 0});
        coin->OnInitOnPlatform();
    }
    if (magnet && !cells.empty()) game().takeItem(MAGNET, place(), object().turn());
    if (shield && !cells.empty()) game().takeItem(SHIELD, place(), object().turn());
    for (int i = 0; i < params.CoinItemAmount && !cells.empty(); i++)
        game().takeItem(COIN, place(), object().turn());
}

// One row from edge to edge, with hammers where no piggy bank is.
void CH_PlatformController::CreatePiggyBanks(float along, const CH_PlatformParams& params) {
    const std::vector<float> cells = shuffled(row);
    // The cells are shuffled, so the first PiggyBankAmount of them are anywhere in the row. An
    // amount of 2 gives two banks and three hammers. There is no gap either way: the player has to
    // pay or break through.
    for (int i = 0; i < int(cells.size()); i++) {
        const Vec3 place = spot({along, cells[i]});
        if (i >= params.PiggyBankAmount)
            game().take(game().hammerControllerTemplate, place, object().turn())->OnSetup();
        else
            game()
                .takePiggyBank(place, object().turn())
                ->OnSetup(drawn(params.MinPiggyBankPrice, params.MaxPiggyBankPrice));
    }
}

void CH_PlatformController::CreateBlockers(float along, int amount) {
    for (Vec2 cell : pickDistinct(blockerCells, amount))
        game()
            .take(pick(game().blockerControllerTemplates), spot(cell + Vec2(along, 0)), object().turn())
            ->OnSetup();
}

void CH_PlatformController::CreateObstacle(float along) {
    // Placed in the middle of the road first, because its OnSetup() then moves it aside from where
    // it stands.
    game().takeObstacle(spot({along + pick({-1.5f, 0.0f, 1.5f}), 0}), object().turn())->OnSetup();
}

// Cells are relative to the middle of the platform and reach 9 to either end. Each holds one tower
// at most.
void CH_PlatformController::CreateTowers(const std::vector<Weighted<CH_TowerType>>& kinds, int amount) {
    for (Vec2 cell : pickDistinct(towerCells, amount))
        game().takeTower(drawnKind(kinds), spot(cell), object().turn())->OnSetup();
}

void CH_PlatformController::dress(bool left, bool right) {
    for (auto& [shown, side] : {std::pair{left, leftSide}, {right, rightSide}}) {
        side->setOn(shown);
        if (shown) game().street->dress(*side);
    }
}

void CH_PlatformController::frame() {
    // While the player is dead the road stays as it is, so there is still something to go on with
    // after a revive.
    if (!game().PlayerController->lives() || !isPassed(object(), gone)) return;
    // Off before the next one is asked for, so this very platform is free to be used again.
    object().setOn(false);
    game().CreateNextPlatform();
}

// ---- Corners

float CH_CornerPlatformController::CenterPosition() const {
    return across(nextPlatformPoint->position(), GetForwardDirection());
}

Vec3 CH_CornerPlatformController::NextPlatformPosition(float platformHalfSize) const {
    // The point is the edge where the new road begins, while platforms are placed by their middle.
    // For one 20 long that is 10 further on.
    return nextPlatformPoint->position() + GetForwardDirection() * platformHalfSize;
}

void CH_CornerPlatformController::frame() {
    // In the corner's own space z > 0 means beyond its origin, whichever way it faces. The mark is
    // set before the call, so one crossing turns the player once; enabled() clears it for the next
    // use.
    if (!isPlayerPassed && game().PlayerController->drives() &&
        object().toLocal(game().player->position()).z > 0) {
        isPlayerPassed = true;
        game().PlayerController->OnCollideCornerPlatform(*this);
    }
    // Unlike a platform, a corner asks for no successor when it goes.
    if (isPassed(object(), gone)) object().setOn(false);
}

// ---- The end path

void CH_FinishPlatformController::OnSetup(const CH_EndPathConfiguration& config) {
    canvasTrans->setOn(false);
    finishLineTrans->setOn(false);
    const float length = game().PlatformSize.z;
    // The first platform starts where the finish stands, so its middle is half a length ahead.
    // With a length of 20 it is at 10, and the routine goes on at 30.
    const Vec3 ahead = object().forward(), first = object().position() + ahead * (length / 2);
    game().takePlatform(first, object().turn());
    for (auto& place : tankSpots)
        game()
            .takeTank(drawnKind(config.listTankConfiguration), place->position(), object().turn())
            ->OnSetup(drawn(config.minTankPrice, config.maxTankPrice));
    CRCreatePlatforms(config, first + ahead * length);
}

// Config is a copy because the routine runs on for seconds after OnSetup() has returned and must
// not depend on the caller's object.
Routine CH_FinishPlatformController::CRCreatePlatforms(CH_EndPathConfiguration config, Vec3 next) {
    const Vec3 step = object().forward() * game().PlatformSize.z;
    // One platform each half second, so after three of them the finish line appears 1.5 seconds
    // later.
    for (int left = drawn(config.minPlatformAmount, config.maxPlatformAmount); left > 0; left--) {
        game()
            .takePlatform(next, object().turn())
            ->CreateTowers(config.listTowerConfiguration,
                           drawn(config.minTowerAmountPerPlatform, config.maxTowerAmountPerPlatform));
        next += step;
        co_await seconds(layEvery);
    }
    finishLineTrans->setOn(true);
    finishLineTrans->setTurn(object().turn());
    finishLineTrans->setPosition(next - step * 0.5f + object().forward() * finishLineBeyond);
    // Bare road, so that it doesn't break off right behind the line.
    for (int left = platformsBeyondFinish; left > 0; left--) {
        game().takePlatform(next, object().turn());
        next += step;
        co_await seconds(layEvery);
    }
}

void CH_FinishPlatformController::OnPlayerReachedEndPath() {
    canvasTrans->setOn(true);
    endPathTrans->setOn(false);
}

void CH_FinishPlatformController::showEndPath() { endPathTrans->setOn(true); }

void CH_FinishPlatformController::frame() {
    if (!canvasTrans->on()) return;
    blinked += frameTime();
    // The 1 makes it start at full: after 0.25 seconds the text is gone, after 0.5 it is back. The
    // outline has its own alpha and would stay visible without the same value.
    selectText->color.a = selectText->outlineColor.a = pingPong(1 + blinked / blinkTime, 1);
}

}  // namespace road_runners::coin_hoarder

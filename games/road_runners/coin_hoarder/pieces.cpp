/*
 * Moves what lies on the road and decides when it goes. In frame() a piece looks for the player
 * through game(), reacts to a touch or a shield, and switches itself off once it is passed.
 * Flights, falls and bursts run as routines over several frames and switch the object off at their
 * end. Objects are used again, so the setup call has to come after each taking from a pool: it
 * draws new speeds, places and prices.
 */
#include "games/road_runners/coin_hoarder/pieces.h"

#include "engine/physics/search3d.h"
#include "engine/world/tween.h"
#include "games/kit/random_place.h"
#include "games/road_runners/coin_hoarder/coin_hoarder.h"

namespace road_runners::coin_hoarder {

namespace {
// The turn starts at 0.75 of the flight and is done at 0.9. At 0.825 it is half way, 45 of 90
// degrees.
constexpr float slotPart = 0.75f, slotTurn = 0.15f;  // of the flight: then it turns to fit the slot
constexpr float coinBow = 6;
constexpr float growTime = 0.15f;

constexpr float coinPush = 15, coinSpin = 8, coinFallTime = 3;
constexpr float burstAfter = 0.2f, shardTime = 5, shardCenter = 1.25f;
constexpr float leastShardPush = 10, mostShardPush = 20;
constexpr float blown = 2.5f;  // hammers as near as that go as well, or they would hit whoever has paid
constexpr float swallowTime = 0.18f, swallow = 0.12f;

// A saw of speed 4 covers 4 / 8 of its rail a second and so needs two seconds from side to side.
constexpr float sawWay = 8;  // seconds at speed 1
constexpr float knockUp = 15, knockSpin = 10, knockTime = 3;
constexpr float leastHammer = 3, mostHammer = 7;

// To and fro between -90 and 90 degrees, in step with all others of its speed.
float swing(float speed) { return degrees(2 * std::atan(std::sin(float(gameTime()) * speed))); }
}  // namespace

// The first test asks whether the player is on the side the piece looks to, the second whether he
// is far enough off. The distance is the straight one, so steps aside count too: with by = 15, 12
// ahead and 9 aside is exactly the limit and not yet passed.
bool isPassed(const Object& piece, float by) {
    const Vec3 way = game().player->position() - piece.position();
    return dot(way, piece.forward()) > 0 && dot(way, way) > by * by;
}

void goWhenPassed(Object& piece, float by) {
    if (game().PlayerController->lives() && isPassed(piece, by)) piece.setOn(false);
}

// The last step of a flight mostly overshoots 1, so part is capped and the flight ends exactly at
// its goal.
Vec3 onBow(Vec3 start, Vec3 end, float height, float part) {
    return bezier(start, (start + end) * 0.5f + Vec3(0, height, 0), end, std::min(part, 1.0f));
}

// ---- Coins

void CH_CoinController::OnInitOnPlatform() { onRoad = true; }

void CH_CoinController::frame() {
    // Coins on the stack, in flight or falling belong to the cart or to a routine. They must
    // neither join again nor go off for being passed.
    if (!onRoad) return;
    if (isPassed(object(), 15)) return object().setOn(false);
    if (!game().PlayerController->touches(object().position(), width / 2)) return;
    // Comes before the coin joins, so it gets the number of coins below it: 7 for the eighth.
    game().heardCoin(int(game().PlayerController->listActiveCoin.size()));
    game().PlayerController->OnCoinJoined(*this);
}

void CH_CoinController::OnFollowTarget() {
    onRoad = false;
    scaleTo(*meshesTrans, 1, growTime).from(0);
}

void CH_CoinController::pay(Vec3 to, std::function<void(int)> arrived) {
    playOnce(game().addingCoinObject);
    CRMoveToPoint(to, std::move(arrived));
}

Routine CH_CoinController::CRMoveToPoint(Vec3 to, std::function<void(int)> arrived) {
    const Vec3 start = object().position();
    for (float part = 0; part < 1;) {
        part += frameTime() / flightTime;
        object().setPosition(onBow(start, to, coinBow, part));
        const float slot = std::clamp((part - slotPart) / slotTurn, 0.0f, 1.0f);
        meshesTrans->setLocalTurn(turnAbout({1, 0, 0}, part * 360) * turnAbout({0, 0, 1}, slot * 90));
        co_await nextFrame();
    }
    // The amount is told while the coin is still on. Once it is off, it may be taken from the pool
    // for something else.
    arrived(Amount());
    object().setOn(false);
}

void CH_CoinController::ForceFalldown() { CRForceFalldown(); }

Routine CH_CoinController::CRForceFalldown() {
    // Backwards and a little down. For a coin that looks along z this is about (0, -0.2, -0.98).
    const Vec3 way = normalized(Vec3(0, -0.2f, 0) - object().forward());
    get<LoosePiece>()->throwOff(way * coinPush, way * coinSpin);
    co_await seconds(coinFallTime);
    // Going off also makes its LoosePiece take the coin back from physics, so it is no body when
    // it is used again.
    object().setOn(false);
}

void CH_CoinController::disabled() { onRoad = false; }

// ---- Piggy banks

void CH_PiggyBankController::OnSetup(int price) {
    currentPrice = 0;
    // At a price of 0 the bank would count as full from the start, OnUpdateCoin() would always
    // return early, and no coin could make it burst.
    TotalPrice = std::max(price, 1);
    IsExploded = false;
    showPrice();
}

void CH_PiggyBankController::showPrice() {
    priceText->text = std::to_string(currentPrice) + "/" + std::to_string(TotalPrice);
}

void CH_PiggyBankController::frame() {
    // A burst bank is left to CRExplode(), which lets the shards fly for their time.
    if (!IsExploded) goWhenPassed(object(), 15);
}

// Anything above the price is lost: with three tens a bank of 25 goes to 10, 20 and 25. Coins that
// arrive at a full bank change nothing, so the burst is set off just once here.
void CH_PiggyBankController::OnUpdateCoin(int amount) {
    if (currentPrice == TotalPrice) return;
    currentPrice = std::min(currentPrice + amount, TotalPrice);
    showPrice();
    punchScale(*whole, Vec3(swallow), swallowTime, 1);
    if (currentPrice == TotalPrice) after(burstAfter, [this] { OnExplode(); });
}

void CH_PiggyBankController::OnExplode() {
    // A shield may burst the bank while the burst of a full one is still waiting its 0.2 seconds.
    // Only the first call goes through.
    if (std::exchange(IsExploded, true)) return;
    playOnce(game().piggyBankExploded);
    playAt(game().piggyBankEffect, CoinPosition());
    whole->setOn(false);
    shards->setOn(true);
    // Banks and hammers stand 2 apart in their row, so the direct neighbours go and those 4 away
    // stay.
    for (auto& hammer : game().all(std::vector{game().hammerControllerTemplate}))
        if (glm::distance(hammer->object().position(), object().position()) < blown) hammer->knockOff();
    CRExplode();
}

Routine CH_PiggyBankController::CRExplode() {
    const Vec3 center = object().position() + Vec3(0, shardCenter, 0);
    for (auto& shard : shards->getAllBelow<LoosePiece>())
        shard->throwOff(normalized(shard->object().position() - center) *
                        randomFloat(leastShardPush, mostShardPush));
    co_await seconds(shardTime);
    object().setOn(false);
}

// ---- Obstacles

void CH_ObstacleController::OnSetup() {
    // Half of what the obstacle leaves free: 2 wide on a platform of 10, it moves up to 4 to
    // either side. One wider than the platform stays in the middle.
    const float room = std::max((game().PlatformSize.x - obstacleSize.x) / 2, 0.0f);
    object().move(object().right() * randomFloat(-room, room));
}

void CH_ObstacleController::frame() { goWhenPassed(object(), 30); }

void CH_SawObstacleController::OnSetup() {
    CH_ObstacleController::OnSetup();
    speed = randomFloat(minSawMovementSpeed, maxSawMovementSpeed);
    direction = eitherWay();
    part = 0.5f;
}

void CH_SawObstacleController::frame() {
    CH_ObstacleController::frame();
    part += direction * frameTime() * speed / sawWay;
    if (part < 0 || part > 1) {
        // Without this the saw could still be outside in the next frame, turn round again and get
        // stuck at the end of its rail.
        part = std::clamp(part, 0.0f, 1.0f);
        direction = -direction;
    }
    moving->setLocalPosition({mix(sawObjectLeftLimit, sawObjectRightLimit, part), 0, 0});
    moving->rotate({0, 0, -direction * sawRotatingSpeed * frameTime()});
}

void CH_SpinnerObstacleController::OnSetup() {
    CH_ObstacleController::OnSetup();
    speed = randomFloat(minRotatingSpeed, maxRotatingSpeed) * eitherWay();
}

void CH_SpinnerObstacleController::frame() {
    CH_ObstacleController::frame();
    moving->rotate({0, speed * frameTime(), 0});
}

void CH_SwingerObstacleController::OnSetup() {
    CH_ObstacleController::OnSetup();
    speed = randomFloat(minSwingingSpeed, maxSwingingSpeed) * eitherWay();
}

void CH_SwingerObstacleController::frame() {
    goWhenPassed(object(), 25);
    // A negative speed gives the same swing mirrored, so eitherWay() decides to which side it goes
    // first.
    moving->setLocalTurn(turnAbout({0, 0, 1}, swing(speed)));
}

// ---- Blockers and hammers

void Knockable::frame() {
    // From here on fly() has the parts. move() would turn them against physics.
    if (flies) return;
    if (game().PlayerController->shieldTouches(object().position() + Vec3(0, 1, 0), base->size))
        return knockOff();
    goWhenPassed(object(), gone);
    move();
}

void Knockable::knockOff() {
    // The mark is set before the parts are thrown, so a shield and a bursting neighbour together
    // still give one push.
    if (!std::exchange(flies, true)) fly();
}

Routine Knockable::fly() {
    for (auto& part : {moving, base}) part->throwOff({0, knockUp, 0}, {0, knockSpin, 0});
    co_await seconds(knockTime);
    object().setOn(false);
}

// Without this the next use of the object would stand still and harm nobody.
void Knockable::disabled() { flies = false; }

void CH_BlockerController::OnSetup() {
    speed = float(randomInt(minRotateSpeed, maxRotateSpeed)) * eitherWay();
}

void CH_BlockerController::move() { moving->object().rotate({0, speed * frameTime(), 0}); }

// A full swing takes 2 pi / speed, between about 0.9 and 2.1 seconds.
void CH_HammerController::OnSetup() { swingingSpeed = randomFloat(leastHammer, mostHammer); }

void CH_HammerController::move() {
    moving->object().setLocalTurn(turnAbout({1, 0, 0}, swing(swingingSpeed)));
}

}  // namespace road_runners::coin_hoarder

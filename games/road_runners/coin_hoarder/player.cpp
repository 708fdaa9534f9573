/*
 * Takes the cart and its coin stack through a run: start, corners, piggy banks, the choice of a
 * tank, explosion and revival. While it drives, a frame moves the cart and then tests contacts;
 * the stack follows in lateFrame(). Longer sequences are routines that share flags: isStopControl
 * halts driving and contact tests, isDisableTouch only shuts out the finger, and isPaying keeps
 * the stack from being knocked. A contact sets isStopControl before it starts its routine, or the
 * next frame would start a second one.
 */
#include "games/road_runners/coin_hoarder/player.h"

#include "core/tools/input_tool.h"
#include "games/kit/played_with.h"
#include "games/road_runners/coin_hoarder/coin_hoarder.h"

namespace road_runners::coin_hoarder {

namespace {
constexpr float speedUpTime = 2;
constexpr float turnTime = 0.5f, cornerSpeed = 0.5f, cornerRecovery = 7;  // units a second, each second
constexpr float turnWay = 0.31f;  // of the way in that time, it still goes on in the old direction
constexpr float margin = 0.2f;    // to the edge of the road
constexpr float usualFrame = 1 / 60.0f;

constexpr float wheelTurn = 100;  // degrees to a unit of the way
constexpr float swayPressed = 0.7f, swayInCorner = 0.75f;
constexpr float payEvery = 0.1f, failAfter = 0.5f, overAfter = 1;
constexpr float blastPush = 8, blastSpin = 6;
constexpr float toMiddleTime = 0.5f, reviveWait = 0.5f;
constexpr float besideMiddle = -1.5f;  // before the tanks, or a high stack would hide one of them
constexpr float driverBow = 10, driverRest = 0.25f;
constexpr float near = 6;  // what is farther away cannot touch the cart

// The name decides what is dangerous, and a Knockable above it ends the danger once it is knocked
// off. Without a Knockable the thing goes on harming.
bool harms(const Collider3D& thing) {
    if (!nameHas(thing.object(), "Blocker") && !nameHas(thing.object(), "Obstacle")) return false;
    const Ref<Knockable> knockable = thing.object().getAbove<Knockable>();
    return !knockable || !knockable->isKnockedOff();
}
}  // namespace

// ---- States

void CH_PlayerController::PlayerLiving() {
    playerState = CH_PlayerState::Living;
    // isStopControl is still set from the death, so the cart stands until the routine clears it,
    // though lives() already holds.
    if (game().IsRevived) {
        CRHandleActionsAfterRevived();
        return;
    }
    isStopControl = isDisableTouch = false;
    CRSpeedUp();
    stackFirstCoins();
}

void CH_PlayerController::stackFirstCoins() {
    for (int i = 0; i < playerParams.InitCoinAmount; i++)
        OnCoinJoined(*game().takeCoin(game().GetInitCoinType(), coinsParent->position()));
}

void CH_PlayerController::PlayerCompletedLevel() {
    playerState = CH_PlayerState::CompletedLevel;
    game().endModes();
}

void CH_PlayerController::PlayerDied() {
    playerState = CH_PlayerState::Died;
    playOnce(game().playerExploded);
    game().cameraRoot->Shake();
    game().endModes();
}

Routine CH_PlayerController::CRHandleActionsAfterRevived() {
    for (auto& piece : parts()) piece->takeBack();
    // CRJumpPos() took the driver out of the cart, so parts() does not find it. Clearing the field
    // keeps a later revival from doing this again.
    if (driver) {  // it fell out of a tank
        driver->get<LoosePiece>()->takeBack();
        driver->setParent(look->child(0), false);
        driver->setLocalPosition(driverPlace);
        driver->setLocalTurn(Quat(1, 0, 0, 0));
        driver = {};
    }
    game().cameraRoot->playerTransform = object();
    Vec3 place = object().position();
    setAcross(place, CurrentForwardDir, currentOffset);
    object().setPosition(place);
    object().setTurn(turnAlong(CurrentForwardDir));
    co_await seconds(reviveWait);
    stackFirstCoins();
    game().startShield();
    // A failed payment leaves isPaying set, and then nothing could knock the new stack.
    isStopControl = isDisableTouch = isTurning = isPaying = false;
    game().FinishPlatformController->showEndPath();
    CRSpeedUp();
}

// ---- Driving

void CH_PlayerController::frame() {
    // Comes before the return, so that the wheels stop with the cart. They turn for the cruising
    // speed even while it speeds up: 4 units a second give 400 degrees.
    look->getBelow<CartWheels>()->speed = drives() ? playerParams.PlayerMovementSpeed * wheelTurn : 0;
    if (!drives()) return;
    drive();
    testContacts();
}

// Moves along the heading that the frame began with, so a new heading counts from the next frame
// on. While isTurning, CRTurnDirection() sets the turn and this only moves the cart.
void CH_PlayerController::drive() {
    const float time = frameTime();
    Vec3 heading = object().forward(), place = object().position() + heading * movementSpeed * time;
    if (!isTurning) {
        if (isDisableTouch) {
            heading = mix(heading, CurrentForwardDir, std::min(time * 8, 1.0f));
        } else {
            heading = steering.steer(heading, CurrentForwardDir, playerParams.PlayerSteeringSpeed);
            // A touch loosens the stack to 0.7 for as long as the finger is held; after that it
            // needs 0.3 seconds to be stiff again.
            if (input.pointer.down) TValue = swayPressed;
            else if (!input.pointer.held) TValue = std::min(TValue + time, 1.0f);
        }
        // On a road 6 wide, a halfWidth of 0.6 leaves 3 - 0.6 - 0.2 = 2.2 to either side.
        steering.keepOnRoad(place, heading, CurrentForwardDir, currentOffset,
                            game().PlatformSize.x / 2 - halfWidth - margin, std::min(time * 10, 1.0f));
        object().setTurn(turnAlong(heading));
    }
    object().setPosition(place);
}

Routine CH_PlayerController::CRSpeedUp() {
    const float cruising = playerParams.PlayerMovementSpeed;
    for (float time = 0; time < speedUpTime;) {
        time += frameTime();
        movementSpeed = cruising * std::min(time / speedUpTime, 1.0f);
        co_await nextFrame();
    }
}

void CH_PlayerController::OnCollideCornerPlatform(const CH_CornerPlatformController& corner) {
    // From here the finger cannot leave the lane that the routine measures as it starts.
    isDisableTouch = true;
    CRTurnDirection(corner.GetForwardDirection(), corner.CenterPosition());
}

// Keeps its lane: who drives on the outside comes out there.
Routine CH_PlayerController::CRTurnDirection(Vec3 to, float newOffset) {
    // offMiddle() still refers to the old road, so this has to come before direction and offset
    // change.
    const float goal = newOffset + offMiddle(object().position());
    const Vec3 road = CurrentForwardDir;
    const float slow = movementSpeed * cornerSpeed;
    // Waits until the way left on the old road is what the turn itself will use up of it. At speed
    // 4, slow is 2, the half second covers 1 unit, and the turn begins 0.62 before the goal. The
    // sign is there because a road along -x runs towards smaller numbers.
    while ((goal - across(object().position(), to)) * (leadsAhead(road) ? 1.0f : -1.0f) >
           slow * turnTime * turnWay * 2)
        co_await nextFrame();

    isTurning = true;
    movementSpeed = slow;
    // Direction and offset belong together: offMiddle() reads both, so no wait may come between
    // them.
    CurrentForwardDir = to;
    currentOffset = newOffset;
    game().turnCamera(to);
    const Vec3 from = object().forward();
    for (float time = 0; time < turnTime;) {
        time += frameTime();
        const float part = std::min(time / turnTime, 1.0f);
        TValue = mix(swayInCorner, 1, part);
        object().setTurn(turnAlong(mix(from, to, part)));
        co_await nextFrame();
    }
    isTurning = isDisableTouch = false;
    // A finger held through the corner has moved unread; without this, all of that way would steer
    // in one jerk.
    steering.forget();
    while (movementSpeed < playerParams.PlayerMovementSpeed) {
        movementSpeed =
            std::min(movementSpeed + cornerRecovery * frameTime(), playerParams.PlayerMovementSpeed);
        co_await nextFrame();
    }
}

// Mixes from the heading reached so far with a growing part, so it turns faster than evenly and
// meets the road's direction when part gets to 1, after a second.
Routine CH_PlayerController::CRFixDirection() {
    for (float part = 0; part < 1;) {
        part = std::min(part + frameTime(), 1.0f);
        object().setTurn(turnAlong(mix(object().forward(), CurrentForwardDir, part)));
        co_await nextFrame();
    }
}

// ---- Contacts

bool CH_PlayerController::touches(Vec3 center, float radius) const {
    const Vec3 way = center - object().position();
    // The squared distance against 36 spares far pieces the collider query.
    if (!lives() || dot(way, way) > near * near) return false;
    return std::ranges::any_of(collidersInSphere(center, radius),
                               [](auto& one) { return one->bearer().tag == "Player"; });
}

bool CH_PlayerController::shieldTouches(Vec3 center, Vec3 size) const {
    const Vec3 way = center - object().position();
    if (!shield->on() || dot(way, way) > near * near) return false;
    return std::ranges::any_of(collidersInBox(center, size),
                               [](auto& one) { return nameHas(one->object(), "Shield"); });
}

// Looks for piggy banks one unit ahead, so that the cart stops before them, and for the rest at
// the body itself. What stops the cart returns at once, so one frame starts one routine at most.
void CH_PlayerController::testContacts() {
    const Vec3 place = object().position() + Vec3(0, bodySize.y / 2, 0);
    for (auto& one : collidersInBox(place + object().forward(), bodySize, object().turn())) {
        if (!nameHas(one->object(), "Piggy_Bank")) continue;
        const Ref<CH_PiggyBankController> piggyBank = one->object().getAbove<CH_PiggyBankController>();
        if (!piggyBank || piggyBank->IsExploded) continue;
        if (shield->on()) {
            piggyBank->OnExplode();
            continue;
        }
        isStopControl = true;
        CRHandlePiggyBank(piggyBank);
        return;
    }
    for (auto& one : collidersInBox(place, bodySize, object().turn())) {
        // Asked before the shield, because a shielded cart has to stop here too.
        if (nameHas(one->object(), "EndPath")) {
            isStopControl = true;
            game().FinishPlatformController->OnPlayerReachedEndPath();
            CRHandleReachedEndPath();
            return;
        }
        if (shield->on() || !harms(*one)) continue;
        isStopControl = true;
        CRPlayerExplode();
        return;
    }
}

// ---- The stack

std::vector<int> CH_PlayerController::stackAmounts() const {
    std::vector<int> amounts;
    for (auto& coin : listActiveCoin) amounts.push_back(coin->Amount());
    return amounts;
}

void CH_PlayerController::OnCoinJoined(CH_CoinController& coin) {
    const Vec3 foot = coinsParent->position();
    // Counted before the coin is added: with a YSize of 0.2 the third coin sits 0.4 above the
    // foot.
    const int below = int(listActiveCoin.size());
    coin.object().setPosition(foot + Vec3(0, coin.YSize * float(below), 0));
    coin.object().setTurn(object().turn());
    coin.OnFollowTarget();
    listActiveCoin.push_back(coin);
}

// Each coin trails the one below it to the side, so that the stack sways.
void CH_PlayerController::moveStack() {
    // Sways alike at any frame rate: a TValue of 0.7 gives 0.7 in 1/60 second and 1 - 0.3 * 0.3 =
    // 0.91 in 1/30, as two short steps would. At 1 the stack is stiff.
    const float follow = 1 - std::pow(1 - std::min(TValue, 1.0f), frameTime() / usualFrame);
    Vec3 below = coinsParent->position();
    for (size_t i = 0; i < listActiveCoin.size(); i++) {
        Object& coin = listActiveCoin[i]->object();
        Vec3 place = coinsParent->position();
        place.y += listActiveCoin[i]->YSize * float(i);
        // Only the place across the road lags. If the foot jumps 1 aside at a follow of 0.7, the
        // coins move 0.7, 0.49 and 0.343, from the bottom up.
        setAcross(place, CurrentForwardDir,
                  mix(across(coin.position(), CurrentForwardDir), across(below, CurrentForwardDir), follow));
        coin.setPosition(place);
        coin.setTurn(mix(coin.turn(), object().turn(), follow * 0.3f));
        below = place;
    }
}

void CH_PlayerController::lateFrame() {
    // Asks lives() and not drives(), so that the stack still settles while the cart stands.
    // knockOffCoins() relies on the empty list being ruled out here.
    if (!lives() || listActiveCoin.empty()) return;
    moveStack();
    if (!shield->on() && !isPaying) knockOffCoins();
}

// A coin that hits something dangerous takes all above it along.
void CH_PlayerController::knockOffCoins() {
    auto harmedIn = [](const std::vector<Ref<Collider3D>>& found) {
        return std::ranges::any_of(found, [](auto& one) { return harms(*one); });
    };
    const Vec3 foot = listActiveCoin.front()->object().position(),
               top = listActiveCoin.back()->object().position();
    const float width = listActiveCoin.front()->width;
    if (!harmedIn(collidersInBox((foot + top) * 0.5f, glm::abs(top - foot) + Vec3(width)))) return;
    // Searches from the bottom, so the lowest coin that is hit decides: if it is the fourth of 8,
    // 3 stay and 5 fall. Without a hit the erase below gets an empty range.
    const auto hit = std::ranges::find_if(listActiveCoin, [&](auto& coin) {
        return harmedIn(collidersInSphere(coin->object().position(), width / 2));
    });
    for (auto coin = hit; coin != listActiveCoin.end(); coin++) (*coin)->ForceFalldown();
    if (hit != listActiveCoin.end()) playOnce(game().coinsLost);
    listActiveCoin.erase(hit, listActiveCoin.end());
}

// ---- Paying

Routine CH_PlayerController::CRPay(int price, Vec3 to, std::function<void(int)> arrived) {
    isPaying = true;
    const Payment payment = paymentFor(price, stackAmounts());
    // paymentFor() counts no more coins than there are, so this cannot drop below zero. With 10
    // coins and 4 to pay, 6 are left.
    const size_t left = listActiveCoin.size() - payment.coins;
    while (listActiveCoin.size() > left) {  // one that is picked up meanwhile is paid as well
        const Ref<CH_CoinController> coin = listActiveCoin.back();
        listActiveCoin.pop_back();
        coin->pay(to, arrived);
        co_await seconds(payEvery);
    }
    // This is the answer to the waiting caller. When it is false, the explosion follows from here
    // and the caller just ends.
    paid = payment.enough;
    if (paid) co_return;
    co_await seconds(failAfter);
    CRPlayerExplode();
}

Routine CH_PlayerController::CRHandlePiggyBank(Ref<CH_PiggyBankController> piggyBank) {
    // The finger may move while the cart stands, and that way must not steer once it drives on.
    steering.forget();
    CRFixDirection();
    co_await CRPay(piggyBank->TotalPrice, piggyBank->CoinPosition(), [piggyBank](int amount) {
        if (piggyBank) piggyBank->OnUpdateCoin(amount);
    });
    if (!paid) co_return;
    co_await until([piggyBank] { return piggyBank->IsExploded; });
    isStopControl = isPaying = false;
    CRSpeedUp();
}

// Tapped; or marked with keys or stick, and taken with a button.
Ref<CH_TankController> CH_PlayerController::chosenTank() {
    if (const auto hit = tappedSolid()) return hit->object().getAbove<CH_TankController>();
    // Only a change of the rounded stick moves the mark, so holding it to one side counts once.
    const float before = std::exchange(sideways, std::round(input.rawStick().x));
    if (sideways != 0 && sideways != before) game().markTank(int(sideways));
    const bool takes = InputTool::SpaceDown() || input.pad.button(PadButton::south).down;
    return takes ? game().markedTank : Ref<CH_TankController>();
}

Routine CH_PlayerController::CRHandleReachedEndPath() {
    CRFixDirection();
    const Vec3 start = object().position();
    Vec3 goal = start;
    goal.y = 0;
    setAcross(goal, CurrentForwardDir, currentOffset + besideMiddle);
    co_await moveTo(object(), goal, toMiddleTime);

    isChoosing = true;
    if (withPad()) game().markTank(0);
    Ref<CH_TankController> tank;
    while (!(tank = chosenTank())) co_await nextFrame();
    isChoosing = false;
    game().FinishPlatformController->canvasTrans->setOn(false);
    for (auto& other : game().all(game().tankControllerTemplates)) other->canvasTrans->setOn(other == tank);
    co_await CRPay(tank->TotalPrice, tank->CenterPosition(),
                   [tank](int amount) { tank->OnUpdateCoin(amount); });
    if (!paid) co_return;
    co_await until([tank] { return tank->IsUnlocked; });
    // isStopControl stays set, so the cart remains behind while the camera goes along with the
    // tank.
    game().cameraRoot->playerTransform = tank->object();
    co_await CRJumpPos(tank);
    tank->OnDriverJumped(playerParams, currentOffset);
}

Routine CH_PlayerController::CRJumpPos(Ref<CH_TankController> tank) {
    driver = look->child(0).find("Driver");
    // Noted before setParent() changes what it is relative to; a revival puts the driver back
    // here.
    driverPlace = driver->localPosition();
    const Vec3 start = driver->position();
    driver->setParent(tank->driverTrans);
    for (float jumped = 0; jumped < 1;) {
        jumped += frameTime() / flightTime;
        // The seat's place is read anew in each frame, so the bow ends there even if the tank
        // moves.
        driver->setPosition(onBow(start, tank->driverTrans->position(), driverBow, jumped));
        driver->setLocalTurn(turnAbout({1, 0, 0}, std::min(jumped, 1.0f) * 360));
        co_await nextFrame();
    }
    driver->setLocalTurn(Quat(1, 0, 0, 0));
    co_await seconds(driverRest);
}

// ---- The end

Routine CH_PlayerController::CRPlayerExplode() {
    PlayerDied();
    for (auto& coin : listActiveCoin) coin->ForceFalldown();
    listActiveCoin.clear();
    playAt(game().blastEffect, object().position() + Vec3(0, 1, 0));
    // Up by 1.5 and back by 1, which normalized is about 0.83 and 0.55: a push of 8 becomes 6.7 up
    // and 4.4 back.
    const Vec3 way = normalized(Vec3(0, 1.5f, 0) - object().forward());
    for (auto& piece : parts()) piece->throwOff(way * blastPush, way * blastSpin);
    co_await seconds(overAfter);
    game().GameOver();
}

// Needs the driver that CRJumpPos() has set. The field stays set afterwards, since the revival
// tells by it that the driver must be brought back.
void CH_PlayerController::OnTankExplode() {
    const Vec3 way = normalized(driver->forward() + Vec3(0, 3, 0));
    driver->setParent({});
    driver->get<LoosePiece>()->throwOff(way * blastPush, way * blastSpin);
    PlayerDied();
    game().GameOver();
}

void CH_PlayerController::ActiveShieldMode(bool active) { shield->setOn(active); }

}  // namespace road_runners::coin_hoarder

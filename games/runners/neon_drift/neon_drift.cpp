#include "games/runners/neon_drift/neon_drift.h"

#include "core/state/game_static.h"
#include "engine/base/format.h"
#include "engine/device/input.h"
#include "engine/device/pointer.h"
#include "engine/device/window.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "games/kit/holds.h"
#include "games/kit/played_with.h"
#include "games/kit/score.h"
#include "games/kit/tapped_game.h"

namespace runners::neon_drift {

namespace {
constexpr int fuelOfRing = 7;  // and 1 for each of its coins that the car has taken
constexpr int wonFrom = 3;     // rings: no car that only drives on fills any

// The first rings are shown to a child whose car has never come further than it does without any.
constexpr double knowsHow = 50;
constexpr int ringsShown = 2, failuresShown = 3;
constexpr float loopFrom = 2.65f;    // from the middle: whoever turns in here circles it
constexpr float longestWait = 1.5f;  // for a finger that ought to leave

constexpr float lookAtPage = 1;    // before a tap beside its buttons counts
constexpr float handHeight = 220;  // on the screen, below the car
constexpr float stickTilt = 0.3f;
constexpr float dimArrow = 0.6f;
}  // namespace

// ---- Steering

Side NeonDrift_TouchpadInput::held() const {
    const float tilt = input.rawAxis("Horizontal");
    if (tilt < -stickTilt) return Side::left;
    if (!fingers.empty()) return fingers.back().side;
    return tilt > stickTilt ? Side::right : Side::none;
}

namespace {
Side sideOf(const Pointer& pointer) {
    return pointer.position.x < std::floor(screenSize().x / 2) ? Side::left : Side::right;
}
}  // namespace

void NeonDrift_TouchpadInput::pointerDown(const Pointer& pointer) {
    fingers.push_back({pointer.id, sideOf(pointer)});
    onPress();
}

void NeonDrift_TouchpadInput::drag(const Pointer& pointer) {
    for (Finger& finger : fingers)
        if (finger.id == pointer.id) finger.side = sideOf(pointer);
}

void NeonDrift_TouchpadInput::pointerUp(const Pointer& pointer) {
    std::erase_if(fingers, [&](const Finger& finger) { return finger.id == pointer.id; });
}

// ---- The run

// From the start page its button was the first press. Else the car waits for one, beside the upgrades.
void NeonDrift_GameManager::begin(int) {
    store->UpdateSkin();
    upgrade->object().setOn(shell().beganAtOnce());
    coinText->text = coins().text();
    if (shell().beganAtOnce()) hand->tap(Vec2(screenSize().x / 2, handHeight));
    else start();
}

void NeonDrift_GameManager::press() {
    if (running() && !isGameStarted) start();
}

void NeonDrift_GameManager::start() {
    isGameStarted = true;
    gameInput->forgetPresses();  // or the tap that starts the car would turn it away from the first ring
    player->fillTank(NeonDrift_Upgrade::GetAdditionalTankCapacity(),
                     NeonDrift_Upgrade::GetTankLoseMultiplier());
    upgrade->object().setOn(false);
    hand->hide();
}

void NeonDrift_GameManager::physicsStep() {
    if (!isGameStarted) return;
    const Side held = gameInput->held();
    if (player->fuel() > 0) {
        if (mustWait(held)) player->wait();
        else player->drive(held);
    } else if (isGameFinished) {
        player->glide();
    } else {
        isGameFinished = true;
        playOnce(gameFinished);
        end(GetPlayerCurrentPassedDistance(), rings >= wonFrom);
    }
}

void NeonDrift_GameManager::frame() {
    if (isGameFinished) return replayByTap();
    if (!running()) return;
    if (!isGameStarted && withPad() && tappedGame()) start();
    playerPassedDistance = std::max(playerPassedDistance, player->object().position().y);
    const int metres = GetPlayerCurrentPassedDistance();
    showScore(metres);
    shell().score->text = formatText("{0}m", metres);
    // A good run may outlast the course, so the host hears of it before its end.
    if (metres > std::atoi(GameStatic::GameTrainScore.c_str())) reportScore(metres);
    tankCapacityProgress->value = isGameStarted ? player->GetTankCapacityProgress() : 1;
    coinText->text = coins().text();
    const Side held = gameInput->held();
    for (auto [arrow, side] : {std::pair(leftArrow, Side::left), {rightArrow, Side::right}})
        arrow->get<OpacityGroup>()->alpha = held == side ? 1 : dimArrow;
}

// ---- Rings

void NeonDrift_GameManager::entered(NeonDrift_Circle& ring) {
    if (!running()) return;
    around = ring;
    wayRound = player->object().position().x < ring.object().position().x ? Side::right : Side::left;
    patience = longestWait;
    unfilled++;
}

void NeonDrift_GameManager::filled(NeonDrift_Circle& ring) {
    if (!running()) return;
    const int fuel = fuelOfRing + ring.coinsTaken();
    player->IncreaseTankCapacity(fuel);
    rings++;
    unfilled = 0;
    playOnce(circleFilled);
    fireworks->object().setPosition(ring.object().position());
    fireworks->play();

    // The sign makes room for it.
    const Ref<Object> sign = ring.Glosssprite->object();
    sign->setOn(false);
    ring.after(1.7f, [sign] { sign->setOn(true); });
    increaseText->object().setPosition(flat(ring.object().position()));
    increaseText->text = formatText("+{0}\n燃料", fuel);
    increaseText->color.a = 0;
    endTweens(*increaseText);
    sequence(*increaseText)
        .add(change(*increaseText, increaseText->color, Color::white, 0.5f).ease(Ease::InSine))
        .wait(0.7f)
        .add(change(*increaseText, increaseText->color, Color::white.withAlpha(0), 0.5f).ease(Ease::InSine));
}

void NeonDrift_GameManager::pickUp(const Object& coin) {
    if (!running()) return;
    coins().add(1);
    playOnce(coinPickedUp);
    sparks->object().setPosition(coin.position());
    sparks->play();
}

// ---- For a child who is new to it

// The hand shows the first rings, and again after some failures. Meanwhile the car of a new child waits until the
// finger lies on the right side, and until it leaves again.
bool NeonDrift_GameManager::mustWait(Side held) {
    const bool isNew = shell().best() < knowsHow;
    if (!around || (unfilled < failuresShown && !(isNew && rings <= ringsShown))) return false;
    if (around->isFilled()) return isNew && mustLetGo(held);
    const Vec2 way = flat(player->object().position() - around->object().position());
    if (held == wayRound || glm::length(way) > loopFrom) {
        hand->hide();
        return false;
    }
    if (!hand->object().on()) hand->tap(wayRound == Side::left ? *leftArrow : *rightArrow);
    return isNew;
}

bool NeonDrift_GameManager::mustLetGo(Side held) {
    const float past = signedAngle({0, 1}, flat(player->object().up())) * (wayRound == Side::left ? 1 : -1);
    if (held != Side::none && past < 0) return false;  // it doesn't look ahead yet
    patience -= frameTime();
    if (held != Side::none && patience > 0) return true;
    around = {};
    return false;
}

// ---- The end

void NeonDrift_GameManager::ended(bool) {
    keepBest("NeonDriftBestDistance", GetPlayerCurrentPassedDistance());
}

// A tap beside the buttons drives again, too.
void NeonDrift_GameManager::replayByTap() {
    if (!shell().overPage->on()) return;
    pageSeen += frameTimeReal();
    if (pageSeen > lookAtPage && touchedGame()) tappedAfterEnd = true;
    if (tappedAfterEnd && input.pointer.up) reopenScene(GameStatic::IsGameMain, Restart::byName);
}

// A course may end in the midst of the longest run.
void NeonDrift_GameManager::destroyed() {
    if (!isGameStarted || isGameFinished) return;
    for (const char* key : {"NeonDriftBestDistance", "NeonDriftHistory"})
        keepBest(key, GetPlayerCurrentPassedDistance());
}

}  // namespace runners::neon_drift

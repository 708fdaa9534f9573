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

// What the hand shows: to a child who hasn't come far yet, the first rings of each run, and later the next
// one when it has driven past some; and to everybody the next one after some failures.
constexpr double knowsHow = 150;
constexpr int ringsShown = 3, failuresShown = 3;
constexpr float lostAfter = 20;      // units
constexpr float besideRing = 2;      // from its middle: there the car goes in
constexpr float onCourse = 5;        // degrees
constexpr float loopFrom = 2.65f;    // from the middle: whoever turns in here circles it
constexpr float nearlyFull = 270;    // degrees: it may let go already
constexpr float longestWait = 1.5f;  // while the finger does something else

constexpr float lookAtPage = 1;     // before a tap beside its buttons counts
constexpr float handHeight = 220;   // on the screen, below the car
constexpr float pitchStep = 0.05f;  // of each further coin of a ring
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
        ask(missingSide(held));
        if (mustWait(held)) player->wait();
        else player->drive(held == Side::none ? sideToNext() : held);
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
    wayRound = Side::none;
    patience = longestWait;
    unfilled++;
}

void NeonDrift_GameManager::filled(NeonDrift_Circle& ring) {
    if (!running()) return;
    const int fuel = fuelOfRing + ring.coinsTaken();
    player->IncreaseTankCapacity(fuel);
    rings++;
    unfilled = 0;
    lastFull = playerPassedDistance;
    patience = longestWait;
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
    const int inRow = around ? around->coinsTaken() : 0;
    playOnce(coinPickedUp, 1, 1 + float(inRow) * pitchStep);
    sparks->object().setPosition(coin.position());
    sparks->play();
}

// ---- Help

bool NeonDrift_GameManager::needsHelp() const {
    if (unfilled >= failuresShown) return true;
    return shell().best() < knowsHow && (rings < ringsShown || playerPassedDistance > lastFull + lostAfter);
}

Side NeonDrift_GameManager::sideTowards(Vec2 way) const {
    return signedAngle(flat(player->object().up()), way) > 0 ? Side::left : Side::right;
}

// The side that the child ought to hold now, and doesn't.
Side NeonDrift_GameManager::missingSide(Side held) {
    if (player->isStuck()) return held == Side::none ? sideTowards({0, 1}) : Side::none;
    if (!around || around->isFilled() || around->filled() > nearlyFull || !needsHelp()) return Side::none;
    const Vec2 toMiddle = flat(around->object().position() - player->object().position());
    if (glm::length(toMiddle) > loopFrom) return Side::none;
    if (wayRound == Side::none) wayRound = sideTowards(toMiddle);
    return held == wayRound ? Side::none : wayRound;
}

// A child that learns to circle the rings needs not find them, too: left alone, the car goes to the next one.
Side NeonDrift_GameManager::sideToNext() const {
    if (!needsHelp() || player->isStuck()) return Side::none;
    const Vec2 place = flat(player->object().position());
    std::optional<Vec2> next;
    for (auto& ring : findAll<NeonDrift_Circle>())
        if (const Vec2 middle = flat(ring->object().position());
            !ring->isFilled() && middle.y > place.y + besideRing && (!next || middle.y < next->y))
            next = middle;
    if (!next) return Side::none;
    const Vec2 way = *next + Vec2(place.x < 0 ? -besideRing : besideRing, -besideRing) - place;
    const float off = signedAngle(flat(player->object().up()), way);
    return std::abs(off) < onCourse ? Side::none : sideTowards(way);
}

void NeonDrift_GameManager::ask(Side side) {
    if (side == asked) return;
    asked = side;
    if (side == Side::none) hand->hide();
    else hand->tap(side == Side::left ? *leftArrow : *rightArrow);
}

// At a ring the car waits until the finger lies on the right side. After the loop, as soon as it looks ahead,
// it waits until the finger leaves.
bool NeonDrift_GameManager::mustWait(Side held) {
    if (!around || player->isStuck()) return false;
    if (around->isFilled()) {
        if (held == Side::none || patience <= 0 || !needsHelp()) around = {};
        if (!around || held == sideTowards({0, 1})) return false;
    } else if (asked == Side::none) {
        return false;
    }
    if (held != Side::none) patience -= frameTime();
    return patience > 0;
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

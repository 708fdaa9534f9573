#include "games/runners/neon_drift/neon_drift.h"

#include "core/state/game_static.h"
#include "core/tools/input_tool.h"
#include "engine/base/format.h"
#include "engine/device/input.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "games/kit/score.h"
#include "games/kit/thumbs.h"

namespace runners::neon_drift {

namespace {
constexpr int fuelOfRing = 7;       // and 1 for each of its coins that the car has taken
constexpr float pitchStep = 0.05f;  // of each further coin of a ring
constexpr float stickTilt = 0.3f;
constexpr float dimArrow = 0.6f;

// Each half of the screen steers to its side, and so do arrow keys and a gamepad's stick.
Side sideHeld() {
    const float tilt = input.rawStick().x, way = std::abs(tilt) > stickTilt ? tilt : halfHeld();
    return way < 0 ? Side::left : way > 0 ? Side::right : Side::none;
}
}  // namespace

// ---- The run

// From the start page its button was the first press. Else the car waits for one, beside the upgrades.
void NeonDrift_GameManager::begin(int) {
    store->UpdateSkin();
    upgrade->object().setOn(shell().beganAtOnce());
    coinText->text = coins().text();
    if (!shell().beganAtOnce()) start();
}

void NeonDrift_GameManager::start() {
    isGameStarted = true;
    player->fillTank(NeonDrift_Upgrade::GetAdditionalTankCapacity(),
                     NeonDrift_Upgrade::GetTankLoseMultiplier());
    upgrade->object().setOn(false);
}

void NeonDrift_GameManager::physicsStep() {
    if (!isGameStarted) return;
    if (player->fuel() > 0) {
        player->drive(sideHeld());
    } else if (isGameFinished) {
        player->glide();
    } else {
        isGameFinished = true;
        playOnce(gameFinished);
        end(GetPlayerCurrentPassedDistance());
    }
}

void NeonDrift_GameManager::frame() {
    if (!running()) return;
    if (!isGameStarted && InputTool::TapDown()) start();
    playerPassedDistance = std::max(playerPassedDistance, player->object().position().y);
    const int metres = GetPlayerCurrentPassedDistance();
    reportProgress(metres);
    shell().score->text = formatText("{0}m", metres);
    tankCapacityProgress->value = isGameStarted ? player->GetTankCapacityProgress() : 1;
    coinText->text = coins().text();
    const Side held = sideHeld();
    for (auto [arrow, side] : {std::pair(leftArrow, Side::left), {rightArrow, Side::right}})
        arrow->get<OpacityGroup>()->alpha = held == side ? 1 : dimArrow;
}

// ---- Rings

void NeonDrift_GameManager::filled(NeonDrift_Circle& ring) {
    if (!running()) return;
    const int fuel = fuelOfRing + ring.coinsTaken();
    player->IncreaseTankCapacity(fuel);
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

// Also while it glides to a stop, after the end.
void NeonDrift_GameManager::pickUp(const Object& coin) {
    coins().add(1);
    const int inRow = coin.parent()->get<NeonDrift_Circle>()->coinsTaken();
    playOnce(coinPickedUp, 1, 1 + float(inRow) * pitchStep);
    sparks->object().setPosition(coin.position());
    sparks->play();
}

// ---- The end

void NeonDrift_GameManager::ended(bool) {
    keepBest("NeonDriftBestDistance", GetPlayerCurrentPassedDistance());
}

void NeonDrift_GameManager::Replay() { reopenScene(GameStatic::IsGameMain, Restart::byName); }

// A course may end in the midst of the longest run.
void NeonDrift_GameManager::destroyed() {
    if (!isGameStarted || isGameFinished) return;
    for (const char* key : {"NeonDriftBestDistance", "NeonDriftHistory"})
        keepBest(key, GetPlayerCurrentPassedDistance());
}

}  // namespace runners::neon_drift

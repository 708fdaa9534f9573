#include "games/jump/watch_out_thorns/watch_out_thorns.h"

#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/events.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/kit/name_has.h"

namespace jump::watch_out_thorns {

namespace {
constexpr int pointsForStar = 5, pointsForDiamond = 10;
constexpr float bonusTime = 1.5f;
constexpr float shakeTime = 0.4f, shakeAmount = 0.12f;
constexpr float crossTime = 0.12f;
constexpr float fallDepth = 9, fallTime = 0.8f, fallTurn = 300;
}  // namespace

// ---- The player

void WOTPlayerManager::InversePlayer() {
    const Vec3 before = look->position();
    Vec3 place = object().localPosition(), scale = object().localScale();
    place.x = -place.x;
    scale.x = -scale.x;
    object().setLocalPosition(place);
    object().setLocalScale(scale);
    look->setPosition(before);
    moveLocalTo(*look, Vec3(0), crossTime).alone();
}

void WOTPlayerManager::fall() {
    crashEffect->play();
    moveBy(*look, {0, -fallDepth, 0}, fallTime).ease(Ease::InBack);
    turnBy(*look, {0, 0, fallTurn}, fallTime);
}

void WOTPlayerManager::overlapEnter(const Overlap& overlap) {
    Ref<WOTUIController> game = findOne<WOTUIController>();
    if (!game->running()) return;
    if (nameHas(overlap.other, "Spike")) game->crash();
    else game->collect(overlap.other);
}

// ---- The game

void WOTUIController::begin(int) {
    giveToEye(player->object(), randomEyeColor());
    background->color = randomEyeColor();
    if (!behindGlasses()) shell().place->picture = pick(places);
    playOnce(Click);
    showScore(0);
}

void WOTUIController::frame() {
    if (!running()) return;
    if (intervalOver(timer, 1)) showScore(++Score);
    if (input.pointer.down) {
        playOnce(Click);
        player->InversePlayer();
    }
}

void WOTUIController::collect(Object& bonus) {
    const int points = nameHas(bonus, "Star")      ? pointsForStar
                       : nameHas(bonus, "Diamond") ? pointsForDiamond
                                                   : 0;
    if (points == 0) return;
    playOnce(Pick);
    bonus.setOn(false);
    Score += points;  // to be seen at the next second
    BonusText->text = "+" + std::to_string(points);
    BonusText->object().setOn(false);
    BonusText->object().setOn(true);
    bonusShown.cancel();
    bonusShown = round.add(after(bonusTime, [this] { BonusText->object().setOn(false); }));
}

void WOTUIController::crash() {
    playOnce(Crash);
    player->fall();
    jitter(mainCamera()->object(), shakeTime, {shakeAmount, shakeAmount, 0});
    BonusText->object().setOn(false);
    end(Score);
}

}  // namespace jump::watch_out_thorns

/*
 * Moves the shots frame by frame and turns their overlaps into damage. The base class filters what
 * a shot meets and passes prey on to hit(), which the kinds of shot override to slow it down or to
 * fly on. Spent shots and coins go back to their pools to be used again.
 */
#include "games/action/chicken_defence/bullets.h"

#include "engine/base/smoothing.h"
#include "engine/physics/events.h"
#include "games/kit/thumbs.h"

namespace action::chicken_defence {

namespace {
constexpr float slowTime = 0.4f, slowBy = 0.3f;  // for each level of the tower
constexpr float straightFlight = 2.5f;           // seconds
constexpr int manyCoins = 300;
constexpr float manySize = 1.4f;  // of their picture
constexpr float coinsRise = 0.6f, coinsShown = 0.5f;

// Gives null unless the game runs and the other object has an active Attackable.
Ref<Attackable> bodyIn(const Overlap& overlap) {
    Ref<Attackable> body = overlap.other.get<Attackable>();
    return game().running() && body && body->active() ? body : nullptr;
}
}  // namespace

void PeotectChickenBullect::frame() {
    // Asked before the pause, since isPause() also holds when the game no longer runs, and the
    // shot would stay hanging in the air.
    if (game().isOver) return DestoryBullect();
    if (game().isPause()) return;
    if (!targetTrans || !targetTrans->active() || !targetTrans->isPrey()) return DestoryBullect();
    const Vec2 from = flat(object().position()), to = targetTrans->place();
    object().setPosition(stepTowards(from, to, frameTime() * moveSpeed * float(game().gameSpeed)));
    // On the very spot of the target there is no direction to point in.
    if (to != from) pointUpAlong(object(), to - from);
}

void PeotectChickenBullect::overlapEnter(const Overlap& overlap) {
    if (Ref<Attackable> body = bodyIn(overlap); body && body->isPrey() && object().shown()) hit(*body);
}

void PeotectChickenBullect::hit(Attackable& body) {
    game().showEffect(effect, object().position());
    DestoryBullect();
    body.TakeDamage(attackValue);
}

// The slowing grows with the tower: at level 2 it passes 0.8 and 0.6. An Attackable that is no
// monster just takes the damage.
void PeotectChickenTshitBullect::hit(Attackable& body) {
    if (auto* monster = dynamic_cast<PeotectChickenMonster*>(&body))
        monster->DecreaseSpeed(slowTime * float(towerLevel), slowBy * float(towerLevel));
    PeotectChickenBullect::hit(body);
}

void PeotectChickenWindmillBullect::launch(Attackable& target) {
    // The tiny offset keeps normalize from dividing by zero when the target stands right at the
    // tower. The way is fixed here, so later steps of the target change nothing.
    way = glm::normalize(target.place() - flat(object().position()) + Vec2(0, 1e-4f));
    pointUpAlong(object(), way);
    // A shot from the pool still has the time of its last flight.
    timeVal = 0;
}

void PeotectChickenWindmillBullect::frame() {
    if (game().isOver) return DestoryBullect();
    if (game().isPause()) return;
    if ((timeVal += frameTime()) >= straightFlight) return DestoryBullect();
    object().move(deep(way * moveSpeed * frameTime(), 0));
}

// Does not give the shot back, so it can hit others until its time is up.
void PeotectChickenWindmillBullect::hit(Attackable& body) {
    game().showEffect(effect, body.object().position());
    body.TakeDamage(attackValue);
}

void PeotectChickenStarBullect::overlapEnter(const Overlap& overlap) {
    if (Ref<Attackable> body = bodyIn(overlap)) body->TakeDamage(attackValue);
}

void PeotectChickenCoinMove::ShowCoin(int prize) {
    coinText->text = std::to_string(prize);
    const bool many = prize >= manyCoins;
    // Picture 0 is for few coins, 1 for 300 and more.
    coinImage->picture = coinSprites[many];
    if (many) coinImage->size *= manySize;
    change(*coinText, coinText->color, coinText->color.withAlpha(0), coinsShown);
    change(*coinImage, coinImage->color, coinImage->color.withAlpha(0), coinsShown);
    // Rising takes as long as fading, so the coins go back just when they have become invisible.
    moveBy(object(), {0, coinsRise, 0}, coinsShown).then(*this, [this] {
        Pool::giveBackToItsPool(object());
    });
}

}  // namespace action::chicken_defence

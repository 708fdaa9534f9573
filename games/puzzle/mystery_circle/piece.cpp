/*
 * Lays out a block as one bar with a motif on each cell, and shows it cracking, exploding or being
 * knocked away. dress is for a new piece and runs once, since it shifts the parts and adds motifs
 * each time. Fades change only alpha, which lateFrame passes on to the sprites.
 */
#include "games/puzzle/mystery_circle/piece.h"

#include "engine/base/random.h"
#include "engine/physics/body.h"
#include "engine/world/timers.h"
#include "engine/world/tween.h"

namespace puzzle::mystery_circle {

namespace {
constexpr float lightRim = 0.26f, shadowAlpha = 0.35f;
constexpr float flightGravity = 6, sidePush = 4, leastLift = 20, mostSpin = 10;
constexpr float flightSeconds = 0.7f, flightFade = 0.2f, outOfSight = -7;
constexpr float explodeSeconds = 0.5f, crackSeconds = 0.3f, crackShake = 0.1f;
}  // namespace

void Piece::dress(const Block& block, const Look& ordinary) {
    block_type = block.width;
    // For a width of 3 this is 1: the parts move one cell right to the bar's middle, and the
    // motifs stand at -1, 0 and 1 from there.
    const float half = (block_type - 1) * 0.5f;
    image->size = shadow->size = {block_type, 1};
    light->size = image->size + lightRim;
    for (Object* part : object().childList()) part->move({half, 0, 0});
    motif->object().setLocalPosition({-half, motif->object().localPosition().y, 0});
    for (int i = 1; i < block_type; i++) copy(motif, Ref<Object>(image->object()))->object().move({i, 0, 0});

    // Has to follow the copying, so that every cell gets the picture.
    wear(block.kind == Kind::BOMB ? Bomb_image : block.kind == Kind::STONE ? Hard_image_first : ordinary);
    spark->setOn(block.kind == Kind::BOMB);
}

void Piece::wear(const Look& look) {
    image->color = look.color.withAlpha(alpha);
    for (Object* cell : image->object().childList()) cell->get<Sprite>()->picture = findPicture(look.picture);
}

Vec3 Piece::middle() const { return image->object().position(); }

void Piece::setOrder(int order) {
    for (auto& part : image->object().getAllBelow<Sprite>()) part->order = order;
    shadow->order = light->order = order - 1;
}

void Piece::fadeTo(float goal, float seconds, float delay) {
    // An earlier fade would otherwise go on pulling at alpha.
    endTweens(*this);
    change(*this, alpha, goal, seconds).ease(Ease::OutQuad).delay(delay);
}

void Piece::crack() {
    wear(Hard_image_second);
    shake(image->object(), crackSeconds, {crackShake, crackShake, 0});
}

void Piece::explode() {
    spark->setOn(false);
    fire->setOn(true);
    fadeTo(0, explodeSeconds, 0);
    destroyAfter(object(), explodeSeconds);
}

void Piece::lift(int order) {
    endTweens(object());
    setOrder(order);
    shadow->object().setOn(true);
    light->object().setOn(false);
    spark->setOn(false);
}

void Piece::flyOff(Flight flight) {
    lift(flight.order);
    Body& body = object().add<Body>();
    body.gravity = flightGravity;
    // The bar turns about its middle, not about its leftmost cell.
    body.center = flat(image->object().localPosition());
    body.addImpulse({randomFloat(-sidePush, sidePush), randomFloat(leastLift, flight.mostLift)});
    body.addTurnImpulse(randomFloat(-mostSpin, mostSpin));
    // Fully visible for 0.7 seconds, then gone within 0.2. The object itself lives until it has
    // dropped below outOfSight.
    fadeTo(0, flightFade, flightSeconds);
}

void Piece::lateFrame() {
    if (object().position().y < outOfSight) destroy(Ref<Object>(object()));
    if (alpha == shownAlpha) return;
    shownAlpha = alpha;
    for (auto& part : image->object().getAllBelow<Sprite>()) part->color.a = alpha;
    // At half alpha the shadow has 0.175.
    shadow->color.a = alpha * shadowAlpha;
}

}  // namespace puzzle::mystery_circle

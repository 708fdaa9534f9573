/*
 * Counts a brick down as balls strike it, and lets a ring be caught. A ball calls BallHit() from
 * its own ray cast, while a ring notices the ball by overlap and tells the game through
 * OnCollision.
 */
#include "games/reaction/balls_and_bricks/balls_cell.h"

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/physics/events.h"
#include "engine/world/tween.h"
#include "games/reaction/balls_and_bricks/balls_player.h"

namespace reaction::balls_and_bricks {

namespace {
constexpr float dented = 0.9f, dentSeconds = 0.1f;
constexpr float colorRests = 0.4f;  // seconds: many balls at once must not make a brick flicker
constexpr float pulse = 0.1f, pulseSpeed = 10;
constexpr float crumbSeconds = 1;
}  // namespace

// ---- A brick

void BallsCell::created() { spriteRenderer->picture = pick(Skins); }

void BallsCell::SetCount(int newCount) {
    count = newCount;
    number->text = toText(count);
}

void BallsCell::SetColors(std::vector<Color> newColors, int newStep) {
    colors = std::move(newColors);
    colorStep = newStep;
    paint();
}

Color BallsCell::GetColorFromCount(int count) const {
    if (colorStep <= 0) return pick(colors);
    // With a step of 10 and colours a, b, c, a count of 5 gives half a and half b; 10 goes on to
    // the second pair with weight 10 / 10 = 1, which is c.
    for (size_t i = 0; i + 1 < colors.size(); i++)
        if (count < colorStep * int(i + 1))
            return mix(colors[i], colors[i + 1], float(count) / float(colorStep));
    return colors.back();
}

void BallsCell::paint() {
    spriteRenderer->color = GetColorFromCount(count);
    sinceColor = 0;
}

void BallsCell::BallHit() {
    SetCount(count - 1);
    if (count < 1) {
        crumbs->color = spriteRenderer->color;
        // Cut loose first, as the crumbs must outlive the brick that is destroyed below.
        crumbs->object().setParent({});
        crumbs->object().setOn(true);
        destroyAfter(crumbs->object(), crumbSeconds);
        playOnce(breaks);
        destroy(object());
        return;
    }
    if (colorStep > 0 || sinceColor > colorRests) paint();
    Object& picture = spriteRenderer->object();
    // Starts from full size at each hit, so that quick hits do not shrink it further and further.
    scaleTo(picture, dented, dentSeconds / 2).from(1).alone().loop(2, true);
}

// ---- A ring

void BallsAddBall::created() { phase = randomFloat(0, pi); }

void BallsAddBall::frame() {
    phase += frameTime();
    border->setLocalScale(1 + pulse * std::sin(pulseSpeed * phase));
}

void BallsAddBall::overlapEnter(const Overlap& overlap) {
    Ref<BallsBall> ball = overlap.other.get<BallsBall>();
    // doomed() keeps a ring that one ball has just taken from counting again for a second ball.
    if (!ball || !ball->flies() || doomed()) return;
    ball->foundSomething();
    OnCollision(*this);
    destroy(object());
}

}  // namespace reaction::balls_and_bricks

/*
 * Plays a game of paddle and bricks through a list of levels. ResetGame() lays a level out and
 * puts a ball on the paddle; a tap launches it, and from then on frame() runs the clock, the
 * paddle, the falling items and the laser shots. Ball contacts come in from physics through
 * hits(), which steers the ball, breaks a brick or loses the ball. Both paths meet in breakBrick()
 * and share the lists of bricks and balls. A level is won in frame() by the number of broken
 * bricks; finish() ends the game.
 */
#include "games/reaction/bricks_breaker/bricks_breaker.h"

#include "engine/draw/particles.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/holds.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"
#include "games/kit/pops.h"

namespace reaction::bricks_breaker {

namespace {
// ---- The hall
constexpr float side = 4.7f, floorAt = -4, ceiling = 3.85f;
constexpr float top = 3.3f, rowPitch = 0.62f, columnPitch = 1;
constexpr float ballAbovePaddle = 0.58f;

// ---- The paddle
constexpr float unitsWide = 6.3f;                                                        // at scale 1
constexpr float normalSize = 0.35f, bigSize = 0.45f, shrinkSize = 0.25f, sizeLasts = 8;  // seconds

// ---- Balls
constexpr float usualSpeed = 5, slowSpeed = 3, fastSpeed = 7;
constexpr float bigBall = 3;     // times as large
constexpr float tooFlat = 0.5f;  // vertical speed; flatter, the ball stays out of reach for too long
constexpr int brickPoints = 100, bridgePoints = 1000;

// ---- What falls
constexpr int dropsBelow = 24;  // of 100
constexpr float itemSpeed = 2.2f, catchHeight = 0.45f, itemHalf = 0.35f, besideWalls = 1;

constexpr int laserPairs = 20;
constexpr float betweenShots = 0.2f, shotSpeed = 30, shotsAside = 0.5f;

// At most 2 aside for 1 up, so a launched ball leaves no more than about 63 degrees from upright,
// with a vertical speed of at least 2.2 at the usual speed.
Vec2 upward() { return normalized(Vec2(randomFloat(-2, 2), randomFloat(1, 4))); }
bool helps(Item kind) { return kind != Item::death && kind != Item::shrink && kind != Item::fast; }
Body& bodyOf(const Ref<Object>& ball) { return *ball->get<Body>(); }
}  // namespace

void BricksBreakerBall::contactEnter(const Contact& contact) {
    findOne<BricksBreakerGameManager>()->hits(*this, contact);
}

// ---- A game

void BricksBreakerGameManager::begin(int) { ResetGame(1); }

void BricksBreakerGameManager::ResetGame(int number) {
    // Has to come first: the ball that waitForTap() adds below must be the front one, as the tap
    // and the paddle take that for the waiting ball.
    clear();
    const Level& level = levels[size_t(number - 1)];
    levelNumber = number;
    timeLeft = level.seconds;
    // Points start anew with each level, so end() is given those of the last one played.
    BreakBricks = Score = 0;
    BallCount = 1;
    showScore(0);
    layOut(level.layout);
    giveToEye(*player, eyeColor(randomChance(0.6f)));
    player->setPosition(Vec2(0, player->position().y));
    resize(normalSize);
    waitForTap();
}

void BricksBreakerGameManager::clear() {
    for (auto* list : {&bricks, &ballsInPlay, &shots}) {
        for (auto& one : *list) destroy(one);
        list->clear();
    }
    for (Falling& one : items) destroy(one.object);
    items.clear();
    pairsLeft = 0;
    // Below 0 no big ball is timed; from 0 on this is the seconds since one was caught.
    sinceBig = -1;
}

void BricksBreakerGameManager::layOut(const std::vector<std::string>& rows) {
    for (size_t row = 0; row < rows.size(); row++) {
        const std::string& signs = rows[row];
        for (size_t column = 0; column < signs.size(); column++) {
            if (signs[column] != '#' && signs[column] != 'b') continue;
            const bool isBridge = signs[column] == 'b';
            Ref<Object> made = copy(isBridge ? *bridge : *brick);
            // Each row is centred by its own length: nine signs run from x = -4 to 4. Row 2 lies
            // at 3.3 - 2 * 0.62 = 2.06.
            made->setPosition(Vec2((float(column) - float(signs.size() - 1) / 2) * columnPitch,
                                   top - float(row) * rowPitch));
            if (behindGlasses()) giveToEye(*made, eyeColor(randomChance(0.6f)));
            else if (!isBridge) made->get<Sprite>()->color = rowColors[row % rowColors.size()];
            bricks.push_back(made);
        }
    }
}

void BricksBreakerGameManager::frame() {
    if (!running()) return;
    const float seconds = frameTime();
    // Before a level's first tap `playing` is off and the clock stands. After a lost ball it stays
    // on, so time runs and the paddle carries the waiting ball.
    if (IsClickToStart && input.pointer.down) {
        IsClickToStart = false;
        playing = true;
        playOnce(launched);
        launch(*ballsInPlay.front());
    }
    if (playing) {
        // Asked here and not in breakBrick(), which runs within a contact or the loop over the
        // shots: a new level clears the very lists that are in use there.
        if (BreakBricks >= levels[size_t(levelNumber - 1)].bricks) return CompleteLevel();
        timeLeft -= seconds;
        if (timeLeft < 0) return finish(false);
        movePaddle();
        moveItems(seconds);
        // A death item caught in moveItems() may just have ended the game.
        if (running()) shoot(seconds);
    }
    if (running()) shell().time->text = toText(int(std::ceil(timeLeft)));
}

void BricksBreakerGameManager::CompleteLevel() {
    if (levelNumber >= int(levels.size())) return finish(true);
    playOnce(levelWon);
    playing = false;
    ResetGame(levelNumber + 1);
}

void BricksBreakerGameManager::finish(bool won) {
    playing = IsClickToStart = false;
    end(Score, won);
}

void BricksBreakerGameManager::ended(bool) {
    // frame() does nothing after the end, but physics would carry the balls on.
    for (auto& one : ballsInPlay) bodyOf(one).velocity = Vec2(0);
}

// ---- Balls

Ref<Object> BricksBreakerGameManager::newBall(Vec2 place) {
    Ref<Object> made = copy(*ball);
    made->setPosition(place);
    giveToEye(*made, eyeColor(randomChance(0.6f)));
    ballsInPlay.push_back(made);
    return made;
}

void BricksBreakerGameManager::waitForTap() {
    newBall(Vec2(player->position()) + Vec2(0, ballAbovePaddle));
    IsClickToStart = true;
}

void BricksBreakerGameManager::launch(Object& one) { one.get<Body>()->velocity = upward() * usualSpeed; }

void BricksBreakerGameManager::hits(BricksBreakerBall& hitter, const Contact& contact) {
    if (!running() || !playing) return;
    Object& one = hitter.object();
    // A reference into the body, so that the assignments below turn the ball itself.
    Vec2& velocity = one.get<Body>()->velocity;
    if (&contact.other == player.get()) {
        playOnce(bounce);
        // 0 in the middle; at the end of a paddle of normal size 1.1 / 3.15 * 2 = 0.7, about 35
        // degrees from upright. The speed returns to the usual one here, which ends a slow or fast
        // item's effect.
        const float aside = (one.position().x - player->position().x) / (unitsWide / 2) * 2;
        velocity = normalized(Vec2(aside, 1)) * usualSpeed;
        punchScale(*player, {0, -0.15f, 0}, 0.2f, 3);
    } else if (holds(bricks, Ref<Object>(contact.other))) {
        // A brick that is already broken has left the list, so a second ball touching it scores
        // nothing.
        breakBrick(contact.other, true);
    } else if (!nameHas(contact.other, "top") && std::abs(velocity.y) < tooFlat) {
        // Steep enough again: even from x = 5 with y = 1 the vertical speed becomes 5 / 5.1 =
        // 0.98, above the limit of 0.5.
        velocity = normalized(Vec2(velocity.x, randomChance(0.5f) ? 1 : -randomFloat(1, 4))) * usualSpeed;
    } else if (nameHas(contact.other, "bottom")) {
        lose(one);
    }
}

void BricksBreakerGameManager::lose(Object& one) {
    std::erase(ballsInPlay, Ref<Object>(one));
    destroy(one);
    playOnce(lost);
    // BallCount covers balls in play and spare ones. With one in play and a count of 2, losing it
    // leaves 1, and a new ball waits on the paddle.
    if (--BallCount < 1) return finish(false);
    if (ballsInPlay.empty()) waitForTap();
}

// ---- Bricks

void BricksBreakerGameManager::breakBrick(Object& one, bool byBall) {
    const bool isBridge = nameHas(one, "bridge");
    BreakBricks++;
    Score += isBridge ? bridgePoints : brickPoints;
    showScore(Score);
    // Turns the place into an index: with nine notes x = -4 gives 0 and x = 4 gives 8. Bricks
    // further out share the end notes; `notes` must not be empty.
    const int column = int(std::lround(one.position().x / columnPitch)) + int(notes.size()) / 2;
    playOnce(isBridge ? bridgeSound : notes[size_t(std::clamp(column, 0, int(notes.size()) - 1))]);

    // The burst takes its colour from the brick, so it is made before the brick goes.
    Ref<Object> burst = effectAt(crumbs, one.position());
    if (behindGlasses()) giveToEye(*burst, one.get<OneEye>()->color);
    else burst->get<Particles>()->setColor(one.get<Sprite>()->color);
    std::erase(bricks, Ref<Object>(one));
    destroy(one);
    if (byBall && !isBridge) dropItem();
}

// ---- What falls

void BricksBreakerGameManager::dropItem() {
    const int drawn = randomInt(0, 100);
    if (drawn >= dropsBelow) return;
    // `drawn` is 0 to 23 here, so with eight pictures each kind owns three of the numbers. The
    // pictures must stand in the order of Item.
    const Item kind = Item(drawn % int(itemPictures.size()));
    const bool fromAbove = kind == Item::balls && levelNumber > 1;
    if (kind == Item::balls) BallCount++;  // caught or not, it is worth another try
    Ref<Object> made = copy(*item);
    made->setPosition(Vec2(randomFloat(-side + besideWalls, side - besideWalls), fromAbove ? 10.0f : 0));
    made->get<Sprite>()->picture = itemPictures[size_t(kind)];
    if (behindGlasses()) giveToEye(*made, eyeColor(randomChance(0.6f)));
    growIn(*made, 0.2f, 0.3f);
    items.push_back({made, kind});
}

void BricksBreakerGameManager::moveItems(float seconds) {
    const Vec2 paddle = player->position();
    for (size_t i = 0; i < items.size() && running();) {
        // A copy, since the entry is erased before take() gets its kind.
        const Falling one = items[i];
        one.object->setPosition(one.object->position() - Vec3(0, itemSpeed * seconds, 0));
        const Vec2 away = glm::abs(Vec2(one.object->position()) - paddle);
        // At normal size an item is caught up to 1.10 + 0.35 = 1.45 units to either side.
        const bool isCaught = away.y < catchHeight && away.x < width() / 2 + itemHalf;
        if (!isCaught && one.object->position().y > floorAt - 1) {
            i++;
            continue;
        }
        items.erase(items.begin() + std::ptrdiff_t(i));
        destroy(one.object);
        if (isCaught) take(one.kind);
    }
}

void BricksBreakerGameManager::take(Item kind) {
    playOnce(helps(kind) ? caught : bad);
    // While the game runs there is a front ball: lose() either puts a new one on the paddle or
    // ends the game.
    Object& main = *ballsInPlay.front();
    const auto setSpeed = [&](float speed) {
        main.get<Body>()->velocity = normalized(main.get<Body>()->velocity) * speed;
    };
    switch (kind) {
        case Item::balls:
            // The drop has already added one, so from a single ball the count goes to 3: two in
            // play and one spare.
            BallCount++;
            launch(*newBall(Vec2(player->position()) + Vec2(0, ballAbovePaddle)));
            break;
        case Item::laser:
            if (pairsLeft > 0) break;  // a second one lasts no longer
            pairsLeft = laserPairs;
            // Lets the first pair go in this same frame, as shoot() follows moveItems(). Twenty
            // pairs at 0.2 s last about 4 s.
            untilShot = 0;
            break;
        case Item::slow:
            setSpeed(slowSpeed);
            break;
        case Item::fast:
            setSpeed(fastSpeed);
            break;
        case Item::expand:
            resize(bigSize);
            break;
        case Item::shrink:
            resize(shrinkSize);
            break;
        case Item::death:
            finish(false);
            break;
        case Item::bigball:
            main.setLocalScale(Vec3(bigBall, bigBall, 1));
            // -1 becomes 0 and starts the time, while 3 stays 3.
            sinceBig = std::max(sinceBig, 0.0f);  // nor does this
            break;
    }
}

// ---- The paddle

float BricksBreakerGameManager::width() const { return unitsWide * paddleScale; }

void BricksBreakerGameManager::resize(float scale) {
    // From big straight to small the time runs on too: a change after 5 s leaves 3 s for the new
    // size.
    if (paddleScale == normalSize || scale == normalSize) sinceResized = 0;  // a second one lasts no longer
    paddleScale = scale;
    // The collider changes at once, after paddleScale because width() reads it; the picture
    // follows within 0.2 s.
    player->get<BoxCollider>()->size.x = width();
    change(*playerLook, playerLook->size, Vec2(width(), playerLook->size.y), 0.2f).alone();
}

void BricksBreakerGameManager::movePaddle() {
    const float reach = side - width() / 2;
    const float x = std::clamp(pointerInWorld().x, -reach, reach);
    player->setPosition(Vec2(x, player->position().y));

    if (IsClickToStart) ballsInPlay.front()->setPosition(Vec2(x, player->position().y + ballAbovePaddle));

    const float seconds = frameTime();
    // The time counts only while the size is not normal, as the left side of the && decides first.
    if (paddleScale != normalSize && (sinceResized += seconds) > sizeLasts) resize(normalSize);
    if (sinceBig >= 0 && (sinceBig += seconds) > sizeLasts) {
        // Resets the whole list, because the big ball need not be the front one any more.
        for (auto& one : ballsInPlay) one->setLocalScale(Vec3(1));
        sinceBig = -1;
    }
}

void BricksBreakerGameManager::shoot(float seconds) {
    if (pairsLeft > 0 && (untilShot -= seconds) <= 0) {
        untilShot = betweenShots;
        pairsLeft--;
        playOnce(laserSound);
        for (float aside : {-shotsAside, shotsAside}) {
            shots.push_back(copy(*shot));
            shots.back()->setPosition(Vec2(player->position()) + Vec2(aside, ballAbovePaddle));
            if (behindGlasses()) giveToEye(*shots.back(), player->get<OneEye>()->color);
        }
    }
    for (size_t i = 0; i < shots.size();) {
        const Vec2 from = shots[i]->position(), to = from + Vec2(0, shotSpeed * seconds);
        shots[i]->setPosition(to);
        Ref<Object> hit;
        for (auto& one : bricks) {
            const Vec2 place = one->position();
            // Covers the whole way of this step plus half a row, so a shot cannot jump a brick: in
            // 0.1 s it moves 3 units, almost five rows. The lowest brick met is the one hit.
            const bool isMet = std::abs(place.x - to.x) < columnPitch / 2 && place.y > from.y &&
                               place.y < to.y + rowPitch / 2;
            if (isMet && (!hit || place.y < hit->position().y)) hit = one;
        }
        // `hit` is a Ref of its own, because breakBrick() erases the brick's entry from the list.
        if (hit) breakBrick(*hit, false);
        if (!hit && to.y < ceiling) {
            i++;
            continue;
        }
        destroy(shots[i]);
        shots.erase(shots.begin() + std::ptrdiff_t(i));
    }
}

}  // namespace reaction::bricks_breaker

/*
 * Runs a ball throwing game in three modes, with stars to collect and balls to buy. begin()
 * switches on the basket of the mode and puts out a ball; then each frame moves the basket, lets
 * aimBall() follow the finger and has watch() judge the balls in the air. Fire() hands the ball
 * from Ball over to the flying list and sets a timer for the next one, so several can be under
 * way. A miss or a clock run down ends the game.
 */
#include "games/action/basketball/basketball.h"

#include "core/state/local_prefs.h"
#include "engine/base/heading.h"
#include "engine/draw/world_text.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/hours.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"
#include "games/kit/pops.h"
#include "games/kit/score.h"

namespace action::basketball {

namespace {
// Both lists are indexed by mode and must keep its order. The keys name stored results: under a
// changed key the old best is no longer found.
constexpr const char* bestKeys[] = {"HappyBasketballModeNormal", "HappyBasketballModeSliding",
                                    "HappyBasketballModeDual"};
constexpr const char* modeNames[] = {"标准模式", "滑动模式", "挑战模式"};
constexpr int starsDefault = 100;

constexpr Vec2 mostLeft{-0.17364818f, 0.9848077f}, mostRight{0.17364818f, 0.9848077f};  // 100 and 80 degrees
constexpr float leftFrom = 110, rightFrom = 80;                                         // degrees
constexpr float forceTime = 0.02f;
constexpr float touchRadius = 1.1f, nextBallAfter = 0.5f;
constexpr float smallest = 0.7f;  // of a ball far away
constexpr float missedAt = -6, starReach = 0.9f;
constexpr int anHour = 8;  // in baskets

// Lives longer than a game, so ended() has to set it back to 1.
int& combo() {
    static int streak = 1;
    return streak;
}
}  // namespace

void BKBBall::contactEnter(const Contact&) {
    // Touches before the throw don't count; any touch after it costs the ball its perfect basket.
    if (!fire) return;
    isPerfect = false;
    playOnce(findOne<BKBGameManager>()->bounceSound);
}

// ---- Stars and balls to buy

CoinShop BKBGameManager::wares() const {
    return {Purse("HappyBasketballStars", starsDefault), "HappyBasketballChoosenBall",
            numberedWares("HappyBasketball", prices)};
}

void BKBGameManager::created() {
    // Only when the key is missing, so a purse spent down to 0 isn't filled again.
    if (!LocalPrefs::HasKey("HappyBasketballStars")) LocalPrefs::SetInt("HappyBasketballStars", starsDefault);
    OpenShop();
}

void BKBGameManager::OpenShop() {
    std::vector<ShopPage::Look> looks;
    // repaint() uses the chosen number as an index into these pictures, so their order must match
    // that of the wares.
    for (Picture picture : ItemImages) looks.push_back({picture, ""});
    shop->show(wares(), looks, wares().chosen());
}

void BKBGameManager::repaint() {
    // Between a throw and the next ball there is none to paint; SpawnBall() calls this again for
    // the new one.
    if (Ball) Ball->find("Look")->get<Sprite>()->picture = ItemImages[size_t(wares().chosen())];
}

// ---- A game

void BKBGameManager::begin(int level) {
    // mode is an index into the names, keys and places, so a level outside 0 to 2 is pulled to the
    // nearest.
    mode = Mode(std::clamp(level, 0, 2));
    for (auto& one : baskets) one->object().setOn(one.get() == &basket());
    basket().Reset();
    shell().place->picture = places[mode];
    TextGameMode->text = modeNames[mode];
    TextTime->object().setOn(mode == TimeChallenge);
    TextGameCoin->text = wares().purse.text();
    showScore(0);
    SpawnBall(SpawnPoint.front());
    stretchNeck();
}

void BKBGameManager::frame() {
    if (!running()) return;
    basket().move(frameTime(), Point);
    stretchNeck();
    if (const auto* clock = dynamic_cast<BKBBasketTimeChallenge*>(&basket())) {
        const float left = clock->timeLeft();
        // Seconds and hundredths: 12.5 is shown as 12,50.
        TextTime->text = formatText("{0:00},{1:00}", int(left), int(std::fmod(left, 1.0f) * 100));
        if (left <= 0) return end(Point);
    }
    aimBall();
    watch();
}

void BKBGameManager::ended(bool) {
    keepBest(bestKeys[mode], Point);
    combo() = 1;
}

// Draws the neck as a quadratic curve from the shoulders to the chin, in eighths, so nine points
// with both ends. The bend lies straight above the shoulders, 0.3 below the height of the chin.
void BKBGameManager::stretchNeck() {
    const Vec2 from = shoulders->position(), to = basket().object().find("Chin")->position();
    const Vec2 bend(from.x, to.y - 0.3f);
    neck->points.clear();
    for (float t = 0; t <= 1.001f; t += 0.125f)
        neck->points.push_back(Vec3(from * (1 - t) * (1 - t) + bend * 2.0f * t * (1 - t) + to * t * t, 0));
}

// ---- Throwing

void BKBGameManager::SpawnBall(Vec2 place) {
    Ball = copy(*theBall);
    Ball->setPosition(place);
    Ball->get<CircleCollider>()->setOn(false);  // only on the way down; else a falling one knocks it away
    repaint();
    growIn(*Ball, 0.3f, 0.25f);
    touchTheBall = isDragging = false;
}

void BKBGameManager::aimBall() {
    const Press press = finger.read();
    if (!Ball) return;
    const Vec2 pointer = pointerInWorld(), ball = Ball->position();
    if (press.down) {
        // The first press must land on the ball. touchTheBall then stays set until the throw, so
        // later presses for this ball may start anywhere.
        touchTheBall = touchTheBall || glm::distance(pointer, ball) < touchRadius;
        isDragging = touchTheBall;
    }
    if (!press.held && !press.up) isDragging = false;
    if (!isDragging) return;
    // Throws while the finger is still down, as soon as the pull is long enough; letting go
    // earlier only ends the drag.
    if (glm::distance(pointer, ball) * mulDistaceDrag > allowFireDistance) return Fire(pointer);
    if (press.up) isDragging = false;
}

void BKBGameManager::Fire(Vec2 pointer) {
    Vec2 direction = normalized(pointer - Vec2(Ball->position()));
    const float angle = angleOf(direction);
    // Pulls flat throws back towards the basket: 111 degrees becomes 100, 75 becomes 80, while 105
    // stays as aimed.
    if (angle > leftFrom) direction = mostLeft;
    else if (angle < rightFrom) direction = mostRight;

    if (auto* clock = dynamic_cast<BKBBasketTimeChallenge*>(&basket())) clock->StartRun();
    playOnce(fireSound);
    Body& body = *Ball->get<Body>();
    body.gravity = 1;
    // The direction has length one, so the length of the pull doesn't change the speed.
    body.velocity = direction * force * forceTime;
    body.spin = direction.x > 0 ? -200 : 200;
    Ball->get<BKBBall>()->fire = true;
    scaleTo(*Ball, smallest, 1);
    flying.push_back({Ball, 0});
    // From here on watch() alone looks after the thrown ball; aimBall() does nothing until the
    // next one is there.
    Ball = {};
    isDragging = touchTheBall = false;
    round.add(after(nextBallAfter, [this] { SpawnBall(pick(SpawnPoint)); }));
    SpawnTheStar();
}

void BKBGameManager::watch() {
    const Vec2 hoop = basket().object().position();
    // miss() ends the game in the middle of the list, so running() is asked again for each ball.
    for (size_t i = 0; i < flying.size() && running();) {
        auto& [ball, above] = flying[i];
        const Vec2 at = ball->position();
        const bool falls = ball->get<Body>()->velocity.y < 0;
        if (falls && !ball->get<CircleCollider>()->on()) {
            ball->get<CircleCollider>()->setOn(true);
            ball->find("Look")->get<Sprite>()->order = 2;  // behind the net
        }
        if (_Star && falls && glm::distance(at, Vec2(_Star->position())) < starReach) {
            wares().purse.add(1);
            TextGameCoin->text = wares().purse.text();
            playOnce(starSound);
            moveTo(*_Star, Vec3(pointInWorld(placeOnScreen(*StarMenu)), 0), 0.7f).thenDestroy();
            // Let go before its flight to the menu ends, so that it can't be collected twice.
            _Star = {};
        }
        // Compares the height over the hoop with that of the last frame: from 0.1 to -0.1 is a
        // pass through the ring, however fast the ball. The list starts it at 0, so a new ball
        // can't score in its first check.
        const float before = std::exchange(above, at.y - hoop.y);
        const bool isIn = before > 0 && above <= 0 && std::abs(at.x - hoop.x) < rim, isOut = at.y < missedAt;
        if (!isIn && !isOut) {
            i++;
            continue;
        }
        // `ball` refers into the list and is no longer valid after erase(), so the reference is
        // copied first. The next ball moves to place i, hence no i++ here.
        const Ref<Object> one = ball;
        flying.erase(flying.begin() + std::ptrdiff_t(i));
        if (isIn) score(*one);
        else miss();
        destroyAfter(one, isIn ? 0.5f : 0);
    }
}

void BKBGameManager::score(Object& ball) {
    const bool isPerfect = ball.get<BKBBall>()->isPerfect;
    // Perfect baskets in a row give 2, 4, 6 and so on; any other gives 1 and starts the streak
    // anew.
    const int gain = isPerfect ? 2 * combo()++ : 1;
    Point += gain;
    shell().place->get<Hours>()->show(++hits / anHour);
    showScore(Point);
    ball.get<CircleCollider>()->setOn(false);
    scaleTo(ball, 0.2f, 0.45f);
    punchScale(basket().object(), {0.06f, -0.12f, 0}, 0.4f, 4);
    if (!isPerfect) {
        combo() = 1;
        return;
    }
    playOnce(perfectSound);
    Ref<Object> text = copy(*FloatingText);
    text->setPosition(Vec2(basket().object().position()) + Vec2(0, 0.9f));
    text->get<WorldText>()->text = "+" + toText(gain);
    moveBy(*text, {0, 1, 0}, 1).thenDestroy();
    effectAt(swish, basket().object().position());
}

void BKBGameManager::miss() {
    playOnce(missSound);
    end(Point);
}

void BKBGameManager::SpawnTheStar() {
    // One star at a time. With percentShowStar at 30 the draws 0 to 29 bring one; at 0 none comes.
    if (_Star || percentShowStar <= float(randomInt(0, 100))) return;
    const float aside = mode == Sliding ? float(randomInt(-2, 2)) : 0;
    _Star = copy(*Star);
    _Star->setPosition(Vec2(basket().object().position()) + Vec2(aside, 0));
    growIn(*_Star, 0.2f, 0.3f);
}

}  // namespace action::basketball

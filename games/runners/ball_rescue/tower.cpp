/*
 * Builds the tower and lifts it by one layer each time the ball breaks the top one. The last entry
 * of m_tierList is the layer under the ball; breakLayer() passes a break to NormalUp() or
 * PerfectUp(), and both use Up() to drop that entry and furnish the next. The ball reports
 * landings, breaks, coins and hits through signals that are connected anew for each ball. build()
 * has to run first, and an emptied list leads to the win, directly or by way of the cage.
 */
#include "games/runners/ball_rescue/tower.h"

#include "engine/base/random.h"
#include "engine/draw/sprite.h"
#include "games/kit/pops.h"

namespace runners::ball_rescue {

namespace {
constexpr float layerHeight = 0.18f, bottomPlace = -0.36f;
constexpr float liftSpeed = 8;
constexpr size_t layersInSight = 9;
constexpr int perfectsInRow = 3;
constexpr size_t turnedByPerfects = 6, turnedAtEnd = 6;
constexpr float ballHeight = 1.6f;  // as high as it hops
constexpr Vec3 ballPlace{0, ballHeight, -BallRescuePlatformObj::ballPlace},
    rewardPlace{-0.9f, ballHeight, -0.87f};
constexpr float friendAside = 1.8f;
constexpr float cagePause = 3, pause = 2.5f;
constexpr float ringPause = 0.35f;  // between two: quicker ones would flash
constexpr float ringTime = 0.45f;
constexpr float stripeHue = 0.1f;  // on the ring of hues, from the other ice
constexpr float markHeight = 0.02f;
constexpr size_t mostMarks = 20;
constexpr float pitchStep = 0.06f;
constexpr int mostPitchSteps = 10;
}  // namespace

// ---- Building

void BallRescueGamePlay::build(int currentLevel, bool isReward) {
    // Set before wear() runs, which reads it to place the ball and to decide on a companion.
    m_Reward = isReward;
    m_Spawn = {messageFor(levelMessage, currentLevel), currentLevel};
    m_LastPlatformObj = copy(bottomObj, m_RotateTransform)->get<BallRescueLastPlatformObj>();
    m_LastPlatformObj->object().setLocalPosition({0, bottomPlace, 0});
    m_LastPlatformObj->pressed.add(*this, [this](bool isLocked) {
        ballController->object().setParent(Ref<Object>(m_LastPlatformObj->object()));
        finish(isLocked, cagePause);
    });
    // Patterns repeat over the levels: with three of them, level 7 takes number 1.
    const std::string& pattern = patterns.at(size_t(currentLevel) % patterns.size());
    for (int i = 0; i < tier; i++) add(isReward ? rewardGameObjs : pick(gameObjs0), pattern);
    m_tierList.back()->SetPian(true);
    // There is ice under the ball.
    if (!isReward) m_tierList.back()->object().setLocalAngles({0, float(90 * randomInt(-1, 2) + 30), 0});
    // Cancels the local height of the top layer: 25 layers start 24 * 0.18 = 4.32 lower. Up()
    // gives this back one layer at a time.
    targetPos = -layerHeight * float(tier - 1);
    stand(targetPos);
    showSome();
    wear(cars().currentCar());
}

void BallRescueGamePlay::add(const Ref<BallRescuePlatformObj>& model, const std::string& pattern) {
    const float turn = float(5 * randomInt(0, 72));
    Ref<BallRescuePlatformObj> layer = copy(model, m_RotateTransform);
    layer->object().setLocalPosition({0, layerHeight * float(m_tierList.size()), 0});
    layer->object().setLocalAngles({0, turn, 0});
    // The size is still the index of the new layer here, so this has to come before push_back(). A
    // short pattern repeats: one of three signs beginning with s paints layers 0, 3, 6 and so on.
    if (pattern[m_tierList.size() % pattern.size()] == 's') layer->paint(stripe);
    m_tierList.push_back(layer);
}

BallRescueCarData& BallRescueGamePlay::looksOf(int id) {
    return *BallRescueCars::any->characters.at(size_t(id))->get<BallRescueCarData>();
}

Ref<Object> BallRescueGamePlay::makeBall(int id, Vec3 place, Ref<Object> parent) {
    Ref<BallRescueBallController> made = copy(ball, place, Quat(1, 0, 0, 0), parent);
    made->wear(Ref<Object>(looksOf(id).object()));
    copy(shadow, Ref<Object>(made->object()))->ball = made->object();
    made->landed.add(*this, [this, id](Vec3 at) { GetPa(at, id); });
    made->hopped.add(*this, [this] { playOnce(hitPlat); });
    // Balls are only added here, also the one in the cage; RotateBall() tests each entry before it
    // uses it.
    touch->rotateBalls.push_back(made);
    return made->object();
}

void BallRescueGamePlay::wear(int id) {
    worn = id;
    if (ballController) destroy(Ref<Object>(ballController->object()));
    ballController = makeBall(id, m_Reward ? rewardPlace : ballPlace)->get<BallRescueBallController>();
    // setPlaying() reaches only the ball that exists at that moment, so a new one has to take over
    // the current state.
    ballController->breaksGlass = plays;
    ballController->broke.add(*this, [this](Ref<BallRescuePlatformObj> layer, Vec3 at, bool perfect) {
        breakLayer(*layer, at, perfect);
    });
    ballController->tookCoin.add(*this, [this](Ref<Object> coin) {
        playOnce(hitCoin);
        coinSparkle->object().setPosition(coin->position());
        coinSparkle->play();
        coins(coin->position(), 1);
        destroy(coin);
    });
    ballController->hit.add(*this, [this] { GameOver(); });
    touch->Ball = ballController->object();
    // A hop ends the fall, so the next glass sounds at the lowest pitch again.
    ballController->hopped.add(*this, [this] { brokenInFall = 0; });
    if (m_Reward && cars().nextCar()) {
        friendId = *cars().nextCar();
        player1 = copy(Ref<Object>(looksOf(friendId).object()), ballController->aniTransform->parent());
        player1->setLocalPosition({friendAside, 0, 0});
        player1->setLocalScale(ballController->rolls->localScale());
        copy(shadow, player1)->ball = player1;
    }
    SetCurrentColor(id);
}

void BallRescueGamePlay::SetCurrentColor(int id) {
    // The table needs an entry for each ball number.
    const BallRescueAmbientColorSet& set = Colorset.at(size_t(id));
    directional_Light->sky = set.ambientColorSet;
    directional_Light->sun = set.lightColorSet;
    camera->background = set.sky;
    yuanhuan->color = set.yuanhuan;
    const Hsv ice = toHsv(set.yuanhuan);
    // Hues wrap at 1: 0.95 becomes 0.05.
    stripe->color = fromHsv({wrapped(ice.h + stripeHue, 1), ice.s, ice.v});
    toumingyuanhuan->color = set.toumingyuanhuan;
    dibuyuanhuan->color = set.dibuyuanhuan;
    shatter->setColor(set.toumingyuanhuan);
}

void BallRescueGamePlay::setPlaying(bool newPlays) {
    plays = newPlays;
    touch->setOn(plays);
    if (ballController) ballController->breaksGlass = plays;
}

// ---- A layer breaks

void BallRescueGamePlay::breakLayer(BallRescuePlatformObj& layer, Vec3 at, bool perfect) {
    // Only the top layer counts. Up() removes it from the list, so a second report of the same
    // layer does nothing.
    if (!plays || m_tierList.empty() || m_tierList.back() != &layer) return;
    perfect = perfect && !m_Reward;
    // The first break of a fall plays at pitch 1, the second at 1.06, and from the eleventh on it
    // stays at 1.6.
    playOnce(hitGlass, 1, 1 + pitchStep * float(std::min(brokenInFall++, mostPitchSteps)));
    Particles& burst = perfect ? *hitextrm : *shatter;
    burst.object().setPosition(at);
    burst.play();
    layer.Clear();
    if (m_Reward) {
        coins(ballController->object().position(), 1);
        if (player1) coins(player1->position(), 1);
    }
    perfect ? PerfectUp() : NormalUp();
}

void BallRescueGamePlay::NormalUp() {
    scored(1);
    Up();
    m_PerfectNum = 0;
    // Up() has already dropped the broken layer, so this is the new top one. After the last break
    // there is none.
    if (!m_tierList.empty()) m_tierList.back()->SetPian(true);
}

void BallRescueGamePlay::PerfectUp() {
    scored(2);
    // Comes before Up(), which asks for a white ring: spread() drops a ring that follows too soon,
    // so the coloured one wins.
    spread(Color::hex(0xFFD23E), 1.3f);
    const size_t count = m_tierList.size();
    // The third perfect break in a row turns the six highest layers, if more than six are left
    // counting the broken one, and starts the count again.
    if (++m_PerfectNum == perfectsInRow) {
        m_PerfectNum = 0;
        if (count > turnedByPerfects) turnLast(turnedByPerfects);
    } else if (count > 1) {
        // The broken layer is still in the list until Up(), so the next one is second from the
        // end.
        m_tierList[count - 2]->SetPian(true);
    }
    Up();
}

// The highest ones, the broken one too.
void BallRescueGamePlay::turnLast(size_t count) {
    // Counting stops at the size of the list, so asking for more layers than are left does no
    // harm.
    for (size_t i = 1; i <= std::min(count, m_tierList.size()); i++)
        if (const auto& layer = m_tierList[m_tierList.size() - i]; !layer->doomed()) layer->Turn(object());
}

void BallRescueGamePlay::Up() {
    upTimer = 0;
    isUp = true;
    // Starts from the present height, not the last target, so a break during a lift goes on
    // without a jump. The target still grows by a full layer, and no height is lost.
    currentPos = object().position().y;
    targetPos += layerHeight;
    // The marks belong to the layer that has just broken.
    for (const auto& one : PintaiLizi) destroy(one);
    PintaiLizi.clear();
    spread(Color::white, 1);
    m_tierList.pop_back();
    // What follows needs a top layer, so the end branches off before it.
    if (m_tierList.empty()) return empty();
    showSome();
    m_tierList.back()->Spawn(m_Spawn, things);
    // With six or fewer left, this reaches all the remaining layers, again after each break.
    if (!m_Reward && m_tierList.size() <= turnedAtEnd) turnLast(turnedAtEnd);
}

void BallRescueGamePlay::empty() {
    object().setAngles(Vec3(0));
    if (m_Reward || !cars().nextCar()) return finish(false, pause);
    // The win waits here: finish() is called later by the pressed handler from build(), which
    // passes on the state of the lock.
    m_LastPlatformObj->Show(
        [this](Ref<Object> place) { return makeBall(*cars().nextCar(), place->position(), place); });
}

void BallRescueGamePlay::showSome() {
    // Of 25 layers, 16 to 24 are on. Adding on the left avoids a subtraction that would wrap below
    // zero when fewer than nine are left.
    for (size_t i = 0; i < m_tierList.size(); i++)
        m_tierList[i]->object().setOn(i + layersInSight >= m_tierList.size());
}

void BallRescueGamePlay::stand(float height) {
    object().setPosition({0, height, 0});
    around->setPosition({0, height, 0});
}

void BallRescueGamePlay::frame() {
    // Counts also while the tower rests, because spread() measures its pause with it.
    sinceRing += frameTime();
    if (!isUp) return;
    // The timer runs from 0 to 1, so a lift takes 1 / 8 = 0.125 seconds.
    upTimer += frameTime() * liftSpeed;
    isUp = upTimer < 1;
    stand(mix(currentPos, targetPos, upTimer));
}

// ---- The end

void BallRescueGamePlay::finish(bool isLocked, float seconds) {
    // Comes first, so that a hit after the win no longer reaches the end of GameOver().
    setPlaying(false);
    playOnce(Win);
    Partical_win->play();
    won(isLocked);
    after(seconds, [this] { shown(); });
}

void BallRescueGamePlay::GameOver() {
    // Several hits can arrive, but only the first one during play counts.
    if (!plays) return;
    setPlaying(false);
    playOnce(death);
    deathBurst->object().setPosition(ballController->object().position());
    deathBurst->play();
    ballController->object().setOn(false);
    failed();
}

// ---- What is seen

void BallRescueGamePlay::GetPa(Vec3 at, int id) {
    leaveMark(at, id);
    if (player1) leaveMark(at + Vec3(friendAside, 0, 0), friendId);
}

void BallRescueGamePlay::leaveMark(Vec3 at, int id) {
    // Hangs on the turning part, so the mark goes around with the ice. Its position is set
    // afterwards, slightly raised above the landing point.
    Ref<Object> made = copy(mark, m_RotateTransform);
    made->setPosition(at + Vec3(0, markHeight, 0));
    made->rotate({0, 0, float(randomInt(0, 360))});
    made->get<Sprite>()->color = looksOf(id).paint;
    PintaiLizi.push_back(made);
    // New marks go to the back, so the front one is the oldest and leaves when there are more than
    // 20.
    if (PintaiLizi.size() <= mostMarks) return;
    destroy(PintaiLizi.front());
    PintaiLizi.erase(PintaiLizi.begin());
}

void BallRescueGamePlay::spread(Color color, float size) {
    // A ring that comes too early is dropped, not put off.
    if (sinceRing < ringPause) return;
    sinceRing = 0;
    Ref<Object> made = copy(ring);
    Sprite& sprite = *made->get<Sprite>();
    sprite.color = color;
    change(sprite, sprite.color, color.withAlpha(0), ringTime);
    scaleTo(*made, made->localScale() * 1.8f * size, ringTime).ease(Ease::OutQuad).thenDestroy();
}

}  // namespace runners::ball_rescue

#include "games/jump/fast_jump/fast_jump.h"

#include "games/kit/game_shell.h"

namespace jump::fast_jump {

namespace {
constexpr Vec2 firstPlace{-1.5f, -1.5f}, secondPlace{1, -0.5f}, playerPlace{-1.5f, -0.29f};
constexpr float heightStep = 1.25f;            // up or down from one to the next, at most
constexpr float edge = 0.85f, middle = 0.05f;  // from the middle of what it lands on
constexpr float deepest = -10, waterLine = -5.3f;
constexpr float takeOff = 0.1f;  // seconds in which it may still touch what it leaps from
constexpr int dropCount = 10;
}  // namespace

void FastJumpCameraFollowTarget::lateFrame() {
    if (!uIManager->running()) return;
    const float left = TargetXFollow->position().x + xOffset - object().position().x;
    if (left > 0) object().move({left * std::clamp(speed * frameTime(), 0.0f, 1.0f), 0, 0});
}

Vec2 FastJumpUIManager::jumpForce(float pressTime) const {
    const float part = std::min(pressTime, maxPressTime) / maxPressTime;
    return {mix(MinXJumpForce, MaxXJumpForce, part), multiplier * mix(minJumpForce, maxJumpForce, part)};
}

// ---- The row

void FastJumpUIManager::started() {
    player->touched.add(*this, [this](FastJumpObstacle& obstacle) { land(obstacle); });
}

void FastJumpUIManager::begin(int) {
    playOnce(buttonClick);
    points = 0;
    showScore(0);
    createScene();
    inAir = isPressing = false;
    untouched = true;
}

void FastJumpUIManager::createScene() {
    for (const auto& one : obstacles) destroy(one->object());
    obstacles.clear();
    obstacleIndex = 0;
    cam->object().setPosition(Vec2(0));
    addObstacle(firstPlace);
    addObstacle(secondPlace);
    addObstacles(100);
    player->stand(pick(playerSpritesLst), playerPlace);
    player->object().setOn(true);
    standsOn = obstacles.front();
}

void FastJumpUIManager::addObstacle(Vec2 place) {
    const Ref<FastJumpObstacle> one = copy(obstacleTemplate, row);
    one->object().setPosition(place);
    one->index = obstacleIndex++;
    one->look->picture = pick(obstacleSprites);
    obstacles.push_back(one);
}

// As far as two screens ahead.
void FastJumpUIManager::addObstacles(int most) {
    for (int i = 0; i < most; i++) {
        const Vec3 last = obstacles.back()->object().position();
        if (last.x >= cam->object().position().x + 2 * cam->halfSize().x) return;
        const float y = last.y + randomFloat(-heightStep, heightStep);
        addObstacle(
            {last.x + xDistanceBetweenObstacles, std::clamp(y, minYObstaclePosition, maxYObstaclePosition)});
    }
}

void FastJumpUIManager::tidy() {
    std::erase_if(obstacles, [&](const auto& one) {
        const Vec3 place = one->object().position();
        const bool gone = !cam->sees(boundsOf(one->object())) &&
                          (place.x < cam->object().position().x || place.y < deepest);
        if (gone) destroy(one->object());
        return gone;
    });
}

// ---- In play

void FastJumpUIManager::frame() {
    if (!running()) {
        if (shell().settings->on())  // what they stopped sinks no further
            for (const auto& one : obstacles)
                if (one->hit) one->get<Body>()->type = BodyType::fixed;
        return;
    }
    if (!cam->sees(player->look->bounds())) {
        splash({player->object().position().x, waterLine});
        player->object().setOn(false);
        return lose();
    }
    tidy();
    const Press press = finger.read();
    if (press.down) charge();
    if (!isPressing) return;
    if (press.up) return release();
    isPressing = press.held;
    const float part = float(sceneTime() - pressStartTime) / maxPressTime;
    player->charge(isPressing ? std::min(part, 1.0f) : 0);
}

void FastJumpUIManager::charge() {
    if (std::exchange(untouched, false)) playOnce(buttonClick);
    if (inAir) return;
    isPressing = true;
    pressStartTime = sceneTime();
}

void FastJumpUIManager::release() {
    isPressing = false;
    player->leap(jumpForce(float(sceneTime() - pressStartTime)));
    playOnce(jump);
    inAir = true;
    leaptAt = sceneTime();
    addObstacles(1);
}

void FastJumpUIManager::land(FastJumpObstacle& obstacle) {
    obstacle.hit = true;
    if (!inAir || !running()) return;
    if (standsOn == &obstacle && sceneTime() - leaptAt < takeOff) return;
    standsOn = &obstacle;
    if (obstacle.index == 0) {  // a short hop leads back to the start
        player->stand(player->look->picture, playerPlace);
        inAir = false;
        return;
    }
    playOnce(hit);
    const float off = player->object().position().x - obstacle.object().position().x;
    player->land();
    if (std::abs(off) > edge) {
        player->tumble(off > 0);
        return lose();
    }
    const bool inTheMiddle = std::abs(off) < middle;
    if (inTheMiddle) {
        player->object().move({-off, 0, 0});
        playOnce(perfect);
        perfectAnimator->setOn(false);
        perfectAnimator->setPosition(player->object().position());
        perfectAnimator->setOn(true);
    }
    showScore(points += inTheMiddle ? 2 : 1);
    splash(flat(obstacle.object().position()));
    inAir = false;
    obstacle.sink();
}

void FastJumpUIManager::splash(Vec2 place) {
    drops->object().setPosition(place);
    drops->emit(dropCount);
}

void FastJumpUIManager::lose() {
    if (!running()) return;
    playOnce(gameOver);
    end(points);
}

}  // namespace jump::fast_jump

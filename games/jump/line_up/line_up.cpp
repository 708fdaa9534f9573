#include "games/jump/line_up/line_up.h"

#include "engine/device/input.h"
#include "games/jump/line_up/row.h"
#include "games/kit/glasses.h"
#include "games/kit/pops.h"

namespace jump::line_up {

namespace {
constexpr float lookAfter = 0.5f, lookTime = 1, photoTime = 1.5f;  // seconds
constexpr float highest = 10;                                      // or lowest: nobody has stopped it
constexpr float rollFrom = 10, rollTime = 0.5f;
constexpr float photoWidth = 10;  // of the row on it, in units
constexpr float photoFrom = 0.6f, photoGrowth = 0.35f;
constexpr float missShake = 0.12f, shakeTime = 0.4f;
constexpr int sparkCount = 12;
constexpr int overPhoto = 20;  // in the order of drawing
}  // namespace

void LineUpGameManager::begin(int) {
    playOnce(button);
    points = 0;
    showScore(0);
    ButtonSetting->setOn(false);
    round.add(play());
}

// Each row is shown from end to end first.
Routine LineUpGameManager::play() {
    createRow();
    co_await seconds(lookAfter);
    cameraGoal = bridgeEnd->object().position().x;
    co_await seconds(lookTime);
    cameraGoal = 0;
    co_await seconds(lookTime);
    spawnObstacle();
}

// ---- A row

void LineUpGameManager::createRow() {
    clearRow();
    changeScreen();
    bridgeLength = randomInt(minBridgeLength, maxBridgeLength + 1);
    sprites = shuffled(ObstacleSprites2.empty() || randomInt(0, 2) == 0 ? ObstacleSprites : ObstacleSprites2);
    made = 0;
    size = obstacleTemplate->get<Sprite>()->area().size();
    const Vec2 first{size.x / 2 - view->halfSize().x, firstObstacleY};
    row = {makeObstacle(first)};
    bridgeEnd = makeObstacle(first + Vec2(size.x * float(bridgeLength), -heightDistanceLastFirst));
}

void LineUpGameManager::clearRow() {
    for (const auto& one : row) destroy(one->object());
    for (const auto& one : {bridgeEnd, sliding})
        if (one) destroy(one->object());
    for (const auto& one : photoRow->children()) destroy(*one);
    row.clear();
    sliding = {};
    SuccessImage->setOn(false);
    cameraGoal = 0;
    view->object().setPosition(Vec2(0));
}

// The next one is rolled down over it.
void LineUpGameManager::changeScreen() {
    formerScreen->picture = screen->picture;
    screen->picture = screens[size_t(rows++) % screens.size()];
    if (!formerScreen->picture || formerScreen->picture == screen->picture) return;
    playOnce(roll);
    round.add(moveTo(screen->object(), Axis::y, 0, rollTime).from(rollFrom).ease(Ease::OutQuad));
}

Ref<LineUpObstacle> LineUpGameManager::makeObstacle(Vec2 place) {
    Ref<LineUpObstacle> one = copy(obstacleTemplate, deep(place));
    one->look->picture = sprites[made++ % sprites.size()];
    giveToEye(one->object(), randomEyeColor());
    return one;
}

void LineUpGameManager::spawnObstacle() {
    const Vec3 before = row.back()->object().position();
    const float edge = view->halfSize().y - size.y / 2;
    sliding = makeObstacle({before.x + size.x, randomInt(0, 2) == 0 ? -edge : edge});
    sliding->StartMoving(randomFloat(minObstacleSpeed, float(maxObstacleSpeed)));
    ButtonSetting->setOn(true);
}

// ---- In play

void LineUpGameManager::frame() {
    if (!running()) return;
    follow();
    if (!sliding) return;
    if (std::abs(sliding->object().position().y) > highest) return lose();
    if (input.pointer.down) stop();
}

void LineUpGameManager::follow() {
    if (sliding) cameraGoal = std::max(sliding->object().position().x, 0.0f);
    Object& camera = view->object();
    const float x = camera.position().x;
    camera.setPosition(Vec2(x + (cameraGoal - x) * std::clamp(followSpeed * frameTime(), 0.0f, 1.0f), 0));
}

void LineUpGameManager::stop() {
    Object& one = sliding->object();
    sliding->StopMoving();
    const float before = row.back()->object().position().y;
    const Fit fit = fitOf(one.position().y, before, size.y);
    if (fit == Fit::miss) return miss();

    if (fit == Fit::perfect) one.setPosition(Vec2(one.position().x, before));
    playOnce(fit == Fit::perfect ? perfect : sameColor);
    if (fit == Fit::perfect) sliding->sparks->emit(sparkCount);
    points += pointsFor(fit);
    showScore(points);
    row.push_back(std::exchange(sliding, {}));
    if (int(row.size()) < bridgeLength) return spawnObstacle();

    if (one.position().y < bridgeEnd->object().position().y) return miss();
    round.add(takePhoto());
}

// Of this very row.
Routine LineUpGameManager::takePhoto() {
    ButtonSetting->setOn(false);
    playOnce(perfect);
    playOnce(shutter);
    cameraGoal = 0;
    const Vec3 first = row.front()->object().position(), last = bridgeEnd->object().position();
    auto print = [&](const Ref<LineUpObstacle>& one) {
        const Ref<Object> small = copy(Ref<Object>(one->object()), photoRow);
        small->setLocalPosition(one->object().position() - (first + last) * 0.5f);
        small->find("Pole")->setOn(false);
        for (const auto& part : small->getAllBelow<Sprite>(true)) part->order += overPhoto;
    };
    photoRow->setLocalScale(photoWidth / (size.x * float(bridgeLength + 1)));
    for (const auto& one : row) print(one);
    print(bridgeEnd);
    SuccessImage->setOn(true);
    growIn(*SuccessImage, photoFrom, photoGrowth);
    co_await seconds(photoTime);
    co_await play();
}

void LineUpGameManager::miss() {
    playOnce(wrongColor);
    shake((sliding ? sliding : row.back())->object(), shakeTime, {missShake, 0, 0});
    lose();
}

void LineUpGameManager::lose() {
    playOnce(gameover);
    end(points);
}

}  // namespace jump::line_up

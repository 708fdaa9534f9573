#include "games/reaction/food_catch/food_catch.h"

#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"
#include "games/kit/pops.h"

namespace reaction::food_catch {

namespace {
constexpr float appears = 5.5f, sinks = -4.5f, reach = 4.8f;  // of what falls
constexpr float fallSpeed = 2.5f;                             // units a second
constexpr float walkSpeed = 6, nearEnough = 0.1f;
constexpr float quickening = 0.1f, shortest = 0.4f;  // seconds between two things
constexpr int quickerEach = 5;                       // points
constexpr Vec2 beak{1.7f, 0.35f};                    // half of what it catches food in
constexpr float throat = 1.25f;                      // what pricks may still touch the beak's edge
}  // namespace

void FoodGameManager::begin(int) {
    giveToEye(*pelican, randomEyeColor());
    setLostFood(lives);
    showScore(0);
}

void FoodGameManager::frame() {
    if (!running()) {
        untilNext = 0;  // after the settings one comes at once
        return;
    }
    if ((untilNext -= frameTime()) <= 0) CreateObjects();
    steer();
    for (Thing& one : things)
        one.object->setPosition(one.object->position() - Vec3(0, fallSpeed * frameTime(), 0));
    for (size_t i = 0; i < things.size() && running();) {
        if (isDone(things[i])) things.erase(things.begin() + std::ptrdiff_t(i));
        else i++;
    }
}

void FoodGameManager::CreateObjects() {
    const Kind& kind = pick(objects);
    Ref<Object> one = copy(*thing);
    one->setPosition({randomFloat(-reach, reach), appears, 0});
    Sprite& sprite = *one->get<Sprite>();
    sprite.picture = kind.picture;
    sprite.size = Vec2(kind.size);
    sprite.color = randomEyeColor();
    things.push_back({one, kind.points});
    if (points % quickerEach == 0) speed = std::max(speed - quickening, shortest);
    untilNext = speed;
}

// Towards a finger that rests on the water.
void FoodGameManager::steer() {
    if (!input.pointer.held || !isFree(input.pointer.position)) return;
    const Vec2 at = flat(pelican->position());
    const float goal = pointerInWorld().x;
    if (std::abs(goal - at.x) > nearEnough)
        pelican->setPosition(Vec2(stepTowards(at.x, goal, walkSpeed * frameTime()), at.y));
}

bool FoodGameManager::isFree(Vec2 screenPoint) const {
    auto isOn = [&](const Object& one) { return areaOnScreen(one).contains(screenPoint); };
    return !isOn(*pelican) &&
           std::ranges::none_of(things, [&](const Thing& one) { return isOn(*one.object); });
}

bool FoodGameManager::isDone(const Thing& one) {
    const Vec2 place = one.object->position(), away = glm::abs(place - Vec2(pouch->position()));
    if (away.x < (one.points > 0 ? beak.x : throat) && away.y < beak.y) {
        eat(one);
        return true;
    }
    if (place.y > sinks) return false;
    giveToEye(*effectAt(splash, place), one.object->get<Sprite>()->color);
    destroy(one.object);
    playOnce(missed, one.points > 0 ? 1 : 0.4f);
    if (one.points > 0) setLostFood(lives - 1);
    return true;
}

void FoodGameManager::eat(const Thing& one) {
    moveTo(*one.object, Vec2(pouch->position()) - Vec2(0, 0.5f), 0.15f);
    scaleTo(*one.object, 0.2f, 0.2f).thenDestroy();
    if (one.points == 0) {
        playOnce(prick);
        shake(*pelican, 0.5f, {0.25f, 0, 0});
        return end(points);
    }
    points += one.points;
    showScore(points);
    playOnce(one.points > 1 ? feast : pick(catches));
    punchScale(*pelican, {0.12f, -0.1f, 0}, 0.35f, 4);
}

void FoodGameManager::setLostFood(int left) {
    lives = left;
    LostFoodText->text = toText(lives);
    if (lives < 1) end(points);
}

}  // namespace reaction::food_catch

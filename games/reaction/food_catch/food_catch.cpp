#include "games/reaction/food_catch/food_catch.h"

#include "engine/ui/pointer_events.h"
#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/pops.h"

namespace reaction::food_catch {

namespace {
constexpr float appears = 5.5f, sinks = -4.5f, reach = 4.8f;  // of what falls
constexpr float fallSpeed = 2.5f;                             // units a second
constexpr float walkSpeed = 6, nearEnough = 0.1f;
constexpr float quickening = 0.1f, shortest = 0.4f;  // seconds between two things
constexpr int quickerEach = 5;                       // points
constexpr Vec2 beak{1.25f, 0.35f};                   // half of what it catches in
constexpr int wonFrom = 10;                          // points; a new best is a win, too

constexpr int harmless = 5;  // things that come first, or it could be over before it has begun
constexpr int catchesToLearn = 4;
constexpr float handAfter = 0.4f, handAgainAfter = 3;  // idle seconds, before and after them
constexpr float dangerous = 2.2f;                      // so far aside it misses the beak for sure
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
    if (running()) showTheWay();
}

void FoodGameManager::CreateObjects() {
    Kind kind = pick(objects);
    while (kind.points == 0 && come < harmless && std::ranges::any_of(objects, &Kind::points))
        kind = pick(objects);
    come++;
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

// To the finger, and on to where it was: some children tap in place of dragging.
void FoodGameManager::steer() {
    if (input.pointer.held && !overButton(input.pointer.position)) goal = pointerInWorld().x;
    idle = goal ? 0 : idle + frameTime();
    if (!goal) return;
    const Vec2 at = flat(pelican->position());
    if (std::abs(*goal - at.x) <= nearEnough) return goal.reset();
    pelican->setPosition(Vec2(stepTowards(at.x, *goal, walkSpeed * frameTime()), at.y));
}

bool FoodGameManager::isDone(const Thing& one) {
    const Vec2 place = one.object->position(), away = glm::abs(place - Vec2(pouch->position()));
    if (away.x < beak.x && away.y < beak.y) {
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
        return finish();
    }
    caught++;
    points += one.points;
    showScore(points);
    playOnce(one.points > 1 ? feast : pick(catches));
    punchScale(*pelican, {0.12f, -0.1f, 0}, 0.35f, 4);
}

void FoodGameManager::setLostFood(int left) {
    lives = left;
    LostFoodText->text = toText(lives);
    if (lives < 1) finish();
}

void FoodGameManager::finish() { end(points, points >= wonFrom || points > shell().best()); }

// Below the lowest food in reach, unless something that pricks comes down there before.
void FoodGameManager::showTheWay() {
    const float beakAt = pouch->position().y;
    const Thing *food = nullptr, *harm = nullptr;
    for (const Thing& one : things) {
        if (one.object->position().y < beakAt) continue;
        const Thing*& lowest = one.points > 0 ? food : harm;
        if (!lowest || one.object->position().y < lowest->object->position().y) lowest = &one;
    }
    const float here = pouch->position().x;
    const auto x = [](const Thing* one) { return one->object->position().x; };
    std::optional<float> goal;
    if (food) goal = x(food);
    if (harm && (!food || harm->object->position().y < food->object->position().y)) {
        if (std::abs(x(harm) - here) < dangerous)
            goal = x(harm) + (here < x(harm) ? -1 : 1) * (dangerous + 0.4f);
        else if (goal && (x(harm) - here) * (x(harm) - *goal) < 0) goal.reset();  // not through below it
        else if (goal && std::abs(x(harm) - *goal) < dangerous) goal.reset();
    }
    const bool helps = goal && std::abs(*goal - here) > beak.x * 0.7f &&
                       idle > (caught < catchesToLearn ? handAfter : handAgainAfter);
    if (!helps) return hand->hide();
    landing->setPosition({*goal, grip->position().y, 0});
    if (!hand->object().on()) hand->slide(*grip, *landing);
}

}  // namespace reaction::food_catch

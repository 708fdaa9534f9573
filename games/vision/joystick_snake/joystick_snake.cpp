#include "games/vision/joystick_snake/joystick_snake.h"

#include "games/kit/glasses.h"

namespace vision::joystick_snake {

namespace {
constexpr int shownFruits = 3;
constexpr float firstTrap = 1, trapPeriod = 10;  // seconds

Sprite& placeOne(Pool& pool) {
    Ref<Object> thing = pool.take(deep(openSpot()));
    Sprite& look = *thing->getBelow<Sprite>();
    look.color = randomEyeColor();
    popUp(look.object());
    return look;
}
}  // namespace

void HuIManager::GameStart() {
    Foods = Pool(Food, FoodPool);
    Traps = Pool(Trap, TrapPool);
    Player->setOff();
    round.add(every(firstTrap, trapPeriod, [this] { placeTrap(); }));
    for (int i = 0; i < FoodsCount; i++) placeFood();
}

// To the nearest fruit, until the snake has eaten a few.
void HuIManager::playFrame() {
    if (!isBeginning()) return hint->hide();
    const Vec2 head = flat(Player->object().position());
    Vec2 way(1000);
    for (const Ref<Object>& food : Foods.inUse())
        if (const Vec2 there = flat(food->position()) - head; glm::length(there) < glm::length(way))
            way = there;
    const bool across = std::abs(way.x) > std::abs(way.y);
    const Vec2 push = across ? Vec2(glm::sign(way.x), 0) : Vec2(0, glm::sign(way.y));
    if (push == shownWay && hint->object().on()) return;
    shownWay = push;
    showPush(*hint, *Player->VirtualJoystick, push);
}

bool HuIManager::isBeginning() const { return Score() < shownFruits; }

void HuIManager::placeFood() { placeOne(Foods).picture = pick(Sprites); }

void HuIManager::placeTrap() {
    if (Traps.size() >= TrapMaxNum) pick(Traps.all())->setOn(false);
    placeOne(Traps);
}

void HuIManager::eaten(Object& food) {
    burst->showAt(*food.getBelow<Sprite>(), 1);
    food.setOn(false);
    placeFood();
    setScore(Score() + 1);
}

}  // namespace vision::joystick_snake

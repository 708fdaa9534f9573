#include "games/vision/joystick_snake/joystick_snake.h"

#include "games/kit/glasses.h"

namespace vision::joystick_snake {

namespace {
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

#include "games/kit/random_place.h"
#include "games/math/brain_trainer/brain_trainer.h"

namespace math::brain_trainer {
namespace {
constexpr int placesTried = 100;
constexpr float signScale = 1.7f;  // at the size of the digits a minus is a mere speck

Vec2 anyDirection() {
    const Vec2 direction{randomInt(-1, 2), randomInt(-1, 2)};
    return direction == Vec2(0) ? Vec2(-1, 1) : direction;
}
}  // namespace

// Two numbers and their operator drift over the board and bounce off its edges.
class MAMovingNumbersInterfacePlaceholder : public InterfacePlaceholder {
public:
    Ref<Object> txt;   // what they are copies of
    float speed = 60;  // units a second, along each axis

    MAMovingNumbersInterfacePlaceholder() : InterfacePlaceholder("Moving numbers") {}

    void StartWork(const Level& level) override {
        DeleteTxtObjects();
        const MAMovingNumbersTaskCreator task(level);
        add(toText(task.firstOperand), eyeColor(0));
        add(task.currentOperator, randomEyeColor()).setLocalScale(signScale);
        add(toText(task.secondOperand), eyeColor(1));
        offer(task);
    }

    void clearScreen() override { DeleteTxtObjects(); }

    void frame() override {
        if (!gameManager().held()) MoveTxtObj();
    }
    FIELDS(txt, speed)

private:
    struct Item {
        Ref<Object> object;
        Vec2 velocity;
        Vec2 place() const { return object->rectangle()->anchoredPosition(); }
    };

    Vec2 itemSize() const { return txt->rectangle()->size(); }
    Vec2 reach() const { return (screen().rectangle()->size() - itemSize()) * 0.5f; }  // from the middle

    Object& add(std::string value, Color tint) {
        const Vec2 place = CreateRandomPosition();
        Ref<Object> object = copy(txt, screen());
        object->rectangle()->setAnchoredPosition(place);
        object->get<Text>()->text = std::move(value);
        object->get<Text>()->color = tint;
        txtObjects.push_back({object, anyDirection() * speed});
        return *object;
    }

    Vec2 CreateRandomPosition() const {
        const Vec2 far = reach();
        for (int tries = 0;; tries++) {
            const Vec2 place = randomWithin(far);
            if (tries == placesTried || !CheckCoordinates(place)) return place;
        }
    }

    // Whether one would overlap another there.
    bool CheckCoordinates(Vec2 place) const {
        return std::ranges::any_of(txtObjects, [&](const Item& other) {
            const Vec2 apart = glm::abs(other.place() - place);
            return apart.x < itemSize().x && apart.y < itemSize().y;
        });
    }

    // Turned inwards and not just round, so that nothing sticks to an edge that has come nearer.
    void MoveTxtObj() {
        const Vec2 far = reach();
        for (Item& item : txtObjects) {
            const Vec2 place = item.place();
            for (int axis = 0; axis < 2; axis++)
                if (std::abs(place[axis]) >= far[axis])
                    item.velocity[axis] = std::copysign(item.velocity[axis], -place[axis]);
            item.object->rectangle()->setAnchoredPosition(place + item.velocity * frameTime());
        }
    }

    void DeleteTxtObjects() {
        for (Item& item : std::exchange(txtObjects, {})) destroy(item.object);
    }

    std::vector<Item> txtObjects;
};

}  // namespace math::brain_trainer

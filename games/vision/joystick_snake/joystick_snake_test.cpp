#include "games/vision/joystick_snake/joystick_snake.h"

#include "engine/device/window.h"
#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/test_thumb.h"

namespace vision::joystick_snake {
namespace {

class JoystickSnakeTest : public GameTest {
protected:
    JoystickSnakeTest() {
        resizeWindow(1920, 1080);
        open("JoystickSnake");
        tapButton("开始");
    }
    Ref<HuIManager> game() { return findOne<HuIManager>(); }
    Object& head() { return game()->Player->object(); }
    Vec2 wayTo(const Object& thing) { return flat(thing.position() - head().position()); }
    bool safe(Vec2 way) {
        for (auto& thing : collidersInCircle(flat(head().position()) + way * 0.4f, 0.45f))
            if (thing->object().isBelow(*game()->TrapPool) || thing->object().parent()->name == "Wall")
                return false;
        return glm::dot(way, flat(head().up())) > -0.99f;
    }
    void clearField() {
        game()->FoodPool->setOn(false);
        game()->TrapPool->setOn(false);
    }

    Thumb thumb;
};

TEST_F(JoystickSnakeTest, EatsForTwoMinutesAndGrowsWithoutGaps) {
    for (int turn = 0; game()->running(); turn++) {
        auto foods = game()->FoodPool->getAllBelow<Collider>();
        ASSERT_EQ(foods.size(), 5u);
        auto nearest =
            std::ranges::min(foods, {}, [&](auto& food) { return glm::length(wayTo(food->object())); });
        Vec2 way = normalized(wayTo(nearest->object()));
        for (int i = 0; i < 12 && !safe(way); i++) way = turned(way, 30);
        thumb.push(way);
        runSeconds(0.2);
        if (turn == 200) EXPECT_TRUE(eyesApart({"Head"}));

        const auto& body = game()->Player->InsectBody;
        ASSERT_EQ(int(body.size()), game()->Score() + 1);
        for (size_t i = 1; i < body.size(); i++)
            ASSERT_LT(glm::length(flat(body[i]->position() - body[i - 1]->position())), 0.41f);
    }
    EXPECT_EQ(shell()->time->text, "0");
    EXPECT_EQ(game()->TrapPool->getAllBelow<Collider>().size(), 4u);
    EXPECT_GT(LocalPrefs::GetInt("JoystickSnakeHistory"), 15);
}

TEST_F(JoystickSnakeTest, WallAndTrapEndTheGameButItsOwnBodyDoesNot) {
    clearField();
    for (int i = 0; i < 6; i++) game()->Player->AddBody();
    runSeconds(3);
    for (Vec2 pull : {Vec2(0, 0.2f), Vec2(-1, 0)}) {
        thumb.push(pull);
        runSeconds(0.25);
        EXPECT_NEAR(head().up().x, 1, 1e-3);
    }
    thumb.push(turned({1, 0}, 170));
    runSeconds(3);
    EXPECT_NEAR(head().angles().z, 80, 0.5);
    EXPECT_TRUE(game()->running());
    runSeconds(15);
    EXPECT_TRUE(shell()->overPage->shown());
    thumb.lift();

    tapButton("再玩一次");
    runSeconds(1.2);
    ASSERT_TRUE(game()->running());
    game()->TrapPool->child(0).setPosition(head().position() + head().up());
    runSeconds(0.5);
    EXPECT_FALSE(game()->running());
}

TEST_F(JoystickSnakeTest, TheButtonDoublesItsPaceForThreeSecondsAndSettingsStopIt) {
    clearField();
    auto stepsIn = [&](double seconds) {
        head().setPosition(Vec2(-5, 0));
        runSeconds(seconds);
        return rounded((head().position().x + 5) / 0.4f);
    };
    EXPECT_EQ(stepsIn(2), 5);
    tapButton("Faster");
    EXPECT_EQ(stepsIn(2), 10);
    runSeconds(1.1);
    EXPECT_EQ(stepsIn(2), 5);
    tapButton("BtnSetting");
    const Bounds2D thumb = areaOnScreen(findOne<Joystick>()->object());
    for (int i = 0; i < 40; i++) {
        EXPECT_EQ(stepsIn(10), 0);
        for (auto& trap : game()->TrapPool->children()) EXPECT_FALSE(thumb.contains(placeOnScreen(*trap)));
    }
    EXPECT_EQ(game()->TrapPool->childCount(), 4);
}

}  // namespace
}  // namespace vision::joystick_snake

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/vision/cake_baking/mixing.h"
#include "games/vision/cake_baking/oven.h"
#include "games/vision/cake_baking/picking.h"

namespace vision::cake_baking {
namespace {

class CakeBakingTest : public GameTest {
protected:
    CakeBakingTest() {
        LocalPrefs::SetInt("SliderValue", 0);  // nothing is faint when the eyes are checked
        open("CakeBaking");
        tapButton("开始");
    }
    Ref<BackCakeManager> game() { return findOne<BackCakeManager>(); }
    Ref<Oven> oven() { return findOne<Oven>(); }
    // As the child tells them: by the list.
    std::vector<Ref<BackCakeFood>> food(bool listed) {
        const auto list = findOne<Picking>()->list->getAllBelow<Image>();
        auto all = findAll<BackCakeFood>();
        std::erase_if(all, [&](auto& one) {
            const Picture picture = one->object().template get<Image>()->picture;
            return listed !=
                   std::ranges::any_of(list, [&](auto& entry) { return entry->picture == picture; });
        });
        return all;
    }
    void checkEyes(const std::vector<std::string>& forBoth) {
        if (!shell()->beganAtOnce()) EXPECT_TRUE(eyesApart(forBoth));  // with the first cake: drawing is slow
    }
    void pick() {
        for (auto& one : food(true)) {
            EXPECT_FALSE(findControl("BtnNext"));
            tapOn(one->object());
        }
        tapOn(food(false)[0]->object());
        checkEyes({});
        tapButton("BtnNext");
    }
    void mix() {
        Ref<Mixing> mixing = findOne<Mixing>();
        int presses = 0;
        checkEyes({"Reminder"});
        for (auto* tool : {"Egg", "Egg", "Egg", "Egg", "Egg", "Eggbeater", "Milk"}) {
            EXPECT_FALSE(findControl("BtnNext"));
            tapButton(tool);
            mixing->ButtonMakeChick();  // an impatient child
            runSeconds(1.8);
            EXPECT_NE(mixing->EggbeaterImage->picture, mixing->EggbeaterSp[presses]);
            runSeconds(0.3);
            EXPECT_EQ(mixing->EggbeaterImage->picture, mixing->EggbeaterSp[presses++]);
        }
        mixing->ButtonMakeChick();
        tapButton("BtnNext");
    }
    void carry() {
        Ref<BackCakeMoveCake> cake = findOne<BackCakeMoveCake>();
        const Vec2 home = placeOnScreen(cake->object()), window = placeOnScreen(*cake->targetPosition);
        dragOver(cake->object(), {home + Vec2(200, 200)});
        runSeconds(0.3);
        EXPECT_LT(glm::distance(placeOnScreen(cake->object()), home), 1);
        dragOver(cake->object(), {window - Vec2(100, 0), home});
        runSeconds(0.3);
        EXPECT_LT(glm::distance(placeOnScreen(cake->object()), window), 1);
        tapButton("BtnNext");
    }
    void type(int number) {
        for (char digit : std::to_string(number)) tapButton(std::string("Key") + digit);
    }
};

TEST_F(CakeBakingTest, OnlyTheRecipesHeatAndTimeBakeTheCake) {
    for (auto [hotter, shorter] : {std::pair{0, 0}, {1, 0}, {0, 5}}) {
        pick();
        mix();
        carry();
        type(1755);
        EXPECT_EQ(oven()->Value->text, "175°C");
        tapButton("BtnDelete");
        EXPECT_EQ(oven()->Value->text, "17°C");
        tapButton("BtnDelete");
        type(std::stoi(oven()->Temperature->text) + hotter - 100);
        tapButton("Minute45");
        runSeconds(0.3);
        EXPECT_NEAR(oven()->TimePointer->object().localAngles().z, 90, 0.1);
        tapButton("Minute" + std::to_string(std::stoi(oven()->Time->text) - shorter));
        checkEyes({"Display", "Dial"});
        tapButton("BtnOK");
        runSeconds(1.8);
        EXPECT_TRUE(shell()->running());
        runSeconds(0.3);
        EXPECT_EQ(game()->ImageGameOver_T->shown(), hotter + shorter == 0);
        EXPECT_NE(game()->ImageGameOver_F->shown(), game()->ImageGameOver_T->shown());
        tapButton("再玩一次");
        runSeconds(0.1);
    }
    EXPECT_EQ(LocalPrefs::GetInt("CakeBakingHistory", -1), -1);
}

TEST_F(CakeBakingTest, ThreeWrongPicksSpoilIt) {
    for (int wrong : {0, 0, 1}) tapOn(food(false)[wrong]->object());  // each counts once
    EXPECT_EQ(game()->Blood(), 1);
    tapOn(food(false)[2]->object());
    EXPECT_TRUE(game()->ImageGameOver_F->shown() && shell()->lostSign->shown());
}

}  // namespace
}  // namespace vision::cake_baking

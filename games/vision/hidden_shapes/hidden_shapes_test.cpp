/*
 * Checks the sets of shapes and plays the game with taps on the answer buttons. The fixture tells
 * right from wrong by comparing a button's text with the name of shapeHolder's object. Waits
 * follow the game's delays: the reveal is over 0.7 seconds after a right answer, and the next
 * question comes 1.5 seconds after either kind.
 */
#include "games/vision/hidden_shapes/hidden_shapes.h"

#include "engine/device/window.h"
#include "engine/ui/test_hand.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::hidden_shapes {
namespace {

class HiddenShapesTest : public GameTest {
protected:
    HiddenShapesTest() { resizeWindow(1920, 1080); }
    Ref<HSGGameController> game() { return findOne<HSGGameController>(); }

    std::vector<Ref<Button>> buttons(bool right) {
        std::vector<Ref<Button>> found;
        for (auto& one : game()->answersHolder->children())
            if ((one->find("Text")->get<Text>()->text == game()->shapeHolder->object().name) == right)
                found.push_back(one->get<Button>());
        return found;
    }
    void tap(const Button& button) { holdAt(fingerPlace(button), 0.01, 0.01); }
    void answer(bool right) {
        runSeconds(0.25);
        // The right name must be offered once, neither missing nor doubled.
        ASSERT_EQ(buttons(true).size(), 1);
        tap(*buttons(right)[0]);
    }
};

// The share of two shadows that only one of them covers.
float unlike(const Picture& a, const Picture& b) {
    // Both pictures are sampled on the same grid whatever their size, as if stretched to one
    // square.
    constexpr int steps = 48;
    auto covers = [](const Picture& picture, int x, int y) {
        return picture.pixel(x * picture.pixels().width / steps, y * picture.pixels().height / steps).a >
               0.5f;
    };
    int either = 0, one = 0;
    for (int y = 0; y < steps; y++)
        for (int x = 0; x < steps; x++) {
            either += covers(a, x, y) || covers(b, x, y);
            one += covers(a, x, y) != covers(b, x, y);
        }
    // 0 for equal shadows, 1 for two that never meet; 200 differing points out of 1000 covered
    // give 0.2.
    return float(one) / float(either);
}

TEST_F(HiddenShapesTest, EverySetHasShadowsThatCanBeToldApart) {
    open("HiddenShapes", 0);
    for (const HSGGameSkins& set : *game()->SkinLists) {
        // dealAnswers() takes this many words off the front of the set.
        ASSERT_GE(std::ssize(set.skinList), game()->answersHolder->childCount());
        std::vector<Picture> pictures;
        for (const std::string& name : set.skinList) {
            ASSERT_TRUE(pictureExists(shapeNamed(name).picture)) << name;
            EXPECT_TRUE(findSound(shapeNamed(name).voice)) << name;
            const Picture picture = findPicture(shapeNamed(name).picture);
            // Compares with the earlier pictures only, which still meets every pair once.
            for (size_t i = 0; i < pictures.size(); i++)
                EXPECT_GT(unlike(picture, pictures[i]), 0.15f) << name << " " << set.skinList[i];
            pictures.push_back(picture);
        }
    }
}

TEST_F(HiddenShapesTest, DifficultySetsSizeTimeAndFading) {
    struct Case {
        int host, stored;
        float size, seconds, alphaAfterHalfASecond;
    };
    // Where the host gives 3 the stored choice decides; with 0 and 1 the host's level is played.
    // The wait of 2.5 seconds ends half a second into a new fade: 1 - 0.5 / 2 is 0.75, and 1 - 0.5
    // / 1 is 0.5.
    for (const Case& one :
         {Case{0, 3, 1, 30, 1}, {1, 3, 0.7f, 20, 1}, {3, 2, 0.4f, 10, 0.75f}, {3, 3, 0.3f, 8, 0.5f}}) {
        LocalPrefs::SetInt("HiddenShapesDifficulty", one.stored);
        openAgain("HiddenShapes", one.host);
        EXPECT_NEAR(game()->shapeHolder->object().rectangle()->width(), 400 * one.size, 0.01f);
        EXPECT_NEAR(game()->timeLeft, one.seconds, 0.02f);
        runSeconds(2.5);
        EXPECT_NEAR(game()->shapeHolder->get<OpacityGroup>()->alpha, one.alphaAfterHalfASecond, 0.05f);
    }
}

TEST_F(HiddenShapesTest, RightAnswersPayMoreAndMoreUntilTimeIsUp) {
    // More than the 60 earned below, so it stays the best and is shown rounded up.
    LocalPrefs::SetFloat("HiddenShapesHistory", 70.2f);
    open("HiddenShapes", 0);
    for (int i = 0; i < 3; i++) {
        EXPECT_EQ(game()->shapeHolder->color, Color::black);
        answer(true);
        tap(*buttons(true)[0]);  // only once
        runSeconds(0.9);
        EXPECT_EQ(game()->shapeHolder->color, Color::white);
        runSeconds(0.65);
    }
    EXPECT_EQ(shell()->score->text, "60");
    // 30 and three bonuses of 2, less about 0.3 for each question, as the clock stands after a
    // right answer.
    EXPECT_NEAR(game()->timeLeft, 35.1f, 0.2f);

    answer(false);  // the shape is lost, and the clock runs on
    runSeconds(1.6);
    EXPECT_EQ(game()->objectIndex, 4);
    // This time the wait counted too, and no bonus came.
    EXPECT_NEAR(game()->timeLeft, 33.2f, 0.2f);

    runSeconds(game()->timeLeft + 0.3);
    EXPECT_EQ(shell()->time->text, "0");
    // The page follows the end of the time with a delay between 0.3 and 0.6 seconds.
    EXPECT_FALSE(shell()->overPage->on());
    runSeconds(0.3);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(GameStatic::GameTrainScore, "60");
    EXPECT_EQ(shell()->overBest->text, "历史最佳：71");
}

TEST_F(HiddenShapesTest, TheChosenSetIsAskedOnceThroughAtTheHardestLevel) {
    open("HiddenShapes", 3, true);
    game()->SkinsDropdown->set(1);
    shell()->levelChoice->set(3);
    runSeconds(0.5);
    shell()->play();
    EXPECT_EQ(LocalPrefs::GetInt("HiddenShapesSkins"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("HiddenShapesDifficulty"), 3);

    const std::vector<std::string> set = game()->SkinLists->at(1).skinList;
    std::vector<std::string> asked;
    for (const std::string& inThisPlace : set) {
        asked.push_back(game()->shapeHolder->object().name);
        // The shuffle may leave no word in its former place.
        EXPECT_NE(asked.back(), inThisPlace);
        answer(true);
        if (asked.size() == set.size()) shell()->openSettings();  // the last points still count
        // Just enough for the next question. The clock starts at 8 and gains 2 for about 0.3 used,
        // so it lasts to the end.
        runSeconds(1.55);
    }
    EXPECT_THAT(asked, testing::UnorderedElementsAreArray(set));
    runSeconds(0.6);
    EXPECT_TRUE(shell()->overPage->on());
    // The set's 16 words pay 10 * (1 + 2 + ... + 16), which is 10 * 136.
    EXPECT_EQ(GameStatic::GameTrainScore, "1360");
    EXPECT_EQ(LocalPrefs::GetFloat("HiddenShapesHistory"), 1360);
}

}  // namespace
}  // namespace vision::hidden_shapes

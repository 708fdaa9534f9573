#include "games/theme/bird_flight/bird_flight.h"

#include "games/kit/game_test.h"
#include "games/kit/played_with.h"
#include "games/kit/test_play.h"
#include "games/theme/framework/theme_canvas_ctr.h"

namespace theme::bird_flight {

class BirdFlightTest : public GameTest {
protected:
    Ref<Bird_GameManager> game() { return Bird_GameManager::Instance; }
    Vec3 bird() { return game()->Player->object().position(); }

    void tap() {
        if (withPad()) tapPad(PadButton::south);
        else holdAt({900, 300}, 0);
    }

    Ref<Bird_Pipe> nextPair() {
        Ref<Bird_Pipe> next;
        for (auto& pair : findAll<Bird_Pipe>()) {
            const float x = pair->object().position().x;
            if (x > bird().x - 1 && (!next || x < next->object().position().x)) next = pair;
        }
        return next;
    }
    float gap() {
        return nextPair()->pipe_up->localPosition().y - nextPair()->pipe_down->localPosition().y - 1.5f;
    }

    // As a child can: at most four taps a second, whenever the bird sinks below the middle of the next gap.
    void flyTo(float x) {
        tap();
        while (game()->flying() && bird().x < x) {
            if (bird().y < nextPair()->object().position().y - 0.3f) {
                tap();
                runSeconds(0.22);
            } else {
                runSeconds(0.05);
            }
        }
    }
    void crash() {
        for (int i = 0; i < 100 && game()->flying(); i++) runSeconds(0.05);
        ASSERT_EQ(game()->GameState, Bird_GameState::GAMESTATE_END);
    }
};

TEST_F(BirdFlightTest, EveryLevelCanBeFlownAndEndsAtAPipe) {
    constexpr int pairs = 40;  // each segment has been in front several times by then
    for (auto [level, width] : {std::pair(0, 0.56f), {1, 0.46f}, {2, 0.36f}, {3, 0.36f}}) {
        LocalPrefs::SetInt("FlyingBirdDifficulty", level);
        openAgain("FlyingBird", 3);
        EXPECT_NEAR(gap(), width, 1e-4);
        EXPECT_NEAR(nextPair()->boxCollider->size.y, width, 1e-4);
        flyTo(4 + 5 * pairs);
        ASSERT_TRUE(game()->flying()) << level;
        EXPECT_EQ(game()->score(), pairs * (level + 1));
        EXPECT_NEAR(game()->view->object().position().x, bird().x + 1.99f, 0.1);

        crash();
        const int score = game()->score();
        EXPECT_FALSE(shell()->overPage->on());
        runSeconds(game()->hitMusic.length() + game()->dieMusic.length() + 0.1);
        EXPECT_TRUE(shell()->overPage->on());
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score));
        EXPECT_EQ(shell()->overBest->text, "历史最佳：" + std::to_string(score));
        EXPECT_EQ(LocalPrefs::GetInt("FlyingBirdHistory"), score);
    }
}

TEST_F(BirdFlightTest, ChosenBirdFliesAmongMovingPipesAtTheFourthLevel) {
    open("FlyingBird", 3, true);
    game()->DropdownSkin->setSilently(2);
    tapButton("开始");
    tapButton("大师");
    EXPECT_EQ(LocalPrefs::GetInt("FlyingBirdSkins"), 2);
    EXPECT_EQ(game()->Player->rbSprite->picture, game()->SkinList[2].SkinList[0]);

    std::vector<float> heights;
    for (int i = 0; i < 210; i++) {
        runSeconds(0.1);
        heights.push_back(nextPair()->object().localPosition().y);
    }
    auto top = std::max_element(heights.begin(), heights.begin() + 101);
    EXPECT_NEAR(*top, -0.1f, 0.01);
    EXPECT_NEAR(*std::min_element(top, heights.end()), -0.4f, 0.01);
}

TEST_F(BirdFlightTest, SettingsHoldTheBirdAndCostOrGiveNothing) {
    open("FlyingBird", 0);
    tapButton("BtnSetting");
    tapButton("继续");
    runSeconds(1);
    EXPECT_EQ(bird(), Vec3(0)) << "before the first tap";

    flyTo(nextPair()->object().position().x - 0.9f);
    tap();
    while (bird().x < nextPair()->object().position().x - 0.1f) runSeconds(0.02);
    shell()->openSettings();
    runSeconds(0.1);
    const Vec3 held = bird();
    runSeconds(2);
    EXPECT_EQ(bird(), held);
    tapButton("继续");
    flyTo(10);
    EXPECT_TRUE(game()->flying());
    EXPECT_EQ(game()->score(), 1);
}

TEST_F(BirdFlightTest, HeadsetPlaysByGamepadAndBeginsAgainByItself) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("FlyingBirdVR", 1, true);
    flyTo(14);
    EXPECT_EQ(game()->score(), 4);
    crash();
    while (!shell()->overPage->on()) runSeconds(0.05);
    runSeconds(1.8);
    EXPECT_TRUE(shell()->overPage->on());
    runSeconds(0.4);
    EXPECT_EQ(game()->GameState, Bird_GameState::GAMESTATE_MENU);
}

TEST_F(BirdFlightTest, EveryThemeDressesIt) {
    ServedSkins served;
    for (int theme = 14; theme >= 0; theme--) {
        GameStatic::ThemeName = ThemeSkin(theme);
        open("ThemeFlyingBird", 2, true);
        runSeconds(0.5);
        shell()->play();
        ASSERT_TRUE(shell()->running()) << theme;
        EXPECT_TRUE(game()->Player->rbSprite->picture && findOne<Landscape>()->back->picture &&
                    nextPair()->pipe_up->get<Sprite>()->picture);
    }
    EXPECT_NEAR(gap(), 0.46f, 1e-4);
    flyTo(19);
    EXPECT_EQ(game()->score(), 3);
    crash();
    runSeconds(2);
    EXPECT_TRUE(findOne<ThemeCanvasCtr>()->OverType->child(2).shown());
    EXPECT_EQ(LocalPrefs::GetInt("ThemeFlyingBirdHistory"), game()->score());
    EXPECT_FALSE(LocalPrefs::HasKey("FlyingBirdHistory"));
}

}  // namespace theme::bird_flight

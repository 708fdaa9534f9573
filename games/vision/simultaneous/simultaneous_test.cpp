/*
 * Tests what the simultaneous-vision games share, on a small scene written here: the settings
 * panel, the blinking, the ways a game ends, and the search for a free spot. Values put into
 * LocalPrefs before play() reach the blinking through the settings, and watch() then counts what
 * is seen on the sprites.
 */
#include <set>

#include "engine/draw/sprite.h"
#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/vision/simultaneous/play_field.h"
#include "games/vision/simultaneous/simu_train_set.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision {

// Adds no rules of its own, so that whatever happens in the scene comes from the shared base.
class BareSimultaneousGame : public SimultaneousVisionUI {
public:
    void GameStart() override {}
    FIELDS_OF(SimultaneousVisionUI)
};

namespace {

class SimultaneousKitTest : public GameTest {
protected:
    void load() {
        openScene(R"(
  - Camera: {use: simultaneous/camera}
  - Walls: {use: simultaneous/walls}
  - Hero: {Sprite: {picture: icon/rabbit, color: FF0000}, BackCakeBlink: {side: player, changesEyes: true}}
  - Prey: {at: [3, 0], Sprite: {picture: icon/carrot, color: 0000FF}, BackCakeBlink: {side: other}}
  - Game:
      use: simultaneous/game
      inWorld: true
      blinkFactor: 0.5
      BareSimultaneousGame: {startTime: 10, startBlood: 2, lowestScore: 0}
)");
        runSeconds(0.1);
    }
    void play() {
        load();
        shell()->play();
        runSeconds(0.02);
    }
    Ref<SimultaneousVisionUI> game() { return findOne<SimultaneousVisionUI>(); }
    Ref<SimuTrainSet> training() { return findOne<SimuTrainSet>(true); }

    struct Seen {
        int changes = 0;  // between bright and faint
        bool red = false, blue = false;
    };
    // Looks at 240 single frames, which is four seconds, and counts each crossing of half opacity.
    // A sprite that blinks crosses it twice a beat.
    static Seen watch(const std::string& name) {
        Seen seen;
        const Color& color = findObject(name)->get<Sprite>()->color;
        bool bright = color.a > 0.5f;
        for (int frame = 0; frame < 240; frame++) {
            runFrame(1.0 / 60, false);
            seen.changes += std::exchange(bright, color.a > 0.5f) != (color.a > 0.5f);
            (color.r > 0 ? seen.red : seen.blue) = true;
        }
        return seen;
    }
};

TEST_F(SimultaneousKitTest, ThePanelStoresChoiceAndStep) {
    load();
    tapButton("BtnSetting");
    EXPECT_EQ(training()->ToggleGroup->checked()->object().name, "Random");
    EXPECT_EQ(training()->TextSlider->text, "5");
    tapButton("其他");
    EXPECT_EQ(LocalPrefs::GetInt("NowChoice"), 1);
    // A step is cut off, not rounded: 0.57 gives 5. Closing and reopening the panel makes it show
    // what was stored, not what the slider was left with.
    for (auto [value, step] : {std::pair{0.57f, 5}, {1, 10}, {0.7f, 7}, {0, 0}}) {
        training()->Slider->set(value);
        tapButton("继续");
        tapButton("BtnSetting");
        EXPECT_EQ(LocalPrefs::GetInt("SliderValue"), step);
        EXPECT_EQ(training()->TextSlider->text, toText(step));
    }
    tapButton("继续");
    // No such choice exists, so no toggle may be checked.
    LocalPrefs::SetInt("NowChoice", 9);
    tapButton("BtnSetting");
    EXPECT_FALSE(training()->ToggleGroup->checked());
}

TEST_F(SimultaneousKitTest, TheChosenSideBlinksAndNeverTooFast) {
    struct Case {
        int choice, step;
        bool hero, prey, bothEyes;
    };
    // The step of 500 must be held to 10, a step of 0 stops the blinking, and 7 is no choice, so
    // nothing blinks. Only the hero may change eyes, and not in the one-colour mode.
    for (Case c : {Case{0, 10, true, false, true},
                   {1, 10, false, true, false},
                   {2, 500, true, true, false},
                   {2, 0, false, false, false},
                   {7, 5, false, false, false}}) {
        SCOPED_TRACE(c.choice);
        LocalPrefs::SetInt("NowChoice", c.choice);
        LocalPrefs::SetInt("SliderValue", c.step);
        play();
        const Seen hero = watch("Hero"), prey = watch("Prey");
        EXPECT_EQ(hero.changes > 0, c.hero);
        EXPECT_EQ(prey.changes > 0, c.prey);
        // Step 10 at a factor of 0.5 is speed 5, or 1.25 beats a second. That makes about 10
        // changes in the four seconds, under the limit of 12.
        EXPECT_LT(std::max(hero.changes, prey.changes), 3 * 4);
        EXPECT_EQ(hero.red && hero.blue, c.bothEyes);
        if (!c.prey) EXPECT_EQ(findObject("Prey")->get<Sprite>()->color.a, 1);
        EXPECT_TRUE(eyesApart());
    }
    LocalPrefs::SetInt("NowChoice", 3);
    std::set<std::pair<bool, bool>> drawn;
    // With 30 draws, the chance that one of the three choices never comes is about one in 64,000.
    for (int i = 0; i < 30; i++) {
        training()->TrainSetting();
        drawn.emplace(training()->PlayerSet, training()->OtherSet);
    }
    EXPECT_EQ(drawn.size(), 3);
}

TEST_F(SimultaneousKitTest, ScoreLivesAndClockEachEndTheGame) {
    play();
    // Falling below lowestScore ends the game; the score keeps its -2, but the last page shows 0.
    game()->setScore(-2);
    EXPECT_EQ(shell()->score->text, "-2");
    EXPECT_EQ(shell()->overScore->text, "0");
    EXPECT_EQ(shell()->overBest->text, "历史最佳：0");

    play();
    game()->setBlood(-1);
    // Lives of -1 do not end the game, but 0 does.
    EXPECT_TRUE(shell()->running());
    game()->setBlood(0);
    EXPECT_TRUE(shell()->overPage->shown());

    play();
    runSeconds(0.6);
    tapButton("BtnSetting");
    // The clock must stand still behind the settings, so it still shows 9 after these 20 seconds.
    runSeconds(20);
    EXPECT_EQ(shell()->time->text, "9");
    tapButton("继续");
    for (int score : {1, 2}) game()->setScore(score);
    runSeconds(10);
    EXPECT_EQ(shell()->time->text, "0");
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_FALSE(shell()->wonSign->shown() || shell()->lostSign->shown());
}

TEST_F(SimultaneousKitTest, ASpotIsFoundEvenOnAFullField) {
    play();
    EXPECT_EQ(colliderAt({viewCorner().x, 0})->object().name, "Right");
    Ref<Object> hero = findObject("Hero");
    auto& body = hero->add<CircleCollider>();
    body.radius = 3;
    // A body of radius 3 and a free radius of 1 keep the spot 4 from the middle; the 0.01 allows
    // for rounding.
    for (int i = 0; i < 50; i++) EXPECT_GE(glm::length(freeSpot()), 3.99f);
    // Now the body covers the whole view and no draw is free, yet the spot returned must keep its
    // margin.
    body.radius = 30;
    EXPECT_LE(std::abs(freeSpot().y), 4);
}

}  // namespace
}  // namespace vision

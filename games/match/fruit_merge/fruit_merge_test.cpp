/*
 * Plays the scenes with simulated taps and time, and places fruits directly where a case needs a
 * certain pile. play() opens a scene and waits for the first fruit, dropAt() drops it, and lying()
 * tells which fruits are in play. The coin tests write the stored purse before a game opens and
 * read it again afterwards.
 */
#include "games/match/fruit_merge/fruit_merge.h"

#include "engine/draw/camera.h"
#include "engine/physics/body.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/match/fruit_merge/fruits.h"

namespace match::fruit_merge {

using enum ComFruitSeriesType;

class FruitMergeTest : public GameTest {
protected:
    Ref<ComUIManager> game() { return findOne<ComUIManager>(); }
    Ref<ComFruitManager> box() { return findOne<ComFruitManager>(); }
    Ref<ComGameManager> judge() { return findOne<ComGameManager>(); }
    void play(const std::string& scene = "Compound") {
        open(scene);
        // The first fruit hangs after 0.5 seconds, so there is one to drop when this returns.
        runSeconds(0.6);
    }
    void dropAt(float x) { holdAt(pointOnScreen(Vec2(x, 1)), 0.1, 0.05); }
    // Leaves out the hanging fruit, which is not live. Sorting by kind makes the result
    // independent of the order of the fruits.
    std::vector<ComFruitSeriesType> lying() {
        std::vector<ComFruitSeriesType> kinds;
        for (auto& fruit : box()->fruits())
            if (fruit->live()) kinds.push_back(fruit->FruitType());
        std::ranges::sort(kinds);
        return kinds;
    }
    // One that does not merge and stays where it is put.
    Ref<ComFruit> hover(float top) {
        // The largest kind ignores contacts with its equals, and without gravity it does not fall.
        // The centre is set one radius below `top`, so the judge measures exactly the distance
        // from `top` to the line.
        Ref<ComFruit> fruit = box()->SpawnFruit(BigWatermelon, {0, 0}, true);
        fruit->object().setPosition(Vec2(0, top - fruit->GetRadius()));
        fruit->get<Body>()->gravity = 0;
        return fruit;
    }
    void runOutOfTime() {
        // One tick of the clock is left, and 1.1 seconds are enough for it.
        game()->Timer = 1;
        runSeconds(1.1);
    }
};

TEST_F(FruitMergeTest, TwoEqualFruitsBecomeOneOfTheNextKind) {
    // A merge brings 10 points times the level of the two merged fruits, counted from 0:
    // mangosteens give 0, kiwis at level 4 give 40 and watermelons at level 9 give 90. Of three
    // kiwis one is left over, and the largest kind does not merge at all.
    const struct {
        std::vector<ComFruitSeriesType> before, after;
        std::string score;
    } cases[] = {
        {{Mangosteen, Mangosteen}, {Apple}, "0"},
        {{Watermelon, Watermelon}, {BigWatermelon}, "90"},
        {{BigWatermelon, BigWatermelon}, {BigWatermelon, BigWatermelon}, "0"},
        {{Apple, Orange}, {Apple, Orange}, "0"},
        {{Kiwi, Kiwi, Kiwi}, {Kiwi, Tomato}, "40"},
    };
    for (auto& [before, after, score] : cases) {
        play();
        float x = -0.6f;
        for (auto kind : before) box()->SpawnFruit(kind, {x += 0.6f, -2}, true);
        runSeconds(2);
        EXPECT_EQ(lying(), after);
        EXPECT_EQ(shell()->score->text, score);
    }
}

TEST_F(FruitMergeTest, DropsOnlyBetweenTheWallsAndOneAtATime) {
    play();
    dropAt(box()->RightX + 0.2f);
    EXPECT_TRUE(lying().empty());

    Ref<ComFruit> first = box()->CurFruit();
    dropAt(box()->RightX - 0.05f);
    // Comes before the next fruit hangs, so it must neither drop a second one nor pull the first
    // to the left.
    dropAt(-2);
    runSeconds(3);
    // The dropped fruit and the next one, which hangs again by now.
    EXPECT_EQ(box()->fruits().size(), 2u);
    EXPECT_EQ(lying().size(), 1u);
    EXPECT_LT(first->object().position().y, -3.5f);
    EXPECT_LT(first->object().position().x, box()->RightX);
    EXPECT_GT(first->object().position().x, 0);
}

TEST_F(FruitMergeTest, FruitsDroppedFromOnePlaceRollApart) {
    play();
    for (int drop = 0; drop < 25; drop++) {
        dropAt(0);
        runSeconds(0.6);
    }
    // In a tower, 25 fruits would reach up to the line.
    EXPECT_FALSE(judge()->GameOverWarning());
}

TEST_F(FruitMergeTest, AHighPileWarnsAndThenEndsTheGameAlsoUnderTheOffer) {
    LocalPrefs::SetInt("CompoundCoin", 200);
    play();
    const float line = judge()->m_Warningline->position().y;
    // One unit of room is less than the 1.5 that warns, but the fruit is not above the line. So
    // the 5 seconds below bring the warning and not the end.
    Ref<ComFruit> fruit = hover(line - 1);
    runSeconds(0.4);
    EXPECT_FALSE(judge()->m_Warningline->on());
    runSeconds(5);
    EXPECT_TRUE(judge()->m_Warningline->on());
    destroy(fruit->object());
    runSeconds(0.1);
    EXPECT_FALSE(judge()->m_Warningline->on());

    runOutOfTime();
    EXPECT_TRUE(game()->BuyPanel->on());
    // Now the top is 0.1 above the line. The end takes 3 seconds: not yet after 2.8, but after
    // 3.2.
    hover(line + 0.1f);
    runSeconds(2.8);
    EXPECT_FALSE(judge()->GameOver());
    runSeconds(0.4);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_TRUE(lying().empty());
    EXPECT_FALSE(game()->BuyPanel->on());
    // The offer is gone, so this must not take the 200 coins.
    game()->BuyCoin();
    EXPECT_EQ(LocalPrefs::GetInt("CompoundCoin"), 200);
}

TEST_F(FruitMergeTest, CoinsAreEarnedByPointsAndBuyTime) {
    // One coin short of the price, so running out of time ends this game without an offer.
    LocalPrefs::SetInt("CompoundCoin", 199);
    play();
    for (int score : {100, 150}) game()->AddScore(score);
    shell()->openSettings();
    runSeconds(3);
    // The clock stands still while the settings are open.
    EXPECT_EQ(shell()->time->text, "240");
    tapButton("继续");
    runOutOfTime();
    EXPECT_TRUE(shell()->overPage->shown());
    dropAt(-2);
    EXPECT_TRUE(lying().empty()) << "behind the end page";

    play("FuseCom");
    // The 250 points of the game before are paid as 2 coins when its scene goes: 199 + 2 = 201.
    EXPECT_EQ(game()->TextGameCoin->text, "201");
    game()->AddScore(299);
    runOutOfTime();
    // Score and best are stored as soon as the time is up, even while the offer is open.
    EXPECT_EQ(GameStatic::GameTrainScore, "299");
    EXPECT_EQ(LocalPrefs::GetInt("CompoundHistory"), 299);
    tapButton("继续玩");
    EXPECT_TRUE(lying().empty());  // that tap dropped nothing
    // 201 less the price of 200; the 299 points of this game are not paid yet.
    EXPECT_EQ(LocalPrefs::GetInt("CompoundCoin"), 1);
    runSeconds(1.1);
    // The 300 bought seconds are added to 0, and one has passed since.
    EXPECT_EQ(shell()->time->text, "299");
}

TEST_F(FruitMergeTest, EverySetIsPlayedToItsEndAndNoFruitLeavesTheBox) {
    int skin = 0;
    for (std::string scene : {"Compound", "FuseCom", "DisCom"}) {
        LocalPrefs::SetInt("CompoundDropdownSkin", skin++);
        play(scene);
        // Has no fixed number of drops: the pile or the clock ends the game.
        for (int drops = 1; shell()->running(); drops++) {
            dropAt(randomFloat(box()->LeftX, box()->RightX));
            runSeconds(0.8);
            if (drops == 20 && scene != "Compound") EXPECT_TRUE(eyesApart());
        }
        EXPECT_GT(std::stoi(GameStatic::GameTrainScore), 500);
        for (auto& fruit : box()->fruits()) {
            EXPECT_LT(std::abs(fruit->object().position().x), box()->RightX);
            EXPECT_GT(fruit->object().position().y, -4.6f);
        }
    }
}

}  // namespace match::fruit_merge

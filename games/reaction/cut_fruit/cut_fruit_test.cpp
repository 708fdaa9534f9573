#include "games/reaction/cut_fruit/cut_fruit.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/reaction/slicing/test_slicer.h"

namespace reaction::cut_fruit {
namespace {

class CutFruitTest : public GameTest {
protected:
    void play(int level) {
        open("CutFruit", level);
        waitForPlay();
    }
    int score() { return parseInt(shell()->score->text).value_or(-1); }
};

TEST_F(CutFruitTest, WhoeverCutsPlaysForFiveMinutes) {
    for (int level : {0, 2}) {
        play(level);
        const double start = sceneTime();
        PlayingHand hand({"trembling", 0.15f, 25}, [&] { return shell()->running(); });
        cutAsTheyCome<CutFruitObjectKill>(hand);
        EXPECT_NEAR(sceneTime() - start, 300, 0.1);
        runSeconds(1);
        EXPECT_GE(score(), 150 * (level + 1));
        EXPECT_EQ(LocalPrefs::GetInt("CutFruitBest"), score());
        EXPECT_EQ(LocalPrefs::GetInt("CutFruitDiffent"), level);
        EXPECT_EQ(GameStatic::GameTrainScore, shell()->score->text);
    }
}

TEST_F(CutFruitTest, MissedFruitCostsPointsUntilNoneAreLeft) {
    const int misses[] = {10, 5, 4};
    for (int level : {0, 1, 2}) {
        play(level);
        int lost = 0;
        for (int before = score(); shell()->running(); before = score()) {
            runSeconds(1.0 / 60);
            lost += (before - score() + level) / (level + 1);
        }
        EXPECT_EQ(lost, misses[level]);
        EXPECT_EQ(score(), 0);
        EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    }
}

TEST_F(CutFruitTest, WhatFallsBehindTheSettingsCostsNothing) {
    play(0);
    waitUntil([] { return !findAll<CutFruitObjectKill>().empty(); });
    tapButton("BtnSetting");
    runSeconds(6);
    EXPECT_TRUE(findAll<CutFruitObjectKill>().empty());
    EXPECT_EQ(score(), 10);
}

TEST_F(CutFruitTest, ATapCutsForAMomentLongerAndOnlyOnce) {
    play(1);
    waitUntil([] { return !findAll<CutFruitObjectKill>().empty(); });
    Object& fruit = findOne<CutFruitObjectKill>()->object();
    Body3D& body = *fruit.get<Body3D>();
    body.gravity = 0;
    body.velocity = Vec3(0);
    fruit.setPosition(Vec3(0, 2, 0));
    runSeconds(0.05);
    const Vec2 place = pointOnScreen(fruit.position());
    fruit.setPosition(Vec3(9, 2, 0));
    tapAt(place);
    runSeconds(0.1);
    EXPECT_EQ(score(), 10);
    fruit.setPosition(Vec3(0, 2, 0));
    runSeconds(0.1);
    EXPECT_EQ(score(), 12);

    // After the end the rest can still be cut, which changes only what is shown.
    CutFruitUIManager::instance->end(12);
    tapAt(pointOnScreen(findOne<CutFruitObjectKill>()->object().position()));
    EXPECT_EQ(score(), 14);
    EXPECT_EQ(GameStatic::GameTrainScore, "12");
}

}  // namespace
}  // namespace reaction::cut_fruit

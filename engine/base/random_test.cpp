/*
 * Checks the random functions against their bounds, with empty lists, for fairness and under a
 * script. The statistical tests use fixed seeds, so their counts repeat from run to run and the
 * tolerances don't fail by chance.
 */
#include "engine/base/random.h"

#include <gmock/gmock.h>

#include <map>
#include <set>
#include <stdexcept>

using testing::ElementsAre;

TEST(Random, KeepsItsBounds) {
    seedRandom(7);
    std::set<int> upward, downward;
    for (int i = 0; i < 200; i++) {
        upward.insert(randomInt(-1, 2));
        downward.insert(randomInt(5, 2));
        float number = randomFloat(3, -1);
        EXPECT_TRUE(number >= -1 && number <= 3);
        EXPECT_FALSE(randomChance(0));
        EXPECT_TRUE(randomChance(1));
    }
    EXPECT_THAT(upward, ElementsAre(-1, 0, 1));
    EXPECT_THAT(downward, ElementsAre(3, 4, 5));
    EXPECT_EQ(randomInt(4, 4), 4);
    // This range has more values than an int can count.
    EXPECT_NO_THROW(randomInt(INT32_MIN, INT32_MAX));
}

TEST(Random, EmptyChoicesGiveNothing) {
    EXPECT_EQ(pick(std::vector<std::string>()), "");
    EXPECT_EQ(pickWeighted(std::vector<int>()), -1);
    EXPECT_EQ(pickWeighted(std::vector<int>{0, -3}), -1);
    EXPECT_THAT(shuffled(std::vector<int>()), ElementsAre());
    EXPECT_THAT(pickDistinct(std::vector<int>{1, 2}, 5), testing::UnorderedElementsAre(1, 2));
}

TEST(Random, ShufflesAndWeighsFairly) {
    Random source(3);
    std::map<std::vector<int>, int> orders;
    int heavy = 0;
    for (int i = 0; i < 6000; i++) {
        orders[shuffled(std::vector<int>{1, 2, 3}, source)]++;
        heavy += pickWeighted(std::vector<float>{1, 0, 3}, source) == 2;
    }
    // Three items have six orders, so each should come up about 1000 times in 6000. Weight 3 out
    // of a total of 4 should win about 4500 times.
    EXPECT_EQ(orders.size(), 6u);
    for (auto& [order, count] : orders) EXPECT_NEAR(count, 1000, 150);
    EXPECT_NEAR(heavy, 4500, 200);
}

TEST(Random, FillsCirclesAndBallsEvenly) {
    Random source(5);
    int inner = 0, innerBall = 0;
    Vec3 sum(0), turnedSum(0);
    for (int i = 0; i < 4000; i++) {
        inner += glm::length(randomInCircle(source)) < 0.5f;
        innerBall += glm::length(randomInBall(source)) < 0.5f;
        sum += randomDirection(source);
        turnedSum += randomTurn(source) * Vec3(1, 0, 0);
    }
    // Half the radius holds a quarter of a circle's area but an eighth of a ball's volume: 1000
    // and 500 out of 4000.
    EXPECT_NEAR(inner, 1000, 120);
    EXPECT_NEAR(innerBall, 500, 100);
    // Evenly spread directions nearly cancel out, while a favoured side would add up to a sum in
    // the thousands.
    EXPECT_LT(glm::length(sum), 200);
    EXPECT_LT(glm::length(turnedSum), 200);
}

TEST(Random, FollowsAScript) {
    // Place 2 is "c", and 0.25 fits 0 to 1. The 9 is outside 0 to 8 and throws, but is used up all
    // the same, so no scripted value is left for other tests.
    sharedRandom().script({2, 0.25, 9});
    EXPECT_EQ(pick({"a", "b", "c"}), std::string("c"));
    EXPECT_EQ(randomFloat(), 0.25f);
    EXPECT_THROW(randomInt(0, 9), std::logic_error);
}

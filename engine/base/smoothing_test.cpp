#include "engine/base/smoothing.h"

#include <gtest/gtest.h>

TEST(Smoothing, FollowsWithoutOvershoot) {
    for (float seconds : {0.001f, 1 / 60.0f, 0.3f, 5.0f}) {
        Vec2 place(0, 10), velocity(0, -500);
        for (float time = 0; time < 5; time += seconds) {
            Vec2 last = place;
            place = smoothTowards(place, {8, 2}, velocity, 0.3f, seconds);
            EXPECT_TRUE(place.x >= last.x && place.x <= 8) << seconds;
        }
        EXPECT_NEAR(place.x, 8, 0.001f);
        EXPECT_NEAR(place.y, 2, 0.001f);
    }
    float velocity = 3;
    EXPECT_EQ(smoothTowards(0.1f, 7, velocity, 0.3f, 0), 0.1f);
    EXPECT_EQ(velocity, 3);
}

TEST(Smoothing, MixesAndStepsStayBetweenTheirEnds) {
    EXPECT_EQ(mix(2.0f, 4.0f, 1.5f), 4);
    EXPECT_EQ(mix(2.0f, 4.0f, -1.0f), 2);
    EXPECT_EQ(mixAngle(350, 20, 0.5f), 365);
    EXPECT_EQ(partOf(2, 2, 5), 0);
    EXPECT_EQ(stepTowards(Vec3(0), Vec3(0, 3, 4), 10), Vec3(0, 3, 4));
    EXPECT_EQ(stepTowards(Vec3(0), Vec3(0, 3, 4), 2.5f), Vec3(0, 1.5f, 2));
    EXPECT_EQ(stepTowards(Vec3(1), Vec3(1), 0), Vec3(1));
    EXPECT_EQ(stepTowards(5.0f, 1.0f, 3), 2);
    EXPECT_TRUE(same(mixRound(Vec3(2, 0, 0), Vec3(0, 4, 0), 0.5f), Vec3(1, 1, 0) * (3 / std::sqrt(2.0f))));
    EXPECT_NEAR(glm::length(mixRound(Vec3(1, 0, 0), Vec3(-1, 0, 0), 0.5f)), 1, 1e-5f);
    Quat half = mix(turnAbout({0, 0, 1}, 350), turnAbout({0, 0, 1}, 30), 0.5f);
    EXPECT_NEAR(angleBetween(half, turnAbout({0, 0, 1}, 10)), 0, 0.1f);
}

TEST(Smoothing, WrapsAndRounds) {
    EXPECT_EQ(wrapped(-90, 360), 270);
    EXPECT_EQ(wrapped(720, 360), 0);
    EXPECT_EQ(angleBetween(10.0f, 350.0f), -20);
    EXPECT_EQ(angleBetween(0.0f, 180.0f), 180);
    EXPECT_EQ(pingPong(5, 3), 1);
    EXPECT_EQ(rounded(2.5f), 2);
    EXPECT_EQ(rounded(3.5f), 4);
    EXPECT_EQ(rounded(9.999999f, 3), 10);
    EXPECT_EQ(rounded(0.25f, 1), 0.2f);
    EXPECT_TRUE(same(turned({1, 0}, 90), {0, 1}));
}

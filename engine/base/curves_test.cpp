#include "engine/base/curves.h"

#include <gtest/gtest.h>

#include <limits>

TEST(Curves, EasingsRunFromZeroToOneInTheirOwnWay) {
    struct {
        Ease kind;
        float quarter, half;
    } cases[] = {
        {Ease::Linear, 0.25f, 0.5f},
        {Ease::OutSine, 0.382683f, 0.707107f},
        {Ease::InQuad, 0.0625f, 0.25f},
        {Ease::OutCubic, 0.578125f, 0.875f},
        {Ease::InOutQuart, 0.03125f, 0.5f},
        {Ease::InExpo, 0.0055243f, 0.03125f},
        {Ease::InCirc, 0.0317542f, 0.133975f},
        {Ease::InBack, -0.0641366f, -0.0876975f},
        {Ease::OutBack, 0.8174096f, 1.0876975f},
        {Ease::InOutBack, -0.0996818f, 0.5f},
        {Ease::OutElastic, 0.911612f, 1.015625f},
        {Ease::OutBounce, 0.472656f, 0.765625f},
    };
    for (auto& [kind, quarter, half] : cases) {
        EXPECT_NEAR(ease(kind, 0.25f), quarter, 1e-5f) << int(kind);
        EXPECT_NEAR(ease(kind, 0.5f), half, 1e-5f) << int(kind);
    }
    for (int kind = 0; kind <= int(Ease::InOutBounce); kind++) {
        EXPECT_EQ(ease(Ease(kind), -1), 0);
        EXPECT_NEAR(ease(Ease(kind), 0.0001f), 0, 0.02f) << kind;
        EXPECT_NEAR(ease(Ease(kind), 0.9999f), 1, 0.02f) << kind;
        EXPECT_EQ(ease(Ease(kind), 2), 1);
    }
}

TEST(Curves, KeysWithSlopes) {
    float jump = std::numeric_limits<float>::infinity();
    KeyCurve curve{{{0, 0}, {2, 1, 0, 1}, {4, 3, 1, jump}, {5, 9}}};
    EXPECT_EQ(curve.at(-1), 0);
    EXPECT_EQ(curve.at(1), 0.5f);
    EXPECT_EQ(curve.at(0.5f), 0.15625f);
    EXPECT_EQ(curve.at(3), 2);
    EXPECT_EQ(curve.at(4.9f), 3);
    EXPECT_EQ(curve.at(5), 9);
    EXPECT_EQ(KeyCurve().at(1), 0);
}

TEST(Curves, GradientsPathsAndNoise) {
    Gradient gradient{{{0.2f, Color::black}, {0.6f, Color::white}}};
    EXPECT_EQ(gradient.at(0), Color::black);
    EXPECT_EQ(gradient.at(0.4f), (Color{0.5f, 0.5f, 0.5f, 1}));
    EXPECT_EQ(gradient.at(1), Color::white);

    std::vector<Vec3> points = {{0, 0, 0}, {1, 2, 0}, {4, 0, 0}};
    EXPECT_TRUE(same(pointOnPath(points, 0), points[0]));
    EXPECT_TRUE(same(pointOnPath(points, 0.5f), points[1]));
    EXPECT_TRUE(same(pointOnPath(points, 1), points[2]));
    EXPECT_TRUE(same(bezier({0, 0, 0}, {1, 2, 0}, {2, 0, 0}, 0.5f), {1, 1, 0}));

    float lowest = 1, highest = 0;
    for (float x = 0; x < 50; x += 0.1f) {
        float value = noise(x, x * 0.7f);
        EXPECT_LT(std::abs(value - noise(x + 0.01f, x * 0.7f)), 0.05f);
        lowest = std::min(lowest, value), highest = std::max(highest, value);
    }
    EXPECT_TRUE(lowest >= 0 && lowest < 0.3f && highest > 0.7f && highest <= 1) << lowest << " " << highest;
}

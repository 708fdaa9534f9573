/*
 * Plays the drawing of a line with fed fingers in a small scene and looks at what comes of it: a
 * stroke that hangs still while the finger is down, then a falling body, a dot or nothing. Strokes
 * are traced in world coordinates, time passes only as the tests ask for it, and the line is found
 * by its name. That the level's line is used up shows in the manager's object, which is off from
 * then on.
 */
#include "games/physics_drawing/falling_line.h"

#include "engine/media/sound.h"
#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace physics_drawing {
namespace {
class FallingLine : public GameTest {
protected:
    // A ground with a post on it, a curtain that lets lines through, and a button.
    FallingLine() {
        openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {size: 5}}
  - Ground: {at: [0, -4.5], BoxCollider: {size: [20, 1]}}
  - Post: {at: [3, -2], BoxCollider: {size: [0.5, 4]}}
  - Curtain: {at: [-3, -2], SMPTarget: {}, BoxCollider: {size: [0.5, 4]}}
  - Blocked: {off: true, Line: {}}
  - Drawing: {use: physics_drawing/falling-line, thickness: 0.4, mass: 0.5, blockLine: Blocked, sound: save_my_pet/band}
  - Canvas: {Canvas: {}, children: [{Button: {rect: [200, 200], at: [700, 400], TouchArea: {}, Button: {}}}]}
)");
        manager = findOne<DrawingManager>();
        manager->onDrawn.add(*manager, [this] { ended++; });
    }

    // Looked up anew at each call, so a line that was taken back reads as null, and a later one is
    // found only if it gets the number 0 again.
    static Ref<Object> line() { return findObject("Drawing0"); }
    void draw(const std::vector<Vec2>& way) {
        traceInWorld(way, 0.05f);
        runSeconds(0.2);
        letGo(1.0 / 60);
    }
    bool usedUp() const { return !manager->object().on(); }

    Ref<DrawingManager> manager;
    int ended = 0;
};
}  // namespace

TEST_F(FallingLine, FallsOnceTheFingerLifts) {
    traceInWorld({{-1, 0}, {1, 0}}, 0.05f);
    runSeconds(0.3);
    ASSERT_TRUE(line());
    EXPECT_FALSE(line()->get<Body>()->active());
    EXPECT_TRUE(manager->get<SoundSource>()->playing());
    // A copy, since the release adds one more point: with 20 points here, the mass below must be
    // 21 * 0.5 = 10.5.
    const std::vector<Vec2> points = line()->getBelow<DrawnStroke>()->points;
    EXPECT_NEAR(points.back().x, 1, 0.11f);
    for (size_t i = 1; i < points.size(); i++) EXPECT_GT(glm::distance(points[i - 1], points[i]), 0.1f);

    letGo(1.0 / 60);
    EXPECT_TRUE(usedUp());
    EXPECT_FALSE(manager->get<SoundSource>()->playing());
    EXPECT_EQ(ended, 1);
    const Body& body = *line()->get<Body>();
    EXPECT_FLOAT_EQ(body.mass, float(1 + int(points.size())) * 0.5f);  // and the point of the release
    EXPECT_NEAR(body.center->x, 0, 0.1f);
    runSeconds(3);
    // The ground's top is at -4.5 + 0.5 = -4, and half of 0.4 comes on top of that.
    EXPECT_NEAR(line()->position().y, -3.8f, 0.05f);  // half its thickness above the ground

    draw({{-1, 2}, {1, 2}});
    EXPECT_FALSE(findObject("Drawing1"));
}

TEST_F(FallingLine, BeginsAtTheFingerWhileAThumbHoldsTheTablet) {
    // Finger 5 is the thumb. Its slow slide already makes a line, which must give way to the
    // stroke of the other finger.
    feed(FingerDown{5, {10, 500}});
    feed(FingerMoved{5, {30, 500}}, 1.2);
    ASSERT_TRUE(line()) << "it looked like a line";
    draw({{-1, 0}, {1, 0}});
    EXPECT_NEAR(line()->getBelow<DrawnStroke>()->points.front().x, -1, 0.1f);
    EXPECT_TRUE(usedUp());
}

TEST_F(FallingLine, GoesBackWhenTheFingerIsTakenAway) {
    traceInWorld({{-1, 0}, {1, 0}}, 0.05f);
    ASSERT_TRUE(line());
    // Not a lift as in letGo(): the stroke is dropped, and the level's line stays to be drawn.
    input.releaseAll();
    runSeconds(0.1);
    EXPECT_FALSE(line());
    EXPECT_FALSE(usedUp());
    draw({{-1, 0}, {1, 0}});
    EXPECT_TRUE(line());
}

TEST_F(FallingLine, ARingIsHollow) {
    std::vector<Vec2> ring;
    for (int i = 0; i <= 36; i++) {
        const float angle = radians(float(i) * 10);
        ring.push_back(Vec2(std::cos(angle), std::sin(angle)) * 1.5f);
    }
    draw(ring);
    // 0.03 inside the stroke's middle at radius 1.5, well within half the thickness, which is 0.2.
    EXPECT_TRUE(colliderAt({-1.47f, 0.03f}));
    EXPECT_FALSE(colliderAt({0, 0}));
}

// Cut up as a whole, this one would hold the game for minutes.
TEST_F(FallingLine, ALongScribbleIsSolidAtOnce) {
    std::vector<Vec2> way;
    // The lowest point is at y = 1, while the post and the curtain end at 0, so nothing bars the
    // scribble.
    for (int i = 0; i < 120; i++) way.push_back({randomFloat(-6, 2), randomFloat(1, 4)});
    draw(way);
    runSeconds(1);
    EXPECT_TRUE(line()->get<Body>()->active());
}

TEST_F(FallingLine, GoesRoundThingsAndThroughSome) {
    traceInWorld({{-4, -2}, {4, -2}}, 0.05f);
    runSeconds(0.2);
    const DrawnStroke& stroke = *line()->getBelow<DrawnStroke>();
    // The post's left side is at 3 - 0.25 = 2.75. The curtain at -3 was crossed because it carries
    // SMPTarget.
    EXPECT_NEAR(stroke.points.back().x, 2.7f, 0.15f);
    EXPECT_TRUE(isShown("Blocked"));
    // The straight way to the first place still cuts the post; only the second is free, so there
    // the line grows again and the sign goes.
    for (Vec2 place : {Vec2(4, 1), Vec2(2.5f, 1)}) feed(FingerMoved{1, pointOnScreen(place)}, 0.3);
    EXPECT_FALSE(isShown("Blocked"));
    EXPECT_GT(stroke.points.back().y, 0);
    letGo();
    EXPECT_FALSE(isShown("Blocked"));
}

TEST_F(FallingLine, ATapLeavesADotAndAnythingLongerUsesTheLineUp) {
    tapAt(pointOnScreen(Vec2(0, 0)));
    EXPECT_TRUE(findObject("Dot(Clone)"));
    EXPECT_FALSE(usedUp());

    // From a thing into the free: it begins there.
    traceInWorld({{3, -2}, {0, -2}}, 0.05f);
    runSeconds(0.2);
    EXPECT_NEAR(line()->getBelow<DrawnStroke>()->points.front().x, 2.7f, 0.1f);
    // Lifted over a button.
    feed(FingerMoved{1, {1660, 940}}, 0.2);
    letGo();
    EXPECT_TRUE(usedUp());
    EXPECT_TRUE(line()->get<Body>()->active());
}

TEST_F(FallingLine, APressOnAThingOrAShortStrokeGivesNoLine) {
    tapAt({1660, 940});  // the button
    EXPECT_FALSE(usedUp());
    tapAt(pointOnScreen(Vec2(3, -2)));
    EXPECT_TRUE(usedUp());

    manager->object().setOn(true);
    // 0.08 is less than the 0.1 that parts two points, so only a dot comes of it, but unlike a tap
    // it uses the line up.
    carry(pointOnScreen(Vec2(0, 0)), {pointOnScreen(Vec2(0.08f, 0))});
    letGo();
    EXPECT_TRUE(usedUp());
    EXPECT_FALSE(line());
    EXPECT_TRUE(findObject("Dot(Clone)"));
    EXPECT_EQ(manager->cloneNumber, 0);
}

}  // namespace physics_drawing

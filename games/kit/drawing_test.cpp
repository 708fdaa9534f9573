/*
 * Tests what belongs to drawing: smooth curves, strokes that grow point by point, pulling and
 * zooming the camera, and a slider with dots for its pages. Curves and strokes are fed with points
 * directly and compared with counts or with a curve made in one go. The camera and the slider get
 * scenes written as text and are worked by fingers, buttons and direct calls, with time run in
 * between so that movements can end.
 */
#include "games/kit/camera_hand.h"
#include "games/kit/drawn_stroke.h"
#include "games/kit/game_test.h"
#include "games/kit/holds.h"
#include "games/kit/paged_slider.h"
#include "games/kit/smooth_path.h"
#include "games/kit/test_play.h"

namespace {

class DrawingTest : public GameTest {};

TEST(SmoothPathTest, CurvesPassThroughTheirPoints) {
    SmoothPath path;
    const std::vector<Vec3> line{{0, 0, 0}, {1, 0, 0}}, bend{{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {1, 0, 0}};
    path.Interpolate({}, 0.3f);
    EXPECT_TRUE(path.GetDrawingPoints2().empty());
    path.Interpolate(line, 0.3f);
    // Two points make one curve; its handles lie 0.3 of the distance in from both ends.
    EXPECT_EQ(path.controlPoints, (std::vector<Vec3>{{0, 0, 0}, {0.3f, 0, 0}, {0.7f, 0, 0}, {1, 0, 0}}));
    EXPECT_EQ(path.GetDrawingPoints2().size(), 3u);  // a straight one has its middle
    EXPECT_EQ(path.GetDrawingPoints0().size(), 11u);

    path.Interpolate(bend, 0.3f);
    EXPECT_EQ(path.curveCount(), 3);
    // Curves share their ends, so point 6 is bend[2] and point 5 the handle before it. Both
    // neighbours of bend[2] are {1, 0, 0}, which gives it no direction, and the handle falls on
    // the point.
    EXPECT_EQ(path.controlPoints[5], path.controlPoints[6]) << "no way between equal neighbours";
    const std::vector<Vec3> fine = path.GetDrawingPoints2();
    for (Vec3 point : bend) EXPECT_TRUE(holds(fine, point));
    // It ends one curve and begins the next, but must be drawn once.
    EXPECT_EQ(std::ranges::count(fine, bend[2]), 1);
    path.straightEnough = -0.9f;
    EXPECT_LT(path.GetDrawingPoints2().size(), fine.size());

    for (float far : {0.0f, 100.0f}) {  // with the points between, and with none of them
        // The samples run from the last point to the first, and both ends stay even if the spacing
        // is larger than the whole way.
        path.SamplePoints(bend, 0, far, 0.3f);
        EXPECT_EQ(path.controlPoints.front(), bend.back());
        EXPECT_EQ(path.controlPoints.back(), bend.front());
    }
}

TEST_F(DrawingTest, AStrokeKeepsWhatItsRuleSays) {
    // First case: two are always kept, 0.02 is too near to 0.01, and the other four are far enough
    // from the one before: 6. With one always kept, 0.01 falls out too: 5. With onlyNew the return
    // to 0.01 is refused and 0.11 is then too near to 0.1: 4. Without spacing only the repeated
    // 0.01 is refused: 6.
    const std::vector<Vec2> way{{0, 0}, {0.01f, 0}, {0.02f, 0}, {0.1f, 0}, {0.01f, 0}, {0.11f, 0}, {0.2f, 0}};
    for (auto [spacing, first, onlyNew, kept] : {std::tuple(0.05f, 2, false, 6u),
                                                 {0.05f, 1, false, 5u},
                                                 {0.05f, 2, true, 4u},
                                                 {0.0f, 1, true, 6u}}) {
        Object& object = *makeObject("Stroke");
        Line& line = object.add<Line>();
        DrawnStroke& stroke = object.add<DrawnStroke>();
        stroke.spacing = spacing;
        stroke.alwaysKept = first;
        stroke.onlyNew = onlyNew;
        for (Vec2 point : way) stroke.AddPoint(point);
        EXPECT_EQ(stroke.points.size(), kept) << spacing << first << onlyNew;
        EXPECT_EQ(line.points.size(), kept);
    }
}

TEST_F(DrawingTest, ASmoothStrokeGrowsIntoTheCurveThroughAllItsPoints) {
    Object& object = *makeObject("Stroke");
    Line& line = object.add<Line>();
    DrawnStroke& stroke = object.add<DrawnStroke>();
    stroke.smoothness = 0.3f;
    std::vector<Vec3> all;
    for (int i = 0; i < 40; i++) {
        if (i == 20) {
            // Cutting the stroke while it grows must leave the curve that the newest points alone
            // would give.
            stroke.keepNewest(7);
            all.erase(all.begin(), all.end() - 7);
        }
        all.push_back(Vec3(float(i) * 0.2f, std::sin(float(i)), 0));
        stroke.AddPoint(flat(all.back()));
        SmoothPath whole;
        whole.Interpolate(all, 0.3f);
        // Compared after each point and exactly, so growing piece by piece may not differ from a
        // curve made at once.
        EXPECT_EQ(line.points, whole.GetDrawingPoints2()) << i;
    }
    stroke.keepNewest(0);
    EXPECT_TRUE(line.points.empty());
}

TEST_F(DrawingTest, OneHandPullsTheCameraAndTwoFingersZoom) {
    openScene("  - Camera: {at: [0, 0, -10], Camera: {size: 5}, CameraHand: {}}");
    runSeconds(0.1);
    const auto hand = findOne<CameraHand>();
    const auto camera = findOne<Camera>();
    // Pulls 40 pixels to the right and leaves two seconds for the movement to end.
    const auto pull = [&] {
        trace({{960, 540}, {980, 540}, {1000, 540}});
        letGo(2);
        return camera->object().position().x;
    };
    EXPECT_EQ(pull(), 0) << "it sees the whole page";

    input.feed(FingerDown{1, {900, 540}}, FingerDown{2, {1000, 540}});
    runSeconds(0.1);
    // The fingers go from 100 to 300 pixels apart, which takes the size from 5 to 3.
    input.feed(FingerMoved{2, {1200, 540}});
    runSeconds(3);
    EXPECT_NEAR(camera->size, 3, 0.01f);

    // The finger that stays pulls on from where it is, and the page under it follows.
    input.feed(FingerUp{1, {900, 540}});
    runSeconds(0.1);
    for (float x : {1190, 1180, 1000, 1000}) {
        input.feed(FingerMoved{2, {x, 540}});
        runSeconds(1);
    }
    // At size 3 half the screen height, 540 pixels, shows 3 units. Of the 200 pixels moved 190
    // count: the first 10 do not pull.
    EXPECT_NEAR(camera->object().position().x, 190 * 3 / 540.0f, 0.02f);
    hand->pointerInArea = false;  // where it is let go doesn't matter
    input.feed(FingerUp{2, {1000, 540}});
    runSeconds(0.1);
    EXPECT_FALSE(hand->dragging());
    hand->pointerInArea = true;
    // The pull takes back 40 pixels and the fling another 100.
    EXPECT_NEAR(pull(), (190 - 40 - 5 * 20) * 3 / 540.0f, 0.02f) << "it flings";
    for (int i = 0; i < 9; i++) pull();
    // The page reaches 5 from the middle and the view 3, so 2 are left to move, times the aspect
    // across.
    EXPECT_NEAR(pull(), -2 * camera->aspect(), 1e-3f);

    hand->OnZoomInPress();
    runSeconds(2);
    EXPECT_NEAR(camera->size, 2, 0.01f);
    hand->OnZoomInPressRelease();
    // Brings back the place as well as the size.
    hand->ResetZoom();
    runSeconds(3);
    EXPECT_NEAR(camera->size, 5, 0.01f);
    EXPECT_NEAR(camera->object().position().x, 0, 0.03f);
}

TEST_F(DrawingTest, DotsShowAndTurnThePages) {
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {}}
  - Dot: {template: true, rect: [40, 40], Image: {}, Button: {}}
  - Canvas:
      Canvas: {}
      children:
        - Dots: {rect: [1000, 40], at: [0, -450], Grid: {rows: 1}}
        - Slider:
            rect: [1000, 600]
            ScrollView: {content: Pages, horizontal: true, vertical: false}
            PagedSlider: {scrollContent: Pages, groupsGridLayout: Pages, pointersGridLayout: Dots, pointerTemplate: Dot, pointerEnabled: shape/coin, pointerDisabled: shape/ball, loop: false}
            children:
              - Pages: {rect: {anchor: left, size: [1000, 600]}, Grid: {rows: 1, growX: true}, children: [{A: {rect: [1, 1]}}, {B: {rect: [1, 1]}}, {C: {rect: [1, 1]}}]}
)");
    const auto slider = findOne<PagedSlider>();
    slider->Init();
    runSeconds(0.1);
    // The dots are named from 1, while the groups count from 0.
    tapButton("Pointer-3");
    EXPECT_EQ(slider->currentGroupIndex, 2);
    slider->NextGroup();
    EXPECT_EQ(slider->currentGroupIndex, 2) << "the last one";
    EXPECT_EQ(findObject("Pointer-3")->get<Image>()->picture, slider->pointerEnabled);
    EXPECT_EQ(findObject("Pointer-1")->get<Image>()->picture, slider->pointerDisabled);
    // A dot of another page is also partly transparent.
    EXPECT_LT(findObject("Pointer-1")->get<Image>()->color.a, 1);
}

}  // namespace

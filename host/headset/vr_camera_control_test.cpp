/*
 * Checks the headset view by its drawn pixels and by where canvases, pointer and clock end up. The
 * fixture loads a small scene whose name contains VR, so a VRCameraControl comes up by itself, on
 * a screen of 2000 by 1080 that gives an eye 1000 columns. GameStatic and the host's canvas
 * outlast a scene, so tests open another one to see what carries over.
 */
#include "host/headset/vr_camera_control.h"

#include <gtest/gtest.h>

#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"
#include "engine/device/input.h"
#include "engine/draw/sprite.h"
#include "engine/draw/test_screen.h"
#include "engine/ui/toggle.h"
#include "engine/world/test_world.h"
#include "host/headset/below_game.h"

namespace {
struct Headset : testing::Test {
    TestScreen& screen = *shared;
    inline static TestScreen* shared = nullptr;  // one context for the whole run
    static void SetUpTestSuite() { shared = new TestScreen(2000, 1080); }

    // The canvas is made before the scene opens, because the rig collects its canvases when it is
    // created. It is kept, as the host's canvas has to outlive a scene.
    Headset() {
        makeObject("HotUpdateCanvas")->add<Canvas>();
        keepForever(*findObject("HotUpdateCanvas"));
        open("GameVR");
    }
    ~Headset() override {
        endWorld();
        // These are global and would reach into the next test.
        GameStatic::VRCameraModel = 0;
        GameStatic::IsGameVRPause = false;
    }
    static void open(const std::string& scene) {
        loadScene(scene);
        runFrame(0, false);
        // On a white picture a sprite shows its exact colour, which the pixel counts rely on.
        Pixels white(1, 1);
        std::fill(white.bytes.begin(), white.bytes.end(), 255);
        for (auto& sprite : findAll<Sprite>()) sprite->picture = Picture::fromPixels(white);
        runFrame(0.02);
    }
    static Object& rig() { return VRCameraControl::Instance->object(); }
    static Camera& eye(const char* name) { return *rig().find(name)->get<Camera>(); }
    static Canvas& canvas(const char* name) { return *findObject(name)->get<Canvas>(); }

    // A member initialiser, so the scenes are there before the constructor's body opens one. Ghost
    // lies over the ball, on the layer hidden from both eyes: if drawn, it would cover the ball
    // with white.
    std::shared_ptr<void> files = addContentSource(std::make_shared<TextSource>(
        std::map<std::string, std::string>{{"GameVR.scene", R"(objects:
  - Main Camera: {at: [3, 1, -10], tag: MainCamera, Camera: {background: "102030"}}
  - Ball: {at: [3, 1], Sprite: {color: 4080C0, size: [1, 1]}}
  - Ghost: {at: [3, 1], layer: 6, Sprite: {color: FFFFFF, size: [1, 1], order: 5}}
  - Canvas:
      Canvas: {}
      children: [Sign: {rect: [200, 200], at: [500, 0], Image: {color: C08040}, Toggle: {}}]
  - MyUICanvas: {Canvas: {}}
)"},
                                           {"Plain.scene", "objects: [Camera: {Camera: {}}]\n"}}));
};
}  // namespace

TEST_F(Headset, EachEyeSeesOnlyWhatItsArrangementSays) {
    constexpr int sky = 0x102030, ball = 0x4080C0, sign = 0xC08040, all = 1000 * 1080;
    struct Case {
        int model;
        bool left, right;
    };
    // 7 is none of the models and blinds neither eye.
    for (auto [model, left, right] :
         {Case{0, true, true}, Case{1, true, false}, Case{2, false, true}, Case{7, true, true}}) {
        // The rig reads the model when it starts, hence a new scene for each case.
        GameStatic::VRCameraModel = model;
        open("GameVR");
        Pixels seen = screen.read();
        for (bool onRight : {false, true}) {
            SCOPED_TRACE(testing::Message() << "model " << model << (onRight ? ", right" : ", left"));
            std::map<int, int> colors;
            for (int y = 0; y < seen.height; y++)
                for (int x = 0; x < 1000; x++) {
                    const uint8_t* p = seen.at(x + onRight * 1000, y);
                    colors[p[0] << 16 | p[1] << 8 | p[2]]++;
                }
            if (onRight ? right : left) {
                EXPECT_GT(colors[ball], 2000);
                EXPECT_GT(colors[sign], 2000);
                // The sum leaves no room for a fourth colour, such as Ghost's white.
                EXPECT_EQ(colors[ball] + colors[sign] + colors[sky], all);
            } else {
                EXPECT_EQ(colors[0], all);
            }
        }
    }
}

TEST_F(Headset, CanvasesStandBeforeTheEyes) {
    // 2000 pixels * 0.0005 = 1, just under the limit: half the view is 5 * 2000 / 1080 = 9.26
    // wide, and 0.11 of that is 1.02.
    EXPECT_EQ(eye("LeftCamera").object().localPosition(), Vec3(-1, 0, -10));
    EXPECT_EQ(eye("RightCamera").object().localPosition(), Vec3(1, 0, -10));
    EXPECT_FLOAT_EQ(canvas("MyUICanvas").object().scale().x, canvas("Canvas").object().scale().x * 0.7f);

    findObject("Main Camera")->move({0, 5, 0});
    mainCamera()->size = 10;
    // Taken before the frame in which the canvases follow the camera's size from 5 to 10.
    Vec2 reach = flat(canvas("Canvas").object().scale()) * canvas("Canvas").object().rectangle()->size();
    runFrame(0.02);
    for (const char* name : {"Canvas", "MyUICanvas", "HotUpdateCanvas"})
        EXPECT_TRUE(same(canvas(name).object().position(), Vec3(3, 6, 0))) << name;
    EXPECT_TRUE(same(flat(canvas("Canvas").object().scale()) * canvas("Canvas").object().rectangle()->size(),
                     reach * 2.0f));
    // Half the width is now 3.7, so the limit of 0.11 * 3.7 = 0.41 takes the place of 1.
    mainCamera()->size = 2;
    runFrame(0.02);
    EXPECT_LT(eye("RightCamera").object().localPosition().x, 0.5)
        << "or a narrow view would spread the pictures";
    mainCamera()->size = 10;
    runFrame(0.02);

    auto press = [](Vec2 place) {
        input.feed(MouseMoved{place}, MousePressed{});
        runFrame(0.02, false);
        input.feed(MouseReleased{});
        runFrame(0.02, false);
    };
    // With both eyes open the canvases use the left camera; 1000 further right is the same spot in
    // the other eye's half.
    Vec2 place = screenPoint(*findObject("Sign"));
    press(place + Vec2(1000, 0));
    EXPECT_FALSE(findOne<Toggle>()->checked) << "the pointer is on the left eye's picture";
    press(place);
    EXPECT_TRUE(findOne<Toggle>()->checked);

    GameStatic::VRCameraModel = 2;
    open("GameVR");
    place = screenPoint(*findObject("Sign"));
    EXPECT_GT(place.x, 1000) << "unless only the right eye sees anything";
    press(place);
    EXPECT_TRUE(findOne<Toggle>()->checked);
}

TEST_F(Headset, TheCourseClockHidesNothingOfTheGame) {
    Object& clock = *makeObject("Clock", canvas("HotUpdateCanvas").object());
    Rectangle& place = clock.add<Rectangle>();
    place.setAnchors(Vec2(1), Vec2(1));
    place.setAnchoredPosition({-48, -180});
    clock.add<BelowGame>();
    runFrame(0.02);
    EXPECT_LT(screenPoint(clock).y, screenSize().y / 4);

    // Plain has no VR in its name, so no rig comes up and the clock swaps back to its corner. It
    // is still there because it hangs on the kept canvas.
    open("Plain");
    EXPECT_EQ(place.anchoredPosition(), Vec2(-48, -180));
    EXPECT_EQ(clock.localScale().x, 1);
}

TEST_F(Headset, ThePausePanelIsFlat) {
    Ref<Object> first = findObject("Ball");
    VRCameraControl::Instance->OpenGamePausePanel();
    runFrame(0.02);
    const Canvas& host = canvas("HotUpdateCanvas");
    EXPECT_EQ(host.onScreen(host.object().position()), screenSize() / 2.0f);
    EXPECT_EQ(host.scale(), 1);
    EXPECT_EQ(screen.colorAt(1500, 540), screen.colorAt(500, 540));
    // While the pause lasts the scene is not loaded again, so the ball is still the same object.
    EXPECT_FALSE(UtilityTool::ScenesUtility::LoadLocalScene());
    runFrame(0.02);
    EXPECT_TRUE(first);

    // Closing lifts the pause before it loads the scene: the old ball goes, another comes, and the
    // new rig takes over the host's canvas.
    VRCameraControl::Instance->CloseGamePausePanel();
    runFrame(0.02);
    runFrame(0.02);
    EXPECT_FALSE(first);
    EXPECT_TRUE(findObject("Ball"));
    EXPECT_EQ(host.kind, Canvas::Kind::world);

    open("Plain");
    EXPECT_FALSE(VRCameraControl::Instance);
    // The rig makes its canvases overlays again when it goes, which puts this one back at the
    // middle of the screen.
    EXPECT_EQ(host.object().position(), deep(screenSize() / 2.0f));
}

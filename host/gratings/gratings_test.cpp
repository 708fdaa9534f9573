/*
 * Checks gratings from name to picture: which scenes get one, what a name draws, how it moves, and
 * what happens when the table or the pictures cannot be had. The fixture sets the wanted name,
 * opens a small scene and finds the grating that was laid over it, then describes its three layers
 * as text that tests can compare. Pictures arrive over several frames, so tests wait for them
 * before they judge. Movement is measured in simulated time. Resources come from a local folder,
 * except where a test puts its own server in their place.
 */
#include <gmock/gmock.h>

#include "core/media/asset_bundle.h"
#include "core/packages/native_scene_config.h"
#include "engine/device/window.h"
#include "engine/ui/pointer_events.h"
#include "host/gratings/raster_manager.h"
#include "host/host_test.h"
#include "host/hot_update_controller.h"

class GratingTest : public HostTest {
protected:
    GratingTest() {
        setLogPrinted(LogLevel::exception);
        resizeWindow(1920, 1080);
        HttpsConfig::ResourceUrl = HttpsConfig::FallbackUrl =
            "file://" + contentFolder() + "/../media/VistaCoachPlus";
    }
    // The name is static, and would otherwise lay a grating over the scenes of later tests.
    ~GratingTest() override { GameStatic::RasterCNName.clear(); }

    // Opens a game of a course with this grating and waits until it shows.
    void open(const std::string& name) {
        // Set before the scene opens, because the name is read when the scene has loaded.
        GameStatic::RasterCNName = name;
        openScene("  - Canvas: {Canvas: {}, children: [Star: {Image: {}, Button: {}}]}\n");
        grating = findOne<RasterManager>();
        // No grating at all is a valid result that some tests expect. A film shows in the player
        // and not in the layers, so either one ends the wait.
        if (grating) waitFor([&] { return !pictures().empty() || grating->player->object().on(); });
    }
    Object& layer(int number) { return *grating->TypeRun->TypeTransform[size_t(number)]; }
    // Layers with what they show: "0 stripes" or "2 balls balls_switch".
    std::string pictures() {
        // Layers that show nothing are left out, so an empty text means that no picture is
        // visible.
        std::string all;
        for (int number = 0; number < 3; number++) {
            std::string shown;
            for (auto& image : layer(number).getAllBelow<Image>())
                if (image->on() && image->picture) shown += " " + image->picture.name();
            if (!shown.empty()) all += std::to_string(number) + shown;
        }
        return all;
    }
    Ref<RasterManager> grating;
};

TEST_F(GratingTest, NamesSayWhatIsDrawn) {
    // Outside training a name alone lays no grating.
    HotUpdateController::Instance->ButtonEnterTraining();
    // A name that the table lacks falls back to the usual row.
    open("不知道的");
    struct Case {
        RasterTypeConfig::OldRaster step;
        std::string pictures;
        // A 0 leaves the value unchecked.
        float pixelsPerUnit, clipSpeed;
    };
    using Type = RasterTypeConfig;
    const std::string balls = "outerglowball_whiteandredandblue";
    EXPECT_EQ(pictures(), "0 " + balls) << "the default one";
    // The leading word sets the pixels per unit and is dropped from the picture's name: minuteness
    // gives 20, crude 80, coarse 100, and no such word 60. Left and Up draw on layer 0, turning
    // ones on layer 1 and type 7 on layer 2, while type 8 shows nothing. Upper and lower case make
    // no difference.
    for (const Case& one : std::vector<Case>{
             {{"", "minuteness_" + balls, Type::Left, 100}, "0 " + balls, 20},
             {{"", "crude_oblique_redandblue", Type::Up, 100}, "0 oblique_redandblue", 80},
             {{"", "coarse_vertical_blackandwhite", Type::Clockwise, 3}, "1 vertical_blackandwhite", 100, 3},
             {{"", "rotationswitch_blackandwhite", Type::InverseTime, 250},
              "1 blackandwhite blackandwhite_switch",
              100,
              1},
             {{"", "Pictureswitch_Easy_blackandwhite", 7, 400},
              "2 blackandwhite blackandwhite_switch",
              100,
              2},
             {{"", "Pictureswitch_General_redandwhiteandblue", 7, 120},
              "2 redandwhiteandblue redandwhiteandblue_switch1 redandwhiteandblue_switch2",
              0,
              0.1f},
             {{"", "PICTURESWITCH_different_outerglowball_redandblackandwhite", 7, 100},
              "2 outerglowball_redandblackandwhite outerglowball_white outerglowball_red",
              0,
              0.1f},
             {{"", "vertical_blackandwhite", 8, 100}, "", 60},
         }) {
        SCOPED_TRACE(one.step.RasterName);
        grating->TypeRun->InitSet(one.step);
        waitFor([&] { return pictures() == one.pictures; });
        if (one.pixelsPerUnit > 0) EXPECT_EQ(grating->get<Canvas>()->pixelsPerUnit, one.pixelsPerUnit);
        if (one.clipSpeed > 0)
            EXPECT_EQ(layer(one.pictures[0] - '0').get<ClipPlayer>()->speed, one.clipSpeed);
    }
    // The grating covers the middle of the screen, yet the first thing found under a pointer there
    // has to be the game's button.
    EXPECT_EQ(uiUnder(screenSize() / 2.0f).at(0)->name, "Star") << "the child plays through it";
}

TEST_F(GratingTest, MovesWithTheGame) {
    HotUpdateController::Instance->ButtonEnterTraining();
    open("中斜条黑白光栅向左运动慢");
    TypeRunRaster& run = *grating->TypeRun;
    auto low = [&] { return layer(0).rectangle()->offsetMin(); };
    float start = low().x;
    runSeconds(1);
    // This grating runs 200 units to the left in a second.
    EXPECT_NEAR(low().x - start, -200, 5);
    // A game that stops time must stop its grating too.
    setTimeScale(0);
    start = low().x;
    runSeconds(1);
    EXPECT_EQ(low().x, start);
    setTimeScale(1);
    float farthest = 0;
    // Three screen widths are 5760 units, which take 28.8 seconds at this speed, so 35 seconds
    // include the jump back. Without it the layer would end near -7200.
    for (int i = 0; i < 35 * 60; i++) runFrame(1.0 / 60, false), farthest = std::min(farthest, low().x);
    EXPECT_NEAR(farthest, -3 * 1920, 10) << "then from the start again";
    EXPECT_GT(low().x, -3000);

    run.InitSet({"", "vertical_blackandwhite", RasterTypeConfig::Clockwise, 30});
    float angle = layer(1).localAngles().z;
    runSeconds(1);
    // Adding 360 before the remainder covers a step through zero: from 10 to 340 degrees gives 30,
    // not -330.
    EXPECT_NEAR(std::fmod(angle - layer(1).localAngles().z + 360, 360), 30, 1);
    // 1.2 times 1920 is 2304, a little more than the screen's diagonal of about 2203, so no corner
    // is bared while it turns.
    EXPECT_GE(layer(1).rectangle()->width(), 1920 * 1.2f);

    // The tiles of changing pictures grow and shrink within 30 s.
    run.InitSet({"", "Pictureswitch_General_redandwhiteandblue", 7, 100});
    // Both begin outside the expected range, so the first frame replaces them.
    float least = 1000, most = 0;
    for (int i = 0; i < 30 * 60; i++) {
        runFrame(1.0 / 60, false);
        least = std::min(least, run.RasterCanvas->pixelsPerUnit);
        most = std::max(most, run.RasterCanvas->pixelsPerUnit);
    }
    EXPECT_NEAR(least, 20, 1);
    EXPECT_NEAR(most, 170, 1);
}

TEST_F(GratingTest, ATurningOneCoversAnUprightScreen) {
    resizeWindow(1080, 1920);
    HotUpdateController::Instance->ButtonEnterTraining();
    open("大竖条黑白光栅顺时针旋转慢");
    const Vec2 screen = grating->TypeRun->RasterUiRect->size();
    // Makes sure that the canvas really is upright, or the next check would prove nothing new.
    ASSERT_GT(screen.y, screen.x);
    // Turned on its side, the layer's width has to span the screen's height, and in between its
    // diagonal.
    EXPECT_GE(layer(1).rectangle()->width(), glm::length(screen));
    resizeWindow(1920, 1080);
}

TEST_F(GratingTest, CombinationsTakeTurns) {
    HotUpdateController::Instance->ButtonEnterTraining();
    open("红蓝光栅组合");
    std::vector<std::string> seen;  // one second before each change, and one after it
    // The looks fall at about 29, 31, 59, 61, 89 and 91 seconds, around changes at 30, 60 and 90.
    for (double pause : {29, 2, 28, 2, 28, 2}) {
        runSeconds(pause);
        waitFor([&] { return !pictures().empty(); });
        seen.push_back(pictures());
    }
    // The second and third looks share one grating, the fourth and fifth the next, and the sixth
    // is back at the first. The count below rules out that all are simply the same.
    EXPECT_THAT(seen, testing::ElementsAre(seen[0], seen[1], seen[1], seen[3], seen[3], seen[0]));
    EXPECT_EQ(std::set(seen.begin(), seen.end()).size(), 3u);
}

TEST_F(GratingTest, CoursesHaveTheOneThatTheServerNames) {
    // The type is looked up by the name of the scene that open() loads, so changing it here
    // decides what the next open() gets.
    NativeSceneManager::GetInstance().Configs = {
        {.SceneName = "Test", .type = NativeSceneConfig::Type::FusedVision}};
    open("中斜条黑白光栅向左运动慢");
    EXPECT_FALSE(grating) << "no course";
    // In training a name is enough, whatever the type of the scene.
    HotUpdateController::Instance->ButtonEnterTraining();
    open("黑白水波动画");
    EXPECT_TRUE(grating->player->object().on());
    open("");
    EXPECT_FALSE(grating);
    // For this type the grating comes even without a name, and also without training.
    NativeSceneManager::GetInstance().Configs[0].type = NativeSceneConfig::Type::Amblyopia;
    open("");
    EXPECT_TRUE(grating) << "any one will do";
    HotUpdateController::Instance->ButtonExitTraining();
    open("");
    EXPECT_TRUE(grating) << "from the testers' menu";
    NativeSceneManager::GetInstance().Configs[0].type = NativeSceneConfig::Type::Other;
    open("黑白水波动画");
    EXPECT_FALSE(grating);
}

TEST_F(GratingTest, AnErrorInPlaceOfTheTableDoesNotStay) {
    serve("/Resources/TextAsset/Other/OldAllRasterData.txt", R"({"code":500})");
    // Only the first address gives the error. The fallback still leads to the local folder with
    // the real table.
    HttpsConfig::ResourceUrl = server.content();
    HotUpdateController::Instance->ButtonEnterTraining();
    GameStatic::RasterCNName = "粗横条黑白光栅向下运动慢";
    openScene("  - Nothing: {}\n");
    auto& all = RasterAllManager::GetInstance();
    waitFor([&] { return all.IsOldAllRaster(); });
    // The usual row runs to the left, so Down proves that the row came from the table.
    EXPECT_EQ(all.FindCNNameRaster(GameStatic::RasterCNName).RasterTypeID, RasterTypeConfig::Down);
    // A saved error would be read again in place of the table.
    EXPECT_FALSE(fileExists(PathStatic::PersistentDataPath::TEXTFILE() + "/OldAllRasterData.txt"));
}

TEST_F(GratingTest, WithoutANetworkThereIsNone) {
    // Both addresses lead to the test's server, so there is no fallback that could supply the
    // pictures.
    HttpsConfig::ResourceUrl = HttpsConfig::FallbackUrl = server.content();
    HotUpdateController::Instance->ButtonEnterTraining();
    GameStatic::RasterCNName = "条纹红白蓝光栅大小切换慢";
    openScene("  - Nothing: {}\n");
    grating = findOne<RasterManager>();
    waitFor([&] { return !grating->TypeRun->object().on(); });
    size_t requests = server.reports("/VistaCoachPlus/AssetBundle").size();
    // Ten simulated seconds, with a little real time in each frame for answers to arrive. A
    // grating that asked again in every frame would go far beyond the six extra requests.
    for (int i = 0; i < 100; i++)
        runFrame(0.1, false), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_LE(server.reports("/VistaCoachPlus/AssetBundle").size(), requests + 6);
    EXPECT_EQ(pictures(), "");
}

#include "games/vision/odd_plane/odd_plane.h"

#include "engine/device/window.h"
#include "engine/physics/body.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::odd_plane {
namespace {

TEST(OddPlaneProgress, WavesGrowAndPayMore) {
    Progress run;
    for (int points : {2, 3, 4, 5, 6, 7, 8, 9, 10, 11}) {
        const int before = run.Score;
        run.winWave();
        EXPECT_EQ(run.Score - before, points);
    }
    EXPECT_EQ(run, (Progress{5, 9.5f, 0, 65}));

    run = {12, 2.5f, 1, 0};
    run.winWave();
    EXPECT_EQ(run, (Progress{4, 10, 2, 1 + 144 * 2}));
}

class OddPlaneTest : public GameTest {
protected:
    OddPlaneTest() { resizeWindow(1920, 1080); }
    ~OddPlaneTest() override { goHome(); }

    void goHome() {  // or the next one would find the game in play
        if (shell()) shell()->leave(true);
    }
    void start(int level) {
        goHome();
        open("PlaneAlliance", level, true);
        tapButton("开始");
    }
    static Ref<PlaneAlliance_Item> waitFor(bool odd) {
        for (int i = 0; i < 300; i++, runSeconds(0.1))
            for (auto& plane : findAll<PlaneAlliance_Item>())
                if (plane->IsPlaneAlliance == odd && plane->object().position().y < 2) return plane;
        return {};
    }
    void winWave() {
        Ref<PlaneAlliance_Item> odd = waitFor(true);
        tapOn(odd->object());
        for (int i = 0; i < 40 && odd; i++) runSeconds(0.1);
        ASSERT_FALSE(odd) << "no new wave";
        runSeconds(0.1);
    }
};

TEST_F(OddPlaneTest, TheRunGoesOnFromWaveToWaveUntilAWrongTap) {
    for (auto [level, drag] : {std::pair{0, 10.0f}, {1, 7.0f}, {2, 3.0f}}) {
        start(level);
        winWave();
        winWave();
        EXPECT_EQ(GameStatic::GameTrainScore, "5");
        EXPECT_EQ(shell()->score->text, "5");
        EXPECT_EQ(Progress::stored().CreatCount, 6);

        Ref<PlaneAlliance_Item> common = waitFor(false);
        EXPECT_FLOAT_EQ(common->get<Body>()->drag, drag);
        tapOn(common->object());
        runSeconds(1);
        EXPECT_TRUE(shell()->overPage->on());
        EXPECT_EQ(shell()->overScore->text, "5");
        EXPECT_EQ(LocalPrefs::GetInt("PlaneAllianceBestScore"), 5);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
        EXPECT_EQ(Progress::stored(), Progress());
    }
}

TEST_F(OddPlaneTest, OnePlaneDiffersNoneIsHiddenAndLettingItThroughLoses) {
    Progress{12, 10, 0, 44}.store();
    start(0);
    runSeconds(12);
    const auto planes = findAll<PlaneAlliance_Item>();
    ASSERT_EQ(planes.size(), 12u);
    int red = 0;
    for (auto& a : planes) {
        red += a->RedSprite->on();
        EXPECT_NE(a->RedSprite->on(), a->GreenSprite->on());
        for (auto& b : planes) {
            if (a == b) continue;
            EXPECT_EQ(a->RedSprite->picture != b->RedSprite->picture,
                      a->IsPlaneAlliance || b->IsPlaneAlliance);
            EXPECT_GT(glm::distance(a->object().position(), b->object().position()), 1.9f);
        }
    }
    EXPECT_TRUE(red > 0 && red < 12);
    EXPECT_TRUE(eyesApart());

    runSeconds(25);
    EXPECT_EQ(shell()->overScore->text, "44");
}

TEST_F(OddPlaneTest, ALaterCourseGoesOnAtOnceWithTheStoredSkinAndLevel) {
    LocalPrefs::SetInt("PlaneAllianceSkinsDropdown", 4);
    LocalPrefs::SetInt("PlaneAllianceCreatCount", -7);  // damaged
    start(2);
    winWave();
    open("PlaneAlliance", 0, true);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(shell()->level(), 2);
    EXPECT_EQ(Progress::stored(), (Progress{5, 10, 0, 2}));
    const auto& skin = findOne<PlaneAlliance_GameManager>()->SkinList[4].Skins;
    EXPECT_EQ(std::ranges::count(skin, waitFor(false)->RedSprite->picture.name()), 1);

    shell()->leave(true);
    runSeconds(0.1);
    EXPECT_TRUE(shell()->startPage->on());
}

TEST_F(OddPlaneTest, AllItsPicturesExist) {
    open("PlaneAlliance", 0);
    Ref<PlaneAlliance_GameManager> manager = findOne<PlaneAlliance_GameManager>();
    for (const std::string& sky : manager->BGSprites) EXPECT_TRUE(pictureExists(sky)) << sky;
    for (const auto& skin : manager->SkinList)
        for (const std::string& plane : skin.Skins) EXPECT_TRUE(pictureExists(plane)) << plane;
}

}  // namespace
}  // namespace vision::odd_plane

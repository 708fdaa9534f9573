/*
 * Plays the afterimage exercises through their scenes, by pressed buttons and by letting time run,
 * and checks the lights, the stored choices and the end of each run. Stored values are set before
 * a scene opens, because the games read them on their way in. The waits are slightly longer than
 * the phases they cover, so each check falls just behind a change and not on it.
 */
#include <set>

#include "games/vision/afterimage_flash/afterimage_flash.h"
#include "games/vision/afterimage_flash/picture_flip.h"
#include "games/vision/test_exercise.h"

namespace vision::afterimage_flash {

class AfterimageFlashTest : public ExerciseTest {
protected:
    // The first press must not start the exercise yet; only the second one lets it begin.
    void startByHand(const std::string& scene) {
        open(scene, 3, true);
        press("BtnStart");
        EXPECT_FALSE(shell()->running());
        press("准备好了");
    }
    // Leaves out the slots that are off, so a comparison with a list of one picture also proves
    // that the others are hidden.
    static std::vector<Picture> shown(const std::vector<Ref<Image>>& slots) {
        std::vector<Picture> pictures;
        for (auto& slot : slots)
            if (slot->object().on()) pictures.push_back(slot->picture);
        return pictures;
    }
};

TEST_F(AfterimageFlashTest, GroupsGoOnFromRunToRunAndWrapAround) {
    // The last of 24 groups, so that the run crosses the wrap: its 15 phases show groups 23, 0 and
    // 1, five slots each.
    LocalPrefs::SetInt("AERound", 23);
    startByHand("AfterimageFlash");
    auto game = findOne<AEManager>();
    ASSERT_EQ(game->Skins->size(), 24u);
    for (auto& group : *game->Skins)
        for (auto& name : group.Sprites) EXPECT_TRUE(pictureExists(name)) << name;
    for (int phase = 0; phase < 15; phase++) {
        // Phase 7, for example, gives group (23 + 1) % 24 = 0 and slot 2.
        const auto& group = (*game->Skins)[(23 + phase / 5) % 24].Sprites;
        ASSERT_EQ(shown(game->Imgs), std::vector{findPicture(group.at(phase % 5))}) << phase;
        EXPECT_TRUE(game->Imgs[phase % 5]->object().on());
        EXPECT_FALSE(game->BlackMask->on());
        runSeconds(5.5);
        EXPECT_TRUE(game->BlackMask->on());
        EXPECT_TRUE(game->running());
        // One past the last group is stored as it is; the next DisplayPic turns it into 0.
        if (phase == 4) EXPECT_EQ(LocalPrefs::GetInt("AERound"), 24);
        runSeconds(2.53);
    }
    EXPECT_TRUE(canRead("训练完成"));
    // After the wrap groups 0 and 1 were shown to their last slot, so 2 comes next.
    EXPECT_EQ(LocalPrefs::GetInt("AERound"), 2);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");

    press("再玩一次");
    EXPECT_EQ(shown(findOne<AEManager>()->Imgs)[0].name(), (*findOne<AEManager>()->Skins)[2].Sprites[0]);
}

TEST_F(AfterimageFlashTest, SettingsHoldTheCycleInTheDarkAndStopItsTime) {
    open("AfterimageFlash");
    runSeconds(6);
    press("BtnSetting");
    // The dark that began at 5 s runs out in this time, and the routine then waits for the
    // exercise to run again. That is why the light is back as soon as the settings close.
    runSeconds(200);
    EXPECT_TRUE(findOne<AEManager>()->BlackMask->on());
    press("继续");
    EXPECT_FALSE(findOne<AEManager>()->BlackMask->on());
    // The count goes on from about 6, so lights begin near 6, 14 and so on up to 118. At 124 that
    // last phase still runs; the check near 126 ends it.
    runSeconds(118);  // the counted time is over, but the phase runs out
    EXPECT_TRUE(shell()->running());
    runSeconds(3);
    EXPECT_TRUE(shell()->overPage->on());
}

TEST_F(AfterimageFlashTest, ASkinGivesFourDifferentPicturesEachTime) {
    LocalPrefs::SetInt("AImproveSkin", 3);
    startByHand("AfterimageSkins");
    EXPECT_TRUE(AssetBundleManager::GetInstance().IsAssetBundleFile("travel"));
    std::set<std::string> all;
    for (int phase = 0; phase < 12; phase++) {
        std::set<std::string> names;
        for (auto& picture : shown(findOne<AImproveManager>()->Pic)) names.insert(picture.name());
        // A set drops equal names, so four are left only if all four pictures differ.
        EXPECT_EQ(names.size(), 4u);
        all.merge(names);
        // Twelve times 10.03 s make 120.36 s, just past the two minutes, so the end page is there
        // after the loop.
        runSeconds(10.03);
    }
    EXPECT_GT(all.size(), 16u);
    EXPECT_TRUE(shell()->overPage->on());
}

TEST_F(AfterimageFlashTest, WithoutItsSkinNoExerciseRuns) {
    HttpsConfig::ResourceUrl += "/nothing";
    open("AfterimageSkins");
    runSeconds(0.2);
    EXPECT_TRUE(shell()->startPage->on());

    startByHand("AfterimagePictures");
    runSeconds(10);
    // The time stands still because it counts only once the pictures have come.
    EXPECT_EQ(findOne<PSTGameController>()->TotalTime, 120);
    press("BtnSetting");
    press("BtnHome");
    EXPECT_TRUE(shell()->startPage->on());
}

TEST_F(AfterimageFlashTest, TheFlipShowsEachPictureTwiceAndStartsAtOnceOnlyAfterItsOwnRestart) {
    open("AfterimagePictures");
    EXPECT_TRUE(shell()->startPage->on());
    startByHand("AfterimagePictures");
    auto game = findOne<PSTGameController>();
    std::set<std::string> seen;
    for (int showing = 0; showing < 23; showing++) {
        // insert reports a new name at even showings only: 0 and 1 share a picture, 2 brings
        // another.
        EXPECT_EQ(seen.insert(game->Item->picture.name()).second, showing % 2 == 0) << showing;
        EXPECT_TRUE(game->Item->object().on() && game->BlackPanel->color == Color::white);
        runSeconds(3.5);
        EXPECT_TRUE(!game->Item->object().on() && game->BlackPanel->color == Color::black);
        runSeconds(1.51);
    }

    press("BtnSetting");
    press("Toggle");
    EXPECT_EQ(game->audioSource->volume, 0);
    EXPECT_EQ(appVolume(), 1);
    // About 115 s are used up by the 23 showings. If these 20 s counted, the run would be over
    // before the settings close; the 5 s after them end it.
    runSeconds(20);
    press("继续");
    EXPECT_TRUE(game->running());
    runSeconds(5);
    press("再玩一次");
    EXPECT_TRUE(shell()->running());
}

TEST_F(AfterimageFlashTest, InAHeadsetAllGoOnByThemselves) {
    for (const char* scene : {"AfterimageFlashVR", "AfterimageSkinsVR", "AfterimagePicturesVR"}) {
        open(scene, 3, true);
        runSeconds(0.2);
        auto first = shell();
        runSeconds(119);
        EXPECT_TRUE(first->running()) << scene;
        runSeconds(2);
        EXPECT_TRUE(first->overPage->on()) << scene;
        runSeconds(2);
        runSeconds(0.2);
        // The reference to the old shell is empty once its scene has gone, so this proves that a
        // new one runs.
        EXPECT_TRUE(!first && shell()->running()) << scene;
    }
}

}  // namespace vision::afterimage_flash

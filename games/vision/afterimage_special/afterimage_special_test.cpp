/*
 * Checks the questions against the clock, at each level and after a pause, and checks that the
 * clips fit into the time they have. The phases count only after the opening words, so their
 * length is waited out first.
 */
#include "games/vision/afterimage_special/afterimage_special.h"

#include "games/vision/test_exercise.h"

namespace vision::afterimage_special {

class AfterimageSpecialTest : public ExerciseTest {
protected:
    Ref<AS_Manager> game() { return findOne<AS_Manager>(); }
    static float openingWords() { return findSound("afterimage_special/做好准备").length(); }
};

TEST_F(AfterimageSpecialTest, AsksForEachPictureOnceAtTheLevelsPace) {
    struct Case {
        int hostLevel;
        const char* choice;
        int level, pictures;
        float phase;
    };
    // The first two cases take the level that follows from the host's; in the third a button on
    // the start page chooses it.
    for (const Case& one : {Case{0, nullptr, 0, 3, 5}, {1, nullptr, 1, 4, 4}, {3, "困难", 2, 5, 3}}) {
        open("AfterimageSpecialTrain", one.hostLevel, true);
        press("BtnStart");
        if (one.choice) press(one.choice);
        press("准备好了");
        EXPECT_EQ(LocalPrefs::GetInt("AfterimageSpecialTrainDiffent", -1), one.level);

        auto row = game()->ImagesTran[one.level];
        ASSERT_EQ(row->childCount(), one.pictures);
        // The extra 0.2 s keeps every later check just behind a switch of the row.
        runSeconds(openingWords() + 0.2);
        for (int i = 0; i < one.pictures; i++) {
            EXPECT_TRUE(row->on());
            runSeconds(one.phase);
            EXPECT_TRUE(!row->on() && game()->running());
            // The last of these waits reaches the switch that ends the game: three pictures at 5 s
            // take 3 * 2 * 5 = 30 s.
            runSeconds(one.phase);
        }
        EXPECT_TRUE(shell()->overPage->on());
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(AfterimageSpecialTest, ARestartTakesTheStoredLevelAndSettingsHoldThePhase) {
    for (auto [stored, level] : {std::pair{2, 2}, {7, 0}}) {
        LocalPrefs::SetInt("AfterimageSpecialTrainDiffent", stored);
        openAgain("AfterimageSpecialTrain", 1);
        press("BtnSetting");
        // Long enough for the opening words to end behind the settings, while frame counts nothing
        // of the phase.
        runSeconds(60);
        EXPECT_TRUE(game()->ImagesTran[level]->on());
        press("继续");
        // One whole phase: 5 s at level 0, 3 s at level 2.
        runSeconds(5 - level);
        EXPECT_FALSE(game()->ImagesTran[level]->on());
    }
}

TEST_F(AfterimageSpecialTest, EveryQuestionIsSaidBeforeThePicturesComeBack) {
    open("AfterimageSpecialTrain");
    // The last row is the longest, so a kind with enough pictures for it serves the others too.
    const int places = game()->ImagesTran.back()->childCount();
    for (auto& kind : *game()->Skins) {
        EXPECT_GE(int(kind.Sprites.size()), places);
        for (int place = 1; place <= places; place++) {
            Sound position = findSound("afterimage_special/" + toText(place));
            Sound word = findSound("afterimage_special/" + kind.Name);
            EXPECT_TRUE(position && word);
            EXPECT_LT(position.length() + word.length(), 3);  // the shortest phase
        }
    }
}

}  // namespace vision::afterimage_special

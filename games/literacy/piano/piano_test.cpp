/*
 * Plays the piano scenes by tapping keys and letting game time run, then checks the notes left,
 * the score and what is stored. Two of the tests open no scene and hold the melody data and the
 * points to fixed tables. The others open a scene and read the score component, the shell and the
 * stored preferences. Where a preference picks the melody, it is set before the scene opens.
 */
#include "games/literacy/piano/piano.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::piano {
namespace {

class Piano : public GameTest {
protected:
    // Looked up on every call, since opening a scene or playing again may put another component in
    // its place.
    Piano_Melody& score() { return *findOne<Piano_Melody>(); }
    void press(const std::string& pitch) { tapOn(*findObject(pitch)); }

    // Each note as it reaches the line.
    void playAll() {
        // Stops with the last note or with the round, so a round that ends early cannot leave it
        // looping. The front note is also the first of its pitch, so its key takes that very note.
        while (!score().notes().empty() && shell()->running()) {
            const Ref<Piano_Note> next = score().notes().front();
            // Presses less than 1 unit before the line, which costs at most one point, and also
            // when the note is already past it.
            if (score().aboveLine(*next) < 1) tapOn(next->key->object());
            else runSeconds(1.0 / 60);
        }
    }
};

TEST_F(Piano, MelodiesHaveTheirLengthsAndPitches) {
    struct Case {
        size_t notes;
        float sum;
        std::set<std::string> pitches;
    };
    const Case cases[] = {
        {42, 24, {"DO4", "RE4", "MI4", "FA4", "SOL4", "LA4"}},
        {25, 13.5, {"SOL3", "LA3", "SI3", "DO4", "RE4", "MI4", "FA4", "SOL4"}},
        {32, 17, {"SOL3", "DO4", "RE4", "MI4", "FA4", "SOL4", "LA4"}},
        {30, 14, {"SOL3", "SI3", "DO4", "RE4", "MI4", "FA4", "SOL4"}},
        {44, 19.75, {"DO4", "RE4", "MI4", "SOL4", "LA4", "DO5"}},
        {51, 24, {"DO4", "RE4", "MI4", "FA4", "SOL4", "LA4", "DO5"}},
        {53, 17, {"DO4", "RE4", "MI4", "FA4", "SOL4", "LA4", "DO5"}},
        {50, 19, {"DO4", "RE4", "MI4", "SOL4", "LA4", "DO5"}},
        {33, 16.25, {"LA3", "DO4", "RE4", "MI4", "SOL4", "LA4", "DO5"}},
    };
    const auto melodies = loadData<std::vector<Melody>>("piano/melodies.data");
    ASSERT_EQ(melodies->size(), std::size(cases));
    for (size_t i = 0; i < melodies->size(); i++) {
        Case found{};
        for (const auto& [pitch, duration] : (*melodies)[i].tones()) {
            found.notes++;
            found.sum += duration;
            found.pitches.insert(pitch);
        }
        // The sums are compared as exact floats, with no tolerance for rounding.
        EXPECT_EQ(std::tie(found.notes, found.sum, found.pitches),
                  std::tie(cases[i].notes, cases[i].sum, cases[i].pitches));
    }
}

TEST_F(Piano, PointsFallWithTheDistanceFromTheLine) {
    // The cases fit a loss of one point for each 3 units begun, on either side of the line: 0.1
    // costs 1, 15 costs 5. At 90 units the result stays at 0 and does not turn negative.
    for (auto [distance, points] :
         {std::pair{0.f, 10}, {0.1f, 9}, {-2.9f, 9}, {15.f, 5}, {-30.f, 0}, {90.f, 0}})
        EXPECT_EQ(pointsFor(distance), points) << distance;
}

TEST_F(Piano, APressTakesOnlyTheFirstNoteOfItsPitchHoweverFarItIs) {
    open("PianoGame");
    for (auto& key : findAll<Piano_Item>()) EXPECT_TRUE(key->get<SoundSource>()->clip) << key->object().name;
    EXPECT_EQ(findAll<Piano_Item>().size(), 25u);
    // Neither pitch occurs in the first melody, so its 42 notes, set out twice, must all still be
    // there: 84.
    press("DOs4");
    press("SI4");
    EXPECT_TRUE(findObject("SI4")->get<SoundSource>()->playing());
    ASSERT_EQ(score().notes().size(), 84u);

    const Ref<Piano_Note> second = score().notes()[1];
    press("DO4");
    EXPECT_EQ(score().notes().size(), 83u);
    // The first note was the DO4, so the second has moved to the front.
    EXPECT_EQ(score().notes().front(), second);
    EXPECT_EQ(score().Score, 100);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");  // those points are given, not won
}

TEST_F(Piano, ATunePlayedWellEndsByTheTimerWithItsScore) {
    LocalPrefs::SetInt("PianoGameSkinsDropdown", 99);  // no such melody: the first
    open("PianoGame");
    const double start = gameTime();
    playAll();
    const int points = score().Score;
    // The 100 from the start and at least 9 for each of 84 notes make 856.
    EXPECT_GE(points, 100 + 84 * 9);
    // The time that playing took is subtracted, so the check falls 70 seconds after opening. The
    // round must still run then and be over 0.4 seconds later.
    runSeconds(70 - (gameTime() - start));
    EXPECT_TRUE(shell()->running());
    runSeconds(0.4);
    EXPECT_EQ(GameStatic::GameTrainScore, toText(points));
    EXPECT_EQ(LocalPrefs::GetInt("PianoGameBest"), points);
    EXPECT_EQ(shell()->overScore->text, "本场得分：" + toText(points));
    EXPECT_TRUE(shell()->newBestSign->shown());
}

TEST_F(Piano, TheLastNoteOfEveryMelodyReachesTheLineInTime) {
    const auto melodies = loadData<std::vector<Melody>>("piano/melodies.data");
    for (int i = 0; i < int(melodies->size()); i++) {
        LocalPrefs::SetInt("PianoGameSkinsDropdown", i);
        open("PianoGame");
        float sum = 0;
        // Each duration counts twice because the melody is set out twice.
        for (const auto& tone : (*melodies)[i].tones()) sum += 2 * tone.duration;
        const Piano_Note& last = *score().notes().back();
        EXPECT_LT((score().aboveLine(last) + halfWindow) / last.speed, playingTime(sum)) << i;
    }
}

TEST_F(Piano, TheChosenMelodyIsKeptAndTheShortestFitsItsTime) {
    open("FusionPiano", 3, true);
    // Entry 1 has 25 notes, so playing again must start with 50 if the choice was kept.
    findOne<Dropdown>()->set(1);
    tapButton("开始");
    EXPECT_EQ(LocalPrefs::GetInt("FusionPianoSkinsDropdown"), 1);
    playAll();
    EXPECT_TRUE(shell()->running());
    runSeconds(20);
    EXPECT_EQ(shell()->overScore->text, toText(LocalPrefs::GetInt("FusionPianoBest")));
    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_EQ(score().notes().size(), 50u);
    EXPECT_EQ(score().Score, 100);
}

TEST_F(Piano, TwentyMissesEndItAndEachEyeHasItsOwnNotes) {
    for (const std::string scene : {"FusionPiano", "FingerPiano"}) {
        // This is static and outlives a scene, so it is emptied lest the first scene's result pass
        // for the second's.
        GameStatic::GameTrainScore = "";
        open(scene);
        runSeconds(6);
        press("DO4");
        runSeconds(0.2);
        EXPECT_TRUE(eyesApart());
        EXPECT_TRUE(LocalPrefs::HasKey(scene + "SkinIndex"));

        shell()->openSettings();
        runSeconds(0.1);
        const int before = score().Score;
        // While the settings are open, 30 seconds must bring no miss.
        runSeconds(30);
        EXPECT_EQ(score().Score, before);
        shell()->settings->setOn(false);

        runSeconds(25);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
        EXPECT_EQ(shell()->score->text, "0");
        EXPECT_TRUE(shell()->overPage->shown());
    }
}

}  // namespace
}  // namespace literacy::piano

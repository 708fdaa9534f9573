/*
 * Plays the game's real scenes frame by frame, feeding keys, fingers and pad buttons as a child
 * would and reading the result from the controller, the hopper and the stored values. The fixture
 * works out the launch that the next column needs, holds the key until the charge reaches it, and
 * waits for a landing or a death. A scene has to be opened first, since the helpers look up the
 * controller in it anew at each call.
 */
#include "games/jump/column_hopper/column_hopper.h"

#include "engine/draw/world_text.h"
#include "games/jump/column_hopper/menu.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::column_hopper {

class ColumnHopperTest : public GameTest {
protected:
    Ref<VAGameController> game() { return findOne<VAGameController>(); }
    VAPlayer& hopper() { return game()->player(); }

    void begin(const std::string& scene = "VAGame") {
        open(scene);
        waitUntil([&] { return hopper().isLanded; });
    }
    // How full the bar has to be for the next column, which may move meanwhile.
    float needed() {
        // The flight lasts distance / leapSpeed, so a moving column is asked where its top will be
        // at touchdown, not where it is now. For 5 units at equal height that is 1.25 s and a
        // launch of about 12.3.
        Ref<VAColumn> next = game()->nextColumn();
        const Vec2 feet = hopper().object().position();
        const float distance = next->object().position().x - feet.x;
        return launchTo(distance, next->topAt(float(sceneTime()) + distance / leapSpeed) - feet.y);
    }
    void hold(const std::function<bool()>& longEnough) {
        input.feed(KeyPressed{Key::space});
        // This frame must come before the loop: the press has to reach StartJump, which sets
        // startJump and clears the charge left from the last leap. A full charge takes 20 / 30 s,
        // or 40 frames, so the limit of 60 only stops a hold that never ends.
        runFrame(1.0 / 60, false);
        for (int frame = 0; frame < 60 && hopper().startJump && !longEnough(); frame++)
            runFrame(1.0 / 60, false);
        input.feed(KeyReleased{Key::space});
        runFrame(1.0 / 60, false);
        waitUntil([&] { return hopper().isLanded || hopper().isDead; });
    }
    // Lets go so many seconds too early.
    void leap(float early = 0) {
        // Waits until a moving column comes within a launch of 4 to 18. The upper bound leaves
        // room below the full charge of 20 for a release that comes late.
        for (int frame = 0; frame < 400 && (needed() > 18 || needed() < 4); frame++)
            runFrame(1.0 / 60, false);
        // Seconds become launch speed here: 0.04 s early is 1.2 less, and a negative value holds
        // on longer. The need is worked out anew each frame because the column may move.
        hold([&] { return hopper().jumpPower + early * chargeSpeed >= needed(); });
    }
    void leapOn(int columns, float tremble) {
        // The argument is a total for currentDistance, not a number of leaps. The cap ends the
        // loop even if some leaps don't raise that count.
        for (int leaps = 0; leaps < 2 * columns && game()->currentDistance < columns && !hopper().isDead;
             leaps++)
            leap(randomFloat(-tremble, tremble));
    }
    void fallDown() {
        // Column and feet together reach 1.65 to each side, so 1.8 puts the hopper clear of the
        // column's edge, and -3 is below the default deathLineHeight.
        hopper().object().setPosition(Vec2(hopper().object().position().x + 1.8f, -3));
        runSeconds(1);
    }
};

TEST_F(ColumnHopperTest, ATremblingHandGetsFarInBothSets) {
    for (auto [scene, seed] : {std::pair("VAGame", 1), {"IPHGame", 2}, {"VAGame", 3}, {"IPHGame", 4}}) {
        seedRandom(uint32_t(seed));
        begin(scene);
        leapOn(40, 0.04f);
        EXPECT_GE(game()->currentDistance, 25) << scene << ", seed " << seed;
        EXPECT_TRUE(eyesApart()) << scene;
    }
}

TEST_F(ColumnHopperTest, ALeapTooShortOrTooLongEndsTheGame) {
    // With a gap of 5 at equal height, launches from about 8.2 to 16.3 land. A launch of 5 comes
    // down after some 2 units, one of 19 after more than 7.
    for (float launch : {5.0f, 19.0f}) {
        begin();
        for (auto& column : findAll<VAColumn>())
            if (column != game()->lastLandedObject) column->object().setPosition(Vec2(5, -2));
        hold([&] { return hopper().jumpPower >= launch; });
        EXPECT_TRUE(hopper().isDead) << launch;
        EXPECT_EQ(game()->score, 0);
    }
}

TEST_F(ColumnHopperTest, ItStaysWhenTheFingerIsTakenAway) {
    begin();
    for (const std::function<void()>& takeAway :
         {std::function<void()>([] { input.releaseAll(); }), {[&] { shell()->openSettings(); }}}) {
        input.feed(FingerDown{1, {900, 400}});
        // After 0.3 s the charge is about 9, far from a leap by itself. Had the hold gone on,
        // startJump would still be set after the next 0.3 s, and a leap of that strength would
        // still be in the air, so both mistakes show.
        runSeconds(0.3);
        EXPECT_TRUE(hopper().startJump);
        takeAway();
        runSeconds(0.3);
        EXPECT_TRUE(hopper().isLanded && !hopper().startJump);
    }
}

TEST_F(ColumnHopperTest, LandingsNearTheMiddleAddUp) {
    begin();
    // Fixed bonuses keep the sums below independent of the scene's own list.
    game()->landingBonuses = {{0.5f, 100}, {1.5f, 50}};
    VAColumn& column = *game()->nextColumn();
    auto land = [&](float distance) {
        hopper().object().setPosition(Vec2(column.object().position().x + distance, column.top()));
        game()->ChangeScore(column);
        return game()->score;
    };
    auto text = [&] { return game()->bonusText->find("Text")->get<WorldText>()->text; };
    // Landings within 0.5 build a streak that multiplies the 100: 100, then 200, then 300, to 600.
    // The landing at 1 earns a plain 50 and ends the streak, and the one at 2 earns nothing.
    EXPECT_EQ(land(0.2f), 100);
    EXPECT_EQ(land(-0.3f), 300);
    EXPECT_EQ(text(), "+200 2X");
    EXPECT_EQ(land(0.1f), 600);
    EXPECT_EQ(land(1), 650);
    EXPECT_EQ(text(), "+50");
    EXPECT_EQ(land(2), 650);

    // The power-up doubles the score while the streak starts again: 1 x 100 x 2, then 2 x 100 x 2,
    // makes 1250. Passing 1000 takes that much off levelProgress and raises the chance of moving
    // columns once.
    game()->ActivatePowerup(0);
    EXPECT_EQ(land(0), 850);
    EXPECT_EQ(land(0), 1250);
    EXPECT_EQ(game()->levelProgress, 250);
    EXPECT_FLOAT_EQ(game()->movingColumnChance, 0.05f);
    game()->levelProgress = 2400;
    // This landing scores nothing, yet one level is taken off. Only one goes per landing, so 1400
    // stays.
    land(2);
    EXPECT_EQ(game()->levelProgress, 1400);
    runSeconds(10.5);
    EXPECT_EQ(game()->scoreMultiplier, 1);
}

TEST_F(ColumnHopperTest, ASecondLifeGoesOnFromTheLastColumn) {
    begin("IPHGame");
    leapOn(3, 0);
    const int score = game()->score;
    fallDown();
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score));
    EXPECT_EQ(LocalPrefs::GetInt("IPHHighScore"), score);
    EXPECT_EQ(LocalPrefs::GetInt("IPHLongestDistance"), 3);

    runSeconds(0.5);
    tapPad(PadButton::right);
    waitUntil([&] { return hopper().isLanded; });
    EXPECT_EQ(game()->score, score);
    leapOn(4, 0);
    EXPECT_GT(game()->score, score);
    fallDown();
    // The single continue is used up, so the same button now leaves the end page open.
    tapPad(PadButton::right);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_FALSE(isShown("Game/Over/Ways/ButtonContinue"));
    tapButton("再玩一次");
    waitForPlay();
    EXPECT_EQ(game()->score, 0);
}

TEST_F(ColumnHopperTest, TokensUnlockAnimals) {
    // Has to be stored before the menu opens, because the selection reads the amount once, as it
    // starts.
    LocalPrefs::SetInt("VATokens", 7);
    open("VAMenu");
    tapButton("BtnStatistics");
    EXPECT_EQ(textAt("Menu/Statistics/Panel/TextCharacters"), "2");
    EXPECT_EQ(textAt("Menu/Statistics/Panel/TextTokens"), "7");
    tapButton("好的");
    tapButton("Next");
    EXPECT_FALSE(isShown("Menu/Start/TokenIcon"));
    tapButton("Next");
    // With 7 tokens owned, 9 missing means a price of 16.
    EXPECT_EQ(textAt("Menu/Start/TokenIcon/Text"), "9");
    for (int i = 0; i < 3; i++) tapPad(PadButton::left);
    EXPECT_TRUE(isShown("Menu/Start/Animals/Poodle"));
    tapPad(PadButton::south);
    ASSERT_EQ(sceneName(), "VAGame");
    waitForPlay();
    EXPECT_EQ(game()->currentPlayer, 0);
}

}  // namespace jump::column_hopper

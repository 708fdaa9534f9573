/*
 * Plays the real scene by tapping letters and waiting for the tongue. One test catches only right
 * letters until the game is won; the other sets up its own row of letters, to show that the nearer
 * one is caught and that three mistakes end the game.
 */
#include "games/literacy/frog_letters/frog_letters.h"

#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::frog_letters {
namespace {

class FrogLettersTest : public GameTest {
protected:
    void SetUp() override { open("Ribbitta"); }  // the host's flag doesn't start it
    RibbittaGameManager& game() { return *findOne<RibbittaGameManager>(); }
    RibbittaLine& tongue() { return *findOne<RibbittaLine>(); }

    // As a careful child would choose: none before it in the tongue's way.
    Ref<Object> freeLetter() {
        const Vec2 from = flat(tongue().startPoint->position());
        for (auto& floating : findAll<RibbittaLetterMove>()) {
            const Vec2 way = flat(floating->object().position()) - from;
            // The distance stays below the tongue's default reach of 10. The circle must meet one
            // thing only, the letter itself, or something else could be caught first.
            if (floating->letter() == game().wanted() && !floating->isGrabbed && glm::length(way) < 8 &&
                castCircle(from, 0.2f, way, glm::length(way)).size() == 1)
                return floating->object();
        }
        return nullptr;
    }
    void shootAt(Object& object) {
        // The wait also asks running(), since the tongue freezes in mid-flight when the game ends
        // and its flags would then stay set.
        tapOn(object);
        while (game().running() && (tongue().shooting || tongue().returning)) runSeconds(0.05);
    }
};

TEST_F(FrogLettersTest, TwentyRightCatchesEndTheGame) {
    tapButton("开始");
    const double start = gameTime();
    while (game().running() && gameTime() < start + 900) {
        EXPECT_LT(game().ProgressBar->value, 1);
        if (const Ref<Object> letter = freeLetter()) shootAt(*letter);
        else runSeconds(0.3);
    }
    runSeconds(1);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(game().ProgressBar->value, 1);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：100");
    EXPECT_EQ(LocalPrefs::GetInt("RibbittaHistory"), 100);
}

TEST_F(FrogLettersTest, TheTongueTakesTheFirstLetterInItsWayAndThreeWrongOnesEndTheGame) {
    game().DropdownSelect->chosen = 1;
    tapButton("开始");
    const char wrong = game().wanted() == 'a' ? 'b' : 'a';
    // Lies below spawnArea, which begins at y 0, so the letters that spawn and rise stay away from
    // this row.
    Ref<RibbittaLetterMove> behind = game().place(game().wanted(), {-6, -1.4f});
    shootAt(behind->object());
    EXPECT_TRUE(behind) << "no shot in the first second";
    runSeconds(1);
    // A tap on the mouth itself must still come to an end, or shootAt would wait for ever.
    shootAt(*tongue().startPoint);  // has no direction
    tapButton("BtnSetting");
    EXPECT_FALSE(tongue().shooting);
    shell()->settings->setOn(false);

    for (int lives : {2, 1, 0}) {
        // Put back for each shot, as it drifts upwards in the meantime. The wrong letter stands
        // between it and the mouth and is caught in its place.
        behind->object().setPosition(Vec2(-6, -1.4f));
        game().place(wrong, {-2, -1.4f});
        shootAt(behind->object());
        EXPECT_EQ(game().lives(), lives);
    }
    shootAt(behind->object());
    runSeconds(3);
    // The last shot came after the game was over, so the letter must still be there.
    EXPECT_TRUE(behind && shell()->overPage->shown());

    tapButton("再玩一次");
    EXPECT_TRUE(game().running() && std::islower(game().wanted()));
    EXPECT_EQ(LocalPrefs::GetInt("RibbittaSelect"), 1);
}

}  // namespace
}  // namespace literacy::frog_letters

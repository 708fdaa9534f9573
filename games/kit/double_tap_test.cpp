// In all games: some children tap everything twice, and go on tapping when a page opens.
#include "games/kit/each_game.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace {
class GameDoubleTaps : public GameTest {
protected:
    static constexpr double pause = 0.35;  // from one tap to the next

    // What takes it.
    static std::string tap(Vec2 place) {
        // The controls are asked while the finger is still down, as they count only while held.
        // Each name gets a space after it, hence "BtnStart " below.
        feed(FingerDown{1, place});
        std::string taken;
        for (auto& control : findAll<Control>())
            if (control->held()) taken += control->object().name + " ";
        feed(FingerUp{1, place}, pause - twoFrames);
        return taken;
    }
    static std::optional<Vec2> placeOf(const char* button) {
        // The canvases are laid out first, so that the place is right even for a button that has
        // just appeared.
        for (auto& canvas : findAll<Canvas>()) layOutNow(canvas->object());
        Ref<Control> control = findControl(button);
        return control ? std::optional(fingerPlace(*control)) : std::nullopt;
    }
};
}  // namespace

TEST_F(GameDoubleTaps, TheSecondTapOnStartPressesNothingElse) {
    int games = 0;
    inEachGame([&](const std::string& scene) {
        open(scene, 3, true);
        runSeconds(1);
        const std::optional<Vec2> start = placeOf("BtnStart");
        if (!start) return;
        games++;
        tap(*start);
        // A button that came up under the finger after the first tap would be named here.
        const std::string taken = tap(*start);
        EXPECT_TRUE(taken.empty() || taken == "BtnStart ") << taken;  // while it is still loading
    });
    // Scenes without the button are skipped, so the count makes sure that enough were really
    // tested.
    EXPECT_GT(games, 150);
}

TEST_F(GameDoubleTaps, TheEndPageIsSeenBeforeItIsLeft) {
    int games = 0;
    inEachGame([&](const std::string& scene) {
        open(scene, 0);
        runSeconds(2);
        if (!shell() || !shell()->running()) return;
        shell()->overAfter = 0;
        shell()->end(10, true);
        runSeconds(0.4);
        const std::optional<Vec2> again = placeOf("BtnAgain");
        if (!again) return;
        games++;
        // Some 0.4 seconds after the end the button must not answer yet. This tap and another half
        // second later, at about 1.25 seconds, it must, and the tap after that must find nothing
        // to press.
        EXPECT_EQ(tap(*again), "");
        runSeconds(0.5);
        EXPECT_EQ(tap(*again), "BtnAgain ");
        EXPECT_EQ(tap(*again), "");
    });
    EXPECT_GT(games, 100);
}

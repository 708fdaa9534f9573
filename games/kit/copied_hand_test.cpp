// A child that does only what the hint hand does gets its first points, and then more.
#include "games/kit/game_test.h"
#include "games/kit/hint_hand.h"
#include "games/kit/test_play.h"

namespace {
// gains is how often the score has to rise, whatever the size of each rise.
struct Case {
    const char* scene;
    int gains = 2;
};
class CopiedHandTest : public GameTest, public testing::WithParamInterface<Case> {
protected:
    static Ref<HintHand> seen() {
        for (auto& one : findAll<HintHand>())
            if (one->hand->shown()) return one;
        return {};
    }
    // Read from the text on the screen; atoi gives 0 where it does not begin with a number.
    int points() { return std::atoi(shell()->score->text.c_str()); }

    // From where it presses to where it lets go.
    static std::vector<Vec2> watch(const Ref<HintHand>& hand) {
        // Stays empty if the hand goes away before it presses.
        std::vector<Vec2> way;
        // A frame runs after each round, also after continue. Twelve frames in a row without a
        // press or a movement, a fifth of a second, end the way.
        for (int still = 0; hand && hand->hand->shown() && still < 12; runFrame(1.0 / 60, false)) {
            const Vec2 now = placeOnScreen(hand->object());
            // A press after the hand has left its first place belongs to the next showing. While
            // it still presses on the first place, back and front are equal and the recording goes
            // on.
            if (hand->pressedFor() > 0 && way.size() > 1 && way.back() != way.front()) break;
            if (hand->pressedFor() == 0 && way.empty()) continue;
            // way.back() exists here, because frames without a press are skipped as long as the
            // way is empty.
            still = hand->pressedFor() == 0 && now == way.back() ? still + 1 : 0;
            way.push_back(now);
        }
        return way;
    }
};
INSTANTIATE_TEST_SUITE_P(, CopiedHandTest,
                         testing::Values(Case{"WordTrain"}, Case{"CompareSizes"}, Case{"ToneAdventure"},
                                         Case{"CardRemember"}, Case{"JoystickSnake"}, Case{"BallBlaster"},
                                         Case{"FingerPiano"}, Case{"ColorChoice"}, Case{"Pinpoint"},
                                         Case{"LetterBalloons"}, Case{"Symbolic"}, Case{"MathDoctor"},
                                         Case{"AddAndSub"}, Case{"DetectiveGenius"}, Case{"ClockSetting"},
                                         Case{"Maritime"}, Case{"TileMerge"}, Case{"OddTarget"},
                                         Case{"AnimalPicking"}, Case{"FusionFind"}, Case{"TestYourEyes"},
                                         Case{"JigsawPuzzle", 1}, Case{"ThreeLanes"}, Case{"LittleExplorer"},
                                         Case{"GiftCatcher"}, Case{"DownhillSkier"}, Case{"Spiraldrop", 4},
                                         Case{"Towers", 4}, Case{"CurvyPath", 4}),
                         [](auto& info) { return std::string(info.param.scene); });

TEST_P(CopiedHandTest, EarnsPoints) {
    open(GetParam().scene, 0);
    if (!shell()->running()) shell()->play();
    runSeconds(1);
    // If neither play nor a hand has begun, the first choice is taken, at most twice.
    for (int i = 0; i < 2 && !shell()->running() && !seen(); i++) shell()->choose(0), runSeconds(1);
    int gains = 0, before = points();
    for (const double begun = sceneTime();
         gains < GetParam().gains && !shell()->overPage->on() && sceneTime() < begun + 120;) {
        const Ref<HintHand> hand = seen();
        if (!hand) {
            // Time has to run on while there is no hand, or the limit of 120 seconds would not be
            // reached.
            runSeconds(0.1);
        } else if (const std::vector<Vec2> way = watch(hand); !way.empty()) {
            // The finger follows only after watch() has recorded the way to its end.
            trace(way);
            letGo(0.5);
        }
        const int now = points();
        // A fall in the score just moves the mark: 5, 3, 4 is one gain.
        gains += now > before;
        before = now;
    }
    // A game may be won before it has given enough gains.
    EXPECT_TRUE(gains == GetParam().gains || shell()->wonSign->shown());
}

// In games that don't wait for a child the hand stays for more than one point.
struct Quick {
    const char* scene;
    int points;  // of three games
};
class QuicklyCopiedHandTest : public CopiedHandTest {
protected:
    // Returns the highest score seen, so points lost later do not lower it.
    int play() {
        int most = 0;
        while (shell()->running() && sceneTime() < 40) {
            const Ref<HintHand> hand = seen();
            runSeconds(hand ? 0.6 : 0.05);  // until the child answers
            // The hand may have gone or moved during the wait, so it is asked again and touched
            // where it is now.
            if (hand && hand->hand->shown()) holdAt(placeOnScreen(hand->object()), hand->pressTime, 0.15);
            most = std::max(most, points());
        }
        return most;
    }
};
TEST_F(QuicklyCopiedHandTest, EarnsOnePointAfterTheOther) {
    for (const Quick& game : std::vector<Quick>{{"EvasiveVegetable", 6},
                                                {"LineUp", 9},
                                                {"Towers", 7},
                                                {"ChargeJump", 12},
                                                {"VAGame", 900},
                                                {"PerfectAgentGame", 1800},
                                                {"GeometryJump", 12},
                                                {"FruitBounce", 7},
                                                {"OrbitFlap", 7},
                                                {"TempleEscape", 6},
                                                {"Skimvault", 36},
                                                {"WhackMole", 350}}) {
        int all = 0;
        for (uint64_t seed = 1; seed <= 3; seed++) {
            // The stored data goes before the settings are reopened, so that no game begins with
            // what the last one left. The seed is set before the scene opens, so that it already
            // holds while the scene is set up.
            deleteFile(dataFolder());
            reopenSettings();
            seedRandom(seed);
            open(game.scene, 0);
            if (!shell()->running()) shell()->play();
            waitForPlay();
            all += play();
        }
        // The sum is compared, so a poor game can be made up for by the two others.
        EXPECT_GE(all, game.points) << game.scene;
    }
}
}  // namespace

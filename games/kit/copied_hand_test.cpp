// A child that does only what the hint hand does gets its first points.
#include "games/kit/game_test.h"
#include "games/kit/hint_hand.h"
#include "games/kit/test_play.h"

namespace {
class CopiedHandTest : public GameTest, public testing::WithParamInterface<const char*> {
protected:
    static Ref<HintHand> seen() {
        for (auto& one : findAll<HintHand>())
            if (one->hand->shown()) return one;
        return {};
    }
    int points() { return std::atoi(shell()->score->text.c_str()); }

    // From where it presses to where it lets go.
    static std::vector<Vec2> watch(const Ref<HintHand>& hand) {
        std::vector<Vec2> way;
        for (int still = 0; hand && hand->hand->shown() && still < 12; runFrame(1.0 / 60, false)) {
            const Vec2 now = placeOnScreen(hand->object());
            if (hand->pressedFor() > 0 && way.size() > 1 && way.back() != way.front()) break;
            if (hand->pressedFor() == 0 && way.empty()) continue;
            still = hand->pressedFor() == 0 && now == way.back() ? still + 1 : 0;
            way.push_back(now);
        }
        return way;
    }
};
INSTANTIATE_TEST_SUITE_P(, CopiedHandTest,
                         testing::Values("WordTrain", "CompareSizes", "ToneAdventure", "CardRemember",
                                         "JoystickSnake", "FingerPiano", "ColorChoice", "Pinpoint",
                                         "LetterBalloons", "Symbolic", "MathDoctor"),
                         [](auto& info) { return std::string(info.param); });

TEST_P(CopiedHandTest, EarnsPoints) {
    open(GetParam(), 0);
    if (!shell()->running()) shell()->play();
    waitForPlay();
    const int before = points();
    int most = before;
    for (const double begun = sceneTime(); most <= before && sceneTime() < begun + 60;) {
        const Ref<HintHand> hand = seen();
        if (!hand) {
            runSeconds(0.1);
        } else if (const std::vector<Vec2> way = watch(hand); !way.empty()) {
            trace(way);
            letGo(0.5);
        }
        most = std::max(most, points());
    }
    EXPECT_GT(most, before);
}
}  // namespace

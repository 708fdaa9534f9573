// A child that does only what the hint hand does gets its first points, and then more.
#include "games/kit/game_test.h"
#include "games/kit/hint_hand.h"
#include "games/kit/test_play.h"

namespace {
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
                         testing::Values(Case{"WordTrain"}, Case{"CompareSizes"}, Case{"ToneAdventure"},
                                         Case{"CardRemember", 1}, Case{"JoystickSnake"}, Case{"FingerPiano"},
                                         Case{"ColorChoice", 1}, Case{"Pinpoint", 1}, Case{"LetterBalloons"},
                                         Case{"Symbolic"}, Case{"MathDoctor"}, Case{"AddAndSub"},
                                         Case{"DetectiveGenius"}, Case{"ClockSetting"}, Case{"Maritime"},
                                         Case{"MazeEater"}, Case{"TileMerge"}),
                         [](auto& info) { return std::string(info.param.scene); });

TEST_P(CopiedHandTest, EarnsPoints) {
    open(GetParam().scene, 0);
    if (!shell()->running()) shell()->play();
    runSeconds(1);
    for (int i = 0; i < 2 && !shell()->running() && !seen(); i++) shell()->choose(0), runSeconds(1);
    int gains = 0, before = points();
    for (const double begun = sceneTime();
         gains < GetParam().gains && !shell()->overPage->on() && sceneTime() < begun + 120;) {
        const Ref<HintHand> hand = seen();
        if (!hand) {
            runSeconds(0.1);
        } else if (const std::vector<Vec2> way = watch(hand); !way.empty()) {
            trace(way);
            letGo(0.5);
        }
        const int now = points();
        gains += now > before;
        before = now;
    }
    EXPECT_TRUE(gains == GetParam().gains || shell()->wonSign->shown());
}
}  // namespace

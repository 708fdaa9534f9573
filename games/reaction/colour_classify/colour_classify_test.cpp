#include "games/reaction/colour_classify/colour_classify.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/name_has.h"
#include "games/kit/test_play.h"

namespace reaction::colour_classify {
namespace {

class ClassifyTest : public GameTest {
protected:
    Classify_ColorsGameplayManager& game() { return *findOne<Classify_ColorsGameplayManager>(); }
    int score() { return parseInt(shell()->score->text).value_or(-1); }
    void tap() { tapAt({1300, 200}); }
    void start() {
        open("Classify");
        tapButton("开始");
        waitForPlay();
        runSeconds(0.6);
    }
    // Whether the branch leads the next owlet to another one's door.
    bool leadsWrong() {
        const Object* next = nullptr;
        for (auto& sprite : findAll<Sprite>()) {
            const Object& one = sprite->object();
            const bool falls = nameHas(one, "Owlet") && one.position().y > game().arm->position().y + 0.8f;
            if (falls && (!next || one.position().y < next->position().y)) next = &one;
        }
        const auto& signs = game().gates[size_t(game().openedGate())]->ColorsIndicators;
        return next && std::ranges::none_of(signs, [&](auto& sign) {
                   return sign->object().on() && sign->picture == next->get<Sprite>()->picture;
               });
    }
};

TEST_F(ClassifyTest, EachNewKindWaitsForATapAndBringsALife) {
    start();
    runSeconds(3);  // nothing comes before the child has tapped
    EXPECT_EQ(game().openedGate(), 1);
    EXPECT_EQ(game().lives(), 1);
    EXPECT_EQ(findAll<Classify_Gate>().size(), 2u);
    EXPECT_EQ(game().gates[0]->ColorsIndicators[0]->object().on(), true);
    tap();
    EXPECT_FALSE(game().finger->object().on());
    EXPECT_EQ(game().openedGate(), 0);
    waitUntil([&] { return score() == 1; });
    waitUntil([&] { return game().lives() == 2; });
    EXPECT_TRUE(game().gates[1]->ColorsIndicators[0]->object().on());
    EXPECT_EQ(game().openedGate(), 0);
    tapButton("BtnSetting");
    tapAt({1300, 100});
    tapButton("继续");
    EXPECT_EQ(game().openedGate(), 0);
    EXPECT_TRUE(game().finger->object().on());
}

TEST_F(ClassifyTest, WhoeverSwingsInTimePlaysOnAndSwingingAtRandomEndsIt) {
    for (bool playsWell : {true, false}) {
        start();
        const double begun = sceneTime();
        while (shell()->running() && sceneTime() < begun + 150) {
            runSeconds(playsWell ? 1.0 / 60 : 0.8);
            if (playsWell && !leadsWrong()) continue;
            runSeconds(0.3);
            if (shell()->running()) tap();
        }
        EXPECT_EQ(shell()->running(), playsWell);
        EXPECT_EQ(game().lives(), playsWell ? 6 : 0);
        if (playsWell) EXPECT_GE(score(), 85);
        else runSeconds(1);
    }
    EXPECT_EQ(GameStatic::GameTrainScore, toText(score()));
    EXPECT_EQ(LocalPrefs::GetInt("ClassifyHistory"), score());
    goOn("再玩一次");
    EXPECT_TRUE(shell()->running());  // without the start page
}

TEST_F(ClassifyTest, TheHeadsetIsPlayedByGamepad) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("ClassifyVR");
    waitForPlay();
    waitUntil([&] { return game().lives() == 1; });
    tapPad(PadButton::south);
    waitUntil([&] { return score() == 1; });
}

}  // namespace
}  // namespace reaction::colour_classify

#include "games/vision/card_memory/card_memory.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/test_play.h"

namespace vision::card_memory {
namespace {

struct Set {
    std::string scene, prefix, levelKey;
};
const Set sets[] = {{"CardGame", "CardGame", "CardGameDiffent"},
                    {"CardRemember", "CardRemember", "CardRememberDifferent"},
                    {"DisCardRemember", "CFH", "CFHDifferent"}};

class CardMemoryTest : public GameTest {
protected:
    void play(const Set& set, int difficulty, int grid) {
        LocalPrefs::SetInt(set.prefix + "DropdownLevel", grid);
        open(set.scene, difficulty, true);
        tapButton("开始");
        waitForPlay();
    }
    void waitForBacks() {
        while (!card(0, 0).ButtonCard->usable) runSeconds(0.1);
    }
    CardGame_Card& card(int id, int which) {
        auto cards = findAll<CardGame_Card>();
        std::erase_if(cards, [&](auto& card) { return card->Id != id; });
        return *cards.at(which);
    }
    void turn(CardGame_Card& first, CardGame_Card& second) {
        tapOn(first.object());
        tapOn(second.object());
        runSeconds(1.1);
    }
    std::string score() { return shell()->score->text; }

    ServedSkins skins;
};

TEST_F(CardMemoryTest, AWinCarriesItsScoreOnlyIntoTheNextRound) {
    for (const Set& set : sets)
        for (auto [difficulty, grid, pairs] : {std::tuple{0, 0, 2}, {2, 7, 15}}) {
            SCOPED_TRACE(set.scene + " " + toText(grid));
            play(set, difficulty, grid);
            std::set<std::string> pictures;
            for (auto& card : findAll<CardGame_Card>()) {
                pictures.insert(card->ImageMain->picture.name());
                EXPECT_EQ(card->ImageMain->color, eyeColor(card->Id));
            }
            EXPECT_EQ(int(pictures.size()), pairs);
            if (behindGlasses()) EXPECT_TRUE(eyesApart({"Card"}));
            turn(card(0, 0), card(1, 0));  // in the preview
            EXPECT_EQ(score(), "10");

            waitForBacks();
            for (int id = 0; id < pairs; id++) turn(card(id, 0), card(id, 1));
            const int won = 10 + pairs * (difficulty + 1);
            EXPECT_EQ(GameStatic::GameTrainScore, toText(won));
            EXPECT_EQ(LocalPrefs::GetInt(set.prefix + "History"), won);
            EXPECT_EQ(LocalPrefs::GetInt(set.levelKey), difficulty);

            tapButton("下一关");
            waitForPlay();
            EXPECT_EQ(score(), toText(won));
            tapButton("BtnSetting");
            tapButton("BtnAgain");
            waitForPlay();
            EXPECT_EQ(score(), "10");
        }
}

TEST_F(CardMemoryTest, TheFourthMismatchLosesAtTheHardestLevel) {
    play(sets[1], 2, 3);
    waitForBacks();
    for (int i = 0; i < 3; i++) turn(card(0, 0), card(1, 0));
    EXPECT_EQ(score(), "1");
    EXPECT_TRUE(shell()->running());
    turn(card(0, 0), card(1, 0));
    EXPECT_EQ(score(), "0");
    EXPECT_TRUE(shell()->lostSign->shown());
    EXPECT_FALSE(canRead("下一关"));
}

TEST_F(CardMemoryTest, APairThatTurnsTooLateWinsNothing) {
    play(sets[2], 0, 3);
    EXPECT_EQ(shell()->time->text, "15");
    runSeconds(15.1);
    EXPECT_EQ(shell()->time->text, "180");
    waitForBacks();
    for (int id = 0; id < 5; id++) turn(card(id, 0), card(id, 1));
    while (shell()->time->text != "1") runSeconds(0.05);
    runSeconds(0.7);
    turn(card(5, 0), card(5, 1));
    EXPECT_EQ(score(), "15");
    EXPECT_TRUE(shell()->lostSign->shown());
}

}  // namespace
}  // namespace vision::card_memory

#include "games/literacy/drummer/drummer.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::drummer {
namespace {

class DrummerTest : public GameTest {
protected:
    void SetUp() override {
        open("Drummer");  // the host's flag doesn't start it
        tapButton("开始");
    }
    DrummerGameManager& game() { return *DrummerGameManager::Instance; }
    void hitNextCard() {
        while (!game().cardOverDrum()) runSeconds(0.1);
        tapOn(*game().Drum);
    }
};

TEST_F(DrummerTest, EachStrokeOnACardScoresAndNoWordComesTwice) {
    EXPECT_GT(TextDatas().size(), 300u);
    for (const Word& word : TextDatas()) EXPECT_TRUE(findSound(word.voice)) << word.text;

    runSeconds(1.5);
    tapOn(*game().Drum);  // too early
    EXPECT_EQ(game().PlayerImage->picture, game().PlayerSpriteHit);
    EXPECT_EQ(game().score(), 0);

    std::set<std::string> read;
    for (int i = 0; i < 30; i++) {
        while (!game().cardOverDrum()) runSeconds(0.1);
        read.insert(game().cardOverDrum()->CharacterText->text);
        runSeconds(2);  // time enough for a slow hand, wherever the card came from
        tapOn(*game().Drum);
    }
    EXPECT_EQ(read.size(), 30u);
    EXPECT_EQ(game().score(), 150);
    EXPECT_EQ(game().lives(), 3);
}

TEST_F(DrummerTest, OneStrokeTakesTheOlderOfTwoCards) {
    game().SpawnCharacters();
    Ref<DrummerCharacter> older = game()._characters[0];
    runSeconds(4.9);
    Ref<DrummerCharacter> newer = game()._characters[1];
    tapOn(*game().Drum);
    EXPECT_EQ(game().cardOverDrum(), newer);
    EXPECT_EQ(game().score(), 5);
    runSeconds(1.6);
    EXPECT_FALSE(older);
}

TEST_F(DrummerTest, ThreeLostCardsEndItAndNothingResumes) {
    hitNextCard();
    shell()->openSettings();
    runSeconds(20);
    shell()->settings->setOn(false);
    runSeconds(2.9);
    EXPECT_TRUE(game()._characters.empty());
    runSeconds(6.2);
    EXPECT_EQ(game().lives(), 2);
    runSeconds(9);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：5");
    EXPECT_EQ(LocalPrefs::GetInt("DrummerHistory"), 5);

    shell()->openSettings();
    shell()->settings->setOn(false);
    runSeconds(20);
    EXPECT_EQ(game()._characters.size(), 1u);
    tapButton("再玩一次");
    EXPECT_TRUE(game().running());
}

}  // namespace
}  // namespace literacy::drummer

/*
 * Plays whole columns by tapping the lane buttons and follows the score and the stage of the
 * animal. meet() does one column: it finds a slot that matches or does not, steers there and lets
 * time run until the next column has come. The expected numbers rest on a score that stands at 7
 * when a game starts.
 */
#include "games/vision/growing_animal/growing_animal.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::growing_animal {
namespace {

class GrowingAnimalTest : public GameTest {
protected:
    void play() {
        open("AnimalGrows");
        ASSERT_FALSE(shell()->running());
        tapButton("开始");
    }
    Ref<AnimalGrowsGameManager> game() { return findOne<AnimalGrowsGameManager>(); }
    Object& column() { return game()->MovingObj->object(); }

    // Takes the lane of the player's like, or of another animal, and waits for the next column.
    void meet(bool same) {
        for (auto& slot : column().children()) {
            if ((slot->get<AnimalLooks>()->top->picture == game()->PlayeObj->animal->top->picture) != same)
                continue;
            // Ends only when both heights are exactly equal, so the lanes of player and column
            // must agree to the last bit.
            while (float off = slot->position().y - game()->PlayeObj->object().position().y)
                tapOn(*findObject(off > 0 ? "BtnUp" : "BtnDown"));
            break;
        }
        while (shell()->running() && column().position().x > 0) runSeconds(0.1);
        while (shell()->running() && column().position().x <= 0) runSeconds(0.1);
    }
};

TEST_F(GrowingAnimalTest, EverySecondPointLetsItGrowUntilTimeIsUp) {
    play();
    EXPECT_TRUE(game()->PlayeObj->growth->on());
    runSeconds(1);
    EXPECT_FALSE(game()->PlayeObj->growth->on());
    EXPECT_TRUE(eyesApart());
    const int family = game()->SkinsInGame;
    // Counted in sixes, 9 is 3 and brings stage 1, 11 is 5 and brings stage 2, and 13 is 1 again
    // and starts a family at stage 0.
    for (auto [score, stage] : {std::pair{8, 0}, {9, 1}, {10, 1}, {11, 2}, {12, 2}, {13, 0}}) {
        // Checked before the meeting, so the new family drawn at 13 is not compared.
        EXPECT_EQ(game()->SkinsInGame, family);
        meet(true);
        EXPECT_EQ(game()->Score(), score);
        EXPECT_EQ(game()->PlayerData.stage, stage);
    }
    while (shell()->running()) meet(true);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_GE(game()->Score(), 17);
    EXPECT_EQ(LocalPrefs::GetInt("AnimalGrowsHistory"), game()->Score());
}

TEST_F(GrowingAnimalTest, MistakesLeadBackAndBelowNothingItEnds) {
    play();
    const int family = game()->SkinsInGame;
    meet(false);
    meet(false);
    EXPECT_EQ(game()->Score(), 5);
    // 5 points stand for the last stage, and no new family is drawn on the way down.
    EXPECT_EQ(game()->PlayerData.Sprites, game()->SkinList[family].Players[2].Sprites);
    while (shell()->running()) meet(false);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->overScore->text, "0");

    tapButton("再玩一次");
    EXPECT_EQ(game()->Score(), 7);
    EXPECT_EQ(shell()->time->text, "60");
    EXPECT_EQ(game()->PlayerData.stage, 0);
    EXPECT_EQ(game()->PlayeObj->object().position().y, 0);
    runSeconds(1);
    EXPECT_EQ(game()->Score(), 7);  // the last game's column has left no touch behind
}

TEST_F(GrowingAnimalTest, EachEyeGetsHalfOfEveryAnimal) {
    play();
    auto mass = [](const Picture& layer) {
        float sum = 0;
        // Byte 3 of four is the alpha, which is what the cut balances.
        for (size_t i = 3; i < layer.pixels().bytes.size(); i += 4) sum += layer.pixels().bytes[i];
        return sum;
    };
    for (auto& family : game()->SkinList) {
        EXPECT_EQ(family.Players.size(), 3);
        for (auto& animal : family.Players)
            EXPECT_NEAR(mass(animal.Sprites[0]) / mass(animal.Sprites[1]), 1, 0.05) << family.Name;
    }
}

}  // namespace
}  // namespace vision::growing_animal

/*
 * Plays the snowflake game through its scene with dragged fingers. One test finds twenty pairs and
 * lets the time run out; the other drags a wrong flake in until the game is lost. The helpers look
 * the pieces up anew at each call, because a deal changes what they show. The expected scores
 * build on a start at 5.
 */
#include "games/vision/snowflake_match/snowflake_match.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::snowflake_match {
namespace {

class SnowflakeMatchTest : public GameTest {
protected:
    void play() {
        open("SnowflakeMatch");
        tapButton("开始");
    }
    Ref<SFGameManager> game() { return findOne<SFGameManager>(); }
    SFCenterItem& center() { return *game()->CenterItem; }
    Vec2 middle() { return placeOnScreen(center().object()); }
    // As the child finds it: by its picture.
    Object& flake(Picture picture) {
        for (auto& item : findAll<SFMoveItem>())
            if (item->Sprite->picture == picture) return item->object();
        throw std::runtime_error("no such snowflake");
    }
    Object& wrongFlake() {
        // As long as no flake is found this gives the same one at each call, so its place can be
        // compared with an earlier one.
        auto items = findAll<SFMoveItem>();
        return (*std::ranges::find_if(items, [](auto& item) { return !item->IsRange; }))->object();
    }
};

TEST_F(SnowflakeMatchTest, EachPairGivesTwoPointsAndANewDeal) {
    play();
    for (int deal = 0; deal < 20; deal++) {
        ASSERT_EQ(findAll<SFMoveItem>().size(), 16);
        EXPECT_NE(center().TopSprite->color, center().DownSprite->color);
        // Both are looked up before the first drag: the second one brings a new deal, and then the
        // centre shows other pictures.
        Object &top = flake(center().TopSprite->picture), &down = flake(center().DownSprite->picture);
        const Vec2 home = placeOnScreen(down);
        EXPECT_LT(placeOnScreen(top).x, middle().x);
        EXPECT_GT(home.x, middle().x);
        dragOver(top, {middle()});
        EXPECT_FALSE(top.shown());
        dragOver(down, {middle(), middle() + Vec2(0, 20)});  // the finger goes on, the new deal is left alone
        // Each pair adds 2 to the initial 5: 7 after the first deal, and 5 + 2 * 20 = 45 after the
        // last, which is the best score expected below.
        EXPECT_EQ(game()->Score(), 7 + 2 * deal);
        // The new deal may show this piece again, so it has to lie at home although the finger is
        // still down.
        EXPECT_LT(glm::distance(placeOnScreen(down), home), 1);
    }
    // Longer than the 0.3 seconds in which the new pictures grow into place.
    runSeconds(0.5);
    EXPECT_TRUE(eyesApart({"Globe"}));
    runSeconds(60);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：45");
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(game()->Score(), 5);
}

TEST_F(SnowflakeMatchTest, AWrongOneCostsAtEachEntry) {
    play();
    const Vec2 home = placeOnScreen(wrongFlake());
    // The finger comes in four times, as the step of 30 within the centre is no new entry: 5 - 4 =
    // 1.
    dragOver(wrongFlake(),
             {middle(), middle() + Vec2(30, 0), home, middle(), home, middle(), home, middle()});
    EXPECT_EQ(game()->Score(), 1);
    runSeconds(0.3);
    EXPECT_LT(glm::distance(placeOnScreen(wrongFlake()), home), 1);
    // The fifth entry takes the score from 1 to 0, and with that the game is over.
    dragOver(wrongFlake(), {middle()});
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->overScore->text, "0");
    tapButton("BtnHome");
    runSeconds(0.1);
    EXPECT_TRUE(shell()->startPage->shown());
}

}  // namespace
}  // namespace vision::snowflake_match

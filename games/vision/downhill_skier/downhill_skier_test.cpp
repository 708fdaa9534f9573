/*
 * Skis with simulated thumbs and checks the finish, the crashes, the effect of each kind and the
 * steering. The fixture opens the scene and starts the round. Tests either let products come by
 * themselves and steer with ski, or end the round's timers and place single products with put.
 */
#include "engine/draw/sprite.h"
#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/test_play.h"
#include "games/vision/downhill_skier/skier.h"

namespace vision::downhill_skier {
namespace {

using Kind = SkiAProduct::ItemState;
constexpr Vec2 leftThumb{200, 170}, rightThumb{1720, 170};

class DownhillSkierTest : public GameTest {
protected:
    DownhillSkierTest() {
        LocalPrefs::SetInt("SliderValue", 0);  // nothing is faint when the eyes are compared
        open("DownhillSkier");
        tapButton("开始");
    }
    // Lifts fingers that a test left down, so they do not reach into the next one.
    ~DownhillSkierTest() override { input.releaseAll(); }
    Ref<SkiAManager> game() { return findOne<SkiAManager>(); }
    Vec3 skier() { return game()->Player->position(); }
    Ref<SkiAProduct> put(Kind kind, Vec3 place) {
        Ref<SkiAProduct> item = copy(game()->Product)->get<SkiAProduct>();
        item->Initialize(kind);
        // Must follow Initialize, which draws a random place of its own.
        item->object().setPosition(place);
        return item;
    }
    // With a thumb, towards the next gift or the next obstacle.
    void ski(bool forGifts, double seconds) {
        for (; seconds > 0 && game()->inPlay(); seconds -= 0.1) {
            Vec3 goal{skier().x, -100, 0};
            for (auto& item : findAll<SkiAProduct>()) {
                const Vec3 place = item->object().position();
                // Picks the nearest one still below the skier, that is, the highest. The
                // comparison relies on both gifts standing first in the enum.
                if ((item->kind() <= Kind::GiftBig) == forGifts && place.y < skier().y && place.y > goal.y)
                    goal = place;
            }
            const Vec2 thumb = goal.x < skier().x ? leftThumb : rightThumb;
            // 5 and 1 sixtieths make up the 0.1 seconds that the loop counts off.
            holdAt(thumb, 5.0 / 60, 1.0 / 60);
        }
    }
};

TEST_F(DownhillSkierTest, TheFinishComesAfterAMinute) {
    // Spare lives, so that crashes on the way do not end the game before the line comes.
    game()->setBlood(30);
    ski(true, 59.5);
    EXPECT_FALSE(game()->Terminus->shown());
    // Now at 61.7 seconds: the line set off at 60 and arrives at 61.9, so play still goes on. The
    // last 0.3 seconds pass that point.
    runSeconds(2.2);
    EXPECT_TRUE(game()->Terminus->shown());
    EXPECT_TRUE(game()->inPlay());
    runSeconds(0.3);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_GE(LocalPrefs::GetInt("DownhillSkierHistory"), 50);
}

TEST_F(DownhillSkierTest, ThreeCrashesEndIt) {
    // 61 seconds is short of the finish at 61.9, so it is the crashes that end the game.
    ski(false, 61);
    EXPECT_EQ(game()->Blood(), 0);
    EXPECT_TRUE(shell()->overPage->shown());
}

TEST_F(DownhillSkierTest, WhatEachKindDoes) {
    game()->round.end();  // nothing else comes
    for (auto& item : findAll<SkiAProduct>()) item->object().setOn(false);
    // The scores are running totals: 5, then 5 + 10 = 15, which an obstacle leaves alone while it
    // takes one of the 3 lives.
    for (auto [kind, score, lives] :
         {std::tuple{Kind::Gift, 5, 3}, {Kind::GiftBig, 15, 3}, {Kind::ObstacleBig, 15, 2}}) {
        Ref<SkiAProduct> item = put(kind, skier());
        runSeconds(0.1);
        EXPECT_FALSE(item->object().on());
        EXPECT_EQ(game()->Score(), score);
        EXPECT_EQ(game()->Blood(), lives);
    }

    // It hits with its snowballs from afar, and is silent once it has left.
    game()->setBlood(10);
    Ref<SkiAProduct> monster = put(Kind::Monster, skier() - Vec3(0, 3, 0));
    // Initialize drew a colour at random; this one is chosen by the skier's eye, so the eyesApart
    // check does not hang on chance.
    monster->get<Sprite>()->color = eyeColor(eyeOf(*game()->Player->get<Sprite>()) == Eye::red);
    // In 8 seconds the monster would rise 8 units at 1 a second, time enough to leave the slope
    // and for its last bullets to run out.
    for (int step = 0; step < 80; step++) {
        if (step == 3) EXPECT_TRUE(eyesApart());
        runSeconds(0.1);
        EXPECT_LT(std::abs(monster->object().position().x), game()->MaxX + 0.1f);
    }
    EXPECT_LT(game()->Blood(), 10);
    EXPECT_FALSE(monster->object().on());
    EXPECT_FALSE(findObject("Bullet(Clone)"));
}

TEST_F(DownhillSkierTest, TwoThumbsCancelAndOneThatSlidesOffLetsGo) {
    input.feed(FingerDown{1, leftThumb}, FingerDown{2, rightThumb});
    runSeconds(0.5);
    EXPECT_NEAR(skier().x, 0, 0.05f);  // one came down a frame before the other
    input.feed(FingerUp{2, rightThumb});
    runSeconds(0.5);
    // The finger leaves the left half without going down on the right one, so the skier stops at
    // -1, where half a second at speed 2 took him.
    input.feed(FingerMoved{1, rightThumb});
    runSeconds(0.5);
    EXPECT_NEAR(skier().x, -1, 0.1);
    input.feed(FingerUp{1, rightThumb}, FingerDown{2, rightThumb});
    runSeconds(3);
    // The right edge less the margin of 0.5, about 4.04. From -1 that takes some 2.5 of the 3
    // seconds.
    EXPECT_NEAR(skier().x, 490 / 108.0 - 0.5, 0.01);
}

}  // namespace
}  // namespace vision::downhill_skier

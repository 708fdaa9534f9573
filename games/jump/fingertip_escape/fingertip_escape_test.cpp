/*
 * Checks the pace by its numbers alone, then plays the real scenes through GameTest. The scene
 * tests wait for pieces to turn up, lay one upon another and look at what the game makes of the
 * overlap. They wait with the player's collider off, so that no hit ends the game meanwhile, and
 * turn it on again just before a key is to be taken or an enemy is to strike.
 */
#include "games/jump/fingertip_escape/fingertip_escape.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::fingertip_escape {
namespace {

TEST(FingertipEscapePaceTest, RisesWithoutEndButLeavesASecondBetweenArrivals) {
    Pace pace;
    pace.rise();
    EXPECT_FLOAT_EQ(pace.speed, 5.3f);
    EXPECT_FLOAT_EQ(pace.obstacleSpeed, 2.3f);
    EXPECT_EQ(pace.mostEnemies, 18);
    EXPECT_FLOAT_EQ(pace.keyEvery, 4.9f);
    // 20 seconds plus the root of the new level: 20 + √2 = 21.41.
    EXPECT_NEAR(pace.levelLasts, 21.41, 0.01);
    // enemyEvery has the longest way to its floor: from 8 down to 1 in steps of 0.1 takes 70
    // rises.
    for (int i = 0; i < 100; i++) pace.rise();
    EXPECT_EQ(pace.enemyEvery, 1);
    EXPECT_EQ(pace.obstacleEvery, 1);

    for (int i = 0; i < 200; i++) {
        const Gap gap = drawGap(2.25f, 3, 7);
        EXPECT_GE(gap.width, 3);
        EXPECT_LE(std::abs(gap.middle) + gap.width / 2, 2.2501f);
    }
}

class FingertipEscapeTest : public GameTest {
protected:
    void play(const std::string& scene) {
        open(scene, 3, true);
        tapButton("开始");
    }
    Ref<FingertipEscapeGameManager> game() { return findOne<FingertipEscapeGameManager>(); }
    std::string score() { return shell()->score->text; }
    void put(Component& what, const Component& where) {
        what.object().setPosition(where.object().position());
        // A little time has to pass before physics reports the overlap.
        runSeconds(0.05);
    }
    // Nothing can harm the player until the second is called.
    void hidePlayer() { game()->player->get<Collider>()->setOn(false); }
    void showPlayer() { game()->player->get<Collider>()->setOn(true); }

    template <class Piece>
    Ref<Piece> waitFor(std::function<bool(Piece&)> fits = [](Piece&) { return true; }) {
        // Gives up after 200 seconds of play with an empty Ref. A piece that is still fading in
        // has its collider off and does not count yet.
        for (int frame = 0; frame < 60 * 200; frame++) {
            for (auto& one : findAll<Piece>())
                if (one->template get<Collider>()->on() && fits(*one)) return one;
            runFrame(1.0 / 60, false);
        }
        return {};
    }
};

TEST_F(FingertipEscapeTest, EachEyeGetsItsOwnPieces) {
    for (const char* scene : {"BreakEncirclement", "EscapeFire"}) {
        seedRandom(1);  // each eye has something to see at the end
        play(scene);
        hidePlayer();
        runSeconds(30);
        EXPECT_TRUE(eyesApart()) << scene;
    }
}

TEST_F(FingertipEscapeTest, EnemiesHarmOnceTheyAreThereAndTheNextGameGoesOnAtTheirPace) {
    play("EscapeFire");
    hidePlayer();
    Ref<Pickup> key = waitFor<Pickup>();
    // An obstacle could run the key over or hit the player before the key is taken.
    for (auto& obstacle : findAll<Obstacle>()) obstacle->object().setOn(false);
    showPlayer();
    put(*key, *game()->player);
    EXPECT_EQ(score(), "1");
    hidePlayer();

    using enum FingertipEscapeEnemyType;
    Ref<Enemy> follower = waitFor<Enemy>([](Enemy& one) { return one.kind == Follow; });
    Ref<Enemy> other = waitFor<Enemy>([](Enemy& one) { return one.kind != Follow; });
    // The follower is the one that goes; the enemy it ran into stays.
    put(*follower, *other);
    EXPECT_FALSE(follower->object().on());
    EXPECT_TRUE(other->object().on());

    runSeconds(45);
    const float speed = game()->pace().speed;
    // This takes at least two rises: one gives 5.3, two give 5.6.
    EXPECT_GT(speed, 5.5f);
    other = waitFor<Enemy>();
    other->get<Collider>()->setOn(false);  // as while it fades in
    showPlayer();
    put(*game()->player, *other);
    EXPECT_TRUE(game()->running());
    other->get<Collider>()->setOn(true);
    runSeconds(0.1);
    EXPECT_FALSE(game()->running());
    runSeconds(1.5);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(LocalPrefs::GetInt("EscapeFireHighScore"), 1);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");

    tapButton("再玩一次");
    EXPECT_EQ(score(), "0");
    EXPECT_EQ(game()->pace().speed, speed);
    EXPECT_TRUE(findAll<Enemy>().empty());
}

}  // namespace
}  // namespace jump::fingertip_escape

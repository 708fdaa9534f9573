/*
 * Plays orbit flap in its real scenes and checks its rules and its difficulty. Most tests call
 * openEmpty() to silence the generator, put single things near the player and let time run. The
 * difficulty test instead leaves the generator on and lets simulated hands of varying skill play
 * whole flights. Times and distances in the tests follow from the constants of the player code, so
 * a change there can call for new numbers here.
 */
#include "games/endless_runners/orbit_flap/orbit_flap.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"

namespace endless_runners::orbit_flap {

constexpr Vec2 anywhere{1500, 300};

class OrbitFlapTest : public GameTest {
protected:
    Ref<OrbitFlapGameManager> game() { return findOne<OrbitFlapGameManager>(); }
    OrbitFlapPlayerController& player() { return *game()->playerController; }
    OrbitFlapGeneratorManager& generator() { return *findOne<OrbitFlapGeneratorManager>(true); }
    float height() { return player().object().localPosition().y; }
    bool over() { return game()->GameState() == OrbitFlapGameState::GameOver; }

    void openEmpty() {  // nothing comes by itself
        open("OrbitFlap");
        runSeconds(0.5f);
        generator().setOn(false);
        // Switching the object off is not relied on to end spawning already under way, so its
        // routines are stopped as well.
        generator().stopRoutines();
    }
    // Places are given in the player's own frame, so "ahead" stays right wherever the player is on
    // its way around the planet.
    Ref<Object> put(const Ref<Object>& source, float ahead, float up = 0) {
        return copy(source, player().object().toWorld({ahead, up, 0}));
    }
    Ref<OrbitFlapEnemy> putCrow(float ahead, float up = 0) {
        const auto& apple = *generator().availableFoods[0]->get<OrbitFlapFood>();
        Ref<OrbitFlapEnemy> crow = put(apple.enemyAvailable->object(), ahead, up)->get<OrbitFlapEnemy>();
        // The manager knows only the crows in this list, so one made by hand has to be added to
        // it.
        game()->enemys.push_back(crow);
        return crow;
    }

    // ---- Children who play
    Vec3 seen(const Object& thing) { return player().object().toLocal(thing.position()); }
    // Looks from 0.8 units behind the player to 6 ahead and takes what has the smallest x, so
    // something just passed comes before what follows it. Entries that are already gone are
    // skipped.
    Ref<Object> next() {
        Ref<Object> best;
        float nearest = 6;
        for (auto* list : {&game()->foods, &game()->items})
            for (auto& thing : *list)
                if (thing && seen(*thing).x > -0.8f && seen(*thing).x < nearest)
                    nearest = seen(*thing).x, best = thing;
        return best;
    }
    // Keeps the height of what comes next, off by up to so many units.
    void fly(PlayingHand& hand, float error) {
        Ref<Object> goal;
        float off = 0;
        while (hand.looks(0.04f)) {
            // The error is drawn once for each goal, so the hand misjudges a whole approach in one
            // direction instead of trembling around the right height.
            if (Ref<Object> now = next(); now != goal) goal = now, off = randomFloat(-error, error);
            // The hand presses only if the goal is at least 0.1 above and lets go once it is
            // below. The gap keeps it from tapping without pause at the right height.
            if (!goal || seen(*goal).y + off < 0.1f) continue;
            hand.press(anywhere);
            hand.waitFor([&] { return !goal || seen(*goal).y + off < 0; });
            hand.letGo();
        }
    }
    // As long as the middle one of several flights, and its apples.
    std::pair<float, int> usual(const std::function<void(PlayingHand&)>& play, float late, float most) {
        std::vector<std::pair<float, int>> flights;
        for (int seed = 1; seed <= 7; seed++) {
            seedRandom(seed);
            open("OrbitFlap");
            runSeconds(0.3f);
            const double start = realTime();
            PlayingHand hand(
                {"", late}, [&] { return !over() && realTime() < start + most; }, seed);
            play(hand);
            // Keeps time running until the flight is over or the limit is reached, so a play that
            // returns at once, like the idle one, is still measured in full.
            hand.waitFor([] { return false; });
            flights.emplace_back(float(realTime() - start), orbitFlap().score);
        }
        // Pairs sort by time first, so entry 3 of the 7 is the flight of middle length, with the
        // score of that same flight. One lucky or unlucky seed can't decide the result.
        std::ranges::sort(flights);
        return flights[flights.size() / 2];
    }
};

TEST_F(OrbitFlapTest, IsKindToBeginnersAndLongForGoodPilots) {
    const auto [idle, nothing] = usual([](PlayingHand&) {}, 0, 40);
    EXPECT_GT(idle, 20);
    EXPECT_LE(nothing, 5);
    // The limit of 40 seconds only saves time. It has to stay above the 30 that are expected, as a
    // flight is cut off there.
    EXPECT_GT(usual([&](PlayingHand& hand) { fly(hand, 3); }, 0.3f, 40).first, 30);
    EXPECT_GT(usual([&](PlayingHand& hand) { fly(hand, 1); }, 0.15f, 130).first, 120);
}

TEST_F(OrbitFlapTest, RisesWhileHeldHoversAtTheTopAndFallsBack) {
    openEmpty();
    const float ground = height(), angle = game()->targetCameraController->object().angles().z;
    runSeconds(1);
    // The frame turns by -10 degrees a second, and this second is a whole one.
    EXPECT_NEAR(game()->targetCameraController->object().angles().z, angle - 10, 0.3f);
    EXPECT_TRUE(game()->isPlayerWalking);
    EXPECT_EQ(height(), ground);
    input.feed(FingerDown{1, anywhere});
    runSeconds(0.5f);
    EXPECT_FALSE(game()->isPlayerWalking);
    const float low = height();
    runSeconds(0.5f);
    // While held, the speed is set to force anew in each frame, so half a second lifts the player
    // by about half of force.
    EXPECT_NEAR(height() - low, player().force / 2, 0.15f);
    runSeconds(1.5f);
    const float top = height();
    EXPECT_NEAR(top, player().maxFlyHeight - 0.5f, 0.1f);
    runSeconds(1);
    // Hovering sets the speed to 0, so the height is exactly equal and not just near.
    EXPECT_EQ(height(), top);
    input.feed(FingerUp{1, anywhere});
    runSeconds(0.1f);
    EXPECT_LT(height(), top);
    runSeconds(2);
    // Landing clamps to the starting height, so this is exact too.
    EXPECT_EQ(height(), ground);
}

TEST_F(OrbitFlapTest, MissedApplesBecomeCrowsThatMergeAndStarsHuntThem) {
    openEmpty();
    // Behind the player and high up, so that it can't be eaten.
    put(generator().availableFoods[0], -3, 4);
    runSeconds(0.6f);
    put(generator().availableFoods[1], -3, 4);
    runSeconds(2);
    ASSERT_EQ(game()->enemys.size(), 2);
    Ref<OrbitFlapEnemy> first = game()->enemys[0], second = game()->enemys[1];
    // Laid on top of each other so that they meet at once and merge.
    second->object().setPosition(first->object().position());
    runSeconds(0.2f);
    EXPECT_FLOAT_EQ(first->targetScale, 1.2f * second->targetScale);
    EXPECT_FLOAT_EQ(first->speed, 1.05f * second->speed);
    EXPECT_FALSE(second->look->on());

    put(generator().starItem, 0);
    waitUntil([&] { return game()->enemys.size() == 1; });
    // The star took the leading crow, and the one hidden in the merge is visible again.
    EXPECT_EQ(game()->enemys[0], second);
    EXPECT_TRUE(second->look->on());
    runSeconds(3);
    EXPECT_EQ(game()->enemys.size(), 1);  // a star hunts one
}

TEST_F(OrbitFlapTest, ACrowEndsTheFlightOnceAndOnlyTheFallStillCounts) {
    openEmpty();
    put(generator().availableFoods[0], 0);
    runSeconds(0.1f);
    EXPECT_EQ(orbitFlap().score, 1);
    EXPECT_EQ(GameStatic::GameTrainScore, "1");  // should the course end now
    const int rounds = orbitFlap().rounds;
    putCrow(0);
    runSeconds(0.1f);
    EXPECT_TRUE(player().isDead);
    const float angle = game()->targetCameraController->object().angles().z;
    // A magnet is accepted even after the crash, and the apple it draws brings the score to 2
    // below.
    put(generator().magnetItem, 0);
    put(generator().availableFoods[0], 3);
    runSeconds(1);
    // A second crow during the fall must not start another end: rounds may grow by one only.
    putCrow(0);
    // About 1.1 seconds after the crash. The game is over after 2, which the next second passes.
    EXPECT_FALSE(over());
    runSeconds(1);
    EXPECT_TRUE(over());
    runSeconds(3);
    EXPECT_EQ(game()->targetCameraController->object().angles().z, angle);
    EXPECT_EQ(orbitFlap().rounds, rounds + 1);
    EXPECT_EQ(orbitFlap().score, 2);
    EXPECT_EQ(LocalPrefs::GetInt("OrbitFlapHistory"), 2);
    EXPECT_TRUE(game()->enemys.empty());
}

TEST_F(OrbitFlapTest, AMagnetDrawsCoinsAndWaitsWithTheGame) {
    openEmpty();
    put(generator().magnetItem, 2);
    runSeconds(0.5f);
    EXPECT_FALSE(player().indicator->on());
    put(generator().availableCoins[0], 0, 3);
    runSeconds(0.5f);
    EXPECT_EQ(LocalPrefs::GetInt("OrbitFlapCoin"), 1);
    shell()->openSettings();
    // Twice as long as a magnet holds, so the checks below fail if its time runs on behind the
    // settings.
    runSeconds(20);
    shell()->settings->setOn(false);
    runSeconds(4);
    put(generator().magnetItem, 2);
    runSeconds(7);
    // Without the pause, the first magnet has had more than 11 of its 10 seconds, the second at
    // most 7.
    EXPECT_FALSE(player().indicator->on());  // the second one still holds
    runSeconds(4);
    EXPECT_TRUE(player().indicator->on());
}

TEST_F(OrbitFlapTest, TheSettingsEndTheFlight) {
    openEmpty();
    put(generator().availableFoods[0], 0);
    runSeconds(0.1f);
    tapButton("BtnSetting");
    tapButton("BtnEnd");
    waitUntil([&] { return shell()->overPage->on(); });
    EXPECT_EQ(LocalPrefs::GetInt("OrbitFlapHistory"), 1);
}

TEST_F(OrbitFlapTest, AnotherCharacterTakesItsPlaceAtOnce) {
    open("OrbitFlap", 3, true);
    runSeconds(0.1f);
    orbitFlap().select(2);
    // Sent by hand, as the carousel does when a character is selected.
    OrbitFlapCharacterScroller::ChangeCharacter(2);
    runSeconds(0.1f);
    EXPECT_EQ(findAll<OrbitFlapPlayerController>().size(), 1);
    EXPECT_EQ(player().figure->animal, "cat");
}

TEST_F(OrbitFlapTest, AHeadsetStartsAtOnceAndAgain) {
    open("OrbitFlapVR", 3, true);
    runSeconds(0.5f);
    EXPECT_TRUE(game()->playing());
    game()->GameOver();
    runSeconds(1.5f);
    EXPECT_TRUE(over());
    // The game has to begin again by itself, within 2.5 seconds of its end and without any input.
    runSeconds(1);
    EXPECT_TRUE(game()->playing());
}

}  // namespace endless_runners::orbit_flap

/*
 * Plays the real scenes and checks the run from outside: score, heading, pace and whether the game
 * still goes on. Most cases start on ground that was cleared, then lay a single hole, trap,
 * obstacle or item in the player's way and let time pass. One case plays with a simulated hand
 * that looks at the tiles ahead through the same downward ray that tells free ground from the
 * rest.
 */
#include "games/runners/ground_pack/ground_pack.h"

#include "engine/physics/body3d.h"
#include "games/kit/figure.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/kit/name_has.h"

namespace runners::ground_pack {

class GroundPackTest : public GameTest {
protected:
    ER_GameManager& game() { return *findOne<ER_GameManager>(); }
    ER_PlayerController& player() { return *game().parentPlayerController; }
    Vec3 place() { return player().object().position(); }

    static constexpr Vec2 anywhere{1500, 300};

    void start() {
        open("GroundPack");
        waitForPlay();
    }
    // Nothing on it, now and later.
    void clearGround() {
        ER_Ground& ground = *game().ground;
        ground.obstacleFrequency = ground.hiddenGroundFrequency = ground.trapFrequency = 0;
        ground.replaceItemFrequency = ground.invincibleItemFrequency = ground.goldFrequency = 0;
        for (auto& thing : findAll<ER_ObjectReseter>()) thing->object().setOn(false);
        // Comes after the things are switched off, since a hole is filled only where nothing
        // stands.
        ground.HandleHitReplaceItem();
    }
    // In the place of a tile; an obstacle stands on it. Without a name it is a hole.
    Ref<Object> layAt(Vec3 place, const std::string& name) {
        // The ray goes from height 5 down to -1, and its result is used unchecked, so a tile must
        // already lie at that place.
        const Ref<Object> tile = solidAt({place.x, 5, place.z}, {0, -1, 0}, 6)->object();
        // Traps take the place of the tile, so it goes; an obstacle needs it to stand on.
        if (!name.starts_with("Obstacle")) tile->setOn(false);
        for (auto* kinds : {&game().ground->traps, &game().ground->obstacles})
            for (auto& kind : *kinds)
                if (kind->name == name) {
                    const Ref<Object> thing = copy(kind, place);
                    const Ref<ER_TrapController> trap = thing->get<ER_TrapController>();
                    // Lowered by 5 with a rise of 5, the tile comes up level with the ground. This
                    // has to precede StartActivity, because the routine takes its low point from
                    // the position it finds.
                    if (name == "SinkingTile") thing->move({0, -(trap->originalPosY = 5), 0});
                    if (trap) trap->StartActivity();
                    return thing;
                }
        // No kind has that name, as with the empty one: the caller gets the tile itself, by now
        // switched off unless the name begins with Obstacle.
        return tile;
    }

    // As the child sees it: plain ground with nothing on it.
    static bool isFree(Vec3 cell) {
        const auto hit = solidAt({cell.x, 5, cell.z}, {0, -1, 0}, 6);
        return hit && nameHas(hit->object(), "Ground");
    }
    // How many moves go well with a turn after so many of them.
    static int wayWith(int turnAfter, Vec3 from, Vec3 heading, int sight) {
        for (int i = 0; i < sight; i++) {
            // Taking the heading from (1, 0, 1) swaps the two ways: (0, 0, 1) becomes (1, 0, 0). A
            // turnAfter of 0 turns before the first move, and one beyond the sight never turns.
            if (i == turnAfter) heading = ahead - heading;
            from += heading;
            if (!isFree(from)) return i;
        }
        return sight;
    }
    // Thinks once in each move, and taps when the way ahead ends within its sight.
    void run(PlayingHand& hand, int sight) {
        Vec3 thought{-1000};
        while (hand.looks(0.02f)) {
            // Almost half a tile is added, so that soon after a move begins the rounding gives the
            // cell where it will end: going along z at 3.02, 3.51 becomes 4, and at 4.0, 4.49 is
            // still 4.
            const Vec3 heading = player().heading(), next = glm::round(place() + heading * 0.49f);
            if (next == thought) continue;
            thought = next;
            // Going straight on is fine for the whole sight, so no turn is weighed.
            if (wayWith(100, next, heading, sight) == sight) continue;
            int best = 0, when = 0;
            // Each possible turn is judged over twice the sight, 12 moves for a sight of 6. Only a
            // longer way replaces the best one, so among equals the earliest turn wins.
            for (int turn = 0; turn < sight; turn++)
                if (int way = wayWith(turn, next, heading, sight * 2); way > best) best = way, when = turn;
            // A later turn is left for a later cell, where the choice is made afresh.
            if (when == 0) hand.tap(anywhere);
        }
    }
};

TEST_F(GroundPackTest, WhoLooksAheadRunsOn) {
    const LevelProof proof = prove({.open = [&] { open("GroundPack"); },
                                    .play = [&](PlayingHand& hand) { run(hand, 6); },
                                    .stars = [&]() -> std::optional<int> {
                                        if (game().GameState() == ER_GameState::GameOver) return 0;
                                        return std::nullopt;
                                    },
                                    .atMost = 40,
                                    .hands = {{"exact"}, {"late", 0.15f}}});
    // Both hands, the exact one and the one that is late by 0.15, have to last more than 30
    // seconds.
    for (const LevelProof::Game& one : proof.games) EXPECT_GT(one.seconds, 30) << one.hand;
    waitUntil([&] { return shell()->overPage->on(); });
    const int score = groundPack().score;
    EXPECT_GT(score, 100);
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score));
    EXPECT_EQ(LocalPrefs::GetInt("GroundPackHistory"), score);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + std::to_string(score));
    // The score has to stand still once the run is over, though frames go on.
    runSeconds(3);
    EXPECT_EQ(groundPack().score, score);
}

TEST_F(GroundPackTest, WhoNeverTapsRunsOffTheEdge) {
    start();
    // With no obstacle left to turn the player, it keeps its first heading and must come to the
    // side of the rows.
    clearGround();
    runSeconds(1);
    EXPECT_GE(groundPack().score, 3);
    runSeconds(3);
    EXPECT_FALSE(game().playing());
}

TEST_F(GroundPackTest, TapsAtARoundScoreMakeItHarder) {
    start();
    ER_GameManager& rules = game();
    rules.limitedTrapFrequencyValue = 0.5f;
    rules.ground->trapFrequency = 0.495f;
    rules.ground->obstacleFrequency = rules.limitedObstacleFrequencyValue;
    // None of these scores may change anything: 0 is held back by the lower bound, and 1 to 99 are
    // no multiples of 100.
    for (int score = 0; score < 100; score++) groundPack().score = score, rules.DifficultyConfig();
    EXPECT_EQ(player().movingTime, 0.25f);
    groundPack().score = 100;
    // The first call goes from 0.495 past the limit to 0.505, the second sets it back to 0.5, and
    // the third leaves it there.
    for (float trap : {0.505f, 0.5f, 0.5f}) {
        rules.DifficultyConfig();
        EXPECT_NEAR(rules.ground->trapFrequency, trap, 0.0001f);
        EXPECT_EQ(rules.ground->obstacleFrequency, rules.limitedObstacleFrequencyValue);
    }
    // Three calls took 0.01 each from 0.25.
    EXPECT_NEAR(player().movingTime, 0.22f, 0.0001f);
    for (int i = 0; i < 20; i++) rules.DifficultyConfig();
    EXPECT_EQ(player().movingTime, player().limitedMovingTime);
}

TEST_F(GroundPackTest, EachThingDoesWhatItShould) {
    enum class Fate { runsOn, lost, turns };
    struct Case {
        const char* thing;
        bool invincible;
        Fate fate;
    };
    for (auto [thing, invincible, fate] :
         std::initializer_list<Case>{{"", false, Fate::lost},
                                     {"", true, Fate::turns},
                                     {"FireTrap", false, Fate::lost},
                                     {"FireTrap", true, Fate::runsOn},
                                     {"IceTrap", false, Fate::lost},
                                     {"ThornTrap", false, Fate::lost},
                                     {"ThornTrap", true, Fate::runsOn},
                                     {"SinkingTile", false, Fate::lost},
                                     {"SinkingTile", true, Fate::runsOn},
                                     {"ObstaclePudding", false, Fate::turns},
                                     {"ObstaclePudding", true, Fate::runsOn}}) {
        SCOPED_TRACE(std::string(thing) + (invincible ? " invincible" : ""));
        start();
        clearGround();
        // Set directly, without a star, so no timer ends it and the pace stays as it was.
        player().isInInvincibleMode = invincible;
        // Three cells on, which takes about 0.75 seconds at 0.25 a move, well within the 1.3
        // seconds that follow.
        const Vec3 heading = player().heading(), there = glm::round(place() + heading * 3.0f);
        Ref<Object> put = layAt({there.x, 0, there.z}, thing);
        runSeconds(1.3);
        EXPECT_EQ(game().playing(), fate != Fate::lost);
        EXPECT_EQ(player().heading() == heading, fate != Fate::turns);
        // An obstacle becomes dynamic only when an invincible player pushes it; one that merely
        // turned the player stays as it was.
        if (nameHas(*put, "Obstacle")) EXPECT_EQ(put->get<Body3D>()->type == BodyType::dynamic, invincible);
    }
}

TEST_F(GroundPackTest, AStarSteersUntilTheGroundIsSafeAndAHeartFillsHoles) {
    start();
    clearGround();
    const Vec3 next = glm::round(place() + player().heading() * 2.0f);
    copy(game().ground->invincibleListItemTemplate, Vec3(next.x, 0.3f, next.z));
    runSeconds(0.8);
    ASSERT_TRUE(player().isInInvincibleMode);
    EXPECT_TRUE(isShown("Game/Play/Page/Star"));
    EXPECT_EQ(player().movingTime, player().limitedMovingTime);
    // By now more than the 5 quick seconds have passed since the star was taken, but not yet the 3
    // slower ones after them.
    runSeconds(5);
    EXPECT_EQ(player().movingTime, 0.25f);
    waitUntil([&] { return !player().isInInvincibleMode; });
    ASSERT_TRUE(game().playing());
    const Vec3 here = glm::round(place());
    // Invincibility ends only on a tile with ground on both ways ahead, so both neighbours must be
    // free.
    EXPECT_TRUE(isFree(here + Vec3(1, 0, 0)) && isFree(here + Vec3(0, 0, 1)));

    const Vec3 hole{here.x + 1, 0, here.z + 3}, trap{here.x + 3, 0, here.z + 1};
    layAt(hole, "");
    layAt(trap, "SinkingTile");
    // The bare hole gets its tile back, while the place where the trap stands is left alone.
    game().ground->HandleHitReplaceItem();
    EXPECT_TRUE(isFree(hole));
    EXPECT_FALSE(isFree(trap));
}

TEST_F(GroundPackTest, RowsComeAgainWhole) {
    start();
    clearGround();
    // Without a timer it steers itself away from the edges for the whole 30 seconds, so no taps
    // are needed.
    player().isInInvincibleMode = true;
    runSeconds(30);
    const auto rows = findAll<ER_Ground>().front()->object().children();
    int shown = 0;
    for (auto& row : rows) {
        // The ground's children may also be rows that are switched off or other things, and these
        // do not count.
        if (!row->on() || !nameHas(*row, "Row")) continue;
        shown++;
        for (auto& tile : row->children()) EXPECT_TRUE(tile->on());
    }
    EXPECT_EQ(shown, game().ground->firstRowNumber + game().ground->initialRowNumber + 2);
    EXPECT_TRUE(game().playing());
}

TEST_F(GroundPackTest, ABoughtCharacterRunsAtOnceInItsOwnWay) {
    LocalPrefs::SetInt("ER_Coin", 35);
    open("GroundPack", 3, true);
    tapButton("换角色");
    runSeconds(0.2);
    const auto shop = findOne<ER_CharacterScroller>();
    // Two steps on stands the character named 2(Clone), whose price is 10 * 2 + 10 = 30, which
    // leaves 5 of the 35 coins.
    for (int i = 0; i < 2; i++) shop->ShowNext(), runSeconds(0.5);
    tapButton("购买");
    EXPECT_EQ(groundPack().coins(), 5);
    EXPECT_EQ(LocalPrefs::GetInt("ER_Price2(Clone)"), 1);
    tapButton("选择");
    tapButton("开始");
    runSeconds(0.5);
    EXPECT_TRUE(findOne<Figure>());
    EXPECT_GT(player().playerMesh->position().y, player().object().position().y + 0.1f);

    copy(game().ground->invincibleListItemTemplate, place());
    runSeconds(6);
    // A hopping character gets the length of its jump clip as its pace when the quick part ends,
    // not the 0.25 of those who roll.
    EXPECT_EQ(player().movingTime, 0.3f) << "after the quick part of its star";
}

TEST_F(GroundPackTest, TheHeadsetBeginsAndEndsByItself) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("GroundPackVR", 3, true);
    runSeconds(1);
    EXPECT_TRUE(game().playing());
    EXPECT_GT(groundPack().score, 0);
    // Nobody taps after this: the end page has to show, and the next run has to begin with a score
    // of 0.
    player().Die();
    runSeconds(1.5);
    EXPECT_TRUE(isShown("Game/Over"));
    waitForPlay();
    EXPECT_EQ(groundPack().score, 0);
}

}  // namespace runners::ground_pack

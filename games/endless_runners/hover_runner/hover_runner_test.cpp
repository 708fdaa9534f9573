#include "games/endless_runners/hover_runner/hover_runner.h"
#include "engine/physics/search3d.h"
#include "games/endless_runners/hover_runner/hover_things.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"

namespace endless_runners::hover_runner {

class HoverRunnerTest : public GameTest {
protected:
    Ref<SkimvaultGameManager> game() { return findOne<SkimvaultGameManager>(); }
    SkimvaultPlayerController& craft() { return *game()->playerController; }
    Vec3 place() { return craft().object().position(); }

    // How far it could fly there, as the course is now.
    float freeWay(float z, float sight) {
        constexpr float behind = 6;  // a sweep ignores what it starts in
        constexpr Vec3 room{1, 1.6f, 2};
        const Vec3 from{place().x - behind, place().y, z};
        float way = sight;
        for (const CastHit3D& hit : castBox(from, room, Quat(1, 0, 0, 0), {1, 0, 0}, sight + behind))
            if (hit.object().tag == "Respawn" && hit.distance > behind - 4) {
                way = std::max(hit.distance - behind, 0.0f);
                break;
            }
        for (float x = 0; x < way; x += 5)
            if (!castRay({{place().x + x, place().y, z}, {0, -1, 0}}, 5, {.triggers = false})) return x;
        return way;
    }
    // Its own lane, or where the way stays free for longer and the way there is free, too.
    float bestLane(float sight) {
        const float z = place().z, forward = craft().Speed() / craft().turnSpeed;  // for each unit aside
        float best = freeWay(z, sight), goal = z;
        for (float side : {1.0f, -1.0f})
            for (float lane = side * lastLane; (lane - z) * side > 0.5f; lane -= side * 3) {
                float way = freeWay(lane, sight);
                for (float between = lane - side * 1.5f; (between - z) * side > 0; between -= side * 1.5f)
                    if (freeWay(between, sight) < (between - z) * side * forward + 2) way = 0;
                if (way < (lane - z) * side * forward + 2) way = 0;
                if (way - std::abs(lane - z) > best) best = way - std::abs(lane - z), goal = lane;
            }
        return goal;
    }
    // Steers to the lane that stays free for longest, the nearer one of several, if the way there is free.
    void dodge(PlayingHand& hand, float sight) {
        const float z = place().z, goal = bestLane(sight);
        if (goal == z) return;
        const float side = goal > z ? 1 : -1;
        hand.press({side > 0 ? 400 : 1500, 300});
        hand.waitFor([&] { return (goal - place().z) * side < 0.2f; });
        hand.letGo();
    }
    // Seconds that flights last, the shortest first.
    std::vector<float> flights(int level, float glance, float sight, int count, float most) {
        const LevelProof proof = prove({.open = [&] { open("Skimvault", level); },
                                        .play =
                                            [&](PlayingHand& hand) {
                                                while (hand.looks(glance)) dodge(hand, sight);
                                            },
                                        .stars = [&]() -> std::optional<int> {
                                            if (game()->GameState() == SkimvaultGameState::GameOver) return 0;
                                            return std::nullopt;
                                        },
                                        .atMost = most,
                                        .hands = std::vector<HandKind>(count)});
        std::vector<float> times;
        for (const LevelProof::Game& one : proof.games) times.push_back(one.seconds);
        std::ranges::sort(times);
        return times;
    }
};

TEST_F(HoverRunnerTest, IsFairToBeginnersAndLongForGoodPilots) {
    struct Case {
        int level;
        float glance, sight, seconds;  // half of them fly so long
    };
    for (const Case& one : {Case{0, 1000, 1, 11}, {0, 0.8f, 30, 30}, {1, 0.3f, 50, 20}, {2, 0.1f, 50, 15}})
        EXPECT_GT(flights(one.level, one.glance, one.sight, 11, one.seconds + 1)[5], one.seconds)
            << one.level;
}

TEST_F(HoverRunnerTest, SteersWithTheHeldHalfOfTheScreen) {
    for (auto [x, edge] : {std::pair(300.0f, 6.0f), {1600, -6}}) {
        open("Skimvault", 0);
        runSeconds(0.5);
        input.feed(FingerDown{1, {x, 500}});
        runSeconds(1);
        EXPECT_EQ(place().z, edge);
        EXPECT_NEAR(craft().object().up().z * edge, 6 * std::sin(radians(30)), 0.1f);
        input.feed(FingerUp{1, {x, 500}});
        runSeconds(1);
        EXPECT_GT(craft().object().up().y, 0.999f);
    }
}

TEST_F(HoverRunnerTest, EndsOnceAndScoresNothingAfterIt) {
    for (bool falls : {true, false}) {
        open("Skimvault", 2);
        runSeconds(2);
        const int rounds = skimvault().rounds;
        if (falls) {
            for (auto& ground : findAll<BoxCollider3D>())
                if (!ground->trigger) ground->object().setOn(false);
        } else {
            for (int i = 0; i < 2; i++) copy(game()->rollingRockTemplate, place() + Vec3(3, 0, 0));
        }
        runSeconds(0.3);
        EXPECT_EQ(game()->GameState(), SkimvaultGameState::GameOver) << falls;
        const int score = skimvault().score;
        EXPECT_GT(score, 0);
        runSeconds(4);
        EXPECT_EQ(skimvault().rounds, rounds + 1);
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score));
        EXPECT_FALSE(craft().object().on());
        EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    }
}

TEST_F(HoverRunnerTest, TheLaserClearsTheWayAndTheMagnetDrawsCoins) {
    open("Skimvault", 0);
    runSeconds(0.5);
    auto put = [&](const Ref<Object>& source, float ahead, float z) {
        return copy(source, place() + Vec3(ahead, 0, z));
    };
    Ref<Object> rock = put(game()->rollingRockTemplate, 60, 0);
    put(game()->laserTemplate, 3, 0);
    runSeconds(0.5);
    EXPECT_TRUE(craft().InLaserMode());
    EXPECT_EQ(craft().Speed(), 60);
    const int score = skimvault().score;
    runSeconds(1);
    EXPECT_FALSE(rock->on());
    EXPECT_GT(skimvault().score, score);
    runSeconds(6.2);
    std::vector<Ref<BoxCollider3D>> ground = findAll<BoxCollider3D>();
    std::erase_if(ground, [](auto& one) { return one->trigger; });
    for (auto& one : ground) one->setOn(false);
    runSeconds(0.8);
    EXPECT_EQ(game()->GameState(), SkimvaultGameState::Playing) << "it ended above a gap";
    for (auto& one : ground) one->setOn(true);
    runSeconds(0.5);
    EXPECT_EQ(craft().Speed(), craft().normalSpeed);

    open("Skimvault", 0);
    runSeconds(0.5);
    put(game()->magnetTemplate, 3, 0);
    const int coins = skimvault().coins();
    Ref<Object> coin = put(game()->coinTemplate, 16, 6);
    runSeconds(2);
    EXPECT_FALSE(coin->on());
    EXPECT_GT(skimvault().coins(), coins);
}

TEST_F(HoverRunnerTest, EveryThirtyPointsTheCraftIsFasterAndTheSceneryAnother) {
    open("Skimvault", 1);
    runSeconds(0.2);
    craft().disableCheckGameOver = true;
    for (auto& trap : findAll<SkimvaultObstacleController>()) trap->object().setOn(false);
    skimvault().score = 29;
    runSeconds(1.5);
    EXPECT_EQ(craft().normalSpeed, 21);
    EXPECT_EQ(craft().maxSpeed, 61);
}

TEST_F(HoverRunnerTest, AnotherCraftLeavesNothingOfTheOneBefore) {
    LocalPrefs::SetInt("SKIMVAULTWHALE", 1);
    open("Skimvault", 3, true);
    runSeconds(0.1);
    const int parts = craft().object().childCount();
    skimvault().select(1);
    craft().RefreshChara();
    runSeconds(0.1);
    EXPECT_EQ(craft().object().childCount(), parts);
    EXPECT_EQ(craft().get<Model>()->mesh, RunnerCharacters::any->characters[1]->get<Model>()->mesh);
}

}  // namespace endless_runners::hover_runner

// The parts that stand without a game; each game tests them in its own scenes as well.
#include "engine/base/clock.h"
#include "games/kit/game_test.h"
#include "games/road_runners/road_kit/easing.h"
#include "games/road_runners/road_kit/ingame.h"
#include "games/road_runners/road_kit/items.h"
#include "games/road_runners/road_kit/levels.h"
#include "games/road_runners/road_kit/reward.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners {

class MagneticManager : public IngameManager {
public:
    bool magnetic() const override { return true; }
    FIELDS_OF(IngameManager)
};

class RoadKitTest : public GameTest {
protected:
    static constexpr const char* timeKey = "KESTROVA_SAVED_DAY_TIME_OF_LATEST_REWARD";
    static constexpr const char* countKey = "KESTROVA_SAVED_DAILY_REWARD_CONFIGURATION_INDEX";
    static constexpr double day = 24 * 60 * 60;
    void openGame(const std::string& scene, const std::string& object = "Nothing: {}") {
        openScene("  - Nothing: {}", {{scene + ".scene", "objects: [{" + object + "}]"}});
        loadScene(scene);
        runFrame(0, false);
    }
};

TEST_F(RoadKitTest, ARewardADayInTurn) {
    openGame("ZigzagTaxiHome");
    DailyReward& reward = dailyReward();
    const std::vector<int>& coins = road().own.rewards;
    int owned = road().coins();
    useVirtualClock(1709975130000);  // 9 March 2024, 17:05:30 there
    for (size_t i = 0; i <= coins.size(); i++) {
        EXPECT_EQ(reward.secondsLeft(), 0);
        EXPECT_EQ(reward.coins(), coins[i % coins.size()]) << i;
        reward.claim();
        reward.claim();  // the second tap of two
        EXPECT_EQ(road().coins(), owned += coins[i % coins.size()]) << i;
        if (i == 0) EXPECT_EQ(LocalPrefs::GetString(timeKey), "2024:3:9:17:5:30");
        moveVirtualClock(day - 1);
        EXPECT_EQ(reward.secondsLeft(), 1);
        moveVirtualClock(1);
    }
    EXPECT_EQ(LocalPrefs::GetInt(countKey), 1);

    struct Case {
        std::string stored;
        double left;
    };
    for (const Case& bad :
         {Case{"2099:1:1:0:0:0", day}, {"", 0}, {"2024:3", 0}, {"2024:13:40:0:0:0", 0}, {"a:b:c:d:e:f", 0}}) {
        LocalPrefs::SetString(timeKey, bad.stored);
        EXPECT_EQ(reward.secondsLeft(), bad.left) << bad.stored;
    }
    openGame("H_S_Home");  // it has no rewards, but asks
    reward.secondsLeft();
    EXPECT_EQ(LocalPrefs::GetInt(countKey), 1);
}

TEST_F(RoadKitTest, EachDayMayWaitForTheOneBefore) {
    openGame("B_S_Home");
    useVirtualClock(1709975130000);
    DailyReward& reward = dailyReward();
    const int days = int(road().own.rewards.size());
    for (int i = 0; i < days; i++) {
        EXPECT_EQ(reward.day(), i);
        EXPECT_EQ(reward.secondsLeft(), 0);
        reward.claim();
        if (i + 1 < days) EXPECT_EQ(reward.secondsLeft(), day);
        if (i + 1 < days) moveVirtualClock(day);
    }
    EXPECT_EQ(reward.day(), 0);  // free at once after the last one
    EXPECT_EQ(reward.secondsLeft(), 0);
}

TEST_F(RoadKitTest, ARunPaysOnceAndGoesOn) {
    LocalPrefs::SetInt("KESTROVA_SAVED_LEVEL", 3);
    openGame("ZigzagTaxiIngame", "Game: {use: ui/game, IngameManager: {player: Game}}");
    IngameManager& game = *IngameManager::any;
    std::vector<IngameState> told;
    game.IngameStateChanged.add(game, [&](IngameState state) { told.push_back(state); });
    const int owned = road().coins();
    EXPECT_FALSE(game.playing());
    runSeconds(0.2f);
    EXPECT_TRUE(game.playing());

    road().collect(4);
    EXPECT_EQ(road().coins(), owned + 4);
    game.GameOver();
    game.GameOver();
    EXPECT_EQ(road().coins(), owned + 4);
    EXPECT_EQ(shell()->overScore->text, "本场得分：3");
    EXPECT_EQ(GameStatic::GameTrainScore, "3");
    EXPECT_FALSE(shell()->overPage->on());
    runSeconds(1.1f);
    EXPECT_TRUE(shell()->overPage->on());

    game.SetContinueGame();
    runSeconds(0.1f);
    EXPECT_TRUE(game.playing() && game.IsRevived);
    EXPECT_FALSE(shell()->overPage->on());
    road().collect(1);
    game.CompletedLevel();
    EXPECT_EQ(road().coins(), owned + 5);
    EXPECT_EQ(road().level(), 4);
    EXPECT_EQ(shell()->overScore->text, "4");
    EXPECT_EQ(LocalPrefs::GetInt("ZigzagTaxiHistory"), 4);
    using enum IngameState;
    EXPECT_EQ(told, (std::vector{Playing, GameOver, Playing, CompleteLevel}));
}

TEST_F(RoadKitTest, AMagnetPullsWhatItReaches) {
    struct Case {
        std::string scene;
        Vec3 place;
        bool pulled;
    };
    for (const Case& one : {Case{"CoinHoarderIngame", {-14, 0, -14}, true},
                            {"CoinHoarderIngame", {0, 0, 20.5f}, false},
                            {"B_S_Ingame", {0, 0, 19.9f}, true},
                            {"B_S_Ingame", {0, 0, 20.1f}, false},
                            {"B_S_Ingame", {0, 0, -5}, false},
                            {"H_S_Ingame", {12, 0, 49}, true},
                            {"H_S_Ingame", {0, 0, -5}, false}}) {
        openGame(
            one.scene,
            R"(Game: {use: ui/game, SoundSource: {}, SoundManager: {sfxSource: Game}, MagneticManager: {player: Player}}}, {
            Player: {tag: Player, BoxCollider3D: {}}}, {
            Coin: {at: [0, 0, 100], SphereCollider3D: {radius: 0.3, trigger: true}, ItemController: {}}}, {
            Left: {children: [{Panel: {}}], ModePanel: {panel: Left/Panel, slider: Slider}}}, {
            Slider: {rect: [1, 1], ProgressBar: {bar: Slider}})");
        runSeconds(0.3f);
        const Ref<Object> coin = findOne<ItemController>()->object();
        coin->setPosition(one.place);
        runSeconds(0.6f);
        EXPECT_EQ(road().CollectedCoins, one.pulled) << one.scene << " " << one.place.x << " " << one.place.z;
        EXPECT_NE(coin->on(), one.pulled);
    }

    Ref<ModePanel> mode = findOne<ModePanel>();
    mode->start(1);
    runSeconds(0.6f);
    mode->start(5);  // prolongs nothing
    EXPECT_TRUE(mode->panel->on() && mode->lasts());
    runSeconds(0.5f);
    EXPECT_FALSE(mode->panel->on() || mode->lasts());
}

TEST_F(RoadKitTest, SaysHowLongItTakes) {
    EXPECT_EQ(SecondsToTimeFormat(3725.4), "1:2:5");
    EXPECT_EQ(SecondsToTimeFormat(60), "0:1:0");
    EXPECT_EQ(SecondsToTimeFormat(59.6), "0:0:60");
}

TEST_F(RoadKitTest, ALevelHasItsRecord) {
    struct Record {
        int minLevel, maxLevel;
    };
    const std::vector<Record> records = {{1, 1}, {1, 3}, {3, 5}, {3, 9}};  // the first one covers nothing
    for (auto [level, found] : {std::pair{1, 1}, {2, 1}, {3, 2}, {4, 2}, {5, 3}, {9, 3}, {5000, 3}})
        EXPECT_EQ(&recordFor(level, records), &records[found]) << level;
}

TEST_F(RoadKitTest, ElasticEasingsHaveNoHoles) {
    using enum LerpType;
    for (auto [type, t, value] : {std::tuple{EaseInElastic, 0.0f, 0.0f},
                                  {EaseInElastic, 1.0f, 1.0f},
                                  {EaseOutElastic, 0.0f, 0.0f},
                                  {EaseOutElastic, 1.0f, 1.0f},
                                  {EaseInOutElastic, 0.0f, 0.0f},
                                  {EaseInOutElastic, 0.5f, 0.5f},
                                  {EaseInOutElastic, 1.0f, 1.0f},
                                  {EaseInOutCubic, 0.75f, 0.9375f}})
        EXPECT_FLOAT_EQ(MatchedLerpType(type, t), value) << int(type) << " " << t;
}

TEST_F(RoadKitTest, AStoredLevelOutOfRangePlaysTheNearestOne) {
    openGame("H_S_Ingame");
    for (auto [stored, played] : {std::pair{-4, 1}, {0, 1}, {7, 7}, {1039, 1039}, {1040, 1}}) {
        road().setLevel(stored);
        EXPECT_EQ(road().level(), played) << stored;
    }
}

}  // namespace road_runners

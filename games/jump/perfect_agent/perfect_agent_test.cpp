#include "games/jump/perfect_agent/perfect_agent.h"

#include "games/jump/rolling_world/test_pilot.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::perfect_agent {

class PerfectAgentTest : public GameTest {
protected:
    Ref<PerfectAgentGameController> game() { return findOne<PerfectAgentGameController>(); }
    Ref<PerfectAgentPlayerController> player() { return findOne<PerfectAgentPlayerController>(); }
    int level() { return game()->levels().level; }

    void play(const std::string& scene, int mode) {
        LocalPrefs::SetInt("PerfectAgentGameMode", mode);
        open(scene);
    }
    // The finger goes where the animal shall run.
    void lead(Vec3 place) { input.feed(MouseMoved{pointOnScreen(place) - Vec2(0, player()->fingerOffset)}); }
    static float endOf(const MazePiece& piece) {  // the far one
        return piece.object().position().z + float(piece.rows.size()) * MazePiece::blockSize.y;
    }
    // Through all rows.
    static float nearestGap(const MazePiece& piece, float x) {
        const int width = int(piece.rows.front().size());
        auto isOpen = [&](int column) {
            return column < width &&
                   std::ranges::all_of(piece.rows, [&](const auto& row) { return row[column] == '.'; });
        };
        float best = 100;
        for (int column = 0; column < width; column++) {
            if (!isOpen(column) || !isOpen(column + 1)) continue;
            const float middle =
                piece.object().position().x + (float(column + 1) - float(width) / 2) * MazePiece::blockSize.x;
            if (std::abs(middle - x) < std::abs(best - x)) best = middle;
        }
        return best;
    }
    void escape(double seconds, int slowness = 1) {  // frames from one look to the next
        playRolling(seconds, slowness, [&] {
            const Vec3 place = player()->object().position();
            Ref<MazePiece> next;
            for (auto& piece : findAll<MazePiece>())
                if (endOf(*piece) > place.z - 0.6f && (!next || endOf(*piece) < endOf(*next))) next = piece;
            lead({next ? nearestGap(*next, place.x) : place.x, place.y, -3.5f});
        });
    }
    void catchBalls(double seconds, int slowness = 1) {
        playRolling(seconds, slowness, [&] {
            // The one that will be gone first.
            Vec3 goal{0, 0.5f, -3};
            float soonest = 100;
            for (auto& ball : findAll<PerfectAgentEnemyBallController>()) {
                const Vec3 place = ball->object().position();
                const float left = (place.z + 6.5f) / ball->speed;
                if (left < soonest) soonest = left, goal = place;
            }
            lead({goal.x, 0.5f, std::clamp(goal.z, -5.0f, 2.9f)});
        });
    }
};

TEST_F(PerfectAgentTest, FramesCountMoreFromLevelToLevel) {
    const int points[] = {1, 3, 6, 9, 12, 16, 21, 25, 29, 34};
    for (int level = 1; level <= 10; level++) EXPECT_EQ(pointsAt(level), points[level - 1]) << level;
}

TEST_F(PerfectAgentTest, AGoodLeaderReachesTheMazesLastLevelAndASlowOneTheFifth) {
    for (const char* scene : {"PerfectAgentGame", "RadidaVezavurGame", "RuroriRurerGame"})
        for (auto [slowness, least] : {std::pair(1, 10), {24, 5}}) {
            play(scene, 0);
            escape(240, slowness);
            EXPECT_GE(level(), least) << scene;
            EXPECT_TRUE(findAll<PerfectAgentEnemyBallController>().empty());
        }
}

TEST_F(PerfectAgentTest, BallsAreCaughtUntilOneGetsPast) {
    for (auto [slowness, least] : {std::pair(1, 7), {24, 3}}) {
        play("PerfectAgentGame", 1);
        catchBalls(240, slowness);
        EXPECT_GE(level(), least);
        waitUntil([&] { return !game()->running(); });
        const int score = player()->playerScore;
        runSeconds(1);
        EXPECT_EQ(textAt("Game/Over/Score"), std::to_string(score));
        EXPECT_EQ(LocalPrefs::GetInt("PerfectAgentLastScore"), score);
        EXPECT_GE(LocalPrefs::GetInt("PerfectAgentBestScore"), score);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(PerfectAgentTest, APauseIsSilentAndLeavesTheAnimalWhereItWasLed) {
    play("PerfectAgentGame", 1);
    lead({2, 0.5f, -3});
    runSeconds(0.8);
    for (bool heard : {true, false}) {
        EXPECT_EQ(appVolume(), 1);
        tapButton("BtnSetting");
        EXPECT_EQ(appVolume(), 0);
        if (!heard) tapButton("Toggle");
        tapButton("继续");
        EXPECT_EQ(appVolume(), heard);
    }
    runSeconds(0.5);
    EXPECT_NEAR(player()->object().position().x, 2, 0.1);
    EXPECT_NEAR(player()->object().position().z, -3, 0.1);

    for (const char* button : {"BtnSetting", "Toggle", "继续", "BtnSetting", "BtnHome"}) tapButton(button);
    runSeconds(0.1);
    EXPECT_EQ(sceneName(), "PerfectAgentMenu");
    EXPECT_EQ(appVolume(), 1);
}

TEST_F(PerfectAgentTest, AfterAPauseTheNextWallButOneComesLater) {
    for (bool pauses : {false, true}) {
        play("PerfectAgentGame", 0);
        lead({0, 0.5f, -5});  // the first wall comes there last
        if (pauses) {
            tapButton("BtnSetting");
            runSeconds(3);
            tapButton("继续");
        }
        runSeconds(3.9);  // one each 2 s
        EXPECT_EQ(findAll<MazePiece>().size(), 2) << "in a pause none sets out";
        runSeconds(0.3);
        EXPECT_EQ(findAll<MazePiece>().size(), pauses ? 2 : 3);
    }
}

TEST_F(PerfectAgentTest, InTheHeadsetItIsSteeredByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    for (const char* scene : {"PerfectAgentGameVR", "RuroriRurerGameVR"}) {
        std::set<int> modes;
        for (int time = 0; time < 12; time++) {
            open(scene);
            modes.insert(game()->mode());
        }
        EXPECT_EQ(modes.size(), 2);
        input.feed(PadStick{false, {1, 0}});
        runSeconds(0.5);
        EXPECT_NEAR(player()->object().position().x, 3, 0.2);
        input.feed(PadStick{false, {0, 0}});
        waitUntil([&] { return !game()->running(); });
        waitUntil([&] { return game()->running(); });
        EXPECT_LT(player()->playerScore, 10);
    }
}

TEST_F(PerfectAgentTest, TheMenuChoosesWhatIsPlayed) {
    for (auto [menu, scene, key] : {std::tuple("PerfectAgentMenu", "PerfectAgentGame", "PerfectAgentMusic"),
                                    {"RadidaVezavurMenu", "RadidaVezavurGame", "RadidaVezavurMusic"},
                                    {"RuroriRurerMenu", "RuroriRurerGame", "RuroriRurerMusic"}}) {
        for (auto [button, mode] : {std::pair("接住圆球", 1), {"穿过迷宫", 0}}) {
            open(menu);
            tapButton(button);
            runSeconds(0.6);
            ASSERT_EQ(sceneName(), scene);
            waitForPlay();
            EXPECT_EQ(game()->mode(), mode);
        }
        tapButton("BtnSetting");
        tapButton("Toggle");
        EXPECT_EQ(LocalPrefs::GetInt(key, 1), 0);
        tapButton("BtnHome");
        ASSERT_EQ(sceneName(), menu);
        tapButton("BtnSetting");
        tapButton("Toggle");
        EXPECT_EQ(LocalPrefs::GetInt(key), 1);
    }
}

TEST_F(PerfectAgentTest, OneEyeGetsTheAnimal) {
    // The other one has nothing of its own here, and that is all there is to complain about.
    for (int mode : {0, 1}) {
        play("RuroriRurerGame", mode);
        mode == 0 ? escape(10) : catchBalls(9);
        const std::string faults = eyeFaults();
        EXPECT_TRUE(faults.find("nothing of its own") != std::string::npos) << faults;
        EXPECT_EQ(std::ranges::count(faults, '\n'), 1) << faults;
    }
}

}  // namespace jump::perfect_agent

#include "games/jump/helix_drop/helix_drop.h"

#include "engine/base/format.h"
#include "engine/physics/body3d.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::helix_drop {

class HelixDropTest : public GameTest {
protected:
    Ref<SpiraldropMc> ball() { return findOne<SpiraldropMc>(true); }
    Ref<SpiraldropBase> tower() { return findOne<SpiraldropBase>(); }
    Ring& ring(int index) { return *tower()->platforms[size_t(index)]; }
    int points() { return std::stoi(shell()->score->text); }

    void openLevel(int level, const std::string& scene = "Spiraldrop") {
        open(scene);
        currentLevel.here() = level;
        shell()->nextStage({});
        runFrame(0, false);
        runFrame(0.01, false);
    }
    // By finger, within half a second.
    void turnBy(float angle) {
        constexpr int steps = 24;
        const float way = -angle / tower()->rotateSpeed * 1920;
        std::vector<Vec2> points;
        for (int i = 0; i <= steps; i++) points.emplace_back(960 - way / 2 + way * float(i) / steps, 300);
        trace(points);
        letGo();
    }
    // The shortest turn after which the ball falls through this ring onto wood; 360 if there is none.
    float turnToGap(int index) {
        float best = 360;
        for (float turn = -180; turn < 180; turn += 3) {
            const float angle = tower()->currentAngle + turn;
            if (std::abs(turn) < std::abs(best) && ring(index).opensAt(angle) &&
                ring(index + 1).carriesAt(angle))
                best = turn;
        }
        return best;
    }
    // Waits for the ball to rise, and brings a gap below it that leads onto wood.
    void fallThrough() {
        const int now = ball()->currentPlayformId;
        waitUntil([&] { return ball()->get<Body3D>()->velocity.y > 15; });
        const float turn = turnToGap(now);
        ASSERT_LE(std::abs(turn), 180) << ring(now).blocks << " leads onto " << ring(now + 1).blocks;
        turnBy(turn);
        waitUntil([&] { return ball()->currentPlayformId > now || !shell()->running(); });
    }
    // As if it had fallen through so many rings.
    void skip(int rings) {
        for (int i = 0; i < rings; i++) {
            const float height = ring(ball()->currentPlayformId).object().position().y;
            ball()->object().setPosition({0, height - 1, -8.7f});
            ball()->get<Body3D>()->velocity = Vec3(0);
            runFrame(0.001, false);
        }
    }
    // Only thorns lie below the ball then.
    void bringThorns() {
        Ring& below = ring(ball()->currentPlayformId);
        for (const auto& block : below.object().children()) destroy(block);
        below.blocks = "xxxxxxxxxxxx";
        below.created();
    }
    void land() {
        const int now = ball()->currentPlayformId;
        waitUntil([&] {
            return ball()->get<Body3D>()->velocity.y > 15 || ball()->currentPlayformId > now ||
                   !shell()->running();
        });
    }
};

TEST_F(HelixDropTest, WhoeverFindsTheGapsReachesTheFlowerAtAnyLevel) {
    for (int level : {0, 5, 30, 59}) {
        SCOPED_TRACE(level);
        openLevel(level);
        const int rings = int(tower()->platforms.size());
        while (ball()->currentPlayformId < rings - 1) {
            ASSERT_NO_FATAL_FAILURE(fallThrough());
            ASSERT_TRUE(shell()->running()) << "ring " << ball()->currentPlayformId;
        }
        waitUntil([&] { return currentLevel.here() != level || !ball()->isActive; });
        runSeconds(1.5);
        EXPECT_EQ(textAt("Game/Play/Page/Chapter"), std::to_string(std::min(level + 2, 60)));
        EXPECT_TRUE(shell()->running());
        EXPECT_GE(points(), rings - 1);
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(points()));
        EXPECT_EQ(LocalPrefs::GetInt("SpiraldropBestScore"), points());
    }
}

TEST_F(HelixDropTest, BelowEachGapLiesWood) {
    for (int level = 0; level < 60; level += 6) {
        openLevel(level);
        for (int i = 0; i + 1 < int(tower()->platforms.size()); i++) {
            int way = 0;
            for (float angle = 0; angle < 360; angle += 3)
                if (ring(i).opensAt(angle) && ring(i + 1).carriesAt(angle)) way += 3;
            EXPECT_GE(way, 15) << "level " << level << ": " << ring(i).blocks << " above "
                               << ring(i + 1).blocks;
        }
    }
}

TEST_F(HelixDropTest, AStreakCountsMoreWithEachRingAndThenSmashesThorns) {
    struct Case {
        int level, rings, points, after;
        bool smashes;
    };
    for (const Case& one : std::vector<Case>{
             {0, 2, 3, 3, false}, {0, 3, 6, 7, true}, {1, 2, 4, 4, false}, {1, 4, 16, 18, true}}) {
        SCOPED_TRACE(formatText("level {0}, {1} rings", one.level, one.rings));
        score.here() = 0;
        openLevel(one.level);
        skip(one.rings);
        EXPECT_EQ(points(), one.points);
        bringThorns();
        land();
        EXPECT_EQ(shell()->running(), one.smashes);
        EXPECT_EQ(points(), one.after);
        EXPECT_EQ(ball()->scoreInRow, one.smashes ? one.level + 1 : 0);
    }
}

TEST_F(HelixDropTest, WhoeverIsCaughtGoesOnAboveOrBeginsAnew) {
    openLevel(2);
    for (bool onTop : {true, false}) {
        SCOPED_TRACE(onTop);
        if (!onTop) skip(2);
        const int before = points(), at = ball()->currentPlayformId;
        const float height = ball()->object().position().y;
        bringThorns();
        land();
        ASSERT_FALSE(shell()->running());
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(before));
        EXPECT_EQ(LocalPrefs::GetInt("SpiraldropBestScore"), before);
        runSeconds(2);
        tapButton("BtnRevive");
        ASSERT_TRUE(shell()->running());
        EXPECT_EQ(points(), before);
        EXPECT_EQ(ball()->currentPlayformId, std::max(at - 1, 0));
        EXPECT_GT(ball()->object().position().y, height);
        EXPECT_LT(placeOnScreen(ball()->object()).y, 1080) << "it bounces above the view";
        land();
        EXPECT_TRUE(shell()->running());
    }
    bringThorns();
    land();
    runSeconds(2);
    tapButton("再玩一次");
    runSeconds(0.2);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(points(), 0);
    EXPECT_EQ(currentLevel.here(), 0);
}

TEST_F(HelixDropTest, TheTowerSwingsOnOnlyWhenTheFingerLeavesInASwing) {
    for (bool swings : {false, true}) {
        openLevel(0);
        trace({{700, 300}, {740, 300}, {780, 300}, {820, 300}});
        const float angle = tower()->currentAngle;
        EXPECT_NEAR(angle, -120.0f / 1920 * 280, 0.01);
        if (swings) input.feed(FingerMoved{1, {860, 300}});
        feed(FingerUp{1, {swings ? 860.0f : 820.0f, 300}}, 1);
        if (swings) EXPECT_LT(tower()->currentAngle, angle - 10);
        else EXPECT_EQ(tower()->currentAngle, angle);
    }
}

TEST_F(HelixDropTest, TheGamepadTurnsItInTheHeadsetWhereTheSameLevelBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    openLevel(3, "SpiraldropVR");
    input.feed(PadPressed{PadButton::left});
    runSeconds(1);
    EXPECT_NEAR(tower()->currentAngle, 150, 5);
    feed(PadReleased{PadButton::left}, 1);
    skip(2);
    const int before = points();
    bringThorns();
    land();
    ASSERT_FALSE(shell()->running());
    runSeconds(3.5);
    EXPECT_FALSE(shell()->running());
    runSeconds(1);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(points(), before);
    EXPECT_EQ(currentLevel.here(), 3);
}

}  // namespace jump::helix_drop

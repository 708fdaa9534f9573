#include "games/shooting/plane_shooter/plane_shooter.h"

#include "engine/physics/search3d.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/shooting/plane_shooter/hangar.h"
#include "games/shooting/plane_shooter/targets.h"
#include "games/shooting/plane_shooter/track.h"
#include "games/shooting/plane_shooter/view.h"

namespace shooting::plane_shooter {

class PlaneShooterTest : public GameTest {
protected:
    Ref<PlaneGameManage> game() { return findOne<PlaneGameManage>(); }
    PlanePlayerControl& plane() { return *game()->player; }
    float distance() { return plane().object().position().z; }

    // Nothing lies ahead, and nothing more comes.
    void clearTrack() {
        for (auto& segment : findObject("Track")->children()) destroy(segment);
        findObject("Track")->setOn(false);
        runSeconds(0.05);
    }
    // "zhangai", "coin" and the like.
    Ref<Object> put(const std::string& name, float ahead) {
        const PlaneCreate& track = *findOne<PlaneCreate>(true);
        std::vector<Ref<Object>> segments = track.holeObj;
        segments.insert(segments.end(), {track.holeCoin, track.holeBullet});
        for (auto& segment : segments)
            if (const Ref<Object> found = segment->find("Arm/" + name)) {
                const Ref<Object> thing = copy(found, plane().place() + Vec3(0, 0, ahead));
                thing->name = name;
                return thing;
            }
        return {};
    }
    void flyInto(const std::string& name) {
        put(name, 3);
        runSeconds(0.6);
    }

    // How far the plane could fly, so many degrees further around.
    float freeWay(float aside, float length) {
        const Vec3 place = turnAbout({0, 0, 1}, aside) * plane().place();
        for (const CastHit3D& hit : castSphere(place, 0.8f, {0, 0, 1}, length))
            if (hit.object().name.starts_with("zhangai")) return hit.distance;
        return length;
    }
    void dodge(PlayingHand& hand, float sight) {
        const float length = plane().speed * sight;
        float best = freeWay(0, length), goal = 0;
        if (best >= length) return;
        for (float aside = 10; aside <= 120; aside += 10)
            for (float side : {1.0f, -1.0f})
                if (const float way = freeWay(side * aside, length) - aside * 0.02f; way > best + 0.1f)
                    best = way, goal = side * aside;
        if (goal == 0) return;
        hand.press({goal > 0 ? 1700 : 200, 200});
        const float roll = plane().object().angles().z;
        hand.waitFor(
            [&] { return std::abs(angleBetween(roll, plane().object().angles().z)) >= std::abs(goal) - 6; });
        hand.letGo();
    }

    // How long each lasts, from the shortest on.
    std::vector<float> fly(const std::function<void(PlayingHand&)>& play, float late, float tremble,
                           int count) {
        const LevelProof proof =
            prove({.open = [&] { open("PlaneGame"); },
                   .play = play,
                   .stars = [&] { return shell()->running() ? std::nullopt : std::optional(0); },
                   .atMost = 300,
                   .hands = std::vector<HandKind>(count, {"", late, tremble})});
        std::vector<float> seconds;
        for (const LevelProof::Game& one : proof.games) seconds.push_back(one.seconds);
        std::ranges::sort(seconds);
        return seconds;
    }
};

TEST_F(PlaneShooterTest, IsFairToSlowHandsAndLongForGoodOnes) {
    struct Case {
        const char* who;
        std::function<void(PlayingHand&)> play;
        float late, tremble;
        float half;  // seconds that half of the flights last
    };
    const auto dodging = [&](PlayingHand& hand) {
        while (hand.looks()) dodge(hand, 3);
    };
    for (const Case& one : {Case{"good", dodging, 0, 0, 70},
                            {"slow and trembling", dodging, 0.5f, 40, 40},
                            {"does nothing", [](PlayingHand&) {}, 0, 0, 14}}) {
        const std::vector<float> seconds = fly(one.play, one.late, one.tremble, 11);
        EXPECT_GT(seconds[0], 12) << one.who;
        EXPECT_GT(seconds[5], one.half) << one.who;
    }
}

TEST_F(PlaneShooterTest, RollsWhileHeldAndSpeedsUpOnTheWay) {
    open("PlaneGame");
    clearTrack();
    for (auto [key, way] : {std::pair(Key::left, -1), {Key::d, 1}}) {
        const float from = plane().object().angles().z;
        input.feed(KeyPressed{key});
        runSeconds(1);
        input.feed(KeyReleased{key});
        runSeconds(0.1);
        const float rolled = angleBetween(from, plane().object().angles().z) * float(way);
        EXPECT_NEAR(rolled, 144, 8);  // at full speed after a moment
        runSeconds(0.3);
        EXPECT_NEAR(angleBetween(from, plane().object().angles().z) * float(way), rolled, 0.01f);
    }
    for (Key key : {Key::left, Key::right}) {
        input.feed(KeyPressed{key});
        runSeconds(0.1);
    }
    EXPECT_TRUE(plane().slideDO && plane().fangxiang == 1);  // the later one
    for (Key key : {Key::left, Key::right}) input.feed(KeyReleased{key});
    runSeconds(9);
    EXPECT_EQ(plane().speed, 11);
    runSeconds(200);
    EXPECT_EQ(plane().speed, 34);
    EXPECT_EQ(game()->score, int(distance() / 10));
}

TEST_F(PlaneShooterTest, LaysSegmentAfterSegment) {
    open("PlaneGame");
    const Ref<Object> track = findObject("Track");
    EXPECT_EQ(track->childCount(), 10);
    EXPECT_EQ(track->child(9).position().z, 135);
    waitUntil([&] { return distance() > 15.3f; });
    ASSERT_EQ(track->childCount(), 11);
    EXPECT_EQ(track->child(10).position().z, 150);
    waitUntil([&] { return distance() > 29.5f; });
    EXPECT_EQ(track->child(track->childCount() - 1).position().z, 150);
    plane().speed = 200;  // over obstacles, with nobody on board
    findObject("Hull")->setOn(false);
    waitUntil([&] { return distance() > 1000; });
    EXPECT_LE(track->childCount(), 13);
    EXPECT_GT(track->child(0).position().z, 950);
}

TEST_F(PlaneShooterTest, BulletsClearStormsButNoThorns) {
    open("PlaneGame");
    clearTrack();
    plane().bulletCountTemp = 4;
    const Ref<Object> storm = put("zhangaiDestroy", 18);
    input.feed(KeyPressed{Key::space});
    runSeconds(0.09);
    EXPECT_EQ(plane().bulletCountTemp, 4);
    runSeconds(0.7);
    EXPECT_EQ(plane().bulletCountTemp, 0);
    EXPECT_EQ(storm->get<PlaneZhangaiDestroy>()->HP, 2);
    plane().bulletCountTemp = 1;
    runSeconds(0.4);
    EXPECT_FALSE(storm);
    flyInto("bulletObj");
    EXPECT_GT(plane().bulletCountTemp, 40);
    const Ref<Object> thorn = put("zhangai", 12);
    runSeconds(0.6);
    EXPECT_TRUE(thorn);
    runSeconds(0.5);
    EXPECT_FALSE(shell()->running());
}

TEST_F(PlaneShooterTest, CoinsCountAtOnceAndTheBestScoreAtACrash) {
    LocalPrefs::SetInt("Plane_coin", 7);
    LocalPrefs::SetInt("Plane_bestScore", 1);
    open("PlaneGame");
    clearTrack();
    flyInto("coin");
    EXPECT_EQ(textAt("Game/Play/Page/Coins"), "8");
    EXPECT_EQ(LocalPrefs::GetInt("Plane_coin"), 8);
    runSeconds(4);
    flyInto("zhangai");
    const int score = game()->score;
    EXPECT_GT(score, 1);
    runSeconds(1);
    EXPECT_EQ(game()->score, score);
    EXPECT_EQ(LocalPrefs::GetInt("Plane_coin"), 8);
    EXPECT_EQ(LocalPrefs::GetInt("Plane_bestScore"), score);
    EXPECT_EQ(textAt("Game/Over/Best"), "历史最佳：1");
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score));
    tapButton("BtnHome");
    EXPECT_EQ(sceneName(), "PlaneMain");
}

TEST_F(PlaneShooterTest, TheHangarSellsAPlaneAndSendsItOut) {
    LocalPrefs::SetInt("Plane_coin", 160);
    open("PlaneMain");
    EXPECT_EQ(LocalPrefs::GetInt("Plane_plane0"), 1);
    auto hangar = [] { return findOne<PlaneGameManageMain>(); };
    tapButton("BtnPrevious");
    EXPECT_EQ(hangar()->planeNum, 9);
    tapButton("购买");  // too dear
    EXPECT_EQ(LocalPrefs::GetInt("Plane_coin"), 160);
    tapButton("BtnNext");
    EXPECT_TRUE(isShown("Hangar/BtnStart"));
    tapButton("BtnNext");
    const Vec2 button = middleOnScreen(*findObject("Hangar/BtnBuy"));
    tapAt(button);
    tapAt(button);
    EXPECT_EQ(LocalPrefs::GetInt("Plane_coin"), 10);
    EXPECT_EQ(LocalPrefs::GetInt("Plane_plane1"), 1);
    ASSERT_EQ(sceneName(), "PlaneMain");
    runSeconds(1);
    tapButton("开始");
    ASSERT_EQ(sceneName(), "PlaneGame");
    runSeconds(0.1);
    EXPECT_EQ(plane().bulletCountTemp, 70);
    EXPECT_EQ(game()->planePoint->child(0).name, "Bee(Clone)");
}

TEST_F(PlaneShooterTest, TheWorldBendsToAndFro) {
    open("PlaneGame");
    clearTrack();
    PlaneCurveController& winding = *PlaneCurveController::Static;
    for (auto [until, x, y] : {std::tuple(4.5, 1, -1), {9.5, 1, 1}, {19.5, 1, 1}, {20.5, -1, -1}}) {
        while (sceneTime() < until) runFrame(0.02, false);
        EXPECT_EQ(winding.TargetX * float(x), winding.EndX) << until;
        EXPECT_EQ(winding.TargetY * float(y), winding.EndY) << until;
    }
}

}  // namespace shooting::plane_shooter

#include "games/runners/neon_drift/neon_drift.h"

#include <deque>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace runners::neon_drift {
namespace {

constexpr Vec2 leftHalf{300, 300}, rightHalf{1600, 300};

class NeonDriftTest : public GameTest {
protected:
    Ref<NeonDrift_GameManager> game() { return findOne<NeonDrift_GameManager>(); }
    NeonDrift_Car& car() { return *game()->player; }
    Vec2 place() { return flat(car().object().position()); }
    void start(int best) {
        LocalPrefs::SetInt("NeonDriftHistory", best);
        open("NeonDrift", 3, true);
        tapButton("开始");
    }
    // Along the wall, where no ring is.
    void startPastTheRings() {
        start(200);
        feed(FingerDown{1, rightHalf}, 0.35);
        feed(FingerUp{1, rightHalf});
    }
    int fullRings() {
        return int(
            std::ranges::count_if(findAll<NeonDrift_Circle>(), [](auto& ring) { return ring->isFilled(); }));
    }
    void untilTheEnd() {
        waitUntil([&] { return !game()->running(); });
        runSeconds(1.5);
    }
};

// Drives as a child does who knows how: circles each ring until its light closes, then steers towards the
// next one.
class LateHand {
public:
    LateHand(NeonDrift_Car& car, float late, float misses) : car(car), late(late), misses(misses) {}
    ~LateHand() { hold(Side::none); }

    void step() {
        seen.push_back(look());
        if (float(seen.size()) * frame > late + frame) seen.pop_front();
        time += frame;
        if (time >= nextLook && seen.front().ring) {
            nextLook = time + 0.1f;
            const Side next = choose(seen.front());
            if (next != want) want = next, acts = time + randomFloat(0, 2 * misses);
        }
        if (time >= acts) hold(want);
        runFrame(frame, false);
    }

private:
    static constexpr float frame = 0.02f, turning = 160, speed = 3.5f;
    struct Sight {
        Vec2 car;
        float nose, light = 0;
        Ref<NeonDrift_Circle> ring{};
    };

    Sight look() {
        Sight now{flat(car.object().position()), signedAngle({1, 0}, flat(car.object().up()))};
        for (auto& ring : findAll<NeonDrift_Circle>()) {
            const float y = ring->object().position().y;
            if (ring->isFilled() || y < now.car.y - 3 || (now.ring && y > now.ring->object().position().y))
                continue;
            now.ring = ring;
            now.light = ring->filled();
        }
        return now;
    }
    static float signOf(Side side) { return side == Side::left ? 1 : side == Side::right ? -1 : 0; }
    static Side sideOf(float angle) { return angle > 0 ? Side::left : Side::right; }

    Side choose(const Sight& now) {
        const float nose = now.nose + signOf(held) * turning * late;  // it feels its own turning
        const Vec2 ring = flat(now.ring->object().position()), way = ring - now.car;
        const float toMiddle = angleBetween(nose, signedAngle({1, 0}, way)), distance = glm::length(way);
        if (loop && loop->isFilled()) loop = {};
        if (loop ? distance < 4.4f : distance < 2.7f + late * speed && way.y > -1.7f) {
            if (!loop) loop = now.ring, round = sideOf(toMiddle), turned = 0, lastNose = now.nose;
            turned += angleBetween(lastNose, now.nose) * signOf(round);
            lastNose = now.nose;
            // A whole turn, and it isn't full: the circle lay beside the middle.
            if (turned > 400 && std::abs(toMiddle) < 40) straight = time + 0.15f + distance / 7, turned = 200;
            return time < straight || now.light + turning * late > 355 ? Side::none : round;
        }
        loop = {};
        const Vec2 goal(now.car.x > 0 ? 1.9f : -1.9f, ring.y - 2.4f);
        const Vec2 ahead(goal.x - now.car.x, std::max(goal.y - now.car.y, 1.5f));
        const float off = angleBetween(nose, signedAngle({1, 0}, ahead));
        if (held != Side::none) return off * signOf(held) > 0 ? held : Side::none;
        return std::abs(off) < 15 ? Side::none : sideOf(off);
    }
    void hold(Side side) {
        if (side == held) return;
        if (held != Side::none) input.feed(FingerUp{1, leftHalf});
        if (side != Side::none) input.feed(FingerDown{1, side == Side::left ? leftHalf : rightHalf});
        held = side;
    }

    NeonDrift_Car& car;
    float late, misses;
    std::deque<Sight> seen;
    float time = 0, nextLook = 0, acts = 0, straight = 0, turned = 0, lastNose = 0;
    Side want = Side::none, held = Side::none, round = Side::none;
    Ref<NeonDrift_Circle> loop;
};

TEST_F(NeonDriftTest, AChildWhoReactsSlowlyFillsSeveralRings) {
    int stars = 0;
    float metres = 0;
    constexpr int runs = 10;
    for (int run = 0; run < runs; run++) {
        seedRandom(run);
        start(200);
        const double began = sceneTime();
        {
            LateHand hand(car(), 0.3f, 0.1f);
            while (game()->running() && sceneTime() < began + 200) hand.step();
        }
        metres += place().y / runs;
        if (game()->running()) {
            stars++;
            continue;
        }
        runSeconds(1.5);
        stars += shell()->wonSign->shown();
    }
    EXPECT_GE(stars, 9);
    EXPECT_GT(metres, 70);
}

TEST_F(NeonDriftTest, WithoutRingsTheTankIsSoonEmptyAndEarnsNoStar) {
    startPastTheRings();
    const double began = sceneTime() - 0.35;
    waitUntil([&] { return !game()->running(); });
    EXPECT_NEAR(sceneTime() - began, 32 / 2.5, 0.3);
    const Vec2 end = place();
    runSeconds(1.5);
    EXPECT_GT(place().y, end.y + 0.5f) << "it glides on for a moment";
    EXPECT_FALSE(shell()->wonSign->shown());
    const std::string metres = std::to_string(int(end.y));
    EXPECT_EQ(LocalPrefs::GetInt("NeonDriftBestDistance"), int(end.y));
    EXPECT_EQ(GameStatic::GameTrainScore, metres);
    EXPECT_EQ(shell()->overScore->text, metres);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：200");
}

TEST_F(NeonDriftTest, ANewChildIsShownTheFirstRings) {
    for (bool wrongFirst : {false, true}) {
        start(0);
        int rings = 0;
        bool down = false;
        for (int i = 0; i < 400 && rings < 2; i++) {
            const bool shown = game()->hand->object().shown();
            if (shown && !down && wrongFirst) tapAt(rightHalf), tapAt(leftHalf), tapAt(leftHalf);
            if (shown && !down) input.feed(FingerDown{1, leftHalf}), down = true;
            if (fullRings() > rings) {
                rings = fullRings();
                runSeconds(0.4);  // before the finger leaves
                input.feed(FingerUp{1, leftHalf});
                down = false;
            }
            runSeconds(0.1);
        }
        EXPECT_EQ(rings, 2) << wrongFirst;
    }
    // The finger goes where the hand is, for a short or a long while.
    for (double held : {0.4, 0.7, 2.5}) {
        start(0);
        while (game()->running()) {
            runSeconds(0.3);
            if (game()->hand->hand->shown()) holdAt(placeOnScreen(game()->hand->object()), held);
        }
        runSeconds(1.5);
        EXPECT_TRUE(shell()->wonSign->on()) << held;
    }
    start(0);
    runSeconds(30);
    EXPECT_TRUE(game()->running()) << "the car waits for the child";
}

TEST_F(NeonDriftTest, ALoopEitherWayFillsARingAndItsCoinsCount) {
    struct Case {
        float radius, degrees;
        int fuel, coins;
    };
    for (Case c : {Case{1.9f, 360, 19, 12}, {1.9f, -360, 19, 12}, {0.6f, 360, 7, 0}, {1.9f, 180, 0, 9}}) {
        LocalPrefs::SetInt("NeonDriftCoinsCount", 100);
        start(200);
        const Ref<NeonDrift_Circle> ring = findOne<NeonDrift_Circle>();
        const Vec2 middle = flat(ring->object().position());
        float burnt = 0;
        for (float way = 0; way < 1.01f; way += 0.01f) {
            car().object().setPosition(middle + turned({0, c.radius}, way * c.degrees));
            runFrame(0.02, false);
            burnt += 0.02f * 2.5f;
        }
        EXPECT_EQ(ring->isFilled(), c.fuel > 0);
        EXPECT_NEAR(car().fuel(), 32 - burnt + float(c.fuel), 0.6f) << c.radius << " " << c.degrees;
        EXPECT_EQ(LocalPrefs::GetInt("NeonDriftCoinsCount"), 100 + c.coins);
        if (c.fuel > 0) continue;
        car().object().setPosition(middle + Vec2(5, 0));
        runSeconds(0.3);
        EXPECT_GT(ring->filled(), 0);
        runSeconds(0.4);
        EXPECT_EQ(ring->filled(), 0);
    }
}

TEST_F(NeonDriftTest, WallsKeepItOnTheStreetAndLetItTurnBack) {
    start(200);
    feed(FingerDown{1, rightHalf}, 0.6);
    feed(FingerUp{1, rightHalf}, 2);
    EXPECT_NEAR(place().x, 5.9f, 0.1f);
    feed(FingerDown{1, leftHalf}, 4.2);
    EXPECT_LT(place().x, 5.5f);
    feed(FingerUp{1, leftHalf});

    start(200);
    car().object().setAngles({0, 0, 150});
    runSeconds(6);
    EXPECT_NEAR(place().x, -5.9f, 0.1f) << "in the corner";
    EXPECT_TRUE(game()->hand->object().on());
    const float corner = place().y;
    feed(FingerDown{1, rightHalf}, 0.5);
    feed(FingerUp{1, rightHalf}, 1);
    EXPECT_GT(place().y, corner + 1);
    EXPECT_FALSE(game()->hand->object().on());
}

TEST_F(NeonDriftTest, ARestartWaitsForTheFirstTouchBesideTheUpgrades) {
    LocalPrefs::SetInt("NeonDriftHistory", 200);
    open("NeonDrift");
    runSeconds(3);
    EXPECT_EQ(place(), Vec2(2, -1));
    const std::string panel = "Game/Play/Board/PanelUpgrade/", coins = "Game/Play/Page/Coins";
    for (const char* value : {"101%", "102%", "103%", "103%"}) {  // the fourth is too dear
        tapButton("Tank");
        EXPECT_EQ(textAt(panel + "Tank/Face/Value"), value);
    }
    EXPECT_EQ(textAt(coins), "10");
    LocalPrefs::SetInt("NeonDriftCoinsCount", 100);
    for (const char* value : {"95%", "90%"}) {
        tapButton("Loss");
        EXPECT_EQ(textAt(panel + "Loss/Face/Value"), value);
    }
    tapAt(rightHalf);
    EXPECT_FALSE(isShown(panel + "Tank"));
    runSeconds(1);
    EXPECT_EQ(place().x, 2) << "the tap that starts it doesn't steer";
    EXPECT_NEAR(car().fuel(), 35 - 2.5f * 0.9025f, 0.2f);

    LocalPrefs::SetFloat("NeonDriftUpgradeLose", 0.201f);
    LocalPrefs::SetInt("NeonDriftCoinsCount", 100);
    open("NeonDrift");
    for (int press : {1, 2}) {
        tapButton("Loss");
        EXPECT_EQ(textAt(panel + "Loss/Face/Value"), "20%");
        EXPECT_EQ(LocalPrefs::GetInt("NeonDriftCoinsCount"), 55) << press;
    }
}

TEST_F(NeonDriftTest, ATapAfterTheEndPlaysAgainButNotAFingerThatLayThere) {
    startPastTheRings();
    runSeconds(11.5);
    feed(FingerDown{1, leftHalf});
    untilTheEnd();
    runSeconds(1);
    feed(FingerUp{1, leftHalf}, 0.5);
    EXPECT_TRUE(shell()->overPage->on());
    tapAt({60, 500});
    runSeconds(0.5);
    EXPECT_FALSE(shell()->overPage->on());
    EXPECT_EQ(place(), Vec2(2, -1));
}

TEST_F(NeonDriftTest, ARunThatTheCourseCutsOffCounts) {
    start(200);
    runSeconds(5);
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(game()->GetPlayerCurrentPassedDistance()));
    open("NeonDrift", 3, true);
    EXPECT_GT(LocalPrefs::GetInt("NeonDriftBestDistance"), 12);
}

TEST_F(NeonDriftTest, AGamepadStartsAndSteers) {
    LocalPrefs::SetInt("NeonDriftHistory", 200);
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("NeonDrift");
    feed(PadStick{false, {-1, 0}}, 0.5);
    EXPECT_EQ(place(), Vec2(2, -1));
    feed(PadStick{false, {0, 0}});
    tapPad(PadButton::south);
    feed(PadStick{false, {-1, 0}}, 0.5);
    EXPECT_NEAR(signedAngle({0, 1}, flat(car().object().up())), 60, 15);
}

TEST_F(NeonDriftTest, CoinsBuyCars) {
    LocalPrefs::SetInt("NeonDriftCoinsCount", 500);
    LocalPrefs::SetString("NeonDriftunlockedSkins", "{\"array\":[0,");  // damaged
    open("NeonDrift", 3, true);
    tapButton("BtnStore");
    for (int go : {1, 1, -1}) {
        tapButton(go > 0 ? "BtnAfter" : "BtnBefore");
        runSeconds(0.5);
        if (findObject("Game/Store")->get<ShopPage>()->ware() == 1 && go > 0) continue;
        tapButton("BtnBuy");
    }
    EXPECT_EQ(LocalPrefs::GetString("NeonDriftunlockedSkins"), "{\"array\":[0,2,1]}");
    EXPECT_EQ(LocalPrefs::GetInt("NeonDriftcurrentSkin"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("NeonDriftCoinsCount"), 320);
    tapButton("BtnHome");
    tapButton("开始");
    EXPECT_EQ(findObject("Car/Look/Skin")->get<Sprite>()->picture.name(), "neon_drift/car-dumplings");
}

}  // namespace
}  // namespace runners::neon_drift

/*
 * Plays the real scene with fed fingers, a gamepad or a car moved by hand, and checks fuel, coins,
 * distance and what is stored. The fixture opens a run and waits for its end, while LateHand
 * steers whole runs with a human delay. Expected numbers come from the scene's own tank, 32 units
 * at 2.5 a second, and not from the defaults in the car's header. Several tests write preferences
 * before opening the scene, because the game reads them on the way in.
 */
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
    // Opens on the start page, whose button counts as the first press, so the run begins without
    // another touch.
    void start() {
        open("NeonDrift", 3, true);
        tapButton("开始");
    }
    // Along the wall, where no ring is.
    void startPastTheRings() {
        start();
        feed(FingerDown{1, rightHalf}, 0.35);
        feed(FingerUp{1, rightHalf});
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
    // Both are in seconds: late is the age of what the hand sees, misses the mean of a further
    // random delay before it acts.
    LateHand(NeonDrift_Car& car, float late, float misses) : car(car), late(late), misses(misses) {}
    // Lifts the finger, so that the next run doesn't begin with a side held.
    ~LateHand() { hold(Side::none); }

    void step() {
        seen.push_back(look());
        // With late at 0.3 and frames of 0.02 the queue settles at 16 sights, the oldest of them
        // 15 frames or 0.3 seconds old. Until it has filled up, the very first sight stays in
        // front.
        if (float(seen.size()) * frame > late + frame) seen.pop_front();
        time += frame;
        if (time >= nextLook && seen.front().ring) {
            nextLook = time + 0.1f;
            const Side next = choose(seen.front());
            // Only a changed wish draws a new delay, from 0 to 0.2 seconds for a mean of 0.1. If
            // the wish changes back before then, the finger never moves.
            if (next != want) want = next, acts = time + randomFloat(0, 2 * misses);
        }
        if (time >= acts) hold(want);
        runFrame(frame, false);
    }

private:
    // The hand's own estimate of the car, in degrees and units a second, used only to foresee
    // where it will be.
    static constexpr float frame = 0.02f, turning = 160, speed = 3.5f;
    struct Sight {
        Vec2 car;
        float nose;
        Ref<NeonDrift_Circle> ring{};
    };

    Sight look() {
        // Measured from the x axis, so a car heading straight up the street has a nose of 90
        // degrees.
        Sight now{flat(car.object().position()), signedAngle({1, 0}, flat(car.object().up()))};
        for (auto& ring : findAll<NeonDrift_Circle>()) {
            const float y = ring->object().position().y;
            // Takes the lowest ring still unfilled, and gives one up once it lies more than 3
            // units below the car.
            if (!ring->isFilled() && y > now.car.y - 3 && (!now.ring || y < now.ring->object().position().y))
                now.ring = ring;
        }
        return now;
    }
    static float signOf(Side side) { return side == Side::left ? 1 : side == Side::right ? -1 : 0; }
    static Side sideOf(float angle) { return angle > 0 ? Side::left : Side::right; }

    Side choose(const Sight& now) {
        // Makes up for the age of the sight: holding left for 0.3 seconds adds 48 degrees.
        const float nose = now.nose + signOf(held) * turning * late;  // it feels its own way
        const Vec2 ahead = turned({1, 0}, nose), ring = flat(now.ring->object().position());
        // The car will also have gone about 1.05 units on by now, so the way is measured from
        // there.
        const Vec2 way = ring - now.car - ahead * speed * late;
        if (glm::length(way) < 4) {
            // The side is chosen once for each approach and kept; chosen anew at every look, it
            // could change midway and the loop would not close.
            if (round == Side::none) round = sideOf(signedAngle(ahead, way));
            // Straight on until the ring is less than 1.9 units ahead, then round it without
            // letting go.
            return glm::dot(way, ahead) > 1.9f ? Side::none : round;
        }
        round = Side::none;
        // Aims 1.3 units beside the ring, on the car's side of the street, and 2 below it, so that
        // there is room to begin the circle.
        const Vec2 beside = way + Vec2(now.car.x > 0 ? 1.3f : -1.3f, -2);
        const float off = signedAngle(ahead, beside);
        // A turn goes on until it has passed the aim, but a new one begins only from 15 degrees
        // off. The gap between the two keeps the finger from tapping to and fro.
        if (held != Side::none) return off * signOf(held) > 0 ? held : Side::none;
        return std::abs(off) < 15 ? Side::none : sideOf(off);
    }
    void hold(Side side) {
        if (side == held) return;
        // Both sides use finger 1, so it has to be lifted before it can press the other half.
        if (held != Side::none) input.feed(FingerUp{1, leftHalf});
        if (side != Side::none) input.feed(FingerDown{1, side == Side::left ? leftHalf : rightHalf});
        held = side;
    }

    NeonDrift_Car& car;
    float late, misses;
    std::deque<Sight> seen;
    float time = 0, nextLook = 0, acts = 0;
    Side want = Side::none, held = Side::none, round = Side::none;
};

TEST_F(NeonDriftTest, AChildWhoReactsSlowlyFillsSeveralRings) {
    float metres = 0;
    constexpr int runs = 10;
    for (int run = 0; run < runs; run++) {
        // A fixed seed for each run makes the hand's random delays repeat from one test run to the
        // next.
        seedRandom(run);
        start();
        const double began = sceneTime();
        LateHand hand(car(), 0.3f, 0.1f);
        while (game()->running() && sceneTime() < began + 200) hand.step();
        // Adds a tenth of each run, which makes the sum the mean distance.
        metres += place().y / runs;
    }
    EXPECT_GT(metres, 70);  // a tank alone lasts for 45
}

TEST_F(NeonDriftTest, WithoutRingsTheTankIsSoonEmpty) {
    LocalPrefs::SetInt("NeonDriftHistory", 200);
    startPastTheRings();
    // The swerve to the wall has already used 0.35 seconds of the tank.
    const double began = sceneTime() - 0.35;
    waitUntil([&] { return !game()->running(); });
    // 32 units at 2.5 a second last 12.8 seconds.
    EXPECT_NEAR(sceneTime() - began, 32 / 2.5, 0.3);
    const Vec2 end = place();
    runSeconds(1.5);
    EXPECT_GT(place().y, end.y + 0.5f) << "it glides on for a moment";
    EXPECT_FALSE(shell()->wonSign->shown() || shell()->lostSign->shown());
    const std::string metres = std::to_string(int(end.y));
    EXPECT_EQ(LocalPrefs::GetInt("NeonDriftBestDistance"), int(end.y));
    EXPECT_EQ(GameStatic::GameTrainScore, metres);
    EXPECT_EQ(shell()->overScore->text, metres);
    // The page shows the older 200 from the history, although this shorter run is the best
    // distance stored above.
    EXPECT_EQ(shell()->overBest->text, "历史最佳：200");
}

TEST_F(NeonDriftTest, ALoopEitherWayFillsARingAndItsCoinsCount) {
    struct Case {
        float radius, degrees;
    };
    // A full loop either way at 1.9 passes through the coins, one at 0.6 stays inside them and
    // still fills the ring, and half a loop takes some coins without filling it.
    for (auto [radius, degrees] : {Case{1.9f, 360}, {1.9f, -360}, {0.6f, 360}, {1.9f, 180}}) {
        LocalPrefs::SetInt("NeonDriftCoinsCount", 100);
        start();
        Ref<NeonDrift_Circle> ring;  // the first one
        for (auto& one : findAll<NeonDrift_Circle>())
            if (one->object().position().y < 10) ring = one;
        const Vec2 middle = flat(ring->object().position());
        float burnt = 0;
        // Moves the car by hand in steps of 3.6 degrees for a full loop. The run goes on meanwhile
        // and burns about 5 units, which the fuel check below allows for.
        for (float way = 0; way < 1.01f; way += 0.01f) {
            car().object().setPosition(middle + turned({0, radius}, way * degrees));
            runFrame(0.02, false);
            burnt += 0.02f * 2.5f;
        }
        const bool full = std::abs(degrees) == 360;
        const int taken = LocalPrefs::GetInt("NeonDriftCoinsCount") - 100;
        EXPECT_EQ(ring->isFilled(), full);
        // All coins are taken just when the loop is both full and wide; the next check covers the
        // narrow one, which takes none.
        EXPECT_EQ(taken == ring->coins, full && radius > 1);
        EXPECT_EQ(taken == 0, radius < 1);
        EXPECT_NEAR(car().fuel(), 32 - burnt + float(full ? 7 + taken : 0), 0.6f) << radius << ' ' << degrees;
        if (full) continue;
        // Away from a half-filled ring, the light is still there after 0.3 seconds and gone after
        // 0.7.
        car().object().setPosition(middle + Vec2(5, 0));
        runSeconds(0.3);
        EXPECT_GT(ring->filled(), 0);
        runSeconds(0.4);
        EXPECT_EQ(ring->filled(), 0);
    }
}

TEST_F(NeonDriftTest, WallsKeepItInViewAndLetItTurnBack) {
    start();
    const float edge = mainCamera()->halfSize().x - 1.1f;  // half a wall and half the car before it
    feed(FingerDown{1, rightHalf}, 0.6);
    feed(FingerUp{1, rightHalf}, 4);
    EXPECT_NEAR(place().x, edge, 0.1f);
    // Along the wall it turns at 40 degrees a second, where a quarter turn takes 2.25 seconds,
    // hence the long press.
    feed(FingerDown{1, leftHalf}, 4.2);
    EXPECT_LT(place().x, edge - 0.4f);
    feed(FingerUp{1, leftHalf});

    start();
    car().object().setPosition(Vec2(1 - edge, -3));
    // Turned 150 degrees from straight up, it heads down and to the left, into the corner.
    car().object().setAngles({0, 0, 150});
    runSeconds(6);
    EXPECT_NEAR(place().x, -edge, 0.1f) << "in the corner";
    const float corner = place().y;
    // Standing still there it turns at 480 degrees a second, so a short press is enough to get
    // out.
    feed(FingerDown{1, rightHalf}, 0.5);
    feed(FingerUp{1, rightHalf}, 1);
    EXPECT_GT(place().y, corner + 1);
}

TEST_F(NeonDriftTest, ARestartWaitsForTheFirstTouchBesideTheUpgrades) {
    open("NeonDrift");
    runSeconds(3);
    // Opened without the start page, the car hasn't moved after three seconds.
    EXPECT_EQ(place(), Vec2(2, -1));
    const std::string panel = "Game/Play/Board/PanelUpgrade/", coins = "Game/Play/Page/Coins";
    for (const char* value : {"101%", "102%", "103%", "103%"}) {  // the fourth is too dear
        tapButton("Tank");
        EXPECT_EQ(textAt(panel + "Tank/Face/Value"), value);
    }
    // Three upgrades at 30 each leave 10 of the first 100 coins, too few for a fourth.
    EXPECT_EQ(textAt(coins), "10");
    LocalPrefs::SetInt("NeonDriftCoinsCount", 100);
    for (const char* value : {"95%", "90%"}) {
        tapButton("Loss");
        EXPECT_EQ(textAt(panel + "Loss/Face/Value"), value);
    }
    tapAt(rightHalf);
    EXPECT_FALSE(isShown(panel + "Tank"));
    runSeconds(1);
    // Three units more make 35, and two cuts in the loss leave 0.95 * 0.95 = 0.9025 of 2.5 a
    // second.
    EXPECT_NEAR(car().fuel(), 35 - 2.5f * 0.9025f, 0.2f);

    // Just above the lowest loss: the first press pays 45 and reaches 20%, the second changes
    // nothing and costs nothing, so 55 coins remain both times.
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
    // Laid down about a second before the tank runs dry, so it is held across the end; lifting it
    // afterwards must not start a new run.
    feed(FingerDown{1, leftHalf});
    untilTheEnd();
    runSeconds(1);
    feed(FingerUp{1, leftHalf}, 0.5);
    EXPECT_TRUE(shell()->overPage->on());
    tapOn(shell()->overScore->object());
    runSeconds(0.5);
    EXPECT_TRUE(isShown("Game/Start")) << "as it opened";
    EXPECT_EQ(place(), Vec2(2, -1));
}

TEST_F(NeonDriftTest, ARunThatTheCourseCutsOffCounts) {
    start();
    runSeconds(5);
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(game()->GetPlayerCurrentPassedDistance()));
    // Opening the scene again destroys the running game, which stores its distance on the way out.
    open("NeonDrift", 3, true);
    EXPECT_GT(LocalPrefs::GetInt("NeonDriftBestDistance"), 12);
}

TEST_F(NeonDriftTest, AGamepadStartsAndSteers) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("NeonDrift");
    feed(PadStick{false, {-1, 0}}, 0.5);
    // The stick alone doesn't start the run; the button does.
    EXPECT_EQ(place(), Vec2(2, -1));
    feed(PadStick{false, {0, 0}});
    tapPad(PadButton::south);
    feed(PadStick{false, {-1, 0}}, 0.5);
    // Measured from straight up, where positive is to the left.
    EXPECT_NEAR(signedAngle({0, 1}, flat(car().object().up())), 60, 15);
}

TEST_F(NeonDriftTest, CoinsBuyCars) {
    LocalPrefs::SetInt("NeonDriftCoinsCount", 500);
    // The unreadable list falls back to the first skin alone, so both purchases below are added to
    // [0].
    LocalPrefs::SetString("NeonDriftunlockedSkins", "{\"array\":[0,");  // damaged
    open("NeonDrift", 3, true);
    tapButton("BtnStore");
    // Goes past skin 1 to buy skin 2, then back to buy skin 1. The stored list keeps that order,
    // and the one bought last is worn.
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

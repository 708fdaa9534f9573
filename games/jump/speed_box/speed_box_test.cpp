/*
 * Whole rounds are played in the real scene with fed fingers, and single rules are checked by
 * calling the managers directly. The fixture opens a mode, taps the start button and can hold a
 * finger in a third of the screen; play() lets a pilot steer from what it sees. Tests about one
 * rule mostly use startAlone(), which keeps frames from coming, so that no crash ends the round
 * meanwhile. The last tests build small objects of their own without opening the scene.
 */
#include "games/jump/speed_box/speed_box.h"

#include <set>

#include "engine/device/window.h"
#include "engine/draw/sprite.h"
#include "engine/draw/test_screen.h"
#include "engine/physics/search3d.h"
#include "games/jump/speed_box/effects.h"
#include "games/jump/speed_box/moving_parts.h"
#include "games/jump/speed_box/test_pilot.h"
#include "games/jump/speed_box/tunnel.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::speed_box {

using enum SpeedBox_GameMode;

// Keeps which third is held, so that hold() sends input just when that changes. Both ways of
// starting store the mode before the scene is opened.
class SpeedBoxTest : public GameTest {
protected:
    SpeedBox_GameManager& game() { return SpeedBox_GameManager::Instance(); }
    SpeedBox_PlayerController& box() { return SpeedBox_PlayerController::Instance(); }
    SpeedBox_LevelSides wall() { return SpeedBox_ChangerManager::Instance().CurrentSide().Side; }

    void start(SpeedBox_GameMode mode) {
        LocalPrefs::SetInt("SpeedBoxGameMode", int(mode));
        open("SpeedBox");
        tapButton("开始");
    }
    // Without anything in its way.
    void startAlone(SpeedBox_GameMode mode) {
        LocalPrefs::SetInt("SpeedBoxGameMode", int(mode));
        open("SpeedBox");
        // Has to be set before the button is tapped, because the managers look at it when the
        // round starts.
        SpeedBox_ObstaclesManager::Instance().StartObstacles = false;
        tapButton("开始");
        // The box doesn't obey at once, so tests that steer would lose their first input.
        waitUntil([&] { return box().CanControll; });
    }

    // On a screen 900 wide, the middles are at 150, 450 and 750.
    static Vec2 middleOf(Third third) { return {screenSize().x * (float(third) + 0.5f) / 3, 300}; }
    void hold(std::optional<Third> next) {
        if (next == held) return;
        // It is the same finger 1 throughout, so it is lifted before it goes down elsewhere. An
        // empty value just lifts it.
        if (held) input.feed(FingerUp{1, middleOf(*held)});
        if (next) input.feed(FingerDown{1, middleOf(*next)});
        held = next;
    }
    // A child who looks every so many frames and does what it sees then. The level that it reaches.
    int play(double seconds, int slowness) {
        TestPilot pilot;
        int level = 1;
        for (int frame = 0; frame < int(seconds * 60) && game().running(); frame++) {
            // Read before the frame runs, since a crash in it sets the level back to the first.
            level = game().CurrentLevel();
            // A middle finger is lifted in the next frame, whatever the slowness; held on, it
            // would flip the box again and again.
            if (held == Third::middle) hold({});
            else if (frame % slowness == 0) hold(pilot.advice());
            runFrame(1.0 / 60, false);
        }
        hold({});
        runFrame(1.0 / 60, false);
        return level;
    }

private:
    std::optional<Third> held;
};

TEST_F(SpeedBoxTest, WhoeverSeesWhatComesGetsFarAndLosesInTheEnd) {
    for (auto [mode, slowness, least] :
         {std::tuple(PickUp, 1, 7), {PickUp, 12, 5}, {Free, 1, 7}, {Free, 12, 3}}) {
        // Each case starts from the same seed, so that its result doesn't depend on the cases
        // before it.
        seedRandom(1);
        start(mode);
        // Five minutes at most. If the box still runs then, the loop below goes on without
        // steering until it crashes.
        const int level = play(300, slowness);
        EXPECT_GE(level, least) << int(mode) << ", every " << slowness << " frames";
        while (game().running()) runFrame(1.0 / 60, false);
        runSeconds(3);
        EXPECT_TRUE(isShown("Game/Over"));
    }
}

TEST_F(SpeedBoxTest, EachModeKeepsItsOwnBest) {
    for (auto [mode, own, other] : {std::tuple(PickUp, "SpeedBoxPickUpHistory", "SpeedBoxFreeHistory"),
                                    {Free, "SpeedBoxFreeHistory", "SpeedBoxPickUpHistory"}}) {
        // The first case leaves its own best here, which would break the check in the second that
        // the other key is 0.
        LocalPrefs::DeleteKey("SpeedBoxPickUpHistory");
        startAlone(mode);
        // Two items make 2 points; two seconds of free play bring several lots of at least 3. Both
        // are more than the 1 asked for below.
        if (mode == PickUp) game().collect(), game().collect();
        else runSeconds(2);
        // Taken while the round still runs, to compare it with what is stored and shown after the
        // end.
        const std::string score = textAt("Game/Play/Page/Score");
        game().GameOver();
        EXPECT_GT(std::stoi(score), 1);
        EXPECT_EQ(GameStatic::GameTrainScore, score);
        EXPECT_EQ(LocalPrefs::GetInt(own), std::stoi(score));
        EXPECT_EQ(LocalPrefs::GetInt(other), 0);
        EXPECT_EQ(textAt("Game/Over/Score"), "本场得分：" + score);
        // After the end neither kind of point may change the score that is shown.
        game().collect();
        game().SetProgresivePoint(5);
        EXPECT_EQ(textAt("Game/Play/Page/Score"), score);
    }
}

TEST_F(SpeedBoxTest, ALevelIsOverWithMoreThanItsPointsAndTheLastOneNever) {
    startAlone(PickUp);
    // The second level becomes the last one, so the twenty points below mustn't lead beyond it.
    game().Levels.resize(2);
    game().Levels[0].PointsNeeded = 5;
    for (int point = 1; point <= 20; point++) {
        game().collect();
        // Five points are still the first level, and the sixth makes the second.
        EXPECT_EQ(game().CurrentLevel(), point > 5 ? 2 : 1) << point;
    }
    // While collecting, this speed comes when the second level's own PointsNeeded are passed too,
    // so 20 points must be more than those.
    EXPECT_EQ(game().GetLevelSpeed(), game().Levels[1].Speed);
}

TEST_F(SpeedBoxTest, SlowMotionLastsTwoSecondsAndLeavesTheRestAlone) {
    startAlone(PickUp);
    // In the second case something else stops time during the slow motion, whose end mustn't start
    // it again.
    for (bool rest : {false, true}) {
        SpeedBox_SlowMotion::Instance().DoSlow(2, 0.1f, true);
        runSeconds(1.9);
        EXPECT_FLOAT_EQ(timeScale(), 0.1f);
        if (rest) setTimeScale(0);
        // Together 2.1 s, just beyond the two seconds of slow motion.
        runSeconds(0.2);
        EXPECT_FLOAT_EQ(timeScale(), rest ? 0 : 1);
    }
    // The second case leaves time standing still.
    setTimeScale(1);
}

TEST_F(SpeedBoxTest, AFingerSteersAndFlips) {
    startAlone(PickUp);
    const float step = box().MoveSpeed;
    hold(Third::right);
    runSeconds(0.5);
    // Half a second is 30 frames of one step each; two frames more or less are allowed.
    EXPECT_NEAR(box().object().position().x, 30 * step, 2 * step);
    hold({});
    // Gives the box a moment to come to rest before its place is remembered.
    runSeconds(0.1);
    const Vec3 there = box().object().position();
    runSeconds(0.5);
    EXPECT_EQ(box().object().position(), there);

    hold(Third::middle);  // it flips every 0.2 s
    // The first flip comes at once and the others 0.2 s apart, so the checks at 0.1 s and 0.3 s
    // lie between flips, and the third flip comes before the finger is lifted.
    runSeconds(0.1);
    EXPECT_EQ(wall(), SpeedBox_LevelSides::Up);
    runSeconds(0.2);
    EXPECT_EQ(wall(), SpeedBox_LevelSides::Down);
    runSeconds(0.2);
    hold({});
    // Long enough for another flip, which mustn't come without the finger.
    runSeconds(0.3);
    EXPECT_EQ(wall(), SpeedBox_LevelSides::Up);
    EXPECT_NEAR(box().object().position().y, 8.5f, 0.01f);

    // The mouse has to steer like a finger. On the ceiling left and right are exchanged, so the
    // left third leads to a greater x.
    input.feed(MouseMoved{middleOf(Third::left)}, MousePressed{0});
    runSeconds(0.2);
    EXPECT_GT(box().object().position().x, there.x);  // hanging from the ceiling
    input.feed(MouseReleased{0});
}

TEST_F(SpeedBoxTest, ItRunsAroundAllFourWalls) {
    startAlone(PickUp);
    using enum SpeedBox_LevelSides;
    for (auto [third, order] : {std::pair(Third::right, std::vector{Right, Up, Left, Down}),
                                {Third::left, std::vector{Left, Up, Right, Down}}}) {
        hold(third);
        // Each wall has to come in its turn; the wait for the next one starts when the one before
        // is reached.
        for (SpeedBox_LevelSides next : order) waitUntil([&] { return wall() == next; });
        hold({});
        runSeconds(0.1);
    }
    // Both ways round end on the floor, so a detector for the ceiling that appears at the box has
    // something to change.
    Object& door = *makeObject("Door");
    door.setPosition(box().object().position());
    door.add<SpeedBox_ChangeDetector>().Side = Up;
    door.add<BoxCollider3D>().trigger = true;
    runSeconds(0.1);
    EXPECT_EQ(wall(), Up);
}

// ---- What comes

TEST_F(SpeedBoxTest, EveryFrameLeavesAWay) {
    // Collecting mode, as frames bring items just there; and no others are sent that could stand
    // among the copies.
    startAlone(PickUp);
    auto& manager = SpeedBox_ObstaclesManager::Instance();
    std::set<int> seen;
    int items = 0, frames = 0;
    for (auto& source : manager.ObstacleTemplates)
        for (int i = 0; i < 40; i++) {
            Ref<Object> frame = copy(source, {0, 0, 60}, Quat(1, 0, 0, 0), manager.SpawnObtacles);
            // The copy has chosen its obstacle on being enabled, so it can be asked without
            // running a frame, and it still stands at 60.
            const Ref<SpeedBox_Obstacle> held = frame->get<SpeedBox_ObstacleRoot>()->ActiveObstacle();
            ASSERT_TRUE(held);
            seen.insert(held->ID);
            frames++;
            items += bool(held->item());
            // Only what ends the round counts as blocking, so an item doesn't take away the place
            // it is in.
            auto free = [&](Vec2 place) {
                return std::ranges::none_of(collidersInBox({place, 60}, {3.4f, 3.4f, 4}), [](auto& collider) {
                    return bool(collider->object().template get<SpeedBox_ObstacleCollision>());
                });
            };
            // Along each of the four walls, 8.5 from the middle, there are 35 places half a unit
            // apart, 140 in all with the corners counted twice. At least six must have room for
            // the box.
            int places = 0;
            for (float x = -8.5f; x <= 8.5f; x += 0.5f)
                for (Vec2 place : {Vec2(x, 8.5f), Vec2(x, -8.5f), Vec2(8.5f, x), Vec2(-8.5f, x)})
                    places += free(place);
            EXPECT_GE(places, 6) << held->object().path();
            // An item mustn't hang where taking it means a crash.
            if (held->item()) EXPECT_TRUE(free(held->item()->position())) << held->object().path();
            // Gone at once, or its colliders would block the next copy at the same place.
            destroyNow(frame);
        }
    // Forty copies of each template have to bring up every kind of obstacle, 30 different ids.
    EXPECT_EQ(seen.size(), 30u);
    // Some obstacles leave no room for an item in all their tries, but more than three quarters
    // must have one.
    EXPECT_GT(items, frames * 3 / 4);
}

TEST_F(SpeedBoxTest, ObstaclesFollowTheirSequencesAndRejects) {
    startAlone(PickUp);
    auto& manager = SpeedBox_ObstaclesManager::Instance();
    std::vector<Ref<SpeedBox_Obstacle>> all;
    for (int id = 0; id < 5; id++) {
        all.push_back(makeObject("Thing")->add<SpeedBox_Obstacle>());
        all.back()->ID = id;
    }
    all[1]->ApplyRejects = true;
    all[1]->Rejects = {0, 2};
    manager.SetLastObstacle(all[1]);
    // Obstacle 1 rules out itself, 0 and 2, so 3 and 4 remain. SelectNext() doesn't change what
    // came last, so the same question can be asked 50 times.
    for (int i = 0; i < 50; i++) EXPECT_GE(manager.SelectNext(all), 3);

    all[3]->UseSecuence = true;
    all[3]->Secuence = {4, 2, 1};
    // Once in one time: the sequence begins for certain as soon as enough points have passed.
    all[3]->Possibilities = 1;
    manager.SetLastObstacle(all[3]);
    // With a space of 4, the start and the points 1 to 3 make up the four steps. Until then the
    // choice is an ordinary one, which leaves out 3 as the last obstacle.
    for (int point = 1; point < manager.SpaceBetweenSecuencesInfinity; point++) {  // the start counted as one
        EXPECT_NE(manager.SelectNext(all), 3);
        SpeedBox_Event::Global.OnPoint(point);
    }
    EXPECT_EQ(manager.SelectNext(all), 4);
    EXPECT_EQ(manager.SelectNext(all), 2);
    // The sequence is over before its last entry, and the step that ends it gives 0.
    EXPECT_EQ(manager.SelectNext(all), 0);
}

TEST_F(SpeedBoxTest, FramesComeFasterWithThePointsAndMayBeUsedAgain) {
    LocalPrefs::SetInt("SpeedBoxGameMode", int(PickUp));
    GameStatic::IsGameMain = false;
    open("SpeedBox", 3, true);
    auto& manager = SpeedBox_ObstaclesManager::Instance();
    // Set before the mode is chosen, because the pool is filled when the prepare panel comes up.
    manager.UsePoolMethod = true;
    manager.maxWaitBetweenObstacles = 2;
    shell()->choose(int(PickUp));
    tapButton("开始");
    const int made = manager.SpawnObtacles->childCount();
    // Two frames for each that may be there at once, all made beforehand.
    EXPECT_EQ(made, 2 * manager.maxObstacles);
    SpeedBox_Obstacle& last = makeObject("Last")->add<SpeedBox_Obstacle>();
    last.ExtraSpaceTime = 5;
    manager.SetLastObstacle(last);
    // 2 s without points and 5 tenths extra.
    EXPECT_FLOAT_EQ(manager.wait(), 2.5f);
    SpeedBox_Event::Global.OnPoint(15);
    // 2 - 1.5 = 0.5 s would be less than a third of 2 s, so the third counts, with the same extra
    // time.
    EXPECT_FLOAT_EQ(manager.wait(), 2.0f / 3 + 0.5f);
    runSeconds(8);
    // Frames are used again, neither copied nor destroyed.
    EXPECT_EQ(manager.SpawnObtacles->childCount(), made);
    EXPECT_GE(findAll<SpeedBox_ObstacleRoot>().size(), 3u);
}

// ---- Small parts

TEST_F(SpeedBoxTest, AManagerThatIsMissingIsMade) {
    // No scene is open that could have one, so Instance() makes an object named after the class,
    // and a second call has to find the same one.
    SpeedBox_Stylish& made = SpeedBox_Stylish::Instance();
    EXPECT_EQ(made.object().name, "SpeedBox_Stylish");
    EXPECT_EQ(&SpeedBox_Stylish::Instance(), &made);
}

TEST_F(SpeedBoxTest, PartsGoToAndFroAndBecomeOneMesh) {
    Object& whole = *makeObject("Whole");
    for (float x : {-1.0f, 1.0f}) {
        Ref<Object> part = makeObject("Part", whole);
        part->setLocalPosition({x, 0, 0});
        part->add<Model>().mesh = Mesh(boxShape({1, 1, 1}, 0));
    }
    SpeedBox_ObstacleDynamic& moving = makeObject("Moving")->add<SpeedBox_ObstacleDynamic>();
    moving.Objects = {{whole, {.Enable = true, .To = {6, 0, 0}, .Lerp = 2, .Delay = 1}}};
    // Off and on again makes enabled() run with Objects filled in.
    moving.setOn(false);
    moving.setOn(true);
    // Well within the stay at the far end; 2.4 s later it must be back where it began.
    runSeconds(2.5);
    EXPECT_NEAR(whole.position().x, 6, 0.2f);
    runSeconds(2.4);
    EXPECT_NEAR(whole.position().x, 0, 0.3f);

    whole.add<SpeedBox_CombineMesh>().DoCombine();
    // Two cubes of size 1 around -1 and 1 reach from -1.5 to 1.5.
    EXPECT_FLOAT_EQ(whole.get<Model>()->mesh.bounds().size().x, 3);
    EXPECT_FALSE(whole.child(0).on());
}

TEST_F(SpeedBoxTest, PicturesGoAndColoursGlide) {
    Image& sign = makeObject("Sign")->add<Image>();
    // Starts out invisible, to show that each showing sets the alpha back to 1.
    sign.color.a = 0;
    SpeedBox_DesactiveInTime& going = sign.object().add<SpeedBox_DesactiveInTime>();
    going.FadeImage = true;
    going.setOn(false);
    going.setOn(true);
    EXPECT_EQ(sign.color.a, 1);
    // One second passes before the picture begins to fade; half of its fading time later it is
    // half gone, and after 2.1 s in all its object is off.
    runSeconds(1.5);
    EXPECT_NEAR(sign.color.a, 0.5f, 0.1f);
    runSeconds(0.6);
    EXPECT_FALSE(sign.object().on());

    Model& model = makeObject("Thing")->add<Model>();
    // With a single colour there is nothing to change to, so the model just has to arrive at it.
    model.object().add<SpeedBox_ColorChanger>().ColorArray = {Color::red};
    runSeconds(3);
    EXPECT_LT(model.material->color.g, 0.01f);
}

TEST_F(SpeedBoxTest, ACameraIsTurnedUpsideDown) {
    TestScreen screen(320, 180);
    Object& eye = *makeObject("Eye");
    eye.setPosition({0, 0, -10});
    Camera& camera = eye.add<Camera>();
    camera.background = Color::black;
    Sprite& sprite = makeObject("Sprite")->add<Sprite>();
    sprite.picture = findPicture("shape/square");
    sprite.size = {2, 2};
    sprite.color = Color::red;
    // To the right of the middle and above it, so that turning the picture over moves it to
    // another row.
    sprite.object().setPosition({4, 3, 0});
    auto redAt = [&](int y) {
        runFrame(0.01, true);
        runFrame(0.01, true);
        return screen.colorAt(232, y).r > 0.5f;
    };
    // The rows 36 and 144 are equally far from the middle of 180. Comparing them with each other
    // leaves open from which side rows are counted.
    const bool above = redAt(36);
    EXPECT_NE(above, redAt(144));
    SpeedBox_InvertCamera& turned = eye.add<SpeedBox_InvertCamera>();
    EXPECT_NE(redAt(36), above);
    EXPECT_EQ(redAt(144), above);
    // Turned off, it has to leave the camera as it was before.
    turned.setOn(false);
    EXPECT_EQ(redAt(36), above);
}

}  // namespace jump::speed_box

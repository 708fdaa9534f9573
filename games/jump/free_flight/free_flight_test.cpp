/*
 * Tests the flight in its real scene. Some tests let simulated hands fly whole routes, others move
 * the plane, call the contact methods or send the static signals themselves, and then let time
 * run. A route is asked for before the scene opens. openFlight() stays on the start page, while
 * play() goes on into the flight. The last test checks nothing: it makes the route file that the
 * first two read.
 */
#include "games/jump/free_flight/free_flight.h"
#include "engine/physics/collider3d.h"
#include "engine/physics/events.h"
#include "games/jump/free_flight/auto_cam.h"
#include "games/jump/free_flight/flight_music.h"
#include "games/jump/free_flight/flock.h"
#include "games/jump/free_flight/pickup_sphere.h"
#include "games/jump/free_flight/route_setter.h"
#include "games/jump/free_flight/test_pilot.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/kit/list_text.h"

namespace jump::free_flight {

class FreeFlight : public GameTest {
protected:
    // The asked route is static, so without this the next test would inherit it.
    ~FreeFlight() override { RouteSetter::asked.reset(); }

    void openFlight() { open(flightScene, 3, true); }
    void play() {
        openFlight();
        shell()->play();
    }
    // These three look their object up at each call, because the scene may have been opened anew
    // in between and a kept reference would belong to the old one.
    Object& plane() { return *findTagged("Player"); }
    FK_GameProgressTracker& progress() { return *findOne<FK_GameProgressTracker>(); }
    FK_FuelController& fuel() { return *findOne<FK_FuelController>(); }

    LevelProof fly(const Route& route, std::vector<HandKind> hands = severalHands) {
        RouteSetter::asked = route;
        return prove({.open = [&] { play(); },
                      .play =
                          [&](PlayingHand& hand) {
                              // The controls come on only a second after play, so the hand waits
                              // before it takes the stick.
                              hand.wait(3);
                              const Bounds2D base = areaOnScreen(*findObject("Joystick"));
                              hand.press(base.center());
                              TestPilot pilot;
                              while (hand.looks())
                                  hand.moveTo(base.center() + pilot.wantedStick() * base.size() / 2.0f);
                          },
                      .stars = [&]() -> std::optional<int> {
                          // No result as long as a sphere is left. A flight that collects them all
                          // earns its one star.
                          if (progress().collected() < progress().total()) return {};
                          return 1;
                      },
                      .atMost = 150,
                      .hands = std::move(hands)});
    }
};

TEST_F(FreeFlight, ClumsyChildrenWinEachStage) {
    const auto routes = loadData<std::vector<Route>>("free_flight/routes.data");
    ASSERT_GE(routes->size(), 60u);
    // Routes lie in the file stage by stage. With 16 for each of five stages the step is 16, and
    // routes 3, 19, 35, 51 and 67 are flown, one from each stage.
    for (size_t i = 3; i < routes->size(); i += routes->size() / stages) {
        const LevelProof proof = fly((*routes)[i], {{"slow", 0.8f, 10}, {"clumsy", 0.5f, 40}});
        EXPECT_EQ(proof.won(), 1) << i << proof;
    }
}

TEST_F(FreeFlight, WhoeverDoesNothingGetsNothingUntilTheTankIsEmpty) {
    const auto routes = loadData<std::vector<Route>>("free_flight/routes.data");
    RouteSetter::asked = routes->front();
    play();
    int abandoned = 0;
    const Vec3 start = plane().position();
    for (bool away = false; sceneTime() < 100; runSeconds(0.1)) {
        const bool far = glm::length(plane().position() - start) > 100;
        // Counts returns, not moments near the start: only the step from beyond 100 units to
        // within them adds one.
        if (away && !far) abandoned++;
        away = far;
    }
    EXPECT_GE(abandoned, 2) << "it comes back out of the light, and takes off again";
    EXPECT_EQ(progress().collected(), 0);
    // Below 0.2 means that over 80 seconds' worth of fuel is gone, so the returns neither refilled
    // the tank nor stopped the burning.
    EXPECT_LT(fuel().fuelAmount, 0.2f);
    const double late = sceneTime();
    runSeconds(20);
    // Scene time can only have fallen if the scene began again when the tank ran empty.
    EXPECT_LT(sceneTime(), late) << "the scene opened anew";
    EXPECT_TRUE(shell()->startPage->on());
    EXPECT_EQ(fuel().fuelAmount, 1);
}

TEST_F(FreeFlight, FuelIsToldOnceAndAgainAfterASphere) {
    openFlight();
    int low = 0, empty = 0;
    FK_FuelController::OnFuelLowEvent.add(fuel(), [&] { low++; });
    FK_FuelController::OnFuelEmptyEvent.add(fuel(), [&] { empty++; });
    // Otherwise the empty tank would reopen the scene, and the fuel controller that owns these
    // listeners would be gone before the counts are checked.
    findOne<FK_LevelFailController>()->setOn(false);
    // Just above the limit of 0.25. A second of burning takes 0.01 and leaves 0.2401, which is
    // low; the sphere then lifts it to about 0.49.
    fuel().fuelAmount = 0.2501f;
    runSeconds(1);
    EXPECT_EQ(low, 0) << "it stands on its platform";
    FK_TakeOffPublisher::OnTakeOffEvent();
    runSeconds(1);
    EXPECT_EQ(low, 1);
    FK_PickupSphere::OnCollectEvent();
    EXPECT_NEAR(fuel().fuelAmount, 0.49f, 0.005f);
    fuel().fuelAmount = 0.005f;
    // 0.005 lasts half a second. The rest of the time shows that the empty signal isn't repeated.
    runSeconds(2);
    EXPECT_EQ(low, 2);
    EXPECT_EQ(empty, 1);
}

TEST_F(FreeFlight, OnlyAStayOnThePlatformEndsInATakeOff) {
    openFlight();
    int takeOffs = 0;
    // A publisher of its own on another object, so that its contacts come only from touch() and
    // its clock starts unset.
    auto& publisher = makeObject("Other")->add<FK_TakeOffPublisher>();
    FK_TakeOffPublisher::OnTakeOffEvent.add(publisher, [&] { takeOffs++; });
    AnyCollider& mine = *plane().get<BoxCollider3D>();
    auto touch = [&](const char* name, float seconds) {
        AnyCollider& other = *findObject(name)->get<BoxCollider3D>();
        const Contact contact{{other.object(), other, mine}};
        publisher.contactEnter(contact);
        runSeconds(seconds);
        publisher.contactExit(contact);
    };
    struct Case {
        const char* name;
        float seconds;
        int takeOffs;
    };
    // The cases build on each other, as the clock runs on between them. The stay of 0.5 seconds is
    // too short, but the next contact keeps the first landing time, so it ends at 1.3 seconds and
    // counts. The last ends at 1.4 and counts again.
    for (const Case& one : {Case{"Fields", 2, 0},
                            {"TakeOffPlatform", 0.5f, 0},
                            {"TakeOffPlatform", 0.8f, 1},
                            {"TakeOffPlatform", 0.1f, 2}}) {
        touch(one.name, one.seconds);
        EXPECT_EQ(takeOffs, one.takeOffs) << one.name << one.seconds;
    }
    // Now more than ten seconds have passed since the timed landing, so the next contact starts a
    // new clock and half a second is too short again.
    runSeconds(10);
    touch("TakeOffPlatform", 0.5f);
    EXPECT_EQ(takeOffs, 2) << "a landing counts anew after ten seconds";
}

TEST_F(FreeFlight, HitsSpoilThePictureAndCrashesBringItBack) {
    struct Case {
        const char* other;
        float impulse;
        bool noise, reset;
    };
    for (const Case& one : {Case{"Fields", 4, false, false},
                            {"Fields", 7, true, false},
                            {"Fields", 12, true, true},
                            {"TakeOffPlatform", 7, false, false},
                            {"TakeOffPlatform", 12, false, true}}) {
        // Each case gets a new scene, so that scratches and resets from the one before can't show
        // up in it.
        openFlight();
        runSeconds(0.2);
        const Vec3 start = plane().position();
        // Lifted well away from the start, so that being within 0.5 of it later can only mean that
        // the plane was put back.
        plane().move({0, 30, 0});
        AnyCollider& other = *findObject(one.other)->get<BoxCollider3D>();
        Contact contact{{other.object(), other, *plane().get<BoxCollider3D>()}};
        contact.impulse = one.impulse;
        plane().get<FK_CrashController>()->contactEnter(contact);
        EXPECT_EQ(findOne<ScreenEffects>()->scratches > 0, one.noise) << one.other << one.impulse;
        runSeconds(0.45);
        EXPECT_EQ(glm::length(plane().position() - start) < 0.5f, one.reset) << one.other << one.impulse;
        runSeconds(0.7);
        EXPECT_EQ(findOne<ScreenEffects>()->scratches, 0);
    }
}

TEST_F(FreeFlight, LeaningAgainstAMillIsNotTheEnd) {
    play();
    runSeconds(8);
    const Vec3 mill = findObject("Mill1")->position();
    // Set down beside the mill without any speed, to see that it is brought back without a hard
    // hit.
    plane().setPosition(mill - Vec3(0, 0, 7));
    plane().setAngles({0, 0, 0});
    plane().get<Body3D>()->velocity = {0, 0, 0};
    runSeconds(1.5);
    EXPECT_LT(plane().position().y, 1);
    runSeconds(2);
    EXPECT_GT(plane().position().y, 7) << "it stands on its platform";
}

TEST_F(FreeFlight, OnlyTheLastBoundsSensorCounts) {
    openFlight();
    runSeconds(0.2);
    const Vec3 start = plane().position();
    // The copy lies 400 further along x and bears the same name, so the two areas can be left one
    // after the other.
    copy(findObject("BoundsSensor"), findObject("BoundsSensor")->position() + Vec3(400, 0, 0))->name =
        "BoundsSensor";
    // Keeps the plane at the height where the test puts it.
    plane().get<Body3D>()->gravity = 0;
    runSeconds(0.2);
    plane().setPosition({400, 40, 100});  // out of the first one
    runSeconds(1);
    EXPECT_EQ(findOne<ScreenEffects>()->glow, 0);
    // Out of both areas now, so the light comes up, and the plane is back at its start once it has
    // faded.
    plane().setPosition({900, 40, 100});
    runSeconds(0.5);
    EXPECT_GT(findOne<ScreenEffects>()->glow, 1);
    runSeconds(4);
    EXPECT_EQ(findOne<ScreenEffects>()->glow, 0);
    EXPECT_LT(glm::length(plane().position() - start), 0.5f);
}

TEST_F(FreeFlight, ASphereCountsOnceAndExcitesItsStorks) {
    RouteSetter::asked = Route{{{0, 60, 0}, true}, {{100, 9, 0}}};
    openFlight();
    runSeconds(0.2);
    Ref<FK_PickupSphere> sphere = findAll<FK_PickupSphere>()[0];
    // A fixed body stays where it is put, so the plane enters and leaves the sphere three times
    // just as the loop says.
    plane().get<Body3D>()->type = BodyType::fixed;
    for (int i = 0; i < 3; i++) {
        plane().setPosition({0, 60, 0});
        runSeconds(0.1);
        plane().setPosition({0, 90, 0});
        runSeconds(0.1);
    }
    EXPECT_EQ(progress().collected(), 1);
    // Exactly 1 + 0.25: one refill, above a full tank, and nothing burnt.
    EXPECT_EQ(fuel().fuelAmount, 1.25f);
    // The two texts joined: 1 collected, 2 in all.
    EXPECT_EQ(progress().pickupsCurrentText->text + progress().pickupsTotalText->text, "12");
    EXPECT_EQ(findOne<FK_BoidMaster>()->neighborDistance, 250);
    runSeconds(1);
    EXPECT_EQ(sphere->object().childCount(), 1) << "only its sparks are left";

    Ref<FK_BoidUnit> bird = findOne<FK_BoidUnit>();
    bird->master->neighborDistance = 10;
    Ref<Object> other = makeObject("Other");
    // The push is 0.5 at half the neighbour distance and gone at the full one. At distance 0 there
    // is no direction to push in, and the result must be zero, not a division by zero.
    for (auto [distance, push] : {std::pair(0.0f, 0.0f), {5.0f, 0.5f}, {10.0f, 0.0f}}) {
        other->setPosition(bird->object().position() + Vec3(distance, 0, 0));
        EXPECT_NEAR(glm::length(bird->GetSeparationVector(*other)), push, 1e-4f) << distance;
    }
}

TEST_F(FreeFlight, TheLastSphereEndsInLightThatWaitsForARest) {
    RouteSetter::asked = Route{{{0, 60, 0}}};
    play();
    runSeconds(1);
    // Sent by hand, it counts as the only sphere of this route and so completes the level.
    FK_PickupSphere::OnCollectEvent();
    EXPECT_FALSE(fuel().on());
    runSeconds(2);
    EXPECT_LT(timeScale(), 0.6f);
    setTimeScale(0);  // the host's rest
    runSeconds(10);
    // During the rest the fade neither touches the time scale nor gets on, so the count of 1 is
    // still there.
    EXPECT_EQ(timeScale(), 0);
    EXPECT_EQ(progress().collected(), 1);
    setTimeScale(1);
    // Two seconds of fading leave about 0.37 of the tween, and from there to 0.1 takes some 2.6
    // more, so four are enough.
    runSeconds(4);
    EXPECT_EQ(progress().collected(), 0) << "the scene opened anew";
    EXPECT_EQ(timeScale(), 1);
    EXPECT_EQ(stepTime(), 0.02f);
}

TEST_F(FreeFlight, MusicAndColoursFollowTheTakeOff) {
    openFlight();
    Ref<FK_MusicController> music = findOne<FK_MusicController>();
    const float volume = music->menu->volume;
    EXPECT_TRUE(music->menu->playing());
    EXPECT_LT(findOne<ScreenEffects>()->saturation, 0.9f);
    shell()->play();
    runSeconds(5);
    EXPECT_NEAR(music->menu->volume, volume / 2, 0.02f);
    FK_TakeOffPublisher::OnTakeOffEvent();
    runSeconds(1.7);
    EXPECT_TRUE(music->gameplay->playing());
    EXPECT_EQ(findOne<ScreenEffects>()->saturation, 1);
    runSeconds(4);
    EXPECT_FALSE(music->menu->playing());
    // The volume is put back after the fade, so that the menu music isn't left silent.
    EXPECT_EQ(music->menu->volume, volume);
}

TEST_F(FreeFlight, EachAeroplaneStandsOnThePlatform) {
    openFlight();
    Ref<Dropdown> skins = findOne<FK_StartLevelController>()->SkinDropdown;
    for (int i = int(skins->options.size()) - 1; i >= 0; i--) {
        skins->set(i);
        runSeconds(0.5);
        for (int child = 0; child < plane().childCount(); child++)
            EXPECT_EQ(plane().child(child).on(), child == i);
        // Choosing a plane sets it to height 8, and it must neither sink nor be pushed up from
        // there.
        EXPECT_NEAR(plane().position().y, 8, 0.05f);
    }
    EXPECT_EQ(fuel().fuelAmount, 1) << "that was no take-off";
}

// GoogleTest skips names that begin with DISABLED_ unless told to run them too. Run it again after
// a change to the rules or landmarks, as it overwrites the route file.
TEST_F(FreeFlight, DISABLED_WriteRoutes) {
    constexpr int each = 16;
    openFlight();
    std::vector<Landmark> landmarks;
    for (auto& mark : findObject("Landmarks")->children()) {
        const Bounds box = boundsOf(*mark);
        // Each landmark becomes an upright cylinder: a box 10 wide and 6 deep gets radius 5, and
        // its top is the height.
        landmarks.push_back(
            {{box.center().x, box.center().z}, std::max(box.size().x, box.size().z) / 2, box.max.y});
    }
    // A fixed seed, so that each run draws from the same sequence.
    Random chance(1);
    std::vector<Route> routes;
    for (int stage = 0; stage < stages; stage++)
        for (int found = 0; found < each;) {
            const auto route = drawRoute(stage, landmarks, chance);
            if (!route) continue;
            const LevelProof proof = fly(*route);
            std::cout << stage << ' ' << proof.won() << ' ' << proof.effort() << std::endl;
            if (proof.won() < 1) continue;
            routes.push_back(*route);
            found++;
        }
    std::string file =
        "# Made by DISABLED_WriteRoutes: each is flown by several hands, trembling ones too.\n";
    for (const Route& route : routes)
        file += "- " +
                listText(route,
                         [](const Stop& stop) {
                             return formatText("{at: [{0}, {1}, {2}]{3}}", stop.at.x, stop.at.y, stop.at.z,
                                               stop.storks ? ", storks: true" : "");
                         }) +
                "\n";
    writeFile("games/jump/free_flight/routes.data", file);
}

}  // namespace jump::free_flight

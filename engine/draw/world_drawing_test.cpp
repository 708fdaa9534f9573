// What cameras see, and how things move by files. Without a graphics context.
#include <gmock/gmock.h>

#include "engine/device/window.h"
#include "engine/draw/animator.h"
#include "engine/draw/camera.h"
#include "engine/draw/line.h"
#include "engine/draw/model.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/world/pool.h"
#include "engine/world/test_world.h"

using testing::ElementsAre;

namespace {
std::vector<std::string> heard;

class DrawnWitness : public Component {
public:
    Ref<Object> star;
    void seen() override { heard.push_back(object().name + " seen"); }
    void unseen() override { heard.push_back(object().name + " unseen"); }
    void land(float strength) { heard.push_back("landed " + std::to_string(int(strength))); }
    FIELDS(star, land)
};

struct DrawnWorld : testing::Test {
    DrawnWorld() {
        resizeWindow(1920, 1080);
        heard.clear();
    }
    ~DrawnWorld() override { endWorld(); }
};

#define EXPECT_NEAR3(a, b) \
    EXPECT_LT(glm::distance(Vec3(a), Vec3(b)), 2e-3f) << (a).x << " " << (a).y << " " << (a).z
}  // namespace

TEST_F(DrawnWorld, CamerasTurnPlacesIntoScreenPointsAndBack) {
    openScene(R"(
  - Flat: {at: [2, 1, -10], Camera: {size: 5}}
  - Deep: {at: [0, 3, -8], turn: [20, 30, 0], Camera: {perspective: true, fieldOfView: 50}}
  - Half: {at: [0, 0, -10], Camera: {part: [0.5, 0, 1, 1]}}
)");
    Camera &plain = *findOne<Camera>(), &deep = *findObject("Deep")->get<Camera>(),
           &half = *findObject("Half")->get<Camera>();
    EXPECT_NEAR3(plain.toScreen({2, 1, 0}), Vec3(960, 540, 10));
    EXPECT_NEAR3(plain.toScreen({2, 6, 5}), Vec3(960, 1080, 15));
    EXPECT_NEAR3(half.toScreen({0, 0, 0}), Vec3(1440, 540, 10));
    EXPECT_NEAR3(half.toPart({0, -10, 0}), Vec3(0.5f, -0.5f, 10));
    for (Camera* camera : {&plain, &deep, &half}) {
        Vec3 point(1.5f, 0.7f, 4);
        EXPECT_NEAR3(camera->fromScreen(camera->toScreen(point)), point);
        Ray ray = camera->ray(flat(camera->toScreen(point)));
        EXPECT_LT(glm::length(glm::cross(ray.along, point - ray.from)), 1e-3f);
        // The picture agrees with the numbers.
        Vec4 clip = camera->view().toClip * Vec4(point, 1);
        EXPECT_NEAR(clip.x / clip.w * 0.5f + 0.5f, camera->toPart(point).x, 1e-4f);
        EXPECT_NEAR(clip.y / clip.w * 0.5f + 0.5f, camera->toPart(point).y, 1e-4f);
    }
}

TEST_F(DrawnWorld, TellsWhatComesIntoSightAndLeavesIt) {
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {size: 5}}
  - Ball: {at: [20, 0], Sprite: {picture: emoji/star}, DrawnWitness: {}}
)");
    Object& ball = *findObject("Ball");
    runFrame(0.01, false);
    EXPECT_TRUE(heard.empty());
    ball.setPosition({10, 0, 0});  // its edge looks in
    runFrame(0.01, false);
    EXPECT_THAT(heard, ElementsAre("Ball seen"));
    ball.setOn(false);
    runFrame(0.01, false);
    ball.setOn(true);  // comes again from a pool
    runFrame(0.01, false);
    ball.setPosition({-20, 0, 0});
    runFrame(0.01, false);
    EXPECT_THAT(heard, ElementsAre("Ball seen", "Ball seen", "Ball unseen"));
}

TEST_F(DrawnWorld, BoundsStandBeforeAnythingIsDrawn) {
    openScene(R"(
  - Keeper: {Line: {points: [[0, 0], [4, 0]], width: 2}}
  - Star: {template: true, scale: 2, Sprite: {picture: emoji/star}, children: [Arm: {at: [3, 0], Sprite: {picture: shape/square, size: [1, 2]}}]}
  - Holder: {DrawnWitness: {star: Star}}
)");
    Line& line = *findOne<Line>();
    EXPECT_NEAR3(line.bounds().size(), Vec3(6, 2, 0));
    Object& star = *findOne<DrawnWitness>()->star;
    EXPECT_NEAR3(star.get<Sprite>()->bounds().size(), Vec3(5.12f, 5.12f, 0));
    EXPECT_NEAR3(boundsOf(star, true).max, Vec3(7, 2.56f, 0));
    Sprite& arm = *star.child(0).get<Sprite>();
    arm.picture = findPicture("emoji/star");
    EXPECT_NEAR3(arm.bounds().size(), Vec3(2, 4, 0));  // whatever the picture
}

TEST_F(DrawnWorld, StatesFollowWhatTheyAreTold) {
    openScene(R"(
  - Cat:
      Animator: {machine: cat.states}
      DrawnWitness: {}
      children: [Body: {Sprite: {}}]
)",
              {{"cat.states", R"(
states:
  Idle: {clip: idle, next: [{to: Run, when: Speed > 0.1}]}
  Run: {clip: run, next: [{to: Idle, when: Speed < 0.1}]}
  Jump: {clip: jump, next: [{to: Idle}]}
any: [{to: Jump, when: "Jump, !Dead"}]
)"},
               {"idle.clip", "{move: {Body/at: {0: [0, 0], 1: [0, 1]}}, loop: true}"},
               {"run.clip",
                "{move: {Body/turn: {0: 0, 1: 90}, Body/Sprite.color: {0: FFFFFF, 1: 000000}}, loop: true}"},
               {"jump.clip", "{move: {Body/at: {0: [0, 0, 2], 0.5: [0, 4, 2]}}, calls: {0.25: land(3)}}"}});
    Animator& cat = *findOne<Animator>();
    Object& body = *findObject("Body");
    runSeconds(0.5, 0.05);
    EXPECT_TRUE(cat.is("Idle"));
    EXPECT_NEAR(body.localPosition().y, 0.5f, 0.01f);
    cat.set("Speed", 1);
    runSeconds(0.05, 0.05);
    runSeconds(0.5, 0.05);
    EXPECT_TRUE(cat.is("Run"));
    EXPECT_NEAR(body.localAngles().z, 45, 1);
    EXPECT_NEAR(body.get<Sprite>()->color.r, 0.5f, 0.01f);
    cat.set("Speed", 0);
    cat.trigger("Jump");
    runSeconds(0.05, 0.05);
    EXPECT_TRUE(cat.is("Jump"));
    runSeconds(0.3, 0.05);
    EXPECT_THAT(heard, ElementsAre("landed 3"));
    cat.speed = 0;
    float height = body.localPosition().y;
    runSeconds(0.5, 0.05);
    EXPECT_EQ(body.localPosition().y, height);
    EXPECT_EQ(body.localPosition().z, 2);
    cat.speed = 1;
    runSeconds(0.3, 0.05);
    EXPECT_TRUE(cat.is("Idle"));  // the trigger was used up
}

TEST_F(DrawnWorld, ClipsWaitForEachOther) {
    openScene("  - Door: {ClipPlayer: {clip: open}}",
              {{"open.clip", "{move: {at: {0: [0, 0], 1: [4, 0]}}}"},
               {"close.clip", "{move: {at: {0: [4, 0], 1: [0, 0]}}}"}});
    ClipPlayer& door = *findOne<ClipPlayer>();
    door.queue("close");
    runSeconds(1, 0.1);
    EXPECT_NEAR(door.object().position().x, 4, 0.01f);
    runSeconds(0.5, 0.1);
    EXPECT_NEAR(door.object().position().x, 2, 0.5f);
    runSeconds(1, 0.1);
    EXPECT_FALSE(door.isPlaying());
    EXPECT_EQ(door.object().position().x, 0);
}

TEST_F(DrawnWorld, ParticlesComeAndGo) {
    openScene("  - Sparks: {Particles: {duration: 0.5, rate: 20, bursts: {count: 5}, life: 0.4, speed: 1}}");
    Particles& sparks = *findOne<Particles>();
    runSeconds(0.1, 0.05);
    EXPECT_EQ(sparks.live.size(), 7u);
    sparks.live[0].place.x = 100;  // games steer them
    runSeconds(0.5, 0.05);
    EXPECT_TRUE(sparks.alive());
    runSeconds(0.5, 0.05);
    EXPECT_FALSE(sparks.alive());
    sparks.emit(3);
    EXPECT_EQ(sparks.live.size(), 3u);
}

TEST_F(DrawnWorld, EachCopyOfAPoolKeepsItsOwnSurfaceAlsoWhenUsedAgain) {
    Ref<Object> source = makeObject("Gate");
    source->add<Model>();
    source->setOn(false);
    Pool pool(source);
    for (int round = 0; round < 2; round++) {
        Ref<Model> red = pool.take()->get<Model>(), blue = pool.take()->get<Model>();
        red->own().color = Color::red;
        blue->own().color = Color::blue;
        EXPECT_EQ(red->material->color, Color::red);
        EXPECT_EQ(source->get<Model>()->material->color, Color::white);
        pool.giveAllBack();
    }
}

TEST_F(DrawnWorld, AParticleGoesThroughItsPictures) {
    openScene(
        "  - Bubbles: {Particles: {playing: false, life: 1, rounds: 2, pictures: [emoji/egg, emoji/star]}}");
    Particles& bubbles = *findOne<Particles>();
    bubbles.emit(1);
    std::vector<Picture> shown;
    for (int i = 0; i < 4; i++) {
        runSeconds(i ? 0.25 : 0.125, 0.0625);
        shown.push_back(bubbles.pictureOf(bubbles.live.at(0)));
    }
    EXPECT_THAT(shown, ElementsAre(bubbles.pictures[0], bubbles.pictures[1], bubbles.pictures[0],
                                   bubbles.pictures[1]));
}

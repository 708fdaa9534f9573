#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/archer_rescue/archer_test.h"
#include "games/physics_drawing/archer_rescue/bow.h"

namespace physics_drawing::archer_rescue {
namespace {
class ArcherRescue : public ArcherTest {};

std::string textOf(const Level& level) {
    constexpr const char* kinds[] = {"wall", "sheep", "crate", "bird", "windmill", "dispenser", "teleport"};
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", rounded(at.x, 2), rounded(at.y, 2)); };
    auto one = [&](const Friend& it) { return "{at: " + point(it.at) + ", rope: " + toText(it.rope) + "}"; };
    auto thing = [&](const Thing& it) {
        return std::string("{kind: ") + kinds[size_t(it.kind)] + ", at: " + point(it.at) +
               (it.size != Vec2(0) ? ", size: " + point(it.size) : "") +
               (it.turn != 0 ? ", turn: " + toText(it.turn) : "") + "}";
    };
    auto shot = [](const Shot& it) {
        return (it.rope >= 0 ? "{rope: " + toText(it.rope) : "{thing: " + toText(it.thing)) +
               (it.part != 0.5f ? ", part: " + toText(it.part) + "}" : "}");
    };
    std::string text = "- {friends: " + listText(level.friends, one);
    if (!level.things.empty()) text += ", things: " + listText(level.things, thing);
    return text + formatText(", arrows: {0}, solution: ", level.arrows) + listText(level.solution, shot) +
           "}\n";
}
}  // namespace

TEST_F(ArcherRescue, EveryLevelIsWonByItsSolution) {
    const auto levels = loadData<std::vector<Level>>("archer_rescue/levels.data");
    ASSERT_EQ(int(levels->size()), levelCount);
    for (int number = 1; const Level& level : *levels) {
        const LevelProof proof = proofOf(level, {{"exact"}, {"slow", 0.8f, 10}, {"trembling", 0.15f, 25}});
        EXPECT_GT(proof.won(), 0.6f) << "level " << number << "\n" << proof;
        number++;
    }
}

// On a slow machine it would else fly across for a while, and hit the wall on which the bow stands.
TEST_F(ArcherRescue, AnArrowLeavesAsItWasAimed) {
    openLevel(1);
    const Vec2 from = Vec2(0.7f, 0.5f) * screenSize(), to = from + pullTowards(-50);
    for (const InputEvent& event :
         std::initializer_list<InputEvent>{FingerDown{1, from}, FingerMoved{1, to}, FingerUp{1, to}}) {
        input.feed(event);
        runFrame(1 / 15.0, false);
    }
    EXPECT_NEAR(findOne<RTMArrow>()->object().angles().z, 310, 1);
}

TEST_F(ArcherRescue, FromTheMenuThroughALevelAndBack) {
    open("RTMMenu", 3, true);
    tapButton("开始");
    EXPECT_EQ(findOne<RTMLevelChoose>()->totalStarText->text, "0/60");
    tapButton("2");
    ASSERT_EQ(sceneName(), "RTMLoadScene");
    PlayingHand hand({}, [&] { return game().running(); });
    solve(hand, (*game().levels)[1]);
    const int score = game().score;
    EXPECT_GT(score, 400);
    EXPECT_EQ(GameStatic::GameTrainScore, toText(score));
    EXPECT_EQ(LocalPrefs::GetInt("RTMLoadScene"), score);
    EXPECT_EQ(LocalPrefs::GetInt("RTMperfectLevel2"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("RTMlevelReached"), 3);
    runSeconds(2);
    EXPECT_TRUE(isShown("Game/Over/Stars")) << "one friend was all there was to win";
    tapButton("下一关");
    EXPECT_EQ(game().levelText->text, "第3关");

    tapButton("BtnSetting");
    tapButton("BtnHome");
    tapButton("开始");
    EXPECT_EQ(findOne<RTMLevelChoose>()->totalStarText->text, "1/60");

    openLevel(levelCount);
    solve(hand, game().levels->back());
    runSeconds(2);
    EXPECT_FALSE(game().nextBtn->on());
}

TEST_F(ArcherRescue, TheBowShootsByThePullAndOnlyWithArrows) {
    openLevel(Level{.friends = {{{8, 0}, 2}}});
    const Vec2 from{1400, 500};
    const int before = game().arrowCurrent;
    for (int quick = 0; quick < 2; quick++) swipeFrom(from, {-600, 0});
    EXPECT_EQ(game().arrowCurrent, before - 1) << "the next one isn't there yet";
    runSeconds(0.5);
    game().arrowCurrent = 3;
    auto pull = [&](float part) {  // of the screen's width
        swipeFrom(from, {-part * 1920, 0});
        float speed = 0;
        for (auto& arrow : findAll<RTMArrow>())
            if (arrow->isFiring) speed = std::max(speed, arrow->get<Body>()->velocity.x);
        runSeconds(3);
        return speed;
    };
    EXPECT_EQ(pull(0.06f), 0);  // a pull of 0.09
    EXPECT_EQ(game().arrowCurrent, 3);
    EXPECT_NEAR(pull(0.2f), 0.3f * 36, 0.01f);
    EXPECT_NEAR(pull(0.4f), 18, 0.01f);
    EXPECT_NEAR(pull(0.7f), 18, 0.01f);
    EXPECT_EQ(game().arrowCurrent, 0);
    EXPECT_EQ(pull(0.4f), 0);
    EXPECT_TRUE(isShown("Game/Over"));
}

TEST_F(ArcherRescue, TheFirstLevelShowsHowToPullUntilTheFirstShot) {
    for (int level : {1, 2}) {
        openLevel(level);
        runSeconds(0.5);
        EXPECT_EQ(isShown("Game/Play/Page/Hand"), level == 1);
        swipeFrom({1400, 500}, {-600, -300});
        EXPECT_FALSE(isShown("Game/Play/Page/Hand"));
    }
}

TEST_F(ArcherRescue, TheLossWaitsForAnArrowThatIsStillOnItsWay) {
    // The only arrow sets off another one, and falls to the sand before that one is there.
    openLevel(Level{
        .friends = {{{8, -2}, 2}}, .things = {{Kind::dispenser, {-4, -2.4f}, Vec2(0), 86}}, .arrows = 1});
    game().stage->things[0]->get<RTMArrowHelper>()->fireForce = 700;
    PlayingHand hand({}, [&] { return game().running(); });
    shoot(hand, 0);
    hand.wait(2);
    EXPECT_TRUE(game().running());
    hand.wait(6);
    EXPECT_FALSE(game().running());
    EXPECT_TRUE(game().OutOfArrow->on());
}

TEST_F(ArcherRescue, BehindTheSettingsArrowsFlyOnAndNobodyWeakens) {
    openLevel(Level{.friends = {{{8, -1}, 2}}, .arrows = 1});
    swipeFrom({1400, 500}, {-400, -400});
    const float health = game().stage->friends[0]->health;
    tapButton("BtnSetting");
    runSeconds(6);
    EXPECT_EQ(game().stage->friends[0]->health, health);
    EXPECT_TRUE(game().OutOfArrow->on());
}

TEST_F(ArcherRescue, FriendsWeakenAndFasterOnceTheyWereHit) {
    openLevel(Level{.friends = {{{0, -1}, 2}, {{4, -1}, 2}}});
    GameStatic::GameTrainScore = "7";
    RTMHangingCharacter &hit = *game().stage->friends[0], &spared = *game().stage->friends[1];
    hit.Damage();
    hit.Damage();
    runSeconds(5.5);
    constexpr float drained = 1 / 30.0f;  // each second
    EXPECT_NEAR(spared.health, 1 - 5 * drained, 0.01f);
    EXPECT_NEAR(hit.health, 0.6f - 3 * 5 * drained, 0.01f);
    spared.Rescued();
    spared.Rescued();
    EXPECT_EQ(game().score, 416);
    const float health = spared.health;
    spared.Damage();
    EXPECT_EQ(spared.health, health);
    runSeconds(3);
    EXPECT_TRUE(hit.isDead);
    EXPECT_FALSE(game().running());
    EXPECT_EQ(GameStatic::GameTrainScore, "7") << "only a win counts for the host";
}

TEST_F(ArcherRescue, CratesBurstAtAHardKnockAndPushWhatIsNear) {
    for (auto [speed, bursts] : {std::pair(4.8f, false), {5.2f, true}}) {
        openLevel(Level{.friends = {{{7, -1}, 2}},
                        .things = {{Kind::crate, {0, -4.1f}}, {Kind::sheep, {-3, -4.2f}}}});
        runSeconds(1);
        Ref<Object> crate = game().stage->things[0];
        game().stage->things[1]->get<Collider>()->friction = 0;
        game().stage->things[1]->setPosition(Vec2(-1.56f, -4.2f));
        game().stage->things[1]->get<Body>()->velocity = {speed, 0};
        runSeconds(0.2);
        EXPECT_EQ(!crate, bursts) << speed;
    }
    // Twice as hard at twice the distance.
    openScene(R"(
  - Near: {at: [0.9, 0], Body: {gravity: 0}, CircleCollider: {radius: 0.05}}
  - Far: {at: [1.8, 0], Body: {gravity: 0}, CircleCollider: {radius: 0.05}}
  - Blast: {RTMExplosion2D: {}}
)");
    runSeconds(0.3);
    EXPECT_NEAR(findObject("Near")->get<Body>()->velocity.x, 18, 0.1f);
    EXPECT_NEAR(findObject("Far")->get<Body>()->velocity.x, 36, 0.1f);
}

TEST_F(ArcherRescue, DISABLED_WriteLevels) {
    Random chance(1);
    std::string file = "# Made by level_maker.cpp.\n";
    const Recipe* recipe = nullptr;
    for (int number = 1; number <= levelCount; number++) {
        recipe = &recipeAfter(recipe, number, chance);
        file += textOf(drawnLevel([&](int) { return drawLevel(number, *recipe, chance); },
                                  [&](const Level& level) { return proofOf(level).won() >= 0.8f; }));
    }
    writeFile("games/physics_drawing/archer_rescue/levels.data", file);
}

}  // namespace physics_drawing::archer_rescue

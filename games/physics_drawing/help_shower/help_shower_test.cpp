#include "games/kit/holds.h"
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/help_shower/level_maker.h"
#include "games/physics_drawing/help_shower/pond.h"
#include "games/physics_drawing/help_shower/shower_test.h"

namespace physics_drawing::help_shower {
namespace {
class HelpShower : public ShowerTest {};

std::string textOf(const Level& level) {
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", at.x, at.y); };
    auto piece = [&](const Piece& one) {
        return "{kind: " + std::string(enumNames<Kind>[size_t(one.kind)]) + ", at: " + point(one.at) +
               (one.size != Vec2(0) ? ", size: " + point(one.size) : "") +
               (one.turn != 0 ? ", turn: " + toText(one.turn) : "") +
               (one.power != 0 ? ", power: " + toText(one.power) : "") + "}";
    };
    return "- {pieces: " + listText(level.pieces, piece) + ", way: " + listText(level.way, point) +
           ", view: " + toText(level.view) + "}\n";
}
}  // namespace

TEST_F(HelpShower, EveryLevelIsWonByPushingFromBehind) {
    const auto levels = loadData<std::vector<Level>>("help_shower/levels.data");
    ASSERT_EQ(int(levels->size()), levelCount);
    for (int number = 1; const Level& level : *levels) {
        // One hand may have bad luck; that most of them win is the maker's affair.
        const bool won = std::ranges::any_of(
            severalHands, [&](const HandKind& hand) { return proofOf(level, {hand}).won() == 1; });
        EXPECT_TRUE(won) << "level " << number;
        number++;
    }
}

TEST_F(HelpShower, TheFirstLevelIsWonByHoldingStillBehindTheDuck) {
    openLevel(1);
    const HelpShowerLevelStage& stage = *game().stage;
    holdAt(pointOnScreen(flat(stage.duck->object().position()) + Vec2(-1.7f * stage.direction(), 4)), 4.5);
    EXPECT_FALSE(game().running());
    EXPECT_GT(game().starNumber(), 0);
}

TEST_F(HelpShower, StarsUnlockLevelsAndChapters) {
    auto play = [&](int stars) {
        game().WaterImage->amount = stars == 3 ? 1 : stars == 2 ? 0.3f : 0.1f;
        game().SliderController();
        stars > 0 ? game().GameOver() : game().GameOver2();
        runSeconds(3);
    };
    open("HelpShower", 3, true);
    tapButton("开始");
    runSeconds(0.5);
    EXPECT_EQ(textAt("Game/Over/Level"), "第1关");
    EXPECT_EQ(LocalPrefs::GetInt("HelpShowerLevelUnlock"), 1);
    play(2);
    EXPECT_EQ(LocalPrefs::GetInt("HelpShowerLevelUnlock"), 2) << "at once: the course may end now";
    tapButton("BtnOnceMore");
    runSeconds(0.5);
    play(3);
    EXPECT_EQ(LocalPrefs::GetInt("HelpShowerLevel1_Score"), 3);
    tapButton("下一关");
    runSeconds(0.5);
    EXPECT_EQ(HelpShowerUiCanvas::levelNumber, 2);
    play(0);
    EXPECT_FALSE(isShown("Game/Over/Ways/BtnNext"));
    EXPECT_EQ(LocalPrefs::GetInt("HelpShowerTotalScore"), 3);
    EXPECT_EQ(LocalPrefs::GetInt("HelpShowerChapter1_Score"), 3);
    tapButton("BtnSkip");
    runSeconds(0.5);
    EXPECT_EQ(HelpShowerUiCanvas::levelNumber, 3) << "nobody has to stay with a level";

    game().LoadScene(true);
    runSeconds(0.5);

    // The next day the large button goes on after the last level that was won; any open one may be chosen.
    HelpShowerUiCanvas::levelNumber = 0;
    open("HelpShower", 3, true);
    EXPECT_EQ(LocalPrefs::GetInt("HelpShowerLevelUnlock"), 4) << "each that was played opens the next one";
    tapButton("选择关卡");
    EXPECT_EQ(textAt("Game/Chapters/Total"), "3/210");
    tapOn(*findObject("Game/Chapters/Contents/Content1/2"));
    EXPECT_FALSE(isShown("Game/LevelList")) << "the second chapter is locked";
    tapButton("1");
    runSeconds(0.5);
    EXPECT_EQ(openTiles(), 4);
    tapButton("BtnHome");
    tapButton("BtnHome");
    tapButton("开始");
    runSeconds(0.5);
    EXPECT_EQ(HelpShowerUiCanvas::levelNumber, 2);

    openLevel(levelCount);
    play(1);
    tapButton("下一关");
    runSeconds(0.5);
    EXPECT_TRUE(isShown("Game/Start")) << "after the last one";
}

TEST_F(HelpShower, TheGaugeCostsStarsAndAtLastTheLevel) {
    openLevel(Level{{{Kind::duck, {5, 0}}, {Kind::tub, {12, 0}}, {Kind::ledge, {5, -2}, {5, 1}}},
                    {{5, 0}, {12, 0}}});
    const Vec2 place = pointOnScreen(Vec2(-8, 0));
    tapAt(place);
    EXPECT_NEAR(game().WaterImage->amount, 0.996f, 1e-5f) << "a press costs one step";
    EXPECT_TRUE(game().shower().particleList().empty());

    feed(FingerDown{1, place}, 0.2);
    for (auto [left, stars] : {std::pair(0.42f, 3), {0.3f, 2}, {0.1f, 1}}) {
        waitUntil([&] { return game().WaterImage->amount < left; });
        runSeconds(0.1);
        EXPECT_EQ(game().starNumber(), stars) << left;
    }
    waitUntil([] { return game().WaterImage->amount < 0.001f; });
    runSeconds(1);
    EXPECT_TRUE(game().running()) << "the duck may still be on its way";
    runSeconds(1);
    EXPECT_FALSE(game().running());
    EXPECT_EQ(game().starNumber(), 0);
    EXPECT_EQ(game().shower().particleList().size(), 200u);
    runSeconds(0.1);
    EXPECT_TRUE(HelpShowerCommon::IsPlaySoundEffect("SFX:draw"))
        << "the water goes on while the finger stays";
}

TEST_F(HelpShower, TheJetIsAsStrongOnASlowMachine) {
    for (int rate : {60, 30, 20}) {
        openLevel(1);
        input.feed(FingerDown{1, {960, 600}});
        runSeconds(2, 1.0 / rate);
        EXPECT_NEAR(game().WaterImage->amount, 0.64f, 0.01f) << rate;
        feed(FingerUp{1, {960, 600}});
    }
}

TEST_F(HelpShower, WhatCarriesThingsAlong) {
    openLevel(Level{{{Kind::duck, {-9, 0}},
                     {Kind::tub, {12, 6}},
                     {Kind::ledge, {-9, -2}, {5, 1}},
                     {Kind::fan, {0, -5}, {3, 10}, 0, 20},
                     {Kind::portal, {4, 0}},
                     {Kind::portal, {8, 0}, {0, 0}, -90},
                     {Kind::belt, {-4, -5}, {4, 1}, 0, -2}},
                    {{-9, 0}, {12, 0}}});
    auto ball = [](Vec2 at, Vec2 velocity, float weight = 0) {
        Ref<Object> made = makeObject("Ball");
        made->setPosition(at);
        Body& body = made->add<Body>();
        body.mass = 3;
        body.gravity = weight;
        body.velocity = velocity;
        made->add<CircleCollider>().radius = 0.8f;
        return Ref<Body>(body);
    };
    Ref<Body> blown = ball({0, -4.6f}, {0, 0}), sent = ball({4, 1.2f}, {0, -5}),
              carried = ball({-4, -3.7f}, {0, 0}, 1);
    runFrame(0.02, false);
    EXPECT_NEAR(blown->velocity.y, 20 * 0.02f, 0.03f) << "whatever its mass";
    runSeconds(0.2);
    EXPECT_GT(sent->object().position().x, 8);
    EXPECT_NEAR(sent->velocity.x, 8, 0.01f);
    runSeconds(0.3);
    EXPECT_EQ(sent->object().name, "Ball") << "it may go through again";
    EXPECT_LT(carried->velocity.x, -0.5f);
}

TEST_F(HelpShower, ADuckFloatsUpThroughWaterThatLiesStill) {
    openLevel(Level{{{Kind::duck, {0, 0}}, {Kind::tub, {12, 0}}, {Kind::ledge, {0, -2}, {5, 1}}},
                    {{0, 0}, {12, 0}}});
    Object& duck = game().stage->duck->object();
    runSeconds(1);
    const float before = duck.position().y;
    std::vector<Ref<Object>> drops;
    for (int i = 0; i < 12; i++) {
        drops.push_back(copy(game().shower().DynamicParticle, duck.position()));
        drops.back()->get<Body>()->type = BodyType::fixed;
    }
    runSeconds(0.2);
    EXPECT_NEAR(duck.position().y, before + 0.4f, 0.1f);
    EXPECT_FALSE(duck.get<Collider>()->on());
    for (const Ref<Object>& drop : drops) destroy(drop);
    runSeconds(1);
    EXPECT_TRUE(duck.get<Collider>()->on());
    EXPECT_NEAR(duck.position().y, before, 0.1f) << "without water it falls again";
}

TEST_F(HelpShower, WavesRunAlongAPondAndDieDown) {
    openLevel(Level{{{Kind::duck, {-9, 0}},
                     {Kind::tub, {12, 0}},
                     {Kind::ledge, {-9, -2}, {5, 1}},
                     {Kind::pond, {2, -3}, {8, 3}}},
                    {{-9, 0}, {12, 0}}});
    HelpShowerWater2D& pond = *findOne<HelpShowerWater2D>();
    pond.idleFactor = 0;
    runSeconds(5);
    pond.ObjectEnteredWater({2, -1.5f}, -1, 0.1f, false);
    const int middle = pond.waterSubdivisions / 2;
    EXPECT_EQ(std::ranges::count_if(pond.columns, [](auto& one) { return one.Speed < -0.5f; }), 1);
    EXPECT_LT(pond.columns[middle].Speed, -0.9f);
    runSeconds(0.5);
    EXPECT_GT(std::abs(pond.columns[middle + 5].Height - 1.5f), 0.001f);
    runSeconds(10);
    for (const auto& column : pond.columns) EXPECT_NEAR(column.Height, 1.5f, 0.02f);
}

TEST_F(HelpShower, ThingsAreResizedAndTurnedByTheirEdges) {
    openScene(R"(
  - Main Camera: {at: [0, 0, -10], Camera: {size: 5}}
  - Board: {HelpShowerPrimitives: {}, BoxCollider: {}, Sprite: {mode: sliced}, children: [{Shadow: {Sprite: {mode: sliced}}}]}
)");
    HelpShowerPrimitives& board = *findOne<HelpShowerPrimitives>();
    const BoxCollider& box = *board.get<BoxCollider>();
    board.CopyDeserialization({0, 0, 0}, {3, 1, 1}, {0, 0, 0});
    EXPECT_TRUE(same(box.size, Vec2(3.16f, 1.16f)));
    board.DragLeft(-5);
    EXPECT_EQ(board.OriginalScale.x, 1) << "no smaller than that";
    EXPECT_NEAR(board.object().position().x, 1, 1e-5f) << "its right edge stays";
    board.CopyDeserialization({0, 0, 0}, {2, 1, 1}, {0, 0, 90});
    board.DragRight(2);
    EXPECT_TRUE(same(board.object().position(), Vec3(0, 1, 0)));

    const Vec2 middle = pointOnScreen(board.object().position());
    board.StartRotate(middle + Vec2(100, 0));
    board.OnRotate(middle + turned({100, 0}, -30));
    EXPECT_NEAR(board.object().angles().z, 60, 0.01f);
}

TEST_F(HelpShower, SoundsRespectEachOtherAndTheSwitches) {
    openLevel(1);
    EXPECT_TRUE(HelpShowerCommon::PlaySoundEffect("SFX:draw"));
    EXPECT_TRUE(HelpShowerCommon::IsPlaySoundEffect("SFX:draw"));
    EXPECT_FALSE(
        HelpShowerCommon::PlaySoundEffect({.key = "Shy", .Name = "ga", .MutexSoundID = "SFX:win,SFX:draw"}));
    EXPECT_TRUE(
        HelpShowerCommon::PlaySoundEffect({.key = "Loud", .Name = "ga", .MutexAndStopSoundID = "SFX:draw"}));
    EXPECT_FALSE(HelpShowerCommon::IsPlaySoundEffect("SFX:draw"));
    HelpShowerTavenoSound2D::SetMuteSoundEffect(true);
    EXPECT_FALSE(HelpShowerCommon::PlaySoundEffect("SFX:ga"));

    game().Toggle_Music(false);
    game().LoadScene(false);
    runSeconds(0.2);
    EXPECT_EQ(appVolume(), 0) << "in the next level, too";
    game().Toggle_Music(true);
}

TEST_F(HelpShower, DISABLED_WriteLevels) {
    constexpr int spare = 3;  // drawn for each that is kept, so that they can rise evenly
    struct Drawn {
        Level level;
        std::vector<Part> road;
        float effort;
    };
    // At most one of them may lose, or a level would hang on luck.
    std::vector<HandKind> manyHands = severalHands;
    manyHands.insert(manyHands.end(), {{"quick", 0.1f, 5}, {"dreamy", 0.6f, 20}, {"shaky", 0.25f, 35}});
    Random chance(1);
    std::string file = "# Made by level_maker.cpp.\n";
    for (int first = 1; first <= levelCount; first += levelsInChapter) {
        std::vector<Drawn> later;
        auto draw = [&](int number) {
            Drawn drawn;
            const float leastStars = bringsNews(number) ? 2.2f : 1;
            drawn.level = drawnLevel(
                [&](int) {
                    drawn.road = roadFor(number, chance);
                    auto level = drawLevel(drawn.road, chance);
                    std::ranges::sort(drawn.road);  // the same things in another order look much alike
                    return level;
                },
                [&](const Level& level) {
                    const LevelProof proof = proofOf(level, manyHands);
                    drawn.effort = proof.effort() - 5 * proof.stars();
                    return proof.won() > 0.8f && proof.stars() >= leastStars && givesThreeStars(level);
                });
            return drawn;
        };
        for (int number = first; number < first + levelsInChapter; number++) {
            if (!bringsNews(number)) {
                for (int i = 0; i < spare; i++) later.push_back(draw(number));
                continue;
            }
            file += textOf(draw(number).level);
        }
        std::ranges::sort(later, {}, &Drawn::effort);
        std::vector<std::vector<Part>> used;
        for (auto next = later.begin(); next != later.end(); next += spare) {
            const auto fresh =
                std::find_if(next, next + spare, [&](const Drawn& one) { return !holds(used, one.road); });
            const Drawn& kept = fresh == next + spare ? *next : *fresh;
            used.push_back(kept.road);
            file += textOf(kept.level);
        }
    }
    writeFile("games/physics_drawing/help_shower/levels.data", file);
}

}  // namespace physics_drawing::help_shower

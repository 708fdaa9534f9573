#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/kit/test_play.h"
#include "games/physics_drawing/save_my_pet/audio.h"
#include "games/physics_drawing/save_my_pet/level_maker.h"
#include "games/physics_drawing/save_my_pet/pet_test.h"

namespace physics_drawing::save_my_pet {
namespace {
class SaveMyPet : public PetTest {
protected:
    static Ref<Object> letBeeOut(Vec2 place) {
        return copy(game().stage->hive->get<SMPBeeCellular>()->beeTemplates, deep(place));
    }
};

std::string textOf(const Level& level) {
    constexpr const char* kinds[] = {"earth", "glass", "water", "embers", "thorns"};
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", rounded(at.x, 2), rounded(at.y, 2)); };
    auto pup = [&](const Pup& it) { return "{at: " + point(it.at) + (it.hangs ? ", hangs: true}" : "}"); };
    auto hive = [&](const Hive& it) {
        return "{at: " + point(it.at) + formatText(", bees: {0}, delay: {1}}", it.bees, it.delay);
    };
    auto pit = [&](const Pit& it) {
        return formatText("{kind: {0}, at: {1}, width: {2}}", kinds[size_t(it.kind)], rounded(it.at, 2),
                          rounded(it.width, 2));
    };
    auto thing = [&](const Thing& it) {
        return std::string("{kind: ") + kinds[size_t(it.kind)] + ", at: " + point(it.at) +
               ", size: " + point(it.size) + (it.turn != 0 ? ", turn: " + toText(it.turn) : "") + "}";
    };
    std::string text = "- {pups: " + listText(level.pups, pup);
    if (!level.hives.empty()) text += ", hives: " + listText(level.hives, hive);
    if (!level.pits.empty()) text += ", pits: " + listText(level.pits, pit);
    if (!level.things.empty()) text += ", things: " + listText(level.things, thing);
    if (level.seconds != 9) text += ", seconds: " + toText(level.seconds);
    return text + ", solution: " + listText(level.solution, point) + "}\n";
}
}  // namespace

TEST_F(SaveMyPet, EveryLevelIsWonByItsLine) {
    const auto levels = loadData<std::vector<Level>>("save_my_pet/levels.data");
    ASSERT_EQ(int(levels->size()), levelCount);
    for (int number = 1; const Level& level : *levels) {
        const LevelProof proof = proofOf(level, {{"exact"}, {"slow", 0.8f, 10}, {"trembling", 0.15f, 25}});
        EXPECT_GT(proof.won(), 0.6f) << "level " << number << "\n" << proof;
        number++;
    }
}

TEST_F(SaveMyPet, FromTheMenuThroughALevelAndBack) {
    open("SaveMyPetHome", 3, true);
    tapButton("选择关卡");
    EXPECT_EQ(openTiles(), 1);
    tapButton("BtnHome");
    tapButton("开始");
    ASSERT_EQ(sceneName(), "SaveMyPetLevel");
    PlayingHand hand({}, [] { return game().running(); });
    hand.draw((*game().levelConfig)[0].solution);
    EXPECT_EQ(game().clockText->text, "9");
    hand.wait(20);
    EXPECT_EQ(game().currentState, STATE::FINISH);
    EXPECT_EQ(LocalPrefs::GetInt(unlockLevelKey), 1);
    EXPECT_FALSE(isShown("Game/Over"));
    runSeconds(1);
    goOn("下一关");
    EXPECT_EQ(textAt("Game/Play/Page/Score"), "第2关");

    // A level below the highest open one.
    LocalPrefs::SetInt(unlockLevelKey, 5);
    hand.draw((*game().levelConfig)[1].solution);
    hand.wait(20);
    EXPECT_EQ(game().currentState, STATE::FINISH);
    EXPECT_EQ(LocalPrefs::GetInt(unlockLevelKey), 5);
    runSeconds(1);
    goOn("BtnHome");
    ASSERT_EQ(sceneName(), "SaveMyPetHome");
    tapButton("开始");
    EXPECT_EQ(game().levelIndex, 5);
}

TEST_F(SaveMyPet, AfterTheLastLevelTheFirstComeAgain) {
    LocalPrefs::SetInt(unlockLevelKey, levelCount);
    openLevel(levelCount);
    EXPECT_EQ(game().levelIndex, 0);
    game().timer = 0;
    tapAt(pointOnScreen(Vec2(0, 3)));
    waitUntil([] { return !game().running(); });
    runSeconds(1);
    goOn("下一关");
    EXPECT_EQ(game().levelIndex, 1);
    EXPECT_EQ(LocalPrefs::GetInt(currentLevelKey), levelCount + 1);
    EXPECT_EQ(LocalPrefs::GetInt(unlockLevelKey), levelCount + 1) << "tomorrow it goes on here";
}

TEST_F(SaveMyPet, AStingAfterTheWinHurtsAndChangesNothingElse) {
    openLevel(Level{.pups = {{{0, -2.13f}}}});
    tapAt(pointOnScreen(Vec2(0, 3)));
    game().timer = 0;
    waitUntil([] { return !game().running(); });
    letBeeOut({-2, -2});
    waitUntil([] { return game().currentState == STATE::GAMEOVER; });
    EXPECT_EQ(game().dogList()[0]->face->picture, game().dogList()[0]->hurt);
    runSeconds(1);
    EXPECT_TRUE(isShown("BtnNext"));
    EXPECT_EQ(LocalPrefs::GetInt(unlockLevelKey), 1);
}

TEST_F(SaveMyPet, ATapLetsTheBeesOutAndLeavesTheLine) {
    openLevel(0);
    runSeconds(20);  // they wait for the child
    EXPECT_EQ(game().currentState, STATE::DRAWING);
    tapButton("BtnSetting");
    tapButton("继续");
    EXPECT_EQ(game().currentState, STATE::DRAWING);

    tapAt(pointOnScreen(Vec2(0, 3)));
    EXPECT_EQ(game().currentState, STATE::PLAYING);
    tapButton("BtnSetting");
    const float left = game().timer;
    runSeconds(5);
    EXPECT_EQ(game().timer, left);
    tapButton("继续");
    waitUntil([] { return !game().running(); });
    EXPECT_EQ(game().currentState, STATE::GAMEOVER);
    EXPECT_GT(game().timer, 1);
    EXPECT_EQ(game().dogList()[0]->face->picture, game().dogList()[0]->hurt);
    EXPECT_EQ(LocalPrefs::GetInt(unlockLevelKey), 0);
    runSeconds(1);
    goOn("再玩一次");
    EXPECT_EQ(game().levelIndex, 0);
    EXPECT_EQ(game().currentState, STATE::DRAWING);
}

TEST_F(SaveMyPet, ALineAroundTheHiveKeepsTheBeesIn) {
    const Level level{.pups = {{{-3, -2.13f}}}, .hives = {{{3, 0}, 4, 1}}};
    std::vector<Vec2> ring;
    for (int i = 0; i <= 24; i++) {
        const float angle = radians(float(i) * 15.5f);
        ring.push_back(Vec2(3, 0) + Vec2(std::cos(angle), std::sin(angle)) * 1.6f);
    }
    const LevelProof proof = proofOf(
        level, [&](PlayingHand& hand) { hand.draw(ring); }, severalHands);
    EXPECT_GE(proof.won(), 0.8f) << proof;
    EXPECT_FALSE(wonByATap(level));
}

TEST_F(SaveMyPet, ABeeWaitsAfterABounceAndThenChargesTwiceAsHard) {
    openLevel(Level{.pups = {{{6, -2.13f}}}});
    tapAt(pointOnScreen(Vec2(0, 3)));
    Ref<Object> bee = letBeeOut({-6, 2});
    auto speed = [&] { return glm::length(bee->get<Body>()->velocity); };
    runSeconds(0.2);
    const float flown = speed();
    EXPECT_GT(flown, 0.7f);
    bee->get<SMPBeeController>()->StartToAttack();
    bee->get<Body>()->velocity = {0, 0};
    runSeconds(0.6);
    EXPECT_LT(speed(), 0.3f);
    runSeconds(0.2);
    EXPECT_NEAR(speed(), flown * 2, 0.3f);

    // The only one, at a line.
    Level level = (*loadData<std::vector<Level>>("save_my_pet/levels.data"))[0];
    level.hives[0].bees = 1;
    openLevel(level);
    PlayingHand hand({}, [] { return game().running(); });
    hand.draw(level.solution);
    hand.wait(20);
    EXPECT_EQ(findOne<SMPBeeController>()->currentState, SMPBeeController::STATE::ATTACK);
}

TEST_F(SaveMyPet, WhatLandsWhere) {
    struct Fall {
        Kind kind;
        bool pupStays, beeStays;
    };
    for (auto [kind, pupStays, beeStays] : {Fall{Kind::earth, true, true},
                                            {Kind::water, false, false},
                                            {Kind::embers, false, false},
                                            {Kind::thorns, false, true}}) {
        openLevel(Level{.pups = {{{0, -1}}}, .things = {{kind, {0, -2.5f}, {4, 1}}}});
        tapAt(pointOnScreen(Vec2(0, 3)));
        Ref<Object> bee = letBeeOut({1.5f, -1.63f});
        bee->get<Body>()->gravity = 1;
        runSeconds(0.9);
        EXPECT_EQ(bool(game().dogList()[0]), pupStays) << int(kind);
        EXPECT_EQ(game().running(), pupStays);
        EXPECT_EQ(bool(bee), beeStays) << int(kind);
    }
}

TEST_F(SaveMyPet, GlassBreaksTwoSecondsAfterSomethingLandedOnIt) {
    openLevel(Level{.pups = {{{0, -0.5f}}}, .things = {{Kind::glass, {0, -2}, {4, 0.4f}}}});
    Ref<SMPGlass> pane = findOne<SMPGlass>();
    runSeconds(3);
    tapAt(pointOnScreen(Vec2(0, 3)));
    waitUntil([&] { return pane->mSprite->picture == pane->breakingSprite; });
    runSeconds(0.9);
    EXPECT_TRUE(pane);
    runSeconds(0.2);
    EXPECT_FALSE(pane);
}

TEST_F(SaveMyPet, BothSwitchesOfTheMenuAreKept) {
    open("SaveMyPetHome", 3, true);
    tapButton("BtnSetting");
    tapOn(*findObject("Settings/Panel/Sound/Toggle"));
    tapOn(*findObject("Settings/Panel/Heath/Toggle"));
    EXPECT_EQ(LocalPrefs::GetInt("SMPSound"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("SMPMusic"), 1);
    EXPECT_TRUE(SMPAudioManager::instance->heath->mute);
    openLevel(0);
    EXPECT_TRUE(SMPAudioManager::instance->heath->mute);
    Ref<Object> bee = letBeeOut({0, 0});
    runSeconds(0.1);
    EXPECT_TRUE(bee->get<SoundSource>()->mute);
}

TEST_F(SaveMyPet, DISABLED_WriteLevels) {
    Random chance(1);
    std::string file = "# Made by level_maker.cpp.\n";
    const Recipe* recipe = nullptr;
    for (int number = 1; number <= levelCount; number++) {
        recipe = &recipeAfter(recipe, number, chance);
        std::cout << number << " " << int(recipe->place) << ": ";
        file += textOf(drawnLevel([&](int) { return drawLevel(number, *recipe, chance); },
                                  [&](const Level& level) {
                                      const LevelProof proof = proofOf(level);
                                      return proof.won() >= 0.8f && !wonByATap(level);
                                  }));
    }
    writeFile("games/physics_drawing/save_my_pet/levels.data", file);
}

}  // namespace physics_drawing::save_my_pet

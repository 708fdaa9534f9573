#include "games/kit/on_screen.h"
#include "games/reaction/penguin_adventure/monsters.h"
#include "games/reaction/penguin_adventure/test_run.h"

namespace reaction::penguin_adventure {
namespace {

class PenguinAdventure : public PenguinTest {
protected:
    // Running on the first free ground.
    void start(int world = 1, int level = 1) {
        openLevel(world, level);
        runSeconds(0.2);
        tapAt(anywhere);
    }
    static void fallOn(Object& monster) {
        penguin().object().setPosition(flat(monster.position()) + Vec2(-0.1f, 1.8f));
        penguin().get<Body>()->velocity = {0, -3};
        penguin().speed = 0;
    }
    const Vec2 anywhere{1500, 600};
};

class PenguinWorld : public PenguinTest, public testing::WithParamInterface<int> {};

}  // namespace

TEST_P(PenguinWorld, EachLevelIsWonAlsoByALateOrTremblingHand) {
    for (int level = 1; level <= levelsOf(GetParam()); level++) {
        const LevelProof proof = proofOf(GetParam(), level, {{"late", 0.3f}, {"trembling", 0.1f, 30}});
        EXPECT_EQ(proof.won(), 1) << sceneOf(GetParam(), level) << "\n" << proof;
    }
}
TEST_P(PenguinWorld, WhoOnlySetsOutIsNotLostWithinTenSeconds) {
    for (int level = 1; level <= levelsOf(GetParam()); level++) {
        openLevel(GetParam(), level);
        tapAt({1500, 600});
        runSeconds(10);
        EXPECT_TRUE(game().playing()) << sceneOf(GetParam(), level);
    }
}
INSTANTIATE_TEST_SUITE_P(All, PenguinWorld, testing::Values(1, 2, 3));

TEST_F(PenguinAdventure, FromTheMenuToTheCastleAndOn) {
    open("PenguinAdventureMenu", 3, true);
    tapButton("开始");
    tapButton("田园");
    EXPECT_EQ(openTiles(), 15);
    tapButton("2");
    runSeconds(0.2);
    EXPECT_EQ(sceneName(), "W1-2");
    EXPECT_EQ(textAt("Screen/UI/World"), "田园 2");

    // Nothing moves before the first touch, and the second one of a double tap does no harm.
    runSeconds(12);
    EXPECT_EQ(game().heart, 5);
    tapAt(anywhere);
    tapAt(anywhere);
    runSeconds(1);
    EXPECT_GT(place().x, 10);

    game().score = 100;
    game().stars = 7;
    penguin().object().setPosition(flat(findOne<PA_Castle>()->object().position()));
    runSeconds(0.5);
    tapAt(anywhere);  // starts nothing
    runSeconds(8);
    EXPECT_EQ(sceneName(), "W1-2");
    EXPECT_EQ(GameStatic::GameTrainScore, "70");
    EXPECT_EQ(highestLevel(), 3);
    EXPECT_EQ(bestStars(), 1);
    EXPECT_EQ(textAt("Screen/LevelComplete/Score"), "本场得分：100");
    EXPECT_EQ(findOne<Stars>()->won, 0) << "shown only above 100";
    const Vec2 next = middleOnScreen(*findObject("Screen/LevelComplete/Ways/BtnNext"));
    tapAt(next);
    tapAt(next);  // twice, as many do
    EXPECT_EQ(sceneName(), "W1-3");
    runSeconds(1);
    EXPECT_TRUE(game().waiting());
}

TEST_F(PenguinAdventure, TheLastLevelsLeadToTheMenuAndSmallScoresAreCountedToo) {
    openLevel(2, 3);
    tapAt(anywhere);
    game().score = 30;
    game().GameSuccess();
    runSeconds(3);
    EXPECT_EQ(textAt("Screen/LevelComplete/Score"), "本场得分：30");
    EXPECT_TRUE(isShown("Screen/LevelComplete/Ways/BtnHome"));
    EXPECT_FALSE(isShown("Screen/LevelComplete/Ways/BtnNext"));
    PA_MenuManager::instance->NextLevel();
    runSeconds(0.1);
    EXPECT_EQ(sceneName(), "PenguinAdventureMenu");
}

TEST_F(PenguinAdventure, ALostRunGoesOnAtTheCheckpoint) {
    start();
    const float flag = findOne<PA_CheckPoint>()->object().position().x;
    game().stars = 4;
    penguin().object().setPosition(Vec2(flag - 0.5f, place().y));
    runSeconds(0.5);
    EXPECT_TRUE(PA_GlobalValue::checkpoint);
    game().stars = 9;
    game().heart = 1;
    penguin().speed = 0;
    runSeconds(3);  // hungry
    EXPECT_TRUE(penguin().die);
    runSeconds(2.2);
    EXPECT_NEAR(place().x, flag, 0.1);
    EXPECT_EQ(game().stars, 4);
    EXPECT_EQ(game().heart, 5);

    PA_MenuManager::instance->MainMenu();
    runSeconds(0.1);
    PA_GlobalValue::checkpoint = true;  // as a course leaves it that ends in a level
    PA_Menu_HomeScreen::instance->LoadLevel("W1-4");
    runSeconds(0.1);
    EXPECT_LT(place().x, 10);
}

TEST_F(PenguinAdventure, JumpsAsLongAsItIsHeldAndNotInTheAir) {
    float heights[2];
    for (const float hold : {0.1f, 1.7f}) {
        start();
        const float ground = place().y;
        float highest = ground;
        input.feed(FingerDown{1, anywhere});
        for (float time = 0; time < 1; time += 0.02f) {
            if (time > hold) input.feed(FingerUp{1, anywhere});
            runFrame(0.02, false);
            highest = std::max(highest, place().y);
            if (time > 0.5f && time < 0.7f) penguin().Jump();
        }
        heights[hold > 1] = highest - ground;
    }
    EXPECT_NEAR(heights[0], 2.5, 0.3);
    EXPECT_NEAR(heights[1], 4.2, 0.2);
}

TEST_F(PenguinAdventure, StaysInViewHoweverLongTheJetPackIsHeld) {
    start();
    put('j', 0.5f);
    waitUntil([] { return penguin().isUsingJetPack; });
    input.feed(FingerDown{1, anywhere});
    runSeconds(2);
    EXPECT_NEAR(placeOnScreen(penguin().object()).y, 750, 50);
}

TEST_F(PenguinAdventure, StaysLowBelowABranch) {
    start(1, 5);
    const Vec2 button = middleOnScreen(*findObject("Screen/Controller/BtnSlide"));
    input.feed(FingerDown{1, button});
    waitUntil([] { return place().x > 27; });  // below it
    feed(FingerUp{1, button}, 0.1);
    EXPECT_TRUE(penguin().isLow());
    waitUntil([] { return place().x > 30; });
    EXPECT_FALSE(penguin().isLow());
    EXPECT_FALSE(penguin().die);

    // One who runs against it, and then only taps.
    start(1, 5);
    waitUntil([] { return place().x > 24.5f; });
    runSeconds(1);
    EXPECT_LT(place().x, 25);
    tapAt(button);
    waitUntil([] { return place().x > 30; });
}

TEST_F(PenguinAdventure, AKeyLetGoBehindAPageIsLetGo) {
    start();
    feed(KeyPressed{Key::down}, 0.2);
    EXPECT_TRUE(penguin().isLow());
    tapButton("BtnSetting");
    feed(KeyReleased{Key::down}, 0.2);
    tapButton("继续");
    runSeconds(0.2);
    EXPECT_FALSE(penguin().isLow());
}

TEST_F(PenguinAdventure, MonstersAreBeatenFromAboveAndEndTheRunFromTheSide) {
    for (const char sign : {'w', 'v'}) {
        start();
        const Ref<Object> stomped = put(sign, 3);
        runSeconds(0.1);
        fallOn(*stomped);
        runSeconds(0.4);
        EXPECT_EQ(game().score, 200) << sign;
        EXPECT_FALSE(penguin().die) << sign;
        runSeconds(1);
        EXPECT_FALSE(stomped) << sign;

        start();
        put(sign, 2);
        runSeconds(1);
        EXPECT_TRUE(penguin().die) << sign;
        EXPECT_EQ(game().score, 0) << sign;
    }
}

TEST_F(PenguinAdventure, MonstersWalkUprightOverSlopesAndTurnAtWalls) {
    openLevel(1, 1);
    runSeconds(0.1);
    const Ref<Object> slope = makeObject("Slope");
    slope->layer = groundLayer;
    slope->setPosition(place() + Vec2(6, -0.4f));
    slope->add<PolygonCollider>().points = {{-4, 0}, {4, 0}, {4, 2}};
    const Ref<Object> monster = put('w', 8, 2);
    const float start = monster->position().x;
    runSeconds(2);
    EXPECT_LT(monster->position().x, start - 1);
    EXPECT_NEAR(monster->angles().z, degrees(std::atan(0.25f)), 2);
    slope->setOn(false);
    const Ref<Object> wall = makeObject("Wall");
    wall->layer = groundLayer;
    wall->setPosition(flat(monster->position()) - Vec2(1.5f, 0));
    wall->add<BoxCollider>().size = {1, 8};
    runSeconds(4);
    EXPECT_GT(monster->position().x, wall->position().x + 1.5f);
    EXPECT_LT(monster->localScale().x, 0);
}

TEST_F(PenguinAdventure, SnowballsHitMonstersUntilNoneIsLeft) {
    start();
    const Ref<Object> monster = put('v', 3.5f);
    game().bullets = 1;
    tapKey(Key::right);
    tapKey(Key::right);
    EXPECT_EQ(findAll<PA_Bullet>().size(), 1);
    runSeconds(0.8);
    EXPECT_FALSE(monster);
    EXPECT_EQ(game().score, 0);
    put('b', 1);
    runSeconds(0.6);
    EXPECT_EQ(game().bullets, 10);
}

TEST_F(PenguinAdventure, ACanonFiresOnlyWhatItHasSwallowed) {
    start();
    const Ref<Object> canon = put('c', 1);
    waitUntil([&] { return !canon->get<CircleCollider>()->on(); });
    tapAt(anywhere);
    runSeconds(1);
    EXPECT_FALSE(penguin().object().on()) << "it was still on its way in";
    tapAt(anywhere);
    EXPECT_TRUE(penguin().isCannonFiring);
    runSeconds(0.3);
    EXPECT_GT(place().y, 0);
    runSeconds(2);
    EXPECT_FALSE(penguin().isCannonFiring);
}

TEST_F(PenguinAdventure, ABossThatComesDropsMonstersAheadAndOneAtTheStartWouldNot) {
    start();
    put('D', 1);
    runSeconds(4.5);
    const Ref<PA_Boss> boss = findOne<PA_Boss>();
    ASSERT_TRUE(boss);
    EXPECT_NEAR(boss->object().position().x - place().x, boss->offsetPlayer, 0.5);
    EXPECT_TRUE(findObject("MonsterDropped(Clone)"));
}

}  // namespace reaction::penguin_adventure

#include "games/road_runners/blocky_snake/blocky_snake.h"
#include "engine/physics/collider3d.h"
#include "games/road_runners/road_kit/road.h"
#include "games/road_runners/road_kit/road_test.h"

namespace road_runners::blocky_snake {

class BlockySnakeTest : public RoadTest<B_S_IngameManager> {
protected:
    static constexpr Vec2 thumb{960, 300};

    B_S_PlayerController& snake() { return *game().snake; }

    // In full run on an empty road, with so many parcels.
    void openRoad(int length = 10) {
        open("B_S_Ingame");
        runSeconds(2.5f);
        for (auto& one : findAll<B_S_BlockController>()) one->object().setOn(false);
        for (auto& one : findAll<B_S_BodyPartAdder>()) one->object().setOn(false);
        for (auto& one : findAll<ItemController>()) one->object().setOn(false);
        snake().object().setPosition({0, 0.8f, 0});
        while (snake().length() < length) snake().AddBodyPart();
    }
    Vec3 ahead(float way) { return {0, 0, snake().object().position().z + way}; }

    // Turns the head by strokes to the left and right, as far as it wants.
    void steer(PlayingHand& hand, const std::function<float()>& wanted) {
        const float step = 12;
        float x = thumb.x;
        bool down = false;
        while (hand.looks(0.06f)) {
            const float turn = wanted() - snake().heading();
            if (std::abs(turn) < 6) continue;
            if (!down || x < 300 || x > 1600) {
                hand.letGo();
                hand.press(thumb);
                x = thumb.x;
                down = true;
            }
            for (float left = std::abs(turn); left > 1 && hand.plays(); left -= 2)
                hand.moveTo({x += std::copysign(step, turn), thumb.y});
        }
    }

    // To the next parcels, past what hurts.
    float bestHeading() {
        constexpr float enoughBetter = 0.4f;
        float best = snake().heading(), bestAdvice = adviceFor(best) + enoughBetter;
        for (float heading : {-25.0f, -12.0f, 0.0f, 12.0f, 25.0f})
            if (const float advice = adviceFor(heading); advice > bestAdvice)
                best = heading, bestAdvice = advice;
        return best;
    }

private:
    // How good it is to go on in this direction: parcels are, crates, thorns and walls are not.
    float adviceFor(float heading) {
        constexpr float farthest = 22, lastLane = 4;
        const Vec3 from = snake().object().position();
        const float slope = std::tan(heading * pi / 180);
        const auto near = [&](const Object& thing, float reach) {
            const float way = thing.position().z - from.z;
            const float aside = std::abs(from.x + slope * way - thing.position().x);
            return way > 0 && way < farthest ? std::max(1 - aside / reach, 0.0f) * (1 - way / farthest / 2)
                                             : 0;
        };
        float good = 0;
        for (auto& one : findAll<B_S_BodyPartAdder>())
            good += float(1 + one->GetAddedBodyPart()) * near(one->object(), 1.5f);
        for (auto& one : findAll<B_S_BlockController>())
            good -= float(one->number()) * near(one->object(), 1.8f);
        for (auto& one : findAll<BoxCollider3D>())
            if (one->object().tag == "Finish") good -= 8 * near(one->object(), 2);
        const float edge = std::abs(from.x + slope * farthest / 2);
        return good - 10 * std::max(edge - lastLane, 0.0f);
    }
};

TEST_F(BlockySnakeTest, TheRoadFillsUpWithTheScore) {
    for (auto [score, most] : {std::pair{0, 5}, {29, 5}, {59, 6}, {239, 12}, {240, 13}, {900, 13}})
        EXPECT_EQ(grown(5, 13, 30, 1, score), most) << score;
    const std::vector<B_S_BlockConfig> configs = {
        {0, B_S_BlockType::EASY, 1, 3}, {10, B_S_BlockType::NORMAL, 4, 5}, {10, B_S_BlockType::HARD, 6, 9}};
    std::map<B_S_BlockType, int> seen;
    for (int i = 0; i < 300; i++) {
        EXPECT_EQ(RandomAvailableBlockType(configs, 9), B_S_BlockType::EASY);
        seen[RandomAvailableBlockType(configs, 10)]++;
        EXPECT_LT(GetBlockNumber(configs, B_S_BlockType::EASY), 3);
    }
    EXPECT_EQ(seen.size(), 3u);
    EXPECT_EQ(GetBlockNumber(configs, B_S_BlockType::EVIL), 1);
    for (auto [distance, text] : {std::pair{57.5f, "58 M"},
                                  {999.4f, "999 M"},
                                  {999.6f, "1000 M"},
                                  {1000.0f, "1.00 KM"},
                                  {1234.5f, "1.23 KM"}})
        EXPECT_EQ(FloatToMeters(distance), text);
}

TEST_F(BlockySnakeTest, ACrateCostsParcelsAndScores) {
    openRoad();
    game().CreateBlock(ahead(6), B_S_BlockType::EASY, 3);
    runSeconds(2);
    EXPECT_EQ(game().CurrentScore, 3);
    EXPECT_EQ(snake().length(), 7);

    snake().EnableAllShields();  // now it costs nothing, but thorns still do
    game().CreateBlock(ahead(6), B_S_BlockType::EASY, 4);
    runSeconds(2);
    EXPECT_EQ(game().CurrentScore, 7);
    EXPECT_EQ(snake().length(), 7);
    game().CreateObstacle(ahead(4));
    runSeconds(2);
    EXPECT_LT(snake().length(), 7);
    EXPECT_GT(snake().length(), 1);  // they push it aside
    EXPECT_EQ(game().CurrentScore, 7);
    const int left = snake().length();
    runSeconds(4);  // the shield is gone
    game().CreateBlock({snake().object().position().x, 0, ahead(6).z}, B_S_BlockType::EVIL, 19);
    runSeconds(8);
    EXPECT_TRUE(over());
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(7 + left));
    EXPECT_EQ(LocalPrefs::GetInt("BlockySnakeHistory"), 7 + left);
    EXPECT_EQ(LocalPrefs::GetInt("B_S_BESTSCORE"), 7 + left);
    EXPECT_GT(LocalPrefs::GetFloat("BEST_DISTANCE"), 20);
    EXPECT_FALSE(isShown("Game/Over/Lost") || isShown("Game/Over/Stars"));

    game().SetContinueGame();
    runSeconds(0.5f);
    EXPECT_TRUE(game().playing() && snake().IsImmortal());
    EXPECT_EQ(snake().length(), 10);
    EXPECT_GE(game().CurrentScore, 7 + left);
}

TEST_F(BlockySnakeTest, StrokesSteer) {
    struct Case {
        float pixels;  // in each frame of 1/60 s
        int frames;
        float heading;
    };
    for (const Case& one : {Case{1, 60, 0}, {4, 10, 15}, {20, 10, 15}, {-4, 25, -30}}) {
        openRoad();
        std::vector<Vec2> way;
        for (int i = 0; i < one.frames; i++) way.push_back(thumb + Vec2(one.pixels * float(i + 1), 0));
        trace(way);
        EXPECT_NEAR(snake().heading(), one.heading, 6) << one.pixels;
        const float heading = snake().heading();
        runSeconds(0.2f);  // the finger rests
        EXPECT_NEAR(snake().heading(), heading, 0.01f);
        letGo();
    }
}

TEST_F(BlockySnakeTest, AlongAWallItGoesStraightOn) {
    openRoad();
    snake().object().setAngles({0, 30, 0});
    runSeconds(4);
    const float there = snake().object().position().z;
    runSeconds(2);
    EXPECT_GT(snake().object().position().z, there + 5);
    EXPECT_EQ(snake().length(), 10);

    game().CreateObstacle(Vec3(4, 0, 0) + ahead(5));  // these push it back to the road, not into the wall
    runSeconds(4);
    EXPECT_GT(snake().object().position().z, there + 45);
}

// The snake stands still, but its shield and its magnet wear off.
TEST_F(BlockySnakeTest, APauseEndsAfterThreeSeconds) {
    openRoad();
    snake().EnableAllShields();
    game().magnetMode->start(7);
    shell()->openSettings();
    runSeconds(1);
    shell()->settings->setOn(false);
    runSeconds(2);
    shell()->openSettings();  // counts anew
    runSeconds(0.1f);
    shell()->settings->setOn(false);
    const Vec3 place = snake().object().position();
    for (const char* number : {"3", "2", "1"}) {
        runSeconds(0.5f);
        EXPECT_EQ(textAt("Game/Play/Page/Count"), number);
        runSeconds(0.5f);
    }
    EXPECT_LT(glm::distance(snake().object().position(), place), 1);
    EXPECT_TRUE(!snake().IsImmortal() && game().magnetic());
    runSeconds(1.1f);
    EXPECT_GT(snake().object().position().z, place.z + 5);
    EXPECT_FALSE(game().magnetic());
}

TEST_F(BlockySnakeTest, MusicHasASwitchThatStays) {
    openRoad();
    EXPECT_TRUE(game().sounds->musicSource->playing());
    EXPECT_EQ(LocalPrefs::GetInt("B_S_MUSIC_KEY"), 1);
    game().sounds->ToggleMusic();
    openRoad();
    EXPECT_FALSE(game().sounds->musicSource->playing());
    EXPECT_TRUE(game().sounds->IsMusicOff() && !game().sounds->IsSoundOff());
}

TEST_F(BlockySnakeTest, WhoSteersWellGetsFar) {
    int well = 0, still = 0;
    for (int seed = 1; seed <= 6; seed++) {
        const auto play = [&](const std::function<void(PlayingHand&)>& how) {
            seedRandom(seed);
            open("B_S_Ingame");
            const double start = gameTime();
            PlayingHand hand(
                {"exact"}, [&] { return !over() && gameTime() - start < 900; }, seed);
            how(hand);
            hand.waitFor([] { return false; });
            EXPECT_TRUE(over());
            return game().CurrentScore;
        };
        still += play([](PlayingHand&) {});
        well += play([&](PlayingHand& hand) { steer(hand, [&] { return bestHeading(); }); });
    }
    EXPECT_GT(float(well), float(still) * 1.5f);
}

TEST_F(BlockySnakeTest, FromHomeToAnotherPlace) {
    open("B_S_Home", 3, true);
    tapButton("开始");
    tapAt({960, 160});  // once more
    runSeconds(1);
    EXPECT_EQ(sceneName(), "B_S_Home");
    tapButton("BtnAfter");
    runSeconds(0.5f);
    tapButton("购买");
    EXPECT_EQ(road().coins(), 300);
    EXPECT_EQ(LocalPrefs::GetInt("BlockySnakeYard"), 1);
    tapButton("出发");
    waitUntil([] { return sceneName() == "B_S_Ingame"; });
    EXPECT_EQ(B_S_IngameManager::EnvironmentIndex, 1);
    runSeconds(1);
    game().leaving(true);
    waitUntil([] { return sceneName() == "B_S_Home"; });
    tapButton("换小蛇");
    waitUntil([] { return sceneName() == "B_S_Character"; });
    tapButton("BtnNext");
    runSeconds(1.2f);
    tapButton("购买");
    tapButton("选择");
    waitUntil([] { return sceneName() == "B_S_Home"; });
    EXPECT_EQ(chosenSkin()->characterName, "BlockySnakeGift");
}

}  // namespace road_runners::blocky_snake

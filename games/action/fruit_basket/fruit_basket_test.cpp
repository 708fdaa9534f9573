#include "games/action/fruit_basket/fruit_basket.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::fruit_basket {
namespace {

class FruitBasketTest : public GameTest {
protected:
    void start() {
        open("FruitBasket");
        tapButton("出发");
        waitForPlay();
    }
    // Only what the test drops falls.
    void startQuietly() {
        start();
        game().MinSpawnInterval = game().MaxSpawnInterval = 1000;
        runSeconds(2.5);
        for (auto& item : findAll<OHItem>()) destroy(item->object());
        runSeconds(0.1);
    }
    OHGameManager& game() { return *OHGameManager::Instance; }
    FruitType wanted() { return typeOf(game().CurrentTargetFruit); }
    FruitType other() { return wanted() == FruitType::Apple ? FruitType::Pear : FruitType::Apple; }
    FruitType typeOf(int fruit) { return GetFruitTypeByName(game().fruits.at(size_t(fruit)).FruitName); }

    Ref<Object> hang(FruitType type, Vec3 fromBasket) {
        Ref<Object> item = copy(*game().FruitTemplate, game().GamePanel);
        item->get<OHItem>()->Initialize(type, game().fruits.front().FruitSprite);
        item->setLocalPosition(game().Basket->localPosition() + fromBasket);
        return item;
    }
    void drop(FruitType type) {
        const Ref<Object> item = hang(type, {0, 170, 0});
        runSeconds(0.6);
        EXPECT_FALSE(item);
    }
    void miss(FruitType type) {
        const Ref<Object> item = hang(type, {500, -200, 0});
        runSeconds(2);
        EXPECT_FALSE(item);
    }
};

TEST_F(FruitBasketTest, EachNameIsAKindOfItsOwnAndAnyOtherAnApple) {
    open("FruitBasket");
    ASSERT_EQ(game().fruits.size(), 12u);
    for (int i = 0; i < 12; i++) {
        EXPECT_EQ(int(typeOf(i)), i);
        EXPECT_GT(game().fruits[size_t(i)].FruitAudio.length(), 0.2f);
    }
    EXPECT_EQ(GetFruitTypeByName("WaterMelon"), FruitType::Watermelon);
    EXPECT_EQ(GetFruitTypeByName("cherry"), FruitType::Apple);
}

TEST_F(FruitBasketTest, TheFourthIsNamedWhileAllRestsAndAnotherKindFollows) {
    startQuietly();
    miss(wanted());
    EXPECT_EQ(game().score(), 0);
    for (int caught = 1; caught <= 3; caught++) drop(wanted());
    miss(wanted());
    miss(other());
    EXPECT_EQ(game().score(), 5);
    EXPECT_EQ(game().progress->ProgressText->text, "3/4");

    const FruitType before = wanted();
    const Ref<Object> high = hang(before, {0, 600, 0});
    const float pause = game().fruits[size_t(game().CurrentTargetFruit)].FruitAudio.length() + 1.5f;
    hang(before, {0, 100, 0});
    waitUntil([&] { return game().busy(); });
    const Vec3 place = high->localPosition();
    runSeconds(pause - 0.1);
    EXPECT_TRUE(game().FruitNameDisplayImage->shown());
    EXPECT_EQ(high->localPosition(), place);
    runSeconds(0.2);
    EXPECT_TRUE(game().asking());
    EXPECT_FALSE(game().FruitNameDisplayImage->shown());
    EXPECT_NE(wanted(), before);
    EXPECT_EQ(game().progress->ProgressText->text, "0/4");
}

TEST_F(FruitBasketTest, ThreeOfAnotherKindEndItAndTheBestScoreStays) {
    for (auto [best, catches, kept] : {std::tuple{8, 5, 10}, {8, 3, 8}}) {
        LocalPrefs::SetInt("OHHistoryScore", best);
        startQuietly();
        for (int i = 0; i < catches; i++) {
            drop(wanted());
            waitForPlay();
            waitUntil([&] { return game().asking(); });
        }
        for (int lives = 2; lives >= 0; lives--) {
            drop(other());
            EXPECT_EQ(game().lives(), lives);
        }
        runSeconds(1);
        EXPECT_TRUE(shell()->overPage->shown());
        EXPECT_EQ(shell()->overScore->text, toText(2 * catches));
        EXPECT_EQ(shell()->overBest->text, "历史最佳：" + toText(kept));
        EXPECT_EQ(LocalPrefs::GetInt("OHHistoryScore"), kept);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(FruitBasketTest, TheBasketStopsBelowTheFingerAndAtTheSides) {
    startQuietly();
    const float side = (game().GamePanel->rectangle()->width() - game().Basket->rectangle()->width()) / 2;
    for (auto [finger, basket] : {std::pair{700.0f, -260.0f}, {1919, side}, {1, -side}}) {
        holdAt({finger, 200}, 2);
        EXPECT_NEAR(game().Basket->localPosition().x, basket, 0.01f);
    }
    input.feed(FingerDown{1, {960, 200}});
    runSeconds(0.2);
    feed(FingerUp{1, {960, 200}});
    const float let = game().Basket->localPosition().x;
    runSeconds(1);
    EXPECT_EQ(game().Basket->localPosition().x, let);
    EXPECT_LT(let, -side + 300);
}

TEST_F(FruitBasketTest, NeitherSettingsNorANamedFruitMakeMoreFall) {
    startQuietly();
    game().MinSpawnInterval = game().MaxSpawnInterval = 1;
    for (int i = 0; i < 4; i++) drop(wanted());
    for (int times = 0; times < 3; times++) {
        shell()->openSettings();
        runSeconds(5);
        EXPECT_TRUE(findAll<OHItem>().empty());
        shell()->settings->setOn(false);
        runFrame(0, false);
    }
    game().begin(0);
    runSeconds(4.5);
    EXPECT_EQ(findAll<OHItem>().size(), 4u);
}

}  // namespace
}  // namespace action::fruit_basket

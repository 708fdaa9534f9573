#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/sorting/sorting_kit/pool_manager.h"
#include "games/sorting/sorting_kit/shop.h"

namespace sorting {
namespace {
// As if they lay in this folder, where class names mean ours.
struct SortingTexts : TextSource {
    SortingTexts() : TextSource({}) {}
    std::string folderOf(const std::string&) override { return "games/sorting/sorting_kit"; }
};

class SortingKit : public GameTest {
protected:
    ~SortingKit() override { setAppVolume(1); }

    void start(const std::string& record) {
        source->files["Test.scene"] =
            "objects:\n  - Game: {use: sorting_kit/game, Skeleton: {" + record + "}}" + R"(
  - Skins:
      use: sorting_kit/skins
      wares: Game/Shop/Wares
      ShopManager: {ShopItems: [{Icon: emoji/star}, {Icon: emoji/fox, Price: 30}]}
  - Doll: {ShopVisualItem: {VisualItems: [Doll/Plain, Doll/Fox]}, children: [{Plain: {}}, {Fox: {}}]}
  - Spark: {template: true}
  - Pools: {PoolManager: {Pools: [{Tag: Spark, ObjectTemplate: Spark, ObjectCount: 2}]}}
)";
        forgetContent();
        open("Test");
        runSeconds(0.1);
    }
    void press(const std::string& button) {
        tapButton(button);
        runSeconds(0.2);
    }
    static GameManager& game() { return *GameManager::Instance(); }

    std::shared_ptr<SortingTexts> source = std::make_shared<SortingTexts>();
    std::shared_ptr<void> added = addContentSource(source);
};
}  // namespace

TEST(SortingLevels, ComeRoundWithoutTheFirst) {
    for (auto [number, count, position] : std::vector<std::array<int, 3>>{
             {1, 10, 0}, {10, 10, 9}, {11, 10, 1}, {19, 10, 9}, {20, 10, 1}, {2, 1, 0}, {0, 10, 0}})
        EXPECT_EQ(levelPosition(number, count), position) << number << " of " << count;
}

TEST_F(SortingKit, AWinCountsAndPaysOnceAndCanBeReplayed) {
    start("firstKey: '', gemKey: '{0}gem'");
    ASSERT_TRUE(game().IsPlaying());
    game().Prize = 10;
    game().Win();
    game().Win();
    game().Fail();
    EXPECT_TRUE(isShown("Game/Won") && !isShown("Game/Lost"));
    press("BtnAgain");
    EXPECT_EQ(UIManager::Instance()->LevelText->text, "第1关");
    EXPECT_EQ(LocalPrefs::GetInt("Testgem"), 10);
    game().Fail();
    press("再玩一次");
    EXPECT_EQ(UIManager::Instance()->LevelText->text, "第1关");
    start("firstKey: ''");  // the course ended in the replay
    EXPECT_EQ(UIManager::Instance()->LevelText->text, "第2关");
    game().Win();
    press("BtnAgain");
    game().Win();
    LevelManager::Instance()->RestartScene();  // from the settings, before the page
    runSeconds(0.2);
    game().Win();
    press("下一关");
    EXPECT_EQ(UIManager::Instance()->LevelText->text, "第3关");

    tellQuitting();
    start("firstKey: ''");
    EXPECT_TRUE(isShown("Game/Menu") && !game().IsPlaying());
}

TEST_F(SortingKit, TheMenuComesFirstAndAfterEveryBreak) {
    const std::string record = "loadsGently: true, winAfter: 0.5, loseAfter: 1";
    start(record);
    press("BtnSetting");
    press("Toggle");
    press("继续");
    EXPECT_EQ(game().status, GameStatus::Null);
    press("开始");
    press("BtnSetting");
    EXPECT_EQ(game().status, GameStatus::Pause);
    game().Win();
    runSeconds(0.4);
    EXPECT_FALSE(isShown("Game/Won"));
    runSeconds(0.2);
    EXPECT_EQ(LevelManager::loadLastIndex(), 2);
    LevelManager::Instance()->LoadNextScene();
    LevelManager::Instance()->LoadNextScene();
    EXPECT_TRUE(isShown("Game/Loading"));
    setAppVolume(1);
    runSeconds(0.5);
    EXPECT_TRUE(game().IsPlaying());
    EXPECT_EQ(appVolume(), 0);

    game().Fail();
    runSeconds(0.9);
    EXPECT_FALSE(isShown("Game/Lost"));
    press("再玩一次");
    EXPECT_EQ(LevelManager::loadLastIndex(), 2);
    start(record);
    EXPECT_TRUE(isShown("Game/Menu"));
}

TEST_F(SortingKit, LooksAreBoughtTriedOnAndKept) {
    start("previews: true, tooPoor: 不够");
    press("商店");
    press("30");
    EXPECT_EQ(UIManager::Instance()->MessageText->text, "不够");
    press("好的");
    ShopManager::Instance()->SelectItem(1);
    tapOn(ShopManager::Instance()->CreatedShopItemUIs[1]->IconImage->object());
    EXPECT_TRUE(isShown("Doll/Fox"));
    EXPECT_EQ(ShopManager::Instance()->SelectedItem(), 0);

    DataManager::Instance()->AddGem(35);
    EXPECT_FALSE(DataManager::Instance()->CheckAndSpendMoney(1, MoneyType::Coin));
    press("30");
    EXPECT_EQ(UIManager::Instance()->CoinText->text, "5");
    EXPECT_EQ(LocalPrefs::GetInt("TestShopItem_purchased_1"), 1);
    start("previews: true");
    EXPECT_TRUE(isShown("Doll/Plain"));
    press("开始");
    EXPECT_TRUE(isShown("Doll/Fox") && !isShown("Doll/Plain"));
}

TEST_F(SortingKit, PoolsTakeTurnsAndHideAfterTheLifetime) {
    start("");
    auto take = [](float life) { return PoolManager::Instance()->take("Spark", Vec3(1, 2, 3), {}, life); };
    Ref<Object> first = take(0.2f), second = take(0.2f);
    EXPECT_NE(first, second);
    EXPECT_EQ(take(1), first);
    runSeconds(0.3);
    EXPECT_TRUE(first->shown() && !second->shown());
    EXPECT_FALSE(PoolManager::Instance()->take("Nothing", {}, {}, 1));
}

}  // namespace sorting

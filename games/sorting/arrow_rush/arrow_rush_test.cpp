#include "games/sorting/arrow_rush/arrow_rush.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/sorting/arrow_rush/level_maker.h"
#include "games/sorting/arrow_rush/sign_in.h"
#include "games/sorting/arrow_rush/user_data.h"

namespace sorting::arrow_rush {
namespace {
using Saved = ArrowRushUserData;
constexpr int green = 3;  // the first level's only target

class ArrowRush : public GameTest {
protected:
    ArrowRush() { useVirtualClock(1'800'000'000'000); }
    ~ArrowRush() override { setAppVolume(1); }

    void play(int level) {
        Saved::SetLastLevel(level - 1);
        open("ArrowRush");
        tapButton("开始");
        runSeconds(0.4);  // or the next one would be a second tap
    }
    ArrowRushLevelManager& game() { return *ArrowRushLevelManager::I; }
    ArrowRushUIManager& screen() { return *ArrowRushUIManager::Instance; }
    ArrowRushTargetHandler& range() { return *game().levelEntity->goalHandler; }
    auto& cells() { return game().levelEntity->arrowGrid->arrowCells; }
    int moves() { return std::stoi(game().movesHandler->moveText->text); }

    void tap(Cell cell) { tapAt(placeOnScreen(cells()[cell]->object())); }
    void waitForArcher() {
        waitUntil([&] { return !range().busy(); });
        runSeconds(0.15);
    }
    void playWell() {
        while (game().CanClick()) {
            tap(bestTap(game().levelEntity->arrowGrid->colors(), range().wanted()));
            waitForArcher();
            runSeconds(1.3);
        }
        waitUntil([&] { return screen().WinPanel->on() || screen().MovePanel->on(); });
    }
    // The first cells of the lowest row get this colour, all others another one.
    void paint(int count, int color) {
        for (Cell cell : cells().cells())
            cells()[cell]->arrow->ShowColor(cell.y == 0 && cell.x < count ? color
                                                                          : (color + 1) % kMaxColorNumber);
    }
};
}  // namespace

TEST_F(ArrowRush, TheFirstLevelPaysFiftyAndLeadsStraightToTheSecond) {
    play(1);
    EXPECT_EQ(screen().levelText->text, "第1关");
    playWell();
    ASSERT_TRUE(screen().WinPanel->on());
    ASSERT_LT(game().GetCoinsCollected(), 50);
    tapButton("下一关");  // with the coins still in the air
    runSeconds(0.3);
    EXPECT_EQ(Saved::GetCoins(), 100);
    EXPECT_TRUE(game().CanClick());
    EXPECT_EQ(screen().levelText->text, "第2关");
    EXPECT_EQ(GameStatic::GameTrainScore, "0");

    for (auto [again, text] : {std::pair{true, "第2关"}, {false, "第3关"}, {true, "第3关"}}) {
        for (auto& target : range()._activeTargets) target->OnValueChanged(target->missing());
        runSeconds(0.1);  // long before the page
        for (int finger = 0; finger < 2; finger++) again ? screen().BackHome(true) : screen().NextLevel();
        runSeconds(0.3);
        EXPECT_EQ(screen().levelText->text, text);
    }
    open("ArrowRush");  // the course ended in the replay
    EXPECT_EQ(game().level, 3);
    EXPECT_EQ(Saved::GetCoins(), 250);
}

TEST_F(ArrowRush, TheHardestLevelIsWonThroughAllItsTargetsAndPaysWhatWasCollected) {
    play(149);
    ASSERT_EQ(range()._waitingTargets.size(), 4u);
    playWell();
    ASSERT_TRUE(screen().WinPanel->on());
    runSeconds(4);
    EXPECT_EQ(Saved::GetCoins(), 50 + game().GetCoinsCollected());
    EXPECT_TRUE(findAll<ArrowRushMoneyReward>().empty());
    tapButton("BtnHome");
    runSeconds(0.3);
    EXPECT_TRUE(screen().MainPanel->on());
    EXPECT_EQ(Saved::GetLastLevel(), 149);
}

TEST_F(ArrowRush, ATapCostsOneMoveAndSpareArrowsGoToTheStraw) {
    play(1);
    const int before = moves();
    tapAt(placeOnScreen(cells()[{0, 0}]->object()) - Vec2(160, 0));
    tapButton("BtnSetting");
    tapAt(placeOnScreen(cells()[{3, 2}]->object()));
    tapButton("继续");
    EXPECT_EQ(moves(), before);

    for (auto [color, coins] : {std::pair{green, 9}, {5, 12}}) {
        paint(3, color);
        tap({1, 0});
        waitForArcher();
        EXPECT_EQ(game().GetCoinsCollected(), coins);
    }
    EXPECT_EQ(moves(), before - 2);
    EXPECT_EQ(range().HeadTarget->numberText->text, "996");
    EXPECT_EQ(findAll<ArrowRushMoneyReward>().size(), 12u);
    EXPECT_FALSE(cells()[Cell{}]->IsEmpty());
}

TEST_F(ArrowRush, AWaitingTargetTakesThePlaceOfTheFirstFullOne) {
    play(14);
    const float head = range().HeadTarget->object().localAngles().z;
    Ref<ArrowRushTargetObj> middle = range()._activeTargets[1], next = range()._waitingTargets[0];
    const float place = middle->object().localAngles().z;
    EXPECT_NEAR(place, 360 - head / 3, 0.01);

    middle->OnValueChanged(middle->missing() - 1);
    paint(1, middle->GetColIndex());
    tap({0, 0});
    waitUntil([&] { return middle->IsFinished(); });
    EXPECT_EQ(middle->numberText->text, "");
    runSeconds(1.2);
    EXPECT_FALSE(next->object().on());
    runSeconds(0.15);
    EXPECT_FALSE(middle);
    EXPECT_EQ(range()._activeTargets.back(), next);
    EXPECT_NEAR(next->object().localAngles().z, place, 0.01);
}

TEST_F(ArrowRush, MovesAreBoughtForFiveHundredAndTheLastMoveCanStillWin) {
    play(1);
    game().movesHandler->SetUp(1);
    paint(1, 5);
    tap({0, 0});
    waitUntil([&] { return screen().MovePanel->on(); });
    runSeconds(1);
    Saved::SetCoins(499);
    tapButton("BuyMovesButton");
    EXPECT_TRUE(screen().TipText->shown());
    EXPECT_FALSE(game().CanClick());
    Saved::SetCoins(500);
    tapButton("BuyMovesButton");
    EXPECT_EQ(Saved::GetCoins(), 0);
    EXPECT_EQ(moves(), 10);

    game().movesHandler->SetUp(1);
    paint(0, green - 1);  // all green
    tap({0, 0});
    EXPECT_EQ(ArrowRushLevelManager::SpeedFactor(), 2);
    playWell();
    EXPECT_TRUE(screen().WinPanel->on());
    EXPECT_FALSE(screen().MovePanel->on());
}

TEST_F(ArrowRush, TheSoundSwitchOutlastsARestart) {
    play(3);
    tapButton("BtnSetting");
    tapButton("Toggle");
    setAppVolume(1);
    tapButton("BtnAgain");
    runSeconds(0.3);
    EXPECT_EQ(LocalPrefs::GetInt("ArrowRushAudio", 1), 0);
    EXPECT_EQ(appVolume(), 0);
    EXPECT_FALSE(screen().ToggleMusic->checked);
    EXPECT_EQ(screen().levelText->text, "第3关");
}

TEST_F(ArrowRush, TheSignInPaysOnceADayAlsoWhenItIsClosedAtOnce) {
    open("ArrowRush");
    float coins = 50;
    for (int reward : {50, 100, 150, 200, 300, 400, 500, 1000}) {
        runSeconds(1);
        tapButton("签到");
        runSeconds(0.5);
        tapButton("领取");
        if (reward < 1000) tapButton("领取");  // tomorrow's
        tapButton("BtnClose");
        EXPECT_EQ(Saved::GetCoins(), coins += reward);
        moveVirtualClock(2 * 24 * 3600);
    }
    tapButton("签到");
    runSeconds(4);
    EXPECT_EQ(Saved::GetCoins(), coins);
    for (auto& node : findOne<ArrowRushSignMenu>()->nodes)
        EXPECT_TRUE(node->tickIcon->on() && !node->getButton->on());
}

TEST_F(ArrowRush, EveryKindOfFlightBringsAllItsCoins) {
    open("ArrowRush");
    Ref<ArrowRushCollectCurrencyHandler> wallet = findOne<ArrowRushCollectCurrencyHandler>();
    std::map<float, int> arrived;
    wallet->SetCallBack([&](float number, unsigned) { arrived[number]++; });
    EXPECT_FALSE(wallet->AddObjs(0, {}, {}));
    for (int kind : {0, 1, 2}) {
        arrived.clear();
        wallet->collectObj->get<ArrowRushCollectCurrencyObj>()->animIndex = kind;
        wallet->AddObjs(1000, {500, 300, 0}, {});
        waitUntil([&] { return !wallet->IsShowing(); });
        EXPECT_EQ(arrived, (std::map<float, int>{{6, 149}, {106, 1}})) << kind;
    }
    wallet->SetCallBack({});

    auto shown = [&] { return std::stoi(wallet->get<Text>()->text); };
    Saved::AddCoins(600);
    runSeconds(0.1);
    EXPECT_NEAR(shown(), 50 + 600 * 0.1 / 0.175, 60);
    runSeconds(0.1);
    Saved::AddCoins(-500);
    runSeconds(1.0 / 60);
    EXPECT_EQ(shown(), 150);
}

}  // namespace sorting::arrow_rush

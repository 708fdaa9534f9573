#include "games/tile_templates/bus_stop/bus_stop.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/tile_templates/bus_stop/level_maker.h"
#include "games/tile_templates/bus_stop/pages.h"

namespace tile_templates::bus_stop {
namespace {
class BusStop : public GameTest {
protected:
    ~BusStop() override {
        restartApp();
        setAppVolume(1);
    }
    static void restartApp() {
        endWorld();
        finishWriting();
        BusStopSaveController::Unload();
    }

    static BusStopLevelController& level() { return *BusStopLevelController::Instance; }
    static BusStopGameController& game() { return *BusStopGameController::Instance; }
    static BusStopBusBehavior& bus() { return *level().buses->CollectingBusStopBus; }
    static bool won() { return canRead("下一关"); }
    static bool lost() { return canRead("再玩一次"); }
    static int stock(const std::string& type) { return LocalPrefs::GetInt("PowerUp_Amount_" + type); }
    static bool use(const std::string& type) { return PUController::Instance->UsePowerUp(type); }

    void openLevel(int won) {
        BusStopSaveController::Init();
        levelSave().DisplayLevelNumber = won;
        open("BusStopGame");
    }
    // With all power-ups, and the first bus at the stop.
    void play(const WrittenLevel& written, bool withBuses = true) {
        openLevel(10);
        game().data.activateVehicles = withBuses;
        level().LoadLevel(BusStopLevelData(written));
        game().StartGame();
        runSeconds(2.2);
    }
    static void tap(Cell cell, double thenWait = 0.7) {
        auto element = level().GetLevelElement(cell);
        ASSERT_TRUE(element) << cell.x << ", " << cell.y;
        tapOn(element->object());
        runSeconds(thenWait, 1.0 / 30);
    }
    // All in one frame, as no finger could.
    static void rush(const std::vector<Cell>& cells) {
        for (Cell cell : cells) level().GetLevelElement(cell)->get<Passenger>()->OnObjectClicked();
    }
    static std::string dock() {
        std::string colours;
        for (auto& one : level().BusStopDock().passengers()) colours += nameOf(one->type)[6];
        return colours;
    }
    // Each tap waits until the passenger has arrived, and a bus stands that takes nobody more.
    static void playSolution() {
        for (Cell cell : solve(*level().LoadedBusStopStageData)) {
            tap(cell, 0.2);
            auto busy = [] {
                auto atStop = level().buses->CollectingBusStopBus;
                return !atStop || !atStop->IsAvailableToEnter ||
                       level().BusStopDock().AmountInSlots(atStop->Type) ||
                       std::ranges::any_of(findAll<Passenger>(), &Passenger::IsMovementActive);
            };
            for (int i = 0; i < 100 && !won() && busy(); i++) runFrame(0.1, false);
        }
    }
};
}  // namespace

TEST_F(BusStop, TheHandFillsTheFirstBusAndTheWinIsKept) {
    open("BusStop", 3, true);
    tapButton("开始");
    runSeconds(2.5);
    EXPECT_TRUE(canRead("第1关") && canRead("300"));
    tap({1, 1});
    EXPECT_TRUE(game().isGameActive);
    EXPECT_EQ(dock(), "");
    for (Cell cell : level().LoadedBusStopStageData->tutorialSteps) {
        EXPECT_NEAR(placeOnScreen(findOne<HintHand>()->object()).x,
                    placeOnScreen(level().GetLevelElement(cell)->object()).x, 40);
        tap(cell);
    }
    EXPECT_FALSE(findOne<HintHand>());
    for (int x = 0; x < 3; x++) tap({x, 1});
    runSeconds(3);
    ASSERT_TRUE(won());
    EXPECT_TRUE(levelSave().DisplayLevelNumber == 1 && BusStopCoins().amount() == 400);
    tellQuitting();
    EXPECT_FALSE(levelSave().ReplayingLevelAgain);
    tapButton("下一关");
    runSeconds(0.5);
    EXPECT_TRUE(canRead("第2关") && canRead("400") && !findOne<HintHand>());

    finishWriting();
    const std::string saved = readText(dataFolder() + "/BusStopSave");
    restartApp();
    writeFile(dataFolder() + "/BusStopSave", saved);  // as if the app had been killed
    open("BusStop");
    runSeconds(0.2);
    EXPECT_TRUE(canRead("第2关"));
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(BusStop, AllLevelsAreWonOnTheScreenOneAfterTheOther) {
    openLevel(0);
    for (int index = 0; index <= levelCount; index++) {
        if (canRead("新道具")) tapButton("好的");
        playSolution();
        ASSERT_TRUE(won()) << "level " << index + 1;
        tapButton("下一关");
        runSeconds(0.3);
    }
}

// However fast a child taps and whatever power-ups it uses, a level ends, and without an error.
TEST_F(BusStop, HastyPlayAlwaysEnds) {
    openLevel(10);
    const int errors = logCounts().errors;
    for (int round = 0; round < 60; round++) {
        game().data.activateVehicles = round % 3 != 0;
        level().LoadLevel(level().database->GetLevel(randomInt(0, levelCount)));
        game().StartGame();
        for (int step = 0; step < 1500 && game().isGameActive; step++) {
            if (randomChance(0.15f)) use(pick({"Undo", "Hint", "Shuffle"}));
            else if (auto one = pick(level().GetActiveBlocks(false))) one->OnObjectClicked();
            runSeconds(pick({0.01, 0.05, 0.3}), 0.05);
        }
        ASSERT_FALSE(game().isGameActive) << "round " << round << " hangs with " << dock();
    }
    EXPECT_EQ(logCounts().errors, errors);
}

TEST_F(BusStop, AFullDockLosesAndTheLevelComesAgain) {
    play({.map = {"BGYBGYB", "RRRGY.."}, .buses = "RBGY"});
    for (int x = 0; x < 6; x++) tap({x, 0});
    EXPECT_EQ(dock(), "BBGGYY");
    EXPECT_FALSE(lost());
    tap({6, 0}, 2);
    ASSERT_TRUE(lost());
    tapButton("再玩一次");
    runSeconds(0.5);
    EXPECT_TRUE(!lost() && dock().empty() && canRead("第11关"));
    EXPECT_EQ(int(findAll<Passenger>().size()), level().LoadedBusStopStageData->GetBlocksAmount());
}

TEST_F(BusStop, WhoFindsTheDockFullWaitsForASlot) {
    play({.map = {"RRRGGGYYY", "BBBPPPTTT"}, .buses = "RGYBPT"});
    level().LoadLevel(*level().LoadedBusStopStageData);  // so that no bus is there yet
    rush(level().LevelMap.cells());
    runSeconds(1.2);
    EXPECT_EQ(dock().size(), 13u);  // with two rows of temporary slots
    runSeconds(20, 1.0 / 30);
    EXPECT_TRUE(won());
    EXPECT_EQ(level().BusStopDock().GetSlotsAvailable(), slotsInDock);
}

TEST_F(BusStop, WhoIsOnTheWayToItsBusIsNotTooLate) {
    const std::string gap = "..........";
    play({.map = {"RRBBGGYYT.", gap, gap, gap, gap, gap, ".........R"}, .buses = "RBGYT"});
    for (int x = 0; x < 8; x++) tap({x, 0});
    rush({{9, 6}, {8, 0}});  // the nearer one takes the last slot
    runSeconds(3);
    EXPECT_FALSE(lost());
    EXPECT_EQ(dock(), "GGYYT");
}

TEST_F(BusStop, WithoutBusesThreeOfAColourVanish) {
    play({.map = {"RBRBBR"}}, false);
    for (int x : {0, 1, 2}) tap({x, 0});
    EXPECT_EQ(dock(), "RRB");
    EXPECT_TRUE(use("Hint"));
    runSeconds(1.5);
    EXPECT_EQ(dock(), "B");
    for (int x : {3, 4}) tap({x, 0}, 1.2);
    EXPECT_TRUE(won() && !findOne<BusStopBusBehavior>());

    // Three that are about to vanish don't take anybody of the next level with them.
    play({.map = {"RRR"}}, false);
    use("Hint");
    runSeconds(0.45);
    level().LoadLevel(BusStopLevelData({.map = {"RRBBGGY"}}));
    runSeconds(1);
    EXPECT_EQ(findAll<Passenger>().size(), 7u);
    for (int x = 0; x < 7; x++) tap({x, 0});
    EXPECT_TRUE(lost());
}

TEST_F(BusStop, SpawnersAndHiddenPassengers) {
    play({.map = {"Bb#", "Rr#", "^g#"}, .spawners = {"YG"}, .buses = "P"});
    auto hidden = [](Cell cell) { return bool(level().GetLevelElement(cell)->specialEffect); };
    EXPECT_TRUE(!hidden({1, 0}) && hidden({1, 1}));
    tap({0, 0});
    EXPECT_TRUE(hidden({1, 1}));
    tap({0, 1});
    EXPECT_TRUE(!hidden({1, 1}) && hidden({1, 2}));
    EXPECT_EQ(level().GetLevelElement({0, 1})->type, ElementType::Block_Green);
    EXPECT_EQ(findOne<WorldText>()->text, "1");
}

TEST_F(BusStop, UndoNeedsAWayBack) {
    play({.map = {"#B", "#G", "YR", "#^"}, .spawners = {"P"}, .buses = "T"});
    tapButton("Undo");
    tap({1, 0});
    tapButton("Undo");
    runSeconds(1);
    EXPECT_EQ(dock(), "");
    EXPECT_EQ(stock("Undo"), 2);
    EXPECT_FALSE(level().GetLevelElement({1, 1})->isHighlighted);
    tap({1, 0});
    tap({1, 1});
    rush({{1, 2}, {0, 2}});  // past the spawner's door before the next one comes out
    runSeconds(1.5);
    tapButton("Undo");
    EXPECT_EQ(dock(), "BGRY");
    EXPECT_EQ(stock("Undo"), 2);
}

TEST_F(BusStop, AHintKeepsItsSeats) {
    play({.map = {"RRB", "rBB", "RR^"}, .spawners = {"RBBB"}, .buses = "RRBB"});
    rush({{0, 0}});
    Ref<BusStopBusBehavior> first = bus();
    EXPECT_TRUE(use("Hint"));
    EXPECT_FALSE(level().GetLevelElement({1, 0}) || use("Hint"));
    runSeconds(0.6);
    EXPECT_EQ(first->PassengersCount(), 3);
    EXPECT_EQ(dock(), "R");

    // One from the dock, one from the map and one out of the spawner.
    runSeconds(2.5);
    EXPECT_TRUE(use("Hint"));
    runSeconds(2.5);
    EXPECT_EQ(bus().Type, ElementType::Block_Blue);
    EXPECT_EQ(findOne<WorldText>()->text, "3");
    EXPECT_EQ(stock("Hint"), 1);
}

TEST_F(BusStop, AShuffleLeavesTheHiddenAndTheGaps) {
    play({.map = {"RGBY.", "PtUU#"}, .buses = "R"});
    const BusStopElementTypeMap before = level().LevelMap;
    tapButton("Shuffle");
    runSeconds(1);
    EXPECT_NE(level().LevelMap, before);
    EXPECT_EQ((level().LevelMap[{1, 1}]), ElementType::Block_Teal);
    for (auto& one : level().GetActiveBlocks(false)) {
        EXPECT_EQ(one->isHighlighted, one->elementPosition.y == 0);
        EXPECT_EQ(one->object().position(), level().GetPosition(one->elementPosition));
    }
}

TEST_F(BusStop, PowerUpsComeOneByOneAndAreBought) {
    LocalPrefs::SetInt("PowerUp_Amount_Undo", 0);
    LocalPrefs::SetInt("BusStop_Coins", 99);
    openLevel(2);
    const Cell front = level().GetActiveBlocks(true)[0]->elementPosition;
    tap(front);
    EXPECT_FALSE(game().isGameActive);
    tapButton("好的");
    EXPECT_EQ(LocalPrefs::GetInt("PowerUp_Unlocked_Undo"), 1);
    tap(front, 2);
    EXPECT_TRUE(canRead("关卡5"));
    tapButton("Hint");
    EXPECT_EQ(stock("Hint"), 3);

    tapButton("Undo");
    tapButton("BtnBuy");
    EXPECT_TRUE(canRead("购买失败，金币不足噢！"));
    BusStopCoins().add(1);
    tapButton("BtnBuy");
    EXPECT_EQ(stock("Undo"), 3);
    EXPECT_EQ(textAt("Menu/Coins/Pill"), "0");
}

TEST_F(BusStop, LeavingInMidLevelAndComingBack) {
    openLevel(levelCount);
    const int drawn = levelSave().RealLevelNumber;
    tap(level().GetActiveBlocks(true)[0]->elementPosition);
    tapButton("BtnSetting");
    runSeconds(0.2);
    tapButton("Toggle");
    EXPECT_EQ(appVolume(), 0);
    tapButton("继续");
    runSeconds(0.4);
    EXPECT_FALSE(BusStopUIController::IsPopupOpened());
    tellQuitting();
    tapButton("BtnSetting");
    runSeconds(0.2);
    tapButton("BtnHome");
    EXPECT_EQ(sceneName(), "BusStop");

    restartApp();
    open("BusStopGame");
    EXPECT_EQ(levelSave().RealLevelNumber, drawn);
    tap(level().GetActiveBlocks(true)[0]->elementPosition);
    EXPECT_TRUE(isShown("Shuffle/Usable"));
}

TEST_F(BusStop, SkinsAreBoughtChosenAndShown) {
    LocalPrefs::SetInt("BusStop_Coins", 1500);
    open("BusStop", 3, true);
    tapButton("商店");
    tapButton("阳光海边");
    EXPECT_TRUE(isShown("First/Right") && !isShown("Second/Right"));
    tapButton("1000");
    EXPECT_TRUE(isShown("Second/Right") && canRead("500") && !findObject("BtnBuy"));
    EXPECT_EQ(LocalPrefs::GetInt("BusStopEnvSkin_Unlocked_1"), 1);
    tapButton("车子");
    EXPECT_FALSE(findObject("BtnBuy")->get<Button>()->usable);
    tapButton("BtnBack");
    tapButton("开始");
    runSeconds(0.2);
    EXPECT_TRUE(findObject("Sea") && !findObject("Steam"));

    // Also in the midst of a level.
    tap({0, 0});
    auto& skins = *BusStopBusStopISkinController::Instance;
    skins.SelectSkin(skins.GetSkinData("environment_park"));
    skins.SelectSkin(skins.GetSkinData("bus_little_train"));
    runSeconds(0.2);
    EXPECT_TRUE(!findObject("Sea") && findObject("Steam"));
    EXPECT_EQ(dock(), "R");
}

}  // namespace tile_templates::bus_stop

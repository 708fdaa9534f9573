/*
 * Tests the rules on a bare model, then plays whole scenes through their buttons. A small search
 * over turns and columns steers the pieces well enough to fill rows and reach a level. The
 * fixture's waits are bounded, so a stuck game ends in a failed check instead of a hang.
 */
#include "games/puzzle/falling_blocks/falling_blocks.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "host/headset/vr_camera_control.h"

namespace puzzle::falling_blocks {
namespace {
using Cells = std::vector<Cell>;

// The pivot is the same for all drawings: the middle of the second cell in the lowest row.
Piece drawn(std::vector<std::string> rows) { return Piece::from({std::move(rows), {1, 0}}); }
Cells taken(const BrickrainModel& model) { return model.mMap.findAll(std::identity()); }

constexpr int holeCost = 12;  // as much as so many rows higher

int costAfter(const BrickrainModel& model, Piece piece) {
    while (model.longestDrop(piece, 1)) piece = piece.moved({0, -1});
    // Tried on a copy, so that the model in play stays as it is.
    BrickrainModel after = model;
    after.clearRows(after.PlaceShape(piece).fullRows);
    int cost = 0;
    for (Cell cell : taken(after))
        cost += cell.y + (cell.y > 0 && !after.mMap[cell - Cell{0, 1}] ? holeCost : 0);
    return cost;
}

// The turns and then the columns to the right that bring a piece to where it lies low and covers no hole.
std::pair<int, int> goodSteering(const BrickrainModel& model, const Piece& piece) {
    // Compared in this order: cost, then fewer turns, then the column further left.
    std::tuple best{INT_MAX, 0, 0};
    Piece turned = piece;
    // Stops at the first turn that does not fit. The buttons turn and step one at a time, so a
    // place behind a blocked one is out of reach.
    for (int turns = 0; turns < 4 && model.IsShapePositionValid(turned); turns++) {
        for (int way : {-1, 1})
            for (int x = 0; model.IsShapePositionValid(turned.moved({x, 0})); x += way)
                best = std::min(best, {costAfter(model, turned.moved({x, 0})), turns, x});
        turned = turned.turnedClockwise();
    }
    return {std::get<1>(best), std::get<2>(best)};
}
}  // namespace

TEST(BrickrainRules, PiecesTurnClockwiseAndFitWhereTheyMay) {
    const Piece tee = drawn({".#.", "###"});
    // Cells keep the order of the drawing. One comes out at row -1, because turning does not look
    // at the board.
    EXPECT_EQ(tee.turnedClockwise().cells, (Cells{{2, 0}, {1, 1}, {1, 0}, {1, -1}}));
    BrickrainModel model;
    // The piece is three wide and two high, so these reach column -1, column 10, row -1 and row
    // 22.
    for (Cell by : Cells{{-1, 0}, {8, 0}, {0, -1}, {0, 21}})
        EXPECT_FALSE(model.IsShapePositionValid(tee.moved(by)));
    EXPECT_TRUE(model.IsShapePositionValid(tee.moved({7, 20})));
    model.mMap[{0, 8}] = true;
    EXPECT_EQ(model.longestDrop(tee.moved({0, 9}), 1), 0);
    // Only the end of the drop is tested: at rows 4 and 5 the piece is free, though row 8 is taken
    // on the way.
    EXPECT_EQ(model.longestDrop(tee.moved({0, 9}), 5), 5);  // past the block
    EXPECT_EQ(model.longestDrop(tee.moved({0, 3}), 5), 3);
}

TEST(BrickrainRules, ExactlyTheFullRowsGo) {
    BrickrainModel model;
    model.scoreStep = 2000;
    EXPECT_FALSE(model.PlaceShape(drawn({"..#.......", "#########.", ".#........", "#########."})).levelRose);
    EXPECT_EQ(model.GetScoreInfo().Score, 20);
    model.mMap[{5, 20}] = true;
    // Fills column 9 in rows 0 to 2. Row 1 held a single cell and stays. The score becomes 20 + 2
    // * 1000 = 2020, which passes the step of 2000.
    const auto landing = model.PlaceShape(drawn({"#", "#", "#"}).moved({9, 0}));
    EXPECT_EQ(landing.fullRows, (std::vector{0, 2}));
    EXPECT_TRUE(landing.levelRose);
    EXPECT_EQ(model.GetScoreInfo().Score, 2020);
    model.clearRows(landing.fullRows);
    // Row 2 goes first, bringing (2, 3) down to (2, 2); row 0 then takes everything down once
    // more. The cell in row 20 is above the well and does not move.
    EXPECT_EQ(taken(model), (Cells{{1, 0}, {9, 0}, {2, 1}, {5, 20}}));
}

class FallingBlocks : public GameTest {
protected:
    BrickrainGameManager& well() { return *BrickrainGameManager::Instance; }
    const ScoreInfo& info() { return well().model.GetScoreInfo(); }
    void press(const std::string& button) { tapOn(*findObject(button)); }
    void awaitPiece() {
        // Up to two seconds, enough to outlast the flashing rows. It returns without a piece when
        // the game is over.
        for (int i = 0; i < 120 && !well().currentShape; i++) runSeconds(1.0 / 60);
    }
    void plunge() {
        Ref<BrickrainShape> falling = well().currentShape;
        press("Rocket");
        // The reference empties when the landed piece is destroyed, which ends the wait.
        for (int i = 0; i < 60 && falling; i++) runSeconds(1.0 / 60);
    }
    void placeWell() {
        awaitPiece();
        // A little over one step, so the piece has fallen one row at either speed.
        runSeconds(1.1 * well().currentShape->normalStepTime);  // room to turn
        const auto [turns, x] = goodSteering(well().model, well().currentShape->piece());
        for (int i = 0; i < turns; i++) press("Turn");
        for (int i = 0; i < std::abs(x); i++) press(x < 0 ? "Steer/Left" : "Steer/Right");
        plunge();
    }
};

TEST_F(FallingBlocks, IsPlayedWithItsButtonsThroughALevelToTheEnd) {
    for (auto [scene, level, seconds] : {std::tuple{"Brickrain", 0, 1.0f}, {"FuseBrickrain", 2, 0.5f}}) {
        open(scene, level, true);
        tapButton("开始");
        EXPECT_EQ(LocalPrefs::GetInt("BrickrainDiff", -1), level);
        // Five full rows make 5000 points, the first level, so 60 pieces leave plenty of room.
        for (int i = 0; i < 60 && info().Level == 0; i++) placeWell();
        ASSERT_EQ(info().Level, 1);
        runSeconds(0.7);
        EXPECT_FALSE(well().currentShape);  // the row still flashes
        awaitPiece();
        // The piece that was waiting at the rise is now falling, with its step divided by 1.5; the
        // one behind it has the normal step.
        EXPECT_FLOAT_EQ(well().currentShape->normalStepTime, seconds / 1.5f);
        EXPECT_FLOAT_EQ(well().nextShape->normalStepTime, seconds);
        EXPECT_EQ(shell()->score->text, toText(info().Score));
        EXPECT_TRUE(eyesApart());

        // Without steering the pieces pile up under the spawn point until the well overflows.
        for (int i = 0; i < 40 && shell()->running(); i++) awaitPiece(), plunge();
        ASSERT_TRUE(shell()->overPage->on());
        EXPECT_EQ(GameStatic::GameTrainScore, toText(info().Score));
        EXPECT_EQ(LocalPrefs::GetInt(scene + std::string("History")), info().Score);
        EXPECT_EQ(LocalPrefs::GetInt("HighestScore"), info().HighScore);
    }
}

TEST_F(FallingBlocks, TheSettingsHoldThePieceAndDownSpeedsUpOnlyOne) {
    open("Brickrain", 0);
    awaitPiece();
    const Cells start = well().currentShape->piece().cells;
    shell()->openSettings();
    // Three steps' time, in which a piece that was not held would have fallen.
    runSeconds(3);
    EXPECT_EQ(well().currentShape->piece().cells, start);
    tapButton("继续");
    runSeconds(0.3);
    press("Down");
    runSeconds(3);
    // 20 points mean one landing. The second piece starts at row 20 or higher and has time for two
    // slow rows at most, so its pivot is still above 17.
    EXPECT_EQ(info().Score, 20);
    EXPECT_GT(well().currentShape->piece().mPivot.y, 17);
}

TEST_F(FallingBlocks, APieceAboveTheWellEndsTheGameThoughItFillsARow) {
    open("Brickrain", 0);
    awaitPiece();
    // Row 19 is full and all else empty, so the piece cannot leave row 20 and lands on its first
    // step.
    for (Cell cell : well().model.mMap.cells()) well().model.mMap[cell] = cell.y == 19;
    runSeconds(1.1);
    EXPECT_TRUE(shell()->overPage->on());
    runSeconds(3);
    // The full row has been cleared by now, but the piece's four cells lie above the well and
    // stay.
    EXPECT_EQ(taken(well().model).size(), 4u);
    EXPECT_FALSE(well().currentShape);
}

TEST_F(FallingBlocks, AHeadsetPlaysByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    open("BrickrainVR", 1, true);
    for (int i = 0; i < 300 && shell()->running(); i++) {
        tapPad(PadButton::down, 0.2);
    }
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(VRCameraControl::Instance->object().position(), Vec3(4, 10, 0));
    // No button is pressed here: the round begins anew by itself.
    runSeconds(2.2);
    EXPECT_EQ(info().Score, 0);
    EXPECT_EQ(well().currentShape->normalStepTime, 0.75f);
}

}  // namespace puzzle::falling_blocks

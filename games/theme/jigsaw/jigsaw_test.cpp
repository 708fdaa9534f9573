#include "games/theme/jigsaw/jigsaw.h"

#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace theme::jigsaw {

namespace {
using Landing = PieceTable::Landing;

// Cells of 1.6 × 1.2, whose diagonal is 2; all pieces far from each other.
PieceTable smallTable() {
    PieceTable table{.board = {4.8f, 2.4f}};
    table.lay({3, 2});
    for (int piece = 0; piece < 6; piece++) table.move(piece, {20 * (piece + 1), 0});
    return table;
}
void put(PieceTable& table, int piece, Vec2 offCell) {
    table.move(piece, table.PiecePosition(piece) + offCell - table.pieces[piece].place);
}
Pixels white(int width, int height) {
    Pixels pixels(width, height);
    std::fill(pixels.bytes.begin(), pixels.bytes.end(), 255);
    return pixels;
}
}  // namespace

TEST(JigsawRules, APieceDropsInWithinTwelvePercentOfTheDiagonal) {
    PieceTable table = smallTable();
    put(table, 4, {0.25f, 0});
    EXPECT_EQ(table.release(4), Landing::loose);
    put(table, 4, {0, 0.23f});
    EXPECT_EQ(table.release(4), Landing::placed);
    EXPECT_TRUE(same(table.pieces[4].place, Vec2(-0.8f, 0)));
}

TEST(JigsawRules, NeighboursHoldTogetherAndDropInTogether) {
    PieceTable table = smallTable();
    put(table, 1, {0, 5});
    put(table, 0, {0.1f, 5});
    table.outsideSnapping = false;
    EXPECT_EQ(table.release(0), Landing::loose);
    table.outsideSnapping = true;
    EXPECT_EQ(table.release(0), Landing::linked);
    EXPECT_NEAR(table.pieces[1].place.x - table.PiecePosition(1).x, 0.1f, 1e-4) << "the held one stays";

    put(table, 4, {0, 5});
    EXPECT_EQ(table.release(4), Landing::linked);
    put(table, 0, {0.1f, 0});
    EXPECT_EQ(table.release(0), Landing::placed);
    for (int piece = 0; piece < 6; piece++) EXPECT_EQ(table.pieces[piece].placed, piece < 2 || piece == 4);
    EXPECT_FALSE(table.solved());
}

TEST(JigsawRules, PiecesAreNamedAfterTheDie) {
    auto names = [](Grid grid, std::vector<int> wanted) {
        std::string all;
        const auto pieces = JigsawMain::cut(white(80, 50), grid, "11", 0).pieces;
        for (int piece : wanted) all += pieces[piece].name + " ";
        return all;
    };
    EXPECT_EQ(names({3, 2}, {0, 1, 2, 3, 4, 5}), "11TL-1 12T-1 13TR-1 21BL-1 22B-1 23BR-1 ");
    EXPECT_EQ(names({7, 2}, {4, 5, 6}), "15T-1 11T-2 12TR-2 ");
    EXPECT_EQ(names({3, 10}, {3, 18}), "21L-1 21L-2 ");
}

TEST(JigsawRules, ThePiecesCoverThePictureExactlyOnce) {
    const Vec2 whole(420, 360);
    const JigsawMain::Cut cut = JigsawMain::cut(white(420, 360), {7, 6}, "34", 0);
    std::vector<int> cover(420 * 360);
    for (int i = 0; i < 42; i++) {
        const Pixels& piece = cut.pieces[i].picture.pixels();
        const glm::ivec2 corner =
            glm::round((Vec2(i % 7, i / 7) + 0.5f) * 60.0f + cut.pieces[i].middle * whole * Vec2(1, -1) -
                       Vec2(piece.width, piece.height) / 2.0f);
        for (int y = 0; y < piece.height; y++)
            for (int x = 0; x < piece.width; x++)
                if (int alpha = piece.at(x, y)[3]) cover.at((corner.y + y) * 420 + corner.x + x) += alpha;
    }
    const auto [least, most] = std::minmax_element(cover.begin(), cover.end());
    EXPECT_GT(*least, 200);
    EXPECT_LT(*most, 310);
}

class JigsawTest : public GameTest {
protected:
    ~JigsawTest() override { GameStatic::ThemeName = ThemeSkin::Bears; }

    Ref<DemoJigsawPuzzle> puzzle() { return findOne<DemoJigsawPuzzle>(); }
    Vec2 onScreen(Vec2 place) { return pointOnScreen(puzzle()->middleOf(place)); }
    Vec2 whereIs(int piece) { return onScreen(puzzle()->table.pieces[piece].place); }
    int topPiece() {
        const auto& pieces = puzzle()->pieces;
        auto lower = [](auto& a, auto& b) { return a->level() < b->level(); };
        return int(std::max_element(pieces.begin(), pieces.end(), lower) - pieces.begin());
    }
    void carry(int piece, Vec2 offCell = {0, 0}) {
        const Vec2 goal = onScreen(puzzle()->table.PiecePosition(piece) + offCell);
        feed(FingerDown{1, whereIs(piece)});
        feed(FingerMoved{1, goal});
        feed(FingerUp{1, goal});
    }
    void solve() {
        for (size_t left = puzzle()->pieces.size(); left > 0 && !puzzle()->table.solved(); left--) {
            const int piece = topPiece();
            ASSERT_TRUE(Bounds2D({{0, 0}, screenSize()}).contains(whereIs(piece)));
            ASSERT_EQ(GameStatic::GameTrainScore, "0");
            carry(piece);
        }
    }
};

TEST_F(JigsawTest, TheChosenPictureAndSizeAreSolvedAndKept) {
    open("Jigsaw", 2, true);
    findOne<JigsawDemo>()->DropdownSkin->set(2);
    tapButton("开始");
    runSeconds(0.1);
    EXPECT_EQ(puzzle()->image.name(), "森林朋友");
    EXPECT_EQ(LocalPrefs::GetInt("JigsawSkinsDropdown"), 2);
    ASSERT_EQ(puzzle()->size, (Grid{3, 2})) << "the host's level has no say";
    solve();
    EXPECT_EQ(GameStatic::GameTrainScore, "6");
    EXPECT_EQ(LocalPrefs::GetInt("Jigsawhistory"), 6);
    EXPECT_FALSE(shell()->overPage->on());
    runSeconds(1);
    EXPECT_TRUE(shell()->overPage->on());

    GameStatic::IsGameVRPause = true;
    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_EQ(puzzle()->puzzleMode, JigsawPuzzle::Mode::playing);
    EXPECT_EQ(puzzle()->image.name(), "森林朋友");
}

TEST_F(JigsawTest, APieceFollowsOneFingerAndIsLitWhileHeld) {
    open("Jigsaw");
    runSeconds(0.1);
    const int piece = topPiece();
    const Vec2 start = whereIs(piece);
    feed(FingerDown{1, screenSize() / 2.0f});
    feed(FingerMoved{1, start});
    EXPECT_GT(puzzle()->pieces[piece]->face->flash, 0) << "taken in passing";
    feed(FingerDown{2, {100, 100}});
    feed(FingerMoved{2, {300, 200}});
    feed(FingerMoved{1, start + Vec2(20, 10)});
    EXPECT_LT(glm::distance(whereIs(piece), start + Vec2(20, 10)), 1);
    feed(FingerUp{2, {300, 200}});
    feed(FingerUp{1, start + Vec2(20, 10)});
    EXPECT_EQ(puzzle()->pieces[piece]->face->flash, 0);

    const Vec2 place = whereIs(piece);
    feed(FingerDown{1, place});
    feed(FingerMoved{1, onScreen(puzzle()->table.PiecePosition(piece))});
    feed(FingerUp{1, place, true});
    EXPECT_LT(glm::distance(whereIs(piece), place), 1) << "taken away, it goes back";

    carry(piece);
    carry(piece, {1, 1});
    runSeconds(0.5);
    EXPECT_TRUE(same(puzzle()->table.pieces[piece].place, puzzle()->table.PiecePosition(piece)));
    EXPECT_GT(puzzle()->pieces[piece]->face->flash, 0);
}

TEST_F(JigsawTest, ARebuildReusesThePiecesAndForgetsTheirLinks) {
    open("Jigsaw");
    runSeconds(0.1);
    PieceTable& table = puzzle()->table;
    put(table, 0, {0, 1});
    put(table, 1, {0, 1});
    ASSERT_EQ(table.release(0), Landing::linked);
    const auto before = puzzle()->pieces;
    for (Grid grid : {Grid{6, 4}, {1, 4}, {3, 2}}) {
        puzzle()->size = grid;
        runSeconds(0.1);
        EXPECT_EQ(puzzle()->piecesContainer->childCount(), grid.columns > 1 ? grid.count() : 0);
    }
    EXPECT_TRUE(puzzle()->pieces == before);
    EXPECT_EQ(table.groupOf(0).size(), 1u);
}

TEST_F(JigsawTest, TheLargestOneOfAThemeIsWorth384) {
    ServedSkins served;
    GameStatic::ThemeName = ThemeSkin::Princess;
    open("ThemeJigsaw", 3, true);
    runSeconds(1);
    shell()->levelChoice->set(7);
    tapButton("开始");
    runSeconds(0.1);
    ASSERT_EQ(puzzle()->size, (Grid{24, 16}));
    EXPECT_EQ(LocalPrefs::GetInt("ThemeJigsawPullDown"), 7);
    solve();
    EXPECT_EQ(GameStatic::GameTrainScore, "384");
    EXPECT_EQ(LocalPrefs::GetInt("ThemeJigsawHistory"), 384);
    EXPECT_FALSE(findObject("Win")) << "the finished picture is seen first";
    runSeconds(1.1);
    EXPECT_TRUE(findObject("Win"));
}

}  // namespace theme::jigsaw

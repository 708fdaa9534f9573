/*
 * Checks the rules of the tiles on tiny pictures made by hand, then plays the game with taps,
 * swipes and keys, and looks through the data file. The tests in the game share a few helpers:
 * openPicture() opens the game and clicks an item, openTile() picks a tile that still waits for a
 * number, and placeOf() says where to tap for it. The disabled test at the end is a tool and no
 * check: it writes the data file anew.
 */
#include "games/physics_drawing/pixel_art/pixel_art.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/list_text.h"
#include "games/kit/test_play.h"
#include "games/physics_drawing/pixel_art/picture_maker.h"

namespace physics_drawing::pixel_art {
namespace {

// Wants side * side pixels of red, green, blue and alpha, row by row; more than that would be
// written past the end.
Pixels pixelsOf(int side, std::initializer_list<std::array<int, 4>> rowsFromTop) {
    Pixels pixels(side, side);
    uint8_t* byte = pixels.bytes.data();
    for (const auto& pixel : rowsFromTop)
        for (int part : pixel) *byte++ = uint8_t(part);
    return pixels;
}

TEST(PixelArtRules, EachColourGetsANumberFromTheLowerLeftColumnByColumn) {
    // Clear and fully white pixels make no tile. White with an alpha of 254 does, and a blue of
    // 254 is another colour than one of 255.
    const Tiling tiling(pixelsOf(3, {{9, 9, 9, 0},
                                     {255, 255, 255, 255},
                                     {0, 0, 255, 255},  //
                                     {0, 0, 254, 255},
                                     {0, 0, 255, 255},
                                     {255, 255, 255, 254},  //
                                     {255, 0, 0, 255},
                                     {0, 0, 254, 255},
                                     {255, 0, 0, 255}}));
    std::string numbers;
    for (const P_A_Tile& tile : tiling.tiles) numbers += toText(tile.number);
    // Left column from below: red is 1, blue 254 is 2, the clear one is skipped. Middle: 2 again,
    // blue 255 is 3, white is skipped. Right: red 1, the nearly white one is 4, blue 3.
    EXPECT_EQ(numbers, "1223143");
    EXPECT_EQ(tiling.tileAt(0, 2), -1);
    EXPECT_EQ(tiling.tiles[size_t(tiling.tileAt(2, 1))].number, 4);
}

TEST(PixelArtRules, OnlyTheRightNumberStays) {
    const std::array<int, 4> red{255, 0, 0, 255}, blue{0, 0, 255, 255};
    // Both rows are red, blue. So tiles 0 and 1 are the left column with number 1, tiles 2 and 3
    // the right one with number 2.
    const Pixels picture = pixelsOf(2, {red, blue, red, blue});
    Tiling tiling(picture);
    EXPECT_EQ(tiling.Paint(0, 2), Stroke::wrong);
    EXPECT_EQ(tiling.tiles[0].errorColor, Color::blue.withAlpha(0.5f));
    // The same wrong number on the same tile is no new stroke.
    EXPECT_EQ(tiling.Paint(0, 2), Stroke::none);
    EXPECT_EQ(tiling.Paint(0, 1), Stroke::right);
    EXPECT_FALSE(tiling.tiles[0].isErrored);
    EXPECT_EQ(tiling.Paint(0, 2), Stroke::none);
    EXPECT_EQ(tiling.Paint(2, 2), Stroke::right);
    EXPECT_EQ(tiling.Paint(3, 2), Stroke::right);
    // Tile 1 is still open, so number 1 comes back although number 2 was painted last.
    EXPECT_EQ(tiling.GetSelectedNumber(), 1) << "the lowest, not the next";
    EXPECT_EQ(tiling.GetCompletePainting(), std::vector{2});

    EXPECT_EQ(tiling.progress(), "1011");
    EXPECT_EQ(Tiling(picture, "1011").open(), 1);
    // Any sign but "0" counts as painted, and signs after the last tile are ignored.
    EXPECT_EQ(Tiling(picture, "x011more").open(), 1);
    EXPECT_EQ(Tiling(picture, "101").open(), 4) << "it belongs to another picture";
    EXPECT_EQ(Tiling(picture, "1111").GetSelectedNumber(), -1);
}

TEST(PixelArtRules, TheColoursFillTheWidth) {
    struct Case {
        float width;
        int colours, columns;
        float cell;
        int rows, pages;
    };
    // 700 / 70 gives 10 columns; 23 colours would need 3 rows, but 2 are the most, so 20 fit on a
    // page and 2 pages are needed. 300 / 70 is rounded up to 5 columns of 60. 1120 / 70 gives 16,
    // enough for 10 colours in one row.
    for (const Case& one : {Case{700, 23, 10, 70, 2, 2}, {300, 3, 5, 60, 1, 1}, {1120, 10, 16, 70, 1, 1}}) {
        const P_A_BottomInfo info = bottomInfo(one.width, one.colours);
        EXPECT_EQ(info.column, one.columns);
        EXPECT_FLOAT_EQ(info.cellSize, one.cell);
        EXPECT_EQ(info.row, one.rows);
        EXPECT_EQ(info.numGrids, one.pages);
    }
}

// ---- In the game

class PixelArt : public GameTest {
protected:
    Ref<P_A_GameController> game() { return findOne<P_A_GameController>(); }
    P_A_Board& board() { return *game()->board; }

    void openPicture(const std::string& name) {
        open("Pixel_Art");
        runSeconds(0.3);
        // The click is called directly, so the picture needn't be on the page in view.
        for (const auto& item : game()->items)
            if (item->colorImage->name == name) item->OnClick();
        runSeconds(0.5);
    }
    Vec2 placeOf(int tile) { return pointOnScreen(board().placeOf(tile)); }
    // Gives the number of tiles, which is no valid index, when none is open; callers must know
    // that one is left.
    int openTile(int number) {
        const auto& tiles = board().tiling.tiles;
        return int(std::ranges::find_if(
                       tiles, [&](auto& tile) { return tile.number == number && !tile.isPainted; }) -
                   tiles.begin());
    }
    // Ends only if each tap paints its tile and the board moves on to a number with open tiles
    // once one is used up.
    void paintAll() {
        while (!board().isGameComplete) tapAt(placeOf(openTile(board().selectedNumber())));
    }
};

TEST_F(PixelArt, AChildPaintsPictureAfterPicture) {
    open("Pixel_Art", 3, true);
    tapButton("开始");
    runSeconds(1);
    for (const char* name : {"heart", "chick"}) {
        tapButton(name);
        runSeconds(0.5);
        paintAll();
        // The dialog comes with a delay: not yet right after the last tile, but 0.4 seconds later.
        EXPECT_FALSE(isShown("Game/Play/Board/Complete"));
        runSeconds(0.4);
        EXPECT_TRUE(isShown("Game/Play/Board/Complete"));
        EXPECT_EQ(LocalPrefs::GetString("Pixel_Art_item_status_" + std::string(name)), "complete");
        const Vec2 onward = placeOnScreen(*findObject("Onward"));
        runSeconds(1);
        tapAt(onward);
        // A second tap at the same place, after the first has already led onward, must not disturb
        // the library.
        tapAt(onward);
        EXPECT_TRUE(isShown("heart/Done"));
        runSeconds(1);
    }
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    game()->items[0]->OnClick();
    runSeconds(0.1);
    // The mark of a finished picture stays, but its tiles are all open when it is chosen again.
    EXPECT_EQ(board().tiling.open(), int(board().tiling.tiles.size())) << "it may be painted again";
}

TEST_F(PixelArt, ARestingFingerPaintsWhatItPasses) {
    openPicture("hut");
    const auto rowOfRoof = [&](int x) { return pointOnScreen(board().placeOf(board().tiling.tileAt(x, 4))); };
    const int red = board().tiling.tiles[size_t(board().tiling.tileAt(0, 4))].number;
    // Numbers count from 1, the buttons from 0.
    board().bottomButtons->numButtons[size_t(red - 1)]->OnClick();
    // A move of 10 in length still has to count as resting.
    carry(rowOfRoof(0), {rowOfRoof(0) + Vec2(8, -6)});  // it trembles
    runSeconds(0.4);
    // The finger jumps from column 0 to column 7 in a single event, so the tiles between have to
    // be filled in as well.
    feed(FingerMoved{1, rowOfRoof(7)});  // in one frame
    letGo();
    for (int x = 0; x < 8; x++)
        EXPECT_TRUE(board().tiling.tiles[size_t(board().tiling.tileAt(x, 4))].isPainted) << x;
    EXPECT_EQ(LocalPrefs::GetString("Pixel_Art_game_progress_hut"), board().tiling.progress());

    // A quick one pulls the board along, and paints nothing. Two do neither.
    const int left = board().tiling.open();
    const Vec2 before = flat(mainCamera()->object().position());
    const int some = openTile(board().selectedNumber());
    const Vec2 there = placeOf(some);
    swipeFrom(there, {150, 90});
    // The tile follows the finger: it lies where it was plus the way of the swipe.
    EXPECT_NEAR(glm::distance(placeOf(some), there + Vec2(150, 90)), 0, 1);
    EXPECT_NE(flat(mainCamera()->object().position()), before);
    feed(FingerDown{1, placeOf(some)});
    feed(FingerDown{2, placeOf(some) + Vec2(100, 0)}, 1);
    feed(FingerUp{2, {900, 600}});
    feed(FingerUp{1, {700, 600}});
    // Counts for both the swipe and the two fingers, as left was taken before either.
    EXPECT_EQ(board().tiling.open(), left);
}

TEST_F(PixelArt, AWrongColourIsMarkedUntilTheRightOneComes) {
    openPicture("hut");
    // The picture opens with another number selected, so the first tap on a tile of number 3 is a
    // wrong stroke.
    const int tile = openTile(3);
    tapAt(placeOf(tile));
    EXPECT_TRUE(board().tiling.tiles[size_t(tile)].isErrored);
    tapButton("Number 3");
    EXPECT_EQ(board().selectedNumber(), 3);
    tapAt(placeOf(tile));
    EXPECT_TRUE(board().tiling.tiles[size_t(tile)].isPainted);
    while (board().selectedNumber() == 3) tapAt(placeOf(openTile(3)));
    // The choice falls back to the lowest open number, not to the one after 3.
    EXPECT_EQ(board().selectedNumber(), 1);
    EXPECT_FALSE(findObject("Number 3")->get<Button>()->usable);
}

TEST_F(PixelArt, ManyColoursLieOnPages) {
    openPicture("hut");
    P_A_BottomButtons& colours = *board().bottomButtons;
    colours.ResetVariables();
    // 1120 gives 16 columns and 2 rows, so 32 colours to a page. Number 40 lies on the second,
    // which is why the right key comes before the tap.
    colours.LoadButtons(std::vector(40, Color::red), bottomInfo(1120, 40), {});
    tapKey(Key::right, 1);
    tapButton("Number 40");
    EXPECT_EQ(colours.selectedNumber, 40);
    EXPECT_EQ(colours.selectionTr->color, colours.selectionWhiteColor);
}

TEST_F(PixelArt, OnTheNextDayTheLibraryOpensAtWhatWasBegun) {
    openPicture("toadstool");
    // One painted tile is enough to make the picture a begun one.
    tapAt(placeOf(openTile(1)));
    const std::string progress = board().tiling.progress();
    open("Pixel_Art", 3, true);
    tapButton("开始");
    runSeconds(0.5);
    EXPECT_EQ(game()->next()->colorImage->name, "toadstool");
    tapButton("toadstool");
    EXPECT_EQ(board().tiling.progress(), progress);
    tapKey(Key::escape, 0.2);
    EXPECT_TRUE(isShown("Game/Play/Board/Library"));

    // The signs must be at least as many as the heart has tiles, else Tiling would take none of
    // them as painted.
    LocalPrefs::SetString("Pixel_Art_game_progress_heart", std::string(60, '1'));
    openPicture("heart");
    // Nothing is open, so no number is selected; the board says 0 for that. The tap that follows
    // must not bring up the dialog.
    EXPECT_EQ(board().selectedNumber(), 0);
    tapAt({960, 600});
    runSeconds(1);
    EXPECT_FALSE(isShown("Game/Play/Board/Complete"));
}

TEST_F(PixelArt, TheBoardComesNearAndIsNeverLost) {
    openPicture("zebra");
    const Camera& camera = *mainCamera();
    const float whole = camera.size;
    EXPECT_EQ(board().zoom(), 0);
    feed(FingerDown{1, {900, 600}});
    feed(FingerDown{2, {1000, 600}});
    // This point of the board has to stay between the fingers while they part.
    const Vec2 between = pointInWorld({950, 600});
    // Both fingers move outward by 10 a step, until they are 880 apart instead of 100; the camera
    // stops at its nearest before that can shrink the view further.
    for (int i = 1; i < 40; i++)
        feed(FingerMoved{2, {1000 + i * 10, 600}}), feed(FingerMoved{1, {900 - i * 10, 600}});
    feed(FingerUp{2, {1400, 600}});
    feed(FingerUp{1, {500, 600}});
    EXPECT_FLOAT_EQ(camera.size, 0.8f);
    EXPECT_NEAR(glm::distance(pointInWorld({950, 600}), between), 0, 0.1f);
    input.feed(WheelTurned{-50});
    runSeconds(0.1);
    EXPECT_FLOAT_EQ(camera.size, whole);

    // It comes back as soon as the finger lets go: as a whole, or to its edge.
    const auto middle = [] { return flat(mainCamera()->object().position()); };
    const Vec2 home = middle();
    swipeFrom({960, 500}, {-800, 300});
    EXPECT_GT(glm::distance(middle(), home), 1);
    runSeconds(1);
    EXPECT_NEAR(glm::distance(middle(), home), 0, 0.1f);
    input.feed(WheelTurned{50});
    runSeconds(0.1);
    // Far more than the board is wide at this size, so that its left edge is reached for certain.
    for (int i = 0; i < 6; i++) swipeFrom({960, 500}, {800, 0});
    runSeconds(1);
    // The middle of the view comes to rest 0.56 inside the left edge.
    EXPECT_NEAR(middle().x, -board().boardSize() / 2 + 0.8f * 0.7f, 0.1f);
    EXPECT_EQ(camera.size, 0.8f);

    openPicture("heart");  // few tiles: nearer than otherwise
    EXPECT_FLOAT_EQ(board().mainCam->nearest, board().mainCam->farthest() / 2);
    board().LoadCompleteGame();
    EXPECT_EQ(board().tiling.open(), 0);
    EXPECT_FALSE(board().mainCam->on());
}

TEST_F(PixelArt, AllPicturesCanBePaintedByNumbers) {
    const auto motifs = loadData<std::vector<Motif>>("games/physics_drawing/pixel_art/pictures.data");
    EXPECT_GE(motifs->size(), 96u);
    std::set<std::string> names;
    for (const Motif& motif : *motifs) {
        // Progress is stored under the name, so two pictures of one name would share it.
        EXPECT_TRUE(names.insert(motif.name).second) << motif.name;
        const Tiling tiling(motif.pixels());
        // Equal counts mean that the listed colours all differ, each is used by a tile, and none
        // is white, which makes no tile.
        EXPECT_EQ(tiling.colors.size(), motif.colors.size()) << motif.name;
        EXPECT_TRUE(tiling.colors.size() >= 2 && tiling.colors.size() <= 10) << motif.name;
        // pixels() takes the number of rows for both sides.
        for (const std::string& row : motif.rows) EXPECT_EQ(row.size(), motif.rows.size()) << motif.name;
    }
}

// One entry as loadData() reads it back; spaces and line ends are part of the format.
std::string textOf(const Motif& motif) {
    std::string text = "- name: " + motif.name +
                       "\n  colors: " + listText(motif.colors, [](Color color) { return hexText(color); }) +
                       "\n  rows:\n";
    for (const std::string& row : motif.rows) text += "    - " + row + "\n";
    return text;
}

TEST_F(PixelArt, DISABLED_AddPictures) {
    const std::string file = "games/physics_drawing/pixel_art/pictures.data";
    const std::string before = readText(file);
    // Keeps the head of the file, up to the first entry. All after it is written anew from the
    // motifs, so a remark between entries would be lost.
    std::string text = before.substr(0, before.find("- name"));
    auto motifs = *loadData<std::vector<Motif>>(file);
    for (const Recipe& recipe : recipes())
        if (std::ranges::find(motifs, recipe.picture, &Motif::name) == motifs.end())
            motifs.push_back(reduced(recipe, findPicture("emoji/" + recipe.picture).pixels()));
    // Small pictures come first in the library. The sort is stable, so those of one size keep
    // their order and new ones go behind them.
    std::ranges::stable_sort(motifs, {}, [](const Motif& motif) { return motif.rows.size(); });
    for (const Motif& motif : motifs) text += textOf(motif);
    writeFile(file, text);
}

}  // namespace
}  // namespace physics_drawing::pixel_art

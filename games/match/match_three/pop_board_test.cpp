/*
 * Checks the rules of the board without a screen, mostly on boards written as text: five rows of
 * five signs with spaces between them. boardOf builds such a board, an operation changes it,
 * textOf writes it back for comparison and scored counts the clears that count for the player. The
 * later tests use random boards instead, and the last one plays many swaps on the sizes of the
 * real levels.
 */
#include "games/match/match_three/pop_board.h"

#include <gmock/gmock.h>

#include "games/kit/game_test.h"
#include "games/match/match_three/match_three.h"

namespace match::match_three {

using SweetsType = PopBoard::SweetsType;
using ColorType = PopBoard::ColorType;

namespace {
// Five by five: a to f are colours, # a stone, * a rainbow candy, a point an empty cell.
PopBoard boardOf(const std::string& rows) {
    // Five by five is too small for stones of its own, so the board starts empty and has only what
    // the text says.
    PopBoard board(5, 5, 6);
    for (int i = 0; i < 25; i++) {
        // i / 5 skips the spaces: cell 7 is column 2 of row 1 and stands at place 8 of the text.
        char sign = rows[i + i / 5];
        if (sign == '.') continue;
        SweetsType type = sign == '#'   ? SweetsType::BARRIER
                          : sign == '*' ? SweetsType::RAINBOWCANDY
                                        : SweetsType::NORMAL;
        // The sign of a stone comes before 'a' and would give a negative colour, hence the max.
        board.CreateNewSweet({i % 5, i / 5}, type,
                             sign == '*' ? ColorType::ANY : ColorType(std::max(sign - 'a', 0)));
    }
    // Clears score only from here on, and the notes of building the board are dropped.
    board.IsRefresh = false;
    board.takeChanges();
    return board;
}
std::string textOf(const PopBoard& board) {
    std::string text;
    for (int y = 0; y < 5; y++, text += ' ')
        for (int x = 0; x < 5; x++) {
            auto& sweet = board.at({x, y});
            text += sweet.type == SweetsType::EMPTY          ? '.'
                    : sweet.type == SweetsType::BARRIER      ? '#'
                    : sweet.type == SweetsType::RAINBOWCANDY ? '*'
                                                             : char('a' + int(sweet.color));
        }
    // 25 signs and the four spaces between the rows, without the one at the end.
    return text.substr(0, 29);
}
// Takes the notes away, so a second call starts from zero. Each cleared sweet or stone counts one.
int scored(PopBoard& board) {
    int count = 0;
    for (auto& change : board.takeChanges())
        count += change.kind == PopBoard::Change::cleared && change.scores;
    return count;
}
}  // namespace

TEST(PopBoard, SwapsClearWhatMatches) {
    struct Case {
        const char *name, *before;
        Cell a, b;
        PopBoard::Swap swap;
        const char* after;
        int points;
    };
    using enum PopBoard::Swap;
    // Nothing falls after a swap, so the holes still show as points. In the case with stones, the
    // three a of row 1 clear and break the stones right above and below the first of them, which
    // makes five; the stone in row 3 touches none of the cleared cells. The rainbow counts itself
    // and five b.
    for (const Case& one : {
             Case{"three",
                  "abcde aacde bbacd cdebc dcdeb",
                  {2, 2},
                  {2, 1},
                  stands,
                  "abcde ...de bbccd cdebc dcdeb",
                  3},
             Case{"four leave nothing special",
                  "abcde aacaf bbade cdebc dcdeb",
                  {2, 2},
                  {2, 1},
                  stands,
                  "abcde ....f bbcde cdebc dcdeb",
                  4},
             Case{"no match stays until taken back",
                  "abcde fbcde bbacd cdebc dcdeb",
                  {0, 0},
                  {1, 0},
                  rejected,
                  "bacde fbcde bbacd cdebc dcdeb",
                  0},
             Case{"a stone stays",
                  "a#cde fbcde bbacd cdebc dcdeb",
                  {0, 0},
                  {1, 0},
                  impossible,
                  "a#cde fbcde bbacd cdebc dcdeb",
                  0},
             Case{"stones beside it break, those across a corner don't",
                  "#bcde aacde #bacd c#ebc dcdeb",
                  {2, 2},
                  {2, 1},
                  stands,
                  ".bcde ...de .bccd c#ebc dcdeb",
                  5},
             Case{"a rainbow takes a colour away",
                  "abcde f*cde bbacd cdebc dcdeb",
                  {1, 1},
                  {1, 0},
                  stands,
                  "a.cde f.cde ..acd cde.c dcde.",
                  6},
             Case{"two rainbows take everything",
                  "**cde fbcde bbacd c#ebc dcdeb",
                  {0, 0},
                  {1, 0},
                  stands,
                  "..... ..... ..... ..... .....",
                  25},
         }) {
        PopBoard board = boardOf(one.before);
        EXPECT_EQ(board.ExChangeSweets(one.a, one.b), one.swap) << one.name;
        EXPECT_EQ(textOf(board), one.after) << one.name;
        EXPECT_EQ(scored(board), one.points) << one.name;
    }
}

TEST(PopBoard, FiveLeaveARainbow) {
    // The swap gives five a in row 0 on the first board, and on the second three in row 1 with two
    // more below the last of them.
    for (const char* rows : {"aabaa cdaef bcdef cdefb defbc", "bcaef aabcd bcafe cdafb defbc"}) {
        PopBoard board = boardOf(rows);
        board.ExChangeSweets({2, 0}, {2, 1});
        std::string text = textOf(board);
        // The rainbow's cell is drawn by chance, so only its number is checked, not its place.
        EXPECT_EQ(std::count(text.begin(), text.end(), '*'), 1) << text;
        EXPECT_EQ(std::count(text.begin(), text.end(), 'a'), 0) << text;
    }
}

TEST(PopBoard, SweetsSlideUnderStones) {
    // The stone in row 0 covers the hole below it, and the b to its left has another b underneath,
    // so it can only slide. Fill goes from left to right, so this b is there before the d on the
    // other side.
    PopBoard board = boardOf("ab#de fb.de bbacd cdebc dcdeb");
    board.Fill();
    EXPECT_EQ(textOf(board).substr(2), "#de fbbde bbacd cdebc dcdeb");  // the b from the left
    EXPECT_NE(textOf(board)[1], '.');                                   // and a new one in its place
}

TEST(PopBoard, StonesComeWithLargeBoards) {
    // Columns, rows, stones, colours. 5 by 8 has no stones since its shorter side is below six.
    const int cases[][4] = {{5, 5, 0, 6}, {5, 8, 0, 6}, {6, 8, 3, 5}, {8, 6, 4, 5}, {7, 7, 4, 6}};
    for (auto [columns, rows, stones, colors] : cases) {
        std::set<int> seen;
        // Even the smallest board draws at least 500 sweets in 20 rounds, so a colour in use is
        // hardly ever missed.
        for (int i = 0; i < 20; i++) {
            PopBoard board(columns, rows, 6);
            int count = 0;
            for (int y = 0; y < rows; y++)
                for (int x = 0; x < columns; x++) count += board.at({x, y}).type == SweetsType::BARRIER;
            EXPECT_EQ(count, stones);
            // Nothing has fallen yet, so anything in the top row would be a stone.
            for (int x = 0; x < columns; x++) EXPECT_EQ(board.at({x, 0}).type, SweetsType::EMPTY);
            while (board.Fill()) {
            }
            for (int y = 0; y < rows; y++)
                for (int x = 0; x < columns; x++)
                    if (board.at({x, y}).CanColor()) seen.insert(int(board.at({x, y}).color));
        }
        EXPECT_EQ(int(seen.size()), colors);
    }
}

// However a game goes, there is always something left to swap.
TEST(PopBoard, NoLevelGetsStuck) {
    auto files = addContentSource(std::make_shared<ProjectFiles>("."));
    auto levels = loadData<std::vector<Pop_GameManager::Config>>("match_three/levels.data");
    // Fixes only the choice of swaps; the board draws its sweets without this generator.
    Random chance(1);
    for (auto& level : *levels)
        for (int game = 0; game < 30; game++) {
            // The board takes columns first, while Config lists Height before Width.
            PopBoard board(level.Width, level.Height, Pop_GameManager().NumColors);
            for (int swaps = 0; swaps < 40; swaps++) {
                // Brings the board to rest: after each round of clearing the sweets fall again,
                // until a full board has no match left.
                do {
                    while (board.Fill()) {
                    }
                } while (board.ClearAllMatchedSweet());
                if (!board.hasSwap()) board.shuffle();
                board.takeChanges();
                // Must end the test, not just note a failure: without a swap that matches, the
                // loop below would never finish.
                ASSERT_TRUE(board.hasSwap()) << level.Name;
                for (bool stands = false; !stands;) {
                    Cell a{randomInt(0, level.Width, chance), randomInt(0, level.Height, chance)}, b = a;
                    (randomChance(0.5f, chance) ? b.x : b.y)++;
                    if (!board.IsMove(b)) continue;
                    auto swap = board.ExChangeSweets(a, b);
                    // Otherwise the two would stay swapped, and the swap that hasSwap found might
                    // be gone.
                    if (swap == PopBoard::Swap::rejected) board.takeBack(a, b);
                    stands = swap == PopBoard::Swap::stands;
                }
            }
        }
}

}  // namespace match::match_three

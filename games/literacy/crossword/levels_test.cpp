/*
 * Checks the grid, the crossing rule and the finished level file, and holds the disabled test that
 * writes that file. Small crosswords built by hand show how words are moved, numbered and refused;
 * then every stored level goes through the same fitsAmong that the level maker uses.
 */
#include "engine/world/content.h"
#include "games/kit/game_test.h"
#include "games/literacy/crossword/level_maker.h"

namespace literacy::crossword {
namespace {
constexpr const char* levelsPath = "games/literacy/crossword/levels.data";

using CrosswordLevels = GameTest;

ConjunctionsWordVector across(const char* word, int x, int y) { return {x, y, false, {word, ""}}; }
ConjunctionsWordVector down(const char* word, int x, int y) { return {x, y, true, {word, ""}}; }

// Rows from the top down, each closed by a slash. An empty cell holds '\0', which max turns into a
// space, while letters and the dollar sign rank above the space and stay.
std::string drawn(const ConjunctionsLayout& layout) {
    std::string rows;
    for (int y = layout.height - 1; y >= 0; y--, rows += '/')
        for (int x = 0; x < layout.width; x++) rows += std::max(layout.crosswordLetters[{x, y}], ' ');
    return rows;
}

TEST_F(CrosswordLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST_F(CrosswordLevels, WordsAreMovedOntoTheGridAndNumbered) {
    // The xen starts on the last cell of cat, where the t of the earlier word stays. Both cat and
    // cow begin at the same cell and so share number 1.
    const ConjunctionsLayout layout({across("cat", -1, 0), down("cow", -1, 0), down("xen", 1, 0)});
    EXPECT_EQ(drawn(layout), "cat/o$e/w$n/");
    EXPECT_EQ(layout.numbers, (std::vector{1, 1, 2}));
    EXPECT_EQ(drawn(ConjunctionsLayout({across("cat", 3, 0)})), "  $cat$  /");
    EXPECT_EQ(across("a", 0, 0).InfluencedPositions(), (std::vector<Cell>{{0, 1}, {0, -1}, {-1, 0}}));
}

TEST_F(CrosswordLevels, AWordFitsOnlyByCrossing) {
    const std::vector placed{across("cat", 0, 0)};
    EXPECT_TRUE(fitsAmong(down("bat", 1, 1), placed));
    // In turn: an o meets the a, the word only touches the end of cat, it only touches cat from
    // below, it runs the same way over the t, and it is too far off to meet anything.
    for (const auto& word :
         {down("cow", 1, 1), down("bat", 3, 1), down("ant", 1, -1), across("tea", 2, 0), down("bat", 5, 1)})
        EXPECT_FALSE(fitsAmong(word, placed)) << word.x << " " << word.y;
}

TEST_F(CrosswordLevels, AllCrossProperlyFitTheScreenAndGrow) {
    const auto levels = loadData<Levels>(levelsPath);
    EXPECT_GE(levels->size(), 60u);
    size_t words = 2;
    for (const auto& level : *levels) {
        SCOPED_TRACE(level.CrosswordName);
        const ConjunctionsLayout layout(level.WordVectors);
        EXPECT_TRUE(layout.width <= mostColumns && layout.height <= mostRows);
        // The exchange compares with the level before and leaves this level's count in words,
        // which the loop below then uses. Starting from 2, it also demands two words of the first
        // level.
        EXPECT_GE(level.WordVectors.size(), std::exchange(words, level.WordVectors.size()));
        for (size_t i = 0; i < words; i++) {
            auto others = level.WordVectors;
            others.erase(others.begin() + i);
            EXPECT_TRUE(fitsAmong(level.WordVectors[i], others));
        }
    }
}

}  // namespace
}  // namespace literacy::crossword

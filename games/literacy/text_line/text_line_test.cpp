/*
 * Solves texts by dragging tiles, for each kind and level, and checks what happens between texts
 * and after the last one. start() stores the kind and opens the scene at a level; solve() then
 * works from what the tiles show, so it needs no knowledge of the shuffle.
 */
#include "games/literacy/text_line/text_line.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::text_line {
namespace {

class TextLineTest : public GameTest {
protected:
    void start(int kind, int level) {
        LocalPrefs::SetInt("TextLineSkinsDropdown", kind);
        openAgain("TextLine", level);  // the host's flag doesn't start it
        tapButton("开始");
    }
    Ref<TL_GameManager> game() { return findOne<TL_GameManager>(); }

    void swap(int from, int to) {
        // The drag aims at places on the screen, so the cells must be laid out before these are
        // read.
        layOutNow(game()->object());
        dragOver(game()->tiles()[from]->object(), {placeOnScreen(game()->tiles()[to]->object())});
    }
    void solve() {
        const auto wanted = characters(game()->Item.name);
        ASSERT_NE(game()->reading(), game()->Item.name);
        // Puts the right character in each place from the left, searching only from i on so that
        // finished places stay. For "cab" lying as "abc", swapping 2 and 0 gives "cba", then 2 and
        // 1 gives "cab".
        for (int i = 0; i < int(wanted.size()); i++) {
            const auto lying = characters(game()->reading());
            if (lying[i] != wanted[i])
                swap(int(std::find(lying.begin() + i, lying.end(), wanted[i]) - lying.begin()), i);
        }
        ASSERT_TRUE(game()->busy());
    }
};

TEST_F(TextLineTest, EveryKindIsSolvedAtEveryLevelAndRestsUntilTheNextText) {
    for (int kind = 0; kind < 3; kind++)
        for (int level = 0; level < 3; level++) {
            start(kind, level);
            EXPECT_EQ(LocalPrefs::GetInt("TextLineDifficultyDropdown"), level);
            solve();
            // The solved tiles are locked, so this drag must change nothing.
            swap(0, 1);
            runSeconds(1.3);
            EXPECT_EQ(game()->reading(), game()->Item.name);
            // Together with the 1.3 s this fills the 1.5 s for which a solved text rests.
            runSeconds(0.2);
            EXPECT_TRUE(game()->page->count->text.starts_with(kind == 2 ? "第2关/无限关" : "第2关/总"));
            solve();
        }
}

TEST_F(TextLineTest, ADropBesideTheTilesChangesNothing) {
    start(texts::english, 1);
    EXPECT_EQ(game()->page->title->text, "英语单词~普通");
    EXPECT_EQ(game()->page->provenance->text, "原文：" + game()->Item.name);
    const std::string before = game()->reading();
    dragOver(game()->tiles()[0]->object(), {{960, 800}});
    runSeconds(0.3);
    EXPECT_EQ(game()->reading(), before);
}

TEST_F(TextLineTest, AfterTheLastTextItOpensAsItsOwnFlagSays) {
    auto playThrough = [&] {
        // Holds on to the first manager and ends once that one is gone. A failed assertion leaves
        // only solve(), so HasFailure() is needed to stop the loop.
        for (Ref<TL_GameManager> first = game(); first && !HasFailure(); runSeconds(1.6)) solve();
    };
    start(texts::idioms, 2);
    playThrough();
    EXPECT_TRUE(shell()->startPage->shown());

    tapButton("开始");
    // Started again from the settings, the scene goes straight into play after its last text and
    // keeps its level, where the first run came back to the start page.
    tapButton("BtnSetting");
    tapButton("BtnAgain");
    runSeconds(0.1);
    playThrough();
    EXPECT_TRUE(game()->asking());
    EXPECT_EQ(game()->diff, 2);

    game()->LoadScene(true);
    runSeconds(0.1);
    EXPECT_TRUE(shell()->startPage->shown());
}

}  // namespace
}  // namespace literacy::text_line

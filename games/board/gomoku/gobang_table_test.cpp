/*
 * Plays in the real scenes: the start overlay is taken away, points are tapped through the board's
 * own pointer handler, and the stones and winner pages that result are looked at. Loading a scene
 * and the computer's moves take time, so the tests let some of it run before they look.
 */
#include "games/board/gomoku/gobang_table.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "games/board/gomoku/gomoku.h"
#include "games/kit/game_test.h"

namespace board::gomoku {

class GobangScenesTest : public GameTest {
protected:
    Ref<GobangGameManager> manager() { return findOne<GobangGameManager>(); }
    Ref<GobangChessBoard> board() { return findOne<GobangChessBoard>(); }
    void tap(GobangPoint point) {
        // The reverse of what the board does with a tap: {3, 3} lies four spacings from the centre
        // on both axes.
        const Vec2 place = Vec2(point.column - 7, point.row - 7) * board()->spacing;
        board()->pointerDown({.position = screenPoint(*board()->parent, place)});
        // Longer than the pause the game keeps after a stone, so the next tap counts.
        runSeconds(0.35f);
    }
    Color colourOfStone(int number) { return board()->parent->child(number).get<Image>()->color; }
};

TEST_F(GobangScenesTest, TheHostsLevelPlaysAndColoursChange) {
    open("GobangStart", 2, true);
    EXPECT_EQ(manager()->LeftTopLevelGroup->text, "第三级");
    manager()->OnAIBtnOnClick();
    runSeconds(1);
    ASSERT_EQ(sceneName(), "GobangGame");
    EXPECT_EQ(board()->parent->childCount(), 0) << "the start overlay is still there";
    board()->Hiding();
    runSeconds(0.5f);
    EXPECT_EQ(board()->game.stones(), std::vector{gobangCentre});
    tap({3, 3});
    // The computer's first stone, the child's, and the answer that came while the tap's time ran.
    EXPECT_EQ(board()->parent->childCount(), 3);
    board()->RetractChess();
    runSeconds(0.1f);
    EXPECT_EQ((board()->game.board()[{3, 3}]), ChessType::Watch);

    manager()->ChangeChessColor();
    runSeconds(1);
    EXPECT_TRUE(board()->game.isPerson(ChessType::Black));
    EXPECT_FALSE(board()->game.isPerson(ChessType::White));
    manager()->OnReturnBtn();
    runSeconds(1);
    EXPECT_EQ(sceneName(), "GobangStart");
}

TEST_F(GobangScenesTest, TwoPeoplePlayInEachSet) {
    const struct {
        const char* scene;
        Color black, white;
    } sets[] = {{"GobangGame", Color::white, Color::white},
                {"DisGobangGame", Color::red, Color::green},
                {"FusionGobangGame", Color::red, Color::blue}};
    LocalPrefs::SetInt("Player1", 0);
    LocalPrefs::SetInt("Player2", 1);
    for (const auto& set : sets) {
        open(set.scene);
        board()->Hiding();
        runSeconds(0.3f);
        // Black fills column 0 and white column 14, four stones each, so either could win next.
        for (int i = 0; i < 4; i++) tap({0, i}), tap({14, i});
        EXPECT_EQ(colourOfStone(0), set.black);
        EXPECT_EQ(colourOfStone(1), set.white);
        if (set.black == Color::red) EXPECT_TRUE(eyesApart());
        // Black's fifth stone goes elsewhere, which leaves the win to white at {14, 4}.
        tap({7, 0});
        tap({14, 4});
        // The winner's page comes only 1.2 seconds after the last stone.
        runSeconds(2);
        EXPECT_FALSE(board()->winners[0]->active());
        EXPECT_TRUE(board()->winners[1]->active());
    }
}

}  // namespace board::gomoku

#include "games/board/chess/chess.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"
#include "games/kit/game_test.h"

namespace board::chess {

class ChessPagesTest : public GameTest {
protected:
    Ref<ChineChessUIManager> pages() { return findOne<ChineChessUIManager>(); }
    Ref<ChineChessGameManager> table() { return pages()->gameManager; }
    static Vec2 place(ChessSteps square) { return {float(square.y - 4) * 73, (4.5f - float(square.x)) * 72}; }
    void tap(ChessSteps square) {
        table()->pointerDown({.position = screenPoint(*table()->pieces, place(square))});
        runSeconds(0.5f);
    }
    std::string pieceAt(ChessSteps square) {
        for (const auto& piece : table()->pieces->children())
            if (piece->rectangle()->anchoredPosition() == place(square)) return piece->name;
        return "";
    }
};

TEST_F(ChessPagesTest, EachSetPlaysTheComputerAtTheHostsLevel) {
    const struct {
        const char* scene;
        Color red, black;
        float scale;
    } sets[] = {{"ChineChess", Color::white, Color::white, 1.5f},
                {"DisChess", Color::red, Color::green, 1},
                {"FuseChess", Color::red, Color::blue, 1}};
    for (const auto& set : sets) {
        open(set.scene, 1, true);
        EXPECT_EQ(pages()->LeftTopLevelGroup->text, "第二级");
        pages()->StandaloneMode();
        pages()->PveBtnOnClick();
        runSeconds(1);
        EXPECT_EQ(findObject("r_shuai")->get<Image>()->color, set.red);
        EXPECT_EQ(findObject("b_jiang")->get<Image>()->color, set.black);
        EXPECT_FLOAT_EQ(findObject("b_jiang")->localScale().x, set.scale);

        tap({7, 7});
        tap({7, 4});
        EXPECT_EQ(pages()->tip->words->text, "红方走");
        EXPECT_EQ(pieceAt({2, 2}), "b_ma") << "the second level defends with its horse";
        pages()->UnDo();
        runSeconds(0.5f);
        EXPECT_EQ(pieceAt({2, 2}), "");
        EXPECT_EQ(pieceAt({0, 1}), "b_ma");
    }
}

TEST_F(ChessPagesTest, TwoPeoplePlayAndBeginAnew) {
    open("ChineChess", 3, true);
    EXPECT_FALSE(pages()->LeftTopLevelGroup->active());
    pages()->StandaloneMode();
    pages()->PveBtnOnClick();
    EXPECT_TRUE(pages()->levelPage->shown()) << "without the host's level the child chooses";
    pages()->PVPMode();
    runSeconds(0.5f);
    for (const ChessSteps square :
         {ChessSteps{7, 7}, {7, 4}, {3, 0}, {4, 0}, {7, 4}, {3, 4}, {0, 3}, {1, 4}, {3, 4}, {0, 4}})
        tap(square);
    runSeconds(1);
    EXPECT_TRUE(pages()->Panel_Red_Win->active());
    EXPECT_FALSE(findObject("b_jiang"));

    pages()->ReturnToMain();
    EXPECT_TRUE(pages()->modePage->shown());
    pages()->PVPMode();
    runSeconds(1);
    EXPECT_FALSE(pages()->Panel_Red_Win->active());
    EXPECT_EQ(pieceAt({0, 4}), "b_jiang");
    EXPECT_EQ(table()->pieces->childCount(), 32);
}

TEST_F(ChessPagesTest, MarksAreForTheEyeOfTheirPiece) {
    open("FuseChess", 0, true);
    pages()->StandaloneMode();
    pages()->PVPMode();
    runSeconds(1);
    for (ChessSteps square : {ChessSteps{6, 0}, {5, 0}, {3, 0}, {4, 0}, {7, 1}})
        tap(square);  // the cannon aims
    EXPECT_EQ(eyeOf(*table()->clickChessUIGo->get<Image>()), Eye::red);
    EXPECT_EQ(eyeOf(*table()->canEatPosUIGo->get<Image>()), Eye::blue);
    EXPECT_EQ(eyeOf(*table()->lastPosUIGo->get<Image>()), Eye::blue);
    EXPECT_TRUE(eyesApart());
}

}  // namespace board::chess

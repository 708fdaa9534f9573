#pragma once
// Gomoku: the child and the computer, or two children, lay stones in turn, and five in a row win. The menu
// stores two players by their numbers, and the game's scene lets them play.

#include "engine/ui/text.h"

namespace board::gomoku {

class GobangGameManager : public Component {
public:
    std::string startScene, gameScene;
    // In the menu.
    Ref<Object> MenuPanel, AIPanel;
    Ref<Text> LeftTopLevelGroup;

    void SetPlayer1(int i);  // black, who begins
    void SetPlayer2(int i);
    void DoubleMode();
    void OnAIBtnOnClick();
    void PlayGame();
    void ChangeChessColor();  // for the next game
    void OnReturnBtn();

    void created() override;
    FIELDS(startScene, gameScene, MenuPanel, AIPanel, LeftTopLevelGroup, SetPlayer1, SetPlayer2, DoubleMode,
           OnAIBtnOnClick, PlayGame, ChangeChessColor, OnReturnBtn)

private:
    void SetTagLevel();
};

}  // namespace board::gomoku

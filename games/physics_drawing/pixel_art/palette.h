/*
 * Each button knows its number and the row it belongs to, and passes a click on to that row. The
 * row creates the buttons from templates, remembers which is chosen and leads on to the board.
 * LoadButtons must have run before a number is selected, as both the buttons and their colours are
 * looked up by it.
 */
#pragma once
// The colours along the lower edge, each with its number.
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/kit/paged_slider.h"
#include "games/physics_drawing/pixel_art/tiles.h"

namespace physics_drawing::pixel_art {

class P_A_Board;
class P_A_BottomButtons;

class P_A_NumberButton : public Component {
public:
    Ref<Text> numberText;
    Ref<Image> face, tick;
    int number = 0;
    Ref<P_A_BottomButtons> bottomButtons;

    void SetColor(Color color);
    void CompletePainting();
    void OnClick();
    FIELDS(numberText, face, tick, OnClick)
};

class P_A_BottomButtons : public Component {
public:
    Ref<PagedSlider> scrollRect;
    Ref<Object> pageTemplate, buttonTemplate;
    Ref<Object> shelf;       // behind them, as high as they are
    Ref<Image> selectionTr;  // around the chosen one
    Color selectionBlackColor = Color::black, selectionWhiteColor = Color::white;
    Ref<P_A_Board> board;

    // Also 0 while nothing is chosen yet; otherwise one more than the position in numButtons and
    // colors.
    int selectedNumber = 0;  // 0: all are done
    std::vector<Ref<P_A_NumberButton>> numButtons;

    // Clear stands for no selection, so that callers need not check for 0.
    Color selectedColor() const {
        return selectedNumber > 0 ? colors[size_t(selectedNumber - 1)] : Color::clear;
    }
    void LoadButtons(const std::vector<Color>& colors, const P_A_BottomInfo& info,
                     const std::vector<int>& completeNumers);
    void SetSelectionPosition(int buttonIndex);
    void hideSelection();
    void ResetVariables();
    FIELDS(scrollRect, pageTemplate, buttonTemplate, shelf, selectionTr, selectionBlackColor,
           selectionWhiteColor, board)

private:
    std::vector<Color> colors;
};

bool isDark(Color color);

}  // namespace physics_drawing::pixel_art

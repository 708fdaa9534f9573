/*
 * Fills the pages with numbered buttons and keeps track of the chosen one. A click first moves the
 * selection mark and then has the board highlight the number. The mark is a single object that
 * becomes a child of the chosen button, so it must be taken back before the pages are destroyed.
 * Numbers count from 1, positions in the lists from 0.
 */
#include "games/physics_drawing/pixel_art/palette.h"

#include "engine/world/tween.h"
#include "games/kit/holds.h"
#include "games/physics_drawing/pixel_art/board.h"

namespace physics_drawing::pixel_art {

// Green weighs most, as it looks brightest: pure green gives 0.587 and counts as light, pure red
// gives 0.299 and counts as dark.
bool isDark(Color color) { return 0.299f * color.r + 0.587f * color.g + 0.114f * color.b < 0.5f; }

void P_A_NumberButton::SetColor(Color color) {
    face->color = color;
    numberText->color = isDark(color) ? Color::white : Color::black;
}

void P_A_NumberButton::CompletePainting() {
    get<Button>()->usable = false;
    numberText->object().setOn(false);
    tick->object().setOn(true);
}

void P_A_NumberButton::OnClick() {
    bottomButtons->SetSelectionPosition(number - 1);
    bottomButtons->board->Highlight(number);
}

void P_A_BottomButtons::LoadButtons(const std::vector<Color>& all, const P_A_BottomInfo& info,
                                    const std::vector<int>& completeNumers) {
    colors = all;
    // Only the list is emptied here. Pages of an earlier picture are destroyed by ResetVariables.
    numButtons.clear();
    const Vec2 page(info.width, info.height());
    shelf->rectangle()->setSize(page);
    scrollRect->object().rectangle()->setSize(page);
    scrollRect->object().setOn(true);
    selectionTr->object().rectangle()->setSize(Vec2(info.cellSize));
    hideSelection();
    const int onPage = info.column * info.row;
    for (int i = 0; i < info.numGrids; i++) {
        const Ref<Object> grid = copy(pageTemplate, scrollRect->scrollContent);
        const int end = std::min((i + 1) * onPage, int(colors.size()));
        grid->get<Grid>()->cell = Vec2(info.cellSize);
        // With 5 columns, one row and 8 colours, the second page holds 8 - 5 = 3 buttons and gets
        // 3 columns.
        grid->get<Grid>()->columns = std::min(info.column, end - i * onPage);  // few stand in the middle
        for (int k = i * onPage; k < end; k++) {
            const auto button = copy(buttonTemplate, grid)->get<P_A_NumberButton>();
            button->object().name = "Number " + toText(k + 1);
            button->number = k + 1;
            button->numberText->text = toText(k + 1);
            button->bottomButtons = this;
            button->SetColor(colors[size_t(k)]);
            if (holds(completeNumers, k + 1)) button->CompletePainting();
            numButtons.push_back(button);
        }
    }
    scrollRect->currentGroupIndex = 0;
    scrollRect->Init();
}

void P_A_BottomButtons::SetSelectionPosition(int buttonIndex) {
    Object& button = numButtons[size_t(buttonIndex)]->object();
    // Set before the mark is coloured, because selectedColor() reads it.
    selectedNumber = buttonIndex + 1;
    selectionTr->object().setParent(button, false);
    selectionTr->object().rectangle()->setAnchoredPosition({0, 0});
    selectionTr->object().setOn(true);
    selectionTr->color = isDark(selectedColor()) ? selectionWhiteColor : selectionBlackColor;
    // A second punch during the first would start from a size that is already changed.
    if (!hasTweens(button)) punchScale(button, Vec3(0.15f), 0.3f);
}

void P_A_BottomButtons::hideSelection() {
    selectedNumber = 0;
    selectionTr->object().setParent(object(), false);
    selectionTr->object().setOn(false);
}

void P_A_BottomButtons::ResetVariables() {
    // Frees the mark from its button first, or it would be destroyed along with the page.
    hideSelection();
    for (const Ref<Object>& page : scrollRect->scrollContent->children()) destroyNow(page);
    numButtons.clear();
}

}  // namespace physics_drawing::pixel_art

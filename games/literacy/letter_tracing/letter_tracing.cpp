/*
 * Fills a grid with one card per character, letters or digits, and opens a tracing board for the
 * card that is tapped. begin shows the grid that goes with digits(), and OpenLetter hides the
 * selection and puts a copy of the matching board in its place.
 */
#include "games/literacy/letter_tracing/letter_tracing.h"

#include "core/state/local_prefs.h"
#include "games/kit/game_shell.h"

namespace literacy::letter_tracing {
namespace {
constexpr float signShare = 0.72f;  // of a card's shorter side
}

void Alphabet_GameManager::begin(int level) {
    currentLetterDidex = level;
    LocalPrefs::SetInt(shell().levelKey, level);  // also when the grid opens without the start page
    DrawingAlphabet->setOn(true);
    SetButton(digits() ? *Number : *Alphabet, (digits() ? NumberObj : AlphabetObj)->letters);
}

void Alphabet_GameManager::SetButton(Object& grid, const std::string& letters) {
    grid.setOn(true);
    const Vec2 cell = grid.get<Grid>()->cell;
    // Takes one byte per card, so the string may hold only plain ASCII characters.
    for (int i = 0; i < int(letters.size()); i++) {
        Ref<Object> button = copy(card, grid);
        button->name = "Card-" + letters.substr(i, 1);
        Ref<Text> sign = button->getBelow<Text>();
        sign->text = letters.substr(i, 1);
        sign->size = std::min(cell.x, cell.y) * signShare;
        // i is copied into the handler, as the loop has long moved on when the card is tapped.
        button->get<Button>()->onClick.add(*this, [this, i] { OpenLetter(i); });
    }
}

void Alphabet_GameManager::OpenLetter(int index) {
    currentLetterIndex = index;
    DrawingAlphabet->setOn(false);
    board = copy(digits() ? NumberObj : AlphabetObj, boardParent);
}

}  // namespace literacy::letter_tracing

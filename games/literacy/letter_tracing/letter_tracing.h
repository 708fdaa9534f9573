#pragma once
// The child picks a letter or a digit from a grid, and writes it and all that follow.
#include "engine/ui/dropdown.h"
#include "games/kit/kit_game.h"
#include "games/literacy/letter_tracing/writing_handler.h"

namespace literacy::letter_tracing {

class Alphabet_GameManager : public KitGame {
public:
    Ref<Object> DrawingAlphabet;   // the page with both grids
    Ref<Object> Alphabet, Number;  // the grids
    Ref<Object> card;              // template of their buttons
    Ref<Alphabet_WritingHandler> AlphabetObj, NumberObj;
    Ref<Object> boardParent;
    Ref<Dropdown> D_content;  // 0 letters, 1 digits

    int currentLetterIndex = 0;
    int currentLetterDidex = 0;  // the level, for the board

    void begin(int level) override;
    void OpenLetter(int index);
    FIELDS_OF(KitGame, DrawingAlphabet, Alphabet, Number, card, AlphabetObj, NumberObj, boardParent,
              D_content)

private:
    Ref<Alphabet_WritingHandler> board;

    bool digits() const { return D_content->chosen == 1; }
    void SetButton(Object& grid, const std::string& letters);
};

}  // namespace literacy::letter_tracing

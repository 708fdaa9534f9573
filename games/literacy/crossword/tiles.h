#pragma once
// The cells of a crossword on the screen, and the words that they make.
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/literacy/crossword/layout.h"

namespace literacy::crossword {

// Holds one letter; a new one takes its place. The grid types into it, so that the system's keyboard, which
// would cover half of the crossword, never comes up.
class ConjunctionsInputFieldDTT : public Control {
public:
    Ref<Text> label;
    Ref<Object> cursor;  // seen while it has the focus
    Signal<> OnClickSelect, onChange;

    void set(const std::string& text);
    void focus();

    void selected() override { cursor->setOn(true); }
    void deselected() override { cursor->setOn(false); }
    void pointerDown(const Pointer& pointer) override {
        Control::pointerDown(pointer);
        focus();  // a given one, too
    }
    void pointerClick(const Pointer&) override { OnClickSelect(); }
    FIELDS_OF(Control, label, cursor)
};

class ConjunctionsLetterTile : public Component {
public:
    Ref<ConjunctionsInputFieldDTT> InputField;
    Ref<Text> WordNumberField;
    Ref<Image> face;
    char ExpectedInput = '\0';  // in upper case
    bool IsActive = true;       // until it is locked

    void UpdateExpected(char expectedInput);
    char CurrentInput() const;  // in upper case; '\0' while it is empty
    bool HasExpectedInput() const { return CurrentInput() == ExpectedInput; }
    void LockTile(Color textColor, Color tileColor);
    void SetColors(Color textColor, Color tileColor);
    void ClearInputField(bool onError);
    void refuse();  // a shake

    void created() override;
    FIELDS(InputField, WordNumberField, face)

private:
    void UpdateInputValue();
};

struct ConjunctionsWordTile {
    ConjunctionsWordHintPair WordHint;
    bool IsDown = false;
    std::vector<Ref<ConjunctionsLetterTile>> _letterTiles;  // a crossing belongs to both words
    Ref<Text> clue;

    bool ContainsLetterTile(const Ref<ConjunctionsLetterTile>& tile) const;
    bool IsWordComplete() const;
    Ref<ConjunctionsLetterTile> gapAfter(const Ref<ConjunctionsLetterTile>& tile) const;  // or none
    void SelectNextLetter(const Ref<ConjunctionsLetterTile>& typedInto) const;
    void SetActiveTilesColors(Color textColor, Color tileColor) const;
    void LockCompletedLetters(Color textColor, Color tileColor) const;
};

}  // namespace literacy::crossword

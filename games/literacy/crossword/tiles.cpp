/*
 * Runs the letter cells of the crossword and the words made of them. A letter set into a field
 * fires onChange, on which the cell checks itself: a wrong letter stands for a moment, then is
 * erased with a shake and a sound. The words keep no state of their own about progress but ask
 * their cells, which a crossing shares between two words, so locking a cell for one word locks it
 * for the other too.
 */
#include "games/literacy/crossword/tiles.h"

#include "engine/media/sound.h"
#include "engine/ui/pointer_events.h"
#include "games/kit/holds.h"

namespace literacy::crossword {
namespace {
constexpr float wrongLetterTime = 0.8f;  // seconds until it is erased
constexpr float shakeTime = 0.3f, shakeWidth = 8;

char upperCase(char letter) { return char(std::toupper(static_cast<unsigned char>(letter))); }
}  // namespace

void ConjunctionsInputFieldDTT::set(const std::string& text) {
    label->text = text;
    onChange();  // also if it stood there: whoever spells the whole word goes on
}

void ConjunctionsInputFieldDTT::focus() { select(Ref<Object>(object())); }

// ---- A cell

void ConjunctionsLetterTile::created() {
    InputField->onChange.add(*this, [this] { UpdateInputValue(); });
}

void ConjunctionsLetterTile::UpdateExpected(char expectedInput) { ExpectedInput = upperCase(expectedInput); }
// Index 0 of an empty string reads as '\0', which upperCase leaves alone, so an empty cell needs
// no case of its own.
char ConjunctionsLetterTile::CurrentInput() const { return upperCase(InputField->label->text[0]); }

void ConjunctionsLetterTile::UpdateInputValue() {
    if (HasExpectedInput() || !CurrentInput()) return;
    after(wrongLetterTime, [this] {
        if (HasExpectedInput()) return;  // put right meanwhile
        // This sets an empty text and so fires onChange again; the check for an empty cell at the
        // top of UpdateInputValue ends that second round.
        ClearInputField(false);
        face->color = Color::red;
        refuse();
        playOnce(findSound("fx/wrong"));
    });
}

void ConjunctionsLetterTile::refuse() { shake(face->object(), shakeTime, {shakeWidth, 0, 0}); }

void ConjunctionsLetterTile::LockTile(Color textColor, Color tileColor) {
    IsActive = InputField->usable = false;
    SetColors(textColor, tileColor);
}

void ConjunctionsLetterTile::SetColors(Color textColor, Color tileColor) {
    InputField->label->color = WordNumberField->color = textColor;
    face->color = tileColor;
}

// With onError set, only a wrong letter is wiped and a right one stays; without it the cell is
// emptied whatever it holds.
void ConjunctionsLetterTile::ClearInputField(bool onError) {
    if (!onError || !HasExpectedInput()) InputField->set("");
}

// ---- A word

bool ConjunctionsWordTile::ContainsLetterTile(const Ref<ConjunctionsLetterTile>& tile) const {
    return holds(_letterTiles, tile);
}

bool ConjunctionsWordTile::IsWordComplete() const {
    return std::ranges::all_of(_letterTiles, [](const auto& tile) { return tile->HasExpectedInput(); });
}

// The search starts at the given cell itself and wraps round: from the third of four cells it
// looks at 3, 4, 1, 2. It works on a copy, as the rotation would otherwise reorder the word. A
// cell of another word leaves the order alone, so the search then starts at the first letter.
Ref<ConjunctionsLetterTile> ConjunctionsWordTile::gapAfter(const Ref<ConjunctionsLetterTile>& tile) const {
    auto tiles = _letterTiles;
    std::ranges::rotate(tiles, std::ranges::find(tiles, tile));
    const auto gap = std::ranges::find_if(tiles, [](const auto& one) { return !one->HasExpectedInput(); });
    return gap == tiles.end() ? Ref<ConjunctionsLetterTile>() : *gap;
}

void ConjunctionsWordTile::SelectNextLetter(const Ref<ConjunctionsLetterTile>& typedInto) const {
    const size_t count = _letterTiles.size();
    const size_t place =
        std::find(_letterTiles.begin(), _letterTiles.end(), typedInto) - _letterTiles.begin();
    // A word without cells also ends here, 0 being equal to 0, so the remainder below never
    // divides by zero.
    if (place == count)
        return logInfo(
            "Caution with excessive inputs and word swaps, it is leading to incorrect interactions!");
    if (!typedInto->CurrentInput()) return typedInto->InputField->focus();  // erased: it is typed anew
    // Passes over locked cells only, so an unlocked one is chosen even if it is filled. From the
    // last of four, (3 + 1) % 4 leads back to the first. The last step returns to the cell itself,
    // and if all are locked the focus stays where it is.
    for (size_t step = 1; step <= count; step++)
        if (const auto& next = _letterTiles[(place + step) % count]; next->IsActive)
            return next->InputField->focus();
}

void ConjunctionsWordTile::SetActiveTilesColors(Color textColor, Color tileColor) const {
    for (const auto& tile : _letterTiles)
        if (tile->IsActive) tile->SetColors(textColor, tileColor);
}

void ConjunctionsWordTile::LockCompletedLetters(Color textColor, Color tileColor) const {
    for (const auto& tile : _letterTiles)
        if (tile->HasExpectedInput()) tile->LockTile(textColor, tileColor);
}

}  // namespace literacy::crossword

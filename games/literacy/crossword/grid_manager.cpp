#include "games/literacy/crossword/grid_manager.h"

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/pointer_events.h"

namespace literacy::crossword {
namespace {
constexpr int oneOpenIn = 3;          // letters; the others are given
constexpr float largestScale = 1.7f;  // of a small grid
constexpr double typingPause = 0.5, never = 1e9;

Object& addCell(const Ref<Object>& pattern, Grid& grid, const char* name, Cell cell) {
    Ref<Object> made = copy(pattern, Ref<Object>(grid.object()));
    made->name = formatText("{0} [{1}, {2}]", name, cell.x, cell.y);
    return *made;
}
}  // namespace

// ---- Building

void ConjunctionsGridManager::BuildActiveLayouts(const ConjunctionsConfigurationData& level) {
    _selectedLetterTile = {};
    _selectedWordTile = nullptr;
    _crosswordLayout = ConjunctionsLayout(level.WordVectors);
    BuildLayout();
    BuildLayoutPreview();
    giveLetters();
    UpdateHintUI();
    recolour();
}

void ConjunctionsGridManager::SetupLayoutSettings(Grid& grid) const {
    for (const Ref<Object>& old : grid.object().children()) destroy(old);
    grid.columns = _crosswordLayout.width;
    grid.downFirst = grid.fromBottom = grid.growX = grid.growY = true;
    const Vec2 needed = Vec2(_crosswordLayout.width, _crosswordLayout.height) * (grid.cell + grid.spacing) +
                        2.0f * Vec2(grid.padding) - grid.spacing;
    grid.object().setLocalScale(std::min({room.x / needed.x, room.y / needed.y, largestScale}));
}

void ConjunctionsGridManager::BuildLayout() {
    const ConjunctionsLayout& layout = _crosswordLayout;
    SetupLayoutSettings(*_gridLayout);
    crosswordTiles = CellBoard<Tile>(layout.width, layout.height);
    for (Cell cell : layout.cells()) {
        if (!layout.hasLetter(cell)) {
            addCell(_blockedTile, *_gridLayout, "Block", cell);
            continue;
        }
        Tile tile = crosswordTiles[cell] =
            addCell(_letterTile, *_gridLayout, "Letter", cell).get<ConjunctionsLetterTile>();
        tile->UpdateExpected(layout.crosswordLetters[cell]);
        tile->InputField->OnClickSelect.add(*this, [this, tile] { HandleClickInput(tile); });
        tile->InputField->onChange.add(*this, [this, tile] { HandleLetterInput(tile); });
    }

    _wordTiles.clear();
    for (const ConjunctionsWordVector& vector : layout.wordVectors) {
        ConjunctionsWordTile word{vector.WordHintPair, vector.IsDown, {}, {}};
        for (Cell cell : vector.OccupiedPositions()) word._letterTiles.push_back(crosswordTiles[cell]);
        word._letterTiles.front()->WordNumberField->text = std::to_string(layout.numbers[_wordTiles.size()]);
        _wordTiles.push_back(std::move(word));
    }
}

void ConjunctionsGridManager::BuildLayoutPreview() {
    Grid& preview = *_previewGridLayout;
    SetupLayoutSettings(preview);
    for (Cell cell : _crosswordLayout.cells()) {
        const char letter = _crosswordLayout.crosswordLetters[cell];
        if (letter == ConjunctionsLayout::nothing) {
            addCell(_blockedTile, preview, "Preview Block", cell);
        } else if (letter == ConjunctionsLayout::besideWord) {
            addCell(_blockedTile, preview, "Preview Influence", cell).get<Image>()->color = Color::red;
        } else {
            Tile tile = addCell(_letterTile, preview, "Preview Letter", cell).get<ConjunctionsLetterTile>();
            tile->InputField->label->text = letter;
            tile->WordNumberField->text = crosswordTiles[cell]->WordNumberField->text;
        }
    }
}

void ConjunctionsGridManager::giveLetters() {
    std::vector<Cell> given;
    bool anyOpen = false;
    for (Cell cell : _crosswordLayout.cells()) {
        if (!crosswordTiles[cell]) continue;
        if (randomInt(0, oneOpenIn) != 0) given.push_back(cell);
        else anyOpen = true;
    }
    if (!anyOpen) std::erase(given, pick(given));  // or a small crossword would now and then come solved
    for (Cell cell : given) {
        crosswordTiles[cell]->InputField->set({_crosswordLayout.crosswordLetters[cell]});
        crosswordTiles[cell]->InputField->usable = false;
    }
}

void ConjunctionsGridManager::UpdateHintUI() {
    fillList(*_downHintContent, _hintTextBox, WordCount(), [this](Object& line, int i) {
        ConjunctionsWordTile& word = _wordTiles[i];
        word.clue = line.get<Text>();
        word.clue->text = formatText("{0}. {1}", _crosswordLayout.numbers[i], word.WordHint.Hint);
        line.find("Picture")->get<Image>()->picture = findPicture(word.WordHint.picture);
        line.find("Way")->setLocalAngles({0, 0, word.IsDown ? -90 : 0});
    });
}

// ---- Playing

void ConjunctionsGridManager::HandleClickInput(const Tile& tile) {
    tile->InputField->focus();  // a letter that was erased since the press has taken it away
    typedAt = never;
    AudioSource->playOnce(ClickClip);

    std::vector<const ConjunctionsWordTile*> here;  // one word, or the two that cross
    for (const ConjunctionsWordTile& word : _wordTiles)
        if (word.ContainsLetterTile(tile)) here.push_back(&word);
    const ConjunctionsWordTile* before = _selectedWordTile;
    const bool first = before ? here.front() != before : _downInputPriority && here.front()->IsDown;
    _selectedWordTile = first ? here.front() : here.back();
    _selectionChangeDetected = true;
}

void ConjunctionsGridManager::type(char letter) {
    Tile tile = _selectedLetterTile;
    if (!tile) return;
    tile->InputField->focus();  // a key on the screen has just taken it away
    if (!tile->InputField->usable && std::toupper(letter) != tile->CurrentInput()) {
        // Whoever types only what is missing goes on in the next gap.
        const Tile gap = letter && _selectedWordTile ? _selectedWordTile->gapAfter(tile) : Tile();
        if (!gap) {
            tile->refuse();
            return playOnce(findSound("fx/blocked"));
        }
        tile = gap;
    }
    if (letter) AudioSource->play(findSound(std::string("letter/") + letter));
    typedAt = gameTime();
    tile->InputField->set(letter ? std::string{letter} : "");
}

void ConjunctionsGridManager::HandleLetterInput(const Tile& tile) {
    if (!_selectedWordTile) return;
    // An erased letter leads back, but not whoever is still typing or has tapped a cell since.
    if (tile->CurrentInput() || gameTime() > typedAt + typingPause) _selectedWordTile->SelectNextLetter(tile);
    if (_selectedWordTile->IsWordComplete()) AudioSource->play(findSound(_selectedWordTile->WordHint.voice));
    _selectionChangeDetected = true;  // what was wrong is no longer red
    lateFrame();                      // at once: the next letter may come in this very frame
}

void ConjunctionsGridManager::UpdateSelectionLogic() {
    const Ref<Object> focused = selectedControl();
    const Tile tile = focused ? focused->get<ConjunctionsLetterTile>() : Tile();
    if (tile == _selectedLetterTile) return;
    _selectedLetterTile = tile;
    if (!tile) _selectedWordTile = nullptr;
    _selectionChangeDetected = true;
}

void ConjunctionsGridManager::lateFrame() {
    UpdateSelectionLogic();
    if (std::exchange(_selectionChangeDetected, false)) recolour();
}

void ConjunctionsGridManager::recolour() {
    for (const ConjunctionsWordTile& word : _wordTiles) {
        const bool IsSelected = &word == _selectedWordTile;
        word.SetActiveTilesColors(_tileTextColor, _tileColor);
        word.clue->color = IsSelected ? _selectedHintTextColor : _hintTextColor;
        word.clue->get<Image>()->color = IsSelected ? _selectedTileColor : Color::clear;
    }
    if (_selectedWordTile) _selectedWordTile->SetActiveTilesColors(_tileTextColor, _selectedTileColor);
}

// ---- Checking

bool ConjunctionsGridManager::IsCrosswordComplete() const {
    return std::ranges::all_of(_wordTiles, &ConjunctionsWordTile::IsWordComplete);
}

void ConjunctionsGridManager::LockCompleteLetters() {
    for (const auto& word : _wordTiles) word.LockCompletedLetters(_lockedTileTextColor, _lockedTileColor);
}

void ConjunctionsGridManager::ClearErrors() {
    for (const ConjunctionsWordTile& word : _wordTiles)
        for (const Tile& tile : word._letterTiles) tile->ClearInputField(true);
}

void ConjunctionsGridManager::AnimateWord(float animationDuration, int wordNumber, float desiredTileScale) {
    for (const Tile& tile : _wordTiles[wordNumber]._letterTiles)
        scaleTo(tile->object(), desiredTileScale, animationDuration / 2)
            .from(1.0f)
            .ease(Ease::OutCubic)
            .loop(2, true);
}

}  // namespace literacy::crossword

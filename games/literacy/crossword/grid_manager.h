#pragma once
// Builds a level's cells and clues, and follows which cell and which word the child is at.
#include "engine/media/sound.h"
#include "engine/ui/layout.h"
#include "games/literacy/crossword/tiles.h"

namespace literacy::crossword {

class ConjunctionsGridManager : public Component {
public:
    using Tile = Ref<ConjunctionsLetterTile>;

    Ref<Object> _letterTile, _blockedTile, _hintTextBox;  // templates
    Ref<Object> _downHintContent;                         // holds all clues
    Ref<Grid> _gridLayout;
    Ref<Grid> _previewGridLayout;  // the solution, for whoever makes levels; hidden in play
    Vec2 room{0};                  // that the grid may fill
    bool _downInputPriority = false;
    Ref<SoundSource> AudioSource;
    Sound ClickClip;
    Color _tileColor = Color::black, _tileTextColor = Color::hex(0x353A65);
    Color _lockedTileColor = Color::hex(0xD6E5FF),
          _lockedTileTextColor{53 / 255.f, 58 / 255.f, 101 / 255.f, 0.7f};
    Color _selectedTileColor = Color::hex(0x84F2C5);
    Color _hintTextColor = Color::black, _selectedHintTextColor = Color::hex(0x84F2C5);

    std::vector<ConjunctionsWordTile> _wordTiles;
    Tile _selectedLetterTile;
    const ConjunctionsWordTile* _selectedWordTile = nullptr;

    void BuildActiveLayouts(const ConjunctionsConfigurationData& level);
    int WordCount() const { return int(_wordTiles.size()); }
    bool IsCrosswordComplete() const;

    void type(char letter);  // into the selected cell; '\0' erases
    void LockCompleteLetters();
    void ClearErrors();
    void AnimateWord(float animationDuration, int wordNumber, float desiredTileScale);

    void lateFrame() override;
    FIELDS(_letterTile, _blockedTile, _hintTextBox, _downHintContent, _gridLayout, _previewGridLayout, room,
           _downInputPriority, AudioSource, ClickClip, _tileColor, _tileTextColor, _lockedTileColor,
           _lockedTileTextColor, _selectedTileColor, _hintTextColor, _selectedHintTextColor)

private:
    void SetupLayoutSettings(Grid& grid) const;
    void BuildLayout();
    void BuildLayoutPreview();
    void giveLetters();
    void UpdateHintUI();
    void HandleClickInput(const Tile& tile);
    void HandleLetterInput(const Tile& tile);
    void UpdateSelectionLogic();
    void recolour();

    ConjunctionsLayout _crosswordLayout;
    CellBoard<Tile> crosswordTiles;
    bool _selectionChangeDetected = false;
    double typedAt = 0;  // never, once a cell was tapped
};

}  // namespace literacy::crossword

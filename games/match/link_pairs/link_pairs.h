#pragma once
// Link pairs: two equal tiles vanish when a path with at most two turns joins them. This is what its two
// games share: tiles, choosing, the marker and the countdown. Points and ends are theirs.
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "games/kit/kit_game.h"
#include "games/match/link_pairs/link_board.h"

namespace match::link_pairs {

class LinkGame;

class LainLianKan_Tile : public Component {
public:
    Ref<Image> ImageTile;
    Ref<Object> mask;  // the frame of a chosen one

    Cell Pos;
    Ref<LinkGame> GameManager;

    void SetTile();  // a tap
    void SetTileTexture(bool chosen) { mask->setOn(chosen); }
    void vanish();
    FIELDS(ImageTile, mask, SetTile)
};

// Runs once along the path of a pair and leaves a line behind.
class LainLianKan_DrawLine : public Component {
public:
    Ref<Image> marker;
    Ref<Image> leg;       // template of the line's pieces
    float _rate = 0.15f;  // seconds for each waypoint

    Routine Move(std::vector<Vec2> waypoints, float size, std::function<void()> arrived);
    FIELDS(marker, leg, _rate)
};

class LinkGame : public KitGame {
public:
    Ref<Dropdown> DropdownLevel;
    Ref<Object> GridGroup;
    Ref<LainLianKan_Tile> tile;          // template
    Ref<LainLianKan_DrawLine> DrawLine;  // template: several may be on their way
    bool selectsInSettings = false;

    void SelectTile(LainLianKan_Tile& cell);
    const LinkBoard& board() const { return rules; }
    Ref<LainLianKan_Tile> tileAt(Cell cell) const { return tilesB[cell]; }

    void frame() override;
    FIELDS_OF(KitGame, DropdownLevel, GridGroup, tile, DrawLine, selectsInSettings)

protected:
    void Spawn(int columns, int rows, float size, const std::vector<Picture>& pictures, int seconds);
    void GameOver(bool IsWin);

    virtual void pairRemoved() = 0;
    virtual void pairFailed() = 0;
    virtual void noPairLeft() = 0;
    virtual void colorMarker(LainLianKan_DrawLine&) {}

    int score = 0;

private:
    void removePair(const LinkBoard::Path& path);
    void CheckMap();
    bool cleared() const { return trueCount == GenerateCount; }

    LinkBoard rules;
    CellLayout layout;
    CellBoard<Ref<LainLianKan_Tile>> tilesB;
    Ref<LainLianKan_Tile> tileA;           // the first of a pair
    int GenerateCount = 0, trueCount = 0;  // pairs dealt and removed
    bool isStartGame = false;
    int Timer = 0;  // seconds left
    float _timer = 0, _calTime = 0;
};

}  // namespace match::link_pairs

#pragma once
// A jigsaw in the world, around the origin: it cuts its picture, scatters the pieces and lets one finger drag
// them. It is built anew whenever its picture or size changes. A game derives from it to hear of each step.
#include "engine/draw/sprite.h"
#include "games/theme/jigsaw/base/jigsaw_main.h"

namespace theme::jigsaw {

// What is seen of a piece. Its object stands in the middle of the piece's cell.
class JigsawPiece : public Component {
public:
    Ref<Sprite> face, side;
    bool hasSide = true;

    void show(const JigsawMain::CutPiece& cut, Vec2 picturePixels, Vec2 board);
    void setLevel(int level);  // in the heap; 0 lies flat in the board
    int level() const { return height; }
    bool isAround(Vec2 point) const;  // its box, with the tabs
    bool covers(Vec2 point) const;
    FIELDS(face, side)

private:
    Vec2 partAt(Vec2 point) const;
    int height = 0;
};

class JigsawPuzzle : public Component {
public:
    enum class Mode { setUp, playing, solved };

    Picture image;  // nothing is built without one
    Vec2 boardSize{8, 5};
    Grid size{5, 5};
    std::string topLeftPiece = "11";
    bool outsideSnapping = true;  // neighbours hold together away from the board too
    bool showImage = true, showLines = true;
    int placePrecision = 12;  // percent of a cell's diagonal
    bool scatterPieces = true, rotatePieces = false;
    float spacing = 0.01f;
    Ref<JigsawMain> main;
    Ref<Sprite> sampleImage, lines;
    Ref<Object> piecesContainer, puzzleContainer, pieceCache;  // loose, placed and unused pieces

    Mode puzzleMode = Mode::setUp;
    PieceTable table;
    std::vector<Ref<JigsawPiece>> pieces;  // by their numbers on the table

    void Restart() { restarting = true; }
    Vec2 middleOf(Vec2 place) const { return place + table.cell() * Vec2(0.5f, -0.5f); }

    void frame() override;
    FIELDS(image, boardSize, topLeftPiece, outsideSnapping, showImage, showLines, placePrecision,
           scatterPieces, rotatePieces, spacing, main, sampleImage, lines, piecesContainer, puzzleContainer,
           pieceCache, Restart)

protected:
    virtual void PuzzleStart() {}
    virtual void ActivatePiece(JigsawPiece& piece) {}
    virtual void DeactivatePiece(JigsawPiece& piece) {}
    virtual void PiecePlaced(JigsawPiece& piece) {}
    virtual void PuzzleSolved(int moves, float seconds) {}
    virtual void SnappedOutside(JigsawPiece& piece, const std::vector<Ref<JigsawPiece>>& linked) {}
    virtual std::optional<Vec2> ScatterPiece(JigsawPiece& piece) {
        return {};
    }  // a place of the game's choice

private:
    void rebuild();
    void SetPieces(const std::vector<JigsawMain::CutPiece>& cut);
    void ScatterPieces();
    void RotatePieces();
    void play();
    int pieceAt(Vec2 point) const;
    void pickUp(int piece);
    void putBack();  // its finger was taken away
    void letGo();
    void raise(int piece);  // with its group, above all others
    void follow(int piece);

    std::map<std::string, Ref<JigsawPiece>> piecesLookup;  // every piece ever made
    Picture checkImage;                                    // these three as at the last build
    Grid checkSize;
    std::string checkTopLeftPiece;
    bool restarting = false;

    int activePiece = -1;
    Vec2 activePoint{0}, takenFrom{0};
    int topLevel = 0, puzzleMoves = 0;
    double puzzleTicks = 0;
};

}  // namespace theme::jigsaw

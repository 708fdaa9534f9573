#pragma once
#include "engine/draw/drawn.h"
#include "engine/media/sound.h"
#include "games/physics_drawing/pixel_art/board_camera.h"
#include "games/physics_drawing/pixel_art/palette.h"

namespace physics_drawing::pixel_art {

class P_A_GameController;

// The picture that is being painted. A tap paints a tile; a finger that rests on one and then moves paints
// all that it passes.
class P_A_Board : public Drawn {
public:
    static constexpr float tileSize = 0.1f;

    Ref<P_A_GameController> game;
    Ref<P_A_MainCamera> mainCam;
    Ref<P_A_BottomButtons> bottomButtons;
    Ref<Object> eventHandler, mainCanvasTr;
    Picture edge, stone, disc, cross;  // around it, a painted tile, a chosen one, a wrong one
    Color backColor, gray, highlight1 = Color::white, highlight2;
    Sound rightSound, wrongSound, doneSound;  // for a tile, and for the last one of a colour

    Motif motif;  // set before it is shown
    Tiling tiling;
    bool isGameComplete = false;
    float painted = 0;  // how busy the child is: each tile adds to it, and time takes away

    void LoadUncompleteGame();
    void LoadCompleteGame();
    void Highlight(int number);
    void ResetVariables();

    float boardSize() const { return tileSize * float(tiling.size); }
    float zoom() const;             // 0: as a whole, 1: as near as can be
    Vec2 placeOf(int index) const;  // in the world
    int selectedNumber() const { return bottomButtons->selectedNumber; }

    void enabled() override;
    void disabled() override;
    void frame() override;
    void paint(Painter& painter) override;
    Bounds localBounds() const override;
    FIELDS_OF(Drawn, game, mainCam, bottomButtons, eventHandler, mainCanvasTr, edge, stone, disc, cross,
              backColor, gray, highlight1, highlight2, rightSound, wrongSound, doneSound)

private:
    void load(float freeAbove);
    void touch();
    void sweep();
    void Paint(int index);
    void PaintTile(int index);
    void CompletePainting(int number);
    void store();
    int tileUnder(Vec2 place) const;
    float hop(const P_A_Tile& tile) const;
    bool isSeen(Vec2 middle) const;
    void paintNumbers(Painter& painter);

    int pressed = -1;  // the tile that the finger came down on
    double mouseDownTime = 0;
    bool continuousPaint = false, changed = false;
    Vec2 sweptFrom{0};
    double lastWrong = 0, chosenAt = 0;

    struct Fresh {
        int index;
        double since;
    };
    std::vector<Fresh> fresh;  // painted a moment ago
    int doneNumber = 0;        // its tiles hop; all of them when the picture is done
    double doneAt = 0;
    std::vector<TextLayout> labels;
};

}  // namespace physics_drawing::pixel_art

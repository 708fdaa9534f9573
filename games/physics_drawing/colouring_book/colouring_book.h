#pragma once
// Colouring book: the child fills, draws and stamps on its pages, for as long as it likes.
#include "engine/ui/parts/page.h"
#include "engine/ui/text.h"
#include "games/kit/camera_hand.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/colouring_book/contents.h"
#include "games/physics_drawing/colouring_book/tools.h"

namespace physics_drawing::colouring_book {

class DrawingAndColoring_GameManager : public KitGame {
public:
    static constexpr int startOrder = -1;  // where the finger is counts for pen and camera in the same frame

    Data<std::vector<Sketch>> shapes;
    int lastSelectedShape = 0;  // the page that is open
    Ref<Object> shapeTemplate, partTemplate, stampTemplate, splash;
    Ref<Object> shapesContainer, drawingArea;
    Ref<Paper> paper;
    Ref<CameraHand> cameraHand;
    Ref<Object> window;  // through which the page is seen
    Ref<ToolBar> tools;
    Ref<Text> TextGameShape;
    Ref<Image> cursor, chameleon;
    Ref<Object> album;
    Ref<Page> dialog;  // asks before a page is wiped
    Sound fillSound, stampSound, pageSound, cleanSound;

    void NextShape() { show(lastSelectedShape + 1); }
    void PreviousShape() { show(lastSelectedShape - 1); }
    void show(int page);  // they go round
    void UndoClickEvent() { contents()->UnDo(); }
    void RedoClickEvent() { contents()->Redo(); }
    void CleanCurrentShapeScreen();
    void toolChanged();

    Ref<DrawingAndColoring_DrawingContents> contents() const {
        return sheets.at(size_t(lastSelectedShape)).contents;
    }
    bool mayPaint() const;  // a single finger has just come down on the page
    void painted();         // something that stays

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, shapes, shapeTemplate, partTemplate, stampTemplate, splash, shapesContainer,
              drawingArea, paper, cameraHand, window, tools, TextGameShape, cursor, chameleon, album, dialog,
              fillSound, stampSound, pageSound, cleanSound, NextShape, PreviousShape, UndoClickEvent,
              RedoClickEvent, CleanCurrentShapeScreen, toolChanged)

private:
    struct Sheet {
        Ref<Object> page;
        Ref<DrawingAndColoring_DrawingContents> contents;
    };
    Sheet newSheet(const Sketch& sketch) const;
    void LoadCurrentShape();
    void fill();
    void stamp();
    void showCursor();

    std::vector<Sheet> sheets;  // empty until they are opened
    bool pointerInDrawArea = false;
};

}  // namespace physics_drawing::colouring_book

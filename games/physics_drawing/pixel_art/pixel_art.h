#pragma once
// Pixel art: the child paints the tiles of a picture in the colours of their numbers.
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/pixel_art/board.h"
#include "games/physics_drawing/pixel_art/tile_picture.h"

namespace physics_drawing::pixel_art {

std::string statusKey(const std::string& name);    // "complete" once it was done
std::string progressKey(const std::string& name);  // see Tiling

class P_A_LibraryItem : public Component {
public:
    Ref<TilePicture> image;
    Ref<Object> dui;  // the mark of a finished one
    Ref<P_A_GameController> game;
    const Motif* colorImage = nullptr;

    void show(const Motif& motif);
    bool isDone() const;
    bool isBegun() const;
    void OnClick();

    void enabled() override;
    FIELDS(image, dui, game, OnClick)
};

// A wall of pictures to choose from; the chosen one is painted, and the next one waits.
class P_A_GameController : public KitGame {
public:
    Data<std::vector<Motif>> colorImages;  // the easy ones first
    Ref<Object> gridLayout, groupTemplate, itemTemplate;
    Ref<PagedSlider> slider;
    int itemsPerGroup = 8;
    Ref<P_A_Board> board;
    Ref<Object> canvasHome, canvasMain, mainScreenObjects, mainButtons;
    Ref<Object> completeDialog, dialogOverlay;
    Sound completeSound;

    std::vector<Ref<P_A_LibraryItem>> items;

    void OnLibraryItemClicked(const P_A_LibraryItem& item);
    void GotoMainScreen();
    void OnMainBackClick();
    void OnComplete(float delay);
    Ref<P_A_LibraryItem> next() const;  // where the child goes on

    void begin(int level) override;
    FIELDS_OF(KitGame, colorImages, gridLayout, groupTemplate, itemTemplate, slider, itemsPerGroup, board,
              canvasHome, canvasMain, mainScreenObjects, mainButtons, completeDialog, dialogOverlay,
              completeSound, OnMainBackClick)

private:
    void showMain(bool on);
    void openLibrary();

    int last = -1;  // the picture that was painted last
};

}  // namespace physics_drawing::pixel_art

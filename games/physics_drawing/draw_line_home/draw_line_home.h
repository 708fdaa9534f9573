#pragma once
// Draw a line home: a finger leads each animal along its road to its home.
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/parts/picture_row.h"
#include "engine/world/content.h"
#include "games/kit/drawn_stroke.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/draw_line_home/level.h"
#include "games/physics_drawing/draw_line_home/map.h"
#include "games/physics_drawing/draw_line_home/rating.h"
#include "games/physics_drawing/draw_line_home/road.h"

namespace physics_drawing::draw_line_home {

class DLGHPencil;
class DLGHCursor;

class DLGHGameManager : public KitGame {
public:
    Data<std::vector<Level>> levels;
    std::string prefix = "DrawLineGoHome";  // of what is stored
    std::vector<Picture> animals;
    std::vector<Color> colors;  // of each animal and its home
    Ref<Countryside> countryside;
    Ref<Object> LevelParent, road, timeBooster, timeBoosterArea;  // templates, and where their copies go
    std::vector<Ref<DLGHPencil>> pencils;
    Ref<DLGHCursor> cursor;
    Ref<DrawnStroke> matchingLine;
    std::vector<Ref<Object>> zoomArea;  // the magnifier and its camera
    Ref<DLGHTimer> timer;
    Ref<DLGHProgress> progress;
    Ref<LevelGrid> grid;
    Ref<Object> nextButton, replayButton, againButton;  // on the end page
    Ref<PictureRow> atHome;                             // there, too
    Sound buttonClickSFX, fingerTapSFX, sourceClickedSFX, increaseSFX, wrongSFX, connectedSFX;

    std::vector<Ref<DLGHCurve>> allLevelCurves;
    std::vector<Ref<DLGHCurve>> selectedCurves;          // under the finger
    std::vector<Ref<DLGHCurve>> previousSelectedCurves;  // of a line that waits to be taken up again

    void StartGame();              // where the child goes on
    void SelectLevel(int number);  // from 1
    void NextLevel();
    void RestartLevel();
    void GameOver();  // the time is up
    void take(Ref<DLGHPencil> pencil, bool heard);

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, levels, prefix, animals, colors, countryside, LevelParent, road, timeBooster,
              timeBoosterArea, pencils, cursor, matchingLine, zoomArea, timer, progress, grid, nextButton,
              replayButton, againButton, atHome, buttonClickSFX, fingerTapSFX, sourceClickedSFX, increaseSFX,
              wrongSFX, connectedSFX, StartGame, SelectLevel, NextLevel, RestartLevel, GameOver)

private:
    using Curves = std::vector<Ref<DLGHCurve>>;

    void build(const Level& level);

    void press();
    void release();
    void putDown();
    void draw();
    bool staysOnRoad();
    void startStroke(const Curves& curves);
    void ResetLine();
    void clearLine();
    void setOthers(bool touchable);
    void CheckHitTimeBooster();
    void OnCurveComplete(DLGHCurve& curve);
    void goHome(DLGHCurve& curve);

    Curves hitted(std::string_view name) const;
    void RandomHint();
    void StopRandomHint();

    int levelID = 1;
    HeldFinger finger;
    bool pressed = false;
    std::vector<Ref<Collider>> hits;  // under the finger
    Ref<DLGHPencil> currentPencil;
    Ref<DLGHTransformScale> currentHint;
    Timer hintDelay;
};

}  // namespace physics_drawing::draw_line_home

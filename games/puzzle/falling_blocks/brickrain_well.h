#pragma once
// The well in play: its pieces appear, fall and land, and full rows flash and go. A cell is one unit.
#include "core/state/singletons.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/content.h"
#include "games/puzzle/falling_blocks/brickrain_model.h"

namespace puzzle::falling_blocks {

class BrickrainUICanvas;

// Three sources, so that a step down never cuts a move or a cleared row short.
class BrickrainAudioManager : public ComponentSingleton<BrickrainAudioManager> {
public:
    Sound cursor, drop, control, lineClear, landing;

    void PlayDrop() { PlayAudio(drop, 0); }
    void playLanding() { PlayAudio(landing, 0); }
    void PlayControl() { PlayAudio(control, 1); }
    void PlayCursor() { PlayAudio(cursor, 1); }
    void PlayLineClear() { PlayAudio(lineClear, 2); }
    FIELDS(cursor, drop, control, lineClear, landing)

private:
    void PlayAudio(const Sound& clip, int index) { object().getAll<SoundSource>().at(index)->play(clip); }
};

// A piece: first waiting beside the well, then falling in it.
class BrickrainShape : public Component {
public:
    Ref<Sprite> cellTemplate;
    float normalStepTime = 1;  // seconds for a row

    void Init(Piece shape, Color color, float initSpeed);
    void enter(Cell spawnPoint);
    const Piece& piece() const { return shape; }

    void StepLeft() { tryPlace(shape.moved({-1, 0})); }
    void StepRight() { tryPlace(shape.moved({1, 0})); }
    void RotateShape() { tryPlace(shape.turnedClockwise()); }
    void SpeedUp() { mIsSpeedUp = true; }
    void Rocket() { mIsRocket = true; }
    void Upgrade();

    bool advance(float seconds);  // false: it has landed
    void InputControl();
    FIELDS(cellTemplate)

private:
    bool Fall(int step);
    void tryPlace(const Piece& wanted);
    void show(const Piece& next);

    Piece shape;
    float mTimer = 0;
    bool mIsSpeedUp = false, mIsRocket = false, mHasRocket = false;
};

class BrickrainGameManager : public ComponentSingleton<BrickrainGameManager> {
public:
    Data<std::vector<PieceDrawing>> shapes;
    Ref<BrickrainShape> shapeTemplate;
    Ref<Sprite> cellTemplate, highlightTemplate;
    Ref<Object> blockContainer;  // at the origin
    Ref<Object> NextPos;         // the middle of the waiting piece
    Ref<BrickrainUICanvas> UICanvas;
    int maxSpeedLevel = 5;

    BrickrainModel model;
    Ref<BrickrainShape> currentShape, nextShape;

    void RestartGame();
    void StartGame() { mIsPause = false; }
    void PauseGame() { mIsPause = true; }
    void showMap();

    void created() override;
    void frame() override;
    FIELDS(shapes, shapeTemplate, cellTemplate, highlightTemplate, blockContainer, NextPos, UICanvas,
           maxSpeedLevel)

private:
    Ref<BrickrainShape> makeShape();
    void SpawnShape();
    void ShapeFallDown();
    void UpgradeLevel();
    Routine flashAndClear(std::vector<int> rows);

    CellBoard<Ref<Sprite>> landed;
    std::vector<Ref<Sprite>> mMapMask;  // a highlight for each row
    bool mIsPause = true;
    int mCurrentLevel = 0;
};

}  // namespace puzzle::falling_blocks

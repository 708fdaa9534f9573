/*
 * Runs the well frame by frame: a piece is spawned, advanced by time and steered, until it can
 * fall no further and its cells pass to the model. The model decides what fits and which rows are
 * full, while this code keeps the sprites in step with it. Full rows flash in a routine that
 * pauses the frame loop and clears them at its end. Score, shake and game over leave as events.
 */
#include "games/puzzle/falling_blocks/brickrain_well.h"

#include "core/tools/input_tool.h"
#include "games/puzzle/falling_blocks/falling_blocks.h"

namespace puzzle::falling_blocks {
namespace {
constexpr Cell spawnPoint{4, BrickrainModel::kNormalRows};  // the two rows above the well are always free
constexpr float kMultiple = 20;                             // so many times as fast after "down"
constexpr int rocketRows = 5;                               // in each frame
constexpr float levelSpeedUp = 1.5f;
constexpr float flashSeconds = 0.2f;
constexpr int flashes = 4;
constexpr float flashLight = 0.5f;  // of the blocks' own colour, which is for one eye; more would flicker

const BrickrainModel& well() { return BrickrainGameManager::Instance->model; }
BrickrainAudioManager& audio() { return *BrickrainAudioManager::Instance; }
void fire(BrickrainUIEvent event) { BrickrainEventManager::Instance->Fire(event); }
Vec3 placeOf(Cell cell) { return Vec3(cell.x, cell.y, 0); }
}  // namespace

// ---- The piece

void BrickrainShape::Init(Piece first, Color color, float initSpeed) {
    normalStepTime = initSpeed;
    // One child sprite for each cell. show() pairs child i with cell i, so the shape's object may
    // have no other children, and moves and turns must keep the number of cells.
    for (size_t i = 0; i < first.cells.size(); i++) copy(cellTemplate, Ref<Object>(object()))->color = color;
    show(first);
}

void BrickrainShape::enter(Cell point) {
    // SpawnShape() moved this object aside while the piece was waiting. Back at zero, the
    // children's places are board cells again.
    object().setLocalPosition(Vec3(0));
    // Puts the pivot's column on the spawn column: a pivot at (1, 0) shifts the piece by (3, 20).
    // A pivot at x = 1.5 is cut to 1 and ends up at 4.5.
    show(shape.moved(point - Cell{int(shape.mPivot.x), 0}));
}

void BrickrainShape::Upgrade() { normalStepTime /= levelSpeedUp; }

bool BrickrainShape::advance(float seconds) {
    mTimer += seconds;
    if (mIsRocket) {
        // The flag lets the shake go out once, though this branch runs in each frame of the
        // plunge.
        if (!std::exchange(mHasRocket, true)) fire(BrickrainUIEvent::CAMERA_SHAKE);
        return Fall(rocketRows);
    }
    // After "down", a step of 1 second becomes 0.05.
    if (mTimer <= (mIsSpeedUp ? normalStepTime / kMultiple : normalStepTime)) return true;
    mTimer = 0;
    return Fall(1);
}

void BrickrainShape::InputControl() {
    if (InputTool::LeftArrowDown()) StepLeft();
    if (InputTool::RightArrowDown()) StepRight();
    if (InputTool::UpArrowDown()) RotateShape();
    if (InputTool::DownArrowDown()) SpeedUp();
}

bool BrickrainShape::Fall(int step) {
    const int rows = well().longestDrop(shape, step);
    // The piece lands on the step after the one that set it down, so there is still one step time
    // to slide or turn it.
    if (rows == 0) return false;
    show(shape.moved({0, -rows}));
    audio().PlayDrop();
    return true;
}

void BrickrainShape::tryPlace(const Piece& wanted) {
    // A move or turn that does not fit is dropped whole, without a sound and without trying a
    // place nearby.
    if (!well().IsShapePositionValid(wanted)) return;
    show(wanted);
    audio().PlayControl();
}

void BrickrainShape::show(const Piece& next) {
    shape = next;
    for (int i = 0; i < object().childCount(); i++)
        object().child(i).setLocalPosition(placeOf(shape.cells[i]));
}

// ---- The well

void BrickrainGameManager::created() {
    ComponentSingleton::created();
    model.LoadData();
    landed = {model.mMap.columns, model.mMap.rows};
    for (int row = 0; row < landed.rows; row++) {
        // One for each of the 22 rows, also those above the well, because flashAndClear() looks
        // them up by row number. With ten columns the middle is x = 4.5.
        mMapMask.push_back(copy(highlightTemplate, blockContainer));
        mMapMask.back()->object().setLocalPosition({(landed.columns - 1) / 2.0f, row, 0});
    }
}

void BrickrainGameManager::RestartGame() {
    model.RefreshGame();
    mCurrentLevel = 0;
    // Both references are emptied, so the next frame() makes two new pieces with the speed that is
    // set by then.
    for (auto& shape : {std::exchange(currentShape, {}), std::exchange(nextShape, {})})
        if (shape) destroy(Ref<Object>(shape->object()));
    showMap();
    fire(BrickrainUIEvent::REFRESH_SCORE);
}

void BrickrainGameManager::frame() {
    if (mIsPause || !UICanvas->running()) return;
    if (!currentShape) SpawnShape();
    else if (currentShape->advance(frameTime())) currentShape->InputControl();
    else ShapeFallDown();
}

Ref<BrickrainShape> BrickrainGameManager::makeShape() {
    Ref<BrickrainShape> shape = copy(shapeTemplate, blockContainer);
    shape->Init(Piece::from(pick(*shapes)), UICanvas->ColorB, UICanvas->CurrentSpeed);
    return shape;
}

void BrickrainGameManager::SpawnShape() {
    // Only the first spawn after a restart finds no waiting piece and makes both.
    currentShape = nextShape ? nextShape : makeShape();
    currentShape->enter(spawnPoint);
    nextShape = makeShape();
    Object& waiting = nextShape->object();
    waiting.move(deep(flat(NextPos->position() - boundsOf(waiting).center())));
}

void BrickrainGameManager::ShapeFallDown() {
    const BrickrainModel::Landing landing = model.PlaceShape(currentShape->piece());
    destroy(Ref<Object>(std::exchange(currentShape, {})->object()));
    // After PlaceShape(), so that the still blocks replace the destroyed piece in the same frame.
    showMap();
    audio().playLanding();
    if (!landing.fullRows.empty()) flashAndClear(landing.fullRows);
    if (landing.levelRose) UpgradeLevel();
    fire(BrickrainUIEvent::REFRESH_SCORE);

    // Rows that this piece fills come too late to save the game.
    if (!model.IsGameOver()) return;
    model.SaveData();
    fire(BrickrainUIEvent::GAME_OVER);
}

// Only the waiting piece gets faster: a short thrill, and the pieces after it are as slow as before.
void BrickrainGameManager::UpgradeLevel() {
    // Counts the rises since the restart. With a limit of 5, the sixth one changes no speed.
    if (++mCurrentLevel > maxSpeedLevel) return;
    nextShape->Upgrade();
    logInfo("升级");
}

// Takes the rows by value, because the caller's landing is gone before the routine ends.
Routine BrickrainGameManager::flashAndClear(std::vector<int> rows) {
    PauseGame();
    audio().PlayLineClear();
    Tween flash;
    for (int row : rows) {
        Sprite& mask = *mMapMask[row];
        mask.color = UICanvas->ColorB.withAlpha(0);
        flash = change(mask, mask.color.a, flashLight, flashSeconds).loop(flashes);
    }
    // This is the last row's tween. All run equally long, so it stands for the others; the list
    // must not be empty.
    co_await flash;
    for (int row : rows) {
        // Ended first, so that no tween writes the alpha again after it is set to 0.
        endTweens(*mMapMask[row]);
        mMapMask[row]->color.a = 0;
    }
    model.clearRows(rows);
    showMap();
    // After a game over this lifts the pause too, but frame() also asks running(), so no new piece
    // appears.
    StartGame();
}

void BrickrainGameManager::showMap() {
    for (Cell cell : landed.cells()) {
        Ref<Sprite>& block = landed[cell];
        // A block is made when its cell is first taken. Later it is only switched on and off, also
        // across restarts.
        if (!block && model.mMap[cell]) {
            block = copy(cellTemplate, blockContainer);
            block->object().setLocalPosition(placeOf(cell));
            block->color = UICanvas->ColorB;
        }
        if (block) block->object().setOn(model.mMap[cell]);
    }
}

}  // namespace puzzle::falling_blocks

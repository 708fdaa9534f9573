#pragma once
// Hex arrows: the child taps tiles, which slide along their arrows, until all have left the board.
// Here is the flow of a level: loading, taps, moves, win and loss. Every other level is a fresh load of the
// scene.
#include "games/tile_templates/hex_arrows/level_representation.h"
#include "games/tile_templates/tile_kit/power_ups.h"

namespace tile_templates::hex_arrows {

class StrongestLevelController : public Component {
public:
    static inline int CurrentLevelIndex = 0;

    StrongestTilesVisualsData visualsData;

    StrongestLevelRepresentation LevelRepresentation;
    StrongestChainManager chains;
    int MovesCount = 0;
    bool IsLevelLoaded = false;
    Signal<int> MovesCountChanged;
    Signal<> LevelLoaded;

    void LoadLevel(const StrongestLevelData& levelData);
    void UnloadLevel();

    void OnObjectClicked(Cell position);
    void ConsumeMove();
    bool IsAnyTileMoving() const;
    void CheckCompleteStatus();
    void checkWhenAllRest();

    void OnTileDestructed(Tile& tile);  // it is out of the game, but still to be seen
    void blastAround(Cell middle);

    static int LevelId();  // the last one that is open
    static void OnGameCompleted();

    FIELDS(visualsData)
};

class StrongestRaycastController : public Component {
public:
    Signal<> OnObjectTouched;

    void Enable() { isActive = true; }
    void Disable() { isActive = false; }
    void frame() override;
    FIELDS()

private:
    bool isActive = false;
};

class StrongestGameController : public Component {
public:
    static inline Ref<StrongestGameController> Instance;

    Data<StrongestLevelDatabase> LevelDatabase;

    Ref<StrongestLevelController> levelController;
    Ref<StrongestRaycastController> raycastController;
    Ref<PUController> puController;
    bool isGameActivated = false, isGameFinished = false;

    void created() override { Instance = this; }
    void Init();
    void ActivateGame();
    void GameComplete();
    void GameOver();
    bool LoadGame();  // not during the rest break

    FIELDS(LevelDatabase, ActivateGame)

private:
    bool finish();  // false when it is over already
};

inline StrongestGameController& game() { return *StrongestGameController::Instance; }
inline StrongestLevelController& level() { return *game().levelController; }
inline StrongestLevelRepresentation& board() { return level().LevelRepresentation; }

// On the main camera: keeps the whole level in view.
class StrongestCameraController : public Component {
public:
    Vec3 offset{0, 18, -11.2f};
    float defaultXOffset = 1, defaultYOffset = 2;
    Ref<Object> scenery;  // made for a view that is one unit high; it grows with the view

    void Reposition(Vec3 targetPosition, Vec3 levelSize);
    void lateFrame() override;
    FIELDS(offset, defaultXOffset, defaultYOffset, scenery)

private:
    Vec3 target{0}, size{0};
    float fittedAspect = 0;
};

}  // namespace tile_templates::hex_arrows

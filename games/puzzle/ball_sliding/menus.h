#pragma once
// The way through the game's four scenes: mode, pack, level, play.
#include "engine/ui/parts/level_grid.h"
#include "games/puzzle/ball_sliding/progress.h"

namespace puzzle::ball_sliding {

// In each scene, for its buttons. What was chosen lasts from one to the next.
class BS_GameManager : public Component {
public:
    static inline Mode levelMode = STANDART_MODE;
    static inline int currentPack = 1, currentLevel = 1;
    static inline std::string LevelName;  // of the template to play

    void LoadStandartModePacks() { loadPacks(STANDART_MODE); }
    void LoadRotationModePacks() { loadPacks(ROTATION_MODE); }
    void LoadPack(int pack);
    void LoadLevel(int level);
    void PlayNextLevel();
    void RestartLevel() { loadScene("BallSlidingLoadLevel"); }
    void LoadSelectLevelScene() { loadScene("BallSlidingSelectLevel"); }
    void LoadSelectLevelPackScene() { loadScene("BallSlidingSelectPack"); }
    void LoadHomeScene() { loadScene("BallSlidingHome"); }

    void started() override { hintStock(); }  // the first start fills it
    FIELDS(LoadStandartModePacks, LoadRotationModePacks, LoadLevel, PlayNextLevel, RestartLevel,
           LoadSelectLevelScene, LoadSelectLevelPackScene, LoadHomeScene)

private:
    void loadPacks(const Mode& mode);
};

class BS_SelectLevelPack : public Component {
public:
    Ref<Object> buttons, pattern;
    std::vector<Picture> pictures;  // one for each pack

    void started() override { FillGrid(); }
    FIELDS(buttons, pattern, pictures)

private:
    void FillGrid();
};

class BS_SelectLevel : public Component {
public:
    Ref<LevelGrid> grid;

    void started() override { FillGrid(); }
    FIELDS(grid)

private:
    void FillGrid();
};

}  // namespace puzzle::ball_sliding

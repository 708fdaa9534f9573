#pragma once
// Save my pet: the child draws one line that keeps bees off the pups.
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/falling_line.h"
#include "games/physics_drawing/save_my_pet/stage.h"

namespace physics_drawing::save_my_pet {

constexpr const char* currentLevelKey = "SMPCurrentLevel";  // from 0
constexpr const char* unlockLevelKey = "SMPUnlockLevel";    // the highest open one

// The child draws a line that keeps bees off the pups. It begins with the first release, and is won when the
// clock has run down.
class SMPGameController : public KitGame {
public:
    enum class STATE { DRAWING, PLAYING, FINISH, GAMEOVER };
    static inline Ref<SMPGameController> instance;

    Data<std::vector<Level>> levelConfig;
    Ref<Stage> stage;
    Ref<DrawingManager> drawingManager;
    Ref<Text> clockText;
    std::vector<Ref<Text>> levelText;
    Ref<Object> complete, fail;       // shown for a moment at the end
    std::vector<Ref<Image>> friends;  // on the end page
    Picture happy, worried;
    Ref<Object> nextBtn, replayBtn, againBtn;
    Sound winAudio, failAudio;

    int levelIndex = 0;  // in the list
    STATE currentState = STATE::DRAWING;
    float timer = 0;

    const std::vector<Ref<SMPDogController>>& dogList() const { return stage->dogList; }
    bool hivesOpen() const { return currentState == STATE::PLAYING || currentState == STATE::FINISH; }
    void GameOver();
    void Replay();
    void NextLevel();

    void created() override;
    void begin(int) override;
    void frame() override;
    FIELDS_OF(KitGame, levelConfig, stage, drawingManager, clockText, levelText, complete, fail, friends,
              happy, worried, nextBtn, replayBtn, againBtn, winAudio, failAudio, Replay, NextLevel)

private:
    void startPlay();
    void finish(bool won);
    const Level& level() const { return (*levelConfig)[levelIndex]; }

    int levelPlace = 0;  // counted on after the last level, when they come again
};

}  // namespace physics_drawing::save_my_pet

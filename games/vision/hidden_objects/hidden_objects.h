#pragma once
// A few things of one kind lie among many others. The child finds them, and each round is denser than the
// last.
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/vision/hidden_objects/hidden_thing.h"

namespace vision::hidden_objects {

// The grid of the other things, from the lower left corner of the area.
std::vector<Vec2> decoyPlaces(Vec2 area, float gap);

class HOGGameController : public KitGame {
public:
    std::vector<Ref<HOGHiddenObject>> objectList;          // a template for each kind
    Ref<Object> edgeTop, edgeBottom, edgeLeft, edgeRight;  // a round's things hang below edgeTop
    Ref<Image> Image_Icon;
    Ref<Text> Text_Coount, Text_Tip;
    Ref<Text> lossSign;  // where a tap has missed
    Ref<Particles> sparkle;

    Range hiddenObjectsRange{1, 3};
    float objectGap = 1, gapChange = 0.05f, gapMinimum = 0.2f;  // step of the grid, and scale of the things
    float timeLeft = 30, timeChange = 5, timeLoss = 1, hintTime = 5, nextRoundDelay = 4;
    Range objectFallSpeedX{-2, 2}, objectFallSpeedY{3, 6}, objectRotateSpeed{-5, 5};

    std::vector<std::string> victoryMessage;
    std::vector<Sound> victoryMessageClip, loseMessageClip;
    Sound audioFind, audioError, audioTimeup, audioHint;

    int hiddenObjectIndex = 0, numberOfHiddenObjects = 1, foundObjects = 0;
    bool isPaused = true;

    bool searching() const { return running() && !isPaused; }
    void found(Vec3 place);
    void LoseError(Vec2 screenPoint);

    // For controls of the scene.
    void StartGame(int index);
    void PauseTimer() { isPaused = true; }
    void StartTimer() { isPaused = false; }
    void ToggleOptions() { isPaused = !isPaused; }
    void ChangeTimer(float changeValue);
    void Error();

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, objectList, edgeTop, edgeBottom, edgeLeft, edgeRight, Image_Icon, Text_Coount,
              Text_Tip, lossSign, sparkle, hiddenObjectsRange, objectGap, gapChange, gapMinimum, timeLeft,
              timeChange, timeLoss, hintTime, nextRoundDelay, objectFallSpeedX, objectFallSpeedY,
              objectRotateSpeed, victoryMessage, victoryMessageClip, loseMessageClip, audioFind, audioError,
              audioTimeup, audioHint, StartGame, PauseTimer, StartTimer, ToggleOptions, ChangeTimer, Error)

private:
    void CreateLevel();
    Ref<HOGHiddenObject> createObject(int kind, Vec3 place);
    void ShowHint();
    void UpdateFoundObjects();
    void Win();
    void NextRound();
    void ClearObjects();
    void UpdateTimer();
    void showTimeLeft(const std::string& change = {});

    float hintTimeCount = 0;
};

// The ground behind the things: a press there is a miss.
class HOGSource : public Component {
public:
    Ref<HOGGameController> controller;

    void pointerDown(const Pointer& pointer) override;
    FIELDS(controller)
};

}  // namespace vision::hidden_objects

#pragma once
// An endless staircase. Each step lies 3 units to the right of the last one and 2 above it; some are missing.
// Steps that were left behind fall, and new ones appear at the far end.
#include "engine/draw/camera.h"
#include "engine/draw/sprite.h"
#include "games/kit/glasses.h"

namespace jump::geometry_jump {

class GJ_ContinuousMove;
class GJ_GameManager;
class GJ_MainCameraManager;
class GJ_PlayerManager;
class GJ_SoundManager;

// The game's parts know each other: a scene has one of each.
class GJ_BehaviorHelper : public Component {
public:
    void disabled() override;

protected:
    Ref<GJ_GameManager> GameManager();
    Ref<GJ_PlayerManager> PlayerManager();
    Ref<GJ_SoundManager> SoundManager();
    Ref<GJ_MainCameraManager> MainCameraManager();
    Ref<GJ_ContinuousMove> ContinuousMove();
    Ref<Camera> Cam();

    void listen(Signal<>& event, std::function<void()> call);  // from enabled() on, until it is disabled

private:
    Ref<GJ_GameManager> _gameManager;
    Ref<GJ_PlayerManager> _playerManager;
    Ref<GJ_SoundManager> _soundManager;
    Ref<GJ_MainCameraManager> _mainCameraManager;
    Ref<GJ_ContinuousMove> _continuousMove;
    Ref<Camera> _cam;
    std::vector<Signal<>::Handle> heard;
};

class GJ_DiamondLogic : public GJ_BehaviorHelper {
public:
    void overlapEnter(const Overlap&) override;
    FIELDS()
};

class GJ_PlatformLogic : public GJ_BehaviorHelper {
public:
    Ref<GJ_DiamondLogic> diamond;
    std::vector<Picture> SkinListMask;  // one of them each
    Ref<Sprite> Child, Head;            // its picture, and what else takes its colour

    void Position(Vec2 place) { object().setPosition(deep(place)); }
    void ActivateDiamond() { diamond->object().setOn(true); }
    void DoMove();  // falls out of sight

    void created() override;
    void disabled() override;
    FIELDS(diamond, SkinListMask, Child, Head)

private:
    Tween falling;
};

class GJ_GameManager : public GJ_BehaviorHelper {
public:
    static inline Signal<> OnGameStart, OnGameOverStarted, OnGameOverEnded;
    static inline Signal<int> OnSetPoint;

    Ref<GJ_PlatformLogic> obstacleRectangleTemplate;
    std::vector<Ref<GJ_PlatformLogic>> obstacleRectangleTemplateList;  // hidden ones are free
    static constexpr float stepHeight = 2;
    float smallSpace = 3;  // from step to step, to the right
    Vec2 lastPos{0};       // of the last step made
    int countSpawn = 0;    // steps since the run began
    int diamondSpawnCount = 0;
    bool lastIsBig = false;  // the last step is missing

    void DoSpawn();
    void OnStart();
    void GameOverStart() { OnGameOverStarted(); }
    void GameOverEnd() { OnGameOverEnded(); }

    void created() override;
    FIELDS(obstacleRectangleTemplate, lastPos)

private:
    Ref<GJ_PlatformLogic> GetRectangle();
    Ref<GJ_PlatformLogic> CreateRectangle();
    int GetCount() const;  // of those shown, falling ones too
};

}  // namespace jump::geometry_jump

#pragma once
// A diver fetches treasures from the sea floor and brings them to the boat, between fish that cross the way.
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/ui/slider.h"
#include "games/kit/press_events.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::diver_boat {

class DSDGameManager : public SimultaneousVisionUI {
public:
    static inline Ref<DSDGameManager> Instance;

    Ref<Object> ButtonUp, ButtonDown;  // shown one at a time
    std::vector<Ref<Object>> ObstacleTemplates, RewardTemplates;
    Ref<Object> ObstacleBoss, ObstacleParent, RewardParent;
    Ref<Object> StartAnim;
    Ref<ProgressBar> TimeProgress;
    Ref<Sprite> Boat;
    Picture BoatNull, BoatFull;
    Ref<WorldText> AddScoreText;
    Sound PickClip, AddScoreClip, FailClip;
    bool IsGaming = false;  // from the first obstacle on, and not in a pause

    void GetReward();
    void AddScore();

    void created() override;
    void GameStart() override;
    void frame() override;
    void ended(bool won) override;
    FIELDS_OF(SimultaneousVisionUI, ButtonUp, ButtonDown, ObstacleTemplates, RewardTemplates, ObstacleBoss,
              ObstacleParent, RewardParent, StartAnim, TimeProgress, Boat, BoatNull, BoatFull, AddScoreText,
              PickClip, AddScoreClip, FailClip)

private:
    void PauseGame(bool isPause);
    void spawnObstaclesFrom(float firstIn);
    void SpawnObstacle();
    void beginDive();
    void SpawnReward(int index);
    void showButton(bool up);
    Routine showLoadedBoat();

    Timer spawning;
    int _curIncreseScore = 0;
    int _random = 0;  // the kind of obstacle during this dive
    bool _isBoss = false, paused = false;
};

class DSDPlayer : public Component {
public:
    Ref<PressEvents> ButtonLeft, ButtonRight, ButtonUp, ButtonDown;
    Ref<Sprite> picture;
    float MoveSpeed = 10;

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(ButtonLeft, ButtonRight, ButtonUp, ButtonDown, picture, MoveSpeed)

private:
    Vec2 wantedWay() const;
    void face(Vec2 way);
    void PlayerPosConstaint();
    void CameraFollow();
    void carry(Object& reward);

    Ref<Object> _curReward;
    float tilt = 0;
};

class DSDObstacle : public Component {
public:
    float MoveSpeed = 5;
    float DestroyTime = 6;  // runs on in a pause

    void created() override { destroyAfter(object(), DestroyTime); }
    void frame() override;
    FIELDS(MoveSpeed, DestroyTime)
};

}  // namespace vision::diver_boat

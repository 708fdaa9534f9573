#pragma once
// The frames that rush towards the camera, what stands in them and what can be collected there.
#include "engine/draw/particles.h"
#include "engine/world/pool.h"
#include "games/jump/speed_box/events.h"
#include "games/jump/speed_box/singleton.h"

namespace jump::speed_box {

class SpeedBox_ObstacleRoot;

// One of the things that a frame may hold.
class SpeedBox_Obstacle : public Component {
public:
    int ID = 0;
    float ExtraSpaceTime = 0;  // tenths of a second until the next frame
    bool UseSecuence = false;  // after this one, these may follow in their order
    std::vector<int> Secuence;
    int Possibilities = 2;      // once in so many times
    bool ApplyRejects = false;  // these never come right after it
    std::vector<int> Rejects;

    void bringItem(const SpeedBox_ObstacleRoot& root);  // the first time; it may find no place
    Ref<Object> item() const { return collectable; }
    FIELDS(ID, ExtraSpaceTime, UseSecuence, Secuence, Possibilities, ApplyRejects, Rejects)

private:
    Ref<Object> collectable;
    bool hadItem = false;
};

// A frame. Whenever it is shown it holds another one of the things below it.
class SpeedBox_ObstacleRoot : public Component {
public:
    std::vector<Ref<Object>> sets;                          // templates of more such things
    Vec2 HorizontalLimit{-10, 10}, VerticalLimit{-10, 10};  // of what can be collected
    Ref<Object> explosion, ListItemTemplate;
    Ref<Particles> PickupEffect;

    const Ref<SpeedBox_Obstacle>& ActiveObstacle() const { return active; }
    void OnPickUp(const Object& item);
    void DoExplosion(const Object& player);

    void created() override;
    void enabled() override;
    void frame() override;
    FIELDS(sets, HorizontalLimit, VerticalLimit, explosion, ListItemTemplate, PickupEffect)

private:
    void fade(float alpha);
    void leave();

    Ref<SpeedBox_Obstacle> active;
    bool PassPlayer = false;
};

class SpeedBox_ObstaclesManager : public SpeedBox_Singleton<SpeedBox_ObstaclesManager> {
public:
    bool StartObstacles = true;
    bool UsePoolMethod = true;  // all frames are copies of the first template, used again and again
    float SpeedMultiplier = 2;
    int SpaceBetweenSecuences = 4, SpaceBetweenSecuencesInfinity = 4;  // points; the latter while collecting
    int maxObstacles = 5;
    float maxWaitBetweenObstacles = 2, maxWaitBetweenObstaclesInfinity = 2;  // the latter in free play
    int ProgresivePointsPerObstacles = 5;
    std::vector<Ref<Object>> ObstacleTemplates;  // one for each level of obstacles
    Ref<Object> ListItemTemplate;
    Ref<Object> SpawnObtacles, ItemParent;

    void AwakeInit();
    int SelectNext(const std::vector<Ref<SpeedBox_Obstacle>>& variants);
    void SetLastObstacle(const Ref<SpeedBox_Obstacle>& obstacle);
    Ref<Object> GetItem();  // of the pool
    float wait() const;     // until the next frame
    float unitsPerSecond(int levelSpeed) const;

    void created() override;
    FIELDS(StartObstacles, UsePoolMethod, SpeedMultiplier, SpaceBetweenSecuences,
           SpaceBetweenSecuencesInfinity, maxObstacles, maxWaitBetweenObstacles,
           maxWaitBetweenObstaclesInfinity, ProgresivePointsPerObstacles, ObstacleTemplates, ListItemTemplate,
           SpawnObtacles, ItemParent)

private:
    // What is remembered of the last obstacle, whose frame may be gone.
    struct Last {
        int ID;
        float ExtraSpaceTime;
        std::vector<int> Secuence, Rejects;  // empty where they don't apply
        int Possibilities;
    };
    void startPlay();
    void hearPoint(int points);
    Routine spawn();
    int followSequence(const std::vector<int>& ids);
    int pickNormally(const std::vector<int>& ids) const;

    Routine spawning;
    std::optional<Last> LastObstacle;
    bool isGameOver = true, isInSecuence = false;
    int Score = 0;
    std::vector<int> SecuenceArray;
    int CurrentSecuence = 0, DefaultSpaceBetwwenSecuences = 0;
    std::vector<Ref<Object>> PoolArray, PoolItemArray;
    int CurrenPoolObject = -1, CurrenItemObject = -1;
};

class SpeedBox_ItemPickUp : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

class SpeedBox_ObstacleCollision : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

}  // namespace jump::speed_box

#pragma once
// Hover runner: a craft flies over an endless course. Held on the left or right it glides there, past traps
// and holes.
#include <deque>

#include "engine/world/pool.h"
#include "games/endless_runners/hover_runner/hover_player.h"

namespace endless_runners::hover_runner {

// One look of what lies beside the course.
struct SkimvaultEnvironment {
    std::vector<Ref<Object>> listLeftBG, listRightBG;
    RECORD(listLeftBG, listRightBG)
};

// The course is laid ahead of the craft row by row. It leads towards +x; left is +z.
class SkimvaultGameManager : public RunnerGame {
public:
    Runner& runner() const override { return skimvault(); }
    static inline Ref<SkimvaultGameManager> Instance;

    int firstPathNumber = 5, initialPath = 10;          // rows at the start: without traps, and with them
    int minCoinPathNumber = 5, maxCoinPathNumber = 10;  // rows of a narrow way with coins
    int changeEnvironmentScore = 30;
    float minCheckingDistance = 30, maxCheckingDistance = 40;              // from which a trap moves
    float minObstacleHandlingTime = 0.8f, maxObstacleHandlingTime = 1.1f;  // and how long
    float laserModeTime = 8, magnetModeTime = 10;
    float magnetModeRadius = 10, laserLength = 40;
    float minSkyColorLerpTime = 20, maxSkyColorLerpTime = 30;
    std::vector<Color> skyColors;
    float coinFrequency = 0.1f;                                                     // chances
    float coinPathFrequency = 0.1f, laserFrequency = 0.1f, magnetFrequency = 0.1f;  // where no coin lies
    float distanceCamtoPlayer = 5.5f;
    int coinNumber = 20, obstacleNumber = 10, otherItemNumber = 5;  // that there are of each

    Ref<SkimvaultPlayerController> playerController;
    Ref<Object> firstPathPack, pathPackTemplate, blackHoleTemplate, boxesTemplate, rollingRockTemplate,
        pyramidTemplate, rotatingWallTemplate, spindleTemplate, hingeTemplate, leftBarrierTemplate,
        rightBarrierTemplate, bombTemplate, rollingBallTemplate, coinTemplate, laserTemplate, magnetTemplate,
        hitItem, hitObstacle, hitWater;
    std::vector<SkimvaultEnvironment> environments;
    Ref<Object> lake;  // under everything, comes along

    void destroyObstacle(Object& obstacle);  // by the laser: it scores
    void explode(Vec3 place, bool isPlayerDie = false);
    void sparkle(Vec3 place);  // flies along
    void splash(Vec3 place);

    void created() override;
    void started() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(RunnerGame, firstPathNumber, initialPath, minCoinPathNumber, maxCoinPathNumber,
              changeEnvironmentScore, minCheckingDistance, maxCheckingDistance, minObstacleHandlingTime,
              maxObstacleHandlingTime, laserModeTime, magnetModeTime, magnetModeRadius, laserLength,
              minSkyColorLerpTime, maxSkyColorLerpTime, skyColors, coinFrequency, coinPathFrequency,
              laserFrequency, magnetFrequency, distanceCamtoPlayer, coinNumber, obstacleNumber,
              otherItemNumber, playerController, firstPathPack, pathPackTemplate, blackHoleTemplate,
              boxesTemplate, rollingRockTemplate, pyramidTemplate, rotatingWallTemplate, spindleTemplate,
              hingeTemplate, leftBarrierTemplate, rightBarrierTemplate, bombTemplate, rollingBallTemplate,
              coinTemplate, laserTemplate, magnetTemplate, hitItem, hitObstacle, hitWater, environments, lake)

private:
    void fillPools();
    Pool& pool(const Ref<Object>& source, int count);
    Ref<Object> take(const Ref<Object>& source, Vec3 place);
    void CreatePath(bool createPathOnly);
    void createScenery(Vec3 place);
    void CreateTrap(Object& pack);
    void createItem(Object& pack);
    void placeItem(const Ref<Object>& source, const Object& tile);
    void takeBack();
    void showSky(Color color);
    Routine changeSky();

    std::map<const Object*, Pool> pools;  // by template
    std::deque<Ref<Object>> course;       // its rows, the nearest first
    Vec3 pathSize{0};                     // of a tile
    size_t environmentIndex = 0, currentSkyColorIndex = 0;
    int coinPathNumber = 0, pathChildIndex = 0;  // rows left of a narrow way, and where it leads
};

class SkimvaultUIManager : public RunnerScreens {
public:
    Runner& runner() const override { return skimvault(); }
    FIELDS_OF(RunnerScreens)
};

}  // namespace endless_runners::hover_runner

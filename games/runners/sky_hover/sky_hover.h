#pragma once
// Sky hover: a paper plane flies over a land of paper. The child holds one half of the screen to steer it
// between all that stands there.
#include <deque>

#include "engine/world/pool.h"
#include "games/runners/sky_hover/craft.h"
#include "games/runners/sky_hover/free_way.h"

namespace runners::sky_hover {

// One region of the land: the colour of its paper, and its pieces in their order.
struct SkyHoverEnvironmentPath {
    Color groundColor;
    std::vector<Ref<Object>> listPath;
    RECORD(groundColor, listPath)
};

// The flight, and the land, which is laid ahead of the craft piece by piece.
class SkyHoverGameManager : public RunnerGame {
public:
    Runner& runner() const override { return skyHover(); }
    static inline Ref<SkyHoverGameManager> Instance;

    int distanceToUpdateEnvironment = 500;  // points
    float groundColorLerpTime = 10;
    int firstPathNumer = 4;
    std::vector<Material> groundMaterial;  // one for each kind of paper; all have the same colour
    Material seaMaterial;                  // of the plain all around
    Ref<SkyHoverPlayerController> craft;
    Ref<Object> sea;  // comes along
    Ref<Object> coinExplodeTemplate;
    std::vector<Ref<Object>> firstPaths;
    std::vector<SkyHoverEnvironmentPath> listEnvironmentPathTemplate;

    void GameOver() override;
    void Revive();  // the craft is lost, and the flight may go on
    void SetContinueGame() { StartGame(); }
    void StartGame() override;
    void CreateCoinExplode(Vec3 position);
    FreeWay way;

    void created() override;
    void started() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(RunnerGame, distanceToUpdateEnvironment, groundColorLerpTime, firstPathNumer, groundMaterial,
              seaMaterial, craft, sea, coinExplodeTemplate, firstPaths, listEnvironmentPathTemplate, Revive,
              SetContinueGame)

private:
    Routine countScore();
    void advanceEnvironment();
    Routine ChangeGroundColor(Color from, Color to);
    void showGround(Color color);
    void CreateNextEnvironmentPath();
    const Ref<Object>& nextTemplate();
    void takeBack();

    std::map<const Object*, Pool> pools;  // by template
    std::deque<Ref<Object>> course;       // the nearest first
    Pool bursts;
    Routine counting;
    int environmentIndex = 0, previousEnvironmentIndex = 0, pathTemplateIndex = -1;
};

class SkyHoverUIManager : public RunnerScreens {
public:
    Runner& runner() const override { return skyHover(); }
    Ref<Text> distanceTxt, speedTxt;
    void frame() override;
    FIELDS_OF(RunnerScreens, distanceTxt, speedTxt)
};

// It swells and shrinks.
class SkyHoverCoinController : public RunnerCoin {
public:
    void enabled() override;
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS_OF(RunnerCoin)

private:
    Vec3 size{1};
    float pulse = 0;
};

}  // namespace runners::sky_hover

#pragma once
// The road, piece by piece. What lies on a platform is not its own: each thing goes by itself once it is
// passed.
#include "engine/draw/world_text.h"
#include "engine/world/world.h"
#include "games/road_runners/coin_hoarder/rules.h"

namespace road_runners::coin_hoarder {

class CH_PlatformController : public Component {
public:
    Ref<Object> road;  // whose mesh is the platform's size
    Ref<Object> leftSide, rightSide;

    void OnSetup(const CH_PlatformParams& params);
    void CreateTowers(const std::vector<Weighted<CH_TowerType>>& kinds, int amount);
    void dress(bool left, bool right);  // a side may have no room before a corner

    void frame() override;
    FIELDS(road, leftSide, rightSide)

private:
    Vec3 spot(Vec2 at) const;  // along the road and across it
    void CreateCoinsAndItems(float along, const CH_PlatformParams& params, bool magnet, bool shield);
    void CreatePiggyBanks(float along, const CH_PlatformParams& params);
    void CreateBlockers(float along, int amount);
    void CreateObstacle(float along);
};

enum class CH_CornerType : unsigned char { LEFT_CORNER, RIGHT_CORNER };

class CH_CornerPlatformController : public Component {
public:
    CH_CornerType cornerType = CH_CornerType::LEFT_CORNER;
    Ref<Object> nextPlatformPoint;  // where the road goes on, and which way

    float CenterPosition() const;  // the middle of the road after the turn, across it
    Vec3 NextPlatformPosition(float platformHalfSize) const;
    Vec3 GetForwardDirection() const { return nextPlatformPoint->forward(); }

    void enabled() override { isPlayerPassed = false; }
    void frame() override;
    FIELDS(cornerType, nextPlatformPoint)

private:
    bool isPlayerPassed = false;
};

// Three tanks to choose from, and behind them the towers and the finish.
class CH_FinishPlatformController : public Component {
public:
    Ref<Object> canvasTrans;  // asks to choose one
    Ref<WorldText> selectText;
    std::vector<Ref<Object>> tankSpots;
    Ref<Object> endPathTrans, finishLineTrans;

    void OnSetup(const CH_EndPathConfiguration& config);
    void OnPlayerReachedEndPath();
    void showEndPath();  // again, after a revive

    void frame() override;
    FIELDS(canvasTrans, selectText, tankSpots, endPathTrans, finishLineTrans)

private:
    Routine CRCreatePlatforms(CH_EndPathConfiguration config, Vec3 next);
    float blinked = 0;
};

}  // namespace road_runners::coin_hoarder

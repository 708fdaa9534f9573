#pragma once
// The ground: rows of tiles across the way, dark and light in turn, with whatever lies on them. What has
// dropped out of the view is laid anew ahead.
#include <deque>

#include "engine/draw/material.h"
#include "engine/draw/model.h"
#include "engine/physics/search3d.h"
#include "games/runners/ground_pack/floats.h"

namespace runners::ground_pack {

// The way leads along x and z alike.
constexpr Vec3 ahead{1, 0, 1};

struct GroundColor {
    Color LightColor, DarkColor;
    RECORD(LightColor, DarkColor)
};

class ER_Ground : public Component {
public:
    static inline Ref<ER_Ground> Instance;

    int firstRowNumber = 3, initialRowNumber = 10;  // bare ones, and those with something on them
    std::vector<GroundColor> groundColors;          // one of them for each game
    Color groundHighlightColor;                     // of tiles that were walked on
    float groundHighlightIntensity = 0.3f;
    Material originalDarkGroundMat, originalLightGroundMat, dgHighLight, lgHighLight;
    Ref<Object> darkGroundPackTemplate, lightGroundPackTemplate;
    Ref<Object> firstDarkGroundPack, firstLightGroundPack;

    float obstacleFrequency = 0, hiddenGroundFrequency = 0, trapFrequency = 0;
    float replaceItemFrequency = 0, invincibleItemFrequency = 0, goldFrequency = 0;
    Ref<Object> replaceListItemTemplate, invincibleListItemTemplate, coinTemplate;
    std::vector<Ref<Object>> obstacles, traps;  // the harder, the later
    float minThornMovingTime = 0.5f, maxThornMovingTime = 0.8f;
    float minMovingTime = 0.15f, maxMovingTime = 0.3f, moveDistance = 5;
    Ref<Object> hitReplaceItemParticle;
    Ref<Floats> floats;

    float belowView = -0.1f;  // of its height: there everything is taken back

    bool leftBehind(const Object& thing) const;
    void HighLightObject(Object& tile) const;
    void HandleHitReplaceItem();  // fills the holes that nothing stands in

    void created() override;
    void frame() override;
    FIELDS(firstRowNumber, initialRowNumber, groundColors, groundHighlightColor, groundHighlightIntensity,
           originalDarkGroundMat, originalLightGroundMat, dgHighLight, lgHighLight, darkGroundPackTemplate,
           lightGroundPackTemplate, firstDarkGroundPack, firstLightGroundPack, obstacleFrequency,
           hiddenGroundFrequency, trapFrequency, replaceItemFrequency, invincibleItemFrequency, goldFrequency,
           replaceListItemTemplate, invincibleListItemTemplate, coinTemplate, obstacles, traps,
           minThornMovingTime, maxThornMovingTime, minMovingTime, maxMovingTime, moveDistance,
           hitReplaceItemParticle, floats, belowView)

private:
    void paint();
    void GenerateGroundPack(bool createGroundOnly);
    void RandomObject(Object& row);
    void layTrap(Object& tile);
    void layItem(Vec3 place);

    Pool darkRows, lightRows, repairs, stars, coins;
    std::vector<Pool> obstaclePools, trapPools;
    std::deque<Ref<Object>> rows;  // the nearest first
    Ref<Object> currentDarkGroundPack, currentLightGroundPack;
    int counter = 1;  // rows laid
};

// The first solid thing that way: what can be taken, or pricks, is none.
std::optional<CastHit3D> solidAt(Vec3 from, Vec3 way, float length);

}  // namespace runners::ground_pack

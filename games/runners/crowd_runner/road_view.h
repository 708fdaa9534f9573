#pragma once
// The road of a level as it is seen: its ground and what lies beside it, doors, hazards, rivals and stairs.
#include "engine/draw/model.h"
#include "engine/draw/particles.h"
#include "engine/draw/world_text.h"
#include "engine/world/content.h"
#include "games/runners/crowd_runner/crowd.h"
#include "games/runners/crowd_runner/squad_run.h"

namespace runners::crowd_runner {

// One of a pair.
class CrowdDoor : public Component {
public:
    Ref<WorldText> text;
    Ref<Model> panel;
    Color addColor, multiplyColor;

    void Configure(const Bonus& bonus);
    void pass();   // the squad runs through it
    void close();  // and not through this one
    FIELDS(text, panel, addColor, multiplyColor)
};

class CrowdBonusStair : public Component {
public:
    Ref<Model> stairRenderer;
    Ref<WorldText> bonusText;
    void Configure(Color stairColor, const std::string& bonusString);
    FIELDS(stairRenderer, bonusText)
};

class CrowdRoadManager : public Component {
public:
    static constexpr const char* LEVELKEY = "RavuzerAdozLEVEL";

    Data<std::vector<LevelSequence>> levelSequences;
    Ref<Object> ground;              // a stretch of road
    std::vector<Ref<Model>> places;  // what may lie beside it
    std::vector<Color> paints;       // of awnings and flags, from level to level
    Ref<Object> finishChunk;
    Ref<CrowdBonusStair> bonusStairTemplate;
    Ref<CrowdDoor> door;
    Ref<Object> spike, saw, rail;
    std::vector<Ref<Particles>> confettis;
    Ref<Crowd> enemies;

    static int level();  // the stored one, from 0
    static void IncreaseLevelIndex();
    const LevelSequence& sequence() const;  // of this level; beyond the last one any

    void SpawnLevel(const SquadRun& run);
    void show(const SquadRun& run);
    void pass(float z, int side);  // the doors there
    void PlayConfettiParticles();

    FIELDS(levelSequences, ground, places, paints, finishChunk, bonusStairTemplate, door, spike, saw, rail,
           confettis, enemies)

private:
    struct Pair {
        float z;
        Ref<CrowdDoor> left, right;
    };
    std::vector<Pair> doors;
    std::vector<Ref<WorldText>> numbers;
    std::vector<Ref<Object>> spikes, saws;
};

}  // namespace runners::crowd_runner

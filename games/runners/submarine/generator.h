#pragma once
// The world that goes by, ever faster: all layers follow one speed.
#include "games/runners/submarine/layers.h"

namespace runners::submarine {

class IRT_LevelGenerator : public Component {
public:
    std::vector<Ref<IRT_MovingLayer>> movingLayers;
    std::vector<Ref<IRT_ScrollingLayer>> scrollingLayers;
    Ref<IRT_MovingLayer> torpedoLayer, powerupLayer;
    Ref<IRT_ParticleLayer> particleLayer;
    Ref<Object> hangar;               // where each run begins; it stays behind
    float speedIncreaseRate = 0.01f;  // a second
    float distance = 0, speedMultiplier = 1;

    void StartToGenerate();
    void Reset();
    void StopGeneration(float time);  // a crash: it comes to rest, and tells onStopped
    void ContinueGeneration();
    void StartExtraSpeed(float newSpeed);
    void EndExtraSpeed();
    int CurrentDistance() const { return int(distance); }
    Signal<int> onStopped;  // the distance

    void started() override;
    void advance();  // each frame of a run
    FIELDS(movingLayers, scrollingLayers, torpedoLayer, powerupLayer, particleLayer, hangar,
           speedIncreaseRate)

private:
    void setSpawning(bool on);
    void moveHangar();

    bool canModifySpeed = false;
    float lastSpeedMultiplier = 1;
    struct Change {
        float from, to, time, progress = 0;
    };
    std::optional<Change> changing;
    float hangarStartPosX = 0, hangarWay = 0;
};

}  // namespace runners::submarine

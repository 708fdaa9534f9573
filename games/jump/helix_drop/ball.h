#pragma once
#include "engine/draw/material.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/world/signal.h"
#include "games/jump/helix_drop/tower.h"

namespace jump::helix_drop {

// The ball. It bounces where it is, and falls wherever the tower lets it.
class SpiraldropMc : public Component {
public:
    int scoreNow = 3;  // 0: a second bounce on the same block ends the run
    Ref<SpiraldropBase> tower;
    Material mcMat;  // of a layer that it smashes
    Sound deathAudio, passAudio;
    std::vector<Sound> splashAudio;
    Ref<Particles> psExtraSplash, psSplash, power;
    std::vector<Ref<Object>> decal;  // marks that it leaves
    Ref<Object> looks;
    Signal<int> scored;  // so many points
    Signal<> failed, finished;

    void start(int level);
    void Revive();
    bool isStrong() const { return scoreInRow > 3 * level + 3; }  // it smashes whatever it meets next

    void frame() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(scoreNow, tower, mcMat, deathAudio, passAudio, splashAudio, psExtraSplash, psSplash, power, decal,
           looks)

    // To read.
    bool isActive = true, isGameStarted = false;
    int currentPlayformId = 0;  // the next layer below it
    int scoreInRow = 1;

private:
    void pass();
    void bounce();
    void ForceDestroy();
    void leaveMark();
    void Fail();
    void hold(bool still);

    int level = 0;
    bool setUpvelocity = false, glows = false;
    Ref<Object> currentPlatform;  // the block that it bounced on last
};

class SpiraldropCamera : public Component {
public:
    Ref<Object> mc;
    float Yoffset = 14;

    void lateFrame() override;
    FIELDS(mc, Yoffset)
};

}  // namespace jump::helix_drop

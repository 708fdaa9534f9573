#pragma once
// What leaps out of the tins, and the blade that meets it.
#include "engine/draw/camera.h"
#include "engine/media/sound.h"
#include "games/reaction/slicing/blade.h"

namespace reaction::ball_slicing {

class BallSlicingGameController;

class BallSlicingOSGTouchSlicer : public Blade {
public:
    static inline Ref<BallSlicingOSGTouchSlicer> currentSlicer;

    Ref<Object> edge;                        // a trigger that cuts as well, while a finger is down
    float neighbours = 4;                    // units around a touched ball in which others are cut as well
    float minimumSliceDistanceForAudio = 8;  // units
    float minimumTimeBetweenSwipes = 0.3f;   // seconds
    std::vector<Sound> swordSlashSounds;

    void created() override { currentSlicer = this; }
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    int SpawnProperBallDebris() const;  // the direction of the stroke: up, across, or one of two slants

    FIELDS_OF(Blade, edge, neighbours, minimumSliceDistanceForAudio, minimumTimeBetweenSwipes,
              swordSlashSounds)

protected:
    bool plays() const override;
    void meet(Object& thing) override;

private:
    bool cut(Object& thing);
    float untilSound = 0;
};

// A ball is tagged "Player". One in the menu is only cut for fun, and stays.
class BallSlicingDestroyBall : public Component {
public:
    bool inGameScene = true;
    Color inside = Color::white;
    Ref<Object> core, slash;             // the star on the cut faces; the light of the cut
    std::vector<Ref<Object>> splatters;  // on the wall behind
    Ref<Object> burst;
    std::vector<Sound> splatSounds;

    void CutBall(int ballDebrisNum);
    FIELDS(inGameScene, inside, core, slash, splatters, burst, splatSounds)

private:
    void PlayBallDestroyParticle(Vec2 slicerDirection);
};

// A bomb is tagged "Marked".
class BallSlicingDestroyBomb : public Component {
public:
    Ref<Object> gameOverBombGibs, gameOverBombParticleEffect;
    Sound bang;
    float blast = 48;  // units around it in which balls are flung away

    void GameOverBombDestroy();
    FIELDS(gameOverBombGibs, gameOverBombParticleEffect, bang, blast)

private:
    void ExplosionBlastForce();
};

// Under the play field: whatever falls in there is lost.
class BallSlicingDojoBoundaryController : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

}  // namespace reaction::ball_slicing

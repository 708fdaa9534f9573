#pragma once
// A frog turns on its leaf. The child shoots its tongue at insects, each of which only one eye sees, and
// must not hit what is prickly. This component's rectangle is the pond that they cross.
#include "engine/base/json.h"
#include "games/kit/kit_game.h"
#include "games/vision/frog_tongue/frog.h"
#include "games/vision/frog_tongue/pieces.h"

namespace vision::frog_tongue {

class FCBGameManager : public KitGame {
public:
    struct DiffSet {
        std::string Name;
        float PlayerRotateSpeed = 0;                   // degrees a second
        float PlayerTongueSpeed = 0;                   // units a second
        float BugMoveTime = 1, ObsMoveTime = 1;        // seconds for the crossing
        float BugRespawnTime = 1, ObsRespawnTime = 1;  // seconds from one to the next
        int AddScore = 0;                              // for an insect
        int Time = 0;
        RECORD(Name, PlayerRotateSpeed, PlayerTongueSpeed, BugMoveTime, ObsMoveTime, BugRespawnTime,
               ObsRespawnTime, AddScore, Time)
    };

    std::vector<DiffSet> DiffSets;
    std::vector<Picture> BugSkin;  // heads up
    Ref<FCBPlayerManager> Player;
    Ref<FCBBug> BugTemplate;
    Ref<FCBObstacle> ObsTemplate1, ObsTemplate2;
    Ref<Object> Particle;
    Ref<Object> BugParent, ObsParent, PartParent;

    Ref<FCBBug> spawnBug();
    Ref<FCBObstacle> spawnObstacle();
    void AddScore();
    void ParticleEffect(Vec3 trans);
    void GameOver();  // the tongue has hit an obstacle

    void begin(int level) override;
    void ended(bool won) override { Player->isPlay = false; }
    void frame() override;
    void physicsStep() override;
    FIELDS_OF(KitGame, DiffSets, BugSkin, Player, BugTemplate, ObsTemplate1, ObsTemplate2, Particle,
              BugParent, ObsParent, PartParent, AddScore)

private:
    Crossing newCrossing() const;

    DiffSet preset;
    int Score = 0;
    int _time = 0;    // seconds left
    float timer = 0;  // since the last of them
    float sinceBug = 0, sinceObstacle = 0;
};

}  // namespace vision::frog_tongue

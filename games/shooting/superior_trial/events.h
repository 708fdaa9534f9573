#pragma once
// What changes the rules of the arena for a while, and the streams and edges that are always there.
#include "engine/media/sound.h"
#include "engine/physics/collider.h"
#include "engine/ui/text.h"
#include "games/shooting/superior_trial/bullet.h"
#include "games/shooting/superior_trial/superior_trial.h"

namespace shooting::superior_trial {

class SuperiorTrialPlayerGameManager;

// Draws an event after each pause, and ends it after its time.
class SuperiorTrialPlayerRandomEvents : public Component, public SuperiorTrialPlayerIStartable {
public:
    Vec2 minPoint{-5, -3.5f}, maxPoint{5, 3.5f};  // where random walls stand
    Ref<Object> wallTemplate, explosionTemplate, preExplosionTemplate;
    float minEventDuration = 7, maxEventDuration = 10;  // seconds
    float minBreakDuration = 4, maxBreakDuration = 7;   // longer than the countdown
    float bombsCount = 3;
    float maxRandomExplosionX = 10.5f, maxRandomExplosionY = 5.5f;
    int minRandomWallsCount = 3, maxRandomWallsCount = 6;  // the latter is never reached
    float minRandomWallsRotation = 20, maxRandomWallsRotation = 160;
    std::vector<Sound> voices;  // in the order of the events
    Ref<SoundSource> speaker;   // in a duel; the tutorial tells by itself

    std::vector<std::string> RandomEventsNames;  // those that are switched on
    bool IsBouncy = false, CanTeleport = false;
    Ref<Text> randomEventText;
    Ref<SuperiorTrialPlayerGameManager> gameManager;
    Ref<Object> borders, postTeleport;
    float randomEventTimer = 0;  // how long the event lasts

    void StartGame() override;
    void CheckRandomEventStatus();
    void GenerateRandomEvent();
    void Stop();

    void TeleportWalls();
    void SpawnWalls();
    void BouncyBullets();
    void RandomExplosions();
    void Volcano();
    void RandomExplosionsForTutorial();

    void DestroySpawnedWalls();
    void DestroyTeleportWalls();
    void DestroyBouncyBullets();
    void DestroyRandomExplosions();
    void DestroyVolcano();
    void StopEventsForTutorial();

    void SpawnPreExplosion();
    Routine SpawnExp(float delay, Ref<Object> explToSpawn, Vec2 spawnLocation);

    FIELDS(minPoint, maxPoint, wallTemplate, explosionTemplate, preExplosionTemplate, minEventDuration,
           maxEventDuration, minBreakDuration, maxBreakDuration, bombsCount, maxRandomExplosionX,
           maxRandomExplosionY, minRandomWallsCount, maxRandomWallsCount, minRandomWallsRotation,
           maxRandomWallsRotation, voices, speaker, GenerateRandomEvent, Stop, TeleportWalls, SpawnWalls,
           BouncyBullets, RandomExplosions, Volcano, SpawnPreExplosion)

private:
    bool ended() const;
    void announce(int event);
    void endAll();
    void scheduleExplosions(float until);
};

class SuperiorTrialPlayerRandomExplosion : public Component {
public:
    int damage = 10;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(damage)
};

class SuperiorTrialPlayerVolcano : public Component {
public:
    bool isVolcanoing = false;
    float shake = 0, timer = 0, shakeAmount = 0.12f;
    Ref<Object> projectile;
    float timeBetween = 0.7f, projectileSpeed = 4;
    Ref<Object> smoke;  // while it is at work

    void StartVolcanoing();
    void StopVolcanoing();

    void frame() override;
    FIELDS(shakeAmount, projectile, timeBetween, projectileSpeed, smoke)
};

class SuperiorTrialPlayerVolcanoProjectile : public Missile {
public:
    void HandleCollision(Object& other) override;
    FIELDS_OF(Missile)
};

// A stream along a border that pushes duellists off it.
class SuperiorTrialPlayerPushWalls : public Component, public SuperiorTrialPlayerIStartable {
public:
    float pushDirectionX = 0, pushDirectionY = 0, pushForce = 20;
    Ref<SuperiorTrialPlayerRandomEvents> re;

    void StartGame() override;
    void FindEventGenerator();
    void overlapStay(const Overlap& overlap) override;
    FIELDS(pushDirectionX, pushDirectionY, pushForce, FindEventGenerator)
};

// Beyond a border: carries duellists across to the other side, or back in while the border stands.
class SuperiorTrialPlayerTeleportWalls : public Component, public SuperiorTrialPlayerIStartable {
public:
    float maxTeleportX = 10.5f, maxTeleportY = 5.5f;
    float blastForce = 100, multiplierToTeleportInBounds = 0.8f;
    Ref<SuperiorTrialPlayerRandomEvents> re;

    void StartGame() override;
    void FindEventGenerator();
    void ChangeBulletTags(const std::string& playerTag);
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(maxTeleportX, maxTeleportY, blastForce, multiplierToTeleportInBounds, FindEventGenerator)
};

}  // namespace shooting::superior_trial

/*
 * Runs a cycle of temporary rule changes in the arena, along with explosions, a volcano and the
 * edges of the field. The generator lists the events switched on in the settings, waits, draws
 * one, and lets a timer end it before the next wait begins. Events are started by name through
 * timers, so a table row's text has to match a method. Some events spawn things, while others only
 * raise flags that different components read, as the streams and edges do with CanTeleport.
 * Starting and ending are separate methods, which lets the tutorial use them without the cycle.
 */
#include "games/shooting/superior_trial/events.h"

#include "engine/draw/camera.h"
#include "engine/physics/events.h"
#include "games/kit/pops.h"
#include "games/kit/random_place.h"
#include "games/shooting/superior_trial/duel.h"
#include "games/shooting/superior_trial/duellist.h"

namespace shooting::superior_trial {
namespace {
struct Event {
    const char *operation, *label;
    bool SuperiorTrialPlayerMenuSettings::*option;
};
// The position of a row matters: announce(4) takes its label from row 4 and its sound from
// voices[4]. A row moved or inserted here needs the same change in the announce calls and the
// voices.
constexpr Event events[] = {
    {"TeleportWalls", "没有墙壁!", &SuperiorTrialPlayerMenuSettings::noWalls},
    {"SpawnWalls", "随机墙壁!", &SuperiorTrialPlayerMenuSettings::randomWalls},
    {"BouncyBullets", "弹性子弹!", &SuperiorTrialPlayerMenuSettings::bouncyBullets},
    {"RandomExplosions", "随机爆炸!", &SuperiorTrialPlayerMenuSettings::randomExplosions},
    {"Volcano", "火山喷发!", &SuperiorTrialPlayerMenuSettings::volcano}};

constexpr float wavePause = 2;  // seconds between explosions
constexpr int explosionsInWave = 3;
constexpr float warningTime = 1;
constexpr float shakeTime = 2;
constexpr int projectileChance = 75;  // in 100
constexpr float projectileReach = 11, projectileLife = 4;
constexpr float generatorFoundAfter = 1;
constexpr float wallGrows = 0.3f;
}  // namespace

// ---- The cycle

void SuperiorTrialPlayerRandomEvents::StartGame() {
    // Emptied first, so that a second StartGame doesn't list an event twice and make it likelier
    // to be drawn.
    RandomEventsNames.clear();
    gameManager = findOne<SuperiorTrialPlayerGameManager>();
    randomEventText = findObject("RandomEventText")->get<Text>();
    borders = findObject("BorderWalls");
    postTeleport = findObject("PostTeleportWalls");
    CheckRandomEventStatus();
    after(randomFloat(minBreakDuration, maxBreakDuration), "GenerateRandomEvent");
}

void SuperiorTrialPlayerRandomEvents::CheckRandomEventStatus() {
    for (const Event& event : events)
        if (settings().*event.option) RandomEventsNames.push_back(event.operation);
}

// Without a game manager nothing counts as ended, so events can run where no duel is managed.
bool SuperiorTrialPlayerRandomEvents::ended() const { return gameManager && gameManager->gameEnded; }

// One that comes due before the fight or after it ends the cycle.
void SuperiorTrialPlayerRandomEvents::GenerateRandomEvent() {
    if (ended()) return;
    // Drawn before the event starts, because RandomExplosions fits its waves into this time.
    randomEventTimer = randomFloat(minEventDuration, maxEventDuration);
    // With no event switched on nothing starts, but Stop is still scheduled and the cycle goes on
    // idling.
    if (!RandomEventsNames.empty()) after(0, RandomEventsNames[randomInt(0, int(RandomEventsNames.size()))]);
    after(randomEventTimer, "Stop");
}

void SuperiorTrialPlayerRandomEvents::Stop() {
    // Ends every kind without asking which one ran, so each end has to be harmless when its event
    // never started.
    endAll();
    after(randomFloat(minBreakDuration, maxBreakDuration), "GenerateRandomEvent");
}

void SuperiorTrialPlayerRandomEvents::endAll() {
    DestroySpawnedWalls();
    DestroyBouncyBullets();
    DestroyTeleportWalls();
    DestroyRandomExplosions();
    DestroyVolcano();
}

void SuperiorTrialPlayerRandomEvents::StopEventsForTutorial() {
    // Timers go before the ends, so that a waiting round or explosion doesn't begin after the
    // clean-up.
    cancelTimers();
    endAll();
}

void SuperiorTrialPlayerRandomEvents::announce(int event) {
    randomEventText->text = events[event].label;
    if (speaker) speaker->play(voices[event]);
}

// ---- The events

void SuperiorTrialPlayerRandomEvents::TeleportWalls() {
    if (ended()) return;
    announce(0);
    CanTeleport = true;
    borders->setOn(false);
    postTeleport->setOn(false);
}

void SuperiorTrialPlayerRandomEvents::SpawnWalls() {
    if (ended()) return;
    announce(1);
    // The upper bound is exclusive: the defaults 3 and 6 give 3, 4 or 5 walls.
    for (int left = randomInt(minRandomWallsCount, maxRandomWallsCount); left > 0; left--) {
        const Vec2 place = randomIn({minPoint, maxPoint});
        const float angle = randomFloat(minRandomWallsRotation, maxRandomWallsRotation);
        Ref<Object> wall = copyInLevel(wallTemplate, place, turnFromAngles({0, 0, angle}));
        growIn(*wall, 0.3f, wallGrows);
    }
}

void SuperiorTrialPlayerRandomEvents::BouncyBullets() {
    if (ended()) return;
    announce(2);
    IsBouncy = true;
}

void SuperiorTrialPlayerRandomEvents::RandomExplosions() {
    if (ended()) return;
    announce(3);
    bombsCount = randomEventTimer;
    // Stopping one pause short lets the last blast land before the event ends. For 9 seconds the
    // limit is 7, so waves start at 0, 2, 4 and 6, and the last explodes at 7.
    scheduleExplosions(bombsCount - wavePause);
}

void SuperiorTrialPlayerRandomEvents::RandomExplosionsForTutorial() {
    // Gives as many waves as a whole bombsCount says: 3 makes the limit 5, with waves at 0, 2 and
    // 4.
    scheduleExplosions(2 * bombsCount - 1);
}

void SuperiorTrialPlayerRandomEvents::scheduleExplosions(float until) {
    for (float time = 0; time < until; time += wavePause)
        for (int i = 0; i < explosionsInWave; i++) after(time, "SpawnPreExplosion");
}

void SuperiorTrialPlayerRandomEvents::SpawnPreExplosion() {
    const Vec2 place = randomWithin({maxRandomExplosionX, maxRandomExplosionY});
    copyInLevel(preExplosionTemplate, place);
    // The blast gets the same place as its warning, one second later.
    SpawnExp(warningTime, explosionTemplate, place);
}

Routine SuperiorTrialPlayerRandomEvents::SpawnExp(float delay, Ref<Object> explToSpawn, Vec2 spawnLocation) {
    co_await seconds(delay);
    // Asked again after the wait, since the duel may have ended during the warning.
    if (!ended()) copyInLevel(explToSpawn, spawnLocation);
}

void SuperiorTrialPlayerRandomEvents::Volcano() {
    if (ended()) return;
    announce(4);
    findObject("Volcano")->get<SuperiorTrialPlayerVolcano>()->StartVolcanoing();
}

// ---- Their ends

void SuperiorTrialPlayerRandomEvents::DestroySpawnedWalls() {
    randomEventText->text = "";
    // SpawnWalls keeps no list of its walls, so they are found by tag, and anything else with that
    // tag goes too.
    for (const Ref<Object>& wall : findAllTagged(pieceTag)) destroy(wall);
}

void SuperiorTrialPlayerRandomEvents::DestroyTeleportWalls() {
    randomEventText->text = "";
    CanTeleport = false;
    borders->setOn(true);
    postTeleport->setOn(true);
}

void SuperiorTrialPlayerRandomEvents::DestroyBouncyBullets() {
    randomEventText->text = "";
    IsBouncy = false;
}

void SuperiorTrialPlayerRandomEvents::DestroyRandomExplosions() {
    randomEventText->text = "";
    // Drops only the waves that haven't begun yet.
    cancelTimers("SpawnPreExplosion");
}

void SuperiorTrialPlayerRandomEvents::DestroyVolcano() {
    randomEventText->text = "";
    findObject("Volcano")->get<SuperiorTrialPlayerVolcano>()->StopVolcanoing();
}

// ---- Explosions and the volcano

void SuperiorTrialPlayerRandomExplosion::overlapEnter(const Overlap& overlap) {
    if (Ref<Duellist> duellist = overlap.other.get<Duellist>()) duellist->TakeDamage(float(damage));
}

void SuperiorTrialPlayerVolcano::StartVolcanoing() {
    isVolcanoing = true;
    shake = shakeTime;
    timer = 0;
    jitter(mainCamera()->object(), shake, {shakeAmount, shakeAmount, 0});
    if (smoke) smoke->setOn(true);
}

void SuperiorTrialPlayerVolcano::StopVolcanoing() {
    isVolcanoing = false;
    shake = 0;
    if (smoke) smoke->setOn(false);
}

void SuperiorTrialPlayerVolcano::frame() {
    if (!isVolcanoing) return;
    shake = std::max(shake - frameTime(), 0.0f);
    timer += frameTime();
    if (timer < timeBetween) return;
    // Reset before the roll, so a miss costs a full wait as well. The roll is 0 to 99, and 0 to 74
    // throws a ball.
    timer = 0;
    if (randomInt(0, 100) >= projectileChance) return;
    const Vec2 off{randomFloat(-projectileReach, projectileReach), 0};
    Ref<Object> ball = copyInLevel(projectile, flat(object().position()) + off);
    ball->get<Body>()->velocity = {0, -projectileSpeed};
    destroyAfter(ball, projectileLife);
}

void SuperiorTrialPlayerVolcanoProjectile::HandleCollision(Object& other) {
    const bool duellist = bool(other.get<Duellist>());
    if (duellist) pushAround(other);
    // Bullets burst the ball too. Whatever is neither duellist nor bullet leaves it flying.
    if (!duellist && !other.get<SuperiorTrialPlayerBullet>()) return;
    hit(other);
    burst();
    destroy(object());
}

// ---- Streams and edges

void SuperiorTrialPlayerPushWalls::StartGame() { after(generatorFoundAfter, "FindEventGenerator"); }

void SuperiorTrialPlayerPushWalls::FindEventGenerator() {
    re = findObject("RandomEventsGenerator")->get<SuperiorTrialPlayerRandomEvents>();
}

void SuperiorTrialPlayerPushWalls::overlapStay(const Overlap& overlap) {
    // While teleporting is on the stream rests, so that duellists can reach the edge.
    if (!re || re->CanTeleport) return;
    if (Ref<Duellist> duellist = overlap.other.get<Duellist>())
        duellist->KnockBack({pushDirectionX, pushDirectionY}, pushForce);
}

void SuperiorTrialPlayerTeleportWalls::StartGame() { after(generatorFoundAfter, "FindEventGenerator"); }

void SuperiorTrialPlayerTeleportWalls::FindEventGenerator() {
    re = findObject("RandomEventsGenerator")->get<SuperiorTrialPlayerRandomEvents>();
}

void SuperiorTrialPlayerTeleportWalls::ChangeBulletTags(const std::string& playerTag) {
    // Things that share the duellist's tag but carry no bullet are passed over.
    for (const Ref<Object>& one : findAllTagged(playerTag))
        if (Ref<SuperiorTrialPlayerBullet> bullet = one->get<SuperiorTrialPlayerBullet>())
            bullet->beAnyones();
}

void SuperiorTrialPlayerTeleportWalls::overlapEnter(const Overlap& overlap) {
    Ref<Duellist> duellist = overlap.other.get<Duellist>();
    if (!re || !duellist) return;
    // Done in both cases below, whether the duellist crosses or is only put back.
    ChangeBulletTags(overlap.other.tag);
    // The shift from this edge, added to where the duellist is. With the defaults, (-6, -3)
    // becomes (4.5, 2.5) when crossing, and (2.4, 1.4) when put back with the factor 0.8.
    const Vec2 way{maxTeleportX, maxTeleportY};
    const Vec2 place = flat(overlap.other.position());
    if (re->CanTeleport) {
        overlap.other.setPosition(deep(place + way));
        duellist->KnockBack(-way, blastForce);
    } else {
        overlap.other.setPosition(deep(place + way * multiplierToTeleportInBounds));
    }
}

}  // namespace shooting::superior_trial

/*
 * Runs the power zone as a loop of named timers: StartGame collects the allowed powers,
 * GeneratePowerUp opens the zone with one of them, and EndPowerUp closes it and sets the next
 * opening. The open power is kept as a member pointer in powerUpCallback, which is Empty while the
 * zone is closed, so whoever enters can be passed to it at any time. Effects are written into the
 * fields of Duellist and taken back by RefreshStats. StopPowerUps, StartPowerUp and CancelPowerUp
 * drive the same steps without the timers.
 */
#include "games/shooting/superior_trial/power_ups.h"

#include "engine/physics/events.h"
#include "engine/physics/search.h"
#include "games/shooting/superior_trial/duel.h"

namespace shooting::superior_trial {
namespace {
using Manager = SuperiorTrialPlayerPowerUpManager;
struct PowerUp {
    const char *name, *tutorialName;
    bool SuperiorTrialPlayerMenuSettings::*option;
    int icon;
    Manager::PowerUpCall effect;
};
// icon is an index into PowerupIcons and voices, whose order differs from this table: health
// stands third here but has icon 0. name goes into PowerUpNames, while StartPowerUp matches
// tutorialName.
constexpr PowerUp powerUps[] = {
    {"IncreasedDamage", "DamageIncrease", &SuperiorTrialPlayerMenuSettings::increasedDamage, 1,
     &Manager::DamageIncrease},
    {"CooldownReduction", "CooldownReduction", &SuperiorTrialPlayerMenuSettings::cooldownReduction, 2,
     &Manager::CooldownReduction},
    {"HealthRegen", "HealthRegeneration", &SuperiorTrialPlayerMenuSettings::healthRegen, 0,
     &Manager::HealthRegeneration},
    {"TripleBullet", "TripleShooting", &SuperiorTrialPlayerMenuSettings::tripleBullet, 3,
     &Manager::TripleShooting},
    {"Shield", "Shield", &SuperiorTrialPlayerMenuSettings::shield, 4, &Manager::Shield}};

constexpr float charactersAfter = 0.5f, iconShownAfter = 0.15f, iconHiddenAfter = 0.05f;
}  // namespace

// ---- The cycle

void SuperiorTrialPlayerPowerUpManager::StartGame() {
    CheckPowerUpStatus();
    scoreCounter = findOne<SuperiorTrialPlayerScoreCounter>();
    powerUpCallback = &Manager::Empty;
    powerUpIsOn = false;
    after(charactersAfter, "GetCharacters");
    after(randomFloat(minBreakDuration, maxBreakDuration), "GeneratePowerUp");
}

void SuperiorTrialPlayerPowerUpManager::CheckPowerUpStatus() {
    PowerUpNames.clear();
    GoodPowerupIcons.clear();
    for (const PowerUp& one : powerUps) {
        // Both lists grow together, so one powerUpIndex fits either of them.
        if (!(settings().*one.option)) continue;
        PowerUpNames.push_back(one.name);
        GoodPowerupIcons.push_back(PowerupIcons[one.icon]);
    }
}

void SuperiorTrialPlayerPowerUpManager::GetCharacters() {
    player = findOne<SuperiorTrialPlayerPlayer>()->object();
    if (!settings().in(level::tutorial)) enemy = findOne<SuperiorTrialPlayerEnemy>()->object();
}

void SuperiorTrialPlayerPowerUpManager::GeneratePowerUp() {
    powerUpIsOn = true;
    powerUpIndex = PowerUpNames.empty() ? 0 : randomInt(0, int(PowerUpNames.size()));
    if (!PowerUpNames.empty()) {
        for (const PowerUp& one : powerUps)
            if (PowerUpNames[powerUpIndex] == one.name) powerUpCallback = one.effect;
        // Those already inside get the power now, since overlapEnter comes only for those who
        // enter later.
        CheckIfInTheZone();
        open();
    }
    // With the default ranges the zone is open for 7 to 10 seconds and closed for 4 to 7, so one
    // opening follows the last by 11 to 17 seconds.
    const float duration = randomFloat(minPowerUpDuration, maxPowerUpDuration);
    if (scoreCounter) scoreCounter->PowerZoneTotalTime(duration);
    after(duration, "EndPowerUp");
}

void SuperiorTrialPlayerPowerUpManager::EndPowerUp() {
    CancelPowerUp();
    after(randomFloat(minBreakDuration, maxBreakDuration), "GeneratePowerUp");
}

void SuperiorTrialPlayerPowerUpManager::open() {
    powerupZone->get<Animator>()->trigger("Spawn");
    ActivatePowerUp(iconShownAfter, powerUpIndex, true);
    playOnce(opens);
    // voices follows the full icon list, while powerUpIndex counts in the filtered one. With only
    // the shield switched on, index 0 leads to icon 4 and so to voices[4].
    const auto icon = std::ranges::find(PowerupIcons, GoodPowerupIcons[powerUpIndex]) - PowerupIcons.begin();
    if (speaker) speaker->play(voices[icon]);
}

void SuperiorTrialPlayerPowerUpManager::close() {
    powerupZone->get<Animator>()->trigger("Despawn");
    ActivatePowerUp(iconHiddenAfter, powerUpIndex, false);
}

// The index is passed by value, so a new draw during the wait cannot make this switch another
// icon.
Routine SuperiorTrialPlayerPowerUpManager::ActivatePowerUp(float delay, int index, bool activate) {
    co_await seconds(delay);
    if (!GoodPowerupIcons.empty()) GoodPowerupIcons[index]->setOn(activate);
}

// ---- Who has it

bool SuperiorTrialPlayerPowerUpManager::holds(const Duellist& duellist) const {
    return powerUpIsOn && get<CircleCollider>()->touches(*duellist.boxCollider2D);
}

void SuperiorTrialPlayerPowerUpManager::CheckIfInTheZone() {
    for (const Ref<Collider>& near : collidersInCircle(flat(object().position()), powerUpRadius))
        if (near->object().get<Duellist>()) (this->*powerUpCallback)(near->object());
}

void SuperiorTrialPlayerPowerUpManager::overlapEnter(const Overlap& overlap) {
    if (overlap.other.get<Duellist>()) (this->*powerUpCallback)(overlap.other);
}

void SuperiorTrialPlayerPowerUpManager::overlapExit(const Overlap& overlap) {
    Ref<Duellist> duellist = overlap.other.get<Duellist>();
    if (!duellist) return;
    // Once the zone is closed, CancelPowerUp has already put the stats back.
    if (powerUpIsOn) RefreshStats(overlap.other);
    duellist->isGettingShield = false;
}

// Back to plain values, whatever the roster gave.
void SuperiorTrialPlayerPowerUpManager::RefreshStats(const Ref<Object>& obj) {
    // A null object is passed over, so CancelPowerUp may run before GetCharacters has found
    // anyone.
    Ref<Duellist> duellist = obj ? obj->get<Duellist>() : Ref<Duellist>();
    if (!duellist) return;
    duellist->isTripleShooting = duellist->isGettingShield = false;
    duellist->cooldownReductor = duellist->bulletDamageAmplifier = 1;
    duellist->healthRegenRate = 0;
    if (obj->get<SuperiorTrialPlayerEnemy>()) canGetShield = false;
}

// ---- What it does

void SuperiorTrialPlayerPowerUpManager::HealthRegeneration(Object& character) {
    character.get<Duellist>()->healthRegenRate = healthRegenRate;
}
void SuperiorTrialPlayerPowerUpManager::DamageIncrease(Object& character) {
    character.get<Duellist>()->bulletDamageAmplifier = damageIncreaseRate;
}
void SuperiorTrialPlayerPowerUpManager::CooldownReduction(Object& character) {
    character.get<Duellist>()->cooldownReductor = cooldownReductionRate;
}
void SuperiorTrialPlayerPowerUpManager::TripleShooting(Object& character) {
    character.get<Duellist>()->isTripleShooting = canTripleShoot;
}
void SuperiorTrialPlayerPowerUpManager::Shield(Object& character) {
    canGetShield = true;
    character.get<Duellist>()->isGettingShield = true;
}

// ---- For the tutorial

void SuperiorTrialPlayerPowerUpManager::StopPowerUps() {
    // Only the loop stops here. A zone that is open stays open until CancelPowerUp, and the timer
    // for GetCharacters runs on, because CancelPowerUp needs the player it finds.
    cancelTimers("GeneratePowerUp");
    cancelTimers("EndPowerUp");
}

void SuperiorTrialPlayerPowerUpManager::StartPowerUp(const std::string& powerUpName) {
    // The full list replaces the filtered one, so the table's icon serves directly as
    // powerUpIndex, even for a power that is switched off. No end is timed: the zone stays open
    // until CancelPowerUp.
    GoodPowerupIcons = PowerupIcons;
    powerUpIsOn = true;
    for (const PowerUp& one : powerUps) {
        if (powerUpName != one.tutorialName) continue;
        powerUpIndex = one.icon;
        powerUpCallback = one.effect;
    }
    CheckIfInTheZone();
    open();
}

void SuperiorTrialPlayerPowerUpManager::CancelPowerUp() {
    // Read before the callback is reset. Empty means that nothing was opened, and then close()
    // must not send the picture a "Despawn".
    const bool shown = powerUpCallback != &Manager::Empty;
    powerUpIsOn = false;
    powerUpCallback = &Manager::Empty;
    RefreshStats(player);
    if (!settings().in(level::tutorial)) RefreshStats(enemy);
    if (shown) close();
}

}  // namespace shooting::superior_trial

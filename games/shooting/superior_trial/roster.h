#pragma once
// Who can fight. The child picks one, and the computer draws another.
#include "engine/base/json.h"
#include "engine/draw/picture.h"

namespace shooting::superior_trial {

struct SuperiorTrialPlayerCharacter {
    float maxSpeedX = 8, maxSpeedY = 8;
    float healthRegenRate = 0;  // at each turn
    float bulletDamageAmplifier = 1;
    float cooldownReductor = 1;  // factor on the time between shots
    float shieldPositionX = 0, shieldPositionY = 0;
    float offsetX = 0, offsetY = 0, sizeX = 2.4f, sizeY = 2.2f;  // its collider
    float firePointX = 1.7f, firePointY = 0.1f;
    Picture avatar;
    Ref<Object> bulletTemplate;
    float maxHealth = 100;
    float speed = 150;  // force of the recoil
    float bulletSpeed = 9;
    float bulletDamage = 10;
    float fireRate = 0.8f;  // seconds between shots
    float healthBarPositionY = 0;
    Ref<Object> additionalStuff;  // what it looks like

    RECORD(maxSpeedX, maxSpeedY, healthRegenRate, bulletDamageAmplifier, cooldownReductor, shieldPositionX,
           shieldPositionY, offsetX, offsetY, sizeX, sizeY, firePointX, firePointY, avatar, bulletTemplate,
           maxHealth, speed, bulletSpeed, bulletDamage, fireRate, healthBarPositionY, additionalStuff)
};

constexpr const char* characterKey = "SuperiorTrialCharacterID";
int chosenCharacter();  // the child's, in the roster

}  // namespace shooting::superior_trial

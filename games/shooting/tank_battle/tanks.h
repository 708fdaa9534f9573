/*
 * Declares what can be shot on the field: a common base holds health and armour, and three kinds
 * differ in what happens when health runs out. Callers read the current value and set a new one,
 * and the override decides whether that means a lost level, points or an item. The child's tank
 * also steers its cannon, its speed and one body component per level.
 */
#pragma once
// The child's tank, the others, and the car that carries something useful.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/routine.h"
#include "games/shooting/tank_battle/cannon.h"

namespace shooting::tank_battle {

class BTB_TankObject : public Component {
public:
    int MaxHealth = 1;
    Ref<Object> FX_Explosion, FX_GetHit;  // templates
    Sound soundfx_getHit;

    int CurrentArmor() const { return armor; }
    int CurrentHealth() const { return health; }
    // Ignored unless overridden; of the kinds here only BTB_TankEnemy keeps armour, so for the
    // others CurrentArmor stays 0.
    virtual void setCurrentArmor(int value) {}
    virtual void setCurrentHealth(int value) = 0;
    FIELDS(MaxHealth, FX_Explosion, FX_GetHit, soundfx_getHit)

protected:
    void takeHealth(int value);  // with the sign that it was hit
    void explode();

    int health = 0, armor = 0;
};

// What one level of the child's tank looks like. A new one slides together, an old one flies apart.
class BTB_BodyActive : public Component {
public:
    Ref<Sprite> cannonSprite, bodySprite;
    float offset = 0.5f;

    void Active();
    void Deactive();

    void created() override;
    void disabled() override;
    FIELDS(cannonSprite, bodySprite, offset, Active, Deactive)

private:
    Routine ActiveEffect();
    Routine DeactiveEffect();
    void reset();

    // Resting heights, read once in created; both effects and reset work from them, so they don't
    // drift when an effect is cut short.
    float cannonOriginalPosY = 0, bodyOriginalPosY = 0;
};

class BTB_TankPlayer : public BTB_TankObject {
public:
    static constexpr int highestLevel = 3;
    // Each level takes 0.2 off, so this has to stay above 0.4 for level 3 to keep a positive rate.
    float startFireRate = 0.7f;
    // Level n is at index n - 1, here and in bulletLevels, so both need highestLevel entries.
    std::vector<Ref<BTB_BodyActive>> bodyTankLevels;
    std::vector<Ref<Object>> wheelLevels;  // of levels 1 and 2, of level 3
    std::vector<Ref<Object>> bulletLevels;
    Ref<Object> FX_DownLevel, ShieldPlayer;

    int CurrentLevel() const { return level; }
    void setCurrentLevel(int value);
    void setCurrentHealth(int value) override;
    void StartActiveShield(float time);  // the longest one counts
    void ResetLevelPlayer();

    void created() override;
    void enabled() override;
    void disabled() override;
    void frame() override;
    FIELDS_OF(BTB_TankObject, startFireRate, bodyTankLevels, wheelLevels, bulletLevels, FX_DownLevel,
              ShieldPlayer)

private:
    void LevelUp();
    void LevelDown();
    void ResetSpriteLevel();
    void showShield(bool shown);

    int level = 1;
    // In game time; showShield(false) sets it to 0, so that an old end doesn't lengthen the next
    // shield.
    double shieldEnds = 0;
    Ref<BTB_TankCannonController> cannon;
    Ref<BTB_ControllerInput> tankControlSpeed;
};

class BTB_TankEnemy : public BTB_TankObject {
public:
    enum class TypeEnemy { Normal, Special };
    Ref<Object> shieldObj, FX_Shield_Explosion;
    Ref<Object> specialSign;  // on the one that opens its base
    int Score = 10;
    TypeEnemy typeEnemy = TypeEnemy::Normal;

    void ActiveShield(int strength);
    void SetSpecialEnemy();
    void setCurrentArmor(int value) override;
    void setCurrentHealth(int value) override;
    void Reset();

    // Clears armour, shield and sign, so ActiveShield and SetSpecialEnemy have to be called after
    // the tank is turned on.
    void enabled() override { Reset(); }
    void disabled() override { typeEnemy = TypeEnemy::Normal; }
    FIELDS_OF(BTB_TankObject, shieldObj, FX_Shield_Explosion, specialSign, Score)
};

class BTB_TankItems : public BTB_TankObject {
public:
    void setCurrentHealth(int value) override;

    void enabled() override { health = MaxHealth; }
    FIELDS_OF(BTB_TankObject)
};

}  // namespace shooting::tank_battle

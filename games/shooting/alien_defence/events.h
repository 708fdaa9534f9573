/*
 * Holds the hub of signals through which the parts of the game reach each other without direct
 * links, a base class for components of which one instance serves all, and the keys of the stored
 * settings. Raisers and listeners both go through AD_EventManager::Instance(), so they share one
 * hub for the whole run.
 */
#pragma once
// What the parts of the game tell each other, and what they keep in the stored settings.
#include "engine/base/log.h"
#include "engine/base/names.h"
#include "engine/world/signal.h"

namespace shooting::alien_defence {

// The order counts: level_maker.cpp looks up its measures by these numbers, so a new kind needs
// its entry at the same place there.
enum class AD_EnemyType {
    NORMAL_ON_GROUND,
    BIG_ON_GROUND,
    MELEE_ON_GROUND,
    BOOM,
    NORMAL_ON_AIR,
    BIG_ON_AIR,
    SHIP
};
enum class AD_Events { EXPLODE = 4, ENEMY_BULLET_COLLIDE, HUMAN_BULLET_COLLIDE };  // kinds of effects

struct AD_EventManager {
    Signal<Object&> OnHelperDetectEnemy, OnEnemyDisappearAwayHelperVision;
    Signal<AD_Events, Vec2> OnSpawnEffect;
    Signal<int, Vec2> OnSpawnCoin;
    Signal<> OnGetCoin;
    Signal<float> OnGetScore;
    Signal<int> OnHumanWallIsAttack;
    Signal<> OnLoseLevel;

    static AD_EventManager& Instance() {
        static AD_EventManager hub;
        return hub;
    }
};

// The first one of its class that is created is the one that all others reach.
template <class T>
class AD_Singleton {
public:
    static inline Ref<T> Instance;

protected:
    // Entering the same one twice is silent; a different one is only logged, and Instance stays as
    // it was.
    static void enter(T& newcomer) {
        if (!Instance) Instance = newcomer;
        else if (Instance != newcomer)
            logError("Trying to instantiate a second instance of singleton class {0}",
                     newcomer.classInfo().name);
    }
};

namespace AD_Constants {
inline constexpr const char *MENU = "AlienDefenseMenu", *GamePlay = "AlienDefenseGame";
// AD_Menu::ClearSaveGame deletes the stored keys by name, so one added here outlives a wipe until
// it is listed there, too.
inline constexpr const char *LEVEL = "AD_Level", *SCORE = "AD_Score", *COIN = "AD_Coin";
inline constexpr const char* GO_TO_SHOP = "AD_GoToShop";
inline constexpr const char *PLAYER_UPGRADE = "AD_PlayerUpgrade", *HELPER_UPGRADE = "AD_HelperUpgrade",
                            *MISSILE_UPGRADE = "AD_MissileUpgrade", *GRENADE_UPGRADE = "AD_GrenadeUpgrade";
inline constexpr const char *HELPER_UPGRADE_UNLOCK = "AD_HelperUpgradeUnlock",
                            *MISSILE_UPGRADE_UNLOCK = "AD_MissileUpgradeUnlock",
                            *GRENADE_UPGRADE_UNLOCK = "AD_GrenadeUpgradeUnlock";
inline constexpr const char *ENEMIES_DEAD = "AD_EnemiesDead", *GRENADES_USED = "AD_GrenadeUsed",
                            *MISSILES_USED = "AD_MissilesUsed", *COINS_REACHED = "AD_CoinsReached";
// The menu's pictures and the enum below both go by position; a medal put in the middle would
// shift those after it.
inline constexpr const char* MEDALS[] = {
    "AD_First Blood",         "AD_Collect 200 coins",   "AD_Collect 500 coins", "AD_Destroy 100 enemies",
    "AD_Destroy 300 enemies", "AD_Destroy 600 enemies", "AD_Win 7 levels",      "AD_Win all levels",
    "AD_Launch 10 grenades",  "AD_Launch 30 missiles"};
}  // namespace AD_Constants

// By their place in that list.
enum Medal {
    firstBlood,
    coins200,
    coins500,
    aliens100,
    aliens300,
    aliens600,
    won7,
    wonAll,
    grenades10,
    missiles30
};

// A card's cost, powers, signs and upgradeIcon are read at 0 to 5, so each needs six entries.
inline constexpr int topUpgrade = 6;
int upgradeLevel(const char* key);  // 0 to 6, whatever is stored

}  // namespace shooting::alien_defence

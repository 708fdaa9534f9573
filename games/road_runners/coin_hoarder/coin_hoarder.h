/*
 * Declares the manager that ties a level together: it owns the configurations, the templates and
 * one pool for each template used. Other code reaches it through game(), asks it for pieces with
 * the take methods and reports events such as damage or the finish back to it. Pieces are not
 * created one by one but taken from pools, and all() walks those same pools to find what is out at
 * the moment. The level's configuration is set in begin(), so kinds may be drawn only after that.
 */
#pragma once
// Coin hoarder: a cart gathers a stack of coins, feeds piggy banks that bar its way, and buys a tank for the
// last stretch.
#include "engine/ui/slider.h"
#include "games/kit/name_has.h"
#include "games/road_runners/coin_hoarder/battle.h"
#include "games/road_runners/coin_hoarder/platforms.h"
#include "games/road_runners/coin_hoarder/player.h"
#include "games/road_runners/coin_hoarder/street.h"
#include "games/road_runners/road_kit/ingame.h"
#include "games/road_runners/road_kit/items.h"

namespace road_runners::coin_hoarder {

class CH_IngameManager : public IngameManager {
public:
    int initialPlatformAmount = 5;
    // Units a second; a bullet multiplies it by the frame time.
    int bulletMovementSpeed = 70;
    std::vector<CH_LevelConfiguration> listLevelConfiguration;
    std::vector<CH_EndPathConfiguration> listEndPathConfiguration;
    Ref<CH_PlayerController> PlayerController;
    Ref<CH_FinishPlatformController> FinishPlatformController;
    Ref<CameraRootController> cameraRoot;
    Ref<Street> street;
    Ref<ModePanel> magnetMode, shieldMode;
    int magnetModeActiveTime = 15,
        shieldModeActiveTime = 10;  // seconds; each lasts as long as the other says
    Ref<Object> healthPanel;
    Ref<ProgressBar> healthSlider;

    // ---- Templates
    Ref<CH_PlatformController> platformControllerTemplate;
    Ref<CH_CornerPlatformController> leftCornerPlatformControllerTemplate,
        rightCornerPlatformControllerTemplate;
    Ref<CH_HammerController> hammerControllerTemplate;
    Ref<CH_BulletController> bulletControllerTemplate;
    // In the lists searched by kind, the first entry also stands in for a kind that has no
    // template, so they must not be empty.
    std::vector<Ref<ItemController>> itemControllerTemplates;
    std::vector<Ref<CH_CoinController>> coinControllerTemplates;
    std::vector<Ref<CH_BlockerController>> blockerControllerTemplates;
    std::vector<Ref<CH_PiggyBankController>> piggyBankControllerTemplates;
    std::vector<Ref<CH_ObstacleController>> obstacleControllerTemplates;
    std::vector<Ref<CH_TankController>> tankControllerTemplates;
    std::vector<Ref<CH_TowerController>> towerControllerTemplates;

    Ref<Particles> piggyBankEffect, blastEffect, towerEffect, towerBodyEffect, bulletEffect;
    Sound collectCoinObject, addingCoinObject, piggyBankExploded, coinsLost, playerExploded, enableMagnetMode,
        enableShieldMode, shootBullet, objectTakeDamage, objectExploded, towerBodyExploded;

    // Width, height and length of a platform. The default is replaced in created() by the measured
    // size of the road.
    Vec3 PlatformSize{12, 0.6f, 20};

    // ---- The road
    void CreateNextPlatform();
    template <class T>
    Ref<T> take(const Ref<T>& source, Vec3 place, Quat turn = Quat(1, 0, 0, 0)) {
        // The pool is made the first time a template is used and found again afterwards. Each
        // template has its own, even where two share a kind.
        Pool& pool = pools.try_emplace(source.get(), Ref<Object>(source->object())).first->second;
        // The piece may have been used before and keep its old state, so callers have to set up
        // whatever matters, as takePlatform() does with the sides.
        return pool.take(place, turn)->template get<T>();
    }
    // All that are out now.
    template <class T>
    std::vector<Ref<T>> all(const std::vector<Ref<T>>& templates) const {
        // A template that was never taken has no pool yet and is skipped. The result is a list of
        // its own, so pieces may be switched off while walking it.
        std::vector<Ref<T>> found;
        for (auto& source : templates)
            if (const auto pool = pools.find(source.get()); pool != pools.end())
                for (auto& one : pool->second.inUse()) found.push_back(one->template get<T>());
        return found;
    }
    Ref<CH_PlatformController> takePlatform(Vec3 place, Quat turn);
    Ref<CH_CoinController> takeCoin(CH_CoinType type, Vec3 place, Quat turn = Quat(1, 0, 0, 0));
    Ref<ItemController> takeItem(ItemController::ItemType type, Vec3 place, Quat turn);
    Ref<CH_PiggyBankController> takePiggyBank(Vec3 place, Quat turn);
    Ref<CH_ObstacleController> takeObstacle(Vec3 place, Quat turn);
    Ref<CH_TankController> takeTank(CH_TankType type, Vec3 place, Quat turn);
    Ref<CH_TowerController> takeTower(CH_TowerType type, Vec3 place, Quat turn);
    // Draws anew on each call, so two calls in a row may give different kinds. Keep the result if
    // several coins should match.
    CH_CoinType GetCoinType() const { return drawnKind(currentLevelConfigs.listCoinConfiguration); }
    CH_CoinType GetInitCoinType() const { return drawnKind(currentLevelConfigs.listInitCoinConfiguration); }

    // ---- What happens on it
    void turnCamera(Vec3 forward);
    void heardCoin(int below);  // the higher the stack, the higher it sounds
    void startShield();
    void endModes();
    void UpdateHealthSlider(float health, float most);
    Ref<CH_TankController> fightingTank() const;
    void markTank(int step);  // that a button buys: the next one to the left or right
    Ref<CH_TankController> markedTank;
    // The reference may point to another object once a tank starts to fight or explodes, so ask
    // again instead of keeping it.
    const Object& steered() const;  // the cart, later the tank
    float offMiddle() const;        // of the road, that one

    void created() override;
    void begin(int level) override;
    void PlayingGame() override;
    void CompletedLevel() override;
    void pickedUp(ItemController& item) override;
    bool magnetic() const override { return magnetMode->lasts(); }
    bool leftBehind(const Object& thing) const override;
    void OnShieldEnd();
    FIELDS_OF(IngameManager, initialPlatformAmount, bulletMovementSpeed, listLevelConfiguration,
              listEndPathConfiguration, PlayerController, FinishPlatformController, cameraRoot, street,
              magnetMode, shieldMode, magnetModeActiveTime, shieldModeActiveTime, healthPanel, healthSlider,
              platformControllerTemplate, leftCornerPlatformControllerTemplate,
              rightCornerPlatformControllerTemplate, hammerControllerTemplate, bulletControllerTemplate,
              itemControllerTemplates, coinControllerTemplates, blockerControllerTemplates,
              piggyBankControllerTemplates, obstacleControllerTemplates, tankControllerTemplates,
              towerControllerTemplates, piggyBankEffect, blastEffect, towerEffect, towerBodyEffect,
              bulletEffect, collectCoinObject, addingCoinObject, piggyBankExploded, coinsLost, playerExploded,
              enableMagnetMode, enableShieldMode, shootBullet, objectTakeDamage, objectExploded,
              towerBodyExploded, OnShieldEnd)

private:
    void placeCorner(CH_PlatformController& before);

    // The key is the address of the template component, so a template must stay in place as long
    // as its pool is used. A map also keeps references to a pool valid while others are added.
    std::map<const Component*, Pool> pools;  // by template
    CH_LevelConfiguration currentLevelConfigs;
    std::vector<CH_PlatformParams> listPlatformParams;
    // The next entry to lay; when it equals the size of the list, only the finish is left.
    size_t platformParamsIndex = 0;
    // The middle of the next platform, not its edge, and the way the road runs there.
    Vec3 nextPlatformPos{0}, nextPlatformForwardDir{0, 0, 1};
    // Above zero for a right corner and below for a left one.
    int cornerPlatformTurn = 1;
    // Starts at the second tank from the left and is kept between calls, so markTank(0) marks the
    // present one again without moving.
    int marked = 1;  // of the tanks, from the left
};

// The cast is unchecked: the current manager must exist and be of this class, so this is for use
// inside this game's levels.
inline CH_IngameManager& game() { return static_cast<CH_IngameManager&>(*IngameManager::any); }

// There is one shared object for each effect, and it is moved to the new place. Two blasts in
// quick succession therefore use the same particles, not two sets.
inline void playAt(const Ref<Particles>& effect, Vec3 place) {
    effect->object().setPosition(place);
    effect->play();
}

}  // namespace road_runners::coin_hoarder

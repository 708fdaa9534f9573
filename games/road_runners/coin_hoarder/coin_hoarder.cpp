/*
 * Builds the road of a level piece by piece and handles what happens on it. begin() picks the
 * configuration, draws the player's figures and the list of platforms, and lays the first few;
 * later calls of CreateNextPlatform continue from the stored place, direction and index until the
 * finish is put down. Platforms, items, tanks and towers come out of pools through take(), mostly
 * after a template of the right kind is chosen. The rest decides who is being steered, what a
 * picked-up item starts, and when the level is completed.
 */
#include "games/road_runners/coin_hoarder/coin_hoarder.h"

#include "games/road_runners/road_kit/characters.h"
#include "games/road_runners/road_kit/levels.h"

namespace road_runners::coin_hoarder {

namespace {
constexpr float itemGone = 15;

constexpr float markedSize = 1.3f;

constexpr float pitchStep = 0.03f, highest = 2;

// Returns the first template of that kind, or the first of the list if none matches, so the list
// must not be empty. The result refers into the list and is no copy.
template <class T, class Kind>
const Ref<T>& ofKind(const std::vector<Ref<T>>& templates, Kind T::*field, Kind kind) {
    const auto found = std::ranges::find_if(templates, [&](auto& one) { return (*one).*field == kind; });
    return found == templates.end() ? templates.front() : *found;
}
}  // namespace

// ---- The level

void CH_IngameManager::created() {
    IngameManager::created();
    // The size is measured from the road's mesh and replaces the default, so it has to be known
    // before begin() lays platforms with it.
    PlatformSize = platformControllerTemplate->road->get<Model>()->mesh.bounds().size();
    healthPanel->setOn(false);
}

void CH_IngameManager::begin(int level) {
    IngameManager::begin(level);
    // Must come before the platforms are drawn and laid, as the kinds of coins, piggy banks and
    // obstacles are drawn from this copy.
    currentLevelConfigs = recordFor(CurrentLevel, listLevelConfiguration);
    const CH_LevelConfiguration& config = currentLevelConfigs;
    PlayerController->playerParams = {
        .PlayerMovementSpeed = float(drawn(config.minPlayerMovementSpeed, config.maxPlayerMovementSpeed)),
        .PlayerSteeringSpeed =
            randomFloat(float(config.minPlayerSteeringSpeed), float(config.maxPlayerSteeringSpeed)) * 1.3f,
        .InitCoinAmount = drawn(config.minInitCoinAmount, config.maxInitCoinAmount)};
    street->enter(CurrentLevel);
    listPlatformParams = drawnPlatforms(config);
    // The first platform is centred on the player.
    nextPlatformPos = player->position();
    for (int i = 0; i < initialPlatformAmount; i++) CreateNextPlatform();
}

// Lays one platform centred on nextPlatformPos and moves that on by a full length, 20 by default.
// When the list is used up it puts down the finish instead.
void CH_IngameManager::CreateNextPlatform() {
    const Vec3 half = nextPlatformForwardDir * (PlatformSize.z / 2);
    if (platformParamsIndex == listPlatformParams.size()) {
        // Calls made after the finish is down change nothing.
        if (FinishPlatformController->object().on()) return;
        // nextPlatformPos is where the middle of another platform would be, so half a length back
        // is the edge where the road ends.
        FinishPlatformController->object().setPosition(nextPlatformPos - half);
        FinishPlatformController->object().setTurn(turnAlong(nextPlatformForwardDir));
        FinishPlatformController->object().setOn(true);
        return FinishPlatformController->OnSetup(recordFor(CurrentLevel, listEndPathConfiguration));
    }
    const Ref<CH_PlatformController> platform =
        takePlatform(nextPlatformPos, turnAlong(nextPlatformForwardDir));
    platform->OnSetup(listPlatformParams[platformParamsIndex]);
    nextPlatformPos += half * 2.0f;
    platformParamsIndex++;
    // The index has already moved on, so this looks at the following entry. If that one is marked,
    // the corner goes in now and the marked platform is laid beyond it in the new direction.
    if (platformParamsIndex < listPlatformParams.size() &&
        listPlatformParams[platformParamsIndex].IsLastPlatformOfPath)
        placeCorner(*platform);
}

void CH_IngameManager::placeCorner(CH_PlatformController& before) {
    // Corners alternate. The value starts at 1 and is flipped before use, so the first one turns
    // left.
    cornerPlatformTurn = -cornerPlatformTurn;
    before.dress(cornerPlatformTurn > 0, cornerPlatformTurn < 0);  // on the inside the road goes on
    const Object& from = before.object();
    const Ref<CH_CornerPlatformController> corner = take(
        cornerPlatformTurn < 0 ? leftCornerPlatformControllerTemplate : rightCornerPlatformControllerTemplate,
        from.position() + from.forward() * (PlatformSize.z / 2), from.turn());
    // Replaces the place that was worked out for going straight on, so this has to run after
    // CreateNextPlatform has moved it.
    nextPlatformPos = corner->NextPlatformPosition(PlatformSize.z / 2);
    nextPlatformForwardDir = corner->GetForwardDirection();
}

// ---- Pieces

Ref<CH_PlatformController> CH_IngameManager::takePlatform(Vec3 place, Quat turn) {
    const Ref<CH_PlatformController> platform = take(platformControllerTemplate, place, turn);
    // A platform from the pool may still lack the side that placeCorner() took off, so both are
    // put back.
    platform->dress(true, true);
    return platform;
}
Ref<CH_CoinController> CH_IngameManager::takeCoin(CH_CoinType type, Vec3 place, Quat turn) {
    return take(ofKind(coinControllerTemplates, &CH_CoinController::coinType, type), place, turn);
}
Ref<ItemController> CH_IngameManager::takeItem(ItemController::ItemType type, Vec3 place, Quat turn) {
    return take(ofKind(itemControllerTemplates, &ItemController::itemType, type), place, turn);
}
Ref<CH_PiggyBankController> CH_IngameManager::takePiggyBank(Vec3 place, Quat turn) {
    return take(ofKind(piggyBankControllerTemplates, &CH_PiggyBankController::piggyBankType,
                       drawnKind(currentLevelConfigs.listPiggyBankConfiguration)),
                place, turn);
}
Ref<CH_ObstacleController> CH_IngameManager::takeObstacle(Vec3 place, Quat turn) {
    const CH_ObstacleType type = drawnKind(currentLevelConfigs.listObstacleConfiguration);
    // Several templates may share a type, and one of them is picked at random. Each type that can
    // be drawn needs at least one.
    std::vector<Ref<CH_ObstacleController>> variants;
    for (auto& one : obstacleControllerTemplates)
        if (one->obstacleType == type) variants.push_back(one);
    return take(pick(variants), place, turn);
}
Ref<CH_TankController> CH_IngameManager::takeTank(CH_TankType type, Vec3 place, Quat turn) {
    return take(ofKind(tankControllerTemplates, &CH_TankController::tankType, type), place, turn);
}
Ref<CH_TowerController> CH_IngameManager::takeTower(CH_TowerType type, Vec3 place, Quat turn) {
    return take(ofKind(towerControllerTemplates, &CH_TowerController::towerType, type), place, turn);
}

// A tank counts from the driver's jump until it explodes, and still does after crossing the
// finish. With none the result is empty.
Ref<CH_TankController> CH_IngameManager::fightingTank() const {
    const std::vector<Ref<CH_TankController>> tanks = all(tankControllerTemplates);
    const auto found = std::ranges::find_if(tanks, [](auto& tank) { return tank->fights(); });
    return found == tanks.end() ? Ref<CH_TankController>() : *found;
}

// Sorts the tanks that are out from left to right on each call, then moves the mark and stops at
// the ends: with three tanks, a step of 1 from index 2 stays at 2. At least one tank must be out.
void CH_IngameManager::markTank(int step) {
    std::vector<Ref<CH_TankController>> tanks = all(tankControllerTemplates);
    std::ranges::sort(tanks, {},
                      [&](auto& tank) { return PlayerController->offMiddle(tank->object().position()); });
    marked = std::clamp(marked + step, 0, int(tanks.size()) - 1);
    markedTank = tanks.at(marked);
    for (auto& tank : tanks) tank->canvasTrans->setLocalScale(tank == markedTank ? markedSize : 1);
}

const Object& CH_IngameManager::steered() const {
    const Ref<CH_TankController> tank = fightingTank();
    return tank ? tank->object() : PlayerController->object();
}
float CH_IngameManager::offMiddle() const { return PlayerController->offMiddle(steered().position()); }

// ---- Play

void CH_IngameManager::PlayingGame() {
    IngameManager::PlayingGame();
    PlayerController->PlayerLiving();
}

void CH_IngameManager::turnCamera(Vec3 forward) { cameraRoot->turnTo(forward); }

void CH_IngameManager::heardCoin(int below) {
    // The pitch rises by 0.03 for each coin below: ten give 1.3, and from 34 on it stays at 2.
    playOnce(collectCoinObject, 1, std::min(1 + pitchStep * float(below), highest));
}

bool CH_IngameManager::leftBehind(const Object& thing) const {
    const Vec3 way = player->position() - thing.position();  // it spins, and has no direction of its own
    // Distance alone would also drop things that are still far ahead, so the player must be beyond
    // them along the road as well.
    return glm::length(way) > itemGone && dot(way, PlayerController->CurrentForwardDir) > 0;
}

void CH_IngameManager::pickedUp(ItemController& item) {
    switch (item.itemType) {
        case ItemController::ItemType::COIN:
            return IngameManager::pickedUp(item);
        case ItemController::ItemType::MAGNET:
            playOnce(enableMagnetMode);
            return magnetMode->start(float(shieldModeActiveTime));
        case ItemController::ItemType::SHIELD:
            playOnce(enableShieldMode);
            return startShield();
    }
}

void CH_IngameManager::startShield() {
    shieldMode->start(float(magnetModeActiveTime));
    // Stays on until OnShieldEnd() switches it off again.
    PlayerController->ActiveShieldMode(true);
}
void CH_IngameManager::OnShieldEnd() { PlayerController->ActiveShieldMode(false); }

void CH_IngameManager::endModes() {
    magnetMode->end();
    shieldMode->end();
}

void CH_IngameManager::UpdateHealthSlider(float health, float most) {
    // Hidden since created(), the panel appears with the first report, which a tank sends when its
    // driver jumps in.
    healthPanel->setOn(true);
    healthSlider->value = health / most;
}

void CH_IngameManager::CompletedLevel() {
    // Further reports of the finish are dropped once the level no longer runs.
    if (!running()) return;
    const Vec3 line = FinishPlatformController->finishLineTrans->position();
    for (auto& effect : confettiEffects) effect->object().setPosition(line);
    PlayerController->PlayerCompletedLevel();
    IngameManager::CompletedLevel();
}

}  // namespace road_runners::coin_hoarder

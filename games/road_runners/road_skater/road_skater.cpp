#include "games/road_runners/road_skater/road_skater.h"

#include "games/kit/runner_sounds.h"
#include "games/road_runners/road_kit/levels.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners::road_skater {

namespace {
constexpr size_t emptySections = 3;
constexpr float sectionBehind = 50, thingBehind = 25, itemBehind = 20;
constexpr float musicVolume = 0.3f, musicFade = 0.5f;

void giveBackBehind(Pool& pool, float z) {
    for (auto& one : pool.inUse())
        if (one->position().z <= z) pool.giveBack(one);
}
}  // namespace

// ---- The level

void H_S_IngameManager::created() {
    IngameManager::created();
    sections = Pool(roadSection);
    coins = Pool(coinItem);
    magnets = Pool(magnetItem);
    shields = Pool(shieldItem);
    for (auto& one : vehicles) traffic.emplace_back(one);
    for (auto& one : obstacles) hindrances.emplace_back(one);
}

void H_S_IngameManager::begin(int level) {
    IngameManager::begin(level);
    config = recordFor(CurrentLevel, listLevelConfiguration);
    const Town& town = *towns[(CurrentLevel - 1) % towns.size()];
    Town::EnvironmentType = town.environmentType;
    const Color evening = evenings[(CurrentLevel - 1) / towns.size() % evenings.size()];
    town.enter(evening);
    sea->color = mix(Color::white, Color(evening.r, evening.g, evening.b, 1), evening.a / 2);
    musicSource->clip = town.music;
    for (auto& one : town.object().children()) grounds.emplace_back(one);

    skater->MovementSpeed = float(drawn(config.minPlayerMovementSpeed, config.maxPlayerMovementSpeed));
    skater->SteeringSpeed = randomFloat(config.minPlayerSteeringSpeed, config.maxPlayerSteeringSpeed);
    skater->lifeAmount = config.playerLifeAmount;
    roads = drawnRoads(config);
    nextLevelText->text = std::to_string(CurrentLevel + 1);
    showLives(skater->lifeAmount);
    for (int i = 0; i < initialRoadAmount; i++) CreateNextRoad(i >= int(emptySections));
}

void H_S_IngameManager::PlayingGame() {
    if (IsRevived) {
        skater->lifeAmount = config.playerLifeAmount;
        showLives(skater->lifeAmount);
        skater->putBack(skater->ride().place.y);
    }
    musicSource->volume = 0;
    if (IsRevived) musicSource->resume();
    else musicSource->restart();
    change(*musicSource, musicSource->volume, musicVolume, musicFade).alone();
    IngameManager::PlayingGame();
    skater->PlayerLiving();
}

float H_S_IngameManager::finishZ() const { return roadLength * (float(roads.size()) - 0.5f); }

// The finish road comes once, after the last section.
void H_S_IngameManager::CreateNextRoad(bool isCreateObjects) {
    if (finishLaid) return;
    if (roadParamIndex == roads.size()) {
        finishLaid = true;
        copy(finishRoad, nextRoadPosition);
        for (auto& effect : confettiEffects)
            effect->object().setPosition(nextRoadPosition - Vec3(0, 0, roadLength / 2));
        for (int i = 0; i < 8; i++) layGrounds(nextRoadPosition + Vec3(0, 0, roadLength * float(i)));
        return;
    }
    sections.take(nextRoadPosition);
    layGrounds(nextRoadPosition);
    if (isCreateObjects) layObjects(roads[roadParamIndex], nextRoadPosition);
    nextRoadPosition.z += roadLength;
    roadParamIndex++;
}

void H_S_IngameManager::layGrounds(Vec3 middle) {
    for (float side : {-1.0f, 1.0f})
        grounds[randomInt(0, int(grounds.size()))].take(middle + Vec3(side * roadWidth / 2, 0, 0),
                                                        turnAbout({0, 1, 0}, side < 0 ? 0 : 180));
}

// Each on a lane of its own.
void H_S_IngameManager::layObjects(const H_S_RoadParametersConfiguration& params, Vec3 middle) {
    std::vector<float> free = shuffled(std::vector(lanes.begin(), lanes.end()));
    const auto lane = [&] {
        const float x = free.back();
        free.pop_back();
        return middle + Vec3(x, 0, 0);
    };
    if (randomFloat() <= config.vehicleFrequency) {
        Ref<Object> vehicle =
            traffic[randomInt(0, int(traffic.size()))].take(lane(), turnAbout({0, 1, 0}, 180));
        vehicle->get<H_S_VehicleController>()->OnSetup(float(params.VehicleMovementSpeed));
    }
    if (randomFloat() <= config.obstacleFrequency) {
        Ref<Object> obstacle = hindrances[randomInt(0, int(hindrances.size()))].take(lane());
        const float room = (roadLength - obstacle->get<BoxCollider3D>()->size.z) / 2;
        obstacle->move({0, 0, randomFloat(-room, room)});
    }
    if (randomFloat() <= config.coinItemFrequency && params.CoinAmount > 0) {
        const Vec3 first = lane();
        for (int i = 0; i < params.CoinAmount; i++) coins.take(first + Vec3(0, 0, coinPlace(i)));
    }
    if (randomFloat() <= config.magnetItemFrequency) magnets.take(lane());
    if (randomFloat() <= config.shieldItemFrequency) shields.take(lane());
}

void H_S_IngameManager::recycle() {
    const float z = player->position().z;
    for (auto& section : sections.inUse())
        if (section->position().z <= z - sectionBehind) {
            CreateNextRoad(true);
            sections.giveBack(section);
        }
    for (auto* pools : {&grounds, &traffic, &hindrances})
        for (Pool& pool : *pools) giveBackBehind(pool, z - thingBehind);
}

bool H_S_IngameManager::leftBehind(const Object& thing) const {
    return thing.position().z <= player->position().z - itemBehind;
}

// ---- Play

void H_S_IngameManager::frame() {
    IngameManager::frame();
    skater->shieldMeshRenderer->setOn(shieldMode->lasts());
    if (!playing()) return;
    levelSlider->value = std::clamp(player->position().z / finishZ(), 0.0f, 1.0f);
    recycle();
}

void H_S_IngameManager::showLives(int lives) {
    for (int i = 0; i < healthPanel->childCount(); i++) {
        healthPanel->child(i).setOn(i < config.playerLifeAmount);
        healthPanel->child(i).child(0).setOn(i < lives);
    }
}

void H_S_IngameManager::pickedUp(ItemController& item) {
    using enum ItemController::ItemType;
    if (item.itemType != SHIELD) road().collect(1);
    switch (item.itemType) {
        case COIN:
            return RunnerSounds::any->PlaySound(RunnerSounds::any->coin);
        case MAGNET:
            playOnce(enableMagnetMode);
            return magnetMode->start(float(config.magnetModeActiveTime));
        case SHIELD:
            playOnce(enableShieldMode);
            return shieldMode->start(float(config.shieldModeActiveTime));
    }
}

// ---- The end

int H_S_IngameManager::score() const { return road().CollectedCoins; }

void H_S_IngameManager::CompletedLevel() {
    if (!playing()) return;
    skater->PlayerCompletedLevel();
    IngameManager::CompletedLevel();
}

void H_S_IngameManager::ended(bool) {
    change(*musicSource, musicSource->volume, 0, musicFade).alone().then(*musicSource, [this] {
        musicSource->pause();
    });
    magnetMode->end();
    shieldMode->end();
}

}  // namespace road_runners::road_skater

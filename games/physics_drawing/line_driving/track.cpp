#include "games/physics_drawing/line_driving/track.h"

#include "engine/physics/events.h"
#include "games/kit/host_level.h"
#include "games/physics_drawing/line_driving/car.h"
#include "games/physics_drawing/line_driving/garage.h"
#include "games/physics_drawing/line_driving/line_driving.h"
#include "games/physics_drawing/line_driving/sounds.h"

namespace physics_drawing::line_driving {

namespace {
constexpr float shifts[] = {0, 1, 2};  // by difficulty: how far a gap wanders up or down at most
constexpr float spawnAhead = 4;        // units before a column
constexpr float secondCoin = 3;        // units behind the first one

float x(const Ref<Object>& object) { return object->position().x; }
float halfWidth(const Camera& camera) { return camera.size * camera.aspect(); }
void rotate(std::vector<Ref<Object>>& row) { std::rotate(row.begin(), row.begin() + 1, row.end()); }
}  // namespace

// ---- Ground

void LD_Tiling::frame() {
    if (cam->object().position().x < halfWidth(*cam) + x(objectToTile[2]) - spriteWidth / 2 - offsetX) return;
    objectToTile[0]->move({3 * spriteWidth, 0, 0});
    rotate(objectToTile);
}

// ---- Rocks

void LD_ObstacleTiling::started() {
    level = std::clamp(levelToPlay("LineDrivingDifficulty"), 0, 2);
    cam = mainCamera();
    spriteWidth = sRenderer->area().size().x;
    distance = x(obstacleUp[1]) - x(obstacleUp[0]);
    startingPosUp = x(obstacleUp[0]);
    startingPosDown = x(obstacleDown[0]);
}

void LD_ObstacleTiling::frame() {
    if (cam->object().position().x < halfWidth(*cam) + x(obstacleUp[1]) - spriteWidth / 2 + offsetX) return;
    float up = shift();
    auto moveAhead = [&](std::vector<Ref<Object>>& row, float& start) {
        Vec3 place = row[0]->position();
        row[0]->setPosition(
            {start + float(row.size()) * distance + randomFloat(-offset, offset), place.y + up, place.z});
        start += distance;
        rotate(row);
    };
    moveAhead(obstacleUp, startingPosUp);
    moveAhead(obstacleDown, startingPosDown);
}

float LD_ObstacleTiling::shift() const {
    float most = shifts[level];
    float middle = (obstacleUp[0]->position().y + obstacleDown[0]->position().y) / 2;
    return most == 0 ? 0 : std::clamp(middle + randomFloat(-most, most), middles.x, middles.y) - middle;
}

// ---- Fuel and coins

void LD_FuelSpawn::started() { distance = x(ObstacleUp[1]) - x(ObstacleUp[0]); }

void LD_FuelSpawn::frame() {
    if (!car || x(car) < x(ObstacleUp[0]) - spawnAhead) return;
    Vec3 place{x(ObstacleUp[1]) - distance / 2 + randomFloat(-offsetX, offsetX),
               randomFloat(yBorder.x, yBorder.y), 0};
    if (randomInt(0, 2) == 1) {
        copy(fuel, place, object().turn());
    } else {
        copy(coin, place, object().turn());
        copy(coin, place + Vec3(secondCoin, randomInt(-1, 1), 0), object().turn());
    }
    rotate(ObstacleUp);
}

void LD_FuelBoost::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag != "Player") return;
    findOne<LD_FuelManager>()->currentFuel += fuelIncrease;
    destroy(object());
    LD_AudioManager::instance->Play("Fuel");
}

void LD_CoinCollision::started() {
    gameController = findTagged("GameController");
    gc = gameController->get<LD_GameController>();
}

void LD_CoinCollision::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag != "Player") return;
    gc->currentCoins++;
    drivingPurse().add(1);
    destroy(object());
    LD_AudioManager::instance->Play("Coin");
}

}  // namespace physics_drawing::line_driving

/*
 * Keeps a row of track segments in front of the plane: started() lays the first ones, and a
 * physics step lays at most one more, once the plane has passed the mark in playerPosZ. Two timers
 * decide whether that segment is for coins, for bullets or an ordinary one, and a box removes what
 * bears "hole" in its name.
 */
#include "games/shooting/plane_shooter/track.h"

#include "engine/base/random.h"
#include "games/kit/name_has.h"

namespace shooting::plane_shooter {

namespace {
// A third earlier or later.
double nextTime(float mean) { return sceneTime() + mean + randomFloat(-mean / 3, mean / 3); }
}  // namespace

void PlaneCreate::started() {
    for (int i = 0; i < int(createDistInStart / holeLenght); i++)
        copy(pick(holeObj), {0, 0, float(i) * holeLenght}, Quat(1, 0, 0, 0), object());
    player = findTagged("Player");
    playerPosZ = holeLenght;
    timeTemp = sceneTime() + coinTimeCD;
    timeTempBullet = sceneTime() + bulletCD;
}

void PlaneCreate::physicsStep() {
    if (sceneTime() > timeTemp) {
        coinsEnd = sceneTime() + coinTime;
        timeTemp = nextTime(coinTimeCD);
    }
    if (const float distance = player->position().z; distance > playerPosZ) layNext(distance);
    if (sceneTime() > timeTempBullet) {
        bulletDO = true;
        timeTempBullet = nextTime(bulletCD);
    }
}

void PlaneCreate::layNext(float distance) {
    // With 15 and 150 this is 135, so passing 15 puts a segment at 150, right after the last of
    // started(), which lies at 135.
    const float ahead = holeLenght * std::floor((createDistInStart - holeLenght) / holeLenght);
    const Vec3 place{0, 0, holeLenght * std::floor((distance + ahead) / holeLenght)};
    if (sceneTime() < coinsEnd) {
        copy(holeCoin, place, Quat(1, 0, 0, 0), object());
    } else {
        // Coins win: bullets that fall due meanwhile keep their flag and get the first segment
        // after the coins.
        const Ref<Object> segment = std::exchange(bulletDO, false) ? holeBullet : pick(holeObj);
        copy(segment, place, turnAbout({0, 0, 1}, float(randomInt(0, 360))), object());
    }
    playerPosZ = holeLenght * std::floor((distance + holeLenght) / holeLenght);
}

void PlaneDestroyBox::overlapEnter(const Overlap& hit) {
    if (nameHas(hit.other, "hole")) destroy(hit.other);
}

}  // namespace shooting::plane_shooter

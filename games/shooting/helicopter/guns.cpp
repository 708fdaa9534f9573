/*
 * Fires each gun from the moment StartFire is set until GameOver, in one routine started by its
 * frame(), while drones also glide after their target.
 */
#include "games/shooting/helicopter/guns.h"

#include "core/state/local_prefs.h"
#include "engine/base/smoothing.h"
#include "engine/world/time.h"
#include "games/shooting/helicopter/controller.h"

namespace shooting::helicopter {

void Helicopter_Gun::frame() {
    if (activateGun || !Helicopter_HGameController::Instance->StartFire) return;
    activateGun = true;
    Shoot();
}

Routine Helicopter_Gun::Shoot() {
    // Levels outside the list use the nearest entry: with three bullets, level 0 fires the first
    // and level 4 the third.
    const size_t type = size_t(std::clamp(level(), 1, int(bulletTypes.size())) - 1);
    Pool bullets(bulletTypes[type], bulletsHolder);
    while (!Helicopter_HGameController::Instance->GameOver) {
        bullets.take(firePoint->position());
        co_await seconds(fireRateTypes[type]);
    }
}

int Helicopter_Drones::level() const { return LocalPrefs::GetInt(Helicopter_Const::DRONES_LEVEL); }

void Helicopter_Drones::frame() {
    Helicopter_Gun::frame();
    object().setPosition(smoothTowards(object().position(), targetPosition->position(), currentVelocity,
                                       smoothTime, frameTime()));
}

}  // namespace shooting::helicopter

#include "games/shooting/plane_shooter/plane_shooter.h"

#include "core/state/local_prefs.h"
#include "engine/draw/camera.h"
#include "games/kit/sound_named.h"

namespace shooting::plane_shooter {

namespace {
constexpr float mountedSize = 0.75f;
constexpr float unitsPerPoint = 10;
constexpr float shakeTime = 0.5f, shakeStrength = 0.1f;
}  // namespace

void PlaneGameManage::begin(int) {
    const int chosen = planes->shop().chosen();
    copy(planes->plane[chosen], planePoint)->setLocalScale(mountedSize);
    player->bulletCount = planes->bulletCount[chosen];
    player->Begin();
    showBullets();
    coinCount = planes->shop().purse.amount();
    coinText->text = toText(coinCount);
}

void PlaneGameManage::physicsStep() {
    if (!running()) return;
    showScore(score = std::max(0, int(std::floor(player->object().position().z / unitsPerPoint))));
}

void PlaneGameManage::coinAdd() { coinText->text = toText(++coinCount); }
void PlaneGameManage::showBullets() { bulletCountText->text = toText(player->bulletCountTemp); }
void PlaneGameManage::PlayClip(const std::string& name) const { playOnce(soundNamed(Clips, name)); }

void PlaneGameManage::gameOver() {
    jitter(mainCamera()->object(), shakeTime, {shakeStrength, shakeStrength, 0});
    PlayClip("crash");
    LocalPrefs::SetInt("Plane_coin", coinCount);
    end(score);
}

}  // namespace shooting::plane_shooter

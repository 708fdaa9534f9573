#include "games/shooting/plane_shooter/plane_shooter.h"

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
    coinText->text = planes->shop().purse.text();
}

void PlaneGameManage::physicsStep() {
    if (!running()) return;
    showScore(score = std::max(0, int(std::floor(player->object().position().z / unitsPerPoint))));
}

void PlaneGameManage::coinAdd() {
    planes->shop().purse.add(1);
    coinText->text = planes->shop().purse.text();
}

void PlaneGameManage::showBullets() { bulletCountText->text = toText(player->bulletCountTemp); }
void PlaneGameManage::PlayClip(const std::string& name) const { playOnce(soundNamed(Clips, name)); }

void PlaneGameManage::gameOver() {
    jitter(mainCamera()->object(), shakeTime, {shakeStrength, shakeStrength, 0});
    PlayClip("crash");
    end(score);
}

}  // namespace shooting::plane_shooter

#include "games/vision/kart_race/race.h"

namespace vision::kart_race {
namespace {
constexpr float markDistance = 100;
}

void Race::step(float metres, float seconds) {
    CurDistance -= metres;
    tempDistance += metres;
    if (tempDistance >= markDistance) {
        score += AddScore;
        tempDistance -= markDistance;
    }

    timer += seconds;
    if (timer >= 1) {
        curTime--;
        timer = 0;
    }

    if (finished()) {
        CurDistance = 0;
        score += curTime * AddScore;
    }
}

}  // namespace vision::kart_race

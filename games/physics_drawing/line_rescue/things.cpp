#include "games/physics_drawing/line_rescue/things.h"

#include "games/kit/interval.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/line_rescue/line_rescue.h"

namespace physics_drawing::line_rescue {
namespace {
constexpr float flashTime = 1, flashInterval = 0.25f;  // quicker flashes can harm children
constexpr Color halfWhite{1, 1, 1, 0.5f};
constexpr float burstSeconds = 2;
}  // namespace

void LineRescuePlayer::Kill() {
    if (!LineRescueGameManager::instance->undecided() || std::exchange(isDie, true)) return;
    playOnce(cry);
    face->picture = hurt;
    FlashSprite(playerSpr, flashTime, flashInterval);
}

void LineRescuePlayer::rejoice() {
    if (isDie) return;
    face->picture = happy;
    jumpLocalTo(playerSpr->object(), playerSpr->object().localPosition(), 0.7f, 0.45f).loop(2);
}

Routine LineRescuePlayer::FlashSprite(Ref<Sprite> sprite, float time, float intervalTime) {
    const Color own = sprite->color;
    bool opaque = true;
    for (float passed = 0; passed < time; passed += intervalTime) {
        sprite->color = opaque ? Color::white : halfWhite;
        opaque = !opaque;
        co_await seconds(intervalTime);
    }
    sprite->color = own;
}

void LineRescueFailTrigger::overlapEnter(const Overlap& overlap) {
    if (!LineRescueGameManager::instance->undecided()) return;
    Object& other = overlap.other;
    if (nameHas(other, "Bomb")) {
        failLevel = true;
        playOnce(bang);
        destroyAfter(copy(burst, other.position()), burstSeconds);
        destroy(Ref<Object>(other));
    } else if (other.tag == "Player") {
        if (std::exchange(failLevel, false)) playOnce(arrived);
    }
}

void LineRescueKillPlayer::meet(Object& other) {
    if (other.tag == "Player") other.get<LineRescuePlayer>()->Kill();
}

void LineRescueSpawnItems::frame() {
    if (intervalOver(mTimer, spawnDuration)) Spawn();
}

void LineRescueSpawnItems::Spawn() {
    copy(item, object().position(), object().turn())->get<LineRescueAddForcing>()->AddForce();
}

}  // namespace physics_drawing::line_rescue

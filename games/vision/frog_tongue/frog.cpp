/*
 * Turns the frog while its tongue is in, and runs one shot of the tongue at a time. A click starts
 * the shot, frame() stretches the tongue and draws it in again, and a touch by the tip can reverse
 * it early through isBack. The catch scores in swallow(), once the tongue is home, so an obstacle
 * hit on the way back costs it.
 */
#include "games/vision/frog_tongue/frog.h"

#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "games/kit/name_has.h"
#include "games/vision/frog_tongue/frog_tongue.h"

namespace vision::frog_tongue {

void FCBPlayerManager::PlayGame(float rotateSpeed, float tongueSpeed) {
    isPlay = true;
    RotateSpeed = rotateSpeed;
    TongueSpeed = tongueSpeed;
}

void FCBPlayerManager::BtnClick() {
    if (!isPlay || isFire) return;
    setFire(true);
    playOnce(findSound("frog_tongue/lick"));
}

void FCBPlayerManager::setFire(bool out) {
    isFire = out;
    isBack = false;
    ClickBtn->usable = !out;
    get<Animator>()->set("Fire", out);
}

void FCBPlayerManager::frame() {
    if (!isPlay) return;
    if (!isFire) return object().rotate({0, 0, RotateSpeed * frameTime()});

    const float goal = isBack ? TongueShort : TongueLong;
    const float length = stepTowards(Tongue->height(), goal, TongueSpeed * frameTime());
    Tongue->setHeight(length);
    // The exact comparison needs stepTowards to land on the goal itself, not just near it.
    if (length != goal) return;
    if (isBack) swallow();
    else isBack = true;
}

void FCBPlayerManager::swallow() {
    setFire(false);
    // PlayerGetBug hangs a caught insect below the tip, so the tip must be the tongue's object or
    // lie below it to be counted here.
    const auto caught = Tongue->object().getAllBelow<FCBBug>();
    for (auto& bug : caught) {
        manager->AddScore();
        destroy(bug->object());
    }
    if (caught.empty()) return;
    get<Animator>()->trigger("Gulp");
    playOnce(findSound("frog_tongue/gulp"));
}

void FCBTongue::overlapEnter(const Overlap& overlap) {
    FCBPlayerManager& frog = *playerManager;
    if (!frog.isPlay || !frog.isFire) return;

    if (nameHas(overlap.other, "Bug")) {
        frog.isBack = true;
        // An insect already stuck to the tip gives false, so the pop sounds once per catch.
        if (overlap.other.get<FCBBug>()->PlayerGetBug(object())) playOnce(findSound("fx/pop"));
    } else if (nameHas(overlap.other, "Frame")) {
        frog.isBack = true;
    } else if (nameHas(overlap.other, "Obs")) {
        overlap.other.get<FCBObstacle>()->struck();
        frog.get<Animator>()->trigger("Ouch");
        playOnce(findSound("fx/lost-life"));
        frog.manager->ParticleEffect(overlap.other.position());
        frog.manager->GameOver();
    }
}

}  // namespace vision::frog_tongue

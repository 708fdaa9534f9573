/*
 * Moves the explorer between lanes and throws his stars. The keys polled in frame() and the
 * callable UpArrow(), DownArrow() and AttackItyem() meet in two paths: goTo() for a change of
 * lane, AttackItyem() for a throw. Lane heights and ammunition belong to the manager, so Manager
 * must be set before either runs.
 */
#include "games/vision/lane_explorer/explorer.h"

#include "core/tools/input_tool.h"
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "games/kit/glasses.h"
#include "games/vision/lane_explorer/lane_explorer.h"

namespace vision::lane_explorer {
namespace {
constexpr Vec3 muzzle{0.5f, 0, 0};
constexpr float shotLife = 0.9f;  // seconds
}  // namespace

void WobbletarnPlayer::started() { look->color = randomEyeColor(); }

void WobbletarnPlayer::frame() {
    if (InputTool::SpaceDown()) AttackItyem();
    if (InputTool::UpArrowDown()) UpArrow();
    if (InputTool::DownArrowDown()) DownArrow();
}

void WobbletarnPlayer::goTo(int lane) {
    lane = std::clamp(lane, 0, int(Manager->Heights.size()) - 1);
    // At the outer lanes the clamp gives back the current index, so a further press makes no sound
    // and no hop.
    if (lane == _index) return;
    _index = lane;
    object().setPosition(Vec3(object().position().x, Manager->Heights[lane], 0));
    playOnce(findSound("fx/jump"), 0.5f);
    get<Animator>()->trigger("Hop");
}

void WobbletarnPlayer::AttackItyem() {
    // The count goes down first, so the last star is never thrown.
    if (--Manager->WuQiCount <= 0) {
        // From 1 or 0 the count falls to 0 or -1. Setting it to 0 keeps repeated presses from
        // driving it below zero.
        Manager->WuQiCount = 0;
        return playOnce(findSound("fx/blocked"));
    }
    Ref<Object> shot = copy(Attack, object().position() + muzzle);
    shot->child(0).get<Sprite>()->color = randomEyeColor();
    destroyAfter(*shot, shotLife);
    playOnce(findSound("fx/throw"));
    get<Animator>()->trigger("Throw");
}

}  // namespace vision::lane_explorer

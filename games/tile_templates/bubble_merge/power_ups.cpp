/*
 * Carries out the power-ups on the running level. Activate() starts the action and returns whether
 * it could; those that take time hold IsBusy until a tween or timer clears it. ResetBehavior()
 * drops that state early, and for the magnet it is also the normal way to end.
 */
#include "games/tile_templates/bubble_merge/power_ups.h"

#include "games/tile_templates/bubble_merge/bubble_merge.h"
#include "games/tile_templates/bubble_merge/obstacles.h"
#include "games/tile_templates/tile_kit/power_up_bar.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr float pairTime = 0.3f, pairScale = 1.1f;
constexpr float bombPause = 0.2f, timeToLight = 0.15f, salvoTime = 2;
constexpr float shortFuse = 0.8f;
}  // namespace

bool MCPPUMovesBehavior::Activate() {
    controller().AdjustTurnsLimit(extraTurns);
    return true;
}

std::optional<MCPBubblesPair> MCPPUPairBehavior::GetRandomPair() {
    // Lines are tried in random order and the first with a pair wins. Within a line the search
    // goes down from just below the wanted stage: for stage 3 it tries 2, 1, then 0. A line that
    // wants stage 0 has nothing to merge.
    for (const auto& line : shuffled(board().GetRequirements())) {
        if (line->IsSetCompleted) continue;
        for (int stage = line->requirement.stageId - 1; stage >= 0; stage--)
            if (auto pair = board().GetPair(line->requirement.branch, stage, false)) return pair;
    }
    return std::nullopt;
}

bool MCPPUPairBehavior::Activate() {
    const std::optional<MCPBubblesPair> pair = GetRandomPair();
    if (!pair) {
        PUController::Instance->bar->SpawnFloatingText("ONE OF THE ELEMENTS ISN'T AVAILABLE!");
        return false;
    }
    IsBusy = true;
    MCPBubbleBehavior &first = *pair->bubbleBehavior1, &second = *pair->bubbleBehavior2;
    first.StartMergin(second);
    second.StartMergin(first);
    for (MCPBubbleBehavior* bubble : {&first, &second}) {
        // Physics goes off before the move, so nothing pushes the bubbles off the path, whose goal
        // is read once.
        bubble->DisablePhysics();
        bubble->motions.add(scaleTo(bubble->object(), pairScale, pairTime).alone().ease(Ease::OutBack));
    }
    // The pair is captured by value, since the local one is gone when the move ends.
    first.motions.add(moveTo(first.object(), second.place(), pairTime).then(*this, [this, pair] {
        IsBusy = false;
        pair->finishMerge();
    }));
    return true;
}

bool MCPPUMagnetBehavior::Activate() {
    IsBusy = true;
    controller().SetAttractionSettings(attractionSettings);
    timer.emplace(*this, magnetDuration, [this] { ResetBehavior(); });
    return true;
}

void MCPPUMagnetBehavior::ResetBehavior() {
    IsBusy = false;
    // There is no timer if the magnet is not running, and a reset must work then too.
    if (timer) timer->Disable();
    timer.reset();
    controller().ResetAttractionSettings();
}

bool MCPPUBombsBehavior::Activate() {
    IsBusy = true;
    for (int i = 0; i < bombsAmount; i++)
        salvo.add(after(float(i) * bombPause, [this] {
            // The bomb is spawned as the inner timer is set up, not when it fires. Bombs appear at
            // 0, 0.2 and 0.4 seconds, and each is lit 0.15 later with a shortened fuse.
            salvo.add(after(timeToLight, [bomb = board().SpawnPUBomb()] { bomb->ForceExplode(shortFuse); }));
        }));
    salvo.add(after(salvoTime, [this] { IsBusy = false; }));
    return true;
}

void MCPPUBombsBehavior::ResetBehavior() {
    IsBusy = false;
    salvo.end();
}

}  // namespace tile_templates::bubble_merge

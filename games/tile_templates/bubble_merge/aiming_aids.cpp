/*
 * Shows the pull of a held bubble as marks that light up with its strength, and hints at a merge
 * by marking two matching bubbles. BeginDrag arms the arrow, the first Drag switches it on and
 * EndDrag hides it. The hint runs on a timer: each new wait replaces the one before, and each new
 * pair first clears the old marks.
 */
#include "games/tile_templates/bubble_merge/aiming_aids.h"

#include "games/tile_templates/bubble_merge/bubble_merge.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr float arrowDepth = -0.1f;

// A span with equal ends counts as 0, so partOf isn't asked about a range without length.
float stateOf(float from, float to, float value) { return from == to ? 0 : partOf(from, to, value); }
}  // namespace

// ---- The arrow

void MCPArrowData::lightUp(float state, float alpha) const {
    spriteRenderer->color = defaultColor.withAlpha(alpha * stateOf(startValue, endValue, state));
}

void MCPTrajectoryController::Init() {
    // Must run before the first pull: lightUp overwrites the renderer's colour, and a later
    // reading would take a dimmed alpha for the default.
    for (MCPArrowData& arrow : arrows) arrow.defaultColor = arrow.spriteRenderer->color;
}

void MCPTrajectoryController::Drag(Vec2 characterPosition, Vec2 direction, float force) {
    if (std::exchange(enableTrajectory, false)) trajectoryObject->setOn(true);
    trajectoryObject->setPosition(deep(characterPosition, arrowDepth));
    // The picture points down at angle 0: direction (0, -1) gives atan2(0, 1) = 0 degrees, and (1,
    // 0) gives 90.
    trajectoryObject->setAngles({0, 0, degrees(std::atan2(direction.x, -direction.y))});
    const float state = stateOf(trajectoryMinDistance, trajectoryMaxDistance, force);
    for (const MCPArrowData& arrow : arrows) arrow.UpdateState(state);
}

void MCPTrajectoryController::EndDrag() {
    enableTrajectory = false;
    trajectoryObject->setOn(false);
}

// ---- The hint

void MCPHighlightedPair::ActivateWithDelay(float delay) {
    delayTweenCase.cancel();
    delayTweenCase = after(delay, [this] { ActivateIfPairExists(); });
}

void MCPHighlightedPair::ActivateIfPairExists() {
    const auto& bubbles = board().GetBubbles();
    MCPBubblesPair closest;
    float least = std::numeric_limits<float>::max();
    for (size_t i = 0; i < bubbles.size(); i++)
        for (size_t j = i + 1; j < bubbles.size(); j++) {
            const float distance = glm::distance(bubbles[i]->place(), bubbles[j]->place());
            if (!bubbles[i]->Compare(*bubbles[j]) || distance >= least) continue;
            least = distance;
            closest = {bubbles[i], bubbles[j]};
        }
    // Without a matching pair nothing is touched, and marks already shown stay.
    if (closest.bubbleBehavior1) Activate(closest);
}

void MCPHighlightedPair::Activate(const MCPBubblesPair& pair) {
    // Comes first because it empties marked, which is filled again below.
    Disable();
    auto mark = [](MCPBubbleBehavior& bubble) {
        return ParticlesController::PlayParticle("Tutorial Highlight").SetTarget(bubble.object());
    };
    marked = pair;
    firstParticleCase = mark(*pair.bubbleBehavior1);
    secondParticleCase = mark(*pair.bubbleBehavior2);
}

void MCPHighlightedPair::Disable() {
    marked = {};
    std::exchange(firstParticleCase, {}).ForceDisable(true);
    std::exchange(secondParticleCase, {}).ForceDisable(true);
}

void MCPHighlightedPair::Reset() {
    delayTweenCase.cancel();
    Disable();
}

}  // namespace tile_templates::bubble_merge

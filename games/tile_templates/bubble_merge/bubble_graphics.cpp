#include "games/tile_templates/bubble_merge/bubble_graphics.h"

#include "games/tile_templates/bubble_merge/teleport.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr uint32_t rimVertices = 32;
constexpr float squishDuration = 0.4f, mergeDuration = 0.2f;
constexpr float stretchFactor = 5;  // a pull deforms so much more than a knock
constexpr float squishPerImpulse = 0.5f;

const std::vector<uint32_t>& fan() {
    static const std::vector<uint32_t> triangles = [] {
        std::vector<uint32_t> made;
        for (uint32_t i = 1; i <= rimVertices; i++) made.insert(made.end(), {0, i, i % rimVertices + 1});
        return made;
    }();
    return triangles;
}
}  // namespace

void MCPBubbleGraphicsBehavior::created() {
    verticesRef = {Vec2(0)};
    for (uint32_t i = 0; i < rimVertices; i++)
        verticesRef.push_back(turned({radius, 0}, 360.0f * float(i) / rimVertices));
    vertices = verticesRef;
    corners.resize(vertices.size());
}

void MCPBubbleGraphicsBehavior::SetData(const BubbleData& data) {
    icon->picture = data.icon;
    color = data.color;
}

// Moves the vertices away from a point, the nearest most.
void MCPBubbleGraphicsBehavior::dent(Vec2 point, float depth) {
    for (size_t i = 0; i < vertices.size(); i++) {
        const Vec2 away = verticesRef[i] - point;
        const float nearness = maxDist == 0 ? 0 : partOf(maxDist, 0, glm::length(away));
        vertices[i] = verticesRef[i] + normalized(away) * maxForce * distanceCurve.at(nearness) * depth;
    }
}

void MCPBubbleGraphicsBehavior::SetTargetSquish(Vec2 direction, float force) {
    dent(direction, -force * stretchFactor);
}

void MCPBubbleGraphicsBehavior::Squish(const Contact& contact) {
    if (object().shown()) SquishRoutine(flat(object().position() - contact.point), contact.impulse);
}

Routine MCPBubbleGraphicsBehavior::SquishRoutine(Vec2 point, float impulse) {
    const float strength = mix(0.0f, 1.0f, impulse * squishPerImpulse);
    for (float elapsed = 0; elapsed < squishDuration;) {
        elapsed += frameTime();
        dent(point, squishCurve.at(elapsed / squishDuration) * strength);
        co_await nextFrame();
    }
}

void MCPBubbleGraphicsBehavior::DoMerge(Object& point, std::function<void()> onComplete) {
    stopRoutines();
    mergeRoutine = MergeRoutine(point, std::move(onComplete));
}

// Both shrink; the one that has nothing to complete flows into the other.
Routine MCPBubbleGraphicsBehavior::MergeRoutine(Ref<Object> point, std::function<void()> onComplete) {
    for (float elapsed = 0; elapsed < mergeDuration;) {
        elapsed += frameTime();
        const float part = elapsed / mergeDuration, size = mix(1.0f, 0.0f, mergeScaleCurve.at(part));
        const Vec2 way = onComplete ? Vec2(0) : flat(object().position() - point->position());
        for (size_t i = 0; i < vertices.size(); i++)
            vertices[i] = verticesRef[i] * size + way * mergeCurve.at(part);
        co_await nextFrame();
    }
    vertices = verticesRef;
    if (onComplete) onComplete();
}

void MCPBubbleGraphicsBehavior::AbortMerge() {
    mergeRoutine.stop();
    vertices = verticesRef;
}

void MCPBubbleGraphicsBehavior::SetTeleport(Ref<MCPTeleportBehavior> through) {
    teleport = through;
    if (teleport) return;
    vertices = verticesRef;
    icon->setOn(true);
}

// What has passed the portal's line is drawn together in its depth.
void MCPBubbleGraphicsBehavior::lateFrame() {
    if (!teleport) return;
    const Vec2 depth = -flat(object().toLocal(deep(teleport->teleportPosition())));
    for (size_t i = 0; i < vertices.size(); i++) {
        const bool passed = teleport->IsPointInside(flat(object().toWorld(deep(-verticesRef[i]))));
        vertices[i] = passed ? depth : verticesRef[i];
    }
    icon->setOn(!teleport->IsPointInside(flat(object().position())));
}

void MCPBubbleGraphicsBehavior::paint(Painter& painter) {
    for (size_t i = 0; i < vertices.size(); i++)
        corners[i] = {deep(-vertices[i]), Vec2(0.5f) - verticesRef[i] / (2 * radius), color};
    painter.triangles(skin, corners, fan());
}

Bounds MCPBubbleGraphicsBehavior::localBounds() const { return {{-radius, -radius, 0}, {radius, radius, 0}}; }

}  // namespace tile_templates::bubble_merge

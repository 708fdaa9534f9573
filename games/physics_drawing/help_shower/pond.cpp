#include "games/physics_drawing/help_shower/pond.h"

#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "games/physics_drawing/help_shower/shower.h"

namespace physics_drawing::help_shower {
namespace {
constexpr float columnsInUnit = 3;
constexpr float pushed = 0.1f;  // of a body's momentum, into the speed of a column
constexpr float edgeHeight = 0.22f;
}  // namespace

void HelpShowerWater2D::created() {
    HelpShowerPrimitives::created();
    InitializeWater();
}

void HelpShowerWater2D::InitializeWater() {
    columns.assign(waterSubdivisions + 1, {height / 2, height / 2});
    lastIdleWaveColumn = -1;
    idleWaveCounter = 0;
}

void HelpShowerWater2D::SetTransform() {
    if (isSleep) {
        HelpShowerPrimitives::SetTransform();
    } else {
        object().setLocalPosition(OriginalPos);
        object().setLocalAngles(OriginalRotation);
        get<BoxCollider>()->size = flat(OriginalScale);
    }
    width = OriginalScale.x;
    height = OriginalScale.y;
    waterSubdivisions = std::max(int(width * columnsInUnit), 1);
    get<WaterArea>()->level = std::max(0.0f, height / 2 - 0.5f);
    InitializeWater();
}

void HelpShowerWater2D::SetHeight(float newHeight) {
    for (WaterColumn& column : columns) column.TargetHeight = newHeight;
    BoxCollider& area = *get<BoxCollider>();
    area.size = {width, height / 2 + newHeight};
    area.offset = {0, newHeight / 2 - height / 4};
    get<WaterArea>()->level = newHeight;
}

void HelpShowerWater2D::frame() {
    if (isSleep) return;
    for (WaterColumn& column : columns) {
        column.Speed += Tension * (column.TargetHeight - column.Height) - Dampening * column.Speed;
        column.Height += column.Speed;
    }
    for (int pass = 0; pass < neighbours; pass++) swing();

    const int last = int(columns.size()) - 1;
    if (idleFactor <= 0) return;
    idleWaveCounter = std::min(idleWaveCounter + frameTime() * idleWavesSpeed, float(last));
    const int reached = int(idleWaveCounter);
    if (reached != std::exchange(lastIdleWaveColumn, reached)) MoveSpring(reached, idleFactor);
    if (reached == last) idleWaveCounter = 0;
}

// Each column pulls its neighbours along.
void HelpShowerWater2D::swing() {
    const int last = int(columns.size()) - 1;
    std::vector<float> left(columns.size()), right(columns.size());
    for (int i = 0; i <= last; i++) {
        if (i > 0) columns[i - 1].Speed += left[i] = Spread * (columns[i].Height - columns[i - 1].Height);
        if (i < last) columns[i + 1].Speed += right[i] = Spread * (columns[i].Height - columns[i + 1].Height);
    }
    for (int i = 0; i <= last; i++) {
        if (i > 0) columns[i - 1].Height += left[i];
        if (i < last) columns[i + 1].Height += right[i];
    }
}

void HelpShowerWater2D::ObjectEnteredWater(Vec2 position, float speed, float size, bool emitParticles) {
    const int last = int(columns.size()) - 1;
    const float x = object().toLocal(deep(position)).x, between = width / float(waterSubdivisions);
    const int hit = std::clamp(int(std::ceil((x + width / 2) / between - 0.5f)), 0, last);
    MoveSpring(hit, speed);
    const int reach = std::clamp(int(size / between), 0, last);
    for (int k = 1; k < reach; k++)
        for (int one : {hit + k, hit - k})
            if (one >= 0 && one <= last) columns[one].Speed = speed / (objectSizeDampening * float(k + 1));
    if (!emitParticles || !instantiatedWaterSplash) return;
    instantiatedWaterSplash->object().setPosition(object().toWorld({xOf(hit), columns[hit].Height, 0}));
    instantiatedWaterSplash->emit(randomInt(10, 20));
}

void HelpShowerWater2D::crossed(const Overlap& overlap) {
    const Ref<Body> body = overlap.other.get<Body>();
    if (!body || isSleep) return;
    const float momentum =
        std::clamp(body->velocity.y * body->mass, -maxWaterForceApplied, maxWaterForceApplied);
    const Vec2 place{overlap.other.position().x, object().position().y + height / 2};
    ObjectEnteredWater(place, momentum * pushed, overlap.collider.bounds().size().x / 2,
                       overlap.other.layer != waterLayer);
}

// ----

Bounds PondLook::localBounds() const {
    const Vec2 half{water().width / 2, water().height / 2};
    return {deep(-half), deep(half + Vec2(0, 2))};
}

void PondLook::paint(Painter& painter) {
    const HelpShowerWater2D& pond = water();
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> indices;
    const float floor = -pond.height / 2;
    for (int i = 0; i < int(pond.columns.size()); i++) {
        const float x = pond.xOf(i), y = std::max(pond.columns[i].Height, floor);
        const float below = std::max(y - edgeHeight, floor);
        for (auto [at, color] : {std::pair(y, edge), {below, edge}, {below, top}, {floor, bottom}})
            corners.push_back({{x, at, 0}, {0.5f, 0.5f}, color});
        if (i == 0) continue;
        const uint32_t now = 4 * uint32_t(i), before = now - 4;
        for (uint32_t row : {0u, 2u})
            for (uint32_t corner :
                 {before + row, now + row, now + row + 1, before + row, now + row + 1, before + row + 1})
                indices.push_back(corner);
    }
    painter.triangles({}, corners, indices);
}

void PondArea::act(Body& body) {
    if (body.object().layer != waterLayer) return WaterArea::act(body);
    const float surface = object().toWorld({0, level, 0}).y, deepBelow = surface - body.object().position().y;
    const float wet = std::clamp(deepBelow + 0.5f, 0.0f, 1.0f);
    body.addForce(-gravity() * body.mass * wet * 1.5f);
}

}  // namespace physics_drawing::help_shower

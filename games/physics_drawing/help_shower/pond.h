#pragma once
// Standing water. Its surface is a row of springs: what falls in or climbs out sends waves along it.
#include "engine/draw/drawn.h"
#include "engine/draw/particles.h"
#include "engine/physics/areas.h"
#include "games/physics_drawing/help_shower/primitives.h"

namespace physics_drawing::help_shower {

class HelpShowerWater2D : public HelpShowerPrimitives {
public:
    struct WaterColumn {
        float TargetHeight = 0, Height = 0, Speed = 0;  // Speed: a frame
    };

    float width = 1, height = 1;
    int waterSubdivisions = 1;
    float Tension = 0.025f, Dampening = 0.025f, Spread = 0.25f;
    float objectSizeDampening = 1;  // how fast a wide thing's push grows weaker to its sides
    int neighbours = 8;             // how far waves run in a frame
    float idleFactor = 0, idleWavesSpeed = 0;
    float maxWaterForceApplied = 50;
    Ref<Particles> instantiatedWaterSplash;
    std::vector<WaterColumn> columns;

    void InitializeWater();
    void SetHeight(float newHeight);
    void ObjectEnteredWater(Vec2 position, float speed, float size, bool emitParticles);
    void MoveSpring(int index, float speed) { columns[index].Speed += speed; }
    float xOf(int column) const { return width / float(waterSubdivisions) * float(column) - width / 2; }

    void SetTransform() override;
    void created() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override { crossed(overlap); }
    void overlapExit(const Overlap& overlap) override { crossed(overlap); }
    FIELDS_OF(HelpShowerPrimitives, width, height, waterSubdivisions, Tension, Dampening, Spread,
              objectSizeDampening, neighbours, idleFactor, idleWavesSpeed, maxWaterForceApplied,
              instantiatedWaterSplash)

private:
    void crossed(const Overlap& overlap);
    void swing();

    float idleWaveCounter = 0;
    int lastIdleWaveColumn = -1;
};

// What is seen of it.
class PondLook : public Drawn {
public:
    Color top, bottom, edge;

    void paint(Painter& painter) override;
    Bounds localBounds() const override;
    FIELDS_OF(Drawn, top, bottom, edge)

private:
    const HelpShowerWater2D& water() const { return *get<HelpShowerWater2D>(); }
};

// Drops are many and small, so that each is lifted as a whole.
class PondArea : public WaterArea {
public:
    FIELDS_OF(WaterArea)

protected:
    void act(Body& body) override;
};

}  // namespace physics_drawing::help_shower

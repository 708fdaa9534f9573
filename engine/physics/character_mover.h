#pragma once
#include "engine/physics/collider3d.h"
#include "engine/physics/events.h"
#include "engine/world/signal.h"

// Walks through space by given ways and is stopped by solid colliders; no force moves it. Its object may be
// placed anywhere between moves. For others it is a collider like all.
class CharacterMover : public CapsuleCollider3D {
public:
    float steepest = 45;  // slope that it walks up, degrees
    float step = 0.3f;    // height of a kerb that it climbs

    enum Side { side = 1, above = 2, below = 4 };
    int move(Vec3 way);  // answers what it touched, as `touched` does from then on
    int touched = 0;     // sides of the last move, added up
    bool onGround() const { return touched & below; }

    Signal<const Contact&> met;  // once in a move for each solid collider; what it stands on in every move
    FIELDS_OF(CapsuleCollider3D, steepest, step, met)

private:
    struct Hit {
        Ref<Collider3D> collider;
        Vec3 point, normal;
    };
    bool go(Vec3 way, int kind, std::vector<Hit>& hits, Vec3* normal = nullptr);
};
FIELDS_IN_SOURCE(CharacterMover)

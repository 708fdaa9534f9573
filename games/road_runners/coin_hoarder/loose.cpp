/*
 * Makes a piece a physics body at its first throw and undoes that later; body alone tells the two
 * states apart.
 */
#include "games/road_runners/coin_hoarder/loose.h"

#include "engine/physics/collider3d.h"

namespace road_runners::coin_hoarder {

void LoosePiece::throwOff(Vec3 impulse, Vec3 torque) {
    // A further throw in flight only adds force; saving again would keep a place in the air.
    if (!flies()) {
        place = object().localPosition();
        turn = object().localTurn();
        BoxCollider3D& shape = object().add<BoxCollider3D>();
        shape.size = size;
        shape.offset = middle;
        box = shape;
        body = object().add<Body3D>();
    }
    body->addImpulse(impulse);
    body->addTorque(torque);
}

void LoosePiece::takeBack() {
    // disabled() also comes here for pieces never thrown, whose place is still zero.
    if (!flies()) return;
    destroy(body);
    destroy(box);
    body = {};
    box = {};
    object().setLocalPosition(place);
    object().setLocalTurn(turn);
}

}  // namespace road_runners::coin_hoarder

#pragma once
// A thing of the world cut in two along a line, with all pictures and models below it: fruit, balls, sushi.
// The thing itself stays as it is, to be hidden, destroyed or given back to its pool.
//
//     for (Ref<Half>& half : cutInTwo(*melon, {.along = blade.velocity, .inside = Color::hex(0xFF5A6B)}))
//         half->fly({.drift = melon->get<Body>()->velocity});
//     destroy(melon);
#include "engine/draw/mesh.h"
#include "engine/world/component.h"

struct Cut {
    Vec2 along{0, 1};               // the way of the blade through the world
    std::optional<Vec2> through{};  // a point on that way; none: the thing's middle
    Color inside = Color::white;    // of a solid thing; a picture gets a bright edge
};

struct Parting {
    Vec2 drift{0};     // what both keep of the thing's speed
    float speed = 2;   // with which each leaves the other
    float spin = 150;  // degrees a second; solid halves show their inside
    float gravity = 9.81f;
    float seconds = 1.5f;  // then it is gone
};

// One of the two, around its own middle.
class Half : public Component {
public:
    Vec2 away{0};        // from the other one, of length 1
    Vec3 axis{0, 0, 1};  // about which it tumbles outward

    void fly(const Parting& how = {});  // or move it in a way of your own

    void frame() override;
    FIELDS()

private:
    Vec2 velocity{0};
    float spin = 0, gravity = 0;
};

// The one on the left of the blade's way comes first.
std::array<Ref<Half>, 2> cutInTwo(const Object& thing, const Cut& cut);

// What lies on the side to which `normal` points, closed where it was cut.
MeshShape partBeyond(const MeshShape& whole, Vec3 through, Vec3 normal, Color inside);

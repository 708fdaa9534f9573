#pragma once
#include "engine/ui/image.h"

namespace physics_drawing {

// A piece of the wardrobe, worn on a canvas. The pivot of each of its pictures is the doll's middle, so all
// that a doll wears lies at one place.
class Garment : public Image {
public:
    Garment() { touchable = false; }
    void draw(Painter& painter, Bounds2D area) override {
        const Vec2 corner = area.center() - picture.pivot() * picture.size();
        Image::draw(painter, {corner, corner + picture.size()});
    }
    float overhang() const override { return 500; }
    FIELDS_OF(Image)
};

}  // namespace physics_drawing

#pragma once
#include "engine/draw/camera.h"
#include "engine/draw/drawn.h"

// Keeps what is finished on one picture, so that a page full of strokes costs no more than an empty one:
//
//     - Camera: {at: [0, 0, -10], Camera: {without: [8]}}
//     - Page: {Paper: {layer: 8, order: 2}}
//
// Things on this layer show by the paper alone, all in its place among the others. What is put there lies on
// top of the rest; whoever changes anything else about them calls changed(). For flat main cameras. Behind
// glasses it draws them one by one, and so it does while the view moves, unless it has a size.
class Paper : public Drawn {
public:
    int layer = 8;
    Vec2 size{0};               // of a sheet that ends: it is kept as a whole
    float pixelsPerUnit = 160;  // then
    void put(Object& object);   // with all below it
    void changed() { current = false; }

    void created() override;
    void paint(Painter& painter) override;
    Bounds localBounds() const override { return {}; }
    FIELDS_OF(Drawn, layer, size, pixelsPerUnit, changed)

private:
    Bounds2D filled() const;
    View viewOfSheet(View view) const;
    void draw(const View& view);

    Ref<Camera> eye;  // sees this layer alone
    Picture picture;
    bool current = false;
    std::vector<Ref<Object>> fresh;  // put there since it was drawn
    Bounds2D area;                   // in the world
    Mat4 seenBefore{0};
};
FIELDS_IN_SOURCE(Paper)

#pragma once
#include "engine/draw/painter.h"
#include "engine/world/rectangle.h"

// What the walk through a canvas looks for.
namespace uiRole {
enum : unsigned char { none, graphic, opacity, clip, canvas };
}

// Something visible on a canvas, drawn into its object's rectangle. Its public fields are read at each
// drawing.
class Graphic : public Component {
public:
    static constexpr bool onRectangle = true;
    static constexpr unsigned char role = uiRole::graphic;

    Color color = Color::white;  // multiplies
    // Takes the pointer, also where it is transparent, and shields what lies behind it.
    bool touchable = true;

    // The area is its rectangle, in its own plane.
    virtual void draw(Painter& painter, Bounds2D area) = 0;
    // How far it may draw beyond its rectangle, for what is worth drawing at all.
    virtual float overhang() const { return 64; }

    FIELDS(color, touchable)
};
FIELDS_IN_SOURCE(Graphic)

// Takes the pointer and is not seen: for areas larger than their picture, and for whole screens.
class TouchArea : public Graphic {
public:
    void draw(Painter&, Bounds2D) override {}
    FIELDS_OF(Graphic)
};
FIELDS_IN_SOURCE(TouchArea)

// Multiplies the opacity of everything below it and may switch it off for the player. What is hidden this way
// goes on running.
class OpacityGroup : public Component {
public:
    static constexpr unsigned char role = uiRole::opacity;

    float alpha = 1;
    bool usable = true;     // off: buttons and other controls below it don't work
    bool touchable = true;  // off: the pointer goes through to what lies behind
    bool alone = false;     // the groups above it don't count

    FIELDS(alpha, usable, touchable, alone)
};
FIELDS_IN_SOURCE(OpacityGroup)

// Cuts off what its children draw outside its rectangle; they can't be touched there either.
class RectMask : public Component {
public:
    static constexpr bool onRectangle = true;
    static constexpr unsigned char role = uiRole::clip;

    FIELDS()
};
FIELDS_IN_SOURCE(RectMask)

#pragma once
#include "engine/draw/painter.h"
#include "engine/world/world.h"

class Camera;
class Daylight;

// Something that cameras see.
class Drawn : public Component {
public:
    static constexpr unsigned char role = 100;

    // Who lies on top: the higher layer, then the higher order, then the nearer one, then the later one.
    DrawLayer drawLayer;
    int order = 0;

    // Its place, turn and sort are set already.
    virtual void paint(Painter& painter) = 0;
    // What it fills, as its object sees it. Known before anything is drawn, for templates too.
    virtual Bounds localBounds() const = 0;
    virtual Bounds bounds() const;                       // in the world
    virtual Color tint() const { return Color::white; }  // behind glasses it tells whose eye it is for

    FIELDS(drawLayer, order)

private:
    friend class Viewing;
    bool seenNow = false;
};
FIELDS_IN_SOURCE(Drawn)

// All that is shown, in hierarchy order.
struct Shown {
    std::vector<Drawn*> things, watched;  // watched: somebody on the object hears seen() or unseen()
    std::vector<Camera*> cameras;
    Daylight* light = nullptr;
};
const Shown& shownNow();

void paintThings(Painter& painter, const Camera& camera);
// Adds to what a camera sees: canvases that stand in its world. Kept in a static.
struct PaintHook {
    PaintHook(void (*paint)(Painter& painter, const Camera& camera));
};

// The box around a subtree's pictures, models and texts. Hidden ones count only when asked for.
Bounds boundsOf(const Object& object, bool hiddenToo = false);

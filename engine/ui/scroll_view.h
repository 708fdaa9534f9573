#pragma once
#include "engine/ui/graphic.h"
#include "engine/world/signal.h"

// Moves its content by drags. The content hangs in the part that is seen, which carries a RectMask.
class ScrollView : public Component {
public:
    static constexpr bool onRectangle = true;

    enum class Edges { elastic, clamped, free };

    Ref<Object> content;  // may be exchanged
    bool horizontal = false, vertical = true;
    Edges edges = Edges::elastic;
    bool inertia = true;
    float slowing = 0.135f;  // what is left of the speed after a second
    Vec2 speed{0};           // of the content, in units a second
    void stop() { speed = {0, 0}; }

    // How far it is scrolled, 0..1 on both axes: 0 is the left end and the lower one, 1 the right and the
    // upper.
    Vec2 position() const;
    void setPosition(Vec2 position);
    void setHorizontal(float x) { setPosition({x, position().y}); }
    void setVertical(float y) { setPosition({position().x, y}); }
    void toTop() { setVertical(1); }
    void reveal(const Object& row);  // scrolls no farther than it must
    void turnWheel(float steps);

    bool dragging() const { return isDragging; }
    Signal<> dragBegan, dragEnded;
    Signal<Vec2> onScroll;  // the position, whatever moved it

    void dragBegin(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void dragEnd(const Pointer&) override;
    void lateFrame() override;
    void disabled() override;
    FIELDS(content, horizontal, vertical, edges, inertia, slowing, dragBegan, dragEnded, onScroll, stop,
           setHorizontal, setVertical, toTop)

private:
    Rectangle* scrolled() const;  // none without a content in a rectangle
    Bounds2D view() const;
    Bounds2D contentArea() const;
    Vec2 excess(Vec2 moved) const;  // back to the edges, once the content has moved so far

    bool isDragging = false;
    Vec2 cursorStart{0}, contentStart{0}, last{0};
};
FIELDS_IN_SOURCE(ScrollView)

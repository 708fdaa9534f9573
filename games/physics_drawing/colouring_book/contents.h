#pragma once
// What the child has painted on one page: strokes and stamps below this object, and the filled parts of the
// picture. What is fresh lies on its own until it rests; then it joins the paper, and a full page costs no
// more than an empty one.
#include "engine/draw/paper.h"
#include "games/physics_drawing/colouring_book/drawn_page.h"
#include "games/physics_drawing/colouring_book/history.h"

namespace physics_drawing::colouring_book {

class DrawingAndColoring_DrawingContents : public Component {
public:
    Ref<Paper> paper;
    Ref<Object> Parts;
    Ref<DrawingAndColoring_History> history;
    int currentSortingOrder = 0;   // of the newest stroke or stamp
    int lastPartSortingOrder = 0;  // of the part filled last

    std::vector<Ref<DrawingAndColoring_ShapePart>> parts() const;

    // A stroke or stamp covers all that is there, and is the next thing to be undone.
    void add(Object& thing);
    void takeBack(Object& thing);  // which was added last
    void rest(Object& thing) { fresh.push_back({thing, freshFor}); }
    bool fill(DrawingAndColoring_ShapePart& part, Color color);  // unless it was just filled with it

    void UnDo();
    void Redo();
    void clean();

    void frame() override;
    void disabled() override { allRest(); }
    FIELDS()

private:
    static constexpr float freshFor = 0.5f;
    struct Fresh {
        Ref<Object> thing;
        float time;
    };
    void allRest();
    void showEasing();

    std::vector<Fresh> fresh;  // the newest last
    int easedFor = 0;          // frames
};

// A trickle that runs down from a stroke, and gets thinner or thicker.
class DrawingAndColoring_PaintLine : public Component {
public:
    bool isLerping = false;
    float startWidth = 0, endWidth = 0, targetWidth = 0;
    float widthLerpSpeed = 0, moveLerpSpeed = 0;
    Vec2 firstPoint{0}, secondPoint{0}, targetPoint{0};

    void Begin();
    void finish();  // at once
    void frame() override;
    FIELDS()

private:
    void show() const;
};

}  // namespace physics_drawing::colouring_book

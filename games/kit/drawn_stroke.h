#pragma once
// Lines that grow under the finger:
//
//     - Pen: {StrokePen: {strokeTemplate: Stroke}}
//     - Stroke: {template: true, Line: {width: 0.3}, DrawnStroke: {spacing: 0.05, smoothness: 0.3}}
//
// What a stroke is made of is up to the game: it derives its pen from StrokePen, and gives the points of a
// track to a collider in grown().
#include "engine/draw/line.h"
#include "engine/draw/paper.h"
#include "games/kit/held_finger.h"

// Beside a Line, whose object stands at the origin. It may also be fed without a pen.
class DrawnStroke : public Component {
public:
    // A point is left out when it is nearer than this to the last one, unless it is among the first ones.
    float spacing = 0.05f;
    int alwaysKept = 2;
    bool onlyNew = false;  // and also when there is one at this place already
    float smoothness = 0;  // above 0 the line is curved through the points, as by SmoothPath

    std::vector<Vec2> points;

    bool AddPoint(Vec2 point);      // whether it was kept
    void keepNewest(size_t count);  // 0 wipes it away

    FIELDS(spacing, alwaysKept, onlyNew, smoothness)

private:
    void show();

    size_t settled = 0;  // points of the line that no new point can move
};

// Draws a stroke for as long as the finger is held, wherever that is.
class StrokePen : public Component {
public:
    Ref<Object> strokeTemplate, strokes;  // what is drawn hangs below the latter, if there is one
    Ref<Paper> paper;                     // takes the finished ones; without it each goes on costing its part
    Ref<DrawnStroke> stroke;              // in the child's hand

    void finish();  // before the release

    void frame() override;
    FIELDS(strokeTemplate, strokes, paper, finish)

protected:
    virtual bool mayBegin() { return true; }
    virtual Vec2 tip();                           // the finger, in the world
    virtual bool mayReach(Vec2) { return true; }  // no obstacle lies between, and there is ink left
    virtual void begun() {}
    virtual void grown() {}
    virtual void finished() {}  // the stroke is still there
    // The finger is gone, but has not let go: where strokes are judged or cost ink, this one goes back.
    virtual void takenAway() { finish(); }

private:
    HeldFinger finger;
};

/*
 * Grows a line point by point and lets a held finger feed it. AddPoint() turns down points that
 * come too close, and show() then redraws just the unsettled end of the line. StrokePen copies its
 * template on a press, offers the tip on each frame while the finger is held, and hands the
 * finished stroke to the paper.
 */
#include "games/kit/drawn_stroke.h"

#include "games/kit/holds.h"
#include "games/kit/in_world.h"
#include "games/kit/smooth_path.h"

bool DrawnStroke::AddPoint(Vec2 point) {
    // At least one point is kept whatever alwaysKept says, as back() needs one.
    if (int(points.size()) >= std::max(alwaysKept, 1) && glm::distance(points.back(), point) < spacing)
        return false;
    if (onlyNew && holds(points, point)) return false;
    points.push_back(point);
    show();
    return true;
}

void DrawnStroke::keepNewest(size_t count) {
    points.erase(points.begin(), points.end() - long(std::min(count, points.size())));
    // The drawn part may begin with points now erased, and fewer than reach may be left, so the
    // line is built anew.
    settled = 0;
    show();
}

// A new point bends the last two curves only, so what was drawn before them stays. A stroke of many thousand
// points grows as quickly as a short one.
void DrawnStroke::show() {
    std::vector<Vec3>& shown = get<Line>()->points;
    shown.resize(settled);
    if (smoothness <= 0) {
        for (size_t i = settled; i < points.size(); i++) shown.push_back(deep(points[i]));
        settled = shown.size();
        return;
    }
    constexpr size_t reach = 4;  // points that shape the last two curves
    const bool grows = settled > 0;
    std::vector<Vec3> ways;
    for (size_t i = grows ? points.size() - reach : 0; i < points.size(); i++)
        ways.push_back(deep(points[i]));
    SmoothPath path;
    path.Interpolate(ways, smoothness);
    for (int curve = grows ? 1 : 0; curve < path.curveCount(); curve++) {
        // The last curve stays open: three points give curves 0 and 1, settled ends after 0, and
        // the fourth point redraws 1 and adds 2.
        if (curve + 1 == path.curveCount()) settled = shown.size();
        const std::vector<Vec3> own = path.FindDrawingPoints(curve);
        shown.insert(shown.end(), own.begin() + (shown.empty() ? 0 : 1), own.end());
    }
}

Vec2 StrokePen::tip() { return pointerInWorld(); }

void StrokePen::frame() {
    const Press press = finger.read();
    if (press.up) finish();
    else if (press.down || !press.held) takenAway();
    if (press.down && mayBegin()) {
        stroke = copy(strokeTemplate, strokes)->get<DrawnStroke>();
        begun();
    }
    if (!stroke) return;
    const Vec2 to = tip();
    if (mayReach(to) && stroke->AddPoint(to)) grown();
}

void StrokePen::finish() {
    if (!stroke) return;
    finished();
    if (stroke && paper) paper->put(stroke->object());
    stroke = {};
}

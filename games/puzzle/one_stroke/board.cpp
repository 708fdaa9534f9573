/*
 * Shows a figure of dots and edges and turns the finger's way over it into passes of a stroke.
 * createWay() builds the figure once; followPointer() then runs in each frame and draws a pass
 * when the finger comes near a dot that the stroke offers next. The stroke holds the rules, and
 * the edges, the marker and the loose line to the finger are brought up to date after each change
 * to it. Undo takes the same road backwards and leaves the finger without a line.
 */
#include "games/puzzle/one_stroke/board.h"

#include "engine/draw/camera.h"
#include "games/kit/in_world.h"

namespace puzzle::one_stroke {

namespace {
constexpr float reach = 0.3f;  // from a dot's middle: its radius and 0.1 around the finger
constexpr float smallestPulse = 0.6f;

constexpr Color plainEdge{0.886f, 0.886f, 0.886f, 1}, repeatedEdge{1, 0, 0, 0.6f};
// An edge of three passes starts at alpha 0.6, goes to 0.8 and 1, and takes the theme's line
// colour with the third.
constexpr float alphaOfPass = 0.2f;
constexpr float openWidth = 0.12f, drawnWidth = 0.22f;  // not by colour alone
constexpr float arrowAt = 0.2f;                         // of the way

// The notes climb a pentatonic scale as the stroke grows.
constexpr float pitches[] = {1, 9 / 8.0f, 5 / 4.0f, 3 / 2.0f, 5 / 3.0f,
                             2, 5 / 3.0f, 3 / 2.0f, 5 / 4.0f, 9 / 8.0f};

void hop(Object& dot) {
    // A hop that still runs is ended first, so that two never work on the same scale.
    endTweens(dot);
    punchScale(dot, Vec3(0.35f), 0.3f, 4);
}
}  // namespace

// ---- The pulse

void OneLine_DotAnimation::showAt(Vec2 place, Color color) {
    object().setOn(true);
    object().setPosition(place);
    get<Sprite>()->color = color;
    scale = smallestPulse;
    pose();
}

bool OneLine_DotAnimation::swell(float seconds) {
    // With the default values a pulse grows from 0.6 to 2 in about 0.93 seconds.
    scale += scalingSpeed * seconds;
    const bool anew = scale >= targetScale;
    if (anew) scale = smallestPulse;
    pose();
    return anew;
}

void OneLine_DotAnimation::frame() { swell(frameTime()); }

void OneLine_DotAnimation::pose() {
    object().setLocalScale(scale);
    // Falls from 0.7 at the smallest scale to 0 at the target, so the jump back to the start
    // happens unseen.
    get<Sprite>()->color.a = (targetScale - scale) / targetScale;
}

// ---- An edge

void OneLine_WaysUI::lay(const OneLine_Ways& edge) {
    way = edge;
    const Vec3 start = deep(OneLine_GridManager::placeOf(way.startingGridPosition));
    const Vec3 end = deep(OneLine_GridManager::placeOf(way.endGridPositon));
    line->points = casing->points = {start, end};
    line->color = way.passes() > 1 ? repeatedEdge : plainEdge;
    casing->object().setOn(way.passes() > 1);
    count->object().setLocalPosition((start + end) / 2.0f);
    showLeft(way.passes());

    arrow->setOn(way.oneWay());
    arrow->setLocalPosition(start + (end - start) * arrowAt);
    arrow->setLocalAngles({0, 0, signedAngle(Vec2(1, 0), flat(end - start))});
}

void OneLine_WaysUI::chageColor(int passesLeft, Color connected, float pitch) {
    if (passesLeft > 0) line->color.a = std::min(line->color.a + alphaOfPass, 1.0f);
    else line->color = connected;
    playOnce(passesLeft > 0 ? passClip : lineClips, 1, pitch);
    showLeft(passesLeft);
}

void OneLine_WaysUI::takeBack(int passesLeft) {
    if (way.passes() > 1) line->color.a -= alphaOfPass;
    else line->color = plainEdge;
    showLeft(passesLeft);
}

void OneLine_WaysUI::showLeft(int passes) {
    line->width = passes > 0 ? openWidth : drawnWidth;
    // Edges are copied from one template and share its casing order; a finished edge therefore
    // lies above the open ones that it crosses.
    line->order = casing->order + (passes > 0 ? 1 : 2);
    count->object().setOn(way.passes() > 1 && passes > 0);
    count->text = toText(passes);
}

// ---- The board

void OneLine_PathReader::createWay(Figure figure) {
    // The figure is moved into the stroke, so the loop below has to read it from there.
    drawn = Stroke(std::move(figure));
    theme = pick(themes);
    linePath->color = theme.drawingLineColor;
    for (const OneLine_Ways& way : drawn.figure()) {
        // Kept in the figure's order, because a pass names its edge by its place in this list.
        edges.push_back(copy(edgeTemplate, Ref<Object>(object())));
        edges.back()->lay(way);
        for (int number : {way.startingGridPosition, way.endGridPositon}) {
            // Edges share dots; each number gets one dot, made by the first edge that touches it.
            if (dots.contains(number)) continue;
            Ref<Sprite> made = copy(dotTemplate, Ref<Object>(object()));
            made->color = theme.dotColor;
            made->object().setLocalPosition(deep(OneLine_GridManager::placeOf(number)));
            dots[number] = made->object();
        }
    }
}

void OneLine_PathReader::followPointer() {
    const Vec2 point = pointerInWorld();
    const Press pointer = finger.read();
    if (pointer.down) press(point);
    else if (isLineStarted) drawToTarget(point);  // also where a quick finger lifts

    // Comes after the drawing, so that the frame in which the finger lifts or the stroke is
    // completed still counts.
    if (!pointer.held || drawn.complete()) return letGo();
    linePath->object().setOn(isLineStarted);
    if (isLineStarted) linePath->points.back() = deep(point);
}

void OneLine_PathReader::letGo() {
    isLineStarted = false;
    linePath->object().setOn(false);
}

bool OneLine_PathReader::reaches(Vec2 point, int number) const {
    return glm::distance(point, placeOf(number)) <= reach;
}

void OneLine_PathReader::press(Vec2 point) {
    // The next dot comes first: a tap on it draws a pass. Otherwise a line may begin at any dot
    // while nothing is drawn, and later only at the stroke's end.
    if (drawToTarget(point)) return;
    for (const auto& [number, touched] : dots) {
        if (!reaches(point, number) || (drawn.isStarted() && number != drawn.end())) continue;
        playOnce(touchClip);
        beginLine(number);
    }
}

void OneLine_PathReader::beginLine(int from) {
    targets = drawn.offers(from);
    isLineStarted = true;
    // Both points start on the dot; followPointer() then moves the second with the finger.
    linePath->points.assign(2, deep(placeOf(from)));
    hop(dot(from));
}

bool OneLine_PathReader::drawToTarget(Vec2 point) {
    const auto found = std::find_if(targets.begin(), targets.end(),
                                    [&](const Pass& target) { return reaches(point, target.to); });
    if (found == targets.end()) return false;
    // A copy, because beginLine() below replaces targets and would leave the iterator dangling.
    const Pass pass = *found;
    // Read before draw() adds this pass: length 0 sounds at pitch 1, and length 13 wraps round to
    // index 3, pitch 1.5.
    const float pitch = pitches[drawn.length() % std::size(pitches)];
    drawn.draw(pass);
    edges[pass.edge]->chageColor(drawn.passesLeft(pass.edge), theme.lineColor, pitch);
    marker->showAt(placeOf(pass.to), theme.dotColor);
    beginLine(pass.to);

    // Comes last, since a listener may call ShowAnimationOnAllNodes(), which hides the marker that
    // was shown just above.
    if (drawn.complete()) onComplete();
    return true;
}

void OneLine_PathReader::revertConnection() {
    const std::optional<Pass> last = drawn.undo();
    if (!last) return;
    // A finger that is still down draws nothing more until it presses anew.
    letGo();
    playOnce(undoClip);
    edges[last->edge]->takeBack(drawn.passesLeft(last->edge));
    if (drawn.isStarted()) {
        targets = drawn.offers(last->from);
        marker->showAt(placeOf(last->from), theme.dotColor);
    } else {
        // With no targets and no stroke begun, the next press may start at any dot.
        targets.clear();
        marker->object().setOn(false);
    }
}

void OneLine_PathReader::ShowAnimationOnAllNodes() {
    marker->object().setOn(false);
    for (const auto& entry : dots) copy(dotAnim)->showAt(placeOf(entry.first), theme.dotColor);
}

}  // namespace puzzle::one_stroke

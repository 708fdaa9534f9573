/*
 * Stacks strokes, stamps and fills in one drawing order, enters each in the history, and moves
 * them to the paper once they have come to rest. A new thing gets its order and its entry first;
 * rest() then queues it as fresh, and frame() lays the queue on the paper from the oldest on.
 * Undo, redo and being disabled empty the queue at once. Trickles run by themselves and hold their
 * stroke back until they end.
 */
#include "games/physics_drawing/colouring_book/contents.h"

#include "engine/draw/line.h"

namespace physics_drawing::colouring_book {
namespace {
constexpr float nearlyThere = 0.01f;  // units, about a pixel
constexpr int framesToRedraw = 4;

// A part runs while its colour eases, a stroke while one of its trickles does. A thing without
// trickles is at rest from the start.
bool runs(const Object& thing) {
    const auto part = thing.get<DrawingAndColoring_ShapePart>();
    if (part) return !part->settled();
    return std::ranges::any_of(thing.getAllBelow<DrawingAndColoring_PaintLine>(),
                               [](const auto& trickle) { return trickle->isLerping; });
}
}  // namespace

std::vector<Ref<DrawingAndColoring_ShapePart>> DrawingAndColoring_DrawingContents::parts() const {
    return Parts->getAllBelow<DrawingAndColoring_ShapePart>(true);
}

// ---- What the child does

void DrawingAndColoring_DrawingContents::add(Object& thing) {
    // A fill doesn't raise currentSortingOrder, so both numbers count: after a stroke at 1 and a
    // fill at 2 the next stroke gets 3.
    currentSortingOrder = std::max(currentSortingOrder, lastPartSortingOrder) + 1;
    thing.get<Drawn>()->order = currentSortingOrder;
    history->AddToPool({DrawingAndColoring_History::EType::Object, thing, Color::white, currentSortingOrder});
}

// The thing must be the last entry, because the history drops its last one without looking which
// it is.
void DrawingAndColoring_DrawingContents::takeBack(Object& thing) {
    currentSortingOrder--;
    history->RemoveLastElement();
    destroy(thing);
}

bool DrawingAndColoring_DrawingContents::fill(DrawingAndColoring_ShapePart& part, Color color) {
    const auto* last = history->GetLastElement();
    // The same colour still counts if something else was done in between, because filling also
    // lifts the part above later strokes.
    if (part.targetColor == color && last && last->transform == part.object()) return false;
    part.targetColor = color;
    part.order = lastPartSortingOrder = currentSortingOrder + 1;
    history->AddToPool({DrawingAndColoring_History::EType::Color, part.object(), color, part.order});
    part.object().layer = 0;
    // A part waits in the queue once, as its newest thing. An older entry would lay it down before
    // things that lie below it.
    std::erase_if(fresh, [&](const Fresh& one) { return one.thing == part.object(); });
    rest(part.object());
    return true;
}

void DrawingAndColoring_DrawingContents::UnDo() {
    allRest();
    history->UnDo();
}

void DrawingAndColoring_DrawingContents::Redo() {
    allRest();
    history->Redo();
}

void DrawingAndColoring_DrawingContents::clean() {
    fresh.clear();
    // This only forgets the entries; the drawn objects are destroyed by the loop below.
    history->CleanPool();
    for (const Ref<Object>& drawn : object().children()) destroy(drawn);
    for (const auto& part : parts()) {
        part->color = part->targetColor = Color::white;
        part->order = part->initialSortingOrder;
        paper->put(part->object());
    }
    currentSortingOrder = lastPartSortingOrder = 0;
    paper->changed();
}

// ---- What is fresh, and what rests on the paper

void DrawingAndColoring_DrawingContents::frame() {
    for (Fresh& one : fresh) one.time -= frameTime();
    // One after the other: what lies below must never come to lie above.
    while (!fresh.empty()) {
        const Fresh& oldest = fresh.front();
        // A stroke whose trickles still run holds back all newer things, even those whose time is
        // up.
        if (oldest.thing && (oldest.time > 0 || runs(*oldest.thing))) break;
        if (oldest.thing) paper->put(*oldest.thing);
        fresh.erase(fresh.begin());
    }
    showEasing();
}

// A part below others, after a step back: the whole page is drawn anew for it, so not in every frame.
void DrawingAndColoring_DrawingContents::showEasing() {
    const auto eases = [&](const auto& part) {
        return part->object().layer == paper->layer && !part->settled();
    };
    const bool easing = std::ranges::any_of(parts(), eases);
    // If a colour eases for 10 frames, the paper is redrawn at the 4th and 8th, and once more in
    // the frame after, to show the final colour.
    if (easing ? ++easedFor % framesToRedraw == 0 : easedFor > 0) paper->changed();
    if (!easing) easedFor = 0;
}

void DrawingAndColoring_DrawingContents::allRest() {
    for (const Fresh& one : std::exchange(fresh, {})) {
        if (!one.thing) continue;
        // Trickles jump to their end before the stroke is laid down. A part may go on easing on
        // the paper, which showEasing takes care of.
        for (const auto& trickle : one.thing->getAllBelow<DrawingAndColoring_PaintLine>(true))
            trickle->finish();
        paper->put(*one.thing);
    }
    paper->changed();
}

// ---- Trickles

void DrawingAndColoring_PaintLine::Begin() {
    isLerping = true;
    show();
}

void DrawingAndColoring_PaintLine::frame() {
    if (!isLerping) return;
    const float time = frameTimeSmooth();
    // The limit of 1 keeps a long frame from carrying the point past its target.
    secondPoint = glm::mix(secondPoint, targetPoint, std::min(moveLerpSpeed * time, 1.0f));
    endWidth = mix(endWidth, targetWidth, widthLerpSpeed * time);
    if (glm::distance(secondPoint, targetPoint) < nearlyThere) finish();
    else show();
}

void DrawingAndColoring_PaintLine::finish() {
    // Does nothing for a trickle that has ended or never began, so it may be called again.
    if (!std::exchange(isLerping, false)) return;
    secondPoint = targetPoint;
    endWidth = targetWidth;
    show();
}

void DrawingAndColoring_PaintLine::show() const {
    Line& line = *get<Line>();
    line.points = {deep(firstPoint), deep(secondPoint)};
    line.width = startWidth;
    line.endWidth = endWidth;
}

}  // namespace physics_drawing::colouring_book

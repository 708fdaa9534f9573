/*
 * Draws lines on a page of the colouring book with the tool in hand. begun() dresses the new
 * stroke in the tool's thickness, edges and colour or picture, grown() lets trickles run from its
 * newest point, and finished() settles it on the page or takes it back. Tool and page are kept
 * from begun(), so the later steps work with those the stroke began with.
 */
#include "games/physics_drawing/colouring_book/pen.h"

#include "engine/base/random.h"
#include "engine/draw/line.h"
#include "games/physics_drawing/colouring_book/colouring_book.h"

namespace physics_drawing::colouring_book {
namespace {
constexpr float betweenTrickles = 0.15f;  // seconds
constexpr Vec2 dot{-0.015f, -0.015f};     // a line so short that its ends make it round
}  // namespace

void Pen::frame() {
    sinceTrickle += frameTime();
    // A second finger is about to move the page.
    if (input.held().size() > 1) finish();
    else StrokePen::frame();
}

// What a pinch leaves behind draws nothing.
bool Pen::mayBegin() {
    return input.pointer.down && game->mayPaint() && game->tools->holds(ToolFeature::Line);
}

void Pen::begun() {
    const ToolBar& tools = *game->tools;
    tool = tools.currentTool;
    contents = game->contents();
    Object& drawn = stroke->object();
    drawn.name = "Line";
    drawn.setParent(contents->object());
    // Added while it is still being drawn; finished() answers with rest() or takeBack().
    contents->add(drawn);

    Line& line = *stroke->get<Line>();
    const DrawingAndColoring_ToolContent& content = *tools.currentToolContent;
    line.width = tools.currentThickness->value * tool->lineThicknessFactor;
    line.round = tool->roundedEdges;
    if (content.applyColor) line.colors = content.gradientColor;
    if (tool->repeatedTexture) {
        line.picture = content.sprite;
        line.repeat = line.width * content.sprite.size().x / content.sprite.size().y;
    }
    sinceTrickle = 0;
    audioSource->play(tool->sound);
}

void Pen::grown() {
    // Held back by time, not by length: however fast the stroke grows, 0.15 seconds lie between
    // two trickles.
    if (!tool->createPaintLines || sinceTrickle < betweenTrickles) return;
    sinceTrickle = 0;
    CreatePaintLine(stroke->points.back());
}

void Pen::CreatePaintLine(Vec2 position) {
    const Line& line = *stroke->get<Line>();
    const auto trickle = copy(paintLineTemplate, stroke->object())->get<DrawingAndColoring_PaintLine>();
    trickle->object().name = "PaintLine";
    Line& own = *trickle->get<Line>();
    own.colors = line.colors;
    own.round = line.round;
    own.order = line.order;
    const float drop = randomFloat(0.2f, 1.3f);
    trickle->startWidth = trickle->endWidth = randomFloat(0.2f, 0.7f) * line.width;
    trickle->targetWidth = randomFloat(0.1f, 0.4f) * line.width;
    trickle->moveLerpSpeed = trickle->widthLerpSpeed = randomFloat(0.1f, 6);
    // Both ends start at one point, so the trickle has no length until it moves to its target, 0.2
    // to 1.3 below.
    trickle->firstPoint = trickle->secondPoint = position;
    trickle->targetPoint = position - Vec2(0, drop);
    trickle->Begin();
}

void Pen::finished() {
    audioSource->stop();
    Object& drawn = stroke->object();
    // Fewer than three points count as a tap. It becomes a dot if the tool has round edges and no
    // second finger is down; otherwise it is taken back, and painted() is not called.
    if (stroke->points.size() < 3) {
        if (!tool->roundedEdges || input.held().size() > 1) return contents->takeBack(drawn);
        const Vec2 point = stroke->points.front();
        stroke->get<Line>()->points = {deep(point), deep(point + dot)};
    }
    contents->rest(drawn);
    game->painted();
}

}  // namespace physics_drawing::colouring_book

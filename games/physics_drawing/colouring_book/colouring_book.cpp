/*
 * Keeps one sheet per page, made from its sketch when it is first opened and from then on merely
 * switched on and off, so that colours and undo history outlast a change of page. Each frame finds
 * out whether the pointer is on the page, passes that to the camera hand, shows the cursor, and
 * turns a fresh press into a fill or a stamp, depending on the tool. What is painted goes to the
 * contents of the open sheet, which also serve undo, redo and wiping.
 */
#include "games/physics_drawing/colouring_book/colouring_book.h"

#include "engine/base/random.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/physics/search.h"
#include "engine/ui/pointer_events.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"

namespace physics_drawing::colouring_book {
namespace {
constexpr float lineWidth = 0.1f;
constexpr int mostTilt = 15;  // degrees, of a stamp
constexpr float chameleonSpeed = 5;
constexpr float numberOutline = 7, dark = 0.6f;  // a dark page number would vanish in its outline
}  // namespace

// Makes room for all pages before begin() opens one, so that page indices are valid from then on.
void DrawingAndColoring_GameManager::created() { sheets.resize(shapes->size()); }

void DrawingAndColoring_GameManager::begin(int) { LoadCurrentShape(); }

// ---- Pages

DrawingAndColoring_GameManager::Sheet DrawingAndColoring_GameManager::newSheet(const Sketch& sketch) const {
    const Ref<Object> picture = copy(shapeTemplate, shapesContainer);
    picture->name = sketch.name;
    const std::vector<Region> regions = regionsOf(sketch);
    picture->get<Contours>()->lines = PageLines(sketch, regions, lineWidth);
    const Ref<Object> parts = picture->find("Parts");
    for (const Region& region : regions) {
        const Ref<Object> part = copy(partTemplate, parts);
        part->get<DrawingAndColoring_ShapePart>()->show(region);
        paper->put(*part);
    }
    // The child's work hangs under drawingArea and not under the picture, so the two must be
    // switched on and off together.
    Object& contents = *makeObject(sketch.name + " Contents", drawingArea);
    auto& own = contents.add<DrawingAndColoring_DrawingContents>();
    own.history = contents.add<DrawingAndColoring_History>();
    own.paper = paper;
    own.Parts = parts;
    return {picture, own};
}

void DrawingAndColoring_GameManager::show(int page) {
    const int count = int(shapes->size());
    // The open sheet must have been loaded already, since its page is used here without a test. It
    // has to be fetched before lastSelectedShape changes.
    const Sheet& old = sheets[size_t(lastSelectedShape)];
    old.page->setOn(false);
    old.contents->object().setOn(false);
    // With 10 pages, going on from 9 gives 20 % 10 = 0, and going back from 0 gives 9 % 10 = 9.
    // Adding count keeps -1 from ending as a negative index.
    lastSelectedShape = (page + count) % count;
    playOnce(pageSound);
    LoadCurrentShape();
}

void DrawingAndColoring_GameManager::LoadCurrentShape() {
    Sheet& sheet = sheets[size_t(lastSelectedShape)];
    // An empty page reference marks a sheet that was never opened.
    if (!sheet.page) sheet = newSheet(shapes->at(size_t(lastSelectedShape)));
    sheet.page->setOn(true);
    sheet.contents->object().setOn(true);
    sheet.contents->history->CheckUnDoRedoButtonsStatus();
    TextGameShape->text = formatText("{}/{}", lastSelectedShape + 1, shapes->size());
    paper->changed();
}

void DrawingAndColoring_GameManager::CleanCurrentShapeScreen() {
    dialog->close();
    contents()->clean();
    playOnce(cleanSound);
}

// ---- Painting

void DrawingAndColoring_GameManager::toolChanged() {
    const Color chosen = tools->currentToolContent->color();
    TextGameShape->color = chosen;
    // The strongest channel decides: 0.2, 0.5, 0.3 counts as dark and loses the outline, while
    // 0.1, 0.1, 0.9 keeps it.
    TextGameShape->outline = std::max({chosen.r, chosen.g, chosen.b}) < dark ? 0 : numberOutline;
    cameraHand->leftButton = tools->holds(ToolFeature::Hand);
}

// A second finger stops painting, which leaves two-finger gestures free. The test for a fresh
// press is made in frame().
bool DrawingAndColoring_GameManager::mayPaint() const { return pointerInDrawArea && input.held().size() < 2; }

void DrawingAndColoring_GameManager::frame() {
    const std::vector<Ref<Object>> under = uiUnder(input.pointer.position);
    // Window must come first in the list; any other element before it keeps the press from
    // painting.
    pointerInDrawArea = running() && !under.empty() && under.front() == window;
    cameraHand->pointerInArea = pointerInDrawArea;
    // Hidden before the early return, so that no cursor is left over when the game stops or the
    // album opens; showCursor() brings it back.
    cursor->object().setOn(false);
    if (!running() || album->on()) return;
    showCursor();
    if (input.key(Key::right).down) NextShape();
    else if (input.key(Key::left).down) PreviousShape();
    // Keys come before this, so a press in the same frame as a page turn paints on the new page.
    if (!input.pointer.down || !mayPaint()) return;
    if (tools->holds(ToolFeature::Fill)) fill();
    if (tools->holds(ToolFeature::Stamp)) stamp();
}

void DrawingAndColoring_GameManager::fill() {
    const Ref<Collider> touched = colliderAt(pointerInWorld());
    const auto part = touched ? touched->get<DrawingAndColoring_ShapePart>() : nullptr;
    if (!part) return;
    playOnce(fillSound);
    const Color color = tools->currentToolContent->color();
    const Ref<Object> drops = copy(splash, deep(pointerInWorld()));
    drops->get<Particles>()->color = color;
    destroyAfter(drops, 1);
    // Splash and sound answer any touch on a part, but the chameleon reacts only if fill() reports
    // success.
    if (contents()->fill(*part, color)) painted();
}

void DrawingAndColoring_GameManager::stamp() {
    const DrawingAndColoring_ToolContent& content = *tools->currentToolContent;
    // The stamp becomes a child of the open page's contents, and so vanishes and returns with that
    // page. Its tilt is a whole number of degrees from -15 to 15.
    const Ref<Object> stamp =
        copy(stampTemplate, deep(pointerInWorld()),
             turnAbout({0, 0, 1}, float(randomInt(-mostTilt, mostTilt))), contents()->object());
    stamp->name = "Stamp";
    stamp->get<Sprite>()->picture = content.sprite;
    contents()->add(*stamp);
    contents()->rest(*stamp);
    playOnce(stampSound);
    painted();
}

void DrawingAndColoring_GameManager::painted() {
    // While a punch still runs, no other is started, so quick taps don't pile up scale changes.
    if (Object& pleased = *chameleon->object().parent(); !hasTweens(pleased))
        punchScale(pleased, Vec3(0.12f), 0.3f);
}

void DrawingAndColoring_GameManager::showCursor() {
    cursor->object().setOn(input.pointer.held && pointerInDrawArea && tools->currentTool->useAsCursor);
    cursor->object().setPosition(input.pointer.position);
    cursor->picture = tools->currentTool->object().find("Face/Picture")->get<Image>()->picture;
    const Ref<Image> paint = tools->currentTool->paint();
    const Ref<Object> onCursor = cursor->object().find("Paint");
    // Tools without paint hide this part, or the paint of the tool before would still show.
    onCursor->setOn(bool(paint));
    if (paint) {
        onCursor->get<Image>()->picture = paint->picture;
        onCursor->get<Image>()->color = paint->color;
    }
    const Color chosen = tools->currentToolContent->color();
    // The chameleon moves part of the way towards the chosen colour each frame: at 60 frames a
    // second, about 5 / 60 or 8 percent of what remains.
    chameleon->color = mix(chameleon->color, chosen, chameleonSpeed * frameTime());
}

}  // namespace physics_drawing::colouring_book

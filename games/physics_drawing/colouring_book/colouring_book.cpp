#include "games/physics_drawing/colouring_book/colouring_book.h"

#include "engine/base/random.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/physics/search.h"
#include "engine/ui/pointer_events.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"

namespace physics_drawing::colouring_book {
namespace {
constexpr float lineWidth = 0.1f;
constexpr int mostTilt = 15;  // degrees, of a stamp
constexpr float chameleonSpeed = 5;
constexpr float numberOutline = 7, dark = 0.4f;  // a dark page number would vanish in its outline
constexpr int enoughOfOneColour = 4;             // parts, for a child who wants no other
constexpr float timeToThink = 1.5f;              // before the hand shows another thing
constexpr float timeToLook = 4;                  // before it offers the tool that paints here
constexpr float timeToDream = 6;                 // before it helps a child who knows how it goes
constexpr int otherBy = 3;                       // places on the palette
}  // namespace

void DrawingAndColoring_GameManager::created() { sheets.resize(shapes->size()); }

void DrawingAndColoring_GameManager::begin(int) {
    lastColour = DrawingAndColoring_Tool::selectedContentIndex;
    LoadCurrentShape();
}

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
    Object& contents = *makeObject(sketch.name + " Contents", drawingArea);
    auto& own = contents.add<DrawingAndColoring_DrawingContents>();
    own.history = contents.add<DrawingAndColoring_History>();
    own.paper = paper;
    own.Parts = parts;
    return {picture, own};
}

void DrawingAndColoring_GameManager::show(int page) {
    const int count = int(shapes->size());
    const Sheet& old = sheets[size_t(lastSelectedShape)];
    old.page->setOn(false);
    old.contents->object().setOn(false);
    lastSelectedShape = (page + count) % count;
    playOnce(pageSound);
    cameraHand->ResetZoom();  // a new page is seen whole
    LoadCurrentShape();
}

void DrawingAndColoring_GameManager::LoadCurrentShape() {
    Sheet& sheet = sheets[size_t(lastSelectedShape)];
    if (!sheet.page) sheet = newSheet(shapes->at(size_t(lastSelectedShape)));
    sheet.page->setOn(true);
    sheet.contents->object().setOn(true);
    sheet.contents->history->CheckUnDoRedoButtonsStatus();
    TextGameShape->text = formatText("{}/{}", lastSelectedShape + 1, shapes->size());
    paper->changed();
    showHint();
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
    TextGameShape->outline = std::max({chosen.r, chosen.g, chosen.b}) < dark ? 0 : numberOutline;
    cameraHand->leftButton = tools->holds(ToolFeature::Hand);
    if (running()) showHint();
}

bool DrawingAndColoring_GameManager::mayPaint() const {
    return pointerInDrawArea && playingFingers().size() < 2;
}

void DrawingAndColoring_GameManager::frame() {
    const std::vector<Ref<Object>> under = uiUnder(input.pointer.position);
    pointerInDrawArea = running() && !under.empty() && under.front() == window;
    cameraHand->pointerInArea = pointerInDrawArea;
    cursor->object().setOn(false);
    if (!running() || album->on()) return;
    showCursor();
    if (input.key(Key::right).down) NextShape();
    else if (input.key(Key::left).down) PreviousShape();
    if (input.pointer.down && tools->holds(ToolFeature::Hand)) painted();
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
    if (contents()->fill(*part, color)) painted();
}

void DrawingAndColoring_GameManager::stamp() {
    const DrawingAndColoring_ToolContent& content = *tools->currentToolContent;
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

// With paint there are two things to learn: the tap on the picture, and the choice of a colour.
void DrawingAndColoring_GameManager::painted() {
    const bool paint = tools->holds(ToolFeature::Fill);
    if (paint) filled++;
    if (!paint || hasChosen() || filled > enoughOfOneColour)
        known[size_t(tools->currentTool->feature)] = true;
    if (paint) lastColour = DrawingAndColoring_Tool::selectedContentIndex;
    if (Object& pleased = *chameleon->object().parent(); !hasTweens(pleased))
        punchScale(pleased, Vec3(0.12f), 0.3f);
    showHint();
}

// ---- What helps

void DrawingAndColoring_GameManager::showCursor() {
    cursor->object().setOn(input.pointer.held && pointerInDrawArea && tools->currentTool->useAsCursor);
    cursor->object().setPosition(input.pointer.position);
    cursor->picture = tools->currentTool->object().find("Face/Picture")->get<Image>()->picture;
    const Ref<Image> paint = tools->currentTool->paint();
    const Ref<Object> onCursor = cursor->object().find("Paint");
    onCursor->setOn(bool(paint));
    if (paint) {
        onCursor->get<Image>()->picture = paint->picture;
        onCursor->get<Image>()->color = paint->color;
    }
    const Color chosen = tools->currentToolContent->color();
    chameleon->color = mix(chameleon->color, chosen, chameleonSpeed * frameTime());
}

Ref<DrawingAndColoring_ShapePart> DrawingAndColoring_GameManager::partToFill() const {
    Ref<DrawingAndColoring_ShapePart> best;
    float largest = 0;
    for (const auto& part : contents()->parts()) {
        const Bounds box = part->localBounds();
        const Vec2 size = flat(box.max - box.min);
        if (part->targetColor != Color::white || size.x > pageSize.x / 2 || size.x * size.y < largest ||
            box.center().y < -pageSize.y / 4)
            continue;
        const Ref<Collider> middle = colliderAt(flat(box.center()));
        if (!middle || middle->get<DrawingAndColoring_ShapePart>() != part) continue;  // something lies on it
        largest = size.x * size.y;
        best = part;
    }
    return best;
}

bool DrawingAndColoring_GameManager::isEmptyPage() const { return contents()->parts().size() == 1; }

bool DrawingAndColoring_GameManager::hasChosen() const {
    return DrawingAndColoring_Tool::selectedContentIndex != lastColour;
}

Object& DrawingAndColoring_GameManager::otherColour() const {
    const auto& colours = tools->currentTool->contents;
    size_t other = size_t(lastColour + otherBy) % colours.size();
    if (colours[other]->color() == Color::white) other++;  // nobody would see it
    return colours[other]->object();
}

// A child who only does what the hand shows paints the whole picture, and then the next one.
void DrawingAndColoring_GameManager::showHint() {
    hint->hide();
    const ToolFeature feature = tools->currentTool->feature;
    const bool isKnown = known[size_t(feature)];
    hint->waitFirst = timeToLook;
    if (feature == ToolFeature::Fill && isEmptyPage())
        return hint->tap(tools->toolFor(ToolFeature::Line)->object());
    if (feature == ToolFeature::Hand && isKnown)
        return hint->tap(tools->toolFor(ToolFeature::Fill)->object());
    hint->waitFirst = isKnown ? timeToDream : filled > 0 ? timeToThink : 0;
    const auto onPage = [](Vec2 place) { return HintHand::Spot(pointOnScreen(place)); };
    if (feature == ToolFeature::Fill) {
        const auto part = partToFill();
        if (!part) hint->tap(*nextButton);
        else if (filled > 0 && !hasChosen()) hint->tap(otherColour());
        else hint->tap(onPage(flat(part->localBounds().center())));
    } else if (isKnown) {
        hint->tap(isEmptyPage() ? *nextButton : tools->toolFor(ToolFeature::Fill)->object());
    } else if (feature == ToolFeature::Line) {
        hint->trace({onPage({-3, 0}), onPage({-1, 1.5f}), onPage({1, 0}), onPage({3, 1.5f})});
    } else {
        hint->tap(feature == ToolFeature::Stamp ? onPage({0, 0}) : HintHand::Spot(*zoomButton));
    }
}

}  // namespace physics_drawing::colouring_book

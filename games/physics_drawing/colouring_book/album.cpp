/*
 * Shows the pages as thumbnails in groups that a slider moves between. The thumbnails are built
 * when the album is first enabled and kept; later openings just slide to the group of the present
 * page. A tap hands the page to the game and closes the album, while a marker is laid over the
 * present page's thumbnail in each late frame.
 */
#include "games/physics_drawing/colouring_book/album.h"

#include "engine/ui/parts/page.h"
#include "games/physics_drawing/colouring_book/colouring_book.h"

namespace physics_drawing::colouring_book {
namespace {
constexpr float lineWidth = 0.2f;  // twice as wide as on the page, or they would be too thin here
}

void DrawingAndColoring_ShapesTable::enabled() {
    // With 12 to a group, page index 17 lies in group 1. This is set before CreateShapes(), so the
    // slider's Init() finds it ready.
    slider->currentGroupIndex = game->lastSelectedShape / shapesPerGroup;
    if (shapes.empty()) CreateShapes();
    else slider->GoTo(slider->currentGroupIndex);
}

void DrawingAndColoring_ShapesTable::CreateShapes() {
    Ref<Object> group;
    for (int i = 0; i < int(game->shapes->size()); i++) {
        // A new group starts at index 0, 12, 24 and so on; the last may stay partly filled.
        if (i % shapesPerGroup == 0) group = CreateGroup(i / shapesPerGroup);
        const auto shape = copy(shapeTemplate, group)->get<DrawingAndColoring_TableShape>();
        shape->ID = i + 1;
        shape->object().name = "Shape-" + toText(shape->ID);
        const Sketch& sketch = game->shapes->at(size_t(i));
        shape->object().find("Paper/Content")->get<Thumbnail>()->lines =
            PageLines(sketch, regionsOf(sketch), lineWidth);
        shape->object().find("Free")->setOn(sketch.name == "FreeArea");
        shape->get<Button>()->onClick.add(*this, [this, shape] { AlbumShapeEvent(*shape); });
        shapes.push_back(shape);
    }
    slider->Init();
}

Ref<Object> DrawingAndColoring_ShapesTable::CreateGroup(int groupIndex) {
    const Ref<Object> group = copy(shapesGroupTemplate, groupsParent);
    group->name = "Group-" + toText(groupIndex + 1);
    group->get<Grid>()->columns = columnsPerGroup;
    return group;
}

void DrawingAndColoring_ShapesTable::AlbumShapeEvent(const DrawingAndColoring_TableShape& tableShape) {
    // IDs count from 1, pages from 0.
    game->show(tableShape.ID - 1);
    object().get<Page>()->close();
}

void DrawingAndColoring_ShapesTable::lateFrame() {
    // Needs the thumbnails that enabled() builds. The position is copied anew each time, so the
    // marker stays with its thumbnail while the groups slide.
    const Object& present = shapes.at(size_t(game->lastSelectedShape))->object();
    shapeBright->setPosition(present.position());
}

}  // namespace physics_drawing::colouring_book

/*
 * Builds the album's pages from the catalogue in use and the stored progress. CreateShapes makes a
 * cell for each shape, starts a new page whenever one is full, and has each cell drawn and set up
 * in turn. Setting up a cell also adds to the star total and may choose the page to open, so the
 * total is written and the slider started only after the loop.
 */
#include "games/literacy/tracing_book/album.h"

#include "games/literacy/stroke_font/sheet.h"
#include "games/literacy/tracing_book/navigation.h"

namespace literacy::tracing_book {
using namespace stroke_font;

namespace {
constexpr Color untraced = Color::hex(0xA0764A);
constexpr float wordMargin = 40;  // in the font's units
constexpr float largestThumbnail = 0.56f;
constexpr float thinnestLine = 8;  // on the screen, in a long word
}  // namespace

Routine ETB_ShapesTable::CreateShapes() {
    shapesManager = ETB_SingletonManager::ShapeReference;
    co_await nextFrame();
    // The pages stay hidden while they fill, and are shown again before the slider starts.
    groupsParent->setOn(false);

    const int count = shapesManager ? shapesManager->count() : 0;
    Ref<Object> group;
    for (int i = 0; i < count; i++) {
        // With 12 cells a page, i = 12 (ID 13) begins the page with index 1, whose name counts
        // from 1.
        if (i % shapesPerGroup == 0) group = CreateGroup(i / shapesPerGroup);
        Ref<ETB_TableShape> cell = copy(shapeTemplate, group)->get<ETB_TableShape>();
        cell->ID = i + 1;
        cell->object().name = "Shape-" + toText(cell->ID);
        cell->get<Button>()->onClick.add(*this, [cell] { findOne<ETB_UIEvents>()->AlbumShapeEvent(cell); });
        drawThumbnail(*cell->object().find("Face/Content"), cell->ID);
        SettingUpShape(*cell, i / shapesPerGroup);
    }
    collectedStarsText->text = formatText("{}/{}", collectedStars, 3 * count);
    logInfo(count > 0 ? "New shapes have been created" : "There are no Shapes found");

    loading->setOn(false);
    groupsParent->setOn(true);
    slider->Init();
}

Ref<Object> ETB_ShapesTable::CreateGroup(int groupIndex) {
    Ref<Object> group = copy(shapesGroupTemplate, groupsParent);
    group->name = formatText("Group-{0:00}", groupIndex + 1);
    group->get<Grid>()->columns = columnsPerGroup;
    group->get<Grid>()->setOn(EnableGroupGridLayout);
    return group;
}

void ETB_ShapesTable::drawThumbnail(Object& content, int ID) {
    const ETB_DataManager data(*shapesManager);
    const SetWord word(shapesManager->withID(ID).gameTemplate);
    const Bounds2D room = word.area();

    Ref<Object> thumbnail = addPart("Thumbnail", content);
    // The tighter side decides, so that the whole word fits. A content of 200 x 200 and a word of
    // 460 x 360 give 200/500 = 0.4 and 200/400 = 0.5, so the scale is 0.4. The line is scaled too,
    // so it must be at least 8/0.4 = 20 wide here to show as 8.
    const Vec2 fits = content.rectangle()->size() / (room.size() + wordMargin);
    const float scale = std::min({fits.x, fits.y, largestThumbnail});
    const float width = std::max(inkWidth, thinnestLine / scale);
    thumbnail->setLocalScale(scale);
    Drawing& drawing = thumbnail->add<Drawing>();
    for (int letter = 0; letter < int(word.letters.size()); letter++) {
        // Counts on through all strokes of a letter and begins again at the next letter. The
        // stored inks are found by these numbers, so another way of counting would lose them.
        int from = 1;
        for (const Stroke& stroke : word.letters[letter].strokes)
            for (const Piece& piece : stroke) {
                std::vector<Vec2> points = piece.points();
                for (Vec2& point : points) point += Vec2(word.lefts[letter], -room.center().y);
                const std::optional<Color> ink = data.GetShapePathColor({ID, letter, from, from + 1});
                drawing.add(points, width, untraced);
                // Slightly wider, to cover the edges of the untraced line below. A stored ink that
                // can't be read comes back clear and leaves that line visible.
                if (ink) drawing.add(points, width + 4, *ink);
                from++;
            }
    }
}

void ETB_ShapesTable::SettingUpShape(ETB_TableShape& cell, int groupIndex) {
    const ETB_DataManager data(*shapesManager);
    // The first shape is open whatever is stored; the others are locked until stored as open.
    cell.isLocked = cell.ID > 1 && data.IsShapeLocked(cell.ID);
    cell.starsNumber = data.GetShapeStars(cell.ID);
    collectedStars += cell.starsNumber;

    const Object& face = *cell.object().find("Face");
    cell.get<Button>()->usable = !cell.isLocked;
    face.find("Cover")->setOn(cell.isLocked);
    face.find("Lock")->setOn(cell.isLocked);
    Object& stars = *face.find("Stars");
    stars.setOn(!cell.isLocked);
    for (int i = 0; i < stars.childCount(); i++)
        stars.child(i).get<Image>()->picture = i < cell.starsNumber ? starOn : starOff;

    // If several open shapes count as the frontier, each shows its mark and the last one decides
    // the page.
    if (cell.isLocked || !data.isFrontier(cell.ID)) return;
    slider->currentGroupIndex = groupIndex;
    face.find("Next")->setOn(true);
}

}  // namespace literacy::tracing_book

/*
 * Plays the colouring book as a child would, by taps, strokes, buttons and keys, and then looks at
 * the drawing order, the colours and the undo history that come of it. Each test opens the game
 * itself and reaches it through the helpers of the fixture, where touch and draw take places in
 * world units. The tests go through undo and redo, dots and pinches, trickles, the palette, the
 * pages with their album, and the hand tool. The last one turns the pages one by one and probes
 * each picture with a grid of points.
 */
#include "games/physics_drawing/colouring_book/colouring_book.h"

#include <set>

#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/physics_drawing/colouring_book/album.h"

namespace physics_drawing::colouring_book {
namespace {

using Part = DrawingAndColoring_ShapePart;

class ColouringBookTest : public GameTest {
protected:
    // The index is static and outlives a test, so without this a test would start with the colour
    // that the one before had taken.
    ColouringBookTest() { DrawingAndColoring_Tool::selectedContentIndex = 0; }

    Ref<DrawingAndColoring_GameManager> game() { return findOne<DrawingAndColoring_GameManager>(); }
    const DrawingAndColoring_History& history() { return *game()->contents()->history; }
    Ref<Part> partAt(Vec2 place) { return colliderAt(place)->get<Part>(); }
    // An undone stroke or stamp is only turned off, so it can still be the newest.
    Ref<Object> newest() { return game()->contents()->object().children().back(); }
    void touch(Vec2 place) { tapAt(pointOnScreen(place)); }
    void draw(const std::vector<Vec2>& way) {
        traceInWorld(way, 0.1f);
        letGo();
    }
    void take(const char* tool) { tapButton(tool); }
    void takeColour(int number) { tapButton("Content " + toText(number)); }
    // The buttons count colours from 1, the list from 0.
    Color colour(int number) { return game()->tools->colors.at(size_t(number - 1)); }
};

// The history grows to four entries: stroke, first colour, third colour, stamp. Three steps back
// leave only the stroke in force, and one step forward brings the first colour again.
TEST_F(ColouringBookTest, PaintCoversWhatWasThereBeforeAndComesOffAgain) {
    open("DrawingAndColoring");
    const Ref<Part> balloon = partAt({0, 2.5f});
    take("Crayon");
    draw({{-1, 2.5f}, {1, 2.5f}});
    const Ref<Object> stroke = newest();
    take("Bucket");
    touch({0, 2.5f});
    touch({0, 2.5f});
    EXPECT_EQ(history().pool.size(), 2u) << "the same colour again changes nothing";
    // The stroke got order 1 and the fill order 2, so the paint hides the crayon.
    EXPECT_GT(balloon->order, stroke->get<Line>()->order);
    takeColour(3);
    touch({0, 2.5f});
    take("Stamps");
    touch({0, 2.5f});
    EXPECT_GT(newest()->get<Sprite>()->order, balloon->order);

    tapButton("UndoButton");
    EXPECT_FALSE(newest()->on());
    tapButton("UndoButton");
    EXPECT_EQ(balloon->targetColor, colour(1));
    tapButton("UndoButton");
    EXPECT_EQ(balloon->targetColor, Color::white);
    EXPECT_EQ(balloon->order, balloon->initialSortingOrder);
    tapButton("RedoButton");
    EXPECT_EQ(balloon->targetColor, colour(1));
    // The target colour changes at once, but the shown one eases after it and needs this time to
    // arrive.
    runSeconds(2);
    EXPECT_EQ(balloon->color, colour(1));

    touch({0, 0});  // a stamp: what was undone is gone for good
    runFrame(0.1, false);
    // Stroke, first colour and new stamp are left. That makes two drawn objects, since a fill adds
    // none.
    EXPECT_EQ(history().pool.size(), 3u);
    EXPECT_FALSE(findObject("RedoButton")->get<Button>()->usable);
    EXPECT_EQ(game()->contents()->object().childCount(), 2);
}

TEST_F(ColouringBookTest, ATapWithAPenLeavesADotAndAPinchLeavesNothing) {
    open("DrawingAndColoring");
    // Each entry must have its own drawn object, which holds here because nothing is filled.
    const auto left = [&] {
        runFrame(0.1, false);
        EXPECT_EQ(int(history().pool.size()), game()->contents()->object().childCount());
        return history().pool.size();
    };
    take("Crayon");
    touch({0, 0});
    EXPECT_EQ(left(), 1u);
    EXPECT_EQ(newest()->get<Line>()->points.size(), 2u);
    take("Magic");
    touch({1, 0});
    EXPECT_EQ(left(), 1u);
    take("Crayon");
    // The first finger goes down alone, as if to draw, and the second turns it into a pinch. They
    // go from 4 to 5 units apart, and no stroke of the first may remain.
    feed(FingerDown{1, pointOnScreen(Vec2(-2, 0))});
    feed(FingerDown{2, pointOnScreen(Vec2(2, 0))});
    for (float x : {2.2f, 2.6f, 3.0f}) feed(FingerMoved{2, pointOnScreen(Vec2(x, 0))});
    feed(FingerUp{2, {900, 600}});
    feed(FingerUp{1, {700, 600}});
    EXPECT_EQ(left(), 1u);
    runSeconds(1);
    // A smaller camera size shows less of the world, so the page looks larger.
    EXPECT_LT(mainCamera()->size, 4) << "it has made the page larger";
}

TEST_F(ColouringBookTest, AWetBrushTrickles) {
    open("DrawingAndColoring");
    take("Brush");
    draw({{-4, 1}, {4, 1}});
    const auto trickles = newest()->getAllBelow<DrawingAndColoring_PaintLine>();
    EXPECT_EQ(trickles.size(), 9u) << "one in 0.15 s, and the stroke took 1.4";
    // Once a trickle has finished, its second point and end width are exactly the targets, so the
    // checks below measure the final shape.
    runSeconds(70);
    const float width = newest()->get<Line>()->width;
    for (const auto& trickle : trickles) {
        const float drop = trickle->firstPoint.y - trickle->secondPoint.y;
        EXPECT_TRUE(drop > 0.19f && drop < 1.31f) << drop;
        EXPECT_TRUE(trickle->endWidth > 0.09f * width && trickle->endWidth < 0.41f * width);
        EXPECT_FALSE(trickle->isLerping);
    }
}

TEST_F(ColouringBookTest, ToolsShareThePlaceOnThePalette) {
    open("DrawingAndColoring");
    const ToolBar& tools = *game()->tools;
    // Place 12 lies past the Brush's last colour, so the Brush falls back to 10. The Bucket then
    // stays at 10, since the tools share one index.
    takeColour(12);
    EXPECT_EQ(game()->TextGameShape->color, colour(12));
    take("Brush");
    EXPECT_EQ(tools.currentToolContent->color(), colour(10)) << "its last one";
    take("Bucket");
    EXPECT_EQ(tools.currentToolContent->color(), colour(10));
    take("Crayon");
    tapButton("Thick");
    draw({{-1, 0}, {1, 0}});
    EXPECT_FLOAT_EQ(newest()->get<Line>()->width, 0.7f);
    // The dot of the chosen size is half transparent, the other has the full colour.
    EXPECT_EQ(findObject("Thick/Dot")->get<Image>()->color, colour(10).withAlpha(0.5f));
    EXPECT_EQ(findObject("Thin/Dot")->get<Image>()->color, colour(10));
}

TEST_F(ColouringBookTest, EachPageKeepsItsOwnPainting) {
    open("DrawingAndColoring");
    const int pages = int(game()->shapes->size());
    touch({0, 2.5f});
    // One step back from the first page leads to the last, so the text shows the same number
    // twice.
    tapKey(Key::left);
    EXPECT_EQ(game()->TextGameShape->text, formatText("{0}/{0}", pages));
    touch({0, 0});
    tapButton("BtnTrash");
    tapButton("NoButton");
    EXPECT_EQ(history().pool.size(), 1u);
    tapButton("BtnTrash");
    tapButton("YesButton");
    tapAt(input.real().pointer.position);  // a child who taps everything twice
    EXPECT_TRUE(history().pool.empty());
    EXPECT_EQ(partAt({0, 0})->color, Color::white);
    // After the last page comes the first again, with its fill and its own history still there.
    tapButton("BtnNext");
    EXPECT_EQ(partAt({0, 2.5f})->targetColor, colour(1));
    tapButton("UndoButton");
    EXPECT_EQ(partAt({0, 2.5f})->targetColor, Color::white);

    // Leafing through the album opens no page; a tap on a picture does.
    tapButton("BtnAlbum");
    tapButton("AlbumNext");
    runSeconds(1);
    EXPECT_EQ(game()->lastSelectedShape, 0);
    tapButton("Shape-10");
    EXPECT_EQ(game()->lastSelectedShape, 9);
    tapButton("BtnAlbum");
    EXPECT_EQ(findOne<PagedSlider>()->currentGroupIndex, 1) << "where the present page is";
    tapKey(Key::escape);
    EXPECT_FALSE(isShown("Book/Album"));
}

TEST_F(ColouringBookTest, TheHandToolPullsThePageAndPaintsNothing) {
    open("DrawingAndColoring");
    take("Hand");
    holdAt(middleOnScreen(*findObject("Nearer")), 1);
    runSeconds(2);
    // Both screen points are worked out before the page moves. Afterwards the world point (1, 0)
    // has to lie where the finger ended.
    const Vec2 from = pointOnScreen(Vec2(1, 0)), to = from + Vec2(-200, 60);
    carry(from, {to});
    runSeconds(1);
    EXPECT_NEAR(glm::distance(pointInWorld(to), Vec2(1, 0)), 0, 0.01f) << "it stays under the finger";
    letGo();
    const float near = mainCamera()->size;
    tapButton("BtnNext");
    runSeconds(1);
    EXPECT_EQ(mainCamera()->size, near) << "the next page is as near";
    take("Crayon");
    tapButton("BtnSetting");
    draw({{-1, 1}, {1, 1}});
    EXPECT_TRUE(history().pool.empty());
}

// Every part can be hit, and no two have one name.
TEST_F(ColouringBookTest, AllPartsHaveRoomForAFinger) {
    constexpr float step = 0.15f;
    open("DrawingAndColoring");
    for (const Sketch& sketch : *game()->shapes) {
        // Each name starts with no hits, so a part that no grid point reaches fails as well.
        std::map<std::string, int> hits;
        for (const Region& region : regionsOf(sketch))
            EXPECT_TRUE(hits.try_emplace(region.name).second) << region.name;
        for (float x = -pageSize.x / 2; x < pageSize.x / 2; x += step)
            for (float y = -pageSize.y / 2; y < pageSize.y / 2; y += step)
                if (const Ref<Collider> part = colliderAt({x, y})) hits[part->object().name]++;
        // Six points of the grid stand for about 0.135 square units, 6 * 0.15 * 0.15.
        for (const auto& [name, count] : hits) EXPECT_GE(count, 6) << sketch.name << ": " << name;
        // The page shown must keep step with the sketch of the loop, since the colliders belong to
        // the page.
        tapKey(Key::right);
    }
}

}  // namespace
}  // namespace physics_drawing::colouring_book

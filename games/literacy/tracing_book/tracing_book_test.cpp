/*
 * Plays the tracing book as a child would, from single fill amounts up to whole walks through its
 * scenes. The fixture opens a scene with a chosen catalogue and entry, and write() draws the
 * taught strokes on the letters that the game has built. Results are read from the components,
 * from the texts on the screen and from the stored preferences. Several tests depend on the speeds
 * and waiting times in the code they test, so a change there can break them.
 */
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/literacy/stroke_font/test_pen.h"
#include "games/literacy/tracing_book/navigation.h"
#include "host/overlays/set_active_request.h"

namespace literacy::tracing_book {
using namespace stroke_font;

namespace {

class TracingBookTest : public GameTest {
protected:
    // Both statics have to be set before the scene opens, because the game manager builds its
    // shape from them as soon as it starts.
    void openShape(const std::string& catalogue, int ID) {
        ETB_ShapesManager::shapesManagerReference = catalogue + "ShapesManager";
        ETB_TableShape::selectedShape = ID;
        open("ETB_Game");
    }
    void openAlbum(const std::string& catalogue) {
        ETB_ShapesManager::shapesManagerReference = catalogue + "ShapesManager";
        open("ETB_Album");
        runSeconds(0.1);
    }
    Ref<ETB_GameManager> game() { return findOne<ETB_GameManager>(); }
    void draw(const std::vector<Vec2>& way) { drawOn(game()->shape->object(), way); }

    // Stroke by stroke as it is taught, with a hand that is a little off.
    void write(Vec2 beside = {0, 0}) {
        for (auto& shape : game()->compoundShape->shapes) {
            // A letter's object is named after its sign, which leads back to the strokes of the
            // font.
            for (const Stroke& stroke : letterOf(shape->object().name[0]).strokes)
                drawOn(shape->object(), wayOf(stroke), beside);
            // The sheet keeps still while the pen is down, so it gets time here to slide to the
            // next letter.
            if (game()->compoundShape->shapes.size() > 1) runSeconds(0.5);
        }
    }
};

TEST(TracingBookFill, FollowsTheFingerOnlyTheRightWayRound) {
    const PathFill ring(Piece{.arc = Vec4(0, 0, 50, 80), .from = 90, .to = 450});
    // Handed on by reference from call to call: it is the angle the finger may reach at present,
    // so the order of the checks below matters.
    float quarter = 90;
    auto at = [&](float angle) {
        return ring.amountAt(ring.position + ring.size * turned({0, 1}, angle), quarter);
    };
    EXPECT_FALSE(at(350)) << "backwards over the start";
    // With the limit still at 90, an angle of 100 is a jump ahead and gives no amount.
    EXPECT_FALSE(at(100));
    // The limit moves ahead of the finger and also back: 46 raises it to 180 and 30 lowers it to
    // 90 again. Each amount is the share of the full turn, such as 40 / 360 = 0.111.
    for (auto [angle, allowed] :
         {std::pair(40, 90), {46, 180}, {30, 90}, {46, 180}, {91, 270}, {136, 360}, {300, 360}}) {
        EXPECT_NEAR(at(angle).value(), angle / 360.0, 1e-4);
        EXPECT_EQ(quarter, allowed);
    }

    PathFill bar;
    bar.fillMethod = FillMethod::Linear;
    bar.type = ShapeType::Horizontal;
    bar.size = {100, 10};
    bar.rotation = 180;
    // On a bar 100 long, -25 lies a quarter of the way along. That 30 is far outside its height of
    // 10 makes no difference.
    EXPECT_NEAR(*bar.amountAt({-25, 30}, quarter), 0.25, 1e-4);
    // A finger beyond the end counts as the end.
    EXPECT_NEAR(*bar.amountAt({500, 0}, quarter), 1, 1e-4);
    bar.flip = true;
    EXPECT_NEAR(*bar.amountAt({-25, 30}, quarter), 0.75, 1e-4);
}

// Writes 62 signs five times each, exactly and shifted to four sides. A stroke is drawn in one go,
// so its later pieces have to be picked up with the pen still down.
TEST_F(TracingBookTest, EveryLetterAndDigitCanBeWrittenWithoutLiftingWithinAStroke) {
    for (auto [catalogue, count] : {std::pair("U", 26), {"L", 26}, {"N", 10}}) {
        openShape(catalogue, 1);
        for (int ID = 1; ID <= count; ID++) {
            for (Vec2 beside : {Vec2(0, 0), Vec2(7, 7), Vec2(-7, 7), Vec2(7, -7), Vec2(-7, -7)}) {
                ETB_TableShape::selectedShape = ID;
                // Builds the entry directly, so neither locks nor the end of a catalogue get in
                // the way.
                game()->CreateShape();
                write(beside);
                EXPECT_TRUE(game()->shape->completed) << game()->writeText->text << beside.x << beside.y;
            }
        }
    }
}

TEST_F(TracingBookTest, EveryEntryHasItsLettersPictureAndVoice) {
    openAlbum("U");
    std::set<std::string> prefixes;
    for (auto& object : findOne<ETB_SingletonManager>()->ShapeCatalogues) {
        const auto catalogue = object->get<ETB_ShapesManager>();
        // The prefix begins the keys of the stored stars and locks, so two catalogues with the
        // same one would overwrite each other.
        EXPECT_TRUE(prefixes.insert(catalogue->shapePrefix).second);
        for (const auto& entry : *catalogue->shapes) {
            EXPECT_NO_THROW(SetWord{entry.gameTemplate});
            EXPECT_TRUE(findPicture(entry.picture)) << entry.picture;
            EXPECT_TRUE(findSound(entry.clip)) << entry.clip;
        }
    }
}

TEST_F(TracingBookTest, StrokesKeepTheirOrderAndAnUnfinishedOneDrains) {
    openShape("U", 8);
    const auto paths = game()->shape->paths;  // of H
    // The right stem isn't due yet, and the left one is then drawn from its wrong end, so neither
    // gets any ink.
    draw({{130, 200}, {130, 0}});
    draw({{0, 0}, {0, 200}});
    EXPECT_EQ(paths[1]->fillAmount + paths[0]->fillAmount, 0);

    // Stops at 165 of 200, or 0.825, which is short of completion. Draining that at 1.2 a second
    // takes about 0.7 seconds, and the hint comes 1 second after the release, so 1.1 seconds cover
    // both.
    draw({{0, 200}, {0, 35}});
    EXPECT_GT(paths[0]->fillAmount, 0.7f);
    EXPECT_FALSE(game()->tracingHand->active());
    runSeconds(1.1);
    EXPECT_EQ(paths[0]->fillAmount, 0);
    EXPECT_TRUE(game()->tracingHand->active());

    // Seven units further, at 0.86, the path counts as done, and the missing 0.14 flows in within
    // 0.12 seconds.
    draw({{0, 200}, {0, 28}});
    runSeconds(0.3);
    EXPECT_EQ(paths[0]->fillAmount, 1);

    // Has to precede the reset, which opens the starts of the paths only when no order is kept.
    game()->shape->enablePriorityOrder = false;
    tapButton("BtnReset");
    draw({{0, 100}, {130, 100}});
    EXPECT_TRUE(paths[2]->completed);
    EXPECT_FALSE(paths[0]->completed);
}

TEST_F(TracingBookTest, FromTheMainScreenToTheSecondLetterAndBack) {
    open("ETB_Main");
    tapButton("Category");
    tapButton("小写字母");
    tapButton("开始");
    EXPECT_EQ(LocalPrefs::GetInt("ETB_MainSkinsDropdown"), 1);
    tapButton("Shape-1");
    ASSERT_EQ(sceneName(), "ETB_Game");
    tapButton("BtnNext");
    tapButton("BtnPrevious");
    EXPECT_EQ(game()->writeText->text, "请书写小写字母 'a'");

    // Chosen before writing, as a path takes the pencil's colour at the moment it is picked up.
    tapButton("Blue");
    write();
    EXPECT_TRUE(canRead("真棒"));
    EXPECT_EQ(LocalPrefs::GetInt("Lowercase-Shape-1-Stars"), 3);
    EXPECT_EQ(LocalPrefs::GetInt("Lowercase-Shape-2-isLocked", 1), 0);
    EXPECT_EQ(ETB_DataManager(*ETB_SingletonManager::ShapeReference).GetShapePathColor({1, 0, 1, 2}),
              Color::hex(0x1F86EE));

    // A single letter allows 10 seconds for three stars and 20 for two, so these waits use up one
    // limit or both. Going from 3 to 1 to 2 also shows that the latest result is stored, not the
    // best.
    for (auto [wait, stars] : {std::pair(20, 1), {10, 2}}) {
        tapButton("BtnReset");
        EXPECT_FALSE(canRead("真棒"));
        runSeconds(wait);
        write();
        EXPECT_EQ(LocalPrefs::GetInt("Lowercase-Shape-1-Stars"), stars);
    }

    tapButton("BtnNext");
    EXPECT_EQ(game()->shapeOrder->text, "2/26");
    EXPECT_EQ(game()->shapePicture->picture, findPicture("emoji/banana"));
    tapKey(Key::escape, 0.2);
    // The last round left 2 stars, out of 26 letters with 3 each.
    EXPECT_TRUE(canRead("2/78"));
    EXPECT_TRUE(findControl("Shape-2"));
    EXPECT_FALSE(findControl("Shape-3"));
    tapButton("BtnBack");
    EXPECT_TRUE(canRead("小写字母"));
}

TEST_F(TracingBookTest, TheLongestWordSlidesUnderThePenAndEndsTheBook) {
    openShape("Animal", 62);
    ASSERT_EQ(game()->compoundShape->object().name, "caterpillar");
    write();
    EXPECT_EQ(LocalPrefs::GetInt("Animal-Shape-62-Stars"), 3);
    // The second path of the eleventh letter, since letters are counted from 0 in the key.
    EXPECT_TRUE(LocalPrefs::HasKey("Animal-Shape-62-Compound-10-Path-2-3"));
    // The last entry has no successor to unlock, and the next button leads to the main scene
    // instead.
    EXPECT_FALSE(LocalPrefs::HasKey("Animal-Shape-63-isLocked"));
    tapButton("BtnNext");
    EXPECT_EQ(sceneName(), "ETB_Main");
}

TEST_F(TracingBookTest, BesideTheHostTheBackKeyGoesOnePageBackOrAsks) {
    // The host's object has to outlive the changes of scene below.
    keepForever(makeObject("Host")->add<SetActiveRequest>().object());
    auto pressBack = [] { tapKey(Key::escape, 0.2); };
    openShape("U", 1);
    pressBack();
    EXPECT_EQ(sceneName(), "ETB_Album");

    Ref<Object> question = makeObject("Question");
    // Starts switched off, so that finding it on later proves the back key opened it.
    question->setOn(false);
    makeObject("ExitConfirmDialog")->add<ETB_Dialog>().PanelPass = question;
    findOne<ETB_EscapeEvent>()->leaveTheApplication = true;
    pressBack();
    EXPECT_TRUE(question->on());
    EXPECT_EQ(sceneName(), "ETB_Album");
}

TEST_F(TracingBookTest, TheAlbumOpensAtTheFrontierAndTurnsItsPages) {
    for (int ID = 1; ID <= 13; ID++) {
        // The 9 is no possible number of stars and counts as none: the twelve others with 2 each
        // make the 24 expected below.
        LocalPrefs::SetInt(formatText("Uppercase-Shape-{}-Stars", ID), ID == 1 ? 9 : 2);
        LocalPrefs::SetInt(formatText("Uppercase-Shape-{}-isLocked", ID + 1), 0);
    }
    // A broken colour must not keep the album from opening.
    LocalPrefs::SetString("Uppercase-Shape-1-Compound-0-Path-1-2", "1,x");
    openAlbum("U");
    EXPECT_TRUE(canRead("24/78"));
    EXPECT_TRUE(findControl("Shape-14"));

    const auto slider = findOne<PagedSlider>();
    auto drag = [&](float way, float seconds) {
        input.feed(FingerDown{1, {960 - way / 2, 400}});
        for (float time = 0; time < seconds; time += 1 / 60.0f) {
            runSeconds(1 / 60.0);
            input.feed(FingerMoved{1, {960 + way * (time / seconds - 0.5f), 400}});
        }
        input.feed(FingerUp{1, {960 + way / 2, 400}});
        runSeconds(1.5);
        return slider->currentGroupText->text;
    };
    // Slow and 400 wide, this drag stays on the page, while the next one turns it with half the
    // way at over six times the speed.
    EXPECT_EQ(drag(-400, 2), "2/3");
    EXPECT_EQ(drag(-200, 0.15f), "3/3");
    EXPECT_FALSE(slider->nextButton->usable);
    EXPECT_FALSE(findObject("Shape-1"));
    // The key goes round from the last page to the first, although the button for it is out of use
    // there.
    input.feed(KeyPressed{Key::right});
    runSeconds(1.5);
    EXPECT_TRUE(findControl("Shape-1"));
    // Even a drag of 1200 turns a single page.
    EXPECT_EQ(drag(-1200, 4), "2/3");
}

}  // namespace
}  // namespace literacy::tracing_book

/*
 * Plays the gallery scene with fed finger events and checks how level pages, freshly opened pages
 * and carousels answer. Each test starts with a newly loaded scene in a window of 1920 by 1080
 * with the pages hidden, and show() opens the one it needs. The tests move time on themselves with
 * runFrame() and runSeconds(), and the waits between taps matter to the results.
 */
#include <gmock/gmock.h>

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/parts/carousel.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/pointer_events.h"
#include "engine/world/project_files.h"
#include "engine/world/test_world.h"

namespace {
struct UiParts : testing::Test {
    // Set up before the constructor's body runs, because loadScene() there needs the files.
    std::shared_ptr<void> files = addContentSource(std::make_shared<ProjectFiles>("."));
    UiParts() {
        resizeWindow(1920, 1080);
        loadScene("Gallery");
        runSeconds(0.5);
        Object& gallery = *findObject("Canvas");
        for (Component* part : gallery.components()) part->cancelTimers();  // it would turn the pages
        for (auto& page : gallery.children()) page->setOn(false);
    }
    ~UiParts() override { endWorld(); }

    static Object& show(std::string_view page) {
        Ref<Object> found = findObject("Canvas")->find(page);
        found->setOn(true);
        runFrame(0.01, false);
        return *found;
    }
    // Waits until a press is taken there, so that a page still deaf to presses doesn't swallow the
    // tap.
    static void tap(const Object& at) {
        while (!takesPress(at)) runFrame(0.05, false);
        input.feed(FingerDown{1, screenPoint(at)}, FingerUp{1, screenPoint(at)});
        runSeconds(0.05);
    }
};
}  // namespace

TEST_F(UiParts, LevelsOpenWhereThePlayerGoesOn) {
    LevelGrid& levels = *show("Levels").get<LevelGrid>();
    std::vector<int> chosen;
    levels.onChoose.add(levels, [&](int level) { chosen.push_back(level); });
    levels.show(40, [](int level) { return LevelState{level <= 18, level < 18 ? 2 : -1}; });
    runFrame(0.01, false);
    auto tile = [&](int number) -> Object& { return levels.tiles->child(number - 1); };
    tap(tile(3));  // level 18 on the second page
    tap(tile(4));  // locked
    tap(*levels.after);
    EXPECT_FALSE(levels.after->on());
    EXPECT_EQ(levels.tiles->child(10).on(), false);  // the last page holds ten
    tap(*levels.before);
    tap(*levels.before);
    tap(tile(1));
    // The tap on level 19, which is locked, must leave nothing here.
    EXPECT_THAT(chosen, testing::ElementsAre(18, 1));

    levels.wraps = levels.opensAtFirstPage = true;
    levels.perPage = 12;
    levels.stars = 5;
    // 40 levels at 12 a page make four pages; back from the first leads to the fourth, whose first
    // tile is 3 * 12 + 1 = 37.
    levels.show(40, [](int) { return LevelState{true, 4}; });
    tap(*levels.before);
    tap(tile(1));
    tap(*levels.after);
    tap(tile(1));
    EXPECT_THAT(chosen, testing::ElementsAre(18, 1, 37, 1));
    EXPECT_EQ(tile(1).get<LevelTile>()->stars->getAllBelow<Image>().size(), 5u);
}

// Children tap on for a moment, and some tap everything twice.
TEST_F(UiParts, APageThatOpensTakesNoTapThatWasMeantForTheGame) {
    for (auto [page, button, secondCounts] :
         {std::tuple{"Over", "Ways/BtnAgain", false}, {"Levels", "BtnAfter", true}}) {
        Button& pressed = *show(page).find(button)->get<Button>();
        int presses = 0;
        pressed.onClick.add(pressed, [&] { presses++; });
        // The expected counts are running totals: 0, 0, 1 on the first page and 0, 1, 2 on the
        // other. The pauses add up too, so the second tap comes about 0.7 seconds after the
        // opening and the third about 1.1.
        for (auto [pause, expected] :
             {std::pair{0.3, 0}, {0.35, int(secondCounts)}, {0.4, 1 + int(secondCounts)}}) {
            runSeconds(pause);
            const Vec2 place = screenPoint(pressed.object());
            input.feed(FingerDown{1, place}, FingerUp{1, place});
            runSeconds(0.04);
            EXPECT_EQ(presses, expected) << page;
        }
    }
}

TEST_F(UiParts, CarouselsStopAtACard) {
    Carousel& shop = *show("Shop").getBelow<Carousel>();
    Object& cards = *shop.get<ScrollView>()->content;
    input.feed(FingerDown{1, {1000, 540}}, FingerMoved{1, {600, 540}});
    runSeconds(0.3);  // slowly
    input.feed(FingerUp{1, {600, 540}});
    runSeconds(2);
    EXPECT_EQ(shop.chosen, 1);
    EXPECT_NEAR(screenPoint(cards.child(1)).x, 960, 1);
    tap(*shop.after);
    EXPECT_EQ(shop.chosen, 2);
    // From card 2 these two taps lead to 3 and then to 0, so the test counts on four cards.
    tap(*shop.after);
    tap(*shop.after);
    EXPECT_EQ(shop.chosen, 0);  // round the end

    shop.longDrag = 300, shop.step = 400;
    // Twice the way less 300 decides: 140 falls short, 340 turns one card, 160 one back, 360 two.
    // 700 would turn three back, but set() stops at card 0.
    for (auto [way, card] : {std::pair{-140, 0}, {-340, 1}, {160, 0}, {-360, 2}, {700, 0}}) {
        input.feed(FingerDown{1, {960, 540}}, FingerMoved{1, {960 + way, 540}});
        runSeconds(0.3);
        input.feed(FingerUp{1, {960 + way, 540}});
        runSeconds(1);
        EXPECT_EQ(shop.chosen, card) << way;
    }
}

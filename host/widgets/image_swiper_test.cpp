/*
 * Runs the carousel in a small scene, once for each direction, and compares the card in the middle
 * and the marked dot with the expected order at every step.
 */
#include "host/widgets/image_swiper.h"

#include <gtest/gtest.h>

#include "engine/base/text.h"
#include "engine/world/test_world.h"

// Three cards in a view that holds one: each comes in its turn, and after the last the first again.
TEST(ImageSwiper, RunsEndlessly) {
    const std::string scene = R"(
  - Canvas:
      Canvas: {}
      children:
        - View:
            rect: [400, 400]
            TouchArea: {}
            ScrollView: {content: Cards, horizontal: true}
            ImageSwiper: {swipeDir: DIRECTION, tipMod: Dot}
            children:
              - Cards:
                  CONTENT
                  children:
                    - A: {rect: [400, 400], Image: {}}
                    - B: {rect: [400, 400], Image: {}}
                    - C: {rect: [400, 400], Image: {}}
        - Dots:
            rect: [400, 50]
            children:
              - Dot:
                  rect: [50, 50]
                  TipNode: {selImg: On, unselImg: Off}
                  children: [On: {Image: {}}, Off: {Image: {}}]
)";
    // The second line brings its own indentation, so that it lines up with the first where CONTENT
    // stood. Growing to 1200 gives the content more than the 800 that rotation asks for: the
    // view's 400 and one step.
    const char* side = "rect: {anchor: left, size: [400, 400]}\n                  Row: {growX: true}";
    const char* top = "rect: {anchor: top, size: [400, 400]}\n                  Column: {growY: true}";
    struct Case {
        const char *direction, *content;
        std::string order;
    };
    // LeftToRight and TopToBottom begin with the last card, hence C first. The fourth letter can
    // only be right if a card came round again.
    for (const Case& one : {Case{"RightToLeft", side, "ABCAB"}, Case{"LeftToRight", side, "CBACB"},
                            Case{"BottomToTop", top, "ABCAB"}, Case{"TopToBottom", top, "CBACB"}}) {
        SCOPED_TRACE(one.direction);
        openScene(replaced(replaced(scene, "DIRECTION", one.direction), "CONTENT", one.content));
        Ref<Object> view = findObject("View"), dots = findObject("Dots");
        std::string seen, marked;
        // The cards move every 5 seconds for half a second. Looking at 1, 6, 11 and so on finds
        // them at rest, and the old dot's image already hidden.
        runSeconds(1);
        for (size_t i = 0; i < one.order.size(); i++) {
            for (const char* name : {"A", "B", "C"})
                if (glm::distance(findObject(std::string("Cards/") + name)->position(), view->position()) < 1)
                    seen += name;
            for (auto& dot : dots->getAllBelow<TipNode>())
                if (dot->selImg->object().on()) marked += dot->refItem->name;
            runSeconds(5);
        }
        EXPECT_EQ(seen, one.order);
        EXPECT_EQ(marked, one.order);
    }
    endWorld();
}

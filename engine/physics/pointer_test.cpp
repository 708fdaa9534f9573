/*
 * Plays mouse events into small scenes and compares what the objects hear, in order. One test
 * covers which collider gets the pointer and where press, release and click go; the other covers
 * when a drag begins and that it ends. Both read a shared log through takeHeard().
 */
#include <gmock/gmock.h>

#include "engine/device/input.h"
#include "engine/device/pointer.h"
#include "engine/physics/pointer_hooks.h"
#include "engine/world/test_world.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
std::vector<std::string> heard;
// Empties the log as it reads it, so each check sees only what came since the last one.
std::vector<std::string> takeHeard() { return std::exchange(heard, {}); }

// Over and drag are counted, not noted, because they come in every frame and would flood the log.
// Having drag alone, it hears it without a dragBegin.
class Touchable : public Component {
public:
    int overs = 0, drags = 0;
    void note(const char* what) { heard.push_back(object().name + " " + what); }
    void pointerEnter(const Pointer&) override { note("enter"); }
    void pointerExit(const Pointer&) override { note("exit"); }
    void pointerOver(const Pointer&) override { overs++; }
    void pointerDown(const Pointer&) override { note("down"); }
    void pointerUp(const Pointer&) override { note("up"); }
    void pointerClick(const Pointer&) override { note("click"); }
    void drag(const Pointer&) override { drags++; }
    FIELDS()
};

// Having dragBegin and dragEnd, it hears a drag only after the pointer has left the place of the
// press.
class DragWitness : public Component {
public:
    void dragBegin(const Pointer&) override { heard.push_back("begin"); }
    void drag(const Pointer&) override { heard.push_back("drag"); }
    void dragEnd(const Pointer&) override { heard.push_back("end"); }
    FIELDS()
};

// All events given together fall into the same frame.
void frame(auto... events) {
    input.feed(events...);
    runFrame(0.02, false);
}
}  // namespace

TEST(PointerOnColliders, GoesToWhatIsDrawnOnTop) {
    openScene(R"(
  - Main Camera: {at: [0, 0, -10], Camera: {size: 5}}
  - Low: {CircleCollider: {radius: 2, trigger: true}, Touchable: {}, Sprite: {order: 1}}
  - High:
      at: [1, 0, 5]
      Touchable: {}
      Sprite: {order: 2}
      children:
        - Hand: {CircleCollider: {radius: 1}}
  - Ghost: {at: [0, 0, -5], layer: 2, CircleCollider: {radius: 4}, Touchable: {}}
  - Cube: {at: [-6, 0, 0], BoxCollider3D: {size: [2, 2, 2]}, Touchable: {}}
)");
    frame(MouseMoved{{960 + 108, 540}});  // one unit to the right: where both are
    // Hand has no hooks itself, so its parent hears. High is drawn above Low although it lies
    // further back, and Ghost must not be heard although it is nearest.
    EXPECT_THAT(takeHeard(), ElementsAre("High enter"));
    frame(MousePressed{});
    frame();
    frame(MouseMoved{{960 - 108, 540}});  // the press stays with it
    frame(MouseReleased{});
    // Moving is handled before the release, so Low is entered before High hears its up. Nobody is
    // clicked, as the pointer has left High.
    EXPECT_THAT(takeHeard(), ElementsAre("High down", "High exit", "Low enter", "High up"));
    // One each for the still frame, the move and the release; the frame of the press has none.
    EXPECT_EQ(findObject("High")->get<Touchable>()->drags, 3);
    frame(MousePressed{});
    frame(MouseReleased{});
    EXPECT_THAT(takeHeard(), ElementsAre("Low down", "Low up", "Low click"));
    // 648 pixels at 108 a unit are 6 units to the left, where the cube is.
    frame(MouseMoved{{960 - 648, 540}});
    EXPECT_THAT(takeHeard(), ElementsAre("Low exit", "Cube enter"));
    auto before = std::exchange(uiShields, [](Vec2) { return true; });
    frame(MousePressed{});
    // The shield takes the cube away before the press is handled, so no down follows.
    EXPECT_THAT(takeHeard(), ElementsAre("Cube exit"));
    uiShields = before;
    frame(MouseReleased{});
    endWorld();
}

TEST(PointerOnColliders, ADragBeginsAwayFromThePressAndAlwaysEnds) {
    openScene(R"(
  - Main Camera: {at: [0, 0, -10], Camera: {size: 5}}
  - Ball: {CircleCollider: {radius: 4}, DragWitness: {}}
)");
    takeHeard();
    frame(MouseMoved{{960, 540}}, MousePressed{});
    // 5 pixels are still a tap, while the 40 further down begin a drag.
    frame(MouseMoved{{965, 540}});
    frame(MouseReleased{});
    EXPECT_THAT(takeHeard(), IsEmpty()) << "a tap";

    frame(MousePressed{});
    frame(MouseMoved{{1000, 540}});
    // Ends the drag from outside: the later move and release add nothing to the log.
    input.releaseAll();
    frame();
    frame(MouseMoved{{1050, 540}});
    frame(MouseReleased{});
    EXPECT_THAT(takeHeard(), ElementsAre("begin", "drag", "end"));

    frame(MousePressed{});
    frame(MouseMoved{{1000, 540}});
    // Switched off in the middle of a drag, the hearer must still get its end.
    findObject("Ball")->setOn(false);
    frame(MouseMoved{{900, 540}});
    frame(MouseReleased{});
    EXPECT_THAT(takeHeard(), ElementsAre("begin", "drag", "end"));
    endWorld();
}

#include <gmock/gmock.h>

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/draw/detail.h"
#include "engine/draw/test_screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/joystick.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "engine/world/test_world.h"

using testing::ElementsAre;

namespace {
std::vector<std::string> heard;

// Writes down what it hears of the pointer.
class Ear : public Component {
public:
    void pointerEnter(const Pointer&) override { note("enter"); }
    void pointerExit(const Pointer&) override { note("exit"); }
    void pointerDown(const Pointer&) override { note("down"); }
    void pointerUp(const Pointer&) override { note("up"); }
    FIELDS()

protected:
    void note(const std::string& what) { heard.push_back(object().name + " " + what); }
};

class DragEar : public Ear {
public:
    void dragBegin(const Pointer&) override { note("drag begins"); }
    void drag(const Pointer&) override { note("drag"); }
    void dragEnd(const Pointer&) override { note("drag ends"); }
    FIELDS_OF(Ear)
};

class UiListener : public Component {
public:
    void hear(std::string what) { heard.push_back(what); }
    FIELDS(hear)
};

struct Ui : testing::Test {
    Ui() {
        heard.clear();
        resizeWindow(1920, 1080);
    }
    ~Ui() override { endWorld(); }

    template <class... Events>
    static void feed(Events... events) {
        input.feed(events...);
        runFrame(0.02, false);
    }
    static void tap(Vec2 at) {
        feed(FingerDown{1, at});
        feed(FingerUp{1, at});
    }
    static Object& object(std::string_view path) { return *findObject(path); }
};
}  // namespace

TEST_F(Ui, CanvasesFitTheirReferenceIntoEveryScreen) {
    openScene(R"(
  - Page: {Canvas: {}, children: [{Corner: {rect: {anchor: top-right, pivot: [1, 1], size: [100, 50]}}}]}
  - Tall: {Canvas: {reference: [1100, 1624], match: 0}}
)");
    struct Case {
        int width, height;
        Vec2 sheet;
        float scale;
        Vec2 tall;
    };
    for (Case screen :
         {Case{1920, 1080, {1920, 1080}, 1, {1100, 618.75f}}, Case{2400, 1080, {2400, 1080}, 1, {1100, 495}},
          Case{1600, 1200, {1920, 1440}, 0.75f, {1100, 825}}}) {
        resizeWindow(screen.width, screen.height);
        runFrame(0.01, false);
        Object& corner = object("Page/Corner");
        EXPECT_EQ(object("Page").rectangle()->size(), screen.sheet);
        EXPECT_FLOAT_EQ(object("Page").get<Canvas>()->scale(), screen.scale);
        EXPECT_NEAR(object("Tall").rectangle()->height(), screen.tall.y, 0.01f);
        EXPECT_EQ(flat(corner.position()), screenSize());  // an overlay's places are screen pixels
        EXPECT_EQ(screenPoint(corner, {-100, -50}), screenSize() - Vec2(100, 50) * screen.scale);
        EXPECT_NEAR(localPoint(corner, screenSize() - Vec2(30, 60)).x, -30 / screen.scale, 0.01f);
        EXPECT_NEAR(localPoint(object("Page"), corner, {0, 0}).y, screen.sheet.y / 2, 0.01f);
        EXPECT_TRUE(containsScreenPoint(corner, screenSize() - Vec2(30, 30)));
        EXPECT_FALSE(containsScreenPoint(corner, screenSize() - Vec2(30, 60)));
    }
}

TEST_F(Ui, WhatABackgroundHidesIsDrawnOnlyOnceItShinesThrough) {
    TestScreen screen(640, 360);
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {background: FF0000}}
  - Star: {Sprite: {size: [1, 1]}}
  - Below: {Canvas: {}, children: [{Board: {rect: [300, 300], Image: {}}}]}
  - Page: {Canvas: {order: 1}, OpacityGroup: {}, children: [{Background: {rect: fill, Image: {cover: true}}}]}
)");
    Pixels green(1600, 900);
    for (size_t i = 0; i < green.bytes.size(); i += 4) green.bytes[i + 1] = green.bytes[i + 3] = 255;
    Image& background = *object("Page/Background").get<Image>();
    background.picture = Picture::fromPixels(green);
    auto trianglesAnd = [&](Color seen) {
        drawCounts = {};
        runFrame(0.02, true);
        const Color color = screen.colorAt(20, 20);
        EXPECT_NEAR(color.r, seen.r, 0.01f);
        EXPECT_NEAR(color.g, seen.g, 0.01f);
        return drawCounts.triangles;
    };
    const int all = trianglesAnd({0, 1, 0});
    EXPECT_EQ(trianglesAnd({0, 1, 0}), 2);
    background.picture.update(green);  // as films and web pages do
    EXPECT_EQ(trianglesAnd({0, 1, 0}), 2);
    background.picture.update(Pixels(1, 1));  // and when they close
    EXPECT_EQ(trianglesAnd({1, 0, 0}), all);
    background.picture.update(green);
    trianglesAnd({0, 1, 0});
    object("Page").get<OpacityGroup>()->alpha = 0.5f;
    EXPECT_EQ(trianglesAnd({0.5f, 0.5f, 0}), all);
    object("Page").get<OpacityGroup>()->alpha = 1;
    trianglesAnd({0, 1, 0});
    background.object().setOn(false);
    trianglesAnd({1, 0, 0});
}

TEST_F(Ui, CanvasesStandBeforeTheirCamera) {
    openScene(R"(
  - Eye: {at: [3, 2, -10], turn: [0, 90, 0], Camera: {size: 5.4}}
  - Page: {Canvas: {}, children: [{Mark: {rect: [100, 100], at: [400, 0], Image: {}, Ear: {}}}]}
)");
    Canvas& canvas = *object("Page").get<Canvas>();
    Object& mark = object("Mark");
    canvas.kind = Canvas::Kind::camera;
    runFrame(0.01, false);
    auto near = [](Vec3 a, Vec3 b) { return glm::distance(a, b) < 0.001f; };
    EXPECT_TRUE(near(mark.position(), {13, 2, -14}));  // 100 pixels are one unit here
    EXPECT_TRUE(near(deep(screenPoint(mark)), {1360, 540, 0}));
    feed(FingerDown{1, {1340, 520}}, FingerUp{1, {1340, 520}});
    EXPECT_THAT(heard, ElementsAre("Mark enter", "Mark down"));

    // Let go in the world it keeps its place; as an overlay it is laid out anew.
    canvas.kind = Canvas::Kind::world;
    object("Eye").setPosition(Vec3(0, 2, -10));
    runFrame(0.01, false);
    EXPECT_TRUE(near(mark.position(), {13, 2, -14}));
    canvas.kind = Canvas::Kind::overlay;
    runFrame(0.01, false);
    EXPECT_TRUE(near(mark.position(), {1360, 540, 0}));
}

TEST_F(Ui, LayoutsPlaceWhatIsShown) {
    openScene(R"(
  - Page:
      Canvas: {}
      children:
        - Row:
            rect: [100, 100]
            Row: {spacing: 10, padding: [5, 0, 15, 0], growX: true}
            children: [{A: {rect: [50, 20]}}, {B: {rect: [70, 20]}}, {C: {rect: [90, 20]}}]
        - Column:
            rect: [200, 400]
            Column: {spacing: 10, stretch: true, align: [0.5, 1]}
            children: [{A: {rect: [50, 20]}}, {B: {rect: [70, 40]}}]
        - Grid:
            rect: [320, 400]
            Grid: {cell: [100, 50], spacing: [10, 10], align: [0, 1]}
            children: [{A: {rect: [1, 1]}}, {B: {rect: [1, 1]}}, {C: {rect: [1, 1]}}, {D: {rect: [1, 1]}}]
)");
    auto at = [](const char* path) { return flat(object(path).localPosition()); };
    EXPECT_EQ(object("Page/Row").rectangle()->size(), Vec2(250, 100));
    EXPECT_EQ(at("Row/A"), Vec2(-95, 0));
    EXPECT_EQ(at("Row/C"), Vec2(65, 0));
    EXPECT_EQ(at("Column/A"), Vec2(0, 190));
    EXPECT_EQ(at("Column/B"), Vec2(0, 150));
    EXPECT_EQ(object("Column/B").rectangle()->size(), Vec2(200, 40));
    EXPECT_EQ(at("Grid/A"), Vec2(-110, 175));
    EXPECT_EQ(at("Grid/D"), Vec2(-110, 115));

    object("Row/A").setOn(false);
    object("Grid/B").setOn(false);
    layOutNow(object("Page"));
    EXPECT_EQ(object("Page/Row").rectangle()->width(), 190);
    EXPECT_EQ(at("Row/C").x, 35);
    EXPECT_EQ(at("Grid/D"), Vec2(110, 175));
}

TEST_F(Ui, PressesKeepTheirTarget) {
    openScene(R"(
  - Page:
      Canvas: {}
      children:
        - Board:
            rect: [800, 800]
            Image: {}
            DragEar: {}
            children: [{Piece: {rect: [100, 100], at: [200, 0], Image: {}, Ear: {}, children: [{Sign: {rect: [50, 50], Image: {}}}]}}]
)");
    Vec2 piece(1160, 540);
    feed(FingerDown{1, piece});
    EXPECT_THAT(heard, ElementsAre("Piece enter", "Board enter", "Piece down"));
    heard.clear();
    feed(FingerMoved{1, piece + Vec2(5, 0)});
    EXPECT_THAT(heard, ElementsAre());
    feed(FingerMoved{1, piece + Vec2(600, 0)});  // the board takes drags, so the piece is let go
    EXPECT_THAT(heard,
                ElementsAre("Piece exit", "Board exit", "Piece up", "Board drag begins", "Board drag"));
    heard.clear();
    feed(FingerUp{1, piece + Vec2(600, 0)});
    EXPECT_THAT(heard, ElementsAre("Board drag ends"));

    // Hidden under the finger, it still hears the end.
    for (bool cancelled : {false, true}) {
        heard.clear();
        feed(FingerDown{1, {600, 540}});
        object("Board").setOn(false);
        Ref<Object> board = object("Page").find("Board");
        feed(FingerUp{1, {600, 540}, cancelled});
        EXPECT_THAT(heard, ElementsAre("Board enter", "Board down", "Board up"));
        board->setOn(true);
    }
}

TEST_F(Ui, TapsGoToTheTopmostOnly) {
    openScene(R"(
  - UiListener: {UiListener: {}}
  - Page:
      Canvas: {order: 1}
      children:
        - Low: {rect: [400, 400], Image: {}, Button: {onClick: UiListener.hear(low)}}
        - High: {rect: [100, 100], Image: {}, Button: {onClick: UiListener.hear(high)}}
        - Group:
            rect: [100, 100]
            at: [-150, 0]
            OpacityGroup: {}
            children: [{Inner: {rect: [100, 100], Image: {}, Button: {onClick: UiListener.hear(inner)}}}]
)");
    Vec2 middle(960, 540), group(810, 540);
    tap(middle);
    EXPECT_THAT(heard, ElementsAre("high"));
    EXPECT_EQ(selectedControl(), object("High"));
    EXPECT_THAT(uiUnder(middle), ElementsAre(findObject("High"), findObject("Low")));
    EXPECT_TRUE(overUi(middle, object("High")));
    tap({10, 10});
    EXPECT_FALSE(selectedControl());
    EXPECT_FALSE(overUi({10, 10}));

    heard.clear();
    OpacityGroup& opacity = *object("Group").get<OpacityGroup>();
    opacity.usable = false;
    tap(group);
    EXPECT_THAT(heard, ElementsAre());
    opacity.touchable = false;
    tap(group);
    EXPECT_THAT(heard, ElementsAre("low"));
    object("High").get<Button>()->press();
    EXPECT_THAT(heard, ElementsAre("low", "high"));

    heard.clear();
    feed(FingerDown{1, {10, 10}});
    for (const InputEvent& event : {InputEvent(MouseMoved{middle}), {MousePressed{}}, {MouseReleased{}}})
        feed(event);
    EXPECT_THAT(heard, ElementsAre("high")) << "by the mouse, while a finger lies on the screen";
    feed(FingerUp{1, {10, 10}});
}

TEST_F(Ui, ControlsTellOnlyChanges) {
    openScene(R"(
  - Page:
      Canvas: {}
      ToggleGroup: {}
      children:
        - A: {rect: [100, 100], at: [-200, 0], Image: {}, Toggle: {checked: true, group: Page}}
        - B: {rect: [100, 100], Image: {}, Toggle: {group: Page}}
        - Slider: {rect: [400, 50], at: [0, -200], Image: {}, Slider: {from: 2, to: 6, whole: true}}
        - Choice: {rect: [100, 100], Dropdown: {options: [red, blue, green], chosen: 2}}
)");
    auto note = [](const char* name) {
        return [name](auto value) { heard.push_back(name + toText(float(value))); };
    };
    Toggle &a = *object("A").get<Toggle>(), &b = *object("B").get<Toggle>();
    Slider& slider = *object("Slider").get<Slider>();
    Dropdown& choice = *object("Choice").get<Dropdown>();
    a.onChange.add(a, note("a"));
    b.onChange.add(b, note("b"));
    slider.onChange.add(slider, note("slider "));
    choice.onChange.add(choice, note("choice "));

    tap({960, 540});
    tap({960, 540});  // one of them stays on
    EXPECT_THAT(heard, ElementsAre("a0", "b1"));
    heard.clear();
    a.setSilently(true);
    EXPECT_FALSE(b.checked);
    slider.setSilently(3);
    slider.set(3.2f);
    slider.set(100);
    tap({961, 340});
    EXPECT_THAT(heard, ElementsAre("slider 6", "slider 4"));
    heard.clear();
    choice.setOptions({"one", "two"});
    EXPECT_EQ(choice.chosen, 1);
    choice.set(1);
    choice.set(0);
    EXPECT_THAT(heard, ElementsAre("choice 0"));
}

TEST_F(Ui, ListsScrollAndKeepToTheirEdges) {
    openScene(R"(
  - UiListener: {UiListener: {}}
  - Page:
      Canvas: {}
      children:
        - List:
            rect: [400, 500]
            Image: {}
            RectMask: {}
            ScrollView: {content: Rows}
            children:
              - Rows:
                  rect: {anchor: fill-top}
                  Column: {growY: true, stretch: true}
                  children:
                    - Row: {rect: [100, 200], Image: {}, Button: {onClick: UiListener.hear(tapped)}}
)");
    Object& rows = object("Rows");
    Ref<Object> row = rows.child(0);
    fillList(rows, row, 10, [](Object& one, int number) { one.name = std::to_string(number); });
    runFrame(0.01, false);
    ScrollView& view = *object("List").get<ScrollView>();
    EXPECT_EQ(rows.rectangle()->height(), 2000);
    EXPECT_EQ(rows.rectangle()->anchoredPosition().y, 0);
    EXPECT_EQ(view.position().y, 1);

    tap({960, 700});
    EXPECT_THAT(heard, ElementsAre("tapped"));
    feed(FingerDown{1, {960, 400}});
    feed(FingerMoved{1, {960, 700}});
    EXPECT_NEAR(rows.rectangle()->anchoredPosition().y, 300, 0.1f);
    EXPECT_GT(view.speed.y, 0);
    feed(FingerUp{1, {960, 700}});
    EXPECT_THAT(heard, ElementsAre("tapped"));  // a drag is no tap
    runSeconds(3);
    EXPECT_GT(rows.rectangle()->anchoredPosition().y, 350);
    EXPECT_EQ(view.speed, Vec2(0));

    feed(FingerDown{1, {960, 700}});
    feed(FingerMoved{1, {960, -2000}});  // far beyond the upper end
    EXPECT_LT(rows.rectangle()->anchoredPosition().y, -100);
    feed(FingerUp{1, {960, -2000}});
    runSeconds(2);
    EXPECT_NEAR(rows.rectangle()->anchoredPosition().y, 0, 1);

    view.setVertical(0);
    EXPECT_EQ(rows.rectangle()->anchoredPosition().y, 1500);
    view.reveal(rows.child(0));
    EXPECT_EQ(rows.rectangle()->anchoredPosition().y, 0);

    // Fewer items: the others hide. What is being destroyed is not reused.
    destroy(row);
    fillList(rows, Ref<Object>(rows.child(1)), std::vector<std::string>{"a", "b"},
             [](Object& one, const std::string& name) { one.name = name; });
    runFrame(0.01, false);
    EXPECT_EQ(rows.childCount(), 9);
    EXPECT_EQ(rows.child(0).name, "a");
    EXPECT_EQ(rows.rectangle()->height(), 400);
}

TEST_F(Ui, JoystickAnswersInEveryDirection) {
    openScene(R"(
  - Page:
      Canvas: {}
      children:
        - Stick:
            rect: {anchor: bottom-left, pivot: [0, 0], size: [300, 300]}
            Image: {}
            Joystick: {knob: Knob}
            children: [{Knob: {rect: [100, 100]}}]
)");
    Joystick& stick = *object("Stick").get<Joystick>();
    feed(FingerDown{1, {150, 150}});
    EXPECT_EQ(stick.value, Vec2(0));
    feed(FingerMoved{1, {225, 150}});
    EXPECT_EQ(stick.value, Vec2(0.5f, 0));
    feed(FingerMoved{1, {1500, 150}});
    EXPECT_EQ(stick.value, Vec2(1, 0));
    EXPECT_EQ(object("Knob").rectangle()->anchoredPosition(), Vec2(100, 0));
    feed(FingerUp{1, {1500, 150}});
    EXPECT_EQ(stick.value, Vec2(0));
}

TEST_F(Ui, AJoystickComesToOneFingerAndGoesHomeAfterwards) {
    openScene(R"(
  - Page:
      Canvas: {}
      children:
        - Stick:
            rect: fill
            Image: {}
            Joystick: {base: Base, knob: Base/Knob}
            children: [{Base: {rect: [300, 300], off: true, children: [{Knob: {rect: [100, 100]}}]}}]
)");
    Joystick& stick = *object("Stick").get<Joystick>();
    feed(FingerDown{1, {1300, 700}});
    EXPECT_EQ(stick.value, Vec2(0));
    EXPECT_TRUE(stick.base->shown());
    EXPECT_EQ(screenPoint(*stick.base), Vec2(1300, 700));
    feed(FingerMoved{1, {1225, 700}});
    feed(FingerDown{2, {100, 100}});
    EXPECT_EQ(stick.value, Vec2(-0.5f, 0));
    feed(FingerUp{1, {1225, 700}});
    EXPECT_EQ(screenPoint(*stick.base), Vec2(100, 100)) << "the other one is still there";
    feed(FingerUp{2, {100, 100}});
    EXPECT_FALSE(stick.held() || stick.base->shown());
    EXPECT_EQ(stick.base->rectangle()->anchoredPosition(), Vec2(0));

    stick.base->setOn(true);  // where it is seen, a finger on it pulls at once
    feed(FingerDown{1, {1035, 540}});
    EXPECT_EQ(stick.value, Vec2(0.5f, 0));
    feed(FingerUp{1, {1035, 540}});
    EXPECT_TRUE(stick.base->shown());
}

TEST_F(Ui, FieldsTakeWhatIsTyped) {
    openScene(R"(
  - Page: {Canvas: {}, TakesInput: {}, children: [{Name: {rect: [400, 100], Image: {}, InputField: {most: 4}}}]}
)");
    InputField& field = *object("Name").get<InputField>();
    field.onChange.add(field, [](const std::string& text) { heard.push_back(text); });
    field.onEnd.add(field, [](const std::string& text) { heard.push_back("end " + text); });
    feed(TextTyped{"x"});
    tap({960, 540});
    feed(TextTyped{"小明"});
    feed(KeyPressed{Key::left});
    feed(TextTyped{"abc"});
    feed(KeyPressed{Key::backspace});
    tap({10, 10});
    EXPECT_THAT(heard, ElementsAre("小明", "小ab明", "小a明", "end 小a明"));

    heard.clear();
    field.digits = true;
    field.set("");
    tap({960, 540});
    feed(TextTyped{"１3a９"});  // as Chinese input methods may write them
    EXPECT_THAT(heard, ElementsAre("", "139"));
}

TEST_F(Ui, PasswordsAreTypedWithoutAnInputMethod) {
    openWindow({.width = 1920, .height = 1080, .offscreen = true});
    openScene(R"(
  - Page:
      Canvas: {}
      children:
        - Field:
            rect: [400, 100]
            Image: {}
            InputField: {label: Line}
            children: [{Line: {rect: fill, Text: {}}}]
)");
    InputField& field = *object("Field").get<InputField>();
    tap({960, 540});
    EXPECT_TRUE(somebodyWrites());
    field.password = true;
    for (bool readable : {false, true}) {
        field.readable = readable;
        feed(TextTyped{"a"});
        EXPECT_FALSE(somebodyWrites());
        EXPECT_EQ(field.label->text, readable ? "aa" : "●");
    }
    closeWindow();
}

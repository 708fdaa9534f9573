/*
 * Checks the world from outside: each test opens a small scene written as text, acts on it, and
 * looks at the objects or at the notes that Witness components leave when their hooks run. Time
 * moves only through runFrame or a scene change, so a test decides when started(), destruction and
 * loading happen. The World fixture empties the notes before each test and ends the world after
 * it, so no object passes from one test to the next.
 */
#include <gmock/gmock.h>

#include "engine/world/content.h"
#include "engine/world/pool.h"
#include "engine/world/rectangle.h"
#include "engine/world/test_world.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
// One list for all witnesses, so it shows the order between objects too. Tests clear it just
// before the part they check.
std::vector<std::string> notes;

// Writes down every hook that it gets.
class Witness : public Component {
public:
    std::string label;
    bool hideInCreated = false;
    Ref<Witness> friendly;
    std::vector<int> numbers;
    Signal<int> told;
    void created() override {
        note("created");
        // Switches its own object off in the middle of being shown; the first test expects that
        // enabled() then never comes.
        if (hideInCreated) object().setOn(false);
    }
    void enabled() override { note("enabled"); }
    void started() override { note("started"); }
    // Counted instead of noted, so that the expected lists don't depend on how many frames ran.
    void frame() override { frames++; }
    void disabled() override { note("disabled"); }
    void destroyed() override { note("destroyed"); }
    void hear(int number) { note("heard " + std::to_string(number)); }
    // Not inlined, so that it keeps a call frame of its own: a test below expects the log to name
    // Witness::greet().
    [[gnu::noinline]] void greet() { friendly->hear(1); }
    void note(const std::string& what) { notes.push_back(label + " " + what); }
    int frames = 0;
    FIELDS(label, hideInCreated, friendly, numbers, told, hear)
};

// Its hooks go before those of a plain Witness shown at the same time, wherever the two stand in
// the scene.
class EarlyWitness : public Witness {
public:
    static constexpr int startOrder = -1;
    FIELDS_OF(Witness)
};

struct World : testing::Test {
    World() { notes.clear(); }
    // The destroyed() hooks that this runs still write notes; the constructor of the next test
    // clears them.
    ~World() override { endWorld(); }
};

}  // namespace

TEST_F(World, HooksComeInTheirOrder) {
    openScene(R"(
  - A: {Witness: {label: a}}
  - B: {EarlyWitness: {label: b}}
  - C: {Witness: {label: c, off: true}}
  - D: {Witness: {label: d}, off: true}
  - E: {Witness: {label: e, hideInCreated: true}}
)");
    // All created() calls come before the first enabled(). C's component is off and still gets
    // created(); D's object is off and gets nothing; E hid itself, so it has no enabled().
    EXPECT_THAT(notes,
                ElementsAre("b created", "a created", "c created", "e created", "b enabled", "a enabled"));
    notes.clear();
    runFrame(0.01, false);
    EXPECT_THAT(notes, ElementsAre("b started", "a started"));
    notes.clear();

    findObject("C")->get<Witness>()->setOn(true);
    EXPECT_THAT(notes, ElementsAre("c enabled"));  // started() waits for the frame
    runFrame(0.01, false);
    Ref<Object> a = findObject("A");
    Ref<Witness> kept = a->get<Witness>();
    int frames = kept->frames;
    // The count was read after the last frame, so it must stay the same while the object is off.
    a->setOn(false);
    runFrame(0.01, false);
    EXPECT_EQ(kept->frames, frames);
    a->setOn(true);
    notes.clear();
    // destroy() only marks the object: searches miss it at once, but references hold until the
    // frame ends, and only then do the last hooks run.
    destroy(a);
    EXPECT_FALSE(findObject("A"));
    EXPECT_TRUE(a);  // still held until the end of the frame
    runFrame(0.01, false);
    EXPECT_THAT(notes, ElementsAre("a disabled", "a destroyed"));
    EXPECT_FALSE(a);
    EXPECT_FALSE(kept);
    // Using an emptied reference throws; it doesn't reach into freed memory.
    EXPECT_THROW(kept->frames++, EmptyRef);
}

TEST_F(World, CopiesPointToTheirOwnParts) {
    openScene(R"(
  - Star:
      template: true
      Witness: {label: star, friendly: Core, numbers: [1, 2], told: Core.Witness.hear}
      children:
        - Core: {Witness: {label: core}}
  - Keeper: {Witness: {label: keeper, friendly: Star}}
)");
    // A template isn't found by searches; the field of Keeper that refers to it is the way in.
    EXPECT_FALSE(findObject("Star"));
    Ref<Witness> star = findObject("Keeper")->get<Witness>()->friendly;
    // Changes the template itself after loading, to show that a copy takes the present values, 1,
    // 2, 3, and not those of the scene text.
    star->numbers.push_back(3);
    Ref<Witness> made = copy(star, Vec3(1, 2, 3));
    EXPECT_EQ(made->object().name, "Star(Clone)");
    EXPECT_EQ(made->object().position(), Vec3(1, 2, 3));
    EXPECT_THAT(made->numbers, ElementsAre(1, 2, 3));
    EXPECT_EQ(made->friendly, made->object().child(0).get<Witness>());
    notes.clear();
    // The scene names hear without an argument, so the 7 given to the signal is passed on.
    made->told(7);
    EXPECT_THAT(notes, ElementsAre("core heard 7"));
}

TEST_F(World, WrongContentNamesItsPlaceAndChangesNothing) {
    openScene("  - Home: {}");
    // Each case is a scene with one mistake and a part of the message that it must give. In the
    // last one $number is only a piece of a longer word, while a parameter has to stand for a
    // whole value.
    const std::pair<const char*, const char*> cases[] = {
        {"  - A: {Witnes: {}}", "Test.scene:2: unknown component Witnes"},
        {"  - A: {Witness: {lable: a}}", "Test.scene:2: unknown field lable"},
        {"  - A: {Witness: {numbers: [1, x]}}", "Test.scene:2: expected a number, not \"x\""},
        {"  - A: {Witness: {friendly: Nobody}}", "there is no object Nobody"},
        {"  - A: {Witness: {label: }}", "has no value"},
        {"  - A: {Witness: {label: a, label: b}}", "stands here twice"},
        {"  - A: {use: ring}", "ring"},
        {"  - A: {use: missing}", "there is no template missing"},
        {"  - A: {Witness: {told: Witness.shout}}", "Witness has no operation shout"},
        {"  - A: {use: part, number: 1}", "not a part as in Witness.hear($number)"},
    };
    for (auto [objects, message] : cases) {
        // New for each case, so that a message from an earlier one can't satisfy the check.
        std::string heard;
        auto listening =
            logListen([&](LogLevel, const std::string& text, const std::string&) { heard += text; });
        // ring.template uses itself; this has to end in a message and not in endless nesting.
        openScene(objects,
                  {{"ring.template", "children:\n  - Inner: {use: ring}"},
                   {"part.template", "params: {number: 0}\nWitness: {told: Witness.hear($number)}"}});
        EXPECT_THAT(heard, HasSubstr(message));
        // The failed scene must leave the open one standing.
        EXPECT_TRUE(findObject("Home")) << objects;
    }
}

// Also when the one whose hook ends has only called it.
TEST_F(World, AnEmptyRefNamesTheFieldThatTheSceneLeftOut) {
    // Friend has no value for its own friendly, so greet(), called on Friend, goes through an
    // empty reference. The log must name both the component whose hook ran, Caller, and the one
    // with the gap, Friend.
    openScene("  - Caller: {Witness: {friendly: Friend}}\n  - Friend: {Witness: {}}");
    std::string heard;
    auto listening = logListen([&](LogLevel, const std::string& text, const std::string&) { heard += text; });
    const Ref<Witness> caller = findObject("Caller")->get<Witness>();
    guarded(*caller, "frame", [&] { caller->friendly->greet(); });
    EXPECT_THAT(heard, testing::AllOf(HasSubstr("Witness.frame on Caller"), HasSubstr("Witness::greet()"),
                                      HasSubstr("Friend lacks friendly")));
}

TEST_F(World, TemplatesTakeParametersAndChanges) {
    openScene(R"(
  - Low: {use: page, title: hello, head: well, told: Listener.Witness.hear(5)}
  - High:
      use: page
      title: bye
      change: {Head/Label: {Witness: {numbers: [9]}}}
  - Listener: {Witness: {label: listener}}
  - Deep: {use: frame, change: {Page/Head/Label: {Witness: {label: deep}}}}
)",
              {{"frame.template", "children:\n  - Page: {use: page, change: {Head: {off: true}}}"},
               {"page.template", R"(
params: {title: none, told: none, head: $title}
Witness: {label: $title, told: $told, friendly: Label}
children:
  - Head:
      children:
        - Label: {Witness: {label: $head}}
)"}});
    Ref<Witness> low = findObject("Low")->get<Witness>(), high = findObject("High")->get<Witness>();
    EXPECT_EQ(low->label, "hello");
    EXPECT_EQ(low->friendly->label, "well");
    // High gives only title; head falls back to $title and so becomes bye as well.
    EXPECT_EQ(high->friendly->label, "bye") << "like the title, which is its default";
    EXPECT_EQ(high->friendly, findObject("High/Head/Label")->get<Witness>());
    // The change from the scene adds numbers to the Label inside the template and leaves its label
    // as the parameter set it.
    EXPECT_THAT(high->friendly->numbers, ElementsAre(9));
    EXPECT_FALSE(findObject("Deep/Page/Head")->on());
    EXPECT_FALSE(findObject("Page/Head/Label")->shown()) << "only the first of a path must be shown";
    // Changes from two levels meet here: frame.template switches Head off, and the scene sets the
    // label below it.
    EXPECT_EQ(findObject("Deep/Page")->find("Head/Label")->get<Witness>()->label, "deep");
    notes.clear();
    // An argument written in the scene wins over the one given to the signal: 5 is heard, not 1.
    low->told(1);
    EXPECT_THAT(notes, ElementsAre("listener heard 5"));
}

TEST_F(World, NoneTakesBackWhatATemplateSays) {
    openScene(R"(
  - Here: {use: base, Witness: {label: none, friendly: none}}
  - Between: {use: quiet}
  - Unsaid: {use: asking}
  - Word: {use: base, Witness: {label: "none"}}
)",
              {{"base.template", "Witness: {label: base, friendly: .}"},
               {"quiet.template", "use: base\nWitness: {label: none}"},
               {"asking.template", "params: {word: none}\nuse: base\nWitness: {label: $word}"}});
    auto witness = [](const char* name) { return findObject(name)->get<Witness>(); };
    EXPECT_EQ(witness("Here")->label, "");
    EXPECT_FALSE(witness("Here")->friendly);
    // A none in a template also takes back what the template beneath it said.
    EXPECT_EQ(witness("Between")->label, "");
    // A none that arrives through a parameter leaves the field alone, so base keeps its say and
    // the parameter is optional.
    EXPECT_EQ(witness("Unsaid")->label, "base");
    // In quotes it is an ordinary word.
    EXPECT_EQ(witness("Word")->label, "none");
}

TEST_F(World, SceneChangesLeaveNothingBehind) {
    openScene("  - A: {Witness: {label: a}}\n  - K: {Witness: {label: k}}");
    keepForever(*findObject("K"));
    notes.clear();
    openScene("  - B: {Witness: {label: b}}");
    // Opening the second scene first runs a frame, so the started() calls still waiting come now.
    // Then a ends before b begins. k is kept and gets no ending hooks; b waits for the next frame
    // to be started.
    EXPECT_THAT(notes,
                ElementsAre("a started", "k started", "a disabled", "a destroyed", "b created", "b enabled"));
    EXPECT_TRUE(findObject("K"));
    EXPECT_FALSE(findObject("A"));
}

TEST_F(World, PosesSurviveNewParentsAndZeroScale) {
    openScene("  - P: {at: [1, 2], turn: 90, scale: [-2, 2]}\n  - C: {at: [4, 6], turn: 30}");
    Object &parent = *findObject("P"), &child = *findObject("C");
    // A new parent leaves the place and turn in the world as they were, even under this turned and
    // mirrored one.
    child.setParent(parent);
    EXPECT_NEAR(child.position().x, 4, 1e-5);
    EXPECT_NEAR(child.position().y, 6, 1e-5);
    EXPECT_NEAR(child.angles().z, 30, 1e-3);
    EXPECT_NEAR(std::abs(child.scale().x), 1, 1e-5);
    // A scale of zero can't be inverted, yet toLocal() must give finite numbers, and the child
    // must be back at its place once the scale returns.
    parent.setLocalScale(0);
    EXPECT_TRUE(std::isfinite(child.toLocal({7, 7, 7}).x));
    parent.setLocalScale({-2, 2, 1});
    EXPECT_NEAR(child.position().x, 4, 1e-5);
    parent.setLocalAngles({0, 0, -15});
    EXPECT_EQ(parent.localAngles().z, 345);
    parent.setParent(nullptr);
    parent.setLocalAngles({0, 90, 0});
    EXPECT_NEAR(parent.forward().x, 1, 1e-6);
}

TEST_F(World, RectanglesFollowTheirParents) {
    openScene(R"(
  - Frame:
      rect: [1000, 500]
      children:
        - Corner: {rect: {anchor: top-left, size: [100, 50]}, at: [20, -10]}
        - Sheet: {rect: {anchor: fill, edges: [10, 20, 30, 40]}}
)");
    Rectangle& frame = *findObject("Frame")->rectangle();
    Object& corner = *findObject("Corner");
    Rectangle& sheet = *findObject("Sheet")->rectangle();
    // The top left corner of a centred 1000 by 500 frame is (-500, 250); adding (20, -10) gives
    // (-480, 240).
    EXPECT_EQ(flat(corner.localPosition()), Vec2(-480, 240));
    // 1000 - 10 - 30 = 960 and 500 - 20 - 40 = 440: the edges go left, bottom, right, top.
    EXPECT_EQ(sheet.size(), Vec2(960, 440));
    EXPECT_EQ(sheet.worldArea().min, Vec2(-490, -230));
    frame.setSize({2000, 500});
    EXPECT_EQ(flat(corner.localPosition()), Vec2(-980, 240));
    EXPECT_EQ(sheet.size().x, 1960);
    corner.setLocalPosition({-900, 240, 0});
    // The corner of the wider frame is at (-1000, 250), so (-900, 240) lies (100, -10) from it.
    EXPECT_EQ(corner.rectangle()->anchoredPosition(), Vec2(100, -10));
}

TEST_F(World, PoolsHandOutFreshOnes) {
    openScene(R"(
  - Ball: {template: true, Witness: {label: ball, numbers: [1]}}
  - Keeper: {Witness: {friendly: Ball}}
)");
    Pool pool(findOne<Witness>()->friendly->object(), nullptr, {.most = 2, .cloneNames = false});
    Ref<Object> first = pool.take({1, 0, 0}), second = pool.take({2, 0, 0});
    first->get<Witness>()->numbers.push_back(5);
    pool.giveBack(first);
    // Giving back twice must count once, or the same object could be handed out to two takers.
    pool.giveBack(first);
    Ref<Object> again = pool.take({3, 0, 0});
    EXPECT_EQ(again, first);
    // The 5 pushed in above is gone: a reused object starts with the template's values.
    EXPECT_THAT(again->get<Witness>()->numbers, ElementsAre(1));
    EXPECT_EQ(again->name, "Ball");
    // first was taken again after second, which makes second the oldest.
    EXPECT_EQ(pool.take(), second);  // the oldest, since two is the limit
    // Destroyed behind the pool's back; the pool must replace it and still count two.
    destroy(second);
    EXPECT_TRUE(pool.take());
    EXPECT_EQ(pool.size(), 2);
}

TEST_F(World, ThousandSceneChangesLeakNothing) {
    std::string objects =
        "  - P: {Witness: {label: p, told: Witness.hear}, children: [{C: {Witness: {label: c}}}]}\n  - T: "
        "{template: true}";
    openScene(objects);
    std::vector<Ref<Object>> old;
    for (int i = 0; i < 1000; i++) {
        // Every round leaves a reference to an object that the scene change ends; all thousand
        // must be empty afterwards.
        old.push_back(findObject("P/C"));
        copy(findObject("P"));
        loadScene("Test");
        runFrame(0.01, false);
    }
    for (auto& one : old) EXPECT_FALSE(one);
    // P and its child from the last load; none of the copies remain.
    EXPECT_EQ(findAll<Witness>(true).size(), 2u);
}

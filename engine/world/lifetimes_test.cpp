// Whatever is under way when its owner, its target or its scene goes. Best run under the address sanitizer.
#include <gmock/gmock.h>

#include "engine/world/background.h"
#include "engine/world/pool.h"
#include "engine/world/test_world.h"

namespace {
std::string notes;  // what happened, word by word

// The routines note their word only behind a wait, so a word that is missing from `notes` shows
// that the routine was stopped before it got there.
class Mortal : public Component {
public:
    // 44 characters, more than the common string types keep inside, so they lie on the heap, where
    // the sanitizer notices a late reader. One case counts them.
    std::string name = "a name too long to be kept inside the string";
    Signal<const std::string&> told;
    std::function<void()> inFrame, atEnd;

    // No case expects "freed", so a call that finds the name gone fails its case even without the
    // sanitizer.
    void note(const std::string& word) { notes += name.empty() ? "freed " : word + " "; }
    void frame() override {
        // Emptied before the call, so the deed runs once, and it lives in a temporary until it
        // returns, even if it destroys this component.
        if (inFrame) std::exchange(inFrame, {})();
    }
    void destroyed() override {
        if (atEnd) std::exchange(atEnd, {})();
    }

    // The word is taken by value, since the routine reads it long after the caller's string is
    // gone.
    Routine later(std::string word, float time = 0.1f) {
        co_await seconds(time);
        note(word);
    }
    Routine nextFrameDo(std::function<void()> deed) {
        co_await nextFrame();
        deed();
        co_await Routine();  // a wait that is over at once ends it too
        note("went on");
    }
    Routine waitFor(std::function<Routine()> inner) {
        co_await inner();
        note("outer");
    }
    // The body never reads the On. The cases use it to run the routine on an object other than its
    // owner's.
    Routine laterOn(On, std::string word) {
        co_await seconds(0.1);
        note(word);
    }
    Routine await(Task<> task) {
        co_await task;
        note("awaited");
    }
    Routine await(Tween tween) { note(co_await tween ? "through" : "broken"); }
    // The job reads a local of this routine through a reference, so the local must outlast the job
    // even if the component vanishes meanwhile.
    Routine work() {
        std::string held = name;
        co_await inBackground([&held] { return held.size(); });
    }
    void vanish() { destroyNow(object()); }
    // Listing vanish here is what lets call("vanish") find it by name.
    FIELDS(told, vanish)
};

// Tasks belong to no component, so they write to `notes` directly.
Task<> send() {
    co_await seconds(0.1);
    notes += "sent ";
}
Task<> upload() {
    co_await send();
    notes += "uploaded ";
}

// Refs instead of pointers, so a case can ask after the end whether its object is gone.
struct Stage {
    Ref<Mortal> a, b, kept;
    Ref<Object> child;  // of a

    void changeScene() const { openScene("  - Next: {}"); }
    // As games do it: from one of the component's hooks.
    static void act(const Ref<Mortal>& actor, std::function<void()> deed) {
        actor->inFrame = std::move(deed);
        runFrame(0, false);
    }
};

// The notes are compared as a whole, so the order of the words and the space behind each one
// count.
struct Case {
    const char* name;
    const char* notes;  // a second later
    void (*play)(Stage&);
};
// The suite takes its test names from this, so a case name may hold only letters, digits and
// underscores and must be unique.
void PrintTo(const Case& one, std::ostream* out) { *out << one.name; }

const Case cases[] = {
    // ---- Routines
    {"StoppingFromInsideStopsTheSiblings", "other ",
     [](Stage& s) {
         s.a->later("before");
         // Stops from the middle, with one sibling started earlier and one later. Its own "went
         // on" must not come either.
         s.a->nextFrameDo([&s] { s.a->stopRoutines(); });
         s.a->later("behind");
         s.b->later("other");
     }},
    {"AWaitingRoutineIsStoppedNotResumed", "",
     [](Stage& s) {
         s.a->waitFor([&s] { return s.a->later("inner"); });
         // The inner routine is b's, yet "lent" is not expected: an awaited routine goes with the
         // one that waits for it.
         s.a->waitFor([&s] { return s.b->later("lent"); });
         s.a->stopRoutines();
     }},
    {"AWaitingRoutineEndsWithItsComponent", "",
     [](Stage& s) {
         s.a->waitFor([&s] { return s.a->later("inner"); });
         destroy(Ref<Component>(s.a));
     }},
    {"ARoutineMayDestroyItsOwnObjectAtOnce", "",
     [](Stage& s) { s.a->waitFor([&s] { return s.a->nextFrameDo([&s] { s.a->vanish(); }); }); }},
    {"ARoutineOnAnotherObjectEndsWithItsOwner", "",
     [](Stage& s) {
         s.a->laterOn({s.kept->object()}, "of a");
         s.b->laterOn({s.kept->object()}, "of b");
         // This one starts while b is already ending, and it must not outlive b on Kept.
         s.b->atEnd = [&s] { s.b->laterOn({s.kept->object()}, "last wish"); };
         destroy(Ref<Object>(s.a->object()));
         destroy(Ref<Component>(s.b));
     }},

    // ---- Tasks
    {"ATaskOutlivesTheRoutineThatAwaitsIt", "sent uploaded ",
     [](Stage& s) {
         // "awaited" is missing from the expected notes: the task runs to its end, but there is no
         // routine left to resume.
         s.a->await(upload());
         s.a->vanish();
     }},
    {"ATiedTaskDoesNot", "",
     [](Stage& s) {
         s.a->await(upload().tied());
         s.a->work();
         s.a->vanish();
     }},

    // ---- Tweens
    {"ACallEndsWithItsOwnerAndTheMotionGoesOn", "",
     [](Stage& s) {
         // A raw pointer on purpose. A Ref would merely be empty after the end, while this one
         // makes a late call show.
         auto call = [a = s.a.get()] { a->note("called"); };
         moveTo(s.b->object(), Vec3(1), 0.5f).onStart(*s.a, call).onStep(*s.a, call).then(*s.a, call);
         s.a->vanish();
         runSeconds(0.6);
         EXPECT_EQ(s.b->object().position(), Vec3(1));
     }},
    {"ATweenEndsWithTheSceneThatStartedIt", "host ",
     [](Stage& s) {
         Object& kept = s.kept->object();
         Tween move, spin, hosts;
         s.act(s.a, [&] {
             // The motion takes 5 seconds, so right after the change of scene only a jump to its
             // goal can have put Kept at 1. The end that is forced this way must not call "game".
             move = moveTo(kept, Vec3(1), 5).then(*s.a, [a = s.a.get()] { a->note("game"); });
             spin = turnBy(kept, {0, 0, 90}, 1).loop();
             // Started in the same hook of a, but its call belongs to Kept, which outlives the
             // scene. So this one runs on and notes "host".
             hosts = scaleTo(kept, 2, 0.5f).then(*s.kept, [&s] { s.kept->note("host"); });
         });
         s.changeScene();
         EXPECT_FALSE(move.running() || spin.running());
         EXPECT_EQ(kept.position(), Vec3(1)) << "not left half way";
     }},
    {"AnEndedPunchOrShakeLeavesNothing", "",
     [](Stage& s) {
         Object& thing = s.b->object();
         for (int i = 0; i < 5; i++) {
             Tween hit = punchScale(thing, Vec3(0.3f), 1, 2);
             shake(thing, 1, Vec3(1)).loop();
             Mortal& owner = s.a->object().add<Mortal>();
             sequence(owner).add(jitter(thing, 1, Vec3(1)));
             runSeconds(0.2);
             // Restarted 0.2 seconds into the punch, when the scale may be off. That must not
             // become the new resting value, or the thing would drift from round to round.
             hit.restart();
             runSeconds(0.2);
             destroy(Ref<Component>(owner));
             // Rounds 1 and 3 end the tweens of the thing, rounds 0, 2 and 4 those of everything,
             // so both ways have to restore it.
             if (i % 2) endTweens(thing);
             else endAllTweens();
         }
         EXPECT_TRUE(same(thing.localScale(), Vec3(1)));
         EXPECT_LT(glm::length(thing.position()), 1e-4);
     }},
    {"ASequenceEndedByItsOwnCallMakesNoOther", "first ",
     [](Stage& s) {
         Sequence outer = sequence(*s.a);
         // The call ends the outer sequence from within the inner one, so both the rest of the
         // inner ("second") and of the outer ("third") must stay silent.
         Sequence inner = sequence(*s.a).call([&] { s.a->note("first"), outer.end(); });
         outer.add(inner.call([&s] { s.a->note("second"); })).call([&s] { s.a->note("third"); });
         // The first call refers to the local `outer`, so it has to run before this function
         // returns.
         runSeconds(0.1);
     }},
    {"ASequenceWhoseCallDestroysItsOwnerMakesNoOther", "",
     [](Stage& s) {
         sequence(*s.a).call([&s] { s.a->vanish(); }).call([a = s.a.get()] { a->note("second"); });
     }},
    {"AnAwaitedTweenEndsWithTheRoutine", "broken through ",
     [](Stage& s) {
         Tween lost = moveTo(s.kept->object(), Vec3(1), 0.5f);
         s.a->await(lost);
         // The child goes with a, so b's wait for it ends early with "broken". The next one moves
         // b itself and gets "through" after half a second.
         s.b->await(moveTo(*s.child, Vec3(1), 0.5f));
         s.b->await(moveTo(s.b->object(), Vec3(1), 0.5f));
         s.a->vanish();
         EXPECT_FALSE(lost.running());
     }},

    // ---- Signals and calls by name
    {"AHandlerMayDestroyTheSenderAtOnce", "44 ",
     [](Stage& s) {
         s.a->told.add(*s.b, [&s](const std::string&) { s.a->vanish(); });
         s.a->told.add(*s.a, [](const std::string&) { notes += "dead "; });
         s.a->told.add(*s.b, [&s](std::string name) { s.b->note(std::to_string(name.size())); });
         // The argument lives inside the sender, which the first handler destroys. The second
         // belongs to the sender and must not run, while the third still has to receive all 44
         // characters.
         s.a->told(s.a->name);
         EXPECT_TRUE(s.b->object().call("vanish"));
     }},

    // ---- The tree
    {"AChildThatLeavesADoomedParentLivesOn", "",
     [](Stage& s) {
         destroy(Ref<Object>(s.a->object()));
         s.child->setParent(s.b->object());
         runSeconds(0.1);
         EXPECT_TRUE(findObject("B/Child/Grandchild"));
         destroy(s.child);
         runSeconds(0.1);
         EXPECT_FALSE(s.child);
     }},
    {"AlsoWhenTheParentsLastHookMovesIt", "",
     [](Stage& s) {
         s.a->atEnd = [&s] { s.child->setParent(s.b->object()); };
         // Would note "destroyed" if the child ended along with a. The notes are compared before
         // the world ends, so its later end doesn't count.
         s.child->add<Mortal>().atEnd = [] { notes += "destroyed "; };
         s.a->vanish();
         EXPECT_TRUE(findObject("B/Child"));
     }},
    {"ButNotWhenItWasNamedItself", "",
     [](Stage& s) {
         destroy(Ref<Object>(s.a->object()));
         destroy(s.child);
         s.child->setParent(nullptr);
         // The other direction: b was not named itself, but it is doomed as soon as it hangs below
         // a doomed parent.
         s.b->object().setParent(s.a->object());
         EXPECT_TRUE(s.b->doomed());
         runSeconds(0.1);
         EXPECT_FALSE(s.child || s.b);
     }},
    {"NorBeyondItsScene", "destroyed ",
     [](Stage& s) {
         s.a->atEnd = [&s] { s.child->setParent(nullptr); };
         s.child->add<Mortal>().atEnd = [] { notes += "destroyed "; };
         s.changeScene();
         EXPECT_FALSE(s.child);
     }},
    {"ADelayedEndNeedsNobody", "",
     [](Stage& s) {
         // The asker vanishes, b is switched off and the child goes early with a. Still b has to
         // be there after 0.4 seconds and gone after 0.6, and nothing may log an error.
         s.act(s.a, [&s] { destroyAfter(s.b->object(), 0.5f), destroyAfter(s.child, 0.5f); });
         s.a->vanish();
         s.b->object().setOn(false);
         runSeconds(0.4);
         EXPECT_TRUE(s.b);
         runSeconds(0.2);
         EXPECT_FALSE(s.b);
     }},

    // ---- Pools
    {"AReusedCopyIsRidOfItsLastUse", "",
     [](Stage& s) {
         Pool pool(s.child);
         Ref<Object> first = pool.take();
         pool.giveBackAfter(first, 0.2f);
         moveTo(*first, Vec3(5), 0.2f).thenHide();
         Tween spin = turnBy(*first, {0, 0, 90}, 1).loop();
         // Hiding the copy hands it back to the pool, as the next take() shows by returning the
         // same one.
         first->setOn(false);
         EXPECT_EQ(pool.take(), first);
         // Past the 0.2 seconds of the old return and the old motion. Either would hide or move
         // the copy in its new use.
         runSeconds(0.3);
         EXPECT_TRUE(first->on() && spin.running());
         EXPECT_EQ(first->position(), Vec3(0));
         pool.giveBackAfter(first, 0.2f);  // the pool goes first
     }},
};

struct Lifetimes : testing::TestWithParam<Case> {
    // Each case starts with an empty world, whatever the one before left running.
    ~Lifetimes() override { endWorld(); }
};
}  // namespace

TEST_P(Lifetimes, Hold) {
    openScene(R"(
  - A: {Mortal: {}, children: [{Child: {children: [{Grandchild: {}}]}}]}
  - B: {Mortal: {}}
  - Kept: {Mortal: {}}
)");
    auto mortal = [](const char* name) { return findObject(name)->get<Mortal>(); };
    Stage stage{mortal("A"), mortal("B"), mortal("Kept"), findObject("Child")};
    keepForever(stage.kept->object());
    notes.clear();
    // An error that is only logged would not show in the notes, so the count must not grow either.
    int errors = logCounts().errors;
    GetParam().play(stage);
    runSeconds(1);
    EXPECT_EQ(notes, GetParam().notes);
    EXPECT_EQ(logCounts().errors, errors);
}

INSTANTIATE_TEST_SUITE_P(, Lifetimes, testing::ValuesIn(cases), testing::PrintToStringParamName());

/*
 * Tests the tile kit through small scenes: pools, effects, the save file, easings, states, skins,
 * pages and power-ups. The fixture gathers logged errors and clears the save controller's static
 * state after a test. The Test… classes are the smallest components that the scenes can name, with
 * switches for what a test must control. Most steps act, let game time run with runSeconds() and
 * then look at the outcome, so the order of lines within a test matters.
 */
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/tile_templates/tile_kit/field_dump.h"
#include "games/tile_templates/tile_kit/particle_effects.h"
#include "games/tile_templates/tile_kit/power_up_bar.h"
#include "games/tile_templates/tile_kit/skin_controller.h"
#include "games/tile_templates/tile_kit/state_machine.h"
#include "games/tile_templates/tile_kit/ui_pages.h"

namespace tile_templates {
namespace {
class TileKit : public GameTest {
protected:
    // The world ends first, because the initializer still saves when it is destroyed. Unload()
    // comes last, since the save is static and would otherwise reach the next test.
    ~TileKit() override {
        endWorld();
        finishWriting();
        BusStopSaveController::Unload();
    }
    std::string errors;
    LogHandle listening = logListen([this](LogLevel level, const std::string& text, const std::string&) {
        if (level >= LogLevel::error) errors += text;
    });
    // Reading empties the text, so a check sees only the errors since the one before.
    bool logged(const std::string& part) { return std::exchange(errors, "").find(part) != std::string::npos; }
};

struct Progress {
    int number = 0;
    RECORD(number)
};
}  // namespace

// A power-up whose answers the test sets: `works` decides both Activate() and ApplyToElement(),
// and the timer is put in from outside.
class TestAid : public PUBehavior {
public:
    bool works = true, selectable = false;
    std::optional<PUTimer> timer;

    bool Activate() override { return works; }
    bool IsSelectable() const override { return selectable; }
    bool ApplyToElement(Object&, Vec3) override { return works; }
    const PUTimer* GetTimer() const override { return timer ? &*timer : nullptr; }
    FIELDS_OF(PUBehavior, selectable)
};

struct TestSkin : BusStopAbstractBusStopISkinData {
    RECORD(id)
};
class TestSkins : public BusStopGenericSkinDatabase<TestSkin> {
public:
    FIELDS_OF(BusStopAbstractSkinDatabase, skins)
};

// Its hiding takes half a second and ends with OnPageClosed(), which lets a test look at the time
// in between.
class TestSlowPage : public BusStopUIPage {
public:
    int shows = 0;
    void PlayShowAnimation() override { shows++; }
    void PlayHideAnimation() override {
        after(0.5f, [this] { BusStopUIController::OnPageClosed(*this); });
    }
    FIELDS_OF(BusStopUIPage)
};

class TestMachine : public BusStopAbstractStateMachine<int> {
public:
    FIELDS()
};

TEST_F(TileKit, PoolsNameCapAndReuseTheirCopies) {
    openScene("  - Bus: {}\n  - Car: {}");
    Ref<Object> bus = findObject("Bus"), car = findObject("Car");
    ObjectPool pool = PoolManager::AddPool({.source = bus, .maxSize = 2});
    Ref<Object> first = pool.GetPooledObject(), second = pool.GetPooledObject({.position = Vec3(1, 2, 3)});
    EXPECT_EQ(second->path(), "[POOL OBJECTS]/Bus e1");
    EXPECT_FALSE(pool.GetPooledObject());
    // Both copies are in use and maxSize is 2, so the request before got none. Switching one off
    // frees it, and it comes back at its old position because no new one was asked for.
    second->setOn(false);
    EXPECT_EQ(pool.GetPooledObject(), second);
    EXPECT_EQ(second->position(), Vec3(1, 2, 3));

    // A copy destroyed behind the pool's back is reported, and its place can be filled again.
    destroyNow(first);
    EXPECT_TRUE(pool.GetPooledObject());
    EXPECT_TRUE(logged("destroyed externally"));
    EXPECT_FALSE(PoolManager::AddPool({.source = bus}).GetPooledObject());
    EXPECT_TRUE(logged("already exists in the PoolManager"));
    PoolManager::DestroyPool(pool);
    EXPECT_EQ(PoolManager::AddPool({.source = bus}).GetPooledObject()->name, "Bus e0");

    PoolManager::instance().numbersAll = true;
    // The weights are 1, 0 and 3, so the scripted draws 1, 2 and 4 give Bus, Car and Car; the
    // entry with weight 0 is passed over. With one copy of each made ahead, the second Car is an
    // extra, marked by the e.
    ObjectPool mixed({.multiPoolTemplatesList = {{bus, 1}, {bus, 0}, {car, 3}}, .size = 1});
    sharedRandom().script({1, 2, 4});
    for (const char* name : {"Bus(Clone) 5", "Car(Clone) 7", "Car(Clone) e8"})
        EXPECT_EQ(mixed.GetPooledObject()->name, name);

    openScene("  - Bus: {}");
    EXPECT_FALSE(PoolManager::HasPool("Bus"));
}

TEST_F(TileKit, EffectsGoBackWhenTheyHaveDiedOut) {
    openScene(R"(
  - Poof: {template: true, Particles: {duration: 0.1, life: 0.3, bursts: {count: 3}}}
  - Glow: {template: true, Particles: {loop: true, rate: 20, life: 0.3}}
  - Effects: {ParticlesController: {particles: [{particleName: Poof, source: Poof}, {particleName: Glow, source: Glow}]}})");
    Component& owner = *findOne<ParticlesController>();
    int ends = 0;
    ParticleCase poof = ParticlesController::PlayParticle("Poof", 0.5f).whenDisabled(owner, [&] { ends++; });
    // Glow loops, so it ends only through its duration: 1 second and 0.3 of particle life are over
    // within the 1.6 seconds run below.
    ParticleCase glow =
        ParticlesController::PlayParticle("Glow").SetDuration(1).whenDisabled(owner, [&] { ends++; });
    Ref<Particles> emitter = poof.ParticleSystem();
    // Poof waits 0.5 seconds. At 0.4 it is in play without particles, at 0.6 its burst of three is
    // alive.
    runSeconds(0.4);
    EXPECT_TRUE(poof && emitter->live.empty());
    runSeconds(0.2);
    EXPECT_EQ(emitter->live.size(), 3u);
    runSeconds(1);
    EXPECT_FALSE(poof || glow);
    EXPECT_EQ(ends, 1);

    EXPECT_EQ(ParticlesController::PlayParticle("Poof").ParticleSystem(), emitter);
    poof.ForceDisable(true);  // the old handle has no say over the new play
    EXPECT_TRUE(emitter->alive());
    EXPECT_FALSE(ParticlesController::PlayParticle("Bang"));
    EXPECT_TRUE(logged("Bang is missing!"));

    // It grows with what it follows, and is itself again afterwards.
    Ref<Object> bubble = makeObject("Bubble");
    bubble->setLocalScale(0.1f);
    glow = ParticlesController::PlayParticle("Glow").SetTarget(*bubble);
    emitter = glow.ParticleSystem();
    bubble->setLocalScale(0.5f);
    // The emitter takes the target's scale. Had it kept its own size of 1 when attached at 0.1, it
    // would be 5 here.
    EXPECT_FLOAT_EQ(emitter->object().scale().y, 0.5f);
    glow.ForceDisable(true);
    runSeconds(0.2);
    EXPECT_EQ(ParticlesController::PlayParticle("Glow").ParticleSystem(), emitter);
    EXPECT_FLOAT_EQ(emitter->object().scale().y, 1);
}

TEST_F(TileKit, TheSaveKeepsUnreadRecordsAndSurvivesDamage) {
    using Save = BusStopSaveController;
    const std::string path = dataFolder() + "/BusStopSave";
    // Plays a new run of the app: the world ends with its last save, the records are dropped, and
    // the new scene's initializer reads the file again.
    auto restart = [] {
        endWorld();
        Save::Unload();
        openScene("  - Start: {BusStopInitializer: {autoSaveDelay: 1}}");
    };
    EXPECT_FALSE(Save::GetSaveObject<Progress>("level"));
    restart();
    Save::GetSaveObject<Progress>("level")->number = 4;
    Save::GetSaveObject<Progress>("other")->number = 7;
    // One autosave tick passes, but nothing was marked as changed, so no file appears.
    runSeconds(1.1);
    EXPECT_FALSE(fileExists(path));
    Save::MarkAsSaveIsRequired();
    runSeconds(1.1);
    EXPECT_TRUE(fileExists(path));

    restart();
    EXPECT_EQ(Save::GetSaveObject<Progress>("level")->number, 4);
    // Only "level" was asked for in this run. The forced save must carry "other" along as unread
    // text.
    Save::Save(true);
    restart();
    EXPECT_EQ(Save::GetSaveObject<Progress>("other")->number, 7);

    // First a file that can't be parsed at all, then a whole file in which the text of one record
    // is broken, which GetSaveObject() puts aside.
    for (std::string damaged :
         {std::string("{\"saveObjects\":[{"),
          formatText(R"({{"saveObjects":[{{"hash":{0},"json":"[1"}}]}})", nameHash("level"))}) {
        // The old world must end before the damaged text is written, or its last save could
        // replace it.
        endWorld();
        writeFile(path, damaged);
        restart();
        EXPECT_EQ(Save::GetSaveObject<Progress>("level")->number, 0);
        EXPECT_EQ(readText(path + ".damaged"), damaged);
    }
}

TEST_F(TileKit, EasingsAndBounces) {
    auto Interpolate = BusStopEase::Interpolate;
    for (int kind = 0; kind <= int(Ease::InOutBounce); kind++)
        for (float end : {0, 1}) EXPECT_NEAR(Interpolate(end, Ease(kind)), end, 1e-3) << kind;
    // OutBack overshoots: halfway through it is already past its goal of 1. OutElastic does so
    // too, with about 1.147 at 0.2.
    EXPECT_NEAR(Interpolate(0.5f, Ease::OutBack), 1.375, 1e-4);
    EXPECT_NEAR(Interpolate(0.2f, Ease::OutElastic), std::sin(-20.420353 * 1.2) / 4 + 1, 1e-4);
    // The curve's own time runs to 2 while the function takes 0 to 1, so 0.5 falls on the key at
    // time 1, which is 0.8.
    BusStopEase::Init({{"long", {{{0, 0}, {1, 0.8f}, {2, 1}}}}});
    EXPECT_FLOAT_EQ(BusStopEase::GetFunction("long")(0.5f), 0.8f);

    openScene("  - Box: {TestAid: {}}");
    Component& box = *findOne<TestAid>();
    JuicyBounce bounce;
    // Bounces started every 0.1 seconds overlap. The depth must stop at 2, and the box must come
    // back to exactly its own size.
    for (int i = 0; i < 30; i++) {
        bounce.Bounce(box);
        runSeconds(0.1);
    }
    EXPECT_EQ(bounce.bounceDepth, 2);
    runSeconds(1);
    EXPECT_EQ(bounce.bounceDepth, 1);
    EXPECT_EQ(box.object().localScale(), Vec3(1));
    EXPECT_TRUE(GetFields(box).ends_with("selectable - 0\n"));
}

TEST_F(TileKit, StatesFollowTheirFirstTrueTransition) {
    using enum StateTransitionType;
    openScene("  - Machine: {TestMachine: {}}");
    TestMachine& machine = *findOne<TestMachine>();
    std::string told;
    // State 0 leaves only on finish, so the frames before InvokeOnFinished() change nothing. State
    // 1 then has two transitions that both answer, and the first one, to 2, wins.
    machine.states[0] = {.OnEnd = [&] { told += "0 ends, "; }, .transitions = {{OnFinish, [] { return 1; }}}};
    machine.states[1] = {.transitions = {{Independent, [] { return 2; }}, {Independent, [] { return 0; }}}};
    machine.states[2] = {.OnStart = [&] { told += "2 starts"; },
                         .transitions = {{OnFinish, [] { return 0; }}}};
    machine.StartMachine();
    runSeconds(0.1);
    EXPECT_EQ(told, "");
    machine.InvokeOnFinished();
    runSeconds(0.1);
    machine.StopMachine();
    // A stopped machine follows no transition, so it stays in state 2.
    machine.InvokeOnFinished();
    EXPECT_EQ(told, "0 ends, 2 starts");
    EXPECT_EQ(machine.CurrentState, 2);
}

TEST_F(TileKit, TheSelectedSkinIsStoredByItsHash) {
    auto open = [] {
        openScene(R"(
  - Skins: {BusStopInitializer: {}, TestSkins: {skins: [{id: a}, {id: b}]}, BusStopBusStopISkinController: {skinProviders: Skins}})");
        auto skins = findOne<BusStopBusStopISkinController>();
        skins->Init();
        return skins;
    };
    // No skin's hash reads like this, so the first skin has to be selected and unlocked instead.
    LocalPrefs::SetString("SkinController_Selected_TestSkins", "rubbish");
    auto skins = open();
    EXPECT_TRUE(skins->IsSkinSelected(skins->GetSkinData("a")) && skins->GetSkinData("a")->IsUnlocked());
    EXPECT_FALSE(skins->GetSkinData("b")->IsUnlocked());
    skins->UnlockSkin(skins->GetSkinData("b"), true);
    EXPECT_EQ(LocalPrefs::GetString("SkinController_Selected_TestSkins"), toText(nameHash("b")));
    // The new scene has a new controller and new skin objects; b can only be known from the stored
    // hash.
    skins = open();
    EXPECT_EQ(skins->GetSelectedSkin(skins->GetProvider<TestSkins>())->id, "b");
}

TEST_F(TileKit, APageClosesInItsOwnTime) {
    using UI = BusStopUIController;
    openScene("  - UI: {Canvas: {}, BusStopUIController: {}, children: [{Slow: {TestSlowPage: {}}}]}");
    findOne<UI>()->Init();
    findOne<UI>()->InitPages();
    int closed = 0;
    // InitPages() has switched the page off, so there is nothing to animate and the callback runs
    // at once.
    UI::HidePage<TestSlowPage>([&] { closed++; });
    EXPECT_EQ(closed, 1);
    UI::ShowPage<TestSlowPage>();
    // Showing a displayed page is ignored, hence a single show animation.
    UI::ShowPage<TestSlowPage>();
    EXPECT_EQ(UI::GetPage<TestSlowPage>()->shows, 1);
    UI::HidePage<TestSlowPage>([&] { closed++; });
    EXPECT_EQ(closed, 1);
    runSeconds(0.6);
    EXPECT_EQ(closed, 2);
    EXPECT_FALSE(UI::GetPage<TestSlowPage>()->IsPageDisplayed());
}

TEST_F(TileKit, PowerUpsAreSelectedTimedAndBought) {
    openScene(R"(
  - Magnet: {TestAid: {settings: {type: Magnet, requiredLevel: 5, defaultAmount: 1, price: 50, purchaseAmount: 2}}}
  - Hammer: {TestAid: {selectable: true, settings: {type: Hammer, description: 敲一下}}}
  - Aids: {PUController: {powerUps: [Magnet, Hammer], amountKey: "Stock_{1}", coinsKey: Coins, early: hidden, bar: UI/Bar}}
  - UI:
      Canvas: {}
      children:
        - Bar: {use: tile_kit/power-up-bar, purchasePanel: UI/Purchase, PUUIController: {selectionPanelObject: UI/Bar/Selection}}
        - Purchase: {use: tile_kit/purchase-panel})");
    PUController& aids = *findOne<PUController>();
    TestAid &magnet = *findAll<TestAid>()[0], &hammer = *findAll<TestAid>()[1];
    aids.Init();
    aids.OnLevelStarted(4);
    EXPECT_FALSE(aids.bar->GetPanel("Magnet")->object().shown());

    // A tap where it can't act ends the selection and costs nothing.
    for (bool works : {false, true}) {
        hammer.works = works;
        tapButton("Hammer");
        EXPECT_TRUE(canRead("敲一下"));
        aids.ApplyToElement(aids.object(), {});
        EXPECT_FALSE(aids.SelectedPU() || canRead("敲一下"));
        EXPECT_EQ(LocalPrefs::GetInt("Stock_1"), works ? 2 : 3);
    }
    tapButton("Hammer");
    tapButton("Hammer");
    EXPECT_FALSE(aids.SelectedPU());

    aids.OnLevelStarted(5);
    // Level 5 brings the button, and this tap uses up the only Magnet. The next tap therefore
    // opens the purchase panel.
    tapButton("Magnet");
    magnet.timer.emplace(magnet, 15, [] {});
    runSeconds(1);
    EXPECT_TRUE(canRead("14"));
    tapButton("Magnet");
    // Without coins the panel stays open. With 50 the purchase goes through, leaving 0 coins and a
    // stock of 2.
    tapButton("BtnBuy");
    EXPECT_TRUE(canRead("x2"));
    aids.coins().add(50);
    tapButton("BtnBuy");
    EXPECT_FALSE(canRead("x2"));
    // The default of -1 tells a stored 0 from no value at all.
    EXPECT_EQ(LocalPrefs::GetInt("Coins", -1), 0);
    EXPECT_EQ(LocalPrefs::GetInt("Stock_0"), 2);
}

}  // namespace tile_templates

/*
 * Tests the kit's smaller parts: saving, screen margins, workers, calls queued for the main
 * thread, the toggle, the spawner and the helpers. Most tests open a scene, let time run by
 * runSeconds or runFrame, and then look at the outcome. What happens on other threads or over
 * several frames shows only after such a run.
 */
#include "engine/device/window.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/spawner.h"
#include "games/block_templates/block_kit/test_screens.h"
#include "games/block_templates/block_kit/threads.h"
#include "games/block_templates/block_kit/toggle_slider.h"
#include "games/block_templates/block_kit/utilities.h"

namespace block_templates {

class TestSpark : public BlockEscapeSpawnObject {
public:
    void Spawned() override { FadeOut(0.25f); }
    FIELDS_OF(BlockEscapeSpawnObject)
};

namespace {
using BlockKitExtras = BlockGameTest;

// With failsAt at 0 the steps aren't counted and DoWork returns without throwing, so nothing in
// here ends such a worker.
struct CountingWorker : BlockEscapeWorker {
    int begun = 0, steps = 0, failsAt = 0;
    void Begin() override { begun++; }
    void DoWork() override {
        if (failsAt && ++steps == failsAt) throw std::runtime_error("worn out");
    }
};

struct Diary : BlockEscapeSaveableObject {
    int page = 1;
    std::string SaveId() const override { return "diary"; }
    int SaveVersion() const override { return 1; }
    Json Save() const override { return page; }
};
}  // namespace

TEST_F(BlockKitExtras, APlainSaveableIsWrittenALastTimeWhenItLeaves) {
    openScene("  - Saves: {GameEdition: {kind: blockEscape}, BlockPuzzleSaveManager: {}}");
    BlockPuzzleSaveManager& saves = *BlockPuzzleSaveManager::Instance();
    Diary diary;
    diary.Register();
    diary.shouldSave = false;
    saves.Save();
    EXPECT_FALSE(saves.HasSaveData("diary"));
    diary.shouldSave = true;
    diary.Destroy();
    // Comes after Destroy, so the file must still hold the 1 that the diary had when it left.
    diary.page = 2;
    saves.Save();
    EXPECT_EQ(readText(saves.GetSaveFilePath("diary")), "1");
    saves.DeleteSave(diary);
    EXPECT_FALSE(saves.HasSaveData("diary"));
}

TEST_F(BlockKitExtras, OnlyDotConnectKnowsTheTallPhonesMargins) {
    resizeWindow(1125, 2436);
    // Of 2436 pixels in height, the screens of LinePuzzleGame leave 102 free below and 132 above,
    // while those of BlockEscape fill them all.
    for (auto [scene, below, above] : {std::tuple("LinePuzzleGame", 102, 2304), {"BlockEscape", 0, 2436}}) {
        open(scene);
        runSeconds(0.1);
        const Bounds2D area = areaOnScreen(*findObject("Screens"));
        EXPECT_NEAR(area.min.y * 2436 / screenSize().y, below, 0.5f);
        EXPECT_NEAR(area.max.y * 2436 / screenSize().y, above, 0.5f);
    }
    resizeWindow(1920, 1080);
}

TEST_F(BlockKitExtras, AWorkerReportsItsFailureAndEndsWithTheScene) {
    auto failing = std::make_shared<CountingWorker>(), endless = std::make_shared<CountingWorker>();
    failing->failsAt = 3;
    std::string told;
    BlockEscapeWorkerBehaviour::StartWorker(failing,
                                            [&](BlockEscapeWorker& worker) { told += worker.error; });
    while (!failing->Stopped()) std::this_thread::yield();
    // The worker stops on its own thread; the callback and the removal of its object need frames
    // of the main one.
    runSeconds(0.1);
    EXPECT_EQ(std::tuple(told, failing->begun, failing->steps), std::tuple("worn out", 1, 3));
    EXPECT_FALSE(findObject("worker"));

    BlockEscapeWorkerBehaviour::StartWorker(endless, {});
    endWorld();
    EXPECT_TRUE(endless->Stopped());
}

TEST_F(BlockKitExtras, QueuedCallsRunInOrderInOneFrame) {
    using Queue = LinePuzzleGame_InvokeOnMainThread;
    Queue::CreateInstance();
    std::vector<int> calls;
    auto note = [&](const std::any& value) { calls.push_back(std::any_cast<int>(value)); };
    std::thread([&] {
        // Runs first but queues its 2 behind the 1 that already waits, hence 1, 2. The join makes
        // sure that both outer calls are queued before the frame.
        Queue::Action([&](const std::any&) { Queue::Action(note, 2); });
        Queue::Action(note, 1);
    }).join();
    runFrame(0.02, false);
    EXPECT_EQ(calls, (std::vector{1, 2}));
}

TEST_F(BlockKitExtras, TheSliderFollowsTheFingerAndTheSpawnerReusesItsCopies) {
    openScene(R"(
  - Spark: {template: true, rect: [10, 10], TestSpark: {}}
  - Canvas:
      Canvas: {}
      children:
        - Sparks: {rect: [10, 10], BlockEscapeObjectSpawner: {spawnObjectTemplate: Spark, spawnRate: 0.2}}
        - Switch:
            rect: [200, 100]
            TouchArea: {}
            ToggleSlider: {handle: Knob, handleSlideArea: Switch, onText: Knob}
            children: [Knob: {rect: [80, 80], Image: {}}]
)");
    runSeconds(0.1);
    Ref<ToggleSlider> slider = findOne<ToggleSlider>();
    feed(FingerDown{1, {870, 540}});
    feed(FingerMoved{1, {1010, 540}});
    // The switch is 200 wide around x 960, so the handle goes from -100 to 100. At 1010 it stands
    // at 50, which is 150 / 200 = 0.75 of the way.
    EXPECT_NEAR(slider->onText->color.a, 0.75f, 0.01f);
    EXPECT_FALSE(slider->IsOn());
    feed(FingerUp{1, {1010, 540}});
    feed(FingerDown{1, {980, 540}});
    feed(FingerUp{1, {980, 540}});
    runSeconds(2);
    EXPECT_TRUE(slider->IsOn());
    EXPECT_EQ(slider->handle->anchoredPosition().x, 100);
    // A spark comes every 0.2 seconds and fades for 0.25, so no more than two overlap. Without
    // reuse about ten copies would have gathered in 2 seconds.
    EXPECT_EQ(findObject("Sparks")->childCount(), 2);
}

TEST_F(BlockKitExtras, SmallHelpers) {
    using Tools = LinePuzzleGame_Utilities;
    using Texts = std::vector<std::string>;
    EXPECT_EQ(std::pair(Tools::GCD(12, 18), Tools::GCD(7, 0)), std::pair(6, 1));
    EXPECT_EQ(Tools::ParseCSVFile("a;b\nc", ';'), (std::vector<Texts>{{"a", "b"}, {"c"}}));
    std::vector some{1, 2, 2}, others{2, 1, 1};
    // Entries found in both lists are struck out in pairs: a 1 and a 2 go, which leaves {2} and
    // {1}, so the lists differ.
    EXPECT_FALSE(Tools::CompareLists(some, others));
    EXPECT_EQ(std::pair(some, others), std::pair(std::vector{2}, std::vector{1}));
    EXPECT_EQ(Tools::CreateTexture(3, 2, Color::red).pixel(2, 1), Color::red);
    openScene("  - Camera: {Camera: {size: 9}, children: [A: {}, B: {}]}");
    // Size 9 is half the height: 18 * 1920 / 1080 = 32.
    EXPECT_NEAR(Tools::WorldWidth(), 32, 0.001f);
    Tools::DestroyAllChildren(*findObject("Camera"));
    runSeconds(0.05);
    EXPECT_EQ(findObject("Camera")->childCount(), 0);
    for (const char* name : {"/a/deep.txt", "/near.txt", "/other.png"}) writeFile(dataFolder() + name, "x");
    // Files of the folder itself come before those in its subfolders, and other.png fails the
    // pattern.
    EXPECT_EQ(Tools::GetFilesRecursively(dataFolder(), "*.txt"),
              (Texts{dataFolder() + "/near.txt", dataFolder() + "/a/deep.txt"}));
}

}  // namespace block_templates

/*
 * Tests the parts the block games share: managers, saving, sounds, screens, animations and lists.
 * Each test builds a small scene, mostly from text, and the helpers run it for 0.05 seconds so
 * that its components have started before the test acts. Time passes only through runSeconds and
 * the virtual clock, so the expected positions can be worked out exactly. Saving is checked by
 * opening the managers again or ending the world and then reading the files.
 */
#include "core/state/path_static.h"
#include "games/block_templates/block_kit/currency.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_kit/sounds.h"
#include "games/block_templates/block_kit/test_screens.h"
#include "games/block_templates/block_kit/utilities.h"

namespace block_templates {

class TestRow : public BlockPuzzleRecyclableListItem<int> {
public:
    // Stays -1 until Setup hands the row an entry.
    int shown = -1;
    void Setup(const int& entry) override { shown = entry; }
    FIELDS_OF(BlockPuzzleClickableListItem)
};

class TestDrawer : public BlockPuzzleExpandableListItem<int> {
public:
    void Setup(const int&, bool) override {}
    FIELDS_OF(BlockPuzzleUIBehaviour)
};

namespace {
using Animation = BlockPuzzleUIAnimation;
using SoundType = BlockPuzzleSoundManager::SoundType;

class BlockKit : public BlockGameTest {
protected:
    // saving is put between the braces of BlockPuzzleSaveManager. Doubled braces in the text come
    // out as single ones, while {0} and {1} are filled in.
    static void openManagers(const std::string& kind = "blockPlacement", const std::string& saving = "") {
        openScene(formatText(R"(
  - Coins: {{BlockPuzzleCurrencyManager: {{currencyInfos: [{{id: coins, startingAmount: 120}}]}}}}
  - Saves: {{GameEdition: {{kind: {0}}}, BlockPuzzleSaveManager: {{{1}}}}}
  - Sounds:
      BlockPuzzleSoundManager:
        soundInfos: [{{id: tap, clip: fx/tap}}, {{id: tune, clip: fx/win, type: Music, playAndLoopOnStart: true}}]
)",
                             kind, saving));
        runSeconds(0.05);
    }
    static BlockPuzzleCurrencyManager& currency() { return *BlockPuzzleCurrencyManager::Instance(); }
    static std::string coinsFile() { return dataFolder() + "/SaveFiles/currency_manager.json"; }

    static void openCanvas(const std::string& children, const std::string& more = "") {
        openScene("  - Canvas:\n      Canvas: {}\n      GameEdition: {}\n      children:" + children + more);
        runSeconds(0.05);
    }
    // The view is 250 high and a row 100, so three rows are in sight at the top. Row and Drawer
    // are switched off because they serve as templates for the lists.
    static void openList() {
        openCanvas(R"(
        - List:
            rect: [400, 250]
            ScrollView: {content: Rows}
            children: [Rows: {rect: {anchor: fill-top}, Column: {growY: true}}]
        - Row: {off: true, rect: [400, 100], Button: {}, TestRow: {}}
        - Drawer: {off: true, rect: [400, 100], TestDrawer: {}}
)");
    }
    static Ref<Object> part(const std::string& path) { return findObject("Canvas")->find(path); }
};
}  // namespace

TEST_F(BlockKit, ASecondManagerStaysButDoesNotCount) {
    openScene(R"(
  - First: {BlockPuzzleGameEventManager: {}}
  - Second: {BlockPuzzleGameEventManager: {}}
)");
    EXPECT_TRUE(complained("Instance already set for type BlockPuzzleGameEventManager"));
    // Destroying the second manager must not clear the instance that the first one holds.
    destroyNow(findObject("Second"));
    EXPECT_EQ(gameEvents().object().name, "First");
}

TEST_F(BlockKit, EarlyEventsWaitForTheFirstFrame) {
    auto& events = makeObject("Events")->add<BlockPuzzleGameEventManager>();
    std::vector<int> heard;
    // Events sent before the first frame are held and then delivered in order, even one sent
    // before the handler was there. After that frame they arrive at once, which is why 3 needs no
    // further run.
    events.ActiveLevelCompleted.SendEvent(0);  // nobody listens yet
    events.ActiveLevelCompleted.RegisterEventHandler(events, [&](int moves) { heard.push_back(moves); });
    events.ActiveLevelCompleted.SendEvent(1);
    events.ActiveLevelCompleted.SendEvent(2);
    EXPECT_TRUE(heard.empty());
    runSeconds(0.05);
    events.ActiveLevelCompleted.SendEvent(3);
    EXPECT_EQ(heard, (std::vector{1, 2, 3}));
}

TEST_F(BlockKit, CoinsAreSpentGivenAndSavedInTime) {
    openManagers("blockPlacement", "saveInterval: 5");
    // Of the 120 coins, 121 cannot be spent but 120 can, which leaves 0 for the gift of 7 to start
    // from.
    EXPECT_FALSE(currency().TrySpend("coins", 121));
    EXPECT_TRUE(currency().TrySpend("coins", 120));
    currency().Give(" coins;7 ");
    currency().Give("coins;x");
    EXPECT_TRUE(complained("Amount must be an integer"));
    currency().Give("coins;1;2");
    EXPECT_TRUE(complained("Data format incorrect"));
    // Nothing is written until the five seconds of saveInterval are over.
    EXPECT_FALSE(fileExists(coinsFile()));
    moveVirtualClock(5);
    runSeconds(0.05);
    EXPECT_EQ(readText(coinsFile()), R"({"amounts":{"coins":7}})");

    currency().Give("coins", 1);
    // A pause saves at once, without waiting for the interval.
    tellPaused(true);
    tellPaused(false);
    EXPECT_EQ(readText(coinsFile()), R"({"amounts":{"coins":8}})");
    currency().Give("coins", 1);
    // Opening the scene anew must save the last coin as well, so 8 + 1 is read back as 9.
    openManagers();
    EXPECT_EQ(currency().GetAmount("coins"), 9);
}

TEST_F(BlockKit, AScrambledFileIsReadBackAndAnUnreadableOneIsPutAside) {
    openManagers("blockPlacement", "enableEncryption: true");
    currency().Give("coins", 5);
    openManagers("blockPlacement", "enableEncryption: true");
    EXPECT_EQ(currency().GetAmount("coins"), 125);
    // Applying the same function with the same key to the file gives back the plain text.
    EXPECT_EQ(BlockPuzzleUtilities::EncryptDecrypt(readText(coinsFile()), BlockPuzzleSaveManager::key),
              R"({"amounts":{"coins":125}})");
    // Without encryption the scrambled file cannot be read. It is kept under another name and the
    // coins start again at 120.
    openManagers();
    EXPECT_TRUE(complained("currency_manager.json"));
    EXPECT_TRUE(fileExists(coinsFile() + ".damaged"));
    EXPECT_EQ(currency().GetAmount("coins"), 120);
}

TEST_F(BlockKit, OneFileKeepsEverybodysLastState) {
    openManagers("dotConnect");
    currency().Give("coins", 1);
    // The coins' manager is gone before the world ends, yet its last amount must still reach the
    // shared file.
    destroyNow(findObject("Coins"));
    BlockPuzzleSoundManager::Instance()->SetSoundTypeOnOff(SoundType::Music, false);
    endWorld();
    EXPECT_EQ(readText(PathStatic::PersistentDataPath::DATAPACKET() + "/save.json"),
              R"({"currency_manager":{"amounts":{"coins":121}},)"
              R"("sound_manager":{"is_music_on":false,"is_sound_effects_on":true}})");
}

TEST_F(BlockKit, SoundsObeyTheirSwitches) {
    openManagers();
    BlockPuzzleSoundManager& sounds = *BlockPuzzleSoundManager::Instance();
    sounds.Play("tap", false, 1);
    runSeconds(0.9);
    EXPECT_TRUE(findObject("sound_tap"));
    // The tap is over by now and its object removed, while the looping tune plays on.
    runSeconds(10);
    EXPECT_FALSE(findObject("sound_tap"));
    EXPECT_TRUE(findObject("sound_tune"));
    for (SoundType type : {SoundType::Music, SoundType::SoundEffect}) sounds.SetSoundTypeOnOff(type, false);
    sounds.Play("tap");
    EXPECT_TRUE(findAll<SoundSource>().empty());
    // Switching music on a second time must not start a second tune.
    for (int twice = 0; twice < 2; twice++) sounds.SetSoundTypeOnOff(SoundType::Music, true);
    EXPECT_EQ(findAll<SoundSource>().size(), 1u);
    sounds.Play("none");
    EXPECT_TRUE(complained("There is no Sound Info with the given id: none"));
}

TEST_F(BlockKit, ScreensAndPopupsFollowTheBackKey) {
    openCanvas(R"(
        - Main: {rect: fill, BlockPuzzleScreen: {id: main, hideTransition: {animate: true, animationDuration: 0.5}}}
        - A: {rect: fill, BlockPuzzleScreen: {id: a, showTransition: {animate: true, animationType: Swipe, animationDuration: 1}}}
        - B: {rect: fill, BlockPuzzleScreen: {id: b}}
        - Firm: {BlockPuzzlePopup: {animType: Fade, canAndroidBackClosePopup: false}}
        - Soft: {BlockPuzzlePopup: {}, children: [Panel: {}]}
)",
               R"(
  - Managers:
      BlockPuzzleScreenManager: {screens: [Main, A, B]}
      BlockPuzzlePopupManager: {popupInfos: [{popupId: firm, popup: Firm}, {popupId: soft, popup: Soft}]}
)");
    auto screens = BlockPuzzleScreenManager::Instance();
    auto popups = BlockPuzzlePopupManager::Instance();
    EXPECT_FALSE(GameStatic::IsSetActiveRequest);
    screens->Show("a");
    // A swipe starts one full width to the side.
    EXPECT_EQ(part("A")->rectangle()->anchoredPosition().x, part("A")->rectangle()->width());
    screens->Back();  // while Main is still fading out
    runSeconds(1);
    // Going back in the middle of a transition must bring Main to full opacity again and leave A
    // untouchable.
    EXPECT_EQ(groupOf(*part("Main")).alpha, 1);
    EXPECT_FALSE(groupOf(*part("A")).touchable);

    screens->Show("a");
    screens->Show("b");
    int cancels = 0;
    popups->Show("firm");
    popups->Show("soft", {}, [&](bool cancelled, const std::any&) { cancels += cancelled; });
    runSeconds(0.05);
    // The first press closes the soft popup as cancelled. The second meets the firm one, which
    // stays open and also keeps the key from the screens below.
    for (int twice = 0; twice < 2; twice++) pressKey(Key::escape);
    EXPECT_EQ(cancels, 1);
    EXPECT_TRUE(popupOpen("firm") && !popupOpen("soft"));
    popups->GetPopupById("firm")->Hide(false);
    // Showing a popup that is still fading out does nothing, so the next press of the key reaches
    // the screens and goes from b to a.
    popups->Show("firm");  // still fading out
    EXPECT_FALSE(popups->anyActive());
    pressKey(Key::escape);
    EXPECT_EQ(screen(), "a");
    // The screen b was already left, so there is none to go back to, and the way ends at main.
    screens->BackTo("b");
    runSeconds(0.05);
    EXPECT_EQ(screen(), "main");
    EXPECT_FALSE(GameStatic::IsSetActiveRequest);

    screens->Show("b");
    runSeconds(0.05);
    EXPECT_TRUE(GameStatic::IsSetActiveRequest);
    // The flag is static and would outlive the world, so ending the world has to reset it.
    endWorld();
    EXPECT_FALSE(GameStatic::IsSetActiveRequest);
}

TEST_F(BlockKit, AnimationsAreReusedDelayedAndHeldWhileHidden) {
    openCanvas(" [Box: {BlockPuzzleUIBehaviour: {}}]\n");
    Object& box = *part("Box");
    auto effects = box.get<BlockPuzzleUIBehaviour>();
    auto x = [&] { return box.rectangle()->anchoredPosition().x; };
    int finishes = 0;
    for (float goal : {50, 80}) {
        Animation& slide = Animation::PositionX(box, {}, goal, 1);
        // Only the first round sets the style. The second call gets the same animation back, with
        // its style and its listener, so one finish is counted twice.
        if (goal == 50) slide.styled(Style::EaseOut);
        slide.OnAnimationFinished.add(*effects, [&](Object&) { finishes++; });
        slide.Play();
    }
    runSeconds(0.5);
    box.setOn(false);
    runSeconds(2);
    // Half way, a cubic ease out has covered 1 - 0.5 * 0.5 * 0.5 = 0.875 of the way to 80, which
    // is 70. The two seconds while hidden add nothing.
    EXPECT_NEAR(x(), 70, 0.1f);
    box.setOn(true);
    runSeconds(0.6);
    EXPECT_EQ(finishes, 2);
    EXPECT_FALSE(box.get<Animation>());

    Animation& loop = Animation::PositionX(box, 0, 10, 1).atOnce();
    loop.loopType = Animation::LoopType::Reverse;
    loop.startDelay = 1;
    loop.Play();
    // Looks at 0.5, 1.5, 2.5, 3.5 and 4.5 seconds. The delay of one second comes again before the
    // way back, so the box still rests at 10 at 2.5.
    for (float expected : {0, 5, 10, 5, 0}) {
        runSeconds(0.5);
        EXPECT_NEAR(x(), expected, 0.7f);
        runSeconds(0.5);
    }
    loop.DestroyAnimation();
    Animation::Alpha(box, 0, 1, 1).Play();
    EXPECT_TRUE(complained("OpacityGroup"));

    effects->Shake(3, 3, 20, 0.1f);
    effects->Pulse({1, 1}, 2, 1.5f, 0.2f);
    effects->Twist(2, 30, 0.1f);
    runSeconds(0.1);
    // The shake swings 20 to the left of its middle at 3.
    EXPECT_NEAR(x(), -17, 0.1f);
    EXPECT_NEAR(box.localScale().y, 1.5f, 0.01f);
    runSeconds(1);
    // Afterwards position, scale and angle are all exactly back at rest.
    EXPECT_EQ(Vec3(x(), box.localScale().x, box.localAngles().z), Vec3(3, 1, 0));
}

TEST_F(BlockKit, ALongListHasOnlyTheItemsInSight) {
    openList();
    std::vector<int> entries(200);
    std::iota(entries.begin(), entries.end(), 1000);
    BlockPuzzleRecyclableListHandler<int> list(entries, part("Row"), part("List/Rows"),
                                               findOne<ScrollView>());
    int made = 0, clicked = 0;
    // The listeners are set before Setup, as it already creates the first rows.
    list.OnListItemCreated = [&](auto&) { made++; };
    list.OnListItemClicked = [&](int entry) { clicked = entry; };
    list.Setup();
    EXPECT_EQ(list.bottomItemIndex, 2);
    part("List/Rows")->rectangle()->setAnchoredPosition({0, 10000});
    runSeconds(0.05);
    // 10000 / 100 puts entry 100 at the top. The rows that left the view are used again, so made
    // is still 3 at the end.
    EXPECT_EQ(list.topItemIndex, 100);
    EXPECT_EQ(list.itemAt(102)->get<TestRow>()->shown, 1102);
    list.itemAt(101)->get<Button>()->press();
    EXPECT_EQ(clicked, 1101);
    list.UpdateDataObjects({7});
    ASSERT_EQ(findAll<TestRow>().size(), 1u);
    EXPECT_EQ(findOne<TestRow>()->shown, 7);
    EXPECT_EQ(made, 3);
}

TEST_F(BlockKit, OneEntryExpandsInTheMiddleOfTheView) {
    openList();
    Rectangle& rows = *part("List/Rows")->rectangle();
    BlockPuzzleExpandableListHandler<int> list(std::vector<int>(10), part("Drawer"), part("List/Rows"),
                                               findOne<ScrollView>(), 0.3f);
    list.Setup();
    list.ExpandListItem(1, 100);
    list.ExpandListItem(2, 100);  // too soon
    runSeconds(0.5);
    // Drawer 1 starts at 100 and is now 200 high, so its middle is at 200. Less half the view,
    // 125, that gives 75.
    EXPECT_NEAR(rows.anchoredPosition().y, 75, 0.1f);
    list.ExpandListItem(3, 60);
    runSeconds(0.5);
    // Drawer 1 has closed again, so drawer 3 starts at 300. With a height of 160 its middle is at
    // 380, and 380 - 125 is 255.
    EXPECT_NEAR(rows.anchoredPosition().y, 255, 0.1f);
    EXPECT_NEAR(rows.height(), 1060, 0.1f);
    EXPECT_NEAR(list.itemAt(3)->rectangle()->height(), 160, 0.1f);
    list.itemAt(3)->get<TestDrawer>()->Collapse();
    runSeconds(0.5);
    EXPECT_NEAR(rows.height(), 1000, 0.1f);
    EXPECT_FALSE(list.itemAt(3)->get<TestDrawer>()->IsExpanded);
}

TEST_F(BlockKit, ColoursAreComparedAndFilesFound) {
    EXPECT_NEAR(BlockPuzzleColorUtils::GetColorDiff(Color::black, Color::white), 100, 0.001f);
    for (const char* file : {"/a/same.txt", "/same.png", "/a/b/deep.txt"}) writeFile(dataFolder() + file, "");
    // The name is compared without its extension, and the file in the folder itself comes before
    // the one deeper down.
    EXPECT_EQ(BlockPuzzleUtilities::FindFile("same", dataFolder()), dataFolder() + "/same.png");
    EXPECT_EQ(BlockPuzzleUtilities::FindFile("deep", dataFolder()), dataFolder() + "/a/b/deep.txt");
    EXPECT_FALSE(BlockPuzzleUtilities::FindFile("deep.txt", dataFolder()));
}

}  // namespace block_templates

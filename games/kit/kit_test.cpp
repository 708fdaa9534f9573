#include "engine/device/input.h"
#include "engine/draw/particles.h"
#include "engine/ui/canvas.h"
#include "games/kit/game_test.h"
#include "games/kit/on_screen.h"
#include "games/kit/test_play.h"
#include "host/headset/vr_camera_control.h"

namespace {
class TestGame : public KitGame {
public:
    static inline bool ready = true;
    static inline int given = 0;  // points at the start
    int level = -1, ends = 0;
    Task<bool> prepare() override {
        co_await seconds(0.1);
        co_return ready;
    }
    void begin(int chosen) override {
        level = chosen;
        if (given > 0) showScore(given);
    }
    void ended(bool) override { ends++; }
    void frame() override { touched |= input.pointer.held || input.pointer.up || input.key(Key::space).held; }
    bool touched = false;
    FIELDS_OF(KitGame)
};

class KitTest : public GameTest {
protected:
    KitTest() {
        GameStatic::GameTrainDifficulty = 3;
        TestGame::ready = true;
        TestGame::given = 0;
    }
    // Level of the game that began; -1: the start page is up.
    int open(const std::string& settings) {
        openScene(
            "  - Shell: {TestGame: {}, GameShell: {startPage: Start, levelPage: Levels, overPage: Over, " +
            settings + "}}\n  - Start: {}\n  - Levels: {}\n  - Over: {}");
        runSeconds(0.2);
        EXPECT_EQ(findObject("Start") != nullptr, game()->level < 0);
        return game()->level;
    }
    Ref<TestGame> game() { return findOne<TestGame>(); }
};
}  // namespace

TEST_F(KitTest, StartsAsTheHostAndTheGameSay) {
    struct Case {
        const char* settings;
        bool startPage, pad;
        int hostLevel, level;
    };
    for (const Case& one : std::initializer_list<Case>{
             {"levels: 0", true, false, 1, -1},
             {"levels: 0", false, false, 1, 0},
             {"levels: 3, levelKey: Level", false, false, 1, 2},
             {"levels: 3, levelKey: Level, hostLevelFirst: true", false, false, 1, 1},
             {"levels: 3, levelKey: Level, hostLevelFirst: true", false, false, 3, 2},
             {"levels: 3, levelKey: Level, hostLevelFirst: true, hostLevels: 1", false, false, 1, 2},
             {"levels: 3, levelKey: Level, storesHostLevel: true", false, false, 1, 1},
             {"levels: 3, levelKey: Level, hostLevelUnattended: true", false, true, 0, 2},
             {"levels: 3, levelKey: Level, hostLevelUnattended: true, padStarts: true", true, true, 3, 3},
             {"startsAtOnce: afterOwnRestart", false, false, 1, -1},
             {"startsAtOnce: never", false, false, 1, -1},
             {"startsAtOnce: always", true, false, 1, 0},
             {"startsAtOnce: never, padStarts: true", true, true, 1, 0},
         }) {
        LocalPrefs::SetInt("Level", 2);
        GameStatic::IsGameMain = one.startPage;
        GameStatic::GameTrainDifficulty = one.hostLevel;
        GameStatic::InputModel = one.pad ? InputModel::Gamepad : InputModel::Keyboard;
        EXPECT_EQ(open(one.settings), one.level) << one.settings;
    }
    GameStatic::IsGameMain = false;
    GameStatic::GameTrainDifficulty = 3;
    GameStatic::InputModel = InputModel::Keyboard;
    for (int damaged : {-1, 1000}) {
        LocalPrefs::SetInt("Level", damaged);
        EXPECT_EQ(open("levels: 3, levelKey: Level"), 0);
    }
}

TEST_F(KitTest, AsksForALevelOnlyWhenTheHostGivesNone) {
    open("levels: 3, levelKey: Level");
    shell()->play();
    runSeconds(0.2);
    EXPECT_TRUE(findObject("Levels"));
    shell()->choose(1);
    shell()->choose(2);  // a second tap while the first one is being prepared
    runSeconds(0.2);
    EXPECT_EQ(game()->level, 1);
    EXPECT_EQ(LocalPrefs::GetInt("Level"), 1);

    GameStatic::GameTrainDifficulty = 0;
    open("levels: 3, levelKey: Level");
    TestGame::ready = false;
    shell()->play();
    runSeconds(0.2);
    EXPECT_TRUE(findObject("Start"));  // nothing to play with: the child may choose again
    TestGame::ready = true;
    shell()->play();
    runSeconds(0.2);
    EXPECT_EQ(game()->level, 0);
}

TEST_F(KitTest, EndsOnceAndKeepsTheBestScore) {
    GameStatic::IsGameMain = false;
    open("levels: 0");
    bool late = false;
    game()->round.add(game()->after(1, [&] { late = true; }));
    game()->end(12, true);
    game()->end(40, false);
    runSeconds(2);
    EXPECT_EQ(game()->ends, 1);
    EXPECT_FALSE(late);
    EXPECT_EQ(GameStatic::GameTrainScore, "12");
    EXPECT_EQ(LocalPrefs::GetInt("TestHistory"), 12);
}

TEST_F(KitTest, ShowsTheBestScoreAndMarksANewOne) {
    LocalPrefs::SetInt("TestHistory", 10);
    openScene(R"(
  - Game:
      use: ui/game
      TestGame: {}
      GameShell: {restart: inPlace, showsFormerBest: true, newBestSign: Cup}
      change: {Over: {children: [Cup: {}]}}
)");
    runSeconds(0.2);
    for (auto [points, former, isNew] : {std::tuple{12, "10", true}, {12, "12", false}, {3, "12", false}}) {
        shell()->play();
        runSeconds(0.5);
        game()->end(points, true);
        runSeconds(0.5);
        EXPECT_EQ(shell()->overBest->text, std::string("历史最佳：") + former);
        EXPECT_EQ(shell()->newBestSign->on(), isNew) << points;
        shell()->leave(true);
        runSeconds(0.5);
    }
}

TEST_F(KitTest, ACourseThatEndsInMidGameHasHeardItsScore) {
    GameStatic::IsGameMain = false;
    GameStatic::GameTrainScore = "0";
    TestGame::given = 4;
    openScene("  - Game: {use: ui/game, TestGame: {}}");
    runSeconds(0.5);
    for (auto [points, heard] : {std::pair{3, "0"}, {4, "0"}, {5, "5"}, {30, "30"}, {20, "30"}}) {
        game()->showScore(points);
        EXPECT_EQ(GameStatic::GameTrainScore, heard);
    }
    game()->end(20, true);
    game()->showScore(40);  // by what was still on its way
    EXPECT_EQ(GameStatic::GameTrainScore, "20");
}

TEST_F(KitTest, RestartsInItsWay) {
    for (const char* way : {"held", "byName", "inPlace"}) {
        for (bool paused : {false, true}) {
            GameStatic::IsGameVRPause = false;
            GameStatic::IsGameMain = true;
            open("restart: " + std::string(way) + ", startsAtOnce: afterOwnRestart");
            shell()->play();
            runSeconds(0.2);
            Ref<TestGame> old = game();
            old->end(1, false);
            GameStatic::IsGameVRPause = paused;
            shell()->leave(false);
            runSeconds(0.3);
            bool stands = way == std::string("inPlace") || (way == std::string("held") && paused);
            EXPECT_EQ(bool(old), stands) << way << paused;
            EXPECT_EQ(shell()->running(), way != std::string("held") || !paused) << way << paused;
        }
    }
}

TEST_F(KitTest, KeepsTheSoundSwitchedOffForThisGame) {
    for (bool mutes : {false, true}) {
        std::string settings =
            "soundKey: \"{0}Audio\", toggleMutes: " + std::string(mutes ? "true" : "false");
        open(settings);
        shell()->setSound(mutes);
        EXPECT_EQ(appVolume(), 0);
        setAppVolume(1);  // by the next game's start
        open(settings);
        EXPECT_EQ(appVolume(), 0);
        shell()->setSound(!mutes);
        EXPECT_EQ(appVolume(), 1);
    }
}

TEST_F(KitTest, BeginsAgainByItselfOnceTheBreakIsOver) {
    GameStatic::IsGameMain = false;
    open("again: always, againAfter: 2");
    game()->end(1, true);
    GameStatic::IsGameVRPause = true;
    runSeconds(3);
    EXPECT_FALSE(shell()->running());
    GameStatic::IsGameVRPause = false;
    runSeconds(0.3);
    EXPECT_TRUE(shell()->running());
}

TEST_F(KitTest, PlaysTheLevelThatAToolAsksForAndShowsTheHostsTag) {
    LocalPrefs::SetInt("ColorChoiceDifficultyDropdown", 0);
    openAgain("ColorChoice", 2);
    EXPECT_EQ(levelPlayed, 0);
    GameTest::open("ColorChoice", 2);
    EXPECT_EQ(levelPlayed, 2);
    shell()->leave(false);
    runSeconds(0.2);
    EXPECT_EQ(levelPlayed, 2);
    EXPECT_TRUE(shell()->playBadge->active());
    EXPECT_EQ(shell()->playBadge->text, "第三级");
}

TEST_F(KitTest, CarriesAScoreToTheNextStageAndNoFurther) {
    open("levels: 3, startsAtOnce: never");
    shell()->choose(2);
    runSeconds(0.2);
    shell()->nextStage({.stage = 1, .score = 40});
    runSeconds(0.3);
    EXPECT_EQ(game()->level, 2);
    EXPECT_EQ(shell()->carried()->score, 40);
    shell()->leave(false);
    runSeconds(0.3);
    EXPECT_FALSE(shell()->carried());
}

TEST_F(KitTest, ALateEndPageDoesNotOpenOverTheNextGame) {
    GameStatic::IsGameMain = false;
    open("overAfter: 1, restart: inPlace, home: held, floatBest: true, again: always, againAfter: 2");
    game()->end(1.1f, true);
    EXPECT_EQ(GameStatic::GameTrainScore, "1.1");
    EXPECT_EQ(LocalPrefs::GetFloat("TestHistory"), 1.1f);
    runSeconds(0.5);
    EXPECT_FALSE(findObject("Over"));
    Ref<TestGame> same = game();
    shell()->leave(false);
    runSeconds(1);
    EXPECT_FALSE(findObject("Over"));
    game()->end(0, false);
    runSeconds(1.1);
    EXPECT_TRUE(findObject("Over"));
    runSeconds(2.1);
    EXPECT_TRUE(same && same->running());
    shell()->leave(true);
    runSeconds(0.1);
    EXPECT_FALSE(same);
}

TEST_F(KitTest, TheEyeThatTrainsMayChangeWithEachGame) {
    GameStatic::IsGameMain = false;
    open("restart: inPlace");
    makeObject("Headset")->add<VRCameraControl>();
    runSeconds(0.1);
    GameStatic::VRCameraModel = int(VRCameraControl::VRtrainModel::RightEye);
    Ref<Camera> left = findObject("Headset/LeftCamera")->get<Camera>();
    EXPECT_FALSE(left->blind);
    shell()->leave(false);
    EXPECT_TRUE(left->blind);
}

TEST_F(KitTest, OpenSettingsTakeAllInput) {
    GameStatic::IsGameMain = false;
    openScene("  - Game: {use: ui/game, TestGame: {}, GameShell: {scoreText: \"\", settingsHoldTime: true}}");
    runSeconds(0.2);
    shell()->openSettings();
    tapKey(Key::space, 0.5);
    EXPECT_EQ(timeScale(), 0);
    Vec2 close = screenPoint(*findObject("Settings/Panel/BtnClose"));
    input.feed(FingerDown{0, close}, FingerUp{0, close});
    runSeconds(0.1);
    EXPECT_TRUE(game()->running());
    EXPECT_FALSE(game()->touched);
    EXPECT_EQ(timeScale(), 1);
    input.feed(FingerDown{0, close}, FingerUp{0, close});
    runSeconds(0.5);
    EXPECT_FALSE(game()->touched) << "a second tap";
    input.feed(FingerDown{0, close}, FingerUp{0, close});
    runSeconds(0.1);
    EXPECT_TRUE(game()->touched);

    game()->end(0, true);
    shell()->openSettings();
    EXPECT_FALSE(shell()->settingsWays->on()) << "again would begin the next level in some games";
}

// Some children tap everything twice.
TEST_F(KitTest, TheSecondTapOnAButtonIsNoMoveInTheGameThatItStarts) {
    for (auto [pause, aside, counts] :
         {std::tuple{0.15, 0, false}, {0.25, 40, false}, {0.15, 400, true}, {0.4, 0, true}}) {
        GameStatic::IsGameMain = true;
        openScene("  - Game: {use: ui/game, TestGame: {}}");
        runSeconds(0.5);
        const Vec2 button = middleOnScreen(findControl("开始")->object());
        tapAt(button);
        runSeconds(pause);
        game()->touched = false;
        tapAt(button + Vec2(aside, 0));
        runSeconds(0.4);
        ASSERT_TRUE(shell()->running());
        EXPECT_EQ(game()->touched, counts) << pause << ' ' << aside;
        tapAt(button);
        EXPECT_TRUE(game()->touched);
    }

    // But whoever stays on the screen steers.
    openScene("  - Game: {use: ui/game, TestGame: {}}");
    tapButton("开始");
    runSeconds(0.15);
    game()->touched = false;
    for (int finger = 1; finger < 20; finger++) input.feed(FingerDown{finger, input.real().pointer.position});
    for (int finger = 2; finger < 20; finger++)
        feed(FingerUp{finger, input.real().pointer.position}, 1 / 60.0);
    runSeconds(0.1);
    EXPECT_TRUE(game()->touched);
    EXPECT_EQ(input.real().fingers.size(), 1);
}

TEST_F(KitTest, PutsThePlaceWhereTheGamePlays) {
    struct Case {
        const char* settings;
        bool shown, behindWorld;
        const char* picture;
    };
    for (const Case& one : std::initializer_list<Case>{
             {"background: shape/farm", true, false, "shape/farm"},
             {"inWorld: true, place: shape/sky", true, true, "shape/sky"},
             {"place: none", false, false, ""},
             {"inWorld: true, glasses: redBlue", false, true, ""},
             {"glasses: redBlue", true, false, ""},
             {"inWorld: true, glasses: redBlue, dimPlace: shape/sky", true, true, "shape/sky"},
         }) {
        openScene("  - Camera: {Camera: {}}\n  - Game: {use: ui/game, TestGame: {}, " +
                  std::string(one.settings) + "}");
        runSeconds(0.1);
        const Image& place = *shell()->place;
        EXPECT_EQ(place.object().on(), one.shown) << one.settings;
        EXPECT_EQ(canvasOf(place.object())->kind == Canvas::Kind::camera, one.behindWorld) << one.settings;
        EXPECT_EQ(place.picture.name(), one.picture) << one.settings;
    }
}

TEST_F(KitTest, PaperRainsAfterASuccessOnly) {
    for (bool won : {true, false}) {
        openScene(
            "  - Game: {use: ui/game, TestGame: {}, glasses: redBlue, GameShell: {startsAtOnce: always}}");
        runSeconds(0.5);
        game()->end(5, won);
        runSeconds(1);
        EXPECT_TRUE(shell()->overPage->shown());
        EXPECT_EQ(findAll<Particles>().size(), won ? 2u : 0u);
    }
}

TEST_F(KitTest, TheEndPageJudgesOnlyWhatIsWonOrLost) {
    for (std::optional<bool> won : {std::optional<bool>(), {true}, {false}}) {
        openScene("  - Game: {use: ui/game, TestGame: {}, GameShell: {startsAtOnce: always}}");
        runSeconds(0.5);
        game()->end(5, won);
        EXPECT_TRUE(shell()->overPage->shown());
        EXPECT_EQ(shell()->wonSign->on(), won == true);
        EXPECT_EQ(shell()->lostSign->on(), won == false);
        EXPECT_EQ(shell()->plainSign->on(), !won);
    }
}

// A child who can't read tells games apart by it.
TEST_F(KitTest, BehindGlassesAGameKeepsItsPlace) {
    const std::pair<const char*, const char*> places[] = {
        {"title: none", "shape/paper-land"},
        {"background: shape/farm", "shape/farm"},
        {"background: shape/farm, dimPlace: shape/dark", "shape/dark"},
    };
    for (auto [settings, picture] : places) {
        openScene("  - Game: {use: ui/game, TestGame: {}, glasses: redBlue, " + std::string(settings) + "}");
        runSeconds(0.1);
        EXPECT_EQ(findObject("Start")->find("Background")->get<Image>()->picture.name(), picture);
    }
}

// The host's pause outlives the games.
TEST_F(KitTest, AKeptPageIsOfPaperOnlyBehindGlasses) {
    openScene("  - Kept: {Canvas: {}, PaperPage: {}, children: [Button: {use: ui/button, text: 好}]}");
    Ref<Object> page = findObject("Kept");
    keepForever(*page);
    Ref<Text> label = page->getBelow<Text>();
    const Color usual = label->color;
    for (const char* glasses : {"none", "redBlue", "none", "redGreen"}) {
        page->setOn(false);
        openScene("  - Game: {ThroughGlasses: {glasses: " + std::string(glasses) + "}}");
        page->setOn(true);
        runSeconds(0.1);
        EXPECT_EQ(label->color == usual, std::string_view(glasses) == "none") << glasses;
    }
    destroyNow(page);
}

// An eye has half of the screen, and the outer eighth of that is hidden from the other one.
TEST_F(KitTest, BothEyesSeeTheNumbersInAHeadset) {
    for (const char* canvas : {"Game", "GameUICanvas"}) {
        auto files = addContentSource(std::make_shared<TextSource>(std::map<std::string, std::string>{
            {"TryVR.scene", "objects:\n  - " + std::string(canvas) + ": {use: ui/game, TestGame: {}}"}}));
        loadScene("TryVR");
        runSeconds(0.5);
        EXPECT_TRUE(shell()->running());
        EXPECT_FALSE(findObject("BtnSetting"));
        const float time = placeOnScreen(shell()->time->object()).x,
                    score = placeOnScreen(shell()->score->object()).x;
        EXPECT_GT(time, 240);
        EXPECT_LT(time + 160, score);
        EXPECT_LT(score, 720);
    }
}

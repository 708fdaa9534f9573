#include "games/kit/game_test.h"

namespace {
class TestGame : public KitGame {
public:
    static inline bool ready = true;
    int level = -1, ends = 0;
    Task<bool> prepare() override {
        co_await seconds(0.1);
        co_return ready;
    }
    void begin(int chosen) override { level = chosen; }
    void ended(bool) override { ends++; }
    FIELDS_OF(KitGame)
};

class KitTest : public GameTest {
protected:
    KitTest() {
        GameStatic::GameTrainDifficulty = 3;
        TestGame::ready = true;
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
    LocalPrefs::SetInt("Level", 2);
    for (const Case& one : std::initializer_list<Case>{
             {"levels: 0", true, false, 1, -1},
             {"levels: 0", false, false, 1, 0},
             {"levels: 3, levelKey: Level", false, false, 1, 2},
             {"levels: 3, levelKey: Level, hostLevelFirst: true", false, false, 1, 1},
             {"levels: 3, levelKey: Level, hostLevelFirst: true", false, false, 3, 2},
             {"startsAtOnce: afterOwnRestart", false, false, 1, -1},
             {"startsAtOnce: never", false, false, 1, -1},
             {"startsAtOnce: always", true, false, 1, 0},
             {"startsAtOnce: never, padStarts: true", true, true, 1, 0},
         }) {
        GameStatic::IsGameMain = one.startPage;
        GameStatic::GameTrainDifficulty = one.hostLevel;
        GameStatic::InputModel = one.pad ? InputModel::Gamepad : InputModel::Keyboard;
        EXPECT_EQ(open(one.settings), one.level) << one.settings;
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

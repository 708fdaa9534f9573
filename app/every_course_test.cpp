// Every game that the server offers, as a course from the list and back to it: its package is fetched, a
// child plays at random until the clock runs out, and rests. Then the server knows what was played, and the
// app is as it was. The games are dealt out to several processes, each of which plays its share one after
// another.
#include <malloc.h>

#include <set>

#include "app/script.h"
#include "core/packages/package_tool.h"
#include "core/web/web_parts.h"
#include "engine/base/folders.h"
#include "engine/base/text.h"
#include "engine/device/window.h"
#include "engine/draw/eyes.h"
#include "engine/media/sound.h"
#include "engine/media/trust.h"
#include "engine/net/packages.h"
#include "engine/physics/physics.h"
#include "host/hot_update_controller.h"
#include "server/features/training/trainee.h"
#include "shell/courses/test_course.h"

namespace {
namespace fs = std::filesystem;
using server::training::Trainee;

constexpr int shares = 16, themes = int(ThemeSkin::Tiger) + 1;
constexpr const char* child = "13800000002";  // all courses are open
constexpr const char* modePage = "FullyOpenMode";
constexpr double playTime = 20, handsOff = playTime - 1.5;  // seconds; no key is held at the end
constexpr double playFrame = 1.0 / 30, restFrame = 0.25;    // seconds
constexpr double betweenPresses = 1.2, mayStrayFrom = 15;   // seconds
constexpr auto longestWait = std::chrono::minutes(3);       // on a busy machine
constexpr double mostGrowth =
    3;  // megabytes over a share; the server's notes and the film player take up to 1

// All that a game can change for whatever comes after it.
std::map<std::string, std::string> surroundings() {
    std::multiset<std::string> roots;
    eachRoot([&](Object& root) { return roots.insert(root.name), false; });
    using testing::PrintToString;
    return {{"volume", toText(appVolume())},
            {"time scale", toText(timeScale())},
            {"physics step", toText(stepTime())},
            {"gravity", formatText("{} {}", gravity().x, gravity().y)},
            {"gravity in space", formatText("{} {} {}", gravity3D().x, gravity3D().y, gravity3D().z)},
            {"orientation", toText(int(orientation()))},
            {"eyes kept apart", PrintToString(eyesKeptApart())},
            {"input", toText(int(GameStatic::InputModel))},
            {"restarts held", PrintToString(GameStatic::IsGameVRPause)},
            {"objects", PrintToString(roots)}};
}

double megabytesInUse() {
    const auto heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / (1 << 20);
}

// Taps at random seldom get past a start page, so this child also aims at the game's buttons.
class Player {
public:
    Player(uint64_t seed, bool withPad) : chance(seed), withPad(withPad) {
        script.addRandomPlay(0, handsOff, seed);
    }

    void play(double time) {
        if (withPad) return usePad(time);
        if (time < nextPress || time > handsOff || input.real().pointer.held) return script.play(time);
        nextPress = time + betweenPresses;
        auto buttons = reachable();
        std::erase_if(buttons, [&](auto& one) {
            return one->object().isBelow(HotUpdateController::Instance->object()) ||
                   (time < mayStrayFrom && leadsAway(one->object().name));
        });
        if (buttons.empty()) return;
        auto start = std::ranges::find_if(buttons, [](auto& one) {
            return one->object().name == "BtnStart" || readable(one->object()).starts_with("开始");
        });
        const Vec2 place = fingerPlace(start != buttons.end() ? **start : *pick(buttons, chance));
        script.addTaps(formatText("{},{}@{}-{}", place.x, place.y, time, time + playFrame));
        script.play(time);
    }

private:
    static bool leadsAway(const std::string& button) {
        return std::ranges::any_of(std::array{"Setting", "Pause", "Home", "Back", "Shop"},
                                   [&](const char* word) { return button.find(word) != button.npos; });
    }

    void usePad(double time) {
        if (time < nextPress) return;
        nextPress = time + randomFloat(0.05f, 0.4f, chance);
        if (held) return input.feed(PadReleased{*std::exchange(held, {})}, PadStick{false, Vec2(0)});
        if (time > handsOff) return;
        held = PadButton(randomInt(0, int(PadButton::start), chance));
        input.feed(PadPressed{*held},
                   PadStick{false, {randomFloat(-1, 1, chance), randomFloat(-1, 1, chance)}});
    }

    Script script;
    Random chance;
    bool withPad;
    double nextPress = 0.5;
    std::optional<PadButton> held;
};
}  // namespace

class every_course : public courses::CourseTest, public testing::WithParamInterface<int> {
protected:
    struct Game {
        std::string scene, package;
        bool headset = false;
        double leastGrowth = 1e9;  // megabytes
    };

    every_course() {
        const fs::path served = folder + "/content/VistaCoachPlus";
        fs::create_directories(served);
        for (const char* made : {"/media/VistaCoachPlus", "/packages/VistaCoachPlus"})
            for (const auto& entry : fs::directory_iterator(programFolder() + made))
                fs::create_symlink(entry, served / entry.path().filename());
        trustForMedia(folder + "/identity/certificate.pem");
        GameStatic::UpdateMode = UpdateMode::HostMode;
        patience.pooled = longestWait;
        setLogPrinted(LogLevel::error);
    }

    void enterMode(int theme) {
        server.ask(child, "/appUser/choose/TopicGame", {{"id", toText(theme)}});
        GameStatic::IsMyUserStatement = true;
        logIn(child);
        ASSERT_NO_FATAL_FAILURE(tap("开始训练"));
        ASSERT_TRUE(waitUntil([] { return sceneName() == modePage; }, 0));
        for (int i = 0; i < 4; i++) step(restFrame);
    }

    std::vector<Game> share(size_t number) {
        std::vector<Game> games;
        server.change(child, [&](server::Call& call) {
            const server::training::Games offered(call);
            for (size_t i = number; i < offered.all().size(); i += shares) {
                const auto& game = offered.all()[i];
                games.push_back({game.scene, game.package, game.headset});
            }
        });
        return games;
    }

    // The server answers between two frames, however slow the machine is.
    static void step(double seconds) {
        while (http().busy()) {
            http().pump();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        runFrame(seconds, false);
        moveVirtualClock(seconds);
    }
    static bool waitUntil(const std::function<bool()>& done, double frame) {
        const auto end = std::chrono::steady_clock::now() + longestWait;
        for (double time = 0; !done() && time < 60 && std::chrono::steady_clock::now() < end; time += frame)
            step(frame);
        return done();
    }
    static std::string buttonNames() {
        std::string names;
        for (auto& button : reachable()) names += button->object().name + " ";
        return names;
    }
    static void tap(const std::string& button) {
        ASSERT_TRUE(waitUntil([&] { return bool(findControl(button)); }, playFrame))
            << button << " in " << sceneName() << ", which has " << buttonNames();
        step(restFrame);  // its panel pops in
        const Vec2 place = fingerPlace(*findControl(button));
        input.feed(FingerDown{0, place});
        step(playFrame);
        input.feed(FingerUp{0, place});
        step(playFrame);
        step(playFrame);
    }

    // From a list with this course alone. Most of it was played earlier in the day, so a short one is left.
    void begin(const Game& game, int difficulty) {
        nlohmann::json card;
        server.change(child, [&](server::Call& call) {
            Trainee trainee(call);
            trainee.schedule.known.insert(game.scene);  // which opens the hardest
            auto& course = trainee.course(formatText("{}@{}", game.scene, difficulty));
            length = trainee.lengthOf(course);
            course.played = length - playTime;
            card = trainee.card(course);
        });
        card["cover"] =
            server.content() + "/Texture/Relaxation/RelaxCover.png";  // its own may not be drawn yet
        if (findControl("BtnBack")) tap("BtnBack");
        answerWith("/appUser/course", {{"course", {card}}});
        for (const char* button : {"去训练", "ButtonPlay", "Start"}) ASSERT_NO_FATAL_FAILURE(tap(button));
        ASSERT_TRUE(waitUntil([] { return sceneName() != modePage; }, 0));
        ASSERT_EQ(sceneName(), game.scene);
        EXPECT_EQ(score(), 0);
        EXPECT_FALSE(fs::is_empty(PackageTool::GetPackage(game.package)->folder()));
    }

    void playToTheEnd(const Game& game, uint64_t seed) {
        const auto host = HUGameTypeController::Instance;
        Player player(seed, game.headset);
        double time = 0;
        for (; host->PlayType->object().on() && time < 2 * playTime; time += playFrame) {
            player.play(time);
            lastScores[0] = score();
            step(playFrame);
            lastScores[1] = score();
            if (auto pause = host->PlayType->PauseType; pause->object().on()) pause->ButtonContinueTraining();
            ASSERT_EQ(NativeSceneManager::GetInstance().UpdateNativeScene(sceneName())->PackageName,
                      game.package);
        }
        EXPECT_NEAR(time, playTime, 1);
    }

    void rest() {
        ASSERT_TRUE(waitUntil([] { return canRead("休息一下"); }, 0));
        ASSERT_TRUE(waitUntil([] { return sceneName() == modePage; }, restFrame));
        for (int i = 0; i < 4; i++) step(restFrame);
    }

    void expectRecorded(const Game& game, size_t number) {
        std::vector<server::Training> records;
        server.change(child, [&](server::Call& call) { records = call.account().trainings(); });
        ASSERT_EQ(records.size(), number);
        EXPECT_EQ(records.back().game, game.scene);
        EXPECT_EQ(records.back().seconds, length);
        const auto last = sent("/appUser/keepTime").back();
        EXPECT_LE(last.at("remainderTrainedTime"), 0);
        EXPECT_THAT(records.back().score, testing::AnyOfArray(lastScores));
    }

    static int score() { return std::max(parseInt(GameStatic::GameTrainScore).value_or(0), 0); }

    int length = 0;          // of the course, in seconds
    int lastScores[2] = {};  // before and after its last frame
};

// Each game comes twice: the second time it finds its package and what it has stored. What is loaded once for
// the whole app shows in one of the two, a leak in both.
TEST_P(every_course, IsPlayedRecordedAndLeavesNothingBehind) {
    std::vector<Game> games = share(GetParam());
    ASSERT_FALSE(games.empty());
    ASSERT_NO_FATAL_FAILURE(enterMode(GetParam() % themes));
    const auto before = surroundings();

    for (size_t played = 0; played < 2 * games.size(); played++) {
        Game& game = games[played % games.size()];
        const uint64_t seed = std::hash<std::string>()(game.scene) + played / games.size();
        const int difficulty = int(seed % (server::training::hardest + 1));
        SCOPED_TRACE(formatText("{} at difficulty {}", game.scene, difficulty));
        const int errors = logCounts().errors;
        const double memory = megabytesInUse();
        seedRandom(seed);
        input.feed(PadPlugged{game.headset});
        ASSERT_NO_FATAL_FAILURE(begin(game, difficulty));
        ASSERT_NO_FATAL_FAILURE(playToTheEnd(game, seed));
        ASSERT_NO_FATAL_FAILURE(rest());
        expectRecorded(game, played + 1);
        EXPECT_EQ(surroundings(), before);
        EXPECT_EQ(logCounts().errors, errors);
        game.leastGrowth = std::min(game.leastGrowth, megabytesInUse() - memory);
    }
    double growth = 0;
    for (const Game& game : games) growth += std::max(game.leastGrowth, 0.0);
    EXPECT_LT(growth, mostGrowth) << "most in " << std::ranges::max(games, {}, &Game::leastGrowth).scene;
}

INSTANTIATE_TEST_SUITE_P(, every_course, testing::Range(0, shares));

using any_course = every_course;

// Many games restart by themselves after their end, and a restart sets the sound switch as it was stored.
TEST_F(any_course, AGameThatRestartsOnTheWayOutNeitherKeepsTheChildNorMutesThePage) {
    static const Game game{"FlyingBirdVR", "FlyingBird", true};
    ASSERT_NO_FATAL_FAILURE(enterMode(0));
    ASSERT_NO_FATAL_FAILURE(begin(game, 1));
    static PhaseHook restarting(Phase::layout, 0, [] {
        if (sceneName() == game.scene && !HotUpdateController::Instance->IsTraining()) reloadScene();
    });
    static PhaseHook muting(Phase::sceneLoaded, 0, [] {
        if (sceneName() == game.scene) setAppVolume(0);
    });
    HUGameTypeController::Instance->PlayType->CourseTimeEnd();
    ASSERT_NO_FATAL_FAILURE(rest());
    EXPECT_EQ(appVolume(), 1);
}

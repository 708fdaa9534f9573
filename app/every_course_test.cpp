// Every game that the server offers, as a course from the list and back to it: its package is fetched, a
// child plays at random until the clock runs out, and rests. Then the server knows what was played, and the
// app is as it was. The games are dealt out to several processes, each of which plays its share one after
// another. The headset's games also go through the hall, and what is watched or heard through its own hub.
// `.ci/run` does all this inside the installed copy.
#include <malloc.h>
#include <unistd.h>

#include <set>

#include "app/script.h"
#include "core/packages/package_request.h"
#include "core/packages/package_tool.h"
#include "core/state/local_prefs.h"
#include "core/web/web_parts.h"
#include "engine/base/folders.h"
#include "engine/base/settings.h"
#include "engine/base/text.h"
#include "engine/device/window.h"
#include "engine/draw/eyes.h"
#include "engine/media/sound.h"
#include "engine/media/trust.h"
#include "engine/media/video_player.h"
#include "engine/net/packages.h"
#include "engine/physics/physics.h"
#include "engine/ui/parts/toast.h"
#include "games/kit/shared_keys.h"
#include "host/hot_update_controller.h"
#include "host/training/hu_coutse_train.h"
#include "server/features/training/trainee.h"
#include "shell/courses/enlightenment/enlightenment.h"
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
// Megabytes over a share, and over a day in the hall. The server's notes and the film player take up to 1.
constexpr double mostGrowth = 3, mostGrowthADay = 1;

// All that a game can change for whatever comes after it.
std::map<std::string, std::string> surroundings() {
    std::multiset<std::string> roots;
    eachRoot([&](Object& root) {
        if (!root.get<Toast>()) roots.insert(root.name);  // the app's only one, made when it is first needed
        return false;
    });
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

nlohmann::json storedValues() {
    settings().saveNow();
    const std::string text = readText(dataFolder() + "/settings.json");
    return text.empty() ? nlohmann::json::object() : nlohmann::json::parse(text);
}

// The process that runs all courses, told apart from earlier ones that had its number.
std::string thisRun() {
    const std::string parent = std::to_string(getppid());
    std::string state, begun;
    std::getline(std::ifstream("/proc/" + parent + "/stat"), state);
    std::istringstream afterName(state.substr(state.rfind(')') + 1));
    for (int field = 3; field <= 22; ++field) afterName >> begun;
    return parent + "_" + begun;
}

// The first package that wrote under this key. The processes of one run tell each other through a folder.
std::string firstWriter(const std::string& key, const std::string& package) {
    const fs::path folder = testing::TempDir() + "stored_keys_" + thisRun();
    const fs::path note = folder / std::to_string(std::hash<std::string>()(key));
    std::error_code taken;
    fs::create_directories(folder);
    fs::create_symlink(package, note, taken);
    return fs::read_symlink(note);
}

// Taps at random seldom get past a start page, so this child also aims at the game's buttons.
class Player {
public:
    Player(uint64_t seed, bool withPad) : chance(seed), withPad(withPad) {
        if (withPad) script.addRandomPad(0, handsOff, seed);
        else script.addRandomPlay(0, handsOff, seed);
    }

    void play(double time) {
        if (withPad || time < nextPress || time > handsOff || input.real().pointer.held)
            return script.play(time);
        nextPress = time + betweenPresses;
        auto buttons = reachable();
        std::erase_if(buttons, [&](auto& one) {
            return one->object().isBelow(HotUpdateController::Instance->object()) ||
                   one->object().name == "BtnQuit" || (time < mayStrayFrom && leadsAway(one->object().name));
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

    Script script;
    Random chance;
    bool withPad;
    double nextPress = 0.5;
};
}  // namespace

class any_course : public courses::CourseTest {
protected:
    struct Game {
        std::string scene, package;
        bool headset = false;
        double leastGrowth = 1e9;  // megabytes
    };

    any_course() {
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
        arriveAt(modePage, 0);
    }

    std::vector<Game> share(size_t number, size_t of = shares) {
        std::vector<Game> games;
        server.change(child, [&](server::Call& call) {
            const server::training::Games offered(call);
            for (size_t i = number; i < offered.all().size(); i += of) {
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
    static void arriveAt(const std::string& scene, double frame = restFrame) {
        ASSERT_TRUE(waitUntil([&] { return sceneName() == scene; }, frame))
            << sceneName() << ", not " << scene;
        for (int i = 0; i < 4; i++) step(restFrame);
    }
    static std::string buttonNames() {
        std::string names;
        for (auto& button : reachable()) names += button->object().name + " ";
        return names;
    }
    static void tap(const std::string& button) {
        auto ready = [&] {
            Ref<Control> control = findControl(button);
            return control && seen(*control);
        };
        ASSERT_TRUE(waitUntil(ready, playFrame))
            << button << " in " << sceneName() << ", which has " << buttonNames();
        step(restFrame);  // its panel pops in
        const Vec2 place = fingerPlace(*findControl(button));
        input.feed(FingerDown{0, place});
        step(playFrame);
        input.feed(FingerUp{0, place});
        step(playFrame);
        step(playFrame);
    }

    // A game's own may not be made yet.
    std::string anyCover() const { return server.content() + "/Texture/Relaxation/RelaxCover.png"; }
    std::string anyVoice() const { return server.content() + "/AudioPlayer/Training/WearNone.mp3"; }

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
        card["cover"] = anyCover();
        if (findControl("BtnBack")) tap("BtnBack");
        answerWith("/appUser/course", {{"course", {card}}});
        ASSERT_NO_FATAL_FAILURE(tap("去训练"));
        answerWith("/appUser/preparationBeforeTrainDetail",
                   {{"preparationBeforeTrain", anyCover()}, {"trainingVideos", anyVoice()}});
        for (const char* button : {"ButtonPlay", "Start"}) ASSERT_NO_FATAL_FAILURE(tap(button));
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

    // Outside the training plan, where another clock runs and ends with these words.
    void playUntil(const std::string& words, const Game& game) {
        Player player(std::hash<std::string>()(game.scene), game.headset);
        double time = 0;
        for (; !canRead(words) && time < 2 * playTime; time += playFrame) {
            player.play(time);
            step(playFrame);
            HUCoutseTrain::Instance->stay();
            ASSERT_EQ(NativeSceneManager::GetInstance().UpdateNativeScene(sceneName())->PackageName,
                      game.package);
            for (auto& video : findAll<VideoPlayer>())
                if (video->playing()) withFilm.insert(game.scene);
        }
        EXPECT_NEAR(time, playTime, 1);
    }

    static void expectKeysOfItsOwn(const Game& game, const nlohmann::json& before) {
        const nlohmann::json now = storedValues();
        for (const auto& [key, value] : now.items())
            if (!sharedKeys.contains(key) && value != before.value(key, nlohmann::json()))
                EXPECT_EQ(firstWriter(key, game.package), game.package) << "both store " << key;
    }

    void rest() {
        ASSERT_TRUE(waitUntil([] { return canRead("休息一下"); }, 0));
        arriveAt(modePage);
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

    int length = 0;                  // of the course, in seconds
    int lastScores[2] = {};          // before and after its last frame
    std::set<std::string> withFilm;  // scenes in which one was seen to play
};

class every_course : public any_course, public testing::WithParamInterface<int> {};

// Each game comes twice: the second time it finds its package and what it has stored. What is loaded once for
// the whole app shows in one of the two, a leak in both.
TEST_P(every_course, IsPlayedRecordedAndLeavesNothingBehind) {
    const char* onlyScene = std::getenv("COURSE_SCENE");  // set by `./test every_course SCENE`
    std::vector<Game> games = onlyScene ? share(0, 1) : share(GetParam());
    if (onlyScene) std::erase_if(games, [&](const Game& game) { return game.scene != onlyScene; });
    ASSERT_FALSE(games.empty()) << "the server offers no such game";
    ASSERT_NO_FATAL_FAILURE(enterMode(GetParam() % themes));
    const auto before = surroundings();

    for (size_t played = 0; played < 2 * games.size(); played++) {
        Game& game = games[played % games.size()];
        const uint64_t seed = std::hash<std::string>()(game.scene) + played / games.size();
        const int difficulty = int(seed % (server::training::hardest + 1));
        SCOPED_TRACE(formatText("{} at difficulty {}", game.scene, difficulty));
        const int errors = logCounts().errors;
        const double memory = megabytesInUse();
        nlohmann::json stored = storedValues();
        seedRandom(seed);
        input.feed(PadPlugged{game.headset});
        ASSERT_NO_FATAL_FAILURE(begin(game, difficulty));
        ASSERT_NO_FATAL_FAILURE(playToTheEnd(game, seed));
        ASSERT_NO_FATAL_FAILURE(rest());
        expectRecorded(game, played + 1);
        expectKeysOfItsOwn(game, std::exchange(stored, {}));
        EXPECT_EQ(surroundings(), before);
        EXPECT_EQ(logCounts().errors, errors);
        // A film's player closes on a thread of its own. A leak outlasts the wait.
        for (int i = 0; i < 30 && played >= games.size() && megabytesInUse() - memory > 0.5; i++) {
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            pass(0.1);
        }
        game.leastGrowth = std::min(game.leastGrowth, megabytesInUse() - memory);
    }
    double growth = 0;
    for (const Game& game : games) growth += std::max(game.leastGrowth, 0.0);
    EXPECT_LT(growth, mostGrowth) << "most in " << std::ranges::max(games, {}, &Game::leastGrowth).scene;
}

INSTANTIATE_TEST_SUITE_P(, every_course, testing::Range(0, shares));

using every_course_apart = any_course;

// Five a day, one after the other and without a touch. The hall keeps no scores, only how many were begun.
TEST_F(every_course_apart, HeadsetGamesFollowEachOtherInTheHall) {
    using VRExperienceConfig::coursesADay;
    std::vector<Game> games = share(0, 1);
    std::erase_if(games, [](const Game& game) { return !game.headset; });
    ASSERT_GE(games.size(), coursesADay);
    const auto hall = [&] { return server.ask(child, "/appUser/vrCourseList").at("result"); };
    GameStatic::IsMyUserStatement = true;
    input.feed(PadPlugged{true});
    logIn(child);
    LocalPrefs::SetInt(VRExperienceConfig::eyeKey, 1);
    ASSERT_NO_FATAL_FAILURE(tap("Headset"));
    ASSERT_NO_FATAL_FAILURE(arriveAt("Experience"));
    const auto before = surroundings();
    const int errors = logCounts().errors;
    double leastGrowth = 1e9;  // of a day: what is loaded once for the whole app does not come on each

    for (size_t first = 0; first < games.size(); first += coursesADay) {
        const auto gameAt = [&](int place) { return games[(first + place) % games.size()]; };
        const double memory = megabytesInUse();
        std::string chosen;
        for (int place = 0; place < coursesADay; place++) chosen += (place ? "," : "") + gameAt(place).scene;
        server.ask(child, "/appUser/vrOperator", {{"type", 2}, {"gameIds", chosen}, {"index", 1}});
        nlohmann::json list = hall();
        for (auto& course : list.at("selectCourseList"))
            course.update({{"trainTime", int(playTime)}, {"coverImg", anyCover()}});
        list["moduleList"] = {{{"courseList", list.at("selectCourseList")}}};
        answerWith("/appUser/vrCourseList", list);
        for (const char* button : {"进入体验馆", "BtnPlay"}) ASSERT_NO_FATAL_FAILURE(tap(button));

        for (int place = 0; place < coursesADay; place++) {
            const Game game = gameAt(place);
            SCOPED_TRACE(game.scene);
            ASSERT_TRUE(waitUntil([&] { return sceneName() == game.scene; }, playFrame));
            ASSERT_NO_FATAL_FAILURE(playUntil(place + 1 < coursesADay ? "好的(" : "返回(", game));
            EXPECT_EQ(hall().at("index"), place + 1);
            EXPECT_EQ(logCounts().errors, errors);
        }
        ASSERT_NO_FATAL_FAILURE(arriveAt("Experience"));
        EXPECT_EQ(surroundings(), before) << "after " << chosen;
        leastGrowth = std::min(leastGrowth, megabytesInUse() - memory);
        server.passDays(1);
    }
    EXPECT_THAT(withFilm, testing::Contains("AfterimageRelaxVR"));
    EXPECT_LT(leastGrowth, mostGrowthADay);
}

// It has no clock: the child ends it, once the film is over.
TEST_F(every_course_apart, TheRelaxationIsWatchedHeardAndRecorded) {
    const Game relaxation{"AudioVideo", "AudioVideo"};
    ASSERT_NO_FATAL_FAILURE(enterMode(0));
    const auto before = surroundings();
    const int errors = logCounts().errors;
    ASSERT_NO_FATAL_FAILURE(begin(relaxation, 0));
    EXPECT_TRUE(waitUntil([] { return findOne<VideoPlayer>()->position() > 3; }, restFrame));
    for (const char* button : {"闭眼听", "Pause", "BtnCloseAudio", "Film"})
        ASSERT_NO_FATAL_FAILURE(tap(button));
    auto film = findOne<VideoPlayer>();
    film->setPosition(film->length() - 2);
    ASSERT_NO_FATAL_FAILURE(tap("完成啦"));
    ASSERT_NO_FATAL_FAILURE(rest());
    server.change(child, [&](server::Call& call) {
        EXPECT_THAT(call.account().trainings(),
                    testing::ElementsAre(testing::Field(&server::Training::game, relaxation.scene)));
    });
    EXPECT_EQ(surroundings(), before);
    EXPECT_EQ(logCounts().errors, errors);
}

// One course for each screen of early education, of whose time for the day a little is left.
TEST_F(every_course_apart, BooksFilmsPoemsAndPagesUseUpTheirTimeAndLeadBackToTheHub) {
    const std::pair<const char*, const char*> screens[] = {
        {"book:小熊的眼镜", "PictureBook"}, {"film:数字乐园", "AnimationFilm"},
        {"short:大和小", "ShortVideo"},     {"poem:春雨", "ChinesePoem"},
        {"page:动画频道", "Cartoon"},       {"page:网络课堂", "CourseWeb"}};
    const auto listed = [&](const std::string& id) {
        const nlohmann::json hub = server.ask(child, "/appUser/openCourseList").at("result");
        for (const auto& module : hub.at("moduleList"))
            for (const auto& course : module.at("courseList"))
                if (course.at("courseId") == id) return course;
        throw std::runtime_error("the hub has no " + id);
    };
    GameStatic::IsMyUserStatement = true;
    logIn(child);
    for (const char* note : {"EnlightenmentCourse", "EnlightenmentCourse0"}) LocalPrefs::SetInt(note, 1);
    courses::enlightenment::EnlightenmentView::TypeIndex = 0;
    const int errors = logCounts().errors;

    for (auto [id, scene] : screens) {
        SCOPED_TRACE(id);
        nlohmann::json course = listed(id);
        course["trainTime"] = int(playTime);
        answerWith("/appUser/openCourseList", {{"moduleList", {{{"courseList", {course}}}}}});
        PackageRequest::openScene("Enlightenment");
        ASSERT_TRUE(waitUntil([] { return sceneName() == "Enlightenment"; }, 0));
        ASSERT_NO_FATAL_FAILURE(arriveAt("Enlightenment"));
        const auto before = surroundings();
        ASSERT_NO_FATAL_FAILURE(tap(course.at("name")));
        ASSERT_TRUE(waitUntil([scene = scene] { return sceneName() == scene; }, 0));
        ASSERT_NO_FATAL_FAILURE(playUntil("完成课程", {scene, scene}));
        ASSERT_NO_FATAL_FAILURE(tap("完成课程"));
        ASSERT_NO_FATAL_FAILURE(arriveAt("Enlightenment"));
        EXPECT_EQ(listed(id).at("trainTime"), 0);
        EXPECT_EQ(surroundings(), before);
        EXPECT_EQ(logCounts().errors, errors);
    }
}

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

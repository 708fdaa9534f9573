// One course from its check to its end, in every mode.
#include "server/features/training/course.h"

#include <algorithm>

#include "server/features/training/trainee.h"

namespace server::training {
namespace {

constexpr double shortestRemainder = 5;  // of a course whose end never arrived
constexpr int bestGrade = 1, worstGrade = 4;
constexpr double idleForGrade[] = {0.25, 0.5, 0.75};  // of the time played: more than that is B, C and D
constexpr double leastTouch = 0.6;                    // seconds: who only presses 开始 hasn't played

const Json& inTurn(const Json& list, int turn) { return list.at(turn % list.size()); }

void checkMayBegin(Trainee& child, const Course& course) {
    Status status = child.statusOf(course);
    if (status == completed) refuse("该课程已经训练完成哟！");
    if (status == locked) refuse("这节课还不能开始哟");
}

// Who plays to the end does well. Many games tell no score, and in chess a minute may have a single tap.
int gradeOf(const Trainee& child, const Course& course) {
    const Game& game = child.gameOf(course);
    const Json& watched = child.settings.at("watchedGames");
    int grade = bestGrade;
    if (game.headset || game.kind->watched || std::count(watched.begin(), watched.end(), game.scene))
        return grade;
    for (double share : idleForGrade) grade += course.idle > share * course.played;
    return grade;
}

// Not for a game that nobody touched. One in a headset is played in ways that the app doesn't report.
void pay(Trainee& child, Course& course) {
    const Game& game = child.gameOf(course);
    const bool rests = child.relaxes(course);
    const double least = course.grade < worstGrade ? 0 : leastTouch;
    if (course.paid || (!rests && !game.headset && course.touched <= least)) return;
    course.paid = true;
    child.account.earn(child.settings.at("stars").at(rests ? "relaxation" : "course"), "训练",
                       "完成课程：" + game.name);
}

void finish(Trainee& child, Course& course) {
    const Game& game = child.gameOf(course);
    course.grade = gradeOf(child, course);
    course.endedOn = child.call.today;
    course.played = child.lengthOf(course);
    child.schedule.known.insert(game.scene);
    child.account.addTraining({.source = "course",
                               .game = game.scene,
                               .name = game.name,
                               .module = game.kind->name,
                               .seconds = child.lengthOf(course),
                               .score = course.score,
                               .grade = course.grade});
    pay(child, course);

    Round& round = child.round(child.pageOf(course));
    if (!round.trainedOn) round.trainedOn = child.call.today;
    bool dayDone = child.mode == Mode::catalogue ? round.ended() >= child.settings.at("gamesADay").get<int>()
                                                 : round.finished() && !round.done;
    if (dayDone && !child.account.countToday("round")) {
        child.account.note("round");
        child.account.earn(child.settings.at("stars").at("round"), "训练", "完成今天的训练");
    }
}

// Plan and catalogue lead back to a course that was left today. One of yesterday holds nobody up, nor does
// one of the catalogue that was opened by mistake, or for a headset that the family doesn't have.
bool holds(const Trainee& child, const Course& open) {
    if (open.begunOn != child.call.today || open.endedOn) return false;
    return child.mode == Mode::plan ||
           (child.mode == Mode::catalogue && open.played > 0 && !child.gameOf(open).headset);
}

Json check(Call& call) {
    Trainee child(call);
    Course current = child.asked();
    checkMayBegin(child, current);
    if (const Course* open = child.find(child.schedule.open); open && holds(child, *open)) current = *open;
    return {{"gameResourceId", child.card(current).at("gameResourceId")},
            {"trainModelConfigCourseId", current.id},
            {"trainModuleId", child.gameOf(current).kind->id},
            {"requestGameResourceId", call.text("gameResourceId")}};
}

Json prepare(Call& call) {
    Trainee child(call);
    const Game& game = child.gameOf(child.asked());
    return {{"preparationBeforeTrain", child.picture("tutorial", game)},
            {"trainingVideos", child.picture("tutorialVoice", game)}};
}

Json tutorial(const Trainee& child, const Game& game) {
    return {{"img", child.picture("tutorial", game)}, {"videoCaptions", child.picture("tutorialFilm", game)}};
}

Json describe(Call& call) {
    Trainee child(call);
    std::string id = call.text("id");
    const Game* game = child.games.find(id.substr(0, id.find('@')));
    if (!game) refuse("没有这个课程");
    Json result = tutorial(child, *game);
    result["testimonialSlogans"] = call.content("/Texture/Training/Slogan.png");
    return result;
}

Json begin(Call& call) {
    Trainee child(call);
    Course& course = child.asked();
    checkMayBegin(child, course);
    course.begunOn = call.today;
    if (!child.relaxes(course)) child.schedule.open = course.id;

    const Game& game = child.gameOf(course);
    const Json& settings = child.settings;
    bool oneEye = game.headset && game.kind->oneEye;
    Json result = child.card(course);
    result.update(tutorial(child, game));
    result.update({
        {"gameClientName", game.scene},
        {"difficulty", course.difficulty},
        {"courseTime", std::max(child.lengthOf(course) - course.played, shortestRemainder)},
        {"restTime", settings.at("restTime")},
        {"uploadInterval", settings.at("uploadInterval")},
        {"gratingResource",
         {{"name", game.kind->gratings ? inTurn(settings.at("gratings"), course.turn) : Json("")}}},
        {"isTrainInOneEye", oneEye},
        {"vrEyeType", oneEye ? inTurn(settings.at("eyePlans"), course.turn) : Json("both_eyes")},
        {"topicGameType", std::max(child.schedule.theme, 0)},
    });
    if (child.relaxes(course)) result.update(inTurn(settings.at("relaxation").at("programmes"), course.turn));
    return result;
}

Json keepTime(Call& call) {
    Trainee child(call);
    Course& course = child.asked();
    if (!course.begunOn) refuse("这节课还没有开始");
    // The last record and the end leave the app together, and either may be here first.
    const double length = child.lengthOf(course), left = call.number("remainderTrainedTime");
    if (course.endedOn && course.endedOn != call.today) return nullptr;
    const double touched = std::max(0.0, call.number("touchDuration")) / 1000, before = course.played;
    course.touched += touched;
    if (course.endedOn) pay(child, course);
    if (course.endedOn && left > 0) return nullptr;
    course.played = std::clamp(length - left, std::min(course.played, length), length);
    if (touched == 0) course.idle += course.played - before;
    course.score = std::max(course.score, call.integer("score"));
    if (course.endedOn) {
        course.grade = gradeOf(child, course);
        child.account.amendTraining(course.game, course.score, course.grade);
    }
    return nullptr;
}

Json end(Call& call) {
    Trainee child(call);
    Course& course = child.asked();
    if (!course.begunOn) refuse("这节课还没有开始");
    if (course.endedOn) refuse("该课程已经训练完成哟！");
    finish(child, course);
    return nullptr;
}

// The pet on the home page tells how the day stands: not begun, begun, nearly done, done.
void tellHome(Call& call, Json& home) {
    if (!call.loggedIn()) return;
    Trainee child(call);
    const Round& round = child.today();
    const bool begun = std::ranges::any_of(
        round.courses, [&](const Course& course) { return course.begunOn == call.today; });
    int all =
        child.mode == Mode::catalogue ? child.settings.at("gamesADay").get<int>() : int(round.courses.size());
    int left = all - round.ended();
    bool waits = round.finished() && (child.mode == Mode::teacherInOrder || child.mode == Mode::teacherFree);
    home.update({{"trainingModeType", child.mode},
                 {"trainingStats", left == all && !begun ? 0
                                   : left > 1            ? 1
                                   : left == 1           ? 2
                                                         : 3},
                 {"nextRoundTrain", waits},
                 {"nextRemainSecond", waits ? startOf(call.today + 1) - call.now : 0}});
}

const Path paths[] = {
    {"/appUser/checkCurrentGameResource", check},
    {"/appUser/preparationBeforeTrainDetail", prepare},
    {"/appUser/gameDescription", describe},
    {"/appUser/beginTrain", begin},
    {"/appUser/keepTime", keepTime},
    {"/appUser/endTrain", end},
};
const Addition atHome("/appUser/homeNew", tellHome);

}  // namespace

std::vector<Training> leftOpen(Call& call, Account& account) {
    const Games games(call);
    std::vector<Training> open;
    for (int page = 0; page <= account.state<Schedule>().page; ++page)
        for (const Course& course : account.state<Round>(std::to_string(page)).courses) {
            const Game* game = games.find(course.game);
            if (game && !course.endedOn && course.played > 0)
                open.push_back({.source = "course",
                                .game = game->scene,
                                .name = game->name,
                                .module = game->kind->name,
                                .seconds = int(course.played),
                                .day = course.begunOn});
        }
    return open;
}

void trainCourses(Call& call, int count) {
    Trainee child(call);
    std::vector<std::string> ids;
    for (const Course& course : child.today().courses) ids.push_back(course.id);
    if (child.mode == Mode::catalogue)
        for (const Game& game : child.games.all()) ids.push_back(child.offered(game, 0).id);
    for (auto id = ids.begin(); id != ids.end() && count > 0; ++id) {
        Course& course = child.course(*id);
        if (course.endedOn) continue;
        course.begunOn = call.today;
        course.touched = child.lengthOf(course);
        finish(child, course);
        --count;
    }
}

}  // namespace server::training

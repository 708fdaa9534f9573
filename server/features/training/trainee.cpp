#include "server/features/training/trainee.h"

#include <algorithm>
#include <cstdlib>

namespace server::training {
namespace {

constexpr const char* themeKind = "8";
constexpr int pagesToALevel = 3;  // then harder courses join the easier ones
constexpr int fewestPages = 10, pagesAhead = 3;

Mode modeOf(const Json& settings, const std::string& phone) {
    return Mode(settings.at("modes").value(phone, int(Mode::plan)));
}

bool has(const Round& round, const std::string& game) {
    return std::any_of(round.courses.begin(), round.courses.end(),
                       [&](const Course& course) { return course.game == game; });
}

// The next game that hasn't had its turn. When all had, they begin again, with those that today lacks.
const Game& nextGame(const std::vector<const Game*>& games, const Round& round,
                     std::set<std::string>& dealt) {
    auto fresh = [&](const Game* game) { return !dealt.contains(game->scene) && !has(round, game->scene); };
    if (std::none_of(games.begin(), games.end(), fresh)) dealt.clear();
    // Rather not the same game in another colour.
    std::set<std::string> packages;
    for (const Game* game : games)
        if (has(round, game->scene)) packages.insert(game->package);
    auto found = std::find_if(games.begin(), games.end(), [&](const Game* game) {
        return fresh(game) && !packages.contains(game->package);
    });
    if (found == games.end()) found = std::find_if(games.begin(), games.end(), fresh);
    const Game& game = found == games.end() ? *games[round.courses.size() % games.size()] : **found;
    dealt.insert(game.scene);
    return game;
}

}  // namespace

int Round::ended() const {
    return int(std::count_if(courses.begin(), courses.end(), [](const Course& one) { return one.endedOn; }));
}

Trainee::Trainee(Call& call)
    : call(call),
      account(call.account()),
      settings(call.data("training")),
      games(call),
      mode(modeOf(settings, account.phone)),
      schedule(account.state<Schedule>()) {
    if (mode == Mode::pending) return;
    if (mode == Mode::catalogue) {  // every morning all of it is open again
        std::erase_if(today().courses,
                      [&](const Course& one) { return one.endedOn && one.endedOn != call.today; });
        return;
    }
    // The plan waits for a child that hasn't trained.
    if (today().courses.empty()) schedule.page = std::max(schedule.page - 1, 0);
    else if (!today().trainedOn || today().trainedOn == call.today) return;
    Round next = deal(schedule);
    today() = std::move(next);
}

Round& Trainee::round(int page) {
    Round& round = account.state<Round>(std::to_string(page));
    std::erase_if(round.courses, [&](const Course& one) { return !games.find(one.game); });  // left the app
    return round;
}

bool Trainee::canPlay(const Game& game) const {
    return !game.headset || schedule.favourites.contains(game.scene);
}

// What rounds are dealt from. A wish that would leave nothing is passed over.
std::vector<const Game*> Trainee::pool() const {
    std::vector<const Game*> list;
    for (const Game& game : games.all()) list.push_back(&game);
    auto drop = [&](auto unwanted) {
        if (!std::all_of(list.begin(), list.end(), unwanted)) std::erase_if(list, unwanted);
    };
    if (mode == Mode::theme) drop([](const Game* game) { return game->kind->id != themeKind; });
    drop([&](const Game* game) { return schedule.disliked.contains(game->scene); });
    drop([&](const Game* game) { return !canPlay(*game); });
    return list;
}

Round Trainee::deal(Schedule& state) const {
    int page = ++state.page, count = settings.at("gamesADay");
    std::vector<const Game*> list = pool(), favourites;
    for (const Game* game : list)
        if (state.favourites.contains(game->scene)) favourites.push_back(game);

    Round round;
    if (list.empty()) return round;
    auto add = [&](const Game& game, int difficulty, int turn) {
        round.courses.push_back({std::to_string(page) + "-" + std::to_string(round.courses.size() + 1),
                                 game.scene, difficulty, turn});
    };
    int levels = std::min(hardest, 1 + (page - 1) / pagesToALevel);
    for (int place = 0; place < count; ++place) {
        // The day's last game is a favourite, if the child has any.
        const Game* game =
            place == count - 1 && !favourites.empty() ? favourites[page % favourites.size()] : nullptr;
        if (!game || has(round, game->scene)) game = &nextGame(list, round, state.dealt);
        add(*game, 1 + (page + place) % levels, (page - 1) * count + place);
    }
    if (games.relaxation()) add(*games.relaxation(), 0, page - 1);
    return round;
}

Round Trainee::forecast(int page) const {
    Schedule state = schedule;
    Round round;
    while (state.page < page) round = deal(state);
    return round;
}

int Trainee::pages() const {
    std::vector<const Game*> waiting = pool();
    std::erase_if(waiting, [&](const Game* game) { return schedule.dealt.contains(game->scene); });
    int perDay = settings.at("gamesADay");
    return std::max(fewestPages,
                    schedule.page + std::max(pagesAhead, (int(waiting.size()) + perDay - 1) / perDay));
}

Course Trainee::offered(const Game& game, int difficulty) {
    std::string id = game.scene + "@" + std::to_string(difficulty);
    for (const Course& taken : account.state<Round>("0").courses)
        if (taken.id == id) return taken;
    return {id, game.scene, difficulty, call.today + difficulty};
}

int Trainee::pageOf(const Course& course) const {
    return mode == Mode::catalogue ? 0 : std::atoi(course.id.c_str());
}

Course* Trainee::find(const std::string& id) {
    long page = mode == Mode::catalogue ? 0 : std::strtol(id.c_str(), nullptr, 10);
    if (page < 0 || page > schedule.page) return nullptr;
    std::vector<Course>& courses = round(int(page)).courses;
    for (Course& course : courses)
        if (course.id == id) return &course;

    const Game* game = mode == Mode::catalogue ? games.find(id.substr(0, id.find('@'))) : nullptr;
    for (int difficulty = 0; game && difficulty <= hardest; ++difficulty)
        if (Course course = offered(*game, difficulty); course.id == id) return &courses.emplace_back(course);
    return nullptr;
}

Course& Trainee::course(const std::string& id) {
    Course* found = find(id);
    if (!found) refuse("没有这个课程");
    return *found;
}

Course& Trainee::asked() {
    std::string id = call.text("trainModelConfigCourseId");
    return course(id.empty() ? call.text("gameResourceId") : id);
}

int Trainee::lengthOf(const Course& course) const {
    const int usual = (relaxes(course) ? settings.at("relaxation") : settings).at("courseTime");
    return settings.at("longerCourses").value(gameOf(course).scene, usual);
}

Status Trainee::statusOf(const Course& course) {
    if (course.endedOn) return completed;
    if (mode == Mode::catalogue) {
        // One that was only looked into is as new on the next day.
        if (course.begunOn && (course.played > 0 || course.begunOn == call.today)) return underWay;
        return course.difficulty == hardest && !schedule.known.contains(course.game) ? locked : notStarted;
    }
    if (course.begunOn) return underWay;
    if (pageOf(course) > schedule.page) return locked;
    if (mode == Mode::teacherInOrder)
        for (const Course& earlier : account.state<Round>(std::to_string(pageOf(course))).courses) {
            if (earlier.id == course.id) break;
            if (!earlier.endedOn) return locked;
        }
    return notStarted;
}

std::string Trainee::picture(const char* setting, const Game& game) const {
    return addressOf(call, setting, game);
}

Json Trainee::card(const Course& course) {
    const Game& game = gameOf(course);
    Status status = statusOf(course);
    const std::string& resource = mode == Mode::catalogue ? course.id : game.scene;
    int type = relaxes(course) ? 2 : 1;
    return {{"id", resource},
            {"gameResourceId", resource},
            {"trainModelConfigCourseId", course.id},
            {"trainModelConfigId", course.id},
            {"belongModuleId", game.kind->id},
            {"trainModuleName", game.name},
            {"cover", picture("cover", game)},
            {"status", status},
            {"trainStatus", status},
            {"trainLevel", course.grade},
            {"courseTime", lengthOf(course)},
            {"timeRemaining", int(lengthOf(course) - course.played)},
            {"courseType", type},
            {"newCourseType", type},
            {"isVr", game.headset},
            {"replaceLog", course.swapped},
            {"whetherItCanBeTrained", status != locked},
            {"whetherRecommend", status != completed && !relaxes(course) &&
                                     !schedule.known.contains(game.scene) && game.kind->gratings},
            {"whetherCollection", schedule.favourites.contains(game.scene)},
            {"isLike", schedule.disliked.contains(game.scene)}};
}

}  // namespace server::training

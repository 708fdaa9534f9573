// The modes that show lists: the catalogue by kind and difficulty, and the day of a teacher's plan or of
// theme courses, with its swaps.
#include <algorithm>

#include "server/features/training/trainee.h"

namespace server::training {
namespace {

constexpr std::size_t mostOffers = 12;
enum ModuleStatus { moduleUnderWay = 0, moduleUnfinished = 1, moduleCompleted = 2 };

std::vector<Kind> modulesOf(const Games& games) {
    std::vector<Kind> kinds = games.kinds();
    if (games.relaxation()) kinds.push_back(*games.relaxation()->kind);
    return kinds;
}

std::vector<const Game*> gamesOf(const Games& games, const std::string& module) {
    if (games.relaxation() && games.relaxation()->kind->id == module) return {games.relaxation()};
    for (const Kind& kind : games.kinds())
        if (kind.id == module) return games.of(kind);
    refuse("没有这个训练模块");
}

// A game counts for today when it was trained at any difficulty. The app opens on the kind that is under way,
// so that is the one where the child was last.
Json standing(Trainee& child, const std::string& module) {
    std::set<std::string> trained;
    bool last = false;
    for (const Course& course : child.today().courses) {
        if (child.gameOf(course).kind->id != module) continue;
        last |= course.begunOn && course.id == child.schedule.open;
        if (course.endedOn) trained.insert(course.game);
    }
    std::size_t all = gamesOf(child.games, module).size();
    return {{"moduleStatus", trained.size() == all ? moduleCompleted
                             : last                ? moduleUnderWay
                                                   : moduleUnfinished},
            {"usedCoursesNumber", trained.size()},
            {"coursesNumber", all}};
}

Json modules(Call& call) {
    Trainee child(call);
    if (child.mode != Mode::catalogue) refuse("还没有开通全部课程");
    Json list = Json::array();
    for (const Kind& kind : modulesOf(child.games)) {
        Json module = standing(child, kind.id);
        module.update({{"moduleId", kind.id},
                       {"moduleName", kind.name},
                       {"detailedImg", call.content("/Texture/Module/Module" + kind.picture + ".jpg")},
                       {"whetherItCanBeTrained", true},
                       {"sort", list.size()}});
        list.push_back(module);
    }
    return {{"module", list}, {"isWindows", child.schedule.theme < 0}, {"isSwitch", true}};
}

Json catalogue(Trainee& child) {
    std::string module = child.call.text("trainModuleId");
    std::vector<const Game*> games = gamesOf(child.games, module);
    int highest = games.front() == child.games.relaxation() ? 0 : hardest;
    int difficulty = child.call.integer("difficulty");
    if (difficulty < 0 || difficulty > highest) refuse("没有这个难度");

    // Few families have a headset, so the list opens with what all can play.
    std::ranges::stable_partition(games, [](const Game* game) { return !game->headset; });
    // What was left in the middle stands in front, or a child would have to look for it.
    std::ranges::stable_partition(games, [&](const Game* game) {
        return child.statusOf(child.offered(*game, difficulty)) == underWay;
    });
    Json result = standing(child, module), cards = Json::array();
    for (const Game* game : games) cards.push_back(child.card(child.offered(*game, difficulty)));
    for (int level = 0; level <= hardest; ++level)
        result["difficulty" + std::to_string(level) + "Count"] = level <= highest ? games.size() : 0;
    result.update(
        {{"course", cards}, {"trainModuleName", games.front()->kind->name}, {"whetherOrderly", false}});
    return result;
}

Json courses(Call& call) {
    Trainee child(call);
    if (child.mode == Mode::catalogue) return catalogue(child);
    Json cards = Json::array();
    for (const Course& course : child.today().courses) cards.push_back(child.card(course));
    return {{"course", cards},
            {"coursesNumber", cards.size()},
            {"usedCoursesNumber", child.today().ended()},
            {"whetherOrderly", child.mode == Mode::teacherInOrder}};
}

// A child that doesn't like a game needn't sit out its time, so it may also be swapped once it has begun.
Course& courseToSwap(Trainee& child) {
    Course& course = child.course(child.call.text("trainModelConfigId"));
    if (child.mode == Mode::catalogue || child.relaxes(course)) refuse("这节课不能更换");
    if (course.endedOn) refuse("已经完成的课程不能更换");
    return course;
}

// Games that train the same and that the day lacks; others on every day.
std::vector<const Game*> offersFor(Trainee& child, const Course& course) {
    std::vector<const Game*> offers = child.games.of(*child.gameOf(course).kind);
    std::rotate(offers.begin(), offers.begin() + course.turn % offers.size(), offers.end());
    std::erase_if(offers, [&](const Game* game) { return !child.canPlay(*game); });
    for (const Course& planned : child.round(child.pageOf(course)).courses)
        std::erase_if(offers, [&](const Game* game) { return game->scene == planned.game; });
    offers.resize(std::min(offers.size(), mostOffers));
    return offers;
}

Json offerSwap(Call& call) {
    Trainee child(call);
    const Course& course = courseToSwap(child);
    Json list = Json::array();
    for (const Game* game : offersFor(child, course))
        list.push_back({{"cover", child.picture("cover", *game)},
                        {"gameResourceId", game->scene},
                        {"gameResourceName", game->name},
                        {"trainModelConfigId", course.id}});
    return list;
}

Json swapCourse(Call& call) {
    Trainee child(call);
    Course& course = courseToSwap(child);
    if (course.swapped && course.game == call.text("gameResourceId")) return nullptr;  // its answer was lost
    for (const Game* game : offersFor(child, course)) {
        if (game->scene != call.text("gameResourceId")) continue;
        course.game = game->scene;
        course.swapped = true;
        course.score = 0;  // of the game before; its minutes count
        child.schedule.dealt.insert(game->scene);
        return nullptr;
    }
    refuse("不能换成这节课");
}

const Path paths[] = {
    {"/appUser/module", modules},
    {"/appUser/course", courses},
    {"/appUser/awaitChangeCourseList", offerSwap},
    {"/appUser/changeCourse", swapCourse},
};

}  // namespace
}  // namespace server::training

// The training plan: a page for each day, favourites, and reset cards.
#include <algorithm>

#include "server/features/training/themes.h"

namespace server::training {
namespace {

constexpr int daysAWeek = 5;  // at least
enum Mark { favour = 1, unfavour, dislike, undislike };

void checkHasPlan(const Trainee& child) {
    if (child.mode == Mode::pending || child.mode == Mode::catalogue) refuse("还没有训练方案");
}

std::string pageName(int page) { return "第" + std::to_string(page) + "天"; }

// The app points at the first page that isn't, so a skipped course must not hold it back.
bool isBehind(Trainee& child, int page) {
    return page < child.schedule.page || (page == child.schedule.page && child.today().finished());
}

Json summary(Call& call) {
    Trainee child(call);
    checkHasPlan(child);
    Json pages = Json::array(), kinds = Json::array();
    for (int page = 1, last = child.pages(); page <= last; ++page)
        pages.push_back({{"trainModuleId", std::to_string(page)},
                         {"trainModelConfigId", std::to_string(page)},
                         {"name", pageName(page)},
                         {"sort", page},
                         {"page", page},
                         {"detailedImg", ""},
                         {"whetherTrainStatus", isBehind(child, page)}});
    for (const Kind& kind : child.games.kinds())
        kinds.push_back({{"trainModuleId", kind.id},
                         {"whereRecommend", true},
                         {"detailedImg", call.content("/Texture/Plan/" + kind.picture + ".png")}});
    int seconds = 0;
    for (const Course& course : child.today().courses) seconds += child.lengthOf(course);
    return {{"trainModuleList", pages},
            {"trainCustomList", kinds},
            {"topicGameList", themeList(call)},
            {"trainTime", seconds},
            {"dayTrainRounds", 1},
            {"courseNum", child.today().courses.size()},
            {"trainFrequency", daysAWeek},
            {"currentIndex", child.schedule.page},
            {"isTrainingPlan", false},
            {"isWindows", false},
            {"isSwitch", true}};
}

Json page(Call& call) {
    Trainee child(call);
    checkHasPlan(child);
    int number = call.integer("index");
    if (number < 1 || number > child.pages()) refuse("没有这一页课程");
    Round round = number <= child.schedule.page ? child.round(number) : child.forecast(number);
    Json cards = Json::array();
    Course lastEnded;  // a reset card opens this one again
    for (const Course& course : round.courses) {
        cards.push_back(child.card(course));
        if (course.endedOn && !child.relaxes(course)) lastEnded = course;
    }
    return {{"trainList", cards},
            {"trainModuleId", std::to_string(number)},
            {"trainModuleName", pageName(number)},
            {"isCanRedemption", lastEnded.endedOn != 0},
            {"gameResourceId", lastEnded.game},
            {"trainModelConfigCourseId", lastEnded.id}};
}

Json mark(Call& call) {
    Trainee child(call);
    std::string game = call.text("gameResourceId");
    if (!child.games.find(game)) refuse("没有这个课程");
    int type = call.integer("type");
    if (type < favour || type > undislike) refuse("没有这个操作");
    std::set<std::string>& marked = type <= unfavour ? child.schedule.favourites : child.schedule.disliked;
    if (type == favour || type == dislike) marked.insert(game);
    else marked.erase(game);
    return nullptr;
}

Course& courseToReset(Trainee& child) {
    Course& course = child.asked();
    if (!course.endedOn) refuse("这节课还没有完成，不用重置");
    return course;
}

Json offerReset(Call& call) {
    Trainee child(call);
    courseToReset(child);
    const Json& card = child.settings.at("resetCard");
    int left = std::max(0, card.at("aDay").get<int>() - child.account.countToday("reset"));
    return {{"isCanRedemption", left > 0 && child.account.stars() >= card.at("stars").get<int>()},
            {"needUseStarCount", card.at("stars")},
            {"dailyResetUpline", card.at("aDay")},
            {"dailyCanResetCount", left},
            {"useStarCount", child.account.stars()}};
}

Json reset(Call& call) {
    Trainee child(call);
    Course& course = courseToReset(child);
    const Json& card = child.settings.at("resetCard");
    child.account.daily("reset", card.at("aDay"), "今天的重置次数用完啦");
    child.account.spend(card.at("stars"), "兑换", "重置卡：" + child.gameOf(course).name);
    Round& round = child.round(child.pageOf(course));
    round.done |= round.finished();
    course = course.afresh();
    return nullptr;
}

const Path paths[] = {
    {"/appUser/training_protocols_training_list", summary},
    {"/appUser/train_course_per_page", page},
    {"/appUser/course_collections_operator", mark},
    {"/appUser/validCardRedemption", offerReset},
    {"/appUser/resetCardRedemption", reset},
};

}  // namespace
}  // namespace server::training

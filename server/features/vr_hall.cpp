// The VR hall: five headset courses a day, chosen by the child or by lot.
#include <algorithm>
#include <random>
#include <set>
#include <sstream>

#include "server/api/feature.h"
#include "server/features/training/games.h"

namespace server {
namespace {

constexpr std::size_t coursesADay = 5;
enum Operation { drawLots, reset, play };
enum Status { chosen, free, started };

struct VrDay {
    Day day = 0;
    std::vector<std::string> courses;  // in playing order
    std::size_t started = 0;
    STORED(VrDay, day, courses, started)
};

// The groups with their courses, and today's choice among them.
class Hall {
public:
    explicit Hall(Call& call) : today(call.account().state<VrDay>()) {
        const Json &settings = call.data("vr_hall"), &warmUp = settings.at("warmUp");
        const Json &gratings = call.data("training").at("gratings"),
                   &longer = call.data("training").at("longerCourses");
        const training::Games games(call);
        std::vector<std::string> warmUps;
        for (const training::Game& game : games.all()) {
            if (!game.headset) continue;
            Json course = {
                {"courseId", game.scene},
                {"trainModuleId", game.kind->id},
                {"name", game.name},
                {"sceneName", game.scene},
                {"coverImg", training::addressOf(call, "cover", game)},
                {"tutorialImg", training::addressOf(call, "tutorial", game)},
                {"video", call.content("/VideoPlayer/VRExperience/VRGuidance.mp4")},
                {"trainTime", longer.value(game.scene, settings.at("courseTime").get<int>())},
                {"rasterCNName", game.kind->gratings ? gratings[call.today % gratings.size()] : ""}};
            courses[game.scene] = course;
            group(settings.at("all")).push_back(game.scene);
            group(game.kind->name).push_back(game.scene);
            if (warmUps.size() >= warmUp.at("courses")) continue;
            course.update({{"courseId", warmUps.emplace_back("warmUp:" + game.scene)},
                           {"name", warmUp.value("prefix", "") + game.name},
                           {"trainTime", warmUp.at("courseTime")}});
            courses[warmUps.back()] = course;
        }
        if (!warmUps.empty()) group(warmUp.at("name")) = warmUps;
        if (today.day != call.today || !std::ranges::all_of(today.courses, [&](auto& id) { return has(id); }))
            today = {call.today};
    }

    bool has(const std::string& id) const { return courses.contains(id); }

    Json answer() const {
        Json modules = Json::array();
        for (const auto& [name, ids] : groups)
            modules.push_back({{"moduleName", name}, {"courseList", list(ids)}});
        return {{"moduleList", modules}, {"selectCourseList", list(today.courses)}, {"index", today.started}};
    }

    // Whole courses first; warm-ups only where those are too few.
    void fillUp() {
        for (auto [name, ids] : groups) {
            std::ranges::shuffle(ids, std::mt19937(std::random_device()()));
            for (const std::string& id : ids)
                if (today.courses.size() < coursesADay && !std::ranges::count(today.courses, id))
                    today.courses.push_back(id);
        }
    }

    VrDay& today;

private:
    std::vector<std::string>& group(const std::string& name) {
        for (auto& [its, ids] : groups)
            if (its == name) return ids;
        return groups.emplace_back(name, std::vector<std::string>()).second;
    }

    Json list(const std::vector<std::string>& ids) const {
        Json all = Json::array();
        for (const std::string& id : ids) {
            const std::size_t place = std::ranges::find(today.courses, id) - today.courses.begin();
            all.push_back(courses.at(id));
            all.back()["lockFlagStatus"] = place == today.courses.size() ? free
                                           : place < today.started       ? started
                                                                         : chosen;
        }
        return all;
    }

    std::map<std::string, Json> courses;
    std::vector<std::pair<std::string, std::vector<std::string>>> groups;
};

// Nothing counts as started yet: the child may still break the countdown off.
void takeChoice(Hall& hall, const std::string& gameIds) {
    std::vector<std::string> ids;
    std::istringstream list(gameIds);
    for (std::string id; std::getline(list, id, ',');) {
        if (!hall.has(id)) refuse("没有这节课");
        ids.push_back(id);
    }
    if (ids.size() != coursesADay || std::set(ids.begin(), ids.end()).size() != coursesADay)
        refuse("请选五节不同的课");
    if (!std::equal(ids.begin(), ids.begin() + hall.today.started, hall.today.courses.begin()))
        refuse("练过的课不能换啦");
    hall.today.courses = ids;
}

// A post that comes twice, late or not at all does no harm.
void startCourse(VrDay& today, int number) {
    if (today.courses.size() < coursesADay) refuse("今天还没有选课");
    if (number < 1 || number > int(coursesADay)) refuse("没有这节课");
    today.started = std::max<std::size_t>(today.started, number);
}

Json vrOperator(Call& call) {
    const int type = call.integer("type");
    const std::string gameIds = call.text("gameIds");
    if (type < drawLots || type > play) refuse("没有这个操作", malformed);
    if (type == play && gameIds.empty()) {  // after midnight still of yesterday's list
        startCourse(call.account().state<VrDay>(), call.integer("index"));
        return nullptr;
    }
    Hall hall(call);
    if (hall.today.started >= coursesADay) refuse("今天的VR训练已经完成啦");
    if (type == play) takeChoice(hall, gameIds);
    else hall.today.courses.resize(hall.today.started);
    if (type == drawLots) hall.fillUp();
    return nullptr;
}

Json vrCourseList(Call& call) { return Hall(call).answer(); }

const Path paths[] = {
    {"/appUser/vrCourseList", vrCourseList},
    {"/appUser/vrOperator", vrOperator},
};

}  // namespace
}  // namespace server

// The open courses of early education. Each has its time for the day, and is locked once that is used up.
#include <algorithm>
#include <set>

#include "server/api/feature.h"
#include "server/features/course_time.h"
#include "server/features/training/games.h"
#include "server/features/training/themes.h"

namespace server {
namespace {

constexpr const char* modulePrefix = "education-";  // tells these courses' logs from those of other features
constexpr const char *educationGames = "10", *themeGames = "8";  // kinds in data/training.json
constexpr int gameType = 1, themeType = 4;

struct EducationDay {
    Day day = 0;
    std::map<std::string, int> seconds;  // spent, by course
    STORED(EducationDay, day, seconds)
};

std::map<std::string, int>& spentToday(Call& call) {
    auto& state = call.account().state<EducationDay>();
    if (state.day != call.today) state = {call.today, {}};
    return state.seconds;
}

// The modules with their courses, each with its whole time.
class Catalogue {
public:
    explicit Catalogue(Call& call) : call(call), settings(call.data("education")), games(call) {
        for (const Json& module : settings.at("modules"))
            for (const Json& scene : module.value("games", Json::array()))
                named.insert(scene.get<std::string>());
    }

    Json modules() {
        Json all = Json::array();
        for (const Json& module : settings.at("modules")) {
            Json list = coursesOf(module);
            for (Json& course : list) course["trainModuleId"] = modulePrefix + std::to_string(all.size());
            all.push_back({{"moduleName", module.at("name")}, {"courseList", list}});
        }
        return all;
    }

private:
    Json coursesOf(const Json& module) {
        Json list = Json::array();
        for (const Json& entry : module.value("courses", Json::array()))
            if (const Json& kind = settings.at("kinds").at(entry.at("kind"));
                appHas(kind.value("screen", entry.value("scene", ""))))
                list.push_back(shown(entry, kind));
        for (const Json& scene : module.value("games", Json::array()))
            if (const auto* game = games.find(scene)) list.push_back(played(*game));
        if (module.value("otherGames", false))
            for (const auto* game : gamesOf(educationGames))
                if (!named.contains(game->scene)) list.push_back(played(*game));
        if (module.value("themes", false)) addThemes(list);
        return list;
    }

    // Each theme dresses another game, and the next one tomorrow.
    void addThemes(Json& list) {
        const auto dressed = gamesOf(themeGames);
        const Json themes = training::themeList(call);
        for (std::size_t i = 0; i < themes.size() && !dressed.empty(); ++i) {
            Json course = played(*dressed[(i + call.today) % dressed.size()]);
            course.update({{"name", themes[i].at("name")},
                           {"coverImg", themes[i].at("coverImgUrl")},
                           {"type", themeType},
                           {"topicGameType", i},
                           {"courseId", "theme:" + std::to_string(i)}});
            list.push_back(course);
        }
    }

    Json shown(const Json& entry, const Json& kind) const {
        const std::string name = entry.at("name"), scene = entry.value("scene", kind.value("screen", ""));
        const std::string cover = entry.contains("cover")
                                      ? "/Texture/Education/" + entry.value("cover", "") + ".png"
                                      : "/Resources/ChinesePoem/" + scene + "/" + scene + "Cover.png";
        const std::string tutorial = entry.value("tutorial", kind.value("tutorial", ""));
        const std::string grating = kind.value("grating", "");
        Json course = basics(name, scene, entry.value("kind", "") + ":" + name);
        course.update({{"coverImg", call.content(cover)},
                       {"imagesTexts", call.content("/Texture/Education/" + tutorial + ".jpg")},
                       {"video", settings.at("tutorialFilm")},
                       {"type", kind.at("type")},
                       {"gratingId", grating.empty() ? "" : "1"},
                       {"gratingName", grating},
                       {"trainTime", kind.at("time")}});
        return course;
    }

    Json played(const training::Game& game) const {
        const auto address = [&](const char* which) {
            constexpr std::string_view gap = "{scene}";
            std::string url = call.data("training").at(which);
            if (const auto at = url.find(gap); at != url.npos) url.replace(at, gap.size(), game.scene);
            return url;
        };
        Json course = basics(game.name, game.scene, "game:" + game.scene);
        course.update({{"coverImg", address("cover")},
                       {"imagesTexts", address("tutorial")},
                       {"video", address("tutorialFilm")},
                       {"type", gameType},
                       {"trainTime", settings.at("gameTime")}});
        return course;
    }

    static Json basics(const std::string& name, const std::string& scene, const std::string& id) {
        return {{"name", name},       {"sceneName", scene}, {"courseId", id},    {"htmlUrl", ""},
                {"topicGameType", 0}, {"gratingId", ""},    {"gratingName", ""}, {"lockFlagStatus", 0}};
    }

    std::vector<const training::Game*> gamesOf(const std::string& kind) const {
        std::vector<const training::Game*> found;
        for (const auto& game : games.all())
            if (game.kind->id == kind && !game.headset) found.push_back(&game);
        return found;
    }

    bool appHas(const std::string& scene) const {
        return std::ranges::any_of(call.scenes(),
                                   [&](const Json& row) { return row.at("SceneName") == scene; });
    }

    Call& call;
    const Json& settings;
    training::Games games;
    std::set<std::string> named;  // games that a module lists
};

// Its `trainTime` is what the child has spent here today.
Json openCourseList(Call& call) {
    std::map<std::string, int> spent;
    if (call.loggedIn()) spent = spentToday(call);
    Json modules = Catalogue(call).modules();
    int total = 0;
    for (Json& module : modules)
        for (Json& course : module["courseList"]) {
            const int used = spent[course["courseId"]], left = course["trainTime"].get<int>() - used;
            course["trainTime"] = std::max(left, 0);
            course["lockFlagStatus"] = left > 0 ? 0 : 1;
            total += used;
        }
    return {
        {"trainTime", total}, {"gratingName", call.data("education").at("grating")}, {"moduleList", modules}};
}

// Features with timed courses of their own read it through an Addition.
Json saveTrainingRecordLog(Call& call) {
    if (!call.text("trainModuleId").starts_with(modulePrefix)) return nullptr;
    const std::string id = call.text("courseId");
    for (const Json& module : Catalogue(call).modules())
        for (const Json& course : module.at("courseList")) {
            if (course.at("courseId") != id) continue;
            if (spendCourseTime(call, course.at("trainTime"), spentToday(call)[id]))
                call.account().note("education");
            return nullptr;
        }
    refuse("没有这节课");
}

const Path paths[] = {
    {"/appUser/openCourseList", openCourseList, Path::guestsToo},
    {"/appUser/saveTrainingRecordLog", saveTrainingRecordLog},
};

}  // namespace
}  // namespace server

// The classroom: each day other games, which stars unlock for some minutes.
#include <algorithm>

#include "server/api/feature.h"
#include "server/features/training/games.h"
#include "server/features/training/wear.h"

namespace server {
namespace {

constexpr const char* claimName = "classroom";
constexpr int leastWorthPlaying = 30;  // seconds

// A course stays open while its time runs. So a request that is repeated, or a game that failed to load,
// costs nothing more.
struct UnlockedCourses {
    std::map<std::string, Time> until;  // by task
    STORED(UnlockedCourses, until)
};

int secondsOpen(Call& call, const std::string& task) {
    if (!call.loggedIn()) return 0;
    const auto& until = call.account().state<UnlockedCourses>().until;
    const Time left = until.contains(task) ? until.at(task) - call.now : 0;
    return left >= leastWorthPlaying ? int(left) : 0;
}

// No picture tells here what to wear: "融合视·红蓝眼镜".
std::string kindAndWear(const Json& settings, const training::Game& game) {
    const std::string& kind = game.kind->name;
    return kind.substr(0, kind.rfind("训练")) + "·" +
           settings.at("wear")
               .at(training::wearFor(game.scene, game.name, std::stoi(game.kind->id)))
               .get<std::string>();
}

Json todaysCourses(Call& call) {
    const Json &settings = call.data("classroom"), &offers = settings.at("offers");
    const Json& gratings = call.data("training").at("gratings");
    const training::Games games(call);
    std::vector<training::Game> playable;
    std::ranges::copy_if(games.all(), std::back_inserter(playable),
                         [](const training::Game& game) { return !game.headset && !game.kind->watched; });
    const std::size_t count = std::min(settings.at("coursesADay").get<std::size_t>(), playable.size());
    const int stars = call.loggedIn() ? call.account().stars() : 0;

    Json list = Json::array();
    for (std::size_t i = 0; i < count; ++i) {
        const training::Game& game = playable[(call.today * count + i) % playable.size()];
        const Json& offer = offers[i % offers.size()];
        const std::string task = claimName + (":" + game.scene);
        const int open = secondsOpen(call, task), price = open ? 0 : offer.value("stars", 0);
        const int seconds = open ? open : offer.value("seconds", 0);
        list.push_back(
            {{"taskId", task},
             {"ruleId", std::to_string(call.today)},
             {"name", game.name},
             {"moduleName", kindAndWear(settings, game)},
             {"clientName", game.scene},
             {"cover", training::addressOf(call, "cover", game)},
             {"img", training::addressOf(call, "tutorial", game)},
             {"videoCaptions", training::addressOf(call, "tutorialFilm", game)},
             {"rewardCount", price},
             {"ruleDesc", "解锁" + game.name},
             {"rewardStatus", stars >= price ? 1 : 0},
             {"trainTime", seconds},
             {"gratingName", game.kind->gratings ? gratings[(call.today + i) % gratings.size()] : ""}});
    }
    return list;
}

Json coursePark(Call& call) {
    const Json& settings = call.data("classroom");
    return {{"audio", settings.at("audio")},
            {"ruleImg", settings.at("ruleImg")},
            {"points", call.loggedIn() ? call.account().stars() : 0},
            {"list", todaysCourses(call)}};
}

Json unlock(Call& call) {
    const std::string task = call.text("taskId");
    for (const Json& course : todaysCourses(call)) {
        if (course.at("taskId") != task || course.at("ruleId") != call.text("ruleId")) continue;
        if (secondsOpen(call, task)) return nullptr;
        Account& account = call.account();
        account.spend(course.at("rewardCount"), "兑换", course.at("ruleDesc"));
        auto& until = account.state<UnlockedCourses>().until;
        std::erase_if(until, [&](const auto& one) { return one.second < call.now; });
        until[task] = call.now + course.value("trainTime", 0);
        return nullptr;
    }
    refuse("今天没有这节课");
}

const Path paths[] = {{"/appUser/coursePark", coursePark, Path::guestsToo}};
const Claim unlocking(claimName, unlock);

}  // namespace
}  // namespace server

// The pet's daily course: a few minutes of one game, and a heart for playing them through.
#include <algorithm>

#include "server/features/course_time.h"
#include "server/features/pet_park/park.h"
#include "server/features/training/games.h"

namespace server::pet_park {
namespace {

constexpr const char* moduleId = "pet";

std::string courseId(Day day) { return "pet:" + std::to_string(day); }

int& spentToday(Call& call) {
    PetPark& park = parkOf(call);
    if (park.courseDay != call.today) park.courseDay = call.today, park.courseSeconds = 0;
    return park.courseSeconds;
}

void takeLog(Call& call, Json&) {
    // One that began before midnight may run out without counting for the new day.
    if (call.text("trainModuleId") != moduleId || call.text("courseId") == courseId(call.today - 1)) return;
    if (call.text("courseId") != courseId(call.today)) refuse("没有这节课");
    requireTraining(call);
    const int whole = call.data("pet").at("courseTime");
    if (spendCourseTime(call, whole, spentToday(call))) leaveHeart(call, parkOf(call), "course");
}

const Addition logs("/appUser/saveTrainingRecordLog", takeLog);

}  // namespace

Json courseOfTheDay(Call& call) {
    const Json& settings = call.data("pet");
    const training::Games games(call);
    std::vector<const training::Game*> fitting;
    for (const training::Game& game : games.all())
        if (game.kind->id == settings.value("courseKind", "") && !game.headset) fitting.push_back(&game);
    if (fitting.empty()) return nullptr;

    const training::Game& game = *fitting[call.today % fitting.size()];
    const Json& gratings = call.data("training").at("gratings");
    const std::size_t grating = call.today % gratings.size();
    const int left = std::max(settings.at("courseTime").get<int>() - spentToday(call), 0);
    return {{"name", game.name},
            {"sceneName", game.scene},
            {"type", 1},
            {"courseId", courseId(call.today)},
            {"trainModuleId", moduleId},
            {"gratingId", game.kind->gratings ? std::to_string(grating) : ""},
            {"gratingName", game.kind->gratings ? gratings[grating] : Json("")},
            {"trainTime", left},
            {"lockFlagStatus", left > 0 ? 0 : 1}};
}

}  // namespace server::pet_park

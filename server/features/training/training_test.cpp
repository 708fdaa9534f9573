#include <set>

#include "server/test_server.h"

namespace server {
namespace {

class ServerTraining : public ServerTest {
protected:
    ServerTraining() {
        std::vector<Scene> scenes = {{"HomePage", "首页", 6},
                                     {"AudioVideo", "放松训练", 6},
                                     {"Cartoon", "动画频道", 10},
                                     {"Gobang", "五子棋", 10},
                                     {"GobangGame", "五子棋对局", 10, "Gobang"}};
        for (char letter : std::string("abcdefgh"))
            for (int type : {0, 2, 4, 8}) {
                std::string key = letter + std::to_string(type);
                scenes.push_back({key, key, type});
                if (type == 0) scenes.push_back({key + "VR", key + "VR", type, key});
            }
        setScenes(scenes);
    }
    static constexpr std::size_t gameCount = 1 + 8 * 5;

    Json page(int number) { return get("/appUser/train_course_per_page", {{"index", number}})["trainList"]; }
    Json list() { return get("/appUser/course")["course"]; }
    int currentPage() { return get("/appUser/training_protocols_training_list")["currentIndex"]; }
    static Json id(const Json& course) { return {{"trainModelConfigCourseId", course}}; }
    void keep(const std::string& course, double left, double touched = 0) {
        get("/appUser/keepTime", {{"trainModelConfigCourseId", course},
                                  {"remainderTrainedTime", left},
                                  {"touchDuration", touched * 1000}});
    }
};

TEST_F(ServerTraining, ACourseIsBegunResumedAndPaidOnce) {
    for (const char* path : {"/appUser/beginTrain", "/appUser/keepTime", "/appUser/endTrain"})
        for (const char* course : {"nope", "1-9", "2-1", ""})
            EXPECT_EQ(refusal(path, id(course)), "没有这个课程");
    EXPECT_EQ(refusal("/appUser/endTrain", id("1-1")), "这节课还没有开始");

    EXPECT_EQ(get("/appUser/beginTrain", id("1-1"))["courseTime"], 300);
    keep("1-1", 120.5);
    keep("1-1", 240, 1);  // overtaken on its way
    local.restart();
    EXPECT_EQ(page(1)[0]["timeRemaining"], 120);
    EXPECT_EQ(get("/appUser/checkCurrentGameResource", id("1-2"))["trainModelConfigCourseId"], "1-1");
    EXPECT_EQ(get("/appUser/beginTrain", id("1-1"))["courseTime"], 120.5);
    get("/appUser/endTrain", id("1-1"));
    keep("1-1", -0.01);
    EXPECT_NE(refusal("/appUser/endTrain", id("1-1")), "");
    EXPECT_NE(refusal("/appUser/beginTrain", id("1-1")), "");
    EXPECT_EQ(local.stars(phone), 25);
    EXPECT_EQ(get("/appUser/homeNew")["trainingStats"], 1);
}

TEST_F(ServerTraining, TheLastRecordCountsWhenTheEndOvertakesIt) {
    get("/appUser/beginTrain", id("1-1"));
    get("/appUser/endTrain", id("1-1"));
    get("/appUser/keepTime", {{"trainModelConfigCourseId", "1-1"},
                              {"remainderTrainedTime", -0.01},
                              {"touchDuration", 60'000},
                              {"score", 70}});
    EXPECT_EQ(page(1)[0]["trainLevel"], 1);
    EXPECT_EQ(local.stars(phone), 25);
    local.change(phone, [](Call& call) {
        const auto records = call.account().trainings();
        ASSERT_EQ(records.size(), 1u);
        EXPECT_EQ(records[0].score, 70);
        EXPECT_EQ(records[0].grade, 1);
    });
}

TEST_F(ServerTraining, AGameOfFiveMinutesCanEndWithinItsCourse) {
    setScenes({{"DynamicTrapping", "红蓝捞鱼", 4}});
    EXPECT_EQ(get("/appUser/beginTrain", id("1-1"))["courseTime"], 360);
    keep("1-1", 330);
    EXPECT_EQ(page(1)[0]["timeRemaining"], 330);
}

TEST_F(ServerTraining, GradesFollowThePlay) {
    int place = 0;
    for (int minutes : {5, 3, 2, 1}) {  // with a tap, as in chess
        std::string course = "1-" + std::to_string(++place);
        get("/appUser/beginTrain", id(course));
        for (int minute = 1; minute <= 5; minute++)
            keep(course, 300 - 60 * minute, minute <= minutes ? 0.1 : 0);
        get("/appUser/endTrain", id(course));
        EXPECT_EQ(page(1)[place - 1]["trainLevel"], place);
    }
    EXPECT_EQ(local.stars(phone), 20 + 3 * 5) << "the last one was only started";

    setScenes({{"FlipBeat", "翻转看图", 3}});
    get("/appUser/beginTrain", id("1-1"));
    keep("1-1", 240, 0.1);
    keep("1-1", 0);
    get("/appUser/endTrain", id("1-1"));
    EXPECT_EQ(page(1)[0]["trainLevel"], 1) << "it is only looked at";
}

TEST_F(ServerTraining, ThePlanWaitsForTheChild) {
    get("/appUser/beginTrain", id("1-2"));
    EXPECT_EQ(get("/appUser/homeNew")["trainingStats"], 1);
    local.passDays(3);
    EXPECT_EQ(currentPage(), 1);
    EXPECT_EQ(get("/appUser/checkCurrentGameResource", id("1-1"))["trainModelConfigCourseId"], "1-1");
    local.train(phone, 1);
    Json foretold = page(2);
    EXPECT_EQ(foretold[0]["trainStatus"], 4);
    local.passDays(5);
    EXPECT_EQ(currentPage(), 2);
    EXPECT_EQ(page(2)[4]["id"], foretold[4]["id"]);
    EXPECT_EQ(get("/appUser/homeNew")["trainingStats"], 0);
}

TEST_F(ServerTraining, ThePlanReachesEveryGameAndUsesAllTheHostCanDo) {
    EXPECT_EQ(refusal("/appUser/choose/TopicGame", {{"id", "15"}}), "没有这个主题");
    get("/appUser/choose/TopicGame", {{"id", "14"}});
    for (int day = 1; day <= 10; day++)
        for (const Json& course : page(day)) EXPECT_FALSE(course["isVr"]) << "Few families have a headset";
    for (char letter : std::string("abcdefgh"))
        get("/appUser/course_collections_operator",
            {{"gameResourceId", letter + std::string("0VR")}, {"type", 1}});
    std::map<std::string, std::set<Json>> seen;
    for (int day = 1; day <= 20; day++) {
        for (const Json& course : page(day)) {
            Json ids = id(course["trainModelConfigCourseId"]);
            Json prepared = get("/appUser/preparationBeforeTrainDetail", ids);
            seen["voice"].insert(prepared["trainingVideos"]);
            seen["img"].insert(prepared["preparationBeforeTrain"]);  // the same as in the game's help
            Json begun = get("/appUser/beginTrain", ids);
            keep(ids.begin().value(), 0, 1);
            for (const auto& [field, value] : begun.items()) seen[field].insert(value);
            get("/appUser/endTrain", ids);
        }
        local.passDays(1);
    }
    EXPECT_EQ(seen["gameClientName"].size(), gameCount + 1) << "and the relaxation";
    EXPECT_EQ(seen["img"].size(), gameCount + 1);
    EXPECT_EQ(seen["voice"].size(), gameCount + 1);
    EXPECT_EQ(seen["vrEyeType"].size(), 5u);
    EXPECT_EQ(seen["difficulty"].size(), 4u);
    EXPECT_EQ(seen["videoCourse"].size(), 2u);
    EXPECT_GT(seen["gratingResource"].size(), 8u);
    EXPECT_EQ(seen["topicGameType"], std::set<Json>{14});
    EXPECT_EQ(local.stars(phone), 20 + 20 * (5 * 5 + 2 + 5));
    const std::string report = local.page("/parents", {{"appUid", get("/appUser/homeNew")["uid"]}});
    EXPECT_NE(report.find("放松训练&#34;,30]"), std::string::npos) << "20 rests of 90 seconds";
    local.change(phone, [](Call& call) {
        EXPECT_EQ(call.account().trainings(call.today - 1, call.today - 1).size(), 6u);
        EXPECT_EQ(call.account().streak("round"), 20);
    });
}

TEST_F(ServerTraining, LikesAndSwapsShapeTheDaysToCome) {
    Json favourite = page(1)[0]["id"], disliked = page(2)[0]["id"];
    get("/appUser/course_collections_operator", {{"gameResourceId", favourite}, {"type", 1}});
    get("/appUser/course_collections_operator", {{"gameResourceId", disliked}, {"type", 3}});
    EXPECT_EQ(page(2)[4]["id"], favourite);
    for (int day = 2; day <= 10; day++)
        for (const Json& course : page(day)) EXPECT_NE(course["id"], disliked);

    Json swapped = get("/appUser/awaitChangeCourseList", {{"trainModelConfigId", "1-2"}}).at(1);
    get("/appUser/changeCourse", swapped);
    for (int day = 2; day <= 6; day++)
        for (const Json& course : page(day)) EXPECT_NE(course["id"], swapped["gameResourceId"]) << day;
}

TEST_F(ServerTraining, ResetCardsCostStarsAndAreThreeADay) {
    auto reset = [&](const char* course) { return refusal("/appUser/resetCardRedemption", id(course)); };
    local.train(phone);
    local.giveStars(phone, 9 - local.stars(phone));
    EXPECT_EQ(reset("1-1"), "星星不够啦，快去训练赚取吧");
    local.giveStars(phone, 31);
    for (const char* course : {"1-1", "1-2", "1-3"}) {
        EXPECT_EQ(reset(course), "");
        EXPECT_NE(reset(course), "") << "a request that was sent twice";
    }
    EXPECT_EQ(reset("1-4"), "今天的重置次数用完啦");
    local.passDays(1);
    EXPECT_EQ(reset("1-4"), "");
    EXPECT_EQ(local.stars(phone), 0);
    for (const char* course : {"1-1", "1-2", "1-3", "1-4"})
        for (const char* path : {"/appUser/beginTrain", "/appUser/endTrain"}) get(path, id(course));
    local.change(phone, [](Call& call) { EXPECT_EQ(call.account().countToday("round"), 0); });
}

TEST_F(ServerTraining, ATeachersPlanKeepsItsOrderAndSwapsWithinAKind) {
    phone = "13800000003";
    EXPECT_EQ(refusal("/appUser/beginTrain", id("1-2")), "这节课还不能开始哟");
    Json offer = get("/appUser/awaitChangeCourseList", {{"trainModelConfigId", "1-1"}}).at(0);
    EXPECT_NE(refusal("/appUser/changeCourse", {{"trainModelConfigId", "1-1"}, {"gameResourceId", "Gobang"}}),
              "");
    get("/appUser/changeCourse", offer);
    EXPECT_EQ(list()[0]["replaceLog"], true);
    EXPECT_EQ(get("/appUser/beginTrain", id("1-1"))["gameClientName"], offer["gameResourceId"]);
    keep("1-1", 200);
    for (const Json& course : list())
        if (course["courseType"] == 1)
            for (const Json& other : get("/appUser/awaitChangeCourseList",
                                         {{"trainModelConfigId", course["trainModelConfigId"]}}))
                EXPECT_FALSE(other["gameResourceId"].get<std::string>().ends_with("VR"));
    offer = get("/appUser/awaitChangeCourseList", {{"trainModelConfigId", "1-1"}}).at(0);
    get("/appUser/changeCourse", offer);
    EXPECT_EQ(list()[0]["gameResourceId"], offer["gameResourceId"]);
    EXPECT_EQ(list()[0]["timeRemaining"], 200) << "in another game";
    local.train(phone);
    EXPECT_EQ(refusal("/appUser/changeCourse", offer), "已经完成的课程不能更换");
    EXPECT_NEAR(get("/appUser/homeNew")["nextRemainSecond"], 15 * 3600, 60);

    phone = "13800000007";
    for (int i = 0; i < 5; i++) EXPECT_EQ(list()[i]["belongModuleId"], "8");
    phone = "13800000005";
    EXPECT_EQ(get("/appUser/homeNew")["trainingModeType"], 5);
    EXPECT_EQ(refusal("/appUser/beginTrain", id("1-1")), "没有这个课程");
}

TEST_F(ServerTraining, TheCatalogueOpensAnewEachMorning) {
    phone = "13800000002";
    auto listed = [&](int difficulty, int place = 0) {
        return get("/appUser/course", {{"trainModuleId", "2"}, {"difficulty", difficulty}})["course"][place];
    };
    EXPECT_EQ(listed(3)["whetherItCanBeTrained"], false) << "before the game is known";
    Json ids = {{"gameResourceId", listed(2)["id"]}};
    EXPECT_EQ(get("/appUser/beginTrain", ids)["difficulty"], 2);
    get("/appUser/endTrain", ids);
    EXPECT_EQ(listed(2)["status"], 3);
    EXPECT_EQ(listed(3)["status"], 1);
    EXPECT_EQ(get("/appUser/module")["module"][1]["usedCoursesNumber"], 1);
    local.passDays(1);
    EXPECT_EQ(listed(2)["status"], 1);
    const Json rested = get("/appUser/module")["module"];
    for (const Json& module : rested) EXPECT_EQ(module["moduleStatus"], 1);

    const Json left = listed(2, 5)["id"];
    get("/appUser/beginTrain", {{"gameResourceId", left}});
    EXPECT_EQ(listed(2)["id"], left) << "nobody has to look for it";
    const Json other = {{"gameResourceId", listed(2, 7)["id"]}};
    auto current = [&] { return get("/appUser/checkCurrentGameResource", other)["gameResourceId"]; };
    EXPECT_NE(current(), left) << "it may have been a mistake";
    keep(left, 200);
    EXPECT_EQ(current(), left);
    get("/appUser/endTrain", {{"gameResourceId", left}});
    get("/appUser/beginTrain", {{"gameResourceId", "a0@1"}});
    const Json modules = get("/appUser/module")["module"];
    EXPECT_EQ(modules[0]["moduleStatus"], 0) << "the child was there last";
    EXPECT_EQ(modules[1]["moduleStatus"], 1);

    get("/appUser/beginTrain", other);
    local.passDays(1);
    EXPECT_NE(listed(2)["id"], other["gameResourceId"]) << "it was only looked into";
    get("/appUser/endTrain", other);  // or went on after midnight
}

}  // namespace
}  // namespace server

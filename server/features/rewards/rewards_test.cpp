/*
 * Plays the app's part against a test server and checks how stars, tasks, draws, medals and atlas
 * pictures are earned, paid and shown. The tests fetch a panel, send the keys of one of its
 * entries back as a claim and compare the refusal, which is empty when the claim was accepted. The
 * clock is moved by whole days to reach new weeks and months, and restarts in between show that
 * the state was stored. The expected numbers depend on the data files and on the 20 stars and the
 * one draw that a new account has.
 */
#include <set>

#include "server/api/store.h"
#include "server/test_server.h"

namespace server {
namespace {

class ServerRewards : public ServerTest {
protected:
    // Only these two fields go back to the server, as any offer, wheel, picture or medal names its
    // claim by them.
    static Json keys(const Json& offer) { return {{"taskId", offer["taskId"]}, {"ruleId", offer["ruleId"]}}; }
    std::string claim(const Json& offer) { return refusal("/appUser/taskReceive", keys(offer)); }
    int stars() { return local.stars(phone); }

    Json task(const std::string& path, const std::string& id) {
        // The answer is held in the loop's own variable, because the tabs are references into it.
        // The id is given without the "task:" that the server puts in front.
        for (Json result = get(path); const Json& tab : result["type"])
            for (const Json& one : tab["trains"])
                if (one["taskId"] == "task:" + id) return one;
        ADD_FAILURE() << "no task " << id;
        return {};
    }
    // Both numbers are positions in the medal data, so reordering that data changes which medal a
    // test means.
    Json medal(int category, int number) {
        return get("/appUser/activityStarMedalListGuest")["medalList"][category]["list"][number];
    }
    std::string wear(const std::string& id, const char* type) {
        return refusal("/appUser/wearMedal", {{"qexStarMedalId", id}, {"wearMedalType", type}});
    }
    // The clock moves on after each training, so this ends on a day without one.
    void trainDays(int days) {
        for (int day = 0; day < days; day++) {
            local.train(phone);
            local.passDays(1);
        }
    }
};

TEST_F(ServerRewards, OnlyTodayIsSignedAndOnlyOnce) {
    // The test begins on a Monday, so week[0] is today and week[1] is tomorrow, which cannot be
    // signed yet.
    Json week = get("/appUser/dailyCheckIn")["weekDays"];
    EXPECT_NE(claim(week[1]), "");
    EXPECT_EQ(claim(week[0]), "");
    local.restart();
    EXPECT_EQ(claim(week[0]), "已经领取过啦");
    // A new account has 20 stars; the one accepted claim adds 2, and the refused ones add nothing.
    EXPECT_EQ(stars(), 22);
    EXPECT_EQ(get("/appUser/allTask")["tasks"][0]["sign"], false);

    // Six days after Monday is Sunday, index 6; Saturday at index 5 went by unsigned.
    local.passDays(6);
    EXPECT_NE(claim(week[5]), "") << "a missed day stays missed";
    EXPECT_EQ(claim(week[6]), "");
    // One draw is the present that every wheel begins with, the other is Sunday's prize.
    EXPECT_EQ(get("/appUser/luckDraw")["luckDrawCount"], 2) << "Sunday pays a draw";
    // This is the next Monday: the panel shows a new week, whose first day is ready again.
    local.passDays(1);
    EXPECT_EQ(get("/appUser/dailyCheckIn")["weekDays"][0]["rewardStatus"], 1);
}

TEST_F(ServerRewards, TasksFollowTrainingAndComeAgainWithTheirDayOrWeek) {
    const char *daily = "/appUser/dailyTraining", *regular = "/appUser/regularTasks";
    local.train(phone, 2);
    EXPECT_EQ(task(daily, "courses")["ruleDesc"], "完成 3 节训练课 (2/3)");
    EXPECT_EQ(claim(task(daily, "courses")), "现在还不能领取哦");
    // The offer is kept, because its ruleId names this day and is tried again on a later one.
    Json first = task(daily, "course");
    EXPECT_EQ(claim(first), "");
    EXPECT_EQ(claim(first), "已经领取过啦");

    Json course = get("/appUser/newCourse")["list"][0];
    EXPECT_EQ(course["name"], "点星星");
    EXPECT_EQ(claim(course), "");
    EXPECT_EQ(claim(course), "已经领取过啦");

    trainDays(3);
    // Three days have passed since the claim, and nothing has been trained yet on this one, so the
    // daily task is open again but unmet.
    EXPECT_EQ(task(daily, "course")["rewardStatus"], 0);
    local.train(phone, 1);
    EXPECT_NE(claim(first), "") << "the keys of another day";
    EXPECT_EQ(claim(task(daily, "course")), "");
    EXPECT_EQ(claim(task(regular, "week3")), "");

    local.passDays(7);
    // The weekly task counts from the new Monday on, while run3 still finds the run of the week
    // before.
    EXPECT_EQ(task(regular, "week3")["rewardStatus"], 0);
    EXPECT_EQ(claim(task(regular, "run3")), "") << "a run counts after it has ended";
    // The last training was on day 3 and today is day 10, so 3 > 10 - 7 fails and even the latest
    // game is too old to be offered.
    EXPECT_EQ(get("/appUser/newCourse")["list"].size(), 0u);
}

TEST_F(ServerRewards, ADayWithTheClockAheadClosesNothing) {
    auto trained = [&] { return task("/appUser/dailyTraining", "course"); };
    local.passDays(30);
    local.train(phone);
    EXPECT_EQ(claim(trained()), "");
    // Setting the clock back 30 days leaves a training and a claim in the future. Neither may
    // count for today.
    Store(folder + "/data").run("UPDATE clock SET ahead = ahead - 30 * 86400");
    EXPECT_EQ(trained()["rewardStatus"], 0);
    local.train(phone, 1);
    EXPECT_EQ(claim(trained()), "");
    // The training that lies ahead must not lengthen the streak.
    local.change(phone, [](Call& call) { EXPECT_EQ(call.account().streak("training"), 1); });
}

TEST_F(ServerRewards, ADrawPaysWhatWasAnnounced) {
    // A draw can win another draw, so the number of rounds is open; the assertion inside stops a
    // wheel that never runs out.
    for (int draws = 0; get("/appUser/luckDraw")["luckDrawCount"] > 0; draws++) {
        ASSERT_LT(draws, 30);
        Json wheel = get("/appUser/luckDraw");
        local.restart();
        // The sector must not change when it is asked for again, not even after a restart.
        EXPECT_EQ(get("/appUser/luckDraw")["select"], wheel["select"]);
        int before = stars();
        EXPECT_EQ(claim(wheel), "");
        EXPECT_EQ(claim(wheel), "已经领取过啦");
        int won = stars() - before;
        // No change in stars means that the sector paid a draw instead.
        EXPECT_EQ(wheel["ruleDesc"], won ? std::to_string(won) + " 颗星星" : "1 次抽奖机会");
    }
    EXPECT_EQ(claim(get("/appUser/luckDraw")), "抽奖次数已经用完啦");
}

TEST_F(ServerRewards, MedalsAreEarnedOrBoughtBeforeOneIsWorn) {
    Json rabbit = {{"taskId", "medal"}, {"ruleId", "Rabbit"}};
    // Rabbit costs 30 stars and a new account has 20, so it is tooDear.
    EXPECT_EQ(medal(2, 0)["statusReturn"], 1);
    EXPECT_NE(claim(rabbit), "");
    EXPECT_NE(wear("Rabbit", "1"), "") << "a refused purchase leaves nothing behind";
    EXPECT_NE(claim({{"taskId", "medal"}, {"ruleId", "Days180"}}), "");

    trainDays(2);
    // Two days of three: the state is needsDays, and 200 / 3 rounds down to 66.
    EXPECT_EQ(medal(0, 1)["statusReturn"], 5);
    EXPECT_EQ(medal(0, 1)["redeemableProbability"], 66);
    int before = stars();
    EXPECT_EQ(claim(rabbit), "");
    EXPECT_NE(claim(rabbit), "");
    // The second claim was refused, so the price is taken once.
    EXPECT_EQ(stars(), before - 30);

    EXPECT_EQ(wear("Days1", "1"), "");
    EXPECT_EQ(wear("Rabbit", "1"), "");
    // Rabbit has replaced Days1 by now, so taking off Days1 is accepted and must leave Rabbit on.
    EXPECT_EQ(wear("Days1", "0"), "");
    local.restart();
    EXPECT_EQ(get("/appUser/homeNew")["wearMedal"], medal(2, 0)["litImg"]);
    EXPECT_EQ(wear("Rabbit", "0"), "");
    EXPECT_EQ(get("/appUser/homeNew")["isWearMedal"], false);
}

TEST_F(ServerRewards, FragmentsArePaidOneByOneAndStandInTheirMonthsRecords) {
    auto picture = [&](int number) { return get("/appUser/imgCollection")["type"][0]["trains"][number]; };
    EXPECT_EQ(stars(), 20);
    local.passDays(29);  // the first of July
    for (int lit = 0; lit < 4; lit++) {
        Json next = picture(0);
        EXPECT_EQ(next["lightedCount"], lit);
        EXPECT_EQ(claim(next), "");
        // The same keys again name a fragment that is already lit.
        EXPECT_NE(claim(next), "");
    }
    EXPECT_EQ(claim(picture(0)), "这张图片已经全部点亮啦");
    EXPECT_EQ(claim(picture(5)), "");
    EXPECT_NE(claim(picture(5)), "");
    // The 20 stars are used up: 8 went to picture 5 and the other 12 to the four fragments before
    // it.
    EXPECT_EQ(get("/appUser/petMarketHome")["pointsCount"], "0");

    // Index 3 is the tab of what was spent, the fourth of the fixed kinds in hub.cpp.
    auto spentIn = [&](int month) {
        return get("/appUser/starRecords", {{"year", 2025}, {"month", month}})["type"][3]["trains"];
    };
    EXPECT_EQ(spentIn(6), Json::array());
    ASSERT_EQ(spentIn(7).size(), 5u);
    // The newest record stands first, so this is the price of picture 5, which was lit last.
    EXPECT_EQ(spentIn(7)[0]["rewardCount"], -8);
    EXPECT_NE(refusal("/appUser/starRecords", {{"year", 2025}, {"month", 13}}), "");
}

// The app keeps a file under the last part of its address.
TEST_F(ServerRewards, EveryFileThatIsNamedExistsUnderANameOfItsOwn) {
    // The answers are flattened, so a file is found however deep it is nested. Only strings that
    // begin with the content address count as files.
    std::set<std::string> files, names;
    for (const char* path : {"petMarketHome", "allTask", "dailyCheckIn", "dailyTraining", "regularTasks",
                             "luckDraw", "courseBuying", "activityStarMedalListGuest", "imgCollection"})
        for (const Json& value : get(std::string("/appUser/") + path).flatten())
            if (value.is_string() && value.get<std::string>().starts_with(local.content()))
                files.insert(value.get<std::string>().substr(local.address().size()));
    // Without this the checks below would pass on an empty set.
    EXPECT_GT(files.size(), 100u);
    for (const std::string& file : files) {
        EXPECT_TRUE(fileExists(contentFolder() + "/../media" + file)) << file;
        // Two files in different folders that share their last part would overwrite each other in
        // the app, so the insertion must succeed each time.
        EXPECT_TRUE(names.insert(file.substr(file.rfind('/'))).second) << file;
    }
}

}  // namespace
}  // namespace server

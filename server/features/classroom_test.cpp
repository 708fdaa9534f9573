#include "server/test_server.h"

namespace server {

using ClassroomRules = ServerTest;

TEST_F(ClassroomRules, ACourseIsPaidOnceWhileItsTimeRuns) {
    const auto offer = [&] { return get("/appUser/coursePark")["list"].at(0); };
    const auto unlock = [&](const Json& course) { return refusal("/appUser/taskReceive", course); };
    const Json course = offer();
    EXPECT_EQ(unlock(course), "");
    local.restart();
    EXPECT_EQ(unlock(course), "");
    EXPECT_EQ(local.stars(phone), 15);
    local.passDays(60.0 / secondsADay);
    EXPECT_EQ(offer()["rewardCount"], 0);
    EXPECT_NEAR(offer()["trainTime"], 120, 10);

    local.passDays(120.0 / secondsADay);
    local.giveStars(phone, -11);
    EXPECT_EQ(offer()["rewardStatus"], 0);
    EXPECT_NE(unlock(course), "");
    local.giveStars(phone, 20);
    EXPECT_NE(unlock({{"taskId", "classroom:Nope"}, {"ruleId", course["ruleId"]}}), "");
    local.passDays(1);
    EXPECT_NE(unlock(course), "") << "yesterday's offer";
    EXPECT_EQ(local.stars(phone), 24);
}

}  // namespace server

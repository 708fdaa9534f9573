#include "server/test_server.h"

namespace server {

class SettingsRules : public ServerTest {};

TEST_F(SettingsRules, RefusesWhatItNeverOffered) {
    const Json wrong[] = {{{"name", " "}},
                          {{"name", "一二三四五六七八九十一二三"}},
                          {{"name", "小明"}, {"avatar", "https://elsewhere/me.png"}},
                          {{"softwareMusic", ""}}};
    for (const Json& body : wrong) EXPECT_NE(refusal("/center/login/updateUserInfoNew", body), "") << body;
    EXPECT_EQ(get("/appUser/homeNew")["nickName"], "小星星");
    EXPECT_NE(refusal("/app/classicCaseList", {{"type", 2}, {"sign", "GUESSED"}}), "");
}

TEST_F(SettingsRules, TheParentsPageShowsTrainingAndRunsNoNickname) {
    get("/center/login/updateUserInfoNew", {{"name", "<script>"}});
    local.train(phone, 1);
    get("/appUser/beginTrain", {{"trainModelConfigCourseId", "1-2"}});
    get("/appUser/keepTime", {{"trainModelConfigCourseId", "1-2"}, {"remainderTrainedTime", 180}});
    std::string shown = local.page("/parents", {{"appUid", get("/appUser/homeNew")["uid"]}});
    EXPECT_NE(shown.find("点星星"), shown.npos);
    EXPECT_NE(shown.find("minutes&#34;:7,"), shown.npos) << "also those of a course that was left";
    EXPECT_EQ(shown.find("<script>"), shown.npos);
    EXPECT_EQ(shown.find(phone), shown.npos);
}

}  // namespace server

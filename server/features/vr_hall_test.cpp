#include "server/test_server.h"

namespace server {

class VrHallRules : public ServerTest {
protected:
    VrHallRules() {
        std::vector<Scene> scenes = {{"Flat", "平面", 0}};
        for (std::string name : {"A", "B", "C", "D", "E", "F"}) scenes.push_back({name + "VR", name, 0});
        setScenes(scenes);
    }
    std::string choose(const std::string& ids) { return refusal(operate, {{"type", 2}, {"gameIds", ids}}); }
    std::string start(int number) { return refusal(operate, {{"type", 2}, {"index", number}}); }
    // A "+" after each course that has been started.
    std::string day() {
        std::string text;
        const Json list = get("/appUser/vrCourseList");
        for (const Json& course : list["selectCourseList"])
            text += course.value("name", "") + (course["lockFlagStatus"] == 2 ? "+" : "");
        return text;
    }
    const std::string operate = "/appUser/vrOperator";
};

TEST_F(VrHallRules, FiveADayAndWhatWasStartedStays) {
    EXPECT_NE(start(1), "");
    for (const char* ids : {"AVR,BVR", "AVR,AVR,BVR,CVR,DVR", "AVR,BVR,CVR,DVR,Flat"})
        EXPECT_NE(choose(ids), "") << ids;
    EXPECT_EQ(choose("EVR,DVR,CVR,BVR,AVR"), "");
    EXPECT_EQ(day(), "EDCBA") << "the countdown may still be broken off";
    start(2);
    start(1);
    local.restart();
    EXPECT_EQ(day(), "E+D+CBA");
    EXPECT_NE(choose("AVR,BVR,CVR,DVR,EVR"), "");
    get(operate, {{"type", 1}});
    EXPECT_EQ(day(), "E+D+");
    get(operate, {{"type", 0}});
    EXPECT_TRUE(day().starts_with("E+D+") && day().size() == 7) << day();
    EXPECT_NE(start(6), "");
    EXPECT_EQ(start(5), "");
    EXPECT_NE(refusal(operate, {{"type", 1}}), "");
    local.passDays(1);
    EXPECT_EQ(start(5), "") << "the list goes on after midnight";
    EXPECT_EQ(day(), "");
}

}  // namespace server

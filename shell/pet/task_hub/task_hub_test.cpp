/*
 * Plays the task hub through a simulated finger and a test server, then checks the texts, the
 * scene and the requests that went out. The tests walk through the hub's ways out, compare the
 * look of single rows, and make answers come late or fail. Faults are set just before the request
 * they are to hit.
 */
#include "shell/pet/task_hub/task_system.h"
#include "shell/pet/test_rewards.h"

namespace pet::task_hub {

class TaskHubTest : public RewardsTest {
protected:
    static constexpr const char* records = "/appUser/starRecords";
    static TaskStarTime& panel() { return *findAll<TaskStarTime>().at(0); }
    static void chooseMonth(int month) { panel().DropdownMonth->set(month - 1); }
};

TEST_F(TaskHubTest, ShowsTheStarsOfTrainingAndLeadsEverywhereAndBack) {
    enter();
    EXPECT_EQ(findAll<TaskSystemView>().at(0)->TextCoin->text, toText(stars()));
    for (auto [stall, scene] : {std::pair{"星星任务", "StarCollection"},
                                {"荣誉勋章", "HonorMedal"},
                                {"魔法图鉴", "ExchangeAtlas"},
                                {"知心课堂", "ClassRoom"}}) {
        go(stall);
        EXPECT_EQ(sceneName(), scene);
        go("BtnBack");
    }
    press("星愿时光");
    EXPECT_TRUE(canRead("完成今天的训练"));
    press("兑换");
    EXPECT_TRUE(canRead("还没有记录"));
    press("BtnClose");
    pass(0.5);  // or it would be a second tap at the same place
    press("星愿时光");
    // The panel opened twice but asked once, since the month shown was still the chosen one. The
    // test clock stands in 2024, and the list of years starts at 2025, hence that year.
    EXPECT_EQ(sent(records), (std::vector<nlohmann::json>{{{"year", 2025}, {"month", 6}}}));
    press("BtnClose");
    go("BtnHome");
    EXPECT_EQ(sceneName(), "HomePage");
}

TEST_F(TaskHubTest, GainsAreGreenAndAllElseRed) {
    open("TaskSystem");
    nlohmann::json rows = {{{"rewardCount", 20}}, {{"rewardCount", -15}}, {{"rewardCount", 0}}};
    answerWith(records, {{"type", {{{"name", "全部"}, {"trains", rows}}}}});
    press("星愿时光");
    int row = 0;
    // Two spaces lead where no plus stands: one takes the sign's place, the other parts sign and
    // number. Zero isn't a gain, so it is red.
    for (auto [text, color] : {std::pair{"+ 20", Color::green}, {"  -15", Color::red}, {"  0", Color::red}}) {
        Text& count = *panel().TaskConent->child(row++).find("rewardCount")->get<Text>();
        EXPECT_EQ(count.text, text);
        EXPECT_EQ(count.color, color);
    }
}

TEST_F(TaskHubTest, NoRowsStandUnderAnotherMonth) {
    open("TaskSystem");
    press("星愿时光");
    press("兑换");

    server.setFaults({{records, ServerFault::slow, 0.5, 200, 1}});
    chooseMonth(5);
    // May's request must be out before June is chosen, or the two could not overtake each other.
    waitFor([&] { return sent(records).size() == 2; });
    chooseMonth(6);
    settle();
    EXPECT_TRUE(canRead("完成今天的训练")) << "May's answer came last, and the first tab is chosen again";

    refuseOnce(records);
    chooseMonth(4);
    settle();
    EXPECT_FALSE(canRead("完成今天的训练"));
    // After a failure the month is unknown, so the panel mustn't claim that it has no records.
    EXPECT_FALSE(canRead("还没有记录"));
    press("再试一次");
    EXPECT_EQ(sent(records).back()["month"], 4);
    EXPECT_TRUE(canRead("还没有记录"));
}

}  // namespace pet::task_hub

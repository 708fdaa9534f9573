/*
 * Plays through the reward book as a child would, pressing controls by their texts, and compares
 * what can be read with the stars and claims on the test's server. Prepared or refused answers
 * bring about the rare cases, and a virtual clock stands in for spins, nights and visits to the
 * browser. The tests lean on the server's own tasks, so star counts and texts must agree with its
 * data.
 */
#include "shell/pet/star_collection/star_collection.h"
#include "engine/device/app.h"
#include "server/api/call.h"
#include "shell/pet/star_collection/lucky_draw.h"
#include "shell/pet/test_rewards.h"

namespace pet::star_collection {

class StarCollectionTest : public RewardsTest {
protected:
    // The clock moves between the pause and the return, so the scene sees the whole absence when
    // it wakes.
    void stayAway(double seconds) {
        setAppPaused(true);
        moveVirtualClock(seconds);
        setAppPaused(false);
    }
    static StarLuckyDraw& wheel() { return *findAll<StarLuckyDraw>().at(0); }
    // The longest spin of 3.5 seconds and 1 second of looking make 4.5, which leaves 0.2 for the
    // claim.
    static constexpr double spinLasts = 4.7;  // at most, with the look at the prize
};

TEST_F(StarCollectionTest, ClaimsKeepTheirGroupAndTab) {
    // Noted before the scene opens, so that the feeding task can be claimed further down.
    server.change(phone, [](server::Call& call) { call.account().note("pet.feed"); });
    enter("星星任务");
    int before = stars();
    press("星期二");
    EXPECT_TRUE(canRead("您未满足条件！\n暂时无法签到！"));
    press("星期一");
    EXPECT_TRUE(canRead("领取成功！"));
    // The row counts as claimed by now, so this tap must send nothing.
    press("星期一");
    EXPECT_EQ(claims().size(), 1u);

    press("每日训练");
    // Tapping the tab that is chosen already must not ask the server again.
    press("每日训练");
    EXPECT_EQ(sent("/appUser/dailyTraining").size(), 1u);
    EXPECT_TRUE(GameStatic::TaskAudio.ends_with("TasksTraining.mp3"));
    press("照顾宠物");
    press("喂一次饭");
    EXPECT_EQ(readable(findControl("喂一次饭")->object()), "给宠物喂一次饭 1 已领取");

    press("新课体验");
    press("领取");
    press("购课活动");
    EXPECT_TRUE(canRead("您目前累计消费 0 元"));
    // Two stars for Monday, one for the feeding and one for the new course.
    EXPECT_EQ(stars(), before + 2 + 1 + 1);
}

TEST_F(StarCollectionTest, APageThatWasOpenOverNightKnowsTheNewDayAfterOneTap) {
    open("StarCollection");
    const int before = stars();
    server.passDays(1);
    // The page still shows yesterday's states. This claim pays nothing, but its refusal makes the
    // panel ask again, so the next tap meets Tuesday as ready and brings the two stars.
    press("星期一");
    press("星期二");
    EXPECT_EQ(stars(), before + 2);
}

TEST_F(StarCollectionTest, StandsShorterListsAndUnknownGroups) {
    open("StarCollection");
    // A null in place of the list has to be read as an empty one.
    answerWith("/appUser/newCourse", {{"list", nullptr}});
    press("新课体验");
    EXPECT_TRUE(canRead("暂时没有新课"));

    // The chosen group is missing from this shorter book, so the choice must fall back to one that
    // exists. The second group has a key that no panel bears, and choosing it must leave no panel
    // on.
    answerWith("/appUser/allTask",
               {{"tasks", {{{"name", "daily_check_in"}}, {{"name", "new"}, {"nameText", "新活动"}}}}});
    StarCollectionCtr::Instance->PostPetAllTask();
    settle();
    EXPECT_TRUE(canRead("星期一")) << "the fourth group is gone";
    press("新活动");
    EXPECT_TRUE(findAll<StarPanel>().empty());
}

TEST_F(StarCollectionTest, TheWheelStopsAtEachOfTheServersPrizes) {
    nlohmann::json sectors;
    server.change(phone, [&](server::Call& call) { sectors = call.data("tasks").at("wheel"); });
    open("StarCollection");
    for (std::size_t i = 0; i < sectors.size(); i++) {
        // Going to another group and back makes the wheel ask again and get the prepared answer.
        // With eight sectors, for example, the third would lie at 360 * 2 / 8 = 90 degrees.
        press("每日签到");
        answerWith("/appUser/luckDraw", {{"luckDrawCount", 1}, {"select", 360.0 * i / sectors.size()}});
        press("幸运转盘");
        press("Draw");
        EXPECT_EQ(wheel().TextFrame->text, "抽奖中...");
        Ref<Text> top;
        while (!wheel().ButtonFrame->usable) {
            // Read once, when the turning has ended but the button is still locked. Later the
            // answers that follow the claim set the wheel back to 0.
            if (!hasTweens(*wheel().DrawConent) && !top)
                top = std::ranges::max(wheel().DrawConent->getAllBelow<Text>(), {},
                                       [](auto& text) { return text->object().position().y; });
            pass(0.1);
        }
        ASSERT_TRUE(top);
        EXPECT_EQ(top->text, sectors[i].contains("stars") ? sectors[i]["stars"].dump() : "+1");
    }
}

TEST_F(StarCollectionTest, APrizeIsAnnouncedOnceItIsPaid) {
    open("StarCollection");
    press("幸运转盘");
    std::string prize = StarCollectionMgr::GetInstance().PetLuckDrawResult.ruleDesc;
    // The first draw turns the wheel in full, yet its refused claim must not be announced as a
    // prize.
    refuseOnce("/appUser/taskReceive");
    press("1次机会");
    pass(spinLasts);
    EXPECT_FALSE(canRead("抽中"));

    press("1次机会");
    // The spin goes on behind the other panel, and the answer fetched on coming back must not free
    // the button.
    press("每日签到");
    press("幸运转盘");
    EXPECT_FALSE(findControl("Draw")) << "it still spins";
    press("每日签到");
    pass(spinLasts);
    EXPECT_TRUE(canRead("抽中<color=red>" + prize + "</color>"));
    press("收下啦");

    answerWith("/appUser/luckDraw", {{"luckDrawCount", 0}});
    press("幸运转盘");
    press("0次机会");
    EXPECT_TRUE(canRead("您的抽奖次数已用完！"));
    // The refused claim and the paid one; the tap with no draws left sent none.
    EXPECT_EQ(claims().size(), 2u);
}

TEST_F(StarCollectionTest, ALinkTaskNeedsMoreThanAMinuteAndIsClaimedOnce) {
    open("StarCollection");
    press("幸运转盘");
    // No page was opened before this absence, so no notice may cover the wheel.
    stayAway(100);
    EXPECT_TRUE(findControl("Draw"));

    Ref<Control> live = findControl("直播间");
    static_cast<Button&>(*live).press();
    // Exactly a minute is still too short.
    stayAway(60);
    press("知道了");
    press("完成今天的训练");  // at once, and the rows change their places
    EXPECT_FALSE(canRead("领取成功"));
    // Time counts from the opening of the page, so half a second more is enough.
    stayAway(0.5);
    press("BtnYes");
    // Stands for a second press on the button, which must not claim again.
    StarCollectionCtr::Instance->TaskStateComplete();

    press("官网");
    pass(4);
    stayAway(61);
    press("BtnYes");
    std::vector<std::string> tasks;
    for (auto& claim : claims()) tasks.push_back(claim["taskId"]);
    // The training comes first although the live room was opened before it, because that claim had
    // to wait. Its own task is claimed even though the rows have moved.
    EXPECT_EQ(tasks, (std::vector<std::string>{"task:drawRound", "task:drawLive", "task:drawSite"}));
    // The one draw from the start and three earned.
    EXPECT_TRUE(findControl("4次机会"));
}

}  // namespace pet::star_collection

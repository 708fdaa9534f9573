#include "shell/home/home/activities.h"

#include "core/state/local_prefs.h"
#include "shell/home/home/home_page.h"
#include "shell/home/home/home_page_manager.h"
#include "shell/test_shell.h"

namespace home::home {

class HomeActivitiesTest : public ShellTest {
protected:
    void enter(const std::string& as = phone) {
        serveMadeFiles();
        logIn(as);
        GameStatic::IsMyUserStatement = true;
        open("HomePage");
    }
    static void answer(const nlohmann::json& result) {
        HomePageManager::GetInstance().InitHomePage(nlohmann::json{{"result", result}}.dump());
    }
    static int popUps() { return findOne<HomeFullScreenPop>(true)->Content->childCount(); }
    bool logged(const std::string& text) const { return log.find(text) != log.npos; }

    std::string log;
    LogHandle listening =
        logListen([this](LogLevel, const std::string& text, const std::string&) { log += text; });
};

TEST_F(HomeActivitiesTest, TheListShowsEachPosterAndLeadsWhereItSays) {
    enter();
    press("Activity");
    auto center = findOne<HomeActivitiesCenter>();
    ASSERT_TRUE(center);
    Rectangle& poster = *center->LoadTextureUrl->SuccessObj->object().rectangle();
    EXPECT_GT(poster.size().y, 1000) << "the first one is tall";
    center->poster->setVertical(0);
    press("一起看远方");
    EXPECT_TRUE(center->LoadTextureUrl->ImgUrl().ends_with("ActivityFar.jpg"));
    EXPECT_NEAR(poster.anchoredPosition().y, 0, 1);
    press("去看看");
    EXPECT_TRUE(canRead("看看窗外"));

    for (int count : {100, 1, 0}) {
        nlohmann::json one{{"title", "<size=200>活动"}, {"titleImg", HttpsConfig::ResourceUrl + "/gone.png"}};
        answer({{"limitedActivityList", std::vector(count, one)}});
        press("返回");
        press("Activity");
        auto rows = center->Content->getAllBelow<HomeActivitiesItem>();
        ASSERT_EQ(int(rows.size()), count);
        for (auto& row : rows) EXPECT_EQ(row->Togglg->checked, row == rows[0]);
        EXPECT_FALSE(center->LoadTextureUrl->SuccessObj->object().on()) << "no poster of another activity";
    }
}

TEST_F(HomeActivitiesTest, AJumpIsReadByItsWordsUnlessItIsAWebAddress) {
    std::pair<const char*, const char*> jumps[] = {
        {"Scene:Nowhere", "检查该版本没有此游戏:Nowhere"},
        {"WarningTipScene:Elsewhere", "检查该版本没有此游戏:Elsewhere"},
        {"WarningTip:Null", "Null"},
        {"Null", "广告不做任何处理Null"},
        {"Scene", "names nothing"},
        {"https://a.example/Scene/Null", "Browser: https://a.example/Scene/Null"},
    };
    for (auto [jump, told] : jumps) {
        log.clear();
        HomeActivitiesCenter::ButTextrueSet({.jumpUrl = jump});
        EXPECT_TRUE(logged(told)) << jump << " gave " << log;
    }
}

TEST_F(HomeActivitiesTest, APopUpWaitsAsLongAsItsTypeSays) {
    struct {
        int type;
        double days;
        bool due;
    } cases[] = {{1, 400, false}, {2, 6.9, false}, {2, 7, true}, {3, 2.5, false},
                 {3, 3, true},    {4, 0.9, false}, {4, 1, true}, {0, 400, false}};
    for (auto [type, days, due] : cases) {
        LocalPrefs::SetString("ads7", "not a time");
        EXPECT_TRUE(HomeFullScreenPop::OpenAdverti("ads7", type)) << type;
        HomeFullScreenPop::ButtonBack("ads7", type, makeObject("PopUp"));
        moveVirtualClock(days * 24 * 3600);
        EXPECT_EQ(HomeFullScreenPop::OpenAdverti("ads7", type), due) << type << " after " << days;
    }
    EXPECT_FALSE(HomeFullScreenPop::OpenAdverti("ads8", 5));
}

TEST_F(HomeActivitiesTest, PopUpsStackAndLeaveTheHomePageUsable) {
    enter();
    std::string picture = HttpsConfig::ResourceUrl + "/Texture/Activity/PopUpSummer.png";
    auto activity = [&](const char* id, int pops) {
        return nlohmann::json{
            {"id", id}, {"whetherPopup", pops}, {"popupImg", picture}, {"jumpUrl", "WarningTip:来啦"}};
    };
    answer({{"limitedActivityList", {activity("a", 1), activity("b", 1), activity("c", 0)}}});
    auto pop = findOne<HomeFullScreenPop>(true);
    GameStatic::IsMyUserStatement = false;
    pop->InitFullScreenPop();
    EXPECT_EQ(popUps(), 0);
    GameStatic::IsMyUserStatement = true;
    pop->InitFullScreenPop();
    EXPECT_EQ(popUps(), 2);
    pass(0.3);
    press("ButtonClose");
    EXPECT_FALSE(canRead("来啦"));
    press("PopUp");
    EXPECT_TRUE(canRead("来啦"));
    pop->InitFullScreenPop();
    EXPECT_EQ(popUps(), 0);
    press("Mine");
    EXPECT_TRUE(canRead("个人中心"));
}

TEST_F(HomeActivitiesTest, TheSeasonPopsUpOnceTheChildHasTrained) {
    enter();
    server.train(phone);
    server.passDays(30);
    open("HomePage");
    ASSERT_EQ(popUps(), 1);
    pass(0.3);
    press("ButtonClose");
    EXPECT_TRUE(LocalPrefs::HasKey("adssummer"));
    open("HomePage");
    EXPECT_EQ(popUps(), 0);
}

TEST_F(HomeActivitiesTest, ThePersonalCentreAndThePetTellHowTheUserStands) {
    const std::string withTeacher = "13800000003";
    enter(withTeacher);
    press("Mine");
    EXPECT_TRUE(canRead("小星星"));
    EXPECT_TRUE(canRead("定制模式"));
    EXPECT_TRUE(findObject("Head/Shown")->shown()) << "a new account has an avatar too";

    server.train(withTeacher);
    open("HomePage");
    pass(0.3);
    press("RoundTrain");
    EXPECT_TRUE(canRead("本轮训练已完成，下轮训练将于"));
    server.passDays(1);
    moveVirtualClock(24 * 3600);
    press("RoundTrain");
    EXPECT_TRUE(canRead("今天还没有训练")) << "the page was open overnight";

    answer({{"trainingModeType", 3}, {"trainingStats", 3}, {"nextRoundTrain", true}});
    showPetBubble(*findOne<HomePetStates>()->Group);
    EXPECT_TRUE(findObject("CustomMode3")) << "no time is left to wait";
}

}  // namespace home::home

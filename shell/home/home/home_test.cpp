#include "shell/home/home/home_page.h"

#include "core/state/local_prefs.h"
#include "shell/home/home/home_page_manager.h"
#include "shell/test_shell.h"

namespace home::home {

class HomeTest : public ShellTest {};

TEST_F(HomeTest, TheServerNamesTheTrainingMode) {
    using enum TrainingModeType;
    auto& home = HomePageManager::GetInstance();
    std::pair<int, TrainingModeType> modes[] = {{2, FullyOpenMode}, {3, CustomMode},   {5, PendingModel},
                                                {6, CustomMode},    {7, ThemeModel},   {8, Overlay},
                                                {9, TouristModel},  {-1, TouristModel}};
    for (auto& [number, mode] : modes) {
        home.InitHomePage(formatText(R"({{"result": {{"trainingModeType": {}}}}})", number));
        EXPECT_EQ(GameStatic::HomeModeType, mode) << number;
    }
    home.InitHomePage(R"({"result": {"teacherQrCode": "https://teacher"}})");
    home.InitHomePage(R"({"result": {"teacherQrCode": ""}})");
    EXPECT_EQ(GameStatic::AddWeCom, "https://teacher") << "an empty link keeps the old one";
}

TEST_F(HomeTest, GuestsAreLockedOutAndSentToTheLogin) {
    open("HomePage");
    press("同意并开始");
    EXPECT_TRUE(findOne<HomePageView>()->ToggleTrain->checked);
    press("开始训练");
    EXPECT_TRUE(canRead("需要登录才能使用呦"));
    EXPECT_EQ(sceneName(), "LoginRegist");

    logIn();
    EXPECT_EQ(sceneName(), "HomePage");
    EXPECT_FALSE(findOne<HomePageView>()->ToggleTrain->checked);
    GameStatic::HomeModeType = TrainingModeType::PendingModel;
    findOne<HomePageView>()->ToggleTrain->set(true);
    press("开始训练");
    EXPECT_TRUE(canRead("训练已上锁哟"));
    EXPECT_EQ(sceneName(), "HomePage");
}

TEST_F(HomeTest, AnOldVersionIsToldEveryThreeDays) {
    GameStatic::IsMyUserStatement = true;
    open("HomePage");
    HomePageManager::GetInstance().InitHomePage(R"({"result": {"androidVersion": 101}})");
    auto view = findOne<HomePageView>();
    auto told = [&] {
        view->VersionUpdateObj->setOn(false);
        view->InitVersionUpdate();
        return view->VersionUpdateObj->on();
    };
    EXPECT_TRUE(told());
    press("以后再说");
    moveVirtualClock(2.9 * 24 * 3600);
    EXPECT_FALSE(told());
    moveVirtualClock(0.1 * 24 * 3600);
    EXPECT_TRUE(told());
    const std::string aheadAYear = std::to_string(utcNow() + int64_t(365) * 24 * 3600 * 1000);
    for (const std::string& stored : {std::string("not a time"), aheadAYear}) {
        LocalPrefs::SetString("HomeVersionUpdate", stored);
        EXPECT_TRUE(told());
    }
    HomePageManager::GetInstance().InitHomePage(R"({"result": {"androidVersion": 100}})");
    EXPECT_FALSE(told());
}

TEST_F(HomeTest, WithoutAnAnswerTrainingIsLockedAndNoActivityShows) {
    server.setFaults({{HttpsConfig::HomePage}});
    open("HomePage");
    EXPECT_TRUE(findOne<HomePageView>()->ToggleTrain->checked);
    EXPECT_FALSE(findOne<HomePageView>()->ActivityIco->on());
}

TEST_F(HomeTest, WhatWasOpenedOnceIsNoLongerNew) {
    logIn();
    findOne<HomePageView>()->ViewStatusObj->setOn(false);
    EXPECT_TRUE(canRead("新"));
    press("课堂");
    open("HomePage");
    EXPECT_FALSE(canRead("新"));
}

TEST_F(HomeTest, TapsOnItsButtonsAreCounted) {
    logIn();
    findOne<HomePageView>()->ViewStatusObj->setOn(false);
    for (int i = 0; i < 11; i++) {
        press("老师");
        press("返回");
    }
    auto posts = sent("/app/generalClickLog");
    ASSERT_EQ(posts.size(), 1u);
    EXPECT_EQ(posts[0]["clickLog"][10]["chinaName"], "老师");
}

}  // namespace home::home
